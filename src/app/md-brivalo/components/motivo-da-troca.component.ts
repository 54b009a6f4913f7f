/*
 * Loads the reasons once per component and offers them as options; the chosen code goes back to
 * the parent through the two-way `codigo`.
 */
import { Component, computed, inject, model, resource } from '@angular/core';
import { EscolhaComponent } from '../../public/formulario/escolha/escolha.component';
import { MotivoTrocaRepository } from '../repositories/repositorios-simples';

/** Asks why a product is exchanged; `codigo` is empty until the seller has chosen. */
@Component({
  selector: 'app-motivo-da-troca',
  template: `<app-escolha
    rotulo="Motivo da troca"
    [opcoes]="opcoes()"
    [valor]="codigo()"
    (escolhe)="codigo.set($event)"
  />`,
  styles: `
    :host {
      display: block;
    }
  `,
  imports: [EscolhaComponent],
})
export class MotivoDaTrocaComponent {
  private readonly motivoTrocaRepository = inject(MotivoTrocaRepository);

  readonly codigo = model.required<string>();
  private readonly motivos = resource({ loader: () => this.motivoTrocaRepository.findAll() });
  /**
   * `hasValue()` is asked first because `value()` throws after a failed load. While loading and
   * after a failure the choice just has no options.
   */
  protected readonly opcoes = computed(() =>
    (this.motivos.hasValue() ? this.motivos.value() : []).map(({ codigo, descricao }) => ({
      valor: codigo,
      texto: `${codigo} - ${descricao}`,
    })),
  );
}
