/*
 * Draws two lists from the signals of PedidosNoAparelho, orders ready to send and open ones, and
 * turns taps into opening an order, sending one or sending all. paraEnviar makes the rows of both
 * lists, and oQueFalta words the amount and what is missing. Sends go to EnvioDePedidos or
 * EnvioEmLote; recuperandoPedidosNaoEnviado then reads the orders again, so that the lists follow
 * what was sent. While either send runs, the list of ready orders is told so and the button for
 * all is disabled.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { toque } from '../../../../public/lib/zumel/toque';
import type { ProgressoDaSync } from '../../../../public/sincronizacao/corrida-da-sync';
import { conta } from '../../../../public/util/conta';
import { reais } from '../../../../public/util/reais';
import { type ParaEnviar, ParaEnviarComponent } from '../../../components/para-enviar/para-enviar.component';
import { EnvioDePedidos } from '../../../envio/envio-de-pedidos';
import { EnvioEmLote } from '../../../envio/envio-em-lote';
import { PedidosNoAparelho, soFaltaACesta } from '../../../envio/pedidos-no-aparelho';
import { aPagar } from '../../../regras/a-pagar';
import type { PedidoParaEnvio } from '../../../repositories/repositorio-cabecalho';
import { AbrePedido } from '../../pedido/abre-pedido';

/** Open orders on this screen; the others stand in the list of orders. */
const MOSTRADOS = 3;

/** The orders that the server does not have yet: those that only have to be sent, and those that aren't finished. */
@Component({
  selector: 'app-pedidos-por-enviar',
  template: `
    @if (prontos().length) {
      <app-para-enviar
        titulo="Prontos para enviar"
        [itens]="prontos()"
        [ocupado]="touchEnviar.ocupado() || touchEnviarTodos.ocupado()"
        (abre)="touchAbrirPedido($event.id)"
        (envia)="touchEnviar($event.id)"
      >
        @if (prontos().length > 1) {
          <ion-button
            class="secundario"
            expand="block"
            [disabled]="touchEnviar.ocupado() || touchEnviarTodos.ocupado()"
            (click)="touchEnviarTodos()"
          >
            @if (progresso(); as p) {
              Enviando {{ p.feitas + 1 }} de {{ p.total }}…
            } @else {
              Enviar todos os {{ prontos().length }}
            }
          </ion-button>
          @if (progresso()) {
            <ion-button expand="block" fill="clear" (click)="corrida.abort()">Parar</ion-button>
          }
        }
      </app-para-enviar>
    }
    @if (porFinalizar().length) {
      <app-para-enviar
        titulo="Em aberto"
        [itens]="porFinalizar().slice(0, mostrados)"
        (abre)="touchAbrirPedido($event.id, $event.naCesta)"
      >
        @if (porFinalizar().length > mostrados) {
          <ion-button fill="clear" routerLink="/pedido">Ver todos os {{ porFinalizar().length }}</ion-button>
        }
      </app-para-enviar>
    }
  `,
  styles: `
    ion-button[expand] {
      margin-top: 12px;
    }
  `,
  imports: [IonButton, ParaEnviarComponent, RouterLink],
})
export class PedidosPorEnviarComponent {
  private readonly abrePedido = inject(AbrePedido);
  private readonly envioDePedidos = inject(EnvioDePedidos);
  private readonly envioEmLote = inject(EnvioEmLote);
  private readonly messageService = inject(MessageService);
  private readonly pedidosNoAparelho = inject(PedidosNoAparelho);

  protected readonly prontos = computed(() => this.pedidosNoAparelho.pedidosProntos().map((p) => paraEnviar(p, true)));
  /** The sending leaves them out, so that none must be forgotten. */
  protected readonly porFinalizar = computed(() =>
    this.pedidosNoAparelho.pedidosPorFinalizar().map((p) => paraEnviar(p, false)),
  );
  /**
   * The template sees only members of the class. With 5 open orders it shows 3 rows and a button
   * that says 5; with 3 or fewer there is no button.
   */
  protected readonly mostrados = MOSTRADOS;
  /** Set while several orders are being sent. */
  protected readonly progresso = signal<ProgressoDaSync | undefined>(undefined);
  /**
   * Belongs to the latest run of touchEnviarTodos; the button Parar aborts the controller that
   * stands here.
   */
  protected corrida = new AbortController();

  protected readonly touchAbrirPedido = toque('abrir o pedido!', (id: number, naCesta?: boolean) =>
    this.abrePedido.abrirPedido(id, undefined, naCesta),
  );

  protected readonly touchEnviar = toque('enviar o pedido!', async (id: number) => {
    await this.envioDePedidos.enviarPedidoTempPronto(id);
    await this.pedidosNoAparelho.recuperandoPedidosNaoEnviado();
  });

  protected readonly touchEnviarTodos = toque('enviar os pedidos!', async () => {
    // An aborted controller stays aborted, so each run needs its own. The signal is kept in a
    // local too, so that the catch below asks about this run.
    const { signal: sinal } = (this.corrida = new AbortController());
    const pedidos = this.pedidosNoAparelho.pedidosProntos();
    try {
      if (await this.envioEmLote.envia(pedidos, { progresso: this.progresso, sinal })) {
        await this.messageService.sucssesLoading(`${conta(pedidos.length, 'pedido enviado', 'pedidos enviados')}!`);
      }
    } catch (erro) {
      // After Parar whatever was thrown is dropped, since the seller wanted the end; otherwise it
      // goes on to toque.
      if (!sinal.aborted) throw erro;
    } finally {
      // Runs after success, stop and failure alike: the button would otherwise keep showing the
      // count, and orders sent before a stop could still stand in the list.
      this.progresso.set(undefined);
      await this.pedidosNoAparelho.recuperandoPedidosNaoEnviado();
    }
  });
}

/** `naCesta`: what it lacks is there. */
function paraEnviar(pedido: PedidoParaEnvio, pronto: boolean): ParaEnviar & { id: number; naCesta: boolean } {
  const { id, clienteId, razaoSocial } = pedido;
  // An order 12 without retornoPedidoId and with 150 to pay reads "#12 · R$ 150,00" when ready and
  // gains " · falta finalizar" when not; filter drops the false that && leaves.
  const detalhe = [`#${pedido.retornoPedidoId || id}`, ...oQueFalta(pedido, pronto)].filter(Boolean).join(' · ');
  return { id, nome: razaoSocial || `Cliente ${clienteId}`, detalhe, pronto, naCesta: soFaltaACesta(pedido) };
}

/**
 * The first case that fits wins: a basket still to send, then an amount to pay, then items under
 * negotiation. What is left has no amount, so quantidadeItens 2 and itensSemVenda 1 are told as 3
 * items of bonus or exchange.
 */
function oQueFalta(pedido: PedidoParaEnvio, pronto: boolean): (string | false)[] {
  if (soFaltaACesta(pedido)) return [reais(pedido.valorNaCesta), 'falta enviar a cesta OL'];
  const total = aPagar(pedido);
  if (total) return [reais(total), !pronto && 'falta finalizar'];
  const { itensEmNegociacao, itensSemVenda, quantidadeItens } = pedido;
  if (itensEmNegociacao) return [conta(itensEmNegociacao, 'item', 'itens'), 'falta enviar a negociação'];
  return [`Bonificação ou troca: ${conta(quantidadeItens + itensSemVenda, 'item', 'itens')}`, 'falta a venda'];
}
