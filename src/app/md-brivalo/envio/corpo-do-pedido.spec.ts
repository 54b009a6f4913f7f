/*
 * Checks the bodies that go to the server for an order and its sub-orders, from rows made up here.
 * The tests start from one shared order of two companies and override what their case needs.
 * Bodies are mostly compared in part, so fields that a test does not name may change unnoticed,
 * but a list in them must have exactly the expected number of entries.
 */
import { linhaVazia } from '../../esquema/tabela';
import { VENDAS_MANTIDAS } from '../../esquema/vendas-aparelho';
import { corpoDoPedido, corpoDoSubpedido, type PedidoLido, type SubpedidoLido } from './corpo-do-pedido';

/**
 * The price table is ten times the company's number, so a 20 in a body shows that it came from the
 * second company.
 */
const parte = (pedidoZeltUUID: string, empresaId: number) => ({
  ...linhaVazia(VENDAS_MANTIDAS.pedido_temp_multiempresa),
  pedidoZeltUUID,
  empresaId,
  tabelaPrecoId: empresaId * 10,
});
/**
 * Part "a" comes first, so its key is the main one, and term 28 is what a sub-order inherits when
 * its header names none. The cast allows leaving out the lists that a sub-order does not read.
 */
const LIDO = {
  pedido: { ...linhaVazia(VENDAS_MANTIDAS.pedido_temp), empresaId: 1, tabelaPrecoId: 10, codigoPrazo: 28 },
  partes: [parte('a', 1), parte('b', 2)],
  casasDecimais: 2,
} as unknown as PedidoLido;

// `corpo` is expected in the body itself, `daParte` in its only company entry. `partes` replaces
// the shared parts where the choice of company depends on what each has sold.
it.each<{
  caso: string;
  subpedido: Partial<SubpedidoLido>;
  partes?: PedidoLido['partes'];
  corpo: object;
  daParte: object;
}>([
  {
    caso: 'bonus of the second company',
    subpedido: { tipoEnvio: 'BONIFICACAO', cabecalho: { empresaId: 2 } },
    corpo: { empresaId: 2, tabelaPrecoId: 20, codigoPrazo: 28 },
    daParte: { pedidoZeltUUID: 'b', tabelaPrecoId: 20 },
  },
  {
    caso: 'kit, which names no company',
    subpedido: { tipoEnvio: 'KIT', cabecalho: { cod_cond: 'K1', codigoPrazo: 7 } },
    corpo: { empresaId: 1, tabelaPrecoId: 10, codigoPrazo: 7, cod_cond: 'K1' },
    daParte: { pedidoZeltUUID: 'a', tabelaPrecoId: 10 },
  },
  {
    caso: 'combo, which the sales of the second company have earned',
    subpedido: { tipoEnvio: 'COMBO', cabecalho: { codigoCombo: 'C1' } },
    partes: [parte('a', 1), { ...parte('b', 2), quantidadeItens: 3 }],
    corpo: { empresaId: 2, tabelaPrecoId: 20, codigoCombo: 'C1' },
    daParte: { pedidoZeltUUID: 'b' },
  },
  {
    caso: 'super offer with a price table of its own',
    subpedido: { tipoEnvio: 'SUPER_OFERTA', cabecalho: { empresaId: 1, tabelaPrecoId: 70 } },
    corpo: { empresaId: 1, tabelaPrecoId: 70, codigoPrazo: 28 },
    daParte: { pedidoZeltUUID: 'a', tabelaPrecoId: 70 },
  },
])('a $caso goes out with its own terms and totals', ({ subpedido, partes = LIDO.partes, corpo, daParte }) => {
  // Worth 3 × (9.9 + 0.1) + 2 × (5 + 0.5) = 41, with 3 × 0.1 + 2 × 0.5 = 1.3 of `valorSt`. The
  // budget needs rounding, as -0.1 - 0.2 is not exactly -0.3 in floating point. `quantidadeItens`
  // counts lines, not units.
  const linhas = [
    { produtoId: 1, quantidadeComprada: 3, valorLiquidoItem: 9.9, valorSt: 0.1, valorVerbaConsumido: -0.1 },
    { produtoId: 2, quantidadeComprada: 2, valorLiquidoItem: 5, valorSt: 0.5, valorVerbaConsumido: -0.2 },
  ];
  const lido = { pedidoTempId: 1, chave: 2, linhas, ...subpedido } as SubpedidoLido;
  const totais = { quantidadeItens: 2, valorTotal: 41, verbaConsumida: -0.3 };
  // The lines name no company and take that of the sub-order, hence one entry with the same totals
  // as the body.
  expect(corpoDoSubpedido({ ...LIDO, partes }, lido)).toMatchObject({
    ...corpo,
    ...totais,
    valorSt: 1.3,
    uuidPrincipal: 'a',
    pedidosTempMultiempresa: [{ ...daParte, ...totais }],
  });
});

it('a super offer of two companies has an entry for each, with the term and the totals of its lines there', () => {
  const linha = { valorSt: 0.5, valorVerbaConsumido: 0 };
  // The lines of company 2 are not adjacent, yet must end in one entry: 3 × 10 + 1 × 2 = 32.
  // Company 1 has 5, together 37. Entries follow the first line of each company, so "b" precedes
  // "a".
  const subpedido = {
    tipoEnvio: 'SUPER_OFERTA',
    pedidoTempId: 1,
    chave: 9,
    cabecalho: { empresaId: 2, tabelaPrecoId: 70, codigoPrazo: 15 },
    prazos: [
      { id: 501, empresaId: 1 },
      { id: 502, empresaId: 2 },
    ],
    linhas: [
      { ...linha, empresaId: 2, tabelaPrecoId: 70, quantidadeComprada: 3, valorLiquidoItem: 9.5 },
      { ...linha, empresaId: 1, tabelaPrecoId: 71, quantidadeComprada: 1, valorLiquidoItem: 4.5 },
      { ...linha, empresaId: 2, tabelaPrecoId: 70, quantidadeComprada: 1, valorLiquidoItem: 1.5 },
    ],
  } satisfies SubpedidoLido;
  expect(corpoDoSubpedido(LIDO, subpedido)).toMatchObject({
    codigoPrazo: 15,
    valorTotal: 37,
    quantidadeItens: 3,
    pedidosTempMultiempresa: [
      { pedidoZeltUUID: 'b', tabelaPrecoId: 70, codigoPrazo: 502, valorTotal: 32, quantidadeItens: 2 },
      { pedidoZeltUUID: 'a', tabelaPrecoId: 71, codigoPrazo: 501, valorTotal: 5, quantidadeItens: 1 },
    ],
  });
});

it('a bonus order is charged with the accessory expenses of its lines, which add up to its total', () => {
  const linha = { quantidadeComprada: 1, valorLiquidoItem: 10, valorSt: 0 };
  // The expenses add up to 3.008 and are rounded only with the total, giving 23.01; rounding each
  // line first would give 23.00.
  const linhas = [2.704, 0.304].map((despAcessoriasItem, i) => ({ ...linha, produtoId: i, despAcessoriasItem }));
  const lido = { tipoEnvio: 'BONIFICACAO', chave: 1, cabecalho: {}, linhas } as unknown as SubpedidoLido;
  const [sem, com] = [false, true].map((somaDespesas) => corpoDoSubpedido({ ...LIDO, somaDespesas }, lido));
  expect([sem.valorTotal, com.valorTotal]).toEqual([20, 23.01]);
  expect(com.itemPedidoDTOs).toMatchObject(linhas);
});

it('a bonus order is worth the units of its lines, names what each costs besides as the line has it, and pays nobody', () => {
  const custos = { valorLiquidoItem: 10, valorSt: 1.3356, valorComissao: 4 };
  // By volume the line has 2 × 12 = 24 units: 24 × 11.3356 = 272.0544 and 24 × 1.3356 = 32.0544.
  // The line must keep 1.3356, since a rounded 1.34 would no longer add up to the total.
  const linha = { produtoId: 1, quantidadeComprada: 2, fatorConversao: 12, ...custos };
  const lido = { tipoEnvio: 'BONIFICACAO', chave: 1, cabecalho: {}, linhas: [linha] } as unknown as SubpedidoLido;
  expect(corpoDoSubpedido({ ...LIDO, contaVolume: true }, lido)).toMatchObject({
    valorTotal: 272.05,
    valorSt: 32.05,
    itemPedidoDTOs: [{ ...custos, valorComissao: 0 }],
  });
});

it.each([
  { caso: 'the ticked ones of the days on offer', marcas: [0, 1, 0, 1], dias: [14, 42] },
  { caso: 'typed dates, which have no ticks', marcas: [0, 0], dias: [0, 14] },
])('an order leaves with $caso', ({ marcas, dias }) => {
  // Each place in `marcas` stands for 14 more days, so ticks at 1 and 3 leave 14 and 42; with no
  // tick at all every instalment goes.
  const parcelas = marcas.map((isChecked, i) => ({ dias: i * 14, isChecked }));
  // The body of an order goes through these lists without checking that they exist, so they have
  // to be there, if only empty.
  const vazias = { itens: [], kits: [], assinaturas: [], posicoes: [], verbas: [], justificativas: [], locais: [] };
  const lido = { ...LIDO, ...vazias, parcelas } as unknown as PedidoLido;
  expect(corpoDoPedido(lido)).toMatchObject({ parcelas: dias.map((dia) => ({ dias: dia })) });
});
