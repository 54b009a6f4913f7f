import { Component, inject, input, resource } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../public/lib/zumel/html';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { FalhaComponent } from '../../../public/lista/falha.component';
import { TocavelDirective } from '../../../public/lista/tocavel.directive';
import type { PedidoTempModel } from '../../model/pedido.model';
import type { ProdutoListagemDto } from '../../model/produto-listagem.dto';
import type { TabelaPrecoProdutoModel } from '../../model/produto.model';
import { ProdutoRepository } from '../../repositories/produto.repository';
import { ProdutoListagemComponent } from '../produto-listagem/produto-listagem.component';

/** The product chosen, and how much of it. */
export interface EscolhaDoRegulador {
  produto: ProdutoListagemDto;
  qutEstoque: number;
}

/** Offers what the companies hold of a product in all, and asks how much of it the order takes. */
@Component({
  selector: 'app-estoque-regulador',
  templateUrl: './estoque-regulador.component.html',
  styles: `
    produto-listagem {
      height: auto;
      min-height: 96px;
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

  /** A super offer goes on under the price table that lists it. */
  readonly produto = input.required<{ id: number; tabelaPrecoId?: number | null }>();
  readonly pedidoTemp = input<PedidoTempModel>();
  /** The price in force in the negotiation. */
  readonly tabelaPrecoProduto = input<Pick<TabelaPrecoProdutoModel, 'precoProduto'>>();

  protected readonly regulador = resource({
    params: () => ({ ...this.produto(), pedidoTemp: this.pedidoTemp() }),
    loader: async ({ params: { id, tabelaPrecoId, pedidoTemp } }): Promise<ProdutoListagemDto | undefined> => {
      const [produto] = await this.produtoRepository.findByIds([id], pedidoTemp);
      return (produto.estoqueTotal ?? 0) > 0
        ? { ...produto, preco: this.tabelaPrecoProduto()?.precoProduto, tabelaPrecoId: tabelaPrecoId ?? undefined }
        : undefined;
    },
  });

  protected readonly touchInsereNoPedido = toque('escolher a quantidade!', async (produto: ProdutoListagemDto) => {
    const maximo = produto.estoqueTotal ?? 0;
    const { botao, valores } = await this.messageService.pergunta({
      texto: html`Quantidade de <b>${produto.nome}</b>, de 1 a ${maximo.toLocaleString('pt-BR')} (estoque de todas as
        empresas):`,
      campos: [{ name: 'quantidade', type: 'number', min: 1, max: maximo, value: 1 }],
      botoes: ['Voltar', { text: 'Escolher', cssClass: 'okButton' }],
    });
    if (botao !== 'Escolher') return;
    const qutEstoque = Number(valores['quantidade']);
    if (qutEstoque >= 1 && qutEstoque <= maximo) return this.janela.fecha({ produto, qutEstoque });
    await this.messageService.alertaComOk('atencao', html`A quantidade deve ficar entre <b>1</b> e <b>${maximo}</b>.`);
  });
}
