/*
 * Gathers into one object what an order contributes to the negotiation of its products.
 * doPedidoAberto takes the open order and its parts from PedidoUtil and passes them to le, which
 * can also be given an order directly. The result is a snapshot: a line that goes into the order
 * later is not in linhasDoPedido until the order is read again.
 */
import { inject, Service } from '@angular/core';
import type { PedidoTempModel, PedidoTempMultiEmpresaModel } from '../../model/pedido.model';
import { grupoBarrado } from '../../regras/desconto';
import { ClienteGrupoClienteRepository } from '../../repositories/cliente-grupo-cliente.repository';
import { ClienteRepository } from '../../repositories/cliente.repository';
import { ItemPedidoTempRepository } from '../../repositories/item-pedido-temp.repository';
import { ClienteVendaRessarcimentoRepository } from '../../repositories/repositorios-simples';
import { ConfiguracaoZeltUtil } from '../../util/configuracao-zelt.util';
import { PedidoUtil } from '../../util/pedido.util';
import { PrecosNoPrazo } from '../../util/precos-no-prazo';
import { VerbaUtil } from '../../util/verba.util';
import type { VendaDoPedido } from './dados-da-negociacao';

/** Reads what an order means for each of its products. */
@Service()
export class LeVenda {
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly verbaUtil = inject(VerbaUtil);
  private readonly precosNoPrazo = inject(PrecosNoPrazo);
  private readonly configuracaoZeltUtil = inject(ConfiguracaoZeltUtil);
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly grupoRepository = inject(ClienteGrupoClienteRepository);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly ressarcimentoRepository = inject(ClienteVendaRessarcimentoRepository);

  /** Of the open order, once the header writes under way are done. */
  doPedidoAberto(): Promise<VendaDoPedido> {
    return this.pedidoUtil.aposGravar(() => {
      // Order and parts are taken inside the callback, not before it, so that they show what the
      // awaited writes have left.
      const pedido = this.pedidoUtil.pedidoTemp();
      // The queries for the lines and the minimums go by this id, so nothing is read without one.
      if (!pedido?.id) throw new Error('O pedido ainda não foi gravado.');
      return this.le(pedido, this.pedidoUtil.pedidosTempMultiempresa());
    });
  }

  async le(pedido: PedidoTempModel, partes: readonly PedidoTempMultiEmpresaModel[]): Promise<VendaDoPedido> {
    const { clienteId, empresaId, vendedorId } = pedido;
    // No read needs the result of another, so they run together. The first failure rejects the
    // whole, and no half-filled object comes back. The names on the left must keep the order of
    // the calls.
    const [cliente, linhasDoPedido, minimos, verbas, barrado, ressarcimentos, noPrazo] = await Promise.all([
      this.clienteRepository.findOne(clienteId),
      this.itemPedidoTempRepository.findAllComCusto(pedido.id),
      this.itemPedidoTempRepository.getValorMinimoCondicao(pedido.id),
      this.verbaUtil.leVerbas(vendedorId),
      this.grupoBarrado(clienteId),
      this.ressarcimentoRepository.findAllBySeExiste({ clienteId, empresaId }),
      this.precosNoPrazo.noPrazo(pedido),
    ]);
    return {
      pedido,
      partes,
      cliente,
      linhasDoPedido,
      minimos,
      verbas,
      grupoBarrado: barrado,
      temVendaRessarcimento: ressarcimentos.length > 0,
      noPrazo,
    };
  }

  private async grupoBarrado(clienteId: number): Promise<boolean> {
    const barrados = await this.configuracaoZeltUtil.buscar('GRUPOS_SEM_RENTABI');
    // Without a configured value no client is barred, and the group is not even looked up.
    if (!barrados) return false;
    const grupo = await this.grupoRepository.findOneByClienteId(clienteId);
    // This is the imported rule, not the method of the same name. A client without a group reaches
    // it as undefined.
    return grupoBarrado(barrados, grupo?.grupoClienteId);
  }
}
