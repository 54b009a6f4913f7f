/*
 * Defines the tests of a download that breaks off, for the browser and the phone alike. One page
 * and one database handle serve all cases, which run in order: two failures, a cancellation, a
 * closed app and a run that ends during a question. After the breaks the price table must have its
 * old number of rows and no table named "baixando…" may remain. A draft order put in at the start
 * must survive them all.
 */
import assert from 'node:assert/strict';
import type { DatabaseSync } from 'node:sqlite';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { type abreApp, baixa, baixou, entra, escolhe, fotografa, responde, segura } from './app.ts';

/** Where the data go. */
interface Lugar {
  app: Awaited<ReturnType<typeof abreApp>>;
  /**
   * Goes into the test's title and the names of the pictures, which keeps the two places apart.
   */
  onde: 'navegador' | 'celular';
  abre: () => Promise<Page>;
  vendas: () => DatabaseSync;
}

/**
 * The second page is struck, so the table has already begun to arrive when the download breaks.
 */
const TABELA = { metodo: 'POST', caminho: 'api/sync/tabela?tabela=TABELA_PRECO_PRODUTO&pagina=2' };
const FALHAS = [
  // A page without an answer is asked for four times.
  {
    caso: 'the connection is cut in the middle of a table',
    falha: { vezes: 4, perdeResposta: true },
    texto: /Sem conexão/,
  },
  {
    caso: 'the server fails',
    falha: { vezes: 1, status: 500, mensagem: 'Falha ao gerar a tabela.' },
    texto: /Falha ao gerar/,
  },
];

/* One seller and one device: each failure strikes a database that the former run has left. */
export function interrompeDownload({ app, onde, abre, vendas }: Lugar): void {
  test(`a download that breaks off loses nothing and is made good by the next one: ${onde}`, async (t) => {
    const pagina = await abre();
    await entra(pagina, 'demo', 'demo');
    await escolhe(pagina, 'MARINA');
    await baixa(pagina);

    const banco = vendas();
    const precos = () => banco.prepare('SELECT count(*) AS n FROM TABELA_PRECO_PRODUTO').get()?.n;
    const antes = precos();
    // Tables whose name begins with "baixando" are a download's unfinished work; an empty list
    // means it has been cleared away.
    const pelaMetade = () => banco.prepare("SELECT name FROM sqlite_master WHERE name LIKE 'baixando%'").all();
    // Makes sure there is something to lose: with an empty table the comparisons with antes would
    // prove nothing.
    assert.ok(Number(antes) > 1000);
    banco.exec(
      "INSERT INTO pedido_temp (clienteId, clienteIdStr, statusPedido, vendedorId) VALUES (1001, '1001', 2, 57)",
    );

    for (const { caso, falha, texto } of FALHAS) {
      await t.test(caso, async () => {
        await app.falha({ ...TABELA, ...falha });
        await pagina.goto(pagina.url().replace(/\/home.*|\/conexao.*/, '/conexao'));
        await pagina.getByRole('button', { name: 'Sincronizar', exact: true }).click();
        // Longer than usual, because the cut connection is reported only after the repeated
        // attempts.
        await pagina.locator('ion-alert').getByText(texto).waitFor({ timeout: 45_000 });
        await fotografa(pagina, `download-falha-${falha.status ?? 'rede'}-${onde}`);
        assert.deepEqual([precos(), pelaMetade()], [antes, []], 'the table keeps its rows');
        await responde(pagina);
        await pagina.getByText(/^Faltam \d+ tabelas\.$/).waitFor();
      });
    }

    /** The run stands still there until its pages are let go. */
    const paraNoMeio = async (botao: string) => {
      // Only page 2 of this one table is held; the other requests go on, so the run reaches the
      // same point each time.
      const solta = await segura(pagina, '**/api/sync/tabela', (pedido) => {
        // A request without a body gives null, which the empty object turns into no match.
        const { tabela, pagina: numero } = (pedido.postDataJSON() ?? {}) as { tabela?: string; pagina?: number };
        return tabela === 'TABELA_PRECO_PRODUTO' && numero === 2;
      });
      await pagina.getByRole('button', { name: botao, exact: true }).click();
      await pagina.getByText('INSERINDO - TABELA_PRECO_PRODUTO').waitFor();
      return solta;
    };

    await t.test('the seller cancels', async () => {
      // The failures before have left the page with "Tentar novamente" in place of "Sincronizar".
      const solta = await paraNoMeio('Tentar novamente');
      await pagina.getByText('Cancelar Sincronização').click();
      await fotografa(pagina, `download-cancelar-${onde}`);
      await responde(pagina, 'Sim');
      await pagina.getByRole('button', { name: 'Sincronizar', exact: true }).waitFor();
      // The held page arrives after the cancellation and must not change the table any more.
      solta();
      assert.deepEqual([precos(), pelaMetade()], [antes, []]);
    });

    await t.test('the app is closed, and finishes another time', async () => {
      const solta = await paraNoMeio('Sincronizar');
      // Loading another address ends the running page, which stands for closing the app.
      await pagina.goto(new URL('/home', pagina.url()).href);
      await pagina.getByText('Dados de', { exact: true }).waitFor();
      solta();
      assert.deepEqual([precos(), pelaMetade()], [antes, []]);
      await pagina.goto(new URL('/conexao?syncDiaria=true', pagina.url()).href);
      await baixou(pagina);
      // The finished download brings the same number of prices, and its temporary table is gone as
      // well.
      assert.deepEqual([precos(), pelaMetade()], [antes, []]);
    });

    await t.test('it ends while the seller is asked whether to cancel it', async () => {
      await pagina.goto(new URL('/conexao', pagina.url()).href);
      const solta = await paraNoMeio('Sincronizar');
      await pagina.getByText('Cancelar Sincronização').click();
      await pagina.locator('ion-alert').waitFor();
      // Released while the question is open, the run reaches its end and has to take the dialog
      // away by itself.
      solta();
      await baixou(pagina);
      await pagina.locator('ion-alert').waitFor({ state: 'detached' });
    });

    const rascunhos = banco.prepare('SELECT count(*) AS n FROM pedido_temp').get()?.n;
    assert.equal(rascunhos, 1, 'the draft order has outlived every download');
    banco.close();
  });
}
