import type { TipoDePromocao } from './dados-da-negociacao';

/** Names of blocks, tools or cells that the shared view knows. */
type Lista = readonly string[];

/** What tells the negotiation windows of the integrations apart, besides the methods that a window overrides. */
export interface VarianteNegociacao {
  /** Wholesale and retail prices of one table are the same row. */
  chaveSemAtacado: boolean;
  promocoes: readonly TipoDePromocao[];
  /** Under the flag of the free zone, only promotions granted with the price table of the first company part. */
  filtroZonaFranca: boolean;
  /** How the client's group is looked for among those that may not negotiate. */
  grupoBarrado: 'texto' | 'ids' | 'nenhum';
  /** The available budget leaves out what this order holds back. */
  verbaSemPedidoAberto: boolean;
  /** A discount left empty gives the budget discount back too, where the account's flag says so. */
  devolveDescontoVerba: boolean;
  cmvDoPedidoSemQuantidade: boolean;
  /** Whose bands colour the profitability: the flags', or those of the order's or the price's company. */
  faixasRentabilidade: 'versao7' | 'pedido' | 'linha';
  ferramentas: Lista;
  cartaoDaTabela: Lista;
  cartaoEscolhido: Lista;
  faixasNoCartao: 'preco' | 'desconto' | 'ambas';
  camposExtras: Lista;
  celulas: Lista;
  painelDoProduto: Lista;
  rotuloOl: 'dinheiro' | 'porcento';
}
