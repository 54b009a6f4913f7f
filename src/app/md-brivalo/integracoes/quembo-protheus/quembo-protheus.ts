/*
 * Describes this integration as one object of settings and lazily loaded modules. The sale
 * settings override the defaults, the bonus settings override those of the sale, and the export
 * joins the two. Pages, rules and windows sit behind import functions, so their code is fetched
 * only when one is called.
 */
import { saidaDaTela } from '../../../public/aparelho/botao-voltar';
import type { Integracao } from '../../contrato/integracao';
import { INTEGRACAO_PADRAO } from '../padrao';

const VENDA: Integracao = {
  ...INTEGRACAO_PADRAO,
  assistente: { sigla: 'quembo-protheus', rotas: () => import('./pedido-quembo-protheus') },
  regras: () => import('./regras-quembo-protheus'),
  condicoes: () => import('./condicoes-quembo-protheus'),
  janela: () => import('./negociacao-quembo-protheus'),
  documentos: true,
  abaBonificacoes: false,
  segmentos: ['troca', 'bonificacao'],
  indicadores: [],
  parcelasPorDias: true,
  segundaNota: false,
  promocoes: ['padrao'],
  gruposSemNegociacao: 'nenhum',
  faixasNoCartao: 'todas',
  saldoDeVerba: false,
  cadastroDeCliente: '/cadastro-cliente-quembo-protheus',
  cadastrosGuardados: () => import('./cadastro-de-cliente/rascunho-do-cadastro'),
  telas: [
    {
      path: 'cadastro-cliente-quembo-protheus',
      loadComponent: () =>
        import('./cadastro-de-cliente/cadastro-cliente-quembo-protheus.page').then(
          (m) => m.CadastroClienteQuemboProtheusPage,
        ),
      canDeactivate: [saidaDaTela],
    },
  ],
};

/** A bonus item may have a promotion of the client's too. */
const BONIFICACAO: Integracao = {
  ...VENDA,
  // The rules and conditions are still those of the sale, because they come with the spread.
  janela: () => import('./negociacao-bonificacao'),
  promocoes: ['cmv', 'padrao'],
  atacadoSeparado: false,
};

/**
 * The bonus settings are attached here and not in VENDA, since BONIFICACAO is itself made from
 * VENDA and doesn't exist before it.
 */
export const QUEMBO_PROTHEUS: Integracao = { ...VENDA, integracaoDoBonus: BONIFICACAO };
