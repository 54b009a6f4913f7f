/*
 * Derives from one order what its card displays: colours, icon, status text, ERP number, facts and
 * total. The values are signals computed from the required order input, so a new order object
 * refreshes them without further calls. Unfolding is the card's own state, a two-way model that
 * the parent can also set, and a tap on it scrolls the answer into view after rendering.
 */
import { CurrencyPipe, DecimalPipe } from '@angular/common';
import {
  afterNextRender,
  Component,
  computed,
  type ElementRef,
  inject,
  Injector,
  input,
  model,
  output,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { checkmarkDoneOutline, chevronDownOutline, chevronUpOutline, createOutline, sendOutline } from 'ionicons/icons';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { fonteSobre } from '../../../public/util/fonte-sobre';
import { soma } from '../../../public/util/soma';
import { EnumStatusPedido } from '../../model/pedido.model';
import type { PedidoDoCartao } from '../../repositories/pedido-temp.repository';
import { situacaoNoErp } from '../../repositories/retornos-dos-pedidos';
import { StatusPedidoUtil } from '../../util/status-pedido.util';
import { corDoPedido, fatosDoPedido, numeroNoErp, pronto, semItens, temRetorno } from './cartao-do-pedido';

addIcons({ checkmarkDoneOutline, chevronDownOutline, chevronUpOutline, createOutline, sendOutline });

/**
 * Statuses without an entry here get the double check mark in `icone`.
 */
const ICONES: Readonly<Record<number, string>> = {
  [EnumStatusPedido.FINALIZADO]: 'send-outline',
  [EnumStatusPedido.ABERTO]: 'create-outline',
};

/** The card of an order in the order list. What stands inside is shown beside the client. */
@Component({
  selector: 'app-pedido-listagem',
  templateUrl: './pedido-listagem.component.html',
  styleUrl: './pedido-listagem.component.css',
  imports: [CurrencyPipe, DecimalPipe, IonButton, IonIcon],
})
export class PedidoListagemComponent {
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly statusPedidoUtil = inject(StatusPedidoUtil);

  /**
   * Kept for `touchRetorno`: it runs on a tap, outside an injection context, where
   * `afterNextRender` must be handed an injector.
   */
  private readonly injector = inject(Injector);
  private readonly retorno = viewChild<ElementRef<HTMLElement>>('retorno');

  readonly pedido = input.required<PedidoDoCartao>();
  /** What the ERP has answered is unfolded. */
  readonly retornoAberto = model(false);
  readonly tocado = output();
  readonly envia = output();

  protected readonly cor = computed(() => corDoPedido(this.pedido()));
  protected readonly fonte = computed(() => fonteSobre(this.cor()));
  protected readonly icone = computed(() => ICONES[this.pedido().statusPedido ?? -1] ?? 'checkmark-done-outline');
  /**
   * What `situacaoNoErp` says wins; only when it gives nothing does the text of the order's own
   * status show.
   */
  protected readonly status = computed(() => {
    const pedido = this.pedido();
    return situacaoNoErp(pedido) || this.statusPedidoUtil.atualizarStatusSemCor(pedido.statusPedido ?? -1);
  });
  protected readonly numeroNoErp = computed(() => numeroNoErp(this.pedido()));
  protected readonly quantidadeCortada = computed(() => soma(this.pedido().retornos, (r) => r.quantidadeCortada));
  protected readonly fatos = computed(() => fatosDoPedido(this.pedido()));
  protected readonly semItens = computed(() => semItens(this.pedido()));
  protected readonly pronto = computed(() => pronto(this.pedido()));
  protected readonly temRetorno = computed(() => temRetorno(this.pedido()));
  /**
   * Read once when the card is created, so a later change of the flag does not reach a card that
   * already exists.
   */
  protected readonly semSt = this.flags.usaVlrPrdListaPedidoTemp;
  /**
   * With the flag set, a total of 100 with 15 of ST shows as 85; a missing ST takes nothing off.
   */
  protected readonly total = computed(() => {
    const { valorTotal, valorSt } = this.pedido();
    return this.semSt ? valorTotal - (valorSt ?? 0) : valorTotal;
  });

  /** Of the last card it would unfold below the edge. */
  protected touchRetorno(): void {
    this.retornoAberto.update((aberto) => !aberto);
    const mostra = () => this.retorno()?.nativeElement.scrollIntoView({ block: 'nearest' });
    // The scroll waits for the next render, because the unfolded height does not exist yet right
    // after the update. Where the view holds no `retorno` element, nothing scrolls.
    afterNextRender(mostra, { injector: this.injector });
  }
}
