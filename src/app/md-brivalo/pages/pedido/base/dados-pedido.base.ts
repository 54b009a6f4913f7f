import {
  computed,
  Directive,
  inject,
  input,
  linkedSignal,
  type OnInit,
  resource,
  signal,
  type Type,
} from '@angular/core';
import { CargaInicialUtil } from '../../../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { html, type TextoHtml } from '../../../../public/lib/zumel/html';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { ClienteGrupoFinanceiroComponent } from '../../../components/cliente-grupo-financeiro/cliente-grupo-financeiro.component';
import { prendeOCliente } from '../../../envio/textos-do-envio';
import type { ClienteModel, ClienteTipoVendaModel, EmpresaModel, VendedorModel } from '../../../model/cliente.model';
import type { LinhaDe } from '../../../model/linha';
import type { PedidoTempModel, PrazoModel, TipoOperacaoModel } from '../../../model/pedido.model';
import { permissao } from '../../../regras/permissoes-do-pedido';
import { promocaoFechada } from '../../../regras/promocao';
import { ClienteRepository } from '../../../repositories/cliente.repository';
import { PrazoRepository } from '../../../repositories/prazo.repository';
import { VendedorRepository } from '../../../repositories/vendedor.repository';
import { nadaMuda } from '../../../util/muda-cabecalho';
import { AtualizaCliente } from '../../cadastro/atualiza-cliente';
import { EscolheClientes } from '../../cliente/escolhe-clientes';
import { AbaDoPedido } from './aba-do-pedido';
import { AceiteDoCliente } from './dados-aceite';
import {
  colunasDoTipo,
  comTabela,
  mesmaTabela,
  type OpcoesDoPedido,
  SEM_OPCOES,
  type TipoOferecido,
} from './dados-opcoes';
import { LeFichaDoPedido } from './dados-ficha';
import type { ParteEscolhida } from './detalhe-pedido.page';
import { RastreamentoPedidoTempUtil } from './rastreamento-pedido-temp.util';
import { comCliente, TomaCliente } from './toma-cliente';

/** The header of an order: the client, the companies that sell to him, and on what terms. Each choice is stored at once. */
@Directive()
export abstract class DadosPedidoBase extends AbaDoPedido implements OnInit {
  private readonly tomaCliente = new TomaCliente();
  private readonly aceiteDoCliente = inject(AceiteDoCliente);
  private readonly atualizaCliente = inject(AtualizaCliente);
  private readonly leFicha = inject(LeFichaDoPedido);
  private readonly escolheClientes = inject(EscolheClientes);
  private readonly janelaService = inject(JanelaService);
  private readonly rastreamentoPedidoTempUtil = inject(RastreamentoPedidoTempUtil);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  protected readonly flags = inject(ValidaFlagsUtil);
  /** Those of the ERP. */
  protected readonly condicoes = this.detalhesPedido.condicoes;
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly prazoRepository = inject(PrazoRepository);
  private readonly vendedorRepository = inject(VendedorRepository);

  /** The client of a new order, when he was known before. */
  readonly data = input<string | { id: number }>();
  private readonly clienteConhecido = computed(() => {
    const data = this.data();
    return typeof data === 'string' ? (JSON.parse(data) as { id: number }) : data;
  });

  readonly cliente = this.pedidoUtil.cliente;
  readonly ficha = this.tomaCliente.ficha;
  readonly existemAlvarasVencidos = this.tomaCliente.existemAlvarasVencidos;
  /** Empty where the seller of an order is not chosen. */
  readonly listaDeVendedores = signal<readonly VendedorModel[]>([]);
  readonly partes = this.detalhesPedido.partes;
  readonly preenchido = this.detalhesPedido.dadosPreenchidos;
  readonly opcoes = signal<OpcoesDoPedido>(SEM_OPCOES);
  readonly tiposOperacao = computed(() => this.condicoes.tiposDeOperacao(this.opcoes(), this.prazo()?.codigoPrazo));
  readonly codigoCondicaoVenda = computed(() =>
    this.condicoes.tipoVenda(this.opcoes(), this.pedidoTemp()?.tipoVendaId),
  );
  readonly prazosUnicos = signal<readonly PrazoModel[]>([]);
  /** The one that `PromocaoDoPedidoComponent` shows; 0: none. */
  readonly promocaoEscolhida = computed(() => this.pedidoTemp()?.promocaoId ?? 0);
  /** What `PrazoEticoComponent` offers. */
  readonly prazosEticos = computed((): readonly Pick<PrazoModel, 'codigoPrazo' | 'descricao'>[] =>
    this.cliente()?.prazoIdEtico ? this.prazosUnicos() : [],
  );
  /** What the ERP adds to the header. The components find this tab with `inject(DadosPedidoBase)`. */
  readonly blocos: readonly Type<unknown>[] = [];
  /** Its buttons in the bar. */
  readonly ferramentas: readonly Type<unknown>[] = [];

  /** The smallest order that the term takes. */
  readonly valorMinPrazo = computed(() => (this.prazoDoPagamento.value() ?? this.prazo())?.valorMinimoPrazo ?? 0);
  /** The totals tab may have another term than the header. */
  private readonly prazoDoPagamento = resource({
    params: () => this.partes().at(0)?.codigoPrazo || undefined,
    loader: ({ params: id }) => this.prazoRepository.findOne(id),
  });
  readonly prazo = computed(() =>
    this.prazosUnicos().find(({ codigoPrazo }) => codigoPrazo === this.pedidoTemp()?.codigoPrazo),
  );

  /** By company part. A price table whose package value names none leaves the one before. */
  private readonly tiposDosPacotes = linkedSignal<
    readonly (TipoOperacaoModel | undefined)[],
    readonly (TipoOperacaoModel | undefined)[]
  >({
    source: () => this.partes().map((parte) => this.condicoes.tipoDoPacote(parte, this.opcoes())),
    computation: (tipos, antes) => tipos.map((tipo, n) => tipo ?? antes?.value[n]),
  });

  /** By company: the operation type that was chosen, and the one that the last term has put in its place. */
  private readonly tiposTrocados = new Map<number, { escolhido: string; por: string }>();

  ngOnInit(): Promise<void> {
    return this.inicia();
  }

  private readonly inicia = toque('carregar os dados do pedido!', async () => {
    if (this.escolheVendedor()) this.listaDeVendedores.set(await this.vendedorRepository.findAllOrderByNome());
    const cliente = this.cliente();
    const conhecido = this.clienteConhecido();
    if (cliente) await this.recuperarPedido(cliente);
    else if (conhecido && !this.pedidoTemp()?.id) await this.comecaCom(conhecido.id);
  });

  /** Where he gets no order, the seller is back where he asked for one. */
  private async comecaCom(clienteId: number): Promise<void> {
    await this.touchCarregarDadosCliente(clienteId);
    const recusado = !this.cliente() && (await this.clienteRepository.findOne(clienteId));
    if (recusado) await this.detalhesPedido.sai();
  }

  /** Whether the user says whose order it is. */
  protected escolheVendedor(): boolean {
    return this.flags.usaModuloSupervisor && this.cargaInicialUtil.dadosGerais.isUsuarioSupervisor;
  }

  readonly touchAbrirListaCliente = toque('escolher o cliente!', () => this.escolherCliente());

  protected async escolherCliente(): Promise<void> {
    const recusa = this.recusaOutroCliente();
    if (recusa) return this.messageService.alertaComOk('atencao', recusa);
    await this.escolheClienteDe(this.pedidoTemp()?.vendedorId);
  }

  /** An order with another client may get another seller too. */
  private async escolheClienteDe(vendedorId: number | undefined): Promise<void> {
    const escolhido = await this.escolheClientes.um(vendedorId);
    if (escolhido) await this.touchCarregarDadosCliente(escolhido.id, vendedorId);
  }

  /** Why the order has to stay with its client. */
  private recusaOutroCliente(): string | TextoHtml | undefined {
    const pedido = this.pedidoTemp();
    return pedido && (permissao(pedido, 'trocarCliente').recusa ?? prendeOCliente(this.pedidoUtil.cestas()));
  }

  /** Takes a client for the order. Where a check or the seller refuses him, the one before stays. */
  async touchCarregarDadosCliente(clienteId: number, vendedorId?: number): Promise<void> {
    const cliente = await this.clienteRepository.findOne(clienteId);
    if (!cliente) return;
    if (!this.pedidoTemp()?.id) this.rastreamentoPedidoTempUtil.comecaAMedir();
    const tomado = await this.tomaCliente.toma(cliente, this.visitaDe(clienteId), vendedorId);
    if (!tomado) return;
    const { entrega, mudancas, partes, opcoes, prazos } = tomado;
    if (entrega) {
      await this.pedidoUtil.selecionandoNovoCliente(cliente, comCliente(cliente, mudancas), partes);
      await this.tomaCliente.devolveNumeros(cliente);
    }
    this.tiposTrocados.clear();
    this.opcoes.set(opcoes);
    this.prazosUnicos.set(prazos);
    if (entrega) return;
    const pedido = this.pedidoTemp();
    // Whoever looks at the clients and stays with this one leaves a finished order finished.
    if (pedido?.id && nadaMuda({ pedido, partes: this.pedidoUtil.pedidosTempMultiempresa() }, tomado)) return;
    // The terms are those of these parts already.
    this.partes.set(partes);
    await this.salvarPartes(partes, mudancas);
  }

  /** A visit leads to orders of its own client alone; 0: this is none of them. */
  private visitaDe(clienteId: number): number {
    return clienteId === this.clienteConhecido()?.id ? Number(this.detalhesPedido.agendaId()) || 0 : 0;
  }

  /** Why there is no other company to choose for a part. */
  unidadeFixa(parte: ParteEscolhida): string | undefined {
    if (this.pedidoUtil.comItens(parte)) return 'Para mudar de estabelecimento, exclua antes os itens.';
    const opcoes = this.opcoes();
    // Until they are read nobody knows.
    const nenhuma = opcoes !== SEM_OPCOES && !opcoes.unidades.length;
    return nenhuma ? 'Nenhum estabelecimento vende para este cliente. Fale com a distribuidora.' : undefined;
  }

  /** What the price table of company part `n` asks for; where the header has no term, that of the first one too. */
  valorMinimo({ empresaId = 0, tabelaPrecoId }: ParteEscolhida, n: number): number {
    const tabelas = this.opcoes().tabelasPreco.get(empresaId);
    const daTabela = tabelas?.find(({ id }) => id === tabelaPrecoId)?.valorMinimoPedido ?? 0;
    return n || this.v.escolhePrazoNoCabecalho ? daTabela : Math.max(daTabela, this.valorMinPrazo());
  }

  /** What has to be known about the price table of a part. */
  avisoDaTabela({ id, empresaId = 0, tabelaPrecoId }: ParteEscolhida): string | undefined {
    if (!this.opcoes().tabelasPreco.get(empresaId)?.length)
      return 'Sem tabela de preço para este cliente. Escolha outro estabelecimento.';
    const deOutra = this.pedidoUtil
      .produtosInseridosPedido()
      .some((item) => item.pedidoTempMultiempresaId === id && item.tabelaPrecoId !== tabelaPrecoId);
    return deOutra ? 'Os itens do pedido ficam na tabela em que entraram.' : undefined;
  }

  /** What a part may choose from. A second part without lines gives way to the first. */
  unidadesDaParte(n: number): EmpresaModel[] {
    const tomadas = this.partes().filter((parte, i) => i !== n && (i === 0 || this.pedidoUtil.comItens(parte)));
    return this.opcoes().unidades.filter(({ id }) => !tomadas.some(({ empresaId }) => empresaId === id));
  }

  /** Shows a stored order. Asks nothing and changes nothing. */
  private async recuperarPedido(cliente: ClienteModel): Promise<void> {
    await Promise.all([this.tomaCliente.recupera(cliente), this.carregaOpcoes(cliente)]);
  }

  private async carregaOpcoes(cliente: ClienteModel): Promise<void> {
    this.opcoes.set(await this.condicoes.opcoes(cliente));
    await this.carregaPrazos(cliente);
  }

  /** Each price table has the terms at conditions of its own. */
  protected async carregaPrazos(
    cliente: ClienteModel,
    tipoVendaId = this.codigoCondicaoVenda()?.tipoVendaId,
  ): Promise<void> {
    this.prazosUnicos.set(await this.condicoes.prazos(cliente, tipoVendaId, this.partes().at(0)));
  }

  /** What `PromocaoDoPedidoComponent` offers. */
  promocoesDoPedido(clienteId: number, parte: ParteEscolhida): Promise<readonly LinhaDe<'promocao'>[]> {
    return this.condicoes.promocoesDoPedido(clienteId, parte);
  }

  /** Undefined: none. */
  escolherPromocao(promocao: LinhaDe<'promocao'> | undefined): Promise<void> {
    return this.salvarPedidoTemp({
      promocaoId: promocao?.id ?? 0,
      promocaoFechada: Number(promocaoFechada(promocao)),
    });
  }

  /** Of these types, those that a company part may have. */
  tiposDaParte(parte: ParteEscolhida, n: number): readonly TipoOferecido[] {
    const deAntes = this.tiposDosPacotes()[n];
    const doPacote = this.condicoes.tipoDoPacote(parte, this.opcoes()) ?? deAntes;
    return doPacote ? [doPacote] : this.tiposOperacao();
  }

  readonly touchVendedor = toque('escolher o vendedor!', (vendedorId: number) => this.escolherVendedor(vendedorId));

  protected async escolherVendedor(vendedorId: number): Promise<void> {
    const cliente = this.cliente();
    const atendem = cliente ? await this.clienteRepository.findVendedores(cliente.id) : [];
    const atende = !atendem.length || atendem.includes(vendedorId);
    const nome = this.listaDeVendedores().find(({ id }) => id === vendedorId)?.nome ?? '';
    if (!atende && !this.recusaOutroCliente() && (await this.querOutroCliente(nome))) {
      return this.escolheClienteDe(vendedorId);
    }
    const semDireito = await this.pedidoUtil.semDireito(comCliente(cliente, { vendedorId }), this.partes());
    if (!(await this.aceiteDoCliente.tiraSemDireito(html`<b>${nome}</b> não pode vender`, semDireito))) return;
    await this.salvarPedidoTemp({ vendedorId });
  }

  private querOutroCliente(vendedor: string): Promise<boolean> {
    const texto = html`<b>${this.cliente()?.razaoSocial}</b> não é cliente de <b>${vendedor}</b>. Manter mesmo assim?`;
    return this.messageService.alertaComRetorno('atencao', texto, 'Escolher outro cliente', 'Manter o cliente');
  }

  readonly touchTipoVenda = toque('escolher o tipo de venda!', (tipoVenda: ClienteTipoVendaModel) =>
    this.escolherTipoVenda(tipoVenda),
  );

  protected async escolherTipoVenda({ tipoVendaId }: ClienteTipoVendaModel): Promise<void> {
    const cliente = this.cliente();
    if (!cliente) return;
    await this.carregaPrazos(cliente, tipoVendaId);
    const [prazos, escolhido] = [this.prazosUnicos(), this.prazo()?.codigoPrazo];
    const comItens = this.detalhesPedido.qutItens() > 0;
    const iniciais = await this.condicoes.prazosIniciais(cliente, prazos, escolhido, comItens);
    await this.salvarPedidoTemp({ tipoVendaId, ...iniciais });
  }

  readonly touchPrazo = toque('escolher o prazo!', (codigoPrazo: number) => this.escolherPrazo(codigoPrazo));

  protected escolherPrazo(codigoPrazo: number): Promise<void> {
    return this.salvarPedidoTemp({ codigoPrazo });
  }

  /** Where terms have operation types of their own. A type comes back with the first term that allows it again. */
  protected async escolherPrazoComTipos(codigoPrazo: number): Promise<void> {
    const tipos = this.condicoes.tiposDeOperacao(this.opcoes(), codigoPrazo);
    const escolhidos = this.partes().map(({ empresaId = 0, tipoOperacaoIdStr = '' }) => {
      const trocado = this.tiposTrocados.get(empresaId);
      return trocado?.por === tipoOperacaoIdStr ? trocado.escolhido : tipoOperacaoIdStr;
    });
    const partes = this.partes().map((parte, n) => {
      const tipo = tipos.find(({ codigo }) => codigo === escolhidos[n]);
      return tipo ? { ...parte, ...colunasDoTipo(tipo) } : parte;
    });
    await this.salvarPartes(await this.abrePartes(partes, codigoPrazo), { codigoPrazo });
    this.partes().forEach(({ empresaId = 0, tipoOperacaoIdStr: por = '' }, n) => {
      this.tiposTrocados.set(empresaId, { escolhido: escolhidos[n], por });
    });
  }

  /** Another company for a part; without one, the part goes. */
  readonly selecionaTabelaPreco = toque('escolher o estabelecimento!', (n: number, empresaId: number) =>
    this.escolherUnidade(n, empresaId),
  );

  protected async escolherUnidade(n: number, empresaId: number): Promise<void> {
    const partes = this.com(n, { empresaId, tabelaPrecoId: 0 });
    await this.salvarPartes(await this.abrePartes(partes));
  }

  readonly completarDadosUnidTabPrecoSelecionada = toque(
    'escolher a tabela de preço!',
    (n: number, tabelaPrecoId: number) => this.escolherTabela(n, tabelaPrecoId),
  );

  protected escolherTabela(n: number, tabelaPrecoId: number): Promise<void> {
    const parte = this.partes()[n];
    const tabelas = this.opcoes().tabelasPreco.get(parte.empresaId ?? 0);
    const tabela = tabelas?.find(({ id }) => id === tabelaPrecoId);
    const escolhida = this.condicoes.comTipo(comTabela(parte, tabela), this.opcoes(), this.prazo()?.codigoPrazo);
    return this.salvarPartes(this.com(n, escolhida));
  }

  readonly preenchendoIdListaTipoOp = toque('escolher o tipo de operação!', (n: number, codigo: string) =>
    this.escolherTipoOperacao(n, codigo),
  );

  /** The type that a part has already changes nothing, but in some accounts every choice is stored. */
  protected async escolherTipoOperacao(n: number, codigo: string): Promise<void> {
    this.tiposTrocados.delete(this.partes().at(n)?.empresaId ?? 0);
    const mesmo = this.partes().at(n)?.tipoOperacaoIdStr === codigo;
    if (mesmo && !this.flags.consideraTipoCobrancaCliente) return;
    const tipo = this.tiposOperacao().find((t) => t.codigo === codigo);
    await this.salvarPartes(this.com(n, colunasDoTipo(tipo)));
  }

  private com(n: number, mudanca: ParteEscolhida): ParteEscolhida[] {
    const partes = [...this.partes()];
    partes[n] = { ...partes[n], ...mudanca };
    return partes;
  }

  /** The parts as far as the client may buy from them, with their operation types. */
  protected async abrePartes(
    partes: readonly ParteEscolhida[],
    codigoPrazo = this.prazo()?.codigoPrazo,
  ): Promise<readonly ParteEscolhida[]> {
    const cliente = this.cliente();
    return cliente ? this.condicoes.abrePartes(partes, cliente, this.opcoes(), codigoPrazo) : partes;
  }

  protected async salvarPartes(partes: readonly ParteEscolhida[], mudancas?: Partial<PedidoTempModel>): Promise<void> {
    const antes = this.partes().at(0);
    this.partes.set(partes);
    await this.salvarPedidoTemp(mudancas);
    const cliente = this.cliente();
    if (cliente && !mesmaTabela(antes, partes.at(0))) await this.carregaPrazos(cliente);
  }

  async salvarPedidoTemp(mudancas: Partial<PedidoTempModel> = {}): Promise<void> {
    if (!this.detalhesPedido.emUso() || (!this.cliente() && this.pedidoTemp()?.id)) return;
    const partes = this.partes();
    const eraNovo = !this.pedidoTemp()?.id;
    await this.pedidoUtil.salvarPedidoTemp(comCliente(this.cliente(), mudancas), partes);
    const gravado = this.pedidoTemp();
    if (eraNovo && gravado?.id) await this.rastreamentoPedidoTempUtil.getPositionVendedor(gravado, this.volta());
  }

  readonly touchAbrirModalTitulos = toque('abrir os títulos do cliente!', async () => {
    const cliente = this.cliente();
    if (cliente) await this.aceiteDoCliente.touchAbrirModalTitulos(cliente);
  });

  readonly touchAbrirListaGrupoClienteSemLimite = toque('abrir o grupo do cliente!', () =>
    this.janelaService.mostraJanela(ClienteGrupoFinanceiroComponent, {
      listaGrupoClienteSemLimite: this.ficha()?.listaGrupoClienteSemLimite,
    }),
  );

  readonly atualizaDadosContatoCliente = toque('atualizar os contatos!', async () => {
    const cliente = this.cliente();
    if (!cliente) return;
    await this.atualizaCliente.atualizaDadosContatoCliente(cliente);
    this.ficha.set(await this.leFicha.le(cliente.id));
  });
}
