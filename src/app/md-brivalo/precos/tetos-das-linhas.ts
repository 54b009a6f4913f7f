import { inject, Service } from '@angular/core';
import { paramIn } from '../../public/providers/banco/condicao';
import type { ItemDaLista } from '../repositories/repositorio-itens';
import { faixaEmVigor, faixasDePrecoFixo } from '../regras/faixas';
import { TabelaPrecoProdutoRepository } from '../repositories/tabela-preco-produto.repository';
import { InsercaoDaConta } from './insercao-da-conta';
import type { LinhaDePreco } from './dados-da-negociacao';

/** How much discount the lines of an order can have, as the window would allow it. */
@Service()
export class TetosDasLinhas {
  private readonly insercaoDaConta = inject(InsercaoDaConta);
  private readonly precoRepository = inject(TabelaPrecoProdutoRepository);

  /**
   * Percent, by line; none where a promotion or the quantity has set the price, or where it is gone. `colunas`: what a
   * price has in this ERP alone.
   */
  async le(
    linhas: readonly ItemDaLista[],
    colunas: (item: ItemDaLista) => Partial<LinhaDePreco> = () => ({}),
  ): Promise<ReadonlyMap<number, number>> {
    const itens = linhas.filter(({ promocaoId, promocaoCmvId }) => !promocaoId && !promocaoCmvId);
    if (!itens.length) return new Map();
    const [{ passos }, precos] = await Promise.all([
      this.insercaoDaConta.insercao(),
      this.precoRepository.findAllBy({ produtoId: paramIn(itens.map(({ produtoId }) => produtoId)) }),
    ]);
    return new Map(
      itens.flatMap((item) => {
        const preco = precos.find(
          ({ produtoId, tabelaPrecoId, empresaId }) =>
            produtoId === item.produtoId && tabelaPrecoId === item.tabelaPrecoId && empresaId === item.empresaId,
        );
        if (!preco) return [];
        const linha = { ...preco, precoBase: item.valor, ...colunas(item) };
        if (faixaEmVigor(faixasDePrecoFixo(preco), item.quantidadeComprada)) return [];
        return [[item.itemPedidoTempId, passos.regras.tetoDoDesconto(linha, item.quantidadeComprada) ?? 0]];
      }),
    );
  }
}
