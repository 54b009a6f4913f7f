/** Takes the steps a few at a time. After a failure no further one begins, and those under way are waited for. */
export async function emParalelo<T>(
  juntos: number,
  itens: readonly T[],
  passo: (item: T) => Promise<unknown>,
): Promise<void> {
  let proximo = 0;
  let falha: { erro: unknown } | undefined;
  const trabalha = async () => {
    while (!falha && proximo < itens.length) {
      await passo(itens[proximo++]).catch((erro: unknown) => (falha ??= { erro }));
    }
  };
  await Promise.all(Array.from({ length: juntos }, trabalha));
  if (falha) throw falha.erro;
}
