interface Conteudo {
  itens: number;
  kits: number;
  emSuperOferta: number;
}

/** What an order holds, as the seller put it in: a kit is one, whatever products it has. */
export function itensEmPalavras({ itens, kits, emSuperOferta }: Conteudo): string {
  const partes = [
    `${itens} ${itens === 1 ? 'item' : 'itens'}`,
    kits && `${kits} ${kits === 1 ? 'kit' : 'kits'}`,
    emSuperOferta && `${emSuperOferta} em super oferta`,
  ];
  return partes.filter(Boolean).join(' · ');
}
