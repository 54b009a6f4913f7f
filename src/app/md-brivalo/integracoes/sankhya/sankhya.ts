import { type Integracao, INTEGRACAO_PADRAO } from '../integracao';

export const SANKHYA: Integracao = {
  ...INTEGRACAO_PADRAO,
  sigla: 'sankhya',
  rotas: () => import('./pedido-sankhya'),
  regras: () => import('./regras-sankhya'),
  janela: () => import('./negociacao-sankhya'),
  prazosNoCabecalho: false,
  tipoOperacao: 'pacote',
  combos: true,
  botaoBonusPorLinha: true,
  limiteDaNotaPelaFlag: true,
  pedeNumeroDoCliente: true,
  gruposSemNegociacao: 'nenhum',
};
