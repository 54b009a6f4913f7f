/*
 * Runs the agenda's synchronisation from one screen, with estado as its guide. It starts as
 * 'verificando', becomes 'pronto' or 'semConexao' after the check of the connection, 'tabelas'
 * during a run, and then 'pronto' or 'falha'. touchValidaMigracao holds a run back while something
 * has to be settled first, and the outcome reported by CorridaDaSync decides what follows. With
 * syncDiaria set, a ready connection starts the run without a tap.
 */
import { booleanAttribute, Component, computed, inject, input, signal } from '@angular/core';
import type { ViewDidLeave, ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { NavController } from '@ionic/angular/nav-controller';
import { addIcons } from 'ionicons';
import { refreshOutline, syncOutline } from 'ionicons/icons';
import { PedidosEnviados } from '../../../md-brivalo/envio/pedidos-enviados';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { CorridaDaSync } from '../../../public/sincronizacao/corrida-da-sync';
import { SyncParadaComponent } from '../../../public/sincronizacao/sync-parada.component';
import { conta } from '../../../public/util/conta';
import { DateUtil } from '../../../public/util/date.util';
import { mensagemDe } from '../../../public/util/mensagem-de';
import { FonteDoAparelho } from '../../fonte/fonte-do-aparelho';
import type { AgendaModel } from '../../model/agenda.model';
import { SincronizaAgenda } from '../../sync/sincroniza-agenda';
import { AgendaUtil } from '../../util/agenda.util';

addIcons({ refreshOutline, syncOutline });

/** Reports the seller's visits and brings the agenda of today. */
@Component({
  selector: 'app-sincronizacao',
  templateUrl: './sincronizacao.page.html',
  styleUrl: './sincronizacao.page.css',
  imports: [CabecalhoComponent, IonButton, IonContent, IonFooter, IonIcon, IonProgressBar, SyncParadaComponent],
  providers: [CorridaDaSync],
})
export class SincronizacaoPage implements ViewWillEnter, ViewDidLeave {
  private readonly agendaUtil = inject(AgendaUtil);
  /**
   * Provided by this component, so each instance of the page has a run of its own.
   */
  protected readonly corrida = inject(CorridaDaSync);
  private readonly dateUtil = inject(DateUtil);
  private readonly fonteDoAparelho = inject(FonteDoAparelho);
  private readonly messageService = inject(MessageService);
  private readonly nav = inject(NavController);
  private readonly pedidosEnviados = inject(PedidosEnviados);
  private readonly sincronizaAgenda = inject(SincronizaAgenda);

  /** From the address: starts by itself. */
  readonly syncDiaria = input(false, { transform: booleanAttribute });

  protected readonly estado = signal<'verificando' | 'semConexao' | 'pronto' | 'tabelas' | 'falha'>('verificando');
  protected readonly progresso = this.corrida.progresso;
  protected readonly andamento = computed(() => {
    // Before there is any progress this is 0 of 0, and the test of total avoids dividing by zero.
    // With 3 of 12 done the result is 0.25.
    const { feitas, total } = this.progresso() ?? { feitas: 0, total: 0 };
    return total ? feitas / total : 0;
  });
  protected readonly dataUltimaSync = signal('');
  protected readonly tabelasRestantes = signal(0);
  /**
   * True from entering the page until leaving it. It is read after the wait for the connection,
   * when the seller may already be elsewhere.
   */
  private aberta = false;

  async ionViewWillEnter(): Promise<void> {
    this.aberta = true;
    this.dataUltimaSync.set(this.dateUtil.verificaDataUltimaSyncAgenda()?.dataUltimaSync ?? '');
    // A run under way is left alone when the page is entered again: a new check would overwrite
    // 'tabelas' and, with syncDiaria set, could go on to ask for a second run.
    if (this.estado() !== 'tabelas') await this.verificaDadosUsuario();
  }

  ionViewDidLeave(): void {
    this.aberta = false;
  }

  protected async verificaDadosUsuario(): Promise<void> {
    this.estado.set('verificando');
    const conexao = await this.corrida.verificaConexao();
    if (conexao === 'impossivel') return;
    this.estado.set(conexao === 'pronta' ? 'pronto' : 'semConexao');
    // The check takes time, and the seller may have left meanwhile. The state is still updated,
    // but no run starts by itself from a page that is not on display.
    if (this.estado() !== 'pronto' || !this.aberta) return;
    if (this.syncDiaria()) await this.touchValidaMigracao();
  }

  /** Orders of visits go first, and a visit under way is finished first. */
  protected readonly touchValidaMigracao = toque('sincronizar a agenda!', async () => {
    // Both checks come before estado changes, so a run that is held back leaves the screen as it
    // was. A true result from the first one ends the tap here, and the visits under way are then
    // not looked up.
    if (await this.agendaUtil.validaAgendaParaSincronizar()) return;
    const emAndamento = await this.agendaUtil.emAndamento();
    if (emAndamento.length) return this.abreEmAndamento(emAndamento);
    await this.touchIniciarMigracao();
  });

  /** It may be of another day than the agenda shows, or stand far down in it. */
  private async abreEmAndamento(agendas: readonly AgendaModel[]): Promise<void> {
    // Only the ids of the given entries are used; name and date come from reading each visit on
    // the device. A visit may not be found there, hence the optional access below.
    const visitas = await Promise.all(agendas.map(({ id }) => this.fonteDoAparelho.uma(id)));
    const nomes = visitas.map(
      (visita) =>
        html`<br /><text>${visita?.clienteId} - ${visita?.clienteRazaoSocial}</text>,
          ${this.dateUtil.padronizeDate(visita?.dataAgenda)}`,
    );
    const texto = html`Há ${conta(visitas.length, 'visita', 'visitas')} em andamento. <br /><br />
      <b>Finalize antes de sincronizar:</b><br />${nomes}`;
    // The dialog has a single button and its answer is not looked at. All visits are named, but
    // just the first one is opened; the caller makes sure that there is at least one.
    await this.messageService.pergunta({ imagem: 'atencao', texto, botoes: ['Abrir visita'] });
    await this.nav.navigateForward(['/agenda/visita', agendas[0].id]);
  }

  private async touchIniciarMigracao(): Promise<void> {
    this.estado.set('tabelas');
    // An 'encerrada' run stops here and leaves estado untouched. An object carries the error, and
    // 'cancelada' goes back to 'pronto' without a new date or message. What is left is a complete
    // run.
    const fim = await this.corrida.corre((opcoes) => this.sincronizaAgenda.executa(opcoes));
    if (fim === 'encerrada') return;
    if (typeof fim === 'object') return this.cancelarMigracao(fim.erro);
    this.estado.set('pronto');
    if (fim === 'cancelada') return;
    // The agenda has arrived by now, so a failure to match orders with their visits is only
    // logged, and the date and the message still follow.
    await this.pedidosEnviados
      .atualizaPedidoTempRetornoAgendaId()
      .catch((erro: unknown) => console.warn('Os pedidos não encontraram suas visitas', erro));
    // Reached only after a complete run, so a cancelled or failed one keeps the earlier date on
    // display.
    this.dataUltimaSync.set(this.dateUtil.hoje());
    await this.messageService.sucssesLoading('Agenda atualizada!', '/agenda');
  }

  /** Asked by the router. */
  podeSair(): boolean {
    return this.corrida.podeSair();
  }

  private async cancelarMigracao(erro: unknown): Promise<void> {
    console.error(erro);
    this.estado.set('falha');
    // State and count are set before the message is awaited, so the page already shows the failure
    // while the message is open.
    this.tabelasRestantes.set(this.sincronizaAgenda.tabelasRestantes.length);
    await this.corrida.avisaFalha('agenda', mensagemDe(erro), html` O que você fez continua guardado.`);
  }
}
