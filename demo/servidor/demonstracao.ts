import { readFileSync } from 'node:fs';
import { CONTAS } from '../provisorio.ts';
import { BancoDaConta, type OrigemDosDados } from './banco-da-conta.ts';
import { Recusa } from './resposta.ts';

interface Perfil {
  assinatura: { chave: string; maxTolvexSec: number; deslocamento: number; modulo: number };
}

/** Everything that a running demonstration server knows. */
export class Demonstracao {
  /** The settings that the app and its servers share. */
  readonly perfil = JSON.parse(readFileSync(new URL('../../public/perfil.json', import.meta.url), 'utf8')) as Perfil;
  /** Its own address, ending with "/". */
  endereco = '';
  private readonly origem: OrigemDosDados;
  private readonly abertas = new Map<string, BancoDaConta>();

  constructor(origem: OrigemDosDados) {
    this.origem = origem;
  }

  existe(identificadorConta: string): boolean {
    return CONTAS.some((c) => c.identificadorConta === identificadorConta);
  }

  /** For links without a login, which name the account by its number. */
  bancoDe(idConta: number): BancoDaConta {
    return this.banco(CONTAS.find((c) => c.idConta === idConta)?.identificadorConta ?? '');
  }

  /** The data of an account are made when it is first asked for. */
  banco(identificadorConta: string): BancoDaConta {
    const conta = CONTAS.find((c) => c.identificadorConta === identificadorConta);
    if (!conta) throw new Recusa(404, 'Conta não encontrada.');
    let banco = this.abertas.get(identificadorConta);
    if (!banco) this.abertas.set(identificadorConta, (banco = new BancoDaConta(conta, this.origem)));
    return banco;
  }

  /** YYYY-MM-DD HH:mm:ss, local time */
  agora(): string {
    return new Date().toLocaleString('sv');
  }
}
