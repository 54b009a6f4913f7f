/*
 * Checks the chart settings built for each chart type, and the colours the chart component falls
 * back on. Most tests call configuraGrafico directly with the same small data set; the last goes
 * through the component.
 */
import { TestBed } from '@angular/core/testing';
import { configuraGrafico, type TipoDeGrafico } from './configura-grafico';
import { GraficoComponentsComponent } from './grafico-components.component';

/**
 * One value is text on purpose: the expected data holds the number 10.
 */
const DADOS = {
  titulo: 'Comissão por mês',
  labels: ['A', 'B', 'C'],
  valores: ['10', 40, 25],
  cores: ['#111111', '#222222', '#333333'],
};

// The horizontal type expects an extra first entry of 0, coloured '#ffffff', and positions '0' to
// '3' in place of the labels.
it.each<{ tipo: TipoDeGrafico; type: string; labels?: string[]; data?: number[]; cor: string }>([
  { tipo: 'tipoTorta', type: 'pie', cor: '#111111' },
  { tipo: 'tipoBar', type: 'bar', cor: '#111111' },
  { tipo: 'tipoBarras', type: 'bar', cor: '#21273D' },
  { tipo: 'tipoHorizontalBar', type: 'bar', labels: ['0', '1', '2', '3'], data: [0, 10, 40, 25], cor: '#ffffff' },
])('$tipo', ({ tipo, type, labels = DADOS.labels, data = [10, 40, 25], cor }) => {
  const grafico = configuraGrafico(tipo, DADOS);
  expect(grafico).toMatchObject({ type, data: { labels, datasets: [{ data }] } });
  expect(grafico.data.datasets[0].backgroundColor).toHaveProperty('0', cor);
});

// With only negative values the scale ends at 0, not at the largest value, -1.
it.each([
  { valores: [10, 40, 25], max: 40 },
  { valores: [-5, -1], max: 0 },
])('ends the fixed scale at $max', ({ valores, max }) => {
  expect(configuraGrafico('tipoBar', { ...DADOS, valores }).options?.scales?.['y']).toMatchObject({ min: 0, max });
});

it.each(['tipoTorta', 'tipoRosca'])('tells the slices of %s apart, also when nobody has chosen colours', (tipo) => {
  const { componentInstance, componentRef } = TestBed.createComponent(GraficoComponentsComponent);
  componentRef.setInput('tipoGrafico', tipo);
  componentRef.setInput('nomeGrafico', 'Vendas');
  componentRef.setInput('dataGrafico', [1, 2, 3, 4]);
  componentRef.setInput('labelGrafico', ['09', '10', '11', '12']);
  const [{ backgroundColor }] = componentInstance['grafico']().data.datasets;
  // A set drops duplicates, so a size of 4 means that four slices have four different colours.
  expect(new Set((backgroundColor as string[]).slice(0, 4)).size).toBe(4);
});
