import { computed, Directive, inject, input, type OnDestroy, type OnInit, signal } from '@angular/core';
import { ValidaFlagsUtil } from '../../../../public/util/valida-flags.util';
import { EnumStatusPedido } from '../../../model/pedido.model';
import { PedidoUtil } from '../../../util/pedido.util';
import type { VariantePedido } from './variante-pedido';

/**
 * The wizard around the tabs of an order. It brings the order into `PedidoUtil`, also after a reload of the page, and
 * holds the marks that the tabs set.
 */
@Directive()
export abstract class DetalhePedidoBase implements OnInit, OnDestroy {
  protected readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  readonly pedidoUtil = inject(PedidoUtil);
  private readonly assistente = this.pedidoUtil.abreAssistente();

  /** From the address; 0 is a new order. */
  readonly id = input<string>();
  /** The visit that a new order belongs to. */
  readonly agendaId = input<string>();

  abstract readonly v: VariantePedido;

  readonly estado = signal<'carregando' | 'pronto' | 'falhou'>('carregando');
  readonly dadosPreenchidos = signal(false);
  readonly itensPreechidos = signal(false);
  readonly bonificacoesPreenchidos = signal(false);
  readonly totaisPreenchido = signal(false);
  readonly checkPreenchido = signal(false);

  readonly qutItens = computed(() => this.pedidoUtil.produtosInseridosPedido().length);
  readonly enviado = computed(() => this.pedidoUtil.pedidoTemp()?.statusPedido === EnumStatusPedido.ENVIADO);
  readonly exibeBonificacoes = computed(
    () =>
      this.v.bonificacoes &&
      Boolean(this.validaFlagsUtil.usaBonificacao || this.validaFlagsUtil.linhaDeProdutosParaBonificacao),
  );

  ngOnInit(): Promise<void> {
    return this.recuperarPedido();
  }

  ngOnDestroy(): void {
    this.pedidoUtil.fechaAssistente(this.assistente);
  }

  async recuperarPedido(): Promise<void> {
    const pedidoId = Number(this.id()) || 0;
    try {
      if (!pedidoId) this.pedidoUtil.novoPedido(Number(this.agendaId()) || 0);
      else if (this.pedidoUtil.pedidoTemp()?.id !== pedidoId) await this.pedidoUtil.abrePedidoSelecionado(pedidoId);
      this.estado.set('pronto');
    } catch (erro) {
      console.error(erro);
      this.estado.set('falhou');
    }
  }
}
