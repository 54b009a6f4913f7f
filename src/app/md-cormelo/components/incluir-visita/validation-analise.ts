/*
 * Judges the analysis of a visit's products: one function finds the first product still undecided
 * and words the message for it, the other turns the decisions into the visit's status.
 */
import { html, type TextoHtml } from '../../../public/lib/zumel/html';
import { EnumStatusVisita } from '../../enum/status-visita.enum';
import type { ProdutoDaVisita } from '../../model/visitas.model';

/** What the first unfinished product still needs; nothing once all are analysed. */
export function faltaNaAnalise(produtos: readonly ProdutoDaVisita[]): TextoHtml | undefined {
  // A reason finishes either decision, but a code finishes only an approval. Spaces alone count as
  // empty.
  const falta = produtos.find((p) => !p.justificativa.trim() && !(p.aprovado && p.codigoProduto.trim()));
  if (!falta) return undefined;
  const produto = html`O produto <br /><br /><text>${falta.nome}</text><br /><br />`;
  return falta.aprovado
    ? html`${produto}necessita de um<br /><br /><b>CÓDIGO</b> ou <b>JUSTIFICATIVA</b><br /><br />
        para aprovação!`
    : html`${produto}necessita de uma<br /><br /><b>JUSTIFICATIVA</b><br /><br />
        para reprovação!`;
}

/** A visit is rejected when all its products are. */
export function resultadoDaAnalise(produtos: readonly ProdutoDaVisita[]): number {
  // `every` is true for an empty list, so without the length check a visit with no products would
  // come out as rejected.
  const reprovada = produtos.length > 0 && produtos.every(({ aprovado }) => !aprovado);
  return reprovada ? EnumStatusVisita.REPROVADO : EnumStatusVisita.APROVADO;
}
