/*
 * Recomputes the tables of figures on sales, goals, commissions and arrears. PAINEIS maps a table
 * to the calculation of its rows, and geraPainel runs one for the current month and replaces the
 * content of the table. deCada and comTodos wrap a calculation so that it runs for each seller,
 * the latter also for all together. The calculations read orders, bills, seller goals and client
 * assignments from the database, so those have to be filled before geraPaineis runs.
 */
import { vendedoresDe } from './empresas.ts';
import type { Gerador, LinhaDe, Tabela } from './gerador.ts';
import {
  comissoes,
  detalheDasComissoes,
  indicadoresDosFabricantes,
  mapaDoSucesso,
  metasDosClientes,
  metasDosFornecedores,
  metasDosProdutos,
} from './metas.ts';
import { SITUACOES_A_FATURAR } from './retornos.ts';
import { centavos } from './sorteio.ts';
import { doRecorte, NO_RECORTE, type Recorte, vendasAosClientes, vendasPor } from './vendas.ts';

/** The tables write all sellers together so. */
const TODOS = -1;

type Calculo<L> = (gerador: Gerador, recorte: Recorte) => L[];

/**
 * Days past due, both ends included; a fim of 0 means no end, which inadimplencia tests for.
 */
const PERIODOS = [
  { descricao: '1 A 30 DIAS', inicio: 1, fim: 30 },
  { descricao: '31 A 60 DIAS', inicio: 31, fim: 60 },
  { descricao: 'ACIMA DE 60 DIAS', inicio: 61, fim: 0 },
];

/** What the home screen and the supervisor see of this month. A table without a seller has the figures of who asks. */
const PAINEIS = {
  COCKPIT: indicadores,
  COCKPIT_FINANCEIRO: financeiro,
  COCKPIT_VENDA_CANAL: (gerador, recorte) => fatias(vendasAosClientes(gerador, recorte, 'cli.canalVenda')),
  COCKPIT_VENDA_PAINEL: (gerador, recorte) => fatias(vendasAosClientes(gerador, recorte, 'ende.cidade')),
  CARD_BENEFICIO: () => [
    { titulo: 'PREMIAÇÃO DO TRIMESTRE', valor: reais(850) },
    { titulo: 'VALE COMBUSTÍVEL', valor: reais(600) },
    { titulo: 'PONTOS DA CAMPANHA', valor: '1.240' },
  ],
  CARD_CATEGORIA_VENDA: (gerador, recorte) =>
    vendasPor(gerador, recorte, 'grupoNome').map(({ nome, valor }) => ({ categoria: nome, valor })),
  MAPA_SUCESSO_FORNECEDOR: (gerador, recorte) => mapaDoSucesso(gerador, recorte).fornecedores,
  MAPA_SUCESSO_METAS: (gerador, recorte) => mapaDoSucesso(gerador, recorte).classes,

  KPI_INDICADORES: comTodos(indicadores),
  // This month and the five before it; the selection passed in plays no part.
  kpi_indicadores_periodo: (gerador) => [0, -1, -2, -3, -4, -5].flatMap((meses) => indicadoresDoMes(gerador, meses)),
  KPI_ANALITICO_VENDA: comTodos((gerador, recorte) => {
    const grupos = vendasPor(gerador, recorte, 'grupoNome');
    return grupos.map(({ nome, valor }) => ({
      titulo: nome,
      valor: reais(valor),
      perc: percentual(valor, soma(grupos)),
    }));
  }),
  KPI_ANALITICO_POSITIVACAO: comTodos((gerador, recorte) => {
    const cidades = vendasAosClientes(gerador, recorte, 'ende.cidade');
    const todos = cidades.reduce((total, { clientes }) => total + clientes, 0);
    return cidades.map(({ nome, clientes }) => {
      return { titulo: nome, valor: `${clientes} clientes`, perc: percentual(clientes, todos) };
    });
  }),
  KPI_TOTAL_DIA: comTodos((gerador, recorte) =>
    gerador.linhas<{ data: string; valor: number }>(
      `SELECT substr(dataPedido, 1, 10) AS data, round(sum(valor), 2) AS valor
         FROM pedido ped WHERE ${NO_RECORTE} GROUP BY 1 ORDER BY 1`,
      ...doRecorte(recorte),
    ),
  ),
  KPI_INADIMPLENCIA_CONSOLIDADO: () => PERIODOS,
  KPI_ANALITICO_INAD: comTodos(inadimplencia),

  META_FORNECEDOR: deCada(metasDosFornecedores),
  META_PRODUTO: deCada(metasDosProdutos),
  META_CLIENTE: deCada(metasDosClientes),
  FABRICANTE_INDICADORES: comTodos(indicadoresDosFabricantes),
  VENDEDOR_COMISSAO: comissoes,
  VENDEDOR_COMISSAO_DETALHE: detalheDasComissoes,
} satisfies { [T in Tabela]?: Calculo<Partial<LinhaDe<T>>> };

type Painel = keyof typeof PAINEIS;

/**
 * hasOwn keeps inherited names such as toString out, so a name that passes can be looked up in
 * PAINEIS.
 */
export function ePainel(tabela: string): tabela is Painel {
  return Object.hasOwn(PAINEIS, tabela);
}

/** Works a table out from the orders and bills as they are now, for some sellers or for all of the account. */
export function geraPainel(gerador: Gerador, tabela: Painel, vendedores = todosDe(gerador)): void {
  const mes = gerador.mes();
  const linhas: object[] = PAINEIS[tabela](gerador, { vendedores, de: mes, ate: mes });
  // Emptied after the rows are worked out, so a calculation that throws leaves the old ones in
  // place. The whole table goes, including rows of sellers outside vendedores.
  gerador.esvazia(tabela);
  gerador.insere(tabela, linhas);
}

export function geraPaineis(gerador: Gerador): void {
  for (const tabela of Object.keys(PAINEIS) as Painel[]) geraPainel(gerador, tabela);
}

function todosDe({ conta }: Gerador): number[] {
  return vendedoresDe(conta).map(({ vendedorId }) => vendedorId);
}

/** The rows of each seller of the account. */
function deCada<L extends object>(calculo: Calculo<L>): Calculo<L & { vendedorId: number }> {
  // The sellers come from the account and replace those in recorte, so a narrower selection given
  // to geraPainel has no effect on these tables.
  return (gerador, recorte) =>
    todosDe(gerador).flatMap((vendedorId) =>
      calculo(gerador, { ...recorte, vendedores: [vendedorId] }).map((linha) => ({ vendedorId, ...linha })),
    );
}

/** Besides them those of all together. */
function comTodos<L extends object>(calculo: Calculo<L>): Calculo<L & { vendedorId: number }> {
  // With two sellers the calculation runs three times: once for both, under -1, then once for
  // each. The joint figures are computed anew, since percentages and counts of distinct clients
  // can't be added up.
  return (gerador, recorte) => [
    ...calculo(gerador, { ...recorte, vendedores: todosDe(gerador) }).map((l) => ({ vendedorId: TODOS, ...l })),
    ...deCada(calculo)(gerador, recorte),
  ];
}

function indicadoresDoMes(gerador: Gerador, meses: number) {
  const mes = gerador.mes(meses);
  // The empty list is never queried: comTodos puts the sellers of the account in its place.
  const linhas = comTodos(indicadores)(gerador, { vendedores: [], de: mes, ate: mes });
  // '2024-06' becomes 202406, which sorts by time, and '06/2024' to show.
  const nome = { ano_mes: Number(mes.replace('-', '')), ano_mes_string: mes.split('-').reverse().join('/') };
  return linhas.map((linha) => ({ ...nome, ...linha }));
}

/** Lines of a title and a value; the percentage behind the slash fills the line's bar. */
function indicadores(gerador: Gerador, recorte: Recorte) {
  // total gives 0 where sum would give null, so a seller without orders still gets all the lines.
  // itens counts order lines, not units. EXISTS keeps an order with several matching returns from
  // being added more than once to aFaturar.
  const [vendas] = gerador.linhas<Record<'valor' | 'pedidos' | 'clientes' | 'comissao' | 'itens' | 'aFaturar', number>>(
    `SELECT total(valor) AS valor, count(*) AS pedidos, count(DISTINCT clienteId) AS clientes,
            total(valor_comissao) AS comissao, total((SELECT count(*) FROM item_pedido WHERE pedidoId = ped.id)) AS itens,
            total(valor) FILTER (WHERE EXISTS (SELECT 1 FROM retorno_status_pedido
              WHERE pedidoTempId = ped.id AND status IN (${SITUACOES_A_FATURAR.join()}))) AS aFaturar
       FROM pedido ped WHERE ${NO_RECORTE} AND valor > 0`,
    ...doRecorte(recorte),
  );
  // ?1 stands in both subqueries, so the list of sellers is bound once, as JSON. DISTINCT counts a
  // client shared by two sellers once when both are asked for.
  const [{ meta, carteira }] = gerador.linhas<{ meta: number; carteira: number }>(
    `SELECT (SELECT total(valorMeta) FROM META_VENDEDOR WHERE vendedorId IN (SELECT value FROM json_each(?1))) AS meta,
            (SELECT count(DISTINCT clienteId) FROM CLIENTE_VENDEDOR
              WHERE vendedorId IN (SELECT value FROM json_each(?1))) AS carteira`,
    JSON.stringify(recorte.vendedores),
  );
  const { valor, pedidos, clientes, comissao, itens, aFaturar } = vendas;
  // Without orders the divisor is 1, and the averages come out as 0 instead of NaN.
  const porPedido = (quanto: number) => quanto / (pedidos || 1);
  return [
    { status: 'VENDAS NO MÊS', descricao: `${reais(valor)} / ${numero(percentual(valor, meta))}%` },
    { status: 'META DO MÊS', descricao: reais(meta) },
    { status: 'PEDIDOS', descricao: String(pedidos) },
    { status: 'TICKET MÉDIO', descricao: reais(porPedido(valor)) },
    { status: 'CLIENTES POSITIVADOS', descricao: `${clientes} / ${numero(percentual(clientes, carteira))}%` },
    { status: 'ITENS POR PEDIDO', descricao: numero(porPedido(itens)) },
    { status: 'A FATURAR', descricao: reais(aFaturar) },
    { status: 'COMISSÃO', descricao: reais(comissao) },
  ];
}

interface Titulos {
  aberto: number;
  vencido: number;
  emAtraso: number;
}

function financeiro(gerador: Gerador, { vendedores }: Recorte) {
  // The comparison is strict, so a bill due today is not yet overdue. emAtraso counts clients:
  // three late bills of one client make 1.
  const [{ aberto, vencido, emAtraso }] = gerador.linhas<Titulos>(
    `SELECT total(saldo) AS aberto, total(saldo) FILTER (WHERE dataVencimento < ?2) AS vencido,
            count(DISTINCT clienteId) FILTER (WHERE dataVencimento < ?2) AS emAtraso
       FROM TITULO WHERE vendedorId IN (SELECT value FROM json_each(?1))`,
    JSON.stringify(vendedores),
    gerador.dia(0),
  );
  return [
    { status: 'TÍTULOS EM ABERTO', descricao: reais(aberto) },
    { status: 'VENCIDOS', descricao: `${reais(vencido)} / ${numero(percentual(vencido, aberto))}%` },
    { status: 'CLIENTES EM ATRASO', descricao: String(emAtraso) },
  ];
}

function inadimplencia(gerador: Gerador, { vendedores }: Recorte) {
  // BETWEEN includes both ends. The dates are compared as text, so '' sorts before them and 'z'
  // after them, and the two serve as open ends.
  const saldo = (de: string, ate: string) =>
    gerador.linhas<{ saldo: number }>(
      `SELECT round(total(saldo), 2) AS saldo FROM TITULO
        WHERE vendedorId IN (SELECT value FROM json_each(?)) AND dataVencimento BETWEEN ? AND ?`,
      ...[JSON.stringify(vendedores), de, ate],
    )[0].saldo;
  const todos = saldo('', 'z');
  return PERIODOS.map(({ descricao, inicio, fim }) => {
    const inad = saldo(fim ? gerador.dia(-fim) : '', gerador.dia(-inicio));
    return { descritivo: descricao, inad, perInad: percentual(inad, todos) };
  });
}

function fatias(vendas: ReturnType<typeof vendasAosClientes>) {
  // The total is repeated in each row, so a row is enough to work out its share.
  return vendas.map(({ nome, valor }) => ({ canaldescricao: nome, vendacanal: valor, vendatotal: soma(vendas) }));
}

function soma(vendas: readonly { valor: number }[]): number {
  return centavos(vendas.reduce((total, { valor }) => total + valor, 0));
}

function percentual(parte: number, todo: number): number {
  // Keeps one decimal: 1 of 3 gives 33.3. A whole of 0 gives 0, not NaN or Infinity.
  return todo ? Math.round((parte / todo) * 1000) / 10 : 0;
}

function numero(valor: number): string {
  // 33.3 is written 33,3, while 50 stays 50 without a decimal.
  return valor.toLocaleString('pt-BR', { maximumFractionDigits: 1 });
}

function reais(valor: number): string {
  return valor.toLocaleString('pt-BR', { style: 'currency', currency: 'BRL' });
}
