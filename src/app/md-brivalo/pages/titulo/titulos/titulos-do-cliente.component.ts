/*
 * Shows what one client owes, split into overdue and upcoming bills with a count and a sum for
 * each half. Rows of the list pass through the period, then the halves, then the chosen group and
 * the search text, and last through paging, all as computed signals. Receipts take a separate
 * path: they are read into a map by bill id, and read again after stored ones are sent or the
 * receipt window is done. Touches on a bill open its card, generate its boleto or open that
 * window.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, effect, inject, input, linkedSignal, model, signal, untracked } from '@angular/core';
import type { InfiniteScrollCustomEvent } from '@ionic/angular';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { ArquivosUtil } from '../../../../public/arquivos/arquivos.util';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { CargaComponent } from '../../../../public/lista/carga.component';
import type { AcaoDaLinha } from '../../../../public/lista/linha.component';
import type { Lista } from '../../../../public/lista/lista';
import { alterna } from '../../../../public/util/alterna';
import { contemTexto } from '../../../../public/util/contem-texto';
import { DateUtil } from '../../../../public/util/date.util';
import { noPeriodo, type Periodo } from '../../../../public/util/periodo';
import { BoletoFileUtil } from '../../../documentos/boleto-file.util';
import { IntegracaoDaConta } from '../../../contrato/integracao-da-conta';
import type { TituloModel } from '../../../model/cliente.model';
import { totalDosTitulos } from '../../../regras/titulos';
import { BoletoTituloRepository } from '../../../repositories/boleto-titulo.repository';
import {
  type RecebimentoModel,
  RecebimentoTitulosClienteRepository,
} from '../../../repositories/recebimento-titulos-cliente.repository';
import { TituloRepository } from '../../../repositories/titulo.repository';
import { EnvioDeRecebimentos } from '../recebimento/envio-de-recebimentos';
import { ESTADO_DO_RECEBIMENTO } from '../recebimento/estado-do-recebimento';
import { RecebimentoTitulosClienteComponent } from '../recebimento/recebimento-titulos-cliente.component';
import { TituloComponent } from './titulo.component';
import { ContaPipe } from '../../../../public/util/conta.pipe';

export type GrupoDeTitulos = 'vencidos' | 'avencer';

/**
 * Both the size of the first page and the step by which scrolling adds to it.
 */
const POR_PAGINA = 20;

/** What a client owes the distributor. */
@Component({
  selector: 'app-titulos-do-cliente',
  templateUrl: './titulos-do-cliente.component.html',
  styleUrl: './titulos-do-cliente.component.css',
  imports: [CargaComponent, ContaPipe, CurrencyPipe, IonInfiniteScroll, IonInfiniteScrollContent, TituloComponent],
})
export class TitulosDoClienteComponent {
  /**
   * Has to stand above `peloValor`, whose initialiser already reads it. That setting is taken once
   * for each instance of the component.
   */
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly boletoTituloRepository = inject(BoletoTituloRepository);
  private readonly recebimentoRepository = inject(RecebimentoTitulosClienteRepository);
  private readonly tituloRepository = inject(TituloRepository);
  private readonly envioDeRecebimentos = inject(EnvioDeRecebimentos);
  private readonly boletoFileUtil = inject(BoletoFileUtil);
  private readonly arquivosUtil = inject(ArquivosUtil);
  private readonly janelaService = inject(JanelaService);
  private readonly messageService = inject(MessageService);
  private readonly dateUtil = inject(DateUtil);

  /**
   * Only selects the receipts; the bills come from `lista`, so both have to belong to the same
   * client.
   */
  readonly clienteId = input.required<number>();
  readonly lista = input.required<Lista<TituloModel>>();
  readonly texto = input('');
  readonly periodo = input<Periodo>();
  /** The half that shows alone. */
  readonly grupo = model<GrupoDeTitulos>();

  /**
   * The period is applied before the halves are formed, so the sums of the groups follow it.
   */
  readonly titulos = computed(() =>
    this.lista()
      .linhas()
      .filter(({ dataVencimento }) => noPeriodo(dataVencimento, this.periodo())),
  );
  /**
   * Both halves ask the same predicate, one of them negated, so a bill falls into exactly one and
   * the two counts add up to all of `titulos`.
   */
  private readonly titulosVencidos = computed(() => this.titulos().filter((titulo) => this.vencido(titulo)));
  private readonly titulosAvencer = computed(() => this.titulos().filter((titulo) => !this.vencido(titulo)));
  /** These accounts count what was paid of a bill as owed still. */
  protected readonly peloValor = this.integracaoDaConta.atual.somaTitulosPeloValor;
  /**
   * Built from the halves and not from `filtrados`: neither a search text nor a chosen group
   * changes the sums.
   */
  protected readonly grupos = computed(() => [
    { grupo: 'vencidos' as const, rotulo: 'Vencidos', ...this.soma(this.titulosVencidos()) },
    { grupo: 'avencer' as const, rotulo: 'A vencer', ...this.soma(this.titulosAvencer()) },
  ]);
  /**
   * Without a group both halves are searched together. The text is compared with the id, the bank
   * code and the bill number.
   */
  protected readonly filtrados = computed(() => {
    const titulos = { vencidos: this.titulosVencidos(), avencer: this.titulosAvencer(), todos: this.titulos() };
    return titulos[this.grupo() ?? 'todos'].filter(({ id, codigoBanco, numeroTitulo }) =>
      contemTexto(this.texto(), id, codigoBanco, numeroTitulo),
    );
  });
  /** A group or a search result shows whole. */
  private readonly emPaginas = computed(() => !this.grupo() && !this.texto());
  /**
   * Each recalculation of `filtrados` yields a new array, which puts this back to the first page.
   * After two loads it stands at 60; another search text or fresh rows make it 20 again.
   */
  private readonly mostrados = linkedSignal({ source: this.filtrados, computation: () => POR_PAGINA });
  protected readonly listaTitulos = computed(() =>
    this.emPaginas() ? this.filtrados().slice(0, this.mostrados()) : this.filtrados(),
  );
  /**
   * Resets together with `mostrados`, so that scrolling works again once the list has changed
   * after its end was reached.
   */
  private readonly chegouAoFim = linkedSignal({ source: this.filtrados, computation: () => false });
  protected readonly desabilitandoLoad = computed(() => !this.emPaginas() || this.chegouAoFim());

  /** The bill numbers whose cards are open. */
  protected readonly verTituloCompleto = signal<ReadonlySet<string>>(new Set());
  /**
   * Keyed by the bill's id, and replaced whole on loading, so that a changed state reaches the
   * cards.
   */
  private readonly recebimentos = signal<ReadonlyMap<number, RecebimentoModel>>(new Map());
  /** The ERP sends no bills: zeros would say that nothing is owed. */
  protected readonly semTabela = signal(false);

  constructor() {
    // A receipt waits on when its bill has left the account.
    effect(() => {
      // Read for tracking alone: new rows run the effect again even when the state stays 'pronta'.
      // Without `untracked`, signals read before the first await, such as `clienteId`, would
      // become triggers too.
      this.lista().linhas();
      if (this.lista().estado() === 'pronta') untracked(() => void this.enviandoRecebimentos());
    });
  }

  protected vencido({ dataVencimento }: TituloModel): boolean {
    return this.dateUtil.comparacaoDataAnterior(dataVencimento);
  }

  /**
   * Undefined for a bill without a receipt; otherwise `enviado` picks the state.
   */
  protected estadoDoRecebimento({ id }: TituloModel) {
    const recebimento = this.recebimentos().get(id);
    return recebimento && ESTADO_DO_RECEBIMENTO[recebimento.enviado];
  }

  /**
   * Choosing the open group a second time closes it, which shows both halves again.
   */
  protected selecionaTitulos(grupo: GrupoDeTitulos): void {
    this.grupo.update((atual) => (atual === grupo ? undefined : grupo));
  }

  /** The instalments of a bill open and close together. */
  protected touchTitulo({ numeroTitulo }: TituloModel): void {
    this.verTituloCompleto.update((abertos) => alterna(abertos, numeroTitulo));
  }

  /**
   * With 45 bills the limit goes from 20 to 40 to 60; only the next pull finds nothing more and
   * announces the end.
   */
  protected async loadData({ target }: InfiniteScrollCustomEvent): Promise<void> {
    if (this.mostrados() < this.titulos().length) this.mostrados.update((quantos) => quantos + POR_PAGINA);
    else {
      this.chegouAoFim.set(true);
      await this.messageService.usaToast('Fim da lista');
    }
    // Needed in both branches, since Ionic keeps the scroller in its loading state until it is
    // told that the load is over.
    await target.complete();
  }

  /**
   * Only a boleto that is already there is confirmed here. Without one the bill is handed on to
   * `touchGerarBoletoTituloPedido`, and nothing below runs.
   */
  protected readonly touchGerarBoletoTitulo = toque('gerar o boleto!', async (titulo: TituloModel) => {
    const boleto = await this.boletoTituloRepository.findOneDoTitulo(titulo);
    if (!boleto) return this.boletoFileUtil.touchGerarBoletoTituloPedido(titulo);
    if (await this.arquivosUtil.confirma('boleto', 'desse título'))
      await this.boletoFileUtil.getBoletoTitulo(boleto.id);
  });

  protected readonly openRecebimentoTitulo = toque('abrir o recebimento!', async (titulo: TituloModel) => {
    await this.janelaService.abreJanela(
      RecebimentoTitulosClienteComponent,
      { titulo },
      { estilo: 'modalInternoCentro' },
    );
    // Picks up a receipt entered in the window, which would otherwise not show on its bill.
    await this.carregandoRecebimentos();
  });

  /**
   * Has to come after the two handlers: fields are initialised in order, and above them it would
   * hold undefined.
   */
  protected readonly acoes: readonly AcaoDaLinha<TituloModel>[] = [
    { texto: 'Boleto', faz: this.touchGerarBoletoTitulo },
    { texto: 'Receber', faz: this.openRecebimentoTitulo },
  ];

  private soma(titulos: readonly TituloModel[]) {
    return {
      quantos: titulos.length,
      total: totalDosTitulos(titulos, this.integracaoDaConta.atual),
    };
  }

  private async enviandoRecebimentos(): Promise<void> {
    // The table is looked up only when the list is empty; with rows the answer is false at once.
    this.semTabela.set(!this.lista().linhas().length && !(await this.tituloRepository.tableExists()));
    await this.carregandoRecebimentos();
    // Receipts are loaded before sending, so that their stored states show meanwhile, and again
    // afterwards, because sending can change them.
    await this.envioDeRecebimentos.enviaGuardados();
    await this.carregandoRecebimentos();
  }

  private async carregandoRecebimentos(): Promise<void> {
    this.recebimentos.set(await this.recebimentoRepository.findAllDosTitulos(this.clienteId()));
  }
}
