/*
 * Runs one seller's first use once for each screen size: a refused login, a good one, the choice
 * of a seller and the first download, with pictures along the way. One app, opened while the
 * module loads, serves both rounds, and each round asks it for its own device.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreApp, baixa, entra, escolhe, fotografa, TABLET, TELEFONE } from './app.ts';

const app = await abreApp();

const SITUACOES = [
  { tamanho: TELEFONE, vendedor: 'MARINA' },
  { tamanho: TABLET, vendedor: 'HEITOR' },
];
for (const { tamanho, vendedor } of SITUACOES) {
  test(`a first day with the app, ${tamanho.width} pixels wide`, async () => {
    const pagina = await app.aparelho(tamanho);
    await fotografa(pagina, 'login');
    await entra(pagina, 'demo', 'errada');
    await pagina.getByText('Login ou senha incorretos.').waitFor();
    await fotografa(pagina, 'login-recusado');

    await entra(pagina, 'demo', 'demo');
    await fotografa(pagina, 'escolha-vendedor');
    await escolhe(pagina, vendedor);
    await fotografa(pagina, 'boas-vindas');
    await baixa(pagina);
    await fotografa(pagina, 'inicio');

    await pagina.reload();
    await pagina.getByText('Dados de', { exact: true }).waitFor();
    // `count()` does not wait, so the home text has to be there first; a page still loading would
    // also give 0.
    assert.equal(await pagina.getByText('Baixar meus dados').count(), 0, 'the data outlive a reload');
  });
}
