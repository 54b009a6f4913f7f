import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import { arredonda } from '../../public/util/arredonda';
import { listaDe } from '../../public/util/lista-de';
import { soma } from '../../public/util/soma';
import type { LinhaDe } from '../model/linha';
import type { EstoqueLoteModel, ProdutoModel } from '../model/produto.model';
import { faixaDe } from './faixa-de';
import { divide, type Colunas, type Numero } from './numero';

/* Margins in percent. The number in a name is the account's `versaoCalculoRentabilidade`; prices are unit net prices. */

type Lote<C extends keyof EstoqueLoteModel> = Colunas<EstoqueLoteModel, C>;

export function rentabilidade1(
  { precoVenda, st }: { precoVenda: number; st: number },
  lote: Lote<'precoCustoMedioComercial'>,
  casasDecimais: number,
): number {
  return arredonda(acimaDoCusto(st + precoVenda, lote.precoCustoMedioComercial || precoVenda), casasDecimais);
}

/** Version 2 measures over the cost, every other version over the price. */
export function rentabilidadeEtica(
  precoVenda: number,
  produto: Colunas<ProdutoModel, 'fatorConversao'>,
  lote: Lote<'precoCustoMedio'>,
  versao: number,
): number {
  const custo = arredonda((lote.precoCustoMedio ?? 0) * (produto.fatorConversao || 1), 4);
  const margem = arredonda(precoVenda - custo, 4);
  if (precoVenda === 0) return arredonda(margem * 100, 2);
  return arredonda(arredonda(divide(margem, versao === 2 ? custo : precoVenda), 4) * 100, 2);
}

/**
 * The same for the order, in whole percent. Quantities do not count; a line enters with the stock row of its company,
 * or not at all.
 */
export function rentabilidadeEticaDoPedido(
  linhas: readonly { valorLiquidoItem: number; precoCustoMedioComercial: Numero }[],
  versao: number,
): number {
  const comCusto = linhas.filter((linha) => linha.precoCustoMedioComercial != null);
  const preco = soma(comCusto, (linha) => linha.valorLiquidoItem);
  const custo = soma(comCusto, (linha) => linha.precoCustoMedioComercial ?? 0);
  const margem = arredonda(preco - custo, 4);
  const parte = custo > 0 ? arredonda(divide(margem, versao === 2 ? custo : preco), 2) : margem;
  return arredonda(parte * 100, 2);
}

export function rentabilidade3(
  precoVenda: number,
  lote: Lote<'percentualDespesasVenda' | 'codigoClatri' | 'precoCustoMedio'>,
  casasDecimais: number,
): number {
  const preco = arredonda(precoVenda, 2);
  const despesas = lote.codigoClatri === 'F' ? 0 : (lote.percentualDespesasVenda ?? 0);
  const custo = (preco * despesas) / 100 + (lote.precoCustoMedio ?? 0);
  return arredonda(divide((preco - custo) * 100, preco), casasDecimais);
}

export function rentabilidade6(totalVenda: number, totalCusto: number, casasDecimais: number): number {
  const venda = arredonda(totalVenda, 4);
  const custo = arredonda(totalCusto, 4);
  if (venda === 0 || custo === 0) return 0;
  return arredonda(arredonda(arredonda(venda - custo, 4) / venda, 4) * 100, casasDecimais);
}

interface LinhaVendida {
  unidades: number;
  valorLiquidoItem: number;
  vlrCusto: Numero;
}

/** Version 8 of the order, and of the item as its only line the customer formula "Quildor", which does not round. */
export function rentabilidadeDasLinhas(linhas: readonly LinhaVendida[], casas?: number): number {
  const venda = soma(linhas, (linha) => linha.valorLiquidoItem * linha.unidades);
  const custo = soma(linhas, (linha) => (linha.vlrCusto ?? 0) * linha.unidades);
  const percentual = acimaDoCusto(venda, custo);
  return casas === undefined ? percentual : arredonda(percentual, casas);
}

/** 0 without one of the two rows. */
export function rentabilidade10(
  precoVenda: number,
  dados: LinhaDe<'DADOS_RENTABILIDADE'> | undefined,
  comissao: { perComissao: number } | undefined,
): number {
  if (!dados || !comissao || precoVenda === 0) return 0;
  const parte = dados.icms + dados.pis + dados.confins + dados.frete + comissao.perComissao;
  return 100 - ((dados.custoFinanceiro + precoVenda * parte) / precoVenda) * 100;
}

/** For integrations: the app itself does not call this. */
export function rentabilidadeZavrin(
  precoVenda: number,
  lote: Lote<'percentualDespesasVenda' | 'percentualDesFed' | 'precoCustoMedioComercial'>,
): number {
  const despesas = (((lote.percentualDespesasVenda ?? 0) + (lote.percentualDesFed ?? 0)) * precoVenda) / 100;
  return divide((precoVenda - despesas - (lote.precoCustoMedioComercial ?? 0)) * 100, precoVenda);
}

/** For integrations: the app itself does not call this. */
export function rentabilidadeAcumulada(
  acumulada: Colunas<LinhaDe<'rentabilidade_acumulada'>, 'vlrLiqItemTotal' | 'prcCusMedComTotal'> | undefined,
): number {
  return acimaDoCusto(acumulada?.vlrLiqItemTotal ?? 0, acumulada?.prcCusMedComTotal ?? 0);
}

function acimaDoCusto(venda: number, custo: number): number {
  return divide((venda - custo) * 100, custo);
}

const CORES_PADRAO = ['#FF0000', '#FFFF00', '#008000', '#0000FF', '#FF00FF'];

/** Undefined where the account's list of colours is too short. */
export function corDaRentabilidade(
  valor: number,
  { faixasRentabilidade, coresRentabilidade }: Pick<FlagsDaConta, 'faixasRentabilidade' | 'coresRentabilidade'>,
): string | undefined {
  const faixa = faixaDe(valor, listaDe(faixasRentabilidade, ':').map(Number), 'alcancados');
  const cores = coresRentabilidade ? listaDe(coresRentabilidade, ':') : CORES_PADRAO;
  return comCerquilha(cores[Math.min(faixa, CORES_PADRAO.length - 1)]);
}

/** Accounts write their colours with or without it. */
function comCerquilha<C extends string | undefined>(cor: C): C | `#${string}` {
  return cor?.match(/^[\da-f]+$/i) ? `#${cor}` : cor;
}

/** The colour of the company's band that holds the value. */
export function corDaFaixa(valor: number, faixas: readonly LinhaDe<'RENTABILIDADE_FAIXAS'>[]): string | undefined {
  return comCerquilha(faixas.find((faixa) => valor >= faixa.valorInicial && valor <= faixa.valorFinal)?.cor);
}

/** FORN_FORA_RENTABILIDADE and `politicaSemRentabilidade` list the suppliers and price tables that have no margin. */
export function foraDaRentabilidade(lista: string | false | null | undefined, id: number): boolean {
  return listaDe(lista, ':').some((entrada) => parseInt(entrada, 10) === id);
}
