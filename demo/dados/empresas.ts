import type { Conta, VendedorDaConta } from './contas.ts';
import type { Gerador } from './gerador.ts';

export const EMPRESAS = [
  {
    id: 1,
    razaoSocial: 'SOLVÉRIA DISTRIBUIDORA DE MEDICAMENTOS LTDA',
    fantasia: 'SOLVÉRIA MATRIZ',
    nomeCidade: 'CURITIBA',
  },
  {
    id: 2,
    razaoSocial: 'SOLVÉRIA DISTRIBUIDORA CATARINENSE LTDA',
    fantasia: 'SOLVÉRIA FILIAL SC',
    nomeCidade: 'JOINVILLE',
  },
] as const;

/** Every seller of the account once. */
export function vendedoresDe({ logins }: Conta): VendedorDaConta[] {
  const porId = new Map(logins.flatMap((login) => login.vendedores).map((v) => [v.vendedorId, v]));
  return [...porId.values()].sort((a, b) => a.vendedorId - b.vendedorId);
}

export function geraEmpresas(gerador: Gerador): void {
  gerador.insere('empresa', EMPRESAS);
  gerador.insere('ESTABELECIMENTO', EMPRESAS);
  gerador.insere(
    'VENDEDOR',
    vendedoresDe(gerador.conta).map(({ vendedorId, vendedorNome, usuarioId }) => {
      return { id: vendedorId, nome: vendedorNome, usuarioId, empresaId: 1, visualizaPerformance: 1 };
    }),
  );
}
