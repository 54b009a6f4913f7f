/** A payment link that the client of an order has got: he may pay long after the screen has closed. */
export interface LinkDePagamento {
  codigoUrl: string;
  /** What it asks for; the order may change later. */
  valor: number;
}

const CHAVE = 'linksDePagamento';
/** Those of orders that went out unpaid are never asked for again. */
const LIMITE = 100;

export function linkDoPedido(pedidoUuid: string): LinkDePagamento | undefined {
  return new Map(links()).get(pedidoUuid);
}

/** In place of an earlier one; without a link there is none any more. */
export function guardaLink(pedidoUuid: string, link?: LinkDePagamento): void {
  const guardados = links().filter(([uuid]) => uuid !== pedidoUuid);
  if (link) guardados.push([pedidoUuid, link]);
  localStorage.setItem(CHAVE, JSON.stringify(guardados.slice(-LIMITE)));
}

function links(): [pedidoUuid: string, link: LinkDePagamento][] {
  return JSON.parse(localStorage.getItem(CHAVE) ?? '[]') as [string, LinkDePagamento][];
}
