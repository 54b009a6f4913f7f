import { vendedoresDe } from './empresas.ts';
import type { Titulo } from './financeiro.ts';
import type { Gerador } from './gerador.ts';
import { type Pedido, valorDosItens } from './pedidos.ts';
import { centavos } from './sorteio.ts';

/** The tables write all sellers together so. */
export const TODOS = -1;

/** Figures of the home screen and of the supervisor, all worked out from the orders and bills. */
export function geraPaineis(gerador: Gerador, pedidos: readonly Pedido[], titulos: readonly Titulo[]): void {
  const porMes = Map.groupBy(pedidos, ({ diasAtras }) => gerador.dia(-diasAtras).slice(0, 7));
  const meses = [...porMes.keys()].sort().reverse().slice(0, 6);
  const doMes = porMes.get(gerador.dia(0).slice(0, 7)) ?? [];
  const vendedores = [TODOS, ...vendedoresDe(gerador.conta).map(({ vendedorId }) => vendedorId)];
  const cadaVendedor = <L extends object>(linhas: (vendas: Pedido[], doAno: Pedido[]) => L[], vendas = doMes) =>
    vendedores.flatMap((vendedorId) =>
      linhas(doVendedor(vendas, vendedorId), doVendedor(pedidos, vendedorId)).map((l) => ({ vendedorId, ...l })),
    );

  gerador.insere('COCKPIT', indicadores(doMes, pedidos));
  gerador.insere('COCKPIT_FINANCEIRO', financeiro(titulos));
  gerador.insere(
    'COCKPIT_VENDA_CANAL',
    fatias(doMes, ({ cliente }) => cliente.canal),
  );
  gerador.insere(
    'COCKPIT_VENDA_PAINEL',
    fatias(doMes, ({ cliente }) => cliente.cidade.nome),
  );
  gerador.insere('CARD_BENEFICIO', [
    { titulo: 'PREMIAÇÃO DO TRIMESTRE', valor: reais(850) },
    { titulo: 'VALE COMBUSTÍVEL', valor: reais(600) },
    { titulo: 'PONTOS DA CAMPANHA', valor: '1.240' },
  ]);
  gerador.insere(
    'CARD_CATEGORIA_VENDA',
    vendasPorGrupo(doMes).map(([categoria, valor]) => ({ categoria, valor })),
  );

  gerador.insere('KPI_INDICADORES', cadaVendedor(indicadores));
  gerador.insere(
    'kpi_indicadores_periodo',
    meses.flatMap((mes) =>
      cadaVendedor(indicadores, porMes.get(mes)).map((linha) => ({
        ano_mes: Number(mes.replace('-', '')),
        ano_mes_string: mes.split('-').reverse().join('/'),
        ...linha,
      })),
    ),
  );
  gerador.insere(
    'KPI_ANALITICO_VENDA',
    cadaVendedor((vendas) =>
      vendasPorGrupo(vendas).map(([titulo, valor]) => {
        return { titulo, valor: reais(valor), perc: percentual(valor, total(vendas)) };
      }),
    ),
  );
  gerador.insere(
    'KPI_ANALITICO_POSITIVACAO',
    cadaVendedor((vendas) =>
      [...Map.groupBy(vendas, ({ cliente }) => cliente.cidade.nome)].map(([titulo, daCidade]) => {
        const clientes = positivados(daCidade);
        return { titulo, valor: `${clientes} clientes`, perc: percentual(clientes, positivados(vendas)) };
      }),
    ),
  );
  gerador.insere(
    'KPI_TOTAL_DIA',
    cadaVendedor((vendas) =>
      [...Map.groupBy(vendas, ({ diasAtras }) => diasAtras)].map(([diasAtras, doDia]) => {
        return { data: gerador.dia(-diasAtras), valor: total(doDia) };
      }),
    ),
  );
  geraInadimplencia(gerador, titulos, vendedores);
}

const PERIODOS = [
  { descricao: '1 A 30 DIAS', inicio: 1, fim: 30 },
  { descricao: '31 A 60 DIAS', inicio: 31, fim: 60 },
  { descricao: 'ACIMA DE 60 DIAS', inicio: 61, fim: 0 },
];

function geraInadimplencia(gerador: Gerador, titulos: readonly Titulo[], vendedores: readonly number[]): void {
  gerador.insere('KPI_INADIMPLENCIA_CONSOLIDADO', PERIODOS);
  gerador.insere(
    'KPI_ANALITICO_INAD',
    vendedores.flatMap((vendedorId) => {
      const seus = titulos.filter((t) => vendedorId === TODOS || t.vendedorId === vendedorId);
      return PERIODOS.map(({ descricao, inicio, fim }) => {
        const vencidos = seus.filter(({ diasVencido }) => diasVencido >= inicio && diasVencido <= (fim || Infinity));
        const inad = saldo(vencidos);
        return { vendedorId, descritivo: descricao, inad, perInad: percentual(inad, saldo(seus)) };
      });
    }),
  );
}

/** Lines of a title and a value; the percentage behind the slash fills the line's bar. */
function indicadores(vendas: readonly Pedido[], doAno: readonly Pedido[]) {
  const valor = total(vendas);
  const meta = metaDoMes(doAno);
  const clientes = positivados(vendas);
  const comissao = centavos(vendas.reduce((soma, p) => soma + p.comissao, 0));
  const itens = vendas.reduce((soma, p) => soma + p.itens.length, 0);
  return [
    { status: 'VENDAS NO MÊS', descricao: `${reais(valor)} / ${percentual(valor, meta)}%` },
    { status: 'META DO MÊS', descricao: reais(meta) },
    { status: 'PEDIDOS', descricao: String(vendas.length) },
    { status: 'TICKET MÉDIO', descricao: reais(valor / (vendas.length || 1)) },
    { status: 'CLIENTES POSITIVADOS', descricao: `${clientes} / ${percentual(clientes, positivados(doAno))}%` },
    { status: 'ITENS POR PEDIDO', descricao: (itens / (vendas.length || 1)).toFixed(1).replace('.', ',') },
    { status: 'A FATURAR', descricao: reais(total(vendas.filter(({ diasAtras }) => diasAtras <= 3))) },
    { status: 'COMISSÃO', descricao: reais(comissao) },
  ];
}

/** A little more than an average month. */
export function metaDoMes(doAno: readonly Pedido[]): number {
  return Math.ceil((total(doAno) * 1.1) / 12 / 1000) * 1000;
}

function financeiro(titulos: readonly Titulo[]) {
  const vencidos = titulos.filter(({ diasVencido }) => diasVencido > 0);
  return [
    { status: 'TÍTULOS EM ABERTO', descricao: reais(saldo(titulos)) },
    { status: 'VENCIDOS', descricao: `${reais(saldo(vencidos))} / ${percentual(saldo(vencidos), saldo(titulos))}%` },
    { status: 'CLIENTES EM ATRASO', descricao: String(new Set(vencidos.map(({ clienteId }) => clienteId)).size) },
  ];
}

function fatias(vendas: Pedido[], por: (pedido: Pedido) => string) {
  return [...Map.groupBy(vendas, por)].map(([canaldescricao, doCanal]) => {
    return { canaldescricao, vendacanal: total(doCanal), vendatotal: total(vendas) };
  });
}

function vendasPorGrupo(vendas: Pedido[]): [grupo: string, valor: number][] {
  const itens = vendas.flatMap((pedido) => pedido.itens);
  return [...Map.groupBy(itens, ({ produto }) => produto.apresentacao.grupo)].map(([grupo, doGrupo]) => {
    return [grupo, valorDosItens(doGrupo)];
  });
}

export function doVendedor(pedidos: readonly Pedido[], vendedorId: number): Pedido[] {
  return pedidos.filter(({ cliente }) => vendedorId === TODOS || cliente.vendedor.vendedorId === vendedorId);
}

function positivados(vendas: readonly Pedido[]): number {
  return new Set(vendas.map(({ cliente }) => cliente.id)).size;
}

export function total(vendas: readonly Pedido[]): number {
  return centavos(vendas.reduce((soma, { valor }) => soma + valor, 0));
}

function saldo(titulos: readonly Titulo[]): number {
  return centavos(titulos.reduce((soma, titulo) => soma + titulo.saldo, 0));
}

function percentual(parte: number, todo: number): number {
  return todo ? Math.round((parte / todo) * 1000) / 10 : 0;
}

function reais(valor: number): string {
  return valor.toLocaleString('pt-BR', { style: 'currency', currency: 'BRL' });
}
