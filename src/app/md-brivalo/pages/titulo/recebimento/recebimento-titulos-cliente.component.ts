/*
 * Lets the seller enter a payment for one bill, or delete one already taken. The stored receipt
 * and the typed text are signals, and the open balance and the remainder are computed from them,
 * so they follow each keystroke. Registering checks the amount here and leaves storing and sending
 * to `EnvioDeRecebimentos`; the state of the receipt it returns decides whether the window closes
 * and which message appears.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, input, type OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { html } from '../../../../public/lib/zumel/html';
import { Janela } from '../../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { arredonda } from '../../../../public/util/arredonda';
import { DateUtil } from '../../../../public/util/date.util';
import { numeroDe } from '../../../../public/util/numero-de';
import { reais } from '../../../../public/util/reais';
import { EsvaziaAoFocarDirective } from '../../../../public/formulario/esvazia-ao-focar/esvazia-ao-focar.directive';
import { IntegracaoDaConta } from '../../../contrato/integracao-da-conta';
import type { TituloModel } from '../../../model/cliente.model';
import { saldoDoTitulo } from '../../../regras/titulos';
import {
  EnumEnvioRecebimento,
  type RecebimentoModel,
  RecebimentoTitulosClienteRepository,
} from '../../../repositories/recebimento-titulos-cliente.repository';
import { EnvioDeRecebimentos } from './envio-de-recebimentos';

const { ENVIADO, RECUSADO } = EnumEnvioRecebimento;

/** A payment for one bill, taken in the field. */
@Component({
  selector: 'app-recebimento-titulos-cliente',
  templateUrl: './recebimento-titulos-cliente.component.html',
  styleUrl: './recebimento-titulos-cliente.component.css',
  imports: [CurrencyPipe, EsvaziaAoFocarDirective, IonButton, IonInput],
})
export class RecebimentoTitulosClienteComponent implements OnInit {
  private readonly recebimentoRepository = inject(RecebimentoTitulosClienteRepository);
  private readonly envioDeRecebimentos = inject(EnvioDeRecebimentos);
  private readonly messageService = inject(MessageService);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly flags = inject(ValidaFlagsUtil);
  protected readonly dateUtil = inject(DateUtil);
  readonly janela = inject<Janela>(Janela);

  readonly titulo = input.required<TituloModel>();

  protected readonly recebimentoTituloCliente = signal<RecebimentoModel | undefined>(undefined);
  protected readonly digitado = signal('0');
  protected readonly falha = signal('');
  /**
   * Text that gives no number counts as 0, which `touchReceber` turns away.
   */
  protected readonly valorRecebido = computed(() => numeroDe(this.digitado(), true) ?? 0);

  /** One that the server has refused pays nothing. */
  protected readonly anterior = computed(() => {
    const recebimento = this.recebimentoTituloCliente();
    return recebimento?.enviado === RECUSADO ? undefined : recebimento;
  });
  protected readonly jaEnviado = computed(() => this.anterior()?.enviado === ENVIADO);
  /** With what the client owes for paying late. */
  protected readonly saldo = computed(() => saldoDoTitulo(this.titulo(), this.integracaoDaConta.atual) ?? 0);
  /**
   * A balance of 100 with an earlier receipt of 30 leaves 70 open; a refused receipt takes nothing
   * off.
   */
  private readonly aberto = computed(() => this.saldo() - (this.anterior()?.valorPago ?? 0));
  /**
   * With 70 open, typing 50 leaves 20 and typing 80 gives -10, which `touchReceber` reports as too
   * much. Rounding keeps a tiny floating-point remainder from counting as negative.
   */
  protected readonly valorFinal = computed(() =>
    arredonda(this.aberto() - this.valorRecebido(), this.flags.casasDecimais),
  );

  /**
   * The bill is a required input and cannot be read in the constructor, so the receipt is loaded
   * here.
   */
  ngOnInit(): Promise<void> {
    return this.carregaRecebimento();
  }

  private async carregaRecebimento(): Promise<void> {
    const { id, clienteId } = this.titulo();
    // The repository answers for all bills of the client; without a receipt for this one the
    // signal becomes undefined.
    this.recebimentoTituloCliente.set((await this.recebimentoRepository.findAllDosTitulos(clienteId)).get(id));
  }

  protected recalcularValores(texto: string): void {
    // The message belonged to the old text, so typing removes it.
    this.falha.set('');
    this.digitado.set(texto);
  }

  protected readonly touchExcluir = toque('excluir o recebimento!', async (recebimento: RecebimentoModel) => {
    const texto = html`Excluir o recebimento de <b>${reais(recebimento.valorPago)}</b>?`;
    if (!(await this.messageService.alertaComRetorno('deleteItem', texto, 'Excluir'))) return;
    // The receipt on screen may be out of date: a send may have started since it was loaded, and
    // then it stays.
    const excluiu = await this.envioDeRecebimentos.exclui(recebimento);
    // Loaded again in both cases, so the window shows the real state before the message explains
    // why nothing was deleted.
    await this.carregaRecebimento();
    if (!excluiu) await this.messageService.alertaComOk('atencao', 'O recebimento já saiu para o servidor.');
  });

  protected readonly touchReceber = toque('registrar o recebimento!', async () => {
    // Rounded before the check: with two decimal places 0.004 becomes 0 and is not registered as a
    // payment.
    const valorPago = arredonda(this.valorRecebido(), this.flags.casasDecimais);
    if (valorPago <= 0) return this.falha.set('Digite o valor recebido.');
    if (this.valorFinal() < 0) return this.falha.set('O valor é maior que o saldo em aberto.');
    // Throws when the bill already has a receipt that was not refused; the code below is then
    // skipped and the window stays open.
    const { enviado } = await this.envioDeRecebimentos.registra(this.titulo(), valorPago);
    // `envia` has already shown the refusal, and the open window lets the seller try again.
    if (enviado === RECUSADO) return;
    // Closed before the message, since the receipt is stored by now whether or not it was sent.
    await this.janela.fecha();
    if (enviado === ENVIADO) return this.messageService.usaToast('Recebimento enviado com sucesso!', 'success');
    // What remains is a receipt that still waits: it was stored but not confirmed.
    await this.messageService.alertaComOk(
      'semConexao',
      'O servidor não respondeu. O recebimento ficou guardado e será enviado na próxima sincronização.',
    );
  });
}
