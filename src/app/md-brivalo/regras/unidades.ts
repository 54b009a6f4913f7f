import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import { soma } from '../../public/util/soma';
import type { ItemPedidoTempModel } from '../model/pedido.model';

/* How many units a line is paid for. Where the volume counts, a box holds `fatorConversao` of those that the price is for. */

type ContaVolume = Pick<FlagsDaConta, 'usaRegraVolumeSankhya'>;

export function unidadesDaLinha(
  { quantidadeComprada, fatorConversao }: Pick<ItemPedidoTempModel, 'quantidadeComprada' | 'fatorConversao'>,
  { usaRegraVolumeSankhya }: ContaVolume,
): number {
  return quantidadeComprada * ((usaRegraVolumeSankhya && fatorConversao) || 1);
}

/** What the budgets of an order give with these lines. */
export function unidadesBonificadas(
  linhas: readonly Partial<Pick<ItemPedidoTempModel, 'quantidadeBonificada' | 'fatorConversao'>>[],
  flags: ContaVolume,
): number {
  return soma(linhas, ({ quantidadeBonificada, fatorConversao = 1 }) =>
    unidadesDaLinha({ quantidadeComprada: quantidadeBonificada ?? 0, fatorConversao }, flags),
  );
}

/** The same for the queries: of a line `it`, or of another quantity of boxes. */
export function colunaUnidades(
  { usaRegraVolumeSankhya }: ContaVolume,
  quantidade = 'it.quantidadeComprada',
  fator = 'it.fatorConversao',
): string {
  return usaRegraVolumeSankhya ? `(${quantidade} * COALESCE(NULLIF(${fator}, 0), 1))` : quantidade;
}

/** Of what the seller types, more than one. `porCaixa`: how many units are sold as one. */
export function quantidadeComUnidade(quantidade: number, porCaixa: number): string {
  return `${quantidade.toLocaleString('pt-BR')} ${porCaixa > 1 ? 'caixas' : 'un.'}`;
}

export function rotuloDaQuantidade(porCaixa: number): string {
  return porCaixa > 1 ? `Quantidade, em caixas de ${porCaixa.toLocaleString('pt-BR')} un.` : 'Quantidade';
}
