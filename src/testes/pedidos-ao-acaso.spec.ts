/*
 * Enters random orders on the accounts of the demonstration, changes them in many ways and
 * compares the lines with those of an order entered directly in that state. A `Cabecalho` is drawn
 * first, then a `Receita` that fits it, and `confere` takes both through all steps. `custos` reads
 * the lines, `compara` sets them against the expected ones and notes each deviation in
 * `diferencas`, which the test wants empty at the end. All steps share the one open order of
 * `PedidoUtil`, so they run strictly one after another and reopen the main order whenever another
 * one was in between.
 */
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { itensDosKits, ItensDoKit } from '../app/md-brivalo/components/kit/itens-do-kit';
import { InsercaoDaConta } from '../app/md-brivalo/precos/insercao-da-conta';
import { IntegracaoDaConta } from '../app/md-brivalo/contrato/integracao-da-conta';
import type { ClienteModel } from '../app/md-brivalo/model/cliente.model';
import type { ItemPedidoTempModel, PedidoTempModel } from '../app/md-brivalo/model/pedido.model';
import { CondicoesDaConta } from '../app/md-brivalo/pages/pedido/base/condicoes-da-conta';
import type { CondicoesDoCliente } from '../app/md-brivalo/pages/pedido/base/condicoes-do-cliente';
import type { ParteEscolhida } from '../app/md-brivalo/pages/pedido/base/detalhe-pedido.page';
import type { ItensPedidoBase } from '../app/md-brivalo/pages/pedido/base/itens-pedido.base';
import type { PromocaoOferecida } from '../app/md-brivalo/precos/dados-da-negociacao';
import type { Negociacao } from '../app/md-brivalo/precos/passos-da-negociacao';
import { ClienteRepository } from '../app/md-brivalo/repositories/cliente.repository';
import { type Destino, LinhasDoDestino } from '../app/md-brivalo/repositories/linhas-do-destino';
import type { ItemDaLista } from '../app/md-brivalo/repositories/repositorio-itens';
import { MotivoErro } from '../app/md-brivalo/regras/insercao';
import { ehBonificacao } from '../app/md-brivalo/regras/tipo-de-venda';
import { PrazoRepository } from '../app/md-brivalo/repositories/prazo.repository';
import { TabelaPrecoProdutoSORepository } from '../app/md-brivalo/repositories/tabela-preco-produto-so.repository';
import { TabelaPrecoProdutoRepository } from '../app/md-brivalo/repositories/tabela-preco-produto.repository';
import { type Kit, KitKaldorUtil } from '../app/md-brivalo/util/kit-kaldor.util';
import { PedidoUtil } from '../app/md-brivalo/util/pedido.util';
import { ValidaFlagsUtil } from '../app/public/conta/valida-flags.util';
import { paramIn } from '../app/public/providers/banco/condicao';
import type { SQLiteBrivaloProvider } from '../app/public/providers/sqlite-brivalo.provider';
import { ContasDaDemonstracao, contasDeVendas } from './conta-da-demonstracao';
import { ListaDeKits, ListaDeKitsPorCondicao } from './lista-de-kits';
import { ListaDeProdutos, type ListaDoPedido } from './listas-do-pedido';
import { sorteio } from './sorteio';

/*
 * Random orders on the data of every account. However one comes to stand under a header, it costs what the same order
 * costs when it is entered under it. `PEDIDOS=20 SEMENTE=7` looks further.
 */

const CONTAS = contasDeVendas();
const PEDIDOS = Number(process.env['PEDIDOS'] ?? 1);
/**
 * The place of the account is added to it, so that accounts draw differently. A message such as
 * `#7.3` means seed 7 and the fourth order; the draws run on from order to order, so repeating it
 * takes `PEDIDOS` of at least 4.
 */
const SEMENTE = Number(process.env['SEMENTE'] ?? 1);
/**
 * The largest one also decides which products have enough stock for the checks of the list.
 */
const QUANTIDADES = [1, 3, 12, 24, 60, 100];

/** All that is charged, earned or owed for a line. */
const VALORES = [
  'quantidadeComprada',
  'valor',
  'valorLiquidoItem',
  'percDescontoAplicado',
  'percentualDescontoFinanceiro',
  'valorSt',
  'valorProdutoRessarcimento',
  'valorRepasse',
  'despAcessoriasItem',
  'valorComissao',
  'valorVerbaGerado',
  'valorVerbaConsumido',
  'promocaoId',
  'promocaoCmvId',
  'rentabilidade',
] as const;

/** What is left is asked anew each time. */
const DE_HOJE = ['rentabilidade'];

/**
 * Left out of the comparison where a missing line can change the discounts of the others; see
 * `compara`.
 */
const VERBAS = ['valorVerbaGerado', 'valorVerbaConsumido'];

const PRECOS = ['valor', 'valorLiquidoItem'] as const;

/** A list of what can go into an order, with as many of its rows looked at. */
const LISTAS: Readonly<Record<string, () => ListaDoPedido<unknown>>> = {
  // Functions, not finished lists: their fields inject from the test module, which exists only
  // once `abre` has configured it for the account.
  Produtos: () => new ListaDeProdutos(false),
  Promoções: () => new ListaDeProdutos(true),
  Kits: () =>
    TestBed.inject(IntegracaoDaConta).atual.kitsPorCondicao ? new ListaDeKitsPorCondicao() : new ListaDeKits(),
};
const LINHAS_DA_LISTA = Number(process.env['LINHAS'] ?? 5);

/**
 * One entry is entered many times, under several headers. `promocao`, `negociou` and `perdeu` are
 * written by `insere` and remembered between those times, so that later entries follow what was
 * possible at the first one. The first one therefore has to be under the original header.
 */
interface Entrada {
  produtoId: number;
  destino: Destino;
  quantidade: number;
  /** Of a super offer. */
  tabelaPrecoId?: number;
  /** What the seller does besides. A typed price moves with the order, so that it costs what it cost on the way back only. */
  negocia: 'nada' | 'promocao' | 'descontoFinanceiro' | { desconto: number } | { preco: number };
  /** The first one offered, once the item was entered; null: there was none. */
  promocao?: Pick<PromocaoOferecida, 'tipo' | 'promocaoId'> | null;
  /** Whether the first client could have another price. */
  negociou?: boolean;
  /** One of the others could not, so that it is gone for good. */
  perdeu?: boolean;
}

interface Receita {
  entradas: readonly Entrada[];
  kit?: Kit;
}

/**
 * The parts stand in a fixed order, one per company. `vaiPara` and the copy match them with the
 * stored ones by their position.
 */
interface Cabecalho {
  cliente: ClienteModel;
  mudancas: Partial<PedidoTempModel>;
  partes: readonly ParteEscolhida[];
}

/** What the seller typed: lines that can't be compared, and those whose price has moved and come back. */
interface Digitadas {
  fora?: readonly Entrada[];
  voltam?: readonly Entrada[];
  /** Columns that follow the rows of today. */
  deHoje?: readonly string[];
  /** What the price list no longer has is not for another client, nor has it a price in cash. */
  semRetirados?: boolean;
}

/**
 * The key is destination, product and a mark for kits, such as `venda 12 ` or `venda 12 do kit`.
 * The blank at the end belongs to the key: whoever looks a line up has to write it too.
 */
type Custos = Map<
  string,
  Pick<ItemPedidoTempModel, (typeof VALORES)[number] | 'produtoId' | 'kitId' | 'promocaoDaLista'>
>;

const contas = new ContasDaDemonstracao();
// Starts the first four accounts side by side and doesn't wait. Each test waits for its own
// through `abre`, which gets the same promise.
beforeAll(() => void CONTAS.slice(0, 4).forEach((conta) => contas.faz(conta)));
afterAll(() => contas.apaga());

// The time grows with the number of orders: 120 seconds for one, 500 for 20.
it.each(CONTAS)(
  'an order costs the same whatever became of it, at %s',
  { timeout: 100_000 + 20_000 * PEDIDOS },
  async (conta) => {
    const banco = await contas.abre(conta);
    contas.celular.toques = ['Excluir'];
    // Test 0 starts account 4, test 1 starts account 5, and so on. The work stays four accounts
    // ahead without all processes running at once.
    const proxima = CONTAS[CONTAS.indexOf(conta) + 4];
    if (proxima) void contas.faz(proxima);
    const pedidos = new PedidosAoAcaso(
      banco,
      sorteio(SEMENTE + CONTAS.indexOf(conta)),
      await TestBed.inject(CondicoesDaConta).atuais(),
    );
    // Differences are gathered over all orders and looked at afterwards, so that one run shows
    // them all.
    for (let i = 0; i < PEDIDOS; i++) await pedidos.confere(`${conta} #${SEMENTE}.${i}`);
    expect(pedidos.diferencas).toEqual([]);
  },
);

class PedidosAoAcaso {
  readonly diferencas: string[] = [];
  /** Of the order at hand. */
  private readonly erradas = new Set<string>();
  /**
   * The lines at the last comparison. They tell a line that has just vanished from one that this
   * order didn't hold. Where the steps jump back to the main order after a copy, this has to be
   * set back by hand.
   */
  private tinha: Custos = new Map();
  private readonly pedidoUtil = TestBed.inject(PedidoUtil);
  private readonly insercaoDaConta = TestBed.inject(InsercaoDaConta);
  private readonly linhasDoDestino = TestBed.inject(LinhasDoDestino);
  private readonly integracao = TestBed.inject(IntegracaoDaConta).atual;
  private readonly flags = TestBed.inject(ValidaFlagsUtil);

  constructor(
    private readonly banco: SQLiteBrivaloProvider,
    private readonly um: <T>(lista: readonly T[]) => T,
    private readonly condicoes: CondicoesDoCliente,
  ) {}

  /**
   * First enters the order under each header to learn the right prices, then moves the one order
   * back and forth between the headers and compares. The right ones have to be known before the
   * first move, and each move ends at the original header, where the prices of the start must
   * return.
   */
  async confere(nome: string): Promise<void> {
    this.erradas.clear();
    this.tinha = new Map();
    const inicio = await this.cabecalhoNovo();
    const receita = await this.receita(inicio);
    await this.confereListas(nome, receita, inicio);
    // The other headers, undefined where the data offer none. The order of the keys matters: what
    // an entry loses under one header is still lost under the next.
    const outros = {
      'outro cliente': await this.comOutroCliente(inicio),
      'outro prazo': await this.comOutroPrazo(inicio),
      bonificado: { ...inicio, mudancas: { ...inicio.mudancas, tipoVendaId: 2 } },
      'à vista': { ...inicio, mudancas: { ...inicio.mudancas, avista: 1 } },
    };
    await this.confereDaLista(nome, inicio, outros);
    await this.entra(receita, inicio);
    const antes = await this.custos();
    // Kept as a value, because the getter follows the open order and the loop below opens others.
    const { pedidoId } = this;
    const entradoAssim = new Map<string, Custos>();
    for (const [mudanca, cabecalho] of Object.entries(outros)) {
      if (!cabecalho) continue;
      await this.entra(receita, cabecalho);
      entradoAssim.set(mudanca, await this.custos());
      await this.pedidoUtil.excluir(this.pedidoId);
    }
    // The loop has deleted its own orders, so the main one has to be opened again before anything
    // is done to it.
    await this.pedidoUtil.abrePedidoSelecionado(pedidoId);
    const comPrecos = receita.entradas.filter(comPreco);
    const superOfertas = receita.entradas.filter(({ destino }) => destino === 'superOferta');
    // A sale in cash has the financial discount of the table.
    const financeiras = (mudanca: string) =>
      receita.entradas.filter(({ negocia }) => mudanca === 'à vista' && negocia === 'descontoFinanceiro');
    const diz = (passo: string, custos: Custos, certos = antes, digitadas: Digitadas = {}) =>
      this.compara(`${nome}, ${passo}`, custos, certos, digitadas);
    diz('vários produtos de uma vez', ...(await this.deUmaVez(receita, inicio, antes)));
    await this.pedidoUtil.abrePedidoSelecionado(pedidoId);
    const comOutraTabela = await this.comOutraTabela(inicio);
    if (comOutraTabela) {
      // The expected prices come from a new order at the original table whose term is lent the
      // figures of the other table, since lines keep the table that they were sold from.
      const entradoAssim = await this.comPrazoDaTabela(comOutraTabela, inicio, async () => {
        await this.entra(receita, inicio);
        const custos = await this.custos();
        await this.pedidoUtil.excluir(this.pedidoId);
        return custos;
      });
      await this.pedidoUtil.abrePedidoSelecionado(pedidoId);
      await this.vaiPara(comOutraTabela);
      // A promotion that belongs to the former table no longer says what it pays.
      const digitadas = { fora: comPrecos, deHoje: ['valorComissao'] };
      diz('outra tabela de preço', await this.custos(), entradoAssim, digitadas);
      await this.abreEGravaLinhas();
      diz('outra tabela de preço, linhas abertas e gravadas', await this.custos(), entradoAssim, digitadas);
      // A new order has the promotions of its own table.
      const emPromocao = receita.entradas.filter(({ promocao }) => promocao);
      diz('outra tabela de preço, cópia', await this.custosDaCopia(comOutraTabela), entradoAssim, {
        ...digitadas,
        fora: [...comPrecos, ...superOfertas, ...emPromocao],
      });
      // The last comparison was of a copy, which may have had fewer lines. The main order is
      // measured by its own again.
      this.tinha = antes;
      await this.vaiPara(inicio);
      diz('outra tabela de preço e de volta', await this.custos(), antes, { voltam: comPrecos });
    }
    await this.abreEGravaLinhas();
    diz('linhas abertas e gravadas', await this.custos());
    // The new prices are in force only inside this callback. A line that is there already has to
    // keep its costs when saved again, and a copy has to come out as the original did.
    await this.comListaNova(async () => {
      await this.abreEGravaLinhas();
      diz('lista de preços nova, linhas abertas e gravadas', await this.custos(), antes, { deHoje: DE_HOJE });
      diz('lista de preços nova, cópia', await this.custosDaCopia(inicio), antes, {
        fora: superOfertas,
        deHoje: DE_HOJE,
      });
      // Copies straight into each other header, while the price list is the new one. They are
      // measured by what the order cost when entered there under the former list.
      for (const [mudanca, cabecalho] of Object.entries(outros)) {
        if (!cabecalho) continue;
        const semRetirados = mudanca !== 'outro prazo';
        diz(`lista de preços nova, cópia: ${mudanca}`, await this.custosDaCopia(cabecalho), entradoAssim.get(mudanca), {
          fora: [...superOfertas, ...comPrecos, ...financeiras(mudanca)],
          deHoje: DE_HOJE,
          semRetirados,
        });
        // A copy was compared last, so the next one starts again from the lines of the main order.
        this.tinha = antes;
      }
    });
    // Entries whose negotiation was given up on the way, which therefore can't return to their
    // former price. They stay out of the comparison under all later headers.
    let perdidas: readonly Entrada[] = [];
    for (const [mudanca, cabecalho] of Object.entries(outros)) {
      if (!cabecalho) continue;
      const fora = [...comPrecos, ...perdidas, ...financeiras(mudanca)];
      await this.vaiPara(cabecalho);
      diz(mudanca, await this.custos(), entradoAssim.get(mudanca), { fora });
      await this.abreEGravaLinhas();
      diz(`${mudanca}, linhas abertas e gravadas`, await this.custos(), entradoAssim.get(mudanca), { fora });
      // An order that is given away must not earn a combo, so each one that is found counts as a
      // difference.
      const ganhos = ehBonificacao(cabecalho.mudancas) ? (this.pedidoUtil.combos()?.combos ?? []) : [];
      for (const { descricao } of ganhos) this.diferencas.push(`${nome}, ${mudanca}: ganha ${descricao}`);
      await this.vaiPara(inicio);
      // `perdeu` stays set on the entry, so the list can be made anew each time. The financial
      // discount joins it only after `à vista`, the last of the headers.
      perdidas = [...receita.entradas.filter(({ perdeu }) => perdeu), ...financeiras(mudanca)];
      diz(`${mudanca} e de volta`, await this.custos(), antes, { fora: perdidas, voltam: comPrecos });
    }
    // The measure for finishing is the state just before it, not that of the start, because
    // negotiated lines may have lost something by now.
    const abertas = await this.custos();
    await this.pedidoUtil.finalizarPedido([]);
    await this.pedidoUtil.abrePedidoSelecionado(this.pedidoId);
    diz('finalizado e aberto', await this.custos(), abertas);
    await this.excluiLinhas(nome);
    await this.pedidoUtil.excluir(this.pedidoId);
  }

  /** What a list shows is what its window opens with, and what goes in with others. */
  private async confereListas(nome: string, receita: Receita, cabecalho: Cabecalho): Promise<void> {
    // The lists get an order of their own with the same entries, so that what they put in doesn't
    // touch the one compared later.
    await this.entra(receita, cabecalho);
    for (const [titulo, lista] of Object.entries(LISTAS)) {
      await this.confereLista(`${nome}, lista ${titulo}`, lista());
    }
    await this.pedidoUtil.excluir(this.pedidoId);
  }

  private async confereLista<L>(nome: string, lista: ListaDoPedido<L>): Promise<void> {
    const linhas = await lista.linhas();
    // A list with no more rows than wanted is taken whole, otherwise a few are drawn.
    const algumas = LINHAS_DA_LISTA < linhas.length ? this.algumas(linhas, LINHAS_DA_LISTA) : linhas;
    // The order of the three steps counts. `emQuantidade` removes its lines again, the windows
    // only look, and `insere` comes last because its lines stay and would change what a window
    // opens with.
    const caros = (await lista.emQuantidade?.(algumas)) ?? [];
    this.diferencas.push(...caros.map((caro) => `${nome}: ${caro}`));
    const janelas: string[] = [];
    for (const linha of algumas) janelas.push(await lista.janela(linha));
    const inseridas = await lista.insere(algumas);
    algumas.forEach((linha, i) => {
      const mostra = lista.mostra(linha);
      if (janelas[i] !== mostra) this.diferencas.push(`${nome}: ${mostra}, na janela ${janelas[i]}`);
      // A refused row is undefined and passes as equal; what counts is that a row that went in
      // costs what was shown.
      if ((inseridas[i] ?? mostra) !== mostra) this.diferencas.push(`${nome}: ${mostra}, no pedido ${inseridas[i]}`);
    });
  }

  /** Products from "Promoções" cost as much when their quantity or the header has changed as when they are entered so. */
  private async confereDaLista(
    nome: string,
    inicio: Cabecalho,
    outros: Readonly<Record<string, Cabecalho | undefined>>,
  ): Promise<void> {
    // Where the lines open the discounts, what was sold before them has none.
    if (this.flags.usaPedidoTotvsRm) return;
    // An empty order is enough to get a list, since the search wants an open order with its
    // header.
    await this.entra({ entradas: [] }, inicio);
    const emPromocao = await new ListaDeProdutos(true).linhas();
    // Grouped by product and company, so a product is left out when a single company has fewer
    // than 100 units of it.
    const faltam = await this.banco.findGeneric<{ produtoId: number }>(
      `SELECT produtoId FROM estoque_lote GROUP BY produtoId, empresaId HAVING SUM(quantidade) < ${Math.max(...QUANTIDADES)}`,
    );
    const comEstoque = emPromocao.filter(({ id }) => !faltam.some(({ produtoId }) => produtoId === id));
    await this.pedidoUtil.excluir(this.pedidoId);
    if (!comEstoque.length) return;
    const ids = this.algumas(comEstoque, LINHAS_DA_LISTA).map(({ id }) => id);
    const preco = (custos: Custos, id: number) => custos.get(`venda ${id} `)?.valorLiquidoItem ?? 0;
    // The stock may cut what comes in anew, and another promotion may be the best one then.
    const comparavel = (id: number, ...custos: Custos[]) => {
      // A line that is not there adds nothing. If both sides hold the product, their quantities
      // must agree; if only one does, it stays comparable and the other counts as price 0; if
      // neither does, the set is empty and the product is skipped.
      const linhas = custos.flatMap((deles) => deles.get(`venda ${id} `) ?? []);
      const promocoes = linhas.flatMap(({ promocaoDaLista }) => promocaoDaLista || []);
      return new Set(promocoes).size < 2 && new Set(linhas.map((linha) => linha.quantidadeComprada)).size === 1;
    };
    // A line that was sold in a promotion stays there when a new one could not have it under the other header.
    const confere = (mudanca: string, custos: Custos, certos: Custos, podeManter = false) => {
      const aMais = (id: number) => preco(custos, id) - preco(certos, id);
      const comparaveis = ids.filter((id) => comparavel(id, custos, certos));
      // The margin is one cent plus a little for the binary fractions. With `podeManter` a lower
      // price is accepted and only a higher one is reported.
      const caros = comparaveis.filter((id) => (podeManter ? aMais(id) : Math.abs(aMais(id))) > 0.0101);
      this.diferencas.push(
        ...caros.map((id) => `${nome}, da lista, ${mudanca}: ${id}: ${preco(custos, id)}, não ${preco(certos, id)}`),
      );
    };
    const entrado = async (cabecalho: Cabecalho, quantidade: number) => {
      await this.entraDaLista(ids, cabecalho, quantidade);
      const custos = await this.custos();
      await this.pedidoUtil.excluir(this.pedidoId);
      return custos;
    };
    const quantidades = [...QUANTIDADES].sort(() => this.um([-1, 1])).slice(0, 3);
    const certos = new Map<number, Custos>();
    // The right prices for each quantity, from orders entered and deleted before the one under
    // test is opened.
    for (const quantidade of quantidades) certos.set(quantidade, await entrado(inicio, quantidade));
    const [primeira] = quantidades;
    await this.entraDaLista(ids, inicio, primeira);
    // The first quantity comes again at the end: drawn 12, 60 and 3, the order is entered with 12
    // and goes to 60, 3 and 12. The changes of header below then start from the quantity whose
    // right prices are `certos.get(primeira)`.
    for (const quantidade of [...quantidades.slice(1), primeira]) {
      await this.abreEGravaLinhas(quantidade);
      confere(`${quantidade} unidades em vez de outras`, await this.custos(), certos.get(quantidade)!);
    }
    for (const mudanca of ['outro prazo', 'à vista']) {
      const cabecalho = outros[mudanca];
      if (!cabecalho) continue;
      await this.vaiPara(cabecalho);
      const custos = await this.custos();
      await this.vaiPara(inicio);
      // The way back is checked first, while this order is still open. The comparison under the
      // other header needs a second order and uses the costs that were read before the return.
      confere(`${mudanca} e de volta`, await this.custos(), certos.get(primeira)!);
      // Read before `entrado`, which opens another order and deletes it, and needed to come back
      // to this one.
      const { pedidoId } = this;
      confere(mudanca, custos, await entrado(cabecalho, primeira), true);
      await this.pedidoUtil.abrePedidoSelecionado(pedidoId);
    }
    await this.pedidoUtil.excluir(this.pedidoId);
    await this.confereDigitados(nome, inicio, ids, quantidades);
  }

  /** It makes no difference when a discount is typed, and a line keeps it while it stays in its promotion. */
  private async confereDigitados(
    nome: string,
    inicio: Cabecalho,
    ids: readonly number[],
    [primeira, ...outras]: readonly number[],
  ): Promise<void> {
    // Compares three ways to the same state: the quantity before the discount, the discount before
    // the quantity, and a saved line that gets another quantity. Each has to end at the same
    // price, allowance and promotion.
    await this.entra({ entradas: [] }, inicio);
    const listados = (await new ListaDeProdutos(true).linhas()).filter(({ id }) => ids.includes(id));
    const insercao = await this.insercaoDaConta.insercao();
    const { passos } = insercao;
    const preco = ({ item, promocoes }: Negociacao) =>
      [item.precoVenda, item.verbaInserida, promocoes.at(0)?.promocaoId].join();
    for (const listado of listados) {
      const dados = await passos.carregarProduto(listado, 'venda', { comInformacoes: false });
      const aberta = dados && passos.abre(dados, primeira);
      // One whole percent or more below what the promotion gives: 7.5 becomes 6. A result under 1
      // is skipped, as there is nothing left to type.
      const desconto = Math.floor(aberta?.item.descontoInserido ?? 0) - 1;
      if (!aberta || desconto < 1 || !passos.regras.podeNegociar(aberta)) continue;
      const com = (negociacao: Negociacao, quantidade: number) =>
        passos.digita(negociacao, 'quantidadeInserida', quantidade);
      const digitada = passos.digita(aberta, 'descontoInserido', desconto);
      // Saved now so that the next step can read the line back from the order; a refused one isn't
      // saved and the third way falls away.
      if (!digitada.item.recusa) await insercao.insere(digitada);
      const daLinha = await passos.carregarProduto({ id: listado.id, nome: '' }, 'venda', { comInformacoes: false });
      const salva = daLinha?.itemPedidoTemp && passos.comeca(daLinha, passos.linhaInicial(daLinha)!);
      for (const quantidade of outras) {
        // The measure: quantity first, then the discount, starting from the untouched opening.
        const certa = passos.digita(com(aberta, quantidade), 'descontoInserido', desconto);
        // The saved line is compared only where it and the measure both have a promotion.
        // Otherwise the measure stands in for it and can't differ from itself.
        const ficou = salva?.promocoes.length && certa.promocoes.length ? com(salva, quantidade) : certa;
        const precos = [com(digitada, quantidade), ficou].map(preco);
        const errados = precos.filter((outro) => outro !== preco(certa));
        this.diferencas.push(
          ...errados.map((errado) => `${nome}, ${desconto} % em ${listado.id}: ${errado}, não ${preco(certa)}`),
        );
      }
    }
    await this.pedidoUtil.excluir(this.pedidoId);
  }

  private async entraDaLista(ids: readonly number[], cabecalho: Cabecalho, quantidade: number): Promise<void> {
    await this.entra({ entradas: [] }, cabecalho);
    const listados = new Map((await new ListaDeProdutos(true).linhas()).map((linha) => [linha.id, linha]));
    // Under another header the list may not show a product. It is then entered by its id alone,
    // without the offer of a row.
    const itens = ids.map((id) => ({ produto: listados.get(id) ?? { id, nome: '' }, quantidade }));
    await (await this.insercaoDaConta.insercao()).inserirItens(itens);
    await this.pedidoUtil.atualizarCabecalhoPedidoTemp();
  }

  private algumas<L>(linhas: readonly L[], quantas: number): readonly L[] {
    // Draws with repetition and drops the doubles, so fewer may come back: five draws with one
    // double give four. The caller has to pass a list that isn't empty.
    return [...new Set(Array.from({ length: quantas }, () => this.um(linhas)))];
  }

  private get pedidoId(): number {
    // Needs an open order, and gives another number as soon as another one is opened.
    return this.pedidoUtil.pedidoTemp()!.id;
  }

  private async cabecalhoNovo(): Promise<Cabecalho> {
    const cliente = await this.sorteiaCliente();
    const { opcoes, mudancas, prazos, recusa } = await this.condicoes.cabecalho(cliente, {
      pedido: undefined,
      partes: [],
      comItens: false,
    });
    const comTabela = opcoes.unidades.filter(({ id }) => opcoes.tabelasPreco.get(id)?.length);
    // A client who is refused, or for whom no company has a price table, is dropped and the draw
    // begins again. It ends only if the data hold a client who can buy.
    if (recusa || !comTabela.length) return this.cabecalhoNovo();
    const codigoPrazo = prazos.length ? this.um(prazos).codigoPrazo : (mudancas.codigoPrazo ?? 0);
    // With several companies to an order it takes the first two that have tables, otherwise one at
    // random.
    const empresas = this.flags.usaPedidoMultiempresa ? comTabela.slice(0, 2) : [this.um(comTabela)];
    const partes = empresas.map(({ id: empresaId }) => ({
      empresaId,
      tabelaPrecoId: this.um(opcoes.tabelasPreco.get(empresaId)!).id,
    }));
    return {
      cliente,
      mudancas: { ...mudancas, codigoPrazo, avista: 0 },
      partes: await this.condicoes.abrePartes(partes, cliente, opcoes, codigoPrazo),
    };
  }

  private async sorteiaCliente(): Promise<ClienteModel> {
    // A client whose status is NULL isn't drawn either, since the comparison with NULL is never
    // true.
    const clientes = await this.banco.findGeneric<{ id: number }>('SELECT id FROM CLIENTE WHERE statusAtivo <> 1');
    return (await TestBed.inject(ClienteRepository).findOne(this.um(clientes).id))!;
  }

  /** One who may buy at the same price tables. */
  private async comOutroCliente({ cliente: anterior, mudancas, partes }: Cabecalho): Promise<Cabecalho | undefined> {
    // Ten draws at most, then undefined: some accounts may have no second client with the same
    // tables. Each part has to keep its table, otherwise the prices would differ for that reason
    // alone.
    for (let vez = 0; vez < 10; vez++) {
      const cliente = await this.sorteiaCliente();
      if (cliente.id === anterior.id) continue;
      const cabecalho = await this.condicoes.cabecalho(cliente, { pedido: mudancas, partes, comItens: true });
      const mesmas = partes.every((parte, i) => parte.tabelaPrecoId === cabecalho.partes.at(i)?.tabelaPrecoId);
      if (mesmas && !cabecalho.recusa) {
        return { cliente, mudancas: { ...mudancas, ...cabecalho.mudancas }, partes: cabecalho.partes };
      }
    }
    return undefined;
  }

  private async comOutroPrazo({ cliente, mudancas, partes }: Cabecalho): Promise<Cabecalho | undefined> {
    const prazos = await this.condicoes.prazos(cliente, mudancas.tipoVendaId ?? undefined, partes.at(0));
    const outros = prazos.filter(({ codigoPrazo }) => codigoPrazo !== mudancas.codigoPrazo);
    return outros.length
      ? { cliente, partes, mudancas: { ...mudancas, codigoPrazo: this.um(outros).codigoPrazo } }
      : undefined;
  }

  /** The lines keep the table that they were sold from. */
  private async comOutraTabela({ cliente, mudancas, partes }: Cabecalho): Promise<Cabecalho | undefined> {
    const { opcoes } = await this.condicoes.cabecalho(cliente, { pedido: mudancas, partes, comItens: true });
    const [primeira, ...outras] = partes;
    const tabelas = opcoes.tabelasPreco.get(primeira.empresaId ?? 0) ?? [];
    // Only the first part moves to another table and the rest stay. If its company has no second
    // table, the result is undefined and those steps are skipped.
    const tabela = tabelas.find(({ id }) => id !== primeira.tabelaPrecoId);
    return tabela && { cliente, mudancas, partes: [{ ...primeira, tabelaPrecoId: tabela.id }, ...outras] };
  }

  /** The lines keep their table, but its term costs and discounts what it does in that of the other header. */
  private async comPrazoDaTabela<T>(outra: Cabecalho, inicio: Cabecalho, passo: () => Promise<T>): Promise<T> {
    const prazos = TestBed.inject(PrazoRepository);
    const prazoEm = ({ mudancas: { codigoPrazo = 0 }, partes: [{ empresaId = 0, tabelaPrecoId = 0 }] }: Cabecalho) =>
      prazos.findOneByCodigoPrazo(codigoPrazo, { empresaId, tabelaPrecoId });
    const [de, para] = [await prazoEm(outra), await prazoEm(inicio)];
    // Without the term in both tables there is nothing to lend, and the step runs on the data as
    // they are.
    if (!de || !para) return passo();
    const grava = async ({ acrescimoPrazo, descontoPonderado }: typeof de) => {
      await prazos.update({ id: para.id, acrescimoPrazo, descontoPonderado });
      // Goes up after each write that passes by the app's own ways, here as in `comListaNova`, so
      // that the new figures are in the table before the count changes.
      this.banco.geracao++;
    };
    // The surcharge and discount of the other table are written over those of this one, the step
    // runs, and the former figures go back. The order inside the step must be entered and read
    // before it returns.
    await grava(de);
    const feito = await passo();
    await grava(para);
    return feito;
  }

  private async receita({ cliente, partes }: Cabecalho): Promise<Receita> {
    // Products that the table prices and that have more than 400 units in the company, far above
    // the largest quantity drawn. The three question marks take company, table and company, in
    // that order.
    const daParte = `FROM TABELA_PRECO_PRODUTO preco
       JOIN (SELECT produtoId, SUM(quantidade) AS estoque FROM estoque_lote WHERE empresaId = ? GROUP BY produtoId) lote
         ON lote.produtoId = preco.produtoId AND lote.estoque > 400
      WHERE preco.tabelaPrecoId = ? AND preco.empresaId = ?`;
    const produtos: { produtoId: number }[] = [];
    for (const { empresaId = 0, tabelaPrecoId = 0 } of partes) {
      const valores = [empresaId, tabelaPrecoId, empresaId];
      const todos = await this.banco.findGeneric<{ produtoId: number }>(`SELECT preco.produtoId ${daParte}`, valores);
      const emPromocao = await this.banco.findGeneric<{ produtoId: number }>(
        `SELECT preco.produtoId ${daParte} AND preco.produtoId IN (SELECT produtoId FROM promocao_produto WHERE brinde <> 'S')`,
        valores,
      );
      // Two products of all and two of those in a promotion for each part. The same one may be
      // drawn twice; the doubles go further down.
      for (const lista of [todos, todos, emPromocao, emPromocao]) if (lista.length) produtos.push(this.um(lista));
    }
    // `promocao` stands here twice so that it comes up in two of five draws on average.
    const negocios = ['nada', { desconto: 1.5 }, { preco: 0.97 }, 'promocao', 'promocao'] as const;
    const entradas: Entrada[] = produtos.map(({ produtoId }) => ({
      produtoId,
      destino: 'venda',
      quantidade: this.um(QUANTIDADES),
      negocia: this.um(negocios),
    }));
    // The first entry always gets it where the account has it, so that no order leaves it
    // untested.
    if (entradas.length && (await this.digitaDescontoFinanceiro())) entradas[0].negocia = 'descontoFinanceiro';
    if (this.integracao.combos) {
      const [{ empresaId = 0, tabelaPrecoId = 0 }] = partes;
      const emCombo = await this.banco.findGeneric<{ produtoId: number }>(
        `SELECT preco.produtoId ${daParte} AND preco.produtoId IN (SELECT produtoId FROM COMBODETVDA WHERE codCliTipo = ?)`,
        [empresaId, tabelaPrecoId, empresaId, cliente.codCliTipo],
      );
      if (emCombo.length) entradas.push({ ...this.um(emCombo), destino: 'venda', quantidade: 24, negocia: 'nada' });
    }
    if (this.integracao.abaBonificacoes && produtos.length) {
      // Takes a product that is also sold, so that the same id stands in the order under two
      // destinations and the two lines must not be mixed up.
      entradas.push({ produtoId: this.um(produtos).produtoId, destino: 'bonificacao', quantidade: 2, negocia: 'nada' });
    }
    if (this.integracao.segmentos.includes('superOferta')) {
      const ofertas = await this.banco.findGeneric<{ produtoId: number; tabelaPrecoId: number }>(
        'SELECT produtoId, tabelaPrecoId FROM TABELA_PRECO_PRODUTO_SO WHERE empresaId = ?',
        [partes[0].empresaId ?? 0],
      );
      if (ofertas.length)
        entradas.push({ ...this.um(ofertas), destino: 'superOferta', quantidade: 12, negocia: 'nada' });
    }
    const kits = this.integracao.kitsPorCondicao
      ? []
      : await TestBed.inject(KitKaldorUtil).kitsDasEmpresas([partes[0].empresaId ?? 0]);
    // One entry per product and destination, the first of them. The key of `Custos` holds no more
    // than these two outside kits, so a second one would overwrite the first.
    const unicas = entradas.filter(
      ({ produtoId, destino }, i) =>
        i === entradas.findIndex((outra) => outra.produtoId === produtoId && outra.destino === destino),
    );
    return { entradas: unicas, kit: kits.length ? this.um(kits) : undefined };
  }

  private async digitaDescontoFinanceiro(): Promise<boolean> {
    const janela = await this.integracao.janela?.();
    // Asks the class of the account's window whether it has such a method, without creating one.
    // An account with no window of its own has no such discount.
    return !!janela && 'digitaDescontoFinanceiro' in janela.default.prototype;
  }

  private async entra({ entradas, kit }: Receita, cabecalho: Cabecalho): Promise<void> {
    // The client and the header have to be saved before the first entry, because the price of a
    // line depends on both. The totals of the header are brought up to date once, at the end.
    this.pedidoUtil.novoPedido();
    this.pedidoUtil.cliente.set(cabecalho.cliente);
    await this.salva(cabecalho);
    for (const entrada of entradas) await this.insere(entrada);
    if (kit) {
      const doKit = await TestBed.inject(KitKaldorUtil).produtosDoKit(kit);
      const { itens } = await TestBed.inject(ItensDoKit).carrega(kit, doKit);
      const insercao = await this.insercaoDaConta.insercao();
      await insercao.inserirKit({ ...kit, itens: itensDosKits(itens, 2) });
    }
    await this.pedidoUtil.atualizarCabecalhoPedidoTemp();
  }

  /** What the same products cost in an order that they come into together, and what those not negotiated should. */
  private async deUmaVez({ entradas }: Receita, cabecalho: Cabecalho, certos: Custos): Promise<[Custos, Custos]> {
    // Only sales go in together, all at their plain terms. What was negotiated on its own can't
    // come out the same, so the second result is cut down to the entries with `nada` that were
    // approved.
    const vendidas = entradas.filter(({ destino }) => destino === 'venda');
    await this.entra({ entradas: [] }, cabecalho);
    const insercao = await this.insercaoDaConta.insercao();
    const resultados = await insercao.inserirItens(
      vendidas.map(({ produtoId: id, quantidade }) => ({ produto: { id, nome: '' }, quantidade })),
    );
    const custos = await this.custos();
    await this.pedidoUtil.excluir(this.pedidoId);
    // The results stand in the order of `vendidas`, so the index joins each entry with its answer.
    const iguais = vendidas.filter(
      ({ negocia }, i) => negocia === 'nada' && resultados[i].motivoErro === MotivoErro.APROVADO,
    );
    const chaves = new Set(iguais.map(({ produtoId }) => `venda ${produtoId} `));
    return [custos, new Map([...certos].filter(([chave]) => chaves.has(chave)))];
  }

  /** As a seller would in the window. What it refuses stays out. */
  private async insere(entrada: Entrada): Promise<void> {
    const { produtoId, destino, quantidade, negocia, tabelaPrecoId } = entrada;
    const insercao = await this.insercaoDaConta.insercao(this.insercaoDaConta.doDestino(destino));
    const { passos } = insercao;
    const produto = { id: produtoId, nome: '', tabelaPrecoId };
    const dados = await passos.carregarProduto(produto, destino, { comInformacoes: false });
    const linha = dados && passos.linhaInicial(dados);
    // Without data or a first line the product can't be sold under this header, and the entry
    // leaves no line.
    if (!linha) return;
    let item = passos.digita(passos.comeca(dados, linha), 'quantidadeInserida', quantidade);
    if (negocia === 'promocao') {
      const daEmpresa = dados.promocoes.filter(({ empresaId }) => empresaId === linha.empresaId);
      // Undefined means that nobody has asked yet: the first promotion offered is noted, or null
      // if there is none. From then on the entry looks for that same one.
      if (entrada.promocao === undefined) entrada.promocao = daEmpresa.at(0) ?? null;
      const { tipo, promocaoId } = entrada.promocao ?? {};
      // Searched anew by type and id, because the header may offer others. If the noted one isn't
      // there, the entry is dropped; if none was ever noted, it goes in without one.
      const promocao = daEmpresa.find((outra) => outra.tipo === tipo && outra.promocaoId === promocaoId);
      if (promocao) item = passos.escolhePromocao(item, promocao.tipo, promocao);
      else if (entrada.promocao) return;
    } else if (negocia === 'descontoFinanceiro') {
      item = passos.comDescontoFinanceiro(item, 7);
    } else if (negocia !== 'nada') {
      const pode = passos.regras.podeNegociar(item);
      // Set once, at the first entry, and kept. An entry that couldn't be negotiated then stays
      // plain under the later headers, even where it could be now.
      entrada.negociou ??= pode;
      // Noted for good: a price given up under one header doesn't return, and `confere` takes such
      // an entry out of the comparison.
      if (entrada.negociou && !pode) entrada.perdeu = true;
      if (entrada.negociou && pode) {
        // A discount is typed as it is. A price is 97 % of the present one, rounded to cents:
        // 12.34 gives 11.9698 and so 11.97.
        item =
          'desconto' in negocia
            ? passos.digita(item, 'descontoInserido', negocia.desconto)
            : passos.digita(item, 'precoVenda', Math.round(item.item.precoVenda! * negocia.preco * 100) / 100);
      }
    }
    if (!item.item.recusa) await insercao.insere(item);
  }

  /** `quantidade`: another one for all of them. */
  private async abreEGravaLinhas(quantidade?: number): Promise<void> {
    // Opens every line as it is stored and saves it again, which on its own must not change a
    // price. The id of the line goes along, so that the line itself is opened and not a new one
    // for the same product.
    for (const { destino, linha } of await this.linhasDoDestino.doPedido(this.pedidoId)) {
      const insercao = await this.insercaoDaConta.insercao(this.insercaoDaConta.doDestino(destino));
      const { id: itemPedidoTempId, produtoId: id, pedidoTempId, tabelaPrecoId } = linha;
      const produto = { id, nome: '', pedidoTempId, itemPedidoTempId, tabelaPrecoId };
      const dados = await insercao.passos.carregarProduto(produto, destino, { comInformacoes: false });
      const inicial = dados && insercao.passos.linhaInicial(dados);
      if (inicial) await insercao.insere(insercao.passos.comeca(dados, inicial, quantidade));
      else this.diferencas.push(`${destino} ${id}: não abre`);
    }
    await this.pedidoUtil.atualizarCabecalhoPedidoTemp();
  }

  /** As a seller does in the tab of the account: what goes is what he tapped, with what the same kit has brought. */
  private async excluiLinhas(nome: string): Promise<void> {
    const aba = await this.abaDosItens();
    // At most three deletions, fewer if the tab is empty before.
    for (let vez = 0; vez < 3 && aba.itens().length; vez++) {
      const escolhida = this.um(aba.itens());
      // What must stay. For a line of a kit everything of that kit in that company goes, for any
      // other just the line itself.
      const fica = (item: ItemDaLista) =>
        escolhida.kitId
          ? item.kitId !== escolhida.kitId || item.empresaId !== escolhida.empresaId
          : item.itemPedidoTempId !== escolhida.itemPedidoTempId;
      const preco = ({ nome, quantidadeComprada, valorLiquidoItem }: ItemDaLista) =>
        `${quantidadeComprada} de ${nome} a ${valorLiquidoItem}`;
      // Worked out before the tap, because afterwards the tab holds the new list. The comparison
      // is of the joined text, so the order of the lines counts too.
      const certos = aba.itens().filter(fica).map(preco);
      await aba.touchDeletarProdutoSelecionado(escolhida);
      const ficaram = aba.itens().map(preco);
      if (certos.join() !== ficaram.join())
        this.diferencas.push(`${nome}, exclui ${preco(escolhida)}: ficou ${ficaram.join()}, não ${certos.join()}`);
    }
  }

  private async abaDosItens(): Promise<ItensPedidoBase> {
    // Finds the class through the account's own routes, since accounts may have different tabs. It
    // is made without its template; the injection context is there for its fields.
    const [{ children = [] }] = (await this.integracao.assistente.rotas()).default;
    const { component } = children.find(({ path }) => path === 'itens')!;
    return TestBed.runInInjectionContext(() => new (component as Type<ItensPedidoBase>)());
  }

  /** Of a copy for the same client, which is deleted again. A super offer stays behind. */
  private async custosDaCopia({ cliente, mudancas, partes }: Cabecalho): Promise<Custos> {
    const { pedidoId } = this;
    const { id } = await this.pedidoUtil.clonar(pedidoId, cliente, async (copia) => ({
      mudancas,
      partes: partes.map((parte, i) => ({ ...parte, id: copia.partes[i].id })),
    }));
    await this.pedidoUtil.abrePedidoSelecionado(id);
    const custos = await this.custos();
    await this.pedidoUtil.excluir(id);
    // The original is opened again, so that the caller goes on with the same order as before.
    await this.pedidoUtil.abrePedidoSelecionado(pedidoId);
    return custos;
  }

  /** A download brings higher prices and larger discounts, and no longer has every third price. */
  private async comListaNova(passo: () => Promise<void>): Promise<void> {
    const linhas = await this.linhasDoDestino.doPedido(this.pedidoId);
    const produtoId = paramIn(linhas.map(({ linha }) => linha.produtoId));
    // Both price tables are changed for the products of this order alone, and each change answers
    // with its way back. The two functions run after the step.
    const voltam = [
      await this.trocaPrecos(TestBed.inject(TabelaPrecoProdutoRepository), produtoId),
      await this.trocaPrecos(TestBed.inject(TabelaPrecoProdutoSORepository), produtoId),
    ];
    this.banco.geracao++;
    await passo();
    for (const volta of voltam) await volta();
    this.banco.geracao++;
  }

  /** Answers how to put the former ones back. */
  private async trocaPrecos(
    precos: TabelaPrecoProdutoRepository | TabelaPrecoProdutoSORepository,
    produtoId: ReturnType<typeof paramIn>,
  ): Promise<() => Promise<void>> {
    const antes = await precos.findAllBy({ produtoId });
    const grava = async (deHoje: typeof antes) => {
      // All prices of these products go before the new set is written, so that a withdrawn one is
      // really absent.
      await precos.deleteBy({ produtoId });
      await this.banco.executeBatch(deHoje.map((preco) => precos.sqlInsert(preco, true)));
    };
    const ficam = antes.filter((preco) => !retirado(preco));
    // A price of 10.00 becomes 10.70, and a discount of 5 becomes 7. Withdrawn products are no
    // longer in `ficam`, so nothing is written for them.
    await grava(
      ficam.map((preco) => ({
        ...preco,
        precoProduto: Math.round(preco.precoProduto * 107) / 100,
        percentualDesconto: preco.percentualDesconto + 2,
      })),
    );
    // Holds the rows as they were read before the change, and writes them all back, withdrawn ones
    // included.
    return () => grava(antes);
  }

  private async vaiPara(cabecalho: Cabecalho): Promise<void> {
    const { cliente, mudancas } = cabecalho;
    const guardadas = this.pedidoUtil.pedidosTempMultiempresa();
    // The header may have been drawn for another order, so its parts get the ids of the open one,
    // by position. Without them the parts would not belong to the stored ones.
    const partes = cabecalho.partes.map((parte, i) => ({ ...parte, id: guardadas[i].id }));
    // The same client means a plain save; another one goes through the step that the app has for a
    // change of client.
    if (this.pedidoUtil.pedidoTemp()!.clienteId === cliente.id) await this.salva({ ...cabecalho, partes });
    else await this.pedidoUtil.selecionandoNovoCliente(cliente, mudancas, partes);
  }

  private salva({ cliente, mudancas, partes }: Cabecalho): Promise<void> {
    // Stands after the changes of the header, which may carry another client's id, and so wins
    // over them.
    const doCliente = { clienteId: cliente.id, clienteIdStr: String(cliente.id) };
    return this.pedidoUtil.salvarPedidoTemp({ ...mudancas, ...doCliente }, partes);
  }

  private async custos(): Promise<Custos> {
    const linhas = await this.linhasDoDestino.doPedido(this.pedidoId);
    return new Map(
      linhas.map(({ destino, linha }) => [`${destino} ${linha.produtoId} ${linha.kitId ? 'do kit' : ''}`, linha]),
    );
  }

  /**
   * A line that only one of them could hold is no difference, unless the order had it just before. A typed price that has
   * moved comes back to a cent.
   */
  private compara(passo: string, custos: Custos, certos: Custos | undefined, digitadas: Digitadas) {
    const { fora = [], voltam = [], deHoje = [], semRetirados = false } = digitadas;
    const entre = (entradas: readonly Entrada[], chave: string) =>
      entradas.some(({ destino, produtoId }) => chave === `${destino} ${produtoId} `);
    // Where the lines open the discounts, fewer of them may not.
    const semVerbas = this.flags.usaPedidoTotvsRm && [...(certos?.keys() ?? [])].some((chave) => !custos.has(chave));
    // Where the lines open the discounts and one of the expected lines is gone, the allowances of
    // the others may rightly differ, so both columns are left out.
    const seguem = semVerbas ? [...deHoje, ...VERBAS] : deHoje;
    // Goes through the expected lines. One that only the order at hand has is not reported, and
    // without expected ones nothing is compared.
    for (const [chave, certo] of certos ?? []) {
      const linha = custos.get(chave);
      // What went wrong once goes on.
      if (entre(fora, chave) || this.erradas.has(chave)) continue;
      // A kit goes whole.
      if (semRetirados && (retirado(certo) || (!linha && certo.kitId))) continue;
      // A typed price that has come back is measured by its two prices with a cent of tolerance:
      // 10.01 for 10.00 passes. For other lines the limit is half a cent, so the same cent is
      // reported.
      const [valores, margem] = entre(voltam, chave) ? [PRECOS, 0.0101] : [VALORES, 0.0051];
      const comparadas = valores.filter((coluna) => !seguem.includes(coluna));
      // Without its price a line knows the money of its commission, not the percentage.
      const folga = (coluna: string) => (coluna === 'valorComissao' && retirado(certo) ? 0.0101 : margem);
      const colunas = linha ? comparadas.filter((c) => Math.abs((linha[c] ?? 0) - (certo[c] ?? 0)) > folga(c)) : [];
      // A missing line counts only if the comparison before still had it. One that couldn't be
      // entered from the start is no difference.
      const sumiu = !linha && this.tinha.has(chave);
      if (!colunas.length && !sumiu) continue;
      // Reported once per order: the later steps skip this key, so that one fault doesn't fill the
      // list.
      this.erradas.add(chave);
      const diferentes = colunas.map((coluna) => `${coluna} ${linha![coluna]}, não ${certo[coluna]}`);
      this.diferencas.push(`${passo}: ${chave}: ${sumiu ? 'sumiu' : diferentes.join('; ')}`);
    }
    this.tinha = custos;
  }
}

/** Whether the new price list no longer has it. */
function retirado({ produtoId }: { produtoId: number }): boolean {
  // Goes by the id, so the same products are withdrawn in every run: 12 is gone, 13 stays.
  return produtoId % 3 === 0;
}

function comPreco({ negocia }: Entrada): boolean {
  // `nada` and the other words are strings, on which `in` would throw, so the type is asked first.
  return typeof negocia === 'object' && 'preco' in negocia;
}
