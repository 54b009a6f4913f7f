import { Component, inject } from '@angular/core';
import { DadosPedidoBase } from '../../pages/pedido/base/dados-pedido.base';
import { DadosPedidoComponent } from '../../pages/pedido/base/dados-pedido.component';
import type { ParteEscolhida } from '../../pages/pedido/base/detalhe-pedido.page';
import { PromocaoDoPedidoComponent } from '../../pages/pedido/blocos/promocao-do-pedido.component';
import { rotasDoPedido } from '../../pages/pedido/rotas-do-pedido';
import { PromocaoRepository } from '../../repositories/promocao.repository';

@Component({ selector: 'app-dados-sap', imports: [DadosPedidoComponent], template: '<dados-pedido [p]="this" />' })
export class DadosSapPage extends DadosPedidoBase {
  private readonly promocaoRepository = inject(PromocaoRepository);

  override readonly blocos = [PromocaoDoPedidoComponent];

  override promocoesDoPedido(clienteId: number, { empresaId }: ParteEscolhida) {
    return this.promocaoRepository.findAllByClienteAndNotInKit(clienteId, empresaId);
  }
}

export default rotasDoPedido({ dados: DadosSapPage });
