/*
 * Reads the whole body of a request into memory and turns it into a value by its Content-Type.
 * Forms go through the parser of the web `Response`, and what cannot be parsed ends as a `Recusa`
 * with status 400.
 */
import type { IncomingMessage } from 'node:http';
import { Recusa } from './resposta.ts';

/** A file of a multipart body. */
export interface Anexo {
  nome: string;
  tipo: string;
  conteudo: Uint8Array;
}

/** JSON as it came; a form as an object whose fields are lists; any other body as bytes. */
export async function leCorpo(pedido: IncomingMessage): Promise<unknown> {
  const partes: Buffer[] = [];
  for await (const parte of pedido) partes.push(parte as Buffer);
  const bytes = Buffer.concat(partes);
  const tipo = pedido.headers['content-type'] ?? '';
  // Comes before the parsing, since `JSON.parse('')` would throw and turn a request without a body
  // into a 400.
  if (!bytes.length) return {};
  try {
    // Without this `await` a broken form would reject outside the `try` and miss the `catch`.
    if (/^(multipart|application\/x-www-form)/.test(tipo)) return await formulario(bytes, tipo);
    return /json|text/.test(tipo) ? JSON.parse(bytes.toString()) : new Uint8Array(bytes);
  } catch {
    throw new Recusa(400, 'O servidor não entendeu o conteúdo do pedido.');
  }
}

async function formulario(bytes: Buffer<ArrayBuffer>, tipo: string): Promise<Record<string, (string | Anexo)[]>> {
  const dados = await new Response(bytes, { headers: { 'Content-Type': tipo } }).formData();
  const campos: Record<string, (string | Anexo)[]> = {};
  // Repeated fields gather in one list: a=1&a=2 gives { a: ['1', '2'] }.
  for (const [campo, valor] of dados)
    (campos[campo] ??= []).push(typeof valor === 'string' ? valor : await anexo(valor));
  return campos;
}

async function anexo(arquivo: File): Promise<Anexo> {
  return { nome: arquivo.name, tipo: arquivo.type, conteudo: await arquivo.bytes() };
}
