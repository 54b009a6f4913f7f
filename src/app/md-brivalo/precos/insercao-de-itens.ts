import { inject, Injectable } from '@angular/core';
import { linhaVazia } from '../../esquema/tabela';
import { VENDAS_MANTIDAS } from '../../esquema/vendas-aparelho';
import type { TextoHtml } from '../../public/lib/zumel/html';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { toque } from '../../public/lib/zumel/toque';
import type { Trecho } from '../../public/providers/banco/trecho';
import { adiante } from '../../public/util/adiante';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import type { LinhaDe } from '../model/linha';
import type { GenericRepository } from '../repositories/generic.repository';
import type { ItemPedidoTempModel, VerbaRetidaModel } from '../model/pedido.model';
import { emEmbalagens, usaEmbalagem } from '../regras/embalagem';
import { MotivoErro } from '../regras/insercao';
import type { Numero } from '../regras/numero';
import { ItemPedidoTempRepository } from '../repositories/item-pedido-temp.repository';
import { ItemTrocaPedidoTempRepository } from '../repositories/item-troca-pedido-temp.repository';
import type { Destino, LinhaDoDestino } from '../repositories/linhas-do-destino';
import { PedidoUtil } from '../util/pedido.util';
import type {
  DadosDaNegociacao,
  PrecoOferecido,
  ProdutoEmNegociacao,
  PromocaoOferecida,
  VendaDoPedido,
} from './dados-da-negociacao';
import { PassosDaNegociacao, promocoesDaLinha, promocoesOfertadas, type Negociacao } from './passos-da-negociacao';
import type { ItemAGravar } from './regras-da-negociacao';

export interface ItemEscolhido {
  produto: ProdutoEmNegociacao;
  quantidade: number;
  /** Takes the promotion that gives the lowest price, if one does. */
  menorPreco?: boolean;
}

/** A product as a kit sells it. */
export interface ItemDoKit extends Omit<ItemEscolhido, 'menorPreco'> {
  precoVenda: number;
  descontoInserido: number;
  /** Price and largest discount that the kit sets; missing ones are those of the price table. */
  precoDoKit?: Numero;
  descontoDoKit?: Numero;
}

export interface KitEscolhido {
  id: number;
  empresaId: number;
  itens: readonly ItemDoKit[];
  /** What all of its lines carry besides. */
  colunas: Partial<LinhaDe<'item_troca_pedido_temp'>>;
  /** Its products are exchanged, not sold. */
  isTroca: boolean;
}

/** What became of one of several products. */
export interface ResultadoDaInsercao {
  id: number;
  nome: string;
  embalagemCompra?: number;
  quantidadeComprada?: number;
  motivoErro: string | TextoHtml;
}

/** Where a kit's product goes. */
interface LinhaDoKit {
  kitId: number;
  empresaId: number;
  /** Undefined: it is new in the order. */
  salva: ItemPedidoTempModel | undefined;
  /** Of the kit's products before it. */
  verbaDosOutros: number;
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

interface ItemResolvido {
  resultado: ResultadoDaInsercao;
  /** Undefined: refused. */
  negociacao?: Negociacao;
}

/** An item at a price of one company. */
interface ItemDaEmpresa extends ItemResolvido {
  /** The company has all that is asked for. */
  inteiro: boolean;
}

/** Puts into the order what was negotiated in a window, or what an import, a kit or a list asks for without one. */
@Injectable()
export class InsercaoDeItens {
  readonly passos = inject(PassosDaNegociacao);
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
  async inserirKit({ id: kitId, empresaId, itens, colunas, isTroca }: KitEscolhido): Promise<ResultadoDaInsercao[]> {
    const repositorio: GenericRepository<'item_pedido_temp'> = isTroca ? this.trocaRepository : this.itemRepository;
    const pedidoTempId = this.pedidoUtil.pedidoTemp()?.id;
    const salvas = await repositorio.findAllBy({ pedidoTempId, empresaId, kitId });
    const recusados: ResultadoDaInsercao[] = [];
    const gravacoes: Trecho[] = [];
    let verbaDosOutros = 0;
    const lidos = adiante(LOTE, itens, async (item) => ({ item, dados: await this.le(item.produto, 'venda') }));
    for await (const { item, dados } of lidos) {
      const salva = salvas.find(({ produtoId }) => produtoId === item.produto.id);
      const negociacao = dados && this.negociaDoKit(item, dados, { kitId, empresaId, salva, verbaDosOutros });
      const motivoErro = negociacao ? negociacao.item.recusa?.texto : MotivoErro.SEM_TABELA;
      if (!negociacao || motivoErro) {
        recusados.push({ ...item.produto, motivoErro: motivoErro ?? '' });
        continue;
      }
      verbaDosOutros += negociacao.item.verbaInserida;
      const linha = { ...this.passos.linhaDoPedido(negociacao), ...colunas };
      gravacoes.push(
        salva
          ? repositorio.sqlUpdate({ ...linha, id: salva.id })
          : repositorio.sqlInsert({ ...linhaVazia(VENDAS_MANTIDAS.item_pedido_temp), ...linha }),
      );
    }
    if (recusados.length) return recusados;
    await this.pedidoUtil.mudaLinhas(() => this.banco.executeBatch(gravacoes));
    await this.atualizaPedido();
    return [];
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

  private le(produto: ProdutoEmNegociacao, destino: Destino): Promise<DadosDaNegociacao | undefined> {
    return this.passos.carregarProduto(produto, destino, { comInformacoes: false });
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
        const dados = await leitura;
        const resolvido = this.negociaSemPerguntas(item, dados && { ...dados, ...venda });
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

  /** What the first company of the order cannot deliver whole goes to the next one that can. */
  private negociaSemPerguntas(item: ItemEscolhido, dados: DadosDaNegociacao | undefined): ItemResolvido {
    const linha = dados && this.passos.linhaInicial(dados);
    if (!linha) return { resultado: { ...item.produto, motivoErro: MotivoErro.SEM_TABELA } };
    const primeira = this.negociaNaEmpresa(item, dados, linha);
    if (primeira.inteiro) return primeira;
    for (const { empresaId } of dados.partes) {
      const tabelasPreco = dados.tabelasPreco.filter((tabela) => tabela.empresaId === empresaId);
      const outra = empresaId === linha.empresaId ? undefined : this.passos.linhaInicial({ ...dados, tabelasPreco });
      const resolvido = outra && this.negociaNaEmpresa(item, dados, outra);
      if (resolvido?.inteiro && resolvido.negociacao) return resolvido;
    }
    return primeira;
  }

  private negociaNaEmpresa(
    { quantidade: pedida, menorPreco }: ItemEscolhido,
    dados: DadosDaNegociacao,
    linha: PrecoOferecido,
  ): ItemDaEmpresa {
    const emPacotes = usaEmbalagem(dados.produto, this.flags.validaEmbalagemPorGrupoProduto);
    const quantidade = emPacotes ? emEmbalagens(pedida, dados.produto.embalagemCompra) : pedida;
    const inteira = this.passos.digita(this.passos.comeca(dados, linha), 'quantidadeInserida', quantidade);
    const inteiro = quantidade <= this.passos.estoqueLivre(inteira);
    const semPromocao = this.passos.cortaAoEstoque(inteira);
    const corta = semPromocao !== inteira;
    const negociacao = menorPreco
      ? this.comMenorPreco(semPromocao, promocoesDaLinha(semPromocao), [semPromocao])
      : this.comMenorPreco(semPromocao, promocoesOfertadas(semPromocao));
    const resultado = { ...dados.produto, quantidadeComprada: semPromocao.item.quantidadeInserida ?? 0 };
    if (negociacao.item.recusa) {
      return { inteiro, resultado: { ...resultado, motivoErro: negociacao.item.recusa.texto } };
    }
    const aceito = emPacotes ? MotivoErro.EMBALAGEM : MotivoErro.APROVADO;
    return { inteiro, negociacao, resultado: { ...resultado, motivoErro: corta ? MotivoErro.QUANTIDADE : aceito } };
  }

  private negociaDoKit(
    { quantidade, precoVenda, descontoInserido, precoDoKit, descontoDoKit }: ItemDoKit,
    lidos: DadosDaNegociacao,
    { kitId, empresaId, salva, verbaDosOutros }: LinhaDoKit,
  ): Negociacao | undefined {
    const tabelasPreco = lidos.tabelasPreco.filter((tabela) => tabela.empresaId === empresaId);
    const doPedido = { ...lidos, tabelasPreco, itemPedidoTemp: salva ?? null };
    const linha = this.passos.linhaInicial(doPedido);
    if (!linha) return undefined;
    const itemPedidoTemp = salva ?? {
      ...linhaVazia(VENDAS_MANTIDAS.item_pedido_temp),
      kitId,
      empresaId,
      promocaoId: kitId,
      tabelaPrecoId: linha.tabelaPrecoId,
      valor: precoDoKit || linha.precoBase,
      descontoPermitido: descontoDoKit ?? this.passos.regras.tetoDoDesconto(linha, quantidade) ?? 0,
    };
    const inicio = this.passos.comoFoiSalva({ ...doPedido, itemPedidoTemp }, linha)!;
    const verbaDisponivel = inicio.contexto.verbaDisponivel + Math.min(verbaDosOutros, 0);
    const digitados = [
      { campo: 'descontoInserido', valor: descontoInserido },
      { campo: 'precoVenda', valor: precoVenda },
    ] as const;
    const contexto = { ...inicio.contexto, verbaDisponivel };
    return this.passos.recalcula({ ...inicio, contexto }, { quantidadeInserida: quantidade, digitados });
  }

  /** Under the promotion that gives the lowest price, of those that allow the item. */
  private comMenorPreco(
    semPromocao: Negociacao,
    promocoes: readonly PromocaoOferecida[],
    outras: readonly Negociacao[] = [],
  ): Negociacao {
    const comPromocao = promocoes.map((promocao) => this.passos.escolhePromocao(semPromocao, promocao.tipo, promocao));
    const [menor] = [...outras, ...comPromocao]
      .filter(({ item }) => !item.recusa)
      .sort((a, b) => (a.item.precoVenda ?? 0) - (b.item.precoVenda ?? 0));
    return menor ?? semPromocao;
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
