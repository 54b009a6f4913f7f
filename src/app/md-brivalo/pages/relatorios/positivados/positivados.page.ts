/*
 * Lists the clients with purchases in a period and sets them against the number of clients of the
 * seller. A search runs two queries, keeps the count in the page and has the positivation helper
 * refine the rows; the totals then combine the rows handed in with the kept count. So busca must
 * have finished before totais is called. The same helper supplies the channels for the filter and
 * the base of each row.
 */
import { Component, inject } from '@angular/core';
import { textoDe } from '../../../../public/arquivos/documento';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { Relogio } from '../../../../public/relogio';
import { esteMes } from '../../../../public/util/periodo';
import { soma } from '../../../../public/util/soma';
import { divide } from '../../../regras/numero';
import { ClienteRepository } from '../../../repositories/cliente.repository';
import { DetalheClientePage } from '../../cliente/detalhe/detalhe-cliente.page';
import { camposDoCliente } from '../base/linha-do-cliente';
import { COLUNAS_DA_POSITIVACAO, ListaDePositivacao } from '../base/lista-de-positivacao';
import type { Relatorio } from '../base/relatorio';
import { RelatorioBaseComponent } from '../base/relatorio-base.component';

/**
 * Derived from what the repository method returns, so a field dropped from that result shows up
 * here when the types are checked.
 */
type Positivado = Awaited<ReturnType<ClienteRepository['findAllByPositivados']>>[number];

/** Who has bought. */
@Component({
  selector: 'app-positivados',
  template: '<app-relatorio [relatorio]="relatorio" />',
  imports: [RelatorioBaseComponent],
})
export class PositivadosPage {
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly janelaService = inject(JanelaService);
  private readonly positivacao = new ListaDePositivacao<Positivado>();

  /**
   * Written by busca and read by totais; it is 0 until a first search is done.
   */
  private qntClientes = 0;

  protected readonly relatorio: Relatorio<Positivado> = {
    titulo: 'Positivados',
    vazio: 'Nenhum lançamento encontrado!',
    altura: 88,
    periodo: esteMes(inject(Relogio).agora()),
    porVendedor: true,
    filtro: { contexto: 'clienteRelatorioPositivacao', canais: () => this.positivacao.canais },
    busca: async (filtro) => {
      const fornecedores = filtro.escolhas['fornecedoresSelecionados'];
      // Neither query needs the other, so they run together, and if one fails the search fails.
      // The pattern takes total from the first row, so the count has to return a row even for a
      // seller without clients.
      const [[{ total }], clientes] = await Promise.all([
        this.clienteRepository.buscaTotalDeClientes(filtro.vendedorId),
        this.clienteRepository.findAllByPositivados({ ...filtro, fornecedores }),
      ]);
      this.qntClientes = total;
      return this.positivacao.refina(clientes, filtro);
    },
    campos: camposDoCliente,
    // The value is set after the spread, so it wins over any valor that the helper might supply.
    linha: (cliente) => ({ ...this.positivacao.linha(cliente), valor: cliente.valorCliente }),
    // The rows are those left after refina, while the count was narrowed by the seller alone. One
    // row against a count of 2 gives '1 de 2' and 100 / 2, that is 50 percent.
    totais: (clientes) => [
      ['Clientes', `${clientes.length} de ${this.qntClientes}`],
      ['Parte', textoDe(divide(clientes.length * 100, this.qntClientes).toFixed(1), 'porcento')],
      ['Total', soma(clientes, ({ valorCliente }) => valorCliente)],
    ],
    abre:
      ({ id: clienteId }) =>
      () =>
        this.janelaService.mostraJanela(DetalheClientePage, { clienteId, segmentValue: 'PEDIDOS' }),
    pdf: (clientes) => ({
      nome: 'Positivados',
      colunas: [...COLUNAS_DA_POSITIVACAO, { titulo: 'Valor', campo: 'valorCliente', formato: 'reais' }],
      total: soma(clientes, ({ valorCliente }) => valorCliente),
    }),
  };
}
