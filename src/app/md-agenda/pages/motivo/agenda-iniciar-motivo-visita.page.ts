/*
 * Closes a visit without an order by saving its status, reason and note, then going back to the
 * agenda. The inherited carregaODemais hook receives the visit and fills the form signals once;
 * the template edits them through two-way bindings, and touchFinalizar reads them back. The chosen
 * type decides whether a reason is required, and comMotivo carries that decision to the form, the
 * button and the saved data. Until the visit is finished, podeSair leaves the answer to the reason
 * component.
 */
import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { toque } from '../../../public/lib/zumel/toque';
import { FalhaComponent } from '../../../public/lista/falha.component';
import { type Escolhas, type SecaoDeFiltro, SecoesComponent } from '../../../public/lista/secoes.component';
import {
  type MotivoDaVisita,
  MotivoDaVisitaComponent,
} from '../../components/motivo-da-visita/motivo-da-visita.component';
import { PosicaoDaVisitaComponent } from '../../components/posicao-da-visita/posicao-da-visita.component';
import { type AgendaDto, EnumStatusAgendamento } from '../../model/agenda.model';
import { TelaDaVisita } from '../visita/tela-da-visita';

const { NAO_VISITA, NAO_VENDA } = EnumStatusAgendamento;
/**
 * Both wordings of the first option carry the same status, so the saved value does not depend on
 * whether the user sells.
 */
const tipos = (comVendas: boolean): SecaoDeFiltro => ({
  chave: 'tipo',
  titulo: 'O que aconteceu?',
  opcoes: [
    { valor: String(NAO_VENDA), texto: comVendas ? 'Visitei, mas não houve venda' : 'Fiz a visita' },
    { valor: String(NAO_VISITA), texto: 'A visita não aconteceu' },
  ],
});

/** Ends a visit that brought no order. */
@Component({
  selector: 'app-agenda-iniciar-motivo-visita',
  template: `
    <app-cabecalho
      [titulo]="comVendas ? 'Sem pedido' : 'Finalizar a visita'"
      [volta]="'/agenda/visita/' + agendaId()"
    />
    <ion-content>
      <div class="coluna">
        @if (agendaDto(); as agenda) {
          <b>{{ agenda.clienteId }} - {{ agenda.clienteRazaoSocial }}</b>
          <app-secoes [semDesmarcar]="true" [secoes]="tipos" [(escolhas)]="tipoMotivo" />
          <app-motivo-da-visita [comMotivo]="comMotivo()" [limite]="limite()" [(motivo)]="motivo" />
          <app-posicao-da-visita [agenda]="agenda" />
        } @else if (falhou()) {
          <app-falha texto="A visita não foi carregada." (tenta)="carregar()" />
        }
      </div>
    </ion-content>
    <ion-footer class="acoes">
      <div class="botoes">
        <ion-button
          class="principal"
          [disabled]="(comMotivo() && !motivo().justificativa_id) || touchFinalizar.ocupado()"
          (click)="touchFinalizar()"
          >Finalizar a visita</ion-button
        >
      </div>
    </ion-footer>
  `,
  styles: `
    app-secoes {
      max-width: none;
      padding-inline: 0;
    }
  `,
  imports: [
    CabecalhoComponent,
    FalhaComponent,
    IonButton,
    IonContent,
    IonFooter,
    MotivoDaVisitaComponent,
    PosicaoDaVisitaComponent,
    SecoesComponent,
  ],
})
export class AgendaIniciarMotivoVisitaPage extends TelaDaVisita {
  private readonly flags = inject(ValidaFlagsUtil);

  private readonly doMotivo = viewChild(MotivoDaVisitaComponent);
  /**
   * Set by the first load, so that a later one does not overwrite what the user has typed.
   */
  private preenchido = false;
  private finalizou = false;
  /**
   * Built once at construction from the inherited comVendas; the name on the right is the module
   * function, not this field.
   */
  protected readonly tipos = [tipos(this.comVendas)];
  protected readonly tipoMotivo = signal<Escolhas>({ tipo: [String(NAO_VENDA)] });
  /** Whoever sells nothing has made a visit that went well. */
  protected readonly comMotivo = computed(() => this.comVendas || this.tipoMotivo()['tipo'][0] === String(NAO_VISITA));
  protected readonly motivo = signal<MotivoDaVisita>({ justificativa_id: 0, obsCancelamento: '' });
  /** A limit of 100 characters counts as 101. */
  protected readonly limite = computed(() => {
    const { qtdCaracteresObservacaoAgenda: quantos } = this.flags;
    const maximo = quantos === 100 ? 101 : quantos;
    // Zero or a missing setting gives undefined, which means no limit, while 50 gives a warning
    // and a maximum of 50.
    return maximo ? { aviso: maximo, maximo } : undefined;
  });

  /**
   * The reason component exists only once the visit is loaded. Without it there is nothing to
   * lose, so the answer falls back to true.
   */
  async podeSair(): Promise<boolean> {
    return this.finalizou || ((await this.doMotivo()?.podeSair()) ?? true);
  }

  /** What was noted before is there to be corrected. */
  protected override async carregaODemais({
    emStatusAgendamento,
    justificativa_id,
    obsCancelamento,
  }: AgendaDto): Promise<void> {
    if (this.preenchido) return;
    this.preenchido = true;
    // Any status other than NAO_VISITA, such as that of a visit still open, preselects NAO_VENDA.
    this.tipoMotivo.set({ tipo: [String(emStatusAgendamento === NAO_VISITA ? NAO_VISITA : NAO_VENDA)] });
    this.motivo.set({ justificativa_id: justificativa_id ?? 0, obsCancelamento: obsCancelamento ?? '' });
  }

  protected readonly touchFinalizar = toque('finalizar a visita!', async () => {
    const agenda = this.agendaDto();
    if (!agenda) return;
    const emStatusAgendamento = Number(this.tipoMotivo()['tipo'][0]);
    // A reason picked before the type was switched is reset to 0 when none applies; the note is
    // kept.
    const motivo = { ...this.motivo(), ...(!this.comMotivo() && { justificativa_id: 0 }) };
    await this.agendaDaConta.fonte.muda(agenda, { ...motivo, emStatusAgendamento });
    // Set after the save succeeded and before navigating, so podeSair already answers true when
    // leaving and a failed save still counts as unfinished.
    this.finalizou = true;
    await this.nav.navigateBack('/agenda');
  });
}
