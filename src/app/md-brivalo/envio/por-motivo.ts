/*
 * Turns failed sends into one HTML text, a block of record names and their shared message per
 * group.
 */
import { html, TextoHtml } from '../../public/lib/zumel/html';
import { agrupaPor } from '../../public/util/agrupa-por';
import type { NaoEnviado } from '../../public/util/fila-de-envio';

/** What did not go, each reason once under the records that it holds for. */
export function porMotivo<R>(falhas: readonly NaoEnviado<R>[], nome: (registro: R) => TextoHtml): TextoHtml {
  const textos = agrupaPor(falhas, ({ erro }) => motivoDe(erro)).map((grupo) => {
    const nomes = new TextoHtml(grupo.map(({ registro }) => nome(registro)).join('<br />'));
    // The first failure speaks for its group, since grouping was by this same message text, not by
    // error object.
    return html`${nomes}<br />${motivoDe(grupo[0].erro)}<br /><br />`;
  });
  return new TextoHtml(textos.join(''));
}

/**
 * Anything can be thrown in JavaScript, so a bare string serves as its own message.
 */
function motivoDe(erro: unknown): string {
  return erro instanceof Error ? erro.message : String(erro);
}
