import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { abreApp, entra, escolhe, fotografa, TABLET, TELEFONE } from './app.ts';

const app = await abreApp();

async function baixa(pagina: Page): Promise<void> {
  await pagina.waitForURL('**/home');
  await pagina.getByText('Baixar meus dados').click();
  await pagina.waitForURL('**/conexao?**');
  await pagina.waitForURL('**/home', { timeout: 60_000 });
  await pagina.getByText('Dados de').waitFor();
}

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
    await pagina.getByText('Dados de').waitFor();
    assert.equal(await pagina.getByText('Baixar meus dados').count(), 0, 'the data outlive a reload');
  });
}
