import { type Aliquotas, calculaSt } from '../../regras/impostos';
import type { Numero } from '../../regras/numero';
import { precoComDesconto } from '../../regras/preco-com-desconto';

/** The rows of the Kaldor tax tables for one client and product. Without rates no ST applies. */
export interface TributacaoKaldor {
  taxa: Aliquotas | undefined;
  /** Weighted average consumer price in the client's state. */
  pmpf?: Numero;
  /** Percentage that the state takes off the maximum consumer price; where it has none, that price says nothing there. */
  redutorPmc?: Numero;
}

/**
 * Medicines are taxed on the price at which the consumer buys them: the average of the state, or the reduced maximum
 * price. Without any of them the MVA counts.
 */
export function calculaStKaldor(
  preco: number,
  { taxa, pmpf, redutorPmc, valorMaxConsumidor }: TributacaoKaldor & { valorMaxConsumidor: Numero },
  casas: number,
): number {
  const maximo = redutorPmc == null ? 0 : precoComDesconto(valorMaxConsumidor, redutorPmc);
  return calculaSt(preco, taxa, casas, pmpf || maximo || undefined);
}
