import type { FlagsDaConta } from '../../../public/conta/flags-da-conta';
import { arredonda } from '../../../public/util/arredonda';
import { carimboDoDia, dataDoBanco } from '../../../public/util/dia';
import type { NovaParcela } from '../../regras/parcelas';

const DIAS_ATE_O_VENCIMENTO = 7;
const SEM_MINIMO = 10;

type FlagsDasParcelas = Pick<FlagsDaConta, 'valorMinimoParcelaPedido' | 'valorBoletoParcelaPedido' | 'casasDecimais'>;

/** So many instalments of so much. */
export interface OpcaoDeParcelamento {
  parcela: number;
  valorParcela: number;
}

/** `total` with ST. The longest plan is rounded to the nearest, so that its instalments may miss the minimum. */
export function opcoesDeParcelamento(total: number, flags: FlagsDasParcelas): OpcaoDeParcelamento[] {
  const { valorMinimoParcelaPedido: minimo, casasDecimais } = flags;
  if (total <= minimo) return [];
  const quantas = minimo ? arredonda(arredonda(total / minimo, casasDecimais), 0) : SEM_MINIMO;
  return Array.from({ length: quantas }, (_, i) => ({
    parcela: i + 1,
    valorParcela: valorDaParcela(total, i + 1, flags),
  }));
}

/** The plan as it is stored, an instalment for each due date. */
export function parcelasDoPlano(
  vencimentos: readonly (string | null)[],
  total: number,
  flags: FlagsDasParcelas,
  pedidoTempId: number,
): NovaParcela[] {
  return vencimentos.map((vencimentoParcela, i) => ({
    pedidoTempId,
    parcela: String(i + 1),
    dias: i + 1,
    vencimentoParcela,
    valorParcela: valorDaParcela(total, vencimentos.length, flags),
    isChecked: 0,
  }));
}

/** yyyy-mm-dd: a week from today, or from the last due date that is set (dd/mm/yyyy). */
export function primeiroVencimento(hoje: Date, vencimentos: readonly (string | null)[] = []): string {
  const marcados = vencimentos.flatMap((vencimento) => {
    if (!vencimento) return [];
    const [dia, mes, ano] = vencimento.split('/').map(Number);
    return new Date(ano, mes - 1, dia);
  });
  const ultimo = marcados.reduce((antes, dia) => (dia > antes ? dia : antes), hoje);
  return dataDoBanco(new Date(ultimo.getFullYear(), ultimo.getMonth(), ultimo.getDate() + DIAS_ATE_O_VENCIMENTO));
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

function valorDaParcela(
  total: number,
  parcelas: number,
  { valorBoletoParcelaPedido, casasDecimais }: FlagsDasParcelas,
): number {
  return arredonda(total / parcelas + valorBoletoParcelaPedido, casasDecimais);
}
