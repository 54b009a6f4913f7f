import type { SecaoDeFiltro } from '../../../public/lista/secoes.component';

/** The lists of clients that are filtered, by what the window keeps and offers for each. */
export interface ContextoDaBusca {
  /** Of the entry in local storage. */
  chave: string;
  /** The last choices are there again at the next opening. */
  restaura?: boolean;
  /** Values of the sort, by the labels shown. */
  ordens?: Readonly<Record<string, string>>;
  secoes?: readonly SecaoDeFiltro[];
  fornecedores?: boolean;
}

export const CHAVE_DA_ORDEM = 'tipoOrdenacaoDataSelecionada';
/** The chip shows them without their title. */
export const ORDENS_DAS_DATAS = [
  { valor: 'Crescente', texto: 'Pedidos antigos primeiro' },
  { valor: 'Decrescente', texto: 'Últimos pedidos primeiro' },
];
const DATAS = { chave: CHAVE_DA_ORDEM, titulo: 'Ordem das datas', opcoes: ORDENS_DAS_DATAS };
const VALORES = {
  chave: CHAVE_DA_ORDEM,
  titulo: 'Ordem dos valores',
  opcoes: [
    { valor: 'Crescente', texto: 'Menor valor primeiro' },
    { valor: 'Decrescente', texto: 'Maior valor primeiro' },
  ],
};

const ATRASOS = {
  chave: 'filtroFinanceiroSelecionado',
  titulo: 'Situação',
  opcoes: ['A vencer', 'Vencidos de 1 a 30 dias', 'Vencidos de 30 a 60 dias', 'Vencidos há mais de 60 dias'].map(
    (texto, id) => ({ valor: String(id), texto }),
  ),
};

export const CONTEXTOS = {
  clientesFiltro: {
    chave: 'filtroCliente',
    restaura: true,
    ordens: {
      Código: 'cli.id',
      CNPJ: 'cli.cpfCnpj',
      Cidade: 'endereco.cidade',
      Estado: 'endereco.uf',
      Bairro: 'endereco.bairro',
      'Cliente Foco': 'clienteFoco',
    },
  },
  clienteRelatorioFatura: {
    chave: 'filtroRelatorioClienteFatura',
    restaura: true,
    ordens: { 'A Vencer': 'aVencer', Vencidos: 'vencidos' },
    secoes: [VALORES, ATRASOS],
  },
  clienteRelatorioInadimplente: {
    chave: 'filtroRelatorioClienteInadimplente',
    restaura: true,
    ordens: { 'Maior Valor': 'maior', 'Menor Valor': 'menor' },
  },
  /** For integrations: the app itself does not use it. */
  clienteRelatorioEntrada: { chave: 'filtroRelatorioClienteEntrada', secoes: [DATAS] },
  clienteRelatorioPositivacao: {
    chave: 'filtroRelatorioClientePositivacao',
    secoes: [DATAS],
    fornecedores: true,
  },
  clienteRelatorioNaoPositivacao: { chave: 'filtroRelatorioClientePositivacao', secoes: [DATAS] },
} satisfies Record<string, ContextoDaBusca>;
