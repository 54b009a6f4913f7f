import { DOCUMENT, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent, merge } from 'rxjs';

/** For whoever creates a service or a screen. A tab comes to the front without the focus, a window beside another only gets it. */
export function aoVoltarAoApp(faz: () => void): void {
  const documento = inject(DOCUMENT);
  merge(fromEvent(documento, 'visibilitychange'), fromEvent(documento.defaultView!, 'focus'))
    .pipe(
      filter(() => !documento.hidden),
      takeUntilDestroyed(),
    )
    .subscribe(faz);
}
