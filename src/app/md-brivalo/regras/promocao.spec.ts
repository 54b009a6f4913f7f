import { integracaoDe } from '../integracoes/integracoes';
import { camposDaPromocao, camposDaPromocaoCmv, camposSemPromocao, camposSemPromocaoCmv } from './promocao';
import { opcaoDaPromocao, promocaoFechada } from './promocao';
import { vendidaComoKit } from './kit';

const PRECO = { percentualDescontoAVista: 2, percentualDesconto: 12, precoMinimo: 8, comissao: 5, conta_corrente: 'N' };
const SALVO = { percDescontoAplicado: 3 };

it('goes back to the price record without a promotion, and leaves the discount of a saved line', () => {
  const campos = { percentualDescontoFinanceiro: 2, descontoMaximo: 12, precoMinimoTabProduto: 8 };
  const livre = { ...campos, descontoEPrecoHabilitados: true };
  expect(camposSemPromocao(PRECO, null)).toEqual({ ...livre, descontoInserido: 12 });
  expect(camposSemPromocao(PRECO, SALVO)).toEqual(livre);
  expect(camposSemPromocaoCmv(PRECO, { quantidadeMaxima: null }, SALVO)).toEqual({
    ...campos,
    descontoEPrecoHabilitados: false,
    comissao: 5,
    quantidadeMinima: 1,
    quantidadeMaxima: 0,
  });
});

it('takes the discounts of a promotion, and of a saved line its own', () => {
  const promocao = { descontoFinanceiro: null, percentualDesconto: 7 };
  const campos = { percentualDescontoFinanceiro: 0, descontoMaximo: 7, descontoEPrecoHabilitados: true };
  expect(camposDaPromocao(promocao, null)).toEqual({ ...campos, descontoInserido: 7 });
  expect(camposDaPromocao(promocao, SALVO)).toEqual({ ...campos, descontoInserido: 3 });

  const cmv = { ...promocao, comissao: 4, quantidadeMinima: 6, quantidadeMaxima: null, precoMinimoPromocao: 9 };
  expect(camposDaPromocaoCmv(cmv, null)).toMatchObject({ comissao: 4, quantidadeMinima: 6, precoMinimoTabProduto: 9 });
  expect(camposDaPromocaoCmv({ ...cmv, quantidadeMaxima: 8 }, null).quantidadeMaxima).toBe(8);
});

it('names a promotion with its net price', () => {
  const promocao = { promocaoId: 31, descricao: 'Verão', precoVenda: 18 };
  expect(opcaoDaPromocao(promocao)).toBe('31 - Verão - Preço: R$\u00a018,00');
});

it.each([
  { tipoPromocao: 'S', fechada: true, kitSap: false, kitPireth: true },
  { tipoPromocao: 'F', fechada: false, kitSap: true, kitPireth: true },
  { tipoPromocao: 'A', fechada: false, kitSap: false, kitPireth: false },
])('promotion "$tipoPromocao": closed $fechada, a kit for SAP $kitSap, for PIRETH $kitPireth', (caso) => {
  expect(promocaoFechada(caso)).toBe(caso.fechada);
  expect(vendidaComoKit(caso, integracaoDe('SAP', ''))).toBe(caso.kitSap);
  expect(vendidaComoKit(caso, integracaoDe('PIRETH', ''))).toBe(caso.kitPireth);
});
