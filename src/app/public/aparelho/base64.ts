/** Without the data-URL prefix. */
export function base64De(conteudo: Blob): Promise<string> {
  return new Promise((pronto, falhou) => {
    const leitor = new FileReader();
    // The lazy match cuts through the first comma: 'data:image/png;base64,AAAA' leaves 'AAAA'.
    leitor.onload = () => pronto((leitor.result as string).replace(/^.*?,/, ''));
    leitor.onerror = () => falhou(leitor.error ?? new Error('O arquivo não pôde ser lido.'));
    leitor.readAsDataURL(conteudo);
  });
}

export function blobDe(base64: string, tipo = ''): Blob {
  // `atob` gives one character per byte, so each char code is that byte's value.
  return new Blob([Uint8Array.from(atob(base64), (letra) => letra.charCodeAt(0))], { type: tipo });
}
