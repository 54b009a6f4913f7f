/** Endings and kinds: file managers of phones know some files only by the one, some only by the other. */
export const PLANILHAS =
  '.xls,.xlsx,.ods,.csv,.txt,text/csv,text/comma-separated-values,text/plain,application/vnd.ms-excel';

/** Lets the seller choose files; `tipos` as in the attribute `accept`. None when he gives up. */
export function escolheArquivos(
  tipos: string,
  opcoes: Partial<Pick<HTMLInputElement, 'multiple' | 'capture'>> = {},
): Promise<File[]> {
  const campo = Object.assign(document.createElement('input'), { type: 'file', accept: tipos, ...opcoes });
  return new Promise((pronto) => {
    campo.onchange = () => pronto([...(campo.files ?? [])]);
    campo.oncancel = () => pronto([]);
    campo.click();
  });
}

export async function escolheArquivo(tipos: string): Promise<File | undefined> {
  return (await escolheArquivos(tipos))[0];
}
