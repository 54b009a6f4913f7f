import { inject, Injectable } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { arredonda } from '../../public/util/arredonda';
import type { TipoDePromocao } from '../contrato/integracao';
import type { ItemPedidoTempModel } from '../model/pedido.model';
import { emEmbalagens, usaEmbalagem } from '../regras/embalagem';
import { limitaAoEstoque } from '../regras/estoque';
import { descontoDaFaixa, quantidadesDosPassos } from '../regras/faixas';
import type { Numero } from '../regras/numero';
import { acrescentaDigitado, digitadosDaLinha, type Digitado, type Entradas, recalculaPreco } from '../regras/preco';
import { encarece } from '../regras/promocao';
import { recalcula, type ContextoDoItem, type ItemCalculado } from '../regras/recalcula';
import { ComissaoFabricanteRepository } from '../repositories/comissao-fabricante.repository';
import { EstoqueLoteRepository } from '../repositories/estoque-lote.repository';
import { ProdutoRepository } from '../repositories/produto.repository';
import type { UmOuTodos } from '../repositories/promocao.repository';
import type { PrecoDeNovaLinha, PrecoDoProduto } from '../repositories/repositorio-preco';
import type { Destino } from '../repositories/linhas-do-destino';
import type { DadosDaNegociacao, PrecoNoPrazo, PrecoOferecido, ProdutoEmNegociacao } from './dados-da-negociacao';
import type { ProdutoNaVenda, VendaDasOfertas, VendaDoPedido } from './dados-da-negociacao';
import type { PromocaoListada, PromocaoOferecida } from './dados-da-negociacao';
import { LeInformacoes, SEM_INFORMACOES } from './le-informacoes';
import { LePrecos } from './le-precos';
import { foiListada, type PromocaoLida } from './le-promocoes';
import { LeSuperOferta } from './le-super-oferta';
import { LeVenda } from './le-venda';
import { guardaPreco, linhaDoPedido } from './linha-do-pedido';
import { type Escolhas, MontaContexto } from './monta-contexto';
import { type CondicoesDaPromocao, RegrasDaNegociacao } from './regras-da-negociacao';

/** What is asked of a price alone. */
const MINIMOS = ['precoMinimoMercadoria', 'precoMinimo'] as const;

/** A negotiation as it stands. Each step makes a new one, so that its figures always belong together. */
export interface Negociacao extends Escolhas {
  contexto: ContextoDoItem;
  item: ItemCalculado;
  /** While the quantity decides whether the promotion that the item came with holds; a choice of the seller ends it. */
  pelaLista?: PelaLista;
  /** The promotion that a list or the header brought, also while it does not hold. */
  promocaoDaLista?: Numero;
}

interface PelaLista extends Record<'semPromocao' | 'naPromocao', Negociacao> {
  /** The smallest quantity under the promotion. */
  minima: number;
  /** The seller has chosen it: from there on it stays. */
  escolhida?: true;
  /** The one that the stored line has. It was agreed for the line's quantity. */
  salva?: Negociacao;
}

export type CampoDigitado = 'quantidadeInserida' | Digitado['campo'];

interface OpcoesDaCarga {
  comInformacoes?: boolean;
  /** Read before, for several products. */
  vendaDoPedido?: VendaDoPedido | Promise<VendaDoPedido>;
  /** The line that the order has of the product, where the caller knows it. */
  salva?: Promise<ItemPedidoTempModel | undefined>;
  /** A kit sells the product: no promotion counts. */
  doKit?: boolean;
}

/** From the rows of a product to an item of the order, by the rules of an ERP. */
@Injectable()
export class PassosDaNegociacao {
  readonly regras = inject(RegrasDaNegociacao);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly montaContexto = inject(MontaContexto);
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
    { comInformacoes = true, vendaDoPedido = this.vendaDoPedido(), salva, doKit }: OpcoesDaCarga = {},
  ): Promise<DadosDaNegociacao | undefined> {
    const produtoId = listado.id;
    const emSuperOferta = destino === 'superOferta';
    const doPedido = emSuperOferta ? await this.leSuperOferta.venda(await vendaDoPedido) : await vendaDoPedido;
    // What does not wait for the product's own row is read beside it.
    const [[produto], lotes, itemPedidoTemp = null, precos, promocoes] = await Promise.all([
      this.produtoRepository.findOneWithFabricante(produtoId),
      this.estoqueLoteRepository.findAllByProdutoIdAllEstoque(produtoId),
      salva ?? this.regras.itemSalvo(listado, doPedido.pedido.id, destino),
      emSuperOferta ? this.leSuperOferta.precos(listado, doPedido) : this.regras.precosDoProduto(produtoId, doPedido),
      doKit ? [] : this.promocoes(produtoId, doPedido),
    ]);
    if (!produto) return undefined;
    const { promocaoOfertadaId: promocaoId, empresaOfertadaId: empresaId, quantidadeOfertada } = listado;
    const ofertada =
      promocaoId && empresaId && destino === 'venda'
        ? { promocaoId, empresaId, quantidade: quantidadeOfertada ?? 1 }
        : undefined;
    const venda = { ...doPedido, destino, itemPedidoTemp, ofertada, produto, lotes };
    const comDaLinha = emSuperOferta
      ? await this.leSuperOferta.comPrecoDaLinha(precos, itemPedidoTemp)
      : await this.regras.comPrecoDaLinha(precos, itemPedidoTemp, doPedido);
    const [tabelasPreco, informacoes, comissoesDoFabricante] = await Promise.all([
      this.precosOferecidos(comDaLinha, venda),
      comInformacoes ? this.leInformacoes.le(produto, venda) : SEM_INFORMACOES,
      this.comissaoFabricanteRepository.findComissaoFabricanteproduto(produtoId, produto.fabricanteId),
    ]);
    return { ...venda, ...informacoes, promocoes, comissoesDoFabricante, tabelasPreco };
  }

  /** What the order can still have of the promotions of a product, or of all. */
  async promocoes(produtoId: UmOuTodos, venda: VendaDasOfertas): Promise<PromocaoOferecida[]> {
    return (await this.promocoesLidas(produtoId, venda)).map((lida) => this.comPreco(lida));
  }

  /** The same before their prices are worked out. */
  async promocoesLidas(produtoId: UmOuTodos, venda: VendaDasOfertas): Promise<readonly PromocaoLida[]> {
    return this.regras.promocoesLivres(await this.regras.promocoes(produtoId, venda), venda);
  }

  /** What the price of an item follows from, for the prices of one product or of many. */
  async precosNoPrazo<P extends PrecoDeNovaLinha>(
    precos: readonly P[],
    venda: VendaDasOfertas,
    destino: Destino,
  ): Promise<readonly (P & PrecoNoPrazo)[]> {
    return this.regras.condicoesDosPrecos(await this.lePrecos.noPrazo(precos, venda), venda, destino);
  }

  private async precosOferecidos(linhas: readonly PrecoDoProduto[], venda: ProdutoNaVenda): Promise<PrecoOferecido[]> {
    const { regras } = this;
    const noPrazo = await this.precosNoPrazo(linhas, venda, venda.destino);
    const precos = await this.lePrecos.completa(noPrazo, venda, regras.integracao.faixasRentabilidade);
    return Promise.all(
      precos.map(async (doPreco) => {
        const linha = { ...doPreco, ...(await regras.colunasDoPreco(doPreco, venda)) };
        const impostos = await regras.impostos(linha, venda);
        const precoLiquido = this.comoOItem(regras.getPrecoVenda({ ...linha, precoProduto: linha.precoBase }));
        const comImpostos = { ...linha, impostos, precoLiquido };
        return { ...comImpostos, stUnitario: regras.stNaLista(comImpostos) };
      }),
    );
  }

  /** A promotion with the price that an item opens with under it. */
  comPreco<P extends CondicoesDaPromocao & Partial<Pick<PromocaoLida, 'faixas'>>>(
    promocao: P,
  ): P & { precoVenda: number } {
    const { faixas = [] } = promocao;
    const [primeira] = quantidadesDosPassos(faixas);
    const percentualDesconto = descontoDaFaixa(faixas, primeira, promocao.percentualDesconto) ?? 0;
    const precoVenda = this.regras.getPrecoVendaDaPromocao({ ...promocao, percentualDesconto });
    return { ...promocao, precoVenda: this.comoOItem(precoVenda) };
  }

  /** What a unit of the item costs once it is chosen; while that asks for more of them, what it costs from then on. */
  precoNaPromocao(negociacao: Negociacao, promocao: PromocaoOferecida): number {
    const escolhida = negociacao.promocoes.at(-1) === promocao;
    const { item, contexto } = escolhida ? negociacao : this.escolhePromocao(negociacao, promocao.tipo, promocao);
    const { quantidadeInserida, quantidadeMinima } = item;
    const basta = (quantidadeInserida ?? 0) >= (quantidadeMinima ?? 0);
    const entradas = { quantidadeInserida: basta ? quantidadeInserida : null, digitados: [] };
    return recalculaPreco(entradas, contexto).precoVenda ?? 0;
  }

  /** A list that rounds otherwise than the item is a cent off. */
  private comoOItem(preco: number): number {
    return arredonda(preco, this.flags.casasDecimais);
  }

  /** Starts with a price; what was saved with a line of the order comes back together with its price. */
  comeca(dados: DadosDaNegociacao, linha: PrecoOferecido, digitada?: Numero): Negociacao {
    const salvo = dados.itemPedidoTemp;
    const quantidadeInserida = digitada ?? salvo?.quantidadeComprada ?? null;
    // A saved price holds for its own table only: the product may be taken from another one now.
    const salva = this.linhaInicial(dados) === linha ? this.reabre(dados, linha) : undefined;
    if (!salva) return this.semPromocao(dados, linha, quantidadeInserida);
    return this.pelaQuantidade(this.comSaida(salva), quantidadeInserida);
  }

  /**
   * A stored line with its promotion and without it. One that the seller has chosen, or under which he has typed something,
   * leaves only below its minimum.
   */
  private comSaida(naPromocao: Negociacao): Negociacao {
    const { promocoes, item, promocaoDaLista } = naPromocao;
    if (promocaoDaLista && !item.digitados.length) return this.comOutraForma(naPromocao, promocaoDaLista);
    const comPassos = promocoes.filter(({ faixas }) => faixas.length);
    const minimas = comPassos.map(({ faixas }) => quantidadesDosPassos(faixas)[0]);
    const minima = Math.min(Math.max(1, ...minimas), item.quantidadeInserida ?? 1);
    if (minima <= 1) return naPromocao;
    const semPromocao = comPassos.reduce((sem, { tipo }) => this.escolhePromocao(sem, tipo, undefined), naPromocao);
    return { ...naPromocao, pelaLista: { semPromocao, naPromocao, minima, escolhida: true } };
  }

  /** The promotion of its list leaves a stored line and comes back as if the line were new. */
  private comOutraForma(salva: Negociacao, promocaoId: number): Negociacao {
    const { dados, linha, promocoes, item, guardada } = salva;
    const { quantidadeInserida } = item;
    const listada = comoFoiListada(dados, promocaoId);
    if (!listada || guardada) return salva;
    const ofertada = promocoes.length ? undefined : listada;
    const abre = (preco: PrecoOferecido) =>
      ofertada
        ? this.naOferta(dados, preco, ofertada, quantidadeInserida)
        : this.semPromocao(dados, preco, quantidadeInserida);
    // Another company of the order may sell it then, without the promotion only if it can.
    const deNova = this.linhaInicial({ ...dados, itemPedidoTemp: null, ofertada });
    const deOutra = deNova && deNova.empresaId !== linha.empresaId ? abre(deNova) : undefined;
    const aberta = deOutra && (ofertada || !deOutra.item.recusa) ? deOutra : abre(linha);
    if (!aberta) return salva;
    const outra = { ...aberta, promocaoDaLista: promocaoId };
    const [semPromocao, naPromocao] = ofertada ? [salva, outra] : [outra, salva];
    return { ...salva, pelaLista: this.duasFormas(semPromocao, naPromocao, salva) };
  }

  /** Below the first step at which the promotion is cheaper, an item does without it. */
  private duasFormas(semPromocao: Negociacao, naPromocao: Negociacao, salva?: Negociacao): PelaLista {
    const preco = ({ contexto }: Negociacao, quantidadeInserida: number) =>
      recalculaPreco({ quantidadeInserida, digitados: [] }, contexto).precoVenda ?? 0;
    const { linha, promocoes } = naPromocao;
    const passos = this.quantidadesDaOferta(linha, promocoes[0]);
    const minima = passos.find((passo) => preco(naPromocao, passo) < preco(semPromocao, passo)) ?? Infinity;
    return { semPromocao, naPromocao, minima, salva };
  }

  /** From which quantities on a promotion can be offered beside the price. */
  quantidadesDaOferta({ quantidade1 }: PrecoNoPrazo, { faixas }: Pick<PromocaoLida, 'faixas'>): readonly number[] {
    const minima = this.flags.usaFaixa ? (quantidade1 ?? 0) : 0;
    return quantidadesDosPassos(faixas).map((quantidade) => Math.max(quantidade, minima));
  }

  /** As the window opens. */
  abre(dados: DadosDaNegociacao, quantidade: Numero): Negociacao | undefined {
    const linha = this.linhaInicial({ ...dados, ofertada: undefined });
    return linha && this.comoListada(this.comeca(dados, linha, quantidade));
  }

  /** Under the promotion that the item was listed with, if it can have it and the quantity is enough. */
  comoListada(aberta: Negociacao): Negociacao {
    const naPromocao = this.naPromocaoListada(aberta);
    if (!naPromocao) return aberta;
    const semPromocao = { ...aberta, promocaoDaLista: naPromocao.promocaoDaLista };
    const formas = this.duasFormas(semPromocao, naPromocao);
    const pelaLista = { ...formas, minima: semPromocao.dados.ofertada?.quantidade || formas.minima };
    return this.pelaQuantidade({ ...semPromocao, pelaLista }, semPromocao.item.quantidadeInserida);
  }

  /** At the price that the list shows, which a line of the order takes only if it is lower than its own. */
  naPromocaoListada({ dados, item }: Negociacao): Negociacao | undefined {
    const { ofertada, itemPedidoTemp: salvo } = dados;
    const linha = ofertada && this.linhaInicial({ ...dados, itemPedidoTemp: null });
    if (!linha || impedeAOferta(dados)) return undefined;
    const quantidade = salvo ? Math.max(item.quantidadeInserida ?? 0, ofertada.quantidade) : item.quantidadeInserida;
    const naPromocao = this.naOferta(dados, linha, ofertada, quantidade);
    return salvo && (naPromocao?.item.precoVenda ?? 0) >= (item.precoVenda ?? 0) ? undefined : naPromocao;
  }

  /** Undefined: the order can't have the promotion at this price. */
  private naOferta(
    dados: DadosDaNegociacao,
    linha: PrecoOferecido,
    ofertada: PromocaoListada,
    quantidadeInserida: Numero,
  ): Negociacao | undefined {
    const promocao = promocaoOfertada({ dados: { ...dados, ofertada }, linha });
    if (!promocao) return undefined;
    const campos = this.montaContexto.campos(dados, linha, [promocao]);
    const naPromocao = this.calcula({ dados, linha, promocoes: [promocao], campos }, quantidadeInserida);
    return { ...naPromocao, promocaoDaLista: ofertada.promocaoId };
  }

  /** A promotion that the item came with holds from its quantity on. What is typed decides nothing, it stays as it is. */
  private pelaQuantidade(negociacao: Negociacao, quantidadeInserida: Numero): Negociacao {
    const { pelaLista, promocoes, campos, item } = negociacao;
    const forma = pelaLista && this.formaDaQuantidade(pelaLista, quantidadeInserida);
    if (!forma || forma.promocoes === promocoes) {
      return this.recalcula(negociacao, { quantidadeInserida, digitados: item.digitados });
    }
    const abertas = [pelaLista.semPromocao, pelaLista.naPromocao];
    const { digitados } = abertas.every((outra) => outra.item.digitados !== item.digitados) ? item : forma.item;
    const mudada = this.recalcula({ ...forma, pelaLista }, { quantidadeInserida, digitados });
    return abertas.every((outra) => outra.campos !== campos)
      ? this.comDescontoFinanceiro(mudada, campos.percentualDescontoFinanceiro)
      : mudada;
  }

  /** Under a listed promotion while the item opens no dearer there. */
  private formaDaQuantidade(
    { semPromocao, naPromocao, minima, escolhida, salva }: PelaLista,
    quantidadeInserida: Numero,
  ): Negociacao {
    if (salva && salva.item.quantidadeInserida === quantidadeInserida) return salva;
    if ((quantidadeInserida ?? minima) < minima) return semPromocao;
    if (!quantidadeInserida || escolhida) return naPromocao;
    const abre = (forma: Negociacao) => this.recalcula(forma, { quantidadeInserida, digitados: [] }).item;
    return encarece(abre(naPromocao), abre(semPromocao)) ? semPromocao : naPromocao;
  }

  /** Another one than the price or its promotion gives. */
  comDescontoFinanceiro(negociacao: Negociacao, percentualDescontoFinanceiro: Numero): Negociacao {
    return this.recalcula({
      ...negociacao,
      campos: { ...negociacao.campos, percentualDescontoFinanceiro },
      contexto: { ...negociacao.contexto, percentualDescontoFinanceiro },
    });
  }

  /** An open order keeps its prices and its budget, whatever a download has brought since. */
  private reabre(dados: DadosDaNegociacao, linha: PrecoOferecido | undefined): Negociacao | undefined {
    return this.comoFoiSalva(dados, linha, undefined, true);
  }

  /** `guardada`: whatever the rows of today say, the line keeps what it was sold at. */
  comoFoiSalva(
    dados: DadosDaNegociacao,
    linha: PrecoOferecido | undefined,
    guardada = guardaPreco(dados, this.regras.integracao),
    reaberta = false,
  ): Negociacao | undefined {
    const salvo = dados.itemPedidoTemp;
    if (!salvo || salvo.tabelaPrecoId !== linha?.tabelaPrecoId) return undefined;
    const promocoes = promocoesSalvas(salvo, { dados, linha });
    const { percentualDescontoFinanceiro } = salvo;
    const campos = {
      ...this.montaContexto.campos(dados, linha, promocoes),
      // A kit gives none of its own.
      ...(!salvo.kitId && { percentualDescontoFinanceiro }),
    };
    const escolhas = { dados, linha, promocoes, campos, guardada, reaberta };
    const contexto = this.montaContexto.monta(escolhas);
    const entradas = {
      quantidadeInserida: salvo.quantidadeComprada,
      digitados: digitadosDaLinha(salvo, contexto),
    };
    // Beyond the bands of a margin the line's own stays. A line without any has 0.
    const item = { valorRentabilidade: salvo.rentabilidade || undefined, ...recalcula(entradas, contexto) };
    return { ...escolhas, contexto, item, promocaoDaLista: salvo.promocaoDaLista };
  }

  /** At the table's own conditions. */
  private semPromocao(dados: DadosDaNegociacao, linha: PrecoOferecido, quantidadeInserida: Numero): Negociacao {
    const { promocaoId, promocaoCmvId } = dados.itemPedidoTemp ?? {};
    const emOutraOferta = mudaDeOferta(dados, linha);
    const reaberta = !promocaoId && !promocaoCmvId && !emOutraOferta && this.linhaInicial(dados) === linha;
    const comoAbre = this.calcula(
      { dados, linha, promocoes: [], campos: this.montaContexto.campos(dados, linha), reaberta },
      quantidadeInserida,
    );
    const salvo = emOutraOferta ? null : this.salvoComDescontoProprio(dados);
    if (!salvo) return comoAbre;
    const valor = this.montaContexto.descontoInicial(linha, 100, salvo.percDescontoAplicado);
    const digitados = [{ campo: 'descontoInserido', valor, ateOMaximo: true } as const];
    return this.recalcula(comoAbre, { quantidadeInserida, digitados });
  }

  /** The line that is being changed, if the seller gave it a discount himself: that stays when he chooses again. */
  private salvoComDescontoProprio(dados: DadosDaNegociacao): ItemPedidoTempModel | null {
    const salva = this.reabre(dados, this.linhaInicial(dados));
    return salva?.item.digitados.length === 0 ? null : dados.itemPedidoTemp;
  }

  /**
   * The price that the window opens with: that of the line being changed, else that of the first company of the order that
   * has the product, or of the one that runs the promotion it was listed with. `precosDeNovasLinhas` tells the lists the
   * same.
   */
  linhaInicial<P extends PrecoNoPrazo>({
    tabelasPreco,
    itemPedidoTemp,
    partes,
    ofertada,
  }: Pick<DadosDaNegociacao, 'itemPedidoTemp' | 'ofertada'> &
    Pick<VendaDasOfertas, 'partes'> & { tabelasPreco: readonly P[] }): P | undefined {
    const salvas = tabelasPreco.filter(
      ({ tabelaPrecoId, empresaId }) =>
        tabelaPrecoId === itemPedidoTemp?.tabelaPrecoId && empresaId === itemPedidoTemp.empresaId,
    );
    const porEmpresa = partes.flatMap((parte) => precoDaParte(tabelasPreco, parte) ?? []);
    const temOProduto = ({ empresaId, estoque }: P) => (estoque ?? 0) > 0 || !limitaAoEstoque(empresaId, this.flags);
    return (
      salvas.find(({ precoBase }) => precoBase === itemPedidoTemp?.valor) ??
      salvas[0] ??
      porEmpresa.find(({ empresaId }) => empresaId === ofertada?.empresaId) ??
      porEmpresa.find(temOProduto) ??
      porEmpresa[0]
    );
  }

  digita(negociacao: Negociacao, campo: CampoDigitado, valor: number | null): Negociacao {
    if (campo === 'quantidadeInserida') return this.pelaQuantidade(negociacao, valor && Math.trunc(valor));
    const { quantidadeInserida, digitados } = negociacao.item;
    return this.recalcula(negociacao, {
      quantidadeInserida,
      digitados: acrescentaDigitado(digitados, { campo, valor }),
    });
  }

  /** What the company still has for this line. */
  estoqueLivre({ contexto }: Negociacao): number {
    const { estoqueDisponivel = Infinity, quantidadeNasOutrasLinhas } = contexto;
    return Math.floor(estoqueDisponivel - quantidadeNasOutrasLinhas);
  }

  /** To what the stock covers, where nobody can be asked. What it does not cover at all stays, and is refused. */
  cortaAoEstoque(negociacao: Negociacao): Negociacao {
    const { item, dados } = negociacao;
    const livre = this.estoqueLivre(negociacao);
    if ((item.quantidadeInserida ?? 0) <= livre || livre < 1) return negociacao;
    const emPacotes = usaEmbalagem(dados.produto, this.flags.validaEmbalagemPorGrupoProduto);
    const cabe = emPacotes ? emEmbalagens(livre, dados.produto.embalagemCompra) : livre;
    return this.digita(negociacao, 'quantidadeInserida', cabe);
  }

  /** A price that nobody has typed just now goes no lower than the order may sell at, nor above what it was. */
  paraNoMinimo(negociacao: Negociacao, antes: number): Negociacao {
    const { precoVenda } = negociacao.item;
    const abaixo = ({ contexto, item }: Negociacao) =>
      MINIMOS.some((checagem) => contexto.checagens[checagem]?.({ ...contexto, ...item }));
    if ((precoVenda ?? 0) >= antes || !abaixo(negociacao)) return negociacao;
    const { flags, precoMinimoTabProduto } = negociacao.contexto;
    const noMinimo = [flags.precoMinimoMercadoria, precoMinimoTabProduto ?? 0]
      .sort((a, b) => a - b)
      .map((minimo) => this.digita(negociacao, 'precoVenda', Math.min(minimo, antes)));
    return noMinimo.find((tentativa) => !abaixo(tentativa)) ?? this.digita(negociacao, 'precoVenda', antes);
  }

  /** `escolhida` undefined: none of that kind any more. */
  escolhePromocao(negociacao: Negociacao, tipo: TipoDePromocao, escolhida: PromocaoOferecida | undefined): Negociacao {
    const { dados, linha, item } = negociacao;
    const outras = negociacao.promocoes.filter((promocao) => promocao.tipo !== tipo);
    const promocoes = escolhida ? [...outras, escolhida] : outras;
    if (!promocoes.length) return this.semPromocao(dados, linha, item.quantidadeInserida);
    const campos = this.montaContexto.campos(dados, linha, promocoes, this.salvoComDescontoProprio(dados));
    return this.calcula({ dados, linha, promocoes, campos }, item.quantidadeInserida, item);
  }

  /** The order's line as it was negotiated. */
  linhaDoPedido(negociacao: Negociacao): Partial<ItemPedidoTempModel> {
    const { guardada, dados } = negociacao;
    const { promocaoId, promocaoCmvId } = dados.itemPedidoTemp ?? {};
    return {
      ...linhaDoPedido(negociacao),
      ...this.regras.colunasProprias(negociacao),
      ...(guardada && { promocaoId, promocaoCmvId }),
    };
  }

  recalcula(negociacao: Negociacao, entradas: Entradas = negociacao.item): Negociacao {
    const { contexto, item } = negociacao;
    return { ...negociacao, item: { ...item, ...recalcula(entradas, contexto, item) } };
  }

  private calcula(escolhas: Escolhas, quantidadeInserida: Numero, anterior?: ItemCalculado): Negociacao {
    const contexto = this.montaContexto.monta(escolhas);
    return { ...escolhas, contexto, item: recalcula({ quantidadeInserida, digitados: [] }, contexto, anterior) };
  }
}

/** A super offer may list the product under several tables: its line goes to the one that was tapped, at the price there. */
function mudaDeOferta({ destino, itemPedidoTemp: salvo }: DadosDaNegociacao, linha: PrecoOferecido): boolean {
  return destino === 'superOferta' && !!salvo && salvo.tabelaPrecoId !== linha.tabelaPrecoId;
}

/** That of its own table; where that has none, the one with the largest discount. */
function precoDaParte<P extends PrecoNoPrazo>(
  tabelasPreco: readonly P[],
  parte: { empresaId: number; tabelaPrecoId: number },
): P | undefined {
  const daEmpresa = tabelasPreco.filter(({ empresaId }) => empresaId === parte.empresaId);
  const comPreco = daEmpresa.filter(({ precoProduto }) => precoProduto > 0);
  return (
    comPreco.find(({ tabelaPrecoId }) => tabelaPrecoId === parte.tabelaPrecoId) ??
    comPreco.sort((a, b) => b.percentualDesconto - a.percentualDesconto)[0] ??
    daEmpresa[0]
  );
}

/** Of the forms of one promotion, that in which it is offered: with its limits, where the client has it so. */
export function formaDaOferta<P extends PromocaoLida>(formas: readonly P[]): P | undefined {
  return formas.find(({ tipo }) => tipo === 'cmv') ?? formas[0];
}

/** Why a line of the order doesn't take the promotion that the product was listed with. */
export function impedeAOferta({
  itemPedidoTemp: salvo,
  ofertada,
}: Pick<DadosDaNegociacao, 'itemPedidoTemp' | 'ofertada'>): 'outraEmpresa' | 'outraPromocao' | undefined {
  if (!salvo || !ofertada) return undefined;
  if (salvo.empresaId !== ofertada.empresaId) return 'outraEmpresa';
  return salvo.promocaoId || salvo.promocaoCmvId ? 'outraPromocao' : undefined;
}

/** The promotion that the item was listed with. */
export function promocaoOfertada({ dados, linha }: Pick<Negociacao, 'dados' | 'linha'>): PromocaoOferecida | undefined {
  return formaDaOferta(promocoesDaLinha({ dados, linha }).filter((promocao) => foiListada(promocao, dados.ofertada)));
}

/** Of the order's companies that run a promotion, a list shows the one that sells at the lowest price. */
export function comoFoiListada(
  { promocoes, partes }: Pick<DadosDaNegociacao, 'promocoes' | 'partes'>,
  promocaoId: number,
): PromocaoListada | undefined {
  const daqui = partes.map(({ empresaId }) => empresaId);
  const [menor] = promocoes
    .filter((promocao) => promocao.promocaoId === promocaoId && daqui.includes(promocao.empresaId))
    .sort((a, b) => a.precoVenda - b.precoVenda);
  return menor && { promocaoId, empresaId: menor.empresaId, quantidade: 0 };
}

/** Those that a stored line is sold in. */
export function promocoesSalvas(
  { kitId, promocaoId, promocaoCmvId }: ItemPedidoTempModel,
  noPreco: Pick<Negociacao, 'dados' | 'linha'>,
): PromocaoOferecida[] {
  return promocoesDaLinha(noPreco).filter(
    (promocao) => !kitId && promocao.promocaoId === (promocao.tipo === 'cmv' ? promocaoCmvId : promocaoId),
  );
}

/** The promotions that the company of the price runs. */
export function promocoesDaLinha({ dados, linha }: Pick<Negociacao, 'dados' | 'linha'>): PromocaoOferecida[] {
  return dados.promocoes.filter(({ empresaId }) => empresaId === linha.empresaId);
}
