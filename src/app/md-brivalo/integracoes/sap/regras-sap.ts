import { Injectable } from '@angular/core';
import type {
  DadosDaNegociacao,
  PrecoNoPrazo,
  PrecoOferecido,
  VendaDasOfertas,
} from '../../precos/dados-da-negociacao';
import type { PromocaoLida } from '../../precos/le-promocoes';
import type { Negociacao } from '../../precos/passos-da-negociacao';
import type { Checagens } from '../../regras/checagens';
import { abaixoDoMinimo, CHECAGENS_DO_ITEM, type ItemAInserir } from '../../regras/checagens-do-item';
import { type EscolhaDePromocao, RegrasDaNegociacao } from '../../precos/regras-da-negociacao';
import type { ItemPedidoTempModel, PedidoTempModel } from '../../model/pedido.model';
import { precoComDescontos } from '../../regras/preco';
import type { CamposDaEscolha } from '../../regras/promocao';
import { calculaDescontoEVerba, type CalculaVerba } from '../../regras/verba';
import type { LinhaDoPedido } from '../../repositories/item-pedido-temp.repository';
import type { UmOuTodos } from '../../repositories/promocao.repository';

@Injectable()
class RegrasSap extends RegrasDaNegociacao {
  /** The money of a discount is rounded like a price. */
  override casasDoDesconto(): number {
    return this.flags.casasDecimais;
  }

  override promocaoDoPedido({ promocaoId }: PedidoTempModel): number {
    return promocaoId;
  }

  /** In the free zone only those granted under the price table of the first company, and what the line was sold in. */
  override async promocoes(produtoId: UmOuTodos, venda: VendaDasOfertas): Promise<PromocaoLida[]> {
    const { partes, linhasDoPedido } = venda;
    const daTabela = (tabelaPrecoId?: number) =>
      this.lePromocoes.le(produtoId, venda, this.integracao.promocoes, tabelaPrecoId);
    if (!this.flags.utilizaRegraZonaFranca) return daTabela();
    const concedidas = await daTabela(partes[0].tabelaPrecoId);
    const vendida = (linha: LinhaDoPedido, promocao: PromocaoLida) =>
      linha.produtoId === promocao.produtoId && linha.promocaoCmvId === promocao.promocaoId;
    const outras = linhasDoPedido.filter(
      (linha) =>
        linha.promocaoCmvId &&
        [linha.produtoId, 'todos'].includes(produtoId) &&
        !concedidas.some((promocao) => vendida(linha, promocao)),
    );
    if (!outras.length) return concedidas;
    const todas = await daTabela();
    return [...concedidas, ...todas.filter((promocao) => outras.some((linha) => vendida(linha, promocao)))];
  }

  override getPrecoVenda({
    precoProduto,
    percentualDesconto,
  }: {
    precoProduto: number;
    percentualDesconto: number;
  }): number {
    return precoComDescontos(precoProduto, percentualDesconto, 0, this.flags.casasDecimais, this.casasDoDesconto());
  }

  /** A promotion brings its own discount, whatever was saved, and frees neither a locked price nor a bonus. */
  override camposDaPromocao(escolha: EscolhaDePromocao): CamposDaEscolha {
    const { promocao, linha, destino } = escolha;
    if (!promocao) return super.camposDaPromocao(escolha);
    return {
      ...super.camposDaPromocao({ ...escolha, salvo: null }),
      descontoEPrecoHabilitados: destino !== 'bonificacao' && this.usaDescontoNegociado(linha),
    };
  }

  override usaDescontoNegociado(linha: PrecoNoPrazo): boolean {
    return linha.conta_corrente !== 'N' && super.usaDescontoNegociado(linha);
  }

  /** The product has a minimum price too, below which only a CMV promotion sells it. */
  override readonly checagens: Checagens<ItemAInserir> = {
    ...CHECAGENS_DO_ITEM,
    precoMinimoMercadoria: (item) =>
      CHECAGENS_DO_ITEM.precoMinimoMercadoria(item) ??
      (item.temPromocaoCmv ? undefined : abaixoDoMinimo(item.precoVenda, item.precoMinimoTabProduto)),
  };

  override verba(linha: PrecoOferecido, dados: DadosDaNegociacao): CalculaVerba {
    const estoque = this.estoqueDaVerba(linha, dados);
    return (venda, casasDecimais) => {
      const { precoBase, descontoMaximo } = venda;
      // Rounded twice, the price at the highest discount can lie a cent below the one that budget is measured from.
      const menorPreco = precoComDescontos(precoBase, descontoMaximo, 0, casasDecimais, casasDecimais);
      if (venda.precoVenda === menorPreco) return 0;
      const opcoes = { precoVendaParaVerba: precoBase, estoque, casasDecimais, casasDoDesconto: null };
      return calculaDescontoEVerba(venda, opcoes).verbaProduto;
    };
  }

  override colunasProprias({ item }: Negociacao): Partial<ItemPedidoTempModel> {
    return this.flags.utilizaRegraZonaFranca ? { valorSt: 0, despAcessoriasItem: item.stTotal } : {};
  }
}
export default RegrasSap;
