import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import type { PedidoTempMultiEmpresaModel } from '../../model/pedido.model';
import { estoqueNaTela } from '../../regras/estoque';
import { fonteSobre } from '../../../public/util/fonte-sobre';
import { porcento } from './celulas';
import type { PrecoOferecido } from '../../precos/dados-da-negociacao';
import type { MostraFatoDaTabela } from './fatos-da-tabela';

/** One price table of a product: company, kind, stock, discount and net price. */
@Component({
  selector: 'app-cartao-da-tabela',
  templateUrl: './cartao-da-tabela.component.html',
  styleUrl: './cartao-da-tabela.component.css',
  imports: [CurrencyPipe],
})
export class CartaoDaTabelaComponent {
  private readonly flags = inject(ValidaFlagsUtil);

  readonly tabela = input.required<PrecoOferecido>();
  /** Parts of the order; the company is named when there are two. */
  readonly partes = input<readonly PedidoTempMultiEmpresaModel[]>([]);
  /** That the product is sold in. */
  readonly unidade = input('');
  /** How many units are sold as one. */
  readonly porCaixa = input(1);
  /** What the card says besides company, stock, discount and price. */
  readonly mostra = input<readonly MostraFatoDaTabela[]>([]);

  protected readonly fatos = computed(() =>
    this.mostra().flatMap((fato) => fato(this.tabela(), this.flags, this.porCaixa()) ?? []),
  );
  protected readonly fonteSobre = fonteSobre;
  protected readonly parte = computed(() =>
    this.partes().findIndex(({ empresaId }) => empresaId === this.tabela().empresaId),
  );
  protected readonly estoque = computed((): { rotulo: string; texto: string; cor?: string } => {
    const naTela = estoqueNaTela(this.tabela().estoque, this.flags);
    if (!('unidades' in naTela)) return { rotulo: naTela.cor ? 'Estoque' : '', ...naTela };
    const unidade = this.flags.usaRegraApresentacaoProduto ? this.tabela().apresentacao : this.unidade();
    // A negative number of units says nothing.
    return {
      rotulo: 'Estoque',
      texto: naTela.unidades < 0 ? '' : `${naTela.unidades.toLocaleString('pt-BR')} ${unidade || 'UN'}`,
    };
  });
  protected readonly desconto = computed(() => {
    const { descontoAvista, descontoVerbaDisplay, percentualDesconto, percentualDesconto1 } = this.tabela();
    const desconto =
      descontoAvista || descontoVerbaDisplay || percentualDesconto || Math.max(percentualDesconto1 ?? 0, 0);
    return desconto ? porcento(desconto) : '0,0 %';
  });
}
