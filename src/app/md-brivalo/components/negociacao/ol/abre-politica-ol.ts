/*
 * Collects the figures for the basket window, opens it and waits for its answer. A caller that
 * knows only the id and name of a product comes in through doProduto, which loads it as for a sale
 * and looks up what the basket holds. One that has the data already calls abre directly and picks
 * the quantity itself, with naCesta to help.
 */
import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import type { DadosDaNegociacao, ProdutoEmNegociacao } from '../../../precos/dados-da-negociacao';
import { InsercaoDaConta } from '../../../precos/insercao-da-conta';
import { estoqueNaCesta, precoNaCesta, stNaCesta } from '../../../precos/na-cesta-ol';
import type { RegrasDaNegociacao } from '../../../precos/regras-da-negociacao';
import type { Numero } from '../../../regras/numero';
import { ItemPedidoTempOlRepository } from '../../../repositories/item-pedido-temp-ol.repository';
import { NegociacaoOlComponent } from './negociacao-ol.component';

/** Opens the window through which a product goes into the basket of the logistics operator. Answers whether it did. */
@Service()
export class AbrePoliticaOl {
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly janelaService = inject(JanelaService);
  private readonly messageService = inject(MessageService);
  private readonly insercaoDaConta = inject(InsercaoDaConta);
  private readonly itemRepository = inject(ItemPedidoTempOlRepository);

  /** With the quantity that the basket has of it. */
  async doProduto(produto: Pick<ProdutoEmNegociacao, 'id' | 'nome'>): Promise<boolean> {
    const { passos } = await this.insercaoDaConta.insercao();
    const dados = await passos.carregarProduto(produto, 'venda');
    // Covers a product that is gone, for which the load gives undefined, and one without a policy
    // row. It must stop here, because abre takes the first row without checking.
    if (!dados?.tabelasPrecoProdutoOl.length) {
      await this.messageService.alertaComOk('atencao', 'Esse produto não tem mais uma política OL.');
      return false;
    }
    return this.abre(dados, passos.regras, await this.naCesta(dados));
  }

  /**
   * Needs at least one row in tabelasPrecoProdutoOl. The ST is worked out on the basket's price,
   * not on that of the negotiation.
   */
  async abre(dados: DadosDaNegociacao, regras: RegrasDaNegociacao, quantidadeInserida: Numero): Promise<boolean> {
    const { produto, pedido, tabelasPrecoProdutoOl } = dados;
    const [politicaOl] = tabelasPrecoProdutoOl;
    const preco = precoNaCesta(politicaOl, this.flags.casasDecimais);
    const inserido = await this.janelaService.abreJanela(NegociacaoOlComponent, {
      politicaOl,
      produto,
      pedidoTemp: pedido,
      quantidadeInserida,
      stUnitario: await stNaCesta(regras, dados, pedido.empresaId, preco),
      estoque: estoqueNaCesta(dados, pedido.empresaId),
    });
    // Turns a missing answer into a plain false.
    return !!inserido;
  }

  /**
   * Undefined without an open line, so that a caller can fall back on another quantity.
   */
  async naCesta({ pedido, produto }: DadosDaNegociacao): Promise<Numero> {
    const linha = await this.itemRepository.findAberta({ pedidoTempId: pedido.id, produtoId: produto.id });
    return linha?.quantidadeComprada;
  }
}
