import { arredonda } from '../../public/util/arredonda';
import { carimboDoDia, dataBrasileira } from '../../public/util/dia';
import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import { html, type TextoHtml } from '../../public/lib/zumel/html';
import { numeroDe } from '../../public/util/numero-de';
import { reais } from '../../public/util/reais';
import { soma } from '../../public/util/soma';
import type {
  ParcelaPedidoTempDto,
  PedidoTempModel,
  PedidoTempMultiEmpresaModel as Parte,
} from '../model/pedido.model';
import { divide, type Numero } from './numero';
import type { FormaDasParcelas } from './prazos';

/** A row of `parcela_pedido_temp` that is still to be stored. */
export type NovaParcela = Omit<ParcelaPedidoTempDto, 'id'>;

/** A due date, typed as a number of days from the one on which the order is finished. */
export interface DataDefinida {
  data: number;
  /** dd/mm/yyyy */
  dataPagamento: string;
}

export interface EntradaDeData {
  datas: readonly DataDefinida[];
  recusa?: TextoHtml;
  /** The input is emptied; otherwise the seller can correct what he typed. */
  limpaCampo: boolean;
}

const SETE_DIAS = html`<b> A parcela deve ter no <text> mínimo 7 dias</text> de diferença da data do pedido ou das parcelas anteriores!</b>`;

/** The list keeps the order of typing, or that of the days. */
export function adicionaData(
  digitado: string,
  datas: readonly DataDefinida[],
  hoje: Date,
  seteDias: { deHoje: boolean; entreParcelas: boolean },
  porDias = false,
): EntradaDeData {
  const dias = parseInt(digitado, 10);
  const perto = seteDias.entreParcelas && datas.some(({ data }) => Math.abs(data - dias) < 7);
  if (seteDias.deHoje && (dias < 7 || perto)) return { datas, recusa: SETE_DIAS, limpaCampo: false };
  const vencimento = diasDepois(hoje, dias);
  if (!(dias > 0 && vencimento.getFullYear() <= 9999)) return { datas, limpaCampo: false };
  if (datas.some(({ data }) => data === dias)) {
    return { datas, recusa: html`<b> Prazo digitado <text> ${dias} DIAS </text> já existe!</b>`, limpaCampo: true };
  }
  const todas = [...datas, { data: dias, dataPagamento: dataBrasileira(vencimento) }];
  return { datas: porDias ? todas.sort((a, b) => a.data - b.data) : todas, limpaCampo: true };
}

/** An order may be finished days after its instalments were typed. */
export function contadasDe(hoje: Date, datas: readonly DataDefinida[]): DataDefinida[] {
  return datas.map(({ data }) => ({ data, dataPagamento: dataBrasileira(diasDepois(hoje, data)) }));
}

function diasDepois(dia: Date, dias: number): Date {
  return new Date(dia.getFullYear(), dia.getMonth(), dia.getDate() + dias);
}

type ParteNoPrazo = Pick<Parte, 'prazoDescricaoStr' | 'quantidadeItens'>;

/** A further company at another term than the first is paid by that, and not by the instalments. */
function partesSemParcelas<P extends ParteNoPrazo>(partes: readonly P[]): P[] {
  const primeira = partes.at(0);
  if (!primeira?.quantidadeItens) return [];
  return partes.filter(({ prazoDescricaoStr: prazo }) => prazo && prazo !== primeira.prazoDescricaoStr);
}

/** The lines that the instalments are for. */
export function linhasParceladas<L extends { pedidoTempMultiempresaId: number }>(
  linhas: readonly L[],
  partes: readonly (ParteNoPrazo & { id: number })[],
): L[] {
  const semParcelas = partesSemParcelas(partes).map(({ id }) => id);
  return linhas.filter((linha) => !semParcelas.includes(linha.pedidoTempMultiempresaId));
}

export interface PlanoDeParcelas {
  parcelas: NovaParcela[];
  /** Unrounded. */
  valorParcela: number;
  /** Whole days. */
  prazoMedioCalculado: number;
}

/** Equal shares, whose rounded values need not add up to the total. */
export function calculaParcelas(
  datas: readonly DataDefinida[],
  pedido: { pedidoTempId: number; totalLiquido: number },
): PlanoDeParcelas {
  const valorParcela = divide(pedido.totalLiquido, datas.length);
  const parcelas = datas.map(({ data, dataPagamento }, i) => ({
    pedidoTempId: pedido.pedidoTempId,
    parcela: String(i + 1),
    dias: data,
    vencimentoParcela: dataPagamento,
    valorParcela: arredonda(valorParcela, 2),
    isChecked: 0,
  }));
  const ponderada = soma(datas, ({ data }) => valorParcela * data);
  return { parcelas, valorParcela, prazoMedioCalculado: arredonda(divide(ponderada, pedido.totalLiquido), 0) };
}

/** Undefined while the average term fits. A refusal takes the last date of the list back. */
export function recusaDoPrazoMedio({ prazoMedioCalculado }: PlanoDeParcelas, prazoPedido: Numero) {
  if (prazoPedido == null || prazoMedioCalculado <= prazoPedido) return undefined;
  return html`<b> Prazo médio <text> ${prazoMedioCalculado} </text> maior que o permitido <text>${prazoPedido}</text>!</b>`;
}

/** Undefined when the plan can be kept. */
export function recusaDoParcelamento(
  plano: PlanoDeParcelas,
  { valorMinimoParcela, prazoPedido }: { valorMinimoParcela: Numero; prazoPedido: Numero },
): TextoHtml | undefined {
  if (!plano.parcelas.length) return html`Defina as parcelas do pedido!`;
  const valor = arredonda(plano.valorParcela, 2);
  if (valorMinimoParcela && valorMinimoParcela > valor) {
    return html`<b>O valor mínimo da parcela é de ${reais(valorMinimoParcela)}.</b> <br><br> Neste prazo temos parcelas de <text>${reais(valor)}</text>.`;
  }
  if (!recusaDoPrazoMedio(plano, prazoPedido)) return undefined;
  return html`<b>O prazo médio é maior que o permitido.</b> <br><br> O prazo médio permitido é <text>${prazoPedido}</text>.`;
}

export interface OpcaoDeDias {
  dias: number;
  isChecked: boolean;
}

/**
 * Cash and one day aside, the multiples of the interval; 84 days only for who pays that late, and none beyond the term
 * of the order.
 */
export function opcoesDeDias(
  { prazoMaximo, intervaloParcelas }: Pick<FlagsDaConta, 'prazoMaximo' | 'intervaloParcelas'>,
  prazoMedioCliente: Numero,
  diasDoPrazo?: Numero,
): OpcaoDeDias[] {
  const media = prazoMedioCliente ?? 0;
  const quantidade = intervaloParcelas > 0 ? Math.floor(prazoMaximo / intervaloParcelas) : 0;
  const multiplos = Array.from({ length: quantidade }, (_, i) => (i + 1) * intervaloParcelas);
  const dias = [0, ...(media > 0 ? [1] : []), ...multiplos.filter((dia) => dia !== 84 || media >= 84)];
  return dias.filter((dia) => dia <= (diasDoPrazo ?? dia)).map((dia) => ({ dias: dia, isChecked: false }));
}

/** By the number of days: an order made from a quotation has only the days that were ticked. */
export function marcaOpcoes(
  opcoes: readonly OpcaoDeDias[],
  gravadas: readonly { dias: number; isChecked: number }[],
): OpcaoDeDias[] {
  const marcados = gravadas.filter(({ isChecked }) => isChecked === 1).map(({ dias }) => dias);
  return opcoes.map((opcao) => ({ ...opcao, isChecked: opcao.isChecked || marcados.includes(opcao.dias) }));
}

/** One of the twelve fields in which the days of an instalment are typed. */
export interface TermoDigitado {
  parcela: string | null;
}

/** Whole days, 0 when nothing is typed. */
export function mediaDosTermos(termos: readonly TermoDigitado[]): number {
  const dias = termos.map(({ parcela }) => numeroDe(parcela) ?? 0).filter((dia) => dia > 0);
  return Math.floor(divide(soma(dias, Number), dias.length));
}

/** A row for each field, typed or not; `contagem` is how often they were worked out. */
export function parcelasDosTermos(
  termos: readonly TermoDigitado[],
  pedidoTempId: number,
  contagem: number,
): NovaParcela[] {
  return termos.map(({ parcela }) => ({
    pedidoTempId,
    parcela: parcela ?? '',
    dias: contagem,
    vencimentoParcela: null,
    valorParcela: 0,
    isChecked: 0,
  }));
}

/** What finishing the order stores: typed dates, else typed terms, else all day options when one is ticked. */
export function parcelasEmUso(
  parcelasPedido: readonly NovaParcela[],
  parcelasDigitadas: readonly NovaParcela[],
  opcoes: readonly OpcaoDeDias[],
  pedidoTempId: number,
): readonly NovaParcela[] {
  if (parcelasPedido.length > 0) return parcelasPedido;
  const digitadas = parcelasDigitadas.filter(({ parcela }) => parcela !== '');
  if (digitadas.length > 0 || !opcoes.some(({ isChecked }) => isChecked)) return digitadas;
  return opcoes.map(({ dias, isChecked }, i) => ({
    pedidoTempId,
    parcela: String(i + 1),
    dias,
    vencimentoParcela: null,
    valorParcela: 0,
    isChecked: Number(isChecked),
  }));
}

/** Of the instalments agreed on, those that remain at a term of this form and length. */
export function parcelasQueFicam<P extends Pick<NovaParcela, 'dias' | 'vencimentoParcela' | 'isChecked'>>(
  gravadas: readonly P[],
  forma: FormaDasParcelas,
  diasDoPrazo: Numero,
): P[] {
  switch (forma) {
    case 'datas':
      return gravadas.filter(({ vencimentoParcela }) => vencimentoParcela);
    case 'plano':
      return gravadas.filter(({ isChecked }) => !isChecked);
    case 'termos':
      return gravadas.filter(({ vencimentoParcela, isChecked }) => !vencimentoParcela && !isChecked);
    case 'dias':
      return gravadas.filter(({ dias, isChecked }) => isChecked && dias <= (diasDoPrazo ?? dias));
  }
}

/** Of the days on offer only those ticked. Dates and terms that were typed have no ticks. */
export function parcelasCombinadas<P extends Pick<NovaParcela, 'isChecked'>>(gravadas: readonly P[]): readonly P[] {
  const marcadas = gravadas.filter(({ isChecked }) => isChecked);
  return marcadas.length ? marcadas : gravadas;
}

/**
 * The first due date that has passed before the order goes. An instalment without one falls due some days after the
 * order. One that may have arrived before goes again as it was, and one that is paid has nothing left to fall due.
 */
export function vencimentoPassado(
  { dataEnvioPedido, valorPago }: Pick<PedidoTempModel, 'dataEnvioPedido' | 'valorPago'>,
  parcelas: readonly Pick<NovaParcela, 'vencimentoParcela'>[],
  hoje: Date,
): string | undefined {
  if (dataEnvioPedido || valorPago != null) return undefined;
  const vencimentos = parcelas.map(({ vencimentoParcela }) => vencimentoParcela ?? '');
  return vencimentos.find((dia) => carimboDoDia(dia) > 0 && carimboDoDia(dia) < carimboDoDia(dataBrasileira(hoje)));
}

/** The kinds of plan share one table. */
export function separaParcelas(gravadas: readonly ParcelaPedidoTempDto[]) {
  return {
    datasDefinidas: gravadas.flatMap(({ dias, vencimentoParcela }) =>
      vencimentoParcela ? { data: dias, dataPagamento: vencimentoParcela } : [],
    ),
    semData: gravadas.filter(({ vencimentoParcela }) => !vencimentoParcela),
  };
}

/** "Parcelas", and what their amounts leave out of the total or hold beside it. */
export function rotuloDasParcelas(
  {
    st,
    despesas,
    partes,
  }: {
    st: Numero;
    despesas: Numero;
    partes: readonly (ParteNoPrazo & { empresaDescricaoStr: string })[];
  },
  flags: Pick<FlagsDaConta, 'usaParcelamentoPedidoIntuitivo' | 'valorBoletoParcelaPedido'>,
): string {
  // Those of a ready plan hold the whole order and the fee for the slip, others the net value of the lines.
  const { usaParcelamentoPedidoIntuitivo: plano, valorBoletoParcelaPedido: taxa } = flags;
  if (plano) return taxa ? `Parcelas com taxa de boleto de ${reais(taxa)}` : 'Parcelas';
  const empresas = partesSemParcelas(partes).flatMap((parte) =>
    parte.quantidadeItens ? parte.empresaDescricaoStr : [],
  );
  const aParte = [st && 'ST', despesas && 'despesas acessórias', ...empresas].filter(Boolean).join(' e ');
  return aParte ? `Parcelas sem ${aParte}` : 'Parcelas';
}
