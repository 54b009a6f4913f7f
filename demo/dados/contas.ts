import type { FlagsDaConta } from '../../src/app/public/util/flags-da-conta.ts';

/** A seller code that a login may work as. */
export interface VendedorDaConta {
  vendedorId: number;
  vendedorNome: string;
  usuarioId: number;
}

export interface LoginDaConta {
  login: string;
  senha: string;
  /** The id of the login's user, by which sellers are known to each other too. */
  loginId: number;
  usuarioNome: string;
  isUsuarioSupervisor: boolean;
  isUsuarioTelevendas: boolean;
  isCadastraAgenda: boolean;
  isDesabilitaGps: boolean;
  isDeveloperTeam: boolean;
  /** Access level in the visits module: TECNICO, SUPERVISOR or COMERCIAL. */
  usuarioVisitaAcesso: string;
  vendedores: readonly VendedorDaConta[];
}

export interface Conta {
  idConta: number;
  /** What is typed as account at login. */
  identificadorConta: string;
  nome: string;
  emTipoIntegracao: string;
  perfilContaModuloChave: string;
  /** Only the flags in which the account differs from the defaults. */
  flags: Partial<FlagsDaConta>;
  logins: readonly LoginDaConta[];
}

export const SUPERVISORA = { vendedorId: 50, vendedorNome: 'ROSANA PRADO', usuarioId: 150 };
export const MARINA = { vendedorId: 57, vendedorNome: 'MARINA DUARTE', usuarioId: 157 };
export const HEITOR = { vendedorId: 58, vendedorNome: 'HEITOR BASTOS', usuarioId: 158 };

const VENDEDOR_COMUM = {
  isUsuarioSupervisor: false,
  isUsuarioTelevendas: false,
  isCadastraAgenda: true,
  isDesabilitaGps: false,
  isDeveloperTeam: false,
  usuarioVisitaAcesso: 'TECNICO',
};

/** The same people work in every account, so that one set of passwords opens them all. */
const LOGINS: readonly LoginDaConta[] = [
  {
    ...VENDEDOR_COMUM,
    login: 'demo',
    senha: 'demo',
    loginId: MARINA.usuarioId,
    usuarioNome: 'Marina Duarte',
    // She also serves the clients of a colleague, so the choice of seller shows.
    vendedores: [MARINA, HEITOR],
  },
  {
    ...VENDEDOR_COMUM,
    login: 'heitor',
    senha: 'heitor',
    loginId: HEITOR.usuarioId,
    usuarioNome: 'Heitor Bastos',
    vendedores: [HEITOR],
  },
  {
    ...VENDEDOR_COMUM,
    login: 'supervisor',
    senha: 'supervisor',
    loginId: SUPERVISORA.usuarioId,
    usuarioNome: 'Rosana Prado',
    isUsuarioSupervisor: true,
    usuarioVisitaAcesso: 'SUPERVISOR',
    vendedores: [SUPERVISORA, MARINA, HEITOR],
  },
  {
    ...VENDEDOR_COMUM,
    login: 'suporte',
    senha: 'suporte',
    loginId: 199,
    usuarioNome: 'Suporte',
    isDeveloperTeam: true,
    vendedores: [MARINA],
  },
];

export const CONTAS: readonly Conta[] = [
  {
    idConta: 1,
    identificadorConta: 'demo',
    nome: 'Solvéria Distribuidora',
    // No rule names this integration, so the generic order flow runs.
    emTipoIntegracao: 'DEMONSTRACAO',
    perfilContaModuloChave: 'zelt-vendas',
    flags: {
      casasDecimaisTributacao: 2,
      codTipoPedido: '1:2:3',
      nomeTipoPedido: 'VENDA:PRONTA ENTREGA:FEIRA',
      consideraAlvara: true,
      validaTodosOsAlvarasExistentes: true,
      sinalizaDocumentacaoVencidaListaCliente: true,
      valStatusCliente: true,
      qutDiasBloqueioTituloVencido: 30,
      utilizaClienteEmpresa: true,
      exibeImgProd: true,
      exibeMenuCampanhas: true,
      exibeRelatoriosMetas: true,
      exibeComissaoMediaRelatoriosDeVendas: true,
      exibeDescontoMedioRelatoriosDeVendas: true,
      exibePrazoMedioRelatoriosDeVendas: true,
      exibeTotalComissaoRelatorio: true,
      sinalizaPesoPedidoRelatorio: true,
      obrigaConexaoDiariaPedido: true,
      distanciaVendedorClienteAgenda: 500,
      qtdCaracteresObservacaoAgenda: 100,
      qtdCaracteresObservacaoTotais: 100,
      prazoMaximo: 84,
      intervaloParcelas: 7,
      somaEstoqueLoteTotal: true,
      usaBonificacao: true,
      usaFaixa: true,
      usaImportacaoExcelCsvPedido: true,
      usaModuloCotacao: true,
      usaModuloSupervisor: true,
      usaOl: true,
    },
    logins: LOGINS,
  },
];
