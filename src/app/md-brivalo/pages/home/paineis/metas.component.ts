/*
 * Lists goals in a folding card whose heading says how many are reached, or a placeholder when
 * there are none. The open state starts from the length of the list and then follows the user's
 * taps; the goals are drawn only while the card is open, so a long closed list costs nothing.
 */
import { Component, input, linkedSignal } from '@angular/core';
import { MetaComponent } from '../../../components/meta/meta.component';
import type { Meta } from '../../../repositories/metas';
import { SemInformacaoComponent } from './sem-informacao.component';

/**
 * A named product or supplier with its goals. The name must be unique in the list, as the template
 * tracks by it.
 */
export interface MetasDe {
  nome: string;
  dados: readonly Meta[];
}

/** How far the seller is from his goals. Long lists open at a tap. */
@Component({
  selector: 'app-metas-do-vendedor',
  template: `
    @if (metas().length) {
      <details class="cartao" [open]="aberto()" (toggle)="aberto.set($any($event.target).open)">
        <summary>
          {{ titulo() }} <small>{{ atingidas() }} de {{ metas().length }} atingidas</small>
        </summary>
        @if (aberto()) {
          @for (meta of metas(); track meta.nome) {
            <div>
              <strong>{{ meta.nome }}</strong>
              @for (dado of meta.dados; track $index) {
                <app-meta [meta]="dado" [semSt]="semSt()" />
              }
            </div>
          }
        }
      </details>
    } @else {
      <app-sem-informacao [titulo]="titulo()" />
    }
  `,
  styles: `
    div {
      display: flex;
      flex-direction: column;
      gap: 8px;
      padding-block: 12px;
      border-top: 1px solid var(--linha);
    }
  `,
  imports: [MetaComponent, SemInformacaoComponent],
})
export class MetasComponent {
  readonly titulo = input.required<string>();
  readonly metas = input.required<readonly MetasDe[]>();
  readonly semSt = input(false);

  /**
   * Three goals start open, four start closed. Being linked, it can be set by the toggle event,
   * but new metas bring it back to this rule.
   */
  protected readonly aberto = linkedSignal(() => this.metas().length < 4);

  protected atingidas(): number {
    // A name counts as reached when all its goals are: falta 0 is enough, and a single positive
    // one spoils it. Without any goals it counts too, since every is true for an empty list.
    return this.metas().filter(({ dados }) => dados.every(({ falta }) => falta <= 0)).length;
  }
}
