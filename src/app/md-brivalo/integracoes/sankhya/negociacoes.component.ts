/*
 * Shows the price requests of an order with their items and state, and carries out what the seller
 * does with them. The list comes from one `resource` over two tables on the device; the actions
 * write through repositories and helpers and then have it read again. Granted items are taken into
 * the order through `ItensConcedidos`, after which the surrounding page is updated and can switch
 * to its items.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, resource } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { addIcons } from 'ionicons';
import { trashOutline } from 'ionicons/icons';
import { Rede } from '../../../public/aparelho/rede';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { html, TextoHtml } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { EstadoComponent } from '../../../public/lista/estado.component';
import { ContaPipe } from '../../../public/util/conta.pipe';
import { ultimoLido } from '../../../public/util/ultimo-lido';
import { AbreNegociacao } from '../../components/negociacao/abre-negociacao';
import { ItensPedidoBase } from '../../pages/pedido/base/itens-pedido.base';
import { guardaNota, LIMITE_DA_NOTA } from '../../regras/notas';
import { PedidoUtil } from '../../util/pedido.util';
import { GravaNegociacao } from './repositories/grava-negociacao';
import { ItemPedidoNegociacaoTempRepository } from './repositories/item-pedido-negociacao-temp.repository';
import { PedidoNegociacaoTempRepository } from './repositories/pedido-negociacao-temp.repository';
import { EnvioDaNegociacao } from './envio-da-negociacao';
import { ItensConcedidos } from './itens-concedidos';
import { linhaEmPalavras } from './linha-em-palavras';
import { PEDIDO_DE_NEGOCIACAO } from './sankhya';
import { ESTADOS, type Situacao, situacaoDe } from './situacao-da-negociacao';
import type { ItemPedidoNegociacaoTempModel, PedidoNegociacaoTempModel } from './negociacao.model';

addIcons({ trashOutline });

interface Negociacao extends PedidoNegociacaoTempModel {
  produtosNegociacao: readonly ItemPedidoNegociacaoTempModel[];
  situacao: Situacao;
}

/** The requests for better prices of an order, and what was answered to them. */
@Component({
  selector: 'app-negociacoes',
  templateUrl: './negociacoes.component.html',
  styleUrl: './negociacoes.component.css',
  imports: [ContaPipe, CurrencyPipe, EstadoComponent, IonButton, IonIcon, IonTextarea],
})
export class NegociacoesComponent {
  /**
   * Needs a provider of `ItensPedidoBase` above it. The order, its lines and the chosen segment
   * belong to that page and are shared with it.
   */
  protected readonly p = inject(ItensPedidoBase);
  private readonly abreNegociacao = inject(AbreNegociacao);
  private readonly envioDaNegociacao = inject(EnvioDaNegociacao);
  private readonly itensConcedidos = inject(ItensConcedidos);
  private readonly gravaNegociacao = inject(GravaNegociacao);
  private readonly negociacaoRepository = inject(PedidoNegociacaoTempRepository);
  private readonly itemRepository = inject(ItemPedidoNegociacaoTempRepository);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly rede = inject(Rede);
  private readonly messageService = inject(MessageService);

  protected readonly ESTADOS = ESTADOS;
  private readonly flags = inject(ValidaFlagsUtil);

  /**
   * A change that touches only a request leaves these parameters as they are, so actions of that
   * kind have to call `reload` themselves.
   */
  private readonly leitura = resource({
    // Read again after every change of the order.
    params: () => ({ pedidoTempId: this.p.pedidoTemp()?.id ?? 0, itens: this.p.itens() }),
    loader: ({ params }) => this.getAllNegociacoesTemp(params.pedidoTempId),
  });
  private readonly ultimas = ultimoLido(this.leitura);
  protected readonly negociacoes = computed((): readonly Negociacao[] => this.ultimas() ?? []);
  /**
   * Tells an empty list from one not read yet: no entries count as read only while the resource
   * has a value, whereas a list with entries counts even while the next one is loading.
   */
  protected readonly lidas = computed(() => this.leitura.hasValue() || this.negociacoes().length > 0);

  /** The newest first. */
  private async getAllNegociacoesTemp(pedidoTempId: number): Promise<Negociacao[]> {
    // Both tables are read once for the whole order and joined in memory, with no query per
    // request.
    const [negociacoes, itens] = await Promise.all([
      this.negociacaoRepository.findAllByOrderingBy(['id DESC'], { pedidoTempId }),
      this.itemRepository.findAllByOrderingBy(['id'], { pedidoTempId }),
    ]);
    // `situacao` is worked out while reading, so it is only as fresh as the last reload.
    return negociacoes.map((negociacao) => ({
      ...negociacao,
      produtosNegociacao: itens.filter((item) => item.pedidoNegociacaoTempId === negociacao.id),
      situacao: situacaoDe(negociacao),
    }));
  }

  protected quantidadeEPreco(item: ItemPedidoNegociacaoTempModel): string {
    return linhaEmPalavras(item, this.flags);
  }

  /** What was asked for a former client is only shown. */
  protected valeNoPedido({ clienteId }: Negociacao): boolean {
    // Both conditions are needed: a request for client 5 stops counting when the order passes to
    // client 6, and all of them do once the order has been sent.
    return !this.p.enviado() && clienteId === this.p.pedidoTemp()?.clienteId;
  }

  /** Only as long as the server cannot have answered it. */
  protected podeMudar(negociacao: Negociacao): boolean {
    return this.valeNoPedido(negociacao) && ['aberta', 'recusada'].includes(negociacao.situacao);
  }

  protected digita({ currentTarget }: Event): void {
    const area = currentTarget as HTMLIonTextareaElement;
    // The text that `guardaNota` returns goes straight back into the field, so the field and the
    // note to be stored cannot differ. An empty field may give null, which becomes an empty text.
    const { texto, aviso } = guardaNota(area.value ?? '', 'observacao', LIMITE_DA_NOTA);
    area.value = texto;
    if (aviso) void this.messageService.usaToast(aviso);
  }

  protected readonly saveObservacaoPedidoNegociacao = toque(
    'gravar a observação!',
    async ({ id }: Negociacao, texto: string) => {
      // The note is stored in capitals, and the reload brings it back that way.
      await this.negociacaoRepository.update({ id, observacaoPedido: texto.toUpperCase() });
      this.leitura.reload();
    },
  );

  protected readonly alterProdutoNegociacao = toque('abrir o item!', async (item: ItemPedidoNegociacaoTempModel) => {
    // The saved item supplies the id and name that the window needs. `PEDIDO_DE_NEGOCIACAO` makes
    // it save to the request and not to the order.
    const produtoListagem = { id: item.produtoId, nome: item.produtoNomeStr };
    await this.abreNegociacao.abre({ produtoListagem }, PEDIDO_DE_NEGOCIACAO);
    this.leitura.reload();
  });

  protected readonly deleteProdutoNegociacao = toque('excluir o item!', async (item: ItemPedidoNegociacaoTempModel) => {
    const texto = html`<text>Deseja excluir o produto abaixo?</text> <br /><br />
      <b>${item.produtoNomeStr}</b>`;
    if (!(await this.messageService.alertaComRetorno('deleteItem', texto, 'Excluir'))) return;
    // This throws while the server may already have the request, and the reload below is then not
    // reached.
    await this.gravaNegociacao.excluirItem(item);
    this.leitura.reload();
  });

  protected readonly deleteNegociacaoTemp = toque('excluir a negociação!', async (negociacao: Negociacao) => {
    const { id, situacao, produtosNegociacao } = negociacao;
    // Looks for an order line with the product and the price of an answered item, such as product
    // 1 at 60 on both sides. The question then says that the price stays in the order, because
    // only the request is deleted. At any other price the line no longer counts as granted.
    const noPedido =
      situacao === 'respondida' &&
      this.pedidoUtil
        .produtosInseridosPedido()
        .some((linha) =>
          produtosNegociacao.some(
            ({ produtoId, valorLiquidoItem }) =>
              produtoId === linha.produtoId && valorLiquidoItem === linha.valorLiquidoItem,
          ),
        );
    const texto = html`<text>Deseja excluir a negociação <b>Nº ${id}</b>?</text> <br /><br />
      ${noPedido ? 'O preço concedido continua no pedido.' : ''}`;
    if (!(await this.messageService.alertaComRetorno('deleteItem', texto, 'Excluir'))) return;
    await this.gravaNegociacao.excluir(id);
    this.leitura.reload();
  });

  protected readonly postDataNegociacao = toque('enviar a negociação!', async ({ id }: Negociacao) => {
    // Ends here before anything is posted, so the request keeps its state and stays open to
    // changes.
    if (!(await this.rede.confere())) {
      return this.messageService.usaToast('Você não está conectado à internet!');
    }
    // A failed sending changes the request too: a refusal stores its reason, and a lost answer
    // locks it. The reload therefore stands in `finally`, and the error still goes on to `toque`.
    try {
      const { mensagem } = await this.envioDaNegociacao.postDataNegociacao(id);
      await this.messageService.sucssesLoading(mensagem);
    } finally {
      this.leitura.reload();
    }
  });

  /** Those that went in show among the items of the order. */
  protected readonly touchSalvarItemPedidoTempNegociacao = toque(
    'levar os itens ao pedido!',
    async ({ produtosNegociacao }: Negociacao) => {
      // The result can be mixed, with some items in the order and others refused for a reason.
      // Items that the seller held back appear in neither.
      const { entraram, recusados } = await this.itensConcedidos.insere(produtosNegociacao);
      // Runs even if nothing went in, and before the switch of segment, so that the item list
      // opens with the new lines.
      await this.p.atualizaPedido();
      if (entraram) this.p.touchSegmentChanged('venda');
      if (!recusados.length) return;
      const textos = recusados.map(({ nome, motivo }) => html`<b>${nome}</b><br />${motivo}`);
      // `join` makes a plain string of the pieces, so the whole is wrapped as `TextoHtml` again.
      // Names and reasons have each passed through `html` before that.
      await this.messageService.alertaComOk('atencao', new TextoHtml(textos.join('<br /><br />')));
    },
  );
}
