import { CONTA_ENXUTA } from './conta-enxuta.ts';
import type { FlagsDaConta } from '../../src/app/public/conta/flags-da-conta.ts';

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
  /** Access level in the visits module: TECNICO, SUPERVISOR or COMERCIAL; empty without access. */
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

const LOGIN_DA_MARINA = {
  ...VENDEDOR_COMUM,
  loginId: MARINA.usuarioId,
  usuarioNome: 'Marina Duarte',
  // She also serves the clients of a colleague, so the choice of seller shows.
  vendedores: [MARINA, HEITOR],
};

/** The same people work in every account, so that one set of passwords opens them all. */
const COLEGAS: readonly LoginDaConta[] = [
  {
    ...VENDEDOR_COMUM,
    login: 'heitor',
    senha: 'heitor',
    loginId: HEITOR.usuarioId,
    usuarioNome: 'Heitor Bastos',
    // Rosana plans his visits.
    isCadastraAgenda: false,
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
    login: 'comercial',
    senha: 'comercial',
    loginId: 160,
    usuarioNome: 'Otávio Lins',
    usuarioVisitaAcesso: 'COMERCIAL',
    vendedores: [SUPERVISORA, MARINA, HEITOR],
  },
  {
    ...VENDEDOR_COMUM,
    login: 'suporte',
    senha: 'suporte',
    loginId: 199,
    usuarioNome: 'Suporte',
    isDeveloperTeam: true,
    usuarioVisitaAcesso: '',
    vendedores: [MARINA],
  },
];

/** What every account switches on, so that its screens show all they have. */
const FLAGS: Partial<FlagsDaConta> = {
  codTipoPedido: '1:2:3',
  nomeTipoPedido: 'VENDA:PRONTA ENTREGA:FEIRA',
  consideraAlvara: true,
  validaTodosOsAlvarasExistentes: true,
  sinalizaDocumentacaoVencidaListaCliente: true,
  valStatusCliente: true,
  qutDiasBloqueioTituloVencido: 30,
  utilizaClienteEmpresa: true,
  exibeImgProd: true,
  exibePrecoListaProduto: true,
  exibeMenuCampanhas: true,
  exibeRelatoriosMetas: true,
  exibeComissaoMediaRelatoriosDeVendas: true,
  exibeDescontoMedioRelatoriosDeVendas: true,
  exibePrazoMedioRelatoriosDeVendas: true,
  exibeTotalComissaoRelatorio: true,
  sinalizaPesoPedidoRelatorio: true,
  obrigaConexaoDiariaPedido: true,
  permiteSelecaoMultiplaClienteClone: true,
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
  usaRentabilidade: true,
  exibeValorRentabilidade: true,
  versaoCalculoRentabilidade: 2,
  faixasRentabilidade: '0:10:20:30',
  faixasCalculoCMV: '0:5:100',
  coresRentabilidade: 'b4434f:a8651b:5f7a2e:1b7f4b:1f6b7a',
  coresCalculoCMV: '1B7F4B:A8651B:B4434F',
};

const FLAGS_NEXILO: Partial<FlagsDaConta> = {
  usaPedidoMultiempresa: true,
  usaEstoqueDistintoMultiempresa: true,
  linhaDeProdutosParaBonificacao: '2',
  versaoCalculoRentabilidade: 7,
  // With it the seller types the instalments of the term FLEXIVEL.
  usaRegraEspecificaDentroDaPcSistemas: true,
};

const FLAGS_VORLAN: Partial<FlagsDaConta> = {
  usaPedidoMultiempresa: true,
  usaKitVorlan: true,
  utilizaRegraSuperOferta: true,
  versaoCalculoRentabilidade: 7,
  politicasParaRentabilidadeSete: '1:2',
  // Without a margin; the first one shows its bands all the same.
  politicaSemRentabilidade: '3:4',
  codigoCondicaoCalculaRentabilidade: 'GENÉRICOS EM QUANTIDADE',
  casasDecimaisTributacao: 4,
  percentualRentabilidadeSete: 8,
};

const FLAGS_KALDOR: Partial<FlagsDaConta> = {
  linhaDeProdutosParaBonificacao: '2',
  usaProdutoRessarcimento: true,
  usaRepasseKaldor: true,
  utilizaPrecoMinimoKaldor: true,
  utilizaPercentualDescontoAvista: true,
};

/** Integration and, on top of the common ones, the flags that show what is its own. */
const INTEGRACOES: readonly (readonly [string, Partial<FlagsDaConta>])[] = [
  // No rule names this one, so the generic order flow runs.
  ['DEMO', {}],
  [
    'PIRETH',
    {
      usaMarcaRelatorioVendas: true,
      exibeTitulosSomenteDoVendedor: true,
      exibeRelatoriosMetas: false,
      exibeComissaoMediaRelatoriosDeVendas: false,
      exibeTotalComissaoRelatorio: false,
      sinalizaPesoPedidoRelatorio: false,
      legendasMetasCliente: 'Combinado:Comprado:A comprar',
      textoTituloRelatorioComissaoVendedor: 'Minhas comissões',
      qutDiasRelatorioEntrada: 15,
      // With it the seller types the due dates of the term FLEXIVEL.
      usaRegraEspecificaDentroDaPcSistemas: true,
    },
  ],
  ['NEXILO', FLAGS_NEXILO],
  ['HADREL_MULTI_EMPRESAS', FLAGS_NEXILO],
  [
    'RUVENA',
    {
      usaPedidoNEmpresas: true,
      utilizaAssinaturaDigitalPedido: true,
      utilizaPortadorPedido: true,
      calculaStIpiPesoProduto: true,
      retemEstoquePedidosTemporarios: true,
      usaRepasseKaldor: true,
      linhaDeProdutosParaBonificacao: '2',
    },
  ],
  [
    'QUARVO',
    {
      utilizaRegraPadraoQuarvo: true,
      utilizaCalculoVerba: true,
      consideraPrazoPromocaoProduto: true,
      usaKpiIndicadoresPeriodo: true,
    },
  ],
  // With it the seller types the instalments of the condition FLEXIVEL.
  ['WENDRO', { usaRegraEspecificaDentroDaPcSistemas: true }],
  ['VORLAN', { ...FLAGS_VORLAN, usaKitVorlanComPedido: true, linhaDeProdutosParaBonificacao: '2' }],
  ['TEMBRA', { ...FLAGS_VORLAN, usaRepasseKaldor: true, usaValorMinimoPedidoPorTabela: true }],
  ['KALDOR', FLAGS_KALDOR],
  [
    'PC_SISTEMAS',
    {
      linhaDeProdutosParaBonificacao: '2',
      usaParcelamentoPedidoIntuitivo: true,
      valorMinimoParcelaPedido: 100,
      valorBoletoParcelaPedido: 3,
    },
  ],
  [
    'SANKHYA',
    {
      exibeAbaCheckRecomendacao: true,
      linhaDeProdutosParaBonificacao: '2',
      usaRegraPadraoZendara: true,
      usaRegraVolumeSankhya: true,
      usaVerbaSankhya: true,
      utilizaModuloNegociacao: true,
    },
  ],
  [
    'SAP',
    {
      utilizaNovidadesNoLugarDeCampanhas: true,
      utilizaRegraZonaFranca: true,
      usaRegraEspecificaDentroDaPcSistemas: true,
    },
  ],
  [
    'QUEMBO_PROTHEUS',
    {
      usaRotinaPedidosClienteEntrega: true,
      quantidadeUltimaCompraProduto: 5,
      // The server puts its own address in front.
      urlProtheus: 'protheus',
    },
  ],
  ['IVRA', { usaPedidoTotvsRm: true, usaRegraPadraoZendara: true, utilizaCalculoVerba: true }],
];

/** Further accounts: they keep their agenda otherwise, or show what excludes each other in one. */
const OUTRAS: readonly Partial<Conta>[] = [
  { identificadorConta: 'agenda-online', flags: { usaAgendaOnline: true, utilizaRota: true } },
  { identificadorConta: 'agenda', perfilContaModuloChave: 'zelt-agenda' },
  {
    emTipoIntegracao: 'KALDOR_MULTI_EMPRESAS',
    flags: { ...FLAGS_KALDOR, usaPedidoMultiempresa: true, usaRegraEspecificaDentroDaPcSistemas: true },
  },
  {
    identificadorConta: 'pc-sistemas-flexivel',
    emTipoIntegracao: 'PC_SISTEMAS',
    flags: {
      linhaDeProdutosParaBonificacao: '2',
      usaRegraEspecificaDentroDaPcSistemas: true,
      utilizaPercentualDescontoPrazo: true,
      usaPedidoMultiempresa: true,
      utilizaPrazoDistintoMultiempresa: true,
      usaCalculoSbtWinthor: true,
    },
  },
  {
    identificadorConta: 'quembo-protheus-prazos',
    emTipoIntegracao: 'QUEMBO_PROTHEUS',
    flags: {
      quantidadeUltimaCompraProduto: 1,
      urlProtheus: 'protheus',
      // With it the seller types the instalments of the term FLEXIVEL.
      usaRegraEspecificaDentroDaPcSistemas: true,
    },
  },
  {
    identificadorConta: 'sankhya-multi',
    emTipoIntegracao: 'SANKHYA',
    flags: { linhaDeProdutosParaBonificacao: '2', usaPedidoMultiempresa: true, usaVerbaSankhya: true },
  },
  { identificadorConta: CONTA_ENXUTA, emTipoIntegracao: 'PC_SISTEMAS' },
];

export const CONTAS: readonly Conta[] = [
  ...INTEGRACOES.map(([emTipoIntegracao, flags]) => ({ emTipoIntegracao, flags })),
  ...OUTRAS,
].map((conta: Partial<Conta>, i) => {
  const { emTipoIntegracao = 'DEMO', flags, perfilContaModuloChave = 'zelt-vendas' } = conta;
  const { identificadorConta = emTipoIntegracao.toLowerCase().replaceAll('_', '-') } = conta;
  return {
    idConta: i + 1,
    identificadorConta,
    nome: `Solvéria Distribuidora (${identificadorConta})`,
    emTipoIntegracao,
    perfilContaModuloChave,
    flags: { ...FLAGS, ...flags },
    // Marina's login is the account's own name, typed three times.
    logins: [{ ...LOGIN_DA_MARINA, login: identificadorConta, senha: identificadorConta }, ...COLEGAS],
  };
});
