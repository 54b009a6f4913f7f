import type { ChartConfiguration } from 'chart.js';

export type TipoDeGrafico = 'tipoTorta' | 'tipoBarras' | 'tipoRosca' | 'tipoLinha' | 'tipoBar' | 'tipoHorizontalBar';

export interface DadosDoGrafico {
  labels: readonly string[];
  /** Texts that hold numbers count too. */
  valores: readonly (number | string)[];
  /** What the values are. */
  titulo: string;
  /** One for each value; some kinds have colours of their own. */
  cores: readonly string[];
  legenda?: string;
  /** Of a bar while it is touched. */
  corTocada?: string;
}

/** For values that come without colours of their own. */
export const CORES = ['#0d2b52', '#12a059', '#d9480f', '#4b2a86', '#608bfc', '#e1a902'];
const DAS_BARRAS = ['#21273D', '#303956', '#2A6EDA', '#608BFC', '#E1A902'];
const DA_LINHA = '#303EFF';
/** One for each month of a year. */
const DA_ROSCA = [
  ...['#12A059', '#CA1F3D', '#0F323B', '#608BFC', '#E1A902', '#4B2A86'],
  ...['#D9480F', '#8FD3B6', '#8A94A3', '#C77DD6', '#7A4A1E', '#1FB6C9'],
];

/** What the chart library is given for each kind. */
export function configuraGrafico(tipo: TipoDeGrafico, dados: DadosDoGrafico): ChartConfiguration {
  const labels = [...dados.labels];
  const data = dados.valores.map(Number);
  const cores = [...dados.cores];
  switch (tipo) {
    case 'tipoTorta':
      return { type: 'pie', data: { labels, datasets: [{ data, backgroundColor: cores }] } };
    case 'tipoRosca':
      return {
        type: 'doughnut',
        data: { labels, datasets: [{ label: dados.titulo, data, backgroundColor: DA_ROSCA }] },
      };
    case 'tipoBarras':
      return {
        type: 'bar',
        data: { labels, datasets: [{ label: dados.titulo, data, backgroundColor: DAS_BARRAS, borderWidth: 1 }] },
        options: { scales: { y: { beginAtZero: true } } },
      };
    case 'tipoLinha':
      return {
        type: 'line',
        data: {
          labels,
          datasets: [
            {
              label: dados.titulo,
              data,
              fill: false,
              tension: 0.1,
              borderColor: DA_LINHA,
              backgroundColor: DA_LINHA,
              pointRadius: 1,
              pointHitRadius: 10,
            },
          ],
        },
      };
    case 'tipoBar':
      return {
        type: 'bar',
        data: {
          labels,
          datasets: [
            { label: dados.legenda, data, backgroundColor: cores, hoverBackgroundColor: dados.corTocada || undefined },
          ],
        },
        options: {
          interaction: { mode: 'index' },
          plugins: { legend: { display: true, position: 'bottom' } },
          scales: { y: { min: 0, max: Math.max(0, ...data) } },
        },
      };
    case 'tipoHorizontalBar':
      // A white bar without length stands at 0, so that each number is that of its chip.
      return {
        type: 'bar',
        data: {
          labels: [0, ...data].map((_, i) => String(i)),
          datasets: [{ label: dados.titulo, data: [0, ...data], backgroundColor: ['#ffffff', ...cores] }],
        },
        options: { indexAxis: 'y', plugins: { legend: { display: false } }, scales: { x: { beginAtZero: true } } },
      };
  }
}
