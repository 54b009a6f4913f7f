/*
 * Lists the orders of a period with the state of each, and lets the user keep to one state. The
 * states on offer are not fixed: each search collects them from the orders it finds and leaves
 * them in the page for the filter. The choice of a state is applied here, after the query, while
 * period and seller go to the repository. A tap opens the items of the order.
 */
import { Component, inject } from '@angular/core';
import { textoDe } from '../../../../public/arquivos/documento';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { Relogio } from '../../../../public/relogio';
import { arredonda } from '../../../../public/util/arredonda';
import { codigoENome } from '../../../../public/util/codigo-e-nome';
import { esteMes } from '../../../../public/util/periodo';
import { soma } from '../../../../public/util/soma';
import { type PedidoStatus, PedidosStatusRepository } from '../../../repositories/pedidos-status.repository';
import { junta } from '../base/junta';
import type { FiltroDoRelatorio, Relatorio } from '../base/relatorio';
import { RelatorioBaseComponent } from '../base/relatorio-base.component';
import { DetalheRelStatusPedidoPage } from './detalhe-rel-status-pedido/detalhe-rel-status-pedido.page';

/** What the ERP made of the orders. */
@Component({
  selector: 'app-rel-status-pedidos',
  template: '<app-relatorio [relatorio]="relatorio" />',
  imports: [RelatorioBaseComponent],
})
export class RelStatusPedidosPage {
  private readonly janelaService = inject(JanelaService);
  private readonly pedidosStatusRepository = inject(PedidosStatusRepository);
  private readonly flags = inject(ValidaFlagsUtil);

  /**
   * The states found by the last search; the filter has none to offer until one has run.
   */
  private situacoes: readonly string[] = [];

  protected readonly relatorio: Relatorio<PedidoStatus> = {
    titulo: 'Status dos Pedidos',
    tabela: 'pedidos_status',
    vazio: 'Nenhum lançamento encontrado!',
    altura: 88,
    periodo: esteMes(inject(Relogio).agora()),
    porVendedor: true,
    filtro: {
      titulo: 'Status Pedido',
      secoes: () => [{ chave: 'situacao', opcoes: this.situacoes.map((texto) => ({ valor: texto, texto })) }],
    },
    busca: (filtro) => this.busca(filtro),
    campos: ({ cod_pedido, situacao, clienteId, razaoSocial, fantasia }) => [
      cod_pedido,
      situacao,
      clienteId,
      razaoSocial,
      fantasia,
    ],
    // Without a known client the code of the order moves up into the title, and its place among
    // the facts stays blank.
    linha: ({ cod_pedido, data_digitacao, valor_total, situacao, clienteId, razaoSocial }) => ({
      titulo: clienteId ? codigoENome(clienteId, razaoSocial) : cod_pedido,
      valor: Number(valor_total) || 0,
      // Beside the value there is no room for the day.
      fatos: [clienteId ? cod_pedido : '', junta(textoDe(data_digitacao, 'data'), situacao)],
    }),
    totais: (pedidos) => [
      ['Pedidos', textoDe(pedidos.length, 'numero')],
      ['Total', soma(pedidos, ({ valor_total }) => this.valorDe(valor_total))],
    ],
    abre: (pedidoStatus) => () => this.janelaService.mostraJanela(DetalheRelStatusPedidoPage, { pedidoStatus }),
  };

  /**
   * What is left of the filter once seller and choices are taken out goes to the repository as the
   * period, along with any other fields it has.
   */
  private async busca({ vendedorId, escolhas, ...dias }: FiltroDoRelatorio): Promise<readonly PedidoStatus[]> {
    const pedidos = await this.pedidosStatusRepository.findAllDoPeriodo(dias, vendedorId);
    // Collected before the choice is applied; otherwise choosing FATURADO would leave only
    // FATURADO to choose. The Set drops the repeats.
    this.situacoes = [...new Set(pedidos.map(({ situacao }) => situacao))].sort();
    const situacao = escolhas['situacao']?.[0];
    return situacao ? pedidos.filter((pedido) => pedido.situacao === situacao) : pedidos;
  }

  /** The ERP's report may hold a text in the place of a figure. */
  private valorDe(valor: number): number {
    // Number('n/d') is NaN, which becomes 0 here; a single NaN would turn the whole sum into NaN.
    // Each value is rounded before it is added, so with two decimals 10.004 counts as 10.
    return arredonda(Number(valor) || 0, this.flags.casasDecimais);
  }
}
