import { inject, Injectable } from '@angular/core';
import type { PrecoNoPrazo, VendaDasOfertas } from '../../precos/dados-da-negociacao';
import { RegrasDaNegociacao } from '../../precos/regras-da-negociacao';
import type { InicioDoDesconto } from '../../regras/desconto';
import type { FaixaDeDesconto } from '../../regras/faixas';
import type { Numero } from '../../regras/numero';
import { ItemPedidoTempRepository } from '../../repositories/item-pedido-temp.repository';

const SEM_DESCONTO = { semDesconto: true, percentualDesconto: 0, percentualDesconto1: 0 };

/** The price tables give no discount until the lines of the order have opened them. */
@Injectable()
class RegrasIvra extends RegrasDaNegociacao {
  private readonly linhas = inject(ItemPedidoTempRepository);

  override async condicoesDosPrecos<P extends PrecoNoPrazo>(
    precos: readonly P[],
    { pedido }: VendaDasOfertas,
  ): Promise<readonly P[]> {
    if (!pedido.id || (await this.linhas.descontoTotvsRmHabilitado(pedido))) return precos;
    return precos.map((preco) => ({ ...preco, ...SEM_DESCONTO }));
  }

  override faixasDeDesconto(linha: PrecoNoPrazo): FaixaDeDesconto[] {
    return linha.semDesconto ? [] : super.faixasDeDesconto(linha);
  }

  override tetoDoDesconto(linha: PrecoNoPrazo, quantidade: Numero): Numero {
    return linha.semDesconto ? 0 : super.tetoDoDesconto(linha, quantidade);
  }

  override descontoInicial(inicio: InicioDoDesconto, linha: PrecoNoPrazo): Numero {
    return linha.semDesconto && !inicio.abreComDescontoZero ? 0 : super.descontoInicial(inicio, linha);
  }
}
export default RegrasIvra;
