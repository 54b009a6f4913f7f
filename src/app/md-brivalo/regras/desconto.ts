import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import type { Integracao } from '../integracoes/integracao';
import type { TabelaPrecoModel, TabelaPrecoProdutoModel } from '../model/produto.model';
import type { Colunas, Numero } from './numero';

type LinhaComDesconto = Colunas<TabelaPrecoProdutoModel, 'percentualDesconto' | 'percentualDesconto1'>;

/** The discount of a price row: that of the table, else that of the first band. */
export function descontoDaLinha({ percentualDesconto, percentualDesconto1 }: LinhaComDesconto): number {
  return percentualDesconto || Math.max(percentualDesconto1 ?? 0, 0); // a negative band means that there is none
}

/** The maximum discount of a price row without bands. `usaGordura` is `usaRegraEspecificaDentroDaPcSistemas`. */
export function descontoMaximoDaLinha(
  linha: LinhaComDesconto & Colunas<TabelaPrecoProdutoModel, 'percentualgordura'>,
  usaGordura: boolean,
): number {
  const declarado = linha.percentualDesconto != null || linha.percentualDesconto1 != null;
  if (usaGordura && declarado && !linha.percentualDesconto1) return linha.percentualgordura ?? 0;
  return descontoDaLinha(linha);
}

export interface InicioDoDesconto {
  descontoMaximo: Numero;
  /** Stays when the window opens without a discount of its own. */
  descontoInserido: Numero;
  abreComDescontoZero: boolean;
  produtoComDescontoVBD: boolean;
  descontoProdDisplay: Numero;
  temFaixasDeDesconto: boolean;
}

type FlagsDoInicio = Pick<
  FlagsDaConta,
  'usaRegraEspecificaDentroDaPcSistemas' | 'usaDescontoMaxTabelaPreco' | 'usaFaixa'
>;

/** The discount with which a negotiation starts. */
export function descontoInicial(
  inicio: InicioDoDesconto,
  {
    abreComDescontoDaFaixa,
    descontosDaPcSistemas,
  }: Pick<Integracao, 'abreComDescontoDaFaixa' | 'descontosDaPcSistemas'>,
  flags: FlagsDoInicio,
): Numero {
  const maximo = inicio.descontoMaximo ?? 0;
  if (inicio.abreComDescontoZero) {
    const daFaixa = flags.usaDescontoMaxTabelaPreco && flags.usaFaixa && inicio.temFaixasDeDesconto;
    return abreComDescontoDaFaixa && daFaixa ? maximo : inicio.descontoInserido;
  }
  if (inicio.produtoComDescontoVBD) return inicio.descontoProdDisplay ?? 0;
  return flags.usaRegraEspecificaDentroDaPcSistemas && descontosDaPcSistemas ? 0 : maximo;
}

export interface EscolhaDaTabela {
  /** Undefined while no price row is chosen. */
  tabelaPreco: Colunas<TabelaPrecoModel, 'negociaDesconto'> | undefined;
  tabelaPrecoProduto: Colunas<TabelaPrecoProdutoModel, 'conta_corrente'> | undefined;
}

/** Whether discount and price may be typed; undefined: the choice says nothing about it. */
export function usaDescontoNegociado(
  { tabelaPreco, tabelaPrecoProduto }: EscolhaDaTabela,
  { travaPelaContaCorrente }: Pick<Integracao, 'travaPelaContaCorrente'>,
  { enviaPrecoLiquidoNoPedido }: Pick<FlagsDaConta, 'enviaPrecoLiquidoNoPedido'>,
): boolean | undefined {
  if (travaPelaContaCorrente && tabelaPrecoProduto?.conta_corrente === 'N') return false;
  if (enviaPrecoLiquidoNoPedido) return true;
  return tabelaPreco && tabelaPreco.negociaDesconto === 1;
}

/**
 * Whether the setting GRUPOS_SEM_RENTABI keeps the client's group from negotiating. As a text, "12" holds group 2 too;
 * accounts rely on it.
 */
export function grupoBarrado(
  gruposSemRentabi: string | null | undefined,
  grupoClienteId: Numero,
  { gruposSemNegociacao }: Pick<Integracao, 'gruposSemNegociacao'>,
): boolean {
  if (!gruposSemRentabi || grupoClienteId == null || gruposSemNegociacao === 'nenhum') return false;
  const nomeados = gruposSemNegociacao === 'ids' ? gruposSemRentabi.split(/\D+/) : gruposSemRentabi;
  return nomeados.includes(String(grupoClienteId));
}
