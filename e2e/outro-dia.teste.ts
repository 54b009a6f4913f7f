/*
 * Leaves the home screen and then the agenda open while the page's clock moves on by a day, and
 * checks that what belonged to today disappears without a reload.
 */
import { test } from 'node:test';
import { abreApp, entra, escolhe, espera, fotografa } from './app.ts';

const app = await abreApp();

test('screens that stay open overnight follow the day', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, 'demo', 'demo');
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);
  const hoje = Date.now();
  const passamDias = async (dias: number) => {
    // The days count from the same `hoje`, so 0 brings today back. A fixed time fires no event by
    // itself, hence the `visibilitychange` that follows.
    await pagina.clock.setFixedTime(hoje + dias * 24 * 60 * 60_000);
    await pagina.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  };
  await pagina.getByText('hoje', { exact: true }).waitFor();
  await passamDias(1);
  await pagina.locator('ion-button.principal', { hasText: 'Sincronizar' }).waitFor();
  await espera(() => pagina.getByText('hoje', { exact: true }).count(), 0);
  await fotografa(pagina, 'outro-dia');

  await passamDias(0);
  await pagina.goto(new URL('/agenda', pagina.url()).href);
  const visitas = pagina.getByText(new Date(hoje).toLocaleDateString('pt-BR'));
  // The visits must be seen once, or the count of 0 below would prove nothing.
  await visitas.first().waitFor();
  await passamDias(1);
  await espera(() => visitas.count(), 0);
});
