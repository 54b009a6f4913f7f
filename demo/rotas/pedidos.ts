/*
 * Receives orders, writes them to the tables that the next download reads, and answers later
 * questions about them. `recebePedido` stores an order as a whole or, through `gravaPorLocal`,
 * once for each stock location; both ways and the basket of `recebeCestaOl` end in `gravaPedido`.
 * That one writes the order, its lines, its first status and its place in the status report, in
 * this order, because the later steps read back the earlier ones. A refusal is a thrown `Recusa`,
 * which ends the call at once.
 */
import type { BancoDaConta } from '../servidor/banco-da-conta.ts';
import { alcanceDe, quemPede } from '../servidor/alcance.ts';
import { exige } from '../servidor/exige.ts';
import { Recusa } from '../../http/resposta.ts';
import type { ChamadaDaConta, RotasDaConta } from '../servidor/sessao.ts';
import { umaVez } from '../servidor/uma-vez.ts';
import { recebePedidoDaVisita } from './agenda.ts';
import { encerraCotacao } from './cotacoes.ts';

/**
 * Fields not named here are kept too: `gravaItem` passes them on to `item_pedido` and reads
 * `tabelaPrecoId` and `percDescontoAplicado` among them.
 */
interface ItemRecebido {
  produtoId: number;
  quantidadeComprada: number;
  /**
   * Counts only when nothing was bought; see `unidadesDe`.
   */
  quantidadeBonificada?: number | null;
  valorLiquidoItem?: number;
  valorSt?: number;
  valorComissao?: number;
  codLocal?: string;
  /**
   * Units in a box. Ignored unless the account counts by volume.
   */
  fatorConversao?: number;
  [campo: string]: unknown;
}

/** For which a better price is asked. */
interface ItemPedido {
  produtoId: number;
  empresaId: number;
  tabelaPrecoId: number;
  /**
   * Used only to name the product in a refusal.
   */
  produtoNomeStr: string;
  valorLiquidoItem: number;
}

interface PedidoRecebido {
  /** The device's; the stored order gets one of the server's. */
  id: number;
  clienteId: number;
  vendedorId: number;
  empresaId: number;
  /** Begins dd/mm/yyyy. */
  dataPedido: string;
  /**
   * Stored as sent, except for a split order, where each location gets the sum of its own lines.
   */
  valorTotal: number;
  agendaId?: number | null;
  /** Key of the main order, on sub-orders only. */
  uuidPrincipal?: string;
  /**
   * BONIFICACAO and TROCA are stored with a value and a commission of 0.
   */
  tipoEnvio?: string;
  codigoPrazo?: number | null;
  /** Its companies, each with a term of its own. */
  pedidosTempMultiempresa?: { codigoPrazo?: number | null }[];
  /**
   * Also the note of each location that has none of its own.
   */
  observacaoPedido?: string;
  itemPedidoDTOs: ItemRecebido[];
  /** PNG data URL. */
  assinatura?: string;
  /** Stock locations, each of which becomes an order of its own. */
  pedidosNEmpresas?: { id: number; codLocal: string; codigoPrazo?: number; observacaoPedido?: string }[];
}

/**
 * `auditoria` looks up keys by this path as well, so route and lookup have to change together.
 */
const ENVIO = 'api/pedidoTemp/salvar';
/** How the ERP begins with every order. The seller's budget stays retained meanwhile. */
const EM_ANALISE = { status: 17, descricaoStatus: 'ANÁLISE DE CRÉDITO', corStatus: '#7a5ba6' };
/** In `pedido`: sent. */
const ENVIADO = 1;

/**
 * The routes that write go through `umaVez`, so that a repeat under the same key gets the first
 * answer and stores nothing new.
 */
export const PEDIDOS: RotasDaConta = {
  [`POST ${ENVIO}`]: umaVez(recebePedido),
  'GET api/pedidoTemp/auditoria': auditoria,
  // For tests: the client's signature under an order.
  'GET demo/assinatura/{pedidoId}': ({ banco, partes, vendedores }) => {
    // The sellers travel as one JSON array, so a list of any length needs a single placeholder. An
    // order of another seller looks the same as one that does not exist.
    const sql = 'SELECT 1 FROM pedido WHERE id = ? AND vendedorId IN (SELECT value FROM json_each(?))';
    if (!banco.linha(sql, Number(partes.pedidoId), JSON.stringify(vendedores)))
      throw new Recusa(404, 'Pedido não encontrado.');
    return banco.documentos('assinatura', partes.pedidoId)[0];
  },
  'GET api/pedidoTemp/status': (chamada) => ({
    pedidos: retornos(chamada, 'retorno_status_pedido', 'pedidoTempId'),
    itens: retornos(chamada, 'retorno_status_item_pedido', 'pedidoId'),
  }),
  'POST api/pedidoTemp/pedidoOl/salvar': umaVez(recebeCestaOl),
  'POST api/pedidoTemp/negociacao/salvar': umaVez(concedeNegociacao),
};

function recebePedido(chamada: ChamadaDaConta) {
  const { banco, corpo } = chamada;
  // A total of 0 and an empty list of lines get past this point, as an order of kits has both.
  // `gravaPedido` decides which empty orders are acceptable.
  const pedido = exige<PedidoRecebido>(corpo, 'clienteId', 'vendedorId', 'dataPedido', 'valorTotal', 'itemPedidoDTOs');
  // An empty list of locations counts as none, and the order stays whole.
  const pedidosNEmpresas = pedido.pedidosNEmpresas?.length ? gravaPorLocal(banco, pedido) : undefined;
  // For a split order, the first location's order stands for all: the visit and the signature are
  // tied to its id.
  const id = pedidosNEmpresas?.[0].retornoPedidoId ?? gravaPedido(banco, pedido, pedido.itemPedidoDTOs);
  // A sub-order comes with a main order that already reports the visit.
  if (pedido.agendaId && !pedido.uuidPrincipal) {
    recebePedidoDaVisita(chamada, { agendaId: pedido.agendaId, clienteId: pedido.clienteId, pedidoId: id });
  }
  // Reached only when the order was stored, since a refusal above throws.
  encerraCotacao(chamada);
  if (pedido.assinatura) banco.guarda('assinatura', { imagem: pedido.assinatura }, { chave: String(id) });
  // Without locations the last field is undefined and drops out of the JSON.
  return { id, statusPedido: EM_ANALISE.status, pedidosNEmpresas };
}

/**
 * Answers the device's id of each location with the id of the order stored for it, in the order
 * received. The list must not be empty, because `recebePedido` takes the first entry.
 */
function gravaPorLocal(banco: BancoDaConta, pedido: PedidoRecebido) {
  const { itemPedidoDTOs: itens, pedidosNEmpresas: locais = [] } = pedido;
  // Checked for all lines before the first order is written. A line without a matching location
  // would otherwise be in none of the orders.
  if (itens.some((item) => !locais.some(({ codLocal }) => codLocal === item.codLocal)))
    throw new Recusa(400, 'Um item não está em nenhum dos locais do pedido.');
  return locais.map(({ id, codLocal, codigoPrazo, observacaoPedido }) => {
    const doLocal = itens.filter((item) => item.codLocal === codLocal);
    // A term of the location also empties the list of company parts, because `prazoMedioDe` would
    // prefer a term found there. Without one, both the header's term and the parts stay in force.
    const proprio = {
      valorTotal: totalDe(doLocal),
      ...(codigoPrazo && { codigoPrazo, pedidosTempMultiempresa: [] }),
      observacaoPedido: observacaoPedido || pedido.observacaoPedido,
    };
    // `proprio` comes last so that it wins over the header.
    return { id, retornoPedidoId: gravaPedido(banco, { ...pedido, ...proprio }, doLocal) };
  });
}

/** The basket goes to the logistics operator by mail and stands among the orders like any other. */
function recebeCestaOl({ banco, corpo }: ChamadaDaConta) {
  // An order like the others, but with its lines under another name, which is why `gravaPedido`
  // takes the lines as a separate argument.
  type Cesta = Omit<PedidoRecebido, 'itemPedidoDTOs'> & { itensPedidoTempOl: ItemRecebido[] };
  const cesta = exige<Cesta>(corpo, 'clienteId', 'vendedorId', 'dataPedido', 'valorTotal', 'itensPedidoTempOl');
  return { id: gravaPedido(banco, cesta, cesta.itensPedidoTempOl) };
}

/** Grants at once whatever covers the cost. */
function concedeNegociacao({ banco, corpo }: ChamadaDaConta) {
  const negociacao = exige<{ clienteId: number; produtosNegociacao: ItemPedido[] }>(
    corpo,
    'clienteId',
    'produtosNegociacao',
  );
  const { clienteId } = negociacao;
  // Only for the text of the answer, which falls back on the client's number.
  const cliente = banco.linha<{ razaoSocial: string }>('SELECT razaoSocial FROM CLIENTE WHERE id = ?', clienteId);
  for (const {
    produtoId,
    empresaId,
    tabelaPrecoId,
    produtoNomeStr,
    valorLiquidoItem,
  } of negociacao.produtosNegociacao) {
    // The cost depends on product, company and price table together.
    const preco = banco.linha<{ precoCusto: number }>(
      'SELECT precoCusto FROM TABELA_PRECO_PRODUTO WHERE produtoId = ? AND empresaId = ? AND tabelaPrecoId = ?',
      produtoId,
      empresaId,
      tabelaPrecoId,
    );
    // A price equal to the cost passes. One product below it refuses the whole request, as nothing
    // is stored until the loop is through.
    if (preco && valorLiquidoItem < preco.precoCusto)
      throw new Recusa(422, `O preço pedido para ${produtoNomeStr} fica abaixo do custo.`);
  }
  return {
    codNeg: banco.guarda('negociacao', negociacao),
    mensagem: 'Negociação concedida!',
    observacao: `Os preços valem para ${cliente?.razaoSocial ?? `o cliente ${clienteId}`}.`,
  };
}

/** Stores an order as the next download brings it, and answers its id. */
function gravaPedido(
  banco: BancoDaConta,
  pedido: Omit<PedidoRecebido, 'itemPedidoDTOs'>,
  itens: ItemRecebido[],
): number {
  // An order of kits alone has no line and no value of its own.
  if (!itens.length && (pedido.valorTotal || pedido.uuidPrincipal)) throw new Recusa(400, 'O pedido não tem itens.');
  // Read for the check below: here a `statusAtivo` of 1 is what blocks a client, whatever the name
  // suggests.
  const cliente = banco.linha<{ statusAtivo: number }>(
    'SELECT statusAtivo FROM CLIENTE WHERE id = ?',
    pedido.clienteId,
  );
  if (cliente?.statusAtivo === 1) throw new Recusa(422, 'O cliente está bloqueado para pedidos.');
  // What is given away or exchanged is no sale.
  const vendido = pedido.tipoEnvio === 'BONIFICACAO' || pedido.tipoEnvio === 'TROCA' ? 0 : 1;
  // `vendido` takes value and commission of a gift or exchange to 0, but its weight still counts
  // because the goods travel. "23/12/2026 14:05" is stored as "2026-12-23 00:00:00", or as the
  // bare date for VORLAN.
  const id = banco.insere('pedido', {
    clienteId: pedido.clienteId,
    vendedorId: pedido.vendedorId,
    empresaId: pedido.empresaId,
    pedidoTempId: pedido.id,
    dataPedido: `${dia(pedido.dataPedido)}${banco.conta.emTipoIntegracao === 'VORLAN' ? '' : ' 00:00:00'}`,
    valor: pedido.valorTotal * vendido,
    valor_comissao: itens.reduce((total, item) => total + (item.valorComissao ?? 0), 0) * vendido,
    statusPedido: ENVIADO,
    prazoMedio: prazoMedioDe(banco, pedido),
    obsNota: pedido.observacaoPedido ?? '',
    pesoBruto: itens.reduce((kg, item) => kg + unidadesDe(banco, item) * pesoDaUnidade(banco, item), 0),
  });
  // Before the status report, which copies the lines from `item_pedido`.
  for (const item of itens) gravaItem(banco, id, item);
  // Here `pedidoTempId` is the server's id, by which the status route searches. The column of that
  // name in `pedido` holds the device's id instead.
  banco.insere('retorno_status_pedido', { ...EM_ANALISE, pedidoTempId: id, pedidoIdRetorno: `ERP-${id}` });
  poeNoRelatorioDeStatus(banco, id);
  return id;
}

/**
 * Reads back the stored rows rather than the received ones, so the report shows the same values as
 * the order: 0 for a gift, names from the product table, and units instead of boxes.
 */
function poeNoRelatorioDeStatus(banco: BancoDaConta, pedidoId: number): void {
  const situacao = EM_ANALISE.descricaoStatus;
  const pedido = banco.linha<{ cod_pedido: string }>(
    `SELECT 'ERP-' || id AS cod_pedido, vendedorId AS cod_vendedor, substr(dataPedido, 1, 10) AS data_digitacao,
            valor AS valor_total FROM pedido WHERE id = ?`,
    pedidoId,
  )!;
  // The code, such as "ERP-12", is the same as `pedidoIdRetorno` in the order's status.
  banco.insere('pedidos_status', { ...pedido, situacao });
  const itens = banco.linhas(
    `SELECT produtoId, produtoNome AS nomeProduto, quantidade, valorLiquidoItem AS valor
       FROM item_pedido WHERE pedidoId = ? ORDER BY id`,
    pedidoId,
  );
  // `COD_PEDIDO` ties each line to its order in the report.
  for (const item of itens) banco.insere('itens_pedidos_status', { ...item, COD_PEDIDO: pedido.cod_pedido, situacao });
}

/** In days. The header has the code of its term, or the id of a condition that has the same code; a company part the term's id. */
function prazoMedioDe(
  banco: BancoDaConta,
  { codigoPrazo, empresaId, pedidosTempMultiempresa = [] }: Omit<PedidoRecebido, 'itemPedidoDTOs'>,
): number {
  // The first part that has a term decides; parts with null or 0 are passed over.
  const daEmpresa = pedidosTempMultiempresa.find((parte) => parte.codigoPrazo)?.codigoPrazo;
  // For WENDRO the header's number is an id of `PRAZO_PAGAMENTO`, so each row of `prazo` is
  // matched through the condition that shares its code.
  const doCabecalho =
    banco.conta.emTipoIntegracao === 'WENDRO'
      ? '(SELECT id FROM PRAZO_PAGAMENTO WHERE codigoPrazo = prazo.codigoPrazo)'
      : 'codigoPrazo';
  // The comparison in `ORDER BY` gives 0 for the order's own company and 1 for another, so its own
  // term comes first and the lowest id settles ties.
  const prazo = banco.linha<{ dias: number }>(
    `SELECT prazoMedio AS dias FROM prazo WHERE ${daEmpresa ? 'id' : doCabecalho} = ? ORDER BY empresaId <> ?, id`,
    daEmpresa ?? codigoPrazo ?? 0,
    empresaId ?? 0,
  );
  // An order without a term, or with an unknown one, counts as 0 days.
  return prazo?.dias ?? 0;
}

/** In kg. */
function pesoDaUnidade(banco: BancoDaConta, { produtoId }: ItemRecebido): number {
  // An unknown product weighs 0 here; `gravaItem` refuses it afterwards.
  return banco.linha<{ peso: number }>('SELECT pesoBruto AS peso FROM PRODUTO WHERE id = ?', produtoId)?.peso ?? 0;
}

/** Those that the price is for. Where the volume counts, the device sends boxes. */
function unidadesDe({ conta }: BancoDaConta, item: ItemRecebido): number {
  const { quantidadeComprada, quantidadeBonificada, fatorConversao } = item;
  // A missing factor or one of 0 counts as 1. With the flag set, 3 boxes with a factor of 12 are
  // 36 units; without it they remain 3.
  const porCaixa = (conta.flags.usaRegraVolumeSankhya && fatorConversao) || 1;
  // The bonus quantity replaces a bought quantity of 0 and is not added to one: 3 bought and 1
  // free give 3, while 0 bought and 2 free give 2.
  return (quantidadeComprada || (quantidadeBonificada ?? 0)) * porCaixa;
}

function gravaItem(banco: BancoDaConta, pedidoId: number, item: ItemRecebido): void {
  // The names are copied into the line. The left join keeps a product that has no manufacturer.
  const produto = banco.linha(
    `SELECT p.nome AS produtoNome, p.nomeGrupoProduto AS grupoNome, f.nome AS fabricanteNome
       FROM PRODUTO p LEFT JOIN fabricante f ON f.id = p.fabricanteId WHERE p.id = ?`,
    item.produtoId,
  );
  if (!produto) throw new Recusa(422, `O produto ${item.produtoId} não está mais à venda.`);
  // The id may belong to either kind of price table, and `?1` binds it for both. A line without
  // one searches for 0 and, if nothing is found, gets an empty description.
  const tabela = banco.linha<{ descricao: string }>(
    `SELECT descricao FROM TABELA_PRECO WHERE id = ?1
      UNION ALL SELECT descricao FROM TABELA_PRECO_SO WHERE id = ?1`,
    Number(item.tabelaPrecoId ?? 0),
  );
  // The device's own line id is left out, so that it cannot become the id of the stored row.
  const { id: _daLinhaNoAparelho, ...daLinha } = item;
  // The order of the spreads matters: product names, `pedidoId` and the converted quantity come
  // after the received fields and replace any that the device sent under the same names.
  banco.insere('item_pedido', {
    tabelaPrecoDescricao: tabela?.descricao ?? '',
    ...daLinha,
    ...produto,
    pedidoId,
    quantidade: unidadesDe(banco, item),
    percentualDescontoAplicado: item.percDescontoAplicado,
  });
}

/** The answer that an order got, for a device that never received it. */
function auditoria({ banco, query, vendedores }: ChamadaDaConta) {
  // The order's id is taken out of the stored JSON answer, so that the join can limit the lookup
  // to orders of the sellers in reach. An unknown key and an order of another seller both find
  // nothing.
  const guardada = banco.linha<{ resposta: string }>(
    `SELECT c.resposta FROM chave c JOIN pedido p ON p.id = c.resposta ->> 'id'
      WHERE c.caminho = ? AND c.chave = ? AND p.vendedorId IN (SELECT value FROM json_each(?))`,
    ENVIO,
    exige<typeof query>(query, 'uuid').uuid,
    JSON.stringify(vendedores),
  );
  return guardada && JSON.parse(guardada.resposta);
}

/**
 * Table and column become part of the SQL text, so they have to be fixed names as in `PEDIDOS`.
 * Values from the request are bound.
 */
function retornos({ banco, login, query, vendedores }: ChamadaDaConta, tabela: string, coluna: string) {
  // "12,13" becomes [12, 13].
  const pedidos = exige<typeof query>(query, 'pedidosIds').pedidosIds.split(',').map(Number);
  // The first value bound is for the condition from `alcanceDe`, so the ids take `?2`.
  return banco.linhas(
    `SELECT t.* FROM ${tabela} t WHERE t.${coluna} IN (SELECT value FROM json_each(?2)) AND ${alcanceDe(tabela, [])}`,
    quemPede(login, vendedores),
    JSON.stringify(pedidos),
  );
}

/** "23/12/2026 14:05" → "2026-12-23" */
function dia(texto: string): string {
  // Cuts off a time by length, which needs days and months of two digits.
  return texto.slice(0, 10).split('/').reverse().join('-');
}

/**
 * The tax in `valorSt` is per unit like the price, and either counts as 0 when missing. Two units
 * at 11 and two at 12 give 46.
 */
function totalDe(itens: ItemRecebido[]): number {
  const total = itens.reduce(
    (soma, { quantidadeComprada, valorLiquidoItem = 0, valorSt = 0 }) =>
      soma + quantidadeComprada * (valorLiquidoItem + valorSt),
    0,
  );
  // Back to whole cents, as sums of fractions drift: 3 × 0.1 gives 0.30000000000000004 and is
  // stored as 0.3.
  return Math.round(total * 100) / 100;
}
