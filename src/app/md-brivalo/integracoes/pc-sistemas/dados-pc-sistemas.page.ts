import { Component, inject } from '@angular/core';
import { DadosPedidoBase } from '../../pages/pedido/base/dados-pedido.base';
import { DadosPedidoComponent } from '../../pages/pedido/base/dados-pedido.component';
import { SEM_PRAZO } from '../../pages/pedido/base/dados-opcoes';
import type { ParteEscolhida } from '../../pages/pedido/base/detalhe-pedido.base';
import { InformacaoDeCreditoComponent } from '../../pages/pedido/blocos/informacao-de-credito.component';
import { PrazoEticoComponent } from '../../pages/pedido/blocos/prazo-etico.component';
import { CondicoesPcSistemas } from './condicoes-pc-sistemas';

@Component({
  selector: 'app-dados-pc-sistemas',
  imports: [DadosPedidoComponent],
  template: '<dados-pedido [p]="this" />',
})
export class DadosPcSistemasPage extends DadosPedidoBase {
  protected override readonly condicoes = inject(CondicoesPcSistemas);
  override readonly blocos = [PrazoEticoComponent, InformacaoDeCreditoComponent];

  /** Where the term sets the prices, that of the first company is the header's. */
  protected override async escolherPrazo(codigoPrazo: number): Promise<void> {
    await super.escolherPrazo(codigoPrazo);
    await this.seguePrazo(this.flags.utilizaPercentualDescontoPrazo ? SEM_PRAZO : {});
  }

  /** The operation types may be others now. */
  private async seguePrazo(daPrimeira: ParteEscolhida): Promise<void> {
    const [primeira, ...outras] = await this.abrePartes(this.partes());
    await this.salvarPartes([{ ...primeira, ...daPrimeira }, ...outras]);
  }
}
