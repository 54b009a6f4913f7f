import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreApp, entra, escolhe, fotografa, fotografaNosDois, marca, responde } from './app.ts';
import { abreAba, negocia, novoPedido, voltaDosProdutos } from './pedido.ts';

const CONTA = 'pireth';
const app = await abreApp();

test('a promotion with its gift, a bonus within the budget and typed instalments, sent twice and kept once', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, CONTA, CONTA, CONTA);
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);
  await novoPedido(pagina, 'pireth', 1010);
  await marca(pagina, 'Estabelecimento', 'SOLVÉRIA MATRIZ');
  await marca(pagina, 'Tabela de preço', 'TABELA GERAL');
  await fotografaNosDois(pagina, 'pireth-dados');

  await pagina.getByText('Ir para os itens').click();
  await pagina.getByText('Adicionar produtos').click();
  const comPromocao = await negocia(pagina, 'GLICLAZIDA 30MG C/ 30 COMP GENÉRICO RIACHUVA', 60);
  await comPromocao.locator('button.escolha').click();
  // The third price is 13.50; 7.5 % of it are 1.01.
  await pagina.locator('app-filtro').getByText('Preço: R$ 12,49').click();
  await comPromocao.getByRole('button', { name: 'Inserir · R$ 749,40' }).waitFor();
  await fotografaNosDois(pagina, 'pireth-promocao');
  await comPromocao.getByRole('button', { name: 'Inserir · R$ 749,40' }).click();
  await comPromocao.waitFor({ state: 'detached' });

  // 87.15 less 12 % are 76.69: 50 of them cost more than the 3,070.00 that the seller has.
  const bonus = await negocia(pagina, 'NAPROQUIL 550MG C/ 10 COMP', 50);
  await bonus.locator('ion-toggle').click();
  await pagina.locator('ion-alert', { hasText: 'Não pode ser bonificado!' }).waitFor();
  await fotografaNosDois(pagina, 'pireth-sem-verba');
  await responde(pagina);
  await bonus.getByLabel('Quantidade').fill('20');
  await bonus.locator('ion-toggle').click();
  await fotografaNosDois(pagina, 'pireth-bonus');
  await bonus.getByRole('button', { name: 'Inserir · R$ 1.568,80' }).click();
  await bonus.waitFor({ state: 'detached' });
  await voltaDosProdutos(pagina);
  await pagina.locator('assistente-do-pedido .resumo').getByText('R$ 749,40').waitFor();
  await fotografa(pagina, 'pireth-itens');
  await abreAba(pagina, 'Bonificações');
  await pagina.locator('app-bonificacoes produto-listagem', { hasText: 'NAPROQUIL' }).waitFor();
  await fotografaNosDois(pagina, 'pireth-bonificacoes');

  await abreAba(pagina, 'Totais');
  await pagina.getByText('Brindes', { exact: true }).click();
  await pagina.locator('app-brindes-disponiveis', { hasText: 'ACEBROFILINA' }).waitFor();
  await fotografa(pagina, 'pireth-brindes');
  await pagina.keyboard.press('Escape');
  await pagina.locator('app-brindes-disponiveis').waitFor({ state: 'detached' });

  const escolhePrazo = async (prazo: string) => {
    await pagina.locator('pagamento-do-pedido button.prazo').click();
    await pagina.locator('ion-modal').getByText(prazo, { exact: true }).click();
  };
  await escolhePrazo('28 DIAS');
  await pagina.getByLabel('Dias da parcela 1', { exact: true }).fill('28');
  await pagina.getByLabel('Dias da parcela 2', { exact: true }).fill('42');
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await pagina.locator('ion-alert', { hasText: 'Prazo digitado 35' }).waitFor();
  await fotografaNosDois(pagina, 'pireth-prazo-alto');
  await responde(pagina);

  await escolhePrazo('FLEXIVEL');
  await pagina.getByText('PARCELAR PEDIDO').click();
  const parcelas = pagina.locator('parcelamento-do-pedido');
  for (const [i, dias] of ['30', '60'].entries()) {
    await parcelas.locator('input').fill(dias);
    await parcelas.getByLabel('Incluir parcela').click();
    await parcelas.locator('li').nth(i).waitFor();
  }
  await pagina.getByRole('button', { name: 'Confirmar' }).click();
  await pagina.getByText('45 dias').waitFor();
  await pagina.getByText('2 × R$ 374,70').waitFor();
  await fotografaNosDois(pagina, 'pireth-totais');
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await pagina.waitForURL('**/pedido');

  const envio = pagina.waitForRequest('**/api/pedidoTemp/salvar');
  await app.enviaSemResposta(pagina);
  await responde(pagina);
  const { parcelas: enviadas } = (await envio).postDataJSON() as { parcelas: { dias: number; valorParcela: number }[] };
  assert.deepEqual(
    enviadas.map(({ dias, valorParcela }) => [dias, valorParcela]),
    [
      [30, 374.7],
      [60, 374.7],
    ],
  );

  const pedidos = (await app.noServidor('pedido', CONTA))
    .prepare('SELECT id, round(valor, 2) AS valor FROM pedido WHERE clienteId = 1010 AND dataPedido LIKE ? ORDER BY id')
    .all(`${new Intl.DateTimeFormat('en-CA').format()}%`);
  const itens = (await app.noServidor('item_pedido', CONTA)).prepare(
    'SELECT produtoId, quantidade, valorLiquidoItem FROM item_pedido WHERE pedidoId = ?',
  );
  assert.deepEqual(
    pedidos.map(({ id, valor }) => [valor, ...itens.all(id as number).map((item) => Object.values(item))]),
    [
      [749.4, [120, 60, 12.49]],
      [1568.8, [171, 20, 78.44]],
    ],
  );
});
