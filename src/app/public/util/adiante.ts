/**
 * The results in the order of the items, while the steps of the next few are already under way. Whoever stops reading
 * ends those, and goes on when they are over.
 */
export async function* adiante<T, R>(
  quantos: number,
  itens: Iterable<T>,
  passo: (item: T, sinal: AbortSignal) => Promise<R>,
  sinal?: AbortSignal,
): AsyncGenerator<R, void> {
  const fim = new AbortController();
  const sinais = AbortSignal.any(sinal ? [sinal, fim.signal] : [fim.signal]);
  const aCaminho: Promise<R>[] = [];
  try {
    for (const item of itens) {
      const resultado = passo(item, sinais);
      // It is awaited later; until then a failure must not count as forgotten.
      resultado.catch(() => undefined);
      aCaminho.push(resultado);
      if (aCaminho.length > quantos) yield await aCaminho.shift()!;
    }
    while (aCaminho.length) yield await aCaminho.shift()!;
  } finally {
    fim.abort();
    await Promise.allSettled(aCaminho);
  }
}
