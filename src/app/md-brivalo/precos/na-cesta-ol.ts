import { soma } from '../../public/util/soma';
import type { LinhaDe } from '../model/linha';
import { precoComDesconto } from '../regras/preco-com-desconto';
import type { PoliticaOl } from '../repositories/tabela-preco-produto-ol.repository';
import type { DadosDaNegociacao } from './dados-da-negociacao';
import type { RegrasDaNegociacao } from './regras-da-negociacao';

/** A logistics operator's price as a line of the basket has it. */
export type PrecoNaCesta = Pick<LinhaDe<'item_pedido_temp_ol'>, 'valor' | 'percDescontoAplicado' | 'valorLiquidoItem'>;

type Politica = Pick<PoliticaOl, 'precoProduto' | 'percentualDesconto'> &
  Partial<Pick<PoliticaOl, 'percentualDesconto1'>>;

export function precoNaCesta(politica: Politica, casasDecimais: number): PrecoNaCesta {
  const { precoProduto: valor, percentualDesconto, percentualDesconto1 } = politica;
  const percDescontoAplicado = percentualDesconto || percentualDesconto1 || 0;
  return {
    valor,
    percDescontoAplicado,
    valorLiquidoItem: precoComDesconto(valor, percDescontoAplicado, casasDecimais),
  };
}

/** ST of a unit at that price. The company of the basket owes it, whichever sells the product in the order. */
export async function stNaCesta(
  regras: RegrasDaNegociacao,
  dados: DadosDaNegociacao,
  empresaId: number,
  { valor, percDescontoAplicado: desconto, valorLiquidoItem }: PrecoNaCesta,
): Promise<number> {
  const linha = daEmpresa(dados, empresaId) ?? dados.tabelasPreco.at(0);
  if (!linha) return 0;
  const impostos = await regras.impostos({ ...linha, empresaId, precoProduto: valor, precoBase: valor }, dados);
  const descontos = { descontoInserido: desconto, descontoMaximo: desconto };
  return impostos({ precoBase: valor, precoVenda: valorLiquidoItem, ...descontos }).st;
}

/** Units that the company of the basket has. */
export function estoqueNaCesta(dados: DadosDaNegociacao, empresaId: number): number {
  const lotes = dados.lotes.filter((lote) => lote.empresaId === empresaId);
  return daEmpresa(dados, empresaId)?.estoque ?? soma(lotes, ({ quantidade }) => quantidade ?? 0);
}

function daEmpresa({ tabelasPreco }: DadosDaNegociacao, empresaId: number) {
  return tabelasPreco.find((linha) => linha.empresaId === empresaId);
}
