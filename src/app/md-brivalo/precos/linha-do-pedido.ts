import type { ItemPedidoTempModel } from '../model/pedido.model';
import { colunasDaVerba } from '../regras/verba';
import type { DadosDaNegociacao } from './dados-da-negociacao';
import type { Negociacao } from './passos-da-negociacao';

/** What a negotiation stores, as far as all ERPs agree. It belongs to the part whose company sells at the price. */
export function linhaDoPedido({ dados, linha, promocoes, campos, item }: Negociacao): Partial<ItemPedidoTempModel> {
  const { pedido, partes, produto } = dados;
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
    promocaoId: promocao('padrao') ?? kitDaLinha(dados),
    promocaoCmvId: promocao('cmv') ?? 0,
    rentabilidade: item.valorRentabilidade ?? 0,
    vlrCusto: linha.precoCusto,
    fatorConversao: produto.fatorConversao || 1,
  };
}

/** The kit that has brought the line into the order; one that is offered as a promotion is none. */
export function kitDaLinha({ itemPedidoTemp, promocoes }: DadosDaNegociacao): number | null {
  const promocaoId = itemPedidoTemp?.promocaoId;
  return promocaoId && !promocoes.some((promocao) => promocao.promocaoId === promocaoId) ? promocaoId : null;
}
