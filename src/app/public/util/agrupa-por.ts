/** The rows that share a key, groups in the order in which their keys first appear. */
export function agrupaPor<L>(linhas: readonly L[], chave: (linha: L) => unknown): L[][] {
  return [...Map.groupBy(linhas, chave).values()];
}
