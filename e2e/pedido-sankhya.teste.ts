/*
 * Takes an order on the sankhya account through price requests, a recommendation and bonus units,
 * and checks that it is stored once on the server. One price request is granted after its first
 * answer is lost, another is refused for lying below cost. Only the granted one moves into the
 * order, next to an item entered the usual way. Tracking events are collected from the page's
 * requests during the whole run and compared after the recommended item is deleted. The last part
 * reads the local database and then the server's table.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { abreApp, entra, escolhe, espera, fotografa, fotografaNosDois, marca, responde } from './app.ts';
import { abreAba, leitor, novoPedido, voltaDosProdutos } from './pedido.ts';

const CONTA = 'sankhya';
const app = await abreApp();

/**
 * Returns a locator, not a found element. It is looked up anew at each use, so the one kept by the
 * test also serves for a product opened much later.
 */
async function abreProduto(pagina: Page, produto: string) {
  const lista = pagina.locator('app-produto');
  await lista.locator('ion-searchbar input').fill(produto);
  await lista.locator('produto-listagem', { hasText: produto }).click();
  return pagina.locator('app-negociacao-sankhya');
}

/** Asks the distributor for a price, and stays in the product search. */
async function pedePreco(pagina: Page, produto: string, quantidade: number, preco: string, total: string) {
  // Two windows open on top of each other here. Inserting closes just the request; the product's
  // own window stays and must be left with its back button, or it would cover the search.
  const negociacao = await abreProduto(pagina, produto);
  await negociacao.getByRole('button', { name: 'Negociar' }).click();
  const pedido = pagina.locator('app-modulo-negociacao');
  await pedido.getByLabel('Quantidade').fill(String(quantidade));
  await pedido.locator('#inputPrecoVenda').fill(preco);
  await pedido.getByLabel('Preço do concorrente R$').fill('22,50');
  await fotografa(pagina, `sankhya-negociar-${quantidade}`);
  await pedido.getByRole('button', { name: `Inserir · ${total}` }).click();
  await pedido.waitFor({ state: 'detached' });
  await negociacao.getByRole('button', { name: 'Voltar', exact: true }).click();
  await negociacao.waitFor({ state: 'detached' });
}

test('an order with a granted price, bonus units and a recommendation looked at reaches the server exactly once', async () => {
  const pagina = await app.aparelho();
  const eventos: { action: string; produtoId: number }[] = [];
  // Registered before the login so that no event is missed. One request carries a list of events,
  // which is flattened into the shared array.
  pagina.on('request', (pedido) => {
    if (pedido.url().endsWith('/nc-evento')) eventos.push(...(pedido.postDataJSON() as typeof eventos));
  });
  const resumo = pagina.locator('app-detalhe-pedido .resumo');
  const janela = pagina.locator('ion-modal');
  const segmento = (nome: string) => pagina.locator('itens-pedido ion-segment-button', { hasText: nome }).click();
  await entra(pagina, CONTA, CONTA, CONTA);
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);

  await novoPedido(pagina, 'sankhya', 1022);
  await marca(pagina, 'Estabelecimento', 'SOLVÉRIA MATRIZ');
  // The price table names the operation type.
  await marca(pagina, 'Tabela de preço', 'ATACADO');
  await pagina.locator('app-escolha', { hasText: 'VENDA FUTURA' }).waitFor();
  // The order goes on with this table; the one before was picked to see the operation type follow
  // it.
  await marca(pagina, 'Tabela de preço', 'TABELA GERAL');
  await fotografaNosDois(pagina, 'sankhya-dados');

  // 14,67 less 10 % is 13,20. On 13,203 the margin of 41 % at 12 % makes 0,65 of ST. Twenty dozens come to 3.324,00.
  await pagina.getByText('Ir para os itens').click();
  await pagina.getByText('Adicionar produtos').click();
  const negociacao = await abreProduto(pagina, 'GLICLAZIDA 30MG C/ 30 COMP GENÉRICO RIACHUVA');
  await negociacao.getByLabel('Quantidade').fill('20');
  await fotografaNosDois(pagina, 'sankhya-item');
  await negociacao.getByRole('button', { name: 'Inserir · R$ 3.324,00' }).click();
  await negociacao.waitFor({ state: 'detached' });

  // 24,00 asked for; the margin of 48 % at 18 % on 27,558 makes 2,38 of ST. Ten pairs come to 527,60.
  await pedePreco(pagina, 'TOPIRAMATO 25MG C/ 30 COMP GENÉRICO QUILMAR', 10, '24,00', 'R$ 527,60');
  await voltaDosProdutos(pagina);
  await segmento('Negociação');
  // These stand for a state, not for a certain card. The open one finds the first request now and
  // the second one later, once the first has been answered.
  const [aberta, respondida] = ['Aberta', 'Concedida'].map((estado) =>
    pagina.locator('app-negociacoes .cartao', { hasText: estado }),
  );
  await fotografaNosDois(pagina, 'sankhya-negociacao');
  // One single time, the answer to the sending of the request gets lost. The card then has to
  // offer sending again, and the repeat must lead to a grant without a second request being
  // stored.
  await app.falha({
    metodo: 'POST',
    caminho: 'api/pedidoTemp/negociacao/salvar',
    vezes: 1,
    perdeResposta: true,
  });
  await aberta.getByText('Enviar').click();
  await responde(pagina);
  await pagina.locator('app-negociacoes .cartao', { hasText: 'Sem resposta' }).getByText('Enviar').click();
  // The click waits until a card shows the granted state, so no separate wait for the answer is
  // needed.
  await respondida.getByText('Levar ao pedido').click();
  await pagina.locator('produto-listagem', { hasText: 'Item negociado' }).getByText('R$ 527,60').waitFor();
  // 3,324.00 from the usual item and 527.60 from the granted one.
  await resumo.getByText('R$ 3.851,60').waitFor();
  await fotografaNosDois(pagina, 'sankhya-itens');

  // It costs 8,30.
  await pagina.getByText('Adicionar produtos').click();
  await pedePreco(pagina, 'LOSAVITA 100MG + 25MG C/ 30 COMP REVEST', 5, '8,00', 'R$ 532,20');
  await voltaDosProdutos(pagina);
  await segmento('Negociação');
  // The first request is no longer open, so this finds the one that asks for 8,00 against a cost
  // of 8,30.
  await aberta.getByText('Enviar').click();
  await pagina.locator('ion-alert', { hasText: 'fica abaixo do custo' }).waitFor();
  await responde(pagina);
  await pagina.locator('app-negociacoes .cartao', { hasText: 'Recusada' }).getByText('abaixo do custo').waitFor();
  await fotografa(pagina, 'sankhya-recusada');

  await abreAba(pagina, 'Check');
  await pagina.getByText('CLIENTES PARECIDOS COMPRAM').click();
  await fotografaNosDois(pagina, 'sankhya-recomendacoes');
  await pagina.locator('app-recomendacoes produto-listagem', { hasText: 'MONTENAVI 5MG' }).click();
  await negociacao.getByLabel('Quantidade').fill('1');
  // No total in the name here: the item is deleted again, and what counts is the events it causes.
  await negociacao.getByRole('button', { name: 'Inserir' }).click();
  await negociacao.waitFor({ state: 'detached' });
  await abreAba(pagina, 'Itens');
  await segmento('Itens');
  await resumo.getByText('3 itens').waitFor();
  const recomendado = pagina.locator('app-linha', { hasText: 'MONTENAVI 5MG' });
  // Fires the event directly, without the checks of a normal click that the button is visible and
  // uncovered.
  await recomendado.getByRole('button', { name: 'Excluir' }).dispatchEvent('click');
  await responde(pagina, 'Excluir');
  await resumo.getByText('2 itens').waitFor();
  // Handed over as a function, so the list can be read again when an event comes in late. The
  // deleted product is 123, one of the two whose recommendations were viewed.
  await espera(
    () => eventos.map(({ action, produtoId }) => `${action} ${produtoId}`),
    ['view-recs 123', 'view-recs 126', 'del-item 123'],
  );

  // Twenty at 0,59 earn 11,80, which pays two of 4,40.
  await abreAba(pagina, 'Bonificações');
  await pagina.getByText('Bonificar por verba').click();
  await janela.getByRole('button', { name: 'VERBA DE BONIFICAÇÃO' }).click();
  await janela.locator('.produto', { hasText: 'PANTOPRAZOL' }).getByLabel('Quantidade').fill('2');
  await janela.getByText('ADICIONAR').click();
  await janela.waitFor({ state: 'detached' });
  // The quantity of 2 counts packs of twelve, which makes 24 units.
  await pagina.getByText('24 un. bonificadas por verba').waitFor();
  await fotografa(pagina, 'sankhya-bonificacoes');

  await abreAba(pagina, 'Totais');
  await pagina.locator('pagamento-do-pedido button.prazo').click();
  await janela.getByText('28 DIAS', { exact: true }).click();
  await pagina.getByLabel('Nº do pedido do cliente').fill('OC-778');
  await fotografaNosDois(pagina, 'sankhya-totais');
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await pagina.waitForURL('**/pedido');
  await app.enviaSemResposta(pagina);

  const banco = app.vendas('sankhya');
  const le = leitor(banco);
  // Neither the refused request, the deleted item nor the bonus units add to the total. The ST is
  // 240 × 0.65 plus 20 × 2.38, that is 156.00 and 47.60.
  assert.deepEqual(le('SELECT valorTotal, valorSt, xPed, statusPedido FROM pedido_temp'), [
    { valorTotal: 3851.6, valorSt: 203.6, xPed: 'OC-778', statusPedido: 1 },
  ]);
  // Two rows prove that the repeated sending left no copy: the granted request has status 1, the
  // refused one status 2.
  assert.deepEqual(le('SELECT statusPedido, quantidadeItens, valorTotal FROM pedido_negociacao_temp'), [
    { statusPedido: 1, quantidadeItens: 1, valorTotal: 527.6 },
    { statusPedido: 2, quantidadeItens: 1, valorTotal: 532.2 },
  ]);
  const [{ id }] = le('SELECT id FROM pedido_temp');
  banco.close();
  const noServidor = (await app.noServidor('pedido', CONTA))
    .prepare('SELECT round(valor, 2) AS valor FROM pedido WHERE pedidoTempId = ? AND clienteId = 1022')
    .all(id as number);
  // A list with exactly one row: a second copy of the order would fail here, as would a missing
  // one.
  assert.deepEqual(
    noServidor.map((linha) => ({ ...linha })),
    [{ valor: 3851.6 }],
  );
});
