import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import type { TipoPedidoModel } from '../model/pedido.model';

/** Names and codes go in pairs; a type without a name is not offered. */
export function tiposDePedido({
  nomeTipoPedido,
  codTipoPedido,
}: Pick<FlagsDaConta, 'nomeTipoPedido' | 'codTipoPedido'>): TipoPedidoModel[] {
  const nomes = nomeTipoPedido.split(':');
  const codigos = codTipoPedido.split(':');
  if (nomes.length !== codigos.length) return [];
  return nomes.flatMap((nome, i) => (nome ? { nome, cod: parseInt(codigos[i], 10) } : []));
}
