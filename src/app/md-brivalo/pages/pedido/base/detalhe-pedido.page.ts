import { CurrencyPipe } from '@angular/common';
import {
  Component,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  type OnDestroy,
  type OnInit,
  signal,
  type WritableSignal,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router, RouterLink } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonTabBar } from '@ionic/angular/ion-tab-bar';
import { IonTabButton } from '@ionic/angular/ion-tab-button';
import { IonTabs } from '@ionic/angular/ion-tabs';
import { NavController } from '@ionic/angular/nav-controller';
import { addIcons } from 'ionicons';
import {
  bulbOutline,
  calculatorOutline,
  chevronUpOutline,
  cubeOutline,
  giftOutline,
  personOutline,
} from 'ionicons/icons';
import { CabecalhoComponent } from '../../../../public/lib/zumel/cabecalho.component';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { EsqueletoComponent } from '../../../../public/lista/esqueleto.component';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { ResumoDoPedido } from '../../../components/resumo-dos-itens/resumo-do-pedido';
import { ResumoDosItens } from '../../../components/resumo-dos-itens/resumo-dos-itens';
import type { Integracao } from '../../../contrato/integracao';
import { IntegracaoDaConta } from '../../../contrato/integracao-da-conta';
import type { PedidoTempMultiEmpresaModel } from '../../../model/pedido.model';
import { travado } from '../../../regras/permissoes-do-pedido';
import { ItemPedidoTempRepository } from '../../../repositories/item-pedido-temp.repository';
import { TipoOperacaoRepository } from '../../../repositories/repositorios-simples';
import { VendedorRepository } from '../../../repositories/vendedor.repository';
import { PedidoFechado } from '../../../util/pedido-aberto';
import { PedidoUtil } from '../../../util/pedido.util';
import { FaltaEnviarComponent } from '../blocos/falta-enviar.component';
import { CondicoesDaConta } from './condicoes-da-conta';
import type { CondicoesDoCliente } from './condicoes-do-cliente';
import { ValoresDoPedidoComponent } from './valores-do-pedido.component';

addIcons({ bulbOutline, calculatorOutline, chevronUpOutline, cubeOutline, giftOutline, personOutline });

/** A company part as it is being chosen; columns of an unfinished choice are missing. */
export type ParteEscolhida = Partial<PedidoTempMultiEmpresaModel>;

/**
 * The wizard around the tabs of an order. It brings the order into `PedidoUtil`, also after a reload of the page or a
 * step back in the browser, and holds the marks that the tabs set. They reach it with `inject(DetalhePedidoPage)`.
 */
@Component({
  selector: 'app-detalhe-pedido',
  templateUrl: './detalhe-pedido.page.html',
  styleUrl: './detalhe-pedido.page.css',
  imports: [
    CabecalhoComponent,
    CurrencyPipe,
    EsqueletoComponent,
    FaltaEnviarComponent,
    IonButton,
    IonIcon,
    IonLabel,
    IonTabBar,
    IonTabButton,
    IonTabs,
    RouterLink,
  ],
})
export class DetalhePedidoPage implements OnInit, OnDestroy {
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  protected readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  readonly pedidoUtil = inject(PedidoUtil);
  private readonly resumoDoPedido = inject(ResumoDoPedido);
  private readonly janelaService = inject(JanelaService);
  private readonly tipoOperacaoRepository = inject(TipoOperacaoRepository);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly vendedorRepository = inject(VendedorRepository);
  private readonly condicoesDaConta = inject(CondicoesDaConta);
  private readonly router = inject(Router);
  private readonly nav = inject(NavController);
  private readonly assistente = this.pedidoUtil.abreAssistente();

  /** From the address; 0 is a new order. */
  readonly id = input<string>();
  /** The visit from which the order was opened; a new one belongs to it. */
  readonly agendaId = input<string>();
  /** From where the order was opened; of another order's wizard nothing is left. */
  private readonly origem = this.router.currentNavigation()?.previousNavigation?.finalUrl?.toString();
  /** Where the arrow leads. The address names the visit only until the next tab is opened. */
  readonly volta = linkedSignal<string | undefined, string>({
    source: this.agendaId,
    computation: (agendaId, antes) => {
      if (agendaId) return `/agenda/visita/${agendaId}`;
      return antes?.value ?? (this.origem?.startsWith('/pedido-') ? undefined : this.origem) ?? '/pedido';
    },
  });

  /** What the account's ERP does differently. */
  get v(): Integracao {
    return this.integracaoDaConta.atual;
  }

  /** Those of the ERP. They are there before the first tab is. */
  condicoes!: CondicoesDoCliente;

  /** What the address stands for; 0 while nothing is stored. */
  pedidoId = 0;

  readonly estado = signal<'carregando' | 'pronto' | 'ausente' | 'falhou'>('carregando');
  protected readonly mostra = computed(() => (this.pedidoUtil.sumiu() ? 'ausente' : this.estado()));
  /** Begun in this wizard, whether or not it is stored by now. */
  readonly novo = computed(() => !Number(this.id()));
  /** What the header shows: the stored parts, or what was chosen since. */
  readonly partes = linkedSignal<readonly ParteEscolhida[]>(() => this.pedidoUtil.pedidosTempMultiempresa());
  private readonly ofereceTipoOperacao = signal(false);
  /** What the header lacks before the other tabs open. */
  readonly falta = computed(() => {
    if (this.enviado()) return undefined;
    const partes = this.partes();
    if (!this.pedidoUtil.cliente()) return 'Escolha o cliente';
    if (!partes[0]?.empresaId) return 'Escolha o estabelecimento';
    if (partes.some((parte) => !parte.tabelaPrecoId)) return 'Escolha a tabela de preço';
    const comTipo = this.v.tipoOperacaoParteUm ? partes : partes.slice(1);
    const semTipo = this.ofereceTipoOperacao() && comTipo.some((parte) => !parte.tipoOperacaoIdStr);
    return semTipo ? 'Escolha o tipo de operação' : undefined;
  });

  readonly dadosPreenchidos = computed(() => Boolean(this.pedidoUtil.pedidoTemp()?.id) && !this.falta());
  readonly itensPreechidos = marcaQueFica(
    () => this.qutItens() > 0 || this.pedidoUtil.linhas.superOferta().length > 0 || this.pedidoUtil.kits().length > 0,
  );
  readonly bonificacoesPreenchidos = marcaQueFica(() => this.pedidoUtil.bonificados().length > 0);
  readonly totaisPreenchido = signal(false);
  readonly checkPreenchido = signal(false);

  readonly qutItens = computed(() => this.pedidoUtil.produtosInseridosPedido().length);
  protected readonly conteudo = this.pedidoUtil.conteudo;
  readonly valor = this.pedidoUtil.aPagar;
  /** Sent, or paid and about to go: it may only be read. */
  readonly enviado = computed(() => {
    const pedido = this.pedidoUtil.pedidoTemp();
    return pedido !== undefined && travado(pedido);
  });
  /** Also for an order with bonuses from before the account gave them up: they can still be taken out. */
  readonly exibeBonificacoes = computed(() => {
    const { usaBonificacao, linhaDeProdutosParaBonificacao } = this.validaFlagsUtil;
    if (!this.v.abaBonificacoes) return false;
    return Boolean(usaBonificacao || linhaDeProdutosParaBonificacao || this.pedidoUtil.produtosBonificados().length);
  });

  /** What the lines add up to by supplier or price table. */
  readonly resumo = new ResumoDosItens((agrupamento) =>
    this.resumoDoPedido.le(this.pedidoUtil.pedidoTemp()!.id, agrupamento),
  );

  constructor() {
    // The address of a new order keeps its 0, so the browser's history notes what was stored meanwhile.
    const navegou = toSignal(this.router.events);
    effect(() => {
      navegou();
      const pedidoId = this.pedidoUtil.pedidoTemp()?.id;
      if (!pedidoId || this.estado() !== 'pronto' || !this.emUso()) return;
      history.replaceState({ ...(history.state as object), pedidoId }, '');
    });
  }

  ngOnInit(): Promise<void> {
    return this.recuperarPedido();
  }

  ngOnDestroy(): void {
    this.pedidoUtil.fechaAssistente(this.assistente);
  }

  async recuperarPedido(): Promise<void> {
    const { pedidoId: daHistoria = 0 } = (history.state ?? {}) as { pedidoId?: number };
    this.pedidoId = Number(this.id()) || daHistoria;
    try {
      [this.condicoes] = await Promise.all([
        this.condicoesDaConta.atuais(),
        this.abrePedido(),
        this.leTipoOperacao(),
        this.isExibeValorRentabilidade(),
      ]);
      if (!this.dadosPreenchidos()) await this.abreDados();
      this.estado.set('pronto');
    } catch (erro) {
      console.error(erro);
      this.estado.set(erro instanceof PedidoFechado ? 'ausente' : 'falhou');
    }
  }

  private async abrePedido(): Promise<void> {
    if (!this.pedidoId) this.pedidoUtil.novoPedido(Number(this.agendaId()) || 0);
    else if (this.pedidoUtil.pedidoTemp()?.id !== this.pedidoId) {
      await this.pedidoUtil.abrePedidoSelecionado(this.pedidoId);
    }
  }

  private async leTipoOperacao(): Promise<void> {
    this.ofereceTipoOperacao.set((await this.tipoOperacaoRepository.findFirst()) !== undefined);
  }

  readonly touchValores = toque('abrir os valores do pedido!', async (ancora: Event) => {
    const pedido = this.pedidoUtil.pedidoTemp();
    if (!pedido) return;
    const [total] = await this.itemPedidoTempRepository.getTotalPedido(pedido.id);
    if ((await this.janelaService.abreJanela(ValoresDoPedidoComponent, { total }, { ancora })) !== 'verba') return;
    await this.router.navigateByUrl(this.naAba('itens'));
    await this.resumo.touchVerbaPedido();
  });

  /** False once the seller has left it. What a tab still had under way must not touch the order that he opens next. */
  emUso(): boolean {
    return this.pedidoUtil.assistenteAtual(this.assistente);
  }

  /** To where the order was opened from. */
  async sai(): Promise<void> {
    if (this.emUso()) await this.nav.navigateBack(this.volta());
  }

  /** Any other screen keeps its address: the seller may have left while the order was opening. */
  private naAba(aba: string): string {
    return this.router.url.replace(/^(\/pedido-[^/]+\/\d+\/)[^/?]+/, `$1${aba}`);
  }

  /** A typed address may lead to a tab that is still locked. */
  private async abreDados(): Promise<void> {
    const dados = this.naAba('dados');
    if (dados !== this.router.url) await this.router.navigateByUrl(dados, { replaceUrl: true });
  }

  /** Who may not see what an order earns in figures has their colours. */
  private async isExibeValorRentabilidade(): Promise<void> {
    const { exibeValorRentabilidade } = this.validaFlagsUtil;
    const comDireito = this.v.rentabilidadePorVendedor
      ? await this.vendedorRepository.findAllBy({ visualizaPerformance: 1 })
      : undefined;
    this.pedidoUtil.veemRentabilidade.set((vendedorId) =>
      comDireito ? comDireito.some(({ id }) => id === vendedorId) : exibeValorRentabilidade,
    );
  }
}

/** Of a tab: once there were lines it stays. */
function marcaQueFica(temLinhas: () => boolean): WritableSignal<boolean> {
  return linkedSignal<boolean, boolean>({
    source: temLinhas,
    computation: (tem, antes) => tem || (antes?.value ?? false),
  });
}
