/** Tries again until it holds: long enough for a busy machine. */
export function espera<V>(tenta: () => V | Promise<V>): Promise<V> {
  return vi.waitFor(tenta, { timeout: 15_000 });
}
