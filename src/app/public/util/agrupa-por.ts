/** The rows that share a key, groups in the order in which their keys first appear. */
export function agrupaPor<L>(linhas: readonly L[], chave: (linha: L) => unknown): L[][] {
  const grupos = new Map<unknown, L[]>();
  for (const linha of linhas) {
    const grupo = grupos.get(chave(linha));
    if (grupo) grupo.push(linha);
    else grupos.set(chave(linha), [linha]);
  }
  return [...grupos.values()];
}
