/*
 * Shows one product with its prices in a three-column table. The two required inputs feed a
 * resource, which loads the prices again when either changes; the template then shows the table, a
 * failure message or, while loading, neither.
 */
import { Component, inject, input, resource } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { Coluna } from '../../../public/arquivos/documento';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { QuadroComponent } from '../../../public/lista/quadro.component';
import { ProdutoListagemComponent } from '../../components/produto-listagem/produto-listagem.component';
import type { ProdutoListagemDto } from '../../model/produto-listagem.dto';
import type { PrecoDoProduto } from '../../repositories/repositorio-preco';
import { TabelaPrecoProdutoRepository } from '../../repositories/tabela-preco-produto.repository';

const COLUNAS: readonly Coluna<PrecoDoProduto>[] = [
  { titulo: 'Tabela', campo: 'nomeCondicao' },
  { titulo: 'Desconto', campo: 'percentualDesconto', formato: 'porcento' },
  { titulo: 'Preço', campo: 'precoProduto', formato: 'reais' },
];

/** What a product costs in each price table, to look up without an order. */
@Component({
  selector: 'app-precos-do-produto',
  imports: [CabecalhoComponent, IonContent, ProdutoListagemComponent, QuadroComponent],
  template: `
    <app-cabecalho titulo="Preços do produto" />
    <ion-content>
      <produto-listagem [produto]="produto()" />
      @if (precos.hasValue()) {
        <app-quadro vazio="O produto não tem preço nesta tabela." [colunas]="COLUNAS" [linhas]="precos.value()" />
      } @else if (precos.error()) {
        <p class="coluna falha" role="alert">Ops! Os preços não carregaram.</p>
      }
    </ion-content>
  `,
  styles: `
    produto-listagem {
      height: auto;
      min-height: 96px;
      background: #ffffff;
    }
  `,
})
export class PrecosDoProdutoComponent {
  private readonly precoRepository = inject(TabelaPrecoProdutoRepository);

  /**
   * Both inputs throw if they are read before the parent has set them. The resource reads them
   * inside params, which runs later than the constructor.
   */
  readonly produto = input.required<ProdutoListagemDto>();
  readonly empresaId = input.required<number>();

  /**
   * A template reaches members of the class, not constants of the module.
   */
  protected readonly COLUNAS = COLUNAS;
  protected readonly precos = resource({
    // Signals read here are tracked and those read in the loader are not, so what the loader
    // depends on goes through params.
    params: () => ({ produto: this.produto(), empresaId: this.empresaId() }),
    loader: async ({ params: { produto, empresaId } }) => {
      // The repository is asked by product alone, so the prices of other companies are dropped
      // here. If none is left, the empty list still counts as a value: the table is rendered, not
      // the failure message.
      const precos = await this.precoRepository.findAllProdutoSemPedido(produto);
      return precos.filter((preco) => preco.empresaId === empresaId);
    },
  });
}
