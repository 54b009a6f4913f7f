import { html, type TextoHtml } from '../../public/lib/zumel/html';
import { arredonda } from '../../public/util/arredonda';
import { reais } from '../../public/util/reais';
import type { Numero } from './numero';

/** What one supplier's basket holds, and what his condition asks for. */
export interface CestaAExportar {
  nomeFabricante: string;
  /** With ST. */
  total: number;
  quantidadeComprada: number;
  valorMinimoPedido: Numero;
  quantidadeMinimaUnidade: Numero;
  /** No term is asked for where none is offered. */
  prazos: readonly unknown[];
  descricaoPrazo: string | undefined;
}

/** `validationPedidoCestaOl`: why the baskets cannot be written to a file yet. */
export function recusaDaCesta(cestas: readonly CestaAExportar[]): TextoHtml | undefined {
  if (!cestas.length) return html`Marque os fornecedores que vão para o arquivo!`;
  return cestas.map(recusaDoFornecedor).find((recusa) => recusa);
}

function recusaDoFornecedor(cesta: CestaAExportar): TextoHtml | undefined {
  const { nomeFabricante, total, quantidadeComprada, valorMinimoPedido, quantidadeMinimaUnidade } = cesta;
  if (arredonda(total, 2) < (valorMinimoPedido ?? 0)) {
    return html`<b>${nomeFabricante}</b> exige um valor mínimo de <b>${reais(valorMinimoPedido ?? 0)}</b>.<br /><br />
      A cesta tem <text>${reais(total)}</text>!`;
  }
  if (quantidadeComprada < (quantidadeMinimaUnidade ?? 0)) {
    return html`<b>${nomeFabricante}</b> exige no mínimo <b>${quantidadeMinimaUnidade} unidades</b>.<br /><br />
      A cesta tem <text>${quantidadeComprada}</text>!`;
  }
  return cesta.prazos.length && !cesta.descricaoPrazo
    ? html`Escolha um prazo para <b>${nomeFabricante}</b>!`
    : undefined;
}
