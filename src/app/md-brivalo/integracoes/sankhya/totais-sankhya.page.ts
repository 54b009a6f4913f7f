import { Component, signal } from '@angular/core';
import { TotaisComVerbasPage } from '../../pages/pedido/blocos/paginas-com-verbas';
import { TotaisPedidoComponent } from '../../pages/pedido/base/totais-pedido.component';
import { VencimentosDoPrazoComponent } from './vencimentos-do-prazo.component';

@Component({
  selector: 'app-totais-sankhya',
  imports: [TotaisPedidoComponent],
  template: '<totais-pedido [p]="this" />',
})
export class TotaisSankhyaPage extends TotaisComVerbasPage {
  override readonly blocos = [VencimentosDoPrazoComponent];
  override readonly pedeNumeroDoCliente = signal(true);
}
