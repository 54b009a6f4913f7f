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

/** The terms whose minimum order, or minimum instalment, the value reaches. A value of 0 leaves all of them. */
export function prazosPelosMinimos<P extends { quantidadeParcela: Numero }>(
  prazos: readonly P[],
  minimos: Colunas<TabelaPrecoModel, 'valorMinimoPedido' | 'valorMinimoParcela'>,
  valorTotal: number,
): P[] {
  return prazos.filter(({ quantidadeParcela }) => {
    const parcelas = quantidadeParcela ?? 0;
    if (valorTotal <= 0) return true;
    if (parcelas <= 1) return valorTotal >= (minimos.valorMinimoPedido ?? 0);
    return arredonda(valorTotal / parcelas, 2) >= (minimos.valorMinimoParcela ?? 0);
  });
}

/** The smallest value that one of the terms takes; 0: any value. */
export function menorPedidoComPrazo(
  prazos: readonly { quantidadeParcela: Numero }[],
  minimos: Colunas<TabelaPrecoModel, 'valorMinimoPedido' | 'valorMinimoParcela'>,
): number {
  const valores = prazos.map(({ quantidadeParcela }) => {
    const parcelas = quantidadeParcela ?? 0;
    return parcelas <= 1
      ? (minimos.valorMinimoPedido ?? 0)
      : arredonda((minimos.valorMinimoParcela ?? 0) * parcelas, 2);
  });
  return valores.length ? Math.min(...valores) : 0;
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
