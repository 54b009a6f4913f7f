import { html, type TextoHtml } from '../../../../public/lib/zumel/html';
import { agrupaPor } from '../../../../public/util/agrupa-por';
import type { SemDireito } from '../../../precos/direitos-do-cliente';

/** What a client cannot have, below the reason that keeps it from him. */
export function porMotivo(semDireito: readonly SemDireito[]): TextoHtml[] {
  return agrupaPor(semDireito, ({ por }) => por).map((iguais) => {
    const nomes = [...new Set(iguais.map(({ nome }) => nome))].map((nome) => html`<br />${nome}`);
    return html`<br /><br /><b>${iguais[0].por}</b>${nomes}`;
  });
}
