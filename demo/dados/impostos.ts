import type { Cliente } from './clientes.ts';
import { type Empresa, EMPRESAS, FILIAL } from './empresas.ts';
import type { Gerador } from './gerador.ts';
import { CODIGO_DO_GRUPO, type Produto } from './produtos.ts';
import { centavos } from './sorteio.ts';

/** ICMS-ST by the client's fiscal class and the product's ICMS group, in percent. `mvas`: one for each group. */
function aliquotasCom(mvas: readonly number[]) {
  return ['1', '2', '3'].flatMap((classificacaoCliente) =>
    Object.values(CODIGO_DO_GRUPO).map((grupoProduto, grupo) => {
      const [mva, aliquotaNormal] = [mvas[grupo], [12, 18, 18, 25][grupo]];
      // The third class pays no ST: what is deducted equals what is due.
      const aliquotaRetencao =
        classificacaoCliente === '3' ? centavos(aliquotaNormal * (1 + mva / 100)) : aliquotaNormal;
      return { classificacaoCliente, grupoProduto, mva, aliquotaNormal, aliquotaRetencao };
    }),
  );
}

const ALIQUOTAS = aliquotasCom([33, 38, 38, 45]);
const NA_FILIAL = aliquotasCom([30, 35, 35, 40]);

export function aliquotasNa(empresa: Empresa) {
  return empresa === FILIAL ? NA_FILIAL : ALIQUOTAS;
}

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
      // Who is exempt at the head office pays ST at the branch.
      EMPRESAS.map((empresa) => {
        const isento = classeFiscal === '3' && empresa !== FILIAL;
        return { clienteId: id, empresaId: empresa.id, idNfCliente: isento ? 3 : Math.min(Number(classeFiscal), 2) };
      }),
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
