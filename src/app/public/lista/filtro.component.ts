import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { IonButton, IonContent, IonFooter, IonIcon, IonSearchbar } from '@ionic/angular';
import { addIcons } from 'ionicons';
import { checkmarkOutline } from 'ionicons/icons';
import { CabecalhoComponent } from '../lib/zumel/cabecalho.component';
import { Janela } from '../lib/zumel/janela.service';
import { contemTexto } from '../util/contem-texto';

addIcons({ checkmarkOutline });

export interface OpcaoDeFiltro {
  valor: string;
  texto: string;
}

export interface SecaoDeFiltro {
  chave: string;
  titulo?: string;
  opcoes: readonly OpcaoDeFiltro[];
  /** Several of the options may be chosen. */
  multipla?: boolean;
}

/** The values chosen, by the key of their section. */
export type Escolhas = Readonly<Record<string, readonly string[]>>;

/** From so many options on, a section can be searched. */
const COM_BUSCA = 12;

/**
 * Choices that narrow or sort a list, as a window. It closes with all choices, or with nothing. A single section with
 * one choice is a picker: the tap closes it.
 *
 * `const escolhas = await janelaService.abreJanela(FiltroComponent, { titulo: 'Filtro', secoes, escolhas: atuais });`
 */
@Component({
  selector: 'app-filtro',
  templateUrl: './filtro.component.html',
  styleUrl: './filtro.component.css',
  imports: [CabecalhoComponent, IonButton, IonContent, IonFooter, IonIcon, IonSearchbar],
})
export class FiltroComponent {
  readonly janela = inject<Janela<Escolhas>>(Janela);

  readonly titulo = input('Filtro');
  readonly secoes = input.required<readonly SecaoDeFiltro[]>();
  readonly escolhas = input<Escolhas>({});

  protected readonly atuais = linkedSignal(() => this.escolhas());
  protected readonly busca = signal('');
  protected readonly simples = computed(() => this.secoes().length === 1 && !this.secoes()[0].multipla);
  protected readonly comBusca = computed(() => this.secoes().some(({ opcoes }) => opcoes.length > COM_BUSCA));
  protected readonly mostradas = computed(() =>
    this.secoes().map((secao) => ({
      ...secao,
      opcoes: secao.opcoes.filter(({ texto }) => contemTexto(this.busca(), texto)),
    })),
  );

  protected escolhida(secao: SecaoDeFiltro, { valor }: OpcaoDeFiltro): boolean {
    return this.atuais()[secao.chave]?.includes(valor) ?? false;
  }

  protected async touchOpcao(secao: SecaoDeFiltro, opcao: OpcaoDeFiltro): Promise<void> {
    const antes = this.atuais()[secao.chave] ?? [];
    const semEla = antes.filter((valor) => valor !== opcao.valor);
    const saiu = semEla.length < antes.length;
    const depois = saiu ? semEla : secao.multipla ? [...antes, opcao.valor] : [opcao.valor];
    this.atuais.update((atuais) => ({ ...atuais, [secao.chave]: this.simples() ? [opcao.valor] : depois }));
    if (this.simples()) await this.touchAplicar();
  }

  protected touchAplicar(): Promise<void> {
    return this.janela.fecha(this.atuais());
  }
}
