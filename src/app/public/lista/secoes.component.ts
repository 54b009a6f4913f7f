import { Component, computed, input, model, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { checkbox, ellipseOutline, radioButtonOn, squareOutline } from 'ionicons/icons';
import { contemTexto } from '../util/contem-texto';

/** A value to choose, and what the screen calls it. */
export interface Opcao<V = string> {
  valor: V;
  texto: string;
}

export interface SecaoDeFiltro {
  chave: string;
  titulo?: string;
  opcoes: readonly Opcao[];
  /** Several of the options may be chosen. */
  multipla?: boolean;
}

/** The values chosen, by the key of their section. */
export type Escolhas = Readonly<Record<string, readonly string[]>>;

/** From so many options on, a section can be searched. */
const COM_BUSCA = 12;

/** Lists of options, each under its title. */
@Component({
  selector: 'app-secoes',
  templateUrl: './secoes.component.html',
  styleUrl: './secoes.component.css',
  host: { class: 'coluna' },
  imports: [IonIcon, IonSearchbar],
})
export class SecoesComponent {
  readonly secoes = input.required<readonly SecaoDeFiltro[]>();
  readonly escolhas = model.required<Escolhas>();
  /** A second tap leaves the option chosen. */
  readonly semDesmarcar = input(false);

  protected readonly busca = signal('');
  protected readonly comBusca = computed(() => this.secoes().some(({ opcoes }) => opcoes.length > COM_BUSCA));
  protected readonly mostradas = computed(() =>
    this.secoes().map((secao) => ({
      ...secao,
      opcoes: secao.opcoes.filter(({ texto }) => contemTexto(this.busca(), texto)),
    })),
  );

  protected escolhida(secao: SecaoDeFiltro, { valor }: Opcao): boolean {
    return this.escolhas()[secao.chave]?.includes(valor) ?? false;
  }

  protected icone(secao: SecaoDeFiltro, opcao: Opcao): string {
    const [vazio, marcado] = secao.multipla ? [squareOutline, checkbox] : [ellipseOutline, radioButtonOn];
    return this.escolhida(secao, opcao) ? marcado : vazio;
  }

  protected touchOpcao(secao: SecaoDeFiltro, opcao: Opcao): void {
    const antes = this.escolhas()[secao.chave] ?? [];
    const desmarca = this.escolhida(secao, opcao) && !this.semDesmarcar();
    const outras = secao.multipla ? antes.filter((valor) => valor !== opcao.valor) : [];
    this.escolhas.update((escolhas) => ({ ...escolhas, [secao.chave]: desmarca ? outras : [...outras, opcao.valor] }));
  }
}
