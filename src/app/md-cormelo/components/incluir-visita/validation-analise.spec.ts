/*
 * Table tests for the two functions that judge a visit's products. The first table checks that the
 * message names what is missing, or that there is no message; the second checks which status
 * number comes out of a mix of approved and rejected products.
 */
import type { ProdutoDaVisita } from '../../model/visitas.model';
import { faltaNaAnalise, resultadoDaAnalise } from './validation-analise';

/**
 * Later keys win, so a case names just the fields it cares about. The defaults alone give an
 * approved product with neither code nor reason, which counts as unfinished.
 */
const produto = (dados: Partial<ProdutoDaVisita>): ProdutoDaVisita => ({
  ...{ id: 1, nome: 'GEL', codigoBarra: '', quantidade: 1, aprovado: true, justificativa: '', codigoProduto: '' },
  ...dados,
});
const aprovado = produto({ codigoProduto: 'SV-1' });
const reprovado = produto({ aprovado: false, justificativa: 'Já usa outro' });

it.each([
  { caso: 'approved with a code', produtos: [aprovado] },
  { caso: 'approved with a reason', produtos: [produto({ justificativa: 'Amostra' })] },
  { caso: 'rejected with a reason', produtos: [reprovado] },
  { caso: 'approved with neither', produtos: [aprovado, produto({}), produto({ aprovado: false })], falta: 'CÓDIGO' },
  {
    caso: 'rejected with a code only',
    produtos: [produto({ aprovado: false, codigoProduto: 'SV-1' })],
    falta: 'reprov',
  },
])('analysis: $caso', ({ produtos, falta }) => {
  const texto = faltaNaAnalise(produtos)?.texto;
  if (falta) expect(texto).toContain(falta);
  else expect(texto).toBeUndefined();
});

it.each([
  { caso: 'no products', produtos: [], status: 3 },
  { caso: 'one of two approved', produtos: [reprovado, aprovado], status: 3 },
  { caso: 'all rejected', produtos: [reprovado, reprovado], status: 4 },
])('result of the analysis: $caso', ({ produtos, status }) => expect(resultadoDaAnalise(produtos)).toBe(status));
