/*
 * Lets the user pick one of the profitability bands handed in through the input. A band here is a
 * tuple: its name comes first and decides the icon, while the colour is looked up through
 * `camposDaFaixa7`. The tapped tuple closes the window as its result.
 */
import { DecimalPipe } from '@angular/common';
import { Component, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { addCircleOutline, removeCircleOutline } from 'ionicons/icons';
import { Janela } from '../../../../public/lib/zumel/janela.service';
import { camposDaFaixa7, type FaixaRentabilidade7 } from '../../../regras/rentabilidade7';
import { PedidoUtil } from '../../../util/pedido.util';

// Has to run before the first render, since `ion-icon` finds an icon by the name that `icone`
// returns.
addIcons({ addCircleOutline, removeCircleOutline });

/** The profitability bands of a product; the one tapped is the answer. */
@Component({
  selector: 'app-faixas-rentabilidade',
  templateUrl: './faixas-rentabilidade.component.html',
  styleUrl: './faixas-rentabilidade.component.css',
  imports: [DecimalPipe, IonIcon],
})
export class FaixasRentabilidadeComponent {
  readonly janela = inject<Janela<FaixaRentabilidade7>>(Janela);
  protected readonly exibeValorRentabilidade = inject(PedidoUtil).exibeValorRentabilidade;

  readonly faixasRentabilidade7 = input<readonly FaixaRentabilidade7[]>([]);

  protected cor(faixa: FaixaRentabilidade7): string {
    return camposDaFaixa7(faixa).corFonteRentabilidade;
  }

  protected icone([nome]: FaixaRentabilidade7): string {
    // Compares the exact text: 'MÉDIA' gets the minus, but 'Média' or 'MEDIA' would get the plus.
    return ['BAIXA', 'MÉDIA'].includes(nome) ? 'remove-circle-outline' : 'add-circle-outline';
  }

  protected touchFaixaSelecionada(faixa?: FaixaRentabilidade7): Promise<void> {
    return this.janela.fecha(faixa);
  }
}
