import { html, type TextoHtml } from '../../public/lib/zumel/html';
import { reais } from '../../public/util/reais';
import { semEstoque } from './checagens-do-item';
import type { Numero } from './numero';

/** A product that a budget gives as a bonus. */
export interface BonusDaVerba {
  nome: string;
  quantidadeBonificada: Numero;
  estoque: Numero;
  /** It is given in multiples of this. */
  multiplicadorVerba: Numero;
}

/** Why bonus units cannot go into the order. `saldo`: what the budget has left after them. */
export function recusaDaBonificacao(produtos: readonly BonusDaVerba[], saldo: number): TextoHtml | undefined {
  for (const { nome, quantidadeBonificada, estoque, multiplicadorVerba } of produtos) {
    const quantidade = quantidadeBonificada ?? 0;
    if (quantidade % (multiplicadorVerba || 1)) {
      return html`<b>${nome}</b><br /><br />só pode ser bonificado em múltiplos de <b>${multiplicadorVerba}</b>!`;
    }
    if (quantidade > Math.max(estoque ?? 0, 0)) return html`<b>${nome}</b><br /><br />${semEstoque(estoque ?? 0)}`;
  }
  return saldo < 0 ? html`A verba não cobre essas bonificações: faltam <b>${reais(-saldo)}</b>!` : undefined;
}
