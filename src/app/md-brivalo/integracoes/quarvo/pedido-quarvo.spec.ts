/*
 * Checks which terms and which company an order gets, and how long its notes may be. abre fills
 * the tables, opens the page, loads client 5 and chooses company 2, so the cases start from an
 * order of that company. The last case opens the totals page by itself.
 */
import { abreAbaDoPedido } from '../../../../testes/abre-aba-do-pedido';
import { insere } from '../../../../testes/abre-banco-de-teste';
import type { FlagsDaConta } from '../../../public/conta/flags-da-conta';
import { DadosQuarvoPage, TotaisQuarvoPage } from './pedido-quarvo';

/** Each client has agreed on terms of his own, and his price tables name others. */
async function abre(prepara = '', flags?: Partial<FlagsDaConta>) {
  const conta = { emTipoIntegracao: 'QUARVO', flags };
  const aberta = await abreAbaDoPedido(DadosQuarvoPage, conta);
  await insere('empresa', { id: 1, fantasia: 'Matriz' }, { id: 2, fantasia: 'Filial' });
  const valida = { dataHoraFim: '2999-01-01', restringeCliente: 0, acessaOutrasCondicoes: 1, descricao: 'Geral' };
  await insere('TABELA_PRECO', { ...valida, id: 10, empresaId: 1 }, { ...valida, id: 20, empresaId: 2 });
  // Price table 10 belongs to company 1 and 20 to company 2. Term 28 exists in both with different
  // minimums, which shows whose conditions apply.
  const prazo = (codigoPrazo: number, empresaId: number, valorMinimoPrazo: number) => {
    return { codigoPrazo, empresaId, valorMinimoPrazo, tabelaPrecoId: 10 * empresaId, descricao: `${codigoPrazo}` };
  };
  await insere('prazo', prazo(28, 1, 100), prazo(28, 2, 200), prazo(60, 1, 0), prazo(7, 2, 0));
  await insere('CLIENTE', { id: 5, razaoSocial: 'Farmácia São João' }, { id: 6, razaoSocial: 'Drogaria Sol' });
  await insere(
    'PRAZO_CLIENTE',
    { clienteId: 5, codigoPrazo: 28 },
    { clienteId: 5, codigoPrazo: 60 },
    { clienteId: 6, codigoPrazo: 7 },
  );
  await insere(
    'CLIENTE_TABELA_PRECO',
    { clienteId: 5, empresaId: 1, tabelaPrecoId: 10, prazoId: 60 },
    { clienteId: 5, empresaId: 2, tabelaPrecoId: 20, prazoId: 7 },
  );
  // Runs before the page reads anything, so a dropped table is already gone when it opens.
  if (prepara) await aberta.banco.executeSql(prepara);
  await aberta.aba.ngOnInit();
  await aberta.aba.touchCarregarDadosCliente(5);
  await aberta.aba.selecionaTabelaPreco(0, 2);
  return { ...aberta, prazos: () => aberta.aba.prazosUnicos().map(({ codigoPrazo }) => codigoPrazo) };
}

it('offers the terms of the client, as the price table has them; another client keeps the company', async () => {
  const { aba, host, pedidoUtil, prazos } = await abre();
  // Term 60 is offered although company 2 has no row for it: the client's own list decides.
  expect(prazos()).toEqual([28, 60]);
  await aba.touchPrazo(28);
  // The minimum is the 200 of company 2, not the 100 of company 1.
  expect(aba.valorMinPrazo()).toBe(200);

  await aba.touchCarregarDadosCliente(6);
  // The chosen 28 is not among the terms of client 6, so it goes back to 0 and is not carried
  // over.
  expect([prazos(), pedidoUtil.pedidoTemp()?.codigoPrazo]).toEqual([[7], 0]);
  expect(host.partes()).toMatchObject([{ empresaId: 2, tabelaPrecoId: 20 }]);
});

it('offers those of the price tables of the company where the account lists none', async () => {
  const { prazos } = await abre('DROP TABLE PRAZO_CLIENTE');
  // Without the client's list, his price table at company 2 names term 7. The 60 of company 1
  // stays out.
  expect(prazos()).toEqual([7]);
});

// With the flag, the only company left takes over the order, which has no items yet. Without it
// the order keeps company 2.
it.each([
  { usaCondicaoTabelaPreco: true, empresaId: 1 },
  { usaCondicaoTabelaPreco: false, empresaId: 2 },
])('an order of a company that the client has lost: $usaCondicaoTabelaPreco', async ({ empresaId, ...flags }) => {
  const { aba, host, banco } = await abre('', flags);
  await banco.executeSql('DELETE FROM empresa WHERE id = 2');
  await aba.ngOnInit();
  expect(host.partes()).toMatchObject([{ empresaId }]);
});

it("shortens the client's own order number, not the notes", async () => {
  const flags = { enviaNumPedCliNoPedido: true };
  const { aba } = await abreAbaDoPedido(TotaisQuarvoPage, { emTipoIntegracao: 'QUARVO', flags });
  // The text of 130 characters is cut to 15 and to 100 in the first two fields, and stays whole in
  // the third.
  const ficam = (['numPedCli', 'observacao', 'observacao2'] as const).map(
    (campo) => aba.msgTamanhoMaximoTexto('x'.repeat(130), campo).length,
  );
  expect(ficam).toEqual([15, 100, 130]);
});
