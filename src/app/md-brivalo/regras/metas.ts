import { listaDe } from '../../public/util/lista-de';

/* Goals that an account keeps in its flags: ":" between entries, "," between fields, "-1" for none. */

/** Products to sell of a supplier in the company. */
export function metasPorFornecedor(metaPorQutFornecedor: string | false | null | undefined, empresaId: number) {
  return entradas(metaPorQutFornecedor)
    .map(([empresa, fabricanteId, qutProdutos]) => ({
      empresa: Number(empresa),
      fabricanteId: Number(fabricanteId),
      qutProdutos: Number(qutProdutos),
    }))
    .filter(({ empresa }) => empresa === empresaId)
    .map(({ fabricanteId, qutProdutos }) => ({ empresaId, fabricanteId, qutProdutos }));
}

/** For integrations: the app itself does not call this. */
export function metasPorProduto(metaPorQutProdutos: string | false | null | undefined) {
  return entradas(metaPorQutProdutos).map(([codigoProduto, quantidadeProduto]) => ({
    codigoProduto,
    quantidadeProduto,
  }));
}

function entradas(flag: string | false | null | undefined): string[][] {
  return flag === '-1' ? [] : listaDe(flag, ':').map((entrada) => listaDe(entrada, ','));
}
