import { inject, Service, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { OpcoesGuardadas } from '../../public/conta/opcoes-guardadas';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { html, type TextoHtml } from '../../public/lib/zumel/html';
import { MessageService } from '../../public/lib/zumel/message.service';
import type { Ficha } from '../../public/lista/fichas.component';
import { conta } from '../../public/util/conta';
import { DateUtil } from '../../public/util/date.util';
import { type AgendaModel, EnumStatusAgendamento } from '../model/agenda.model';
import { AgendaRepository } from '../repositories/agenda.repository';
import { PedidosDaVisitaRepository } from '../repositories/pedidos-da-visita.repository';
import { PERIODOS } from './periodos';

/** What the screens of the agenda share: the daily synchronisation, visits under way, and the period last chosen. */
@Service()
export class AgendaUtil {
  private readonly agendaRepository = inject(AgendaRepository);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly dateUtil = inject(DateUtil);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly messageService = inject(MessageService);
  private readonly nav = inject(NavController);
  private readonly pedidosDaVisita = inject(PedidosDaVisitaRepository);

  readonly opcoesDeFiltro = signal<readonly Ficha[]>([]);
  private readonly opcoesGuardadas = new OpcoesGuardadas<Ficha>('novoFiltroConsultaAgendas');

  get supervisor(): boolean {
    return this.flags.usaModuloSupervisor && this.cargaInicialUtil.dadosGerais.isUsuarioSupervisor;
  }

  /** A supervisor sees the visits of others too, who may be making them at this moment. */
  propria({ usuario_id }: Pick<AgendaModel, 'usuario_id'>): boolean {
    return usuario_id === this.cargaInicialUtil.dadosGerais.vendedorEscolhido.usuarioId;
  }

  /** Whose visits a list shows: the seller's own, or those that a supervisor asks for; everybody's without a choice. */
  usuarioDe(escolhido?: { usuarioId: number }): number | undefined {
    return this.supervisor ? escolhido?.usuarioId : this.cargaInicialUtil.dadosGerais.vendedorEscolhido.usuarioId;
  }

  /** New entries need the agenda of today. Waits only until the question is shown. */
  async verificaDataUltimaSincronizacaoAgenda(): Promise<'atualizada' | 'desatualizada'> {
    if (this.flags.usaAgendaOnline) return 'atualizada';
    const ultima = this.dateUtil.verificaDataUltimaSyncAgenda()?.dataUltimaSync;
    if (ultima === this.dateUtil.hoje()) return 'atualizada';
    void this.alertaSync(
      ultima
        ? html`<b>A última sincronização foi no dia ${ultima}!</b> <br /><br />
            <text>Faça a sincronização diária para realizar <b>AGENDAMENTO</b>!</text> <br /><br />
            Você deseja fazer isso agora?`
        : html`<b>Você ainda não sincronizou a Agenda!</b> <br /><br />
            <text>Faça a sincronização para realizar <b>AGENDAMENTO</b>!</text> <br /><br />
            Você deseja fazer isso agora?`,
    );
    return 'desatualizada';
  }

  async alertaSync(texto: TextoHtml): Promise<void> {
    const botoes = ['Não', { text: 'Sim', cssClass: 'okButton' }];
    const { botao } = await this.messageService.pergunta({ imagem: 'sync', texto, botoes });
    if (botao === 'Sim') await this.nav.navigateForward('/sincronizacao', { queryParams: { syncDiaria: true } });
    else await this.nav.navigateForward('/agenda');
  }

  /** True when orders of visits have to go first. */
  async validaAgendaParaSincronizar(): Promise<boolean> {
    const pedidos = await this.pedidosDaVisita.countNaoEnviados();
    if (!pedidos) return false;
    const rotas: Record<string, string> = { Agenda: '/agenda', Pedidos: '/pedido', Sincronizar: '/conexao' };
    const texto = html`<text
        >Há ${conta(pedidos, 'pedido não enviado ou incompleto', 'pedidos não enviados ou incompletos')}.</text
      >
      <br /><br />
      <b>Envie ou exclua antes de sincronizar a agenda!</b> <br /><br />
      Escolha uma das opções:`;
    const { botao } = await this.messageService.pergunta({ imagem: 'atencao', texto, botoes: Object.keys(rotas) });
    if (botao in rotas) await this.nav.navigateForward(rotas[botao]);
    return true;
  }

  /** On the device. None before the first synchronisation. */
  async emAndamento(): Promise<AgendaModel[]> {
    if (!(await this.agendaRepository.tableExists())) return [];
    return this.agendaRepository.findAllEmAndamento(this.cargaInicialUtil.dadosGerais.vendedorEscolhido.usuarioId);
  }

  /** A supervisor is never held up. */
  existeAgendaEmAndamento(agendas: readonly Pick<AgendaModel, 'emStatusAgendamento'>[]): boolean {
    const { EM_ANDAMENTO } = EnumStatusAgendamento;
    return !this.supervisor && agendas.some(({ emStatusAgendamento }) => emStatusAgendamento === EM_ANDAMENTO);
  }

  /** The period that was last chosen in an account with this ERP. */
  verificaUltimoFiltroSalvo(): void {
    const salvo = this.opcoesGuardadas.le().find(({ isChecked }) => isChecked);
    this.checkIfFiltroSelecionado(salvo?.val ?? 'Dia Atual');
  }

  /** Without a text none is chosen. */
  checkIfFiltroSelecionado(texto?: string): void {
    this.opcoesDeFiltro.set(Object.keys(PERIODOS).map((val) => ({ val, isChecked: val === texto })));
  }

  salvarUltimoFiltroAgenda(): void {
    this.opcoesGuardadas.guarda(this.opcoesDeFiltro());
  }
}
