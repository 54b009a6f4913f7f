/*
 * Turns a table of routes into a function that finds the one for a request. Each key becomes a
 * pattern once, when the table is read; a request then runs through them in the table's order, and
 * the first match gives the handler and the decoded parts of its path.
 */
import type { IncomingHttpHeaders } from 'node:http';
import type { Demonstracao } from './demonstracao.ts';
import { Recusa } from '../../http/resposta.ts';

/** A request as a route sees it. */
export interface Chamada {
  demo: Demonstracao;
  metodo: string;
  /** Without the first "/" and the query. */
  caminho: string;
  /** What stands in the places of the route's path, such as `{id}`. */
  partes: Record<string, string>;
  query: Record<string, string>;
  cabecalhos: IncomingHttpHeaders;
  corpo: unknown;
}

export type Rota<C extends Chamada = Chamada> = (chamada: C) => unknown;

/** "GET api/boleto/{id}" → what answers it. */
export type Rotas<C extends Chamada = Chamada> = Record<`${'GET' | 'POST' | 'PUT' | 'DELETE'} ${string}`, Rota<C>>;

type Escolhida = { rota: Rota; partes: Record<string, string> } | undefined;

export function escolhedor(rotas: Rotas): (metodo: string, caminho: string) => Escolhida {
  const modelos = Object.entries(rotas).map(([modelo, rota]) => ({ modelo: expressao(modelo), rota }));
  return (metodo, caminho) => {
    for (const { modelo, rota } of modelos) {
      const achado = modelo.exec(`${metodo} ${caminho}`);
      if (achado) return { rota, partes: decodifica(achado.groups) };
    }
    return undefined;
  };
}

function expressao(modelo: string): RegExp {
  // "GET api/boleto/{id}" becomes a pattern whose group "id" takes everything up to the next
  // slash. A dot is escaped so that it matches only itself.
  return new RegExp(`^${modelo.replaceAll('.', '\\.').replace(/\{(\w+)\}/g, '(?<$1>[^/]+)')}$`);
}

function decodifica(partes: Record<string, string> = {}): Record<string, string> {
  try {
    // Decoding comes after the match, so an encoded slash (%2F) stays inside its part. A bad
    // escape such as %ZZ makes decodeURIComponent throw.
    return Object.fromEntries(Object.entries(partes).map(([nome, valor]) => [nome, decodeURIComponent(valor)]));
  } catch {
    throw new Recusa(400, 'O endereço do pedido está malformado.');
  }
}
