const CHAVE = 'linksDePagamento';
/** Those of orders that went out unpaid are never asked for again. */
const LIMITE = 100;

/** Code of the link that the client of an order has got: he may pay long after the screen has closed. */
export function codigoDoLink(pedidoUuid: string): string | undefined {
  return new Map(links()).get(pedidoUuid);
}

/** In place of an earlier one; without a code there is none any more. */
export function guardaLink(pedidoUuid: string, codigoUrl?: string): void {
  const guardados = links().filter(([uuid]) => uuid !== pedidoUuid);
  if (codigoUrl) guardados.push([pedidoUuid, codigoUrl]);
  localStorage.setItem(CHAVE, JSON.stringify(guardados.slice(-LIMITE)));
}

function links(): [pedidoUuid: string, codigoUrl: string][] {
  return JSON.parse(localStorage.getItem(CHAVE) ?? '[]') as [string, string][];
}
