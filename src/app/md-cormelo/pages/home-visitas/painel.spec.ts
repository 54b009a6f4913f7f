/*
 * Checks the shares, order and colours of the pie and the ranking of the products on three small
 * visits.
 */
import { getGraficoPizza, produtosDeixados, type VisitaDoPainel, visitasPorStatus } from './painel';

const produto = (nome: string, quantidade: number) => JSON.stringify([{ nome, quantidade }]);
/**
 * The second visit has null for its products, against the declared type, so listaDoTexto has to
 * turn null into an empty list.
 */
const visitas = [
  { status: 2, produtos: produto('Gel', 2), segmento: 'Hotel' },
  { status: 0, produtos: null as unknown as string, segmento: '' },
  { status: 2, produtos: produto('Creme', 5), segmento: 'Hotel' },
] satisfies VisitaDoPainel[];

it('names each state once, with its share of all visits', () => {
  const { labels, datasets } = getGraficoPizza(visitasPorStatus(visitas)).data;
  // State 0 comes first although its visit is second: one of three visits is 33.33%, two are
  // 66.67%.
  expect(labels).toEqual(['33,33% AGENDADO', '66,67% PENDENTE']);
  expect(datasets[0]).toMatchObject({ data: [33.33, 66.67], backgroundColor: ['#ffc107', '#989aa2'] });
});

it('ranks the products by what was left of them', () => {
  expect(produtosDeixados(visitas)).toMatchObject([{ nome: 'Creme' }, { nome: 'Gel', quantidade: 2 }]);
});
