/*
 * Lists the amount each seller still has available, with the sum of all rows listed. The report
 * component does the drawing and the searching; this page supplies the query and the mapping of a
 * row.
 */
import { Component, inject } from '@angular/core';
import { codigoENome } from '../../../public/util/codigo-e-nome';
import { soma } from '../../../public/util/soma';
import type { Relatorio } from '../../../md-brivalo/pages/relatorios/base/relatorio';
import { RelatorioBaseComponent } from '../../../md-brivalo/pages/relatorios/base/relatorio-base.component';
import {
  type VerbaDoSupervisor,
  VerbaVendedorRepository,
} from '../../../md-brivalo/repositories/verba-vendedor.repository';

/** What the orders of each seller may still draw on. */
@Component({
  selector: 'app-verbas',
  template: '<app-relatorio [relatorio]="relatorio" />',
  imports: [RelatorioBaseComponent],
})
export class VerbasPage {
  private readonly verbaVendedorRepository = inject(VerbaVendedorRepository);

  protected readonly relatorio: Relatorio<VerbaDoSupervisor> = {
    titulo: 'Verbas',
    noMenu: true,
    tabela: 'VERBA_VENDEDOR',
    vazio: 'Nenhuma verba disponível!',
    altura: 72,
    // Ignores the filter, since the report has neither tabs nor a choice of seller.
    busca: () => this.verbaVendedorRepository.buscaVerbasSupervisor(),
    campos: ({ vendedorId, nomeVendedor, fantasia }) => [vendedorId, nomeVendedor, fantasia],
    // A missing amount is shown as 0.
    linha: ({ vendedorId, nomeVendedor, valorDisponivel, fantasia }) => ({
      titulo: codigoENome(vendedorId, nomeVendedor),
      valor: valorDisponivel ?? 0,
      fatos: [fantasia],
    }),
    // Counts a missing amount as 0, as the rows do, so the total agrees with what is listed: 100,
    // none and 50 give 150.
    totais: (verbas) => [['Disponível', soma(verbas, ({ valorDisponivel }) => valorDisponivel ?? 0)]],
  };
}
