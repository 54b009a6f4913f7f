import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import type { Integracao } from '../contrato/integracao';
import type { TabelaPrecoModel, TabelaPrecoProdutoModel } from '../model/produto.model';
import type { Colunas, Numero } from './numero';

type LinhaComDesconto = Colunas<TabelaPrecoProdutoModel, 'percentualDesconto' | 'percentualDesconto1'>;

/** The discount of a price row: that of the table, else that of the first band. */
export function descontoDaLinha({ percentualDesconto, percentualDesconto1 }: LinhaComDesconto): number {
  return percentualDesconto || Math.max(percentualDesconto1 ?? 0, 0); // a negative band means that there is none
}

/** Whether largest and starting discount are those of PcSistemas, whatever ERP the account has. */
export function usaDescontosDaPcSistemas(
  { descontosDaPcSistemas }: Pick<Integracao, 'descontosDaPcSistemas'>,
  { usaRegraEspecificaDentroDaPcSistemas }: Pick<FlagsDaConta, 'usaRegraEspecificaDentroDaPcSistemas'>,
): boolean {
  return usaRegraEspecificaDentroDaPcSistemas && descontosDaPcSistemas;
}

/** The maximum discount of a price row without bands. */
export function descontoMaximoDaLinha(
  linha: LinhaComDesconto & Colunas<TabelaPrecoProdutoModel, 'percentualgordura'>,
  daPcSistemas: boolean,
): number {
  const declarado = linha.percentualDesconto != null || linha.percentualDesconto1 != null;
  if (daPcSistemas && declarado && !linha.percentualDesconto1) return linha.percentualgordura ?? 0;
  return descontoDaLinha(linha);
}

export interface InicioDoDesconto {
  descontoMaximo: Numero;
  /** Stays when the window opens without a discount of its own. */
  descontoInserido: Numero;
  abreComDescontoZero: boolean;
  produtoComDescontoVBD: boolean;
  descontoProdDisplay: Numero;
}

/** The discount with which a negotiation starts. */
export function descontoInicial(inicio: InicioDoDesconto, daPcSistemas: boolean): Numero {
  if (inicio.abreComDescontoZero) return inicio.descontoInserido;
  if (inicio.produtoComDescontoVBD) return inicio.descontoProdDisplay ?? 0;
  return daPcSistemas ? 0 : (inicio.descontoMaximo ?? 0);
}

/** Whether discount and price may be typed. */
export function usaDescontoNegociado(
  { negociaDesconto }: Colunas<TabelaPrecoModel, 'negociaDesconto'>,
  { enviaPrecoLiquidoNoPedido }: Pick<FlagsDaConta, 'enviaPrecoLiquidoNoPedido'>,
): boolean {
  return enviaPrecoLiquidoNoPedido || negociaDesconto === 1;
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
