import { Recusa } from '../../http/resposta.ts';

/** The content of a request, once the fields that the server cannot do without are there. */
export function exige<C extends object>(corpo: unknown, ...campos: (keyof C & string)[]): C {
  const dados = (corpo ?? {}) as C;
  const falta = campos.find((campo) => dados[campo] === undefined || dados[campo] === null || dados[campo] === '');
  if (falta) throw new Recusa(400, `Falta o campo ${falta}.`);
  return dados;
}

export function exigeLista<E>(corpo: unknown): E[] {
  if (!Array.isArray(corpo)) throw new Recusa(400, 'O servidor esperava uma lista.');
  return corpo as E[];
}
