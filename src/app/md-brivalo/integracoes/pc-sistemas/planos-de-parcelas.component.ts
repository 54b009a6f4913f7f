/*
 * Offers the plans that the totals page works out and hands each choice back to it for saving. The
 * plan and its due dates live in the page; the only state here is whether the block was opened by
 * hand. A due date goes through a window and a check of the minimum before the page gets it.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { calendarOutline } from 'ionicons/icons';
import { EscolhaComponent } from '../../../public/formulario/escolha/escolha.component';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { Relogio } from '../../../public/relogio';
import { reais } from '../../../public/util/reais';
import { primeiroVencimento, ultimoVencimento, venceCedoDemais } from './vencimentos-das-parcelas';
import { TotaisPedidoBase } from '../../pages/pedido/base/totais-pedido.base';
import type { TotaisPcSistemasPage } from './totais-pc-sistemas.page';
import { DiaDoVencimentoComponent } from './dia-do-vencimento.component';

addIcons({ calendarOutline });

/** Instalments from ready plans, for the terms that come with them; the seller sets only the due dates. */
@Component({
  selector: 'planos-de-parcelas',
  templateUrl: './planos-de-parcelas.component.html',
  styleUrl: './planos-de-parcelas.component.css',
  imports: [CurrencyPipe, EscolhaComponent, IonButton, IonIcon],
})
export class PlanosDeParcelasComponent {
  private readonly janelaService = inject(JanelaService);
  private readonly messageService = inject(MessageService);
  private readonly relogio = inject(Relogio);

  /**
   * The base class is the injection token, and the cast is not checked at run time: the component
   * works only inside a page that has the plans of TotaisPcSistemasPage.
   */
  protected readonly p = inject(TotaisPedidoBase) as TotaisPcSistemasPage;

  private readonly aberto = signal(false);
  /**
   * A plan that is already stored shows the block without a tap.
   */
  protected readonly exibeParcelamentoIntuitivo = computed(() => this.aberto() || this.p.parcelasDoPlano().length > 0);
  /** Each plan costs the client a fee, so one that was chosen can go again. */
  protected readonly opcoes = computed(() =>
    this.p.parcelasDoPlano().length ? [{ valor: 0, texto: 'Não parcelar' }, ...this.planos()] : this.planos(),
  );
  /**
   * The value is the number of instalments, which escolherPlano takes as it is; 0 is left free for
   * "Não parcelar".
   */
  protected readonly planos = computed(() =>
    this.p
      .planosOferecidos()
      .map((plano) => ({ valor: plano.parcela, texto: `${plano.parcela} x ${reais(plano.valorParcela)}` })),
  );

  protected enableParcelamentoIntuitivo(): void {
    this.aberto.set(true);
  }

  protected readonly touchPlano = toque('escolher as parcelas!', (parcelas: number) => this.p.escolherPlano(parcelas));

  protected readonly touchVencimento = toque('escolher o vencimento!', async (posicao: number) => {
    const hoje = this.relogio.agora();
    const vencimentos = this.p.parcelasDoPlano().map(({ vencimentoParcela }) => vencimentoParcela);
    const { prazoMaximo } = this.p.flags;
    // The window works with yyyy-mm-dd and the page with dd/mm/yyyy, so 10/01/2027 goes in as
    // 2027-01-10 and is turned round again when saved. An instalment without a date gets a
    // suggestion instead.
    const dia =
      vencimentos[posicao]?.split('/').reverse().join('-') ?? primeiroVencimento(hoje, vencimentos, prazoMaximo);
    const titulo = `Vencimento da parcela ${posicao + 1}`;
    const escolhido = await this.janelaService.abreJanela(
      DiaDoVencimentoComponent,
      { titulo, dia, ultimo: ultimoVencimento(hoje, prazoMaximo) },
      { estilo: 'modalInternoCentro' },
    );
    // Closing the window without a choice keeps the date as it was.
    if (!escolhido) return;
    // The page checks this again at the end, because days may pass between the choice and the
    // closing of the order.
    if (venceCedoDemais(escolhido, hoje)) {
      return this.messageService.alertaComOk('atencao', 'O prazo mínimo é de 7 dias!');
    }
    await this.p.definirVencimento(posicao, escolhido.split('-').reverse().join('/'));
  });
}
