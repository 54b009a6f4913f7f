import { html, type TextoHtml } from '../../public/lib/zumel/html';
import { arredonda } from '../../public/util/arredonda';
import { reais } from '../../public/util/reais';
import type { Numero } from './numero';

/** What one supplier's basket holds, and what his condition asks for. */
export interface CestaDoFornecedor {
  nomeFabricante: string;
  /** With ST. */
  total: number;
  quantidadeComprada: number;
  valorMinimoPedido: Numero;
  quantidadeMinimaUnidade: Numero;
  /** No term is asked for where none is offered. */
  prazos: readonly unknown[];
  /** The one chosen, of those offered. */
  prazo: unknown;
}

/** A policy whose terms all ask for more than the baskets hold. */
export interface PrazosForaDeAlcance {
  politica: string;
  valorMinimo: number;
}

/** `validationPedidoCestaOl`: why the baskets cannot leave yet, by file or by sending, supplier by supplier. */
export function recusaDaCesta(
  cestas: readonly CestaDoFornecedor[],
  prazosForaDeAlcance?: PrazosForaDeAlcance,
): TextoHtml | undefined {
  const recusas = cestas.flatMap((cesta) => recusaDoFornecedor(cesta) ?? []);
  if (recusas.length) return html`${recusas.map((recusa, i) => (i ? html`<br /><br />${recusa}` : recusa))}`;
  if (!prazosForaDeAlcance) return undefined;
  const { politica, valorMinimo } = prazosForaDeAlcance;
  return html`<b>${politica}</b> só tem prazos a partir de <b>${reais(valorMinimo)}</b>!`;
}

function recusaDoFornecedor(cesta: CestaDoFornecedor): TextoHtml | undefined {
  const { nomeFabricante, total, quantidadeComprada, valorMinimoPedido, quantidadeMinimaUnidade } = cesta;
  if (arredonda(total, 2) < (valorMinimoPedido ?? 0)) {
    return html`<b>${nomeFabricante}</b> exige um valor mínimo de <b>${reais(valorMinimoPedido ?? 0)}</b>. A cesta tem
      <text>${reais(total)}</text>!`;
  }
  if (quantidadeComprada < (quantidadeMinimaUnidade ?? 0)) {
    return html`<b>${nomeFabricante}</b> exige no mínimo <b>${quantidadeMinimaUnidade} unidades</b>. A cesta tem
      <text>${quantidadeComprada}</text>!`;
  }
  return cesta.prazos.length && !cesta.prazo ? html`Escolha um prazo para <b>${nomeFabricante}</b>!` : undefined;
}
