import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { paramIn } from '../../public/providers/banco/condicao';
import type { ItemPedidoTempModel, PedidoTempModel } from '../model/pedido.model';
import { precoNoPrazo } from '../regras/preco-com-desconto';
import { reprecifica } from '../regras/reprecifica';
import { ItemPedidoTempRepository } from '../repositories/item-pedido-temp.repository';
import { PrazoRepository } from '../repositories/prazo.repository';
import { PromocaoProdutoRepository } from '../repositories/promocao-produto.repository';
import { TabelaPrecoProdutoRepository } from '../repositories/tabela-preco-produto.repository';

type PrazoDoPedido = Pick<PedidoTempModel, 'codigoPrazo' | 'tabelaPrecoId' | 'empresaId'>;

/** What the payment term of the header does to the prices. */
@Service()
export class PrecosNoPrazo {
  private readonly prazoRepository = inject(PrazoRepository);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly precoRepository = inject(TabelaPrecoProdutoRepository);
  private readonly promocaoProdutoRepository = inject(PromocaoProdutoRepository);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);

  /** `getPrecoVendaProdutoPrazo`: from a table's price to that at the order's term; the same when there is no such term. */
  async noPrazo(pedido: PrazoDoPedido): Promise<(preco: number) => number> {
    const prazo = pedido.codigoPrazo
      ? await this.prazoRepository.findOneByCodigoPrazo(pedido.codigoPrazo, pedido)
      : undefined;
    return (preco) => (prazo ? precoNoPrazo(preco, prazo.acrescimoPrazo, this.validaFlagsUtil.casasDecimais) : preco);
  }

  /**
   * The lines of an order whose term has changed, with their new prices. A price that a promotion or a quantity fixed
   * does not follow the term.
   */
  async reprecifica(antes: PedidoTempModel, depois: PedidoTempModel): Promise<ItemPedidoTempModel[]> {
    const [linhas, noPrazoAntigo, noPrazoNovo] = await Promise.all([
      this.itemPedidoTempRepository.findAllBy({ pedidoTempId: depois.id }),
      this.noPrazo(antes),
      this.noPrazo(depois),
    ]);
    const produtoId = paramIn(linhas.map((linha) => linha.produtoId));
    const tabelaPrecoId = paramIn(linhas.map((linha) => linha.tabelaPrecoId));
    const promocaoId = paramIn(linhas.flatMap((linha) => [linha.promocaoId, linha.promocaoCmvId]));
    const [precos, promocoes] = await Promise.all([
      this.precoRepository.findAllBy({ produtoId, tabelaPrecoId }),
      this.promocaoProdutoRepository.findAllBySeExiste({ produtoId, promocaoId }),
    ]);
    const daPromocao = (linha: ItemPedidoTempModel) =>
      promocoes.some(
        (promocao) =>
          promocao.precoProduto > 0 &&
          promocao.produtoId === linha.produtoId &&
          [linha.promocaoId, linha.promocaoCmvId].includes(promocao.promocaoId),
      );
    return linhas.flatMap((linha) => {
      if (daPromocao(linha)) return [];
      // A table may have one price for wholesale and one for retail.
      const preco = precos.find(
        (daTabela) =>
          daTabela.produtoId === linha.produtoId &&
          daTabela.tabelaPrecoId === linha.tabelaPrecoId &&
          daTabela.empresaId === linha.empresaId &&
          noPrazoAntigo(daTabela.precoProduto) === linha.valor,
      );
      return preco ? reprecifica(linha, noPrazoNovo(preco.precoProduto), this.validaFlagsUtil.casasDecimais) : [];
    });
  }
}
