import type { Routes } from '@angular/router';
import { BONTEL_WEB } from './bontel-web/bontel-web';
import { GENERICO } from './generico/generico';
import { HADREL_MULTI_EMPRESAS } from './hadrel-multi-empresas/hadrel-multi-empresas';
import type { Integracao } from '../contrato/integracao';
import { IVRA } from './ivra/ivra';
import { KALDOR, KALDOR_MULTI_EMPRESAS } from './kaldor/kaldor';
import { NEXILO } from './nexilo/nexilo';
import { PC_SISTEMAS } from './pc-sistemas/pc-sistemas';
import { PIRETH } from './pireth/pireth';
import { QUARVO } from './quarvo/quarvo';
import { QUEMBO_PROTHEUS } from './quembo-protheus/quembo-protheus';
import { RUVENA } from './ruvena/ruvena';
import { SANKHYA } from './sankhya/sankhya';
import { SAP } from './sap/sap';
import { TEMBRA } from './tembra/tembra';
import { VORLAN } from './vorlan/vorlan';
import { WENDRO } from './wendro/wendro';

/** The ERPs, by the `emTipoIntegracao` of their accounts. */
const INTEGRACOES = {
  BONTEL_WEB,
  HADREL_MULTI_EMPRESAS,
  IVRA,
  KALDOR,
  KALDOR_MULTI_EMPRESAS,
  NEXILO,
  PC_SISTEMAS,
  PIRETH,
  QUARVO,
  QUEMBO_PROTHEUS,
  RUVENA,
  SANKHYA,
  SAP,
  TEMBRA,
  VORLAN,
  WENDRO,
};

export type TipoIntegracao = keyof typeof INTEGRACOES;

/** What single accounts want differently, by their `identificadorConta`. */
const CONTAS: Record<string, Partial<Integracao>> = {
  olbra: { conferenciaDaParcelaDoPrazo: true },
  qzt: { alturaDoProduto: 81, avisoDasNotas: false },
  rosquen: { consultaRamoDoCliente: false },
  tarvix: { exportaDespesas: true },
};

/** The order wizards; ERPs may share one. */
export const ASSISTENTES: ReadonlySet<Integracao['assistente']> = new Set(
  [GENERICO, ...Object.values(INTEGRACOES)].map(({ assistente }) => assistente),
);

/** The other screens that only one of them has. */
export const TELAS_DAS_INTEGRACOES: Routes = Object.values(INTEGRACOES).flatMap(({ telas }) => telas);

const feitas = new Map<string, Integracao>();

/** The same record each time, so that what was made for it can be found again. */
export function integracaoDe(emTipoIntegracao: string, identificadorConta: string): Integracao {
  const integracao = ehConhecida(emTipoIntegracao) ? INTEGRACOES[emTipoIntegracao] : GENERICO;
  if (!Object.hasOwn(CONTAS, identificadorConta)) return integracao;
  const chave = `${emTipoIntegracao} ${identificadorConta}`;
  const daConta = feitas.get(chave) ?? { ...integracao, ...CONTAS[identificadorConta] };
  feitas.set(chave, daConta);
  return daConta;
}

function ehConhecida(emTipoIntegracao: string): emTipoIntegracao is TipoIntegracao {
  return Object.hasOwn(INTEGRACOES, emTipoIntegracao);
}
