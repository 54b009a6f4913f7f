/*
 * Reads the exchange lines of an order together with the list of reasons, and joins the two in
 * memory into a map from product id to the text of its reason.
 */
import { inject, Service } from '@angular/core';
import { RepositorioItens } from './repositorio-itens';
import { MotivoTrocaRepository } from './repositorios-simples';

@Service()
export class ItemTrocaPedidoTempRepository extends RepositorioItens<'item_troca_pedido_temp'> {
  private readonly motivoTrocaRepository = inject(MotivoTrocaRepository);

  constructor() {
    super('item_troca_pedido_temp');
  }

  /** Why each product of an order is exchanged. */
  async findMotivos(pedidoTempId: number): Promise<ReadonlyMap<number, string>> {
    const [linhas, motivos] = await Promise.all([
      this.findAllBy({ pedidoTempId }),
      this.motivoTrocaRepository.findAllBySeExiste({}),
    ]);
    return new Map(
      linhas.map(({ produtoId, codigoMotivoTroca }) => {
        const motivo = motivos.find(({ codigo }) => codigo === codigoMotivoTroca);
        // A code without a matching reason, or whose description is null, stands for itself.
        // Should two lines name the same product, the later one wins.
        return [produtoId, motivo?.descricao ?? codigoMotivoTroca];
      }),
    );
  }
}
