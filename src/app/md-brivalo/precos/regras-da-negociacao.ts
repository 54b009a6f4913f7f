import { inject, Injectable } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { INTEGRACAO, type TipoDePromocao } from '../contrato/integracao';
import type { ItemPedidoTempModel, PedidoTempModel } from '../model/pedido.model';
import type { PromocaoDoProduto } from '../model/promocao-do-produto';
import type { EstoqueLoteModel, ProdutoModel } from '../model/produto.model';
import { CHECAGENS_DO_ITEM, type ItemAInserir } from '../regras/checagens-do-item';
import type { Checagens } from '../regras/checagens';
import { comissaoDoFabricante, comissaoDoProduto } from '../regras/comissao';
import {
  descontoInicial,
  descontoMaximoDaLinha,
  grupoBarrado,
  type InicioDoDesconto,
  usaDescontoNegociado,
  usaDescontosDaPcSistemas,
} from '../regras/desconto';
import { descontoDaFaixa, faixasDaLinha, faixasDePrecoFixo, usaFaixasDaLinha } from '../regras/faixas';
import type { FaixaDeDesconto, FaixaDePrecoFixo } from '../regras/faixas';
import { calculaStVorlan, valorDoRessarcimento, type CalculaImpostos } from '../regras/impostos';
import type { Numero } from '../regras/numero';
import { precoDaLinha } from '../regras/preco-com-desconto';
import { camposDaPromocao, camposDaPromocaoCmv, camposSemPromocao } from '../regras/promocao';
import { camposSemPromocaoCmv, type CamposDaEscolha, type ItemSalvo } from '../regras/promocao';
import { unidadesDaLinha } from '../regras/unidades';
import { calculaDescontoEVerba, type CalculaVerba } from '../regras/verba';
import { ItemPedidoTempRepository } from '../repositories/item-pedido-temp.repository';
import type { UmOuTodos } from '../repositories/promocao.repository';
import type { PrecoDeNovaLinha, PrecoDoProduto } from '../repositories/repositorio-preco';
import { TabelaPrecoProdutoRepository } from '../repositories/tabela-preco-produto.repository';
import { LinhasDoDestino, type Destino, type LinhaDoDestino } from '../repositories/linhas-do-destino';
import type {
  DadosDaNegociacao,
  LinhaDePreco,
  PrecoNoPrazo,
  PrecoOferecido,
  PromocaoOferecida,
} from './dados-da-negociacao';
import type { ProdutoEmNegociacao, ProdutoNaVenda, VendaDasOfertas, VendaDoPedido } from './dados-da-negociacao';
import { LePromocoes, type PromocaoLida } from './le-promocoes';
import type { EscolhaDoPreco } from './monta-contexto';
import type { Negociacao } from './passos-da-negociacao';
import { SbtVorlanUtil } from './sbt-vorlan.util';

/** A line as it was negotiated, and from what. */
export interface ItemAGravar {
  colunas: LinhaDoDestino;
  dados: DadosDaNegociacao;
}

export type CondicoesDaPromocao = Pick<PromocaoDoProduto, 'precoProduto' | 'percentualDesconto'>;

export interface EscolhaDePromocao {
  tipo: TipoDePromocao;
  /** Undefined: none of its kind. */
  promocao?: PromocaoOferecida;
  linha: PrecoNoPrazo;
  salvo: ItemSalvo;
  destino: Destino;
}

/** What the discounts of a price depend on. */
export type PrecoComFaixas = Omit<PrecoDeNovaLinha, 'nomeEmpresa' | 'negociaDesconto' | 'estoque'> &
  Pick<LinhaDePreco, 'precoBase' | 'descontosPorQuantidade'>;

/**
 * What an ERP may decide in its own way, with what holds for all the others. Rows are read by the methods that return a
 * promise, once for a product; the rest runs with every key and only calculates. Nothing is kept between two calls.
 */
@Injectable()
export class RegrasDaNegociacao {
  readonly integracao = inject(INTEGRACAO);
  protected readonly flags = inject(ValidaFlagsUtil);
  protected readonly sbtVorlanUtil = inject(SbtVorlanUtil);
  protected readonly lePromocoes = inject(LePromocoes);
  private readonly precoRepository = inject(TabelaPrecoProdutoRepository);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly linhasDoDestino = inject(LinhasDoDestino);

  // Read once

  /** The prices under which the order can take the product, or several, part by part. */
  async precosDoProduto(
    produtoId: number | readonly number[],
    { pedido, partes }: VendaDasOfertas,
  ): Promise<PrecoDoProduto[]> {
    const clienteId = clienteDosPrecos(pedido);
    const daParte = partes.map((parte) => this.precoRepository.findAllParaNegociacao(produtoId, clienteId, parte));
    return (await Promise.all(daParte)).flat();
  }

  /** Of many products, those that a new line can begin with. */
  async precosDeNovasLinhas(
    produtosIds: readonly number[],
    { pedido, partes }: VendaDasOfertas,
  ): Promise<PrecoDeNovaLinha[]> {
    const clienteId = clienteDosPrecos(pedido);
    const daParte = partes.map((parte) => this.precoRepository.findAllParaNovasLinhas(produtosIds, clienteId, parte));
    return (await Promise.all(daParte)).flat();
  }

  /** With the price at which the order's line was sold, though its header names another table by now, or no table has it. */
  async comPrecoDaLinha(
    precos: readonly PrecoDoProduto[],
    salvo: ItemPedidoTempModel | null,
    { pedido, partes }: VendaDoPedido,
  ): Promise<readonly PrecoDoProduto[]> {
    const daLinha = (preco: PrecoDoProduto) =>
      preco.tabelaPrecoId === salvo?.tabelaPrecoId && preco.empresaId === salvo.empresaId;
    const parte = partes.find(({ empresaId }) => empresaId === salvo?.empresaId);
    if (!salvo || !parte || precos.some(daLinha)) return precos;
    const { produtoId, tabelaPrecoId } = salvo;
    const daTabela = { ...parte, tabelaPrecoId };
    const outros = await this.precoRepository.findAllParaNegociacao(produtoId, pedido.clienteId, daTabela);
    const guardados = outros.filter(daLinha);
    return [...precos, ...(guardados.length ? guardados : await this.precoRepository.findRetirado(salvo))];
  }

  /** The line that the item already has in the order. A listed product is sold beside the kits that hold it. */
  async itemSalvo(
    listado: Pick<ProdutoEmNegociacao, 'id' | 'pedidoTempId' | 'itemPedidoTempId'>,
    pedidoTempId: number,
    destino: Destino,
  ): Promise<ItemPedidoTempModel | undefined> {
    const { id: produtoId, itemPedidoTempId: id } = listado;
    if (destino !== 'venda') return this.linhasDoDestino.findOne(destino, pedidoTempId, produtoId);
    const escolhida =
      id && listado.pedidoTempId
        ? await this.itemPedidoTempRepository.findOneBy({ id, pedidoTempId, produtoId })
        : undefined;
    return escolhida ?? this.itemPedidoTempRepository.findOneForaDeKit(produtoId, pedidoTempId);
  }

  /** A promotion has another price for clients of another type. */
  readonly promocaoTemPrecoDoCliente: boolean = false;

  /**
   * The promotions in which the order can take the product, or those of all products. What list, picker and line give
   * under one follows from its price and its discount here, or from the discount of each of its steps (`faixas`).
   */
  promocoes(produtoId: UmOuTodos, venda: VendaDasOfertas): Promise<PromocaoLida[]> {
    return this.lePromocoes.le(produtoId, venda, this.integracao.promocoes);
  }

  /** Of these, what an order with these lines can still have. */
  promocoesLivres<P extends PromocaoLida>(
    promocoes: readonly P[],
    _venda: Pick<VendaDasOfertas, 'linhasDoPedido'>,
  ): readonly P[] {
    return promocoes;
  }

  /** The same prices once other products have come into the order, before they are stored. */
  precosDepoisDe(precos: readonly PrecoOferecido[], _inseridos: readonly Negociacao[]): readonly PrecoOferecido[] {
    return precos;
  }

  /** The promotion that new lines begin under where they have it, since the header names it; 0: none. */
  promocaoDoPedido(_pedido: PedidoTempModel): number {
    return 0;
  }

  /** Whether the distributor has granted the price of the line to the client, and to nobody else. */
  async precoConcedido(_linha: ItemPedidoTempModel, _clienteId: number): Promise<boolean> {
    return false;
  }

  /**
   * What this ERP alone gives or takes in the order: of the prices of one product, or of many at once. Another `precoBase`
   * would hold in the window alone: lists and stored lines ask `PrecosNoPrazo` for theirs.
   */
  async condicoesDosPrecos<P extends PrecoNoPrazo>(
    precos: readonly P[],
    _venda: VendaDasOfertas,
    _destino: Destino,
  ): Promise<readonly P[]> {
    return precos;
  }

  /** What else a price has in this ERP alone, in the window. The product list reads its prices in `precos/precos-da-lista.ts`. */
  async colunasDoPreco(_linha: LinhaDePreco, _venda: ProdutoNaVenda): Promise<Partial<LinhaDePreco>> {
    return {};
  }

  /** Reads what the taxes of a price need, once, and answers them for any sale at it. */
  async impostos(
    linha: LinhaDePreco,
    { produto, pedido, temVendaRessarcimento }: ProdutoNaVenda,
  ): Promise<CalculaImpostos> {
    if (this.integracao.faixasRentabilidade === 'versao7' && linha.rentabilidade.faixasRentabilidade7.length) {
      const tributacao = await this.sbtVorlanUtil.tributacao(pedido.clienteId, produto.id, linha.empresaId);
      const { ipi } = produto;
      return ({ precoBase, descontoInserido: desconto }) => {
        return { st: calculaStVorlan({ precoBase, desconto, ipi }, tributacao, this.flags.casasDecimais) };
      };
    }
    return ({ precoVenda }) => ({
      st: valorDoRessarcimento(precoVenda, produto.percRessarcimento, temVendaRessarcimento),
    });
  }

  /** What is asked of an item before it is stored. */
  readonly checagens: Checagens<ItemAInserir> = CHECAGENS_DO_ITEM;

  // Limits and starting values of a price

  /** To which the money of a discount is rounded. */
  casasDoDesconto(_emPromocao?: boolean): number {
    return 4;
  }

  /** The net price in the lists of prices and promotions. */
  getPrecoVenda(linha: { precoProduto: number; percentualDesconto: number }): number {
    return precoDaLinha(linha);
  }

  /** The same of a promotion. */
  getPrecoVendaDaPromocao(promocao: CondicoesDaPromocao): number {
    return this.getPrecoVenda(promocao);
  }

  /** The ST in the list of prices. */
  stNaLista({ precoBase, percentualDesconto, impostos, precoLiquido }: Omit<PrecoOferecido, 'stUnitario'>): number {
    const daTabela = { descontoInserido: percentualDesconto, descontoMaximo: percentualDesconto };
    return impostos({ precoBase, precoVenda: precoLiquido, ...daTabela }).st;
  }

  /**
   * As soon as there is one, the ceiling below the first is `percentualDesconto`, not the row's largest discount. Further
   * ones come in through `comDescontosPorQuantidade`, which keeps it.
   */
  faixasDeDesconto(linha: PrecoComFaixas): FaixaDeDesconto[] {
    if (!usaFaixasDaLinha(linha, this.flags.usaFaixa)) return [];
    return faixasDaLinha(linha);
  }

  /** They replace the price of the row, and of a promotion too. */
  faixasDePrecoFixo(linha: PrecoNoPrazo, _promocoes: readonly PromocaoOferecida[]): FaixaDePrecoFixo[] {
    return faixasDePrecoFixo(linha);
  }

  /**
   * Of the price alone: a promotion has its own. That of a withdrawn price (`retirado`) is what its line was allowed, with
   * all that this ERP gives: nothing may be added to it again.
   */
  tetoDoDesconto(linha: PrecoComFaixas, quantidade: Numero): Numero {
    const faixas = this.faixasDeDesconto(linha);
    if (faixas.length) return descontoDaFaixa(faixas, quantidade, linha.percentualDesconto);
    return descontoMaximoDaLinha(linha, this.usaDescontosDaPcSistemas);
  }

  /** Whether largest and starting discount are those of PcSistemas. */
  get usaDescontosDaPcSistemas(): boolean {
    return usaDescontosDaPcSistemas(this.integracao, this.flags);
  }

  /** Whether a bonus item keeps its full price. */
  bonusNoPrecoCheio(): boolean {
    return false;
  }

  descontoInicial(inicio: InicioDoDesconto, _linha: PrecoNoPrazo): Numero {
    return descontoInicial(inicio, this.usaDescontosDaPcSistemas);
  }

  /** Whether discount and price may be typed. */
  usaDescontoNegociado(linha: PrecoNoPrazo): boolean {
    return usaDescontoNegociado(linha, this.flags);
  }

  /** The client's group may not negotiate, whatever the price says. */
  grupoBarrado({
    gruposSemRentabi,
    grupoClienteId,
  }: Pick<VendaDoPedido, 'gruposSemRentabi' | 'grupoClienteId'>): boolean {
    return grupoBarrado(gruposSemRentabi, grupoClienteId, this.integracao);
  }

  /** What the order lacks to have discounts. Until then none can be typed, and a lower price costs the budget. */
  semDescontos(_negociacao: Negociacao): string | undefined {
    return undefined;
  }

  /** Whether discount and price may be typed under what was chosen. */
  podeNegociar({ dados, campos }: Pick<EscolhaDoPreco, 'dados' | 'campos'>): boolean {
    return campos.descontoEPrecoHabilitados && !this.grupoBarrado(dados);
  }

  /** Percent. `daEscolha` is that of the price or of the promotion. */
  comissao(daEscolha: Numero, { empresaId }: LinhaDePreco, dados: DadosDaNegociacao): number {
    const { comissoesDoFabricante, verbas } = dados;
    const doVendedor = verbas.doVendedor.find((verba) => verba.empresaId === empresaId) ?? verbas.doVendedor[0];
    const comissao = comissaoDoProduto(daEscolha, doVendedor);
    return (daEscolha ?? 0) > 0 ? comissao : comissaoDoFabricante(comissoesDoFabricante, comissao);
  }

  /**
   * What an item earns or costs of the seller's budget, which grows only with the units in stock. A bonus costs its whole
   * value, whatever this says.
   */
  verba(linha: LinhaDePreco, dados: DadosDaNegociacao, _emPromocao?: boolean): CalculaVerba {
    const estoque = this.estoqueDaVerba(linha, dados);
    return (venda, casasDecimais) =>
      calculaDescontoEVerba(venda, { precoVendaParaVerba: venda.precoBase, estoque, casasDecimais }).verbaProduto;
  }

  /** What the choice of a promotion, or of none, changes besides price and discounts, which are those of `promocoes`. */
  camposDaPromocao({ tipo, promocao, linha, salvo }: EscolhaDePromocao): CamposDaEscolha {
    if (promocao) return tipo === 'cmv' ? camposDaPromocaoCmv(promocao) : camposDaPromocao(promocao, salvo);
    return tipo === 'cmv' ? camposSemPromocaoCmv(linha, linha) : camposSemPromocao(linha);
  }

  // Stock

  /** The batches that a price sells, those of its own company first. */
  estoqueLote({ numeroLote, empresaId }: LinhaDePreco, { lotes }: DadosDaNegociacao): readonly EstoqueLoteModel[] {
    const doPreco = numeroLote === undefined ? lotes : lotes.filter(({ lote }) => lote === numeroLote);
    const daEmpresa = doPreco.filter((lote) => lote.empresaId === empresaId);
    if (this.flags.usaEstoqueDistintoMultiempresa) return daEmpresa;
    return [...daEmpresa, ...doPreco.filter((lote) => lote.empresaId !== empresaId)];
  }

  /** The units on which the seller can earn budget. */
  protected estoqueDaVerba(linha: LinhaDePreco, dados: DadosDaNegociacao): Numero {
    if (this.flags.somaEstoqueLoteTotal) return linha.estoque;
    return this.estoqueLote(linha, dados).find(({ empresaId }) => empresaId === linha.empresaId)?.quantidade;
  }

  /** That one of what the seller types takes: where he types boxes, a whole one. */
  unidadesNoEstoque({ fatorConversao = 1 }: Partial<Pick<ProdutoModel, 'fatorConversao'>>): number {
    return unidadesDaLinha({ fatorConversao, quantidadeComprada: 1 }, this.flags);
  }

  /** In what the seller types. */
  estoqueDisponivel({ estoque }: LinhaDePreco, { produto }: DadosDaNegociacao): number {
    return Math.floor((estoque ?? 0) / this.unidadesNoEstoque(produto));
  }

  // Saving

  /** Columns of the line that this ERP fills in its own way. */
  colunasProprias(_negociacao: Negociacao): Partial<ItemPedidoTempModel> {
    return {};
  }

  /** Stores lines of one destination, all or none. An existing one keeps the columns that are not given. */
  async gravarItens(itens: readonly ItemAGravar[]): Promise<void> {
    const [{ pedido, destino }] = itens.map(({ dados }) => dados);
    const linhas = itens.map(async ({ colunas, dados: { produto, itemPedidoTemp } }) => {
      // Since the product was read, a save without an answer or another window may have added its line, or deleted it.
      const lida = { id: produto.id, pedidoTempId: pedido.id, itemPedidoTempId: itemPedidoTemp?.id };
      const salva = await this.itemSalvo(lida, pedido.id, destino);
      return { ...colunas, id: salva?.id };
    });
    const saem = itens.flatMap(({ dados }) => dados.vendaBonificada ?? []);
    await this.gravaLinhas(destino, await Promise.all(linhas), pedido, saem);
  }

  protected gravaLinhas(...gravacao: Parameters<LinhasDoDestino['grava']>): Promise<void> {
    return this.linhasDoDestino.grava(...gravacao);
  }
}

/** Whoever has no client sees the prices that are open to everyone. */
function clienteDosPrecos({ clienteId }: VendaDasOfertas['pedido']): number {
  return clienteId === 'todos' ? 0 : clienteId;
}
