import { CONTAS } from '../demo/dados/contas.ts';

/** File name, without its ending, of a seller's sales database. */
export function bancoDeVendas(conta = 'demo', vendedorId = 57): string {
  const { idConta } = CONTAS.find(({ identificadorConta }) => identificadorConta === conta)!;
  return `${vendedorId}_${idConta}_zeriviri_brivalo`;
}
