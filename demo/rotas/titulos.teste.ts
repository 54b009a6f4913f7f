/*
 * Follows bills from the download to receipts, boletos and invoices. Receipts are sent with a key
 * and judged by the balance that the next download shows, so the tests read the tables again after
 * they write. The invoice tests compare the answers with the downloaded NFE rows and item states.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreDemonstracao } from '../cliente-de-teste.ts';

const { cliente, entra } = await abreDemonstracao();

interface Titulo {
  clienteId: number;
  vendedorId: number;
  numeroTitulo: string;
  tituloParcela: string;
  saldo: number;
}

const titulos = async () => {
  const banco = await cliente.baixa('TITULO');
  return banco.prepare('SELECT * FROM TITULO ORDER BY id').all() as unknown as Titulo[];
};

test('a receipt lowers the open balance once', async () => {
  const [titulo] = await titulos();
  const { clienteId, vendedorId, numeroTitulo, tituloParcela, saldo } = titulo;
  // Number drops leading zeros, as on the device, and the server must still find the bill.
  const corpo = { clienteId, vendedorId, numeroTitulo: Number(numeroTitulo), tituloParcela, valorPago: 100 };
  const envia = (dados: object, chave: string) => cliente.chama('POST api/titulo/recebimento', { corpo: dados, chave });
  // Refused for being 1 over the balance. The same key works below, so a refusal must not use it
  // up.
  assert.equal((await envia({ ...corpo, valorPago: saldo + 1 }, 'r1')).status, 422);
  // Both sendings answer 200, but 100 is taken off once: a balance of 350 would end at 250, not
  // 150.
  for (let i = 0; i < 2; i++) assert.equal((await envia(corpo, 'r1')).status, 200);
  assert.equal((await titulos())[0].saldo, Math.round((saldo - 100) * 100) / 100);
});

test('whoever charges for paying late takes that money too', async () => {
  // An account where interest and fine count as part of what is owed.
  const pcSistemas = await (await entra('demo')).entra('pc-sistemas', 'pc-sistemas');
  const vencidos = async () =>
    (await pcSistemas.baixa('TITULO'))
      .prepare('SELECT *, round(saldo + jurosDescontos + valorMulta, 2) AS aberto FROM TITULO WHERE valorMulta > 0')
      .all();
  const [{ clienteId, vendedorId, numeroTitulo, tituloParcela, saldo, aberto }, ...outros] = await vencidos();
  const recebe = async (valorPago: number, chave: string) => {
    const corpo = { clienteId, vendedorId, numeroTitulo, tituloParcela, valorPago };
    return (await pcSistemas.chama('POST api/titulo/recebimento', { corpo, chave })).status;
  };
  assert.ok(Number(aberto) > Number(saldo));
  assert.equal(await recebe(Number(aberto) + 1, 'r2'), 422);
  // Paying the bare balance leaves the bill open with its charges. With 100 and 7.50 of charges,
  // the next receipt is the 7.50 that closes it.
  assert.equal(await recebe(Number(saldo), 'r3'), 200);
  assert.equal(await recebe(Math.round((Number(aberto) - Number(saldo)) * 100) / 100, 'r4'), 200);
  // A bill paid in full leaves the table, so one fewer is overdue.
  assert.equal((await vencidos()).length, outros.length);
});

test('a bill has its boleto, with numbers that a bank can read', async () => {
  // The second bill, since the receipt test has already changed the first.
  const { clienteId, numeroTitulo, tituloParcela } = (await titulos())[1];
  const endereco = `GET api/boleto?numeroTitulo=${Number(numeroTitulo)}&tituloParcela=${tituloParcela}&clienteId=${clienteId}`;
  const [boleto] = await cliente.json<{ codigoBarra: string; linhaDigitavel: string }[]>(endereco);
  assert.match(boleto.codigoBarra, /^\d{44}$/);
  // The groups hold 10, 11, 11, 1 and 14 digits, 47 in all.
  assert.match(boleto.linhaDigitavel, /^(\d{5}\.\d{5}) (\d{5}\.\d{6}) (\d{5}\.\d{6}) \d \d{14}$/);
  assert.equal((await cliente.chama('GET api/boleto?boletoTituloId=-1')).status, 404);
});

test('an invoiced order has its invoice', async () => {
  const notas = (await cliente.baixa('NFE')).prepare('SELECT * FROM NFE ORDER BY id LIMIT 1').get()!;
  const nota = await cliente.json<{ numeroNota: string; itens: object[] }>(`GET api/nota?pedidoId=${notas.pedidoId}`);
  assert.equal(nota.numeroNota, notas.numeroNfe);
  assert.ok(nota.itens.length > 0);
  assert.equal((await cliente.chama('GET api/nota?pedidoId=1')).status, 404);
});

test('an invoice has only what was delivered, so that its products never cost more than the whole', async () => {
  // The second download goes into the database of the first, so that one query can join both
  // tables.
  const banco = await cliente.baixa('NFE', await cliente.baixa('retorno_status_item_pedido'));
  const cortadas = banco
    .prepare(
      `SELECT DISTINCT pedidoId FROM NFE JOIN retorno_status_item_pedido USING (pedidoId) WHERE status = 'CORTADO'`,
    )
    .all()
    .slice(0, 10);
  // Makes sure that the loop has invoices to check.
  assert.equal(cortadas.length, 10);
  for (const { pedidoId } of cortadas) {
    const nota = await cliente.json<{ valorTotal: number; itens: { valorTotal: number }[] }>(
      `GET api/nota?pedidoId=${pedidoId}`,
    );
    const produtos = nota.itens.reduce((soma, { valorTotal }) => soma + valorTotal, 0);
    // One cent is allowed for the rounding of the single items.
    assert.ok(produtos > 0 && produtos <= nota.valorTotal + 0.01, `${produtos} > ${nota.valorTotal}`);
  }
});
