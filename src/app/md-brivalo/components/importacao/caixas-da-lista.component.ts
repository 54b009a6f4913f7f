import { DecimalPipe } from '@angular/common';
import { Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { html } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { conta } from '../../../public/util/conta';
import { comUnidades, type EntradaImportada } from './confere-itens';
import type { LinhaDeBusca } from './le-folha';
import { type Caixas, leCaixas } from './quantidade-escrita';

/** By the row in the preview: what its rows of the list ask for, now that the seller has said it. */
export type Respostas = ReadonlyMap<EntradaImportada, readonly LinhaDeBusca[]>;

/** Where a customer counts in boxes, the seller says once for all rows what a box is. */
@Component({
  selector: 'app-caixas-da-lista',
  template: `
    @if (soltas().length) {
      <ion-button class="secundario" fill="outline" (click)="touchSoltas()">
        Cada caixa é 1 unidade ({{ soltas().length | number }})
      </ion-button>
      @if (emVolumes()) {
        <ion-button class="secundario" fill="outline" (click)="touchVolumes()">
          Cada caixa conta 1 no pedido ({{ soltas().length | number }})
        </ion-button>
      }
    }
    @if (cheias().length) {
      <ion-button class="secundario" fill="outline" (click)="touchCheias()">
        “{{ exemplo() }}”: quanto entra? ({{ cheias().length | number }})
      </ion-button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex: none;
      flex-wrap: wrap;
      gap: 8px;
      padding: 8px var(--margem);
      border-bottom: 1px solid var(--linha);
    }

    :host:not(:has(ion-button)) {
      display: none;
    }

    ion-button {
      flex: 1 1 auto;
      white-space: normal;
    }
  `,
  imports: [DecimalPipe, IonButton],
})
export class CaixasDaListaComponent {
  private readonly messageService = inject(MessageService);

  readonly entradas = input.required<readonly EntradaImportada[]>();
  readonly respondidas = output<Respostas>();

  /** Rows whose boxes say nothing, or what each of them holds. */
  protected readonly soltas = computed(() => this.comCaixas(false));
  protected readonly cheias = computed(() => this.comCaixas(true));
  protected readonly emVolumes = computed(() => this.soltas().some(({ porCaixa }) => porCaixa > 1));

  /** Words of the customer, by which the seller answers for all of them. */
  protected readonly exemplo = computed(
    () =>
      this.cheias()
        .flatMap(({ linhas }) => linhas)
        .find((linha) => caixasDa(linha, true))?.quantidadeEscrita ?? '',
  );

  protected touchSoltas(): void {
    this.responde(false, ({ quantas }) => quantas);
  }

  /** A box is one of what the order counts. */
  protected touchVolumes(): void {
    this.responde(false, ({ quantas }, { porCaixa }) => quantas * porCaixa);
  }

  protected async touchCheias(): Promise<void> {
    const escrita = this.exemplo();
    const { quantas, cada = 1 } = leCaixas(escrita)!;
    const [caixas, unidades] = [quantas, quantas * cada].map((numero) => `Entram ${numero.toLocaleString('pt-BR')}`);
    const { botao } = await this.messageService.pergunta({
      imagem: 'atencao',
      texto: html`O cliente pediu “${escrita}”. Quantas unidades entram?<br /><br />A resposta vale para
        ${conta(this.cheias().length, 'item', 'itens')}.`,
      botoes: ['Voltar', caixas, unidades],
    });
    if (botao === caixas) this.responde(true, ({ quantas }) => quantas);
    if (botao === unidades) this.responde(true, ({ quantas, cada = 1 }) => quantas * cada);
  }

  private responde(cheias: boolean, unidades: (caixas: Caixas, entrada: EntradaImportada) => number): void {
    const respostas = this.comCaixas(cheias).map((entrada) => {
      const linhas = entrada.linhas.map((linha) => {
        const caixas = caixasDa(linha, cheias);
        return caixas ? comUnidades(linha, unidades(caixas, entrada)) : linha;
      });
      return [entrada, linhas] as const;
    });
    this.respondidas.emit(new Map(respostas));
  }

  private comCaixas(cheias: boolean): readonly EntradaImportada[] {
    return this.entradas().filter(({ linhas }) => linhas.some((linha) => caixasDa(linha, cheias)));
  }
}

function caixasDa({ quantidadeEscrita }: LinhaDeBusca, cheias: boolean): Caixas | undefined {
  const caixas = leCaixas(quantidadeEscrita);
  return caixas && (caixas.cada !== undefined) === cheias ? caixas : undefined;
}
