/*
 * A button that opens the profitability bands of the current price line, in one of two forms.
 * Company bands are just shown; a version 7 band can be chosen and is then typed into the
 * negotiation, as a discount or as a price. The negotiation is injected, so a provider of
 * NegociacaoBase must stand above this component.
 */
import { Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { addIcons } from 'ionicons';
import { speedometerOutline } from 'ionicons/icons';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { IconeComponent } from '../../../../public/lista/icone.component';
import { precoNaFaixa } from '../../../regras/rentabilidade7';
import { NegociacaoBase } from '../negociacao-base';
import { FaixasRentabilidadeNexiloComponent } from '../rentabilidade/faixas-rentabilidade-nexilo.component';
import { FaixasRentabilidadeComponent } from '../rentabilidade/faixas-rentabilidade.component';

addIcons({ speedometerOutline });

/** The bands of profitability, one of which the seller may choose. */
@Component({
  selector: 'app-faixas-botao',
  template: `
    @if (temFaixas()) {
      <ion-button aria-label="Faixas de rentabilidade" (click)="touchAbrirFaixasRentabilidade($event)">
        <app-icone icone="speedometer-outline" nome="Faixas" />
      </ion-button>
    }
  `,
  imports: [IconeComponent, IonButton],
})
export class FaixasBotaoComponent {
  private readonly janelaService = inject(JanelaService);
  private readonly messageService = inject(MessageService);
  private readonly flags = inject(ValidaFlagsUtil);

  protected readonly p = inject(NegociacaoBase);

  private readonly faixasDaEmpresa = computed(() => this.p.v().faixasRentabilidade !== 'versao7');
  protected readonly temFaixas = computed(() => {
    // The empty object stands in while there is no negotiation, so linha is undefined and the
    // button stays hidden.
    const { linha, item } = this.p.negociacao() ?? {};
    if (!linha || !this.flags.usaRentabilidade) return false;
    if (this.faixasDaEmpresa()) return true;
    if (this.flags.versaoCalculoRentabilidade !== 7) return false;
    // For version 7 the line must be of the condition that the account calculates with, or the
    // item must already have a profitability other than 0.
    return linha.nomeCondicao === this.flags.codigoCondicaoCalculaRentabilidade || !!item?.valorRentabilidade;
  });

  protected async touchAbrirFaixasRentabilidade(ancora: Event): Promise<void> {
    if (!this.faixasDaEmpresa()) return this.touchAbrirFaixasRentabilidade7(ancora);
    const faixasRentabilidade = this.p.negociacao()?.linha.rentabilidade.faixasDaEmpresa;
    if (!faixasRentabilidade?.length) {
      return this.messageService.errorLoading('Não existem faixas de rentabilidade disponíveis');
    }
    await this.janelaService.mostraJanela(FaixasRentabilidadeNexiloComponent, { faixasRentabilidade }, { ancora });
  }

  private async touchAbrirFaixasRentabilidade7(ancora: Event): Promise<void> {
    // The defaults cover both a missing negotiation and missing fields, so the check below has to
    // test only for an empty list.
    const { faixasRentabilidade7 = [], precoDasFaixas = 0 } = this.p.negociacao()?.linha.rentabilidade ?? {};
    if (!faixasRentabilidade7.length) {
      return this.messageService.alertaComOk('atencao', 'Não foi possível carregar as faixas de rentabilidade!');
    }
    const faixa = await this.janelaService.abreJanela(
      FaixasRentabilidadeComponent,
      { faixasRentabilidade7 },
      { ancora },
    );
    // Bands may be viewed on a price closed to negotiation, but a choice is then dropped.
    if (!faixa || !this.p.podeNegociar()) return;
    // The negotiation is read again after the window closes, while precoDasFaixas is still the
    // value from when it opened. The two prices must be exactly equal for the discount of a band
    // to mean the same here.
    const naTabela = this.p.negociacao()?.item.precoBase === precoDasFaixas;
    // If the bands and the item both start from 100, a band with 8 goes in as a discount of 8. If
    // the item starts from 90, that 8 would lead to another price, so the price of the band itself
    // is worked out and typed instead.
    if (naTabela) this.p.touchDigitar('descontoInserido', faixa[1]);
    else this.p.touchDigitar('precoVenda', precoNaFaixa(faixa, precoDasFaixas, this.flags.casasDecimais));
  }
}
