/*
 * Shows what was sold of one product or product group, split by tabs. `produto`, `grupo` and
 * `cliente` are optional, and each one given narrows the same query. From a group, a client's row
 * opens this page again with the client added; the first tab then lists products instead of
 * clients, and no row leads further. Rows of a product's report carry one more line, with date and
 * unit price.
 */
import { Component, computed, inject, input } from '@angular/core';
import { JanelaService } from '../../../../../../public/lib/zumel/janela.service';
import type { Periodo } from '../../../../../../public/util/periodo';
import {
  type FiltroDeVendas,
  type GrupoDeVendas,
  type Venda,
  VendasRepository,
} from '../../../../../repositories/vendas.repository';
import type { LinhaDoRelatorio, Relatorio } from '../../../base/relatorio';
import { RelatorioBaseComponent } from '../../../base/relatorio-base.component';
import { textoDe } from '../../../../../../public/arquivos/documento';
import { codigoENome } from '../../../../../../public/util/codigo-e-nome';
import { junta } from '../../../base/junta';
import { LISTA_DE_VENDAS, valorUnitario } from '../../relatorio-de-vendas';

/** What was sold of one product or of one product group, and in the group to one client. */
@Component({
  selector: 'app-rel-produtos',
  template: '<app-relatorio [relatorio]="relatorio()" />',
  imports: [RelatorioBaseComponent],
})
export class RelProdutosPage {
  private readonly janelaService = inject(JanelaService);
  private readonly vendasRepository = inject(VendasRepository);

  readonly periodo = input.required<Periodo>();
  readonly filtros = input<FiltroDeVendas['filtros']>();
  /** Its row in the sales report. */
  readonly produto = input<Venda>();
  readonly grupo = input<string>();
  /** His row in the list of the group. */
  readonly cliente = input<Venda>();

  protected readonly relatorio = computed<Relatorio<Venda>>(() => {
    const [produto, grupo, cliente] = [this.produto(), this.grupo(), this.cliente()];
    // An absent input spreads nothing, so it leaves a filter of the same name from `filtros` in
    // place; an explicit undefined would overwrite it.
    const recorte = {
      periodo: this.periodo(),
      filtros: {
        ...this.filtros(),
        ...(produto && { produto: produto.chave }),
        ...(grupo && { grupo }),
        ...(cliente && { cliente: cliente.chave }),
      },
    };
    // `recorte` already filters by the group, but `grupo` is passed again because the title is
    // built from the input.
    const abreCliente = (venda: Venda) =>
      this.janelaService.mostraJanela(RelProdutosPage, { ...recorte, grupo, cliente: venda });
    // `linha` and `altura` change together: the line added by `linhaDoProduto` takes the extra 20,
    // so a height of 60 becomes 80.
    return {
      ...LISTA_DE_VENDAS,
      ...(produto && { linha: linhaDoProduto, altura: (venda) => LISTA_DE_VENDAS.altura(venda) + 20 }),
      titulo: produto
        ? codigoENome(produto.chave, produto.rotulo)
        : [grupo, cliente?.rotulo].filter(Boolean).join(' · '),
      abas: [
        cliente ? { valor: 'produto', texto: 'Produtos' } : { valor: 'cliente', texto: 'Clientes' },
        { valor: 'fornecedor', texto: 'Fornecedor' },
        { valor: 'politica', texto: 'Políticas' },
      ],
      busca: ({ aba }) => this.vendasRepository.vendas({ ...recorte, agrupa: aba as GrupoDeVendas }),
      // Only a client within a group opens; a product's report has no `grupo`, so its clients stay
      // closed.
      abre: (venda) => (grupo && venda.agrupa === 'cliente' ? () => abreCliente(venda) : undefined),
    };
  });
}

/** Of one product, the price and the last day tell more than the sum. */
function linhaDoProduto(venda: Venda): LinhaDoRelatorio {
  const linha = LISTA_DE_VENDAS.linha(venda);
  const data = `Data: ${textoDe(venda.dataPedido, 'data')}`;
  // Builds a new object and a new array, leaving the shared line's `fatos` as they were; the added
  // fact comes last.
  return { ...linha, fatos: [...linha.fatos, junta(data, valorUnitario(venda))] };
}
