/*
 * Defines what a list has to offer so that a test can compare its rows with the window and with
 * the order, and does it for the product search, with or without promotions. The three ways meet
 * as text: `mostra`, `janela` and `insere` each build a price string, and any deviation is written
 * into that string so that it no longer equals the row's. The rows come from the search for the
 * order that is open in `PedidoUtil`, and `insere` leaves its lines in that order. It is therefore
 * the last call on a list.
 */
import { createEnvironmentInjector, EnvironmentInjector, runInInjectionContext, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { ProdutoListagemDto } from '../app/md-brivalo/model/produto-listagem.dto';
import { type AlcanceDaBusca, BuscaDeProdutos } from '../app/md-brivalo/pages/produto/busca-de-produtos';
import { InsercaoDaConta } from '../app/md-brivalo/precos/insercao-da-conta';
import { MotivoErro } from '../app/md-brivalo/regras/insercao';
import { ItemPedidoTempRepository } from '../app/md-brivalo/repositories/item-pedido-temp.repository';
import { PedidoUtil } from '../app/md-brivalo/util/pedido.util';
import { ValidaFlagsUtil } from '../app/public/conta/valida-flags.util';
import { reais } from '../app/public/util/reais';

/** A list that a seller puts into the open order. What a row shows has to come out in both ways, word for word. */
export interface ListaDoPedido<L> {
  linhas(): Promise<readonly L[]>;
  mostra(linha: L): string;
  /** What the window of the row opens with. */
  janela(linha: L): Promise<string>;
  /** What the order holds once the rows went in together; undefined for one that was refused. */
  insere(linhas: readonly L[]): Promise<readonly (string | undefined)[]>;
  /** What larger quantities cost too much. */
  emQuantidade?(linhas: readonly L[]): Promise<readonly string[]>;
}

const MAXIMO = 100_000;
/** Enough for any promotion, in boxes too. */
const EM_ESTOQUE = 1000;

/** The search of products, or of those in promotion. */
export class ListaDeProdutos implements ListaDoPedido<ProdutoListagemDto> {
  private readonly pedidoUtil = TestBed.inject(PedidoUtil);
  private readonly flags = TestBed.inject(ValidaFlagsUtil);
  private readonly itens = TestBed.inject(ItemPedidoTempRepository);

  constructor(private readonly emPromocao: boolean) {}

  /** What the order holds already, the row shows as that. */
  async linhas(): Promise<readonly ProdutoListagemDto[]> {
    // The search for promotions is asked for with an empty list of ids, the plain one with
    // undefined, so the two must not be exchanged.
    const alcance = signal<AlcanceDaBusca>({
      pedidoTemp: this.pedidoUtil.pedidoTemp(),
      destino: 'venda',
      exibePrecoListaProduto: true,
      listaIdsEmpresas: this.pedidoUtil.empresasIds(),
      promocoesIds: this.emPromocao ? [] : undefined,
    });
    // The search needs an injection context while it is constructed. With an injector of its own,
    // whatever it has tied to that injector ends with `destroy`, which has to wait until the rows
    // are there.
    const injector = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
    const busca = runInInjectionContext(injector, () => new BuscaDeProdutos(alcance, () => undefined));
    const linhas = (await busca.todos(MAXIMO)) ?? [];
    injector.destroy();
    const noPedido = new Set(this.pedidoUtil.produtosInseridosPedido().map(({ id }) => id));
    // Rows without a price or with price 0 go, and so do products that the order holds already.
    return linhas.filter(({ id, preco }) => preco && !noPedido.has(id));
  }

  mostra({ preco, precoPromocao, promocaoOfertadaId }: ProdutoListagemDto): string {
    return precoPromocao ? this.naPromocao(precoPromocao, promocaoOfertadaId) : reais(preco!);
  }

  async janela(produto: ProdutoListagemDto): Promise<string> {
    const { passos } = await TestBed.inject(InsercaoDaConta).insercao();
    const dados = await passos.carregarProduto(produto, 'venda', { comInformacoes: false });
    // Opens the product twice, without a quantity and with the one of the list. If both give the
    // same text, the Set leaves one and it can equal the row; if they differ, both are joined,
    // which no row shows.
    const abertas = [null, this.quantidade(produto)].map((quantidade) => {
      const { item, linha, promocoes } = passos.abre(dados!, quantidade)!;
      const preco = this.emPromocao
        ? this.naPromocao(item.precoVenda ?? 0, promocoes.at(-1)?.promocaoId)
        : reais(linha.precoBase);
      // Another stock in the window is a difference too, so it is added to the text even where the
      // price agrees.
      return linha.estoque === produto.estoque ? preco : `${preco}, estoque ${linha.estoque}, não ${produto.estoque}`;
    });
    return [...new Set(abertas)].join(', e com a quantidade da lista ');
  }

  async insere(produtos: readonly ProdutoListagemDto[]): Promise<readonly (string | undefined)[]> {
    const insercao = await TestBed.inject(InsercaoDaConta).insercao();
    // Products with less stock are not entered, since a cut quantity could change the price. They
    // come out as undefined below, like refused ones.
    const emEstoque = produtos.filter((produto) => (produto.estoque ?? 0) >= EM_ESTOQUE);
    const resultados = await insercao.inserirItens(
      emEstoque.map((produto) => ({ produto, quantidade: this.quantidade(produto) })),
    );
    const linhas = await this.itens.findAllBy({ pedidoTempId: this.pedidoUtil.pedidoTemp()!.id });
    const ofertas = this.emPromocao ? await insercao.ofertas.doPedidoAberto() : [];
    return produtos.map((produto) => {
      // The results stand in the order of `emEstoque`, not of `produtos`. For a product that was
      // left out the index is -1, which gives undefined.
      const resultado = resultados[emEstoque.indexOf(produto)];
      // The same product may also be in the order as part of a kit, at another price.
      const linha = linhas.find(({ produtoId, kitId }) => produtoId === produto.id && !kitId);
      if (!resultado || !linha) return undefined;
      // Some orders have a promotion only once: then another of these products has it, and the list no longer offers it.
      const semPromocao = resultado.motivoErro === MotivoErro.SEM_PROMOCAO;
      const aindaOferecida = ofertas.some(
        ({ promocao }) => promocao.produtoId === produto.id && promocao.promocaoId === produto.promocaoOfertadaId,
      );
      if (semPromocao && !aindaOferecida) return undefined;
      const { valor, valorLiquidoItem, promocaoId, promocaoCmvId } = linha;
      const preco = this.emPromocao ? this.naPromocao(valorLiquidoItem, promocaoId || promocaoCmvId) : reais(valor);
      // Anything but an approval is added to the price, so that the comparison with the row fails
      // and shows the reason.
      return resultado.motivoErro === MotivoErro.APROVADO ? preco : `${preco}: ${String(resultado.motivoErro)}`;
    });
  }

  /** More than without the promotion of the row, or in the order than in the window. */
  async emQuantidade(produtos: readonly ProdutoListagemDto[]): Promise<readonly string[]> {
    if (!this.emPromocao) return [];
    const insercao = await TestBed.inject(InsercaoDaConta).insercao();
    const { passos } = insercao;
    const caros: string[] = [];
    for (const produto of produtos) {
      for (const quantidade of [24, 100]) {
        const dados = (await passos.carregarProduto(produto, 'venda', { comInformacoes: false }))!;
        const listada = passos.abre(dados, quantidade)!.item;
        // The same product opened without the promotion that the list offered: what it would cost
        // had the seller found it elsewhere.
        const semPromocao = passos.abre({ ...dados, ofertada: undefined }, quantidade)!.item;
        await insercao.inserirItens([{ produto, quantidade }]);
        const linha = await this.itens.findOneForaDeKit(produto.id, this.pedidoUtil.pedidoTemp()!.id);
        // The line has to go before the next quantity, otherwise the product would be opened as
        // one that the order already holds.
        await this.pedidoUtil.mudaLinhas(() => this.itens.deleteBy({ id: linha?.id ?? 0 }));
        const precos = [listada, ...(semPromocao.recusa ? [] : [semPromocao])].map(({ precoVenda }) => precoVenda ?? 0);
        // With 9.50 in the promotion and 9.20 without it, the row is reported. If the way without
        // it is refused, only the first price is left and it is its own minimum.
        if (precos[0] > Math.min(...precos))
          caros.push(`${quantidade} de ${produto.id}: ${precos.join(', sem a promoção ')}`);
        if (!listada.recusa && linha?.valorLiquidoItem !== precos[0])
          caros.push(`${quantidade} de ${produto.id}: ${precos[0]}, no pedido ${linha?.valorLiquidoItem}`);
      }
    }
    return caros;
  }

  private naPromocao(preco: number, promocaoId: number | undefined): string {
    return `${reais(preco)} na promoção ${promocaoId}`;
  }

  private quantidade({ quantidadeOfertada, quantidade1 }: ProdutoListagemDto): number {
    // An offered quantity counts as it is. Otherwise, with a first step of 6, the result is 6
    // where the account uses steps and 1 where it doesn't; with no step it is 1.
    return quantidadeOfertada ?? Math.max(1, this.flags.usaFaixa ? (quantidade1 ?? 0) : 0);
  }
}
