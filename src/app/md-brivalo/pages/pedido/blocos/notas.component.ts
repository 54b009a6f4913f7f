/*
 * Prepares the order types and the note fields for the form, and takes in what the seller types.
 * The state lives in the page object passed as p; typed text is cut to rule there, put back into
 * the field and then saved.
 */
import { Component, computed, input } from '@angular/core';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { EscolhaComponent } from '../../../../public/formulario/escolha/escolha.component';
import { naPausa } from '../../../../public/util/na-pausa';
import type { CampoDaNota } from '../../../regras/notas';
import type { TotaisPedidoBase } from '../base/totais-pedido.base';

/** The kind of the order and what goes with it in writing. */
@Component({
  selector: 'notas-do-pedido',
  templateUrl: './notas.component.html',
  imports: [EscolhaComponent, IonTextarea],
})
export class NotasComponent {
  readonly p = input.required<TotaisPedidoBase>();
  /**
   * The page is looked up when the save runs, because a required input cannot be read while the
   * component is being constructed.
   */
  private readonly guarda = naPausa(() => this.p().atualizarObservacao());

  protected readonly tipos = computed(() =>
    this.p()
      .listaTipoPedidos()
      .map((tipo) => ({ valor: tipo, texto: tipo.nome })),
  );
  /**
   * The plain note is there in every case and comes last; the client's order number and the second
   * note go before it when the page asks for them.
   */
  protected readonly campos = computed((): { campo: CampoDaNota; rotulo: string }[] => [
    ...(this.p().pedeNumeroDoCliente() ? [{ campo: 'numPedCli' as const, rotulo: 'Nº do pedido do cliente' }] : []),
    ...(this.p().v.segundaNota ? [{ campo: 'observacao2' as const, rotulo: 'Segunda observação' }] : []),
    { campo: 'observacao', rotulo: 'Observação' },
  ]);

  protected digita(campo: CampoDaNota, { currentTarget }: Event): void {
    const area = currentTarget as HTMLIonTextareaElement;
    // The checked text is written back before the save is asked for, so the field shows what the
    // page returned. A null value counts as empty text.
    area.value = this.p().msgTamanhoMaximoTexto(area.value ?? '', campo);
    this.guarda();
  }

  protected tirarFoco(evento: Event): void {
    evento.preventDefault();
    // Taking the focus away puts the on-screen keyboard of a phone away.
    (evento.target as HTMLElement).blur();
  }
}
