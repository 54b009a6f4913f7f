/*
 * Checks the text that tells what became of a product inserted among several, and the tally over
 * the whole group. Each case of the first table lays its reason over the same product and looks
 * for a fragment of the markup, so the wording around that fragment is not pinned down.
 */
import { html } from '../../public/lib/zumel/html';
import { contaInsercoes, explicaMotivo, MotivoErro } from './insercao';

/**
 * The angle brackets show that the name is escaped: `<10>` has to come out as `&lt;10&gt;`, while
 * the tags of the message stay tags.
 */
const PRODUTO = { id: 7, nome: 'Gaze <10>', embalagemCompra: 12, quantidadeComprada: 24 };

it.each([
  {
    motivoErro: MotivoErro.EMBALAGEM,
    texto: 'só pode ser vendido em múltiplos de <b>12</b>. <br><br> A quantidade foi ajustada para 24 unidades!',
  },
  { motivoErro: MotivoErro.QUANTIDADE, texto: 'Entrou a quantidade que há em estoque.' },
  { motivoErro: MotivoErro.SEM_PROMOCAO, texto: 'foi inserido <b>sem a promoção</b>' },
  { motivoErro: MotivoErro.POR_MENOS, texto: 'por menos que na promoção</b>: 24 unidades' },
  { motivoErro: MotivoErro.SEM_TABELA, texto: 'não foi inserido:<br><br> <b> <text>Sem tabela de preço! </text></b>' },
  { motivoErro: MotivoErro.SEM_TABELA, noPedido: 6, texto: 'não foi alterado. No pedido, como antes: <b>6</b>.' },
  { motivoErro: html`Falta <b>estoque</b>`, texto: '<text>Falta <b>estoque</b> </text>' },
])('explains "$motivoErro"', ({ texto, ...resultado }) => {
  const explicado = String(explicaMotivo({ ...PRODUTO, ...resultado }));
  expect(explicado).toContain('O produto <br><br> <b>7-Gaze &lt;10&gt;</b> <br><br> ');
  expect(explicado).toContain(texto);
});

it('has nothing to explain of a product inserted as typed', () => {
  expect(explicaMotivo({ ...PRODUTO, motivoErro: MotivoErro.APROVADO })).toBeUndefined();
});

it('counts what went in, with notice, and what did not', () => {
  const { APROVADO, EMBALAGEM, QUANTIDADE, SEM_PROMOCAO, SEM_TABELA } = MotivoErro;
  // Inserted are APROVADO, EMBALAGEM and SEM_PROMOCAO, the last two with notice. QUANTIDADE is in
  // no count, which leaves 6 - 3 - 1 = 2 not inserted: SEM_TABELA and the free text.
  const motivos = [APROVADO, EMBALAGEM, SEM_TABELA, QUANTIDADE, SEM_PROMOCAO, html`Preço baixo`];
  expect(contaInsercoes(motivos)).toEqual({
    totalItensInseridos: 3,
    totalItensInseridosComNotificacao: 2,
    totalItensNaoInseridos: 2,
  });
});
