/*
 * Works out sales goals and commissions from the orders. geraMetas writes the goal of each seller
 * straight into the database, next to three fixed promoter rows; the other exports return rows and
 * insert nothing. The goals for suppliers, products and clients run through metasDe, which sets
 * the previous three months against the period in recorte, while mapaDoSucesso makes that
 * comparison itself. Both leave the rounding to metaDe.
 */
import { vendedoresDe } from './empresas.ts';
import type { Gerador, LinhaDe } from './gerador.ts';
import type { Pedido } from './pedidos.ts';
import { centavos } from './sorteio.ts';
import { type Recorte, vendasAosClientes, vendasPor } from './vendas.ts';

const CLASSES = ['OURO', 'PRATA', 'BRONZE'];
const POR_CLASSE = 4;
const PRODUTOS_COM_META = 30;
const MESES_COM_COMISSAO = 4;

/** What each seller should sell in a month: a little more than he did on average. */
export function geraMetas(gerador: Gerador, pedidos: readonly Pedido[]): void {
  const porVendedor = Map.groupBy(pedidos, ({ cliente }) => cliente.vendedor.vendedorId);
  gerador.insere(
    'META_VENDEDOR',
    vendedoresDe(gerador.conta).map(({ vendedorId }) => {
      const doAno = (porVendedor.get(vendedorId) ?? []).reduce((total, { valor }) => total + valor, 0);
      // A year of 500,000 gives 550,000 / 12 = 45,833, rounded up to 46,000. A seller without
      // orders gets 0.
      return { vendedorId, valorMeta: Math.ceil((doAno * 1.1) / 12 / 1000) * 1000 };
    }),
  );
  gerador.insere('mapa_sucesso_promovend_2023', [
    { nome_promo: 'CAMILA ROCHA', valor_mercadoria: 18_450.9 },
    { nome_promo: 'JONAS PADILHA', valor_mercadoria: 12_310 },
    { nome_promo: 'TÂNIA MELO', valor_mercadoria: 9_875.35 },
  ]);
}

export function metasDosFornecedores(gerador: Gerador, recorte: Recorte) {
  const metas = metasDe(gerador, recorte, (dias) => vendasPor(gerador, dias, 'fabricanteNome'));
  return metas.map(([{ nome }, meta]) => ({ fornecedor: nome, ...meta }));
}

/** They count the net prices. */
export function metasDosProdutos(gerador: Gerador, recorte: Recorte) {
  // valor is overwritten with the net value because metasDe reads its amounts from that field.
  const vendas = (dias: Recorte) =>
    vendasPor(gerador, dias, 'produtoNome').map((venda) => ({ ...venda, valor: venda.liquido }));
  const metas = metasDe(gerador, recorte, vendas).slice(0, PRODUTOS_COM_META);
  return metas.map(([{ nome }, meta]) => ({ produto: nome, ...meta }));
}

export function metasDosClientes(gerador: Gerador, recorte: Recorte) {
  const metas = metasDe(gerador, recorte, (dias) => vendasAosClientes(gerador, dias, 'cli.id'));
  // The sales are grouped by client id, so nome holds the id as the key and razaoSocial the name
  // to show.
  return metas.map(([{ nome, razaoSocial }, meta]) => ({ clienteId: Number(nome), cliente: razaoSocial, ...meta }));
}

/** The suppliers that sell most, in classes with a premium each. */
export function mapaDoSucesso(gerador: Gerador, recorte: Recorte) {
  const agora = new Map(vendasPor(gerador, recorte, 'fabricanteNome').map(({ nome, valor }) => [nome, valor]));
  const antes = vendasPor(gerador, tresMesesAntes(gerador, recorte), 'fabricanteNome');
  // The earlier months pick and rank the suppliers: positions 0 to 3 are OURO, 4 to 7 PRATA, 8 to
  // 11 BRONZE. One that has sold nothing since stays in with a sale of 0.
  const fornecedores = antes.slice(0, CLASSES.length * POR_CLASSE).map(({ nome, valor }, i) => {
    const { objetivo, venda } = metaDe(valor, agora.get(nome) ?? 0, i);
    return { classe: CLASSES[Math.floor(i / POR_CLASSE)], fornecedor: nome, objetivo, venda, premio: 150 };
  });
  const classes = CLASSES.map((classe) => {
    const daClasse = fornecedores.filter((linha) => linha.classe === classe);
    const soma = (coluna: 'objetivo' | 'venda' | 'premio') =>
      centavos(daClasse.reduce((total, linha) => total + linha[coluna], 0));
    return { classe, objetivo: soma('objetivo'), venda: soma('venda'), premio: soma('premio') };
  });
  return { fornecedores, classes };
}

export function indicadoresDosFabricantes(gerador: Gerador, { vendedores }: Recorte) {
  // Takes the sellers from recorte but sets a period of its own, in days instead of months.
  const em90Dias = { vendedores, de: gerador.dia(-90), ate: gerador.dia(0) };
  return vendasPor(gerador, em90Dias, 'fabricanteNome').flatMap(({ nome: nomeFabricante, valor }, i) => [
    {
      nomeFabricante,
      descricao: 'VENDA EM 90 DIAS',
      valor: valor.toLocaleString('pt-BR', { style: 'currency', currency: 'BRL' }),
    },
    { nomeFabricante, descricao: 'POSIÇÃO', valor: `${i + 1}º` },
  ]);
}

/** What the sellers earned in the last months. */
export function comissoes(gerador: Gerador) {
  // Covers this month and the three before it. The month is text like '2024-05', which sorts
  // before every day of that month, so >= lets the first day in; the SELECT turns it into 202405.
  return gerador.linhas<Partial<LinhaDe<'VENDEDOR_COMISSAO'>>>(
    `SELECT vendedorId, CAST(replace(substr(dataPedido, 1, 7), '-', '') AS INTEGER) AS mes_ano_int,
            round(sum(valor_comissao), 2) AS valor_comissao
       FROM pedido WHERE dataPedido >= ? GROUP BY 1, 2 ORDER BY 1, 2`,
    gerador.mes(1 - MESES_COM_COMISSAO),
  );
}

/** The orders that it comes from. */
export function detalheDasComissoes(gerador: Gerador) {
  // The same starting month as in comissoes, so that these lines belong to the sums shown there.
  return gerador.linhas<Partial<LinhaDe<'VENDEDOR_COMISSAO_DETALHE'>>>(
    `SELECT ped.vendedorId, substr(ped.dataPedido, 1, 10) AS data, ped.valor_comissao,
            'PEDIDO ' || ped.id || ' - ' || cli.razaoSocial AS descricao
       FROM pedido ped JOIN CLIENTE cli ON cli.id = ped.clienteId WHERE ped.dataPedido >= ? ORDER BY ped.id`,
    gerador.mes(1 - MESES_COM_COMISSAO),
  );
}

/** Goals from the last three months, with what this one has reached of them. Where units are known, every fourth counts them. */
function metasDe<V extends { nome: string; valor: number; unidades?: number }>(
  gerador: Gerador,
  recorte: Recorte,
  vendas: (dias: Recorte) => V[],
) {
  const agora = new Map(vendas(recorte).map((venda) => [venda.nome, venda]));
  // The earlier months lead: what sold only in the current period gets no goal, and what has not
  // sold in it counts as 0.
  return vendas(tresMesesAntes(gerador, recorte)).map((antes, i) => {
    // Positions 3, 7, 11 and so on count units. The same choice has to hold for both periods, or
    // the goal and the sale would be in different measures.
    const emQuantidade = antes.unidades !== undefined && i % 4 === 3;
    const conta = (venda?: V) => (emQuantidade ? venda?.unidades : venda?.valor) ?? 0;
    const meta = metaDe(conta(antes), conta(agora.get(antes.nome)), i);
    return [antes, { emQuantidade: Number(emQuantidade), ...meta }] as const;
  });
}

/**
 * The three full months before the current one: in June, March to May.
 */
function tresMesesAntes(gerador: Gerador, { vendedores }: Recorte): Recorte {
  return { vendedores, de: gerador.mes(-3), ate: gerador.mes(-1) };
}

/** Every third goal is an easy one. */
function metaDe(emTresMeses: number, venda: number, i: number) {
  const media = emTresMeses / 3;
  // Rounds up to tens below an average of 1000, else to hundreds. 6,400 in three months is 2,133 a
  // month: times 1.25 it makes 2,700, and as an easy goal, times 0.7, 1,500.
  const passo = media < 1000 ? 10 : 100;
  const objetivo = Math.ceil((media * (i % 3 ? 1.25 : 0.7)) / passo) * passo;
  // falta turns negative once the goal is passed.
  return { objetivo, venda: centavos(venda), falta: centavos(objetivo - venda) };
}
