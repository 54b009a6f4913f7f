/*
 * Shows each chosen product with what the order already has of it and, once the insertion has run,
 * with its outcome. The window passed as `p` owns the products, the results and the insertion;
 * this component only joins them with the quantities it reads from the order. Products and results
 * are paired by position.
 */
import { DecimalPipe } from '@angular/common';
import { Component, computed, inject, input, resource, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { alertCircleOutline, checkmarkCircleOutline, informationCircleOutline } from 'ionicons/icons';
import { MotivoErro } from '../../regras/insercao';
import { CampoNumeroComponent } from '../../../public/formulario/campo-numero/campo-numero.component';
import { ContaPipe } from '../../../public/util/conta.pipe';
import { LinhasDoDestino } from '../../repositories/linhas-do-destino';
import { PedidoUtil } from '../../util/pedido.util';
import type { NegociacaoBase } from './negociacao-base';

addIcons({ alertCircleOutline, checkmarkCircleOutline, informationCircleOutline });

/**
 * Being listed here also means not refused: `linhas` treats a reason without an entry as a refusal
 * and gives it the alert icon. A new entry thus changes the text as well as the icon.
 */
const ICONES: Record<string, string | undefined> = {
  [MotivoErro.APROVADO]: 'checkmark-circle-outline',
  [MotivoErro.EMBALAGEM]: 'information-circle-outline',
  [MotivoErro.QUANTIDADE]: 'information-circle-outline',
  [MotivoErro.SEM_PROMOCAO]: 'information-circle-outline',
  [MotivoErro.POR_MENOS]: 'checkmark-circle-outline',
  [MotivoErro.OUTRA_EMPRESA]: 'information-circle-outline',
};

/** One quantity for several products, and what became of each. */
@Component({
  selector: 'app-varios-itens',
  templateUrl: './varios-itens.component.html',
  styleUrl: './varios-itens.component.css',
  imports: [CampoNumeroComponent, ContaPipe, DecimalPipe, IonButton, IonContent, IonFooter, IonIcon],
})
export class VariosItensComponent {
  private readonly linhasDoDestino = inject(LinhasDoDestino);
  private readonly pedidoUtil = inject(PedidoUtil);

  readonly p = input.required<NegociacaoBase>();

  protected readonly quantidade = signal<number | null>(null);
  /** By product: what the order had of it, which the new quantity replaces. A kit keeps its own. */
  private readonly noPedido = resource({
    // Only `destino` triggers a new read; the order's id is read inside the loader, where a change
    // isn't tracked.
    params: () => this.p().destino(),
    loader: async ({ params: destino }) => {
      const linhas = await this.linhasDoDestino.findAll(destino, this.pedidoUtil.pedidoTemp()?.id ?? 0);
      const trocadas = linhas.filter(({ kitId }) => !kitId);
      // Keyed by the id that `linhas` compares with the product's; if two lines share it, the
      // later one wins.
      return new Map(trocadas.map(({ id, quantidadeComprada }) => [id, quantidadeComprada]));
    },
  });
  protected readonly linhas = computed(() =>
    this.p()
      .multiProdutos()
      .map((produto, i) => {
        // Undefined until this product has a result, and then the former quantity is shown instead
        // of an outcome.
        const resultado = this.p().resultados()[i];
        const motivo = resultado && String(resultado.motivoErro);
        const icone = motivo && (ICONES[motivo] ?? 'alert-circle-outline');
        const explica = resultado && motivo !== MotivoErro.APROVADO;
        const recusado = motivo && !ICONES[motivo];
        // After a refusal the old quantity still stands: 24 in the order and 30 refused leaves 24
        // on display.
        const ficou = recusado ? resultado.noPedido : undefined;
        // `hasValue` comes first because `value()` throws when the read has failed; until there is
        // a value no former quantity is shown.
        const antes = resultado ? undefined : this.noPedido.hasValue() && this.noPedido.value().get(produto.id);
        return { produto, resultado: explica ? resultado : undefined, icone, antes, ficou };
      }),
  );
  /**
   * Equal counts aren't enough while `touchInserirVarios` is still busy.
   */
  protected readonly terminou = computed(
    () => this.p().resultados().length === this.p().multiProdutos().length && !this.p().touchInserirVarios.ocupado(),
  );
}
