import { arredonda } from '../../public/util/arredonda';
import type { LinhaDe } from '../model/linha';
import type { SbtVorlanTributacaoModel, SbtVorlanTributacaoPrecoBaseModel } from '../model/produto.model';
import type { Colunas, Numero } from './numero';
import { precoComDesconto, parteDe } from './preco-com-desconto';

/** What is paid for one unit besides its price, and what it weighs. */
export interface Impostos {
  st: number;
  ipi?: number;
  peso?: number;
}

export interface VendaTributada {
  precoBase: number;
  precoVenda: Numero;
  descontoInserido: Numero;
  /** That of the price, or of the band. */
  descontoMaximo: Numero;
}

/** Runs with every key: its rows are read before. */
export type CalculaImpostos = (venda: VendaTributada) => Impostos;

/* ICMS-ST of one unit. The tax rows of a product do not depend on its price: they are read once, the rules run often. */

/** ALIQUOTA_ICMS, and the tables of Kaldor, PcSistemas, Winthor and Sankhya, which have the same three rates. */
export type Aliquotas = Colunas<LinhaDe<'ALIQUOTA_ICMS'>, 'mva' | 'aliquotaNormal' | 'aliquotaRetencao'>;

/** A high retention rate makes it negative, which is right. `base` takes the place of the price plus its MVA. */
export function calculaSt(preco: number, taxa: Aliquotas | undefined, casas: number, base?: number): number {
  if (!taxa) return 0;
  const presumida = base ?? preco + parteDe(preco, taxa.mva);
  return arredonda(parteDe(presumida, taxa.aliquotaNormal) - parteDe(preco, taxa.aliquotaRetencao), casas);
}

/** ST, and reimbursement per unit, of a client whom the company reimburses. */
export function valorDoRessarcimento(preco: Numero, percRessarcimento: Numero, temVendaRessarcimento: boolean): number {
  return temVendaRessarcimento ? parteDe(preco, percRessarcimento) : 0;
}

export interface ProdutoVorlan {
  precoBase: number;
  /** Percent. */
  desconto: Numero;
  /** IPI rate, percent. */
  ipi: Numero;
}

/** The rows of the Vorlan tax tables for one client and product. Without a rule no ST applies. */
export interface TributacaoVorlan {
  regra: Partial<SbtVorlanTributacaoModel> | undefined;
  precosBase: Partial<SbtVorlanTributacaoPrecoBaseModel> | undefined;
}

/**
 * ST of the Vorlan tax tables: retained ICMS less the ICMS of the sale itself. Each has its base price, or the net price,
 * to which the retained ICMS adds the margin `baseIcmsRet`.
 */
export function calculaStVorlan(
  produto: ProdutoVorlan,
  { regra, precosBase }: TributacaoVorlan,
  casas: number,
): number {
  if (!regra) return 0;
  const liquido = precoComDesconto(produto.precoBase, produto.desconto);
  const ipi = regra.utilizaIpi ? parteDe(liquido, produto.ipi) : 0;
  const declarado = (preco: Numero, comDesconto: Numero) => precoComDesconto(preco, comDesconto ? produto.desconto : 0);

  const precoIcms = declarado(precosBase?.precoBaseIcms, regra.aplicaDescontoPrecoBaseIcms) || liquido;
  const baseIcms = precoComDesconto(precoIcms + (regra.utilizaIpiIcms ? ipi : 0), regra.perredBaseIcms);
  const icms = precoComDesconto(
    parteDe(baseIcms, regra.aliquotaIcms) + parteDe(baseIcms, regra.percFcpIcms),
    regra.perredValorIcms,
  );

  const precoRetido =
    declarado(precosBase?.precoBaseIcmsRetido, regra.aplicaDescontoPrecoBaseIcmsRetido) ||
    liquido + parteDe(liquido, regra.baseIcmsRet);
  const baseRetida = precoComDesconto(precoRetido + (regra.utilizaIpiIcmsRetido ? ipi : 0), regra.redutorBaseIcmsRet);
  const retido = parteDe(baseRetida, regra.aliquotaIcmsRet) + parteDe(baseRetida, regra.percFcpIcmsRetido);
  return arredonda(retido - (regra.naoSubtraiIcms ? 0 : icms), casas);
}

/** `calculaPrecoVenda` of Vorlan: four significant digits, not two decimals, so 1234.56 becomes 1235. */
export function calculaPrecoVorlan(desconto: Numero, preco: Numero): number {
  return quatroDigitos(precoComDesconto(quatroDigitos(preco ?? 0), quatroDigitos(desconto ?? 0)));
}

function quatroDigitos(valor: number): number {
  return valor === 0 ? 0 : arredonda(valor, 3 - Math.floor(Math.log10(Math.abs(valor))));
}
