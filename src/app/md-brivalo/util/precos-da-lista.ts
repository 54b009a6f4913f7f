import { inject, Service } from '@angular/core';
import { agrupaPor } from '../../public/util/agrupa-por';
import { ValidaFlagsUtil } from '../../public/util/valida-flags.util';
import type { PedidoTempModel } from '../model/pedido.model';
import type { ProdutoListagemDto } from '../model/produto-listagem.dto';
import { descontoMaximoDaLinha } from '../regras/desconto';
import { melhorPreco } from '../regras/tabela-preco';
import { TabelaPrecoProdutoRepository } from '../repositories/tabela-preco-produto.repository';
import { PedidoUtil } from './pedido.util';
import { PrecosNoPrazo } from './precos-no-prazo';

export interface EscolhaDePreco {
  /** Looks through all price tables that the order can reach, not only its own. */
  exibeMelhorPreco?: boolean;
  /** Without an order: name of the price table that counts, instead of the product's own price. */
  tabelaPreco?: string;
}

type Precos = Map<number, Pick<ProdutoListagemDto, 'preco' | 'descontoMaximo'>>;

/** What the product search shows beside a product: its price, and the discount that the seller may still give. */
@Service()
export class PrecosDaLista {
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly precosNoPrazo = inject(PrecosNoPrazo);
  private readonly precoRepository = inject(TabelaPrecoProdutoRepository);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);

  /** `pedidoTemp` is the open order of `PedidoUtil`, or none. */
  async completa(
    produtos: readonly ProdutoListagemDto[],
    pedidoTemp: PedidoTempModel | undefined,
    { exibeMelhorPreco = false, tabelaPreco }: EscolhaDePreco = {},
  ): Promise<ProdutoListagemDto[]> {
    const ids = produtos.map(({ id }) => id);
    const precos = pedidoTemp
      ? await this.doPedido(ids, pedidoTemp, exibeMelhorPreco)
      : tabelaPreco
        ? await this.daTabela(ids, tabelaPreco)
        : new Map(produtos.map(({ id, precoVenda }) => [id, { preco: precoVenda }]));
    return produtos.map((produto) => ({ ...produto, ...precos.get(produto.id) }));
  }

  /** As the negotiation window will offer it: at the order's payment term, the cheapest of the company parts. */
  private async doPedido(ids: readonly number[], pedido: PedidoTempModel, todasAsTabelas: boolean): Promise<Precos> {
    const [noPrazo, ...linhas] = await Promise.all([
      this.precosNoPrazo.noPrazo(pedido),
      ...this.pedidoUtil
        .pedidosTempMultiempresa()
        .map((parte) => this.precoRepository.findAllDaLista(ids, pedido.clienteId, parte, !todasAsTabelas)),
    ]);
    const usaGordura = this.validaFlagsUtil.usaRegraEspecificaDentroDaPcSistemas;
    return new Map(
      agrupaPor(linhas.flat(), ({ produtoId }) => produtoId).flatMap((doProduto) => {
        const melhor = melhorPreco(doProduto);
        if (!melhor) return [];
        const descontoMaximo = descontoMaximoDaLinha(melhor, usaGordura);
        return [[melhor.produtoId, { preco: noPrazo(melhor.precoProduto), descontoMaximo }]];
      }),
    );
  }

  private async daTabela(ids: readonly number[], nomeDaTabela: string): Promise<Precos> {
    const precos = await this.precoRepository.findMenoresPrecos(ids, nomeDaTabela);
    return new Map(precos.map(({ produtoId, precoProduto }) => [produtoId, { preco: precoProduto }]));
  }
}
