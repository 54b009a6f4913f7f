import { arredonda } from '../../public/util/arredonda';
import type { ItemPedidoTempModel } from '../model/pedido.model';
import { faixaEmVigor, type FaixaDeDesconto, type FaixaDePrecoFixo } from './faixas';
import type { CalculaImpostos } from './impostos';
import type { Numero } from './numero';
import { parteDe, percentualAbaixo } from './preco-com-desconto';
import type { CalculaVerba } from './verba';

/** Replaces what the price opens with. */
export interface Digitado {
  campo: 'descontoInserido' | 'descontoVerbaInserido' | 'precoVenda';
  /** Null while the field is empty: then it counts as 0. */
  valor: Numero;
  /** Comes from another price: this one takes it as far as it allows. */
  ateOMaximo?: boolean;
}

/** What the seller has entered since he chose the price and its promotions. Whatever else shows follows from it. */
export interface Entradas {
  quantidadeInserida: Numero;
  /** In their order. */
  digitados: readonly Digitado[];
}

/** What decides about the price while a price row stays chosen. The lists are replaced only when they are loaded. */
export interface BaseDoPreco {
  /** Price of the chosen row at the order's term. */
  precoBase: number;
  /** Price of the promotion chosen last; it takes the place of the row's. */
  precoPromocao?: Numero;
  /** The largest discount on a quantity. */
  tetoDoDesconto: (quantidade: Numero) => Numero;
  /** Percent; where it is more than the largest discount, it is that. */
  descontoDeDisplay?: Numero;
  /** What the item opens with under a largest discount. */
  descontoInicial: (descontoMaximo: Numero) => Numero;
  faixasDePrecoFixo: readonly FaixaDePrecoFixo[];
  /** Those of the promotion chosen last; without any those of the row. */
  faixasDeDesconto: readonly FaixaDeDesconto[];
  /** The seller can pay the excess over the maximum from his budget. */
  ofereceDescontoVerba: boolean;
  casasDecimais: number;
  /** Of the money that a discount comes to; missing: 4. */
  casasDoDesconto?: number;
}

export interface ItemNegociado {
  quantidadeInserida: Numero;
  descontoInserido: Numero;
  /** Discount paid from the seller's budget. */
  descontoVerbaInserido: Numero;
  precoVenda: Numero;
  descontoMaximo: Numero;
}

export interface PrecoDoItem extends ItemNegociado, Entradas {
  /** What the discounts are measured from. */
  precoBase: number;
  /** The one in force. */
  faixa: FaixaDePrecoFixo | FaixaDeDesconto | undefined;
}

type Negociado = Pick<ItemNegociado, Digitado['campo']>;

/**
 * Price and discounts that belong to what was entered. It knows no former run, so that the order in which a quantity and
 * a price were typed makes no difference.
 */
export function recalculaPreco({ quantidadeInserida, digitados }: Entradas, base: BaseDoPreco): PrecoDoItem {
  const fixo = faixaEmVigor(base.faixasDePrecoFixo, quantidadeInserida);
  const faixa = fixo ?? faixaEmVigor(base.faixasDeDesconto, quantidadeInserida);
  const promocao = base.precoPromocao ?? 0;
  const precoBase = fixo?.precoFixo ?? (promocao > 0 ? promocao : base.precoBase);
  const semDisplay = fixo ? 0 : base.tetoDoDesconto(quantidadeInserida);
  const { descontoDeDisplay } = base;
  const descontoMaximo = fixo || !descontoDeDisplay ? semDisplay : Math.max(semDisplay ?? 0, descontoDeDisplay);
  const comDescontos = ({ descontoInserido, descontoVerbaInserido }: Omit<Negociado, 'precoVenda'>): Negociado => {
    const { casasDecimais, casasDoDesconto } = base;
    const descontos = [descontoInserido, descontoVerbaInserido] as const;
    const precoVenda = precoComDescontos(precoBase, ...descontos, casasDecimais, casasDoDesconto);
    return { descontoInserido, descontoVerbaInserido, precoVenda };
  };
  const digita = (item: Negociado, { campo, valor: digitado, ateOMaximo }: Digitado): Negociado => {
    const valor = ateOMaximo ? Math.min(digitado ?? 0, descontoMaximo ?? 0) : digitado;
    if (campo !== 'precoVenda') return comDescontos({ ...item, [campo]: valor });
    if (valor == null || valor === comDescontos(item).precoVenda) return { ...item, precoVenda: valor };
    const total = Math.max(percentualAbaixo(precoBase, valor), 0);
    const semVerba = base.ofereceDescontoVerba ? Math.min(total, descontoMaximo ?? 0) : total;
    return {
      descontoInserido: escreve(item.descontoInserido, semVerba),
      descontoVerbaInserido: escreve(item.descontoVerbaInserido, arredonda(total - semVerba, 4)),
      precoVenda: valor,
    };
  };
  const descontoInserido = fixo ? 0 : base.descontoInicial(descontoMaximo);
  const aberto = comDescontos({ descontoInserido, descontoVerbaInserido: null });
  return { quantidadeInserida, digitados, ...digitados.reduce(digita, aberto), descontoMaximo, precoBase, faixa };
}

/** A discount takes the place of whatever was typed before; a price and a discount from the budget, of their like. */
export function acrescentaDigitado(digitados: readonly Digitado[], novo: Digitado): readonly Digitado[] {
  return [...digitados.filter(({ campo }) => novo.campo !== 'descontoInserido' && campo !== novo.campo), novo];
}

/** What was typed for a stored line; nothing where it is what the item opens with, unless the line knows better. */
export function digitadosDaLinha(
  linha: Pick<ItemPedidoTempModel, 'quantidadeComprada' | 'percDescontoAplicado' | 'valorLiquidoItem' | 'comoAbriu'> &
    Partial<Pick<ItemPedidoTempModel, 'descontoDaVerba'>>,
  base: BaseDoPreco,
): readonly Digitado[] {
  const { quantidadeComprada: quantidadeInserida, percDescontoAplicado, valorLiquidoItem } = linha;
  const aberto = recalculaPreco({ quantidadeInserida, digitados: [] }, base);
  const comoAbre = aberto.precoVenda === valorLiquidoItem && (aberto.descontoInserido ?? 0) === percDescontoAplicado;
  if (comoAbre) {
    const digitou = [PRECO, DESCONTOS].includes(linha.comoAbriu ?? INTOCADA);
    return digitou ? [{ campo: 'descontoInserido', valor: percDescontoAplicado }] : [];
  }
  // A line that doesn't know what the budget paid has the shortest percentage that gives the price.
  const resto = percentualAbaixo(aberto.precoBase, valorLiquidoItem) - percDescontoAplicado;
  const daVerba =
    linha.descontoDaVerba ||
    [0, 1, 2, 3, 4]
      .map((casas) => arredonda(resto, casas))
      .find((verba) => {
        const descontos = [percDescontoAplicado, verba] as const;
        const { casasDecimais, casasDoDesconto } = base;
        return precoComDescontos(aberto.precoBase, ...descontos, casasDecimais, casasDoDesconto) === valorLiquidoItem;
      });
  const doVendedor: Digitado[] =
    base.ofereceDescontoVerba && daVerba && daVerba > 0 ? [{ campo: 'descontoVerbaInserido', valor: daVerba }] : [];
  const descontos: Digitado[] = [{ campo: 'descontoInserido', valor: percDescontoAplicado }, ...doVendedor];
  const digitados = linha.comoAbriu === DESCONTO_DA_VERBA ? doVendedor : descontos;
  // Another quantity may have another price, to which typed discounts still apply. A price that a download has changed
  // since is not the line's.
  const seguemOPreco =
    [DESCONTOS, DESCONTO_DA_VERBA].includes(linha.comoAbriu ?? PRECO) &&
    recalculaPreco({ quantidadeInserida, digitados }, base).precoVenda === valorLiquidoItem;
  return seguemOPreco ? digitados : [...descontos, { campo: 'precoVenda', valor: valorLiquidoItem }];
}

type LinhaVendida = Pick<
  ItemPedidoTempModel,
  | 'quantidadeComprada'
  | 'valor'
  | 'valorLiquidoItem'
  | 'percDescontoAplicado'
  | 'descontoPermitido'
  | 'comoAbriu'
  | 'valorVerbaGerado'
  | 'valorVerbaConsumido'
  | 'valorSt'
>;

interface BaseDaLinha extends BaseDoPreco {
  verba: CalculaVerba;
  impostos: CalculaImpostos;
  fatorDoVolume: number;
}

/**
 * What a stored line follows from while its seller changes it: from the price and the largest discount that it was sold
 * at. Only quantities that another band of today reaches have that band's. Untouched, it costs the budget and the client
 * what it did.
 */
export function comoVendida<B extends BaseDaLinha>(linha: LinhaVendida, base: B): B {
  const { quantidadeComprada, valor, valorLiquidoItem, percDescontoAplicado, comoAbriu } = linha;
  const deHoje = recalculaPreco({ quantidadeInserida: quantidadeComprada, digitados: [] }, base);
  const permitido = linha.descontoPermitido ?? deHoje.descontoMaximo;
  const verbaGuardada = (linha.valorVerbaGerado + linha.valorVerbaConsumido) / base.fatorDoVolume;
  const verba: CalculaVerba = (venda, casas) =>
    venda.quantidadeInserida === quantidadeComprada && venda.precoVenda === valorLiquidoItem
      ? verbaGuardada
      : base.verba(venda, casas);
  const impostos = impostosDaLinha({ ...linha, descontoPermitido: permitido ?? null }, base);
  const abreIgual = comoAbriu !== INTOCADA || (deHoje.descontoInserido ?? 0) === percDescontoAplicado;
  if (abreIgual && deHoje.precoBase === valor && deHoje.descontoMaximo === permitido) {
    return { ...base, verba, impostos };
  }
  const fixo = !permitido && base.faixasDePrecoFixo.find((faixa) => faixa === deHoje.faixa);
  const tetoDeHoje = base.tetoDoDesconto(quantidadeComprada);
  return {
    ...base,
    verba,
    impostos,
    precoPromocao: fixo ? base.precoPromocao : valor,
    faixasDePrecoFixo: fixo
      ? base.faixasDePrecoFixo.map((faixa) => (faixa === fixo ? { ...faixa, precoFixo: valor } : faixa))
      : base.faixasDePrecoFixo.filter(({ quantidade }) => quantidade > quantidadeComprada),
    tetoDoDesconto: (quantidade) => {
      const teto = base.tetoDoDesconto(quantidade);
      return teto === tetoDeHoje ? permitido : teto;
    },
    descontoDeDisplay: base.descontoDeDisplay && Math.min(base.descontoDeDisplay, permitido ?? 0),
    descontoInicial: (maximo) =>
      comoAbriu === INTOCADA && maximo === permitido ? percDescontoAplicado : base.descontoInicial(maximo),
  };
}

/** Some ERPs tax the price of the table, which a download may have changed: what else is sold moves the line's own ST. */
export function impostosDaLinha(
  linha: LinhaVendida,
  { impostos, casasDecimais }: Pick<BaseDaLinha, 'impostos' | 'casasDecimais'>,
): CalculaImpostos {
  const { valorSt, descontoPermitido: descontoMaximo } = linha;
  const { valor: precoBase, valorLiquidoItem: precoVenda, percDescontoAplicado: descontoInserido } = linha;
  const stDeHoje = impostos({ precoBase, precoVenda, descontoInserido, descontoMaximo }).st;
  if (!valorSt || valorSt === stDeHoje) return impostos;
  return (venda) => {
    const deHoje = impostos(venda);
    if (deHoje.st === stDeHoje) return { ...deHoje, st: valorSt };
    return stDeHoje ? { ...deHoje, st: arredonda((deHoje.st * valorSt) / stDeHoje, casasDecimais) } : deHoje;
  };
}

/* What the seller has typed for a line, in its `comoAbriu`. A discount from the budget leaves the other one as it opens. */
const PRECO = 0;
const INTOCADA = 1;
const DESCONTOS = 2;
const DESCONTO_DA_VERBA = 3;

export function comoAbriu(digitados: readonly Digitado[]): number {
  const digitou = (campo: Digitado['campo']) => digitados.some((digitado) => digitado.campo === campo);
  if (digitou('precoVenda')) return PRECO;
  if (digitou('descontoInserido')) return DESCONTOS;
  return digitados.length ? DESCONTO_DA_VERBA : INTOCADA;
}

/** Whether a line no longer has what the seller had typed for it. */
export function perdeDigitados(antes: Numero, depois: Numero): boolean {
  return antes != null && antes !== INTOCADA && depois === INTOCADA;
}

/** An untouched line keeps its discount when the order allows another one: it no longer is what the item opens with. */
export function comDescontoProprio(comoAbriu: Numero): number | null {
  return comoAbriu === INTOCADA ? DESCONTOS : (comoAbriu ?? null);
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

/** An emptied input whose value is 0 stays empty, so that the seller can go on typing. */
function escreve(digitado: Numero, valor: Numero): Numero {
  return (valor ?? 0) === (digitado ?? 0) ? digitado : valor;
}
