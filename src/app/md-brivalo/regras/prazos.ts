import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import { arredonda } from '../../public/util/arredonda';
import type { Integracao } from '../integracoes/integracao';
import type { PrazoModel } from '../model/pedido.model';
import type { TabelaPrecoModel } from '../model/produto.model';
import { divide, type Colunas, type Numero } from './numero';

/** `exibirBotaoParcelamento`: whether the order asks for typed instalments; undefined leaves the answer as it was. */
export function usaParcelamento(
  prazo: Colunas<PrazoModel, 'id' | 'idTipoPrazo' | 'descricao'> | undefined,
  conta: {
    integracao: Pick<Integracao, 'parcelaPeloTipoDoPrazo'>;
    flags: Pick<FlagsDaConta, 'usaRegraEspecificaDentroDaPcSistemas' | 'usaParcelamentoPedidoIntuitivo'>;
    partes: number;
    /** Parameter ID_TIPO_PRAZO_OUTROS. */
    idTipoPrazoOutros: string | null | undefined;
  },
): boolean | undefined {
  const regraPcSistemas = conta.flags.usaRegraEspecificaDentroDaPcSistemas;
  if (conta.flags.usaParcelamentoPedidoIntuitivo) return false;
  if (!conta.integracao.parcelaPeloTipoDoPrazo && !regraPcSistemas) return false;
  if (conta.partes > 1) return undefined;
  if (!prazo?.id) return false;
  return (
    prazo.idTipoPrazo === parseInt(conta.idTipoPrazoOutros ?? '', 10) ||
    (regraPcSistemas && prazo.descricao === 'FLEXIVEL')
  );
}

/**
 * `calcularPrazoPedido`: the longest average term, in whole days. `mediaPedidoItens` sums days × value over the lines
 * with a term; null: no line has one. Undefined: no ceiling.
 */
export function prazoPermitido(
  mediaPedidoItens: Numero,
  totalLiquido: number,
  semTetoSemLinha = false,
): number | undefined {
  if (totalLiquido === 0 || (semTetoSemLinha && mediaPedidoItens == null)) return undefined;
  return arredonda(divide(mediaPedidoItens ?? 0, totalLiquido), 0);
}

type Minimos = Colunas<TabelaPrecoModel, 'valorMinimoPedido' | 'valorMinimoParcela'>;

/** The value of an order that no minimum keeps from its terms. */
export const ACIMA_DOS_MINIMOS = Number.MAX_SAFE_INTEGER;

/** A single payment asks for the minimum order, instalments for the minimum instalment. */
export function menorPedido({ quantidadeParcela }: { quantidadeParcela: Numero }, minimos: Minimos): number {
  const parcelas = quantidadeParcela ?? 0;
  return parcelas <= 1 ? (minimos.valorMinimoPedido ?? 0) : arredonda((minimos.valorMinimoParcela ?? 0) * parcelas, 2);
}

/** The terms that the value reaches. One of 0 leaves all of them. */
export function prazosPelosMinimos<P extends { quantidadeParcela: Numero }>(
  prazos: readonly P[],
  minimos: Minimos,
  valorTotal: number,
): P[] {
  return prazos.filter((prazo) => valorTotal <= 0 || arredonda(valorTotal, 2) >= menorPedido(prazo, minimos));
}

/** The smallest value that one of the terms takes; 0: any value. */
export function menorPedidoComPrazo(prazos: readonly { quantidadeParcela: Numero }[], minimos: Minimos): number {
  return prazos.length ? Math.min(...prazos.map((prazo) => menorPedido(prazo, minimos))) : 0;
}

export const SEM_PRAZO = { codigoPrazo: 0, codigoPrazoStr: '', prazoDescricaoStr: '', prazoQuantidadeDiasStr: '' };

/** The four columns in which a company part keeps its term. */
export function colunasDoPrazo(prazo: Pick<PrazoModel, 'id' | 'descricao' | 'quantidadeDias'>) {
  return {
    codigoPrazo: prazo.id,
    codigoPrazoStr: String(prazo.id),
    prazoDescricaoStr: prazo.descricao,
    prazoQuantidadeDiasStr: String(prazo.quantidadeDias || 0),
  };
}
