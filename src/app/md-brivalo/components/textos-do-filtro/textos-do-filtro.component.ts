/*
 * Keeps a list of upper-case search texts in a two-way bound model, while the text still being
 * typed lives in a separate signal. Submitting the form and `terminaDeDigitar` both end in the
 * same add method, which normalises, refuses blanks and duplicates, and then replaces the list. A
 * host with its own apply button has to await `terminaDeDigitar` before it reads the list, or the
 * text left in the field is missed.
 */
import { Component, inject, input, model, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { addIcons } from 'ionicons';
import { addOutline } from 'ionicons/icons';
import { html } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { FichaComponent } from '../../../public/lista/ficha.component';

addIcons({ addOutline });

/** Texts that narrow a list, typed one by one. What is put inside stands in the field's line. */
@Component({
  selector: 'app-textos-do-filtro',
  imports: [FichaComponent, IonButton, IonIcon, IonInput],
  template: `
    @if (filtroDefinido().length) {
      <h2>{{ titulo() }}</h2>
      <div class="fichas">
        @for (texto of filtroDefinido(); track texto) {
          <app-ficha [texto]="texto" (limpa)="touchDeletarFiltro(texto)" />
        }
      </div>
    }
    @if (legenda()) {
      <form (submit)="touchAddDescricaoFiltro(tipoDescricao(), $event)">
        <ion-input
          fill="outline"
          enterkeyhint="done"
          [attr.aria-label]="legenda()"
          [placeholder]="legenda()"
          [value]="tipoDescricao()"
          (ionInput)="tipoDescricao.set($event.detail.value ?? '')"
        />
        <ng-content />
        <ion-button fill="clear" type="submit" aria-label="Adicionar ao filtro">
          <ion-icon slot="icon-only" name="add-outline" aria-hidden="true" />
        </ion-button>
      </form>
    }
  `,
  styles: `
    .fichas {
      display: flex;
      flex-wrap: wrap;
      gap: 8px;
      margin-bottom: 12px;
    }

    form {
      display: flex;
      align-items: center;
      gap: 4px;
    }
  `,
})
export class TextosDoFiltroComponent {
  private readonly messageService = inject(MessageService);

  readonly titulo = input('Filtros Adicionados:');
  /** Of the field; without one nothing can be typed. */
  readonly legenda = input<string>();
  /**
   * Changed only by replacing the array: a signal compares references, so a push into the same
   * array would notify neither the template nor the host.
   */
  readonly filtroDefinido = model.required<readonly string[]>();

  protected readonly tipoDescricao = signal('');

  /** For the button that applies the filter: what stands in the field counts too. */
  async terminaDeDigitar(): Promise<void> {
    // An empty field is normal when the filter is applied, so it is skipped here; passed on, it
    // would raise the warning meant for the add button.
    if (this.tipoDescricao().trim()) await this.touchAddDescricaoFiltro(this.tipoDescricao());
  }

  /**
   * The event comes only from the form; `terminaDeDigitar` calls without one.
   */
  async touchAddDescricaoFiltro(digitado: string, evento?: Event): Promise<void> {
    // Without this the browser would submit the form itself and reload the app.
    evento?.preventDefault();
    // Taking the focus away closes the on-screen keyboard before a dialog may open.
    (document.activeElement as HTMLElement | null)?.blur();
    // " abc1 " becomes "ABC1", so spelling variants count as one text in the duplicate check
    // below.
    const texto = digitado.trim().toUpperCase();
    if (!texto) {
      const aviso = html`<b>Preencha algum código ou use o leitor de código de barras!</b>`;
      return this.messageService.alertaComOk('atencao', aviso);
    }
    // Cleared before the duplicate check, so a repeated text leaves the field as well; a blank one
    // has already returned above.
    this.tipoDescricao.set('');
    if (this.filtroDefinido().includes(texto)) {
      return this.messageService.alertaComOk('atencao', html`<b>O item já existe neste filtro!</b>`);
    }
    this.filtroDefinido.update((textos) => [...textos, texto]);
  }

  protected touchDeletarFiltro(texto: string): void {
    // The text itself is the key, which works because adding keeps the texts distinct.
    this.filtroDefinido.update((textos) => textos.filter((outro) => outro !== texto));
  }
}
