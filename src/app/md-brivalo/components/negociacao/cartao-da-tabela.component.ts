import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/util/valida-flags.util';
import type { PedidoTempMultiEmpresaModel } from '../../model/pedido.model';
import { porcento } from './celulas';
import type { PrecoOferecido, ProdutoEmNegociacao } from './dados-da-negociacao';

type Linha = Omit<PrecoOferecido, 'proprios'>;

/** One price table of a product: company, kind, stock, discount and net price. */
@Component({
  selector: 'app-cartao-da-tabela',
  templateUrl: './cartao-da-tabela.component.html',
  styleUrl: './cartao-da-tabela.component.css',
  imports: [CurrencyPipe],
})
export class CartaoDaTabelaComponent {
  protected readonly flags = inject(ValidaFlagsUtil);

  readonly tabela = input.required<Linha>();
  /** Parts of the order; the company is named when there are two. */
  readonly partes = input<readonly PedidoTempMultiEmpresaModel[]>([]);
  /** Whose stock level shows where the account has levels instead of units. */
  readonly produto = input<ProdutoEmNegociacao>();
  /** Names of the cells to show. */
  readonly celulas = input.required<readonly string[]>();

  protected readonly porcento = porcento;
  protected readonly parte = computed(() =>
    this.partes().findIndex(({ empresaId }) => empresaId === this.tabela().empresaId),
  );
  protected readonly desconto = computed(() => {
    const { descontoVerbaDisplay, percentualDesconto, percentualDesconto1 } = this.tabela();
    const desconto = descontoVerbaDisplay || percentualDesconto || Math.max(percentualDesconto1 ?? 0, 0);
    return desconto ? porcento(desconto) : '0,0 %';
  });
  /** What is still missing to the minimum value of the table. */
  protected readonly falta = computed(() =>
    Math.max(this.tabela().valorMinimoPedido - this.tabela().valorMinimoCodicao, 0),
  );

  protected mostra(celula: string): boolean {
    return this.celulas().includes(celula);
  }
}
