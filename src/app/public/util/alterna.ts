/** The same set with the item, or without it where it was there. */
export function alterna<T>(conjunto: Iterable<T> | undefined, item: T): Set<T> {
  const novo = new Set(conjunto);
  if (!novo.delete(item)) novo.add(item);
  return novo;
}
