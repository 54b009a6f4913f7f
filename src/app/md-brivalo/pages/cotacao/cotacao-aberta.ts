import type { FlagsDaConta } from '../../../public/conta/flags-da-conta';
import { arredonda } from '../../../public/util/arredonda';
import { soma } from '../../../public/util/soma';
import { type Cotacao, type ItemCotado, type PedidoCotado, recusados } from '../../envio/cotacao.service';
import { totalDasLinhas } from '../../regras/total-das-linhas';
import { unidadesDaLinha } from '../../regras/unidades';

/** A quotation that still waits for the client or for the seller. */
export type CotacaoAberta = Omit<Cotacao, 'json'> & {
  /** Named where the login has several sellers. */
  vendedorNome?: string;
  /** Missing where the text cannot be read. */
  jsonCotacao?: PedidoCotado;
  nomeCliente: string;
  qdtItens: number;
  /** Those that the client has not refused, and what he would be billed for them. */
  aceitos: number;
  valor: number;
};

/** Newest first, each with the name of its seller. */
export function cotacoesAbertas(
  cotacoes: readonly (Cotacao & { vendedorNome?: string })[],
  flags: FlagsDaConta,
): CotacaoAberta[] {
  return cotacoes
    .filter(({ status }) => status === 'PENDENTE' || status === 'EM_ANALISE')
    .map((cotacao) => abre(cotacao, flags))
    .reverse();
}

function abre({ json, ...cotacao }: Cotacao & { vendedorNome?: string }, flags: FlagsDaConta): CotacaoAberta {
  try {
    const jsonCotacao = JSON.parse(json) as PedidoCotado;
    const { clienteIdStr, clienteRazaoSocialStr, itemPedidoDTOs } = jsonCotacao;
    const fora = recusados(itemPedidoDTOs);
    const aceitos = itemPedidoDTOs.filter((item) => !fora.includes(item));
    return {
      ...cotacao,
      jsonCotacao,
      nomeCliente: `${clienteIdStr} - ${clienteRazaoSocialStr}`,
      qdtItens: itemPedidoDTOs.length,
      aceitos: aceitos.length,
      valor: valorDe(aceitos, flags),
    };
  } catch (erro) {
    console.error(`A cotação ${cotacao.id} não foi lida`, erro);
    return { ...cotacao, nomeCliente: '', qdtItens: 0, aceitos: 0, valor: 0 };
  }
}

/** Some accounts keep taxes in columns of their own. */
function valorDe(itens: readonly ItemCotado[], flags: FlagsDaConta): number {
  const unidades = (item: ItemCotado) => unidadesDaLinha(item, flags);
  const ipi = flags.calculaStIpiPesoProduto ? soma(itens, (item) => unidades(item) * item.valorRepasse) : 0;
  const despesas = flags.utilizaRegraZonaFranca ? soma(itens, (item) => item.despAcessoriasItem) : 0;
  return arredonda(totalDasLinhas(itens, unidades) + ipi + despesas, 2);
}
