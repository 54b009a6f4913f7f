/*
 * Derives what the payment block shows from the page object passed as p: the badges of the parts,
 * the average terms to compare and the chosen instalment days. It keeps no state of its own, so
 * the figures follow the page's signals.
 */
import { Component, computed, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { addIcons } from 'ionicons';
import { calendarOutline, chevronForwardOutline } from 'ionicons/icons';
import { reais } from '../../../../public/util/reais';
import type { PagamentoPedidoBase } from '../base/totais-pagamento.base';
import { LinhasDeTotaisComponent } from './linhas-de-totais.component';
import { SelosComponent, selosDaRentabilidade } from './selos.component';
import { conta } from '../../../../public/util/conta';

// Registered when the module loads, so that the icons can be used by name.
addIcons({ calendarOutline, chevronForwardOutline });

/** The payment term of each company part, and what the account lets the seller settle about instalments. */
@Component({
  selector: 'pagamento-do-pedido',
  templateUrl: './pagamento.component.html',
  styleUrl: './pagamento.component.css',
  imports: [IonButton, IonIcon, IonToggle, LinhasDeTotaisComponent, SelosComponent],
})
export class PagamentoComponent {
  readonly p = input.required<PagamentoPedidoBase>();

  protected readonly selosDasPartes = computed(() =>
    this.p().v.rentabilidadePorParte ? selosDaRentabilidade(this.p()) : [],
  );

  /** The average terms that the seller weighs against each other. */
  protected readonly medias = computed(() => {
    const p = this.p();
    const { parcelas, valorParcela, prazoMedioCalculado } = p.plano();
    // Nothing may have been read yet; the empty object leaves both terms undefined, and dias()
    // then counts them as 0.
    const { prazoMedioCliente, prazoMedioPedido } = p.lidos() ?? {};
    // This switch decides two rows. With due dates in use, the typed average is the one calculated
    // from the plan and the limit is prazoPedido(); without them, they are
    // prazoMedioDigitadoPireth() and the prazoMedioPedido that was read.
    const datas = p.parcelarPedido();
    const permitido = datas ? p.prazoPedido() : prazoMedioPedido;
    // The permitted term is left out when undefined, while a limit of 0 is still shown. The
    // instalment row needs at least one instalment: three of them give "3 ×" and the value of one.
    return [
      { nome: 'Prazo médio digitado', valor: dias(datas ? prazoMedioCalculado : p.prazoMedioDigitadoPireth()) },
      { nome: 'Prazo médio do cliente', valor: dias(prazoMedioCliente) },
      ...(permitido === undefined ? [] : [{ nome: 'Prazo médio permitido', valor: dias(permitido) }]),
      ...(parcelas.length
        ? [{ nome: p.rotuloDasParcelas(), valor: `${parcelas.length} × ${reais(valorParcela)}` }]
        : []),
    ];
  });

  protected readonly diasEscolhidos = computed(() => {
    const marcados = this.p()
      .diasParcela()
      .filter(({ isChecked }) => isChecked);
    // A day count of 0 reads as "à vista", so 0, 30 and 60 give "à vista, 30, 60". With nothing
    // ticked the joined text is empty and the fallback is shown.
    return marcados.map((opcao) => opcao.dias || 'à vista').join(', ') || 'nenhum escolhido';
  });
}

function dias(quantos = 0): string {
  return conta(quantos, 'dia', 'dias');
}
