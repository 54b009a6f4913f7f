/*
 * Checks which negotiation fields change when a promotion is chosen or dropped, how a promotion is
 * labelled, and which types count as closed or as a kit. The field builders are compared with
 * plain records, while the kit cases also need an integration, since the same type can give
 * different answers there.
 */
import { integracaoDe } from '../integracoes/integracoes';
import { camposDaPromocao, camposDaPromocaoCmv, camposSemPromocao, camposSemPromocaoCmv } from './promocao';
import { opcaoDaPromocao, promocaoFechada } from './promocao';
import { vendidaComoKit } from './kit';

const PRECO = { percentualDescontoAVista: 2, percentualDesconto: 12, precoMinimo: 8, comissao: 5, conta_corrente: 'N' };
const SALVO = { percDescontoAplicado: 3 };

it('goes back to the price record without a promotion', () => {
  const campos = { percentualDescontoFinanceiro: 2, precoMinimoTabProduto: 8 };
  // The exact comparison also proves that percentualDesconto is not carried over. The 'N' of
  // conta_corrente locks the fields only in the CMV variant, where a missing maximum quantity
  // becomes 0.
  expect(camposSemPromocao(PRECO)).toEqual({ ...campos, descontoEPrecoHabilitados: true });
  expect(camposSemPromocaoCmv(PRECO, { quantidadeMaxima: null })).toEqual({
    ...campos,
    descontoEPrecoHabilitados: false,
    comissao: 5,
    quantidadeMinima: 1,
    quantidadeMaxima: 0,
  });
});

it('takes the conditions of a promotion, and leaves a saved line its discount', () => {
  const promocao = { descontoFinanceiro: null };
  const campos = { percentualDescontoFinanceiro: 0, descontoEPrecoHabilitados: true };
  // Without a saved line descontoDaLinha is undefined, which toEqual treats as absent.
  expect(camposDaPromocao(promocao, null)).toEqual(campos);
  expect(camposDaPromocao(promocao, SALVO)).toEqual({ ...campos, descontoDaLinha: 3 });

  const cmv = { ...promocao, comissao: 4, quantidadeMinima: 6, quantidadeMaxima: null, precoMinimoPromocao: 9 };
  expect(camposDaPromocaoCmv(cmv)).toMatchObject({ comissao: 4, quantidadeMinima: 6, precoMinimoTabProduto: 9 });
  expect(camposDaPromocaoCmv({ ...cmv, quantidadeMaxima: 8 }).quantidadeMaxima).toBe(8);
});

it('names a promotion with its net price', () => {
  const promocao = { promocaoId: 31, descricao: 'Verão', precoVenda: 18 };
  // The currency sign is followed by a non-breaking space, so an ordinary one would not match.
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
