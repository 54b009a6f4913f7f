import { computed, inject, signal, type WritableSignal } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { aoVoltarAoApp } from '../../public/aparelho/ao-voltar-ao-app';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { FalhaExplicada } from '../../public/lib/zumel/falha-explicada';
import { Fila } from '../../public/util/fila';
import { soma } from '../../public/util/soma';
import type { ClienteModel } from '../model/cliente.model';
import type { LinhaDe } from '../model/linha';
import {
  EnumStatusPedido,
  type PedidoComPartes,
  type PedidoTempModel,
  type PedidoTempMultiEmpresaModel,
} from '../model/pedido.model';
import { aPagar } from '../regras/a-pagar';
import { itensEmPalavras } from '../regras/itens-em-palavras';
import { travado } from '../regras/permissoes-do-pedido';
import { totalDasLinhas } from '../regras/total-das-linhas';
import { unidadesDaLinha } from '../regras/unidades';
import { saldoDaVerba } from '../regras/verba';
import { ClienteRepository } from '../repositories/cliente.repository';
import type { ProdutoDoCombo } from '../repositories/itens-combo-pedido-temp.repository';
import { LinhasDoDestino, type Destino } from '../repositories/linhas-do-destino';
import { PedidoTempMultiempresaRepository } from '../repositories/pedido-temp-multiempresa.repository';
import { PedidoTempOlRepository } from '../repositories/pedido-temp-ol.repository';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import type { ItemDaLista } from '../repositories/repositorio-itens';
import { KitPedidoTempRepository } from '../repositories/repositorios-simples';
import { type CombosDoPedido, ComboPedidoBonificacaoUtil } from './combo-pedido-bonificacao.util';
import { PedidoTempUtil } from '../repositories/pedido-temp.util';
import { TotaisDoPedido } from './totais-do-pedido';

type Parte = PedidoTempMultiEmpresaModel;
/** A line of its own, or a product of a combo. */
export type Bonificado = ItemDaLista | ProdutoDoCombo;

/** The order is no longer there to be opened or changed. */
export class PedidoFechado extends FalhaExplicada {}

/**
 * The order that is being edited, as all screens see it through `PedidoUtil`. What it shows follows the stored rows:
 * screens change rows and ask for a refresh. Writes of the header run one after the other.
 */
export abstract class PedidoAberto {
  protected readonly pedidoTempRepository = inject(PedidoTempRepository);
  protected readonly parteRepository = inject(PedidoTempMultiempresaRepository);
  protected readonly clienteRepository = inject(ClienteRepository);
  protected readonly totaisDoPedido = inject(TotaisDoPedido);
  private readonly linhasDoDestino = inject(LinhasDoDestino);
  private readonly kitPedidoTempRepository = inject(KitPedidoTempRepository);
  private readonly cestaRepository = inject(PedidoTempOlRepository);
  private readonly comboPedidoBonificacaoUtil = inject(ComboPedidoBonificacaoUtil);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly fila = new Fila();
  /** Counts the steps that may have changed the order or what it holds. */
  versao = 0;
  /** Counts the openings: a step that ends after another order was opened shows nothing. */
  protected abertura = 0;
  private assistente = 0;

  /** Its id is 0 until the order is stored. */
  readonly pedidoTemp = inject(PedidoTempUtil).pedidoTemp;
  /** Another window of the app has deleted it. */
  readonly sumiu = signal(false);
  /** First company first. */
  readonly pedidosTempMultiempresa = signal<readonly Parte[]>([]);
  /** Of the companies that it buys from, joined by commas. */
  readonly empresasIds = computed(() =>
    this.pedidosTempMultiempresa()
      .map(({ empresaId }) => empresaId)
      .join(),
  );
  /** The lines of the order and of the sub-orders that are negotiated like it. */
  readonly linhas: Record<Destino, WritableSignal<readonly ItemDaLista[]>> = {
    venda: signal([]),
    bonificacao: signal([]),
    troca: signal([]),
    superOferta: signal([]),
  };
  /** Those that are orders of their own; their products are no lines of this one, but they count in its total. */
  readonly kits = signal<readonly LinhaDe<'KIT_PEDIDO_TEMP'>[]>([]);
  /** Logistics operators deliver them; they count nowhere in this order. */
  readonly cestas = signal<readonly LinhaDe<'pedido_temp_ol'>[]>([]);
  readonly produtosInseridosPedido = this.linhas.venda;
  readonly produtosBonificados = this.linhas.bonificacao;
  /** Undefined where the account has no combos. */
  readonly combos = signal<CombosDoPedido | undefined>(undefined);
  readonly cliente = signal<ClienteModel | undefined>(undefined);
  /** Of the super offer, which the order's own total leaves out. */
  readonly superOferta = computed(() =>
    totalDasLinhas(this.linhas.superOferta(), (linha) => unidadesDaLinha(linha, this.flags)),
  );
  /** Under this rule the column holds the IPI of a unit, which the total leaves out too. */
  private readonly ipi = computed(() =>
    this.flags.calculaStIpiPesoProduto
      ? soma(this.linhas.venda(), (linha) => unidadesDaLinha(linha, this.flags) * (linha.valorRepasse ?? 0), 2)
      : 0,
  );
  /** All that the client will be billed. */
  readonly aPagar = computed(() =>
    aPagar({
      valorTotal: this.pedidoTemp()?.valorTotal ?? 0,
      valorSuperOferta: this.superOferta(),
      valorIpi: this.ipi(),
    }),
  );
  /** What goes with it for free, products of combos first. */
  readonly bonificados = computed((): readonly Bonificado[] => [
    ...(this.combos()?.produtos ?? []),
    ...this.linhas.bonificacao(),
  ]);
  /** What it holds, in words. */
  readonly conteudo = computed(() =>
    itensEmPalavras({
      itens: this.linhas.venda().length,
      kits: this.kits().length,
      emSuperOferta: this.linhas.superOferta().length,
      bonificados: this.bonificados().length,
    }),
  );
  /** What the seller's balance moves by, for what is sold, given away and exchanged. */
  readonly verba = computed(() =>
    saldoDaVerba(
      Object.values(this.linhas).flatMap((linhas) => linhas()),
      this.flags.casasDecimais,
    ),
  );
  /** Which sellers see what an order earns; its wizard finds out. */
  readonly veemRentabilidade = signal<(vendedorId: number) => boolean>(() => false);
  /** Whether that of the order does. */
  readonly exibeValorRentabilidade = computed(() => this.veemRentabilidade()(this.pedidoTemp()?.vendedorId ?? 0));
  /** What the ERP says about the lines of a sent order. */
  readonly retornoStatusItensPedidoTemp = signal<readonly LinhaDe<'retorno_status_item_pedido'>[]>([]);

  constructor() {
    if (Capacitor.isNativePlatform()) return;
    // Another tab may have changed the order meanwhile.
    aoVoltarAoApp(() => {
      this.releAoVoltar().catch((erro: unknown) => console.warn('O pedido não foi relido', erro));
    });
  }

  private async releAoVoltar(): Promise<void> {
    await this.atualizarCabecalhoPedidoTemp();
    const { abertura } = this;
    const clienteId = this.pedidoTemp()?.clienteId;
    if (!clienteId || !this.cliente() || clienteId === this.cliente()?.id) return;
    const cliente = await this.clienteRepository.findOne(clienteId);
    if (abertura === this.abertura) this.cliente.set(cliente);
  }

  /** Lines, those of sub-orders, kits and baskets too, keep the prices of the company that they were sold by. */
  comItens({ id, empresaId }: Partial<Parte>): boolean {
    const itens = Object.values(this.linhas).flatMap((doDestino) => doDestino());
    const abertas = this.cestas().filter(({ statusPedido }) => statusPedido !== EnumStatusPedido.ENVIADO);
    return (
      itens.some((item) => item.pedidoTempMultiempresaId === id) ||
      [...this.kits(), ...abertas].some((subpedido) => subpedido.empresaId === empresaId)
    );
  }

  /** The number of an order wizard that opens. */
  abreAssistente(): number {
    this.veemRentabilidade.set(() => false);
    return ++this.assistente;
  }

  /** Whether it is open still, and no other one has opened since. */
  assistenteAtual(numero: number): boolean {
    return numero === this.assistente;
  }

  /** Forgets the order, unless another wizard holds one. */
  fechaAssistente(numero: number): void {
    if (!this.assistenteAtual(numero)) return;
    this.assistente++;
    this.limpaPedidoTemp();
  }

  limpaPedidoTemp(): void {
    this.abertura++;
    this.pedidoTemp.set(undefined);
    this.sumiu.set(false);
    this.cliente.set(undefined);
    this.combos.set(undefined);
    for (const lista of [
      this.pedidosTempMultiempresa,
      ...Object.values(this.linhas),
      this.kits,
      this.cestas,
      this.retornoStatusItensPedidoTemp,
    ]) {
      lista.set([]);
    }
  }

  /**
   * Brings header, company parts and retained budget in line with the stored lines. A finished order stays finished:
   * `mudaLinhas` has opened it if they differ. An order that may not change is only read.
   */
  atualizarCabecalhoPedidoTemp(): Promise<void> {
    return this.grava(async () => {
      const { abertura } = this;
      const [pedido, partes] = await Promise.all([
        this.guardado(),
        this.parteRepository.findAllByPedido(this.pedidoTemp()?.id ?? 0),
      ]);
      if (!pedido?.id) return;
      if (travado(pedido)) return this.mostra(pedido, partes, abertura);
      await this.somaEMostra(pedido, partes, abertura);
    });
  }

  /** Reads rows once the header writes under way are done, so that a line just saved counts. */
  aposGravar<R>(le: () => Promise<R>): Promise<R> {
    return this.fila.naVez(le);
  }

  /** A step of sending an order, in its turn among the header writes. The order on screen shows what the step wrote. */
  passoDoEnvio<R>(pedidoId: number, passo: () => Promise<R>): Promise<R> {
    return this.grava(async () => {
      const resultado = await passo();
      const pedido = await this.pedidoTempRepository.findOne(pedidoId);
      if (this.pedidoTemp()?.id === pedidoId) this.pedidoTemp.set(pedido);
      return resultado;
    });
  }

  protected grava<R>(passo: () => Promise<R>): Promise<R> {
    return this.fila.naVez(() => passo().finally(() => this.versao++));
  }

  /** The open order as its row has it: another window of the app may have sent or deleted it. */
  protected async guardado(): Promise<PedidoTempModel | undefined> {
    const pedido = this.pedidoTemp();
    if (!pedido?.id) return pedido;
    try {
      return await this.le(pedido.id);
    } catch (erro) {
      if (erro instanceof PedidoFechado && this.pedidoTemp()?.id === pedido.id) this.sumiu.set(true);
      throw erro;
    }
  }

  protected async le(pedidoId: number): Promise<PedidoTempModel> {
    const pedido = await this.pedidoTempRepository.findOne(pedidoId);
    if (!pedido) throw new PedidoFechado(`O pedido #${pedidoId} não está mais neste aparelho.`);
    return pedido;
  }

  protected async comPartes(pedido: PedidoTempModel): Promise<PedidoComPartes> {
    return { pedido, partes: await this.parteRepository.findAllByPedido(pedido.id) };
  }

  protected async somaEMostra(pedido: PedidoTempModel, partes: readonly Parte[], abertura: number): Promise<void> {
    const somado = await this.totaisDoPedido.atualiza(pedido, partes);
    await this.mostra(somado.pedido, somado.partes, abertura);
  }

  private async mostra(pedido: PedidoTempModel, partes: readonly Parte[], abertura: number): Promise<void> {
    const destinos = Object.keys(this.linhas) as Destino[];
    const [kits, cestas, combos, ...listas] = await Promise.all([
      this.kitPedidoTempRepository.findAllBySeExiste({ pedidoTempId: pedido.id }),
      this.cestaRepository.findAllBySeExiste({ pedidoTempId: pedido.id }),
      this.comboPedidoBonificacaoUtil.le(pedido.id),
      ...destinos.map((destino) => this.linhasDoDestino.findAll(destino, pedido.id)),
    ]);
    if (abertura !== this.abertura) return;
    this.mostraCabecalho(pedido, partes);
    this.kits.set(kits);
    this.cestas.set(cestas);
    this.combos.set(combos);
    destinos.forEach((destino, i) => this.linhas[destino].set(listas[i]));
  }

  protected mostraCabecalho(pedido: PedidoTempModel, partes: readonly Parte[]): void {
    this.pedidoTemp.set(pedido);
    this.pedidosTempMultiempresa.set(partes);
  }
}
