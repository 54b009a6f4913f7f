/*
 * Lists what is still missing from an order that has already been sent, and lets the seller drop a
 * piece that has not gone out. A resource reads the missing stock locations and suborders together
 * with the kits, whose descriptions serve to name them. Deleting asks first, gives the piece up
 * through EnvioDeSubpedidos, then refreshes the order header and reads the list anew.
 */
import { Component, computed, inject, resource } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { html } from '../../../../public/lib/zumel/html';
import { LoaderService } from '../../../../public/lib/zumel/loader.service';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { EnvioDePedidos } from '../../../envio/envio-de-pedidos';
import { EnvioDeSubpedidos } from '../../../envio/envio-de-subpedidos';
import { NOMES_DOS_SUBPEDIDOS } from '../../../envio/textos-do-envio';
import { EnumStatusPedido } from '../../../model/pedido.model';
import { CondKitRepository } from '../../../repositories/repositorios-simples';
import type { Subpedido } from '../../../repositories/subpedidos.repository';
import { PedidoUtil } from '../../../util/pedido.util';

/**
 * What the server lacks of the open order, though it has the order itself. What it refuses for good can be given up; a
 * stock location that it has left out can only be ordered anew.
 */
@Component({
  selector: 'falta-enviar',
  template: `
    @for (local of falta().locais; track $index) {
      <div role="status">
        <span
          >Não aceito: <b>{{ local.nomeLocal }}</b>. Para pedir de novo, clone o pedido só com os itens dele.</span
        >
      </div>
    }
    @for (devido of falta().subpedidos; track devido.tipoEnvio + devido.chave) {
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
      min-height: 44px;
      padding-inline-start: var(--margem);
      background: #fbe0e0;
    }

    span {
      padding: 4px var(--margem) 4px 0;
    }

    ion-button {
      flex: none;
      min-height: 44px;
      margin: 0;
    }
  `,
  imports: [IonButton],
})
export class FaltaEnviarComponent {
  private readonly envioDePedidos = inject(EnvioDePedidos);
  private readonly envioDeSubpedidos = inject(EnvioDeSubpedidos);
  private readonly loaderService = inject(LoaderService);
  private readonly messageService = inject(MessageService);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly condKitRepository = inject(CondKitRepository);

  private readonly leitura = resource({
    // Undefined keeps the resource idle, so nothing is read until the order's status is ENVIADO.
    // The signal is tracked here, so the read starts by itself once the status changes.
    params: () => {
      const pedido = this.pedidoUtil.pedidoTemp();
      return pedido?.statusPedido === EnumStatusPedido.ENVIADO ? pedido.id : undefined;
    },
    loader: async ({ params }) => {
      // The two reads run side by side, and if one fails the whole read fails with it.
      const [falta, kits] = await Promise.all([
        this.envioDePedidos.faltaDoEnviado(params),
        this.condKitRepository.findAllBySeExiste({}),
      ]);
      return { ...falta, kits };
    },
  });
  /**
   * Reading the value of a failed resource throws, hence the check. The empty lists stand in
   * during the first load and after a failure, so the template and nome() can go through them
   * regardless.
   */
  protected readonly falta = computed(() =>
    this.leitura.hasValue() ? this.leitura.value() : { locais: [], subpedidos: [], kits: [] },
  );

  /**
   * The template disables the delete buttons while this reports ocupado, so a second deletion
   * cannot be started from them meanwhile.
   */
  protected readonly touchExcluir = toque('excluir o que falta enviar!', async (devido: Subpedido) => {
    // Taken once before the question, so that both messages name the piece alike even if the lists
    // change while the seller decides.
    const nome = this.nome(devido);
    const texto = html`O pedido já foi enviado, mas falta: <b>${nome}</b>. Vai com o próximo envio, se o servidor
      aceitar.<br /><br /><b>Deseja excluir do pedido?</b>`;
    if (!(await this.messageService.alertaComRetorno('deleteItem', texto, 'Excluir'))) return;
    // A send may be under way.
    const excluiu = await this.loaderService.durante(() => this.envioDeSubpedidos.desiste(devido));
    // False means that the piece had reached the server before it could be given up. The seller is
    // told so, and the refresh below still runs, as the list on screen is out of date in that case
    // too.
    if (!excluiu) {
      const aviso = html`Já tinha chegado ao servidor e não foi excluído: <b>${nome}</b>.`;
      await this.messageService.alertaComOk('atencao', aviso);
    }
    await this.pedidoUtil.atualizarCabecalhoPedidoTemp();
    // The order keeps its id, so the refreshed header alone would not start the read again; it has
    // to be asked for.
    this.leitura.reload();
  });

  /** An order may have several kits and combos, each with a name, and what it gives or exchanges from each company. */
  protected nome({ tipoEnvio, chave }: Subpedido): string {
    const nome = NOMES_DOS_SUBPEDIDOS[tipoEnvio];
    if (tipoEnvio === 'SUPER_OFERTA') return nome;
    if (tipoEnvio === 'KIT') {
      // The key of a kit is its cod_cond. A kit that is not found, or whose description is empty,
      // is named by its kind and key instead.
      return this.falta().kits.find(({ cod_cond }) => cod_cond === chave)?.descricao || `${nome} ${chave}`;
    }
    if (tipoEnvio === 'COMBO') {
      const combo = this.pedidoUtil.combos()?.combos.find(({ codigoCombo }) => codigoCombo === chave);
      return `${nome} ${combo?.descricao ?? chave}`;
    }
    // For the remaining kinds the key is a company id held as text, hence the conversion. The
    // company is named just when the order has more than one part; with a single part, or an id
    // that matches no part, the bare kind is enough.
    const partes = this.pedidoUtil.pedidosTempMultiempresa();
    const empresa = partes.length > 1 && partes.find(({ empresaId }) => empresaId === Number(chave));
    return empresa ? `${nome} de ${empresa.empresaDescricaoStr}` : nome;
  }
}
