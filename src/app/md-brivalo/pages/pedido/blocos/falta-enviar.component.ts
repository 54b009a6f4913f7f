import { Component, inject, resource } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { html } from '../../../../public/lib/zumel/html';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { EnvioDePedidos } from '../../../envio/envio-de-pedidos';
import { NOMES_DOS_SUBPEDIDOS } from '../../../envio/textos-do-envio';
import { EnumStatusPedido } from '../../../model/pedido.model';
import { type Subpedido, SubpedidosRepository } from '../../../repositories/subpedidos.repository';
import { PedidoUtil } from '../../../util/pedido.util';

/** What the open order owes the server, which has the order itself. The server may refuse it for good: it can be given up. */
@Component({
  selector: 'falta-enviar',
  template: `
    @for (devido of devidos.value(); track devido.tipoEnvio + devido.chave) {
      <div role="status">
        <span
          >Não enviado: <b>{{ nome(devido) }}</b></span
        >
        <ion-button fill="clear" color="danger" [disabled]="touchExcluir.ocupado()" (click)="touchExcluir(devido)">
          Excluir
        </ion-button>
      </div>
    }
  `,
  styles: `
    div {
      display: flex;
      align-items: center;
      justify-content: space-between;
      padding-inline-start: var(--margem);
      background: #fbe0e0;
    }

    ion-button {
      min-height: 44px;
      margin: 0;
    }
  `,
  imports: [IonButton],
})
export class FaltaEnviarComponent {
  private readonly envioDePedidos = inject(EnvioDePedidos);
  private readonly messageService = inject(MessageService);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly subpedidosRepository = inject(SubpedidosRepository);

  /** Read again whenever the order is. */
  protected readonly devidos = resource({
    params: () => this.pedidoUtil.pedidoTemp(),
    loader: async ({ params: { id, statusPedido } }) =>
      statusPedido === EnumStatusPedido.ENVIADO ? this.subpedidosRepository.porEnviar(id) : [],
    defaultValue: [],
  });

  protected readonly touchExcluir = toque('excluir o que falta enviar!', async (devido: Subpedido) => {
    const nome = this.nome(devido);
    const texto = html`O pedido já foi enviado, mas falta: <b>${nome}</b>. Vai com o próximo envio, se o servidor
      aceitar.<br /><br /><b>Deseja excluir do pedido?</b>`;
    if (!(await this.messageService.alertaComRetorno('deleteItem', texto, 'Excluir'))) return;
    if (!(await this.envioDePedidos.desiste(devido))) {
      const aviso = html`Já tinha chegado ao servidor e não foi excluído: <b>${nome}</b>.`;
      await this.messageService.alertaComOk('atencao', aviso);
    }
    await this.pedidoUtil.atualizarCabecalhoPedidoTemp();
  });

  /** An order may have several kits and combos, each with a code. */
  protected nome({ tipoEnvio, chave }: Subpedido): string {
    const nome = NOMES_DOS_SUBPEDIDOS[tipoEnvio];
    return tipoEnvio === 'KIT' || tipoEnvio === 'COMBO' ? `${nome} ${chave}` : nome;
  }
}
