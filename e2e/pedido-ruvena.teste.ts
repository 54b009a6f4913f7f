/*
 * Takes one order on the ruvena account through the app in a browser, from login to sending, and
 * checks what arrives on the server. The two products lie in different stock locations, so payment
 * term, form of payment and note are given per location and the order splits in two. Prices are
 * checked on the way, through the totals in button names and on the totals tab. The end compares
 * the request body, the local database and the server's table, so the steps build on each other
 * and cannot be reordered.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { abreApp, entra, escolhe, fotografa, fotografaNosDois, marca, responde } from './app.ts';
import { abreAba, leitor, novoPedido, voltaDosProdutos } from './pedido.ts';

const CONTA = 'ruvena';
const app = await abreApp();

/** From the open list of products into the order. */
async function insere(pagina: Page, produto: string, quantidade: number, total: string): Promise<void> {
  const lista = pagina.locator('app-produto');
  await lista.locator('ion-searchbar input').fill(produto);
  await lista.locator('produto-listagem', { hasText: produto }).click();
  const negociacao = pagina.locator('app-negociacao-ruvena');
  await negociacao.getByLabel('Quantidade').fill(String(quantidade));
  // The button's name carries the computed total, so finding it is the price check: 20 × (13.20 +
  // 0.52) gives 274.40. A wrong sum shows up as a timeout here.
  const botao = negociacao.getByRole('button', { name: `Inserir · ${total}` });
  await botao.waitFor();
  await fotografaNosDois(pagina, `ruvena-negociacao-${quantidade}`);
  await botao.click();
  // The next call types into the list beneath this window, so it has to be gone first.
  await negociacao.waitFor({ state: 'detached' });
}

test('a signed order from two stock locations reaches the server as two orders, each exactly once', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, CONTA, CONTA, CONTA);
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);
  await novoPedido(pagina, CONTA, 1022);
  // The first company is taken at once.
  await marca(pagina, 'Tabela de preço', 'TABELA GERAL');
  await marca(pagina, 'Forma de pagamento', 'BANCO');
  await fotografaNosDois(pagina, 'ruvena-dados');

  await pagina.getByText('Ir para os itens').click();
  await pagina.getByText('Adicionar produtos').click();
  // 14.67 less 10 % is 13.20; 12 % on a margin of 33 % make 0.52 of ST. All of it lies in Curitiba.
  await insere(pagina, 'GLICLAZIDA 30MG C/ 30 COMP GENÉRICO RIACHUVA', 20, 'R$ 274,40');
  // 90.64 less 10 % is 81.58; 25 % on a margin of 45 % make 9.18 of ST, and 5 % 4.08 of IPI. All of it lies in Londrina.
  await insere(pagina, 'SHAMPOO GUARIVEX ANTICASPA 200ML', 10, 'R$ 907,60');
  await voltaDosProdutos(pagina);
  await fotografa(pagina, 'ruvena-itens');

  await abreAba(pagina, 'Totais');
  const totais = pagina.locator('app-totais-ruvena');
  // 274.40 and 907.60 make 1,182.00. The IPI of 10 × 4.08 stands outside that sum and enters only
  // the total that names it.
  for (const [nome, valor] of [
    ['Total', 'R$ 1.182,00'],
    ['IPI', 'R$ 40,80'],
    ['Total com IPI', 'R$ 1.222,80'],
    // 20 × 50 g and 10 × 300 g.
    ['Peso', '4 kg'],
  ]) {
    // The exact match matters: a loose "Total" would also find the row "Total com IPI".
    const linha = totais.locator('linhas-de-totais dl > div').filter({ has: pagina.getByText(nome, { exact: true }) });
    await linha.getByText(valor).waitFor();
  }
  await fotografaNosDois(pagina, 'ruvena-totais');
  // This term goes to the first location alone, so finalising must be refused with the name of the
  // other one.
  await marca(pagina, 'Prazo', '28 DIAS');
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await pagina.locator('ion-alert', { hasText: 'Escolha um prazo para o local DEPÓSITO LONDRINA' }).waitFor();
  await fotografa(pagina, 'ruvena-recusa');
  await responde(pagina);
  await marca(pagina, 'Prazo', 'À VISTA', 2);
  await marca(pagina, 'Forma de pagamento', 'CARTEIRA', 2);
  // The note goes to the first location; the second order is expected to arrive with an empty one.
  await totais.getByLabel('Observação do local').first().fill('Entregar de manhã');

  await totais.getByRole('button', { name: 'Assinar' }).click();
  const janela = pagina.locator('app-assinatura');
  const canvas = janela.locator('canvas');
  // A window that still opens feels no pen.
  await canvas.click({ trial: true });
  // Measured after the trial click, which waits until the canvas has stopped moving; the mouse
  // works in these page coordinates.
  const tela = (await canvas.boundingBox())!;
  await pagina.mouse.move(tela.x + 40, tela.y + 120);
  await pagina.mouse.down();
  // A wave of 24 short moves, from 51 to 304 pixels right of the canvas edge and up to 50 above
  // and below its start.
  for (let i = 1; i <= 24; i++) await pagina.mouse.move(tela.x + 40 + i * 11, tela.y + 120 + 50 * Math.sin(i));
  await pagina.mouse.up();
  await fotografaNosDois(pagina, 'ruvena-assinatura');
  await janela.getByRole('button', { name: 'Salvar' }).click();
  await totais.getByAltText('Assinatura do cliente').scrollIntoViewIfNeeded();
  await fotografaNosDois(pagina, 'ruvena-assinado');
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await pagina.waitForURL('**/pedido');

  // Listens before the sending starts and is awaited later; a listener set up afterwards could
  // miss the request.
  const envio = pagina.waitForRequest('**/api/pedidoTemp/salvar');
  await app.enviaSemResposta(pagina);
  await fotografa(pagina, 'ruvena-enviado');
  const banco = app.vendas('ruvena');
  const le = leitor(banco);
  const [{ imagem }] = le('SELECT imagem FROM assinatura_digital_pedido_temp');
  assert.match(String(imagem), /^data:image\/png;base64,.{1000}/);
  assert.equal(((await envio).postDataJSON() as { assinatura: string }).assinatura, imagem);
  const [{ id }] = le('SELECT id FROM pedido_temp WHERE statusPedido = 1');
  // The alias makes the sort run over the returned server ids, the same order as in the server
  // query below, so both lists pair up by position.
  const locais = le('SELECT retornoPedidoId AS id FROM pedido_n_empresa_temp ORDER BY id');
  banco.close();
  const noServidor = (await app.noServidor('pedido', CONTA))
    .prepare(
      `SELECT id, round(valor, 2) AS valor, prazoMedio, obsNota FROM pedido
        WHERE pedidoTempId = ? AND clienteId = 1022 ORDER BY id`,
    )
    .all(id as number);
  // Strict comparison also looks at prototypes, hence the copies into plain objects. Comparing the
  // whole list means that an order stored twice would fail as a third row.
  assert.deepEqual(
    noServidor.map((linha) => ({ ...linha })),
    [
      { ...locais[0], valor: 274.4, prazoMedio: 28, obsNota: 'Entregar de manhã' },
      { ...locais[1], valor: 907.6, prazoMedio: 0, obsNota: '' },
    ],
  );
});
