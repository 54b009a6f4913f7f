import { recalculaPreco, type BaseDoPreco } from './preco';

const ITEM = {
  quantidadeInserida: 10,
  descontoInserido: 10,
  descontoVerbaInserido: 0,
  precoVenda: 90,
  descontoMaximo: 10,
};
const BASE: BaseDoPreco = {
  precoBase: 100,
  descontoMaximoInicial: 10,
  descontoInicial: 10,
  descontoDaTabela: 10,
  faixasDePrecoFixo: [],
  faixasDeDesconto: [],
  ofereceDescontoVerba: true,
  casasDecimais: 2,
};

describe('recalculaPreco', () => {
  it.each([
    { caso: 'a discount sets the price', item: { descontoInserido: 5 }, origem: 'desconto', fica: { precoVenda: 95 } },
    {
      caso: 'the budget pays what a price takes beyond the maximum',
      item: { precoVenda: 85 },
      origem: 'preco',
      fica: { precoVenda: 85, descontoInserido: 10, descontoVerbaInserido: 5 },
    },
    {
      caso: 'without the budget input all of it is discount',
      item: { precoVenda: 85, descontoVerbaInserido: 3 },
      base: { ofereceDescontoVerba: false },
      origem: 'preco',
      fica: { precoVenda: 85, descontoInserido: 15, descontoVerbaInserido: 0 },
    },
    {
      caso: 'a price above the base stays',
      item: { precoVenda: 110 },
      origem: 'preco',
      fica: { precoVenda: 110, descontoInserido: 0, descontoVerbaInserido: 0 },
    },
    {
      caso: 'discounts that already give the price stay as typed',
      item: { precoVenda: 93, descontoInserido: 3, descontoVerbaInserido: 4 },
      origem: 'preco',
      fica: { precoVenda: 93, descontoInserido: 3, descontoVerbaInserido: 4 },
    },
    {
      caso: 'an emptied price starts nothing',
      item: { precoVenda: null },
      origem: 'preco',
      fica: { precoVenda: null, descontoInserido: 10 },
    },
    {
      caso: 'an emptied discount counts as 0 and stays empty',
      item: { descontoInserido: null, descontoVerbaInserido: null },
      origem: 'desconto',
      fica: { precoVenda: 100, descontoInserido: null, descontoVerbaInserido: null },
    },
    {
      caso: 'a quantity leaves a typed price',
      item: { precoVenda: 97 },
      origem: 'quantidade',
      fica: { precoVenda: 97 },
    },
    {
      caso: 'the price of a promotion takes the place of the base',
      item: {},
      base: { precoPromocao: 50 },
      origem: 'desconto',
      fica: { precoBase: 50, precoVenda: 45 },
    },
    {
      caso: 'a base price of 0 gives no discount',
      item: { precoVenda: 5 },
      base: { precoBase: 0 },
      origem: 'preco',
      fica: { precoVenda: 5, descontoInserido: 0 },
    },
    {
      caso: 'each discount is rounded to 4 places, the price once',
      item: { descontoInserido: 12 },
      base: { precoBase: 37.45 },
      origem: 'desconto',
      fica: { precoVenda: 32.96 },
    },
    {
      caso: 'a typed price gives a discount of 4 places',
      item: { precoVenda: 34 },
      base: { precoBase: 37.45 },
      origem: 'preco',
      fica: { precoVenda: 34, descontoInserido: 9.2123, descontoVerbaInserido: 0 },
    },
  ] as const)('$caso', ({ item, origem, fica, ...resto }) => {
    const base = { ...BASE, ...('base' in resto ? resto.base : {}) };
    expect(recalculaPreco({ ...ITEM, ...item }, base, origem)).toMatchObject(fica);
  });

  it('follows the discount bands until the seller types a discount', () => {
    const base = {
      ...BASE,
      faixasDeDesconto: [
        { quantidade: 10, desconto: 5, valor: 95 },
        { quantidade: 20, desconto: 8, valor: 92 },
      ],
    };
    const aberto = recalculaPreco({ ...ITEM, quantidadeInserida: 12, descontoInserido: 2 }, base, 'desconto');
    expect(aberto).toMatchObject({ descontoMaximo: 5, descontoInserido: 2, precoVenda: 98 });

    const mesmaFaixa = recalculaPreco({ ...aberto, quantidadeInserida: 15 }, base, 'quantidade', aberto);
    expect(mesmaFaixa).toMatchObject({ descontoInserido: 2, precoVenda: 98 });

    const novaFaixa = recalculaPreco({ ...mesmaFaixa, quantidadeInserida: 25 }, base, 'quantidade', mesmaFaixa);
    expect(novaFaixa).toMatchObject({ descontoMaximo: 8, descontoInserido: 8, precoVenda: 92 });

    const semFaixa = recalculaPreco({ ...novaFaixa, quantidadeInserida: 9 }, base, 'quantidade', novaFaixa);
    expect(semFaixa).toMatchObject({ descontoMaximo: 10, descontoInserido: 10, precoVenda: 90 });
  });

  it('gives below the first step of a promotion only the discount of the table', () => {
    const base = { ...BASE, faixasDeDesconto: [{ quantidade: 20, desconto: 15, valor: 85 }] };
    const escolhida = { ...ITEM, descontoMaximo: 15, descontoInserido: 15 };
    const resultado = recalculaPreco(escolhida, base, 'desconto', { faixa: undefined, faixasDeDesconto: [] });
    expect(resultado).toMatchObject({ descontoMaximo: 10, descontoInserido: 10, precoVenda: 90 });
  });

  it('sells at the fixed price of a band, also after a promotion was chosen, and goes back when it ends', () => {
    const base = { ...BASE, faixasDePrecoFixo: [{ quantidade: 10, precoFixo: 80 }] };
    const fixo = recalculaPreco(ITEM, base, 'desconto');
    expect(fixo).toMatchObject({ precoBase: 80, precoVenda: 80, descontoMaximo: 0, descontoInserido: 0 });

    const salvo = { ...ITEM, descontoInserido: 3, precoVenda: 77.6 };
    expect(recalculaPreco(salvo, base, 'preco')).toMatchObject({ ...salvo, precoBase: 80, descontoMaximo: 0 });

    const comPromocao = recalculaPreco({ ...fixo, descontoMaximo: 7, descontoInserido: 7 }, base, 'desconto');
    expect(comPromocao).toMatchObject({ precoVenda: 80, descontoMaximo: 0, descontoInserido: 0 });

    const fim = recalculaPreco({ ...fixo, quantidadeInserida: 9 }, base, 'quantidade', fixo);
    expect(fim).toMatchObject({ precoBase: 100, precoVenda: 90, descontoMaximo: 10, descontoInserido: 10 });
  });
});
