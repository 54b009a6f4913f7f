/*
 * Shows one goal per client, optionally only those reached or those not reached. The repository
 * reads the goals for the seller, and `busca` narrows them in memory by the choice from the filter
 * window. Account flags can replace the captions that are passed to each `app-meta`.
 */
import { Component, inject } from '@angular/core';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { listaDe } from '../../../../public/util/lista-de';
import { alturaDasMetas, LEGENDAS, MetaComponent } from '../../../components/meta/meta.component';
import { type MetaDoCliente, MetaClienteRepository } from '../../../repositories/meta-cliente.repository';
import type { Relatorio } from '../base/relatorio';
import { RelatorioBaseComponent } from '../base/relatorio-base.component';

/**
 * The text on the screen is also the value of the choice. `busca` compares with 'Não atingidas',
 * so a new wording has to change there as well.
 */
const SITUACAO = {
  chave: 'situacao',
  opcoes: ['Atingidas', 'Não atingidas'].map((texto) => ({ valor: texto, texto })),
};

/** The goals of the clients. */
@Component({
  selector: 'app-metas-cliente',
  template: `
    <app-relatorio [relatorio]="relatorio">
      <ng-template #linha let-meta>
        <div class="metas">
          <strong>{{ meta.clienteId }} - {{ meta.cliente }}</strong>
          <app-meta [meta]="meta" [legendas]="legendasMetas" />
        </div>
      </ng-template>
    </app-relatorio>
  `,
  styleUrl: '../metas/metas.page.css',
  imports: [MetaComponent, RelatorioBaseComponent],
})
export class MetasClientePage {
  private readonly metaClienteRepository = inject(MetaClienteRepository);

  protected readonly legendasMetas = legendasDe(inject(ValidaFlagsUtil).legendasMetasCliente);
  protected readonly relatorio: Relatorio<MetaDoCliente> = {
    titulo: 'Metas por Cliente',
    tabela: 'META_CLIENTE',
    vazio: 'Nenhuma meta encontrada!',
    // Each row carries a single goal, hence 1.
    altura: () => alturaDasMetas(1),
    porVendedor: true,
    filtro: { titulo: 'Metas', secoes: () => [SITUACAO] },
    busca: async ({ vendedorId, escolhas }) => {
      const metas = await this.metaClienteRepository.findAllMetaCliente(vendedorId);
      const situacao = escolhas['situacao']?.[0];
      // The comparison `falta > 0` is worked out first. With 5 missing it is true, which matches
      // only 'Não atingidas'; with 0 or less it is false, which matches only 'Atingidas'.
      return situacao ? metas.filter(({ falta }) => falta > 0 === (situacao === 'Não atingidas')) : metas;
    },
    campos: ({ cliente, clienteId }) => [cliente, clienteId],
  };
}

/** Those of the account, or the usual ones. */
function legendasDe(flag: string): readonly string[] {
  // The captions come in one text parted by colons; if it yields none, `LEGENDAS` steps in.
  const legendas = listaDe(flag, ':');
  return legendas.length ? legendas : LEGENDAS;
}
