import type { Cotacao, PedidoCotado } from '../../envio/cotacao.service';

/** A quotation that still waits for the client or for the seller. */
export type CotacaoAberta = Omit<Cotacao, 'json'> & {
  /** Named where the login has several sellers. */
  vendedorNome?: string;
  /** Missing where the text cannot be read. */
  jsonCotacao?: PedidoCotado;
  nomeCliente: string;
  qdtItens: number;
};

/** Newest first, each with the name of its seller. */
export function cotacoesAbertas(cotacoes: readonly (Cotacao & { vendedorNome?: string })[]): CotacaoAberta[] {
  return cotacoes
    .filter(({ status }) => status === 'PENDENTE' || status === 'EM_ANALISE')
    .map(abre)
    .reverse();
}

function abre({ json, ...cotacao }: Parameters<typeof cotacoesAbertas>[0][number]): CotacaoAberta {
  try {
    const jsonCotacao = JSON.parse(json) as PedidoCotado;
    const { clienteIdStr, clienteRazaoSocialStr, itemPedidoDTOs } = jsonCotacao;
    return {
      ...cotacao,
      jsonCotacao,
      nomeCliente: `${clienteIdStr}-${clienteRazaoSocialStr}`,
      qdtItens: itemPedidoDTOs.length,
    };
  } catch (erro) {
    console.error(`A cotação ${cotacao.id} não foi lida`, erro);
    return { ...cotacao, nomeCliente: '', qdtItens: 0 };
  }
}
