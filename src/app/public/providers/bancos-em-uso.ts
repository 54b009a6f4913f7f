const emUso = new Set<Promise<unknown>>();

/**
 * For steps that ask a server about rows and note its answer there. Until they end no other seller's databases open:
 * his rows have the same numbers.
 */
export async function usaOsBancos<R>(passos: Promise<R>): Promise<R> {
  emUso.add(passos);
  try {
    return await passos;
  } finally {
    emUso.delete(passos);
  }
}

export async function bancosLivres(): Promise<void> {
  while (emUso.size) await Promise.allSettled(emUso);
}
