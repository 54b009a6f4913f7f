import type { Escolhas } from '../../../public/lista/secoes.component';
import { contemTexto } from '../../../public/util/contem-texto';
import { carimboDoDia } from '../../../public/util/dia';
import { numeroNoErp } from '../../components/pedido-listagem/cartao-do-pedido';
import { aPagar } from '../../regras/a-pagar';
import type { PedidoDoCartao } from '../../repositories/pedido-temp.repository';

/** What narrows the order list. */
export interface RecorteDePedidos {
  /** Being typed. */
  textSearch: string;
  /** Held as a filter, so that a further search looks only at what it has left. */
  textoDoFiltro: string;
  /** Of `BuscaPedidoComponent`. */
  escolhas: Escolhas;
}

export const ORDENS: Readonly<Record<string, (a: PedidoDoCartao, b: PedidoDoCartao) => number>> = {
  'Mais recentes': (a, b) => carimboDoDia(b.dataPedido) - carimboDoDia(a.dataPedido),
  'Mais antigos': (a, b) => carimboDoDia(a.dataPedido) - carimboDoDia(b.dataPedido),
  'Maior valor': (a, b) => aPagar(b) - aPagar(a),
  Cliente: (a, b) => (a.clienteRazaoSocial ?? '').localeCompare(b.clienteRazaoSocial ?? '', 'pt-BR'),
};

export function recortaPedidos(
  pedidos: readonly PedidoDoCartao[],
  { textSearch, textoDoFiltro, escolhas }: RecorteDePedidos,
  situacaoDe: (pedido: PedidoDoCartao) => string,
): readonly PedidoDoCartao[] {
  const [situacao, ordem] = [escolhas['status']?.[0], escolhas['ordem']?.[0]];
  const visiveis = pedidos.filter((pedido) => {
    const { id, clienteId, clienteRazaoSocial, clienteCpfCnpj, retornoPedidoId } = pedido;
    const noErp = numeroNoErp(pedido);
    return (
      (!situacao || situacaoDe(pedido) === situacao) &&
      contemTexto(textoDoFiltro, id, clienteId, clienteRazaoSocial, clienteCpfCnpj, retornoPedidoId, noErp) &&
      contemTexto(textSearch, id, clienteId, clienteRazaoSocial, retornoPedidoId, noErp)
    );
  });
  return ordem ? visiveis.sort(ORDENS[ordem]) : visiveis;
}

/** A company that all orders share says nothing on a card, nor does a seller if he is the one at work. */
export function semRepetidos(pedidos: readonly PedidoDoCartao[], vendedorId: number): readonly PedidoDoCartao[] {
  const nomes = {
    ...(pedidos.every((pedido) => pedido.vendedorId === vendedorId) && { vendedorNome: null }),
    ...(pedidos.every(({ empresaId }) => empresaId === pedidos[0].empresaId) && { empresaDescricaoStr: null }),
  };
  return pedidos.map((pedido) => ({ ...pedido, ...nomes }));
}
