import { Component } from '@angular/core';
import type { PedidoTempMultiEmpresaModel, PrazoModel } from '../../model/pedido.model';
import { ItensPedidoBase } from '../../pages/pedido/base/itens-pedido.base';
import { ItensPedidoComponent } from '../../pages/pedido/base/itens-pedido.component';
import { TotaisPedidoBase } from '../../pages/pedido/base/totais-pedido.base';
import { TotaisPedidoComponent } from '../../pages/pedido/base/totais-pedido.component';
import { rotasDoPedido } from '../../pages/pedido/rotas-do-pedido';
import { TransporteComponent } from './transporte.component';

@Component({ selector: 'app-itens-ivra', imports: [ItensPedidoComponent], template: '<itens-pedido [p]="this" />' })
export class ItensIvraPage extends ItensPedidoBase {
  override readonly podeExcluir = false;
  override readonly podeAtualizarEstoque = false;
}

@Component({ selector: 'app-totais-ivra', imports: [TotaisPedidoComponent], template: '<totais-pedido [p]="this" />' })
export class TotaisIvraPage extends TotaisPedidoBase {
  override readonly blocos = [TransporteComponent];

  /** Those of the part's operation type that its value reaches. */
  protected override prazosDaParte(parte: PedidoTempMultiEmpresaModel): Promise<PrazoModel[]> {
    const { empresaId, tabelaPrecoId, valorTotal: valorTotalPedido, tipoOperacaoIdStr: codigoTipoOperacao } = parte;
    return this.prazoRepository.getPrazosPedidoGeneric({
      empresaId,
      tabelaPrecoId,
      valorTotalPedido,
      codigoTipoOperacao,
    });
  }
}

export default rotasDoPedido({ itens: ItensIvraPage, totais: TotaisIvraPage });
