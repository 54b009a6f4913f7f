/*
 * Lists the locations of a split order and lets the seller settle each one. The locations come
 * from the totals page, and here they are joined with the terms and forms of payment to choose
 * from. Choices and notes go back to that page, which stores them.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, resource } from '@angular/core';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { EscolhaComponent } from '../../../public/formulario/escolha/escolha.component';
import { ContaPipe } from '../../../public/util/conta.pipe';
import { naPausa } from '../../../public/util/na-pausa';
import { TotaisPedidoBase } from '../../pages/pedido/base/totais-pedido.base';
import type { LocalDoPedido } from './condicoes-ruvena';
import type { TotaisRuvenaPage } from './totais-ruvena.page';
import { PortadorRepository } from './repositories/repositorios-simples';

/** Each stock location becomes an order of its own, with its term, its form of payment and its note. */
@Component({
  selector: 'locais-do-pedido',
  templateUrl: './locais-do-pedido.component.html',
  styles: `
    .local h2 {
      margin: 0;
    }
  `,
  imports: [ContaPipe, CurrencyPipe, EscolhaComponent, IonTextarea],
})
export class LocaisDoPedidoComponent {
  /**
   * The cast is not checked at run time: this component works only inside a page that has the
   * members of TotaisRuvenaPage.
   */
  protected readonly p = inject(TotaisPedidoBase) as TotaisRuvenaPage;
  private readonly portadorRepository = inject(PortadorRepository);
  private readonly guarda = naPausa(() => this.p.saveObservacaoPedidoNEmpresa());

  private readonly lidos = resource({ loader: () => this.portadorRepository.findAllBySeExiste({}) });
  /**
   * Empty while the list is being read, and also if reading fails.
   */
  private readonly portadores = computed(() => (this.lidos.hasValue() ? this.lidos.value() : []));
  /**
   * The location keeps its form of payment as text, so portadorId 20 has to become '20' to match.
   * A term that is no longer offered gives undefined, and nothing shows as chosen.
   */
  protected readonly locais = computed(() =>
    this.p.pedidosNEmpresasTemp().map((local) => ({
      ...local,
      prazo: local.prazos.find(({ codigoPrazo }) => codigoPrazo === local.codigoPrazo),
      portador: this.portadores().find(({ portadorId }) => String(portadorId) === local.condicaoPagamentoIdStr),
      opcoesDePrazo: local.prazos.map((prazo) => ({ valor: prazo, texto: prazo.descricao })),
    })),
  );
  protected readonly opcoesDePortador = computed(() =>
    this.portadores().map((portador) => ({ valor: portador, texto: portador.nome })),
  );

  protected digita(local: LocalDoPedido, { currentTarget }: Event): void {
    const area = currentTarget as HTMLIonTextareaElement;
    // The page may shorten or alter the note, so its answer is written back for the seller to see
    // what will be kept.
    area.value = this.p.menssageMaxTextPedidoNEmpresa(local, area.value ?? '');
    this.guarda();
  }
}
