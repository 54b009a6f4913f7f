/*
 * Puts the shared check page to use with a segment for recommendations where the account has it.
 * The page also holds the set of arguments already looked at, which lasts as long as the page
 * instance does.
 */
import { Component, inject } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { CheckPedidoBase } from '../../pages/pedido/base/check-pedido.base';
import { CheckPedidoComponent } from '../../pages/pedido/base/check-pedido.component';
import { NcEventoUtil } from './nc-evento.util';
import { RecomendacoesComponent } from './recomendacoes.component';

@Component({ selector: 'app-check-sankhya', imports: [CheckPedidoComponent], template: '<check-pedido [p]="this" />' })
export class CheckSankhyaPage extends CheckPedidoBase {
  private readonly ncEventosUtil = inject(NcEventoUtil);

  /**
   * Decided once, when the page is created; undefined adds no segment.
   */
  override readonly segmentoProprio = inject(ValidaFlagsUtil).exibeAbaCheckRecomendacao
    ? { nome: 'Recomendação', componente: RecomendacoesComponent }
    : undefined;
  /** Arguments whose products the seller has looked at while the order is open. */
  readonly recomendacaoVista = new Set<number>();

  /**
   * The events are started without being awaited, so a slow connection doesn't delay the page.
   */
  override ionViewWillEnter(): Promise<void> {
    // What was looked at without a connection.
    void this.ncEventosUtil.initialize();
    return super.ionViewWillEnter();
  }
}
