import type { Rotas } from '../servidor/rotas.ts';

export const NUVEM: Rotas = {
  // Readable without a login, so nothing but these four.
  'GET nuvem/appConfig/{identificadorConta}.json': ({ demo, partes }) => {
    const { idConta, identificadorConta, nome, flags } = demo.banco(partes.identificadorConta).conta;
    return { idConta, identificadorConta, nome, flags };
  },
};
