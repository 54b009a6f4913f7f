import type { Operador } from '../../public/providers/banco/condicao';

/** For the `produtoId` of a promotion or kit: the download brought no such product. */
export const FORA_DA_LISTA: Operador = { operator: 'RAW', value: 'produtoId NOT IN (SELECT id FROM PRODUTO)' };
