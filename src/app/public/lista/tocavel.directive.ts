import { Directive } from '@angular/core';

/** A row that answers a tap anywhere: `<produto-listagem tocavel (click)="touchAbrir(produto)" />`, by keyboard too. */
@Directive({
  selector: '[tocavel]',
  host: { role: 'button', tabindex: '0', style: 'cursor: pointer', '(keydown.enter)': 'toca($event)' },
})
export class TocavelDirective {
  /** Enter on a button inside is that button's. */
  protected toca({ target, currentTarget }: Event): void {
    if (target === currentTarget) (target as HTMLElement).click();
  }
}
