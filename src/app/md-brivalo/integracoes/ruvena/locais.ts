import { html, type TextoHtml } from '../../../public/lib/zumel/html';
import { agrupaPor } from '../../../public/util/agrupa-por';
import { soma } from '../../../public/util/soma';
import type { EstoqueLoteModel, LocalDeEstoque } from '../../model/produto.model';

/** The places of these batches, by their code. */
export function locaisDoEstoque(
  lotes: readonly Pick<EstoqueLoteModel, 'codLocal' | 'quantidade'>[],
  retidos: readonly LocalDeEstoque[],
): LocalDeEstoque[] {
  const unidadesDe = (local: readonly LocalDeEstoque[]) => soma(local, ({ unidades }) => unidades);
  return agrupaPor(lotes, ({ codLocal }) => codLocal)
    .map((doLocal) => {
      const [{ codLocal }] = doLocal;
      const retido = unidadesDe(retidos.filter((local) => local.codLocal === codLocal));
      return { codLocal, unidades: soma(doLocal, ({ quantidade }) => quantidade) - retido };
    })
    .sort((a, b) => a.codLocal.localeCompare(b.codLocal, 'pt-BR', { numeric: true }));
}

/** A line comes whole from one place: the first that has all of it, else the one that has most. */
export function localDaLinha(locais: readonly LocalDeEstoque[], unidades: number): string {
  const inteira = locais.find((local) => local.unidades >= unidades);
  return (inteira ?? [...locais].sort((a, b) => b.unidades - a.unidades).at(0))?.codLocal ?? '';
}

/** A place that becomes an order of its own. */
export interface LocalAFinalizar {
  nomeLocal: string;
  codigoPrazo: number;
  condicaoPagamentoIdStr: string;
  /** Those offered. Without any there is none to choose. */
  prazos: readonly { codigoPrazo: number }[];
}

/** The terms that they have, with the lines that each is for. */
export function prazosDosLocais<P extends { codigoPrazo: number }>(
  locais: readonly { quantidadeItens: number; codigoPrazo: number; prazoDescricaoStr: string; prazos: readonly P[] }[],
) {
  return locais.map(({ prazos, quantidadeItens, codigoPrazo, prazoDescricaoStr }) => {
    const prazoSelecionado = prazos.find((prazo) => prazo.codigoPrazo === codigoPrazo);
    return { quantidadeItens, prazos, prazoDescricaoStr, prazoSelecionado };
  });
}

/** What the first place lacks that is not settled yet. */
export function recusaDosLocais(locais: readonly LocalAFinalizar[]): TextoHtml | undefined {
  const faltaPrazo = ({ prazos, codigoPrazo }: LocalAFinalizar) =>
    prazos.length > 0 && !prazos.some((prazo) => prazo.codigoPrazo === codigoPrazo);
  const local = locais.find((aberto) => faltaPrazo(aberto) || !aberto.condicaoPagamentoIdStr);
  if (!local) return undefined;
  const escolha = faltaPrazo(local) ? 'um prazo' : 'uma forma de pagamento';
  // prettier-ignore
  return html`Escolha ${escolha} para o local <br><br><b>${local.nomeLocal}</b><br><br> para finalizar o pedido.`;
}
