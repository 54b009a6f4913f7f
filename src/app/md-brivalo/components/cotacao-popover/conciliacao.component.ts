/*
 * Shows, product by product, how the quantities of a spreadsheet compare with those in the open
 * order. The caller passes lists that were matched beforehand, and the component joins them with
 * the order's lines into one row shape that the template draws. Products of the spreadsheet that
 * were not found get a row too. Because the rows are computed from signals, they follow both the
 * input and the order, and nothing is written back.
 */
import { DecimalPipe } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { alertCircleOutline, checkmarkCircleOutline } from 'ionicons/icons';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { ListaComponent } from '../../../public/lista/lista.component';
import { soma } from '../../../public/util/soma';
import { PedidoUtil } from '../../util/pedido.util';
import type { ListasConferidas } from '../importacao/confere-itens';

addIcons({ alertCircleOutline, checkmarkCircleOutline });

/** What a spreadsheet asks for beside what the order holds. */
@Component({
  selector: 'app-conciliacao',
  template: `
    <app-cabecalho titulo="Conciliação" />
    <ion-content [scrollY]="false">
      <div class="pagina">
        <div class="linha titulos"><span>Descrição</span><span>Planilha</span><span>Pedido</span></div>
        <app-lista [visiveis]="linhas()" [altura]="72" vazia="A planilha não tem produtos.">
          <ng-template let-linha>
            <div class="linha">
              <span class="nome">
                <ion-icon
                  role="img"
                  [class.igual]="linha.igual"
                  [name]="linha.igual ? 'checkmark-circle-outline' : 'alert-circle-outline'"
                  [attr.aria-label]="linha.igual ? 'Confere' : 'Não confere'"
                />
                <span class="tres-linhas">{{ linha.nome }}</span>
              </span>
              <b>{{ linha.escrita || (linha.pedida | number) }}</b>
              <b>{{ linha.noPedido | number }}</b>
            </div>
          </ng-template>
        </app-lista>
      </div>
    </ion-content>
  `,
  styles: `
    .linha {
      display: grid;
      grid-template-columns: minmax(0, 1fr) 72px 72px;
      align-items: center;
      height: 100%;
      padding-inline: var(--margem);
      font-variant-numeric: tabular-nums;
    }

    .linha > :not(:first-child) {
      text-align: end;
    }

    .titulos {
      flex: none;
      height: 44px;
      color: var(--texto-secundario);
      font-size: 0.8125rem;
      font-weight: 600;
    }

    .nome {
      display: flex;
      align-items: center;
      gap: 8px;
    }

    /* The figures stand below the name, still under their titles. */
    @media (max-width: 480px) {
      :host-context(.letras-grandes) .linha:not(.titulos) {
        align-content: center;
      }

      :host-context(.letras-grandes) .nome {
        grid-column: 1 / -1;
      }

      :host-context(.letras-grandes) .nome + b {
        grid-column: 2;
      }

      :host-context(.letras-grandes) .tres-linhas {
        -webkit-line-clamp: 2;
      }
    }

    ion-icon {
      flex: none;
      font-size: 22px;
      color: var(--laranjaintenso);
    }

    .igual {
      color: var(--ion-color-success);
    }
  `,
  imports: [CabecalhoComponent, DecimalPipe, IonContent, IonIcon, ListaComponent],
})
export class ConciliacaoComponent {
  /**
   * The signal itself is kept, not its value, so reading it inside linhas makes the rows follow
   * changes in the order.
   */
  private readonly itens = inject(PedidoUtil).produtosInseridosPedido;

  readonly listas = input.required<ListasConferidas>();

  /** What differs stands first. */
  protected readonly linhas = computed(() => {
    const { disponiveis, indisponiveis, naoEncontrados } = this.listas();
    // Available and unavailable products are treated alike here, as both are known products that
    // the order may hold. The written quantity is renamed escrita, the name the template reads.
    const achados = [...disponiveis, ...indisponiveis].map(({ item, quantidade, quantidadeEscrita: escrita }) => {
      // One product can stand on several lines of the order, so their quantities are added up.
      // Lines of 10 and 20 with the same id give 30, which agrees with a spreadsheet that asks for
      // 30; no matching line leaves nothing to add.
      const noPedido = soma(
        this.itens().filter(({ id }) => id === item.id),
        ({ quantidadeComprada }) => quantidadeComprada,
      );
      // A row with a written quantity never counts as equal, whatever the order holds, and the
      // template shows that text in place of the number.
      return { nome: item.nome, pedida: quantidade, escrita, noPedido, igual: !escrita && noPedido === quantidade };
    });
    // A product that was not found has no id to look up in the order, so its quantity there is 0
    // and the row is marked as different even if the spreadsheet asks for 0.
    const outros = naoEncontrados.map(({ nome, quantidadeSolicitada, quantidadeEscrita: escrita }) => {
      return { nome, pedida: quantidadeSolicitada, escrita, noPedido: 0, igual: false };
    });
    // False becomes 0 and true becomes 1, so differing rows come first. The sort is stable: among
    // the differing rows, those not found stay ahead of the others, and the rest keep the order of
    // the lists. The array is newly built, so sorting in place leaves the input untouched.
    return [...outros, ...achados].sort((a, b) => Number(a.igual) - Number(b.igual));
  });
}
