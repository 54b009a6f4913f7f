/*
 * Runs the shared tests of interrupted downloads on the phone, with its own database, and switches
 * the phone off afterwards.
 */
import { after } from 'node:test';
import { abreApp } from './app.ts';
import { Celular } from './celular.ts';
import { interrompeDownload } from './interrompe-download.ts';

const app = await abreApp();
const celular = new Celular();
after(() => celular.desliga());

interrompeDownload({
  app,
  onde: 'celular',
  abre: () => app.aparelho(undefined, (contexto) => celular.liga(contexto)),
  vendas: () => celular.vendas(),
});
