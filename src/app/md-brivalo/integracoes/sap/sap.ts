import { type Integracao, INTEGRACAO_PADRAO } from '../integracao';

export const SAP: Integracao = {
  ...INTEGRACAO_PADRAO,
  sigla: 'sap',
  rotas: () => import('./pedido-sap'),
  regras: () => import('./regras-sap'),
  janela: () => import('./negociacao-sap'),
  promocoesAvulsas: true,
  kitsSaoPromocoes: true,
  variosItens: false,
  importaComMenorPreco: true,
  excluiNosTotais: false,
  guardaNotaDois: true,
  promocoes: ['cmv'],
  gruposSemNegociacao: 'nenhum',
  atacadoSeparado: false,
  faixasNoCartao: 'todas',
  travaPelaContaCorrente: true,
  precoMinimo: 'produto',
  opcoesDeBusca: ['Prom'],
};
