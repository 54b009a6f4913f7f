/** A page of text as PDF: a title and lines below it. */
export function pdf(titulo: string, linhas: readonly string[]): Buffer {
  // TD moves down 18 points and also makes 18 the line spacing that T* uses, so the title stands
  // at 770 and the first lines at 734 and 716.
  const texto = `BT /F1 20 Tf 56 770 Td (${escapa(titulo)}) Tj /F1 12 Tf 0 -18 TD ${linhas
    .map((linha) => `T* (${escapa(linha)}) Tj`)
    .join(' ')} ET`;
  // Place decides the number: the first entry becomes object 1, so a reorder breaks references
  // such as 4 0 R.
  const objetos = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${texto.length} >>\nstream\n${texto}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>',
  ];
  let arquivo = '%PDF-1.4\n';
  // Each offset is taken before its object is added. Characters count as bytes here because latin1
  // writes one byte for each.
  const posicoes = objetos.map((objeto, i) => {
    const posicao = arquivo.length;
    arquivo += `${i + 1} 0 obj\n${objeto}\nendobj\n`;
    return `${String(posicao).padStart(10, '0')} 00000 n \n`;
  });
  const indice = `xref\n0 ${objetos.length + 1}\n0000000000 65535 f \n${posicoes.join('')}`;
  const fim = `trailer\n<< /Size ${objetos.length + 1} /Root 1 0 R >>\nstartxref\n${arquivo.length}\n%%EOF\n`;
  return Buffer.from(arquivo + indice + fim, 'latin1');
}

function escapa(texto: string): string {
  return texto.replace(/[\\()]/g, '\\$&');
}
