/*
 * Lists the orders that are ready and have a total, and charges the chosen one by card or by a
 * payment link. Entering the page loads the list; choosing an order fills in the client's phone
 * and e-mail and then sets `pedidoSelecionado`, on which both ways of paying depend. The choices
 * live in signals that the template and the methods share. Card and link both go out through
 * `CobraPedido.enviarDadosPagamento` and end in `termina`, which clears the choice and loads the
 * list again.
 */
import { CurrencyPipe, NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { MascaraUtil } from '../../../public/util/mascara.util';
import { reais } from '../../../public/util/reais';
import { EscolhaComponent } from '../../../public/formulario/escolha/escolha.component';
import { PedidosNoAparelho } from '../../envio/pedidos-no-aparelho';
import type { PedidoParaEnvio } from '../../repositories/repositorio-cabecalho';
import { ClienteContatoRepository } from '../../repositories/repositorios-simples';
import { CartaoComponent, type CartaoDigitado } from './cartao.component';
import { CobraPedido } from './cobra-pedido';
import { TipoPagamento } from '../../envio/pagamento.service';
import { ContaPipe } from '../../../public/util/conta.pipe';

/**
 * The Record asks for a label for each member of TipoPagamento, so a new type of payment does not
 * compile until it is named here.
 */
const NOMES: Readonly<Record<TipoPagamento, string>> = {
  [TipoPagamento.DEBITO]: 'Cartão de Débito',
  [TipoPagamento.CREDITO]: 'Cartão de Crédito',
  [TipoPagamento.LINK]: 'Via Link',
};
/**
 * The values of `tipoContato` by which `touchSelecionarPedido` picks the phone number and the
 * e-mail out of the client's contacts.
 */
const CONTATO = { telefone: 2, email: 6 };

/** Takes the payment of a finished order before it is sent: by card, or by a link for the client. */
@Component({
  selector: 'app-pagamentos',
  templateUrl: './pagamentos.page.html',
  styleUrl: './pagamentos.page.css',
  imports: [
    CabecalhoComponent,
    CartaoComponent,
    ContaPipe,
    CurrencyPipe,
    EscolhaComponent,
    FormsModule,
    IonButton,
    IonContent,
    IonInput,
    NgTemplateOutlet,
  ],
})
export class PagamentosPage implements ViewWillEnter, ViewWillLeave {
  private readonly clienteContatoRepository = inject(ClienteContatoRepository);
  private readonly cobraPedido = inject(CobraPedido);
  private readonly mascaraUtil = inject(MascaraUtil);
  private readonly messageService = inject(MessageService);
  private readonly pedidosNoAparelho = inject(PedidosNoAparelho);

  /**
   * An order whose `valorTotal` is 0 or not set is left out, as there is nothing to charge for it.
   */
  protected readonly pedidoFaturado = computed(() =>
    this.pedidosNoAparelho.pedidosProntos().filter(({ valorTotal }) => valorTotal),
  );
  /**
   * Undefined as long as no order is chosen; `cartaoSelecionado` and `touchMontandoPagamentoUrl`
   * then return without doing anything.
   */
  protected readonly pedidoSelecionado = signal<PedidoParaEnvio | undefined>(undefined);
  protected readonly tipoPagamentoEscolhido = signal<TipoPagamento | undefined>(undefined);
  protected readonly abrirCartao = signal(false);
  /**
   * The number of instalments that goes out with a card as well as with a link. It is back at 1
   * for debit and after a full reset.
   */
  protected readonly parcelaSelecionada = signal(1);
  protected readonly telefoneCliente = signal('');
  protected readonly emailCliente = signal('');
  /** What the order comes to beside the sum that is charged. */
  protected readonly foraDaCobranca = computed(() => {
    // The defaults cover an order without these fields and the case of no order at all; the result
    // is then an empty string. With 10 for super oferta and 0 for IPI, the filter drops the IPI
    // and one part remains, with no comma.
    const { valorSuperOferta = 0, valorIpi = 0 } = this.pedidoSelecionado() ?? {};
    const partes = [
      { nome: 'super oferta', valor: valorSuperOferta },
      { nome: 'IPI', valor: valorIpi },
    ].filter(({ valor }) => valor);
    return partes.map(({ nome, valor }) => `${nome} ${reais(valor)}`).join(', ');
  });
  /**
   * While no type is chosen, the name is that of the link.
   */
  protected readonly nomeDoTipo = computed(() => NOMES[this.tipoPagamentoEscolhido() ?? TipoPagamento.LINK]);
  /**
   * Twelve choices: i = 0 gives 1 and "1x", i = 11 gives 12 and "12x".
   */
  protected readonly values = Array.from({ length: 12 }, (_, i) => ({ valor: i + 1, texto: `${i + 1}x` }));
  /**
   * A template sees members of its class and not the imports of the module, so the enum has to be
   * a field to be used there.
   */
  protected readonly TipoPagamento = TipoPagamento;

  ionViewWillEnter(): void {
    void this.recuperandoPedidoFaturado();
  }

  /** Nothing of a card stays behind. */
  ionViewWillLeave(): void {
    // Despite its name, `voltarCartao` is the full reset: it closes the card and clears type,
    // instalments and order. Phone and e-mail stay, but the next order chosen overwrites them.
    this.touchVoltarLista('voltarCartao');
  }

  /**
   * The list is read before the charges are checked, so it does not wait for that check. The
   * second read happens when `confereCobrancas` answers true; otherwise the first one stands.
   */
  protected readonly recuperandoPedidoFaturado = toque('carregar os pedidos!', async () => {
    await this.pedidosNoAparelho.recuperandoPedidosNaoEnviado();
    if (await this.cobraPedido.confereCobrancas()) await this.pedidosNoAparelho.recuperandoPedidosNaoEnviado();
  });

  protected readonly touchSelecionarPedido = toque('abrir o pagamento!', async (pedido: PedidoParaEnvio) => {
    // A negative answer means that the order is not opened for payment: the choice is cleared and
    // the list loaded again.
    if (!(await this.cobraPedido.consultaDadosPagamento(pedido.id))) return this.termina();
    // The main contact comes first, then the lowest id, and `find` below takes the first match.
    // With e-mails under id 3 (principal 0) and id 8 (principal 1), the one under id 8 is taken.
    const contatos = await this.clienteContatoRepository.findAllByOrderingBy(['principal DESC', 'id'], {
      clienteId: pedido.clienteId,
    });
    const contato = (tipo: number) => contatos.find(({ tipoContato }) => tipoContato === tipo)?.contato ?? '';
    this.telefoneCliente.set(this.mascaraUtil.formatTel(contato(CONTATO.telefone)) ?? '');
    this.emailCliente.set(contato(CONTATO.email));
    // Set last, so that phone and e-mail are already filled in when the order counts as chosen.
    this.pedidoSelecionado.set(pedido);
  });

  protected touchTipoPagamento(escolha: 'debito' | 'credito' | 'pagUrl' | 'mudar' | 'irCartao'): void {
    if (escolha === 'debito') {
      this.tipoPagamentoEscolhido.set(TipoPagamento.DEBITO);
      // Debit is paid at once, so a number of instalments picked earlier for credit must not go
      // along.
      this.parcelaSelecionada.set(1);
    }
    if (escolha === 'credito') this.tipoPagamentoEscolhido.set(TipoPagamento.CREDITO);
    if (escolha === 'pagUrl') this.tipoPagamentoEscolhido.set(TipoPagamento.LINK);
    if (escolha === 'mudar') this.tipoPagamentoEscolhido.set(undefined);
    // Runs for every choice: `irCartao` opens the card, and the other four close it.
    this.abrirCartao.set(escolha === 'irCartao');
  }

  /** From the card back to the order, from there back to the list. */
  protected touchVoltarLista(de: 'voltarCartao' | 'verificaPedido'): void {
    this.abrirCartao.set(false);
    // `verificaPedido` closes just the card; order, type and instalments are kept.
    if (de === 'verificaPedido') return;
    this.tipoPagamentoEscolhido.set(undefined);
    this.parcelaSelecionada.set(1);
    this.pedidoSelecionado.set(undefined);
  }

  protected readonly cartaoSelecionado = toque('fazer o pagamento!', async (cartao: CartaoDigitado) => {
    const pedido = this.pedidoSelecionado();
    const tipo = this.tipoPagamentoEscolhido();
    if (!pedido || !tipo) return;
    // The seller sees the last four digits of the card and the same `valorTotal` that is charged
    // below. When `foraDaCobranca` is empty, the sentence about the sums outside the charge is
    // left out.
    const { botao } = await this.messageService.pergunta({
      subHeader: `Pagamento do pedido #${pedido.id}`,
      texto: html`Cartão <b>${tipo === TipoPagamento.DEBITO ? 'Débito' : 'Crédito'}</b> final
        <b>${String(cartao.numero).slice(-4)}</b>.<br /><br />
        <span class="falha">Valor: ${reais(pedido.valorTotal)}!</span><br /><br />
        ${this.foraDaCobranca() && html`Não entra na cobrança: <b>${this.foraDaCobranca()}</b>.<br /><br />`}
        <b>Você confirma o pagamento?</b>`,
      botoes: ['Não', { text: 'Sim', cssClass: 'okButton' }],
    });
    // Any answer other than the exact text of the button, "Sim", ends here before anything is
    // charged.
    if (botao !== 'Sim') return;
    const valores = { parcelas: this.parcelaSelecionada(), valorPedido: pedido.valorTotal };
    // `valores` is spread after the card, so its instalments and order value win over fields of
    // the same name in what was typed.
    await this.cobraPedido.enviarDadosPagamento(pedido, {
      tipo,
      cartao: { ...cartao, ...valores, bandeira: 'cartao' },
    });
    await this.termina();
  });

  protected readonly touchMontandoPagamentoUrl = toque('gerar o link!', async () => {
    const pedido = this.pedidoSelecionado();
    if (!pedido) return;
    // Formatted again because the number may have been edited since the order was chosen. Without
    // a usable result the field is emptied and no link is requested.
    const telefone = this.mascaraUtil.formatTel(this.telefoneCliente());
    if (!telefone) {
      this.telefoneCliente.set('');
      await this.messageService.pergunta({ texto: 'Telefone inválido!', botoes: ['Ok'] });
      return;
    }
    const email = this.emailCliente();
    const { clienteId, valorTotal: valorPedido } = pedido;
    const { statusPagamento } = await this.cobraPedido.enviarDadosPagamento(pedido, {
      tipo: TipoPagamento.LINK,
      pagamentoUrl: { clienteId, telefone, email, valorPedido, parcelas: this.parcelaSelecionada() },
    });
    // The message that the link went out belongs to the status AGUARDANDO; with another status the
    // page goes straight on to `termina`.
    if (statusPagamento === 'AGUARDANDO') {
      const texto = html`O link de pagamento foi enviado para <b>${telefone}</b> e <b>${email}</b>!`;
      await this.messageService.alertaComOk('check', texto);
    }
    await this.termina();
  });

  private async termina(): Promise<void> {
    // Cleared before the reload, so that the order just dealt with is not still chosen while the
    // list is read. If the sending before it throws, `termina` is not reached and the choice
    // stays.
    this.touchVoltarLista('voltarCartao');
    await this.recuperandoPedidoFaturado();
  }
}
