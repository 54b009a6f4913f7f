import { inject, Service } from '@angular/core';
import { juntaTrechos, type Trecho } from '../../public/providers/banco/trecho';
import { ValidaFlagsUtil } from '../../public/util/valida-flags.util';
import type { PedidoTempModel } from '../model/pedido.model';
import type { ProdutoListagemDto } from '../model/produto-listagem.dto';
import { descontoMaximoDaLinha } from '../regras/desconto';
import { TabelaPrecoProdutoRepository } from '../repositories/tabela-preco-produto.repository';
import { PedidoUtil } from './pedido.util';

export interface EscolhaDePreco {
  /** Looks through all price tables that the order can reach, not only its own. */
  exibeMelhorPreco: boolean;
  /** Without an order: name of the price table that counts, instead of the product's own price. */
  tabelaPreco?: string;
}

/** What the product search shows beside a product: its price, and the discount that the seller may still give. */
@Service()
export class PrecosDaLista {
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly precoRepository = inject(TabelaPrecoProdutoRepository);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);

  /** Which price rows the list asks for. `pedidoTemp` is the open order of `PedidoUtil`, or none. */
  quais(
    pedidoTemp: PedidoTempModel | undefined,
    { exibeMelhorPreco, tabelaPreco }: EscolhaDePreco,
  ): Trecho | undefined {
    if (!pedidoTemp) return tabelaPreco ? { sql: 't.descricao = ?', valores: [tabelaPreco] } : undefined;
    const partes = this.pedidoUtil.pedidosTempMultiempresa().map((parte) => {
      const { tabelaPrecoId, empresaId } = parte;
      return exibeMelhorPreco || !tabelaPrecoId
        ? this.precoRepository.precosDaParte(pedidoTemp.clienteId, parte)
        : { sql: 'tpp.tabelaPrecoId = ? AND tpp.empresaId = ?', valores: [tabelaPrecoId, empresaId] };
    });
    return juntaTrechos(partes, ' OR ');
  }

  /** `noPrazo`: from a table's price to that at the order's payment term, as the negotiation window will offer it. */
  completa(produto: ProdutoListagemDto, noPrazo: (preco: number) => number): ProdutoListagemDto {
    const { precoProduto, descontoDaTabela: percentualDesconto, percentualDesconto1, percentualgordura } = produto;
    if (precoProduto === undefined) return { ...produto, preco: produto.precoVenda };
    if (precoProduto === null) return produto;
    const descontoMaximo = descontoMaximoDaLinha(
      { percentualDesconto, percentualDesconto1, percentualgordura },
      this.validaFlagsUtil.usaRegraEspecificaDentroDaPcSistemas,
    );
    return { ...produto, preco: noPrazo(precoProduto), descontoMaximo };
  }
}
