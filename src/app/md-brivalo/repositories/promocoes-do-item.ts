/* What names the promotions of an order's line. PIRETH keeps the row of the promotion's product in `promocaoCmvId`. */

export function promocoesDoItem(emTipoIntegracao: string): string {
  return emTipoIntegracao === 'PIRETH' ? 'it.promocaoId' : 'it.promocaoId, it.promocaoCmvId';
}

export function promocaoCmvDoItem(emTipoIntegracao: string): string {
  return emTipoIntegracao === 'PIRETH' ? 'it.promocaoId' : 'it.promocaoCmvId';
}
