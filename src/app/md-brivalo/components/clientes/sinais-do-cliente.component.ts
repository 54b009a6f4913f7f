/*
 * Draws small warning buttons for one client, and a tap on one opens the details behind it. Which
 * buttons show depends only on the two inputs, so a long list costs no reading for them. The
 * blocked and the overdue signs exclude each other, while the other two stand on their own. The
 * details of documents and industries are read at the tap, for the client then shown.
 */
import { Component, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { banOutline, cashOutline, documentTextOutline, ribbonOutline } from 'ionicons/icons';
import { html } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { type ClienteDaLista, ClienteRepository } from '../../repositories/cliente.repository';
import { ChecagensDoCliente } from '../../util/checagens-do-cliente';
import { ClienteUtil } from '../../util/cliente.util';

// The icons in the template are looked up by these names, in their hyphenated form.
addIcons({ banOutline, cashOutline, documentTextOutline, ribbonOutline });

/** What the seller must know about a client before he sells, each with its explanation behind a tap. */
@Component({
  selector: 'app-sinais-do-cliente',
  imports: [IonIcon],
  template: `
    @if (comAlvaraVencido()) {
      <button type="button" class="perigo" aria-label="Documentos vencidos" (click)="touchOpenAlvaraVencidoCliente()">
        <ion-icon name="document-text-outline" aria-hidden="true" />
      </button>
    }
    @if (cliente().statusAtivo === 1) {
      <button type="button" class="perigo" aria-label="Cliente bloqueado" (click)="touchOpenInfoCliente()">
        <ion-icon name="ban-outline" aria-hidden="true" />
      </button>
    } @else if (cliente().quantidade) {
      <button type="button" class="aviso" aria-label="Títulos vencidos" (click)="touchOpenInfoCliente()">
        <ion-icon name="cash-outline" aria-hidden="true" />
      </button>
    }
    @if (cliente().clienteFoco) {
      <button type="button" aria-label="Indústrias foco" (click)="touchClienteFoco()">
        <ion-icon name="ribbon-outline" aria-hidden="true" />
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
    }

    button {
      display: grid;
      place-items: center;
      width: 44px;
      height: 44px;
      color: var(--azulprofundo);
      font-size: 24px;
    }

    .perigo {
      color: var(--ion-color-danger);
    }

    .aviso {
      color: var(--laranjaintenso);
    }
  `,
})
export class SinaisDoClienteComponent {
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly checagensDoCliente = inject(ChecagensDoCliente);
  private readonly clienteUtil = inject(ClienteUtil);
  private readonly messageService = inject(MessageService);

  readonly cliente = input.required<ClienteDaLista>();
  /**
   * Comes from outside because the list reads the expired documents of all clients at once, not
   * row by row.
   */
  readonly comAlvaraVencido = input(false);

  /**
   * Serves both the blocked and the overdue sign. A blocked client with a `quantidade` of 3 shows
   * only the first, so the number goes along for the explanation to have both.
   */
  protected touchOpenInfoCliente(): void {
    const { statusAtivo, quantidade } = this.cliente();
    this.clienteUtil.openInfoCliente(statusAtivo, quantidade);
  }

  /**
   * The sign may be older than the data: when the fresh reading finds nothing expired, no window
   * opens.
   */
  protected readonly touchOpenAlvaraVencidoCliente = toque('buscar os documentos do cliente!', async () => {
    const vencidos = await this.checagensDoCliente.getAlvarasVencidos(this.cliente().id);
    if (vencidos.length) await this.clienteUtil.openAlvaraVencidoCliente(vencidos);
  });

  /**
   * Nothing is asked when the client has no such rows. Otherwise each name becomes its own bold
   * piece with a line break, and the pieces are then joined into one text by the same `html` tag.
   */
  protected readonly touchClienteFoco = toque('buscar as indústrias do cliente!', async () => {
    const industrias = await this.clienteRepository.findAllDoCliente('cliente_foco', this.cliente().id);
    if (!industrias.length) return;
    const nomes = industrias.map(({ nomeTipoParceiro }) => html`<b>${nomeTipoParceiro}</b><br />`);
    await this.messageService.pergunta({
      imagem: 'fabricante',
      subHeader: 'Indústrias não atendidas',
      texto: html`${nomes}`,
      botoes: ['Ok'],
    });
  });
}
