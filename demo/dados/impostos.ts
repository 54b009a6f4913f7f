import type { Cliente } from './clientes.ts';
import { EMPRESAS } from './empresas.ts';
import type { Gerador } from './gerador.ts';
import { CODIGO_DO_GRUPO, type Produto } from './produtos.ts';
import { centavos } from './sorteio.ts';

/** ICMS-ST by the client's fiscal class and the product's ICMS group, in percent. */
export const ALIQUOTAS = ['1', '2', '3'].flatMap((classificacaoCliente, classe) =>
  Object.values(CODIGO_DO_GRUPO).map((grupoProduto, grupo) => ({
    classificacaoCliente,
    grupoProduto,
    mva: [33, 38, 38, 45][grupo],
    aliquotaNormal: [12, 18, 18, 25][grupo],
    // The third class pays no ST: what is deducted equals what is due.
    aliquotaRetencao: classe === 2 ? [15.96, 24.84, 24.84, 36.25][grupo] : [12, 18, 18, 25][grupo],
  })),
);

export function geraImpostos(gerador: Gerador): void {
  gerador.insere('ALIQUOTA_ICMS', ALIQUOTAS);
  gerador.insere('ALIQUOTA', [
    { uf: 'PR', aliquota: 19.5 },
    { uf: 'SC', aliquota: 17 },
    { uf: 'SP', aliquota: 18 },
  ]);
}

/** ST of one unit. */
export function stDe(precoLiquido: number, classeFiscal: string, grupoProduto: string): number {
  const taxa = ALIQUOTAS.find((a) => a.classificacaoCliente === classeFiscal && a.grupoProduto === grupoProduto)!;
  const base = precoLiquido * (1 + taxa.mva / 100);
  return centavos((base * taxa.aliquotaNormal - precoLiquido * taxa.aliquotaRetencao) / 100);
}

/** The tax groups by which invoices look up their rates. */
export function geraClassesFiscais(gerador: Gerador, clientes: readonly Cliente[], produtos: readonly Produto[]): void {
  gerador.insere(
    'cliente_classificacao_fiscal',
    clientes.flatMap(({ id, classeFiscal }) =>
      EMPRESAS.map((e) => ({ clienteId: id, empresaId: e.id, idNfCliente: Number(classeFiscal) })),
    ),
  );
  gerador.insere(
    'PRODUTO_CLASSIFICACAO_FISCAL',
    produtos.map(({ id, apresentacao }) => {
      return { produtoId: id, idNfProduto: Number(CODIGO_DO_GRUPO[apresentacao.grupo]) };
    }),
  );
}

export function gruposDaNota({ classificacaoCliente, grupoProduto }: (typeof ALIQUOTAS)[number]) {
  return { idNfCliente: Number(classificacaoCliente), idNfProduto: Number(grupoProduto) };
}
