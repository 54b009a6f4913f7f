/*
 * Declares, for each named report, which fields of a row are printed, in what order and in what
 * format. Column groups shared by several reports are constants that the table spreads, indexes or
 * slices, so their order matters as much as their content. The literal types of the table then
 * feed `RelatorioDe`, which works out at compile time which report names suit a given row type. A
 * changed `campo` therefore also changes which screens may ask for a report.
 */
import type { Coluna } from '../../public/arquivos/documento';

/** A row of a screen, whatever the screen is. */
export type Linha = Record<string, unknown>;

/**
 * Spread whole into four reports, while "Títulos Vencidos" picks positions 1 and 2, the two names,
 * because its rows are bills and hold the client's code in `clienteId`. A column inserted before
 * them would shift that pick.
 */
const CLIENTE = [
  { titulo: 'Cód.', campo: 'id', formato: 'codigo' },
  { titulo: 'Razão social', campo: 'razaoSocial' },
  { titulo: 'Fantasia', campo: 'fantasia' },
  { titulo: 'CPF/CNPJ', campo: 'cpfCnpj', formato: 'codigo' },
] as const satisfies readonly Coluna<Linha>[];
/**
 * Four product reports build on this, so a field added here is demanded of the rows of all four.
 */
const PRODUTO = [
  { titulo: 'Cód.', campo: 'id', formato: 'codigo' },
  { titulo: 'Produto', campo: 'nome' },
  { titulo: 'Fornecedor', campo: 'nomeFabricante' },
  { titulo: 'Estoque', campo: 'estoque', formato: 'numero' },
  { titulo: 'Unidade', campo: 'unidade', formato: 'codigo' },
] as const satisfies readonly Coluna<Linha>[];
/**
 * Has no check of its own; the `satisfies` on the table covers it where it is used.
 */
const ULTIMA_FATURA = { titulo: 'Último pedido', campo: 'dataUltimaFatura', formato: 'data' } as const;

/**
 * Positions count: "Vendas por Pedido" takes the columns from index 3 on, that is weight,
 * commission and value, and "Vendas por Política" puts the supplier between index 0 and the rest.
 */
const VENDA = [
  { titulo: 'Nome', campo: 'rotulo' },
  { titulo: 'Pedidos', campo: 'pedidos', formato: 'numero' },
  { titulo: 'Qtd.', campo: 'quantidade', formato: 'numero', opcional: true },
  { titulo: 'Peso (kg)', campo: 'pesoBruto', formato: 'numero', opcional: true },
  { titulo: 'Comissão', campo: 'comissao', formato: 'reais', opcional: true },
  { titulo: 'Valor', campo: 'valor', formato: 'reais' },
] as const satisfies readonly Coluna<Linha>[];
/**
 * For groupings whose `chave` is worth printing as a code; city, supplier, brand and group use the
 * plain columns.
 */
const VENDA_COM_CODIGO = [{ titulo: 'Cód.', campo: 'chave', formato: 'codigo' }, ...VENDA] as const;
/**
 * Here `chave` is the order's number and `rotulo` the client. `slice` returns an array typed with
 * every column of `VENDA`, so `RelatorioDe` also asks these rows for `pedidos` and `quantidade`,
 * although neither is printed.
 */
const PEDIDO = [
  { titulo: 'Pedido', campo: 'chave', formato: 'codigo' },
  { titulo: 'Data', campo: 'dataPedido', formato: 'data' },
  { titulo: 'Cliente', campo: 'rotulo' },
  { titulo: 'Vendedor', campo: 'nomeVendedor' },
  ...VENDA.slice(3),
] as const;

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
  'Títulos Vencidos': [
    { titulo: 'Cód.', campo: 'clienteId', formato: 'codigo' },
    CLIENTE[1],
    CLIENTE[2],
    { titulo: 'Título', campo: 'numeroTitulo', formato: 'codigo' },
    { titulo: 'Parcela', campo: 'parcela', formato: 'codigo' },
    { titulo: 'Vencimento', campo: 'dataVencimento', formato: 'data' },
    { titulo: 'Valor', campo: 'valorTitulo', formato: 'reais' },
  ],
  'Títulos Vencidos por Vendedor': [
    { titulo: 'Cód.', campo: 'vendedorId', formato: 'codigo' },
    { titulo: 'Vendedor', campo: 'nomeVendedor' },
    { titulo: 'Clientes', campo: 'clientes', formato: 'numero' },
    { titulo: 'Títulos', campo: 'titulos', formato: 'numero' },
    { titulo: 'Valor', campo: 'valorTitulo', formato: 'reais' },
  ],
  'Relatorio Produtos': [...PRODUTO, { titulo: 'Preço', campo: 'preco', formato: 'reais', opcional: true }],
  Entradas: [
    ...PRODUTO,
    { titulo: 'Entrada', campo: 'dataEntrada', formato: 'data' },
    { titulo: 'Empresa', campo: 'empresaDescricao' },
  ],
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
  'Vendas por Cliente': VENDA_COM_CODIGO,
  'Vendas por Cidade': VENDA,
  'Vendas por Pedido': PEDIDO,
  'Vendas por Produto': VENDA_COM_CODIGO,
  'Vendas por Fornecedor': VENDA,
  'Vendas por Marca': VENDA,
  'Vendas por Grupo': VENDA,
  'Vendas por Política': [VENDA[0], { titulo: 'Fornecedor', campo: 'detalhe', opcional: true }, ...VENDA.slice(1)],
  'Vendas por Vendedor': VENDA_COM_CODIGO,
  Orçamentos: [
    { titulo: 'Orçamento', campo: 'id', formato: 'codigo' },
    { titulo: 'Data', campo: 'dataPedido', formato: 'data' },
    { titulo: 'Cliente', campo: 'razaoSocial' },
    { titulo: 'Vendedor', campo: 'nomeVendedor' },
    { titulo: 'Valor', campo: 'valor', formato: 'reais' },
  ],
} as const satisfies Record<string, readonly Coluna<Linha>[]>;

/**
 * Keeps each `campo` as a literal, thanks to `as const`. `RelatorioDe` needs that: a row with just
 * the five fields of `PRODUTO` fits "Produtos Positivados", but not "Relatorio Produtos", which
 * also names `preco`; being `opcional` makes no difference to the type.
 */
type Colunas = typeof COLUNAS_DO_RELATORIO;
/**
 * The exact keys, accents and spaces included, so renaming a report breaks its callers at compile
 * time.
 */
export type NomeDoRelatorio = keyof Colunas;

/** The reports whose columns these rows have: a column without a field would stay empty on the paper. */
export type RelatorioDe<L> = L extends unknown
  ? { [N in NomeDoRelatorio]: Colunas[N][number]['campo'] extends keyof L ? N : never }[NomeDoRelatorio]
  : never;
