import { readFileSync } from 'node:fs';
import { type Conta, CONTAS, type LoginDaConta } from '../dados/contas.ts';
import { abreConta, esqueceConta, type OrigemDosDados, renovaConta } from './abre-conta.ts';
import type { BancoDaConta } from './banco-da-conta.ts';
import { Falhas } from './falhas.ts';
import { Recusa } from '../../http/resposta.ts';

interface Perfil {
  assinatura: { chave: string; maxTolvexSec: number; deslocamento: number; modulo: number };
  push: { restApiKey: string };
}

export interface MudancaDeVendedores {
  identificadorConta: string;
  login: string;
  vendedores: number[];
}

type Origem = Omit<OrigemDosDados, 'hoje'> & { hoje?: Date };

/** Everything that a running demonstration server knows. */
export class Demonstracao {
  /** The settings that the app and its servers share. */
  readonly perfil = JSON.parse(readFileSync(new URL('../../public/perfil.json', import.meta.url), 'utf8')) as Perfil;
  readonly falhas = new Falhas();
  /** Its own address, ending with "/". */
  endereco = '';
  private readonly origem: Origem;
  private readonly abertas = new Map<Conta, BancoDaConta>();
  /** Logins whose sellers have changed since the start. */
  private readonly mudados = new Map<string, LoginDaConta>();

  constructor(origem: Origem) {
    this.origem = origem;
  }

  conta(identificadorConta: string): Conta | undefined {
    return CONTAS.find((c) => c.identificadorConta === identificadorConta);
  }

  login(conta: Conta | undefined, nome: string | undefined): LoginDaConta | undefined {
    return (
      this.mudados.get(`${conta?.identificadorConta}/${nome}`) ?? conta?.logins.find(({ login }) => login === nome)
    );
  }

  /** The login works as these sellers of its account from now on. */
  mudaVendedores({ identificadorConta, login, vendedores }: MudancaDeVendedores): void {
    const conta = this.conta(identificadorConta);
    const antes = this.login(conta, login);
    if (!conta || !antes) throw new Recusa(404, 'Login não encontrado.');
    const todos = conta.logins.flatMap((outro) => outro.vendedores);
    const novos = vendedores.flatMap((id) => todos.find(({ vendedorId }) => vendedorId === id) ?? []);
    this.mudados.set(`${identificadorConta}/${login}`, { ...antes, vendedores: novos });
  }

  /** The data of an account are made when they are first asked for. */
  banco(conta: Conta | undefined): BancoDaConta {
    if (!conta) throw new Recusa(404, 'Conta não encontrada.');
    let banco = this.abertas.get(conta);
    if (!banco) this.abertas.set(conta, (banco = abreConta(conta, this.origemDeHoje())));
    return banco;
  }

  /** For links without a login, which name the account by its number. */
  bancoDe(idConta: number): BancoDaConta {
    return this.banco(CONTAS.find((c) => c.idConta === idConta));
  }

  /** Every account has its first data again. Who is logged in stays so. */
  reinicia(): void {
    const origem = this.origemDeHoje();
    this.falhas.limpa();
    this.mudados.clear();
    for (const conta of CONTAS) {
      const antes = this.abertas.get(conta);
      if (antes) this.abertas.set(conta, renovaConta(conta, origem, antes, 'logins'));
      else esqueceConta(conta, origem);
    }
  }

  fecha(): void {
    for (const { banco } of this.abertas.values()) banco.close();
  }

  /** YYYY-MM-DD HH:mm:ss, local time */
  agora(): string {
    return this.hoje.toLocaleString('sv');
  }

  get hoje(): Date {
    return this.origem.hoje ?? new Date();
  }

  private origemDeHoje(): OrigemDosDados {
    return { ...this.origem, hoje: this.hoje };
  }
}
