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

const SOLTAS = 'soltas';

/** Rows of one kind of full boxes, and words of the customer by which the seller answers for all of them. */
interface Cheias {
  tipo: string;
  quantos: number;
  exemplo: string;
}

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
    @for (grupo of cheias(); track grupo.tipo) {
      <ion-button class="secundario" fill="outline" (click)="touchCheias(grupo)">
        “{{ grupo.exemplo }}”: quanto entra? ({{ grupo.quantos | number }})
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

  /** Rows whose boxes do not say what each of them holds. */
  protected readonly soltas = computed(() => this.comCaixas(SOLTAS));
  protected readonly emVolumes = computed(() => this.soltas().some(({ porCaixa }) => porCaixa > 1));
  /** "CX C/30" may be a medicine of 30 tablets while "DP/24" holds 24 packs: each kind has an answer of its own. */
  protected readonly cheias = computed(() => {
    const caixas = this.entradas().flatMap(({ linhas }) => linhas.map((linha) => leCaixas(linha.quantidadeEscrita)));
    const tipos = new Set(caixas.flatMap((caixa) => (caixa?.cada ? tipoDe(caixa) : [])));
    return [...tipos].map((tipo) => {
      const entradas = this.comCaixas(tipo);
      const linha = entradas.flatMap(({ linhas }) => linhas).find((uma) => caixasDa(uma, tipo));
      return { tipo, quantos: entradas.length, exemplo: linha?.quantidadeEscrita ?? '' };
    });
  });

  protected touchSoltas(): void {
    this.responde(SOLTAS, ({ quantas }) => quantas);
  }

  /** A box is one of what the order counts. */
  protected touchVolumes(): void {
    this.responde(SOLTAS, ({ quantas }, { porCaixa }) => quantas * porCaixa);
  }

  protected async touchCheias({ tipo, quantos, exemplo }: Cheias): Promise<void> {
    const { quantas, cada = 1 } = leCaixas(exemplo)!;
    const [caixas, unidades] = [quantas, quantas * cada].map((numero) => `Entram ${numero.toLocaleString('pt-BR')}`);
    const { botao } = await this.messageService.pergunta({
      imagem: 'atencao',
      texto: html`O cliente pediu “${exemplo}”. Quantas unidades entram?<br /><br />A resposta vale para
        ${conta(quantos, 'item', 'itens')}.`,
      botoes: ['Voltar', caixas, unidades],
    });
    if (botao === caixas) this.responde(tipo, ({ quantas }) => quantas);
    if (botao === unidades) this.responde(tipo, ({ quantas, cada = 1 }) => quantas * cada);
  }

  private responde(tipo: string, unidades: (caixas: Caixas, entrada: EntradaImportada) => number): void {
    const respostas = this.comCaixas(tipo).map((entrada) => {
      const linhas = entrada.linhas.map((linha) => {
        const caixas = caixasDa(linha, tipo);
        return caixas ? comUnidades(linha, unidades(caixas, entrada)) : linha;
      });
      return [entrada, linhas] as const;
    });
    this.respondidas.emit(new Map(respostas));
  }

  private comCaixas(tipo: string): readonly EntradaImportada[] {
    return this.entradas().filter(({ linhas }) => linhas.some((linha) => caixasDa(linha, tipo)));
  }
}

function caixasDa({ quantidadeEscrita }: LinhaDeBusca, tipo: string): Caixas | undefined {
  const caixas = leCaixas(quantidadeEscrita);
  return caixas && tipoDe(caixas) === tipo ? caixas : undefined;
}

function tipoDe({ quais, cada }: Caixas): string {
  return cada ? `cheias: ${quais.toLowerCase()}` : SOLTAS;
}
