import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto } from '../../../../testes/abre-pedido-com-produto';
import { espera } from '../../../../testes/espera';
import { InsercaoDaConta } from '../../precos/insercao-da-conta';
import { MotivoErro } from '../../regras/insercao';
import { type AlcanceDaBusca, BuscaDeProdutos } from './busca-de-produtos';

const naPromocao = (pedidoTemp: AlcanceDaBusca['pedidoTemp']) => lista({ pedidoTemp, promocoesIds: [501] });

async function lista(doAlcance: Partial<AlcanceDaBusca>) {
  return (await abreBusca(doAlcance).todos(10))!;
}

function abreBusca(doAlcance: Partial<AlcanceDaBusca> = {}) {
  const alcance = signal<AlcanceDaBusca>({
    destino: 'venda',
    exibePrecoListaProduto: false,
    listaIdsEmpresas: '1',
    ...doAlcance,
  });
  // The search injects its services and registers effects while it is constructed, which Angular
  // allows only in an injection context. The second argument would scroll to the top and has
  // nothing to do here.
  return TestBed.runInInjectionContext(() => new BuscaDeProdutos(alcance, () => undefined));
}

// 'nova' still matches within the active ingredient, so that choice stays. 'gaze' finds nothing
// there, whereupon the search drops the ingredient by itself and looks again among all products.
it('the next product is found after the similar ones of the last', async () => {
  await abrePedidoComProduto();
  await insere('PRODUTO', { id: 2, nome: 'GAZE' }, { id: 3, nome: 'NOVALDORA', principioAtivo: 'DIPIRONA' });
  await insere('estoque_lote', ...[2, 3].map((produtoId) => ({ produtoId, empresaId: 1, quantidade: 5 })));
  const busca = abreBusca();
  // The rows arrive after an asynchronous query, hence the repeated check instead of a single one.
  const acha = (nome: string) => espera(() => expect(busca.lista.linhas()).toMatchObject([{ nome }]));
  busca.similares.set('DIPIRONA');
  busca.filtrarItens('nova');
  await acha('NOVALDORA');
  expect(busca.similares()).toBe('DIPIRONA');
  busca.filtrarItens('gaze');
  await acha('GAZE');
});

// 10 % of 15.95 is 1.595, which leaves 14.355. Rounded at the end that is 14.36; with the discount
// itself rounded to 1.60 it is 14.35.
it.each([
  // 15.95 less 10 % ends in half a cent.
  { emTipoIntegracao: 'DEMONSTRACAO', caso: 'to the cent', preco: 14.36 },
  { emTipoIntegracao: 'SAP', caso: 'with its discount in cents', preco: 14.35 },
  { emTipoIntegracao: 'WENDRO', caso: 'at the payment condition', preco: 13.92 },
  { emTipoIntegracao: 'PIRETH', caso: 'at that of the type of client', preco: 11.4 },
])('lists a promotion at the price that its window asks for, $caso', async ({ emTipoIntegracao, preco }) => {
  const { janela, pedidoUtil } = await abrePedidoComProduto({
    emTipoIntegracao,
    pedido: { codigoPrazo: 101 },
    cliente: { tipoPreco: 2 },
  });
  // For the case of the payment condition: 14.355 × 0.97 = 13.924, thus 13.92.
  await insere('PRAZO_PAGAMENTO', { id: 101, codigoPrazo: 1, coeficiente: 0.97 });
  const promocao = { id: 501, empresaId: 1, descricao: 'OFERTA', tipoPromocao: 'A' };
  // For the case of the type of client: type 2 takes `preco_venda2`, and 12 less 5 % is 11.40. The
  // end date lies far ahead so that the promotion does not expire.
  await insere('promocao', { ...promocao, desconto_comercial: 5, preco_venda2: 12, dataHoraFim: '2999-12-31' });
  await insere('cliente_promocao', { id: 1, clienteId: 5, promocaoId: 501 });
  await insere('promocao_cliente', { id: 1, clienteId: 5, promocaoId: 501 });
  const oferta = { promocaoId: 501, produtoId: 1, empresaId: 1, precoProduto: 15.95, percentualDesconto: 10 };
  await insere('promocao_produto', { id: 1, brinde: 'N', ...oferta });
  const [listado] = await naPromocao(pedidoUtil.pedidoTemp());
  expect(listado.fimDaPromocao).toBe('2999-12-31');
  const p = await janela({ produtoListagem: listado });
  const [daJanela] = p.dados()!.promocoes;
  // The same price must stand in the row of the list, among the promotions of the window and in
  // the item under negotiation.
  expect([listado.precoPromocao, daJanela.precoVenda, p.negociacao()?.item.precoVenda]).toEqual([preco, preco, preco]);
});

/** From so many units on, so much off the price that the table sells at 10 % less. */
type Degrau = readonly [quantidadeCombo: number, percentualDesconto: number];

// The table sells at 100 less 10 %, that is 90. A step of 12 % gives 88 and is offered from 5
// units on; one of 7 % gives 93 and is passed over, so that the next one counts, 82 from 60 units
// on. `lista` holds the expected price and quantity, and is empty where no offer should appear.
it.each<{ caso: string; degraus: Degrau[]; concedida?: false; lista: (number | undefined)[]; abaixo?: number }>([
  // prettier-ignore
  { caso: 'at its first step', degraus: [[5, 12], [60, 18]], lista: [88, 5], abaixo: 90 },
  // prettier-ignore
  { caso: 'at the first step that is cheaper than the table', degraus: [[5, 7], [60, 18]], lista: [82, 60], abaixo: 90 },
  { caso: 'for any quantity, to whom no steps are granted', degraus: [[5, 12]], concedida: false, lista: [88, 1] },
  { caso: 'nowhere while the table is cheaper', degraus: [[5, 7]], lista: [] },
])('a promotion is offered $caso, and sold so', async ({ degraus, concedida, lista, abaixo }) => {
  const { pedidoUtil, itens, janela } = await abrePedidoComProduto({ estoque: 500 });
  const promocao = { id: 501, empresaId: 1, tipoPromocao: 'A', dataHoraFim: '2999-12-31' };
  await insere('promocao', { ...promocao, descricao: 'LEVE MAIS' });
  // Without this row the client has no steps granted, and the price then holds from a single unit
  // on.
  if (concedida !== false) await insere('cliente_promocao', { id: 1, clienteId: 5, promocaoId: 501 });
  const linhas = degraus.map(([quantidadeCombo, percentualDesconto]) => {
    const produto = { promocaoId: 501, produtoId: 1, empresaId: 1, precoProduto: 100, brinde: 'N' };
    return { ...produto, quantidadeCombo, percentualDesconto, quantidadeMinima: quantidadeCombo };
  });
  await insere('promocao_produto', ...linhas);
  const [listado] = await naPromocao(pedidoUtil.pedidoTemp());
  const [preco, quantidade = 1] = lista;
  // The row carries a quantity only above 1, hence the default. With an empty `lista` both sides
  // are undefined, which means that the product was not listed at all.
  expect(listado && [listado.precoPromocao, listado.quantidadeOfertada ?? 1]).toEqual(preco && lista);
  if (!preco) return;
  expect((await janela({ produtoListagem: listado })).negociacao()?.item.precoVenda).toBe(preco);
  const insercao = await TestBed.inject(InsercaoDaConta).insercao();
  const poe = (unidades: number) => insercao.inserirItens([{ produto: listado, quantidade: unidades }]);
  if (abaixo) {
    // One unit short of the step, 4 or 59, the promotion is reported as not reached, yet the line
    // is still written, at the 90 of the table.
    expect(await poe(quantidade - 1)).toMatchObject([{ motivoErro: MotivoErro.SEM_PROMOCAO }]);
    expect(await itens.findAll()).toMatchObject([{ valorLiquidoItem: abaixo }]);
    // Otherwise the line just written would still be there when the full quantity is inserted and
    // checked.
    await itens.delete(1);
  }
  expect(await poe(quantidade)).toMatchObject([{ motivoErro: MotivoErro.APROVADO }]);
  expect(await itens.findAll()).toMatchObject([{ valorLiquidoItem: preco }]);
});

// The second company asks 99 by its own table, so 89 would be a bargain there in both cases. What
// decides is the first company: at 88 it is already cheaper and nothing is offered, at 94 the
// promotion wins.
it.each([
  { preco: 88, ofertas: 0 },
  { preco: 94, ofertas: 1 },
])('offers a promotion at 89 if the first company of the order sells at $preco', async ({ preco, ofertas }) => {
  const { pedidoUtil } = await abrePedidoComProduto({ preco: { precoProduto: preco, percentualDesconto: 0 } });
  const filial = { empresaId: 2, tabelaPrecoId: 20 };
  await insere('empresa', { id: 2, fantasia: 'Solvéria Sul' });
  await insere('TABELA_PRECO', { id: 20, empresaId: 2, descricao: 'FILIAL', dataHoraFim: '2999-12-31 23:59:59' });
  await insere('TABELA_PRECO_PRODUTO', { id: 4, produtoId: 1, ...filial, precoProduto: 99, percentualDesconto: 0 });
  await insere('estoque_lote', { id: 2, produtoId: 1, empresaId: 2, quantidade: 9 });
  await insere('promocao', { id: 501, empresaId: 2, tipoPromocao: 'A', dataHoraFim: '2999-12-31' });
  await insere('promocao_produto', {
    promocaoId: 501,
    produtoId: 1,
    empresaId: 2,
    percentualDesconto: 0,
    precoProduto: 89,
  });
  // Puts the second company into the order, behind the first. The offers are read after this, as
  // they depend on the companies of the order.
  await pedidoUtil.salvarPedidoTemp({}, [{}, filial]);
  const insercao = await TestBed.inject(InsercaoDaConta).insercao();
  expect(await insercao.ofertas.doPedidoAberto()).toHaveLength(ofertas);
});

// The same step of 5 is worded in boxes or in units, depending on the flag. Its 15 % leaves 85,
// below the price of the table, without which there would be no offer to word.
it.each([
  { usaRegraVolumeSankhya: true, minimo: '5 caixas' },
  { usaRegraVolumeSankhya: false, minimo: '5 un.' },
])('asks for as many as the window does: $minimo', async ({ usaRegraVolumeSankhya, minimo }) => {
  const { pedidoUtil } = await abrePedidoComProduto({
    emTipoIntegracao: 'SANKHYA',
    flags: { usaRegraVolumeSankhya },
    produto: { fatorConversao: 12 },
    estoque: 500,
  });
  await insere('promocao', { id: 501, empresaId: 1, tipoPromocao: 'A', dataHoraFim: '2999-12-31' });
  await insere('cliente_promocao', { id: 1, clienteId: 5, promocaoId: 501 });
  const degrau = { quantidadeCombo: 5, quantidadeMinima: 5, percentualDesconto: 15, brinde: 'N' };
  await insere('promocao_produto', { promocaoId: 501, produtoId: 1, empresaId: 1, precoProduto: 100, ...degrau });
  expect(await naPromocao(pedidoUtil.pedidoTemp())).toMatchObject([{ minimoDaPromocao: minimo }]);
});

// Which field of the header counts depends on the integration. Promotion 501 at 80 beats the
// table's 90; 502 at 95 does not, so the list shows no promotion and the window opens at 90.
it.each([
  { emTipoIntegracao: 'SAP', pedido: { promocaoId: 501 }, mostra: 80, abre: 80 },
  { emTipoIntegracao: 'QUEMBO_PROTHEUS', pedido: { promocaoCmvId: 501 }, mostra: 80, abre: 80 },
  { emTipoIntegracao: 'SAP', pedido: { promocaoId: 502 }, mostra: undefined, abre: 90 },
  { emTipoIntegracao: 'SAP', pedido: {}, mostra: undefined, abre: 90 },
])('$emTipoIntegracao: new lines begin under the promotion of the header, $pedido', async (caso) => {
  const { emTipoIntegracao, pedido, mostra, abre } = caso;
  const { janela, itens, pedidoUtil } = await abrePedidoComProduto({ emTipoIntegracao, pedido });
  const promocao = { empresaId: 1, tipoPromocao: 'A', dataHoraFim: '2999-12-31' };
  const doProduto = { produtoId: 1, empresaId: 1, brinde: 'N', percentualDesconto: 0 };
  // The other one makes the product dearer.
  for (const [id, precoProduto] of [
    [501, 80],
    [502, 95],
  ]) {
    // Both promotions exist in every case. With an empty header the cheaper one must still not be
    // applied by itself.
    await insere('promocao', { ...promocao, id, descricao: `OFERTA ${id}` });
    await insere('cliente_promocao', { id, clienteId: 5, promocaoId: id });
    await insere('promocao_produto', { ...doProduto, id, promocaoId: id, precoProduto });
  }
  // Outside the promotions segment, the header's promotion is read only while the list shows
  // prices.
  const [listado] = await lista({ pedidoTemp: pedidoUtil.pedidoTemp(), exibePrecoListaProduto: true });
  expect(listado.precoPromocao).toBe(mostra);
  // From anywhere else too.
  const p = await janela();
  expect(p.negociacao()?.item.precoVenda).toBe(abre);
  p.touchDigitar('quantidadeInserida', 2);
  await p.touchSalvarItemPedidoTemp();
  // The price must survive saving, not just be shown in the window.
  expect(await itens.findAll()).toMatchObject([{ valorLiquidoItem: abre }]);
});
