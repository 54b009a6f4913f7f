interface ComNome {
  nome: string;
  principioAtivo: string;
}

/** The terms of a product's name by which it is searched: "Dipirona 500mg" becomes "dipirona 500". */
export function normalizeSearch(search: string | null | undefined): string {
  return (search ?? '')
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .replace(/\W/g, ' ')
    .replace(/(\d)(?=[A-Za-z])/g, '$1 ')
    .toLowerCase()
    .split(/\s+/)
    .filter((termo) => termo.length > 2 || /^\d+$/.test(termo))
    .join(' ');
}

/** Whether name or active ingredient of a product contain one of the numbers of a search; undefined when it has none. */
export function getQueryOnlyInteger(search: string): ((produto: ComNome) => boolean) | undefined {
  const numeros = search.split(' ').filter((termo) => /^\d+$/.test(termo));
  if (!numeros.length) return undefined;
  return ({ nome, principioAtivo }) =>
    numeros.some((numero) => nome.includes(numero) || (principioAtivo ?? '').includes(numero));
}
