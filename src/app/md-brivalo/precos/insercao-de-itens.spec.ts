import { TestBed } from '@angular/core/testing';
import { insere } from '../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto, DIPIRONA } from '../../../testes/abre-pedido-com-produto';
import { InsercaoDaConta } from './insercao-da-conta';
import type { ItemEscolhido } from './negocia-sem-janela';

async function insereSemJanela(itens: readonly ItemEscolhido[]) {
  return (await TestBed.inject(InsercaoDaConta).insercao()).inserirItens(itens);
}

it.each([
  { caso: 'in the first company while it has enough', pedida: 4, linha: { empresaId: 1, quantidadeComprada: 4 } },
  { caso: 'whole in the next one that has', pedida: 8, linha: { empresaId: 2, quantidadeComprada: 8 } },
  { caso: 'cut in the first one where none has', pedida: 10, linha: { empresaId: 1, quantidadeComprada: 4 } },
])('puts what is asked for without a window $caso', async ({ pedida, linha }) => {
  const { itens, pedidoUtil } = await abrePedidoComProduto({ estoque: 4 });
  const filial = { empresaId: 2, tabelaPrecoId: 20 };
  await insere('empresa', { id: 2, fantasia: 'Solvéria Sul' });
  await insere('TABELA_PRECO', { id: 20, empresaId: 2, descricao: 'FILIAL', dataHoraFim: '2999-12-31 23:59:59' });
  await insere('TABELA_PRECO_PRODUTO', { id: 4, produtoId: 1, ...filial, precoProduto: 70 });
  await insere('estoque_lote', { id: 2, produtoId: 1, empresaId: 2, quantidade: 9 });
  await pedidoUtil.salvarPedidoTemp({}, [{}, filial]);
  await insereSemJanela([{ produto: DIPIRONA, quantidade: pedida }]);
  expect(await itens.findAll()).toMatchObject([linha]);
});

it('inserts several products with one quantity and says what became of each', async () => {
  const { itens } = await abrePedidoComProduto();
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
    expect.stringContaining('estoque 0 UN/CX'),
  ]);
  expect(await itens.findAllOrderingBy(['id'])).toMatchObject([
    { produtoId: 1, quantidadeComprada: 10, valorLiquidoItem: 90 },
    { produtoId: 2, quantidadeComprada: 7, valorLiquidoItem: 19 },
  ]);
});
