const CHAVE = 'diaApagaPedido';
const PADRAO = 7;

/** Days after which a sent order may leave this device. */
export function diaApagaPedido(): number {
  return Number(JSON.parse(localStorage.getItem(CHAVE) ?? String(PADRAO)));
}

export function gravaDiaApagaPedido(dias: number): void {
  localStorage.setItem(CHAVE, JSON.stringify(dias));
}
