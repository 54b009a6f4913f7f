import { inject, Injectable } from '@angular/core';
import { linhaVazia } from '../../esquema/tabela';
import { VENDAS_MANTIDAS } from '../../esquema/vendas-aparelho';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { toque } from '../../public/lib/zumel/toque';
import { adiante } from '../../public/util/adiante';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { soma } from '../../public/util/soma';
import type { LinhaDe } from '../model/linha';
import type { GenericRepository } from '../repositories/generic.repository';
import type { ItemPedidoTempModel, VerbaRetidaModel } from '../model/pedido.model';
import { MotivoErro } from '../regras/insercao';
import { ItemPedidoTempRepository } from '../repositories/item-pedido-temp.repository';
import { ItemTrocaPedidoTempRepository } from '../repositories/item-troca-pedido-temp.repository';
import type { Destino, LinhaDoDestino } from '../repositories/linhas-do-destino';
import { PedidoUtil } from '../util/pedido.util';
import type { DadosDaNegociacao, ProdutoEmNegociacao, VendaDoPedido } from './dados-da-negociacao';
import {
  type ItemDoKit,
  type ItemEscolhido,
  type ItemResolvido,
  NegociaSemJanela,
  type ResultadoDaInsercao,
} from './negocia-sem-janela';
import { OfertasDoPedido } from './ofertas-do-pedido';
import { PassosDaNegociacao, type Negociacao } from './passos-da-negociacao';
import type { ItemAGravar } from './regras-da-negociacao';

interface DoKit {
  id: number;
  empresaId: number;
  /** For integrations: its products are exchanged, not sold. */
  isTroca?: boolean;
}

export interface KitEscolhido extends DoKit {
  itens: readonly ItemDoKit[];
  /** What all of its lines carry besides. */
  colunas?: Partial<LinhaDe<'item_troca_pedido_temp'>>;
}

/** A kit as the order would store it. */
export interface KitNegociado {
  linhas: readonly Negociacao[];
  recusados: readonly ResultadoDaInsercao[];
  /** With ST. Undefined: one of its products has no price. */
  total: number | undefined;
}

/** What a line earns or costs of the seller's budget. */
type VerbaDaLinha = Pick<VerbaRetidaModel, 'empresaId' | 'valorVerba'>;

/** How many products go into the order at once, while the next ones are read. */
const LOTE = 24;

/** An item with its rows. */
interface ItemLido {
  item: ItemEscolhido;
  leitura: Promise<DadosDaNegociacao | undefined>;
}

/** Puts into the order what was negotiated in a window, or what an import, a kit or a list asks for without one. */
@Injectable()
export class InsercaoDeItens {
  readonly passos = inject(PassosDaNegociacao);
  readonly ofertas = inject(OfertasDoPedido);
  private readonly negociaSemJanela = inject(NegociaSemJanela);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly itemRepository = inject(ItemPedidoTempRepository);
  private readonly trocaRepository = inject(ItemTrocaPedidoTempRepository);

  /**
   * Each changes what the order has left for the next. `continua` gets each result; with false the insertion ends once
   * those are told that are stored by then.
   */
  async inserirItens(
    itens: readonly ItemEscolhido[],
    destino: Destino = 'venda',
    continua: (resultado: ResultadoDaInsercao) => boolean = () => true,
  ): Promise<readonly ResultadoDaInsercao[]> {
    const resultados: ResultadoDaInsercao[] = [];
    const inseridos = new Set<number>();
    // The header counts them once all are in.
    const verbas: VerbaDaLinha[] = [];
    // Where the lines open the discounts, those of a lot count for the next.
    const lidos = adiante(this.flags.usaPedidoTotvsRm ? 0 : 1, emLotes(itens), async (lote) => {
      const leituras = lote.map((item) => ({ item, leitura: this.le(item.produto, destino) }));
      // Their failures belong to the items.
      await Promise.allSettled(leituras.map(({ leitura }) => leitura));
      return leituras;
    });
    for await (const lote of lidos) {
      // The second time, a product finds the line of its first.
      const atuais = lote.map(({ item, leitura }) => ({
        item,
        leitura: inseridos.has(item.produto.id) ? this.le(item.produto, destino) : leitura,
      }));
      for (const { item } of lote) inseridos.add(item.produto.id);
      const inserido = await this.insereLote(atuais, verbas);
      verbas.push(...inserido.flatMap(({ negociacao }) => (negociacao ? verbaDaLinha(negociacao) : [])));
      const doLote = inserido.map(({ resultado }) => resultado);
      resultados.push(...doLote);
      if (doLote.map((resultado) => continua(resultado)).includes(false)) break;
    }
    await this.atualizaPedido();
    return resultados;
  }

  /** All lines of a kit or none. Answers what is refused. */
  async inserirKit({ itens, colunas, ...kit }: KitEscolhido): Promise<readonly ResultadoDaInsercao[]> {
    const negocia = await this.leKit(
      kit,
      itens.map(({ produto }) => produto),
    );
    const { linhas, recusados } = negocia(itens);
    if (recusados.length) return recusados;
    const repositorio = this.linhasDoKit(kit);
    const gravacoes = linhas.map((negociacao) => {
      const linha = { ...this.passos.linhaDoPedido(negociacao), ...colunas };
      const id = negociacao.dados.itemPedidoTemp?.id;
      return id
        ? repositorio.sqlUpdate({ ...linha, id })
        : repositorio.sqlInsert({ ...linhaVazia(VENDAS_MANTIDAS.item_pedido_temp), ...linha });
    });
    await this.pedidoUtil.mudaLinhas(() => this.banco.executeBatch(gravacoes));
    await this.atualizaPedido();
    return [];
  }

  /** Reads the products of a kit once. What the order would store of it follows whatever is typed then. */
  async leKit(
    kit: DoKit,
    produtos: readonly ProdutoEmNegociacao[],
  ): Promise<(itens: readonly ItemDoKit[]) => KitNegociado> {
    const { id: kitId, empresaId } = kit;
    const pedidoTempId = this.pedidoUtil.pedidoTemp()?.id;
    const salvas = this.linhasDoKit(kit).findAllBy({ pedidoTempId, empresaId, kitId });
    const lidos = new Map<number, DadosDaNegociacao | undefined>();
    const leituras = adiante(LOTE, produtos, async (produto) => {
      const salva = salvas.then((linhas) => linhas.find(({ produtoId }) => produtoId === produto.id));
      const opcoes = { comInformacoes: false, salva, doKit: true };
      return { produto, dados: await this.passos.carregarProduto(produto, 'venda', opcoes) };
    });
    for await (const { produto, dados } of leituras) lidos.set(produto.id, dados);
    return (itens) => {
      const linhas: Negociacao[] = [];
      const recusados: ResultadoDaInsercao[] = [];
      let verbaDosOutros = 0;
      for (const item of itens) {
        const dados = lidos.get(item.produto.id);
        const negociacao = dados && this.negociaSemJanela.doKit(item, dados, { kitId, empresaId, verbaDosOutros });
        const motivoErro = negociacao ? negociacao.item.recusa?.texto : MotivoErro.SEM_TABELA;
        if (motivoErro) recusados.push({ ...item.produto, motivoErro });
        if (!negociacao) continue;
        linhas.push(negociacao);
        verbaDosOutros += motivoErro ? 0 : negociacao.item.verbaInserida;
      }
      const total = soma(linhas, ({ item }) => item.totalMaisSt, 2);
      return { linhas, recusados, total: linhas.length === itens.length ? total : undefined };
    };
  }

  private linhasDoKit({ isTroca }: DoKit): GenericRepository<'item_pedido_temp'> {
    return isTroca ? this.trocaRepository : this.itemRepository;
  }

  /** What a new line begins with, in a window or without one, follows from these rows. */
  async le(
    produto: ProdutoEmNegociacao,
    destino: Destino,
    comInformacoes = false,
  ): Promise<DadosDaNegociacao | undefined> {
    const listado = destino === 'venda' ? await this.ofertas.comoNoCabecalho(produto) : produto;
    return this.passos.carregarProduto(listado, destino, { comInformacoes });
  }

  readonly atualizaPedido = toque('atualizar os totais do pedido!', () =>
    this.pedidoUtil.atualizarCabecalhoPedidoTemp(),
  );

  /** `colunas`: what the window has asked besides. */
  async insere(negociacao: Negociacao, colunas: LinhaDoDestino = {}): Promise<void> {
    await this.grava([this.aGravar(negociacao, colunas)]);
  }

  private aGravar(negociacao: Negociacao, colunas: LinhaDoDestino = {}): ItemAGravar {
    return { dados: negociacao.dados, colunas: { ...this.passos.linhaDoPedido(negociacao), ...colunas } };
  }

  private async grava(itens: readonly ItemAGravar[]): Promise<void> {
    if (itens.length) await this.pedidoUtil.mudaLinhas(() => this.passos.regras.gravarItens(itens));
  }

  /** Each is negotiated in an order that holds those before it; then all are stored together. */
  private async insereLote(
    lote: readonly ItemLido[],
    verbasInseridas: readonly VerbaDaLinha[],
  ): Promise<ItemResolvido[]> {
    const lida = await this.passos.vendaDoPedido();
    let venda: VendaDoPedido = {
      ...lida,
      verbas: { ...lida.verbas, retidos: [...lida.verbas.retidos, ...verbasInseridas] },
    };
    const resolvidos: ItemResolvido[] = [];
    for (const { item, leitura } of lote) {
      try {
        const lidos = await leitura;
        // Those before it may have taken a promotion that an order has only once.
        const { regras } = this.passos;
        const promocoes = regras.promocoesLivres(lidos?.promocoes ?? [], venda);
        const inseridos = resolvidos.flatMap(({ negociacao }) => negociacao ?? []);
        const tabelasPreco = regras.precosDepoisDe(lidos?.tabelasPreco ?? [], inseridos);
        const dados = lidos && { ...lidos, ...venda, promocoes, tabelasPreco };
        const resolvido = this.negociaSemJanela.negocia(item, dados);
        resolvidos.push(resolvido);
        const { negociacao } = resolvido;
        if (negociacao) venda = comItem(venda, negociacao, this.passos.linhaDoPedido(negociacao));
      } catch (erro) {
        resolvidos.push(falhou(item.produto, erro as Error));
      }
    }
    try {
      await this.grava(resolvidos.flatMap(({ negociacao }) => (negociacao ? this.aGravar(negociacao) : [])));
      return resolvidos;
    } catch {
      // One that cannot be stored keeps no other out.
      return this.gravaUmAUm(resolvidos);
    }
  }

  private async gravaUmAUm(resolvidos: readonly ItemResolvido[]): Promise<ItemResolvido[]> {
    const gravados: ItemResolvido[] = [];
    for (const resolvido of resolvidos) {
      const { negociacao, resultado } = resolvido;
      const gravado = negociacao ? this.insere(negociacao) : Promise.resolve();
      gravados.push(await gravado.then(() => resolvido).catch((erro: Error) => falhou(resultado, erro)));
    }
    return gravados;
  }
}

/** A product twice is never in one batch: the second one has to find the line of the first. */
function emLotes(itens: readonly ItemEscolhido[]): ItemEscolhido[][] {
  const lotes: ItemEscolhido[][] = [];
  for (const item of itens) {
    const lote = lotes.at(-1);
    const cabe = lote && lote.length < LOTE && !lote.some(({ produto }) => produto.id === item.produto.id);
    if (cabe) lote.push(item);
    else lotes.push([item]);
  }
  return lotes;
}

function falhou(produto: { id: number; nome: string }, erro: Error): ItemResolvido {
  console.error(produto.nome, erro);
  return { resultado: { ...produto, motivoErro: erro.message } };
}

/** What the item changes: a line that is changed has its own share in the budget already. */
function verbaDaLinha({ dados, linha, item }: Negociacao): VerbaDaLinha {
  const { valorVerbaGerado, valorVerbaConsumido } = dados.itemPedidoTemp ?? {};
  const valorVerba = item.verbaInserida - (valorVerbaGerado ?? 0) - (valorVerbaConsumido ?? 0);
  return { empresaId: linha.empresaId, valorVerba };
}

/** The order as the next item, of another product, finds it before this one is stored. */
function comItem(venda: VendaDoPedido, negociacao: Negociacao, colunas: Partial<ItemPedidoTempModel>): VendaDoPedido {
  const { dados, linha, item } = negociacao;
  const { destino, itemPedidoTemp } = dados;
  const verbas = { ...venda.verbas, retidos: [...venda.verbas.retidos, verbaDaLinha(negociacao)] };
  if (destino !== 'venda') return { ...venda, verbas };
  const id = itemPedidoTemp?.id ?? 0;
  const nova = { ...linhaVazia(VENDAS_MANTIDAS.item_pedido_temp), ...itemPedidoTemp, ...colunas, id };
  const { precoCusto, cmv } = linha;
  const outras = venda.linhasDoPedido.filter((outra) => !id || outra.id !== id);
  return { ...venda, verbas, linhasDoPedido: [...outras, { ...nova, unidades: item.unidades, precoCusto, cmv }] };
}
