import { fixo, sql, type Trecho, valor } from '../../public/providers/banco/trecho';

/** Nothing for all sellers, whom the screens also write as 0 or -1. */
export function doVendedor(coluna: string, vendedorId: number | undefined): Trecho | undefined {
  return vendedorId && vendedorId > 0 ? sql`${fixo(coluna)} = ${valor(vendedorId)}` : undefined;
}
