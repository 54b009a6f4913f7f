/*
 * Reads the rows of a product and moves a negotiation on from there, step by step. After
 * carregarProduto, linhaInicial picks a price and comeca builds the first negotiation on it;
 * digita and escolhePromocao take one and return another, leaving the old untouched. Choosing a
 * price or a promotion builds limits and context afresh, while typing keeps them and recalculates
 * only the item. In the end linhaDoPedido gives the columns to save. The service keeps no
 * negotiation itself, so callers must hold on to the latest.
 */
import { inject, Injectable } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import type { TipoDePromocao } from '../../integracoes/integracao';
import { EnumStatusPedido, type ItemPedidoTempModel } from '../../model/pedido.model';
import { comissaoDoPedido } from '../../regras/comissao';
import { soma, type Numero } from '../../regras/numero';
import type { ItemNegociado, Origem } from '../../regras/preco';
import type { CamposDaEscolha } from '../../regras/promocao';
import { recalcula, type ContextoDoItem, type ItemCalculado } from '../../regras/recalcula';
import { ComissaoFabricanteRepository } from '../../repositories/comissao-fabricante.repository';
import { EstoqueLoteRepository } from '../../repositories/estoque-lote.repository';
import { ProdutoRepository } from '../../repositories/produto.repository';
import type { PrecoDoProduto } from '../../repositories/repositorio-preco';
import type { Destino } from '../../repositories/linhas-do-destino';
import { VerbaUtil } from '../../util/verba.util';
import type { DadosDaNegociacao, PrecoOferecido, ProdutoEmNegociacao } from './dados-da-negociacao';
import type { ProdutoNaVenda, VendaDoPedido } from './dados-da-negociacao';
import type { PromocaoOferecida } from './dados-da-negociacao';
import { LeInformacoes, SEM_INFORMACOES } from './le-informacoes';
import { LePrecos } from './le-precos';
import { LeSuperOferta } from './le-super-oferta';
import { LeVenda } from './le-venda';
import { kitDaLinha, linhaDoPedido } from './linha-do-pedido';
import { RegrasDaNegociacao } from './regras-da-negociacao';

/** A negotiation as it stands. Each step makes a new one, so that its figures always belong together. */
export interface Negociacao {
  dados: DadosDaNegociacao;
  /**
   * Must be the very object from dados.tabelasPreco: comeca compares it by identity, and a copy
   * would lose the figures of a saved line.
   */
  linha: PrecoOferecido;
  /** The one chosen last stands last. */
  promocoes: readonly PromocaoOferecida[];
  campos: CamposDaEscolha;
  /**
   * The limits, bands, taxes and rules that belong to this price and these promotions. It stays
   * the same object while the seller only types.
   */
  contexto: ContextoDoItem;
  item: ItemCalculado;
}

/**
 * The origin that recalcula gets for each field that can be typed. Both discounts count as the
 * same one.
 */
const ORIGEM = {
  quantidadeInserida: 'quantidade',
  descontoInserido: 'desconto',
  descontoVerbaInserido: 'desconto',
  precoVenda: 'preco',
} as const satisfies Record<string, Origem>;

export type CampoDigitado = keyof typeof ORIGEM;

interface OpcoesDaCarga {
  comInformacoes?: boolean;
  /** Read before, for several products. */
  vendaDoPedido?: VendaDoPedido | Promise<VendaDoPedido>;
}

/** From the rows of a product to an item of the order, by the rules of an ERP. */
@Injectable()
export class PassosDaNegociacao {
  /**
   * Public because callers need the rules beside the steps; AbrePoliticaOl passes them on to its
   * window.
   */
  readonly regras = inject(RegrasDaNegociacao);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly verbaUtil = inject(VerbaUtil);
  private readonly leVenda = inject(LeVenda);
  private readonly lePrecos = inject(LePrecos);
  private readonly leInformacoes = inject(LeInformacoes);
  private readonly leSuperOferta = inject(LeSuperOferta);
  private readonly produtoRepository = inject(ProdutoRepository);
  private readonly estoqueLoteRepository = inject(EstoqueLoteRepository);
  private readonly comissaoFabricanteRepository = inject(ComissaoFabricanteRepository);

  /** What the open order means for each of its products, as it stands now. */
  vendaDoPedido(): Promise<VendaDoPedido> {
    return this.leVenda.doPedidoAberto();
  }

  /** Undefined: the product is gone from the device. Without a window nobody reads the information on it. */
  async carregarProduto(
    listado: ProdutoEmNegociacao,
    destino: Destino,
    { comInformacoes = true, vendaDoPedido = this.vendaDoPedido() }: OpcoesDaCarga = {},
  ): Promise<DadosDaNegociacao | undefined> {
    const produtoId = listado.id;
    const emSuperOferta = destino === 'superOferta';
    // Awaited before the other reads, because the order's id and conditions go into them. A super
    // offer makes a sale of its own from the same order.
    const doPedido = emSuperOferta ? await this.leSuperOferta.venda(await vendaDoPedido) : await vendaDoPedido;
    // What does not wait for the product's own row is read beside it.
    const [[produto], lotes, itemPedidoTemp = null, precos, promocoesLidas] = await Promise.all([
      this.produtoRepository.findOneWithFabricante(produtoId),
      this.estoqueLoteRepository.findAllByProdutoIdAllEstoque(produtoId),
      this.regras.itemSalvo(listado, doPedido.pedido.id, destino),
      emSuperOferta ? this.leSuperOferta.precos(listado, doPedido) : this.regras.precosDoProduto(produtoId, doPedido),
      this.regras.promocoes(produtoId, doPedido),
    ]);
    // The product was read beside the rest, so its absence shows only now. It has to be settled
    // before the next reads, which need its manufacturer.
    if (!produto) return undefined;
    const promocoes = promocoesLidas.map((lida) => ({
      ...lida,
      precoVenda: this.regras.getPrecoVendaDaPromocao(lida),
    }));
    // Without a saved line itemPedidoTemp is null, not undefined, because of the default above.
    // The test against null in camposDaEscolha counts on that.
    const venda = { ...doPedido, destino, itemPedidoTemp, produto, lotes };
    const [tabelasPreco, informacoes, comissoesDoFabricante] = await Promise.all([
      this.precosOferecidos(precos, venda),
      comInformacoes ? this.leInformacoes.le(produto, venda) : SEM_INFORMACOES,
      this.comissaoFabricanteRepository.findComissaoFabricanteproduto(produtoId, produto.fabricanteId),
    ]);
    return { ...venda, ...informacoes, promocoes, comissoesDoFabricante, tabelasPreco };
  }

  /**
   * Completes each row in a fixed order, as each step needs the one before: the ERP's own columns,
   * which may overwrite those read, then the taxes and the net price, and last the ST for the
   * list.
   */
  private async precosOferecidos(linhas: readonly PrecoDoProduto[], venda: ProdutoNaVenda): Promise<PrecoOferecido[]> {
    const { regras } = this;
    const precos = await this.lePrecos.completa(linhas, venda, regras.integracao.faixasRentabilidade);
    return Promise.all(
      precos.map(async (doPreco) => {
        const linha = { ...doPreco, ...(await regras.colunasDoPreco(doPreco, venda)) };
        const impostos = await regras.impostos(linha, venda);
        // The base price stands in for precoProduto in this call only; the line keeps its own
        // precoProduto.
        const precoLiquido = regras.getPrecoVenda({ ...linha, precoProduto: linha.precoBase });
        const comImpostos = { ...linha, impostos, precoLiquido };
        return { ...comImpostos, stUnitario: regras.stNaLista(comImpostos) };
      }),
    );
  }

  /** Starts with a price; what was saved with a line of the order comes back together with its price. */
  comeca(dados: DadosDaNegociacao, linha: PrecoOferecido, digitada?: Numero): Negociacao {
    // A table can have several rows. Only the one that linhaInicial picks brings the saved figures
    // back, so they don't turn up under another row of the same table.
    const salvo = dados.itemPedidoTemp;
    // A saved price holds for its own table only: the product may be taken from another one now.
    if (!salvo || salvo.tabelaPrecoId !== linha.tabelaPrecoId || this.linhaInicial(dados) !== linha) {
      // A quantity handed in goes before the saved one, and a 0 counts as handed in. With neither,
      // the field starts empty.
      return this.semPromocao(dados, linha, digitada ?? salvo?.quantidadeComprada ?? null);
    }
    // Saved ids are matched by kind, cmv against promocaoCmvId and the others against promocaoId.
    // A promotion that is no longer offered drops out here, but the saved price still leads the
    // calculation below.
    const promocoes = promocoesDaLinha({ dados, linha }).filter(
      ({ tipo, promocaoId }) => promocaoId === (tipo === 'cmv' ? salvo.promocaoCmvId : salvo.promocaoId),
    );
    // The saved financial discount is written last, over the one that the choice would start with.
    const campos = {
      ...this.camposDaEscolha(dados, linha, salvo.quantidadeComprada, promocoes),
      percentualDescontoFinanceiro: salvo.percentualDescontoFinanceiro,
    };
    const daLinha = {
      quantidadeInserida: salvo.quantidadeComprada,
      descontoInserido: salvo.percDescontoAplicado,
      descontoVerbaInserido: null,
      precoVenda: salvo.valorLiquidoItem,
    };
    const salva = this.calcula({ dados, linha, promocoes, campos }, daLinha, 'preco');
    // The line is first restored at its saved quantity and then takes the new one, just as if the
    // seller had typed it. That way the recalculation knows the state before the change.
    return digitada == null ? salva : this.digita(salva, 'quantidadeInserida', digitada);
  }

  /** At the table's own conditions. They may allow less than those that a line was saved with. */
  private semPromocao(dados: DadosDaNegociacao, linha: PrecoOferecido, quantidadeInserida: Numero): Negociacao {
    const campos = this.camposDaEscolha(dados, linha, quantidadeInserida);
    // Only a line being changed is capped, and a missing limit then counts as 0. A start of 15
    // under a limit of 10 becomes 10. For a new line Infinity leaves the starting discount as it
    // is.
    const maximo = dados.itemPedidoTemp ? (campos.descontoMaximo ?? 0) : Infinity;
    const descontoInserido = Math.min(campos.descontoInserido ?? 0, maximo);
    const digitados = { quantidadeInserida, descontoInserido, descontoVerbaInserido: null, precoVenda: null };
    return this.calcula({ dados, linha, promocoes: [], campos }, digitados, 'desconto');
  }

  /** The price that the window opens with: that of the line being changed, that of the order, or the largest discount. */
  linhaInicial({ tabelasPreco, itemPedidoTemp, partes }: DadosDaNegociacao): PrecoOferecido | undefined {
    // Table and company must both match. A null target finds nothing, since no row has an
    // undefined table.
    const daTabela = (alvo: { tabelaPrecoId: number; empresaId: number } | null) =>
      tabelasPreco.filter((l) => l.tabelaPrecoId === alvo?.tabelaPrecoId && l.empresaId === alvo.empresaId);
    const salvas = daTabela(itemPedidoTemp);
    // The saved table's row at the saved base price goes first, then that table's first row, so a
    // changed base price still finds its table. Next come the order's partes in their order, and
    // last the largest discount. The sort works on a copy to leave the loaded list in its order.
    // Undefined comes out only when there are no prices at all.
    return (
      salvas.find(({ precoBase }) => precoBase === itemPedidoTemp?.valor) ??
      salvas[0] ??
      partes.flatMap(daTabela)[0] ??
      [...tabelasPreco].sort((a, b) => b.percentualDesconto - a.percentualDesconto)[0]
    );
  }

  /** The saved price is that of a band, a promotion or a kit. A promotion that is over still stands for its price. */
  temPrecoFixo({ dados: { itemPedidoTemp }, promocoes, item }: Negociacao): boolean {
    // An id that is null or 0 stands for no promotion.
    const salvas = [itemPedidoTemp?.promocaoId, itemPedidoTemp?.promocaoCmvId].filter((id) => id);
    // A saved promotion that is not among the chosen ones gets a 1 here and so counts as a fixed
    // price. One that is found with a price of 0 only gives a discount and does not count.
    return (
      (item.faixa !== undefined && 'precoFixo' in item.faixa) ||
      salvas.some((id) => (promocoes.find(({ promocaoId }) => promocaoId === id)?.precoProduto ?? 1) > 0)
    );
  }

  /**
   * Sets one figure and lets the others follow; price, promotions, limits and context stay. Null
   * empties the field.
   */
  digita(negociacao: Negociacao, campo: CampoDigitado, valor: number | null): Negociacao {
    const { item } = negociacao;
    // A new discount takes the place of both.
    const verba = campo === 'descontoInserido' ? { descontoVerbaInserido: null } : {};
    // Units are cut, not rounded: 7.9 becomes 7. Null is kept apart because Math.trunc would turn
    // it into 0.
    const digitado = campo === 'quantidadeInserida' && valor !== null ? Math.trunc(valor) : valor;
    return this.recalcula(negociacao, { ...item, ...verba, [campo]: digitado }, ORIGEM[campo]);
  }

  /** `escolhida` undefined: none of that kind any more. */
  escolhePromocao(negociacao: Negociacao, tipo: TipoDePromocao, escolhida: PromocaoOferecida | undefined): Negociacao {
    const { dados, linha, item } = negociacao;
    // One promotion of each kind at most: the new one replaces its own kind and goes to the end,
    // where the deciding one is looked for.
    const outras = negociacao.promocoes.filter((promocao) => promocao.tipo !== tipo);
    const promocoes = escolhida ? [...outras, escolhida] : outras;
    // Taking off the last promotion goes back to the table's conditions and keeps the quantity.
    if (!promocoes.length) return this.semPromocao(dados, linha, item.quantidadeInserida);
    const campos = this.camposDaEscolha(dados, linha, item.quantidadeInserida, promocoes);
    // The quantity stays, but the discount starts again from what the new choice offers, and a
    // verba discount typed before is cleared.
    const digitados = { ...item, descontoInserido: campos.descontoInserido, descontoVerbaInserido: null };
    // Bands that stay in force, or end, give nothing to what was just chosen; a fixed price goes on counting.
    const anterior = item.faixa && 'precoFixo' in item.faixa ? { ...item, faixa: undefined } : item;
    return this.calcula({ dados, linha, promocoes, campos }, digitados, 'desconto', anterior);
  }

  /** The order's line as it was negotiated. */
  linhaDoPedido(negociacao: Negociacao): Partial<ItemPedidoTempModel> {
    // The ERP's own columns come last and win over common ones of the same name.
    return { ...linhaDoPedido(negociacao), ...this.regras.colunasProprias(negociacao) };
  }

  /**
   * Keeps the context and lays the new results over the previous item, so a figure that recalcula
   * does not return is carried along.
   */
  recalcula(negociacao: Negociacao, item: ItemNegociado, origem: Origem): Negociacao {
    const { contexto, item: anterior } = negociacao;
    return { ...negociacao, item: { ...anterior, ...recalcula({ item, contexto, origem, anterior }) } };
  }

  /**
   * Where a new choice of price or promotions ends up. The context has to be built first, as the
   * item is calculated within it. Only escolhePromocao passes an anterior; a negotiation that
   * starts has no earlier item.
   */
  private calcula(
    escolhas: Omit<Negociacao, 'contexto' | 'item'>,
    digitados: Omit<ItemNegociado, 'descontoMaximo'>,
    origem: Origem,
    anterior?: ItemCalculado,
  ): Negociacao {
    const contexto = this.contexto(escolhas, digitados.descontoInserido);
    // The limit is written last, so that an older one that came along inside digitados is replaced
    // by that of the present choice.
    const item = { ...digitados, descontoMaximo: escolhas.campos.descontoMaximo };
    return { ...escolhas, contexto, item: recalcula({ item, contexto, origem, anterior }) };
  }

  /** Limits and starting values under a price and its promotions, of which the last one decides. */
  private camposDaEscolha(
    dados: DadosDaNegociacao,
    linha: PrecoOferecido,
    quantidade: Numero,
    promocoes: readonly PromocaoOferecida[] = [],
  ): CamposDaEscolha {
    const salvo = dados.itemPedidoTemp;
    // Asks each kind that the ERP knows for its fields with nothing chosen. These are the bottom
    // layer, so that a kind without a promotion still has its values.
    const semPromocao = this.regras.integracao.promocoes.map((tipo) =>
      this.regras.camposDaPromocao(tipo, undefined, linha, salvo, dados.destino),
    );
    // The limit can depend on the quantity, but digita does not come through here: the value in
    // campos is that of the quantity at the time of the choice.
    const descontoMaximo = this.regras.tetoDoDesconto(linha, quantidade);
    const inicio = {
      descontoMaximo,
      descontoInserido: salvo?.percDescontoAplicado,
      abreComDescontoZero: salvo !== null,
      produtoComDescontoVBD: linha.descontoVerbaDisplay !== undefined,
      descontoProdDisplay: linha.descontoVerbaDisplay,
      temFaixasDeDesconto: this.regras.faixasDeDesconto(linha).length > 0,
    };
    // The bonus lock stands last to overrule the starting discount and to close the fields. Where
    // it does not apply, the spread of false adds nothing.
    const daLinha = {
      comissao: linha.comissao,
      descontoMaximo,
      descontoInserido: this.regras.descontoInicial(inicio, linha, dados),
      descontoEPrecoHabilitados: this.regras.usaDescontoNegociado(linha),
      ...(dados.destino === 'bonificacao' &&
        this.bonusTravado && { descontoInserido: 0, descontoEPrecoHabilitados: false }),
    };
    const daPromocao = promocoes.map((p) => this.regras.camposDaPromocao(p.tipo, p, linha, salvo, dados.destino));
    // Later layers win: the kinds without a promotion, then the price, then the promotions in the
    // order chosen. A field that a later layer carries as undefined overwrites as well, because
    // Object.assign copies it.
    return Object.assign({}, ...semPromocao, daLinha, ...daPromocao) as CamposDaEscolha;
  }

  /** A bonus is always given at the full price. */
  private get bonusTravado(): boolean {
    // Takes both the flag of the account and the setting of the ERP.
    return this.flags.usaBonificacao && this.regras.integracao.bonusNoPrecoCheio;
  }

  private contexto(
    { dados, linha, promocoes, campos }: Omit<Negociacao, 'contexto' | 'item'>,
    descontoInicial: Numero,
  ): ContextoDoItem {
    const { integracao } = this.regras;
    const { produto, itemPedidoTemp, linhasDoPedido, verbas, pedido } = dados;
    const produtoId = produto.id;
    const cmv = promocoes.find(({ tipo }) => tipo === 'cmv');
    // The same product at the same company elsewhere in the order and its suborders. The order's
    // lines are marked as a sale so that destination and id can be compared together, as an id
    // alone could also belong to another destination. If the line being changed has 4 and another
    // has 6, only the 6 is summed below; for a new line nothing is left out.
    const outrasLinhas = [
      ...linhasDoPedido.map((doPedido) => ({ ...doPedido, destino: 'venda' })),
      ...dados.linhasDosSubpedidos,
    ].filter(
      (l) =>
        l.produtoId === produtoId &&
        l.empresaId === linha.empresaId &&
        !(l.destino === dados.destino && l.id === itemPedidoTemp?.id),
    );
    // Everything that recalcula may need, fixed for this choice. The last promotion gives the
    // promotion price, but the discount bands come from the first one that has any; the table's
    // bands count only when no promotion is chosen. A missing set of allowed products permits the
    // product, and the stock stays undefined where the account does not check it. The volume
    // factor is 1 unless the flag is on and the product has a factor other than 0.
    return {
      integracao,
      flags: this.flags,
      checagens: this.regras.checagens,
      fatorDoVolume: this.flags.usaRegraVolumeSankhya ? produto.fatorConversao || 1 : 1,
      casasDecimais: this.flags.casasDecimais,
      casasDoDesconto: this.regras.casasDoDesconto(promocoes),
      statusPedido: pedido.statusPedido ?? EnumStatusPedido.ABERTO,
      produtoId,
      produtoParaBonificacao: dados.destino === 'bonificacao',
      nomeDoProduto: produto.nome,
      produtoExiste: true,
      produtoPermitido: dados.produtosPermitidos?.has(produtoId) ?? true,
      precoBase: linha.precoBase,
      precoPromocao: promocoes.at(-1)?.precoProduto,
      descontoMaximoInicial: campos.descontoMaximo,
      descontoInicial,
      descontoDaTabela: linha.percentualDesconto,
      faixasDePrecoFixo: this.regras.faixasDePrecoFixo(linha, promocoes),
      faixasDeDesconto:
        promocoes.find(({ faixas }) => faixas.length)?.faixas ??
        (promocoes.length ? [] : this.regras.faixasDeDesconto(linha)),
      ofereceDescontoVerba: linha.existeVerbaBonificada && !this.verbaUtil.desabilitaInputDescontoVerba,
      percentualDescontoFinanceiro: campos.percentualDescontoFinanceiro,
      quantidadeMinima: campos.quantidadeMinima,
      quantidadeMaxima: campos.quantidadeMaxima,
      precoMinimoTabProduto: campos.precoMinimoTabProduto,
      tabelaPrecoSelecionada: linha,
      temPromocaoCmv: cmv !== undefined,
      usaPrecoPromocaoKit: kitDaLinha(dados) !== null,
      temKitPercentual: linha.temKitPercentual,
      itemPedidoTemp,
      estoqueDisponivel: this.flags.validaEstoque ? this.regras.estoqueDisponivel(linha, dados) : undefined,
      quantidadeNasOutrasLinhas: soma(outrasLinhas, ({ quantidadeComprada }) => quantidadeComprada),
      verbaDisponivel: this.verbaUtil.verbaDisponivel(verbas, linha.empresaId),
      comissaoProduto: this.regras.comissao(campos.comissao, linha, dados),
      comissaoDasOutrasLinhas: comissaoDoPedido(linhasDoPedido, produtoId),
      precoCusto: linha.precoCusto,
      cmvMinimo: cmv?.cmvMinimo,
      cmvDoPedidoSemQuantidade: integracao.cmvDoPedidoSemQuantidade,
      linhasDoPedido,
      percRessarcimento: produto.percRessarcimento,
      impostos: linha.impostos,
      verba: this.regras.verba(linha, dados, promocoes),
      temVendaRessarcimento: dados.temVendaRessarcimento,
      rentabilidade: linha.rentabilidade,
    };
  }
}

/** The promotions that the company of the price runs. */
export function promocoesDaLinha({ dados, linha }: Pick<Negociacao, 'dados' | 'linha'>): PromocaoOferecida[] {
  return dados.promocoes.filter(({ empresaId }) => empresaId === linha.empresaId);
}
