/*
 * Builds the HTML that the demo server hands to a browser. The title goes both into the tab and
 * into the heading, the caller's markup follows it, and the style sheet travels inside the page,
 * so the styling needs no second request. Amounts are formatted apart, for callers to put into
 * their markup.
 */
import { html, type TextoHtml } from '../../src/app/public/lib/zumel/html.ts';
import { Arquivo } from '../../http/resposta.ts';

/**
 * Checked inputs change the page without any script: a ticked label is struck through, and one
 * tick anywhere in a form hides that form's .parcela elements.
 */
const ESTILO = `
  body { margin: 0; background: #eef2f7; color: #132240; font: 16px/1.5 system-ui, sans-serif; }
  main { box-sizing: border-box; max-width: 40rem; min-height: 100vh; margin: auto; padding: 1.5rem; background: #fff; }
  h1 { margin: 0; font-size: 1.4rem; }
  p { color: #55627a; }
  h2 { margin: 1.5rem 0 0; font-size: 1.1rem; }
  .linha { display: grid; grid-template-columns: 1fr auto; gap: 0.75rem; padding: 0.75rem 0; border-bottom: 1px solid #dde3ec; }
  label.linha { grid-template-columns: auto 1fr auto; }
  label:has(:checked) { color: #8a94a6; text-decoration: line-through; }
  .linha span:last-child { font-variant-numeric: tabular-nums; white-space: nowrap; }
  form:has(:checked) .parcela { display: none; }
  small { display: block; margin-bottom: 0.25rem; color: #55627a; }
  .total { display: flex; justify-content: space-between; color: inherit; font-size: 1.1rem; }
  .aviso { padding: 0.75rem; border-radius: 0.5rem; background: #fff3d6; color: inherit; }
  input { width: 1.25rem; height: 1.25rem; accent-color: #b3261e; }
  button { width: 100%; margin-top: 1.5rem; padding: 0.9rem; border: 0; border-radius: 0.5rem; background: #132240; color: #fff; font: inherit; }
`;

/** A page for the client who opens a shared link. */
export function pagina(titulo: string, conteudo: TextoHtml): Arquivo {
  const { texto } = html`<!doctype html>
    <html lang="pt-BR">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width" />
      <title>${titulo}</title>
      <style>
        ${ESTILO}
      </style>
      <main>
        <h1>${titulo}</h1>
        ${conteudo}
      </main>
    </html>`;
  return new Arquivo('text/html; charset=utf-8', texto);
}

/**
 * 1234.5 becomes "R$ 1.234,50", with a no-break space after the sign, so comparing it with a typed
 * space fails.
 */
export function reais(valor: number): string {
  return valor.toLocaleString('pt-BR', { style: 'currency', currency: 'BRL' });
}
