/*
 * Reports the sales of each day, for one seller or for all, with a choice of order and a total and
 * average. The report component passes the seller and the chosen order to the search, which first
 * fetches the days through busca and then sorts them on the device.
 */
import { Component, inject } from '@angular/core';
import { RelatorioBaseComponent } from '../../../md-brivalo/pages/relatorios/base/relatorio-base.component';
import type { Relatorio } from '../../../md-brivalo/pages/relatorios/base/relatorio';
import { divide } from '../../../md-brivalo/regras/numero';
import { PedidoRepository } from '../../../md-brivalo/repositories/pedido.repository';
import { KpiTotalDiaRepository } from '../../../md-brivalo/repositories/repositorios-simples';
import { textoDe } from '../../../public/arquivos/documento';
import { carimboDoDia } from '../../../public/util/dia';
import { soma } from '../../../public/util/soma';
import { TODOS } from '../../todos';

/**
 * Taken from what the order query returns, so a change there shows up here as a type error.
 */
type Dia = Awaited<ReturnType<PedidoRepository['findVendasPorDiaNoMesAtual']>>[number];

/**
 * The keys are at once the labels, the values of the filter and the lookup for sorting. The first
 * one is the default, so their order matters.
 */
const ORDENS: Record<string, (a: Dia, b: Dia) => number> = {
  'Mais recente': (a, b) => carimboDoDia(b.data) - carimboDoDia(a.data),
  'Mais antigo': (a, b) => carimboDoDia(a.data) - carimboDoDia(b.data),
  'Maior valor': (a, b) => b.valor - a.valor,
  'Menor valor': (a, b) => a.valor - b.valor,
};
const [MAIS_RECENTE] = Object.keys(ORDENS);

/** What a seller or all of them sold on each day. */
@Component({
  selector: 'app-dia',
  template: '<app-relatorio [relatorio]="relatorio" />',
  imports: [RelatorioBaseComponent],
})
export class DiaPage {
  private readonly kpiTotalDiaRepository = inject(KpiTotalDiaRepository);
  private readonly pedidoRepository = inject(PedidoRepository);

  protected readonly relatorio: Relatorio<Dia> = {
    titulo: 'Vendas por dia',
    noMenu: true,
    vazio: 'Nenhum resultado encontrado!',
    altura: 56,
    porVendedor: true,
    filtro: {
      titulo: 'Ordenar',
      secoes: () => [{ chave: 'ordem', opcoes: Object.keys(ORDENS).map((texto) => ({ valor: texto, texto })) }],
      padrao: { ordem: [MAIS_RECENTE] },
    },
    // The choice arrives as a list, of which the first entry counts; without one the newest day
    // comes first.
    busca: async ({ vendedorId, escolhas }) => {
      const dias = await this.busca(vendedorId);
      return dias.sort(ORDENS[escolhas['ordem']?.[0] ?? MAIS_RECENTE]);
    },
    linha: ({ data, valor }) => ({ titulo: textoDe(data, 'data'), valor, fatos: [] }),
    // The average is over the days listed, not those of the calendar: two days with 100 and 200
    // give a total of 300 and an average of 150.
    totais: (dias) => {
      const total = soma(dias, ({ valor }) => valor);
      return [
        ['Total', total],
        ['Média por dia', divide(total, dias.length)],
      ];
    },
  };

  /** What the ERP doesn't work out follows from the orders. */
  private async busca(vendedorId?: number): Promise<Dia[]> {
    return (await this.kpiTotalDiaRepository.tableExists())
      ? this.kpiTotalDiaRepository.findAllBy({ vendedorId: vendedorId ?? TODOS })
      : this.pedidoRepository.findVendasPorDiaNoMesAtual(vendedorId);
  }
}
