/*
 * Shows the products sold, or not sold, in this month or the last, page by page, with counts for
 * the whole selection. Both choices outlive the visit in localStorage: they are read when the page
 * is built and written at each search. A search also leaves the counts, the kind of list and the
 * period in fields of the page, from which totais and the heading of the PDF are made, because the
 * loaded rows may be only a part. So a search has to come first.
 */
import { Component, inject } from '@angular/core';
import { textoDe } from '../../../../public/arquivos/documento';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { Relogio } from '../../../../public/relogio';
import type { Escolhas } from '../../../../public/lista/secoes.component';
import { esteMes } from '../../../../public/util/periodo';
import { ProdutoListagemComponent } from '../../../components/produto-listagem/produto-listagem.component';
import { colunasDoProduto } from '../../../documentos/documento-dos-produtos';
import type { ProdutoListagemDto } from '../../../model/produto-listagem.dto';
import { divide } from '../../../regras/numero';
import { ProdutoRepository } from '../../../repositories/produto.repository';
import type { FiltroDoRelatorio, PaginaDoRelatorio, Relatorio } from '../base/relatorio';
import { RelatorioBaseComponent } from '../base/relatorio-base.component';

/** Each choice is kept under a key of its own. */
const SECOES = [
  {
    chave: 'mes',
    titulo: 'Período',
    opcoes: [
      { valor: 'mesAtual', texto: 'Mês atual' },
      { valor: 'mesAnterior', texto: 'Mês anterior' },
    ],
  },
  {
    chave: 'produtos',
    titulo: 'Produtos',
    opcoes: [
      { valor: 'positivado', texto: 'Positivados' },
      { valor: 'naoPositivado', texto: 'Não positivados' },
    ],
  },
];

/**
 * These are the first options of the two sections. The functions that read and write the saved
 * choices fall back on the first option, so a new order in SECOES needs a change here too.
 */
const PADRAO: Escolhas = { mes: ['mesAtual'], produtos: ['positivado'] };

/** Which products were sold, and which were not. */
@Component({
  selector: 'app-produtos-positivados',
  template: `
    <app-relatorio [relatorio]="relatorio">
      <ng-template #linha let-produto><produto-listagem [produto]="produto" /></ng-template>
    </app-relatorio>
  `,
  imports: [ProdutoListagemComponent, RelatorioBaseComponent],
})
export class ProdutosPositivadosPage {
  private readonly produtoRepository = inject(ProdutoRepository);
  private readonly relogio = inject(Relogio);
  private readonly flags = inject(ValidaFlagsUtil);

  private contagem = { total: 0, positivados: 0 };
  private positivado = true;
  /**
   * The clock must be declared above this line, since fields are initialized from top to bottom.
   */
  private periodo = esteMes(this.relogio.agora());

  protected readonly relatorio: Relatorio<ProdutoListagemDto> = {
    titulo: 'Produtos Positivados',
    vazio: 'Nenhum produto encontrado!',
    altura: 112,
    porVendedor: true,
    filtro: { titulo: 'Produtos Positivados', secoes: () => SECOES, padrao: PADRAO, guardadas: escolhasGuardadas() },
    porPagina: 80,
    busca: (filtro, pagina) => this.busca(filtro, pagina),
    campos: ({ id, nome }) => [id, nome],
    // The rows handed in are ignored, as later pages may not be loaded yet. A count of 2 sold out
    // of 3 gives 2, 1 and 66,7%.
    totais: () => {
      const { total, positivados } = this.contagem;
      return [
        ['Positivados', textoDe(positivados, 'numero')],
        ['Não positivados', textoDe(total - positivados, 'numero')],
        ['Parte', textoDe(divide(positivados * 100, total).toFixed(1), 'porcento')],
      ];
    },
    pdf: () => ({
      nome: this.positivado ? 'Produtos Positivados' : 'Produtos Não Positivados',
      colunas: colunasDoProduto(this.flags),
      total: '',
      periodo: this.periodo,
    }),
  };

  private async busca(
    { escolhas, vendedorId }: FiltroDoRelatorio,
    pagina: PaginaDoRelatorio,
  ): Promise<ProdutoListagemDto[]> {
    // Saved before the queries run, so the choice is remembered even if they fail.
    guarda(escolhas);
    const agora = this.relogio.agora();
    const anterior = escolhas['mes']?.[0] === 'mesAnterior';
    // No day is given, so the date is the first of the month: 31 March leads to 1 February, where
    // keeping the 31 would overflow back into March. In January the month -1 becomes December of
    // the year before.
    const dias = esteMes(anterior ? new Date(agora.getFullYear(), agora.getMonth() - 1) : agora);
    // Whatever is not 'naoPositivado' asks for the sold products, a missing choice too.
    const positivado = escolhas['produtos']?.[0] !== 'naoPositivado';
    const produtos = await this.produtoRepository.findAllByProdutosPositivados(dias, vendedorId, positivado, pagina);
    // The count covers all pages, so it is taken just for the first one, where offset is 0 or
    // missing; later pages leave it as it is. It follows the search text, but not the choice
    // between sold and unsold.
    if (!pagina.offset)
      this.contagem = await this.produtoRepository.countProdutosPositivados(dias, vendedorId, pagina.texto);
    // Set after the queries, so the heading of the PDF keeps to the former list while a search is
    // under way or when it fails.
    this.positivado = positivado;
    this.periodo = dias;
    return produtos;
  }
}

function escolhasGuardadas(): Escolhas {
  return Object.fromEntries(
    SECOES.map(({ chave, opcoes }) => {
      // The first option marked 'true' wins; with none, as on a first visit, the first option of
      // the section is taken.
      const guardada = opcoes.find(({ valor }) => localStorage.getItem(valor) === 'true');
      return [chave, [(guardada ?? opcoes[0]).valor]];
    }),
  );
}

function guarda(escolhas: Escolhas): void {
  for (const { chave, opcoes } of SECOES) {
    const escolhida = escolhas[chave]?.[0] ?? opcoes[0].valor;
    // The value of an option is itself the key, so values must differ between the sections and
    // from other keys in localStorage. Choosing mesAnterior writes 'true' there and 'false' under
    // mesAtual; without that 'false' the old choice would be found first.
    for (const { valor } of opcoes) localStorage.setItem(valor, JSON.stringify(valor === escolhida));
  }
}
