/*
 * Shows the totals of an order and derives from them the badges, the free items still to be chosen
 * and a line on what is missing. The order's state and actions live in the `TotaisPedidoBase`
 * received as `p`; the computed signals here only read it, so they follow its signals. The
 * provider hands that same object to the blocks in the template, which can inject it instead of
 * taking inputs.
 */
import { CurrencyPipe, NgComponentOutlet } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { layersOutline, sendOutline } from 'ionicons/icons';
import { EsqueletoComponent } from '../../../../public/lista/esqueleto.component';
import { FalhaComponent } from '../../../../public/lista/falha.component';
import { IconeComponent } from '../../../../public/lista/icone.component';
import { gratisPorEscolher } from '../../../regras/combos';
import { DetalhePedidoMultiempresaComponent } from '../blocos/detalhe-pedido-multiempresa.component';
import { LinhasDeTotaisComponent } from '../blocos/linhas-de-totais.component';
import { NotasComponent } from '../blocos/notas.component';
import { PagamentoComponent } from '../blocos/pagamento.component';
import { ParcelamentoComponent } from '../blocos/parcelamento.component';
import { SelosComponent, selosDaMargem, selosDaRentabilidade } from '../blocos/selos.component';
import { AbaDoPedidoComponent } from './aba-do-pedido.component';
import { TotaisPedidoBase } from './totais-pedido.base';

addIcons({ layersOutline, sendOutline });

/** The totals tab of every order wizard. */
@Component({
  selector: 'totais-pedido',
  templateUrl: './totais-pedido.component.html',
  styleUrl: './totais-pedido.component.css',
  imports: [
    AbaDoPedidoComponent,
    CurrencyPipe,
    DetalhePedidoMultiempresaComponent,
    EsqueletoComponent,
    FalhaComponent,
    IonButton,
    IonFooter,
    IonIcon,
    IconeComponent,
    LinhasDeTotaisComponent,
    NgComponentOutlet,
    NotasComponent,
    PagamentoComponent,
    ParcelamentoComponent,
    SelosComponent,
  ],
  providers: [{ provide: TotaisPedidoBase, useFactory: () => inject(TotaisPedidoComponent).p() }],
})
export class TotaisPedidoComponent {
  /**
   * The provider factory reads this input, and a required input throws when read before it is
   * bound. The factory runs once, so the blocks keep the object that `p` held then.
   */
  readonly p = input.required<TotaisPedidoBase>();

  protected readonly selos = computed(() => {
    const { v, indicadorDoCmv, lidos, pedidoUtil } = this.p();
    const { mensagemCalculoCMV, corCalculoCMV } = indicadorDoCmv();
    const bonificacao = lidos()?.bonificacao;
    // A given-away order keeps this badge even when the return below drops the others.
    const daVenda = bonificacao ? [{ texto: `Tipo de venda: ${bonificacao}`, cor: '#4b2a86' }] : [];
    const comVenda = pedidoUtil.linhas.venda().length > 0;
    // Kits alone say nothing of what the order earns.
    if (!comVenda && !pedidoUtil.linhas.superOferta().length) return daVenda;
    return [
      ...daVenda,
      ...(v.rentabilidadePorParte ? [] : selosDaRentabilidade(this.p())),
      ...(v.indicadores.includes('margem') ? selosDaMargem(this.p()) : []),
      // A super offer has none.
      ...(comVenda && mensagemCalculoCMV && v.indicadores.includes('cmv')
        ? [{ texto: mensagemCalculoCMV, cor: corCalculoCMV || undefined }]
        : []),
    ];
  });

  protected readonly gratis = computed(() => {
    const { enviado, pedidoUtil } = this.p();
    // The defaults cover an order whose combos are not there yet: both lists are then empty.
    const { combos = [], alternativas = [] } = pedidoUtil.combos() ?? {};
    return enviado() ? '' : gratisPorEscolher(combos, alternativas);
  });

  /** What is still missing. */
  protected readonly situacao = computed(() => {
    // `pronto` is asked first, so its text wins over the blank of a sent order.
    const { enviado, falta, pronto } = this.p();
    if (pronto()) return 'Pedido finalizado, ainda não enviado.';
    if (enviado()) return '';
    return textoSimples(falta()?.texto ?? '');
  });
}

/** "R$" stays on the line of its figure. */
function textoSimples(html: string): string {
  // `textContent` drops tags without leaving a gap, so "a<br>b" would read "ab" without this
  // replacement.
  const { body } = new DOMParser().parseFromString(html.replace(/<br>/g, ' '), 'text/html');
  // The class matches whitespace except the no-break space: line breaks and runs shrink to one
  // blank, while "R$" and its amount stay joined.
  return (body.textContent ?? '').replace(/[^\S\u00a0]+/g, ' ').trim();
}
