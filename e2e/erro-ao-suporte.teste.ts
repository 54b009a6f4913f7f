/*
 * Lets a synchronisation fail and sends the error to support from the dialog. The first sending is
 * cut off and the second, from the page, succeeds. Both faults are used up after one request, so
 * the order of the steps decides which attempt meets them.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreApp, entra, escolhe, fotografa, lePdf, responde } from './app.ts';

const app = await abreApp();

test('a failed synchronisation goes to support, and once more when support was out of reach', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, 'demo', 'demo');
  await escolhe(pagina, 'HEITOR');
  await app.falha({ metodo: 'POST', caminho: 'api/sync/tabela', vezes: 1, status: 500, mensagem: 'Faltou a tabela.' });
  // Applies to one request only: the sending from the dialog is aborted, the next one reaches
  // support.
  await pagina.route('**/nuvem/suporte/**', (pedido) => pedido.abort(), { times: 1 });
  await pagina.getByText('Baixar meus dados').click();
  await pagina.getByText('Faltou a tabela.').waitFor();
  await fotografa(pagina, 'erro-na-sincronizacao');

  const enviar = pagina.locator('ion-alert').getByRole('button', { name: 'Enviar erro' });
  // The click happens inside lePdf, which gives the texts of the PDF that comes of it; the
  // server's message has to be among them.
  assert.match((await lePdf(pagina, () => enviar.click())).join(), /Faltou a tabela/);
  await pagina.getByText('Sem conexão com o servidor').waitFor();
  await responde(pagina);

  await pagina.getByRole('button', { name: 'Enviar erro' }).click();
  await pagina.getByText('Obrigado por nos ajudar!').waitFor();
  await fotografa(pagina, 'erro-enviado');
});
