import { linkedSignal, type Resource, type Signal } from '@angular/core';

/** What a resource has read last, also while it reads again: what follows from it stays in sight. Idle, it has nothing. */
export function ultimoLido<T>(recurso: Resource<T | undefined>): Signal<T | undefined> {
  return linkedSignal<{ lido: T | undefined; parado: boolean }, T | undefined>({
    source: () => ({ lido: recurso.hasValue() ? recurso.value() : undefined, parado: recurso.status() === 'idle' }),
    computation: ({ lido, parado }, antes) => (parado ? undefined : (lido ?? antes?.value)),
  });
}
