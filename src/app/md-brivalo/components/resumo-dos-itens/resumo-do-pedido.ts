/*
 * Reads the company parts of an order, then asks for the item summary of each part at the same
 * time and joins the results into one flat list. An order without parts gives an empty list.
 */
import { inject, Service } from '@angular/core';
import { ItemPedidoTempRepository } from '../../repositories/item-pedido-temp.repository';
import { PedidoTempMultiempresaRepository } from '../../repositories/pedido-temp-multiempresa.repository';
import type { Agrupamento } from '../../repositories/resumo-de-itens';
import type { GrupoDeItens } from './resumo-dos-itens';

/** What the lines of an order of this device add up to, company by company. */
@Service()
export class ResumoDoPedido {
  private readonly itemRepository = inject(ItemPedidoTempRepository);
  private readonly parteRepository = inject(PedidoTempMultiempresaRepository);

  async le(pedidoTempId: number, agrupamento: Agrupamento): Promise<GrupoDeItens[]> {
    const partes = await this.parteRepository.findAllByPedido(pedidoTempId);
    const grupos = partes.map(async ({ empresaId, empresaDescricaoStr }) => {
      const daParte = await this.itemRepository.findAllResumoItensPoliticasFornecedor(
        empresaId,
        agrupamento,
        pedidoTempId,
      );
      // The company is named only when there are several to tell apart.
      return partes.length > 1 ? daParte.map((grupo) => ({ ...grupo, empresa: empresaDescricaoStr })) : daParte;
    });
    // Groups keep the order of the parts, whichever query ends first; one failure rejects the
    // whole.
    return (await Promise.all(grupos)).flat();
  }
}
