/*
 * Follows the data of one login on a phone from an interrupted first download to their deletion.
 * In between, a backup is refused while a finished order waits and restored once that order is
 * sent. The steps build on each other: the date written before the daily synchronisation is what
 * the restored backup must show later. Screens drive the app, while the Celular object gives the
 * test its files and its database.
 */
import assert from 'node:assert/strict';
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { after, test } from 'node:test';
import { abreApp, baixa, baixou, entra, escolhe, espera, fotografa, responde } from './app.ts';
import { Celular } from './celular.ts';
import { guardaPedidos } from './guarda-pedidos.ts';

const app = await abreApp();
const celular = new Celular();
after(() => celular.desliga());

test('data on a phone: half of them sell nothing, a backup costs no order, a login leaves with all that is his', async () => {
  // The phone has to be joined to the browser context here, because every later look at files or
  // tables goes through it.
  const pagina = await app.aparelho(undefined, (contexto) => celular.liga(contexto));
  // Left by an earlier version where other apps can read it.
  for (const antigo of ['57_1_zeriviri_brivalo.db', 'Inadimplentes.pdf']) {
    writeFileSync(join(celular.pasta, 'EXTERNAL', antigo), 'clientes');
  }
  const vaiPara = (rota: string) => pagina.goto(new URL(rota, pagina.url()).href);
  // Opens and closes the database at each call, so that it reads what is there after a download or
  // a restore. Without a row in SINCRONIZACAO it gives undefined.
  const daData = () => {
    const banco = celular.vendas();
    const { dataUltimaSync } = banco.prepare('SELECT dataUltimaSync FROM SINCRONIZACAO').get() ?? {};
    banco.close();
    return dataUltimaSync;
  };

  await entra(pagina, 'demo', 'demo');
  await escolhe(pagina, 'MARINA');
  await pagina.waitForURL('**/home');
  // Only one request fails, so the second download further down gets the same table without
  // trouble.
  await app.falha({ metodo: 'POST', caminho: 'api/sync/tabela?tabela=TABELA_PRECO', vezes: 1, status: 500 });
  await pagina.getByText('Baixar meus dados').click();
  await pagina.locator('ion-alert').getByText('TABELA_PRECO').waitFor();
  await responde(pagina);
  await vaiPara('/home');
  await pagina.getByText('Baixar meus dados').waitFor();
  // count() doesn't wait. The text awaited just before shows that the page has been drawn,
  // otherwise 0 would prove nothing.
  assert.equal(await pagina.getByText('Novo pedido').count(), 0);
  // The copy is still there to be restored, where only the app reads it.
  await espera(
    () => celular.arquivos().filter((arquivo) => arquivo.endsWith('57_1_zeriviri_brivalo.db')),
    ['DATA/57_1_zeriviri_brivalo.db'],
  );
  await fotografa(pagina, 'celular-pela-metade');
  await baixa(pagina);

  const hoje = new Date().toLocaleDateString('pt-BR');
  assert.equal(daData(), hoje);
  const banco = celular.vendas();
  // Marks the present data with a recognisable day before the next synchronisation; seeing it
  // again later proves that the backup was taken from them.
  banco.exec("UPDATE SINCRONIZACAO SET dataUltimaSync = '01/12/2026'");
  banco.close();
  await vaiPara('/conexao?syncDiaria=true');
  await baixou(pagina);
  // One order with the default status 0, finished but not sent, is what makes the first restore
  // stop with "1 pedido (#1)".
  guardaPedidos(celular.vendas(), {});

  const restaura = async () => {
    await vaiPara('/conexao');
    await pagina.getByText('Restaurar backup').click();
    await responde(pagina, 'Sim');
  };
  await restaura();
  await pagina.locator('ion-alert').getByText('1 pedido (#1)').waitFor();
  await fotografa(pagina, 'celular-restaurar-recusado');
  await responde(pagina);
  await pagina.getByText('Prontos para enviar', { exact: true }).waitFor();
  // Still today's date: the refused restore has left the data alone.
  assert.equal(daData(), hoje);
  // Once the order is sent nothing stands in the way, and the same restore goes through.
  await pagina.getByRole('button', { name: 'Enviar', exact: true }).click();
  await pagina.getByText('foi enviado com sucesso').waitFor();
  await responde(pagina);
  await restaura();
  // The day of the data comes back with them.
  await pagina.getByText('01/12/2026').waitFor();
  await fotografa(pagina, 'celular-restaurado');
  // Two orders of the default seller 57, which the warning before the deletion must count as
  // "Vendedor 57: 2 pedidos".
  guardaPedidos(celular.vendas(), {}, {});

  // The pattern has no end anchor, so a name that goes on after ".db" is caught too.
  const deFora = celular.arquivos().filter((arquivo) => /^EXTERNAL.*\.(db|pdf)/.test(arquivo));
  assert.deepEqual(deFora, [], 'other apps can read what lies there');
  await pagina.locator('ion-menu-button').last().click();
  await pagina.getByText('Trocar de login').click();
  await pagina.getByLabel(/Excluir/).click();
  await pagina.locator('ion-alert').getByText('Vendedor 57: 2 pedidos').waitFor();
  await fotografa(pagina, 'celular-excluir-login');
  await responde(pagina, 'Excluir');
  // Nothing at all may remain in the phone's folders, the old copy moved to DATA included.
  await espera(() => celular.arquivos(), []);
});
