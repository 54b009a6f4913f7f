/*
 * Loads the cost and commission rows for the items of the order and shows both as percentages. A
 * change in the list of items starts the resource, whose loader reads the tables and has
 * cmvFinanceiro and comissaoMedia do the sums; linhas formats what comes back. An undefined
 * percentage drops its row, and without rows the card is not drawn.
 */
import { Component, computed, inject, resource } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { paramIn } from '../../../public/providers/banco/condicao';
import { LinhasDeTotaisComponent } from '../../pages/pedido/blocos/linhas-de-totais.component';
import { cmvFinanceiro, comissaoMedia } from './indicadores-do-pedido';
import { unidadesDaLinha } from '../../regras/unidades';
import { ClienteRepository } from '../../repositories/cliente.repository';
import type { ItemDaLista } from '../../repositories/repositorio-itens';
import { DadosComissaoRepository, DadosRentabilidadeRepository } from '../../repositories/repositorios-simples';
import { PedidoUtil } from '../../util/pedido.util';

/**
 * The percent style multiplies by 100, hence the division in linhas: 16.67 goes in as 0.1667 and
 * reads 16,67%.
 */
const PORCENTO = new Intl.NumberFormat('pt-BR', { style: 'percent', maximumFractionDigits: 4 });

/** What the whole order costs the company, and what it earns the seller. */
@Component({
  selector: 'indicadores-do-pedido',
  template: `
    @if (linhas().length) {
      <section class="cartao"><linhas-de-totais [linhas]="linhas()" /></section>
    }
  `,
  imports: [LinhasDeTotaisComponent],
})
export class IndicadoresComponent {
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly rentabilidadeRepository = inject(DadosRentabilidadeRepository);
  private readonly comissaoRepository = inject(DadosComissaoRepository);

  private readonly percentuais = resource({
    // This list alone starts a new load, since signals read inside the loader are not tracked. An
    // empty list runs it too, because only undefined keeps a resource idle.
    params: () => this.pedidoUtil.produtosInseridosPedido(),
    loader: async ({ params: itens }) => {
      return { cmv: await this.getCmvPedido(itens), comissao: await this.getComissaoPedido(itens) };
    },
  });
  protected readonly linhas = computed(() => {
    // After a failed load value() would throw, so hasValue has to be asked first.
    if (!this.pedidoUtil.produtosInseridosPedido().length || !this.percentuais.hasValue()) return [];
    const { cmv, comissao } = this.percentuais.value();
    return [
      { nome: 'CMV do pedido', percentual: cmv },
      { nome: 'Comissão do pedido', percentual: comissao },
    ].flatMap(({ nome, percentual }) =>
      percentual === undefined ? [] : { nome, valor: PORCENTO.format(percentual / 100) },
    );
  });

  /** Undefined where the account sends no costs of these products. */
  private async getCmvPedido(itens: readonly ItemDaLista[]): Promise<number | undefined> {
    const { clienteId, empresaId } = this.pedidoUtil.pedidoTemp()!;
    const uf = await this.clienteRepository.findUf(clienteId);
    // Costs are looked up by company and state, so without a state there are none to find.
    if (!uf) return undefined;
    const produtoId = paramIn(itens.map((item) => item.produtoId));
    const custos = await this.rentabilidadeRepository.findAllBySeExiste({ empresaId, uf, produtoId });
    if (!custos.length) return undefined;
    return cmvFinanceiro(
      itens.map(({ produtoId: id, valorLiquidoItem }) => {
        // A product without a cost row counts as 0 while its price still enters the total, which
        // lowers the percentage.
        return { valorLiquidoItem, custoFinanceiro: custos.find((custo) => custo.produtoId === id)?.custoFinanceiro };
      }),
      this.flags.casasDecimais,
    );
  }

  /** Undefined where the account sends no rates for these products. */
  private async getComissaoPedido(itens: readonly ItemDaLista[]): Promise<number | undefined> {
    const produtoId = paramIn(itens.map((item) => item.produtoId));
    const taxas = await this.comissaoRepository.findAllBySeExiste({ produtoId });
    if (!taxas.length) return undefined;
    return comissaoMedia(
      itens.map((item) => {
        // The query asks by product alone, so the price table is matched here. Where rates exist
        // but none is for the item's table, the item earns 0: the row then shows a low or zero
        // percentage instead of vanishing.
        const taxa = taxas.find((t) => t.produtoId === item.produtoId && t.tabelaPrecoId === item.tabelaPrecoId);
        return { ...item, unidades: unidadesDaLinha(item, this.flags), perComissao: taxa?.perComissao };
      }),
      this.flags.casasDecimais,
    );
  }
}
