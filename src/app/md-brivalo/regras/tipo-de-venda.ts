import type { Numero } from './numero';

/** `tipoVendaId` of an ordinary sale. */
export const VENDA = 1;

/** Any other type gives the goods away. */
export function ehBonificacao({ tipoVendaId }: { tipoVendaId?: Numero }): boolean {
  return (tipoVendaId ?? VENDA) !== VENDA;
}
