import { Component, inject } from '@angular/core';
import type { PedidoTempModel } from '../../model/pedido.model';
import { DadosPedidoBase } from '../../pages/pedido/base/dados-pedido.base';
import { DadosPedidoComponent } from '../../pages/pedido/base/dados-pedido.component';
import type { ParteEscolhida } from '../../pages/pedido/base/detalhe-pedido.base';
import { PromocaoDoPedidoComponent } from '../../pages/pedido/blocos/promocao-do-pedido.component';
import { rotasDoPedido } from '../../pages/pedido/rotas-do-pedido';
import { PromocaoRepository } from '../../repositories/promocao.repository';
import { PromocoesPireth } from './promocoes-pireth';

@Component({ selector: 'app-dados-pireth', imports: [DadosPedidoComponent], template: '<dados-pedido [p]="this" />' })
export class DadosPirethPage extends DadosPedidoBase {
  private readonly promocaoRepository = inject(PromocaoRepository);
  private readonly promocoesPireth = inject(PromocoesPireth);

  override readonly blocos = [PromocaoDoPedidoComponent];

  override async promocoesDoPedido(clienteId: number, { empresaId, tabelaPrecoId = 0 }: ParteEscolhida) {
    const restringe = await this.promocoesPireth.restringePromocao(tabelaPrecoId);
    return this.promocaoRepository.findAllByPromocoesDisponiveisPedidoPireth(clienteId, restringe, empresaId);
  }

  /** Another price table may end the order's promotion. */
  protected override async salvarPartes(
    partes: readonly ParteEscolhida[],
    mudancas?: Partial<PedidoTempModel>,
  ): Promise<void> {
    await super.salvarPartes(partes, mudancas);
    const { clienteId, promocaoId } = this.pedidoTemp() ?? {};
    if (!clienteId || !promocaoId) return;
    const promocoes = await this.promocoesDoPedido(clienteId, partes[0]);
    if (!promocoes.some(({ id }) => id === promocaoId)) await this.escolherPromocao(undefined);
  }
}

export default rotasDoPedido({ dados: DadosPirethPage });
