import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { type Escolhas, SecoesComponent } from '../../../public/lista/secoes.component';
import { reais } from '../../../public/util/reais';
import type { PrazoModel } from '../../model/pedido.model';
import { abaixoDe } from '../../regras/checagens-do-pedido';

/** Chooses a payment term, as a small window in the middle. Closes with the term of the list, or with nothing. */
@Component({
  selector: 'app-search-prazos',
  template: `
    <h2>Prazo de pagamento</h2>
    @if (parte(); as nome) {
      <p>{{ nome }}</p>
    }
    <app-secoes [secoes]="secoes()" [escolhas]="escolhas()" [semDesmarcar]="true" (escolhasChange)="escolhe($event)" />
    <ion-button class="secundario" fill="outline" (click)="janela.fecha()">Voltar</ion-button>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: 12px;
      max-height: calc(100vh - 48px);
      background: #ffffff;
    }

    h2 {
      margin: 24px var(--margem) 0;
    }

    p {
      margin: -8px var(--margem) 0;
    }

    app-secoes {
      width: 100%;
      padding-block: 0;
      overflow-y: auto;
    }

    ion-button {
      margin: 0 var(--margem) var(--margem);
    }
  `,
  imports: [IonButton, SecoesComponent],
})
export class SearchPrazosComponent {
  readonly janela = inject<Janela<PrazoModel>>(Janela);

  readonly listaDePrazos = input.required<readonly PrazoModel[]>();
  /** The `codigoPrazo` of the term in force. */
  readonly prazoSelecionado = input<number>();
  /** What the order comes to, for the terms that ask for more; undefined: it is held to no minimum. */
  readonly total = input<number>();
  /** Whose term it is, in an order of several companies. */
  readonly parte = input<string>();

  protected readonly secoes = computed(() => [
    {
      chave: 'prazo',
      opcoes: this.listaDePrazos().map((prazo) => ({ valor: String(prazo.id), texto: this.texto(prazo) })),
    },
  ]);
  protected readonly escolhas = computed((): Escolhas => {
    const atuais = this.listaDePrazos().filter(({ codigoPrazo }) => codigoPrazo === this.prazoSelecionado());
    return { prazo: atuais.map(({ id }) => String(id)) };
  });

  private texto({ descricao, valorMinimoPrazo }: PrazoModel): string {
    const pedeMais = abaixoDe(this.total() ?? Infinity, valorMinimoPrazo ?? 0);
    return pedeMais ? `${descricao} (a partir de ${reais(valorMinimoPrazo ?? 0)})` : descricao;
  }

  protected escolhe({ prazo: [escolhido] }: Escolhas): Promise<void> {
    return this.janela.fecha(this.listaDePrazos().find(({ id }) => String(id) === escolhido));
  }
}
