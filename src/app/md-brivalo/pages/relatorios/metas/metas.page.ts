/*
 * Shows goals by product, each row a product name with one or more goals beneath it. A flag of the
 * account picks one of two repositories, and `busca` brings both results into the shape of
 * `MetasDoProduto`, so that template, height and search need not know the source.
 */
import { Component, inject } from '@angular/core';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { alturaDasMetas, MetaComponent } from '../../../components/meta/meta.component';
import { ItemPedidoRepository } from '../../../repositories/item-pedido.repository';
import { MetaProdutoRepository } from '../../../repositories/meta-produto.repository';
import type { Meta } from '../../../repositories/metas';
import type { Relatorio } from '../base/relatorio';
import { RelatorioBaseComponent } from '../base/relatorio-base.component';

/**
 * One row of the report. The template draws an `app-meta` for each entry of `dados`.
 */
interface MetasDoProduto {
  produto: string;
  dados: readonly Meta[];
}

/** The goals of the products; in some accounts with what this month's orders reach of them. */
@Component({
  selector: 'app-metas',
  template: `
    <app-relatorio [relatorio]="relatorio">
      <ng-template #linha let-metas>
        <div class="metas">
          <strong class="duas-linhas">{{ metas.produto }}</strong>
          @for (meta of metas.dados; track $index) {
            <app-meta [meta]="meta" [semSt]="true" />
          }
        </div>
      </ng-template>
    </app-relatorio>
  `,
  styleUrl: './metas.page.css',
  imports: [MetaComponent, RelatorioBaseComponent],
})
export class MetasPage {
  private readonly itemPedidoRepository = inject(ItemPedidoRepository);
  private readonly metaProdutoRepository = inject(MetaProdutoRepository);
  /**
   * Read once, and above `relatorio`, because the text for an empty report is chosen while that
   * object is built.
   */
  private readonly exibeRelatoriosMetas = inject(ValidaFlagsUtil).exibeRelatoriosMetas;

  protected readonly relatorio: Relatorio<MetasDoProduto> = {
    titulo: 'Metas',
    vazio: this.exibeRelatoriosMetas ? 'Nenhum resultado encontrado!' : 'Nenhum lançamento encontrado!',
    tabela: 'META_PRODUTO',
    // Follows the number of goals in the row, so it must count the same `dados` that the template
    // loops over.
    altura: ({ dados }) => alturaDasMetas(dados.length),
    porVendedor: true,
    busca: ({ vendedorId }) => this.busca(vendedorId),
    campos: ({ produto }) => [produto],
  };

  private async busca(vendedorId?: number): Promise<MetasDoProduto[]> {
    // These rows already come as a product with its goals and pass through unchanged.
    if (this.exibeRelatoriosMetas) return this.metaProdutoRepository.findAllMetaProduto(vendedorId);
    const metas = await this.itemPedidoRepository.findAllByMetaSuperavit(vendedorId);
    // Here each goal is a row of its own: it is wrapped in a list of one and its product name is
    // lifted out for title and search. Nothing is grouped, so two goals with the same product
    // would give two rows.
    return metas.map((meta) => ({ produto: meta.produto, dados: [meta] }));
  }
}
