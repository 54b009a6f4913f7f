/*
 * Turns a negotiation into the small labelled figures of the window. Each entry of the two lists
 * is a function that reads item and context and returns a cell, or undefined where it has nothing
 * to say. The order of a list is the order of its cells.
 */
import { reais } from '../../../public/util/reais';
import { contaTemSaldoDeVerba, verbaParaOItem } from '../../regras/verba';
import type { Negociacao } from '../../precos/passos-da-negociacao';

const PORCENTO = new Intl.NumberFormat('pt-BR', { maximumFractionDigits: 4 });

export function porcento(valor: number): string {
  // The no-break space keeps number and sign on one line.
  return `${PORCENTO.format(valor)}\u00a0%`;
}

export interface Celula {
  rotulo: string;
  valor: string;
  /** Any CSS colour. */
  cor?: string;
  /** What a tap explains. */
  aviso?: string;
}

/** Undefined: it says nothing about this item. */
export type MostraCelula = (negociacao: Negociacao) => Celula | undefined;

/**
 * An amount of zero gives no cell, so an item without ST shows no ST.
 */
const dinheiro = (rotulo: string, valor: number, casas?: number): Celula | undefined =>
  valor ? { rotulo, valor: reais(valor, casas) } : undefined;

/**
 * An unknown commission is left out in the same way as one of zero.
 */
const comissao = (rotulo: string, valor: number | undefined, aviso: string): Celula | undefined =>
  valor ? { rotulo, valor: reais(valor), aviso } : undefined;

/* The figures under the inputs. */

export const CELULAS_DO_ITEM: readonly MostraCelula[] = [
  ({ item, contexto }) => {
    if (!contaTemSaldoDeVerba(contexto.integracao, contexto.flags)) return undefined;
    const disponivel = verbaParaOItem(contexto);
    // Only what the item takes from the budget counts here, not what it adds. With 40 available
    // and -50 on the item the sum is -10, and the figure turns to the danger colour.
    const cor = disponivel + Math.min(item.verbaInserida, 0) < 0 ? 'var(--ion-color-danger)' : '#0576d0';
    return { rotulo: 'Verba Disponível', valor: reais(disponivel), cor };
  },
  ({ item, contexto: { casasDecimais } }) =>
    dinheiro(item.stUnitario ? 'Preço Unitário + ST' : 'Preço Unitário', item.precoUnitarioMaisSt, casasDecimais),
  ({ item, contexto: { flags } }) => dinheiro('ST Unitário', item.stUnitario, flags.casasDecimaisTributacao),
  ({ item }) => dinheiro('ST Total', item.stTotal),
  ({ item }) => dinheiro('Ress. Unitário', item.valorProdutoRessarcimento),
  ({ item }) => dinheiro('Ress. Total', item.valorProdutoRessarcimento * item.unidades),
  // Where a cash sale has prices of its own, the order's header brings them: this one would promise another.
  ({ item, campos, contexto: { flags } }) =>
    campos.percentualDescontoFinanceiro && !flags.utilizaPercentualDescontoAvista
      ? dinheiro('Preço à Vista', item.precoVendaComDescontoFinanceiro)
      : undefined,
];

/**
 * The first two are amounts in money, the last one is a rate in percent.
 */
export const CELULAS_DA_COMISSAO: readonly MostraCelula[] = [
  ({ item }) => comissao('Com. Pedido', item.comissaoPedido, 'Comissão Valor Pedido'),
  ({ item }) => comissao('Com. Venda', item.comissaoItem, 'Comissão Valor Venda'),
  ({ contexto: { comissaoProduto } }) =>
    comissaoProduto
      ? { rotulo: 'Comissão', valor: porcento(comissaoProduto), aviso: 'Comissão Pedido Venda' }
      : undefined,
];
