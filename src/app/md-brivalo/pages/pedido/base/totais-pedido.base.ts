import { computed, Directive, inject, type Signal, signal, type Type } from '@angular/core';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { html } from '../../../../public/lib/zumel/html';
import { toque } from '../../../../public/lib/zumel/toque';
import { Fila } from '../../../../public/util/fila';
import { mensagemDe } from '../../../../public/util/mensagem-de';
import { ProdutoMixComponent } from '../../../components/produto-mix/produto-mix.component';
import { EnvioDePedidos } from '../../../envio/envio-de-pedidos';
import type { Integracao } from '../../../contrato/integracao';
import { EnumStatusPedido, type PedidoTempModel, type TipoPedidoModel } from '../../../model/pedido.model';
import { type Checagens, primeiraRecusa, type Recusa } from '../../../regras/checagens';
import {
  CHECAGENS_DO_PEDIDO,
  checagensPara,
  faltaPrazo,
  type PedidoAFinalizar,
  perguntaSemPrazo,
  saidaDoMinimo,
} from '../../../regras/checagens-do-pedido';
import { indicadorDoCmv, type IndicadorDoCmv } from '../../../regras/cmv';
import { type CampoDaNota, guardaNota, limiteDaNota, type NotaGuardada } from '../../../regras/notas';
import { vencimentoPassado } from '../../../regras/parcelas';
import { colunasDoPrazo, SEM_PRAZO } from '../../../regras/prazos';
import { ehBonificacao } from '../../../regras/tipo-de-venda';
import { tiposDePedido } from '../../../regras/tipos-de-pedido';
import { saldoDaVerba } from '../../../regras/verba';
import { CondicaoQbRepository } from '../../../repositories/condicao-qb.repository';
import { PromocaoProdutoRepository } from '../../../repositories/promocao-produto.repository';
import { BrindesDisponiveisComponent } from '../blocos/brindes-disponiveis.component';
import { GanhosComponent } from '../blocos/ganhos.component';
import { SplashDeVenda } from '../blocos/splash-de-venda';
import { LeitorDosTotais } from './totais-leitor';
import { linhasDosTotais } from './totais-linhas';
import { PagamentoPedidoBase } from './totais-pagamento.base';

/** Where each note is stored. */
const COLUNAS = { observacao: 'observacaoPedido', observacao2: 'obs2', numPedCli: 'xPed' } as const;

/** Milliseconds for which a missed minimum is told, that of the order or of a price table. Without any: until "Ok". */
const DURACAO_DO_AVISO: Record<Integracao['avisoMinimo'], Partial<Record<string, number>>> = {
  valor: { valorMinimo: 1500 },
  valorOuPolitica: { valorMinimo: 2000, valorMinimoDaCondicao: 4000 },
  politica: { valorMinimo: 1500, valorMinimoDaCondicao: 1500 },
  dialogo: {},
};

const SEM_CMV: IndicadorDoCmv = { corCalculoCMV: '', mensagemCalculoCMV: '' };

/** The last tab of an order: what it comes to, how it is paid, its notes, and its end. */
@Directive()
export abstract class TotaisPedidoBase extends PagamentoPedidoBase implements ViewWillEnter, ViewWillLeave {
  private readonly leitor = inject(LeitorDosTotais);
  private readonly splashDeVenda = inject(SplashDeVenda);
  private readonly condicaoQbRepository = inject(CondicaoQbRepository);
  private readonly promocaoProdutoRepository = inject(PromocaoProdutoRepository);
  private readonly envioDePedidos = inject(EnvioDePedidos);
  private readonly leituras = new Fila();
  private ultimaLeitura = 0;
  private finalizaEm = '';
  /** Of `PedidoUtil`, when the order was read. */
  private versaoLida?: number;

  protected override readonly imagemAoExcluir = 'atencao';
  override readonly podeExcluir = this.v.excluiNosTotais;
  protected readonly checagens: Checagens<PedidoAFinalizar> = CHECAGENS_DO_PEDIDO;
  /** What the ERP adds to the tab. The components find it with `inject(TotaisPedidoBase)`. */
  readonly blocos: readonly Type<unknown>[] = [];

  readonly estado = signal<'carregando' | 'pronto' | 'falhou'>('carregando');
  readonly totais = computed(() => {
    const lidos = this.lidos();
    if (!lidos) return [];
    const { pedidoUtil } = this;
    return linhasDosTotais(
      lidos.total,
      this.pedidoTemp()?.valorTotal ?? 0,
      pedidoUtil.kits(),
      pedidoUtil.superOferta(),
    );
  });

  /** What the order has earned for bonus units, and could still give. */
  readonly verbaPorUsar: Signal<number> = signal(0);

  readonly faltaMix = computed(() =>
    this.lidos()?.listaProdutoMix.some(({ statusFabricantePromocaoMix }) => statusFabricantePromocaoMix),
  );
  readonly indicadorDoCmv = signal(SEM_CMV);

  readonly listaTipoPedidos = computed(() => tiposDePedido(this.flags));
  /** The first one until the seller has chosen; none when the order's own type is no longer offered. */
  readonly tipoPedidoSelecionado = computed(() => {
    const tipoPedido = this.partes()[0]?.tipoPedido;
    const tipos = this.listaTipoPedidos();
    return tipoPedido == null ? tipos[0] : tipos.find(({ cod }) => cod === tipoPedido);
  });

  /** Typed, but perhaps not stored yet; by the columns of the order. */
  private readonly notasDigitadas = signal<Partial<PedidoTempModel>>({});
  readonly notas = computed(() => {
    const pedido = { ...this.pedidoTemp(), ...this.notasDigitadas() };
    return { observacao: pedido.observacaoPedido, observacao2: pedido.obs2, numPedCli: pedido.xPed };
  });
  private readonly notasMudaram = computed(() => {
    const pedido = this.pedidoTemp();
    const notas = this.notasDigitadas();
    if (!pedido?.id || this.enviado() || this.touchExcluirPedido.ocupado()) return false;
    return Object.values(COLUNAS).some((coluna) => (notas[coluna] ?? pedido[coluna]) !== pedido[coluna]);
  });
  /** Short notes, and with them the client's own order number. */
  readonly modoCinquenta = computed(() => this.flags.enviaNumPedCliNoPedido);
  /** Whether there is a field for that number. */
  readonly pedeNumeroDoCliente = computed(() => this.modoCinquenta());

  readonly disableButton = computed(() => this.enviado() || this.touchFinalizarPedido.ocupado());
  /** Finishing has found something missing: the seller goes on with the tab at once. */
  private readonly faltou = signal(false);
  /** A change that comes now would open the order again, behind the seller's back. */
  readonly fechando = computed(
    () => (this.touchFinalizarPedido.ocupado() && !this.faltou()) || this.touchEnviar.ocupado(),
  );

  /** Finished, and nothing is left to do but to send it: instalments that have fallen due are agreed on anew. */
  readonly pronto = computed(() => {
    const pedido = this.pedidoTemp();
    if (this.touchEnviar.ocupado()) return true;
    if (pedido?.statusPedido !== EnumStatusPedido.FINALIZADO || this.touchFinalizarPedido.ocupado()) return false;
    return !vencimentoPassado(pedido, this.parcelasEmUso(), this.relogio.agora());
  });

  /** The first thing that keeps the order from being finished. */
  readonly recusa = computed(() => {
    const pedido = this.pedidoAFinalizar();
    return pedido && primeiraRecusa(checagensPara(this.checagens, pedido), pedido);
  });

  /** The same in the line above the button, which names the way out. */
  readonly falta = computed(() => {
    const [pedido, recusa] = [this.pedidoAFinalizar(), this.recusa()];
    const saida = pedido && recusa?.checagem === 'valorMinimo' ? saidaDoMinimo(pedido) : undefined;
    return saida ?? recusa?.texto;
  });

  /** Terms that are not those of company parts. */
  protected readonly outrosPrazos: Signal<PedidoAFinalizar['outrosPrazos']> = signal([]);

  private readonly pedidoAFinalizar = computed((): PedidoAFinalizar | undefined => {
    const [pedido, lidos] = [this.pedidoTemp(), this.lidos()];
    if (!pedido || !lidos) return undefined;
    return {
      ...lidos,
      dadosPreenchidos: this.detalhesPedido.dadosPreenchidos(),
      integracao: this.v,
      flags: this.flags,
      partes: this.partesComPrazo(),
      outrosPrazos: this.outrosPrazos(),
      combos: this.pedidoUtil.combos()?.combos ?? [],
      produtosForaDeVenda: this.pedidoUtil
        .produtosInseridosPedido()
        .flatMap(({ nome, foraDeVenda }) => (foraDeVenda ? nome : [])),
      quantidadeItens: this.pedidoUtil.produtosInseridosPedido().length,
      quantidadeKits: this.pedidoUtil.kits().length,
      quantidadeBonificacoes: this.pedidoUtil.linhas.bonificacao().length,
      quantidadeCestas: this.pedidoUtil.cestas().length,
      quantidadeTrocas: this.pedidoUtil.linhas.troca().length,
      superOferta: {
        ...lidos.prazosDaSuperOferta,
        quantidadeItens: this.pedidoUtil.linhas.superOferta().length,
      },
      totalLiquido: this.totalLiquido(),
      valorTotal: pedido.valorTotal,
      verbaConsumida: saldoDaVerba(
        [
          { valorVerbaGerado: pedido.verbaGerada, valorVerbaConsumido: pedido.verbaConsumida },
          ...this.pedidoUtil.linhas.superOferta(),
        ],
        this.flags.casasDecimais,
      ),
      parcelarPedido: this.parcelarPedido(),
      plano: this.plano(),
      prazoPedido: this.prazoPedido(),
      digitadas: this.digitaTermos()
        ? {
            contagem: this.quantidadeparcelasPireth(),
            quantidade: this.parcelasPedidoPireth().length,
            prazoMedio: this.prazoMedioDigitadoPireth(),
            prazoMedioCliente: lidos.prazoMedioCliente,
            prazoMedioPedido: lidos.prazoMedioPedido,
          }
        : undefined,
    };
  });

  /** What the tab offers was worked out from the order as it was: it stays out of sight once that has changed. */
  ionViewWillEnter(): Promise<void> {
    if (this.versaoLida !== this.pedidoUtil.versao) this.estado.set('carregando');
    return this.carregar();
  }

  ionViewWillLeave(): Promise<void> {
    return this.atualizarObservacao();
  }

  /** Reads the order as it is stored now. What the seller has typed here and not stored yet stays. */
  carregar(): Promise<void> {
    const leitura = ++this.ultimaLeitura;
    return this.leituras.naVez(async () => {
      try {
        await this.lePedido();
        await this.carregarParcelas(this.estado() !== 'pronto');
        if (leitura === this.ultimaLeitura) this.estado.set('pronto');
      } catch (erro) {
        console.error(erro);
        this.estado.set('falhou');
        if (this.pedidoUtil.sumiu()) return;
        const mensagem = mensagemDe(erro);
        const texto = html`Um erro foi encontrado em TOTAIS! <br /><br /><b> Erro: </b>${mensagem}`;
        await this.messageService.alertaComOk('atencao', texto);
      }
    });
  }

  readonly atualizaTipoPedido = toque('mudar o tipo do pedido!', ({ cod }: TipoPedidoModel) =>
    this.grava({}, { tipoPedido: cod }),
  );

  /** What stays in the field. */
  msgTamanhoMaximoTexto(digitado: string, campo: CampoDaNota): string {
    const { texto, aviso } = this.guardaNota(digitado, campo);
    this.notasDigitadas.update((notas) => ({ ...notas, [COLUNAS[campo]]: texto }));
    if (aviso) void this.messageService.usaToast(aviso);
    return texto;
  }

  protected guardaNota(digitado: string, campo: CampoDaNota): NotaGuardada {
    return guardaNota(digitado, campo, this.limiteDaNota(campo, this.modoCinquenta()));
  }

  protected limiteDaNota(campo: CampoDaNota, curtas: boolean): number | undefined {
    return limiteDaNota(campo, curtas, this.v, this.flags);
  }

  readonly atualizarObservacao = toque('gravar as observações!', () => this.gravaNotas());

  /** Goes on until nothing typed is left to store. */
  private async gravaNotas(): Promise<void> {
    const id = this.pedidoTemp()?.id;
    while (this.pedidoTemp()?.id === id && this.notasMudaram()) await this.grava(this.notasDigitadas());
  }

  /** Closes the order, or says why it cannot be closed yet. */
  readonly touchFinalizarPedido = toque('finalizar o pedido!', () => {
    this.finalizaEm = this.endereco();
    return this.finalizarPedido();
  });

  protected async finalizarPedido(): Promise<void> {
    this.faltou.set(false);
    await this.leituras.naVez(() => this.lePedido());
    if (this.saiu()) return;
    const recusa = this.recusa();
    this.faltou.set(recusa !== undefined);
    if (recusa) return this.avisaRecusa(recusa);
    const semPrazo = perguntaSemPrazo(this.partesComPrazo());
    if (semPrazo && !(await this.messageService.alertaComRetorno('atencao', semPrazo, 'Finalizar sem prazo'))) return;
    this.contaDeHoje();
    await this.pedidoUtil.finalizarPedido(this.parcelasEmUso(), {
      pedido: this.notasDigitadas(),
      partes: this.partesComPrazo().map(({ prazoSelecionado, tipoPedido }, i) => ({
        ...(prazoSelecionado ? colunasDoPrazo(prazoSelecionado) : SEM_PRAZO),
        tipoPedido: i ? tipoPedido : (this.tipoPedidoSelecionado()?.cod ?? tipoPedido),
      })),
    });
    if (this.saiu()) return;
    this.detalhesPedido.totaisPreenchido.set(this.v.marcaTotaisECheck);
    if (this.v.splashDeVenda && (await this.splashDeVenda.isProdutosSplashVenda(this.pedidoTemp()!.id))) {
      return void (await this.abreAba('check?segmentValue=ganhe-mais'));
    }
    await this.aposFinalizar();
  }

  /** Whoever leaves while the order is being finished is asked and told nothing on the next screen. */
  protected saiu(): boolean {
    return this.endereco() !== this.finalizaEm;
  }

  readonly touchEnviar = toque('enviar o pedido!', async () => {
    await this.gravaNotas();
    if (!(await this.envia())) await this.carregar();
  });

  /** False: the order is still here. */
  protected async envia(): Promise<boolean> {
    const enviado = await this.envioDePedidos.enviarPedidoTempPronto(this.pedidoId());
    if (enviado) await this.nav.navigateRoot('/pedido');
    return enviado;
  }

  touchVoltarPedido(): Promise<boolean> {
    return this.abreAba('itens');
  }

  async touchOpenPodutoMix(): Promise<void> {
    await this.janelaService.mostraJanela(ProdutoMixComponent);
  }

  readonly touchAbrirBrindesDisponiveis = toque('abrir os brindes!', (ancora: Event) => this.abrirBrindes(ancora));

  protected async abrirBrindes(ancora: Event): Promise<void> {
    const brindesDisponiveis = await this.doVendido((id) => this.promocaoProdutoRepository.findAllBrindes(id, this.v));
    await this.janelaService.mostraJanela(BrindesDisponiveisComponent, { brindesDisponiveis }, { ancora });
  }

  readonly touchAbrirGanhosDisponiveis = toque('abrir os ganhos!', (ancora: Event) => this.abrirGanhos(ancora));

  protected async abrirGanhos(ancora: Event): Promise<void> {
    const ganhosDisponiveis = await this.doVendido((id) => this.condicaoQbRepository.findAllGanhos(id));
    await this.janelaService.mostraJanela(GanhosComponent, { ganhosDisponiveis }, { ancora });
  }

  /** An order that is given away earns nothing. */
  private async doVendido<G>(le: (pedidoId: number) => Promise<G[]>): Promise<G[]> {
    return ehBonificacao(this.pedidoTemp() ?? {}) ? [] : le(this.pedidoId());
  }

  /** The order waits in the list of orders, from where it can be sent. */
  protected async aposFinalizar(): Promise<void> {
    await this.messageService.sucssesLoading('Pedido finalizado!', '/pedido');
  }

  private async avisaRecusa({ checagem, texto }: Recusa): Promise<void> {
    const duracao = DURACAO_DO_AVISO[this.v.avisoMinimo][checagem];
    if (duracao) return this.messageService.aviso(texto, duracao);
    const doMinimo = checagem === 'valorMinimo' || checagem === 'valorMinimoDaCondicao';
    if (doMinimo && this.v.avisoMinimo === 'dialogo') return this.messageService.alertaComOk('economico', texto);
    if (checagem === 'prazo') return this.escolhePrazosQueFaltam();
    if (checagem !== 'requisitos') return this.messageService.alertaComOk('atencao', texto);
    if (await this.messageService.alertaComRetorno('atencao', texto, 'Ir para mix')) await this.touchOpenPodutoMix();
  }

  /** One company after the other, until the seller leaves one without a term. */
  private async escolhePrazosQueFaltam(): Promise<void> {
    const semPrazo = () => this.partesComPrazo().findIndex(faltaPrazo);
    let [pedida, falta] = [-1, semPrazo()];
    while (falta !== -1 && falta !== pedida && !this.saiu()) {
      pedida = falta;
      await this.escolherPrazo(pedida + 1);
      falta = semPrazo();
    }
  }

  protected async lePedido(): Promise<void> {
    await this.carregarTotais();
    await this.carregarPrazos();
  }

  private async carregarTotais(): Promise<void> {
    await this.pedidoUtil.atualizarCabecalhoPedidoTemp();
    this.versaoLida = this.pedidoUtil.versao;
    const pedido = this.pedidoTemp();
    if (!pedido?.id) return;
    const lidos = await this.leitor.le(pedido, this.partes(), this.v);
    this.lidos.set(lidos);
    this.indicadorDoCmv.set(indicadorDoCmv(lidos.cmv, this.flags, SEM_CMV));
  }
}
