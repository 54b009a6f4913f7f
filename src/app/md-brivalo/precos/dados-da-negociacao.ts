import type { TipoDePromocao } from '../contrato/integracao';
import type { ClienteModel } from '../model/cliente.model';
import type { LinhaDe } from '../model/linha';
import type { ItemPedidoTempModel, PedidoTempModel, PedidoTempMultiEmpresaModel } from '../model/pedido.model';
import type { EstoqueLoteModel, LocalDeEstoque, ProdutoModel } from '../model/produto.model';
import type { DescontoPorQuantidade, FaixaDeDesconto } from '../regras/faixas';
import type { CalculaImpostos } from '../regras/impostos';
import type { Numero } from '../regras/numero';
import type { DadosDaRentabilidade } from '../regras/rentabilidade-por-versao';
import type { LinhaDoPedido } from '../repositories/item-pedido-temp.repository';
import type { PromocaoDoProduto } from '../model/promocao-do-produto';
import type { UmOuTodos } from '../repositories/promocao.repository';
import type { PrecoDeNovaLinha, PrecoDoProduto } from '../repositories/repositorio-preco';
import type { PoliticaOl } from '../repositories/tabela-preco-produto-ol.repository';
import type { Destino, LinhaNoEstoque } from '../repositories/linhas-do-destino';
import type { VerbasDoVendedor } from '../util/verba.util';

/** The row that a negotiation window was opened with: a listed product or a line of the order. `id` is the product's. */
export interface ProdutoEmNegociacao {
  id: number;
  nome: string;
  /** Only of a line of the order, which is the one to be changed. */
  pedidoTempId?: number;
  itemPedidoTempId?: number | null;
  /** Of a line that a kit has brought. */
  kitId?: number | null;
  empresaId?: number;
  /** Of a super offer, the price table that it is listed under. */
  tabelaPrecoId?: number | null;
  /** The promotion whose price the list shows beside it, who runs it, and from how many units on. */
  promocaoOfertadaId?: number | null;
  empresaOfertadaId?: number | null;
  quantidadeOfertada?: number | null;
  /** Of the recommendation that led to it. */
  argumentoId?: number;
  /** End of validity of the order's price table. */
  dataHoraFim?: string | null;
}

/** As far as the line of this price has a share in it. */
export interface AberturaDosDescontos {
  /** What the price gives once they are open. */
  descontos: Pick<PrecoNoPrazo, 'percentualDesconto' | 'percentualDesconto1' | 'descontoVerbaDisplay'>;
  /** Units that the other lines lack. */
  faltam: number;
  /** Those that the line itself has in the order. */
  daLinha: number;
  /** How many of them a unit of this line is; 0: other products open the discounts. */
  porUnidade: number;
}

/** A price in the order, with all that the price of an item follows from. */
export interface PrecoNoPrazo extends PrecoDeNovaLinha {
  /** At the payment term of the order, before any discount. */
  precoBase: number;
  /** Percent; undefined: the product has no display discount. */
  descontoVerbaDisplay: Numero;
  /** Percent; in a cash sale it takes the place of the table's discount. */
  descontoAvista?: number;
  /** Further discounts by quantity, which the price table does not know. */
  descontosPorQuantidade?: readonly DescontoPorQuantidade[];
  /** What the lines of the order have to hold before it gives discounts, where they open them. */
  abreDescontos?: AberturaDosDescontos;
  /** Percent; the payment term sets it, and new items begin with it. */
  descontoPonderado?: number;
}

/** A price under which the product can go into the order. */
export interface LinhaDePreco extends PrecoNoPrazo, PrecoDoProduto {
  /** Refunded to the client for each unit; the lists show the price without it. */
  valorRepasse?: number;
  /** The product is the gift of a promotion. */
  brinde?: boolean;
  /** Where its stock lies, for orders that are split by stock location. */
  locais?: readonly LocalDeEstoque[];
  /** What a unit leaves, as the ERP has worked it out. */
  mpm?: number;
  /** The price table has a budget from which further discount can be paid. */
  existeVerbaBonificada: boolean;
  /** The table sells percentage kits. */
  temKitPercentual: boolean;
  /** What the order already has towards the minimum value of the table. */
  valorMinimoCodicao: number;
  /** For so many units, `bonif` more as a bonus. */
  ped_bonif?: number;
  bonif?: number;
  /** The only batch that this price sells; null when it is unknown, undefined: any. */
  numeroLote: string | null | undefined;
  rentabilidade: DadosDaRentabilidade;
}

export interface PrecoOferecido extends LinhaDePreco {
  impostos: CalculaImpostos;
  /** With the discount of the table. */
  precoLiquido: number;
  stUnitario: number;
}

export type LoteDaEmpresa = EstoqueLoteModel & { fantasia: string };

export interface PromocaoOferecida extends PromocaoDoProduto {
  tipo: TipoDePromocao;
  /** Of a CMV promotion. */
  faixas: readonly FaixaDeDesconto[];
  /** With its discount. */
  precoVenda: number;
}

/** What is the same for every product of an order. */
export interface VendaDoPedido {
  pedido: PedidoTempModel;
  /** First company first. */
  partes: readonly PedidoTempMultiEmpresaModel[];
  cliente: ClienteModel | undefined;
  linhasDoPedido: readonly LinhaDoPedido[];
  /** Those of its exchange and its super offer. */
  linhasDosSubpedidos: readonly LinhaNoEstoque[];
  /** What the order has reached in each price table. */
  minimos: readonly { empresaId: number; tabelaPrecoId: number; valorLiquido: number; valorST: number }[];
  verbas: VerbasDoVendedor;
  /** Of the client, and the setting that keeps some groups from negotiating. */
  grupoClienteId: number | undefined;
  gruposSemRentabi: string | null | undefined;
  temVendaRessarcimento: boolean;
  /** Those that the seller may sell to the client; undefined: all of them. */
  produtosPermitidos: ReadonlySet<number> | undefined;
  /** Percent that the order's term takes off every price; a negative one raises them. */
  acrescimoPrazo: number;
  /** From a table's price to that at the order's term. */
  noPrazo: (preco: number) => number;
}

/** What promotions and prices depend on, also where there is no order: they are those of whoever has them then. */
export interface VendaDasOfertas extends Pick<
  VendaDoPedido,
  'cliente' | 'linhasDoPedido' | 'produtosPermitidos' | 'gruposSemRentabi' | 'grupoClienteId' | 'noPrazo'
> {
  pedido: Pick<PedidoTempModel, 'id' | 'empresaId' | 'tabelaPrecoId' | 'codigoPrazo' | 'avista'> & {
    clienteId: UmOuTodos;
  };
  partes: readonly Pick<PedidoTempMultiEmpresaModel, 'empresaId' | 'tabelaPrecoId'>[];
}

/** The price that a list shows holds from `quantidade` on; 0: from the first step on that makes the item cheaper. */
export interface PromocaoListada {
  promocaoId: number;
  empresaId: number;
  quantidade: number;
}

export interface VendaDoProduto extends VendaDoPedido {
  destino: Destino;
  /** Null for a new item. */
  itemPedidoTemp: ItemPedidoTempModel | null;
  /** The promotion that a new item begins under, since its price is the one that the seller has seen. */
  ofertada?: PromocaoListada;
  /** The line of the sale that becomes a bonus. */
  vendaBonificada?: number;
}

/** What the window shows for information only. */
export interface InformacoesDoProduto {
  existeImagemDeProduto: boolean;
  mensagemRestricaoVenda: string;
  mensagemObrigaDocCliente: string;
  descricaoMetaProduto: string;
  /** Generated less consumed; undefined: none. */
  verbaFabricanteDisponivel: number | undefined;
  ultimoPrecoProdutoCliente: readonly { dataPedido: string; quantidade: number; valorLiquidoItem: number }[];
  classesDePreco: readonly LinhaDe<'PRECO'>[];
  tabelasPrecoProdutoOl: readonly PoliticaOl[];
  lotesPorEmpresa: readonly LoteDaEmpresa[];
}

/** A product in an order, as the rules of its prices see it. */
export interface ProdutoNaVenda extends VendaDoProduto {
  produto: ProdutoModel & { nomeFabricante: string | null };
  /** Those with stock first. */
  lotes: readonly EstoqueLoteModel[];
}

/** All rows behind one negotiation. They are read once, so that typing only calculates. */
export interface DadosDaNegociacao extends ProdutoNaVenda, InformacoesDoProduto {
  tabelasPreco: readonly PrecoOferecido[];
  promocoes: readonly PromocaoOferecida[];
  comissoesDoFabricante: readonly LinhaDe<'COMISSAO_FABRICANTE'>[];
}
