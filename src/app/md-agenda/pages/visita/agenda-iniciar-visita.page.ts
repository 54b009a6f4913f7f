/*
 * Shows one visit and offers what can be done with it: begin it, undo that, take and send orders,
 * say why nothing was sold, or navigate there. The visit itself, agendaDto, comes from the base
 * class; state, address and porIniciar derive from it, and carregaODemais fills in what has to be
 * read besides. Starting the visit or sending an order is followed by carregar, so the page shows
 * what was stored and not a guess.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { addOutline, arrowUndoOutline, navigateOutline } from 'ionicons/icons';
import { alturaDoCartao } from '../../../md-brivalo/components/pedido-listagem/cartao-do-pedido';
import { PedidoListagemComponent } from '../../../md-brivalo/components/pedido-listagem/pedido-listagem.component';
import { AbrePedido } from '../../../md-brivalo/pages/pedido/abre-pedido';
import { AcoesDoPedido } from '../../../md-brivalo/pages/pedidos/acoes-do-pedido';
import { type PedidoDoCartao, PedidoTempRepository } from '../../../md-brivalo/repositories/pedido-temp.repository';
import { OutrosApps } from '../../../public/aparelho/outros-apps';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { toque } from '../../../public/lib/zumel/toque';
import { EstadoComponent } from '../../../public/lista/estado.component';
import { FalhaComponent } from '../../../public/lista/falha.component';
import { DateUtil } from '../../../public/util/date.util';
import { EsperaConexaoComponent } from '../../components/espera-conexao/espera-conexao.component';
import { PosicaoDaVisitaComponent } from '../../components/posicao-da-visita/posicao-da-visita.component';
import { type AgendaDto, estadoMostrado, finalizada, podeDesfazer, vendeu } from '../../model/agenda.model';
import { ObjetivoVisitaRepository } from '../../repositories/repositorios-da-agenda';
import { AbreVisita } from '../../util/abre-visita';
import { AgendaUtil } from '../../util/agenda.util';
import { CheckIn } from '../../util/check-in';
import { EstadosDaAgenda } from '../../util/estados-da-agenda';
import { TelaDaVisita } from './tela-da-visita';

addIcons({ addOutline, arrowUndoOutline, navigateOutline });

/** A visit: where the seller is, the orders that he takes, or why there is none. A finished one is there to be read. */
@Component({
  selector: 'app-agenda-iniciar-visita',
  templateUrl: './agenda-iniciar-visita.page.html',
  styleUrl: './agenda-iniciar-visita.page.css',
  imports: [
    CabecalhoComponent,
    EsperaConexaoComponent,
    EstadoComponent,
    FalhaComponent,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    PedidoListagemComponent,
    PosicaoDaVisitaComponent,
  ],
})
export class AgendaIniciarVisitaPage extends TelaDaVisita {
  private readonly abrePedido = inject(AbrePedido);
  private readonly abreVisita = inject(AbreVisita);
  private readonly agendaUtil = inject(AgendaUtil);
  private readonly checkIn = inject(CheckIn);
  private readonly estadosDaAgenda = inject(EstadosDaAgenda);
  private readonly objetivoVisitaRepository = inject(ObjetivoVisitaRepository);
  private readonly outrosApps = inject(OutrosApps);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  protected readonly acoesDoPedido = inject(AcoesDoPedido);
  protected readonly dateUtil = inject(DateUtil);

  /**
   * Shares its name with the imported function: this.podeDesfazer is the signal, the bare name is
   * the rule that judges the visit.
   */
  protected readonly podeDesfazer = signal(false);
  /** Of a later day: opening it has not begun it. */
  protected readonly porIniciar = computed(() => {
    // Gives false until the visit has been loaded.
    const agenda = this.agendaDto();
    return agenda !== undefined && this.abreVisita.porIniciar(agenda);
  });
  /** What it was planned for. */
  protected readonly objetivo = signal('');
  /** Why it came to nothing. */
  protected readonly motivo = signal('');
  protected readonly pedidosListagem = signal<readonly PedidoDoCartao[]>([]);
  protected readonly estado = computed(() => {
    const agenda = this.agendaDto();
    return agenda && this.estadosDaAgenda.de(estadoMostrado(agenda));
  });
  protected readonly endereco = computed(() => {
    // The empty object lets this work before the visit is loaded, and then the address is empty.
    // Missing parts drop out together with their comma: a street 'Rua A' without a number in the
    // district 'Centro' gives 'Rua A, Centro'.
    const { logradouro, numero, bairro, cidade, uf } = this.agendaDto() ?? {};
    return [logradouro, numero, bairro, cidade, uf].filter(Boolean).join(', ');
  });
  protected readonly alturaDoCartao = alturaDoCartao;
  protected readonly vendeu = vendeu;

  protected override async carregaODemais(agenda: AgendaDto): Promise<void> {
    // Undoing takes both a visit whose state allows it and one that was begun here. The second
    // question may need a read, which is skipped when the first already says no.
    this.podeDesfazer.set(podeDesfazer(agenda) && (await this.comecouAqui(agenda)));
    await this.carregaPedidosDaAgenda(agenda);
    // The query gives a list, of which the first row counts. If there is none the text is set to
    // empty, so nothing remains from an earlier load.
    const [objetivo] = await this.objetivoVisitaRepository.findAllBySeExiste({ id: agenda.objetivoVisita_id });
    this.objetivo.set(objetivo?.descricao ?? '');
    // The reasons are fetched only for a visit that has a justificativa_id; otherwise an earlier
    // text is cleared. An id that is not among the reasons gives an empty text too.
    this.motivo.set(agenda.justificativa_id ? await this.motivoDe(agenda) : '');
  }

  private async motivoDe({ justificativa_id }: AgendaDto): Promise<string> {
    const motivos = await this.agendaDaConta.fonte.justificativas();
    return motivos.find(({ id }) => id === justificativa_id)?.descricao ?? '';
  }

  private async comecouAqui(agenda: AgendaDto): Promise<boolean> {
    // A visit that is the user's own counts without a further read. Any other must be among those
    // under way, compared by id.
    if (this.agendaUtil.propria(agenda)) return true;
    return (await this.agendaUtil.emAndamento()).some(({ id }) => id === agenda.id);
  }

  private async carregaPedidosDaAgenda({ id, retornoAgenda_id }: AgendaDto): Promise<void> {
    // Orders are looked up under both ids of the visit. A missing retornoAgenda_id becomes 0 and
    // is dropped: id 12 alone gives [12], and with a return id of 40 it gives [12, 40].
    const visita = [id, retornoAgenda_id ?? 0].filter(Boolean);
    this.pedidosListagem.set(await this.pedidoTempRepository.findAllPedidosDoCartao(visita));
  }

  protected readonly touchNovoPedido = toque('abrir um novo pedido!', async () => {
    const agenda = this.agendaDto();
    if (!agenda) return;
    // He may have come back since, and nobody waits for the position.
    if (finalizada(agenda)) {
      // Runs only for a finished visit. It is not awaited, and a failure is just logged, so the
      // order opens either way.
      void this.checkIn
        .vendedorNoLocal(agenda)
        .catch((erro: unknown) => console.warn('O check-in não foi refeito', erro));
    }
    // The visit's client fields are renamed to the shape that novoPedido takes, with an empty name
    // when there is none. The visit's id goes along as well, so the order can be tied to it.
    const { clienteId: id, clienteRazaoSocial: razaoSocial } = agenda;
    await this.abrePedido.novoPedido({ id, razaoSocial: razaoSocial ?? '' }, agenda.id);
  });

  protected async touchEnviar(pedido: PedidoDoCartao): Promise<void> {
    await this.acoesDoPedido.touchEnviarPedidoSelecionado(pedido);
    // Sending may change the order, so the visit and its list of orders are read again.
    await this.carregar();
  }

  protected readonly touchIniciar = toque('iniciar a visita!', async (agenda: AgendaDto) => {
    await this.abreVisita.inicia(agenda);
    await this.carregar();
  });

  protected readonly touchDesfazerInicio = toque('desfazer o início da visita!', async (agenda: AgendaDto) => {
    await this.agendaDaConta.fonte.desfazInicio(agenda);
    // No reload here, unlike after starting: once the beginning is undone, the page is left for
    // the agenda. If desfazInicio fails, this line is not reached and the seller stays on the
    // visit.
    await this.nav.navigateBack('/agenda');
  });

  protected touchSemVenda(): Promise<boolean> {
    // Nothing is stored at this point. The reason is given on a page of its own, which receives
    // the visit's id.
    return this.nav.navigateForward(['/agenda/motivo', this.agendaId()]);
  }

  protected readonly touchIniciarNavegacao = toque('abrir a navegação!', (agenda: AgendaDto) =>
    this.outrosApps.iniciarNavegacao(agenda),
  );
}
