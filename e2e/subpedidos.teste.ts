import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { abreApp, baixa, entra, escolhe, fotografaNosDois, marca, responde } from './app.ts';

const app = await abreApp();

async function abreItens(conta: string, assistente = 'generico'): Promise<Page> {
  const pagina = await app.aparelho();
  await entra(pagina, conta, conta, conta);
  await escolhe(pagina, 'MARINA');
  await baixa(pagina);
  const cliente = encodeURIComponent(JSON.stringify({ id: 1022 }));
  await pagina.goto(new URL(`/pedido-${assistente}/0/dados?data=${cliente}`, pagina.url()).href);
  await marca(pagina, 'Estabelecimento', 'SOLVÉRIA MATRIZ');
  await marca(pagina, 'Tabela de preço', 'TABELA GERAL');
  await pagina.getByText('Ir para os itens').click();
  return pagina;
}

function segmento(pagina: Page, nome: string): Promise<void> {
  return pagina.locator('ion-segment-button', { hasText: nome }).click();
}

/** Through the product search, which stays open. `listado` names the product, or the table that it is listed under too. */
async function insere(pagina: Page, listado: RegExp, quantidade: number, motivo?: string): Promise<void> {
  const linha = pagina.locator('app-produto produto-listagem', { hasText: listado });
  await linha.first().click();
  await pagina.getByLabel('Quantidade').fill(String(quantidade));
  const grava = pagina.getByRole('button', { name: /^Inserir · / });
  if (motivo) {
    await grava.click();
    await pagina.getByText('Escolha o motivo da troca!').waitFor();
    await responde(pagina);
    await marca(pagina, 'Motivo da troca', motivo);
    await fotografaNosDois(pagina, 'troca-negociacao');
  }
  await grava.click();
  await pagina.getByLabel('Quantidade').waitFor({ state: 'detached' });
}

async function volta(pagina: Page): Promise<void> {
  await pagina.locator('app-produto').getByRole('button', { name: 'Voltar', exact: true }).click();
  await pagina.locator('app-produto').waitFor({ state: 'detached' });
}

/** Finishes the order and sends it twice, since the answer to the first time is lost. */
async function finalizaEEnvia(pagina: Page, comSplash = false): Promise<void> {
  await pagina.getByText('FINALIZAR PEDIDO').click();
  if (comSplash) await responde(pagina, 'Não');
  await pagina.waitForURL('**/pedido');
  await app.enviaSemResposta(pagina);
}

test('an order of a super offer alone reaches the server once, at its own term', async () => {
  const pagina = await abreItens('vorlan', 'vorlan');
  await segmento(pagina, 'Super Oferta');
  await pagina.getByText('Adicionar produtos').click();
  await insere(pagina, /ABSORVENTE KORVALDI/, 20);
  await insere(pagina, /PLENAVIX SUAVE.*LIMPA ESTOQUE/s, 10);
  await fotografaNosDois(pagina, 'super-oferta-produtos');
  await volta(pagina);

  await pagina.locator('app-linha', { hasText: 'KORVALDI' }).locator('produto-listagem').click();
  await pagina.getByLabel('Quantidade').fill('30');
  await pagina.getByRole('button', { name: 'Alterar · R$ 761,70' }).click();
  // 30 at 22,82 with 2,57 of ST; ten at 7,47 with 0,84 come and go.
  const fecho = pagina.locator('fecho-da-super-oferta');
  await fecho.getByText('R$ 844,80').waitFor();
  await pagina.locator('app-linha', { hasText: 'PLENAVIX' }).locator('ion-checkbox').click();
  await pagina.getByText('Excluir 1 item').click();
  await responde(pagina, 'Excluir');
  await fecho.getByText('R$ 761,70').waitFor();
  await pagina.locator('ion-tab-button', { hasText: 'Totais' }).click();
  await fotografaNosDois(pagina, 'super-oferta-totais');
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await pagina.locator('ion-alert', { hasText: 'prazo' }).waitFor();
  await fotografaNosDois(pagina, 'super-oferta-sem-prazo');
  await responde(pagina);
  await pagina.locator('ion-tab-button', { hasText: 'Itens' }).click();
  await fecho.locator('ion-select').click();
  await fotografaNosDois(pagina, 'super-oferta-prazos');
  await pagina.locator('ion-action-sheet button', { hasText: 'Prazo - ' }).first().click();
  await pagina.locator('ion-action-sheet').waitFor({ state: 'detached' });
  await fotografaNosDois(pagina, 'super-oferta-itens');
  await pagina.locator('ion-tab-button', { hasText: 'Totais' }).click();
  await finalizaEEnvia(pagina, true);
  assert.deepEqual(await app.recebidos('vorlan'), [[0], [761.7, [2360, 30]]]);
});

test('an exchange goes with its order, each product for a reason', async () => {
  const pagina = await abreItens('quembo-protheus');
  await pagina.getByText('Adicionar produtos').click();
  await insere(pagina, /ABSORVENTE/, 20);
  await volta(pagina);
  await segmento(pagina, 'Trocas');
  await pagina.getByText('Adicionar produtos').click();
  await insere(pagina, /ABSORVENTE/, 3, '02 - EMBALAGEM AVARIADA');
  await volta(pagina);
  await pagina.locator('app-linha', { hasText: 'ABSORVENTE' }).waitFor();
  await fotografaNosDois(pagina, 'troca-itens');
  await pagina.locator('ion-tab-button', { hasText: 'Totais' }).click();
  await pagina.locator('pagamento-do-pedido button.prazo').click();
  await pagina.locator('ion-modal').getByText('28 DIAS', { exact: true }).click();
  await finalizaEEnvia(pagina);
  assert.deepEqual(await app.recebidos('quembo-protheus'), [
    [681, [2233, 20]],
    [102.15, [2233, 3]],
  ]);
});
