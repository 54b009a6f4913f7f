import { reais } from '../../../public/util/reais';
import type { Negociacao } from './passos-da-negociacao';

const PORCENTO = new Intl.NumberFormat('pt-BR', { maximumFractionDigits: 4 });

export function porcento(valor: number): string {
  return `${PORCENTO.format(valor)} %`;
}

export interface Celula {
  rotulo: string;
  valor: string;
  /** Of the theme. */
  cor?: 'primary' | 'danger';
  /** What a tap explains. */
  aviso?: string;
}

/** Undefined: it says nothing about this item. */
type Mostra = (negociacao: Negociacao) => Celula | undefined;

const dinheiro = (rotulo: string, valor: number): Celula | undefined =>
  valor ? { rotulo, valor: reais(valor) } : undefined;

const comissao = (rotulo: string, valor: number | undefined, aviso: string): Celula | undefined =>
  valor ? { rotulo, valor: reais(valor), aviso } : undefined;

/** The figures under the inputs. */
export const CELULAS: readonly Mostra[] = [
  ({ contexto: { verbaDisponivel } }) => ({
    rotulo: 'Verba Disponível',
    valor: reais(verbaDisponivel),
    cor: verbaDisponivel < 0 ? 'danger' : 'primary',
  }),
  ({ item }) => dinheiro(item.stUnitario ? 'Preço Unitário + ST' : 'Preço Unitário', item.precoUnitarioMaisSt),
  ({ item }) => dinheiro('ST Unitário', item.stUnitario),
  ({ item }) => dinheiro('ST Total', item.stTotal),
  ({ item }) => dinheiro('Ress. Unitário', item.valorProdutoRessarcimento),
  ({ item }) => dinheiro('Ress. Total', item.valorProdutoRessarcimento * (item.quantidadeInserida ?? 0)),
  ({ item, campos }) =>
    campos.percentualDescontoFinanceiro ? dinheiro('Preço à Vista', item.precoVendaComDescontoFinanceiro) : undefined,
  ({ item }) => comissao('Com. Pedido', item.comissaoPedido, 'Comisão Valor Pedido'),
  ({ item }) => comissao('Com. Venda', item.comissaoItem, 'Comisão Valor Venda'),
  ({ contexto: { comissaoProduto } }) =>
    comissaoProduto
      ? { rotulo: 'Comissão', valor: porcento(comissaoProduto), aviso: 'Comisão Pedido Venda' }
      : undefined,
];
