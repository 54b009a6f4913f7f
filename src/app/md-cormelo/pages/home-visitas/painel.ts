/*
 * Turns rows of visits into the figures and the Chart.js settings of the dashboard. It works in
 * two steps: one group of functions counts states, products and segments, and the other shapes
 * those results into a pie, bars and a ring. Nothing is kept between calls and the rows are not
 * changed, so the functions can be run again whenever the rows change.
 */
import type { ChartConfiguration } from 'chart.js';
import { arredonda } from '../../../public/util/arredonda';
import { EnumStatusVisita, getStatusLabel } from '../../enum/status-visita.enum';
import { listaDoTexto, type ProdutoDaVisita, type VisitasModel } from '../../model/visitas.model';

export type VisitaDoPainel = Pick<VisitasModel, 'status' | 'produtos' | 'segmento'>;

interface ItemDoPainel {
  status: number;
  nome: string;
  /** Share of all visits, 0 to 1. */
  percentual: number;
}

export interface Colocado {
  nome: string;
  quantidade: number;
  color: string;
}

/**
 * The position is the status number, so the order must follow the values of EnumStatusVisita:
 * status 0 takes the first colour and status 2 the third. A number past the end gets the fallback
 * colour in getGraficoPizza.
 */
const CORES_DO_STATUS = ['#ffc107', '#f05023', '#989aa2', '#2e7d32', '#f44336', '#222428', '#7d2064', '#4f332f'];
/**
 * Handed out by rank and not by name, so a product can change colour when its place changes. After
 * the ninth the colours start again.
 */
const CORES = ['#0d2b52', '#02c482', '#c63f0c', '#4b2a86', '#5c86c4', '#d9a400', '#7a8699', '#8f3d5e', '#2f7f86'];
const MAIS_DEIXADOS = 5;

/** The states that occur, in their order. */
export function visitasPorStatus(visitas: readonly VisitaDoPainel[]): ItemDoPainel[] {
  // Going through the enum and not the visits gives each state once and in a fixed order. A state
  // without visits is dropped, so with no visits at all the result is empty and nothing is divided
  // by zero.
  return Object.values(EnumStatusVisita).flatMap((status) => {
    const quantas = visitas.filter((visita) => visita.status === status).length;
    return quantas ? [{ status, nome: getStatusLabel(status), percentual: quantas / visitas.length }] : [];
  });
}

export function produtosDeixados(visitas: readonly VisitaDoPainel[]): Colocado[] {
  const produtos = visitas.flatMap(({ produtos }) => listaDoTexto<ProdutoDaVisita>(produtos));
  // The cut comes after summing and sorting. A product left twice, 2 and then 3, competes with 5
  // for a place among the first five.
  return colocados(produtos.map(({ nome, quantidade }) => [nome, quantidade])).slice(0, MAIS_DEIXADOS);
}

export function segmentosUsados(visitas: readonly VisitaDoPainel[]): Colocado[] {
  // Each visit counts as 1 for its segment, and one without a segment is left out.
  return colocados(visitas.flatMap(({ segmento }) => (segmento ? [[segmento, 1]] : [])));
}

export function getGraficoPizza(itens: readonly ItemDoPainel[]): ChartConfiguration {
  // Each share is rounded by itself, so the sum can miss 100: three states with a third each give
  // 33.33 three times, 99.99 in all.
  const percentos = itens.map(({ percentual }) => arredonda((percentual || 0) * 100, 2));
  return {
    type: 'pie',
    data: {
      labels: itens.map(({ nome }, i) => `${percentos[i].toLocaleString('pt-BR')}% ${nome}`),
      datasets: [{ data: percentos, backgroundColor: itens.map(({ status }) => CORES_DO_STATUS[status] ?? '#f4f5f8') }],
    },
    options: {
      plugins: {
        legend: {
          // Beside the pie a long name would not fit on a small phone.
          position: 'bottom',
          labels: { boxWidth: 15, padding: 10, font: { size: 13, weight: 'bold' }, usePointStyle: true },
        },
      },
    },
  };
}

/**
 * The bars are labelled only with their place, 1º, 2º and so on, so the names must be shown
 * outside the chart. The precision of 0 keeps the ticks of the axis whole.
 */
export function graficoDeBarras(lista: readonly Colocado[]): ChartConfiguration {
  return {
    type: 'bar',
    data: {
      labels: lista.map((_, i) => `${i + 1}º`),
      datasets: [{ data: lista.map((l) => l.quantidade), backgroundColor: lista.map((l) => l.color) }],
    },
    options: { plugins: { legend: { display: false } }, scales: { y: { ticks: { precision: 0 } } } },
  };
}

/**
 * Takes the plain counts, from which Chart.js works out the size of each slice; the names appear
 * in the legend.
 */
export function graficoDeRosca(lista: readonly Colocado[]): ChartConfiguration {
  return {
    type: 'doughnut',
    data: {
      labels: lista.map(({ nome }) => nome),
      datasets: [{ data: lista.map((l) => l.quantidade), backgroundColor: lista.map((l) => l.color) }],
    },
    options: { plugins: { legend: { position: 'bottom', labels: { boxWidth: 15, usePointStyle: true } } } },
  };
}

/** Summed by name, the largest first. */
function colocados(parcelas: readonly (readonly [nome: string, quantidade: number])[]): Colocado[] {
  const somas = new Map<string, number>();
  // The quantities must be real numbers, as text would be joined and not added: 0 and "2" would
  // give "02".
  for (const [nome, quantidade] of parcelas) somas.set(nome, (somas.get(nome) ?? 0) + quantidade);
  // Equal sums keep the order in which their names first appeared, because the map remembers it
  // and the sort is stable.
  return [...somas]
    .sort(([, a], [, b]) => b - a)
    .map(([nome, quantidade], i) => ({ nome, quantidade, color: CORES[i % CORES.length] }));
}
