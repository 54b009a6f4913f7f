/*
 * Lists the sellers' goals under three tabs, by client, supplier and product, with a name above
 * the goals that belong to it. The report component calls busca with the tab and the seller; busca
 * queries the matching repository and brings its result into the common shape of Metas. The
 * template, the row height and the text search then work on that shape alone, apart from the
 * product tab, which sets semSt on each goal.
 */
import { Component, inject } from '@angular/core';
import { alturaDasMetas, MetaComponent } from '../../../md-brivalo/components/meta/meta.component';
import type { FiltroDoRelatorio, Relatorio } from '../../../md-brivalo/pages/relatorios/base/relatorio';
import { RelatorioBaseComponent } from '../../../md-brivalo/pages/relatorios/base/relatorio-base.component';
import { MetaClienteRepository } from '../../../md-brivalo/repositories/meta-cliente.repository';
import { MetaFornecedorRepository } from '../../../md-brivalo/repositories/meta-fornecedor.repository';
import { MetaProdutoRepository } from '../../../md-brivalo/repositories/meta-produto.repository';
import type { Meta } from '../../../md-brivalo/repositories/metas';
import { agrupaPor } from '../../../public/util/agrupa-por';
import { codigoENome } from '../../../public/util/codigo-e-nome';

/** The goals, in money and in units, that go by one name. */
interface Metas {
  /**
   * Heading of the entry and the one text that the search field of the report looks at.
   */
  nome: string;
  /**
   * One app-meta is drawn for each of these.
   */
  dados: readonly Meta[];
}

/** How far the sellers are from their goals by client, supplier and product. */
@Component({
  selector: 'app-metas-supervisor',
  template: `
    <app-relatorio #base [relatorio]="relatorio">
      <ng-template #linha let-metas>
        <div class="metas">
          <strong>{{ metas.nome }}</strong>
          @for (meta of metas.dados; track $index) {
            <app-meta [meta]="meta" [semSt]="base.aba() === 'produto'" />
          }
        </div>
      </ng-template>
    </app-relatorio>
  `,
  styleUrl: '../../../md-brivalo/pages/relatorios/metas/metas.page.css',
  imports: [MetaComponent, RelatorioBaseComponent],
})
export class MetasPage {
  private readonly metaClienteRepository = inject(MetaClienteRepository);
  private readonly metaFornecedorRepository = inject(MetaFornecedorRepository);
  private readonly metaProdutoRepository = inject(MetaProdutoRepository);

  protected readonly relatorio: Relatorio<Metas> = {
    titulo: 'Metas dos vendedores',
    noMenu: true,
    vazio: 'Nenhuma informação disponível!',
    // The height grows with the number of goals in the entry, so it has to follow the template: an
    // entry with two goals asks for alturaDasMetas(2).
    altura: ({ dados }) => alturaDasMetas(dados.length),
    abas: [
      { valor: 'cliente', texto: 'Cliente', vazio: 'Nenhum resultado disponível!' },
      { valor: 'fornecedor', texto: 'Fornecedor' },
      { valor: 'produto', texto: 'Produto' },
    ],
    porVendedor: true,
    busca: (filtro) => this.busca(filtro),
    campos: ({ nome }) => [nome],
  };

  /** None where the account has no such goals. */
  private async busca({ aba, vendedorId }: FiltroDoRelatorio): Promise<Metas[]> {
    // The existence check comes before the query in each branch, so a missing table gives an empty
    // list and not a failed query.
    if (aba === 'fornecedor') {
      if (!(await this.metaFornecedorRepository.tableExists())) return [];
      const metas = await this.metaFornecedorRepository.findAllMetaFornecedor(vendedorId);
      // These rows already come grouped by supplier and only need the common field name.
      return metas.map(({ fornecedor, dados }) => ({ nome: fornecedor, dados }));
    }
    if (aba === 'produto') {
      if (!(await this.metaProdutoRepository.tableExists())) return [];
      const metas = await this.metaProdutoRepository.findAllMetaProduto(vendedorId);
      return metas.map(({ produto, dados }) => ({ nome: produto, dados }));
    }
    // Reached for the client tab, and for whatever else is neither fornecedor nor produto.
    if (!(await this.metaClienteRepository.tableExists())) return [];
    const metas = await this.metaClienteRepository.findAllMetaCliente(vendedorId);
    // Client goals come as single rows and are grouped here: rows for the clients 7, 7 and 9 make
    // two entries, with two goals and one. Grouping goes by the id, so clients of the same name
    // stay apart. The name is taken from the first row, which relies on no group being empty.
    return agrupaPor(metas, ({ clienteId }) => clienteId).map((dados) => ({
      nome: codigoENome(dados[0].clienteId, dados[0].cliente),
      dados,
    }));
  }
}
