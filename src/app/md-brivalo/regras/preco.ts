import { arredonda } from '../../public/util/arredonda';
import { faixaEmVigor, type FaixaDeDesconto, type FaixaDePrecoFixo } from './faixas';
import { divide, type Numero } from './numero';
import { parteDe } from './preco-com-desconto';

/** What the seller changed last. Without an input event it is the discount, and the price follows it. */
export type Origem = 'quantidade' | 'desconto' | 'preco';

/** The inputs of the negotiation window. An emptied one counts as 0 and is not written back. */
export interface ValoresDigitados {
  quantidadeInserida: Numero;
  descontoInserido: Numero;
  /** Discount paid from the seller's budget. */
  descontoVerbaInserido: Numero;
  precoVenda: Numero;
}

/** What decides about the price while a price row stays chosen. The lists are replaced only when they are loaded. */
export interface BaseDoPreco {
  /** Price of the chosen row at the order's term. */
  precoBase: number;
  /** Price of the promotion chosen last; it takes the place of the row's. */
  precoPromocao?: Numero;
  /** Maximum and starting discount of the row, in force again when a fixed price ends. */
  descontoMaximoInicial: Numero;
  descontoInicial: Numero;
  /** `percentualDesconto` of the row, in force below the first discount band. */
  descontoDaTabela: Numero;
  faixasDePrecoFixo: readonly FaixaDePrecoFixo[];
  /** Those of the CMV promotion; without any promotion those of the row; else none. */
  faixasDeDesconto: readonly FaixaDeDesconto[];
  /** The seller can pay the excess over the maximum from his budget. */
  ofereceDescontoVerba: boolean;
  casasDecimais: number;
  /** Of the money that a discount comes to; missing: 4. */
  casasDoDesconto?: number;
}

/** The bands that the last run applied. */
export interface FaixasAplicadas {
  faixa: FaixaDePrecoFixo | FaixaDeDesconto | undefined;
  faixasDeDesconto: readonly FaixaDeDesconto[];
}

export interface ItemNegociado extends ValoresDigitados {
  descontoMaximo: Numero;
}

export interface PrecoDoItem extends ItemNegociado, FaixasAplicadas {
  /** What the discounts are measured from. */
  precoBase: number;
}

/** Price and discounts after something was typed. The first run for a price row has no `anterior`. */
export function recalculaPreco(
  item: ItemNegociado,
  base: BaseDoPreco,
  origem: Origem,
  anterior?: FaixasAplicadas,
): PrecoDoItem {
  const { casasDecimais, casasDoDesconto, faixasDeDesconto } = base;
  const fixo = faixaEmVigor(base.faixasDePrecoFixo, item.quantidadeInserida);
  const faixa = fixo ?? faixaEmVigor(faixasDeDesconto, item.quantidadeInserida);
  const precoBase = precoBaseDe(base, fixo);
  const daFaixa = descontosDaFaixa(item, base, faixa, anterior);
  const { descontoVerbaInserido, descontoMaximo } = { ...item, ...daFaixa };
  // A typed or saved price stands, and with it the discount that gives it.
  const { descontoInserido } = { ...item, ...(origem !== 'preco' && daFaixa) };
  const resultado = (desconto: Numero, verba: Numero, preco: Numero): PrecoDoItem => ({
    quantidadeInserida: item.quantidadeInserida,
    descontoInserido: escreve(item.descontoInserido, desconto),
    descontoVerbaInserido: escreve(item.descontoVerbaInserido, verba),
    precoVenda: escreve(item.precoVenda, preco),
    descontoMaximo,
    precoBase,
    faixa,
    faixasDeDesconto,
  });

  const descontos = [descontoInserido, descontoVerbaInserido] as const;
  const precoDosDescontos = precoComDescontos(precoBase, ...descontos, casasDecimais, casasDoDesconto);
  const { precoVenda } = item;
  if (origem !== 'preco') {
    const segue = origem === 'desconto' || daFaixa !== undefined;
    return resultado(descontoInserido, descontoVerbaInserido, segue ? precoDosDescontos : precoVenda);
  }
  if (precoVenda == null || precoVenda === precoDosDescontos) {
    return resultado(descontoInserido, descontoVerbaInserido, precoVenda);
  }
  const total = Math.max(arredonda(divide((precoBase - precoVenda) * 100, precoBase), 4), 0);
  const semVerba = base.ofereceDescontoVerba ? Math.min(total, descontoMaximo ?? 0) : total;
  return resultado(semVerba, arredonda(total - semVerba, 4), precoVenda);
}

/** The sale price after the seller's discount and the one paid from his budget, in percent of the base price. */
export function precoComDescontos(
  precoBase: number,
  desconto: Numero,
  verba: Numero,
  casasDecimais: number,
  casasDoDesconto = 4,
): number {
  const [doDesconto, daVerba] = [desconto, verba].map((percentual) => parteDe(precoBase, percentual, casasDoDesconto));
  return arredonda(precoBase - doDesconto - daVerba, casasDecimais);
}

function precoBaseDe(base: BaseDoPreco, fixo: FaixaDePrecoFixo | undefined): number {
  const promocao = base.precoPromocao ?? 0;
  return fixo?.precoFixo ?? (promocao > 0 ? promocao : base.precoBase);
}

type Descontos = Partial<Pick<ItemNegociado, 'descontoMaximo' | 'descontoInserido'>>;

/** Undefined while the bands change nothing: then what the seller typed stays. */
function descontosDaFaixa(
  item: ItemNegociado,
  base: BaseDoPreco,
  faixa: FaixasAplicadas['faixa'],
  anterior: FaixasAplicadas | undefined,
): Descontos | undefined {
  const mesmaFaixa = anterior !== undefined && faixa === anterior.faixa;
  if (ePrecoFixo(faixa)) {
    return mesmaFaixa ? undefined : { descontoMaximo: 0, descontoInserido: 0 };
  }
  if (base.faixasDeDesconto.length > 0) {
    if (mesmaFaixa && base.faixasDeDesconto === anterior.faixasDeDesconto) return undefined;
    const desconto = faixa?.desconto ?? base.descontoDaTabela ?? 0;
    // The first run keeps the discount that the item starts with or was saved with.
    const soLimita = !anterior || base.faixasDeDesconto[0].soLimita;
    return { descontoMaximo: desconto, ...(!soLimita && { descontoInserido: desconto }) };
  }
  if (!ePrecoFixo(anterior?.faixa)) return undefined;
  return { descontoMaximo: base.descontoMaximoInicial, descontoInserido: base.descontoInicial };
}

function ePrecoFixo(faixa: FaixasAplicadas['faixa']): faixa is FaixaDePrecoFixo {
  return faixa !== undefined && 'precoFixo' in faixa;
}

/** An emptied input whose value is 0 stays empty, so that the seller can go on typing. */
function escreve(digitado: Numero, valor: Numero): Numero {
  return (valor ?? 0) === (digitado ?? 0) ? digitado : valor;
}
