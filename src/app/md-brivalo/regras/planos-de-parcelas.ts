import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import { arredonda } from '../../public/util/arredonda';
import type { NovaParcela } from './parcelas';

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

function valorDaParcela(
  total: number,
  parcelas: number,
  { valorBoletoParcelaPedido, casasDecimais }: FlagsDasParcelas,
): number {
  return arredonda(total / parcelas + valorBoletoParcelaPedido, casasDecimais);
}
