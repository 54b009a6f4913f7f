/*
 * Turns generated orders into the rows an ERP would send back, and some of them into quotations
 * and electronic orders. The state of an order is worked out from its id, client and age each time
 * it is asked for, so the rows written for one order agree without anything being stored. The ERP
 * rows cover the last 90 days, the quotations and electronic orders the last 60, and the orders
 * themselves are left unchanged.
 */
import type { Gerador } from './gerador.ts';
import { linhaDoItem, type Pedido, pesoDe } from './pedidos.ts';
import { prazoMedio } from './prazos.ts';

/** The ERP's states of an order, each until so many days after it. */
const SITUACOES = [
  { status: 17, descricao: 'ANÁLISE DE CRÉDITO', cor: '#7a5ba6', ate: 1 },
  { status: 18, descricao: 'EM SEPARAÇÃO', cor: '#2b7a9b', ate: 3 },
  { status: 1, descricao: 'FATURADO', cor: '#1b7f4b', ate: 365 },
];
/** Their orders have no invoice yet. */
export const SITUACOES_A_FATURAR = [17, 18];
const CANCELADO = { status: 9, descricao: 'CANCELADO', cor: '#a33b4d' };
/** How far back the ERP still tells what became of an order. */
const DIAS_COM_RETORNO = 90;

/**
 * The first entry whose `ate` reaches the age wins, so SITUACOES must stay in ascending order: 1
 * day gives 17, 2 days give 18, 4 days give 1. Order 90 is cancelled at whatever age, unless its
 * client is overdue. Nothing is found past 365 days, so callers must pass orders no older than
 * that.
 */
function situacaoDe({ id, cliente, diasAtras }: Pedido) {
  // The order whose bill is overdue must have been billed.
  return id % 45 === 0 && !cliente.atraso ? CANCELADO : SITUACOES.find(({ ate }) => diasAtras <= ate)!;
}

/**
 * Compares the text in SITUACOES, so a new wording there has to be repeated here. Cancelled orders
 * don't count, however old.
 */
export function foiFaturado(pedido: Pedido): boolean {
  return situacaoDe(pedido).descricao === 'FATURADO';
}

/** What the ERP made of the orders. */
export function geraRetornos(gerador: Gerador, todos: readonly Pedido[]): void {
  const pedidos = todos.filter(({ diasAtras }) => diasAtras <= DIAS_COM_RETORNO);
  const faturados = pedidos.filter(foiFaturado);
  gerador.insere(
    'retorno_status_pedido',
    pedidos.map((pedido) => ({
      pedidoTempId: pedido.id,
      status: situacaoDe(pedido).status,
      descricaoStatus: situacaoDe(pedido).descricao,
      corStatus: situacaoDe(pedido).cor,
      quantidadeCortada: foiFaturado(pedido) ? pedido.itens.reduce((soma, { cortada }) => soma + cortada, 0) : 0,
      pedidoIdRetorno: codigoNoErp(pedido),
    })),
  );
  // Orders not billed yet, or cancelled, get no rows here. Of 10 ordered with 3 cut, 7 are billed
  // and the whole line is marked CORTADO.
  gerador.insere(
    'retorno_status_item_pedido',
    faturados.flatMap(({ id, itens }) =>
      itens.map((item) => ({
        pedidoId: id,
        produtoId: item.produto.id,
        quantidadeFaturada: item.quantidade - item.cortada,
        valorUnitario: item.precoLiquido,
        status: item.cortada ? 'CORTADO' : 'FATURADO',
        observacao: item.cortada ? 'Estoque insuficiente na separação.' : '',
      })),
    ),
  );
  gerador.insere(
    'pedidos_status',
    pedidos.map((pedido) => ({
      cod_pedido: codigoNoErp(pedido),
      cod_vendedor: pedido.cliente.vendedor.vendedorId,
      data_digitacao: gerador.dia(-pedido.diasAtras),
      valor_total: pedido.valor,
      situacao: situacaoDe(pedido).descricao,
    })),
  );
  gerador.insere(
    'itens_pedidos_status',
    pedidos.flatMap((pedido) =>
      pedido.itens.map((item) => ({
        COD_PEDIDO: codigoNoErp(pedido),
        produtoId: item.produto.id,
        nomeProduto: item.produto.nome,
        quantidade: item.quantidade,
        valor: item.precoLiquido,
        situacao: situacaoDe(pedido).descricao,
      })),
    ),
  );
}

/** Quotations and electronic orders, from which some of the last orders came. */
export function geraOrcamentos(gerador: Gerador, pedidos: readonly Pedido[]): void {
  const recentes = pedidos.filter(({ diasAtras }) => diasAtras <= 60);
  // Remainders 0 and 6 keep the two kinds apart: order 24 becomes a quotation, order 30 an
  // electronic order.
  const orcamentos = recentes.filter(({ id }) => id % 12 === 0);
  gerador.insere(
    'ORCAMENTO',
    orcamentos.map((pedido) => ({
      id: pedido.id,
      clienteId: pedido.cliente.id,
      vendedorId: pedido.cliente.vendedor.vendedorId,
      nomeVendedor: pedido.cliente.vendedor.vendedorNome,
      empresaId: pedido.empresaId,
      dataPedido: gerador.dia(-pedido.diasAtras),
      valor: pedido.valor,
      pesoBruto: pesoDe(pedido),
      prazoMedidoTotal: prazoMedio(pedido.prazo),
      observacao: 'Proposta válida por 5 dias.',
    })),
  );
  // `pedidoId` holds the quotation's id, which is the id of the order it was made from.
  gerador.insere(
    'ITEM_ORCAMENTO',
    orcamentos.flatMap(({ id, itens }) => itens.map((item) => ({ pedidoId: id, ...linhaDoItem(item) }))),
  );
  gerador.insere(
    'PEDIDO_ELETRONICO',
    recentes
      .filter(({ id }) => id % 12 === 6)
      .map(({ id, cliente, diasAtras, valor }) => {
        return { id, clienteId: cliente.id, dataPedido: gerador.dia(-diasAtras), valor };
      }),
  );
}

/**
 * The status tables share this key, so its form must be the same in all of them.
 */
function codigoNoErp({ id }: Pedido): string {
  return `ERP-${id}`;
}
