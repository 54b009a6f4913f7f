/*
 * Lets the seller change the operation type of each company part from the totals page. All types
 * are read once, narrowed by the term of the order, and turned into options. A choice is saved to
 * the order, whose parts then feed the template again.
 */
import { Component, computed, inject, resource } from '@angular/core';
import { EscolhaComponent } from '../../../public/formulario/escolha/escolha.component';
import { toque } from '../../../public/lib/zumel/toque';
import { EnumStatusPedido } from '../../model/pedido.model';
import { colunasDoTipo } from '../../pages/pedido/base/dados-opcoes';
import { TotaisPedidoBase } from '../../pages/pedido/base/totais-pedido.base';
import { TipoOperacaoRepository } from '../../repositories/repositorios-simples';
import { PrazosPcSistemas } from './prazos-pc-sistemas';

/** The operation type of each company part, for who changes his mind when he sees the total. */
@Component({
  selector: 'tipos-de-operacao',
  template: `
    @if (opcoes().length > 1) {
      <section class="cartao formulario">
        @for (parte of p.partes(); track parte.id; let i = $index) {
          <app-escolha
            [rotulo]="i ? 'Tipo de operação 2' : 'Tipo de operação'"
            [opcoes]="opcoes()"
            [valor]="parte.tipoOperacaoIdStr"
            [texto]="parte.tipoOperacaoDescricaoStr"
            [travada]="p.enviado()"
            (escolhe)="selecionaTipoOperacao(i, $event)"
          />
        }
      </section>
    }
  `,
  imports: [EscolhaComponent],
})
export class TiposDeOperacaoComponent {
  private readonly prazos = inject(PrazosPcSistemas);
  private readonly tipoOperacaoRepository = inject(TipoOperacaoRepository);
  protected readonly p = inject(TotaisPedidoBase);

  /**
   * The loader depends on no signal, so it does not run again by itself. Until it answers the list
   * is empty, and the template shows nothing.
   */
  private readonly todos = resource({ loader: () => this.tipoOperacaoRepository.findAll(), defaultValue: [] });
  /**
   * Follows the term in the header, so another term changes the options at once.
   */
  private readonly tipos = computed(() =>
    this.prazos.tiposDeOperacao(this.todos.value(), this.p.pedidoTemp()?.codigoPrazo),
  );
  protected readonly opcoes = computed(() =>
    this.tipos().map(({ codigo, descricao }) => ({ valor: codigo, texto: descricao })),
  );

  protected readonly selecionaTipoOperacao = toque('escolher o tipo de operação!', (parte: number, codigo: string) => {
    // Looks among the offered types only, not among all that were read.
    const tipo = this.tipos().find((oferecido) => oferecido.codigo === codigo);
    // The list has an entry for each part, in the order of partes(); an empty object leaves that
    // part's type alone. The same save sets the order to open.
    return this.p.pedidoUtil.salvarPedidoTemp(
      { statusPedido: EnumStatusPedido.ABERTO },
      this.p.partes().map((_, i) => (i === parte ? colunasDoTipo(tipo) : {})),
    );
  });
}
