import { InjectionToken, type Type } from '@angular/core';
import type { Routes } from '@angular/router';
import type { OpcaoBuscaProduto } from '../model/opcao-busca-produto';

/** A promotion granted to the client, with steps and a CMV of its own, or one that is open to everybody. */
export type TipoDePromocao = 'cmv' | 'padrao';

/** What ERPs differ in, as far as data can say it. What needs rows or rules is a member that its own classes override. */
export interface Integracao {
  /** Where the common tabs do not serve: the routes of its own, under the address `/pedido-<sigla>`. */
  assistente: { sigla: string; rotas: () => Promise<{ default: Routes }> };
  /** What takes the place of `RegrasDaNegociacao`. */
  regras?: () => Promise<{ default: Type<unknown> }>;
  /** What takes the place of `CondicoesDoCliente`. */
  condicoes?: () => Promise<{ default: Type<unknown> }>;
  /** The negotiation window, where the common one does not serve. */
  janela?: () => Promise<{ default: Type<unknown> }>;

  // Order header

  /** The header offers a payment term, which sets the prices. */
  escolhePrazoNoCabecalho: boolean;
  /** And another one for prescription medicines. */
  escolhePrazoEtico: boolean;
  /** The term of an order is a row of PRAZO_PAGAMENTO, named in its header. It changes fixed prices too. */
  usaPrazoPagamento: boolean;
  /** The seller is told of missing and expired permits of the client. */
  documentos: boolean;
  /** The operation type of the first company is chosen in the header. */
  tipoOperacaoParteUm: boolean;
  /**
   * What names the operation type of an order, if not the seller: the client's state, with `usaRepasseKaldor`, or the
   * package value of the price table, with `usaRegraPadraoZendara`.
   */
  tipoOperacao: 'vendedor' | 'estado' | 'pacote';
  /** Companies that have a seller, whatever the client. */
  unidadesComVendedor: boolean;

  // Order bonuses

  /** Bonuses have a tab of their own. */
  abaBonificacoes: boolean;
  /** What an order sells earns combos, which give further products. */
  combos: boolean;
  /** Bonus items are added only where the account names the product lines for them. */
  botaoBonusPorLinha: boolean;
  /** By which rules bonus items are negotiated, if not by those of a sale. */
  integracaoDoBonus?: Integracao;

  // Order items

  /** `promocaoCmvId` of a line holds the row of the promotion's product instead of a second promotion. */
  umaPromocaoPorLinha: boolean;
  /** An order under a closed promotion takes no further products. */
  promocaoFechadaTrava: boolean;
  /** Kits have conditions of their own, and go out as orders beside this one; elsewhere they are promotions sold whole. */
  kitsPorCondicao: boolean;
  /** Several products can go into the order together. */
  variosItens: boolean;
  /** The import asks whether each item shall take the lowest price. */
  importaComMenorPreco: boolean;
  /** Best sellers are those of the order's company. */
  maisVendidosPorEmpresa: boolean;
  /** The suggestions can be narrowed to a group of products. */
  filtroPorGrupo: boolean;
  /**
   * Each supplier's basket has a term of its own, whatever its minimums: one of the order's company, or of any. False: one
   * term for all baskets.
   */
  prazoOlPorFornecedor: 'daEmpresa' | 'todos' | false;
  /** Sub-orders whose lines the items tab shows beside the order's own, where the account has them. */
  segmentos: readonly ('bonificacao' | 'troca' | 'superOferta')[];
  /** What becomes of the baskets: they are sent, or written to files, supplier by supplier. */
  saidaDaCesta: readonly ('envio' | 'arquivos')[];

  // Order totals

  /** The order can be deleted on the totals tab too. */
  excluiNosTotais: boolean;
  /** A minimum value that is missed is told alone, with the price table that asks for it, or in a dialog. */
  avisoMinimo: 'valor' | 'valorOuPolitica' | 'politica' | 'dialogo';
  /**
   * A company part has the terms whose minimum order and instalment it reaches. The minimum order is that of the seller,
   * if he has one, or always that of the price table.
   */
  prazosPelosMinimos: 'doVendedor' | 'daTabela' | false;
  /** Whoever finishes an order is asked for the featured products that it lacks. */
  splashDeVenda: boolean;
  /** Who sees profitability in figures: each seller by his own right, or all by the account's flag. */
  rentabilidadePorVendedor: boolean;
  /** Each company part shows a profitability of its own. */
  rentabilidadePorParte: boolean;
  /** The tabs of totals and suggestions are marked once something was done there. */
  marcaTotaisECheck: boolean;
  /** What the totals tab says besides the profitability. */
  indicadores: readonly ('margem' | 'cmv' | 'mix' | 'brindes' | 'ganhos')[];
  /** Cash and instalment terms are two lists, of all price tables together (`findBontelWeb`). */
  escolheAvista: boolean;
  /** Terms of the type ID_TIPO_PRAZO_OUTROS leave the due dates to the seller. */
  parcelaPeloTipoDoPrazo: boolean;
  /** Where the due dates are not the seller's, he types the instalments as terms into twelve fields. */
  digitaTermos: boolean;
  /** Typed due dates stand in the order of their days, and the longest gives way first. */
  parcelasPorDias: boolean;
  /** Typed due dates lie seven days apart, not only seven days from today. */
  seteDiasEntreParcelas: boolean;
  /** Where no product line has days for the term, the average of the instalments has no ceiling, not one of 0 days. */
  semTetoSemLinha: boolean;
  /** Instalments must reach the minimum of the term. */
  conferenciaDaParcelaDoPrazo: boolean;
  /** An order has two notes. */
  segundaNota: boolean;
  /** Notes with a limit where none is short: the first, both, or the first by `qtdCaracteresObservacaoTotais`. */
  limiteDasNotas: 'primeira' | 'ambas' | 'pelaFlag';
  avisoDasNotas: boolean;

  // Negotiation

  /** Which promotions a product is offered in. */
  promocoes: readonly TipoDePromocao[];
  /** How the setting GRUPOS_SEM_RENTABI names the groups that may not negotiate: in a text, as whole ids, or not at all. */
  gruposSemNegociacao: 'texto' | 'ids' | 'nenhum';
  /** A table has prices of its own for wholesale and retail. */
  atacadoSeparado: boolean;
  /** Without a quantity the CMV of the item is that of the order. */
  cmvDoPedidoSemQuantidade: boolean;
  /**
   * Whose bands colour the profitability: the flags', or those of the order's or the price's company. Only in the first
   * case the margin bands of version 7 bring taxes of their own.
   */
  faixasRentabilidade: 'versao7' | 'pedido' | 'linha';
  /** What a larger quantity changes, as far as the window shows it beside the inputs: its fixed prices, or discounts too. */
  faixasNoCartao: 'preco' | 'todas';
  rotuloOl: 'dinheiro' | 'porcento';
  /** With `usaRegraEspecificaDentroDaPcSistemas` the window has its own largest and starting discount. */
  descontosDaPcSistemas: boolean;
  /** Which items may not consume more budget than there is: none, bonuses, all with `usaBonificacao`, all. */
  limiteDaVerba: 'nenhum' | 'bonus' | 'comBonificacao' | 'sempre';
  /** The flags without which sellers have no budget balance; false: they never have one. */
  saldoDeVerba: readonly ('utilizaCalculoVerba' | 'utilizaRegraPadraoQuarvo')[] | false;

  // Outside the order

  /** Further places that the product search looks in. */
  opcoesDeBusca: readonly OpcaoBuscaProduto[];
  /** Pixels; undefined: as the account's flags have it. */
  alturaDoProduto?: number;
  /** Screens that it has of its own, each at its address. */
  telas: Routes;
  /** The address of the screen that registers clients. */
  cadastroDeCliente: string;
  /** A screen of its own keeps what was not sent in a place of its own (`GuardaDeCadastros`). */
  cadastrosGuardados?: () => Promise<{ default: Type<unknown> }>;
  /** The registration looks up banner and line of business with `usaCardContatosCadastroCliente`. */
  consultaRamoDoCliente: boolean;
  /** A partly paid bill counts with its whole value. */
  somaTitulosPeloValor: boolean;
  /** Bills show what they come to with interest and fine. */
  titulosComEncargos: boolean;
  /** The ERP answers what became of each line of a sent order. */
  retornaItens: boolean;
  /** Orders are exported as PDF alone. */
  exportaSoPdf: boolean;
  /** Exported lines have their accessory expenses. */
  exportaDespesas: boolean;
}

/** The record that a service was made for. */
export const INTEGRACAO = new InjectionToken<Integracao>('INTEGRACAO');
