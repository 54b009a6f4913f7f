/*
 * Holds one full set of settings for a negotiation: most switches off, the lists of extras empty,
 * and the promotion kinds in the order cmv, padrao.
 */
import type { VarianteNegociacao } from './variante-negociacao';

export const NEGOCIACAO_PADRAO: VarianteNegociacao = {
  chaveSemAtacado: false,
  promocoes: ['cmv', 'padrao'],
  filtroZonaFranca: false,
  grupoBarrado: 'texto',
  verbaSemPedidoAberto: false,
  devolveDescontoVerba: true,
  cmvDoPedidoSemQuantidade: false,
  faixasRentabilidade: 'versao7',
  modos: [],
  ferramentas: [],
  cartaoDaTabela: [],
  cartaoEscolhido: [],
  faixasNoCartao: 'preco',
  camposExtras: [],
  celulas: [],
  painelDoProduto: [],
  rotuloOl: 'dinheiro',
};
