/*
 * Supplies a read-only table with its columns, rows and text for the empty case, and picks a CSS
 * class for each column by its format.
 */
import { Component, input } from '@angular/core';
import { type Coluna, eNumerico, textoDe } from '../arquivos/documento';

/** A small table to read. */
@Component({
  selector: 'app-quadro',
  templateUrl: './quadro.component.html',
  styleUrl: './quadro.component.css',
})
export class QuadroComponent<L> {
  readonly colunas = input.required<readonly Coluna<L>[]>();
  readonly linhas = input.required<readonly L[]>();
  readonly vazio = input.required<string>();

  protected readonly textoDe = textoDe;
  protected readonly eNumerico = eNumerico;

  /**
   * A column without a format counts as text; numeric formats share the class `numero`.
   */
  protected classeDe({ formato = 'texto' }: Coluna<L>): string {
    return eNumerico(formato) ? 'numero' : formato;
  }
}
