/*
 * Sells an order from login to the returned credit status on an account whose server offers fewer
 * tables, then opens a list of further screens and syncs once more. Console errors are gathered
 * all the way and must be none at the end, so a screen that shows its text but logs an error fails
 * too.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreApp, avisou, baixa, baixou, entra, escolhe, fotografa, marca, responde } from './app.ts';
import { abreAba, negocia, novoPedido, voltaDosProdutos } from './pedido.ts';

const app = await abreApp();

/** Screens and something that stands there when they have opened. */
const TELAS = {
  '/cliente': 'FARMÁCIA JERIVÁ',
  '/cliente/1022': 'REDE POPULAR DO SUL',
  '/produto': 'ABSORVENTE CORANTHO',
  '/agenda': 'Dia Atual',
  '/relatorios/vendas': 'Por Cliente',
  '/relatorios/faturas': 'A distribuidora não informa estes dados.',
  '/relatorios/positivados': 'Último pedido',
  '/relatorios/metas': 'A distribuidora não informa estes dados.',
  '/relatorios/comissao-vendedor': 'Nenhum lançamento encontrado!',
};

test('an account with few tables, described by another database, sells like any other', async () => {
  const pagina = await app.aparelho();
  const erros: string[] = [];
  // Attached before the login so that nothing is missed. The browser itself logs "Failed to load"
  // for requests that fail, and those are left out.
  pagina.on('console', (mensagem) => {
    if (mensagem.type() === 'error' && !mensagem.text().startsWith('Failed to load')) erros.push(mensagem.text());
  });

  await entra(pagina, 'enxuta', 'enxuta', 'enxuta');
  await escolhe(pagina, 'MARINA');
  await baixa(pagina);

  await novoPedido(pagina, 'pc-sistemas', 1022);
  await marca(pagina, 'Estabelecimento', 'SOLVÉRIA MATRIZ');
  await marca(pagina, 'Tabela de preço', 'TABELA GERAL');
  await pagina.getByText('Ir para os itens').click();
  await pagina.getByText('Adicionar produtos').click();
  // The 20 is the quantity: 20 × 13,20 gives the R$ 264,00 on the button below.
  const negociacao = await negocia(pagina, 'GLICLAZIDA 30MG C/ 30 COMP GENÉRICO RIACHUVA', 20);
  // 14.67 less 10 % is 13.20; without tax tables there is no ST.
  await negociacao.getByRole('button', { name: 'Inserir · R$ 264,00' }).click();
  // The dialog has to be gone before the test leaves the product list beneath it.
  await negociacao.waitFor({ state: 'detached' });
  await voltaDosProdutos(pagina);
  await abreAba(pagina, 'Totais');
  await pagina.locator('pagamento-do-pedido button.prazo').click();
  await pagina.locator('ion-modal').getByText('7 DIAS', { exact: true }).click();
  await fotografa(pagina, 'enxuta-totais');
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await pagina.getByText('foi enviado com sucesso').waitFor();
  await responde(pagina);
  await pagina.waitForURL('**/pedido');

  await pagina.getByText('Retorno', { exact: true }).click();
  await pagina.getByText('ANÁLISE DE CRÉDITO').first().waitFor();
  await fotografa(pagina, 'enxuta-retorno');

  // Each address is loaded afresh, so every screen has to open without the state of the one before
  // it.
  for (const [rota, texto] of Object.entries(TELAS)) {
    await pagina.goto(new URL(rota, pagina.url()).href);
    await pagina.getByText(texto).first().waitFor();
  }

  // The tables of unsent orders are compared with what the server describes.
  await pagina.goto(new URL('/conexao?syncDiaria=true', pagina.url()).href);
  await baixou(pagina);
  await avisou(pagina, 'Dados atualizados!');
  // Stands last because it covers the sale, the screens and the second sync together.
  assert.deepEqual(erros, []);
});
