/*
 * Adds two rules to the shared negotiation: the margin shown with a price, and the taxes, which
 * are calculated by the inherited sbtVorlanUtil from the order's client, the product and the
 * company of the price line.
 */
import { inject, Injectable } from '@angular/core';
import type { LinhaDePreco, ProdutoNaVenda } from '../../precos/dados-da-negociacao';
import { RegrasDaNegociacao } from '../../precos/regras-da-negociacao';
import type { CalculaImpostos } from '../../regras/impostos';
import { MargemVendaRepository } from './repositories/repositorios-simples';

@Injectable()
export class RegrasVorlan extends RegrasDaNegociacao {
  private readonly margemRepository = inject(MargemVendaRepository);

  override async colunasDoPreco(_linha: LinhaDePreco, { produto }: ProdutoNaVenda): Promise<Partial<LinhaDePreco>> {
    // The first row found for the product counts. Without a row mpm is undefined, and the
    // negotiation window then leaves its cell out.
    const [margem] = await this.margemRepository.findAllDaChave('produtoId', produto.id);
    return { mpm: margem?.mpm };
  }

  override impostos({ empresaId }: LinhaDePreco, { pedido, produto }: ProdutoNaVenda): Promise<CalculaImpostos> {
    return this.sbtVorlanUtil.impostos(pedido.clienteId, produto, empresaId);
  }
}
export default RegrasVorlan;
