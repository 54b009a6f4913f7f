/*
 * Checks what inserting items without a window leaves in the order, and which reason is reported
 * for each item. Every test opens an order in a test database, adds the stock, price or promotion
 * rows that its case needs, inserts through the steps of the current account, and compares both
 * the returned reasons and the stored lines.
 */
import { TestBed } from '@angular/core/testing';
import { insere } from '../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto, DIPIRONA } from '../../../testes/abre-pedido-com-produto';
import { MotivoErro } from '../regras/insercao';
import { InsercaoDaConta } from './insercao-da-conta';
import type { ItemEscolhido } from './negocia-sem-janela';

async function insereSemJanela(itens: readonly ItemEscolhido[]) {
  return (await TestBed.inject(InsercaoDaConta).insercao()).inserirItens(itens);
}

/** Four units in the first company, nine in the second, which is cheaper. */
async function abrePedidoDeDuasEmpresas() {
  const aberto = await abrePedidoComProduto({ estoque: 4 });
  // Shared by the price row and the second part of the order, so that company and price table
  // agree in both.
  const filial = { empresaId: 2, tabelaPrecoId: 20 };
  await insere('empresa', { id: 2, fantasia: 'Solvéria Sul' });
  await insere('TABELA_PRECO', { id: 20, empresaId: 2, descricao: 'FILIAL', dataHoraFim: '2999-12-31 23:59:59' });
  await insere('TABELA_PRECO_PRODUTO', { id: 4, produtoId: 1, ...filial, precoProduto: 70 });
  await insere('estoque_lote', { id: 2, produtoId: 1, empresaId: 2, quantidade: 9 });
  await aberto.pedidoUtil.salvarPedidoTemp({}, [{}, filial]);
  return aberto;
}

// The stocks are 4 and 9. Ten units would fit into both together, yet the line is not split: it
// stays with the first company and is cut to 4.
it.each([
  { caso: 'in the first company while it has enough', pedida: 4, empresaId: 1, entra: 4, motivo: 'APROVADO' },
  { caso: 'whole in the next one that has', pedida: 8, empresaId: 2, entra: 8, motivo: 'OUTRA_EMPRESA' },
  { caso: 'cut in the first one where none has', pedida: 10, empresaId: 1, entra: 4, motivo: 'QUANTIDADE' },
] as const)(
  'puts what is asked for without a window $caso, and says so',
  async ({ pedida, empresaId, entra, motivo }) => {
    const { itens } = await abrePedidoDeDuasEmpresas();
    const [resultado] = await insereSemJanela([{ produto: DIPIRONA, quantidade: pedida }]);
    expect(resultado.motivoErro).toBe(MotivoErro[motivo]);
    // The array has to match in length too, so a second line in the other company would fail here.
    expect(await itens.findAll()).toMatchObject([{ empresaId, quantidadeComprada: entra }]);
  },
);

// The promotion belongs to company 1 alone. Four units fit there at 60; asking for 8 exceeds its
// stock, so the line moves to company 2 and its table price of 70.
it('says that a line has lost its promotion on the way to the company that has enough', async () => {
  const { itens } = await abrePedidoDeDuasEmpresas();
  await insere('promocao', { id: 501, empresaId: 1, descricao: 'OFERTA', tipoPromocao: 'A' });
  await insere('promocao_produto', { promocaoId: 501, produtoId: 1, empresaId: 1, precoProduto: 60 });
  const listado = { ...DIPIRONA, promocaoOfertadaId: 501, empresaOfertadaId: 1 };
  await insereSemJanela([{ produto: listado, quantidade: 4 }]);
  expect(await itens.findAll()).toMatchObject([{ empresaId: 1, promocaoId: 501, valorLiquidoItem: 60 }]);
  const [resultado] = await insereSemJanela([{ produto: DIPIRONA, quantidade: 8 }]);
  // The lost promotion is reported in place of the change of company, which the same quantity
  // gives without a promotion.
  expect(resultado.motivoErro).toBe(MotivoErro.SEM_PROMOCAO);
  expect(await itens.findAll()).toMatchObject([{ empresaId: 2, promocaoId: null, valorLiquidoItem: 70 }]);
});

it('inserts several products with one quantity and says what became of each', async () => {
  const { itens } = await abrePedidoComProduto();
  // Ids 2 to 4, as `DIPIRONA` is product 1. Each of the three lacks something: GAZE has only 7
  // units, SORO has no price and TALCO has no stock.
  const outros = ['GAZE', 'SORO', 'TALCO'].map((nome, i) => ({ id: i + 2, nome }));
  await insere('PRODUTO', ...outros.map((produto) => ({ ...produto, fabricanteId: 9 })));
  await insere('estoque_lote', { id: 2, produtoId: 2, empresaId: 1, quantidade: 7 });
  const preco = { empresaId: 1, tabelaPrecoId: 10, precoProduto: 20, percentualDesconto: 5 };
  await insere('TABELA_PRECO_PRODUTO', { id: 3, produtoId: 2, ...preco }, { id: 4, produtoId: 4, ...preco });
  const itensEscolhidos = [DIPIRONA, ...outros].map((produto) => ({ produto, quantidade: 10 }));
  const resultados = await insereSemJanela(itensEscolhidos);
  expect(resultados.map(({ motivoErro }) => String(motivoErro))).toEqual([
    'Aprovado!',
    'Aprovado com recálculo de quantidade!',
    'Sem tabela de preço!',
    expect.stringContaining('>0 un/cx<'),
  ]);
  // Refused products leave no line. GAZE enters with the 7 units in stock, at 20 less 5 percent,
  // which is 19.
  expect(await itens.findAllOrderingBy(['id'])).toMatchObject([
    { produtoId: 1, quantidadeComprada: 10, valorLiquidoItem: 90 },
    { produtoId: 2, quantidadeComprada: 7, valorLiquidoItem: 19 },
  ]);
});
