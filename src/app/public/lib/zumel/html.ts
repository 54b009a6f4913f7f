const ENTIDADES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' };

/** A dialog text that may be shown as HTML: its own tags are the program's, everything else is escaped. */
export class TextoHtml {
  readonly texto: string;

  constructor(texto: string) {
    this.texto = texto;
  }

  toString(): string {
    return this.texto;
  }
}

/**
 * html`Deseja excluir <b>${nome}</b>?` escapes what is put in. A text made the same way goes in as it is, a list of them
 * one after the other.
 */
export function html(partes: TemplateStringsArray, ...valores: unknown[]): TextoHtml {
  const inteiro = partes.reduce((texto, parte, i) => {
    const valor = valores[i - 1];
    return texto + [valor].flat().map(seguro).join('') + parte;
  });
  return new TextoHtml(inteiro);
}

function seguro(valor: unknown): string {
  return valor instanceof TextoHtml ? valor.texto : escapa(String(valor ?? ''));
}

function escapa(texto: string): string {
  return texto.replace(/[&<>"']/g, (letra) => ENTIDADES[letra]);
}
