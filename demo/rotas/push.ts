/*
 * Checks the Basic key against the demo's profile and answers with a random id; the notification
 * itself isn't read.
 */
import { randomUUID } from 'node:crypto';
import { Recusa } from '../../http/resposta.ts';
import type { Rotas } from '../servidor/rotas.ts';

export const PUSH: Rotas = {
  'POST push/api/v1/notifications': ({ demo, cabecalhos }) => {
    if (cabecalhos.authorization !== `Basic ${demo.perfil.push.restApiKey}`) throw new Recusa(401, 'Chave inválida.');
    return { id: randomUUID() };
  },
};
