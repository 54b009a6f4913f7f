/*
 * Turns the sums of an order into labelled amounts, ready to show. The steps are first listed in
 * display order as plain numbers; then one pass drops the zero and missing ones, except those
 * marked `sempre`, and formats the rest as money. The weight is added last, since it has a unit of
 * its own.
 */
import { arredonda } from '../../../../public/util/arredonda';
import { reais } from '../../../../public/util/reais';
import { soma } from '../../../../public/util/soma';
import type { LinhaDe } from '../../../model/linha';
import { ressarcimentoNoTotal } from '../../../regras/ressarcimento-no-total';
import type { TotalPedido } from '../../../repositories/repositorio-itens';

const PESO = new Intl.NumberFormat('pt-BR', { maximumFractionDigits: 3 });

export interface LinhaDeTotal {
  nome: string;
  valor: string;
}

/** How an order, or one company's part of it, gets from its gross value to its total. Steps that add nothing are left out. */
export function linhasDosTotais(
  total: TotalPedido,
  valorTotal: number,
  kits: readonly Pick<LinhaDe<'KIT_PEDIDO_TEMP'>, 'valorTotalBruto'>[] = [],
  superOferta = 0,
): LinhaDeTotal[] {
  const bruto = total.totalBruto ?? 0;
  const liquido = total.valorLiquido ?? 0;
  // The sign picks the label: 100 gross and 90 net give -10, a discount, while 110 net gives a
  // surcharge of 10. Rounding keeps a trace of floating-point error from becoming a line.
  const desconto = arredonda(liquido - bruto, 2);
  const ressarcimento = total.valorProdutoRessarcimento ?? 0;
  const somado = ressarcimentoNoTotal({ ressarcimento, st: total.valorST, despesas: total.somaDespAcessoriasItem });
  // The gross value shows only when it differs from the net one. Both later totals start from
  // `valorTotal`: with 100, an IPI of 5 and a Super Oferta of 20 they are 105 and 120, not 125.
  const passos = [
    { nome: 'Valor bruto', valor: desconto && bruto },
    { nome: desconto > 0 ? 'Acréscimos' : 'Descontos', valor: desconto },
    { nome: 'Valor líquido', valor: liquido, sempre: true },
    { nome: 'ST', valor: total.valorST },
    { nome: 'Despesas acessórias', valor: total.somaDespAcessoriasItem },
    { nome: 'Kits', valor: soma(kits, ({ valorTotalBruto }) => valorTotalBruto, 2) },
    { nome: 'Total', valor: valorTotal, sempre: true },
    { nome: 'IPI', valor: total.ipiTotal },
    { nome: 'Total com IPI', valor: total.ipiTotal && valorTotal + total.ipiTotal },
    { nome: 'Desconto financeiro', valor: total.totalFinanceiro },
    { nome: 'Ressarcimento', valor: somado ? 0 : ressarcimento },
    { nome: 'Super Oferta', valor: superOferta },
    { nome: 'Total com Super Oferta', valor: superOferta && valorTotal + superOferta },
  ];
  const peso = total.pesoTotal ? [{ nome: 'Peso', valor: `${PESO.format(total.pesoTotal)}\u00a0kg` }] : [];
  return [
    ...passos.flatMap(({ nome, valor, sempre }) => (valor || sempre ? [{ nome, valor: reais(valor ?? 0) }] : [])),
    ...peso,
  ];
}
