import { inject, Injectable } from '@angular/core';
import { linhaVazia } from '../../../esquema/tabela';
import { VENDAS_MANTIDAS } from '../../../esquema/vendas-aparelho';
import type { TextoHtml } from '../../../public/lib/zumel/html';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { toque } from '../../../public/lib/zumel/toque';
import type { Trecho } from '../../../public/providers/banco/trecho';
import { adiante } from '../../../public/util/adiante';
import { SQLiteBrivaloProvider } from '../../../public/providers/sqlite-brivalo.provider';
import type { LinhaDe } from '../../model/linha';
import type { GenericRepository } from '../../repositories/generic.repository';
import type { ItemPedidoTempModel, VerbaRetidaModel } from '../../model/pedido.model';
import { emEmbalagens, usaEmbalagem } from '../../regras/embalagem';
import { MotivoErro } from '../../regras/insercao';
import type { Numero } from '../../regras/numero';
import { ItemPedidoTempRepository } from '../../repositories/item-pedido-temp.repository';
import { ItemTrocaPedidoTempRepository } from '../../repositories/item-troca-pedido-temp.repository';
import type { Destino, LinhaDoDestino } from '../../repositories/linhas-do-destino';
import { PedidoUtil } from '../../util/pedido.util';
import type { DadosDaNegociacao, ProdutoEmNegociacao } from './dados-da-negociacao';
import { PassosDaNegociacao, promocoesDaLinha, type Negociacao } from './passos-da-negociacao';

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

/** What a line earns or costs of the seller's budget. */
type VerbaDaLinha = Pick<VerbaRetidaModel, 'empresaId' | 'valorVerba'>;

/** How many products are read while others go into the order. */
const ADIANTE = 4;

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
   * One after the other, since each changes what the order has left for the next. `continua` gets each result and ends
   * the insertion with false.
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
    const lidos = adiante(ADIANTE, itens, async (item) => {
      const leitura = this.le(item.produto, destino);
      // Its failure belongs to the item and ends no other.
      await leitura.catch(() => undefined);
      return { item, leitura };
    });
    for await (const { item, leitura } of lidos) {
      const { produto } = item;
      // The second time, a product finds the line of its first.
      const atual = inseridos.has(produto.id) ? this.le(produto, destino) : leitura;
      inseridos.add(produto.id);
      const resultado = await this.insereSemPerguntas(item, atual, verbas).catch((erro: Error) => {
        console.error(produto.nome, erro);
        return { ...produto, motivoErro: erro.message };
      });
      resultados.push(resultado);
      if (!continua(resultado)) break;
    }
    await this.atualizaPedido();
    return resultados;
  }

  /** All lines of a kit or none. Answers what is refused. */
  async inserirKit({
    id: promocaoId,
    empresaId,
    itens,
    colunas,
    isTroca,
  }: KitEscolhido): Promise<ResultadoDaInsercao[]> {
    const repositorio: GenericRepository<'item_pedido_temp'> = isTroca ? this.trocaRepository : this.itemRepository;
    const pedidoTempId = this.pedidoUtil.pedidoTemp()?.id;
    const salvas = await repositorio.findAllBy({ pedidoTempId, empresaId, promocaoId });
    const recusados: ResultadoDaInsercao[] = [];
    const gravacoes: Trecho[] = [];
    let verbaDosOutros = 0;
    const lidos = adiante(ADIANTE, itens, async (item) => ({ item, dados: await this.le(item.produto, 'venda') }));
    for await (const { item, dados } of lidos) {
      const salva = salvas.find(({ produtoId }) => produtoId === item.produto.id);
      const negociacao = dados && this.negociaDoKit(item, dados, empresaId, salva, verbaDosOutros);
      const motivoErro = negociacao ? negociacao.item.recusa?.texto : MotivoErro.SEM_TABELA;
      if (!negociacao || motivoErro) {
        recusados.push({ ...item.produto, motivoErro: motivoErro ?? '' });
        continue;
      }
      verbaDosOutros += negociacao.item.verbaInserida;
      const linha = { ...this.passos.linhaDoPedido(negociacao), ...colunas, promocaoId };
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
    this.pedidoUtil.atualizarCabecalhoPedidoTemp(true),
  );

  /** `colunas`: what the window has asked besides. */
  async insere(negociacao: Negociacao, colunas: LinhaDoDestino = {}): Promise<void> {
    const { regras } = this.passos;
    const linha = { ...this.passos.linhaDoPedido(negociacao), ...colunas };
    await this.pedidoUtil.mudaLinhas(() => regras.gravarItem(linha, negociacao.dados));
  }

  private le(produto: ProdutoEmNegociacao, destino: Destino): Promise<DadosDaNegociacao | undefined> {
    return this.passos.carregarProduto(produto, destino, { comInformacoes: false });
  }

  /** One of several products, whose rows were read while those before it went into the order. */
  private async insereSemPerguntas(
    { produto, quantidade: pedida, menorPreco }: ItemEscolhido,
    leitura: Promise<DadosDaNegociacao | undefined>,
    verbasInseridas: VerbaDaLinha[],
  ): Promise<ResultadoDaInsercao> {
    const [lidos, venda] = await Promise.all([leitura, this.passos.vendaDoPedido()]);
    const verbas = { ...venda.verbas, retidos: [...venda.verbas.retidos, ...verbasInseridas] };
    const dados = lidos && { ...lidos, ...venda, verbas };
    const linha = dados && this.passos.linhaInicial(dados);
    if (!linha) return { ...produto, motivoErro: MotivoErro.SEM_TABELA };
    const emPacotes = usaEmbalagem(dados.produto, this.flags.validaEmbalagemPorGrupoProduto);
    const cabe = (quantidade: number) =>
      emPacotes ? emEmbalagens(quantidade, dados.produto.embalagemCompra) : quantidade;
    const inicio = this.passos.comeca(dados, linha);
    const { estoqueDisponivel = Infinity, quantidadeNasOutrasLinhas } = inicio.contexto;
    const livre = Math.floor(estoqueDisponivel - quantidadeNasOutrasLinhas);
    const quantidade = cabe(pedida);
    const corta = quantidade > livre && livre >= 1;
    const quantidadeComprada = corta ? cabe(livre) : quantidade;
    const semPromocao = this.passos.digita(inicio, 'quantidadeInserida', quantidadeComprada);
    const negociacao = menorPreco ? this.comMenorPreco(semPromocao) : semPromocao;
    const resultado = { ...dados.produto, quantidadeComprada };
    if (negociacao.item.recusa) return { ...resultado, motivoErro: negociacao.item.recusa.texto };
    await this.insere(negociacao);
    const { valorVerbaGerado = 0, valorVerbaConsumido = 0 } = dados.itemPedidoTemp ?? {};
    verbasInseridas.push({
      empresaId: linha.empresaId,
      valorVerba: negociacao.item.verbaInserida - (valorVerbaGerado ?? 0) - (valorVerbaConsumido ?? 0),
    });
    if (corta) return { ...resultado, motivoErro: MotivoErro.QUANTIDADE };
    return { ...resultado, motivoErro: emPacotes ? MotivoErro.EMBALAGEM : MotivoErro.APROVADO };
  }

  private negociaDoKit(
    { quantidade, precoVenda, descontoInserido, precoDoKit, descontoDoKit }: ItemDoKit,
    lidos: DadosDaNegociacao,
    empresaId: number,
    itemPedidoTemp: ItemPedidoTempModel | undefined,
    verbaDosOutros: number,
  ): Negociacao | undefined {
    const tabelasPreco = lidos.tabelasPreco.filter((tabela) => tabela.empresaId === empresaId);
    const dados = { ...lidos, tabelasPreco, itemPedidoTemp: itemPedidoTemp ?? null };
    const linha = this.passos.linhaInicial(dados);
    if (!linha) return undefined;
    const inicio = this.passos.comeca(dados, linha);
    const descontoMaximo = descontoDoKit ?? inicio.item.descontoMaximo;
    const contexto = {
      ...inicio.contexto,
      usaPrecoPromocaoKit: true,
      // As the kit's window shows its prices.
      casasDecimais: 2,
      casasDoDesconto: undefined,
      precoPromocao: precoDoKit,
      descontoMaximoInicial: descontoMaximo,
      faixasDePrecoFixo: [],
      faixasDeDesconto: [],
      verbaDisponivel: inicio.contexto.verbaDisponivel + Math.min(verbaDosOutros, 0),
    };
    const digitados = {
      quantidadeInserida: quantidade,
      descontoVerbaInserido: null,
      descontoInserido,
      precoVenda,
      descontoMaximo,
    };
    return this.passos.recalcula({ ...inicio, contexto }, digitados, 'preco');
  }

  /** Under the promotion that gives the lowest price, of those that allow the item. */
  private comMenorPreco(semPromocao: Negociacao): Negociacao {
    const comPromocao = promocoesDaLinha(semPromocao).map((promocao) =>
      this.passos.escolhePromocao(semPromocao, promocao.tipo, promocao),
    );
    const [menor] = [semPromocao, ...comPromocao]
      .filter(({ item }) => !item.recusa)
      .sort((a, b) => (a.item.precoVenda ?? 0) - (b.item.precoVenda ?? 0));
    return menor ?? semPromocao;
  }
}
