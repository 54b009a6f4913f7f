/** "1 item", "1.200 itens". */
export function conta(quantos: number, um: string, varios: string): string {
  // Only exactly 1 takes the singular, so 0 gives "0 itens".
  return `${quantos.toLocaleString('pt-BR')} ${quantos === 1 ? um : varios}`;
}
