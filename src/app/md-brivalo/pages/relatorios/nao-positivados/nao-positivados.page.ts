/*
 * Lists the clients who have not bought in a period, this month at the start. The repository reads
 * them by the filter, then the shared `ListaDePositivacao` refines them and also shapes each row.
 * A tap opens the client's details with a new order on offer.
 */
import { Component, inject } from '@angular/core';
import { textoDe } from '../../../../public/arquivos/documento';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { Relogio } from '../../../../public/relogio';
import { esteMes } from '../../../../public/util/periodo';
import { ClienteRepository } from '../../../repositories/cliente.repository';
import { DetalheClientePage } from '../../cliente/detalhe/detalhe-cliente.page';
import { camposDoCliente } from '../base/linha-do-cliente';
import { COLUNAS_DA_POSITIVACAO, ListaDePositivacao } from '../base/lista-de-positivacao';
import type { Relatorio } from '../base/relatorio';
import { RelatorioBaseComponent } from '../base/relatorio-base.component';

/**
 * Follows the return type of the query, so its fields need no second declaration here.
 */
type NaoPositivado = Awaited<ReturnType<ClienteRepository['findAllByNaoPositivados']>>[number];

/** Who has not bought. */
@Component({
  selector: 'app-nao-positivados',
  template: '<app-relatorio [relatorio]="relatorio" />',
  imports: [RelatorioBaseComponent],
})
export class NaoPositivadosPage {
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly janelaService = inject(JanelaService);
  /**
   * One instance for the life of the page: the filter window takes its channels from it, and
   * search and rows go through it. The channels are asked for through a function, so the window
   * gets those held at that moment.
   */
  private readonly positivacao = new ListaDePositivacao<NaoPositivado>();

  protected readonly relatorio: Relatorio<NaoPositivado> = {
    titulo: 'Não Positivados',
    vazio: 'Nenhum lançamento encontrado!',
    altura: 88,
    periodo: esteMes(inject(Relogio).agora()),
    porVendedor: true,
    filtro: { contexto: 'clienteRelatorioNaoPositivacao', canais: () => this.positivacao.canais },
    // The same filter is used twice, first by the query and then by `refina` on the rows it
    // returned. The report gets only what `refina` hands back.
    busca: async (filtro) =>
      this.positivacao.refina(await this.clienteRepository.findAllByNaoPositivados(filtro), filtro),
    campos: camposDoCliente,
    linha: (cliente) => this.positivacao.linha(cliente),
    // Counts the rows handed in and passes the count on as formatted text.
    totais: (clientes) => [['Clientes', textoDe(clientes.length, 'numero')]],
    abre:
      ({ id: clienteId }) =>
      () =>
        this.janelaService.mostraJanela(DetalheClientePage, { clienteId, segmentValue: 'DADOS', comNovoPedido: true }),
    // There is no amount to add up here, so the total is 0.
    pdf: () => ({ nome: 'Não Positivados', colunas: COLUNAS_DA_POSITIVACAO, total: 0 }),
  };
}
