import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { CabecalhoComponent } from '../lib/zumel/cabecalho.component';
import { Janela } from '../lib/zumel/janela.service';
import { type Escolhas, type SecaoDeFiltro, SecoesComponent } from './secoes.component';

/**
 * Choices that narrow or sort a list, as a window. It closes with all choices, or with nothing. A single section with
 * one choice is a picker: the tap closes it.
 *
 * `const escolhas = await janelaService.abreJanela(FiltroComponent, { titulo: 'Filtro', secoes, escolhas: atuais });`
 */
@Component({
  selector: 'app-filtro',
  templateUrl: './filtro.component.html',
  imports: [CabecalhoComponent, IonButton, IonContent, IonFooter, SecoesComponent],
})
export class FiltroComponent {
  readonly janela = inject<Janela<Escolhas>>(Janela);

  readonly titulo = input('Filtro');
  readonly secoes = input.required<readonly SecaoDeFiltro[]>();
  readonly escolhas = input<Escolhas>({});
  /** Of the button, which only leads back while nothing is chosen. */
  readonly aplicar = input<string>();

  protected readonly atuais = linkedSignal(() => this.escolhas());
  protected readonly textoDoBotao = computed(() => {
    const vazio = Object.values(this.atuais()).every((valores) => !valores.length);
    return this.aplicar() && vazio ? 'Voltar' : (this.aplicar() ?? 'Aplicar');
  });
  protected readonly simples = computed(() => this.secoes().length === 1 && !this.secoes()[0].multipla);

  protected async muda(escolhas: Escolhas): Promise<void> {
    this.atuais.set(escolhas);
    if (this.simples()) await this.touchAplicar();
  }

  protected touchAplicar(): Promise<void> {
    return this.janela.fecha(this.atuais());
  }
}
