/*
 * Shows the appointments and starts what can be done with them. `lista` reads them from the
 * device, the search narrows them into `agendamentos`, and the map's markers follow that signal.
 * On entering the page, and when the connection returns, `startSyncAgendamentosVisita` exchanges
 * data with the server in the background and then loads `lista` again. The handlers given to
 * `acoesDaVisita` do the work of each action, and those that change an appointment reload `lista`
 * at their end.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { addIcons } from 'ionicons';
import { addOutline, filterOutline, listOutline, mapOutline, navigateOutline } from 'ionicons/icons';
import { Rede } from '../../../public/aparelho/rede';
import { FalhaServidor } from '../../../public/lib/zumel/api.service';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../public/lib/zumel/html';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { LoaderService } from '../../../public/lib/zumel/loader.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { letrasGrandes } from '../../../public/lista/escala-da-letra';
import { EstadoComponent } from '../../../public/lista/estado.component';
import { FichaComponent } from '../../../public/lista/ficha.component';
import { LinhaComponent } from '../../../public/lista/linha.component';
import { Lista } from '../../../public/lista/lista';
import { ListaComponent } from '../../../public/lista/lista.component';
import { OpcoesComponent } from '../../../public/lista/opcoes.component';
import { MapaComponent, type Marcador } from '../../../public/mapa/mapa.component';
import { Relogio } from '../../../public/relogio';
import { DateUtil } from '../../../public/util/date.util';
import { dataDoBanco } from '../../../public/util/dia';
import type { Periodo } from '../../../public/util/periodo';
import { AgendarVisitaComponent } from '../../components/agendar-visita/agendar-visita.component';
import {
  CalendarioVisitasComponent,
  type FiltroEscolhido,
} from '../../components/calendario-visitas/calendario-visitas.component';
import { IncluirVisitaComponent } from '../../components/incluir-visita/incluir-visita.component';
import { EnumStatusVisita } from '../../enum/status-visita.enum';
import type { AgendamentoVisitasModel } from '../../model/visitas.model';
import {
  type AgendamentoDaLista,
  AgendamentoVisitasRepository,
} from '../../repositories/agendamento-visitas.repository';
import { VisitasRepository } from '../../repositories/visitas.repository';
import { CormeloService } from '../../service/cormelo.service';
import { CormeloOfflineUtil } from '../../util/cormelo-offline.util';
import { estadoDaVisita } from '../../util/estados-da-visita';
import { FormatDateTimePipe } from '../../util/formatos.pipe';
import { PdfCormeloUtil } from '../../util/pdf-cormelo.util';
import { SincronizaVisitas } from '../../util/sincroniza-visitas';
import { VisitasUtil } from '../../util/visitas.util';
import { acoesDaVisita } from './acoes-da-visita';
import { LocaisDasVisitas, type MarcadorDaVisita } from './locais-das-visitas';

// Registers the icons so that `ion-icon` finds them by name.
addIcons({ addOutline, filterOutline, listOutline, mapOutline, navigateOutline });

const SEM_CANCELAR = 'Sem conexão. A visita continua marcada. Cancele quando a internet voltar.';

/** The appointments, as a list and on a map: from here a visit is scheduled, run, analysed and exported. */
@Component({
  selector: 'app-agendamentos',
  templateUrl: './agendamentos.page.html',
  styleUrl: './agendamentos.page.css',
  imports: [
    CabecalhoComponent,
    EstadoComponent,
    FichaComponent,
    FormatDateTimePipe,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    IonSearchbar,
    LinhaComponent,
    ListaComponent,
    MapaComponent,
    NgTemplateOutlet,
    OpcoesComponent,
  ],
})
export class AgendamentosPage implements ViewWillEnter {
  private readonly agendamentoRepository = inject(AgendamentoVisitasRepository);
  private readonly cormeloService = inject(CormeloService);
  private readonly rede = inject(Rede);
  private readonly janelaService = inject(JanelaService);
  private readonly loaderService = inject(LoaderService);
  private readonly locaisDasVisitas = inject(LocaisDasVisitas);
  private readonly messageService = inject(MessageService);
  private readonly offlineUtil = inject(CormeloOfflineUtil);
  private readonly pdfUtil = inject(PdfCormeloUtil);
  private readonly relogio = inject(Relogio);
  private readonly dateUtil = inject(DateUtil);
  private readonly sincronizaVisitas = inject(SincronizaVisitas);
  private readonly visitasRepository = inject(VisitasRepository);
  protected readonly visitasUtil = inject(VisitasUtil);

  protected readonly lista = new Lista(() => this.getAgendamentos());
  protected readonly textSearch = signal('');
  /**
   * Both places that change it call `recarrega` afterwards, so that the list is read again under
   * the new filter.
   */
  private readonly filtroEscolhido = signal<FiltroEscolhido | undefined>(undefined);
  protected readonly filtro = computed(() => this.filtroEscolhido()?.descricao);
  /** Handed over by the screen that opened this one; for the first list only. */
  private status = (history.state as { status?: number } | null)?.status;
  protected readonly agendamentos = computed(() => {
    // Spaces alone count as no search; any other text keeps its spaces. An empty search is
    // contained in every text, so it keeps each row that has at least one of the four fields.
    const procurado = this.textSearch().trim() ? this.textSearch().toLowerCase() : '';
    return this.lista
      .linhas()
      .filter(({ razaoSocial, cidade, uf, cnpj }) =>
        [razaoSocial, cidade, uf, cnpj].some((campo) => campo?.toLowerCase().includes(procurado)),
      );
  });

  protected readonly viewMap = signal(false);
  protected readonly marcadores = signal<readonly MarcadorDaVisita[]>([]);
  /**
   * An id and not a row, so that `noMapa` finds the current row after a reload, and nothing once
   * the search or filter leaves it out.
   */
  private readonly marcado = signal<number | undefined>(undefined);
  protected readonly noMapa = computed(() => this.agendamentos().find(({ id }) => id === this.marcado()));

  protected readonly estadoDaVisita = estadoDaVisita;
  protected readonly syncAgendamentos = this.sincronizaVisitas.syncAgendamentos;
  /**
   * A count and not a flag, because runs can overlap: the first to end must not mark the other as
   * done.
   */
  private readonly sincronizando = signal(0);
  /** On a new device everything is still on its way. */
  protected readonly esperaServidor = computed(() => this.sincronizando() > 0 && !this.lista.linhas().length);

  constructor() {
    // Begins as true so that a first run that is already online starts no sync, which
    // `ionViewWillEnter` does. After that, only a change from offline to online starts one.
    let antes = true;
    effect(() => {
      const conectada = this.rede.conectada();
      // `untracked` keeps signals that the sync reads before its first wait from becoming
      // dependencies of this effect.
      if (conectada && !antes) untracked(() => void this.startSyncAgendamentosVisita());
      antes = conectada;
    });
    effect(() => {
      const agendamentos = this.agendamentos();
      // Both signals are followed, so the markers are set again when the map opens and when the
      // rows change while it is shown.
      if (this.viewMap()) untracked(() => void this.addVisitas(agendamentos));
    });
  }

  /** In pixels: whoever sees all visits sees whose each is, and with large letters the day goes below the state. */
  protected altura(): number {
    // 116 with neither addition, 136 or 134 with one of them, 154 with both.
    return 116 + (this.visitasUtil.veTodos ? 20 : 0) + (letrasGrandes() ? 18 : 0);
  }

  ionViewWillEnter(): void {
    // Neither call is awaited: the local read starts first, so the page need not wait for the
    // server.
    void this.lista.carrega();
    void this.startSyncAgendamentosVisita();
  }

  private getAgendamentos(): Promise<AgendamentoDaLista[]> {
    // Taken and cleared before the query, so it replaces the chosen states just once. The test
    // below is against undefined because 0 is a valid status, AGENDADO.
    const status = this.status;
    this.status = undefined;
    const { dias, status: estados = [], usuarios = [] } = this.filtroEscolhido() ?? {};
    return this.agendamentoRepository.findAllDaLista({
      dias,
      status: status === undefined ? estados : [status],
      usuarios: usuarios.map(({ id }) => id),
    });
  }

  /** What waits goes to the server, and what is new there comes. The list shows what the device knows meanwhile. */
  private async startSyncAgendamentosVisita(): Promise<void> {
    // Offline, the run ends before it is counted, and `preparaOffline` is not started either.
    if (!this.rede.conectada()) return;
    this.sincronizando.update((quantas) => quantas + 1);
    try {
      // Refusals come back as a list and do not stop the run. A thrown error skips the remaining
      // steps, the reload among them, and ends in the log.
      const recusas = await this.sincronizaVisitas.envia();
      await this.sincronizaVisitas.baixa();
      // Read after the waits, so a filter chosen in the meantime counts. Its period is fetched in
      // addition to the plain call.
      const dias = this.filtroEscolhido()?.dias;
      if (dias) await this.sincronizaVisitas.baixa(dias);
      await this.lista.carrega();
      // Comes after the reload, so the list is already up to date behind the message. Only the
      // first refusal is shown, even when there are several.
      if (recusas.length) {
        const texto = html`O servidor não aceitou uma visita. Ela continua guardada neste aparelho.<br /><br />${recusas[0]}`;
        await this.messageService.alertaComOk('atencao', texto);
      }
    } catch (erro) {
      console.warn('Os agendamentos não foram atualizados', erro);
    } finally {
      // In `finally`, since a failed run would otherwise keep the count above 0 and
      // `esperaServidor` true for an empty list.
      this.sincronizando.update((quantas) => quantas - 1);
    }
    void this.offlineUtil.preparaOffline();
  }

  protected readonly startVisita = toque('abrir a visita!', async (agendamento: AgendamentoDaLista) => {
    const { status } = agendamento;
    // The two checks below, for another open visit and for a later day, apply only when this tap
    // begins a visit of his own. Otherwise the window opens directly.
    const inicia = status === EnumStatusVisita.AGENDADO && this.visitasUtil.faz(agendamento);
    const outra = inicia && (await this.findEmAndamento(agendamento));
    if (outra) {
      const situacao = outra.status === EnumStatusVisita.INICIADO ? 'está em andamento' : 'aguarda a análise';
      const texto = html`A visita a <text>${outra.razaoSocial}</text> ${situacao}.<br /><br />
        Só depois dela outra pode começar.`;
      return this.messageService.alertaComOk('atencao', texto);
    }
    // The form begins with the position.
    const dia = agendamento.dataAgendamento.slice(0, 10);
    // Compared as texts, which relies on both having year, month and day in that order. A visit of
    // today or of a past day begins without a question.
    if (inicia && dia > dataDoBanco(this.relogio.agora())) {
      const texto = html`A visita a <text>${agendamento.razaoSocial}</text> é do dia
        <b>${this.dateUtil.padronizeDate(dia)}</b>.<br /><br />
        Iniciar agora?`;
      if (!(await this.messageService.alertaComRetorno('atencao', texto, 'Iniciar'))) return;
    }
    // Opens for analysis only for someone who sees all visits, and only in PENDENTE.
    const analysis = this.visitasUtil.veTodos && status === EnumStatusVisita.PENDENTE;
    const terminou = await this.janelaService.abreJanela(IncluirVisitaComponent, { agendamento, analysis });
    // The list is read again however the window closed, while the sync follows only when it
    // reports the visit as finished.
    await this.lista.carrega();
    if (terminou) void this.startSyncAgendamentosVisita();
  });

  /** The analysis that it waits for may be done by now. */
  private async findEmAndamento(agendamento: AgendamentoDaLista) {
    const outra = await this.agendamentoRepository.findEmAndamento(agendamento);
    // Only a visit in PENDENTE is worth checking at the server. With another status, with none
    // found or without a connection, the device's answer stands.
    if (outra?.status !== EnumStatusVisita.PENDENTE || !this.rede.conectada()) return outra;
    await this.loaderService
      .durante(() => this.sincronizaVisitas.baixa())
      .catch((erro: unknown) => console.warn('A análise não foi conferida', erro));
    // Asked again because the fetch may have brought the analysis. If the fetch failed, this still
    // answers from what the device knows.
    return this.agendamentoRepository.findEmAndamento(agendamento);
  }

  private readonly touchExportar = toque('exportar a visita!', ({ id }: AgendamentoDaLista) =>
    this.pdfUtil.gerarRelatorioPorId(id),
  );

  /** One begun by mistake would keep every other from beginning. */
  private readonly touchDesfazerInicio = toque('desfazer o início da visita!', async (a: AgendamentoDaLista) => {
    const texto = html`Deseja desfazer o início da visita a <text>${a.razaoSocial}</text>?<br /><br />
      O que já foi preenchido nela se perde.`;
    if (!(await this.messageService.alertaComRetorno('deleteItem', texto, 'Desfazer'))) return;
    // A failure here is logged and the local undo still follows, so a start can be undone while
    // the server cannot be reached.
    await this.desfazNoServidor(a).catch((erro: unknown) => console.warn('O início segue no servidor', erro));
    await this.visitasRepository.desfaz(a);
    await this.lista.carrega();
  });

  /** It would bring back a start that it knows. */
  private async desfazNoServidor(agendamento: AgendamentoVisitasModel): Promise<void> {
    // A negative `id` was not given by the server, so there is no start to take back there.
    if (agendamento.id < 0 || !this.rede.conectada()) return;
    const status = (await this.cormeloService.buscaAgendamento(agendamento))?.status;
    // The server's status decides and not the row's: in any other state there, the appointment is
    // not set back to AGENDADO.
    if (status !== EnumStatusVisita.INICIADO && status !== EnumStatusVisita.ENVIAR) return;
    await this.cormeloService.sendCloudAgenda({ ...agendamento, status: EnumStatusVisita.AGENDADO });
  }

  /** For what the server has refused. Perhaps it takes the visit now: that shows first. */
  private readonly touchCorrigir = toque('corrigir a visita!', async ({ uuid }: AgendamentoDaLista) => {
    await this.loaderService.durante(() => this.sincronizaVisitas.envia());
    // Looked up by `uuid` and read afresh, since sending may have changed the row and replaced a
    // negative `id` with the server's.
    const agendamento = await this.agendamentoRepository.findOneBy({ uuid });
    if (agendamento) await this.visitasRepository.reabre(agendamento);
    await this.lista.carrega();
    const reaberto = this.lista.linhas().find((linha) => linha.uuid === uuid);
    // The reloaded row tells how it went: in INICIADO the visit opens for correction, otherwise a
    // short notice ends the action.
    if (reaberto?.status === EnumStatusVisita.INICIADO) await this.startVisita(reaberto);
    else await this.messageService.usaToast('A visita já chegou ao servidor.');
  });

  private readonly cancelAgendamento = toque('cancelar o agendamento!', async (agendamento: AgendamentoDaLista) => {
    const texto = html`Deseja cancelar a visita a <text>${agendamento.razaoSocial}</text>?`;
    if (!(await this.messageService.alertaComRetorno('deleteItem', texto, 'Cancelar visita'))) return;
    try {
      const visita = await this.visitasRepository.findOneBy({ codigoAgendamento: agendamento.id });
      await this.cormeloService.mudaEstado(agendamento, visita, EnumStatusVisita.CANCELADO);
    } catch (erro) {
      // Only a missing connection is answered here, with its own message; any other failure is
      // thrown on. The list is reloaded in each case.
      if (!(erro instanceof FalhaServidor && erro.semConexao)) throw erro;
      await this.messageService.alertaComOk('semConexao', SEM_CANCELAR);
    } finally {
      await this.lista.carrega();
    }
  });

  /**
   * Has to stay below the handlers: class fields are set in the order they are written, and this
   * one reads theirs at once, so further up it would pass on undefined.
   */
  protected readonly acoesDe = acoesDaVisita((agendamento) => this.visitasUtil.faz(agendamento), {
    abre: this.startVisita,
    desfaz: this.touchDesfazerInicio,
    corrige: this.touchCorrigir,
    exporta: this.touchExportar,
    cancela: this.cancelAgendamento,
  });

  protected readonly agendarVisita = toque('agendar a visita!', async () => {
    const agendada = await this.janelaService.abreJanela(AgendarVisitaComponent);
    // Clears the filter and the search too, so that they cannot hide the new appointment.
    if (agendada) await this.clearn();
  });

  protected readonly openCalender = toque('filtrar as visitas!', async () => {
    const filtro = await this.janelaService.abreJanela(
      CalendarioVisitasComponent,
      { filtro: this.filtroEscolhido(), dias: this.diasDaLista() },
      { estilo: 'modalInternoCentro' },
    );
    // Closing without a choice gives nothing, and the present filter stays.
    if (!filtro) return;
    this.filtroEscolhido.set(filtro);
    await this.recarrega();
  });

  /** Those that the device keeps, and whatever lies beyond. */
  private diasDaLista(): Periodo {
    const { inicio, fim } = this.sincronizaVisitas.diasConhecidos();
    // Days written year first sort as texts in calendar order, so the first and last entries are
    // the ends of the period. `inicio` and `fim` keep the array from being empty, which the `!`
    // below relies on.
    const dias = [inicio, fim, ...this.lista.linhas().map((linha) => linha.dataAgendamento.slice(0, 10))].sort();
    return { inicio: dias[0], fim: dias.at(-1)! };
  }

  /** All appointments again. */
  protected async clearn(): Promise<void> {
    this.filtroEscolhido.set(undefined);
    this.textSearch.set('');
    await this.recarrega();
  }

  private async recarrega(): Promise<void> {
    // The device's rows come first; the sync then runs unawaited and loads the list once more when
    // it is through.
    await this.lista.carrega();
    void this.startSyncAgendamentosVisita();
  }

  protected readonly touchNavegar = toque('abrir a navegação!', (agendamento: AgendamentoDaLista) =>
    this.visitasUtil.startNavegation(agendamento),
  );

  protected setViewMap(): void {
    // Cleared on each switch, so the map opens with no visit selected.
    this.marcado.set(undefined);
    this.viewMap.update((mapa) => !mapa);
  }

  protected touchMarcador(marcador: Marcador): void {
    // The cast relies on the map being given `marcadores`, whose entries carry the `id` of the
    // visit.
    this.marcado.set((marcador as MarcadorDaVisita).id);
  }

  /** The known points at once, the others as soon as the map has found them. */
  private async addVisitas(agendamentos: readonly AgendamentoDaLista[]): Promise<void> {
    this.marcadores.set(this.locaisDasVisitas.conhecidos(agendamentos));
    await this.locaisDasVisitas.procura(agendamentos);
    // `computed` gives a new array when the rows change, so a different one means that this search
    // belongs to an old list, and its result is dropped.
    if (agendamentos !== this.agendamentos()) return;
    const todos = this.locaisDasVisitas.conhecidos(agendamentos);
    // Replaced only when the search has added points, so the map does not get the same markers
    // again.
    if (todos.length > this.marcadores().length) this.marcadores.set(todos);
  }
}
