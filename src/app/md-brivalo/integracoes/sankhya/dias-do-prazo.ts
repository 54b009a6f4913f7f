import type { PrazoModel } from '../../model/pedido.model';
import type { Colunas } from '../../regras/numero';

/** The days of a term's instalments, as far as its name tells them: 28/35/42 DIAS does. */
export function diasDoPrazo(
  prazo: Colunas<PrazoModel, 'descricao' | 'quantidadeDias' | 'quantidadeParcela'>,
): number[] {
  const { descricao, quantidadeDias, quantidadeParcela } = prazo;
  const noNome = (descricao ?? '').match(/\d+/g)?.map(Number) ?? [];
  if (noNome.length === quantidadeParcela && noNome.at(-1) === quantidadeDias) return noNome;
  return quantidadeDias && (quantidadeParcela ?? 0) <= 1 ? [quantidadeDias] : [];
}
