/*
 * Turns the state of one order header tab into option lists and blocks for a template shared by
 * the tabs. The tab arrives as the input `p`, and the computed values here read it, so they follow
 * its signals without storing anything. The same tab is provided as `DadosPedidoBase`, through
 * which child components can inject it. The choices come out as pairs of `valor` and `texto`, and
 * `blocos` gathers them for each company part.
 */
import { CurrencyPipe, NgComponentOutlet, NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { chevronForwardOutline, personAddOutline } from 'ionicons/icons';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { EscolhaComponent } from '../../../../public/formulario/escolha/escolha.component';
import { PrazoEticoComponent } from '../blocos/prazo-etico.component';
import { AbaDoPedidoComponent } from './aba-do-pedido.component';
import { DadosClienteComponent } from './dados-cliente.component';
import { DadosPedidoBase } from './dados-pedido.base';
import type { ParteEscolhida } from './detalhe-pedido.page';

addIcons({ chevronForwardOutline, personAddOutline });

/** The view of every header tab: the client, then what is chosen for him, then what is known of him. */
@Component({
  selector: 'dados-pedido',
  templateUrl: './dados-pedido.component.html',
  styleUrl: './dados-pedido.component.css',
  imports: [
    AbaDoPedidoComponent,
    CurrencyPipe,
    DadosClienteComponent,
    EscolhaComponent,
    IonButton,
    IonFooter,
    IonIcon,
    NgComponentOutlet,
    NgTemplateOutlet,
    PrazoEticoComponent,
    RouterLink,
  ],
  providers: [{ provide: DadosPedidoBase, useFactory: () => inject(DadosPedidoComponent).p() }],
})
export class DadosPedidoComponent {
  private readonly flags = inject(ValidaFlagsUtil);

  /**
   * The provider factory above reads this input, and a required input throws when read before it
   * is bound. The injector keeps the first result, so a child goes on with the tab it was given.
   */
  readonly p = input.required<DadosPedidoBase>();

  /**
   * Seller 57, Marina, is shown as "57 - Marina".
   */
  protected readonly vendedores = computed(() =>
    this.p()
      .listaDeVendedores()
      .map(({ id, nome }) => ({ valor: id, texto: `${id} - ${nome}` })),
  );
  /**
   * The value is the whole sale type, not its id, so whoever handles the choice receives the
   * object.
   */
  protected readonly tiposVenda = computed(() =>
    this.p()
      .opcoes()
      .tiposVenda.map((tipo) => ({ valor: tipo, texto: `${tipo.tipoVendaId} - ${tipo.tipoVendaDescricao}` })),
  );
  /** Price tables have a term of their own, unless the order names the condition of all of them. */
  protected readonly semPrazo = computed(() => (this.p().v.usaPrazoPagamento ? 'Selecione' : 'O da tabela de preço'));
  /**
   * The entry with value 0 leads back to the term of the price table. It is there just while a
   * term is chosen and the order does not name one for all tables.
   */
  protected readonly prazos = computed(() => [
    ...(this.p().prazo() && !this.p().v.usaPrazoPagamento ? [{ valor: 0, texto: this.semPrazo() }] : []),
    ...this.p()
      .prazosUnicos()
      .map(({ codigoPrazo, descricao }) => ({ valor: codigoPrazo, texto: `Prazo - ${descricao}` })),
  ]);
  /** Prices and payment may follow two terms. */
  protected readonly prazoEmTotais = computed(() => {
    // Gives text only where the two differ: a part with "7 dias" under a header of "28 dias"
    // yields "7 dias". Without parts it yields undefined.
    const daParte = this.p().partes().at(0)?.prazoDescricaoStr;
    return daParte === this.p().prazo()?.descricao ? undefined : daParte;
  });
  /** One for each company part, and an empty one while another company may be added. */
  protected readonly blocos = computed(() => {
    // An order without parts still gets one block, because `primeira` falls back to an empty
    // object.
    const dados = this.p();
    const { unidades, tabelasPreco } = dados.opcoes();
    const [primeira = {}, ...outras] = dados.partes();
    // With two companies on offer and Matriz alone chosen, the blocks are Matriz and an empty one.
    // Once a second part exists, the stored parts are shown as they are.
    const cabeMaisUma = this.flags.usaPedidoMultiempresa && unidades.length > 1 && primeira.empresaId && !outras.length;
    // "Nenhum" is offered from the second block on, and only once it has a company, so the first
    // company can be changed but not removed.
    return [primeira, ...(cabeMaisUma ? [{}] : outras)].map((parte: ParteEscolhida, n) => ({
      parte,
      unidades: [
        ...(n && parte.empresaId ? [{ valor: 0, texto: 'Nenhum' }] : []),
        ...dados.unidadesDaParte(n).map(({ id, fantasia }) => ({ valor: id, texto: fantasia })),
      ],
      tabelas: (tabelasPreco.get(parte.empresaId ?? 0) ?? []).map(({ id, descricao }) => {
        return { valor: id, texto: descricao };
      }),
      fixa: dados.unidadeFixa(parte),
      tiposOperacao:
        n > 0 || dados.v.tipoOperacaoParteUm
          ? dados.tiposDaParte(parte, n).map(({ codigo, descricao }) => ({ valor: codigo, texto: descricao }))
          : [],
    }));
  });
}
