/*
 * Offers the separate payment term as a choice and saves it to the open order. The options and the
 * chosen value come from the DadosPedidoBase of the surrounding page, so a saved term shows up
 * again through its signals. Nothing is drawn without terms or before the first part has a
 * company.
 */
import { Component, computed, inject } from '@angular/core';
import { EscolhaComponent } from '../../../../public/formulario/escolha/escolha.component';
import { toque } from '../../../../public/lib/zumel/toque';
import { DadosPedidoBase } from '../base/dados-pedido.base';

/** Some clients pay prescription medicines at a term of their own. */
@Component({
  selector: 'prazo-etico',
  template: `
    @if (prazos().length && dados.partes()[0]?.empresaId) {
      <div class="cartao formulario">
        <app-escolha
          rotulo="Prazo ético"
          [opcoes]="prazos()"
          [valor]="dados.pedidoTemp()?.codigoPrazoEtico"
          [travada]="dados.enviado()"
          (escolhe)="touchPrazoEtico($event)"
        />
      </div>
    }
  `,
  imports: [EscolhaComponent],
})
export class PrazoEticoComponent {
  protected readonly dados = inject(DadosPedidoBase);

  /**
   * The code is what gets saved and the text is what is read: code 7 described as "30 dias" is
   * offered as "Prazo - 30 dias".
   */
  protected readonly prazos = computed(() =>
    this.dados
      .prazosEticos()
      .map(({ codigoPrazo, descricao }) => ({ valor: codigoPrazo, texto: `Prazo - ${descricao}` })),
  );

  protected readonly touchPrazoEtico = toque('escolher o prazo ético!', (codigoPrazoEtico: number) =>
    this.dados.salvarPedidoTemp({ codigoPrazoEtico }),
  );
}
