/*
 * Makes up about a year of orders for each client, stores them and returns them with their items.
 * Each client gets a basket of products and a list of purchase days; for each day some of the
 * basket is priced under the client's company and price table, and the lines are then totalled to
 * choose a payment term. Ids come last, once the orders of all clients are sorted together, and
 * only then are the rows built. One Sorteio is passed through all the draws.
 */
import { type Cliente, PRAZO_DO_ATRASO } from './clientes.ts';
import { type Empresa, FILIAL, MATRIZ } from './empresas.ts';
import type { Gerador, LinhaDe } from './gerador.ts';
import { stDe } from './impostos.ts';
import { type Prazo, prazoMedio, prazosNa } from './prazos.ts';
import { GENERICOS, GERAL, precoNaTabela, REDES, type TabelaPreco, tabelasDe } from './precos.ts';
import { CODIGO_DO_GRUPO, pesoDaUnidade, type Produto, produtoNa } from './produtos.ts';
import { centavos, Sorteio } from './sorteio.ts';

export interface Pedido {
  id: number;
  cliente: Cliente;
  empresaId: number;
  diasAtras: number;
  prazo: Prazo;
  itens: Item[];
  /** Of the lines, with their ST. */
  valor: number;
  comissao: number;
}

export interface Item {
  produto: Produto;
  tabela: TabelaPreco;
  quantidade: number;
  /** Units that the warehouse could not deliver. */
  cortada: number;
  preco: number;
  desconto: number;
  precoLiquido: number;
  /** Of one unit. */
  st: number;
}

const PRIMEIRO_ID = 400_001;
const UM_ANO = 365;

/** The orders of the last twelve months. */
export function geraPedidos(gerador: Gerador, clientes: readonly Cliente[], produtos: readonly Produto[]): Pedido[] {
  const sorteio = new Sorteio('pedidos');
  // The sort has to come before the numbering: it puts the oldest order first, so ids rise from
  // 400001 towards the present and replace the 0 that novoPedido sets.
  const pedidos = clientes
    .flatMap((cliente) => {
      // Everybody buys the best sellers, and some products of his own again and again.
      const habituais = Array.from({ length: 14 }, (_, i) => sorteio.um(i % 2 ? produtos : produtos.slice(0, 150)));
      // Seven draws come from all products and seven from the first 150; repeats are dropped, so a
      // basket may hold fewer than 14.
      const cesta = [...new Set(habituais)];
      return diasDeCompra(cliente, sorteio).map((diasAtras) => {
        const itens = sorteio.alguns(cesta).map((produto) => itemDe(gerador, cliente, produto, sorteio));
        return novoPedido(cliente, diasAtras, itens, sorteio);
      });
    })
    .sort((a, b) => b.diasAtras - a.diasAtras)
    .map((pedido, i) => ({ ...pedido, id: PRIMEIRO_ID + i }));

  gerador.insere(
    'pedido',
    pedidos.map((pedido) => linhaDoPedido(gerador, pedido)),
  );
  gerador.insere(
    'item_pedido',
    pedidos.flatMap(({ id, itens }) => itens.map((item) => ({ pedidoId: id, ...linhaDoItem(item) }))),
  );
  return pedidos;
}

function diasDeCompra({ diasSemComprar, atraso }: Cliente, sorteio: Sorteio): number[] {
  // With a delay of 10 days and a term of 28, the order was placed 38 days ago, so its first
  // instalment fell due 10 days ago. This day is not capped at a year.
  const dias = atraso ? [atraso + PRAZO_DO_ATRASO] : [];
  for (let dia = diasSemComprar; dia <= UM_ANO; dia += sorteio.inteiro(20, 70)) dias.push(dia);
  // The loop may also land on the overdue day; without the Set, novoPedido would treat two orders
  // as the overdue one.
  return [...new Set(dias)];
}

function novoPedido(cliente: Cliente, diasAtras: number, itens: Item[], sorteio: Sorteio): Pedido {
  const valor = valorDosItens(itens);
  const empresa = empresaDe(cliente);
  const prazos = prazosNa(empresa, GERAL);
  const ehOAtrasado = cliente.atraso > 0 && diasAtras === cliente.atraso + PRAZO_DO_ATRASO;
  // The overdue order needs a term whose first instalment is PRAZO_DO_ATRASO days, so one must
  // exist in PRAZOS. For other orders the filter is never empty, since terms 1 and 2 have a
  // minimum of 0 in both companies. The commission leaves the ST out: 12 units at a net 10.00
  // under a 3% table give 3.60.
  return {
    id: 0,
    cliente,
    empresaId: empresa.id,
    diasAtras,
    prazo: ehOAtrasado
      ? prazos.find(({ dias }) => dias[0] === PRAZO_DO_ATRASO)!
      : sorteio.um(prazos.filter(({ valorMinimo }) => valorMinimo <= valor)),
    itens,
    valor,
    comissao: centavos(itens.reduce((soma, i) => soma + (i.precoLiquido * i.quantidade * i.tabela.comissao) / 100, 0)),
  };
}

function empresaDe({ cidade }: Cliente): Empresa {
  return cidade.uf === 'SC' ? FILIAL : MATRIZ;
}

function itemDe(gerador: Gerador, cliente: Cliente, vendido: Produto, sorteio: Sorteio): Item {
  const empresa = empresaDe(cliente);
  const produto = produtoNa(empresa, vendido);
  const emGenericos = produto.apresentacao.generico && sorteio.chance(40);
  // Belonging to a chain outranks the generics table. None of these three tables is limited to the
  // large distributor, so the lookup below finds its table.
  const tabelaId = cliente.matrizId ? REDES : emGenericos ? GENERICOS : GERAL;
  const tabela = tabelasDe(gerador, empresa).find(({ id }) => id === tabelaId)!;
  const preco = precoNaTabela(produto, tabela);
  // Drawn up to the limit of the first band, whatever quantity follows: 10% in the general table,
  // 8% at the branch.
  const desconto = sorteio.inteiro(0, tabela.faixas[0][1]);
  const precoLiquido = centavos(preco * (1 - desconto / 100));
  const quantidade = sorteio.um([1, 2, 3, 5, 6, 10, 12, 24]);
  return {
    produto,
    tabela,
    quantidade,
    cortada: sorteio.chance(4) && !cliente.atraso ? sorteio.inteiro(1, quantidade) : 0,
    preco,
    desconto,
    precoLiquido,
    st: stDe(precoLiquido, cliente.classeFiscal, CODIGO_DO_GRUPO[produto.apresentacao.grupo]),
  };
}

function linhaDoPedido(gerador: Gerador, pedido: Pedido): Partial<LinhaDe<'pedido'>> {
  // Days count from today, so the past is negative. Orders whose id divides by 6 carry a note, the
  // first being 400002.
  const dia = gerador.dia(-pedido.diasAtras);
  return {
    id: pedido.id,
    // No order of the device has such a number.
    pedidoTempId: pedido.id,
    clienteId: pedido.cliente.id,
    vendedorId: pedido.cliente.vendedor.vendedorId,
    empresaId: pedido.empresaId,
    dataPedido: gerador.conta.emTipoIntegracao === 'VORLAN' ? dia : `${dia} 00:00:00`,
    valor: pedido.valor,
    valor_comissao: pedido.comissao,
    statusPedido: 1,
    prazoMedio: prazoMedio(pedido.prazo),
    obsNota: pedido.id % 6 ? '' : 'Entregar pela manhã, aos cuidados da gerência.',
    pesoBruto: pesoDe(pedido),
  };
}

/** What the client pays for them: the net price and its ST. */
function valorDosItens(itens: readonly Item[]): number {
  // Net price and ST are per unit, and rounding happens once, on the sum: 3 units at 18.60 with
  // 1.40 of ST make 60.00. Cut units still count.
  return centavos(itens.reduce((soma, { precoLiquido, st, quantidade }) => soma + (precoLiquido + st) * quantidade, 0));
}

/** In kg. */
export function pesoDe({ itens }: Pedido): number {
  return centavos(
    itens.reduce((soma, { produto, quantidade }) => soma + quantidade * pesoDaUnidade(produto.apresentacao), 0),
  );
}

/**
 * Has no order id, because an item does not know its order; geraPedidos adds it to each row.
 */
export function linhaDoItem({ produto, tabela, ...item }: Item) {
  return {
    produtoId: produto.id,
    produtoNome: produto.nome,
    fabricanteNome: produto.fornecedor.nome,
    grupoNome: produto.apresentacao.grupo,
    quantidade: item.quantidade,
    valor: item.preco,
    percentualDescontoAplicado: item.desconto,
    valorLiquidoItem: item.precoLiquido,
    valorSt: item.st,
    tabelaPrecoId: tabela.id,
    tabelaPrecoDescricao: tabela.descricao,
  };
}
