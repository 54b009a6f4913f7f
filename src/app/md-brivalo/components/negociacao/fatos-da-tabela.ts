/*
 * Small functions that each turn a price table into one labelled fact for its card, or into
 * undefined when there is nothing to tell. They share one signature, so a card can run any list of
 * them with the same three arguments. They keep no state, and the order on the card is up to
 * whoever lists them.
 */
import type { FlagsDaConta } from '../../../public/conta/flags-da-conta';
import { reais } from '../../../public/util/reais';
import { quantidadeComUnidade } from '../../regras/unidades';
import { porcento } from './celulas';
import type { PrecoOferecido } from '../../precos/dados-da-negociacao';

export interface FatoDaTabela {
  rotulo: string;
  valor: string;
  /** Any CSS colour. */
  cor?: string;
}

/** What the card of a price table says besides company, stock, discount and price. Undefined: nothing. */
export type MostraFatoDaTabela = (
  tabela: PrecoOferecido,
  flags: Pick<FlagsDaConta, 'casasDecimaisTributacao'>,
  /** How many units are sold as one. */
  porCaixa: number,
) => FatoDaTabela | undefined;

/**
 * A commission of 0 or none at all is left out instead of being shown as zero percent.
 */
export const comissao: MostraFatoDaTabela = ({ comissaoProduto }) =>
  comissaoProduto ? { rotulo: 'Comissão', valor: porcento(comissaoProduto) } : undefined;

export const gordura: MostraFatoDaTabela = ({ percentualgordura }) =>
  percentualgordura ? { rotulo: 'Desc. Gordura', valor: porcento(percentualgordura) } : undefined;

/** What is still missing to the minimum value of the table. */
export const valorMinimo: MostraFatoDaTabela = ({ valorMinimoPedido, valorMinimoCodicao }) => {
  // No minimum means no fact, while a minimum already reached still shows a plain 0.
  if (!valorMinimoPedido) return undefined;
  // With a minimum of 500 and 320 reached, 180 is missing; with 620 reached the difference of -120
  // is held at 0.
  const falta = Math.max(valorMinimoPedido - valorMinimoCodicao, 0);
  if (!falta) return { rotulo: 'Falta p/ o mínimo', valor: '0' };
  // Red once something has been reached but not enough; blue while nothing counts towards the
  // minimum yet.
  const cor = valorMinimoCodicao > 0 ? 'var(--ion-color-danger)' : '#1471dc';
  return { rotulo: 'Falta p/ o mínimo', valor: reais(falta), cor };
};

/**
 * With ped_bonif 10 and bonif 1 the text is "A cada 10 bonifica + 1".
 */
export const condicaoQb: MostraFatoDaTabela = ({ ped_bonif, bonif }) =>
  ped_bonif ? { rotulo: 'Condição Qb', valor: `A cada ${ped_bonif} bonifica + ${bonif}` } : undefined;

/**
 * A minimum of 1 restricts nothing, so it is not shown.
 */
export const quantidadeMinima: MostraFatoDaTabela = ({ quantidade1 }, _flags, porCaixa) =>
  quantidade1 > 1 ? { rotulo: 'Quantidade mínima', valor: quantidadeComUnidade(quantidade1, porCaixa) } : undefined;

export const brinde: MostraFatoDaTabela = (tabela) =>
  tabela.brinde ? { rotulo: 'Brinde', valor: 'de promoção' } : undefined;

/**
 * Has no condition, unlike most of the others: a price of 0 is shown too.
 */
export const precoLiquido: MostraFatoDaTabela = ({ precoLiquido: preco }) => ({
  rotulo: 'Preço Líquido',
  valor: reais(preco),
});

export const stUnitario: MostraFatoDaTabela = ({ stUnitario: st }, { casasDecimaisTributacao }) => ({
  rotulo: 'ST Unitário',
  valor: reais(st, casasDecimaisTributacao),
});
