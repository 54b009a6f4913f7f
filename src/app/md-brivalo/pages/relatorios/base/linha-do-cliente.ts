/*
 * Supplies what client reports share about one client: the columns of the document, the values to
 * search in and the texts of a row.
 */
import type { Coluna } from '../../../../public/arquivos/documento';
import { codigoENome } from '../../../../public/util/codigo-e-nome';
import type { ClienteModel } from '../../../model/cliente.model';

type Cliente = Pick<ClienteModel, 'id' | 'razaoSocial' | 'fantasia' | 'cpfCnpj'>;

export const COLUNAS_DO_CLIENTE: readonly Coluna<Cliente>[] = [
  { titulo: 'Cód.', campo: 'id', formato: 'codigo' },
  { titulo: 'Razão social', campo: 'razaoSocial' },
  { titulo: 'Fantasia', campo: 'fantasia' },
  { titulo: 'CPF/CNPJ', campo: 'cpfCnpj', formato: 'codigo' },
];

/** What the searches of the client reports look at: the number with and without its punctuation. */
export function camposDoCliente({ id, razaoSocial, fantasia, cpfCnpj, cidade }: Cliente & { cidade: string | null }) {
  // 12.345/0001 is also searched as 123450001, so both ways of typing it find the client. A
  // missing number stays empty.
  return [id, razaoSocial, fantasia, cpfCnpj, cpfCnpj?.replace(/\W/g, ''), cidade];
}

export function tituloDoCliente({ id, razaoSocial }: Cliente): string {
  return codigoENome(id, razaoSocial);
}

/**
 * An empty name is treated like a missing one.
 */
export function fantasiaDe({ fantasia }: { fantasia: string | null }): string {
  return `Fantasia: ${fantasia || 'NÃO DECLARADO'}`;
}
