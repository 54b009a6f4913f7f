/*
 * Stores what a promotor's device sends: a checkout, which runs through umaVez and answers with
 * its id, and a list of events.
 */
import { exige, exigeLista } from '../servidor/exige.ts';
import type { RotasDaConta } from '../servidor/sessao.ts';
import { umaVez } from '../servidor/uma-vez.ts';

interface Evento {
  uuid: string;
}

interface Checkout {
  checkoutId: number;
  passos: unknown[];
}

export const PROMOTOR: RotasDaConta = {
  'POST api/promotorCheckout/salvar': umaVez(({ banco, corpo }) => ({
    id: banco.guarda('checkout', exige<Checkout>(corpo, 'checkoutId', 'passos')),
  })),
  'POST api/nc-evento': ({ banco, corpo }) => {
    // The uuid is the key, taken from the event itself.
    for (const evento of exigeLista<Evento>(corpo)) banco.guarda('evento', evento, { chave: evento.uuid });
  },
};
