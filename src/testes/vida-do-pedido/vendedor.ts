/*
 * Plays a seller who works at random through the app's own pages and services, with choices drawn
 * from `um`. An act on an existing order mostly begins with `abre`, which loads an order not yet
 * sent, and goes on in the assistant that the `Aparelho` opens; several acts may end by finishing
 * the order in `talvezFinalize`. Alongside the app's data the class keeps its own record, by note,
 * of the orders given up and the terms agreed on. `comPrazos` writes the terms and
 * `confereFinalizado` compares them with the finished order; departures are left in `naoCombinado`
 * and `mudouAoOlhar` for the test to read.
 */
import { TestBed } from '@angular/core/testing';
import { CotacaoPopoverComponent } from '../../app/md-brivalo/components/cotacao-popover/cotacao-popover.component';
import { EnvioDePedidos } from '../../app/md-brivalo/envio/envio-de-pedidos';
import { EnvioDeSubpedidos } from '../../app/md-brivalo/envio/envio-de-subpedidos';
import { EnumCotacao, EnumStatusPedido, type PrazoModel } from '../../app/md-brivalo/model/pedido.model';
import { ConexaoPage } from '../../app/md-brivalo/pages/conexao/conexao.page';
import { CotacaoPage } from '../../app/md-brivalo/pages/cotacao/cotacao.page';
import { PagamentosPage } from '../../app/md-brivalo/pages/pagamentos/pagamentos.page';
import type { DetalhePedidoPage } from '../../app/md-brivalo/pages/pedido/base/detalhe-pedido.page';
import { DadosPage, ItensPage, TotaisPage } from '../../app/md-brivalo/pages/pedido/base/paginas';
import { AcoesDoPedido } from '../../app/md-brivalo/pages/pedidos/acoes-do-pedido';
import { AtualizaRetornos } from '../../app/md-brivalo/pages/pedidos/atualiza-retornos';
import { InsercaoDaConta } from '../../app/md-brivalo/precos/insercao-da-conta';
import { ItensComboPedidoTempRepository } from '../../app/md-brivalo/repositories/itens-combo-pedido-temp.repository';
import type { Destino } from '../../app/md-brivalo/repositories/linhas-do-destino';
import type { PedidoDoCartao } from '../../app/md-brivalo/repositories/pedido-temp.repository';
import { PedidoUtil } from '../../app/md-brivalo/util/pedido.util';
import type { Sorteio } from '../sorteio';
import { type Aparelho, assenta, CLIENTES, COMBO, DA_FILIAL, KIT, PRODUTOS, SUPER_OFERTA, type Tela } from './aparelho';
import { type Distribuidora, notaDe } from './distribuidora';

const { FINALIZADO, ENVIADO } = EnumStatusPedido;
const QUANTIDADES = [1, 2, 5];
/**
 * Repeating a name makes it likelier: 'produto' is 3 of the 15 entries. It has no case of its own
 * in `mudaAlgo` and is handled by the default there.
 */
const MUDANCAS = [
  ...(['produto', 'produto', 'produto', 'tira', 'cliente', 'cliente', 'vendedor', 'nada'] as const),
  ...(['prazo', 'prazo em Totais', 'tabela', 'tabela', 'tipo de venda', 'tipo de venda', 'combo'] as const),
];
const CARTAO = { numero: 4111111111111111, codigoSeguranca: '123', validade: '12/2030', nome: 'FULANO', cpfCnpj: '1' };

/**
 * Finished orders count too, as long as they have not been sent, so an order can be reopened after
 * it was finished.
 */
const aSair = ({ statusPedido }: PedidoDoCartao) => statusPedido !== ENVIADO;

/** Works on a few orders. Each act says what was done; undefined: there was nothing to do. */
export class Vendedor {
  /**
   * Until a test puts in a real draw, the first entry is taken, which makes the acts predictable;
   * the order of the lists below therefore matters.
   */
  um: Sorteio = ([primeiro]) => primeiro;
  /** Each order has one of its own, which goes wherever it goes. */
  readonly notas: string[] = [];
  /** Notes of the orders that he has given up. */
  readonly desistidos = new Set<string>();
  /** An order before and after, of which he had only looked at everything. */
  mudouAoOlhar = '';
  /** What an order was finished with that he had not agreed to. */
  naoCombinado = '';
  /** Days of the terms chosen in the totals tab, by the notes of their orders. */
  private readonly prazos = new Map<string, number>();
  private readonly servidor: Distribuidora;

  constructor(private readonly aparelho: Aparelho) {
    this.servidor = aparelho.servidor;
  }

  /** How often each comes beside the others. */
  readonly atos: readonly [vezes: number, nome: string, faz: () => Promise<string | undefined>][] = [
    [2, 'novo', () => this.novo()],
    [7, 'muda', () => this.muda()],
    [2, 'olha', () => this.olha()],
    [5, 'oferece', () => this.oferece()],
    [4, 'pedido da cotação', () => this.pedidoDaCotacao()],
    [2, 'exclui cotação', () => this.excluiCotacao()],
    [7, 'cobra', () => this.cobra()],
    [4, 'envia', () => this.envia()],
    [2, 'sincroniza', () => this.sincroniza()],
    [1, 'exclui', () => this.exclui()],
    [1, 'clona', () => this.clona()],
    [2, 'desiste da parte', () => this.desisteDaParte()],
    [1, 'olha retornos', () => this.olhaRetornos()],
  ];

  async novo(): Promise<string | undefined> {
    // While an order on the device is still unsent, no other is begun here.
    if (await this.umCartao(aSair)) return undefined;
    // Set before the client list is opened below, because the choice made in that list comes from
    // here.
    const clienteId = (this.aparelho.clienteEscolhido = this.um(CLIENTES));
    return this.aparelho.assistenteNovo(async (tela, assistente) => {
      const dados = tela(DadosPage);
      await dados.ngOnInit();
      await dados.touchAbrirListaCliente();
      await dados.touchPrazo(28);
      await dados.selecionaTabelaPreco(0, 1);
      await dados.completarDadosUnidTabPrecoSelecionada(0, 10);
      // The note comes before products and terms: the record of terms and the server's list of
      // refusals are both looked up by it.
      await dados.salvarPedidoTemp({ observacaoPedido: this.novaNota() });
      // The two run one after the other, not at once. If both draw the same product, the second
      // finds the line of the first and sets its quantity anew.
      const linhas = [await this.poeProduto(), await this.poeProduto()];
      if (this.um([true, false, false])) linhas.push(await this.poeOutraCoisa(dados));
      if (this.um([true, false, false])) linhas.push(await this.poeOutraCoisa(dados));
      if (this.um([true, false])) linhas.push(await this.mudaAlgo(dados, tela));
      return `cliente ${clienteId}, ${linhas.join(' e ')}${await this.talvezFinalize(tela, assistente)}`;
    });
  }

  private async muda(): Promise<string | undefined> {
    if (!(await this.abre())) return undefined;
    return this.aparelho.assistenteAberto(async (tela, assistente) => {
      const dados = tela(DadosPage);
      await dados.ngOnInit();
      const feito = await this.mudaAlgo(dados, tela);
      await assenta();
      return feito + (await this.talvezFinalize(tela, assistente));
    });
  }

  /** Opens whatever an order has, and goes back each time. */
  private async olha(): Promise<string | undefined> {
    const cartao = await this.abre();
    if (!cartao) return undefined;
    // Taken after `abre`, so that whatever opening the order may store does not count as a change
    // made by looking.
    const antes = await this.aparelho.guardado(cartao.id);
    const feito = await this.aparelho.assistenteAberto(async (tela) => {
      const dados = tela(DadosPage);
      await dados.ngOnInit();
      // Stands for choosing nobody: the list is opened and left, and the order must keep its
      // client, as is checked below.
      this.aparelho.clienteEscolhido = 0;
      await dados.touchAbrirListaCliente();
      const itens = tela(ItensPage);
      for (const item of itens.itens()) await itens.touchAlterarProdutoSelecionado(item);
      const totais = tela(TotaisPage);
      await totais.ionViewWillEnter();
      await assenta();
      // Checks the client that the page shows, while the comparison after the assistant closes
      // covers what is stored.
      if (dados.cliente()?.id !== cartao.clienteId) this.mudouAoOlhar = 'o cliente';
      // An empty text still says that the act was done; only undefined means that there was
      // nothing to do.
      return '';
    });
    const depois = await this.aparelho.guardado(cartao.id);
    if (depois !== antes) this.mudouAoOlhar = `${antes}\n${depois}`;
    return feito;
  }

  /**
   * Makes one drawn change in the open order. The callers have already run `ngOnInit` on `dados`,
   * whose client, parts and options are read here.
   */
  private async mudaAlgo(dados: DadosPage, tela: Tela): Promise<string> {
    switch (this.um(MUDANCAS)) {
      case 'tira': {
        const itens = tela(ItensPage);
        const linha = itens.itens().at(0);
        if (linha) await itens.touchDeletarProdutoSelecionado(linha);
        return `tira ${linha?.id}`;
      }
      case 'cliente':
        // The first of the list that is not the current one, so the client does change: from the
        // first to the second, from any other to the first.
        this.aparelho.clienteEscolhido = CLIENTES.find((id) => id !== dados.cliente()?.id)!;
        await dados.touchAbrirListaCliente();
        return `cliente ${this.aparelho.clienteEscolhido}`;
      case 'vendedor': {
        const vendedor = this.um(this.servidor.vendedores);
        await dados.touchVendedor(vendedor);
        return `vendedor ${vendedor}`;
      }
      case 'prazo': {
        // Read before `touchPrazo`, as the comparison below needs the header's former term. With
        // 28 agreed and 28 in the header, a change to 56 takes the part along and the agreement is
        // dropped; with 56 agreed and 28 in the header, the agreement stands.
        const { observacaoPedido: nota, codigoPrazo } = TestBed.inject(PedidoUtil).pedidoTemp()!;
        const dias = this.um([28, 56]);
        await dados.touchPrazo(dias);
        // A part at the header's term follows it.
        if (this.prazos.get(nota) === codigoPrazo) this.prazos.delete(nota);
        return `prazo ${dias}`;
      }
      case 'prazo em Totais':
        return this.prazoEmTotais(tela);
      case 'tabela': {
        // A term is agreed on first, so that `confereFinalizado` can later tell whether it
        // outlived the change of table.
        const prazo = await this.prazoEmTotais(tela);
        // Switches between the two tables: 10 becomes 11, and anything else becomes 10.
        const tabela = dados.partes()[0].tabelaPrecoId === 10 ? 11 : 10;
        await dados.completarDadosUnidTabPrecoSelecionada(0, tabela);
        return `${prazo}, tabela ${tabela}`;
      }
      case 'tipo de venda': {
        const tipo = this.um(dados.opcoes().tiposVenda);
        await dados.touchTipoVenda(tipo);
        return `tipo de venda ${tipo.tipoVendaId}`;
      }
      case 'combo':
        return this.escolheDoCombo();
      case 'nada':
        return 'nada';
      default:
        return this.poeProduto();
    }
  }

  private async talvezFinalize(tela: Tela, assistente: DetalhePedidoPage): Promise<string> {
    // Tries in three of four draws, and only with the data filled in and at least one item. The
    // draw comes first, so it is used up even when the order is not ready.
    if (!this.um([true, true, true, false]) || !assistente.dadosPreenchidos() || !assistente.qutItens()) return '';
    const totais = tela(TotaisPage);
    await totais.ionViewWillEnter();
    const escolhido = await this.comPrazos(() => totais.touchFinalizarPedido());
    // If the first touch led to a term being picked, the order is not taken as finished yet and
    // the button is touched again.
    if (escolhido) await totais.touchFinalizarPedido();
    // Called whether or not finishing worked; the check itself passes over an order that is not
    // finished.
    this.confereFinalizado();
    return `, finaliza ${escolhido}`.trimEnd();
  }

  private async prazoEmTotais(tela: Tela): Promise<string> {
    const totais = tela(TotaisPage);
    await totais.ionViewWillEnter();
    return `em Totais ${await this.comPrazos(() => totais.touchAbrirListaDePrazos(1))}`;
  }

  /** Whoever is asked for a term picks one. Answers what the order of the first company has got so. */
  private async comPrazos(passo: () => Promise<unknown>): Promise<string> {
    let escolhido: PrazoModel | undefined;
    // Replaces the answer of any earlier call, so each step starts with nothing chosen. Other
    // companies get a term as well, but only that of company 1 is remembered.
    this.aparelho.escolhePrazo = (prazos) => {
      const prazo = this.um(prazos);
      if (prazo.empresaId === 1) escolhido = prazo;
      return prazo;
    };
    await passo();
    const { pedidoTemp, pedidosTempMultiempresa } = TestBed.inject(PedidoUtil);
    // A pick counts only if the first part really holds it. The part's `codigoPrazo` is compared
    // with the term's id, whereas the term's own `codigoPrazo` holds the days, which are what the
    // map keeps.
    if (!escolhido || pedidosTempMultiempresa()[0].codigoPrazo !== escolhido.id) return '';
    this.prazos.set(pedidoTemp()!.observacaoPedido, escolhido.codigoPrazo);
    return escolhido.descricao;
  }

  private confereFinalizado(): void {
    const { pedidoTemp, pedidosTempMultiempresa, combos } = TestBed.inject(PedidoUtil);
    const { statusPedido, observacaoPedido: nota, tipoVendaId } = pedidoTemp()!;
    const [{ prazoDescricaoStr: prazo }] = pedidosTempMultiempresa();
    const combinado = this.prazos.get(nota);
    if (statusPedido !== FINALIZADO) return;
    // With 56 agreed, the first part must read '56 dias'; '28 dias' is reported together with the
    // note. Without an agreement there is nothing to compare.
    if (combinado && prazo !== `${combinado} dias`) this.naoCombinado = `${prazo}, não ${combinado} dias, em ${nota}`;
    // An order with `tipoVendaId` 2 is expected to finish without combos. If both checks fail,
    // this message replaces the one before.
    if (tipoVendaId === 2 && combos()?.combos.length) this.naoCombinado = `combo com o que foi dado, em ${nota}`;
  }

  private async escolheDoCombo(): Promise<string> {
    const pedidoUtil = TestBed.inject(PedidoUtil);
    const combo = pedidoUtil.combos()?.combos.at(0);
    if (!combo) return 'nada do combo';
    const produtos = [{ id: COMBO.da, quantidadeComprada: 1 }];
    // The choice is written inside `mudaLinhas` and the header is brought up to date afterwards,
    // in the same order as `poeProduto` does it.
    await pedidoUtil.mudaLinhas(() => TestBed.inject(ItensComboPedidoTempRepository).substitui(combo, produtos));
    await pedidoUtil.atualizarCabecalhoPedidoTemp();
    return 'do combo';
  }

  private async poeOutraCoisa(dados: DadosPage): Promise<string> {
    switch (this.um(['bonificacao', 'bonificacao', 'troca', 'superOferta', 'kit', 'filial'] as const)) {
      case 'bonificacao':
        return `bônus ${await this.poeProduto(undefined, 'bonificacao')}`;
      case 'troca':
        return `troca ${await this.poeProduto(undefined, 'troca')}`;
      case 'superOferta':
        return `super oferta ${await this.poeProduto(SUPER_OFERTA.produtoId, 'superOferta')}`;
      case 'kit':
        return this.poeKit();
      case 'filial':
        if (!dados.unidadesDaParte(1).length) return 'nada da filial';
        // The second part needs its own unit and price table before a product of the branch can go
        // in, and it can have them only if there are units for it.
        await dados.selecionaTabelaPreco(1, 2);
        await dados.completarDadosUnidTabPrecoSelecionada(1, 20);
        return `da filial ${await this.poeProduto(DA_FILIAL)}`;
    }
  }

  private async poeKit(): Promise<string> {
    const { id, empresaId, produtos } = KIT;
    const itens = produtos.map((produto) => ({ produto: { id: produto, nome: '' }, quantidade: 3, precoDoKit: 20 }));
    // A kit goes in whole with a single call, 3 of each product at the kit's price of 20, not line
    // by line through `poeProduto`.
    await (await TestBed.inject(InsercaoDaConta).insercao()).inserirKit({ id, empresaId, itens });
    return 'kit';
  }

  private async poeProduto(id = this.um(PRODUTOS), destino: Destino = 'venda'): Promise<string> {
    const quantidade = this.um(QUANTIDADES);
    const pedidoUtil = TestBed.inject(PedidoUtil);
    const insercaoDaConta = TestBed.inject(InsercaoDaConta);
    const insercao = await insercaoDaConta.insercao(insercaoDaConta.doDestino(destino));
    const { passos } = insercao;
    // A product already in the list is loaded from its own line, so its quantity is typed over.
    // For a new one, the fields of `SUPER_OFERTA` serve as a pattern, with the id replaced and the
    // name emptied.
    const atual = pedidoUtil.linhas[destino]().find((item) => item.id === id);
    const dados = await passos.carregarProduto(atual ?? { ...SUPER_OFERTA, id, nome: '' }, destino, {
      comInformacoes: false,
    });
    const linha = dados && passos.linhaInicial(dados);
    // Nothing is inserted if the product does not load or gives no initial line; the header is
    // updated all the same. The line has to be begun before a quantity can be typed into it.
    if (linha) await insercao.insere(passos.digita(passos.comeca(dados, linha), 'quantidadeInserida', quantidade));
    await pedidoUtil.atualizarCabecalhoPedidoTemp();
    const { observacaoPedido, clienteId, cotacao } = pedidoUtil.pedidoTemp()!;
    // What he puts back once he knows the client's answer has been talked over.
    if (cotacao !== EnumCotacao.FORA) this.servidor.recusados.get(observacaoPedido)?.delete(`${id} para ${clienteId}`);
    return `${quantidade} de ${id}`;
  }

  private async oferece(): Promise<string | undefined> {
    if (!(await this.abre())) return undefined;
    return this.aparelho.assistenteAberto(async (tela) => {
      await tela(CotacaoPopoverComponent)['touchCriarCotacao']();
      return '';
    });
  }

  async pedidoDaCotacao(id?: number): Promise<string | undefined> {
    const { pagina, cotacao } = await this.umaCotacao(id);
    if (!cotacao) return undefined;
    // Leaves the new order open, which is what the assistant below then works on.
    await pagina['touchNovoPedidoCotacao'](cotacao);
    // A new order has the term that was offered, whatever was agreed on since.
    this.prazos.delete(cotacao.jsonCotacao!.observacaoPedido);
    return this.aparelho.assistenteAberto(async (tela, assistente) => {
      return `da cotação ${cotacao.id}${await this.talvezFinalize(tela, assistente)}`;
    });
  }

  async excluiCotacao(id?: number): Promise<string | undefined> {
    const { pagina, cotacao } = await this.umaCotacao(id);
    if (!cotacao) return undefined;
    await pagina['touchApagarCotacao'](cotacao);
    // Has to follow the deletion: `desiste` looks through the open offers on the server and would
    // still find this one.
    await this.desiste(cotacao.jsonCotacao!.observacaoPedido);
    return `${cotacao.id}`;
  }

  private async umaCotacao(id?: number) {
    const pagina = this.aparelho.tela(CotacaoPage);
    // The rows are read from what this loads, so an offer made or closed since the last look is
    // taken into account. Without an id, one of them is drawn.
    await pagina['cotacaoAbertas'].carrega();
    const cotacoes = pagina['cotacaoAbertas'].linhas().filter((cotacao) => !id || cotacao.id === id);
    return { pagina, cotacao: cotacoes.length ? this.um(cotacoes) : undefined };
  }

  private async cobra(): Promise<string | undefined> {
    const pagina = await this.olhaPagamentos();
    const prontos = pagina['pedidoFaturado']();
    if (!prontos.length) return undefined;
    const pedido = this.um(prontos);
    await pagina['touchSelecionarPedido'](pedido);
    // An order that does not open counts as an act done, and the text says so; no payment is
    // tried.
    if (!pagina['pedidoSelecionado']()) return `#${pedido.id}: não abre`;
    const porLink = this.um([true, true, false]);
    // The kind of payment is set before either way of paying is started; two draws in three go by
    // link.
    pagina['touchTipoPagamento'](porLink ? 'pagUrl' : 'debito');
    await (porLink ? pagina['touchMontandoPagamentoUrl']() : pagina['cartaoSelecionado'](CARTAO));
    return `#${pedido.id} por ${porLink ? 'link' : 'cartão'}`;
  }

  /** Which asks the server for what was paid meanwhile. */
  async olhaPagamentos(): Promise<PagamentosPage> {
    const pagina = this.aparelho.tela(PagamentosPage);
    await pagina['recuperandoPedidoFaturado']();
    return pagina;
  }

  private async envia(): Promise<string | undefined> {
    const cartao = await this.umCartao(({ statusPedido }) => statusPedido === FINALIZADO);
    if (!cartao) return undefined;
    await TestBed.inject(AcoesDoPedido).touchEnviarPedidoSelecionado(cartao);
    return `#${cartao.id}`;
  }

  async sincroniza(todos = this.um([true, false])): Promise<string> {
    const pagina = this.aparelho.tela(ConexaoPage);
    await pagina['recuperandoPedidos']();
    // The orders are fetched first, since choosing all of them needs the list to be there.
    if (todos) pagina['touchEscolherTodos']();
    await pagina['touchIniciarMigracao']('tabelas');
    return todos ? 'e envia todos' : '';
  }

  private async exclui(): Promise<string | undefined> {
    // Without a filter, so an order that was already sent can be deleted from the device too.
    const cartao = await this.umCartao();
    if (!cartao) return undefined;
    await TestBed.inject(AcoesDoPedido).touchExcluirPedidoSelecionado(cartao);
    await this.desiste(cartao.observacaoPedido);
    return `#${cartao.id}`;
  }

  /** Unless the order is still somewhere. */
  private async desiste(nota: string): Promise<void> {
    const noAparelho = (await this.aparelho.cartoes()).map(({ observacaoPedido }) => observacaoPedido);
    // Another card or an open offer may carry the same note. If 'nota B' is deleted here but is
    // still on offer, it does not count as given up, because an order can yet come of it.
    if (![...noAparelho, ...this.servidor.abertas().map(notaDe)].includes(nota)) this.desistidos.add(nota);
  }

  private async clona(): Promise<string | undefined> {
    const cartoes = await this.aparelho.cartoes();
    // Clones only when there is exactly one order on the device, which keeps their number small.
    if (cartoes.length !== 1) return undefined;
    const clienteId = (this.aparelho.clienteEscolhido = this.um(CLIENTES));
    await TestBed.inject(AcoesDoPedido).touchClonarPedidoSelecionado(cartoes[0]);
    return this.aparelho.assistenteAberto(async (tela, assistente) => {
      const dados = tela(DadosPage);
      await dados.ngOnInit();
      // Orders are told apart by their notes, so the clone gets its own before it can be finished.
      await dados.salvarPedidoTemp({ observacaoPedido: this.novaNota() });
      return `de #${cartoes[0].id} para ${clienteId}${await this.talvezFinalize(tela, assistente)}`;
    });
  }

  /** Gives up what an order that is sent still owes. */
  private async desisteDaParte(): Promise<string | undefined> {
    const cartao = await this.umCartao(({ statusPedido, devidos }) => statusPedido === ENVIADO && devidos.length > 0);
    if (!cartao) return undefined;
    // Takes the first part that is still missing. There may be none even though the card lists
    // something as owed, and then nothing is done.
    const [parte] = (await TestBed.inject(EnvioDePedidos).faltaDoEnviado(cartao.id)).subpedidos;
    if (!parte) return undefined;
    // False means that the part had already reached the server, so it could no longer be given up.
    const saiu = await TestBed.inject(EnvioDeSubpedidos).desiste(parte);
    return `#${cartao.id}: ${saiu ? 'saiu' : 'já tinha chegado'}`;
  }

  async olhaRetornos(): Promise<string | undefined> {
    // Asks only if some order has a return number; which card is drawn makes no difference, as
    // `verifica` is not given one.
    if (!(await this.umCartao(({ retornoPedidoId }) => Boolean(retornoPedidoId)))) return undefined;
    await TestBed.inject(AtualizaRetornos).verifica();
    return '';
  }

  /** Puts right what the server refuses in an order, which then goes. */
  async corrigeEEnvia(cartao: PedidoDoCartao): Promise<string> {
    const acoes = TestBed.inject(AcoesDoPedido);
    await acoes.touchEnviarPedidoSelecionado(cartao);
    // The card passed in shows the state before sending, so it is read again. If it is gone or
    // marked as sent, nothing needs correcting.
    const atual = (await this.aparelho.cartoes()).find(({ id }) => id === cartao.id);
    if (!atual || !aSair(atual)) return `#${cartao.id}`;
    await acoes.touchDetalharPedidoSelecionado(atual);
    const { foraDeVenda } = this.servidor;
    await this.aparelho.assistenteAberto(async (tela, assistente) => {
      const itens = tela(ItensPage);
      for (const item of itens.itens()) if (item.id === foraDeVenda) await itens.touchDeletarProdutoSelecionado(item);
      // Taking out the refused product may leave the order empty, and `talvezFinalize` does not
      // finish an order without items. A product that is still on sale is put in its place.
      if (!itens.itens().length) await this.poeProduto(PRODUTOS.find((id) => id !== foraDeVenda));
      return this.talvezFinalize(tela, assistente);
    });
    await acoes.touchEnviarPedidoSelecionado(atual);
    return `#${cartao.id} corrigido`;
  }

  /** One that has not left yet. Undefined: there is none. */
  private async abre(): Promise<PedidoDoCartao | undefined> {
    const cartao = await this.umCartao(aSair);
    // Loads the order that `assistenteAberto` then shows, so the callers go no further when there
    // was no card.
    if (cartao) await TestBed.inject(AcoesDoPedido).touchDetalharPedidoSelecionado(cartao);
    return cartao;
  }

  private async umCartao(qual: (cartao: PedidoDoCartao) => boolean = () => true): Promise<PedidoDoCartao | undefined> {
    const cartoes = (await this.aparelho.cartoes()).filter(qual);
    return cartoes.length ? this.um(cartoes) : undefined;
  }

  private novaNota(): string {
    // The number of notes so far gives the letter: 'nota A' with none, 'nota B' with one. Notes
    // are not removed from the list here, so none comes twice.
    this.notas.push(`nota ${String.fromCharCode(65 + this.notas.length)}`);
    return this.notas.at(-1)!;
  }
}
