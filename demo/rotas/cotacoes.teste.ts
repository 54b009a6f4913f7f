/*
 * Follows a quotation from the seller's app to the page that the client opens by link, and back.
 * The key under which the seller saves it becomes the uuid in that link, so saving again under the
 * same key changes the same quotation. The tests read the page as HTML text and answer it with a
 * form, as a browser would. The first goes through the whole life up to the order, the second
 * deletes, and the third compares the payment lines across accounts.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreDemonstracao } from '../cliente-de-teste.ts';

const { cliente, entra } = await abreDemonstracao();

interface Cotacao {
  id: number;
  uuid: string;
  status: string;
  json: string;
}

/**
 * Two pieces at 5 plus 1 of tax make 12 a row; the totals expected below are multiples of this.
 */
const item = { produtoId: 101, empresaId: 1, tabelaPrecoId: 1, quantidadeComprada: 2, valorLiquidoItem: 5, valorSt: 1 };
const doKit = { ...item, produtoId: 102, kitId: 504 };
const cotacao = (itens: object[]) => ({
  ...{ clienteId: 1001, vendedorId: 57, status: 'PENDENTE' },
  json: JSON.stringify({ itemPedidoDTOs: itens }),
});
const listadas = () => cliente.json<Cotacao[]>('GET api/cotacao?vendedorId=57');

test('a quotation changes until the client has answered it, and ends with its order', async () => {
  const chave = 'cotacao-1';
  const { id, uuid } = await cliente.json<Cotacao>('POST api/cotacao', { corpo: cotacao([item]), chave });
  const mudada = await cliente.json<Cotacao>('POST api/cotacao', {
    corpo: cotacao([item, doKit, { ...doKit, produtoId: 103 }]),
    chave,
  });
  assert.deepEqual([mudada.id, mudada.uuid, uuid], [id, uuid, chave]);

  const abre = async () => (await cliente.chama(`GET open/cotacao/1/${uuid}`)).text();
  const responde = async (pagina: string, ...recusados: string[]) => {
    const corpo = new FormData();
    // The page carries the version that the client has seen, and the answer must send it back.
    corpo.append('versao', /name="versao" value="(\w+)"/.exec(pagina)![1]);
    for (const recusado of recusados) corpo.append('recusado', recusado);
    return (await cliente.chama(`POST open/cotacao/1/${uuid}`, { corpo })).text();
  };
  // Opened before the next change, so its version is out of date when it is answered.
  const antiga = await abre();
  const nova = { ...item, produtoId: 104 };
  const comNova = cotacao([nova, item, doKit, { ...doKit, produtoId: 103 }]);
  await cliente.json('POST api/cotacao', { corpo: comNova, chave });
  assert.match(await responde(antiga, '1-101'), /O vendedor mudou a cotação/);

  // A choice is sent as one value. The two products of kit 504 share theirs, joined by a blank, so
  // the client takes or refuses the kit as a whole.
  const pagina = await abre();
  // A kit is one row.
  assert.deepEqual(pagina.match(/(?<=value=")\d-[\d -]+/g), ['1-104', '1-101', '1-102-504 1-103-504']);
  // Four rows at 12 make 48. The pattern has \s because currency formatting may put a no-break
  // space after the sign.
  assert.match(pagina, /Total com impostos<\/span><b>R\$\s48,00/);
  const nomeDoKit = (await cliente.baixa('promocao')).prepare('SELECT descricao FROM promocao WHERE id = 504').get();
  assert.ok(pagina.includes(nomeDoKit!.descricao as string));
  // He sees what he has accepted, now and whenever he opens the link again.
  for (const resposta of [await responde(pagina, '1-102-504 1-103-504'), await abre()]) {
    // The page is cut at its headings: what stands before the first is skipped, then come the
    // accepted and the refused part.
    const [, aceito, recusado] = resposta.split('<h2>');
    // Without the kit two rows are left, so 24. The s flag lets the dot run across line ends.
    assert.match(aceito, /Você aceitou.*Total com impostos<\/span><b>R\$\s24,00/s);
    assert.match(recusado, new RegExp(`Você não quis.*${String(nomeDoKit!.descricao)}`, 's'));
  }
  const [respondida] = await listadas();
  const { itemPedidoDTOs } = JSON.parse(respondida.json) as { itemPedidoDTOs: object[] };
  assert.equal(respondida.status, 'EM_ANALISE');
  // A refused item stays in the list with this mark, on both products of the kit; the accepted
  // ones come back unchanged and in their order.
  const recusado = { ...doKit, itemPedidoTempHelperCodNeg: 'RE' };
  assert.deepEqual(itemPedidoDTOs, [nova, item, recusado, { ...recusado, produtoId: 103 }]);

  // Offered again it waits for another answer, under the same link.
  const denovo = await cliente.json<Cotacao>('POST api/cotacao', { corpo: cotacao([nova, item]), chave });
  assert.deepEqual([denovo.id, denovo.uuid], [id, uuid]);
  assert.match(await responde(await abre(), '1-104'), /Obrigado/);
  const pedido = { clienteId: 1001, vendedorId: 57, dataPedido: '23/12/2026', valorTotal: 10, itemPedidoDTOs: [item] };
  // The order is sent under the key of the quotation, which ties the two together: the quotation
  // leaves the list, and saving it again gives 409.
  await cliente.json('POST api/pedidoTemp/salvar', { corpo: pedido, chave });
  assert.deepEqual(await listadas(), []);
  assert.equal((await cliente.chama('POST api/cotacao', { corpo: cotacao([item]), chave })).status, 409);
});

test('a quotation is deleted only by its own seller', async () => {
  const { id } = await cliente.json<Cotacao>('POST api/cotacao', { corpo: cotacao([item]), chave: 'cotacao-2' });
  const heitor = await entra('heitor');
  // For another seller the quotation does not exist. It is still there afterwards, as its own
  // seller can delete it.
  assert.equal((await heitor.chama(`DELETE api/cotacao/${id}`)).status, 404);
  assert.deepEqual(await cliente.json(`DELETE api/cotacao/${id}`), { id });
  // The link goes on working after the deletion and tells the client what has happened.
  assert.match(await (await cliente.chama('GET open/cotacao/1/cotacao-2')).text(), /O vendedor a retirou/);
  assert.deepEqual(await listadas(), []);
});

test('the client reads when he pays, wherever the seller has chosen it', async () => {
  // Stands for a company's part of the order with no term of its own; some cases replace it by one
  // with term 2.
  const parte = { empresaId: 1, tabelaPrecoId: 1, codigoPrazo: 0 };
  const data = { vencimentoParcela: '08/01/2027', valorParcela: 12 };
  // Each case has an account, the fields laid over a plain order, and what the page must show.
  // Where the pattern ends in (?!.*ético), the page must not mention that term after the payment
  // term.
  const casos: [conta: string, pedido: object, le: RegExp][] = [
    ['demo', { codigoPrazo: 3 }, /<p>Prazo de pagamento: 28 DIAS</],
    ['demo', { codigoPrazo: 3, parcelas: [{ dias: 14 }, { dias: 28 }] }, /: 28 DIAS<.*<p>Parcelas: 14\/28 dias</s],
    [
      'demo',
      { codigoPrazo: 3, parcelas: [data] },
      /class="total".*<\/p>\s*<p>Parcelas<.* sem ST<\/span>: 08\/01\/2027<.*, R\$\s12,00</s,
    ],
    ['pireth', { parcelas: [{ parcela: '20', dias: 2 }] }, /<p>Parcelas: 20 dias</],
    ['wendro', { codigoPrazo: 103, codigoPrazoEtico: 2 }, /<p>Prazo de pagamento: 28 DIAS<.*<p>Prazo ético: 7 DIAS</s],
    ['wendro', { codigoPrazo: 103, codigoPrazoEtico: 3 }, /<p>Prazo de pagamento: 28 DIAS<(?!.*ético)/s],
    [
      'pc-sistemas',
      { codigoPrazo: 4, codigoPrazoEtico: 4, pedidosTempMultiempresa: [{ ...parte, codigoPrazo: 2 }] },
      /<p>Prazo de pagamento: 7 DIAS<.*<p>Prazo ético: 28\/35\/42 DIAS</s,
    ],
    [
      'quembo-protheus-prazos',
      { codigoPrazo: 4, codigoPrazoEtico: 4, pedidosTempMultiempresa: [{ ...parte, codigoPrazo: 2 }] },
      /<p>Prazo de pagamento: 7 DIAS<(?!.*ético)/s,
    ],
    ['kaldor', { codigoPrazo: 3, avista: 1 }, /<p>Forma de venda: À vista<.*<p>Prazo de pagamento: 28 DIAS</s],
  ];
  for (const [i, [conta, pedido, le]] of casos.entries()) {
    const vendedor = await entra(conta, conta);
    // The link needs the number of the account, which is 1 in the tests above but differs between
    // these cases.
    const { contaId } = await vendedor.json<{ contaId: number }>('GET api/usuarioConta/dadosGerais');
    // The case is spread last, so that its own parts replace the plain one.
    const json = JSON.stringify({ itemPedidoDTOs: [item], pedidosTempMultiempresa: [parte], ...pedido });
    const corpo = { ...cotacao([]), json };
    // Several cases share an account, so each needs its own key or it would change the quotation
    // of the one before.
    const { uuid } = await vendedor.json<Cotacao>('POST api/cotacao', { corpo, chave: `prazo-${i}` });
    assert.match(await (await vendedor.chama(`GET open/cotacao/${contaId}/${uuid}`)).text(), le);
  }
});
