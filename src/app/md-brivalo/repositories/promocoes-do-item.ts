/** The columns of an order's line that name its promotions. */
export function promocoesDoItem(emTipoIntegracao: string): string {
  // PIRETH keeps the row of the promotion's product in `promocaoCmvId`.
  return emTipoIntegracao === 'PIRETH' ? 'it.promocaoId' : 'it.promocaoId, it.promocaoCmvId';
}
