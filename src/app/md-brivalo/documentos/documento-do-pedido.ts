import type { Bloco, Coluna, Documento } from '../../public/arquivos/documento';
import { agrupaPor } from '../../public/util/agrupa-por';
import { arredonda } from '../../public/util/arredonda';
import type { BonusExportado, DadosDoPedido, ItemDeKitExportado } from '../repositories/pedido-temp.repository';
import type { ItemExportado } from '../repositories/repositorio-cabecalho';

/** A line of an order, or of its basket, which has no company part and no total of its own. */
export type LinhaExportada = Omit<ItemExportado, 'tabelaPrecoNomeStr' | 'pedidoTempMultiempresaId' | 'total'> &
  Partial<Pick<ItemExportado, 'pedidoTempMultiempresaId' | 'total'>>;

/** An order as the device holds it. */
export interface PedidoExportado {
  /** The header, once for each company part. */
  partes: readonly DadosDoPedido[];
  itens: readonly LinhaExportada[];
  bonificacoes?: readonly BonusExportado[];
  itensDeKit?: readonly ItemDeKitExportado[];
}

/** Without prices when it is a bonus. */
export type LinhaDoDocumento = Partial<Omit<LinhaExportada, 'pedidoTempMultiempresaId'>>;

const colunas = (casas: number): readonly Coluna<LinhaDoDocumento>[] => [
  { titulo: 'Cód.', campo: 'id', formato: 'codigo' },
  { titulo: 'Produto', campo: 'descricao' },
  { titulo: 'Fornecedor', campo: 'nome' },
  { titulo: 'Cód. de barras', campo: 'codigoBarra', formato: 'codigo' },
  { titulo: 'Qtd.', campo: 'quantidadeComprada', formato: 'numero' },
  { titulo: 'Preço', campo: 'valor', formato: 'reais', casas },
  { titulo: 'Desc.', campo: 'percDescontoAplicado', formato: 'porcento' },
  { titulo: 'Líquido', campo: 'valorLiquidoItem', formato: 'reais', casas },
  { titulo: 'ST', campo: 'valorSt', formato: 'reais' },
  { titulo: 'Ressarc.', campo: 'valorProdutoRessarcimento', formato: 'reais', opcional: true },
  { titulo: 'Desp. acess.', campo: 'despAcessoriasItem', formato: 'reais', opcional: true },
  { titulo: 'Total', campo: 'total', formato: 'reais' },
];

/** An order as it goes to the client, on paper or in a spreadsheet: a block for each company, bonus and kit. */
export function documentoDoPedido(
  { partes, itens, bonificacoes = [], itensDeKit = [] }: PedidoExportado,
  /** Decimals of the account's prices. */
  casas: number,
): Documento<LinhaDoDocumento> {
  const [pedido] = partes;
  const vendas = [
    ...partes.map((parte) => blocoDaParte(parte, doBloco(itens, parte, partes))),
    ...agrupaPor(itensDeKit, ({ cod_cond }) => cod_cond).map(blocoDoKit),
  ].filter(({ linhas }) => linhas.length);
  const bonus = partes.map((parte) => ({
    titulo: tituloDe('Bonificação', parte.empresaDescricao),
    linhas: doBloco(bonificacoes, parte, partes),
  }));
  return {
    titulo: `Pedido ${pedido.retornoPedidoId ?? pedido.id}`,
    dados: [
      ['Cliente', `${pedido.clienteId} - ${pedido.razaoSocial}`],
      ['CPF/CNPJ', pedido.cpfCnpj],
      ['Data', pedido.dataPedido.slice(0, 10)],
      ['Vendedor', pedido.nomeVendedor],
      ['Observação', pedido.observacaoPedido],
    ],
    colunas: colunas(casas),
    blocos: [
      // The subtotal of a single block would repeat the total.
      ...(vendas.length > 1 ? vendas : vendas.map((bloco) => ({ ...bloco, totais: [] }))),
      ...bonus.filter(({ linhas }) => linhas.length),
    ],
    totais: [
      ['Itens', String(itens.length + itensDeKit.length)],
      ['Total do pedido', pedido.valorTotal],
    ],
  };
}

function blocoDaParte(parte: DadosDoPedido, itens: readonly LinhaExportada[]): Bloco<LinhaDoDocumento> {
  return {
    titulo: parte.empresaDescricao ?? undefined,
    dados: [
      ['Tabela de preço', parte.tabelaPrecoNome],
      ['Prazo', parte.prazoDescricao],
    ],
    linhas: itens.map(comTotal),
    totais: [['Subtotal', parte.valorDaParte ?? 0]],
  };
}

function blocoDoKit(itens: readonly ItemDeKitExportado[]): Bloco<LinhaDoDocumento> {
  const [{ kitDescricao, empresaDescricao, prazoDescricao, valorDoKit }] = itens;
  return {
    titulo: tituloDe(`Kit ${kitDescricao}`, empresaDescricao),
    dados: [['Prazo', prazoDescricao]],
    linhas: itens.map(comTotal),
    totais: [['Subtotal', valorDoKit]],
  };
}

function tituloDe(oQue: string, empresa: string | null): string {
  return empresa ? `${oQue} - ${empresa}` : oQue;
}

/** What belongs to none of the parts stands with the first, so that no line is missing. */
function doBloco<L extends { pedidoTempMultiempresaId?: number | null }>(
  linhas: readonly L[],
  parte: DadosDoPedido,
  partes: readonly DadosDoPedido[],
): L[] {
  return linhas.filter(
    ({ pedidoTempMultiempresaId: id }) => (partes.find(({ parteId }) => parteId === id) ?? partes[0]) === parte,
  );
}

function comTotal(item: LinhaExportada | ItemDeKitExportado): LinhaDoDocumento {
  const { total = (item.valorLiquidoItem + item.valorSt) * item.quantidadeComprada } = item;
  return { ...item, total: arredonda(total, 2) };
}
