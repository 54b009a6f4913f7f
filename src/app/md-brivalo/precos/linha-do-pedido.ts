import type { Integracao } from '../contrato/integracao';
import type { ItemPedidoTempModel } from '../model/pedido.model';
import { comoAbriu } from '../regras/preco';
import { colunasDaVerba } from '../regras/verba';
import type { DadosDaNegociacao } from './dados-da-negociacao';
import type { Negociacao } from './passos-da-negociacao';

/** What a negotiation stores, as far as all ERPs agree. It belongs to the part whose company sells at the price. */
export function linhaDoPedido(negociacao: Negociacao): Partial<ItemPedidoTempModel> {
  const { dados, linha, promocoes, campos, item, promocaoDaLista } = negociacao;
  const { pedido, partes, produto, itemPedidoTemp } = dados;
  const parte = partes.find(({ empresaId }) => empresaId === linha.empresaId) ?? partes[0];
  const promocao = (tipo: string) => promocoes.find((escolhida) => escolhida.tipo === tipo)?.promocaoId;
  return {
    pedidoTempId: pedido.id,
    pedidoTempMultiempresaId: parte.id,
    empresaId: parte.empresaId,
    produtoId: produto.id,
    produtoNomeStr: produto.nome,
    tabelaPrecoId: linha.tabelaPrecoId,
    tabelaPrecoNomeStr: linha.nomeCondicao,
    quantidadeComprada: item.quantidadeInserida ?? 0,
    valor: item.precoBase,
    valorLiquidoItem: item.precoVenda ?? 0,
    percDescontoAplicado: item.descontoInserido ?? 0,
    percentualDescontoFinanceiro: campos.percentualDescontoFinanceiro ?? 0,
    valorSt: item.stUnitario,
    valorProdutoRessarcimento: item.valorProdutoRessarcimento,
    valorComissao: item.comissaoItem,
    ...colunasDaVerba(item.verbaInserida),
    promocaoId: promocao('padrao') ?? null,
    promocaoCmvId: promocao('cmv') ?? 0,
    rentabilidade: item.valorRentabilidade ?? 0,
    vlrCusto: linha.precoCusto,
    fatorConversao: produto.fatorConversao || 1,
    kitId: itemPedidoTemp?.kitId ?? 0,
    // A download may have changed the table since the line was sold.
    precoDaTabela: itemPedidoTemp?.valor === item.precoBase ? itemPedidoTemp.precoDaTabela : linha.precoProduto,
    descontoPermitido: item.descontoMaximo ?? 0,
    descontoDaVerba: item.descontoVerbaInserido ?? 0,
    comoAbriu: comoAbriu(item.digitados),
    promocaoDaLista: promocaoDaLista ?? 0,
  };
}

/**
 * Whether the stored line alone knows what has set its price: a kit, or a promotion that is no longer there. No price
 * table and no payment term changes it then.
 */
export function guardaPreco(
  { itemPedidoTemp, promocoes }: Pick<DadosDaNegociacao, 'itemPedidoTemp' | 'promocoes'>,
  { umaPromocaoPorLinha }: Pick<Integracao, 'umaPromocaoPorLinha'>,
): boolean {
  if (!itemPedidoTemp) return false;
  const { kitId, promocaoId, promocaoCmvId, empresaId } = itemPedidoTemp;
  const doVendedor = [promocaoId, umaPromocaoPorLinha ? 0 : promocaoCmvId].filter((id) => id);
  const existe = (id: number | null) =>
    promocoes.some((promocao) => promocao.promocaoId === id && promocao.empresaId === empresaId);
  return !!kitId || doVendedor.some((id) => !existe(id));
}
