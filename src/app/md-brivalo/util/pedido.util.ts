import { computed, inject, Injector, Service, signal, type WritableSignal } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { VENDAS_MANTIDAS } from '../../esquema/vendas-aparelho';
import { linhaVazia } from '../../esquema/tabela';
import { VisitaDoPedido } from '../../md-agenda/util/visita-do-pedido';
import { aoVoltarAoApp } from '../../public/aparelho/ao-voltar-ao-app';
import { FalhaExplicada } from '../../public/lib/zumel/falha-explicada';
import { MessageService } from '../../public/lib/zumel/message.service';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { paramIn } from '../../public/providers/banco/condicao';
import { DateUtil } from '../../public/util/date.util';
import { Fila } from '../../public/util/fila';
import { novoUuid } from '../../public/util/novo-uuid';
import type { ClienteModel } from '../model/cliente.model';
import type { LinhaDe } from '../model/linha';
import {
  EnumStatusPedido,
  type ParcelaPedidoTempDto,
  type PedidoComPartes,
  type PedidoTempModel,
  type PedidoTempMultiEmpresaModel,
} from '../model/pedido.model';
import type { SemDireito } from '../precos/direitos-do-cliente';
import type { LinhasRecalculadas, ReprecificaLinhas } from '../precos/reprecifica-linhas';
import { permissao, travado } from '../regras/permissoes-do-pedido';
import { SEM_PRAZO } from '../regras/prazos';
import { ClienteRepository } from '../repositories/cliente.repository';
import { GravaPedido, type PedidoSomado } from '../repositories/grava-pedido';
import { ItemPedidoRepository } from '../repositories/item-pedido.repository';
import { ItemPedidoTempRepository } from '../repositories/item-pedido-temp.repository';
import { LinhasDoDestino, type Destino } from '../repositories/linhas-do-destino';
import { PedidoInteiro } from '../repositories/pedido-inteiro';
import { PedidoTempOlRepository } from '../repositories/pedido-temp-ol.repository';
import { PedidoTempMultiempresaRepository } from '../repositories/pedido-temp-multiempresa.repository';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { PrazoRepository } from '../repositories/prazo.repository';
import type { ItemDaLista } from '../repositories/repositorio-itens';
import { KitPedidoTempRepository } from '../repositories/repositorios-simples';
import { type CombosDoPedido, ComboPedidoBonificacaoUtil } from './combo-pedido-bonificacao.util';
import { ParcelasDoPedido } from './parcelas-do-pedido';
import { PedidoTempUtil } from './pedido-temp.util';
import { KitsDasLinhas } from './kits-das-linhas';
import { TotaisDoPedido } from './totais-do-pedido';

type Parte = PedidoTempMultiEmpresaModel;
type EstadoDoPedido = Pick<PedidoTempModel, 'id' | 'statusPedido'>;

/** What of a header the prices, taxes and commissions of its lines follow from. */
const SEGUIDAS_PELAS_LINHAS = [
  'clienteId',
  'codigoPrazo',
  'avista',
  'vendedorId',
  'empresaId',
  'tabelaPrecoId',
] as const;

/** Promotions, papers, the place of delivery, the visit, and what he is asked by link belong to one client. */
const SEM_AS_DO_ANTERIOR: Partial<PedidoTempModel> = {
  promocaoId: 0,
  promocaoFechada: 0,
  promocaoCmvId: null,
  clienteNfe: null,
  clienteEntregaId: null,
  xPed: '',
  agendaId: 0,
  valorCobrado: null,
  cotacao: null,
};

/** The order is no longer there to be opened or changed. */
export class PedidoFechado extends FalhaExplicada {}

/**
 * The order that is being edited, as all screens see it. What it shows follows the stored rows: screens change rows
 * and ask for a refresh. Writes of the header run one after the other.
 */
@Service()
export class PedidoUtil {
  private readonly gravaPedido = inject(GravaPedido);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly parteRepository = inject(PedidoTempMultiempresaRepository);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly itemPedidoRepository = inject(ItemPedidoRepository);
  private readonly linhasDoDestino = inject(LinhasDoDestino);
  private readonly kitPedidoTempRepository = inject(KitPedidoTempRepository);
  private readonly cestaRepository = inject(PedidoTempOlRepository);
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly pedidoInteiro = inject(PedidoInteiro);
  private readonly kitsDasLinhas = inject(KitsDasLinhas);
  private readonly totaisDoPedido = inject(TotaisDoPedido);
  private readonly comboPedidoBonificacaoUtil = inject(ComboPedidoBonificacaoUtil);
  private readonly prazoRepository = inject(PrazoRepository);
  private readonly parcelasDoPedido = inject(ParcelasDoPedido);
  private readonly injector = inject(Injector);
  private readonly visitaDoPedido = inject(VisitaDoPedido);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly dateUtil = inject(DateUtil);
  private readonly messageService = inject(MessageService);
  private readonly fila = new Fila();
  /** Counts the steps that may have changed the order or what it holds. */
  versao = 0;
  /** Counts the openings: a step that ends after another order was opened shows nothing. */
  private abertura = 0;
  private assistente = 0;

  /** Its id is 0 until the order is stored. */
  readonly pedidoTemp = inject(PedidoTempUtil).pedidoTemp;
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
  /** Whether the seller sees what the order earns; its wizard finds out. */
  readonly exibeValorRentabilidade = signal(false);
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

  /** The number of an order wizard that opens. */
  abreAssistente(): number {
    this.exibeValorRentabilidade.set(false);
    return ++this.assistente;
  }

  /** Whether no other wizard has opened since. */
  assistenteAtual(numero: number): boolean {
    return numero === this.assistente;
  }

  /** Forgets the order, unless another wizard holds one. */
  fechaAssistente(numero: number): void {
    if (this.assistenteAtual(numero)) this.limpaPedidoTemp();
  }

  /** Holds an order that nothing is stored of yet. */
  novoPedido(agendaId = 0): void {
    this.limpaPedidoTemp();
    this.pedidoTemp.set({
      ...linhaVazia(VENDAS_MANTIDAS.pedido_temp),
      statusPedido: EnumStatusPedido.ABERTO,
      vendedorId: this.cargaInicialUtil.dadosGerais.vendedorEscolhido.vendedorId,
      dataPedido: this.dateUtil.hoje(),
      agendaId,
    });
  }

  /** Opens the order even when its totals cannot be refreshed; it cannot be finished then. */
  async abrePedidoSelecionado(pedidoId: number): Promise<void> {
    const pedido = await this.le(pedidoId);
    this.limpaPedidoTemp();
    this.pedidoTemp.set(pedido);
    this.cliente.set(await this.clienteRepository.findOne(pedido.clienteId));
    if (pedido.retornoPedidoId) {
      const retornos = await this.itemPedidoRepository.findAllRetornoStatusItemPedidoTempMultiEmpresa(pedido.id);
      this.retornoStatusItensPedidoTemp.set(retornos);
    }
    try {
      await this.kitsDasLinhas.guarda(pedido);
      // The last download may have taken the order's right to discounts.
      const semDescontos = !(await this.itemPedidoTempRepository.descontoTotvsRmHabilitado(pedido));
      if (semDescontos && !travado(pedido)) {
        await this.grava(() => this.recalcularVerbas(pedido));
      }
      await this.atualizarCabecalhoPedidoTemp();
    } catch (erro) {
      console.error(erro);
    }
  }

  limpaPedidoTemp(): void {
    this.abertura++;
    this.pedidoTemp.set(undefined);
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

  /** The state that the rows have, after a step that went wrong. */
  limpaRecuperaPedido(pedidoTempId: number): Promise<void> {
    return this.abrePedidoSelecionado(pedidoTempId);
  }

  /**
   * Every change of the order's lines. A finished order is open before they differ: whatever breaks off afterwards, it
   * cannot leave with the totals of the former lines.
   */
  mudaLinhas<R>(muda: () => Promise<R>): Promise<R> {
    return this.grava(async () => {
      const pedido = await this.guardado();
      if (!pedido) throw new PedidoFechado('O pedido não está mais aberto.');
      const { recusa } = permissao(pedido, 'mudar');
      if (recusa) {
        this.pedidoTemp.set(pedido);
        throw new PedidoFechado(recusa);
      }
      const aberto = { id: pedido.id, statusPedido: EnumStatusPedido.ABERTO };
      if (pedido.statusPedido === EnumStatusPedido.FINALIZADO) await this.pedidoTempRepository.update(aberto);
      this.avisaReaberto(pedido, aberto);
      return this.comDescontosEmDia(pedido, muda);
    });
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

  /**
   * Stores header and company parts, `partes` holding an entry for each company chosen. A part that is left out goes
   * when it has no lines. The lines follow their header. A new order is only held until its first company is chosen.
   */
  async salvarPedidoTemp(mudancas: Partial<PedidoTempModel>, partes: readonly Partial<Parte>[]): Promise<void> {
    let visitaDeixada = 0;
    await this.grava(async () => {
      const { abertura } = this;
      const atual = await this.guardado();
      if (!atual) return;
      if (travado(atual)) return this.pedidoTemp.set(atual);
      const antes = await this.comPartes(atual);
      const depois = comMudancas(antes, mudancas, partes);
      const { pedido } = depois;
      if (atual.id && atual.agendaId !== pedido.agendaId) visitaDeixada = atual.agendaId;
      if (!pedido.id && !partes[0]?.empresaId) return this.pedidoTemp.set(pedido);
      const mudouLinhas = pedido.id > 0 && (await this.altera(antes, depois)).mudouLinhas;
      this.avisaReaberto(atual, pedido);
      pedido.id ||= await this.gravaPedido.cria(pedido, depois.partes);
      const gravadas = await this.parteRepository.findAllByPedido(pedido.id);
      if (mudouLinhas) return this.somaEMostra(pedido, gravadas, abertura);
      if (abertura === this.abertura) this.mostraCabecalho(pedido, gravadas);
    });
    await this.deixaVisita(visitaDeixada);
  }

  /** What the open order would lose with these changes, since its next client has no right to it. */
  semDireito(mudancas: Partial<PedidoTempModel>, partes: readonly Partial<Parte>[]): Promise<readonly SemDireito[]> {
    return this.aposGravar(async () => {
      const atual = await this.guardado();
      if (!atual?.id) return [];
      const antes = await this.comPartes(atual);
      return (await this.recalcula(antes, comMudancas(antes, mudancas, partes))).semDireito;
    });
  }

  /** Hands the order to another client, whole. What he has no right to goes. */
  async selecionandoNovoCliente(
    cliente: ClienteModel,
    mudancas: Partial<PedidoTempModel> = {},
    partes: readonly Partial<Parte>[] = this.pedidosTempMultiempresa(),
  ): Promise<void> {
    await this.salvarPedidoTemp({ ...mudancas, ...colunasDoCliente(cliente) }, partes);
    this.cliente.set(cliente);
  }

  /** Copies an order for a client, who has other terms perhaps. Answers the copy, and what he has no right to: it is left out. */
  async clonar(
    pedidoId: number,
    cliente: ClienteModel,
    termos: (
      copia: PedidoComPartes,
    ) => Promise<{ mudancas: Partial<PedidoTempModel>; partes: readonly Partial<Parte>[] }>,
  ): Promise<{ id: number; semDireito: readonly SemDireito[] }> {
    const id = await this.pedidoInteiro.clonar(pedidoId);
    const aberto = this.pedidoTemp();
    try {
      return await this.grava(async () => {
        const antes = await this.comPartes(await this.le(id));
        // What drafts hold of the stock leaves the open order out.
        this.pedidoTemp.set(antes.pedido);
        await this.kitsDasLinhas.guarda(antes.pedido);
        const { mudancas, partes } = await termos(antes);
        const depois = comMudancas(antes, { ...mudancas, ...colunasDoCliente(cliente) }, partes);
        const { semDireito } = await this.altera(antes, depois, true);
        await this.gravaTotais(depois.pedido, await this.parteRepository.findAllByPedido(id));
        return { id, semDireito };
      });
    } catch (erro) {
      await this.pedidoInteiro.excluir(id);
      throw erro;
    } finally {
      this.pedidoTemp.set(aberto);
    }
  }

  /** Keeps the instalments while they are being agreed on. A finished order is open again: they have to pass its checks. */
  gravaParcelas(parcelas: readonly Partial<ParcelaPedidoTempDto>[]): Promise<void> {
    return this.grava(async () => {
      const pedido = await this.guardado();
      if (!pedido?.id || travado(pedido)) return;
      const aberto = { ...pedido, statusPedido: EnumStatusPedido.ABERTO };
      await this.gravaPedido.parcelas(aberto, parcelas);
      this.avisaReaberto(pedido, aberto);
      this.pedidoTemp.set(aberto);
    });
  }

  /** Closes the order for editing, with the instalments agreed on and what was settled last, part by part. */
  async finalizarPedido(
    parcelas: readonly Partial<ParcelaPedidoTempDto>[],
    { pedido: mudancas, partes = [] }: { pedido?: Partial<PedidoTempModel>; partes?: readonly Partial<Parte>[] } = {},
  ): Promise<void> {
    await this.grava(async () => {
      const pedido = await this.guardado();
      if (!pedido?.id) throw new Error('O pedido ainda não foi gravado.');
      if (pedido.statusPedido === EnumStatusPedido.ENVIADO) throw new PedidoFechado('O pedido já foi enviado.');
      const finalizado = { ...pedido, ...mudancas, statusPedido: EnumStatusPedido.FINALIZADO };
      const completas = this.pedidosTempMultiempresa().map((parte, i) => ({ ...parte, ...partes.at(i) }));
      await this.gravaPedido.parcelas(finalizado, parcelas, completas);
      this.pedidoTemp.set(finalizado);
      this.pedidosTempMultiempresa.set(completas);
    });
    await this.visitaDoPedido.finalizado(this.pedidoTemp()?.agendaId ?? 0);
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

  /** Deletes the order with all that hangs on it. `pedidoTemp` stays readable. */
  async excluir(pedidoId: number): Promise<void> {
    const pedido = await this.grava(async () => {
      const excluido = await this.pedidoTempRepository.findOne(pedidoId);
      await this.pedidoInteiro.excluir(pedidoId);
      return excluido;
    });
    if (pedido && pedido.statusPedido !== EnumStatusPedido.ENVIADO) await this.deixaVisita(pedido.agendaId);
  }

  /** A visit that has lost an order gets its state back, unless another one is ready to be sent. */
  private async deixaVisita(agendaId: number): Promise<void> {
    if (!agendaId) return;
    const outro = await this.pedidoTempRepository.findOneBy({ agendaId, statusPedido: EnumStatusPedido.FINALIZADO });
    if (!outro) await this.visitaDoPedido.excluido(agendaId);
  }

  /** Whoever corrects a finished order may take it for ready to go still. */
  private avisaReaberto(antes: EstadoDoPedido, { id, statusPedido }: EstadoDoPedido): void {
    if (antes.statusPedido !== EnumStatusPedido.FINALIZADO || statusPedido !== EnumStatusPedido.ABERTO) return;
    const texto = `O pedido #${id} voltou a aberto. Finalize de novo para enviar.`;
    void this.messageService.usaToast(texto, undefined, 'top', 4000);
  }

  private grava<R>(passo: () => Promise<R>): Promise<R> {
    return this.fila.naVez(() => passo().finally(() => this.versao++));
  }

  /** The open order as its row has it: another window of the app may have sent or deleted it. */
  private async guardado(): Promise<PedidoTempModel | undefined> {
    const pedido = this.pedidoTemp();
    return pedido?.id ? this.le(pedido.id) : pedido;
  }

  private async le(pedidoId: number): Promise<PedidoTempModel> {
    const pedido = await this.pedidoTempRepository.findOne(pedidoId);
    if (!pedido) throw new PedidoFechado(`O pedido #${pedidoId} não está mais neste aparelho.`);
    return pedido;
  }

  private async gravaTotais(pedido: PedidoTempModel, partes: readonly Parte[]): Promise<PedidoSomado> {
    await this.comboPedidoBonificacaoUtil.atualiza(pedido);
    const somado = await this.totaisDoPedido.soma(pedido, partes);
    await this.gravaPedido.totais(somado);
    return somado;
  }

  private async comPartes(pedido: PedidoTempModel): Promise<PedidoComPartes> {
    return { pedido, partes: await this.parteRepository.findAllByPedido(pedido.id) };
  }

  private async altera(antes: PedidoComPartes, depois: PedidoComPartes, copia = false) {
    const outroCliente = antes.pedido.clienteId !== depois.pedido.clienteId;
    const outroVendedor = antes.pedido.vendedorId !== depois.pedido.vendedorId;
    const [{ gravacoes, semDireito }, partes, dependentes] = await Promise.all([
      this.recalcula(antes, depois, copia),
      this.partesNoPrazo(antes, depois),
      outroCliente || outroVendedor ? this.pedidoInteiro.sqlSegueCabecalho(depois.pedido, outroCliente) : [],
    ]);
    const doPrazoAnterior = await this.parcelasDoPedido.sqlSeguePrazo(antes, { pedido: depois.pedido, partes });
    const retiradas = antes.partes.filter(({ id }) => !depois.partes.some((parte) => parte.id === id));
    await this.comDescontosEmDia(depois.pedido, () =>
      this.gravaPedido.altera(depois.pedido, partes, retiradas, [...gravacoes, ...dependentes, ...doPrazoAnterior]),
    );
    return { semDireito, mudouLinhas: outroCliente || gravacoes.length > 0 };
  }

  /**
   * A finished order has its term in the company parts too. Those with a term of their own keep it, and so do all where
   * the header only follows the first one.
   */
  private async partesNoPrazo(antes: PedidoComPartes, { pedido, partes }: PedidoComPartes): Promise<readonly Parte[]> {
    const { codigoPrazo } = antes.pedido;
    const segueParte = partes.at(0)?.codigoPrazo && partes[0].codigoPrazo !== antes.partes.at(0)?.codigoPrazo;
    if (codigoPrazo === pedido.codigoPrazo || segueParte) return partes;
    const ids = partes.map((parte) => parte.codigoPrazo);
    const doCabecalho = await this.prazoRepository.findAllBy({ id: paramIn(ids), codigoPrazo });
    return partes.map((parte) =>
      doCabecalho.some(({ id }) => id === parte.codigoPrazo) ? { ...parte, ...SEM_PRAZO } : parte,
    );
  }

  private async recalcula(antes: PedidoComPartes, depois: PedidoComPartes, copia = false): Promise<LinhasRecalculadas> {
    const igual = SEGUIDAS_PELAS_LINHAS.every((coluna) => antes.pedido[coluna] === depois.pedido[coluna]);
    const mesmoCliente = antes.pedido.clienteId === depois.pedido.clienteId;
    const semEmpresa = antes.partes.some((parte) => parte.quantidadeItens > 0 && !temEmpresa(depois, parte));
    const outroVendedor = antes.pedido.vendedorId !== depois.pedido.vendedorId;
    // As for a copy, he may have lost a right, and another seller may lack one.
    const perdeDireitos = copia || (mesmoCliente && (semEmpresa || outroVendedor));
    if (igual && !perdeDireitos) return { gravacoes: [], semDireito: [] };
    return (await this.reprecificaLinhas()).reprecifica(antes, depois, perdeDireitos);
  }

  /** What a line costs of the budget depends on the discounts that the lines of the order open. */
  private async comDescontosEmDia<R>(pedido: PedidoTempModel, muda: () => Promise<R>): Promise<R> {
    const comDescontos = await this.itemPedidoTempRepository.descontoTotvsRmHabilitado(pedido);
    const resultado = await muda();
    const mudou = comDescontos !== (await this.itemPedidoTempRepository.descontoTotvsRmHabilitado(pedido));
    if (mudou) await this.recalcularVerbas(pedido);
    return resultado;
  }

  private async recalcularVerbas(pedido: PedidoTempModel): Promise<void> {
    const reprecificaLinhas = await this.reprecificaLinhas();
    await this.gravaPedido.linhas(await reprecificaLinhas.recalcularVerbas(await this.comPartes(pedido)));
  }

  /** Loaded with the first change. The negotiation knows this order, so that it cannot be there before. */
  private async reprecificaLinhas(): Promise<ReprecificaLinhas> {
    const precos = await import('../precos/reprecifica-linhas');
    return this.injector.get(precos.ReprecificaLinhas);
  }

  private async somaEMostra(pedido: PedidoTempModel, partes: readonly Parte[], abertura: number): Promise<void> {
    const somado = await this.gravaTotais(pedido, partes);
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

  private mostraCabecalho(pedido: PedidoTempModel, partes: readonly Parte[]): void {
    this.pedidoTemp.set(pedido);
    this.pedidosTempMultiempresa.set(partes);
  }
}

function temEmpresa({ partes }: PedidoComPartes, { empresaId }: Parte): boolean {
  return partes.some((parte) => parte.empresaId === empresaId);
}

/**
 * An order with what was chosen for it. It keeps its key, but for another client: quotation and payment under it are
 * those of the former one. An order that the server may have got is the same for good.
 */
function comMudancas(
  { pedido: atual, partes: existentes }: PedidoComPartes,
  mudancas: Partial<PedidoTempModel>,
  escolhidas: readonly Partial<Parte>[],
): PedidoComPartes {
  const outroCliente = mudancas.clienteId !== undefined && mudancas.clienteId !== atual.clienteId;
  const chave = outroCliente && !atual.dataEnvioPedido ? novoUuid() : existentes.at(0)?.pedidoZeltUUID;
  const partes = escolhidas.map((escolhida, i) => ({
    ...linhaVazia(VENDAS_MANTIDAS.pedido_temp_multiempresa),
    pedidoZeltUUID: novoUuid(),
    ...existentes.find((parte, n) => (escolhida.id ? parte.id === escolhida.id : n === i)),
    ...escolhida,
    ...(i === 0 && existentes.length > 0 && { pedidoZeltUUID: chave }),
  }));
  const daPrimeira = partes.length ? { empresaId: partes[0].empresaId, tabelaPrecoId: partes[0].tabelaPrecoId } : {};
  return { pedido: { ...atual, ...(outroCliente && SEM_AS_DO_ANTERIOR), ...daPrimeira, ...mudancas }, partes };
}

function colunasDoCliente({ id }: ClienteModel) {
  return { clienteId: id, clienteIdStr: String(id) };
}
