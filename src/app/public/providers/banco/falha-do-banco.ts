import { FalhaServidor } from '../../lib/zumel/api.service';
import { FalhaExplicada } from '../../lib/zumel/falha-explicada';
import { mensagemDe } from '../../util/mensagem-de';

class BancoIndisponivel extends FalhaExplicada {}

const DISCO_CHEIO = /disk is full/i;

const EXPLICADAS: readonly (readonly [RegExp, string])[] = [
  [DISCO_CHEIO, 'Não há mais espaço para gravar neste aparelho. Libere espaço e tente de novo.'],
  [/database is locked/i, 'Outro programa está usando os dados deste aparelho. Tente de novo em instantes.'],
];

/** For every statement: the seller reads what he can do something about, any other refusal is one for support. */
export function explicaFalha(erro: unknown): never {
  const mensagem = mensagemDe(erro);
  const texto = EXPLICADAS.find(([sinal]) => sinal.test(mensagem))?.[1];
  if (texto) throw new BancoIndisponivel(texto, { cause: erro });
  throw erro instanceof FalhaServidor && erro.status === 400 ? new Error(mensagem, { cause: erro }) : erro;
}

/** Also of a failure that has this one as its cause. */
export function faltouEspaco(erro: unknown): boolean {
  return erro instanceof Error && (DISCO_CHEIO.test(erro.message) || faltouEspaco(erro.cause));
}
