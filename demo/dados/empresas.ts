/*
 * Holds the two companies that the generated data is spread over and writes them, with the
 * account's sellers, into their tables. Other generators loop over EMPRESAS or pick MATRIZ and
 * FILIAL, so the ids and factors here also steer their prices and minimums.
 */
import { type Conta, HEITOR, type VendedorDaConta } from './contas.ts';
import type { Gerador } from './gerador.ts';

/** They share ids of price tables, terms, promotions and kits, but nothing of what stands under them. */
export const EMPRESAS = [
  {
    id: 1,
    razaoSocial: 'SOLVÉRIA DISTRIBUIDORA DE MEDICAMENTOS LTDA',
    fantasia: 'SOLVÉRIA MATRIZ',
    nomeCidade: 'CURITIBA',
    fatorPreco: 1,
  },
  {
    id: 2,
    razaoSocial: 'SOLVÉRIA DISTRIBUIDORA CATARINENSE LTDA',
    fantasia: 'SOLVÉRIA FILIAL SC',
    nomeCidade: 'JOINVILLE',
    fatorPreco: 1.04,
  },
] as const;

/**
 * Taken by position: the head office has to stay first in the list and the branch second.
 */
export const [MATRIZ, FILIAL] = EMPRESAS;
export type Empresa = (typeof EMPRESAS)[number];

/** Every seller of the account once. */
export function vendedoresDe({ logins }: Conta): VendedorDaConta[] {
  // The map keeps one entry for each vendedorId, the last login winning; sorting by id then makes
  // the row order independent of the logins.
  const porId = new Map(logins.flatMap((login) => login.vendedores).map((v) => [v.vendedorId, v]));
  return [...porId.values()].sort((a, b) => a.vendedorId - b.vendedorId);
}

export function geraEmpresas(gerador: Gerador): void {
  gerador.insere('empresa', EMPRESAS);
  // The same objects serve both tables, because insere reads a row only by the column names of its
  // table.
  gerador.insere('ESTABELECIMENTO', EMPRESAS);
  gerador.insere(
    'VENDEDOR',
    vendedoresDe(gerador.conta).map(({ vendedorId, vendedorNome, usuarioId }) => {
      // 0 for HEITOR, 1 for the other sellers.
      const visualizaPerformance = Number(vendedorId !== HEITOR.vendedorId);
      return { id: vendedorId, nome: vendedorNome, usuarioId, empresaId: 1, visualizaPerformance };
    }),
  );
}
