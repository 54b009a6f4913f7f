import { configuraGrafico, type TipoDeGrafico } from './configura-grafico';

const DADOS = { labels: ['A', 'B', 'C'], valores: ['10', 40, 25], cores: ['#111111', '#222222', '#333333'] };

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

it.each([
  { valores: [10, 40, 25], max: 40 },
  { valores: [-5, -1], max: 0 },
])('ends the fixed scale at $max', ({ valores, max }) => {
  expect(configuraGrafico('tipoBar', { ...DADOS, valores }).options?.scales?.['y']).toMatchObject({ min: 0, max });
});
