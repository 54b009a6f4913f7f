import type { LinhaDe } from '../model/linha';
import { divide, type Numero } from './numero';
import { precoComDesconto } from './preco-com-desconto';

/** Band name, highest discount that still falls in the band, and its margin, both in percent. */
export type FaixaRentabilidade7 = readonly [nome: string, desconto: number, rentabilidade: number];

const CORES: Record<string, string> = { BAIXA: '#fe0101', MÉDIA: '#fefe01', BOA: '#33fe01' };

export function faixasRentabilidade7(
  margem: Pick<LinhaDe<'margem_faixas'>, 'f1' | 'f2' | 'f3' | 'f4'> | null,
  precoBase: number,
  precoCusto: Numero,
): FaixaRentabilidade7[] {
  if (!margem) return [];
  const limites = { BAIXA: margem.f1, MÉDIA: margem.f2, BOA: margem.f3, ÓTIMA: margem.f4 };
  return Object.entries(limites).map(([nome, desconto]) => {
    const preco = precoComDesconto(precoBase, desconto);
    return [nome, desconto, divide((preco - (precoCusto ?? 0)) * 100, preco)];
  });
}

/** The last band whose limit is not below the discount; undefined beyond all of them. */
export function faixaDoDesconto(faixas: readonly FaixaRentabilidade7[], desconto: Numero) {
  return faixas.filter(([, limite]) => limite >= (desconto ?? 0)).at(-1);
}

/** The lowest price that still falls in the band. */
export function precoNaFaixa([, desconto]: FaixaRentabilidade7, precoDasFaixas: number, casasDecimais: number): number {
  const fator = 10 ** casasDecimais;
  return Math.ceil(Number((precoComDesconto(precoDasFaixas, desconto) * fator).toPrecision(14))) / fator;
}

/** What the window shows of a band. */
export function camposDaFaixa7([nome, , rentabilidade]: FaixaRentabilidade7) {
  return {
    valorRentabilidade: rentabilidade,
    valorFaixaRentabilidade: nome,
    corFonteRentabilidade: CORES[nome] ?? '#3301fe',
  };
}
