import type { Trecho } from '../../public/providers/banco/trecho';

/** Nothing for all sellers, whom the screens also write as 0 or -1. */
export function doVendedor(coluna: string, vendedorId: number | undefined): Trecho[] {
  return vendedorId && vendedorId > 0 ? [{ sql: `${coluna} = ?`, valores: [vendedorId] }] : [];
}
