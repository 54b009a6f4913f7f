import { carimboDoDia, dataDoBanco } from '../../../public/util/dia';
import type { NovaParcela } from '../../regras/parcelas';

const DIAS_ATE_O_VENCIMENTO = 7;

/** yyyy-mm-dd: a week from today, or from the last due date that is set (dd/mm/yyyy), but no later than the account allows. */
export function primeiroVencimento(hoje: Date, vencimentos: readonly (string | null)[] = [], prazoMaximo = 0): string {
  const marcados = vencimentos.flatMap((vencimento) => {
    if (!vencimento) return [];
    const [dia, mes, ano] = vencimento.split('/').map(Number);
    return new Date(ano, mes - 1, dia);
  });
  const ultimo = marcados.reduce((antes, dia) => (dia > antes ? dia : antes), hoje);
  const proposto = diasDepois(ultimo, DIAS_ATE_O_VENCIMENTO);
  const limite = ultimoVencimento(hoje, prazoMaximo);
  return limite && limite < proposto ? limite : proposto;
}

/** yyyy-mm-dd: the last day that the account allows; undefined: any. */
export function ultimoVencimento(hoje: Date, prazoMaximo: number): string | undefined {
  return prazoMaximo > 0 ? diasDepois(hoje, prazoMaximo) : undefined;
}

function diasDepois(dia: Date, dias: number): string {
  return dataDoBanco(new Date(dia.getFullYear(), dia.getMonth(), dia.getDate() + dias));
}

/** The first instalment that falls due on the day of an earlier one. */
export function vencimentoRepetido<P extends Pick<NovaParcela, 'vencimentoParcela'>>(
  parcelas: readonly P[],
): P | undefined {
  const dias = parcelas.map(({ vencimentoParcela }) => vencimentoParcela);
  return parcelas.find(({ vencimentoParcela }, i) => vencimentoParcela && dias.indexOf(vencimentoParcela) < i);
}

/** Any text that begins with a date. */
export function venceCedoDemais(vencimento: string, hoje: Date): boolean {
  return carimboDoDia(vencimento) < carimboDoDia(primeiroVencimento(hoje));
}

export function venceTardeDemais(vencimento: string, hoje: Date, prazoMaximo: number): boolean {
  const limite = ultimoVencimento(hoje, prazoMaximo);
  return limite !== undefined && carimboDoDia(vencimento) > carimboDoDia(limite);
}
