import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import { arredonda } from '../../public/util/arredonda';
import { soma } from '../../public/util/soma';
import type { LinhaDe } from '../model/linha';
import type { EstoqueLoteModel } from '../model/produto.model';
import type { Colunas, Numero } from './numero';
import { percentualAbaixo } from './preco-com-desconto';
import { corDaFaixa, corDaRentabilidade, rentabilidade1, rentabilidade10, rentabilidade3 } from './rentabilidade';
import {
  rentabilidade6,
  rentabilidadeDasLinhas,
  rentabilidadeEtica,
  rentabilidadeEticaDoPedido,
} from './rentabilidade';
import { camposDaFaixa7, faixaDoDesconto, type FaixaRentabilidade7 } from './rentabilidade7';

export type FlagsDaRentabilidade = Pick<
  FlagsDaConta,
  'usaRentabilidade' | 'versaoCalculoRentabilidade' | 'faixasRentabilidade' | 'coresRentabilidade'
>;

/** What the formulas read of a product; each version needs a part of it. */
export interface DadosDaRentabilidade {
  /** The supplier or the price table has no margin. */
  excluida: boolean;
  /** Undefined: no stock row, so that the cost is unknown. */
  lote:
    | Colunas<
        EstoqueLoteModel,
        'precoCustoMedio' | 'precoCustoMedioComercial' | 'percentualDespesasVenda' | 'codigoClatri'
      >
    | undefined;
  fatorConversao: Numero;
  faixasRentabilidade7: readonly FaixaRentabilidade7[];
  /** What the limits of these bands are discounts from. */
  precoDasFaixas: number;
  dadosRentabilidade?: LinhaDe<'DADOS_RENTABILIDADE'>;
  dadosComissao?: { perComissao: number };
  /** Bands of the company, whose colours come before those of the flags. */
  faixasDaEmpresa: readonly LinhaDe<'RENTABILIDADE_FAIXAS'>[];
}

export interface VendaComCusto {
  /** What the discounts are measured from. */
  precoBase: number;
  precoVenda: Numero;
  stUnitario: number;
  quantidadeInserida: Numero;
  descontoInserido: Numero;
  /** Paid from the budget. */
  descontoVerbaInserido?: Numero;
  precoCusto: Numero;
}

/** A missing field keeps its value: version 7 says nothing about a discount beyond its bands. */
export interface Rentabilidade {
  valorRentabilidade?: number;
  corRentabilidade?: string;
  valorFaixaRentabilidade?: string;
  corFonteRentabilidade?: string;
}

export function rentabilidadeDoItem(
  venda: VendaComCusto,
  dados: DadosDaRentabilidade,
  flags: FlagsDaRentabilidade,
  casasDecimais: number,
): Rentabilidade {
  if (!flags.usaRentabilidade) return {};
  const faixa = faixaDoDesconto(dados.faixasRentabilidade7, descontoNasFaixas(venda, dados.precoDasFaixas));
  if (flags.versaoCalculoRentabilidade === 7 && !dados.excluida) {
    if (!faixa) return {};
    const [, , valorRentabilidade] = faixa;
    const daEmpresa = corDaFaixa(valorRentabilidade, dados.faixasDaEmpresa);
    if (daEmpresa) return { valorRentabilidade, corRentabilidade: daEmpresa };
    return { ...camposDaFaixa7(faixa), corRentabilidade: corDaRentabilidade(valorRentabilidade, flags) };
  }
  const valor = dados.excluida ? 0 : valorDoItem(venda, dados, flags.versaoCalculoRentabilidade, casasDecimais);
  return { valorRentabilidade: valor, corRentabilidade: cor(valor, dados, flags) };
}

/** A fixed price, or that of a promotion, is itself a discount from the table's. */
function descontoNasFaixas(venda: VendaComCusto, precoDasFaixas: number): number {
  if (venda.precoBase !== precoDasFaixas) return percentualAbaixo(precoDasFaixas, venda.precoVenda ?? 0);
  return arredonda((venda.descontoInserido ?? 0) + (venda.descontoVerbaInserido ?? 0), 4);
}

function valorDoItem(venda: VendaComCusto, dados: DadosDaRentabilidade, versao: number, casasDecimais: number): number {
  const precoVenda = venda.precoVenda ?? 0;
  if (versao === 10) return rentabilidade10(precoVenda, dados.dadosRentabilidade, dados.dadosComissao);
  if (versao === 6) {
    const quantidade = venda.quantidadeInserida ?? 0;
    return rentabilidade6(precoVenda * quantidade, (venda.precoCusto ?? 0) * quantidade, casasDecimais);
  }
  if (!dados.lote) return 0;
  if (versao === 1) return rentabilidade1({ precoVenda, st: venda.stUnitario }, dados.lote, casasDecimais);
  if (versao === 3) return rentabilidade3(precoVenda, dados.lote, casasDecimais);
  return rentabilidadeEtica(precoVenda, dados, dados.lote, versao === 8 ? 2 : versao);
}

function cor(valor: number, dados: DadosDaRentabilidade, flags: FlagsDaRentabilidade): string | undefined {
  return corDaFaixa(valor, dados.faixasDaEmpresa) ?? corDaRentabilidade(valor, flags);
}

/** The margin of the order, or of the lines of one company part. */
export function rentabilidadeDoPedido(
  linhas: readonly {
    unidades: number;
    valorLiquidoItem: number;
    vlrCusto: Numero;
    precoCustoMedioComercial: Numero;
  }[],
  versao: number,
  casasDecimais: number,
): number {
  if (versao === 8) return rentabilidadeDasLinhas(linhas, 2);
  if (versao !== 6) return rentabilidadeEticaDoPedido(linhas, versao);
  const venda = soma(linhas, (linha) => linha.valorLiquidoItem * linha.unidades);
  const custo = soma(linhas, (linha) => (linha.vlrCusto ?? 0) * linha.unidades);
  return rentabilidade6(venda, custo, casasDecimais);
}
