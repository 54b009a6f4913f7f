/*
 * Adapts the price negotiation to Kaldor: cash discount, refund, ST and bonuses at the full price.
 * In a cash sale condicoesDosPrecos has to come before the rest, since it moves
 * percentualDescontoAVista into descontoAvista, the only field in which getPrecoVenda and
 * descontoInicial look for it.
 */
import { inject, Injectable } from '@angular/core';
import type { LinhaDePreco, PrecoNoPrazo, ProdutoNaVenda, VendaDasOfertas } from '../../precos/dados-da-negociacao';
import { RegrasDaNegociacao } from '../../precos/regras-da-negociacao';
import type { InicioDoDesconto } from '../../regras/desconto';
import type { CalculaImpostos } from '../../regras/impostos';
import type { Numero } from '../../regras/numero';
import { parteDe } from '../../regras/preco-com-desconto';
import { ProdutoRepository } from '../../repositories/produto.repository';
import { calculaStKaldor } from './st-kaldor';
import { SbtKaldorUtil } from './sbt-kaldor.util';

@Injectable()
class RegrasKaldor extends RegrasDaNegociacao {
  private readonly produtoRepository = inject(ProdutoRepository);
  private readonly sbtKaldorUtil = inject(SbtKaldorUtil);

  override async condicoesDosPrecos<P extends PrecoNoPrazo>(
    precos: readonly P[],
    { pedido }: VendaDasOfertas,
  ): Promise<readonly P[]> {
    if (pedido.avista !== 1 || !this.flags.utilizaPercentualDescontoAvista) return precos;
    // The price has it already: as a financial discount it would be given twice.
    return precos.map((preco) => {
      return { ...preco, descontoAvista: preco.percentualDescontoAVista, percentualDescontoAVista: 0 };
    });
  }

  override async colunasDoPreco(linha: LinhaDePreco, { produto }: ProdutoNaVenda): Promise<Partial<LinhaDePreco>> {
    const repasse = await this.produtoRepository.buscaProdutosComRepasseKaldor(produto.id, linha.empresaId);
    // precoBase goes in as precoProduto, so that the discount comes off the base price: 100 less
    // 10 % is 90, and a refund of 3 % on that is 2.70.
    const precoLiquido = this.getPrecoVenda({ ...linha, precoProduto: linha.precoBase });
    return {
      valorRepasse: parteDe(precoLiquido, repasse?.percentualRepasse),
      // The window has no input for a discount that the budget pays.
      existeVerbaBonificada: false,
    };
  }

  /** In a cash sale the price that the item opens with. */
  override getPrecoVenda(linha: { precoProduto: number; percentualDesconto: number; descontoAvista?: number }): number {
    // A cash discount of 0 or null falls through to that of the table: 3 % in cash turns 100 into
    // 97, while 0 in cash and 10 % in the table give 90.
    return super.getPrecoVenda({ ...linha, percentualDesconto: linha.descontoAvista || linha.percentualDesconto });
  }

  override async impostos(linha: LinhaDePreco, { pedido, produto }: ProdutoNaVenda): Promise<CalculaImpostos> {
    if (this.flags.naoUsaCalculoSt || this.flags.naoCalculaSt) return () => ({ st: 0 });
    // The rates are awaited once per line, so that the returned function can answer at once for
    // each new price. A price of 0 or null gives an ST of 0.
    const tributacao = await this.sbtKaldorUtil.tributacao(pedido.clienteId, produto.id, linha.empresaId);
    const { valorMaxConsumidor } = linha;
    return ({ precoVenda }) => ({
      st: precoVenda ? calculaStKaldor(precoVenda, { ...tributacao, valorMaxConsumidor }, this.flags.casasDecimais) : 0,
    });
  }

  override bonusNoPrecoCheio(): boolean {
    return this.flags.usaBonificacao;
  }

  override descontoInicial(inicio: InicioDoDesconto, linha: PrecoNoPrazo): Numero {
    // Has to agree with getPrecoVenda, or the item would open with a discount that does not match
    // its price.
    if (linha.descontoAvista && !inicio.abreComDescontoZero) return linha.descontoAvista;
    return super.descontoInicial(inicio, linha);
  }
}
export default RegrasKaldor;
