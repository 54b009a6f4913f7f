/*
 * Shows the indicators of each supplier as one row. The table has a line per indicator; `busca`
 * groups these lines by supplier name, so a row of this report is a whole group, and height, title
 * and facts are all taken from that group.
 */
import { Component, inject } from '@angular/core';
import { agrupaPor } from '../../../../public/util/agrupa-por';
import type { LinhaDe } from '../../../model/linha';
import { FabricanteIndicadoresRepository } from '../../../repositories/repositorios-simples';
import type { Relatorio } from '../base/relatorio';
import { RelatorioBaseComponent } from '../base/relatorio-base.component';

type Indicadores = readonly LinhaDe<'FABRICANTE_INDICADORES'>[];

/** The rows of all sellers together. */
const TODOS = -1;

/** What the distributor's system tells of each supplier. */
@Component({
  selector: 'app-fabricantes',
  template: '<app-relatorio [relatorio]="relatorio" />',
  imports: [RelatorioBaseComponent],
})
export class FabricantesPage {
  private readonly fabricanteIndicadoresRepository = inject(FabricanteIndicadoresRepository);

  protected readonly relatorio: Relatorio<Indicadores> = {
    titulo: 'Fabricantes',
    tabela: 'FABRICANTE_INDICADORES',
    vazio: 'Nenhum resultado disponível!',
    // Grows with the indicators: three of them give 44 + 60 = 104 pixels.
    altura: ({ length }) => 44 + 20 * length,
    porVendedor: true,
    // The default applies only where no seller is given; the query then asks for the rows stored
    // under -1 and adds nothing up itself.
    busca: async ({ vendedorId = TODOS }) => {
      const linhas = await this.fabricanteIndicadoresRepository.findAllByOrderingBy(['id'], { vendedorId });
      return agrupaPor(linhas, ({ nomeFabricante }) => nomeFabricante);
    },
    // The lines of a group share the name they were grouped by, so the first one speaks for all.
    campos: ([{ nomeFabricante }]) => [nomeFabricante],
    linha: (indicadores) => ({
      titulo: indicadores[0].nomeFabricante || 'NÃO DECLARADO',
      fatos: indicadores.map(({ descricao, valor }) => `${descricao}: ${valor}`),
    }),
  };
}
