import { inject, Service } from '@angular/core';
import { ConfiguracaoZeltUtil } from '../../util/configuracao-zelt.util';
import type { ItemPedidoTempModel } from '../../model/pedido.model';
import { grupoBarrado } from '../../regras/desconto';
import { ClienteGrupoClienteRepository } from '../../repositories/cliente-grupo-cliente.repository';
import { ClienteRepository } from '../../repositories/cliente.repository';
import { ItemPedidoTempRepository } from '../../repositories/item-pedido-temp.repository';
import { ClienteVendaRessarcimentoRepository } from '../../repositories/repositorios-simples';
import { PedidoUtil } from '../../util/pedido.util';
import { VerbaUtil } from '../../util/verba.util';
import type { VendaDoProduto } from './dados-da-negociacao';

/** Reads the order for a product that is about to be negotiated. */
@Service()
export class LeVenda {
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly verbaUtil = inject(VerbaUtil);
  private readonly configuracaoZeltUtil = inject(ConfiguracaoZeltUtil);
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly grupoRepository = inject(ClienteGrupoClienteRepository);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly ressarcimentoRepository = inject(ClienteVendaRessarcimentoRepository);

  async le(
    paraBonificacao: boolean,
    itemSalvo: (pedidoTempId: number) => Promise<ItemPedidoTempModel | undefined>,
  ): Promise<VendaDoProduto> {
    const pedido = this.pedidoUtil.pedidoTemp();
    if (!pedido?.id) throw new Error('O pedido ainda não foi gravado.');
    const { clienteId, empresaId, vendedorId } = pedido;
    const [cliente, itemPedidoTemp, linhasDoPedido, verbas, barrado, ressarcimentos] = await Promise.all([
      this.clienteRepository.findOne(clienteId),
      itemSalvo(pedido.id),
      this.itemPedidoTempRepository.findAllComCusto(pedido.id),
      this.verbaUtil.carregarVerbas(vendedorId),
      this.grupoBarrado(clienteId),
      this.ressarcimentoRepository.findAllBySeExiste({ clienteId, empresaId }),
    ]);
    return {
      pedido,
      partes: this.pedidoUtil.pedidosTempMultiempresa(),
      cliente,
      paraBonificacao,
      itemPedidoTemp: itemPedidoTemp ?? null,
      linhasDoPedido,
      verbas,
      grupoBarrado: barrado,
      temVendaRessarcimento: ressarcimentos.length > 0,
    };
  }

  private async grupoBarrado(clienteId: number): Promise<boolean> {
    const barrados = await this.configuracaoZeltUtil.buscar('GRUPOS_SEM_RENTABI');
    if (!barrados) return false;
    const grupo = await this.grupoRepository.findOneByClienteId(clienteId);
    return grupoBarrado(barrados, grupo?.grupoClienteId);
  }
}
