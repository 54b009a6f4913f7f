import type { Coluna, Documento } from '../../public/arquivos/documento';
import { arredonda } from '../../public/util/arredonda';
import type { DadosDoPedido } from '../repositories/pedido-temp.repository';
import type { ItemExportado } from '../repositories/repositorio-cabecalho';

/** A line of an order, or of its basket. */
export type LinhaExportada = Omit<ItemExportado, 'tabelaPrecoNomeStr'>;
type LinhaDoDocumento = LinhaExportada & { total: number };

const COLUNAS: readonly Coluna<LinhaDoDocumento>[] = [
  { titulo: 'Cód.', campo: 'id', formato: 'codigo' },
  { titulo: 'Produto', campo: 'descricao' },
  { titulo: 'Fornecedor', campo: 'nome' },
  { titulo: 'Cód. de barras', campo: 'codigoBarra', formato: 'codigo' },
  { titulo: 'Qtd.', campo: 'quantidadeComprada', formato: 'numero' },
  { titulo: 'Preço', campo: 'valor', formato: 'reais' },
  { titulo: 'Desc.', campo: 'percDescontoAplicado', formato: 'porcento' },
  { titulo: 'Líquido', campo: 'valorLiquidoItem', formato: 'reais' },
  { titulo: 'ST', campo: 'valorSt', formato: 'reais' },
  { titulo: 'Total', campo: 'total', formato: 'reais' },
];

/** Only some accounts have them. */
const DE_ALGUMAS_CONTAS: readonly Coluna<LinhaDoDocumento>[] = [
  { titulo: 'Ressarc.', campo: 'valorProdutoRessarcimento', formato: 'reais' },
  { titulo: 'Desp. acess.', campo: 'despAcessoriasItem', formato: 'reais' },
];

/** An order as it goes to the client, on paper or in a spreadsheet. */
export function documentoDoPedido(
  pedido: DadosDoPedido,
  itens: readonly LinhaExportada[],
  opcoes: Partial<Pick<Documento<object>, 'titulo' | 'arquivo'>> = {},
): Documento<LinhaDoDocumento> {
  const extras = DE_ALGUMAS_CONTAS.filter(({ campo }) => itens.some((item) => item[campo as keyof LinhaExportada]));
  return {
    titulo: `Pedido ${pedido.retornoPedidoId ?? pedido.id}`,
    ...opcoes,
    dados: [
      ['Cliente', `${pedido.clienteId} - ${pedido.razaoSocial}`],
      ['CPF/CNPJ', pedido.cpfCnpj],
      ['Data', pedido.dataPedido.slice(0, 10)],
      ['Vendedor', pedido.nomeVendedor],
      ['Empresa', pedido.empresaDescricao],
      ['Tabela de preço', pedido.tabelaPrecoNome],
      ['Prazo', pedido.prazoDescricao],
      ['Observação', pedido.observacaoPedido],
    ],
    colunas: [...COLUNAS.slice(0, -1), ...extras, ...COLUNAS.slice(-1)],
    linhas: itens.map((item) => ({
      ...item,
      total: arredonda((item.valorLiquidoItem + item.valorSt) * item.quantidadeComprada, 2),
    })),
    totais: [
      ['Itens', String(itens.length)],
      ['Total do pedido', pedido.valorTotal],
    ],
  };
}
