import { randomUUID } from 'node:crypto';
import { Recusa } from '../servidor/resposta.ts';
import type { Rotas } from '../servidor/rotas.ts';

export const PUSH: Rotas = {
  // No device of the demonstration receives messages, so the log is where they can be seen.
  'POST push/api/v1/notifications': ({ demo, cabecalhos, corpo }) => {
    if (cabecalhos.authorization !== `Basic ${demo.perfil.push.restApiKey}`) throw new Recusa(401, 'Chave inválida.');
    console.log('Notificação:', JSON.stringify(corpo));
    return { id: randomUUID() };
  },
};
