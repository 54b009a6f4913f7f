/*
 * Finds the quantity discounts of products in two queries, first the discount units of the
 * products and then the steps of those units, and groups them by product. The ceiling per line
 * builds on that map and leaves the calculation to `TetosDasLinhas`. Both depend on the delivery
 * routine: with its flag off the map is empty and no line is passed on.
 */
import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { paramIn } from '../../../public/providers/banco/condicao';
import { TetosDasLinhas } from '../../precos/tetos-das-linhas';
import type { DescontoPorQuantidade } from '../../regras/faixas';
import type { ItemDaLista } from '../../repositories/repositorio-itens';
import { DescontoProgressivoRepository, UnDescontoRepository } from './repositories/repositorios-simples';

/** Discounts that grow with the quantity of a product, whatever the price table. */
@Service()
export class DescontoProgressivoQuemboProtheusUtil {
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly tetosDasLinhas = inject(TetosDasLinhas);
  private readonly unDescontoRepository = inject(UnDescontoRepository);
  private readonly descontoProgressivoRepository = inject(DescontoProgressivoRepository);

  /** By product, the smallest quantity first. */
  async degraus(produtosIds: readonly number[]): Promise<ReadonlyMap<number, readonly DescontoPorQuantidade[]>> {
    // Also spares a query with an empty list of ids.
    if (!this.flags.usaRotinaPedidosClienteEntrega || !produtosIds.length) return new Map();
    const unidades = await this.unDescontoRepository.findAllBySeExiste({ produtoId: paramIn(produtosIds) });
    if (!unidades.length) return new Map();
    // One query covers the steps of all units; they are divided by unit in memory afterwards.
    const degraus = await this.descontoProgressivoRepository.findAllBySeExiste({
      unDescontoId: paramIn(unidades.map(({ id }) => id)),
    });
    // Quantities 50 and 10 come out as 10 and 50. The sort works on the array made by `filter` and
    // `map`, so the rows read stay in their order.
    const daUnidade = (unidade: number) =>
      degraus
        .filter(({ unDescontoId }) => unDescontoId === unidade)
        .map(({ quantidade, percentualDesconto }) => ({ quantidade, desconto: percentualDesconto }))
        .sort((a, b) => a.quantidade - b.quantidade);
    // The steps know only their unit, so the unit row is what leads back to the product. A unit
    // without steps gives its product an empty list, not a missing key.
    return new Map(unidades.map(({ id, produtoId }) => [produtoId, daUnidade(id)]));
  }

  /** Percent, by line: what the quantity of a line allows. Those of promotions, and of products without steps, have none. */
  async calcularDescontoMaximoProdutosPedidoTemp(itens: readonly ItemDaLista[]): Promise<ReadonlyMap<number, number>> {
    const degraus = await this.degraus(itens.map(({ produtoId }) => produtoId));
    // Lines whose product has no entry are left out here, so the lookup in the next step finds a
    // list for each line. Two lines of one product share the same steps.
    const comDegraus = itens.filter(({ produtoId }) => degraus.has(produtoId));
    return this.tetosDasLinhas.le(comDegraus, ({ produtoId }) => ({ descontosPorQuantidade: degraus.get(produtoId) }));
  }
}
