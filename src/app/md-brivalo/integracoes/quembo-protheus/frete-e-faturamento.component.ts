/*
 * Offers the freight type and the billing type of the draft order as two choice fields and writes
 * each pick straight into that order. Both lists are loaded together, turned into options and
 * joined with the value the order already holds, so the fields show what is stored. The card
 * appears as soon as one of the lists has an option, and both fields are locked while the order
 * counts as sent.
 */
import { Component, computed, inject, resource } from '@angular/core';
import { EscolhaComponent } from '../../../public/formulario/escolha/escolha.component';
import { toque } from '../../../public/lib/zumel/toque';
import type { PedidoTempModel } from '../../model/pedido.model';
import { comNenhum } from '../../pages/pedido/base/dados-opcoes';
import { TotaisPedidoBase } from '../../pages/pedido/base/totais-pedido.base';
import { TipoFaturamentoRepository, TipoFreteRepository } from '../../repositories/repositorios-simples';

/** Who pays for the transport, and how the order is billed. */
@Component({
  selector: 'frete-e-faturamento',
  template: `
    @if (fretes().length || faturamentos().length) {
      <section class="cartao formulario">
        <app-escolha
          rotulo="Tipo de frete"
          [opcoes]="fretes()"
          [valor]="p.pedidoTemp()?.tipoFrete"
          [travada]="p.enviado()"
          (escolhe)="grava({ tipoFrete: $event })"
        />
        <app-escolha
          rotulo="Tipo de faturamento"
          [opcoes]="faturamentos()"
          [valor]="p.pedidoTemp()?.tipoFaturamento"
          [travada]="p.enviado()"
          (escolhe)="grava({ tipoFaturamento: $event })"
        />
      </section>
    }
  `,
  imports: [EscolhaComponent],
})
export class FreteEFaturamentoComponent {
  private readonly tipoFreteRepository = inject(TipoFreteRepository);
  private readonly tipoFaturamentoRepository = inject(TipoFaturamentoRepository);
  protected readonly p = inject(TotaisPedidoBase);

  /**
   * The result keeps the order of the calls, freight at 0 and billing at 1, and opcoes() relies on
   * those positions. If one query fails, neither list arrives.
   */
  private readonly tipos = resource({
    loader: () => Promise.all([this.tipoFreteRepository.findAll(), this.tipoFaturamentoRepository.findAll()]),
    defaultValue: [[], []],
  });
  protected readonly fretes = computed(() => comNenhum(this.opcoes(0), this.p.pedidoTemp()?.tipoFrete));
  protected readonly faturamentos = computed(() => comNenhum(this.opcoes(1), this.p.pedidoTemp()?.tipoFaturamento));

  protected readonly grava = toque(
    'gravar o frete e o faturamento!',
    (escolha: Partial<Pick<PedidoTempModel, 'tipoFrete' | 'tipoFaturamento'>>) =>
      this.p.pedidoUtil.salvarPedidoTemp(escolha, this.p.partes()),
  );

  /**
   * A resource whose loader failed throws when its value is read, so hasValue() is asked first and
   * a failure gives an empty list.
   */
  private opcoes(tipo: 0 | 1) {
    const tipos = this.tipos.hasValue() ? this.tipos.value()[tipo] : [];
    return tipos.map(({ id, nome }) => ({ valor: id, texto: nome }));
  }
}
