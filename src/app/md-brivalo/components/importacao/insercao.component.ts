/*
 * Hands the imported entries to the account's insertion as soon as it opens, and counts the
 * results as they come back one by one. `feitas` is both the progress and the index of the entry
 * that a result belongs to. `recadoDe` turns a result into a message, or into nothing when there
 * is nothing to tell. The window closes by itself only if all entries were handled and no message
 * came up.
 */
import { DecimalPipe } from '@angular/common';
import { Component, computed, inject, input, type OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { html, type TextoHtml } from '../../../public/lib/zumel/html';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { toque } from '../../../public/lib/zumel/toque';
import { MotivoErro } from '../../regras/insercao';
import { InsercaoDaConta } from '../../precos/insercao-da-conta';
import type { ResultadoDaInsercao } from '../../precos/negocia-sem-janela';
import type { EntradaImportada } from './confere-itens';

interface Recado {
  nome: string;
  texto: TextoHtml;
  /**
   * False when the product stayed out, which also takes it off the number of inserted ones.
   */
  entrou: boolean;
}

/** Puts an imported list into the order, shows how far it is, and names what did not go in as it was asked for. */
@Component({
  selector: 'app-insercao',
  templateUrl: './insercao.component.html',
  styleUrl: './insercao.component.css',
  imports: [DecimalPipe, IonButton, IonProgressBar],
})
export class InsercaoComponent implements OnInit {
  readonly janela = inject<Janela>(Janela);
  private readonly insercaoDaConta = inject(InsercaoDaConta);

  readonly entradas = input.required<readonly EntradaImportada[]>();

  protected readonly feitas = signal(0);
  protected readonly terminou = signal(false);
  protected readonly recados = signal<readonly Recado[]>([]);
  /**
   * Messages about products that did go in are not subtracted: 10 done with 3 messages, 1 of them
   * a refusal, make 9.
   */
  protected readonly inseridos = computed(() => this.feitas() - this.recados().filter(({ entrou }) => !entrou).length);
  /**
   * Looked at after each result, so the product in progress is still finished.
   */
  private parar = false;

  constructor() {
    // Going back stops the insertion first and does not close the window over it.
    this.janela.voltar = () => this.touchParar();
  }

  async ngOnInit(): Promise<void> {
    await this.insere();
    this.terminou.set(true);
    // After a stop `feitas` is below the number of entries, so the window stays open for the
    // seller to see how far it got.
    if (!this.recados().length && this.feitas() === this.entradas().length) await this.janela.fecha();
  }

  private readonly insere = toque('inserir os itens no pedido!', async () => {
    const itens = this.entradas().map(({ item, quantidade, menorPreco }) => {
      return { produto: { id: item.id, nome: item.nome }, quantidade, menorPreco };
    });
    const insercao = await this.insercaoDaConta.insercao();
    await insercao.inserirItens(itens, 'venda', (resultado) => {
      // Relies on results arriving in the order of `entradas`, and on `feitas` being raised only
      // afterwards.
      const recado = recadoDe(resultado, this.entradas()[this.feitas()]);
      if (recado) this.recados.update((recados) => [...recados, { nome: resultado.nome, ...recado }]);
      this.feitas.update((feitas) => feitas + 1);
      // False ends the insertion.
      return !this.parar;
    });
  });

  protected touchParar(): void {
    // While products are still going in, this only asks for a stop; once finished, it closes.
    if (this.terminou()) void this.janela.fecha();
    this.parar = true;
  }
}

/** Nothing to say about a product that went in as it was asked for. */
function recadoDe(
  { motivoErro, quantidadeComprada, noPedido }: ResultadoDaInsercao,
  { quantidade: pedida, quantidadeEscrita, porCaixa }: EntradaImportada,
): Omit<Recado, 'nome'> | undefined {
  // A quantity in the customer's own words is always set against what went in, even when both
  // agree, since the words may have been read wrongly.
  if (quantidadeEscrita && quantidadeComprada) {
    // Hides the outer `noPedido`. With 2 bought in boxes of 12 it reads "2 × 12 un."
    const noPedido = porCaixa > 1 ? `${quantidadeComprada} × ${porCaixa} un.` : `${quantidadeComprada}.`;
    return { texto: html`O cliente pediu “${quantidadeEscrita}”, no pedido: ${noPedido}`, entrou: true };
  }
  switch (motivoErro) {
    case MotivoErro.APROVADO:
    // Silent if the numbers agree; 10 asked for and 12 in the order gives the message about whole
    // packs.
    case MotivoErro.EMBALAGEM:
      return quantidadeComprada === pedida
        ? undefined
        : {
            texto: html`Pedidas ${pedida}, entraram ${quantidadeComprada}: só vende a embalagem inteira.`,
            entrou: true,
          };
    case MotivoErro.QUANTIDADE:
      return { texto: html`Pedidas ${pedida}, entraram ${quantidadeComprada}: é o que há em estoque.`, entrou: true };
    case MotivoErro.SEM_PROMOCAO:
    case MotivoErro.POR_MENOS:
    case MotivoErro.OUTRA_EMPRESA:
      // The value of the reason is itself the text that is shown.
      return { texto: html`${motivoErro}`, entrou: true };
    // Any other reason means that the product did not go in; what the order had of it before is
    // added if there was some.
    default: {
      const comoAntes = noPedido ? html`<br />No pedido, como antes: ${noPedido}.` : '';
      return { texto: html`${motivoErro}${comoAntes}`, entrou: false };
    }
  }
}
