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
}

const MAXIMO = 100_000;

/** The search of products, or of those in promotion. */
export class ListaDeProdutos implements ListaDoPedido<ProdutoListagemDto> {
  private readonly pedidoUtil = TestBed.inject(PedidoUtil);
  private readonly flags = TestBed.inject(ValidaFlagsUtil);

  constructor(private readonly emPromocao: boolean) {}

  /** Those that the order can take: what it holds, the row says otherwise. */
  async linhas(): Promise<readonly ProdutoListagemDto[]> {
    const alcance = signal<AlcanceDaBusca>({
      pedidoTemp: this.pedidoUtil.pedidoTemp(),
      destino: 'venda',
      exibePrecoListaProduto: true,
      listaIdsEmpresas: this.pedidoUtil.empresasIds(),
      promocoesIds: this.emPromocao ? [] : undefined,
    });
    const injector = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
    const busca = runInInjectionContext(injector, () => new BuscaDeProdutos(alcance, () => undefined));
    const linhas = (await busca.todos(MAXIMO)) ?? [];
    injector.destroy();
    const noPedido = new Set(this.pedidoUtil.produtosInseridosPedido().map(({ id }) => id));
    return linhas.filter(({ id, preco, estoque }) => preco && (estoque ?? 0) > 200 && !noPedido.has(id));
  }

  mostra({ preco, precoPromocao, promocaoOfertadaId }: ProdutoListagemDto): string {
    return precoPromocao ? `${reais(precoPromocao)} na promoção ${promocaoOfertadaId}` : reais(preco!);
  }

  async janela(produto: ProdutoListagemDto): Promise<string> {
    const { passos } = await TestBed.inject(InsercaoDaConta).insercao();
    const dados = await passos.carregarProduto(produto, 'venda', { comInformacoes: false });
    const [vazia, comQuantidade] = [null, this.quantidade(produto)].map((quantidade) => {
      const { item, linha, promocoes } = passos.abre(dados!, quantidade) ?? {};
      if (!this.emPromocao) return linha ? reais(linha.precoBase) : 'sem preço';
      return `${reais(item?.precoVenda ?? 0)} na promoção ${promocoes?.at(-1)?.promocaoId}`;
    });
    return vazia === comQuantidade ? vazia : `${vazia}, e ${comQuantidade} com a quantidade da lista`;
  }

  async insere(produtos: readonly ProdutoListagemDto[]): Promise<readonly (string | undefined)[]> {
    const insercao = await TestBed.inject(InsercaoDaConta).insercao();
    const itens = produtos.map((produto) => ({ produto, quantidade: this.quantidade(produto) }));
    const resultados = await insercao.inserirItens(itens);
    const linhas = await TestBed.inject(ItemPedidoTempRepository).findAllBy({
      pedidoTempId: this.pedidoUtil.pedidoTemp()!.id,
    });
    return produtos.map(({ id }, i) => {
      const linha = linhas.find(({ produtoId, kitId }) => produtoId === id && !kitId);
      if (!linha) return undefined;
      const { motivoErro } = resultados[i];
      const aviso = motivoErro === MotivoErro.APROVADO ? '' : ` (${String(motivoErro)})`;
      if (!this.emPromocao) return `${reais(linha.valor)}${aviso}`;
      return `${reais(linha.valorLiquidoItem)} na promoção ${linha.promocaoId || linha.promocaoCmvId}${aviso}`;
    });
  }

  private quantidade({ quantidadeOfertada, quantidade1 }: ProdutoListagemDto): number {
    return quantidadeOfertada ?? Math.max(1, this.flags.usaFaixa ? (quantidade1 ?? 0) : 0);
  }
}
