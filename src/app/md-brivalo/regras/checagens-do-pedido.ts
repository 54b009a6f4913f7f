import { arredonda } from '../../public/util/arredonda';
import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import { html, type TextoHtml } from '../../public/lib/zumel/html';
import { conta } from '../../public/util/conta';
import { reais } from '../../public/util/reais';
import type { Integracao } from '../contrato/integracao';
import type { PrazoModel } from '../model/pedido.model';
import { type Checagens, primeiraRecusa } from './checagens';
import { semVerba } from './checagens-do-item';
import { divide, type Colunas, type Numero } from './numero';
import { type PlanoDeParcelas, recusaDoParcelamento } from './parcelas';
import type { VerbaExcedida } from './verba';

/** A payment term with the lines that it is for. */
export interface LinhasNoPrazo {
  quantidadeItens: number;
  prazoSelecionado:
    Colunas<PrazoModel, 'descricao' | 'quantidadeParcela' | 'valorMinimoParcela' | 'valorMinimoPrazo'> | undefined;
  /** Of the term agreed on, whether or not it is among those on offer. */
  prazoDescricaoStr?: string;
  /** No term is asked for where none is offered. */
  prazos?: readonly unknown[];
}

export interface ParteAFinalizar extends LinhasNoPrazo {
  empresaDescricaoStr: string;
  tabelaPrecoNomeStr: string;
  verbaConsumida: Numero;
  prazos: readonly unknown[];
  /** Without any term: the smallest order that has one; 0: there is none at all. */
  menorPedido: number;
  /** Where it has lost its term: another price table of the client that has some. */
  tabelaComPrazo?: string;
  /** Where it is left without any term: why, and what the seller can do about it. */
  saidaSemPrazo: string;
}

/** An order about to be finished, with what the totals tab has read. */
export interface PedidoAFinalizar {
  /** Client, unit, price table and operation type of every part are set. */
  dadosPreenchidos: boolean;
  integracao: Pick<Integracao, 'conferenciaDaParcelaDoPrazo' | 'avisoMinimo'>;
  flags: FlagsDoPedido;
  partes: readonly ParteAFinalizar[];
  /** Terms that the ERP has beside those of the company parts. */
  outrosPrazos: readonly LinhasNoPrazo[];
  /** Blocked since the order was begun. */
  clienteBloqueado: boolean;
  /** Names of those that were taken out of sale since they came into the order. */
  produtosForaDeVenda: readonly string[];
  quantidadeItens: number;
  quantidadeKits: number;
  quantidadeBonificacoes: number;
  /** Of logistics operators. */
  quantidadeCestas: number;
  quantidadeTrocas: number;
  totalLiquido: number;
  /** Of the order and its super offer. */
  valorRentabilidadePedido: number;
  /** Balance of the order and its super offer: below 0 it spends more budget than it earns. */
  verbaConsumida: Numero;
  verbaDisponivel: number;
  /** Undefined: the seller has what the order takes of his budget, or the account lets him owe it. */
  verbaExcedida: VerbaExcedida | undefined;
  ePedidoComplementar: boolean;
  valorTotal: number;
  valorMinimoPedido: Numero;
  condicoes: readonly CondicaoDoPedido[];
  superOferta: SuperOfertaAFinalizar;
  parcelarPedido: boolean;
  /** Only asked for with `parcelarPedido`. */
  plano: PlanoDeParcelas;
  valorMinimoParcela: Numero;
  prazoPedido: Numero;
  /** Undefined where no terms are typed. */
  digitadas: ParcelasDigitadas | undefined;
  requisitos: readonly { nome: string; pendencia: string; status: number | boolean }[];
  combos: readonly { descricao: string; quantidadeDisponivel: number; quantidadeUtilizada: number }[];
}

/** A part of the order with the minimum of its price table. */
export interface CondicaoDoPedido {
  /** Empty in an order of one company. */
  empresaDescricaoStr: string;
  empresaId: number;
  tabelaPrecoId: number;
  tabelaPrecoNomeStr: string;
  valorLiquido: Numero;
  valorST: Numero;
  valorMinimoPedido: number;
}

/** The super offer of the order, which has terms of its own. Without lines nothing is asked of it. */
export interface SuperOfertaAFinalizar {
  quantidadeItens: number;
  /** Those that its total reaches. */
  prazos: readonly unknown[];
  codigoPrazo: number | undefined;
  tabelas: readonly TabelaDaSuperOferta[];
}

/** What a super offer has of one of its price tables. */
export interface TabelaDaSuperOferta {
  tabelaPrecoNomeStr: string;
  valorTotal: number;
  /** From where on there are terms; 0: any total has some, or the table has none at all. */
  minimo: number;
}

/** Typed terms of PIRETH, and the averages held against theirs. */
export interface ParcelasDigitadas {
  /** How often they were worked out; 0: nothing is typed. */
  contagem: number;
  quantidade: number;
  prazoMedio: number;
  prazoMedioCliente: number;
  prazoMedioPedido: number;
}

type FlagsDoPedido = Pick<
  FlagsDaConta,
  | 'usaRentabilidade'
  | 'valorMinimoRentabilidade'
  | 'qutMinimaItemPedido'
  | 'usaPedidoMultiempresa'
  | 'usaRegraPadraoZendara'
  | 'bloqueiaPedidoVerbaNegativa'
>;

/** As far as the smallest order depends on it. */
type Minimos = Pick<
  PedidoAFinalizar,
  | 'condicoes'
  | 'ePedidoComplementar'
  | 'integracao'
  | 'outrosPrazos'
  | 'partes'
  | 'quantidadeItens'
  | 'valorMinimoPedido'
  | 'valorTotal'
>;

/** The smallest order that its price tables and terms take. */
const MINIMOS: Checagens<Minimos> = {
  valorMinimo: (pedido) => {
    const valorMinimoPedido = minimoNaoAlcancado(pedido);
    return valorMinimoPedido === undefined ? undefined : avisoDoMinimo(pedido, valorMinimoPedido);
  },

  valorMinimoDaCondicao: (pedido) => {
    const condicao = condicaoAbaixoDoMinimo(pedido);
    if (!condicao) return undefined;
    if (pedido.integracao.avisoMinimo === 'politica') return politica(condicao);
    const { empresaDescricaoStr, tabelaPrecoNomeStr, valorPedido, valorMinimoPedido } = condicao;
    const quem = empresaDescricaoStr ? html`Os de <b>${empresaDescricaoStr}</b> somam` : 'O pedido tem';
    return html`A tabela de preço <br><br><b>${tabelaPrecoNomeStr}</b><br><br> exige um valor mínimo de <b>${reais(valorMinimoPedido)} em produtos</b>. ${quem} <b><text>APENAS</text> ${reais(valorPedido)}</b>.`;
  },

  // A larger order would have a term, so one without is no order yet.
  prazoPeloMinimo: ({ partes }) => {
    const parte = partes.find(
      ({ quantidadeItens, prazos, menorPedido }) => quantidadeItens > 0 && !prazos.length && menorPedido > 0,
    );
    if (!parte) return undefined;
    return html`O pedido de <b>${parte.empresaDescricaoStr}</b> só tem prazo a partir de <b>${reais(parte.menorPedido)}</b>!`;
  },
};

export const CLIENTE_BLOQUEADO = html`Cliente está bloqueado para fazer pedido!`;

/** Why an order cannot be finished. The notices of `valorMinimo` and `requisitos` are shown in dialogs of their own. */
export const CHECAGENS_DO_PEDIDO: Checagens<PedidoAFinalizar> = {
  dados: ({ dadosPreenchidos }) => (dadosPreenchidos ? undefined : html`Complete os dados do pedido!`),

  cliente: ({ clienteBloqueado }) => (clienteBloqueado ? CLIENTE_BLOQUEADO : undefined),

  produtos: ({ produtosForaDeVenda: [produto] }) =>
    produto === undefined
      ? undefined
      : html`<b>${produto}</b> não está mais à venda! Exclua o produto para finalizar o pedido.`,

  parcelaDoPrazo: ({ integracao, partes, totalLiquido }) => {
    const prazo = partesComItens(partes)[0].prazoSelecionado;
    if (!integracao.conferenciaDaParcelaDoPrazo || !prazo?.quantidadeParcela) return undefined;
    const minimo = prazo.valorMinimoParcela ?? 0;
    return abaixoDe(totalLiquido / prazo.quantidadeParcela, minimo) ? parcelaBaixa(totalLiquido, minimo) : undefined;
  },

  rentabilidade: ({ flags, valorRentabilidadePedido }) => {
    const minimo = flags.usaRentabilidade ? flags.valorMinimoRentabilidade : 0;
    if (minimo <= 0 || valorRentabilidadePedido >= minimo) return undefined;
    return html`<b>A rentabilidade do pedido está abaixo do mínimo de <text>${minimo.toLocaleString('pt-BR')} %</text>.</b>`;
  },

  quantidadeMinima: ({ flags: { qutMinimaItemPedido }, quantidadeItens }) =>
    quantidadeItens < qutMinimaItemPedido
      ? html`<b>O pedido precisa de pelo menos <text>${conta(qutMinimaItemPedido, 'item', 'itens')}</text>.</b>`
      : undefined,

  semItens: ({ quantidadeItens, quantidadeKits, quantidadeBonificacoes, quantidadeTrocas, quantidadeCestas }) => {
    if (quantidadeItens + quantidadeKits > 0) return undefined;
    if (quantidadeCestas && !quantidadeBonificacoes && !quantidadeTrocas) {
      return html` <b> O pedido só tem a cesta OL! </b> <br><br> Ela sai à parte: não há o que finalizar.`;
    }
    const sozinha = quantidadeTrocas ? 'A troca' : quantidadeBonificacoes ? 'A bonificação' : '';
    const porque = sozinha && html` <br><br> ${sozinha} segue com um pedido de venda.`;
    return html` <b> O pedido não pode ser finalizado sem itens! </b>${porque}`;
  },

  parteSemItens: ({ flags, partes: [primeira], quantidadeKits }) =>
    flags.usaPedidoMultiempresa || flags.usaRegraPadraoZendara || quantidadeKits > 0 || primeira.quantidadeItens > 0
      ? undefined
      : html`O pedido do estabelecimento <br><br><b>${primeira.empresaDescricaoStr}</b><br><br> não tem produtos adicionados!`,

  verbaNegativa: ({ flags, verbaConsumida, verbaDisponivel, partes: [primeira] }) => {
    const negativa = flags.bloqueiaPedidoVerbaNegativa && (verbaConsumida ?? 0) < 0;
    const tolerada = flags.usaRegraPadraoZendara && !(verbaDisponivel < 0 && primeira.verbaConsumida);
    if (!negativa || tolerada) return undefined;
    return html`<b>Não é permitido <text>enviar</text> pedido com verba negativa!</b>`;
  },

  // Lines may come in without the window, and other orders may have taken it since.
  verbaDoVendedor: ({ verbaExcedida }) => {
    if (!verbaExcedida) return undefined;
    const { consumo, disponivel, itens } = verbaExcedida;
    const queMais = itens.map((item) => html` <br>${item.nome}: <b>${reais(item.consumo)}</b>`);
    return html`${semVerba('O pedido', consumo, disponivel)} <br><br> Mais consomem:${queMais}`;
  },

  prazo: ({ partes }) => {
    const semPrazo = partes.find(faltaPrazo);
    return semPrazo && html`Escolha um prazo para <b>${semPrazo.empresaDescricaoStr}</b>!`;
  },

  // The client was promised it. Where nothing brings one back, finishing asks instead: `perguntaSemPrazo`.
  prazoPerdido: ({ partes }) => {
    const parte = partes.find(
      ({ quantidadeItens, tabelaComPrazo, saidaSemPrazo }) => quantidadeItens > 0 && tabelaComPrazo && saidaSemPrazo,
    );
    return parte && html`${parte.saidaSemPrazo}`;
  },

  superOferta: ({ superOferta: { quantidadeItens, prazos, codigoPrazo, tabelas } }) => {
    if (!quantidadeItens) return undefined;
    const tabela = tabelas.find(({ valorTotal, minimo }) => abaixoDe(valorTotal, minimo));
    if (tabela) {
      return html`A <b>Super Oferta</b> exige um valor mínimo de <b>${reais(tabela.minimo)}</b> em <b>${tabela.tabelaPrecoNomeStr}</b>, porém tem <b><text>APENAS</text> ${reais(tabela.valorTotal)}</b>!`;
    }
    return prazos.length && codigoPrazo === undefined ? html`Escolha um prazo para a <b>Super Oferta</b>!` : undefined;
  },

  ...MINIMOS,

  // The total may have changed since the plan was confirmed.
  parcelas: ({ parcelarPedido, plano, ...limites }) =>
    parcelarPedido ? recusaDoParcelamento(plano, limites) : undefined,

  // Typed due dates take their place.
  parcelasDigitadas: ({ parcelarPedido, digitadas }) =>
    digitadas && !parcelarPedido ? recusaDasDigitadas(digitadas) : undefined,

  requisitos: ({ requisitos }) => {
    const pendente = requisitos.find(({ status }) => status);
    if (!pendente) return undefined;
    return html`Para a promoção <br><br><b>${pendente.nome}</b><br><br><text>${pendente.pendencia}</text>`;
  },

  combos: ({ combos }) => {
    const combo = combos.find(
      ({ quantidadeDisponivel, quantidadeUtilizada }) => quantidadeUtilizada > quantidadeDisponivel,
    );
    if (!combo) return undefined;
    return html`O combo <br><br><b>${combo.descricao}</b><br><br> bonifica <b>${combo.quantidadeDisponivel} un/cx</b>, e o pedido tem <b><text>${combo.quantidadeUtilizada}</text></b>.`;
  },
};

/** Why an order could not be finished as its client would read it: it is too small, or can't have the term. */
export function recusaDaOferta(pedido: Minimos): TextoHtml | undefined {
  const noPrazo: readonly LinhasNoPrazo[] = [...pedido.partes, ...pedido.outrosPrazos];
  const perdido = noPrazo.find((linhas) => linhas.prazoDescricaoStr && faltaPrazo(linhas));
  if (perdido) return html`${perdido.prazoDescricaoStr} não vale para este pedido. Escolha outro prazo em Totais.`;
  const recusa = primeiraRecusa(MINIMOS, pedido);
  return (recusa?.checagem === 'valorMinimo' ? saidaDoMinimo(pedido) : undefined) ?? recusa?.texto;
}

const { dados, cliente, rentabilidade, verbaNegativa, verbaDoVendedor, superOferta } = CHECAGENS_DO_PEDIDO;
const SO_SUPER_OFERTA: Checagens<PedidoAFinalizar> = {
  dados,
  cliente,
  rentabilidade,
  verbaNegativa,
  verbaDoVendedor,
  superOferta,
};

/** An order may only carry a super offer: what asks for items, terms and values of its own is left out then. */
export function checagensPara(
  checagens: Checagens<PedidoAFinalizar>,
  { quantidadeItens, superOferta }: PedidoAFinalizar,
): Checagens<PedidoAFinalizar> {
  return !quantidadeItens && superOferta.quantidadeItens ? SO_SUPER_OFERTA : checagens;
}

/** The company parts that the order buys from; the first one while it has no lines. */
export function partesComItens<P extends { quantidadeItens: number }>(partes: readonly P[]): readonly P[] {
  const comItens = partes.filter(({ quantidadeItens }) => quantidadeItens > 0);
  return comItens.length ? comItens : partes.slice(0, 1);
}

/** It has terms to choose from, and none is chosen. */
export function faltaPrazo({ quantidadeItens, prazos = [], prazoSelecionado }: LinhasNoPrazo): boolean {
  return quantidadeItens > 0 && prazos.length > 0 && !prazoSelecionado;
}

/** A term is never dropped without a word. Undefined: none is. */
export function perguntaSemPrazo(partes: readonly ParteAFinalizar[]): TextoHtml | undefined {
  const semPrazo = partes.filter(({ quantidadeItens, saidaSemPrazo }) => quantidadeItens > 0 && saidaSemPrazo);
  if (!semPrazo.length) return undefined;
  return html`${semPrazo.map(({ saidaSemPrazo }) => html`${saidaSemPrazo}<br /><br />`)}Finalizar sem prazo?`;
}

function avisoDoMinimo({ integracao, partes, valorTotal }: Minimos, valorMinimoPedido: number): TextoHtml {
  const minimo = reais(valorMinimoPedido);
  switch (integracao.avisoMinimo) {
    case 'politica':
      return politica({
        tabelaPrecoNomeStr: partesComItens(partes)[0].tabelaPrecoNomeStr,
        valorPedido: valorTotal,
        valorMinimoPedido,
      });
    case 'valorOuPolitica':
      return html`O valor mínimo do pedido é <b>${minimo}</b>!`;
    case 'dialogo':
      return html`O valor mínimo do pedido é <b>${minimo} em produtos</b>`;
    default:
      return html`O valor mínimo do pedido é: ${minimo}`;
  }
}

function politica({
  empresaDescricaoStr,
  tabelaPrecoNomeStr,
  valorPedido,
  valorMinimoPedido,
}: Pick<CondicaoDoPedido, 'tabelaPrecoNomeStr' | 'valorMinimoPedido'> &
  Partial<CondicaoDoPedido> & { valorPedido: number }): TextoHtml {
  const soma = empresaDescricaoStr ? `os produtos de ${empresaDescricaoStr} somam` : 'o pedido soma';
  return html`A tabela de preço ${tabelaPrecoNomeStr} exige um valor mínimo de ${reais(valorMinimoPedido)}, e ${soma} ${reais(valorPedido)}.`;
}

/** Kits have minimum values of their own, to which an order of kits alone is held. */
function minimoNaoAlcancado(pedido: Minimos): number | undefined {
  if (pedido.ePedidoComplementar || !pedido.quantidadeItens) return undefined;
  const minimo = Math.max(pedido.valorMinimoPedido ?? 0, prazoMaisAlto(pedido)?.valorMinimoPrazo ?? 0);
  return abaixoDe(pedido.valorTotal, minimo) ? minimo : undefined;
}

/** Of the terms chosen, the one that asks for the largest order. */
function prazoMaisAlto({ partes, outrosPrazos }: Minimos): LinhasNoPrazo['prazoSelecionado'] {
  return partesComItens<LinhasNoPrazo>([...partes, ...outrosPrazos])
    .flatMap(({ prazoSelecionado }) => prazoSelecionado ?? [])
    .reduce<LinhasNoPrazo['prazoSelecionado']>(
      (alto, prazo) => ((prazo.valorMinimoPrazo ?? 0) > (alto?.valorMinimoPrazo ?? 0) ? prazo : alto),
      undefined,
    );
}

/** What the seller can do about a missed minimum that is not the order's but that of a payment term. */
export function saidaDoMinimo(pedido: Minimos): TextoHtml | undefined {
  const prazo = prazoMaisAlto(pedido);
  const minimo = prazo?.valorMinimoPrazo ?? 0;
  if (minimo <= (pedido.valorMinimoPedido ?? 0)) return undefined;
  return html`${prazo?.descricao ?? 'O prazo'} pede ${reais(minimo)}. Escolha outro prazo ou venda mais.`;
}

/** The first price table that asks for more than the order has of it. */
function condicaoAbaixoDoMinimo({ ePedidoComplementar, condicoes }: Minimos) {
  if (ePedidoComplementar) return undefined;
  return condicoes
    .map((condicao) => ({ ...condicao, valorPedido: (condicao.valorLiquido ?? 0) + (condicao.valorST ?? 0) }))
    .find(({ valorPedido, valorMinimoPedido }) => abaixoDe(valorPedido, valorMinimoPedido));
}

/** To the cent: a sum of lines may come out as 299.99999999999994. */
export function abaixoDe(valor: number, minimo: number): boolean {
  return arredonda(valor, 2) < minimo;
}

function parcelaBaixa(totalLiquido: number, minimo: number): TextoHtml {
  const vezes = Math.trunc(divide(totalLiquido, minimo));
  const ate = vezes ? html` <br><br> Pode parcelar em até <b>${conta(vezes, 'vez', 'vezes')}</b>.` : '';
  return html`O valor do pedido é de <b><text>${reais(totalLiquido)}</text></b>.${ate} <br><br> <b>O valor mínimo da parcela é ${reais(minimo)}.</b>`;
}

function recusaDasDigitadas(digitadas: ParcelasDigitadas): TextoHtml | undefined {
  const { prazoMedio, prazoMedioCliente, prazoMedioPedido } = digitadas;
  if (digitadas.contagem === 0) return html` É necessário informar o parcelamento do pedido!`;
  if (digitadas.quantidade === 0) return html` Defina as parcelas do pedido!`;
  const limite = [prazoMedioCliente, prazoMedioPedido].find((limite) => limite > 0 && prazoMedio > limite);
  if (limite === undefined) return undefined;
  return html`<b>O prazo médio digitado, <text>${prazoMedio}</text>, é maior que o permitido: <text>${limite}</text>.</b>`;
}
