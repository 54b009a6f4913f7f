/*
 * Checks which payment term a bonus goes out under when its company, number 2, sells nothing in
 * the order. Each case fills a test database, reads the order and then the bonus through the
 * reader, and looks at the term id in the finished body.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../testes/celular-de-teste';
import { corpoDoSubpedido } from './corpo-do-pedido';
import { LeitorDoPedido } from './leitor-do-pedido';

const PEDIDO = { pedidoTempId: 1 };

// In the first case 501 leads to code 28; company 2 has that code in 502 and 503, and its price
// table 20 leaves 503. In the second the first location gives 28 directly; taking the second, 7,
// would end at 504. In the third company 2 has 504 itself, so the 501 of company 1 must not
// matter.
it.each([
  { caso: 'of the other company', daVenda: { codigoPrazo: 501 }, locais: [], id: 503 },
  { caso: 'of the first stock location', daVenda: {}, locais: [{ codigoPrazo: 28 }, { codigoPrazo: 7 }], id: 503 },
  { caso: 'that its own company has', daVenda: { codigoPrazo: 501 }, propria: { codigoPrazo: 504 }, id: 504 },
])('a bonus of a company without sales goes out under the term $caso', async ({ daVenda, locais, propria, id }) => {
  // Must precede the first injection, since TestBed cannot be configured once its injector exists.
  TestBed.configureTestingModule({ providers: [new CelularDeTeste().provedores] });
  await abreBancoDeTeste();
  await insere('pedido_temp', { id: 1, clienteId: 5 });
  await insere(
    'pedido_temp_multiempresa',
    { ...PEDIDO, empresaId: 1, tabelaPrecoId: 10, ...daVenda },
    { ...PEDIDO, empresaId: 2, tabelaPrecoId: 20, ...propria },
  );
  await insere('ITEM_PEDIDO_BONIFICACAO_TEMP', { ...PEDIDO, empresaId: 2, produtoId: 1, quantidadeComprada: 1 });
  for (const local of locais ?? []) await insere('pedido_n_empresa_temp', { ...PEDIDO, ...local });
  await insere(
    'prazo',
    { id: 501, codigoPrazo: 28, empresaId: 1, tabelaPrecoId: 20 },
    { id: 502, codigoPrazo: 28, empresaId: 2, tabelaPrecoId: 21 },
    { id: 503, codigoPrazo: 28, empresaId: 2, tabelaPrecoId: 20 },
    { id: 504, codigoPrazo: 7, empresaId: 2, tabelaPrecoId: 20 },
  );
  const leitor = TestBed.inject(LeitorDoPedido);
  const lido = await leitor.le(1);
  const bonus = await leitor.leSubpedido(lido, { ...PEDIDO, tipoEnvio: 'BONIFICACAO', chave: '2' });
  // The array has to match in length too, so a part of company 1 in the body would fail the test.
  expect(corpoDoSubpedido(lido, bonus).pedidosTempMultiempresa).toMatchObject([{ empresaId: 2, codigoPrazo: id }]);
});
