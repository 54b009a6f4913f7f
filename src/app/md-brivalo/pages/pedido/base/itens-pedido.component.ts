/*
 * Draws an items tab from the page object it receives as p, which holds the state and does the
 * work. The computed signals here derive from that page: they join discounts, warnings and the
 * ERP's answer to the lines, fit the row height to that, and decide which controls show. A tap on
 * a line's action goes back to a method of the page. Child components that inject ItensPedidoBase
 * get the same page through the provider, so they share one state with this view.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { addOutline, documentAttachOutline, pieChartOutline, syncOutline } from 'ionicons/icons';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { FichaComponent } from '../../../../public/lista/ficha.component';
import { IconeComponent } from '../../../../public/lista/icone.component';
import { type AcaoDaLinha, LinhaComponent } from '../../../../public/lista/linha.component';
import { ListaComponent } from '../../../../public/lista/lista.component';
import { TocavelDirective } from '../../../../public/lista/tocavel.directive';
import {
  alturaDosItens,
  ProdutoListagemComponent,
} from '../../../components/produto-listagem/produto-listagem.component';
import { ResumoDosItensComponent } from '../../../components/resumo-dos-itens/resumo-dos-itens.component';
import type { ItemDaLista } from '../../../repositories/repositorio-itens';
import { FechoDaSuperOfertaComponent } from '../blocos/fecho-da-super-oferta.component';
import { AbaDoPedidoComponent } from './aba-do-pedido.component';
import { CestaOlComponent } from './itens-cesta.component';
import { ItensPedidoBase, type Segmento } from './itens-pedido.base';
import { ContaPipe } from '../../../../public/util/conta.pipe';

// Registers the icons once, when the module loads, so that an ion-icon can find them by name.
addIcons({ addOutline, documentAttachOutline, pieChartOutline, syncOutline });

/**
 * The Record type makes the compiler ask for an entry per Segmento, so a new segment does not
 * build until it has its texts here.
 */
const TEXTOS: Record<Segmento, { nome: string; vazia: string }> = {
  venda: { nome: 'Itens', vazia: 'Nenhum produto inserido no pedido.' },
  superOferta: { nome: 'Super Oferta', vazia: 'Nenhum produto inserido na Super Oferta.' },
  troca: { nome: 'Trocas', vazia: 'Nenhum produto inserido para troca. A troca segue com um pedido de venda.' },
  bonificacao: {
    nome: 'Bonificação',
    vazia: 'Nenhum produto inserido para bonificação. Ela segue com um pedido de venda.',
  },
  cestaOl: { nome: 'Cesta OL', vazia: '' },
  proprio: { nome: '', vazia: '' },
};

/** The view of every items tab: the lines, or what they add up to, and the basket of the logistics operator. */
@Component({
  selector: 'itens-pedido',
  templateUrl: './itens-pedido.component.html',
  styleUrl: './itens-pedido.component.css',
  imports: [
    AbaDoPedidoComponent,
    CestaOlComponent,
    ContaPipe,
    FechoDaSuperOfertaComponent,
    FichaComponent,
    IconeComponent,
    IonButton,
    IonCheckbox,
    IonFooter,
    IonIcon,
    IonLabel,
    IonSearchbar,
    IonSegment,
    IonSegmentButton,
    IonToolbar,
    LinhaComponent,
    ListaComponent,
    NgComponentOutlet,
    ProdutoListagemComponent,
    ResumoDosItensComponent,
    TocavelDirective,
  ],
  providers: [{ provide: ItensPedidoBase, useFactory: () => inject(ItensPedidoComponent).p() }],
})
export class ItensPedidoComponent {
  protected readonly flags = inject(ValidaFlagsUtil);
  protected readonly TEXTOS = TEXTOS;

  /**
   * Reading a required input before the parent has bound it throws. For that reason p() is read
   * only inside computed signals, callbacks and the provider factory, and not directly in a field
   * initializer.
   */
  readonly p = input.required<ItensPedidoBase>();

  /** The ERP has answered what it delivers of a sent order. */
  protected readonly comRetorno = computed(
    () => this.p().destino() === 'venda' && this.p().pedidoUtil.retornoStatusItensPedidoTemp().length > 0,
  );
  private readonly alturaDoItem = alturaDosItens();
  /**
   * Yields a function, and a new one once comRetorno changes, because the flag is read outside it.
   * With an answer from the ERP a line of height 60 becomes 88, the 28 being room for what was
   * delivered.
   */
  protected readonly altura = computed(() => {
    const retorno = this.comRetorno() ? 28 : 0;
    return (item: ItemDaLista) => this.alturaDoItem(item) + retorno;
  });
  /**
   * Copies a line before adding to it, so the objects in the page's own signal stay untouched.
   * When there is neither a discount, a warning nor an answer, the page's array goes through as it
   * is. Order and number of lines do not change on the way.
   */
  protected readonly linhas = computed(() => {
    const p = this.p();
    const descontosMaximos = p.descontosMaximos();
    const avisos = p.avisos();
    const comMais = descontosMaximos.size || avisos.size;
    const itens = comMais
      ? p.produtosInseridos().map((item) => {
          // Both maps are keyed by the order line and not by the product, so two lines of one
          // product keep their own discount and warning.
          const id = item.itemPedidoTempId;
          return { ...item, descontoMaximo: descontosMaximos.get(id), aviso: avisos.get(id) };
        })
      : p.produtosInseridos();
    if (!this.comRetorno()) return itens;
    const retornos = this.p().pedidoUtil.retornoStatusItensPedidoTemp();
    // Answers are matched by product. A line whose product has no answer gets quantidadeFaturada
    // undefined.
    return itens.map((item) => {
      const retorno = retornos.find(({ produtoId }) => produtoId === item.produtoId);
      return { ...item, quantidadeFaturada: retorno?.quantidadeFaturada };
    });
  });

  private readonly naCesta = computed(() => this.p().segmentValue() === 'cestaOl');
  /** The baskets are no part of a closed promotion. */
  protected readonly fechado = computed(() => (this.naCesta() ? undefined : this.p().fechado()));
  /**
   * Both conditions must hold: the page's own segment has no action buttons, even while the order
   * takes products.
   */
  protected readonly mostraAcoes = computed(() => this.p().segmentValue() !== 'proprio' && this.p().recebeProdutos());
  /** On a phone the baskets of several suppliers need the room: the button goes into the bar. */
  protected readonly cedeLugar = computed(() => this.naCesta() && this.p().cesta.totaisOl().length > 1);

  /**
   * The array is built once, but p() is read at the moment of the tap, so the action reaches the
   * page bound by then.
   */
  protected readonly acoes: readonly AcaoDaLinha<ItemDaLista>[] = [
    { texto: 'Alterar', faz: (item) => this.p().touchAlterarProdutoSelecionado(item) },
    { texto: 'Excluir', perigo: true, faz: (item) => this.p().touchDeletarProdutoSelecionado(item) },
  ];
}
