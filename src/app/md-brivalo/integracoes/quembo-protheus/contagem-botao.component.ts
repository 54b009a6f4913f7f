/*
 * Puts a button on the order that opens the stock count of its client in a window, and renders
 * nothing as long as the order has no client.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { addIcons } from 'ionicons';
import { cubeOutline } from 'ionicons/icons';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { toque } from '../../../public/lib/zumel/toque';
import { IconeComponent } from '../../../public/lista/icone.component';
import { ContagemEstoqueClienteComponent } from '../../components/contagem-estoque-cliente/contagem-estoque-cliente.component';
import { DadosPedidoBase } from '../../pages/pedido/base/dados-pedido.base';

// The template passes the icon on by name, so it has to be registered before it can be drawn.
addIcons({ cubeOutline });

/** What was counted on the shelves of the order's client. */
@Component({
  selector: 'contagem-botao',
  template: `
    @if (dados.cliente(); as cliente) {
      <ion-button aria-label="Contagem Estoque" (click)="openContagemEstoque(cliente.id)">
        <app-icone icone="cube-outline" nome="Contagem" />
      </ion-button>
    }
  `,
  imports: [IconeComponent, IonButton],
})
export class ContagemBotaoComponent {
  private readonly janelaService = inject(JanelaService);
  protected readonly dados = inject(DadosPedidoBase);

  protected readonly openContagemEstoque = toque('abrir a contagem de estoque!', (clienteId: number) =>
    this.janelaService.abreJanela(ContagemEstoqueClienteComponent, { clienteId }),
  );
}
