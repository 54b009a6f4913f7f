/*
 * Lists clients with overdue bills, what each owes and how large a part of all clients they are.
 * `busca` reads the debtors and the number of clients side by side and keeps the latter in
 * `qntClientes`, which the totals use afterwards. One flag decides whether the figures are those
 * of the seller at work or of all sellers.
 */
import { Component, inject } from '@angular/core';
import { textoDe } from '../../../../public/arquivos/documento';
import { CargaInicialUtil } from '../../../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { soma } from '../../../../public/util/soma';
import { divide } from '../../../regras/numero';
import { ClienteRepository } from '../../../repositories/cliente.repository';
import { ClienteUtil } from '../../../util/cliente.util';
import { DetalheClientePage } from '../../cliente/detalhe/detalhe-cliente.page';
import { camposDoCliente, COLUNAS_DO_CLIENTE, fantasiaDe, tituloDoCliente } from '../base/linha-do-cliente';
import type { FiltroDoRelatorio, Relatorio } from '../base/relatorio';
import { RelatorioBaseComponent } from '../base/relatorio-base.component';

type Inadimplente = Awaited<ReturnType<ClienteRepository['findAllInadimplentes']>>[number];

/** Who has overdue bills. */
@Component({
  selector: 'app-inadimplentes',
  template: '<app-relatorio [relatorio]="relatorio" />',
  imports: [RelatorioBaseComponent],
})
export class InadimplentesPage {
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly clienteUtil = inject(ClienteUtil);
  private readonly janelaService = inject(JanelaService);
  /**
   * Has to stand above `relatorio`, whose initializer already reads a flag from it.
   */
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);

  /**
   * Not a signal, so a change redraws nothing by itself. It is written before `busca` returns its
   * rows, and so it is in place when the totals of those rows are worked out.
   */
  private qntClientes = 0;

  protected readonly relatorio: Relatorio<Inadimplente> = {
    titulo: 'Inadimplentes',
    tabela: 'TITULO',
    vazio: 'Nenhum lançamento encontrado!',
    altura: 76,
    deTodosOsVendedores: !this.flags.exibeTitulosSomenteDoVendedor,
    periodo: 'livre',
    filtro: { contexto: 'clienteRelatorioInadimplente' },
    busca: (filtro) => this.busca(filtro),
    campos: camposDoCliente,
    linha: (cliente) => ({
      titulo: tituloDoCliente(cliente),
      valor: cliente.saldoDevedorTotal,
      fatos: [`Multa: ${textoDe(cliente.valorMulta, 'numero')} % · ${fantasiaDe(cliente)}`],
      // All of them have overdue bills.
      bloqueio: () => this.clienteUtil.openInfoCliente(cliente.statusAtivo, true),
    }),
    // With 30 debtors among 120 clients the lines read "30 de 120" and a part of 30 * 100 / 120 =
    // 25.0 percent. The first figure counts the rows handed in, so a search lowers it while the
    // 120 stays.
    totais: (clientes) => [
      ['Clientes', `${clientes.length} de ${this.qntClientes}`],
      ['Parte', textoDe(divide(clientes.length * 100, this.qntClientes).toFixed(1), 'porcento')],
      ['Total', soma(clientes, ({ saldoDevedorTotal }) => saldoDevedorTotal)],
    ],
    abre:
      ({ id: clienteId }) =>
      () =>
        this.janelaService.mostraJanela(DetalheClientePage, { clienteId, segmentValue: 'TITULOS' }),
    // The total is summed from the same rows as the document, so it matches its last column.
    pdf: (clientes) => ({
      nome: 'Inadimplentes',
      colunas: [
        ...COLUNAS_DO_CLIENTE,
        { titulo: 'Multa', campo: 'valorMulta', formato: 'porcento' },
        { titulo: 'Dívida', campo: 'saldoDevedorTotal', formato: 'reais' },
      ],
      total: soma(clientes, ({ saldoDevedorTotal }) => saldoDevedorTotal),
    }),
  };

  /**
   * The flag read here also sets `deTodosOsVendedores` above; the two must agree, or the report
   * would name the wrong scope. Without the flag the seller stays undefined.
   */
  private async busca({ inicio, fim, ordernar }: FiltroDoRelatorio): Promise<Inadimplente[]> {
    const vendedorId = this.flags.exibeTitulosSomenteDoVendedor
      ? this.cargaInicialUtil.dadosGerais.vendedorEscolhido.vendedorId
      : undefined;
    // Both reads get the same seller, so the part compares like with like. The count is taken from
    // the first row of its result, which therefore must not be empty. If either read fails, the
    // search fails and the old count is kept.
    const [[{ total }], clientes] = await Promise.all([
      this.clienteRepository.buscaTotalDeClientes(vendedorId),
      this.clienteRepository.findAllInadimplentes({ inicio, fim, vendedorId }),
    ]);
    this.qntClientes = total;
    if (!ordernar) return clientes;
    // 'menor' puts the smallest debt first; any other order given puts the largest first.
    const sentido = ordernar === 'menor' ? 1 : -1;
    return clientes.sort((a, b) => sentido * (a.saldoDevedorTotal - b.saldoDevedorTotal));
  }
}
