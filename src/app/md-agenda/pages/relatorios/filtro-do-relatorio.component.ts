/*
 * Lets the user set the days and the seller of a report and hands both to the surrounding page
 * through two-way bindings. The seller is bound straight through, while a cleared period is
 * replaced by today, so the page keeps a period to read by. When the seller component draws no
 * element, the style hides it and it takes no room in the row.
 */
import { Component, inject, model } from '@angular/core';
import type { VendedorModel } from '../../../md-brivalo/model/cliente.model';
import { PeriodoComponent } from '../../../public/lista/periodo/periodo.component';
import { Relogio } from '../../../public/relogio';
import type { Periodo } from '../../../public/util/periodo';
import { VendedoresComponent } from '../../components/vendedores/vendedores.component';
import { PERIODOS } from '../../util/periodos';

/** Days and, for a supervisor, seller of a report. */
@Component({
  selector: 'app-filtro-do-relatorio',
  template: `
    <app-vendedores-da-agenda [(vendedor)]="vendedor" />
    <app-periodo [periodo]="periodo()" [inicial]="hoje" (periodoChange)="periodo.set($event ?? hoje)" />
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 8px 16px;
      padding: 20px var(--beira) 8px;
    }

    app-vendedores-da-agenda {
      flex: 1 0 240px;
    }

    app-vendedores-da-agenda:not(:has(*)) {
      display: none;
    }
  `,
  imports: [PeriodoComponent, VendedoresComponent],
})
export class FiltroDoRelatorioComponent {
  /**
   * Serves both as the initial period and as the replacement for a cleared one. It is worked out
   * once, so it stays the day on which the component was created.
   */
  protected readonly hoje = PERIODOS['Dia Atual'](inject(Relogio).agora());

  /**
   * Both bindings are required, but the seller may be bound to undefined, which stands for no
   * seller chosen.
   */
  readonly periodo = model.required<Periodo>();
  readonly vendedor = model.required<VendedorModel | undefined>();
}
