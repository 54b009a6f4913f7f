/*
 * Shows the budgets of an order and lets the seller type bonus units for the products of one of
 * them. Opening a budget reads its products into two lists, one kept as read and one that takes
 * the typing. Their difference drives the balance on screen, the question before typed quantities
 * are dropped, and what is written to the order. Nothing reaches the order until the seller
 * confirms, which also closes the window.
 */
import { CurrencyPipe, DecimalPipe } from '@angular/common';
import { Component, computed, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { CampoNumeroComponent } from '../../../public/formulario/campo-numero/campo-numero.component';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { arredonda } from '../../../public/util/arredonda';
import { soma } from '../../../public/util/soma';
import { recusaDaBonificacao } from '../../regras/bonificacao';
import { rotuloDaQuantidade } from '../../regras/unidades';
import type { VerbaDoPedido } from '../../repositories/bonificacao-verba-pedido.repository';
import type { ProdutoDaVerba } from '../../repositories/produto.repository';
import { sairSemLevar } from '../sair-sem-levar';
import { BonificacaoPorVerba } from './bonificacao-por-verba';

/** The budgets that an order has earned, and the bonus units that each can pay. */
@Component({
  selector: 'app-tipo-bonificacao-kaldor',
  templateUrl: './tipo-bonificacao-kaldor.component.html',
  styleUrl: './tipo-bonificacao-kaldor.component.css',
  imports: [CabecalhoComponent, CampoNumeroComponent, CurrencyPipe, DecimalPipe, IonButton, IonContent, IonFooter],
})
export class TipoBonificacaoKaldorComponent {
  private readonly janela = inject(Janela);
  private readonly messageService = inject(MessageService);
  private readonly bonificacaoPorVerba = inject(BonificacaoPorVerba);

  readonly verbasPedido = input<readonly VerbaDoPedido[]>([]);

  protected readonly rotuloDaQuantidade = rotuloDaQuantidade;
  readonly verbaSelecionada = signal<VerbaDoPedido | undefined>(undefined);
  /** The products of the budget last tapped are open. */
  readonly verMais = signal(false);
  /**
   * The quantities that the order holds already, as last read. They are the base against which
   * typing is measured.
   */
  private readonly gravados = signal<readonly ProdutoDaVerba[]>([]);
  readonly listaDeProdutosDaVerba = signal<readonly ProdutoDaVerba[]>([]);
  /** The open budget counts what is typed. */
  protected readonly verbas = computed(() =>
    this.verbasPedido().map((verba) => {
      // Compared by identity, so the selected budget has to be one of the objects of the input.
      const aberta = this.verMais() && verba === this.verbaSelecionada();
      // The stored consumption includes the units read from the order, so only the difference is
      // added. With 15 earned, 4 consumed by one unit at 4.00 and 3 typed, it adds 12 - 4 = 8: 12
      // consumed, 3 left.
      const digitado = aberta ? consumoDe(this.listaDeProdutosDaVerba()) - consumoDe(this.gravados()) : 0;
      const consumida = arredonda(verba.valorVerbaConsumido + digitado, 2);
      return { verba, aberta, consumida, saldo: arredonda(verba.valorVerbaGerado - consumida, 2) };
    }),
  );
  /**
   * Both lists are compared by position, so they must keep the same length and order. An empty
   * quantity equals 0.
   */
  private readonly mudados = computed(() =>
    this.listaDeProdutosDaVerba().filter(
      ({ quantidadeBonificada }, i) => (quantidadeBonificada ?? 0) !== (this.gravados()[i].quantidadeBonificada ?? 0),
    ),
  );
  protected readonly mudou = computed(() => this.mudados().length > 0);

  readonly touchVoltar = toque('sair das verbas!', async () => {
    if (await sairSemLevar(this.messageService)) await this.janela.fecha();
  });

  /** Its products show the quantities of the order: those typed in the open one would be gone. */
  readonly touchSelecionaVerba = toque('abrir a verba!', async (verba: VerbaDoPedido) => {
    const texto = 'Fechar a verba sem levar ao pedido o que você digitou?';
    if (this.mudou() && !(await this.messageService.alertaComRetorno('atencao', texto, 'Fechar'))) return;
    // Empties both lists before the selection changes, so that no quantity of the former budget
    // counts for the new one while its products are being read.
    this.mostra([]);
    this.verbaSelecionada.set(verba);
    this.verMais.update((aberta) => !aberta);
    if (this.verMais()) this.mostra(await this.bonificacaoPorVerba.produtosDaVerba(verba));
  });

  /**
   * Puts a new object in the product's place. The one in the list as read stays unchanged, and the
   * difference remains visible.
   */
  onChangeQuantidade(quantidadeBonificada: number | null, { id }: ProdutoDaVerba): void {
    this.listaDeProdutosDaVerba.update((produtos) =>
      produtos.map((produto) => (produto.id === id ? { ...produto, quantidadeBonificada } : produto)),
    );
  }

  readonly inserirItensPorVerba = toque('bonificar os produtos!', async () => {
    const aberta = this.verbas().find((verba) => verba.aberta);
    if (!aberta) return;
    // The balance has the typed units taken off already.
    const recusa = recusaDaBonificacao(this.mudados(), aberta.saldo);
    if (recusa) return this.messageService.alertaComOk('atencao', recusa);
    // Only changed products are passed on. One set back to 0 is among them, which is how its units
    // are taken off the order.
    await this.bonificacaoPorVerba.inserirItensPorVerba(this.mudados(), aberta.verba);
    await this.janela.fecha();
  });

  /**
   * Both lists start out equal, so a budget just opened counts as unchanged.
   */
  private mostra(produtos: readonly ProdutoDaVerba[]): void {
    this.gravados.set(produtos);
    this.listaDeProdutosDaVerba.set(produtos);
  }
}

/**
 * Two units at 4.00 and an empty quantity give 8.
 */
function consumoDe(produtos: readonly ProdutoDaVerba[]): number {
  return soma(produtos, ({ quantidadeBonificada, valorVerba }) => (quantidadeBonificada ?? 0) * valorVerba);
}
