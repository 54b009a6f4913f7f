/** Endings and kinds: file managers of phones know some files only by the one, some only by the other. */
export const PLANILHAS =
  '.xls,.xlsx,.ods,.csv,.txt,text/csv,text/comma-separated-values,text/plain,application/vnd.ms-excel';

/** Lets the seller choose files; `tipos` as in the attribute `accept`. None when he gives up. */
export async function escolheArquivos(
  tipos: string,
  opcoes: Partial<Pick<HTMLInputElement, 'multiple' | 'capture'>> = {},
): Promise<File[]> {
  const campo = Object.assign(document.createElement('input'), {
    type: 'file',
    accept: tipos,
    hidden: true,
    ...opcoes,
  });
  // Outside the page it could be cleared away before the seller has chosen.
  document.body.append(campo);
  try {
    return await new Promise((pronto) => {
      campo.onchange = () => pronto([...(campo.files ?? [])]);
      campo.oncancel = () => pronto([]);
      campo.click();
    });
  } finally {
    campo.remove();
  }
}

export async function escolheArquivo(tipos: string): Promise<File | undefined> {
  return (await escolheArquivos(tipos))[0];
}
