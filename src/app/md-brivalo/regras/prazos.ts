import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import { arredonda } from '../../public/util/arredonda';
import { reais } from '../../public/util/reais';
import type { Integracao } from '../contrato/integracao';
import type { PrazoModel } from '../model/pedido.model';
import type { TabelaPrecoModel } from '../model/produto.model';
import { divide, type Colunas, type Numero } from './numero';

/** A term as far as the instalments depend on it. What an ERP's conditions don't tell is empty. */
export type PrazoDasParcelas = Colunas<
  PrazoModel,
  'codigoPrazo' | 'descricao' | 'idTipoPrazo' | 'quantidadeDias' | 'quantidadeParcela'
>;

export interface ContaDasParcelas {
  integracao: Pick<Integracao, 'parcelaPeloTipoDoPrazo' | 'digitaTermos'>;
  flags: Pick<FlagsDaConta, 'usaRegraEspecificaDentroDaPcSistemas' | 'usaParcelamentoPedidoIntuitivo'>;
  /** Parameter ID_TIPO_PRAZO_OUTROS. */
  idTipoPrazoOutros: string | null | undefined;
}

/**
 * How the seller settles the instalments: by typed due dates, by a ready plan whose due dates he picks, by terms typed
 * into twelve fields, or by ticking ready days.
 */
export type FormaDasParcelas = 'datas' | 'plano' | 'termos' | 'dias';

/** `codigoPrazo` of the term whose instalments are chosen from ready plans. */
const PRAZO_COM_PLANOS = 2;

/** The one form that the chosen term allows. Due dates are asked where one company sells; with two, those agreed on stay. */
export function formaDasParcelas(
  prazo: PrazoDasParcelas | undefined,
  { integracao, flags, idTipoPrazoOutros }: ContaDasParcelas,
  pedido: { partes: readonly { quantidadeItens: Numero }[]; comDatas: boolean },
): FormaDasParcelas {
  const vendem = pedido.partes.filter(({ quantidadeItens }, i) => i === 0 || quantidadeItens);
  const { usaRegraEspecificaDentroDaPcSistemas, usaParcelamentoPedidoIntuitivo } = flags;
  if (usaParcelamentoPedidoIntuitivo) {
    if (prazo?.codigoPrazo === PRAZO_COM_PLANOS) return 'plano';
  } else if (prazo && (vendem.length === 1 || pedido.comDatas)) {
    const peloTipo = integracao.parcelaPeloTipoDoPrazo || usaRegraEspecificaDentroDaPcSistemas;
    if (peloTipo && prazo.idTipoPrazo === parseInt(idTipoPrazoOutros ?? '', 10)) return 'datas';
    if (usaRegraEspecificaDentroDaPcSistemas && prazo.descricao === 'FLEXIVEL') return 'datas';
  }
  return integracao.digitaTermos && prazo?.quantidadeDias !== 0 ? 'termos' : 'dias';
}

/**
 * The longest average term, in whole days. `mediaPedidoItens` sums days × value over the lines with a term; null: no
 * line has one. Undefined: no ceiling.
 */
export function prazoPermitido(
  mediaPedidoItens: Numero,
  totalLiquido: number,
  semTetoSemLinha = false,
): number | undefined {
  if (totalLiquido === 0 || (semTetoSemLinha && mediaPedidoItens == null)) return undefined;
  return arredonda(divide(mediaPedidoItens ?? 0, totalLiquido), 0);
}

type Minimos = Colunas<TabelaPrecoModel, 'valorMinimoPedido' | 'valorMinimoParcela'>;

/** The value of an order that no minimum keeps from its terms. */
export const ACIMA_DOS_MINIMOS = Number.MAX_SAFE_INTEGER;

/** A single payment asks for the minimum order, instalments for the minimum instalment. */
export function menorPedido({ quantidadeParcela }: { quantidadeParcela: Numero }, minimos: Minimos): number {
  const parcelas = quantidadeParcela ?? 0;
  return parcelas <= 1 ? (minimos.valorMinimoPedido ?? 0) : arredonda((minimos.valorMinimoParcela ?? 0) * parcelas, 2);
}

/** The terms that the value reaches. One of 0 leaves all of them. */
export function prazosPelosMinimos<P extends { quantidadeParcela: Numero }>(
  prazos: readonly P[],
  minimos: Minimos,
  valorTotal: number,
): P[] {
  return prazos.filter((prazo) => valorTotal <= 0 || arredonda(valorTotal, 2) >= menorPedido(prazo, minimos));
}

/** The smallest value that one of the terms takes; 0: any value. */
export function menorPedidoComPrazo(prazos: readonly { quantidadeParcela: Numero }[], minimos: Minimos): number {
  return prazos.length ? Math.min(...prazos.map((prazo) => menorPedido(prazo, minimos))) : 0;
}

/** Why a company part is offered no term, and what the seller can do about it; empty: it never had one. */
export function saidaSemPrazo({
  menorPedido,
  tiposComPrazo,
  tabelaComPrazo,
  empresaDescricaoStr,
  tipoOperacaoDescricaoStr,
  prazoDescricaoStr,
}: {
  menorPedido: number;
  tiposComPrazo?: readonly string[];
  tabelaComPrazo?: string;
  empresaDescricaoStr: string;
  tipoOperacaoDescricaoStr: string;
  prazoDescricaoStr: string;
}): string {
  if (menorPedido) return `O pedido só tem prazo a partir de ${reais(menorPedido)}.`;
  if (tiposComPrazo?.length) {
    return `Para ${tipoOperacaoDescricaoStr} não há prazos nesta tabela de preço. Em “Dados”, escolha ${tiposComPrazo.join(' ou ')}.`;
  }
  if (!prazoDescricaoStr) return '';
  const perdido = `${empresaDescricaoStr} não tem mais o prazo ${prazoDescricaoStr}.`;
  return tabelaComPrazo
    ? `${perdido} Em “Dados”, escolha a tabela de preço ${tabelaComPrazo}: os itens mantêm os preços.`
    : perdido;
}

/** Of the terms on offer, that of a company part, or the header's as long as it has none of its own. */
export function prazoDaParte<P extends Pick<PrazoModel, 'id' | 'codigoPrazo'>>(
  prazos: readonly P[],
  { codigoPrazo: daParte }: { codigoPrazo: number },
  doCabecalho: number | undefined,
): P | undefined {
  return prazos.find(({ id, codigoPrazo }) => (daParte ? id === daParte : codigoPrazo === doCabecalho));
}

export const SEM_PRAZO = { codigoPrazo: 0, codigoPrazoStr: '', prazoDescricaoStr: '', prazoQuantidadeDiasStr: '' };

/** The four columns in which a company part keeps its term. */
export function colunasDoPrazo(prazo: Pick<PrazoModel, 'id' | 'descricao' | 'quantidadeDias'>) {
  return {
    codigoPrazo: prazo.id,
    codigoPrazoStr: String(prazo.id),
    prazoDescricaoStr: prazo.descricao,
    prazoQuantidadeDiasStr: String(prazo.quantidadeDias || 0),
  };
}
