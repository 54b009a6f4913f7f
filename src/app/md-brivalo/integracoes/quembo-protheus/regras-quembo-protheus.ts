/*
 * Adapts the negotiation rules for one integration, mainly by adding discounts that depend on
 * quantity. The steps are read once per set of prices in condicoesDosPrecos and travel on each
 * price as descontosPorQuantidade. Later faixasDeDesconto finds them there and merges them with
 * the bands that the line has already.
 */
import { inject, Injectable } from '@angular/core';
import type { PedidoTempModel } from '../../model/pedido.model';
import type { PrecoNoPrazo, VendaDasOfertas } from '../../precos/dados-da-negociacao';
import { type PrecoComFaixas, RegrasDaNegociacao } from '../../precos/regras-da-negociacao';
import type { Destino } from '../../repositories/linhas-do-destino';
import { descontoMaximoDaLinha } from '../../regras/desconto';
import { comDescontosPorQuantidade, type FaixaDeDesconto } from '../../regras/faixas';
import type { CalculaImpostos } from '../../regras/impostos';
import { DescontoProgressivoQuemboProtheusUtil } from './desconto-progressivo-quembo-protheus.util';

@Injectable()
class RegrasQuemboProtheus extends RegrasDaNegociacao {
  private readonly descontoProgressivo = inject(DescontoProgressivoQuemboProtheusUtil);

  override async condicoesDosPrecos<P extends PrecoNoPrazo>(
    precos: readonly P[],
    _venda: VendaDasOfertas,
    destino: Destino,
  ): Promise<readonly P[]> {
    if (destino !== 'venda') return precos;
    // A product may have several prices, so the Set asks for its steps once. One without steps
    // gets undefined, which faixasDeDesconto treats as having none.
    const degraus = await this.descontoProgressivo.degraus([...new Set(precos.map(({ produtoId }) => produtoId))]);
    return precos.map((preco) => ({ ...preco, descontosPorQuantidade: degraus.get(preco.produtoId) }));
  }

  override promocaoDoPedido({ promocaoCmvId }: PedidoTempModel): number {
    return promocaoCmvId ?? 0;
  }

  /** The ERP adds the taxes. */
  override async impostos(): Promise<CalculaImpostos> {
    return () => ({ st: 0 });
  }

  override faixasDeDesconto(linha: PrecoComFaixas): FaixaDeDesconto[] {
    const daLinha = super.faixasDeDesconto(linha);
    if (!linha.descontosPorQuantidade?.length) return daLinha;
    // The ceiling passed on with the steps is the line's own percentage when it has bands, and is
    // worked out from the line when it has none.
    const descontoMaximo = daLinha.length
      ? linha.percentualDesconto
      : descontoMaximoDaLinha(linha, this.usaDescontosDaPcSistemas);
    return comDescontosPorQuantidade(daLinha, linha.descontosPorQuantidade, descontoMaximo);
  }

  override usaDescontoNegociado(linha: PrecoNoPrazo): boolean {
    return this.flags.usaRotinaPedidosClienteEntrega || super.usaDescontoNegociado(linha);
  }
}
export default RegrasQuemboProtheus;
