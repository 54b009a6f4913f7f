/*
 * Describes the entries behind one month's commission as a `Relatorio` and leaves the display to
 * `app-relatorio`. The month and the seller come in as inputs, and the description is computed
 * from them, so the title follows the month.
 */
import { Component, computed, inject, input } from '@angular/core';
import { textoDe } from '../../../../public/arquivos/documento';
import { soma } from '../../../../public/util/soma';
import type { LinhaDe } from '../../../model/linha';
import { VendedorComissaoDetalheRepository } from '../../../repositories/vendedor-comissao.repository';
import type { Relatorio } from '../base/relatorio';
import { RelatorioBaseComponent } from '../base/relatorio-base.component';

/** What the commission of a month is made of. */
@Component({
  selector: 'app-detalhe-comissao',
  template: '<app-relatorio [relatorio]="relatorio()" />',
  imports: [RelatorioBaseComponent],
})
export class DetalheComissaoPage {
  private readonly vendedorComissaoDetalheRepository = inject(VendedorComissaoDetalheRepository);

  /** mm/yyyy */
  readonly mes = input.required<string>();
  readonly vendedorId = input<number>();

  protected readonly relatorio = computed<Relatorio<LinhaDe<'VENDEDOR_COMISSAO_DETALHE'>>>(() => ({
    titulo: `Detalhes Comissão ${this.mes()}`,
    vazio: 'Nenhum lançamento encontrado!',
    altura: 72,
    // The repository gets the month the other way round: "03/2024" is split, reversed and joined
    // to "2024-03".
    busca: () =>
      this.vendedorComissaoDetalheRepository.findAllDoMes(this.mes().split('/').reverse().join('-'), this.vendedorId()),
    // The day is searched as the text that the row shows, not as it is stored.
    campos: ({ descricao, data }) => [descricao, textoDe(data, 'data')],
    linha: ({ descricao, data, valor_comissao }) => ({
      titulo: descricao,
      valor: valor_comissao,
      fatos: [textoDe(data, 'data')],
    }),
    // Adds up just the rows handed in, so the total follows what is listed.
    totais: (linhas) => [['Total', soma(linhas, ({ valor_comissao }) => valor_comissao)]],
  }));
}
