import type { Coluna } from '../../public/arquivos/documento';

/** A row of a screen, whatever the screen is. */
export type Linha = Record<string, unknown>;

const CLIENTE: readonly Coluna<Linha>[] = [
  { titulo: 'Cód.', campo: 'id', formato: 'codigo' },
  { titulo: 'Razão social', campo: 'razaoSocial' },
  { titulo: 'Fantasia', campo: 'fantasia' },
  { titulo: 'CPF/CNPJ', campo: 'cpfCnpj', formato: 'codigo' },
];
const PRODUTO: readonly Coluna<Linha>[] = [
  { titulo: 'Cód.', campo: 'id', formato: 'codigo' },
  { titulo: 'Produto', campo: 'nome' },
  { titulo: 'Fornecedor', campo: 'nomeFabricante' },
  { titulo: 'Estoque', campo: 'estoque', formato: 'numero' },
  { titulo: 'Unidade', campo: 'unidade', formato: 'codigo' },
];
const ULTIMA_FATURA: Coluna<Linha> = { titulo: 'Último pedido', campo: 'dataUltimaFatura', formato: 'data' };

/** By the name of the report. */
export const COLUNAS_DO_RELATORIO = {
  Títulos: [
    { titulo: 'Número', campo: 'numeroTitulo', formato: 'codigo' },
    { titulo: 'Parcela', campo: 'parcela', formato: 'codigo' },
    { titulo: 'Tipo', campo: 'tipoTitulo' },
    { titulo: 'Vencimento', campo: 'dataVencimento', formato: 'data' },
    { titulo: 'Valor', campo: 'valorTitulo', formato: 'reais' },
    { titulo: 'Saldo', campo: 'saldo', formato: 'reais' },
  ],
  'Relatorio Produtos': [...PRODUTO, { titulo: 'Preço', campo: 'preco', formato: 'reais', opcional: true }],
  Entradas: PRODUTO,
  Faturas: [
    ...CLIENTE,
    { titulo: 'Vencidos', campo: 'quantidade1', formato: 'numero' },
    { titulo: 'Valor vencido', campo: 'saldo1', formato: 'reais' },
    { titulo: 'A vencer', campo: 'quantidade', formato: 'numero' },
    { titulo: 'Valor a vencer', campo: 'saldo', formato: 'reais' },
  ],
  Inadimplentes: [
    ...CLIENTE,
    { titulo: 'Multa', campo: 'valorMulta', formato: 'porcento' },
    { titulo: 'Dívida', campo: 'saldoDevedorTotal', formato: 'reais' },
  ],
  Positivados: [...CLIENTE, ULTIMA_FATURA, { titulo: 'Valor', campo: 'valorCliente', formato: 'reais' }],
  'Não Positivados': [...CLIENTE, ULTIMA_FATURA],
  'Produtos Positivados': PRODUTO,
  'Produtos Não Positivados': PRODUTO,
} satisfies Record<string, readonly Coluna<Linha>[]>;

export type NomeDoRelatorio = keyof typeof COLUNAS_DO_RELATORIO;
