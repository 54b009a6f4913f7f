/*
 * Works out how much of a product the order can still take, shows the product with that company's
 * price and stock, and asks for a quantity. The resource runs first and yields the row to show, a
 * label for the unit and the free amount. A tap then uses these to ask the question, check the
 * answer and close the window with the product and quantity. If nothing is free, the resource has
 * no value and there is nothing to ask about.
 */
import { Component, inject, input, resource } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../public/lib/zumel/html';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { FalhaComponent } from '../../../public/lista/falha.component';
import { TocavelDirective } from '../../../public/lista/tocavel.directive';
import type { ProdutoEmNegociacao } from '../../precos/dados-da-negociacao';
import { InsercaoDaConta } from '../../precos/insercao-da-conta';
import { rotuloDaQuantidade } from '../../regras/unidades';
import type { Destino } from '../../repositories/linhas-do-destino';
import { ProdutoRepository } from '../../repositories/produto.repository';
import { PedidoUtil } from '../../util/pedido.util';
import { ProdutoListagemComponent } from '../produto-listagem/produto-listagem.component';

/** The product chosen, and how much of it. */
export interface EscolhaDoRegulador {
  produto: ProdutoEmNegociacao;
  /**
   * From 1 up to the free amount, in the unit that the question names, which can be whole boxes.
   */
  qutEstoque: number;
}

/** Asks how much of a product the order takes, of what it can take. */
@Component({
  selector: 'app-estoque-regulador',
  templateUrl: './estoque-regulador.component.html',
  styles: `
    produto-listagem {
      height: auto;
      min-height: 96px;
      padding-block: 8px;
      background: #ffffff;
      border-block: 1px solid var(--linha);
    }
  `,
  imports: [CabecalhoComponent, FalhaComponent, IonContent, ProdutoListagemComponent, TocavelDirective],
})
export class EstoqueReguladorComponent {
  readonly janela = inject<Janela<EscolhaDoRegulador>>(Janela);
  private readonly messageService = inject(MessageService);
  private readonly produtoRepository = inject(ProdutoRepository);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly insercaoDaConta = inject(InsercaoDaConta);

  readonly produto = input.required<ProdutoEmNegociacao>();
  readonly destino = input.required<Destino>();

  /**
   * Runs again whenever the product or the destination changes. It resolves to undefined when the
   * product can't be loaded or opened, or when less than one unit is free.
   */
  protected readonly regulador = resource({
    params: () => ({ produto: this.produto(), destino: this.destino() }),
    loader: async ({ params: { produto, destino } }) => {
      const { passos } = await this.insercaoDaConta.insercao(this.insercaoDaConta.doDestino(destino));
      const dados = await passos.carregarProduto(produto, destino, { comInformacoes: false });
      const negociacao = dados && passos.abre(dados, 1);
      // Can be Infinity, when the company sells without regard to stock.
      const livre = negociacao ? passos.estoqueLivre(negociacao) : 0;
      if (!negociacao || livre < 1) return undefined;
      // Its stock is that of the company whose price it shows.
      const { precoBase: preco, empresaId } = negociacao.linha;
      const pedido = this.pedidoUtil.pedidoTemp();
      const [listado] = await this.produtoRepository.findByIds([produto.id], pedido, undefined, String(empresaId));
      const rotulo = rotuloDaQuantidade(passos.regras.unidadesNoEstoque(negociacao.dados.produto));
      // The listed product is for display, with its price replaced by the base price of the
      // negotiated line. The second one is a shallow copy of the input and is what the window
      // returns.
      return { listado: { ...listado, preco }, produto: { ...produto }, rotulo, livre };
    },
  });

  protected readonly touchInsereNoPedido = toque('escolher a quantidade!', async () => {
    // Requires that the resource has resolved with a value; the handler can't work without one.
    const { produto, rotulo, livre } = this.regulador.value()!;
    // Some companies sell what they don't have.
    const limite = livre < Infinity ? livre : undefined;
    // A free amount of 40 adds ", de 1 a 40" to the question. Without a limit this stays undefined
    // and the text ends right after the label.
    const ate = limite && html`, de 1 a ${limite.toLocaleString('pt-BR')}`;
    const { botao, valores } = await this.messageService.pergunta({
      texto: html`<b>${produto.nome}</b><br /><br />${rotulo}${ate}:`,
      campos: [{ name: 'quantidade', type: 'number', min: 1, max: limite, value: 1 }],
      botoes: ['Voltar', { text: 'Escolher', cssClass: 'okButton' }],
    });
    if (botao !== 'Escolher') return;
    const qutEstoque = Number(valores['quantidade']);
    // The answer is checked again, because the field's min and max don't keep someone from typing
    // another number. Text that isn't a number becomes NaN and fails both comparisons. With livre
    // at Infinity, any finite amount from 1 up passes.
    if (qutEstoque >= 1 && qutEstoque <= livre) return this.janela.fecha({ produto, qutEstoque });
    // After this notice the handler ends with the window still open, so the row has to be tapped
    // again for another try.
    await this.messageService.alertaComOk('atencao', html`Escolha uma quantidade${ate || ' a partir de 1'}.`);
  });
}
