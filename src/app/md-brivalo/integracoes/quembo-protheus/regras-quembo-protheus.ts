import { inject, Injectable } from '@angular/core';
import type { LinhaDePreco, PrecoNoPrazo, ProdutoNaVenda } from '../../precos/dados-da-negociacao';
import { type PrecoComFaixas, RegrasDaNegociacao } from '../../precos/regras-da-negociacao';
import { descontoMaximoDaLinha } from '../../regras/desconto';
import { comDescontosPorQuantidade, type FaixaDeDesconto } from '../../regras/faixas';
import type { CalculaImpostos } from '../../regras/impostos';
import { DescontoProgressivoQuemboProtheusUtil } from './desconto-progressivo-quembo-protheus.util';

@Injectable()
class RegrasQuemboProtheus extends RegrasDaNegociacao {
  private readonly descontoProgressivo = inject(DescontoProgressivoQuemboProtheusUtil);

  override async colunasDoPreco(
    _linha: LinhaDePreco,
    { produto: { id }, destino }: ProdutoNaVenda,
  ): Promise<Partial<LinhaDePreco>> {
    const degraus = destino === 'venda' ? await this.descontoProgressivo.degraus([id]) : undefined;
    return { descontosPorQuantidade: degraus?.get(id) };
  }

  /** The ERP adds the taxes. */
  override async impostos(): Promise<CalculaImpostos> {
    return () => ({ st: 0 });
  }

  override faixasDeDesconto(linha: PrecoComFaixas): FaixaDeDesconto[] {
    const daLinha = super.faixasDeDesconto(linha);
    if (!linha.descontosPorQuantidade?.length) return daLinha;
    const descontoMaximo = daLinha.length
      ? linha.percentualDesconto
      : descontoMaximoDaLinha(linha, this.usaDescontosDaPcSistemas);
    const preco = { precoProduto: linha.precoBase, descontoMaximo };
    return comDescontosPorQuantidade(daLinha, linha.descontosPorQuantidade, preco);
  }

  override usaDescontoNegociado(linha: PrecoNoPrazo): boolean {
    return this.flags.usaRotinaPedidosClienteEntrega || super.usaDescontoNegociado(linha);
  }
}
export default RegrasQuemboProtheus;
