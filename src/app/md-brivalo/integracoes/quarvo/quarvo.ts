import { type Integracao, INTEGRACAO_PADRAO } from '../integracao';

const SEM_JANELA: Integracao = {
  ...INTEGRACAO_PADRAO,
  assistente: { sigla: 'quarvo', rotas: () => import('./pedido-quarvo') },
  regras: () => import('./regras-quarvo'),
  condicoes: () => import('./condicoes-quarvo'),
  mantemUnidade: true,
  combos: true,
  selecaoSemKits: true,
  saldoDeVerba: ['utilizaCalculoVerba', 'utilizaRegraPadraoQuarvo'],
};

export const QUARVO: Integracao = {
  ...SEM_JANELA,
  janela: () => import('./negociacao-quarvo'),
  janelaDoBonus: SEM_JANELA,
};
