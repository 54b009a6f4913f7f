/*
 * Offers the transport types on the totals page and saves the chosen one on the order. The types
 * are read once, when the component is created, and turned into options together with the order's
 * present choice. Without options the whole card stays away, and once the order is sent the choice
 * is locked.
 */
import { Component, computed, inject, resource } from '@angular/core';
import { EscolhaComponent } from '../../../public/formulario/escolha/escolha.component';
import { toque } from '../../../public/lib/zumel/toque';
import { comNenhum } from '../../pages/pedido/base/dados-opcoes';
import { TotaisPedidoBase } from '../../pages/pedido/base/totais-pedido.base';
import { TipoTransporteRepository } from '../../repositories/repositorios-simples';

/** How the goods get to the client. */
@Component({
  selector: 'transporte-do-pedido',
  template: `
    @if (opcoes().length) {
      <section class="cartao formulario">
        <app-escolha
          rotulo="Tipo de transporte"
          [opcoes]="opcoes()"
          [valor]="p.pedidoTemp()?.tipoTransporte"
          [travada]="p.enviado()"
          (escolhe)="setTipoTransporte($event)"
        />
      </section>
    }
  `,
  imports: [EscolhaComponent],
})
export class TransporteComponent {
  private readonly tipoTransporteRepository = inject(TipoTransporteRepository);
  protected readonly p = inject(TotaisPedidoBase);

  /**
   * The default keeps the list empty rather than undefined while the read is running.
   */
  private readonly tipos = resource({ loader: () => this.tipoTransporteRepository.findAll(), defaultValue: [] });
  protected readonly opcoes = computed(() => {
    const tipos = this.tipos.value().map(({ id, descricao }) => ({ valor: id, texto: descricao }));
    // The present choice goes in too, so the options are worked out again when the order changes.
    return comNenhum(tipos, this.p.pedidoTemp()?.tipoTransporte);
  });

  /**
   * The order takes the type, and its parts are passed along as they stand.
   */
  protected readonly setTipoTransporte = toque('escolher o transporte!', (tipoTransporte: number) =>
    this.p.pedidoUtil.salvarPedidoTemp({ tipoTransporte }, this.p.partes()),
  );
}
