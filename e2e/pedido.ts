import type { DatabaseSync } from 'node:sqlite';
import type { Locator, Page } from 'playwright-core';
import { type abreApp, entra, escolhe, marca } from './app.ts';

/* Ways through the order wizard of any ERP. */

/** Opens it for a client, at the header. */
export async function novoPedido(pagina: Page, assistente: string, id: number): Promise<void> {
  const cliente = encodeURIComponent(JSON.stringify({ id }));
  await pagina.goto(new URL(`/pedido-${assistente}/0/dados?data=${cliente}`, pagina.url()).href);
}

/** On a device of its own, from the login to an order of the head office in the general price table. */
export async function abrePedido(
  app: Awaited<ReturnType<typeof abreApp>>,
  conta: string,
  assistente = conta,
): Promise<Page> {
  const pagina = await app.aparelho();
  await entra(pagina, conta, conta, conta);
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);
  await novoPedido(pagina, assistente, 1022);
  await marca(pagina, 'Estabelecimento', 'SOLVÉRIA MATRIZ');
  await marca(pagina, 'Tabela de preço', 'TABELA GERAL');
  return pagina;
}

export function abreAba(pagina: Page, nome: string): Promise<void> {
  return pagina.locator('ion-tab-button', { hasText: nome }).click();
}

export function abreSegmento(pagina: Page, nome: string): Promise<void> {
  return pagina.locator('ion-segment-button', { hasText: nome }).click();
}

/** From the open list of products into the window in which it is negotiated. */
export async function negocia(pagina: Page, produto: string, quantidade: number): Promise<Locator> {
  const lista = pagina.locator('app-produto');
  await lista.locator('ion-searchbar input').fill(produto);
  await lista.locator('produto-listagem', { hasText: produto }).first().click();
  const negociacao = pagina.locator('janela-negociacao');
  await negociacao.getByLabel('Quantidade').fill(String(quantidade));
  return negociacao;
}

export async function voltaDosProdutos(pagina: Page): Promise<void> {
  const lista = pagina.locator('app-produto');
  await lista.getByRole('button', { name: 'Voltar', exact: true }).click();
  await lista.waitFor({ state: 'detached' });
}

/** Rows of the device as plain objects. */
export function leitor(banco: DatabaseSync) {
  return (sql: string) =>
    banco
      .prepare(sql)
      .all()
      .map((linha) => ({ ...linha }));
}
