import type { TextoHtml } from '../../public/lib/zumel/html';

/** Undefined: nothing to object. */
export type Checagem<C> = (contexto: C) => TextoHtml | undefined;

/** Named checks in their order. A variant spreads them into its own record: a name given again takes the same place. */
export type Checagens<C> = Readonly<Record<string, Checagem<C>>>;

export interface Recusa {
  checagem: string;
  texto: TextoHtml;
}

export function primeiraRecusa<C>(checagens: Checagens<C>, contexto: C): Recusa | undefined {
  for (const [checagem, recusa] of Object.entries(checagens)) {
    const texto = recusa(contexto);
    if (texto) return { checagem, texto };
  }
  return undefined;
}
