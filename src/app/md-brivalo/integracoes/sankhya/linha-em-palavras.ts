/*
 * Puts quantity, box size and net price of a line into one text with Brazilian number format.
 */
import type { FlagsDaConta } from '../../../public/conta/flags-da-conta';
import { reais } from '../../../public/util/reais';
import type { ItemPedidoTempModel } from '../../model/pedido.model';
import { unidadesDaLinha } from '../../regras/unidades';

/** Quantity and price as the items of the order have them: 3 × 12 un. × R$ 11,00. */
export function linhaEmPalavras(
  linha: Pick<ItemPedidoTempModel, 'quantidadeComprada' | 'fatorConversao' | 'valorLiquidoItem'>,
  flags: Pick<FlagsDaConta, 'usaRegraVolumeSankhya'>,
): string {
  // A quantity of 1 gives the units of a single box. At 1 or less the middle part is dropped: 3 ×
  // R$ 11,00.
  const porCaixa = unidadesDaLinha({ ...linha, quantidadeComprada: 1 }, flags);
  const caixa = porCaixa > 1 ? `${porCaixa.toLocaleString('pt-BR')} un. × ` : '';
  return `${linha.quantidadeComprada.toLocaleString('pt-BR')} × ${caixa}${reais(linha.valorLiquidoItem)}`;
}
