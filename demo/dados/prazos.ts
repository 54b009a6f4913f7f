import { type Empresa, EMPRESAS, FILIAL } from './empresas.ts';
import type { Gerador } from './gerador.ts';
import { ATACADO, GENERICOS, tabelasDe } from './precos.ts';
import { centavos } from './sorteio.ts';

export interface Prazo {
  codigo: number;
  descricao: string;
  /** Days of the instalments. */
  dias: readonly number[];
  /** Percent taken off the table price; negative for long terms. */
  acrescimo: number;
  valorMinimo: number;
  /** 9 lets the seller type the instalments. */
  idTipo?: number;
  /** B: bonus term. */
  tipo?: string;
  /** Weighted discount that items begin with, in percent. */
  ponderado?: number;
}

export const PRAZOS: readonly Prazo[] = [
  { codigo: 1, descricao: 'À VISTA', dias: [0], acrescimo: 2, valorMinimo: 0 },
  { codigo: 2, descricao: '7 DIAS', dias: [7], acrescimo: 1, valorMinimo: 0 },
  { codigo: 3, descricao: '28 DIAS', dias: [28], acrescimo: 0, valorMinimo: 300 },
  { codigo: 4, descricao: '28/35/42 DIAS', dias: [28, 35, 42], acrescimo: 0, valorMinimo: 900 },
  { codigo: 5, descricao: '28/42/56 DIAS', dias: [28, 42, 56], acrescimo: -1, valorMinimo: 1500 },
  { codigo: 6, descricao: '30/60/90 DIAS', dias: [30, 60, 90], acrescimo: -2.5, valorMinimo: 3000 },
  { codigo: 7, descricao: 'FLEXIVEL', dias: [60], acrescimo: 0, valorMinimo: 500, idTipo: 9 },
];

/** Where the branch differs. */
const NA_FILIAL: Record<number, Partial<Prazo>> = {
  1: { acrescimo: 3 },
  3: { acrescimo: -0.5, valorMinimo: 400 },
  4: { valorMinimo: 1100 },
  5: { acrescimo: -2 },
  6: { descricao: '30/60 DIAS', dias: [30, 60], acrescimo: -1.5, valorMinimo: 2000 },
  10: { ponderado: 2 },
};

/** Where a price table differs: how much more it charges for any term, in percent, and the terms of its own. */
const NA_TABELA: Record<number, { juros: number; prazos?: Record<number, Partial<Prazo>> }> = {
  [ATACADO]: { juros: 0.5, prazos: { 5: { descricao: '28/42 DIAS', dias: [28, 42], valorMinimo: 1800 } } },
  [GENERICOS]: { juros: 0.8 },
};

export function prazosNa(empresa: Empresa, tabelaPrecoId: number, prazos = PRAZOS): readonly Prazo[] {
  const daTabela = NA_TABELA[tabelaPrecoId] ?? { juros: 0 };
  return prazos.map((prazo) => {
    const daEmpresa = { ...prazo, ...(empresa === FILIAL && NA_FILIAL[prazo.codigo]) };
    const acrescimo = centavos(daEmpresa.acrescimo - daTabela.juros);
    return { ...daEmpresa, ...daTabela.prazos?.[prazo.codigo], acrescimo };
  });
}

/** Kept for a few clients. */
export const PRAZO_RESERVADO = 8;
export const PRAZO_DA_BONIFICACAO = 9;
/** No price table offers these, only the header of an order. */
const FORA_DAS_TABELAS: readonly Prazo[] = [
  { codigo: PRAZO_RESERVADO, descricao: 'ESPECIAL 40/60/80 DIAS', dias: [40, 60, 80], acrescimo: -2, valorMinimo: 0 },
  { codigo: PRAZO_DA_BONIFICACAO, descricao: 'BONIFICAÇÃO', dias: [0], acrescimo: 0, valorMinimo: 0, tipo: 'B' },
];

export function geraPrazos(gerador: Gerador): void {
  for (const { id } of tabelasDe(gerador)) inserePrazos(gerador, PRAZOS, id);
  inserePrazos(gerador, FORA_DAS_TABELAS, 0);
}

export function inserePrazos(gerador: Gerador, prazos: readonly Prazo[], tabelaPrecoId: number): void {
  gerador.insere(
    'prazo',
    EMPRESAS.flatMap((empresa) =>
      prazosNa(empresa, tabelaPrecoId, prazos).map((prazo) => ({
        codigoPrazo: prazo.codigo,
        descricao: prazo.descricao,
        empresaId: empresa.id,
        tabelaPrecoId,
        quantidadeDias: prazo.dias.at(-1),
        quantidadeParcela: prazo.dias.length,
        tipoPrazo: prazo.tipo ?? 'V',
        idTipoPrazo: prazo.idTipo ?? 1,
        tipoOperacao: 20 + valorDoPacote(gerador, empresa, tabelaPrecoId),
        tipo: prazo.ponderado ? 'MG' : '',
        descontoPonderado: prazo.ponderado,
        acrescimoPrazo: prazo.acrescimo,
        valorMinimoPrazo: prazo.valorMinimo,
        valorMinimoParcela: 80 + 20 * empresa.id + 50 * (NA_TABELA[tabelaPrecoId]?.juros ?? 0),
        prazoMedio: prazoMedio(prazo),
        intervaloParcela: prazo.dias[0],
        dataInicioVigencia: gerador.dia(-365),
      })),
    ),
  );
}

/** Each company's price table names the operation type of its orders. */
function valorDoPacote(gerador: Gerador, empresa: Empresa, tabelaPrecoId: number): number {
  return tabelasDe(gerador, empresa).find(({ id }) => id === tabelaPrecoId)?.valorPacote ?? 1;
}

export function prazoMedio({ dias }: Prazo): number {
  return Math.round(dias.reduce((soma, dia) => soma + dia, 0) / dias.length);
}
