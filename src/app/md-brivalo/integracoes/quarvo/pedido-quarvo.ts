import { Component } from '@angular/core';
import type { PedidoTempModel } from '../../model/pedido.model';
import { DadosPedidoBase } from '../../pages/pedido/base/dados-pedido.base';
import { DadosPedidoComponent } from '../../pages/pedido/base/dados-pedido.component';
import type { ParteEscolhida } from '../../pages/pedido/base/detalhe-pedido.page';
import { TotaisPedidoComponent } from '../../pages/pedido/base/totais-pedido.component';
import { BonificacoesComVerbasPage, TotaisComVerbasPage } from '../../pages/pedido/blocos/paginas-com-verbas';
import { rotasDoPedido } from '../../pages/pedido/rotas-do-pedido';
import type { CampoDaNota } from '../../regras/notas';

@Component({ selector: 'app-dados-quarvo', imports: [DadosPedidoComponent], template: '<dados-pedido [p]="this" />' })
export class DadosQuarvoPage extends DadosPedidoBase {
  /** Some accounts give an order whose company no longer sells to the client the only one that does. */
  override async ngOnInit(): Promise<void> {
    await super.ngOnInit();
    const [unica, ...outras] = this.opcoes().unidades;
    const parte = this.partes().at(0);
    if (!this.flags.usaCondicaoTabelaPreco || !parte || !unica || outras.length) return;
    if (parte.empresaId !== unica.id && !this.pedidoUtil.comItens(parte)) await this.selecionaTabelaPreco(0, unica.id);
  }

  /** Each company and price table has the terms at conditions of its own, and perhaps not all of them. */
  protected override async salvarPartes(
    partes: readonly ParteEscolhida[],
    mudancas?: Partial<PedidoTempModel>,
  ): Promise<void> {
    await super.salvarPartes(partes, mudancas);
    if (this.cliente() && this.pedidoTemp()?.codigoPrazo && !this.prazo())
      await this.salvarPedidoTemp({ codigoPrazo: 0 });
  }
}

@Component({
  selector: 'app-totais-quarvo',
  imports: [TotaisPedidoComponent],
  template: '<totais-pedido [p]="this" />',
})
export class TotaisQuarvoPage extends TotaisComVerbasPage {
  /** Only the client's own order number is short. */
  protected override limiteDaNota(campo: CampoDaNota, curtas: boolean): number | undefined {
    return super.limiteDaNota(campo, curtas && campo === 'numPedCli');
  }
}

export default rotasDoPedido({
  dados: DadosQuarvoPage,
  bonificacoes: BonificacoesComVerbasPage,
  totais: TotaisQuarvoPage,
});
