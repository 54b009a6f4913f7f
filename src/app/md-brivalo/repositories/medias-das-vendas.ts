/* Averages of returned orders, in percent, from sums over their lines. The value of an order has its ST besides. */

/** What clients paid less than the list prices, whoever paid for it. Prices above the list are no discount. */
export function descontoMedio(bruto: string, liquido: string): string {
  return `CASE WHEN ${bruto} > ${liquido} THEN (${bruto} - ${liquido}) * 100.0 / ${bruto} ELSE 0 END`;
}

export function comissaoMedia(comissao: string, liquido: string): string {
  return `${comissao} * 100.0 / NULLIF(${liquido}, 0)`;
}

/** An order of the ERP `ped` that counts as a sale: what was given away or exchanged is an order without a value. */
export const VENDIDO = 'ped.valor > 0';
