/*
 * Offers the tools of a negotiation as buttons and carries the result of two of them back into it.
 * The negotiation comes in as the input p, and each button but the calculator appears only when p
 * has what its window needs. The stock window can replace the product, and the version 7 bands can
 * fill in a discount; the other windows only show something. State is read from p at the moment of
 * the tap, so nothing has to be kept in step here.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { albumsOutline, calculatorOutline, cubeOutline, speedometerOutline } from 'ionicons/icons';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { IconeComponent } from '../../../public/lista/icone.component';
import { CalculadoraComponent } from './calculadora/calculadora.component';
import type { NegociacaoBase } from './negociacao-base';
import { FaixasRentabilidadeNexiloComponent } from './rentabilidade/faixas-rentabilidade-nexilo.component';
import { FaixasRentabilidadeComponent } from './rentabilidade/faixas-rentabilidade.component';

// Ionicons finds an icon by name only after it is registered; calculatorOutline becomes
// "calculator-outline" in the template.
addIcons({ albumsOutline, calculatorOutline, cubeOutline, speedometerOutline });

/** The buttons in the bar of a negotiation window, each of which opens a further window. */
@Component({
  selector: 'app-ferramentas',
  template: `
    @if (temFaixas()) {
      <ion-button aria-label="Faixas de rentabilidade" (click)="touchAbrirFaixasRentabilidade($event)">
        <app-icone icone="speedometer-outline" nome="Faixas" />
      </ion-button>
    }
    @if (p().produto()) {
      <ion-button aria-label="Estoque regulador" (click)="touchAbreEstoqueRegulador()">
        <app-icone icone="cube-outline" nome="Estoque" />
      </ion-button>
    }
    @if (p().dados()?.promocoes?.length) {
      <ion-button aria-label="Mix de produtos" (click)="touchOpenPodutoMix()">
        <app-icone icone="albums-outline" nome="Mix" />
      </ion-button>
    }
    <ion-button aria-label="Calculadora" (click)="touchAbreCalculadora($event)">
      <ion-icon slot="icon-only" name="calculator-outline" aria-hidden="true" />
    </ion-button>
  `,
  imports: [IconeComponent, IonButton, IonIcon],
})
export class FerramentasComponent {
  private readonly janelaService = inject(JanelaService);
  private readonly messageService = inject(MessageService);
  private readonly flags = inject(ValidaFlagsUtil);

  readonly p = input.required<NegociacaoBase>();

  /**
   * Every setting other than "versao7" means the bands that come with the company.
   */
  private readonly faixasDaEmpresa = computed(() => this.p().v().faixasRentabilidade !== 'versao7');
  /**
   * Version 7 bands also need the account to calculate by version 7, whereas those of the company
   * need just the general flag. Without a negotiation there is no line to take bands from.
   */
  protected readonly temFaixas = computed(
    () =>
      this.flags.usaRentabilidade &&
      (this.faixasDaEmpresa() || this.flags.versaoCalculoRentabilidade === 7) &&
      this.p().negociacao() !== undefined,
  );

  protected readonly touchAbreEstoqueRegulador = toque('abrir o estoque regulador!', async () => {
    // Loaded on the first tap, which keeps the window out of the code that the bar itself needs.
    const { EstoqueReguladorComponent } = await import('../estoque-regulador/estoque-regulador.component');
    // Read after the import, so it is the product current at that time; if there is none, no
    // window opens and escolha stays undefined.
    const produto = this.p().produto();
    const escolha =
      produto &&
      (await this.janelaService.abreJanela(EstoqueReguladorComponent, {
        produto,
        pedidoTemp: this.p().dados()?.pedido,
        tabelaPrecoProduto: this.p().negociacao()?.linha,
      }));
    // The window may close without a choice, and then the product stays.
    if (escolha) this.p().trocaProduto(escolha.produto, escolha.qutEstoque);
  });

  protected readonly touchOpenPodutoMix = toque('abrir o mix de produtos!', async () => {
    // Loaded on demand like the stock window, but it is only shown: no answer comes back to p.
    const { ProdutoMixComponent } = await import('../produto-mix/produto-mix.component');
    await this.janelaService.mostraJanela(ProdutoMixComponent);
  });

  protected async touchAbreCalculadora(ancora: Event): Promise<void> {
    // The event of the tap goes along as the anchor, so that the window can be placed by the
    // button.
    await this.janelaService.mostraJanela(CalculadoraComponent, {}, { ancora });
  }

  /**
   * Picks the kind of bands first. Those of the company are for reading only, while the version 7
   * ones return a choice.
   */
  protected async touchAbrirFaixasRentabilidade(ancora: Event): Promise<void> {
    if (!this.faixasDaEmpresa()) return this.touchAbrirFaixasRentabilidade7(ancora);
    const faixasRentabilidade = this.p().negociacao()?.linha.rentabilidade.faixasDaEmpresa;
    // The button depends on flags and not on the bands themselves, so an absent or empty list has
    // to be caught here with a message.
    if (!faixasRentabilidade?.length) {
      return this.messageService.errorLoading('Não existem faixas de rentabilidade disponíveis');
    }
    await this.janelaService.mostraJanela(FaixasRentabilidadeNexiloComponent, { faixasRentabilidade }, { ancora });
  }

  /**
   * Shows the version 7 bands of the current line and types the discount of the chosen one, as if
   * the seller had entered it.
   */
  private async touchAbrirFaixasRentabilidade7(ancora: Event): Promise<void> {
    const faixasRentabilidade7 = this.p().negociacao()?.linha.rentabilidade.faixasRentabilidade7;
    if (!faixasRentabilidade7?.length) {
      return this.messageService.alertaComOk('atencao', 'Não foi possível carregar as faixas de rentabilidade!');
    }
    const faixa = await this.janelaService.abreJanela(
      FaixasRentabilidadeComponent,
      { faixasRentabilidade7 },
      { ancora },
    );
    // Whether the price is open to negotiation is asked only now, so the bands can be looked at
    // even when it is closed; a choice then has no effect. The second element of the band is what
    // goes in as the discount.
    if (faixa && this.p().podeNegociar()) this.p().touchDigitar('descontoInserido', faixa[1]);
  }
}
