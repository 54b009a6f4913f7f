import { computed, signal, type Signal } from '@angular/core';
import type { ProdutoListagemDto } from '../../model/produto-listagem.dto';

/** The products picked to go into the order together, and the marks that the rows of a list carry. */
export class SelecaoDeProdutos {
  /** In the order in which they were picked; a later search does not drop them. */
  readonly multiProdutos = signal<readonly ProdutoListagemDto[]>([]);
  private readonly ids = computed(() => new Set(this.multiProdutos().map(({ id }) => id)));

  constructor(private readonly noPedido: Signal<ReadonlySet<number>>) {}

  /** A row whose marks are right stays the same object, so that it is not drawn again. */
  marca(linhas: readonly ProdutoListagemDto[]): ProdutoListagemDto[] {
    return linhas.map((linha) => {
      const produtoSelecionado = this.ids().has(linha.id);
      const estaInseridoPedido = this.noPedido().has(linha.id);
      const certa =
        !linha.produtoSelecionado === !produtoSelecionado && !linha.estaInseridoPedido === !estaInseridoPedido;
      return certa ? linha : { ...linha, produtoSelecionado, estaInseridoPedido };
    });
  }

  muda(produto: ProdutoListagemDto, selecionado: boolean): void {
    this.multiProdutos.update((antes) => [
      ...antes.filter(({ id }) => id !== produto.id),
      ...(selecionado ? [produto] : []),
    ]);
  }

  /** Picks what the order does not hold yet; when nothing is left to pick, takes all of them back. */
  alternaTodos(produtos: readonly ProdutoListagemDto[]): void {
    const novos = produtos.filter(({ id }) => !this.ids().has(id) && !this.noPedido().has(id));
    const daLista = new Set(produtos.map(({ id }) => id));
    this.multiProdutos.update((antes) =>
      novos.length ? [...antes, ...novos] : antes.filter(({ id }) => !daLista.has(id)),
    );
  }

  /** What was refused stays picked. */
  tiraInseridos(): void {
    this.multiProdutos.update((antes) => antes.filter(({ id }) => !this.noPedido().has(id)));
  }
}
