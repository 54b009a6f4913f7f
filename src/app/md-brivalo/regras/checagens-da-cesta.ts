import { html, type TextoHtml } from '../../public/lib/zumel/html';
import { arredonda } from '../../public/util/arredonda';
import { conta } from '../../public/util/conta';
import { reais } from '../../public/util/reais';
import type { LinhaDe } from '../model/linha';
import type { Numero } from './numero';
import { menorPedidoComPrazo, prazosPelosMinimos } from './prazos';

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
  /** Where the supplier has a term of his own. */
  prazosForaDeAlcance?: PrazosForaDeAlcance;
}

/** A policy whose terms all ask for more than a basket holds, or all baskets together. */
export interface PrazosForaDeAlcance {
  politica: string;
  valorMinimo: number;
}

/** The terms of a policy that a value reaches, or why there are none. */
export function prazosDaPolitica<P extends { quantidadeParcela: Numero }>(
  prazos: readonly P[],
  politica: Pick<LinhaDe<'COND_OL'>, 'descricao' | 'valorMinimoPedido' | 'valorMinimoParcela'>,
  valorTotal: number,
): { prazos: readonly P[]; prazosForaDeAlcance?: PrazosForaDeAlcance } {
  const alcancados = prazosPelosMinimos(prazos, politica, valorTotal);
  if (alcancados.length || !prazos.length) return { prazos: alcancados };
  const valorMinimo = menorPedidoComPrazo(prazos, politica);
  return { prazos: [], prazosForaDeAlcance: { politica: politica.descricao, valorMinimo } };
}

/** Why the baskets cannot leave yet, by file or by sending, supplier by supplier. */
export function recusaDaCesta(
  cestas: readonly CestaDoFornecedor[],
  prazosForaDeAlcance?: PrazosForaDeAlcance,
): TextoHtml | undefined {
  const recusas = cestas.flatMap((cesta) => recusaDoFornecedor(cesta) ?? []);
  if (recusas.length) return html`${recusas.map((recusa, i) => (i ? html`<br /><br />${recusa}` : recusa))}`;
  return prazosForaDeAlcance && semPrazoAteAqui(prazosForaDeAlcance);
}

function semPrazoAteAqui({ politica, valorMinimo }: PrazosForaDeAlcance): TextoHtml {
  return html`<b>${politica}</b> só tem prazos a partir de <b>${reais(valorMinimo)}</b>!`;
}

function recusaDoFornecedor(cesta: CestaDoFornecedor): TextoHtml | undefined {
  const { nomeFabricante, total, quantidadeComprada, valorMinimoPedido, quantidadeMinimaUnidade } = cesta;
  if (arredonda(total, 2) < (valorMinimoPedido ?? 0)) {
    return html`<b>${nomeFabricante}</b> exige um valor mínimo de <b>${reais(valorMinimoPedido ?? 0)}</b>. A cesta tem
      <text>${reais(total)}</text>!`;
  }
  if (quantidadeComprada < (quantidadeMinimaUnidade ?? 0)) {
    return html`<b>${nomeFabricante}</b> exige no mínimo <b>${conta(quantidadeMinimaUnidade ?? 0, 'unidade', 'unidades')}</b>. A cesta tem
      <text>${quantidadeComprada}</text>!`;
  }
  if (cesta.prazosForaDeAlcance) return semPrazoAteAqui(cesta.prazosForaDeAlcance);
  return cesta.prazos.length && !cesta.prazo ? html`Escolha um prazo para <b>${nomeFabricante}</b>!` : undefined;
}
