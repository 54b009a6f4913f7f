/*
 * Lists the batches that came into stock within a period, page by page, for the chosen companies
 * or for all of them. `relatorio` describes the report and `busca` reads its pages. Where a read
 * finds nothing, `busca` also finds out whether the stock has any arrival dates at all and keeps
 * the answer in `semDatas`, from which the text for an empty report is chosen.
 */
import { Component, inject, signal } from '@angular/core';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { textoDe } from '../../../../public/arquivos/documento';
import { Relogio } from '../../../../public/relogio';
import { ultimosDias } from '../../../../public/util/periodo';
import {
  alturaDoProduto,
  ProdutoListagemComponent,
} from '../../../components/produto-listagem/produto-listagem.component';
import { colunasDoProduto } from '../../../documentos/documento-dos-produtos';
import { EmpresaRepository } from '../../../repositories/empresa.repository';
import { EstoqueLoteRepository } from '../../../repositories/estoque-lote.repository';
import { type EntradaDoProduto, ProdutoRepository } from '../../../repositories/produto.repository';
import { junta } from '../base/junta';
import type { FiltroDoRelatorio, PaginaDoRelatorio, Relatorio } from '../base/relatorio';
import { RelatorioBaseComponent } from '../base/relatorio-base.component';

/**
 * Days the period covers at the start where the account's flag is zero or not set.
 */
const DIAS = 30;

/** What came into stock. */
@Component({
  selector: 'app-entradas',
  template: `
    <app-relatorio [relatorio]="relatorio">
      <ng-template #linha let-entrada>
        <produto-listagem [produto]="entrada" />
        <small class="uma-linha">{{ chegada(entrada) }}</small>
      </ng-template>
    </app-relatorio>
  `,
  styles: `
    produto-listagem {
      height: calc(100% - 30px);
    }

    /* Whose it is stands at the end. */
    :host-context(.letras-grandes) produto-listagem {
      height: calc(100% - 40px * var(--letra));
    }

    :host-context(.letras-grandes) small {
      white-space: normal;
    }

    small {
      padding: 0 var(--margem);
      color: var(--texto-secundario);
    }
  `,
  imports: [ProdutoListagemComponent, RelatorioBaseComponent],
})
export class EntradasPage {
  private readonly produtoRepository = inject(ProdutoRepository);
  private readonly empresaRepository = inject(EmpresaRepository);
  private readonly estoqueLoteRepository = inject(EstoqueLoteRepository);
  private readonly flags = inject(ValidaFlagsUtil);

  /** Not every ERP keeps the day on which a batch came in. */
  private readonly semDatas = signal(false);

  /** A product has a row for each batch. */
  protected readonly chegada = ({ dataEntrada, empresaDescricao, lote }: EntradaDoProduto) =>
    junta(`Entrada: ${textoDe(dataEntrada, 'data')}`, lote && `Lote ${lote}`, empresaDescricao);
  protected readonly relatorio: Relatorio<EntradaDoProduto> = {
    titulo: 'Entradas',
    // A function, because `semDatas` is known only after a search has come back empty.
    vazio: () =>
      this.semDatas() ? 'A distribuidora não informa a data de entrada do estoque.' : 'Nenhum lançamento encontrado!',
    // 36 pixels on top of the product's own height make room for the line with day, batch and
    // company. The styles above take that line's share off the product, so a change here concerns
    // them too.
    altura: () => alturaDoProduto() + 36,
    periodo: ultimosDias(inject(Relogio).agora(), this.flags.qutDiasRelatorioEntrada || DIAS),
    filtro: {
      titulo: 'Empresa',
      // The ids become text because choices are strings. They come back in `escolhas` under the
      // same key, 'empresa', which `busca` reads.
      secoes: async () => {
        const empresas = await this.empresaRepository.findAll();
        const opcoes = empresas.map(({ id, razaoSocial }) => ({ valor: String(id), texto: `${id} - ${razaoSocial}` }));
        return [{ chave: 'empresa', opcoes }];
      },
    },
    porPagina: 80,
    busca: (filtro, pagina) => this.busca(filtro, pagina),
    campos: ({ id, nome, nomeFabricante }) => [id, nome, nomeFabricante],
    pdf: () => ({
      nome: 'Entradas',
      colunas: [
        ...colunasDoProduto(this.flags),
        { titulo: 'Entrada', campo: 'dataEntrada', formato: 'data' },
        { titulo: 'Empresa', campo: 'empresaDescricao' },
      ],
      total: 0,
    }),
  };

  private async busca(
    { inicio, fim, escolhas }: FiltroDoRelatorio,
    pagina: PaginaDoRelatorio,
  ): Promise<EntradaDoProduto[]> {
    const escolhidas = escolhas['empresa'] ?? [];
    // No choice means every company, so the query gets a full list of ids either way, such as
    // "1,2,5".
    const empresas = escolhidas.length ? escolhidas : (await this.empresaRepository.findAll()).map(({ id }) => id);
    const entradas = await this.produtoRepository.findAllByEntradas(inicio, fim, pagina, empresas.join(','));
    if (!entradas.length) {
      // One row with a date is enough to tell an empty result from stock without dates, hence the
      // limit inside the condition. The check ignores period, company and search text, and it runs
      // only when a page has no rows.
      const comData = await this.estoqueLoteRepository.findAllWithWhere("dataEntrada <> '' LIMIT 1");
      this.semDatas.set(!comData.length);
    }
    return entradas;
  }
}
