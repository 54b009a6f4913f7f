/** Takes the steps a few at a time. After a failure no further one begins. */
export async function emParalelo<T>(
  juntos: number,
  itens: readonly T[],
  passo: (item: T) => Promise<unknown>,
): Promise<void> {
  let proximo = 0;
  const trabalha = async () => {
    while (proximo < itens.length) {
      try {
        await passo(itens[proximo++]);
      } catch (erro) {
        proximo = itens.length;
        throw erro;
      }
    }
  };
  await Promise.all(Array.from({ length: juntos }, trabalha));
}
