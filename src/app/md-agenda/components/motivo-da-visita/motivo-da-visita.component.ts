/*
 * Lets the seller say why a visit failed, and hands the answer to its parent through the two-way
 * `motivo`. The reasons are read from the account's source as the component is made, and turned
 * into one section of choices; a failed reading shows a retry instead. Choosing and writing each
 * replace one half of `motivo` and keep the other. The parent is expected to ask `podeSair` before
 * it leaves.
 */
import { Component, computed, inject, input, model, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { FalhaComponent } from '../../../public/lista/falha.component';
import { type Escolhas, type SecaoDeFiltro, SecoesComponent } from '../../../public/lista/secoes.component';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { AgendaDaConta } from '../../fonte/agenda-da-conta';

export interface MotivoDaVisita {
  justificativa_id: number;
  obsCancelamento: string;
}

/** Why a visit came to nothing: one of the account's reasons, and a note. */
@Component({
  selector: 'app-motivo-da-visita',
  template: `
    @if (!comMotivo()) {
      <!-- Only the note -->
    } @else if (falhou()) {
      <app-falha texto="Os motivos não foram carregados." (tenta)="carregaMotivos()" />
    } @else {
      <app-secoes
        [semDesmarcar]="true"
        [secoes]="secoes()"
        [escolhas]="escolhas()"
        (escolhasChange)="escolhe($event)"
      />
    }
    <ion-textarea
      label="Observação"
      labelPlacement="floating"
      fill="outline"
      autocapitalize="sentences"
      [autoGrow]="true"
      [ngModel]="motivo().obsCancelamento"
      (ngModelChange)="escreve($event)"
    />
  `,
  styles: `
    :host {
      display: block;
      margin-bottom: var(--margem);
    }

    app-secoes {
      max-width: none;
      padding-inline: 0;
    }
  `,
  imports: [FalhaComponent, FormsModule, IonTextarea, SecoesComponent],
})
export class MotivoDaVisitaComponent {
  private readonly agendaDaConta = inject(AgendaDaConta);
  private readonly messageService = inject(MessageService);

  readonly motivo = model.required<MotivoDaVisita>();
  readonly comMotivo = input(true);
  /** Of the note: a notice comes from `aviso` characters on, and names `maximo`. Nothing is cut. */
  readonly limite = input.required<{ aviso: number; maximo: number } | undefined>();

  protected readonly falhou = signal(false);
  protected readonly secoes = signal<readonly SecaoDeFiltro[]>([]);
  /** The note before the seller wrote. */
  private antes?: string;
  /**
   * The choices work with text, the visit with numbers. A reason of 0 becomes '0', which marks
   * nothing unless an option has that id.
   */
  protected readonly escolhas = computed<Escolhas>(() => ({ motivo: [String(this.motivo().justificativa_id)] }));

  constructor() {
    // Inputs are not set yet in a constructor, so the loading cannot depend on `comMotivo`.
    void this.carregaMotivos();
  }

  protected async carregaMotivos(): Promise<void> {
    // Taken back first, so that a retry removes the failure notice while it reads. An error ends
    // in this method, which lets callers start it without waiting.
    this.falhou.set(false);
    try {
      const motivos = await this.agendaDaConta.fonte.justificativas();
      const opcoes = motivos.map(({ id, descricao }) => ({ valor: String(id), texto: descricao }));
      this.secoes.set([{ chave: 'motivo', titulo: 'Motivos', opcoes }]);
    } catch (erro) {
      console.error(erro);
      this.falhou.set(true);
    }
  }

  protected escolhe(escolhas: Escolhas): void {
    // Without a choice the reason becomes 0.
    this.motivo.update((motivo) => ({ ...motivo, justificativa_id: Number(escolhas['motivo']?.[0] ?? 0) }));
  }

  /** Asks before what he wrote is lost. */
  async podeSair(): Promise<boolean> {
    // Undefined means that nothing was typed. Whoever types a letter and deletes it again is back
    // at the first text and leaves unasked.
    if (this.antes === undefined || this.antes === this.motivo().obsCancelamento) return true;
    return this.messageService.alertaComRetorno('atencao', 'Sair sem guardar a observação?', 'Sair');
  }

  protected escreve(obsCancelamento: string): void {
    // Has to come before the update, and keeps only the first text: later strokes find it set.
    this.antes ??= this.motivo().obsCancelamento;
    this.motivo.update((motivo) => ({ ...motivo, obsCancelamento }));
    const limite = this.limite();
    // With `aviso` 90 and `maximo` 100, 89 characters pass in silence, and each change that leaves
    // 90 or more brings the notice.
    if (!limite || obsCancelamento.length < limite.aviso) return;
    void this.messageService.usaToast(`Número máximo de caracteres é ${limite.maximo}!`);
  }
}
