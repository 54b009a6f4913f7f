/* A copy has no state until its prices are worked out: if the app is closed before, it is cleared away like any other order
 * that was never completed. In a browser several tabs do both. */

const COPIA = 'cópia de pedido';

export function copiando<R>(passo: () => Promise<R>): Promise<R> {
  return navigator.locks ? navigator.locks.request(COPIA, { mode: 'shared' }, passo) : passo();
}

/** Not now while one is under way. */
export async function semCopiaEmAndamento(passo: () => Promise<void>): Promise<void> {
  if (!navigator.locks) return passo();
  await navigator.locks.request(COPIA, { ifAvailable: true }, (trava) => (trava ? passo() : undefined));
}
