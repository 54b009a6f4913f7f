/*
 * Takes a reason for a visit that did not happen and writes it, with a position, to the visit
 * through the account's agenda source. The reason form writes into the motivo signal, and the
 * cancel button stays disabled until that holds a justificativa_id. The position comes from
 * buscaPosicao, run by the GPS button or, if none is held yet, by the cancelling itself. Without a
 * position nothing is written and the window stays open.
 */
import { Component, inject, input, linkedSignal, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { type PosicaoVendedorClienteModel, TrackServiceMap } from '../../../public/aparelho/posicao/track-service-map';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../public/lib/zumel/html';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { LoaderService } from '../../../public/lib/zumel/loader.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import {
  type MotivoDaVisita,
  MotivoDaVisitaComponent,
} from '../../components/motivo-da-visita/motivo-da-visita.component';
import { AgendaDaConta } from '../../fonte/agenda-da-conta';
import { type AgendaDto, EnumStatusAgendamento } from '../../model/agenda.model';

/** Cancels a visit for one of the account's reasons. Where the seller is when he does is recorded with it. */
@Component({
  selector: 'app-agenda-cancelar',
  template: `
    <app-cabecalho titulo="Cancelar visita" pergunta (fecha)="touchVoltar()" />
    <ion-content>
      <div class="coluna">
        <b>{{ agendaDto().clienteId }} - {{ agendaDto().clienteRazaoSocial }}</b>
        <app-motivo-da-visita [limite]="{ aviso: 101, maximo: 100 }" [(motivo)]="motivo" />
        <p class="secundario-texto" aria-live="polite">{{ posicao()?.informacao }}</p>
      </div>
    </ion-content>
    <ion-footer class="acoes">
      <div class="botoes">
        <ion-button class="secundario" fill="outline" [disabled]="touchGps.ocupado()" (click)="touchGps()"
          >GPS</ion-button
        >
        <ion-button
          class="principal"
          [disabled]="!motivo().justificativa_id || touchCancelar.ocupado()"
          (click)="touchCancelar()"
          >Cancelar a visita</ion-button
        >
      </div>
    </ion-footer>
  `,
  imports: [CabecalhoComponent, IonButton, IonContent, IonFooter, MotivoDaVisitaComponent],
})
export class AgendaCancelarPage {
  private readonly agendaDaConta = inject(AgendaDaConta);
  private readonly loaderService = inject(LoaderService);
  private readonly messageService = inject(MessageService);
  private readonly trackServiceMap = inject(TrackServiceMap);
  readonly janela = inject<Janela>(Janela);

  private readonly doMotivo = viewChild.required(MotivoDaVisitaComponent);
  readonly agendaDto = input.required<AgendaDto>();
  /** That of a visit cancelled before is there to be corrected. */
  protected readonly motivo = linkedSignal<MotivoDaVisita>(() => {
    // A visit already in NAO_VISITA brings back its stored reason, with null read as 0 or an empty
    // text. Any other status starts at 0, which the template takes as no reason chosen. A new
    // agendaDto computes this again and drops what was typed.
    const { emStatusAgendamento, justificativa_id, obsCancelamento } = this.agendaDto();
    return emStatusAgendamento === EnumStatusAgendamento.NAO_VISITA
      ? { justificativa_id: justificativa_id ?? 0, obsCancelamento: obsCancelamento ?? '' }
      : { justificativa_id: 0, obsCancelamento: '' };
  });

  protected readonly posicao = signal<PosicaoVendedorClienteModel | undefined>(undefined);

  protected readonly touchVoltar = toque('sair da tela!', async () => {
    if (await this.doMotivo().podeSair()) await this.janela.fecha();
  });

  protected readonly touchGps = toque('buscar a sua posição!', () => this.buscaPosicao());

  protected readonly touchCancelar = toque('cancelar a visita!', async () => {
    // A position found earlier with the GPS button is used again, so the seller does not wait
    // twice. When the search fails, buscaPosicao has already shown the alert, so a plain return is
    // enough here.
    const posicao = this.posicao() ?? (await this.buscaPosicao());
    if (!posicao) return;
    // The spread comes first so that the status and the position are set over the reason's fields.
    // Number turns estaNoLocal into 1 for true and 0 for false.
    await this.agendaDaConta.fonte.muda(this.agendaDto(), {
      ...this.motivo(),
      emStatusAgendamento: EnumStatusAgendamento.NAO_VISITA,
      latitude: posicao.latitudeUsuario ?? 0,
      longitude: posicao.longitudeUsuario ?? 0,
      visitaNoLocal: Number(posicao.estaNoLocal),
    });
    // Reached after the write has succeeded: if muda rejects, the window stays open with the
    // reason still in it.
    await this.janela.fecha();
  });

  private async buscaPosicao(): Promise<PosicaoVendedorClienteModel | undefined> {
    const posicao = await this.loaderService.durante(async () => {
      // The client's point is read first because registraPosicao takes it together with the new
      // measurement. Both steps run under the same loader.
      const cliente = await this.agendaDaConta.fonte.pontoDoCliente(this.agendaDto().clienteId);
      return this.trackServiceMap.registraPosicao({ cliente, medida: { nova: true } });
    });
    // Set even when undefined: a failed search clears an older position, and the next cancelling
    // has to search again.
    this.posicao.set(posicao);
    if (!posicao) {
      const texto = html`<b>A visita não foi cancelada: faltou a sua posição.</b> <br /><br />
        ${this.trackServiceMap.falha?.message}`;
      await this.messageService.alertaComOk('atencao', texto);
    }
    return posicao;
  }
}
