/*
 * Adapts the negotiation's general rules in three points: which prices count as granted, how ST is
 * found, and how a sale changes the budget. ST and budget both start from the table's price less
 * its highest discount, but only the budget also depends on the price that is charged. Flags of
 * the account can switch either of them off, and then they are 0 and not missing.
 */
import { inject, Injectable } from '@angular/core';
import { arredonda } from '../../../public/util/arredonda';
import type { ItemPedidoTempModel } from '../../model/pedido.model';
import type { LinhaDePreco, PrecoOferecido, ProdutoNaVenda } from '../../precos/dados-da-negociacao';
import { RegrasDaNegociacao } from '../../precos/regras-da-negociacao';
import { calculaSt, type CalculaImpostos } from '../../regras/impostos';
import { precoComDesconto } from '../../regras/preco-com-desconto';
import type { CalculaVerba, ValorDaVerba, VendaDoItem } from '../../regras/verba';
import { ItemPedidoNegociacaoTempRepository } from './repositories/item-pedido-negociacao-temp.repository';
import { SbtSankhyaRepository } from './repositories/repositorios-simples';

@Injectable()
export class RegrasSankhya extends RegrasDaNegociacao {
  private readonly sbtSankhyaRepository = inject(SbtSankhyaRepository);
  private readonly itemNegociacaoRepository = inject(ItemPedidoNegociacaoTempRepository);

  override async precoConcedido(
    { produtoId, valorLiquidoItem }: ItemPedidoTempModel,
    clienteId: number,
  ): Promise<boolean> {
    const concedidos = await this.itemNegociacaoRepository.findAllConcedidosAoCliente(clienteId);
    // Product and net price must both match exactly. A price that differs from the granted one,
    // even a higher one, isn't covered by it.
    return concedidos.some((item) => item.produtoId === produtoId && item.valorLiquidoItem === valorLiquidoItem);
  }

  /** On the table's price less the discount that it allows, whatever the item is sold for. */
  override async impostos(
    { empresaId, precoProduto }: LinhaDePreco,
    { produto, cliente }: ProdutoNaVenda,
  ): Promise<CalculaImpostos> {
    const { naoUsaCalculoSt, naoCalculaSt, casasDecimais } = this.flags;
    // Without a client there is no fiscal class to look the rate up by, so the ST is 0 as well,
    // and the query is spared.
    if (naoUsaCalculoSt || naoCalculaSt || !cliente) return () => ({ st: 0 });
    const classificacaoCliente = cliente.classificacaoFiscal;
    const daVenda = { empresaId, classificacaoCliente };
    // The rate is read once per price line; the function returned below can then be called for
    // each typed price without another query.
    const [taxa] = await this.sbtSankhyaRepository.findAllDaChave('produtoId', produto.id, daVenda);
    // The sale price only decides whether there is ST at all: none or 0 gives 0, while 95 and 85
    // give the same amount.
    return ({ precoVenda, descontoMaximo }) => ({
      st: precoVenda ? calculaSt(precoComDesconto(precoProduto, descontoMaximo), taxa, casasDecimais) : 0,
    });
  }

  override verba(_linha: PrecoOferecido): CalculaVerba {
    return this.flags.usaVerbaSankhya ? calculaVerbaSankhya : () => 0;
  }
}

export function calculaVerbaSankhya(venda: VendaDoItem, casasDecimais: number): ValorDaVerba {
  // Rounded before the subtraction, so that the budget counts from a price that can really be
  // charged.
  const menorPreco = precoComDesconto(venda.precoBase, venda.descontoMaximo, casasDecimais);
  // Positive above the lowest price, negative below it. A missing quantity gives 0, but a missing
  // price counts as 0: ten pieces with a lowest price of 90 then give −900.
  return arredonda(((venda.precoVenda ?? 0) - menorPreco) * (venda.quantidadeInserida ?? 0), casasDecimais);
}
export default RegrasSankhya;
