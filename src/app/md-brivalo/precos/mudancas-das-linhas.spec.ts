/*
 * Sells product 1 in the window of an order, runs SQL in place of a download and compares the
 * warnings that are then read for the lines of that order. The first test does so for sale lines,
 * one cause per case. The second writes super offer lines straight into their table, because there
 * the end of a table and its price are all that is compared.
 */
import { TestBed } from '@angular/core/testing';
import { insere } from '../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto } from '../../../testes/abre-pedido-com-produto';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { LinhasDoDestino } from '../repositories/linhas-do-destino';
import { MudancasDasLinhas } from './mudancas-das-linhas';

/**
 * Raises the table price alone: a price fixed by quantity or set by a promotion or kit stays as it
 * was, so the cases beside those expect no warning.
 */
const ENCARECE = 'UPDATE TABELA_PRECO_PRODUTO SET precoProduto = precoProduto * 1.1';
const SEM_PROMOCOES = 'DELETE FROM promocao';
const PROMOCAO_COM_PRECO = { promocaoId: 502, produtoId: 1, empresaId: 1, precoProduto: 98, percentualDesconto: 20 };

// `preco` adds columns to the price row, `promocao` chooses the promotion before saving, and
// `noKit` makes a kit line of the result. One line is sold, so two causes come as one text joined
// by a dot.
it.each([
  { caso: 'nothing', sql: 'SELECT 1', avisos: [] },
  { caso: 'the table price', sql: ENCARECE, avisos: ['O preço mudou'] },
  {
    caso: 'the products of the price table',
    sql: 'DELETE FROM TABELA_PRECO_PRODUTO WHERE tabelaPrecoId = 10',
    avisos: ['Saiu da tabela de preço'],
  },
  {
    caso: 'the end of the price table',
    sql: "UPDATE TABELA_PRECO SET dataHoraFim = '2020-01-01' WHERE id = 10",
    avisos: ['A tabela de preço acabou'],
  },
  { caso: 'the table price beside a price fixed by quantity', preco: { precoFixo1: 70 }, sql: ENCARECE, avisos: [] },
  {
    caso: 'the price fixed by quantity',
    preco: { precoFixo1: 70 },
    sql: 'UPDATE TABELA_PRECO_PRODUTO SET precoFixo1 = 72',
    avisos: ['O preço mudou'],
  },
  { caso: 'the table price beside that of a promotion', promocao: true, sql: ENCARECE, avisos: [] },
  { caso: 'the promotion', promocao: true, sql: SEM_PROMOCOES, avisos: ['A promoção acabou'] },
  {
    caso: 'the price of the promotion',
    promocao: true,
    sql: 'UPDATE promocao_produto SET precoProduto = 99',
    avisos: ['O preço mudou'],
  },
  {
    caso: 'the price of a kit',
    promocao: true,
    noKit: true,
    sql: 'UPDATE promocao_produto SET precoProduto = 99',
    avisos: ['O preço mudou'],
  },
  { caso: 'the table price beside that of a kit', promocao: true, noKit: true, sql: ENCARECE, avisos: [] },
  {
    caso: 'the stock',
    sql: 'UPDATE estoque_lote SET quantidade = 7',
    avisos: ['Só há 7 em estoque'],
  },
  {
    caso: 'the stock, of which other companies have enough, and the price',
    sql: `${ENCARECE}; UPDATE estoque_lote SET empresaId = 2`,
    avisos: ['O estoque acabou · O preço mudou'],
  },
])('a download that changes $caso: $avisos', async ({ preco, promocao, noKit, sql, avisos }) => {
  // 5 % off every price.
  const { janela, pedidoUtil } = await abrePedidoComProduto({
    pedido: { codigoPrazo: 3 },
    preco: { quantidade1: 5, ...preco },
  });
  // The order has codigoPrazo 3, so its prices stand under this term, and today's price has to be
  // compared under it too.
  await insere('prazo', { id: 1, codigoPrazo: 3, acrescimoPrazo: 5, tabelaPrecoId: 10, empresaId: 1 });
  await insere('promocao', { id: 502, empresaId: 1, descricao: 'OFERTA', tipoPromocao: 'A' });
  await insere('promocao_produto', PROMOCAO_COM_PRECO);
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 10);
  if (promocao) p.touchPromocao('padrao', p.dados()?.promocoes.at(0));
  await p.touchSalvarItemPedidoTemp();
  // Split at the semicolon, so that one case may change two tables.
  await TestBed.inject(SQLiteBrivaloProvider).executeBatch(sql.split(';'));
  // The kit is put on the item in memory alone. Its id is that of the promotion, whose product row
  // then serves as the price of the kit.
  const itens = pedidoUtil.produtosInseridosPedido().map((item) => (noKit ? { ...item, kitId: 502 } : item));
  const mudancas = await TestBed.inject(MudancasDasLinhas).le(pedidoUtil.pedidoTemp()!, itens);
  expect([...mudancas.values()]).toEqual(avisos);
});

it('marks the lines of a super offer that is over, or has another price', async () => {
  const { pedidoUtil } = await abrePedidoComProduto();
  const emVigor = { empresaId: 1, dataHoraFim: '2999-01-01' };
  await insere(
    'TABELA_PRECO_SO',
    { id: 6, ...emVigor },
    { id: 7, ...emVigor },
    { ...emVigor, id: 8, dataHoraFim: '2020-01-01' },
    { id: 10, ...emVigor },
  );
  const linha = { empresaId: 1, produtoId: 1 };
  // Gives the tables 6, 8 and 10 the prices 70, 70 and 72. Table 7 is valid but has no price row,
  // 8 has ended, and 9 does not exist.
  const precos = [70, 70, 72].map((precoProduto, i) => ({ ...linha, precoProduto, tabelaPrecoId: 6 + 2 * i }));
  await insere('tabela_preco_produto_so', ...precos);
  const linhas = [6, 7, 8, 9, 10].map((id) => ({ ...linha, id, pedidoTempId: 1, tabelaPrecoId: id, valor: 70 }));
  await insere('item_pedido_super_oferta_temp', ...linhas);
  const itens = await TestBed.inject(LinhasDoDestino).findAll('superOferta', 1);
  const mudancas = await TestBed.inject(MudancasDasLinhas).le(pedidoUtil.pedidoTemp()!, itens, 'superOferta');
  expect([...mudancas].sort(([a], [b]) => a - b)).toEqual([
    ...[7, 8, 9].map((id) => [id, 'A super oferta acabou']),
    [10, 'O preço mudou'],
  ]);
});
