import type { Perfil } from '../../perfil';
import { criptografar } from './criptografar';

type Assinatura = Perfil['assinatura'];

const LEMBRADOS = 50;
const CHAVE_LOCAL = 'fraseSecArray';

/** Proves with each request that the app knows the session token, without showing the same part of it twice in a row. */
export function fraseDeSeguranca(token: string, assinatura: Assinatura): string {
  const inicio = getFraseSecInicio(token, assinatura.maxTolvexSec);
  return `${inicio}.${criptografar(token.slice(inicio, inicio + assinatura.maxTolvexSec), assinatura)}`;
}

/** A random place in the token that is none of the last ones. */
function getFraseSecInicio(token: string, maxTolvexSec: number): number {
  const lembrados = (JSON.parse(localStorage.getItem(CHAVE_LOCAL) ?? '[]') as number[]).slice(-LEMBRADOS + 1);
  const sorteia = () => Math.abs(Math.floor(Math.random() * token.length - (maxTolvexSec + 1)));
  let inicio = sorteia();
  // A token too short for as many places may repeat one.
  for (let i = 0; lembrados.includes(inicio) && i < 1000; i++) inicio = sorteia();
  localStorage.setItem(CHAVE_LOCAL, JSON.stringify([...lembrados, inicio]));
  return inicio;
}
