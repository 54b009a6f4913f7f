/*
 * Shows one row per product, with its prices in the chosen price table. The search reads the
 * tables, settles on one, fetches its prices in order and groups them by product; the template
 * then draws a group under the name in its first line. The name of the settled table stays in the
 * page, because totais is handed the groups and not the table.
 */
import { Component, inject } from '@angular/core';
import { letrasGrandes } from '../../../../public/lista/escala-da-letra';
import { agrupaPor } from '../../../../public/util/agrupa-por';
import { reais } from '../../../../public/util/reais';
import type { LinhaDe } from '../../../model/linha';
import { RelatorioPrecoRepository } from '../../../repositories/relatorio-preco.repository';
import type { Relatorio } from '../base/relatorio';
import { RelatorioBaseComponent } from '../base/relatorio-base.component';
import { conta } from '../../../../public/util/conta';

/**
 * One row of the report: the price lines of a single product.
 */
type Precos = readonly LinhaDe<'RELATORIO_PRECO'>[];

/** The prices of each product in a price table, beside each other. */
@Component({
  selector: 'app-precos',
  template: `
    <app-relatorio [relatorio]="relatorio">
      <ng-template #linha let-dados>
        <strong class="tres-linhas">{{ dados[0].produtoId }} - {{ dados[0].nomeProduto }}</strong>
        <div>
          @for (preco of dados; track preco.id) {
            <span
              ><small class="uma-linha">{{ preco.descricao }}</small
              >{{ reais(preco.valor) }}</span
            >
          }
        </div>
      </ng-template>
    </app-relatorio>
  `,
  styleUrl: './precos.page.css',
  imports: [RelatorioBaseComponent],
})
export class PrecosPage {
  private readonly relatorioPrecoRepository = inject(RelatorioPrecoRepository);

  /**
   * Set by busca on every search, also when there is no table, and read by totais afterwards.
   */
  private tabela = '';

  protected readonly reais = reais;
  protected readonly relatorio: Relatorio<Precos> = {
    titulo: 'Preços',
    tabela: 'RELATORIO_PRECO',
    vazio: 'Nenhuma informação de preço encontrada!',
    // A function, so that the size of the letters is looked up when the height is asked for and
    // not once for good.
    altura: () => (letrasGrandes() ? 122 : 104),
    filtro: {
      titulo: 'Tabela de preço',
      secoes: async () => {
        const tabelas = await this.relatorioPrecoRepository.findAllTabelas();
        const opcoes = tabelas.map(({ id, descricao }) => ({ valor: String(id), texto: `${id} - ${descricao}` }));
        return [{ chave: 'tabela', opcoes }];
      },
    },
    busca: async ({ escolhas }) => {
      const tabelas = await this.relatorioPrecoRepository.findAllTabelas();
      // Ids are compared as text, because the choice is text. Without a choice, or with one whose
      // table is gone, the first table is taken; at(0) gives undefined when there are no tables,
      // and the list is then empty.
      const tabela = tabelas.find(({ id }) => String(id) === escolhas['tabela']?.[0]) ?? tabelas.at(0);
      this.tabela = tabela?.descricao ?? '';
      if (!tabela) return [];
      // The product id comes right after the name, so that two products called alike do not mix
      // their lines: those of product 3 come first, then those of product 8.
      const ordem = ['nomeProduto', 'produtoId', 'id'];
      const precos = await this.relatorioPrecoRepository.findAllByOrderingBy(ordem, { tabelaPrecoId: tabela.id });
      return agrupaPor(precos, ({ produtoId }) => produtoId);
    },
    // The first line speaks for the whole group, which therefore must not be empty.
    campos: ([{ produtoId, nomeProduto }]) => [produtoId, nomeProduto],
    totais: ({ length }) =>
      length ? [[conta(length, 'produto encontrado', 'produtos encontrados'), this.tabela]] : [],
  };
}
