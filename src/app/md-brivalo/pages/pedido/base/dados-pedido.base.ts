import { computed, Directive, inject, input, type OnInit, signal, type Type } from '@angular/core';
import { CargaInicialUtil } from '../../../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { html, type TextoHtml } from '../../../../public/lib/zumel/html';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { ClienteGrupoFinanceiroComponent } from '../../../components/cliente-grupo-financeiro/cliente-grupo-financeiro.component';
import type { ClienteModel, ClienteTipoVendaModel, EmpresaModel, VendedorModel } from '../../../model/cliente.model';
import type { LinhaDe } from '../../../model/linha';
import {
  EnumStatusPedido,
  type PedidoTempModel,
  type PrazoModel,
  type TipoOperacaoModel,
} from '../../../model/pedido.model';
import { promocaoFechada } from '../../../regras/promocao';
import { ClienteRepository } from '../../../repositories/cliente.repository';
import { ClienteEmpresaRepository } from '../../../repositories/repositorios-simples';
import { UfxesKaldorRepository } from '../../../repositories/ufxes-kaldor.repository';
import { VendedorRepository } from '../../../repositories/vendedor.repository';
import { AtualizaCliente } from '../../cadastro/atualiza-cliente';
import { EscolheClientes } from '../../cliente/escolhe-clientes';
import { AbaDoPedido } from './aba-do-pedido';
import { AceiteDoCliente } from './dados-aceite';
import {
  colunasDoTipo,
  comTabela,
  type OpcoesDoPedido,
  LeOpcoes,
  partesAbertas,
  SEM_OPCOES,
  type TipoOferecido,
} from './dados-opcoes';
import { type FichaDoPedido, LeFichaDoPedido } from './dados-ficha';
import type { ParteEscolhida } from './detalhe-pedido.base';
import { RastreamentoPedidoTempUtil } from './rastreamento-pedido-temp.util';

/** `tipoVendaId` of an ordinary sale; any other one is a bonus sale. */
const VENDA = 1;

/** Promotion and invoice belong to one client. */
const SEM_AS_DO_ANTERIOR = { promocaoId: 0, promocaoFechada: 0, promocaoCmvId: null, clienteNfe: null };

/** The header of an order: the client, the companies that sell to him, and on what terms. Each choice is stored at once. */
@Directive()
export abstract class DadosPedidoBase extends AbaDoPedido implements OnInit {
  private readonly aceiteDoCliente = inject(AceiteDoCliente);
  private readonly atualizaCliente = inject(AtualizaCliente);
  private readonly leFicha = inject(LeFichaDoPedido);
  private readonly leOpcoes = inject(LeOpcoes);
  private readonly escolheClientes = inject(EscolheClientes);
  private readonly janelaService = inject(JanelaService);
  private readonly rastreamentoPedidoTempUtil = inject(RastreamentoPedidoTempUtil);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  protected readonly flags = inject(ValidaFlagsUtil);
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly clienteEmpresaRepository = inject(ClienteEmpresaRepository);
  private readonly vendedorRepository = inject(VendedorRepository);
  private readonly ufxesKaldorRepository = inject(UfxesKaldorRepository);

  /** The client of a new order, when he was known before. */
  readonly data = input<string | { id: number }>();

  readonly cliente = this.pedidoUtil.cliente;
  readonly ficha = signal<FichaDoPedido | undefined>(undefined);
  readonly existemAlvarasVencidos = signal(false);
  /** Empty where the seller of an order is not chosen. */
  readonly listaDeVendedores = signal<readonly VendedorModel[]>([]);
  readonly partes = this.detalhesPedido.partes;
  readonly preenchido = this.detalhesPedido.dadosPreenchidos;
  readonly opcoes = signal<OpcoesDoPedido>(SEM_OPCOES);
  readonly tiposOperacao = computed(() => this.tiposDeOperacao(this.opcoes().tiposOperacao));
  /** Of the sale types agreed with the client, that of the order. */
  readonly codigoCondicaoVenda = computed(() => {
    const { tiposVenda } = this.opcoes();
    const tipoVendaId = this.pedidoTemp()?.tipoVendaId ?? VENDA;
    return tiposVenda.find((tipo) => tipo.tipoVendaId === tipoVendaId) ?? tiposVenda.at(0);
  });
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

  /** The price table and the term may each ask for an order of some size. */
  readonly valorMinPrazo = computed(() => {
    const { empresaId = 0, tabelaPrecoId } = this.partes()[0] ?? {};
    const tabela = this.opcoes()
      .tabelasPreco.get(empresaId)
      ?.find(({ id }) => id === tabelaPrecoId);
    return Math.max(tabela?.valorMinimoPedido ?? 0, this.prazo()?.valorMinimoPrazo ?? 0);
  });
  readonly prazo = computed(() =>
    this.prazosUnicos().find(({ codigoPrazo }) => codigoPrazo === this.pedidoTemp()?.codigoPrazo),
  );

  private mantemUnidade = false;

  ngOnInit(): Promise<void> {
    return this.inicia();
  }

  private readonly inicia = toque('carregar os dados do pedido!', async () => {
    const supervisor = this.flags.usaModuloSupervisor && this.cargaInicialUtil.dadosGerais.isUsuarioSupervisor;
    if (supervisor || this.v.vendedoresSempre) {
      this.listaDeVendedores.set(await this.vendedorRepository.findAllOrderByNome());
    }
    this.mantemUnidade = this.v.mantemUnidade && (await this.clienteEmpresaRepository.columnExists('formaPagamento'));
    const cliente = this.cliente();
    const data = this.data();
    if (cliente) await this.recuperarPedido(cliente);
    else if (data && !this.pedidoTemp()?.id) {
      const { id } = typeof data === 'string' ? (JSON.parse(data) as { id: number }) : data;
      await this.touchCarregarDadosCliente(id);
    }
  });

  readonly touchAbrirListaCliente = toque('escolher o cliente!', () => this.escolherCliente());

  protected async escolherCliente(): Promise<void> {
    this.limpaDadosClienteSelecionado();
    const escolhido = await this.escolheClientes.um(this.pedidoTemp()?.vendedorId);
    if (escolhido) await this.touchCarregarDadosCliente(escolhido.id);
  }

  /** Takes a client for the order, unless a check or the seller refuses him. */
  async touchCarregarDadosCliente(clienteId: number): Promise<void> {
    const cliente = await this.clienteRepository.findOne(clienteId);
    if (!cliente || this.aceiteDoCliente.bloqueado(cliente)) return this.limpaDadosClienteSelecionado();
    const novo = this.detalhesPedido.novo();
    const ficha = await this.mostraCliente(cliente, novo);
    if (!(await this.aceiteDoCliente.aceita(cliente, ficha, novo))) return this.limpaDadosClienteSelecionado();
    await this.carregaOpcoes(cliente);
    const recusa = this.recusaDosPrazos(cliente);
    if (recusa) {
      await this.messageService.alertaComOk('atencao', recusa);
      return this.limpaDadosClienteSelecionado();
    }
    const comItens = this.semAcesso();
    if (comItens) {
      const texto = html`Esse cliente não compra de <b>${comItens.empresaDescricaoStr}</b>, que já tem itens no pedido!`;
      await this.messageService.alertaComOk('atencao', texto);
      return this.limpaDadosClienteSelecionado();
    }
    if (this.pedidoTemp()?.id) await this.pedidoUtil.selecionandoNovoCliente(cliente);
    const tipoVendaId = this.codigoCondicaoVenda()?.tipoVendaId ?? VENDA;
    const prazos = await this.prazosIniciais(cliente);
    const doCliente = { tipoVendaId, ...SEM_AS_DO_ANTERIOR, ...prazos };
    await this.salvarPartes(await this.abrePartes(this.partes()), doCliente);
  }

  /** Lines, those of sub-orders and kits too, keep the prices of the company that they were sold by. */
  comItens({ id, empresaId }: ParteEscolhida): boolean {
    const itens = Object.values(this.pedidoUtil.linhas).flatMap((linhas) => linhas());
    return (
      itens.some((item) => item.pedidoTempMultiempresaId === id) ||
      this.pedidoUtil.kits().some((kit) => kit.empresaId === empresaId)
    );
  }

  /** What a part may choose from. A second part without lines gives way to the first. */
  unidadesDaParte(n: number): EmpresaModel[] {
    const tomadas = this.partes().filter((parte, i) => i !== n && (i === 0 || this.comItens(parte)));
    return this.opcoes().unidades.filter(({ id }) => !tomadas.some(({ empresaId }) => empresaId === id));
  }

  /** A company whose lines the order holds, though the client may not buy from it. */
  private semAcesso(): ParteEscolhida | undefined {
    const { unidades } = this.opcoes();
    const partes = this.pedidoUtil.pedidosTempMultiempresa();
    return partes.find((parte) => this.comItens(parte) && !unidades.some(({ id }) => id === parte.empresaId));
  }

  /** The stored order stays as it is until another client is taken. */
  limpaDadosClienteSelecionado(): void {
    this.cliente.set(undefined);
    this.ficha.set(undefined);
    const { empresaId } = this.partes()[0] ?? {};
    this.partes.set(this.mantemUnidade && empresaId ? [{ empresaId }] : []);
    this.opcoes.set(SEM_OPCOES);
  }

  /** Shows a stored order. Asks nothing and changes nothing. */
  private async recuperarPedido(cliente: ClienteModel): Promise<void> {
    await Promise.all([this.mostraCliente(cliente, false), this.carregaOpcoes(cliente)]);
  }

  private async mostraCliente(cliente: ClienteModel, pedidoNovo: boolean): Promise<FichaDoPedido> {
    const ficha = await this.leFicha.le(cliente.id);
    this.cliente.set(cliente);
    this.ficha.set(ficha);
    const comAviso = this.v.documentos && (await this.aceiteDoCliente.buscaAlvarasVencidos(ficha, pedidoNovo));
    this.existemAlvarasVencidos.set(comAviso);
    return ficha;
  }

  private async carregaOpcoes(cliente: ClienteModel): Promise<void> {
    this.opcoes.set(await this.leOpcoes.le(cliente));
    await this.carregaPrazos(cliente, this.codigoCondicaoVenda()?.tipoVendaId);
  }

  protected async carregaPrazos(cliente: ClienteModel, tipoVendaId = VENDA): Promise<void> {
    const prazos = this.v.prazosNoCabecalho ? await this.prazosDoCabecalho(cliente, tipoVendaId !== VENDA) : [];
    this.prazosUnicos.set(prazos);
  }

  /** What the header offers as payment term. */
  protected prazosDoCabecalho(cliente: ClienteModel, bonificado: boolean): Promise<readonly PrazoModel[]> {
    return this.leOpcoes.carregaPrazosUnicos(cliente, bonificado, this.partes().at(0));
  }

  /** A client without a payment term gets no order. */
  protected recusaSemPrazo(): boolean {
    return this.v.prazosNoCabecalho;
  }

  /** Why the client gets no order on the terms that there are for him. */
  protected recusaDosPrazos(_cliente: ClienteModel): TextoHtml | undefined {
    const faltam = this.recusaSemPrazo() && !this.prazosUnicos().length;
    return faltam ? html`<b>Nenhum prazo encontrado para esse cliente!</b>` : undefined;
  }

  /** The terms of an order whose client or sale type was just chosen. One that he has no right to goes. */
  protected async prazosIniciais(_cliente: ClienteModel): Promise<Partial<PedidoTempModel>> {
    return { codigoPrazo: this.prazo()?.codigoPrazo ?? 0 };
  }

  /** What `PromocaoDoPedidoComponent` offers. */
  promocoesDoPedido(_clienteId: number, _parte: ParteEscolhida): Promise<readonly LinhaDe<'promocao'>[]> {
    return Promise.resolve([]);
  }

  /** Undefined: none. */
  escolherPromocao(promocao: LinhaDe<'promocao'> | undefined): Promise<void> {
    return this.salvarPedidoTemp({
      promocaoId: promocao?.id ?? 0,
      promocaoFechada: Number(promocaoFechada(promocao)),
    });
  }

  /** Of these types, those that a company part may have. */
  tiposDaParte(parte: ParteEscolhida): readonly TipoOferecido[] {
    const doPacote = this.tipoDoPacote(parte);
    return doPacote ? [doPacote] : this.tiposOperacao();
  }

  /** Of all operation types, those that the order may have. */
  protected tiposDeOperacao(todos: readonly TipoOperacaoModel[]): readonly TipoOferecido[] {
    return todos;
  }

  readonly touchVendedor = toque('escolher o vendedor!', (vendedorId: number) => this.escolherVendedor(vendedorId));

  protected escolherVendedor(vendedorId: number): Promise<void> {
    return this.salvarPedidoTemp({ vendedorId });
  }

  readonly touchTipoVenda = toque('escolher o tipo de venda!', (tipoVenda: ClienteTipoVendaModel) =>
    this.escolherTipoVenda(tipoVenda),
  );

  protected async escolherTipoVenda({ tipoVendaId }: ClienteTipoVendaModel): Promise<void> {
    const cliente = this.cliente();
    if (!cliente) return;
    await this.carregaPrazos(cliente, tipoVendaId);
    await this.salvarPedidoTemp({ tipoVendaId, ...(await this.prazosIniciais(cliente)) });
  }

  readonly touchPrazo = toque('escolher o prazo!', (codigoPrazo: number) => this.escolherPrazo(codigoPrazo));

  protected escolherPrazo(codigoPrazo: number): Promise<void> {
    return this.salvarPedidoTemp({ codigoPrazo });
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
    const escolhida = comTabela(parte, tabela);
    const doPacote = this.tipoDoPacote(escolhida);
    return this.salvarPartes(this.com(n, { ...escolhida, ...(doPacote && colunasDoTipo(doPacote)) }));
  }

  readonly preenchendoIdListaTipoOp = toque('escolher o tipo de operação!', (n: number, codigo: string) =>
    this.escolherTipoOperacao(n, codigo),
  );

  protected escolherTipoOperacao(n: number, codigo: string): Promise<void> {
    const tipo = this.tiposOperacao().find((t) => t.codigo === codigo);
    return this.salvarPartes(this.com(n, colunasDoTipo(tipo)));
  }

  /** The operation type of a part whose company or client has changed: the one chosen before, else the account's own. */
  protected async tipoDaParte(parte: ParteEscolhida, n: number): Promise<TipoOferecido | undefined> {
    const tiposOperacao = this.tiposDaParte(parte);
    const porEstado = this.v.tipoOperacao === 'estado';
    const codigos = [porEstado && n === 0 && (await this.tipoDoEstado(parte)), parte.tipoOperacaoIdStr];
    const [escolhido] = codigos.flatMap((codigo) => tiposOperacao.find((tipo) => tipo.codigo === codigo) ?? []);
    // Where the state should have told, the first of several would be a guess.
    const unico = porEstado && tiposOperacao.length > 1 ? undefined : tiposOperacao.at(0);
    return escolhido ?? tiposOperacao.find(({ padrao }) => padrao) ?? unico;
  }

  /** Some accounts sell into each state with one type. */
  private async tipoDoEstado({ empresaId }: ParteEscolhida): Promise<string | undefined> {
    const uf = this.ficha()?.clienteEndereco?.uf;
    if (!this.flags.usaRepasseKaldor || !uf || !empresaId) return undefined;
    return (await this.ufxesKaldorRepository.findUfxesByEmpresaUf(empresaId, uf))?.cod_opesai;
  }

  /** Others have a type for each package value of a price table. */
  private tipoDoPacote({ empresaId = 0, tabelaPrecoId }: ParteEscolhida): TipoOperacaoModel | undefined {
    if (this.v.tipoOperacao !== 'pacote' || !this.flags.usaRegraPadraoZendara) return undefined;
    const { tabelasPreco, tiposOperacao } = this.opcoes();
    const tabela = tabelasPreco.get(empresaId)?.find(({ id }) => id === tabelaPrecoId);
    return tabela && tiposOperacao.find(({ vendaFiscal }) => vendaFiscal === tabela.valorPacote);
  }

  private com(n: number, mudanca: ParteEscolhida): ParteEscolhida[] {
    const partes = [...this.partes()];
    partes[n] = { ...partes[n], ...mudanca };
    return partes;
  }

  /** The parts as far as the client may buy from them, with their operation types. */
  protected abrePartes(partes: readonly ParteEscolhida[]): Promise<ParteEscolhida[]> {
    return Promise.all(
      partesAbertas(partes, this.opcoes()).map(async (parte, n) => {
        return parte.empresaId ? { ...parte, ...colunasDoTipo(await this.tipoDaParte(parte, n)) } : parte;
      }),
    );
  }

  /** Each price table has the terms at conditions of its own. */
  protected async salvarPartes(partes: readonly ParteEscolhida[], mudancas?: Partial<PedidoTempModel>): Promise<void> {
    this.partes.set(partes);
    await this.salvarPedidoTemp(mudancas);
    const cliente = this.cliente();
    if (cliente) await this.carregaPrazos(cliente, this.codigoCondicaoVenda()?.tipoVendaId);
  }

  /** A finished order is open again. */
  async salvarPedidoTemp(mudancas: Partial<PedidoTempModel> = {}): Promise<void> {
    const cliente = this.cliente();
    const partes = this.partes();
    if (!cliente && this.pedidoTemp()?.id) return;
    const { empresaId = 0, tabelaPrecoId = 0 } = partes[0] ?? {};
    const doCliente = cliente && { clienteId: cliente.id, clienteIdStr: String(cliente.id) };
    const eraNovo = !this.pedidoTemp()?.id;
    await this.pedidoUtil.salvarPedidoTemp(
      { ...doCliente, empresaId, tabelaPrecoId, statusPedido: EnumStatusPedido.ABERTO, ...mudancas },
      partes,
    );
    const gravado = this.pedidoTemp();
    if (eraNovo && gravado?.id) await this.rastreamentoPedidoTempUtil.getPositionVendedor(gravado);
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
