/*
 * Shows the signature kept for the open order and lets the client draw or replace it until the
 * order is sent. The stored row is read by order id, and imagem decides whether it still counts
 * for the present total. Signing opens a window, stores the picture together with the total, and
 * reads the row again.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, resource } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { AssinaturaComponent } from './assinatura.component';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { toque } from '../../../public/lib/zumel/toque';
import { reais } from '../../../public/util/reais';
import { TotaisPedidoBase } from '../../pages/pedido/base/totais-pedido.base';
import { valeAssinatura } from './vale-assinatura';
import { AssinaturaDigitalPedidoTempRepository } from './repositories/assinatura-digital-pedido-temp.repository';

/** The client may sign his order; the signature leaves with it. */
@Component({
  selector: 'assinatura-do-pedido',
  template: `
    <section class="cartao">
      <h2>Assinatura do cliente</h2>
      @if (imagem(); as imagem) {
        <img [src]="imagem" alt="Assinatura do cliente" />
      } @else if (gravada.value()?.valorAssinado; as valor) {
        <p>O cliente assinou {{ valor | currency }}. Com outro total, ele assina de novo.</p>
      }
      @if (!p.enviado()) {
        <ion-button class="secundario" fill="outline" expand="block" (click)="touchAssinar()">
          {{ imagem() ? 'Mudar a assinatura' : 'Assinar' }}
        </ion-button>
      } @else if (!imagem()) {
        <p>O pedido foi enviado sem assinatura.</p>
      }
    </section>
  `,
  styles: `
    img {
      display: block;
      max-height: 160px;
      margin: 0 auto 12px;
    }
  `,
  imports: [CurrencyPipe, IonButton],
})
export class AssinaturaDoPedidoComponent {
  private readonly janelaService = inject(JanelaService);
  private readonly assinaturaRepository = inject(AssinaturaDigitalPedidoTempRepository);
  protected readonly p = inject(TotaisPedidoBase);

  protected readonly gravada = resource({
    // While no order is open this is undefined, and the loader does not run.
    params: () => this.p.pedidoTemp()?.id,
    loader: ({ params: pedidoTempId }) => this.assinaturaRepository.doPedido(pedidoTempId),
  });
  /** Empty while the client has signed nothing, or another total. */
  protected readonly imagem = computed(() => {
    // Reading value() of a resource that failed would throw, hence the check with hasValue()
    // first.
    const assinatura = this.gravada.hasValue() ? this.gravada.value() : undefined;
    // Once the order is sent its signature is shown whatever the total; before that it has to
    // match the amount to pay.
    const vale = assinatura && (this.p.enviado() || valeAssinatura(assinatura, this.p.pedidoUtil.aPagar()));
    return vale ? assinatura.imagem : '';
  });

  protected readonly touchAssinar = toque('gravar a assinatura!', async () => {
    const pedido = this.p.pedidoTemp();
    if (!pedido) return;
    // Read before the window opens, so that the amount stored is the very one the client saw in
    // the text.
    const valor = this.p.pedidoUtil.aPagar();
    const texto = `${this.p.pedidoUtil.cliente()?.razaoSocial} · Pedido de ${reais(valor)}`;
    const imagem = await this.janelaService.abreJanela(AssinaturaComponent, { texto, gravada: this.imagem() });
    // Undefined means that the window gave no result, and nothing is stored. An empty string is a
    // signature wiped out, and goes on to be stored.
    if (imagem === undefined) return;
    await this.assinaturaRepository.troca(pedido.id, imagem, valor);
    // The order id has not changed, so the resource would not read again by itself.
    this.gravada.reload();
  });
}
