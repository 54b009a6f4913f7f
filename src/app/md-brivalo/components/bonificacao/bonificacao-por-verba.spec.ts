/*
 * Sells a product in an order, gives bonus units from the budget it earns, and compares the
 * order's lines with the stored budgets. Amounts follow from two figures: a sold unit earns 1.50
 * and a bonus unit costs 4.00. Later tests change the sale, the kind of order, the company or the
 * seller after units were given, and check what is then refused or taken back.
 */
import { TestBed } from '@angular/core/testing';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto, DIPIRONA, type Situacao } from '../../../../testes/abre-pedido-com-produto';
import { SQLiteBrivaloProvider } from '../../../public/providers/sqlite-brivalo.provider';
import { GRUPO_BONIFICACAO_VERBA } from '../../../public/providers/tabelas-de-trabalho';
import { BonificacaoPorVerba } from './bonificacao-por-verba';

/** Ten units sold, each of which earns 1.50. Of the budget the seller can give the same product, and another one. */
async function abre(situacao: Situacao = {}) {
  const aberto = await abrePedidoComProduto({ emTipoIntegracao: 'KALDOR', ...situacao });
  const banco = TestBed.inject(SQLiteBrivaloProvider);
  await banco.criaGrupos(GRUPO_BONIFICACAO_VERBA);
  await insere('PRODUTO', { id: 2, nome: 'SORO', fabricanteId: 9 });
  await insere('estoque_lote', { id: 2, produtoId: 2, empresaId: 1, quantidade: 8 });
  await insere('TABELA_PRECO_PRODUTO', { id: 3, produtoId: 2, empresaId: 1, tabelaPrecoId: 10, precoProduto: 4 });
  const daVerba = { multiplo: 1, geraConsome: 1, valor: 4 };
  await insere('VERBA', { id: 7, vendedorId: 57, empresaId: 1 }, { id: 8, vendedorId: 58, empresaId: 1 });
  await insere(
    'PRODUTO_VERBA',
    ...[7, 8].map((verbaId) => ({ verbaId, produtoId: 1, geraConsome: 0, valor: 1.5 })),
    { ...daVerba, verbaId: 7, produtoId: 1 },
    { ...daVerba, verbaId: 7, produtoId: 2 },
  );
  // The sale goes through the order window, so the line exists before any budget is read.
  const p = await aberto.janela();
  p.touchDigitar('quantidadeInserida', 10);
  await p.touchSalvarItemPedidoTemp();
  const servico = TestBed.inject(BonificacaoPorVerba);
  const verba = { verbaId: 7, empresaId: 1 };
  return {
    ...aberto,
    servico,
    // Quantities go by product id: the first is for product 1, the second for product 2. The
    // result lists each line of the order as product, bought units and bonus units.
    da: async (...quantidades: number[]) => {
      const produtos = await servico.produtosDaVerba(verba);
      const bonus = produtos.sort((a, b) => a.id - b.id);
      await servico.inserirItensPorVerba(
        bonus.map((b, i) => ({ ...b, quantidadeBonificada: quantidades[i] })),
        verba,
      );
      return (await aberto.itens.findAll()).map((i) => [i.produtoId, i.quantidadeComprada, i.quantidadeBonificada]);
    },
    verbas: () =>
      banco.findGeneric('SELECT verbaId, valorVerbaGerado, valorVerbaConsumido FROM bonificacao_verba_pedido'),
  };
}

it('gives bonus units on the line that sells the product, else on one of their own, and takes them back', async () => {
  const { da, pedidoUtil, verbas } = await abre();
  expect(await da(1, 2)).toEqual([
    [1, 10, 1],
    [2, 0, 2],
  ]);
  // Ten units at 1.50 earn 15, and three bonus units at 4.00 consume 12. Budget 8 belongs to
  // another seller and does not appear.
  expect(await verbas()).toEqual([{ verbaId: 7, valorVerbaGerado: 15, valorVerbaConsumido: 12 }]);
  // Bonus units add nothing to the total of the order.
  expect(pedidoUtil.pedidoTemp()?.valorTotal).toBe(900);
  // The line of product 2 sold nothing, so it is deleted with its last bonus unit.
  expect(await da(3, 0)).toEqual([[1, 10, 3]]);
});

it('names what is left of the budget as long as it pays a product', async () => {
  const { da, servico } = await abre();
  expect(await servico.porUsar()).toBe(15);
  await da(2, 0);
  // Two units take 8 of the 15, and the 7 left still pay one more.
  expect(await servico.porUsar()).toBe(7);
  // The 3.00 that are left pay no unit of 4.00.
  await da(2, 1);
  expect(await servico.porUsar()).toBe(0);
});

it('pays nothing where the order is given away, and refuses the units given before', async () => {
  const { da, servico, pedidoUtil, verbas } = await abre();
  await da(1, 0);
  // From here the order earns 0, while the unit given before still consumes 4.00.
  await pedidoUtil.salvarPedidoTemp({ tipoVendaId: 2 }, pedidoUtil.pedidosTempMultiempresa());
  expect(await servico.porUsar()).toBe(0);
  expect(String(await servico.recusa())).toContain('4,00');
  await da(0, 0);
  // A budget that neither earns nor consumes anything is not stored.
  expect(await verbas()).toEqual([]);
});

it('gives no more boxes than the sale leaves', async () => {
  const { servico } = await abre({ flags: { usaRegraVolumeSankhya: true }, produto: { fatorConversao: 4 } });
  // The stock is rounded down to whole boxes before the sale is taken off: 50 / 4 = 12.5 gives 12,
  // less 10 leaves 2.
  const [produto] = await servico.produtosDaVerba({ verbaId: 7, empresaId: 1 });
  // 50 units make 12 boxes, of which 10 are sold.
  expect(produto).toMatchObject({ id: 1, estoque: 2, porCaixa: 4 });
});

it('keeps the bonus units of a line that is sold otherwise, and refuses those that its budget no longer pays', async () => {
  const { da, janela, itens, servico, verbas } = await abre();
  await da(2, 0);
  const [linha] = await itens.findAll();
  // Opens the existing line by its id, so that the new quantity replaces the 10 units instead of
  // adding a line.
  const p = await janela({ produtoListagem: { ...DIPIRONA, pedidoTempId: 1, itemPedidoTempId: linha.id } });
  p.touchDigitar('quantidadeInserida', 4);
  await p.touchSalvarItemPedidoTemp();
  expect(await itens.findAll()).toMatchObject([{ quantidadeComprada: 4, quantidadeBonificada: 2 }]);
  // Four units earn 6.00, less than the 8.00 that two bonus units consume.
  expect(String(await servico.recusa())).toContain('8,00');
  expect(await verbas()).toEqual([{ verbaId: 7, valorVerbaGerado: 6, valorVerbaConsumido: 8 }]);
  // One unit consumes 4.00, which the 6.00 cover again.
  await da(1, 0);
  expect(await servico.recusa()).toBeUndefined();
});

it('gives nothing on the line of another company, and takes back what no budget pays any more', async () => {
  const { da, responde, pedidoUtil, itens, servico, verbas } = await abre();
  await insere('empresa', { id: 2, razaoSocial: 'Filial', fantasia: 'Filial' });
  await insere('estoque_lote', { produtoId: 2, empresaId: 2, quantidade: 90 });
  const [parte] = pedidoUtil.pedidosTempMultiempresa();
  await pedidoUtil.salvarPedidoTemp({}, [parte, { empresaId: 2, tabelaPrecoId: 20 }]);
  const [venda] = await itens.findAll();
  const daFilial = { empresaId: 2, pedidoTempMultiempresaId: 2, produtoId: 2, quantidadeComprada: 5 };
  await itens.insert({ ...venda, ...daFilial });
  // Only company 1 counts: 50 - 10 = 40 of product 1, and 8 of product 2. The other company's 90
  // units and its sale of 5 change neither.
  expect(await servico.produtosDaVerba({ verbaId: 7, empresaId: 1 })).toMatchObject([{ estoque: 40 }, { estoque: 8 }]);

  // Product 2 is sold only by company 2, so its bonus units get a line of their own in company 1.
  expect(await da(1, 2)).toEqual([
    [1, 10, 1],
    [2, 5, null],
    [2, 0, 2],
  ]);
  expect(await itens.findAll()).toMatchObject([{ empresaId: 1 }, { empresaId: 2 }, { empresaId: 1 }]);
  expect(await verbas()).toMatchObject([{ valorVerbaConsumido: 12 }]);
  // Budget 7 pays both products, so there is nothing to ask or to take back.
  expect(await servico.tiraSemVerba()).toBe(true);

  // Seller 59 has no budget, which leaves the bonus units of both products unpaid.
  await pedidoUtil.salvarPedidoTemp({ vendedorId: 59 }, pedidoUtil.pedidosTempMultiempresa());
  responde('Voltar');
  expect(await servico.tiraSemVerba()).toBe(false);
  // Going back leaves all three lines as they were.
  expect(await itens.findAll()).toHaveLength(3);
  responde('Tirar as unidades');
  expect(await servico.tiraSemVerba()).toBe(true);
  // The sale of product 1 stays without its bonus units, the line that only held bonus units is
  // gone, and company 2's line is untouched.
  expect(await itens.findAll()).toMatchObject([{ quantidadeBonificada: null }, { empresaId: 2 }]);
});
