/** The day as yyyymmdd, of any text that begins with a date, day or year first. 0: no date. */
export function carimboDoDia(data: string | null | undefined): number {
  const texto = (data ?? '').slice(0, 10);
  const separador = texto.includes('/') ? '/' : '-';
  const partes = texto.split(separador);
  if (partes.length < 3) return 0;
  return Number((partes[0].length > 2 ? partes : partes.reverse()).join(''));
}

/** yyyy-mm-dd of the local day, as the server's tables write it. */
export function dataDoBanco(data: Date): string {
  return dataBrasileira(data).split('/').reverse().join('-');
}

/** dd/mm/yyyy of the local day. Lists ask for thousands; a formatter would also keep the time zone it was made in. */
export function dataBrasileira(data: Date): string {
  const doisDigitos = (numero: number) => String(numero).padStart(2, '0');
  return [doisDigitos(data.getDate()), doisDigitos(data.getMonth() + 1), data.getFullYear()].join('/');
}

/** dd/mm/yyyy hh:mm:ss in local time. */
export function dataHoraBrasileira(data: Date): string {
  return `${dataBrasileira(data)} ${data.toTimeString().slice(0, 8)}`;
}
