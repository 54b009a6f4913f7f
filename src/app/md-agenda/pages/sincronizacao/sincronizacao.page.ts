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
import type { ProgressoDaSync } from '../../../md-brivalo/sync/baixa-tabelas';
import { TelaAcesa } from '../../../public/aparelho/tela-acesa';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { ConexaoUtil } from '../../../public/conta/conexao.util';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { ErroSuporteUtil } from '../../../public/suporte/erro-suporte.util';
import { DateUtil } from '../../../public/util/date.util';
import { mensagemDe } from '../../../public/util/mensagem-de';
import { SincronizaAgenda } from '../../sync/sincroniza-agenda';
import { AgendaUtil } from '../../util/agenda.util';

addIcons({ refreshOutline, syncOutline });

/** Reports the seller's visits and brings the agenda of today. */
@Component({
  selector: 'app-sincronizacao',
  templateUrl: './sincronizacao.page.html',
  styleUrl: './sincronizacao.page.css',
  imports: [CabecalhoComponent, IonButton, IonContent, IonFooter, IonIcon, IonProgressBar],
})
export class SincronizacaoPage implements ViewWillEnter, ViewDidLeave {
  private readonly agendaUtil = inject(AgendaUtil);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly conexaoUtil = inject(ConexaoUtil);
  private readonly dateUtil = inject(DateUtil);
  private readonly erroSuporteUtil = inject(ErroSuporteUtil);
  private readonly messageService = inject(MessageService);
  private readonly nav = inject(NavController);
  private readonly pedidosEnviados = inject(PedidosEnviados);
  private readonly sincronizaAgenda = inject(SincronizaAgenda);
  private readonly telaAcesa = inject(TelaAcesa);

  /** From the address: starts by itself. */
  readonly syncDiaria = input(false, { transform: booleanAttribute });

  protected readonly estado = signal<'verificando' | 'semConexao' | 'pronto' | 'tabelas' | 'falha'>('verificando');
  protected readonly progresso = signal<ProgressoDaSync | undefined>(undefined);
  protected readonly andamento = computed(() => {
    const { feitas, total } = this.progresso() ?? { feitas: 0, total: 0 };
    return total ? feitas / total : 0;
  });
  protected readonly dataUltimaSync = signal('');
  protected readonly tabelasRestantes = signal(0);
  /** Of the last run; empty once support has it. */
  protected readonly mensagemDeErro = signal('');
  private aberta = false;

  async ionViewWillEnter(): Promise<void> {
    this.aberta = true;
    this.dataUltimaSync.set(this.dateUtil.verificaDataUltimaSyncAgenda()?.dataUltimaSync ?? '');
    if (this.estado() !== 'tabelas') await this.verificaDadosUsuario();
  }

  ionViewDidLeave(): void {
    this.aberta = false;
  }

  protected async verificaDadosUsuario(): Promise<void> {
    this.estado.set('verificando');
    const { dadosGerais } = this.cargaInicialUtil;
    if (!dadosGerais.enderecoIpCliente) {
      const texto = 'Endereço IP para conexão não foi encontrado. Não é possível sincronizar.';
      return this.messageService.alertaComOk('error', texto, '/home');
    }
    if (!dadosGerais.tokenToVtx) {
      return this.messageService.alertaComOk('error', 'Token Vtx não encontrado. Nâo é possível sincronizar.', '/home');
    }
    await this.conexaoUtil.refreshTokenVtx(dadosGerais).catch((erro: unknown) => console.warn(erro));
    this.estado.set(this.conexaoUtil.retornoToken ? 'pronto' : 'semConexao');
    if (this.estado() !== 'pronto' || !this.aberta) return;
    if (this.syncDiaria()) await this.touchValidaMigracao();
    else await this.messageService.usaToast('Você já pode sincronizar!');
  }

  /** Orders of visits go first, and a visit under way is finished first. */
  protected readonly touchValidaMigracao = toque('sincronizar a agenda!', async () => {
    if (await this.agendaUtil.validaAgendaParaSincronizar()) return;
    if (await this.agendaUtil.countEmAndamento()) {
      const texto = html`Existem agendas em andamento. <br /><br />
        <b>Finalize as agendas antes de sincronizar!</b>`;
      await this.messageService.pergunta({ imagem: 'atencao', texto, botoes: ['Abrir agenda'] });
      await this.nav.navigateForward('/agenda');
      return;
    }
    await this.touchIniciarMigracao();
  });

  private async touchIniciarMigracao(): Promise<void> {
    this.progresso.set(undefined);
    this.estado.set('tabelas');
    try {
      await this.telaAcesa.durante(() => this.sincronizaAgenda.executa({ progresso: this.progresso }));
    } catch (erro) {
      console.error(erro);
      return this.cancelarMigracao(mensagemDe(erro));
    }
    await this.pedidosEnviados
      .atualizaPedidoTempRetornoAgendaId()
      .catch((erro: unknown) => console.warn('Os pedidos não encontraram suas visitas', erro));
    this.estado.set('pronto');
    this.dataUltimaSync.set(this.dateUtil.hoje());
    if (this.aberta) await this.messageService.sucssesLoading('Agenda atualizada!', '/agenda');
  }

  private async cancelarMigracao(mensagem: string): Promise<void> {
    this.estado.set('falha');
    this.tabelasRestantes.set(this.sincronizaAgenda.tabelasRestantes.length);
    this.mensagemDeErro.set(mensagem);
    const texto = html`Ops! A sincronização parou. O que você fez continua guardado.<br /><br />${mensagem}`;
    const botoes = ['Enviar erro', { text: 'Ok', cssClass: 'okButton' }];
    const { botao } = await this.messageService.pergunta({ imagem: 'error', texto, botoes });
    if (botao === 'Enviar erro') await this.touchEnviarErroSuporte();
  }

  protected readonly touchEnviarErroSuporte = toque('enviar o erro ao suporte!', async () => {
    await this.erroSuporteUtil.enviaErroSuporte('agenda', 'A sincronização da agenda parou', this.mensagemDeErro());
    this.mensagemDeErro.set('');
  });
}
