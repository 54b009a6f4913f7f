/*
 * Simulates in memory the HTTP server that the order app talks to, and plays the clients and the
 * ERP behind it. A request enters at `respostaDe`, which may let a queued mishap befall it;
 * `atende` then picks a handler by method and resource, and the handler reads or changes the lists
 * of orders, offers and payment links. Refusals are returned as values, not thrown. Between
 * requests a test calls `clienteResponde`, `clientePaga`, `erpDecide` or `perdeOUltimo`, which
 * change the same lists, so that the app finds the change when it next asks.
 */
import { HttpErrorResponse, type HttpRequest } from '@angular/common/http';
import type { CorpoDoPedido } from '../../app/md-brivalo/envio/corpo-do-pedido';
import type { Cotacao, NovaCotacao, PedidoCotado } from '../../app/md-brivalo/envio/cotacao.service';
import { DESCONHECIDO, type Pagamento, type RespostaDoPagamento } from '../../app/md-brivalo/envio/pagamento.service';
import type { PedidoTempModel } from '../../app/md-brivalo/model/pedido.model';
import { reais } from '../../app/public/util/reais';
import { ServidorFalso } from '../servidor-falso';
import type { Sorteio } from '../sorteio';

/**
 * Only requests under this prefix use up an entry of `percalcos`.
 */
const API = 'http://fabricante.test/api/';
const DE_OUTRO = 'Este vendedor não pertence ao seu login.';

/**
 * What befalls a request. `cai`: it does not arrive. `barra`: something on the way refuses it. `perde`, `quebra`: it is
 * carried out, but its answer gets lost or is an error.
 */
export type Percalco = 'cai' | 'barra' | 'perde' | 'quebra' | undefined;

/**
 * An accepted order. `chave` is the idempotency key it came with, `conteudo` the text a resend is
 * compared with, `resposta` the answer a resend gets again.
 */
interface Recebido {
  chave: string;
  conteudo: string;
  resposta: { id: number; statusPedido: number };
  corpo: CorpoDoPedido;
  /** The state of each order that the ERP has made of it. */
  noErp: readonly string[];
}

/**
 * A charge for an order. One that is paid at once is kept here too, as 'pago' from the start.
 */
interface Link {
  codigoUrl: string;
  pedidoUuid: string;
  clienteId: number;
  valor: number;
  /** The note of the order that it was made for. */
  nota: string;
  /**
   * Goes from 'aberto' to 'pago' when the client pays, or to 'encerrado' when the same order is
   * charged anew.
   */
  estado: 'aberto' | 'pago' | 'encerrado';
}

/** The server, with the clients behind their links and the office. Orders are told apart by their notes. */
export class Distribuidora extends ServidorFalso {
  /**
   * In order of arrival; `perdeOUltimo` takes the last entry for the latest.
   */
  recebidos: Recebido[] = [];
  cotacoes: (Cotacao & { vendedorId: number })[] = [];
  readonly links: Link[] = [];
  /** Those of the login. */
  vendedores = [57, 58];
  foraDeVenda = 0;
  /** Of the next requests, one after the other. */
  percalcos: Percalco[] = [];
  /** Those that have come since somebody looked. */
  caidos: string[] = [];
  /** The order with a key on the device. */
  pedidoDe: (chave: string) => Promise<PedidoTempModel | undefined> = async () => undefined;
  /** What clients have refused, as long as nobody has offered or put it back since. */
  readonly recusados = new Map<string, Set<string>>();
  /** Keys of the offers whose link a client has got. */
  readonly compartilhadas = new Set<string>();
  /**
   * Shared by orders and offers, so that a higher id means a later one, on which `perdeOUltimo`
   * relies. The first id given is 901.
   */
  private ultimoId = 900;

  protected override async respostaDe(pedido: HttpRequest<unknown>): Promise<unknown> {
    const endereco = pedido.url.replace(API, '');
    // An undefined entry uses up its turn as well and lets the request through, so a queue can
    // place a mishap at, say, the third request.
    const percalco = pedido.url.startsWith(API) ? this.percalcos.shift() : undefined;
    if (percalco) this.caidos.push(`${percalco}: ${pedido.method} ${endereco}`);
    if (percalco === 'cai') return 0;
    if (percalco === 'barra') return 403;
    // The first two mishaps have returned by now and leave the state untouched; the other two come
    // after the work is done. An order sent under 'perde' is therefore in `recebidos` although its
    // sender got 0, and the resend meets it there.
    const resposta = await this.atende(pedido, endereco.split('/'));
    if (percalco === 'perde') return 0;
    return percalco === 'quebra' ? 500 : resposta;
  }

  /**
   * The path 'cotacao/905' comes in as `recurso` 'cotacao' and `resto` '905'.
   */
  private atende({ method, params, body, headers }: HttpRequest<unknown>, [recurso, resto]: string[]): unknown {
    // Null for a request without the header; just the two handlers that store something under a
    // key use it.
    const chave = headers.get('Idempotency-Key')!;
    switch (`${method} ${recurso}`) {
      case 'POST pedidoTemp':
        return this.recebe(chave, body as CorpoDoPedido);
      case 'GET pedidoTemp':
        return resto === 'status'
          ? { pedidos: this.retornos(params.get('pedidosIds')!.split(',').map(Number)), itens: [] }
          : this.procura(params.get('uuid'));
      case 'POST cotacao':
        return this.cota(chave, body as NovaCotacao);
      case 'GET cotacao':
        return this.cotacoesDe(Number(params.get('vendedorId')));
      case 'DELETE cotacao':
        // Deleting an id that is already gone changes nothing and gets the same answer, so the
        // request can be repeated.
        this.cotacoes = this.cotacoes.filter(({ id }) => id !== Number(resto));
        return { id: Number(resto) };
      case 'POST pagamento':
        return this.cobra(body as Pagamento);
      case 'GET pagamento':
        return this.pagamentoDe(resto);
      case 'POST tokentovtx':
        return {};
      default:
        return 404;
    }
  }

  private recebe(chave: string, corpo: CorpoDoPedido): unknown {
    // Three fields are blanked, so a resend that differs in these alone still counts as the same
    // order.
    const conteudo = JSON.stringify({ ...corpo, dataEnvioPedido: '', agendaId: 0, clienteRazaoSocialStr: '' });
    if (!this.vendedores.includes(corpo.vendedorId)) return recusa(403, DE_OUTRO);
    // Looked up before the product check: an order that has arrived keeps its answer even if one
    // of its products goes off sale later.
    const antes = this.recebidos.find((pedido) => pedido.chave === chave);
    if (antes)
      return antes.conteudo === conteudo ? antes.resposta : recusa(409, 'Já chegou.', { id: antes.resposta.id });
    if (corpo.itemPedidoDTOs.some(({ produtoId }) => produtoId === this.foraDeVenda)) {
      return recusa(422, `O produto ${this.foraDeVenda} não está mais à venda.`);
    }
    const resposta = { id: ++this.ultimoId, statusPedido: 17 };
    this.recebidos.push({ chave, conteudo, resposta, corpo, noErp: ['EM ANÁLISE'] });
    // An order made from an offer comes with the offer's uuid as its key. That closes the offer,
    // which then drops out of `abertas` and `pendentes`.
    for (const cotacao of this.cotacoes) if (cotacao.uuid === chave) cotacao.status = 'FINALIZADA';
    return resposta;
  }

  private procura(uuid: string | null): unknown {
    const achado = this.recebidos.find(({ chave }) => chave === uuid);
    // An unknown key and an order of a seller outside the login get the same empty object, not an
    // error.
    return achado && this.vendedores.includes(achado.corpo.vendedorId) ? achado.resposta : {};
  }

  private retornos(ids: readonly number[]): object[] {
    return this.recebidos
      .filter(({ resposta }) => ids.includes(resposta.id))
      .flatMap(({ resposta: { id }, noErp }) =>
        noErp.map((descricaoStatus, i) => ({
          ...{ pedidoTempId: id, pedidoIdRetorno: `${id}-${i}`, descricaoStatus },
          ...{ status: 17, corStatus: '', quantidadeCortada: 0 },
        })),
      );
  }

  private cota(uuid: string, nova: NovaCotacao): unknown {
    const antes = this.cotacoes.find((cotacao) => cotacao.uuid === uuid);
    if (antes?.status === 'FINALIZADA') return recusa(409, 'Já virou um pedido.', { id: antes.id });
    // An offer made again under its uuid keeps its id and replaces the earlier one; the counter
    // moves only for a new offer.
    const id = antes?.id ?? ++this.ultimoId;
    this.recusados.delete(notaDe(nova));
    this.cotacoes = this.cotacoes.filter((cotacao) => cotacao !== antes);
    this.cotacoes.push({ ...nova, id, uuid, dataCriacao: '', dataAtualizacao: '' });
    return { id, uuid };
  }

  private cotacoesDe(vendedorId: number): unknown {
    if (!this.vendedores.includes(vendedorId)) return recusa(403, DE_OUTRO);
    return this.abertas().filter((cotacao) => cotacao.vendedorId === vendedorId);
  }

  private async cobra({ tipo, pedidoUuid, cartao, pagamentoUrl }: Pagamento): Promise<unknown> {
    const doPedido = this.links.filter((link) => link.pedidoUuid === pedidoUuid);
    const pago = doPedido.find(({ estado }) => estado === 'pago');
    // A paid order is not charged twice: the request gets the answer of the payment already made.
    if (pago) return respostaDo(pago);
    for (const link of doPedido) link.estado = 'encerrado';
    // `pedidoDe` has to be set before a charge comes, since its default finds no order and there
    // would be nothing to take the client and the note from.
    const { clienteId, observacaoPedido: nota } = (await this.pedidoDe(pedidoUuid))!;
    const link: Link = {
      ...{ codigoUrl: `l${this.links.length}`, pedidoUuid, clienteId, nota },
      valor: pagamentoUrl?.valorPedido ?? cartao!.valorPedido,
      estado: tipo === 3 ? 'aberto' : 'pago',
    };
    this.links.push(link);
    return respostaDo(link);
  }

  private pagamentoDe(codigo: string): unknown {
    const links = this.links.filter(({ codigoUrl, pedidoUuid }) => codigoUrl === codigo || pedidoUuid === codigo);
    if (!links.length) return recusa(404, DESCONHECIDO);
    // A code matches one link, but an order's key may match several. The paid one wins, wherever
    // it stands; otherwise the first made answers.
    return respostaDo(links.find(({ estado }) => estado === 'pago') ?? links[0]);
  }

  /** Offers that no order has come of yet. */
  abertas() {
    return this.cotacoes.filter(({ status }) => status !== 'FINALIZADA');
  }

  /** Those that a client can answer. */
  pendentes() {
    return this.cotacoes.filter(({ status, uuid }) => status === 'PENDENTE' && this.compartilhadas.has(uuid));
  }

  /**
   * The default for `aceita` is drawn on entry, even if no offer is pending. 'tudo' stands twice
   * and so weighs double.
   */
  clienteResponde(um: Sorteio, aceita = um(['tudo', 'tudo', 'parte', 'nada'])): string | undefined {
    const pendentes = this.pendentes();
    if (!pendentes.length) return undefined;
    const cotacao = um(pendentes);
    const pedido = JSON.parse(cotacao.json) as PedidoCotado;
    const { itemPedidoDTOs: itens, clienteId, observacaoPedido } = pedido;
    const recusados = aceita === 'tudo' ? [] : aceita === 'nada' ? itens : [um(itens)];
    for (const item of recusados) item.itemPedidoTempHelperCodNeg = 'RE';
    Object.assign(cotacao, { status: 'EM_ANALISE', json: JSON.stringify(pedido) });
    const saem = itens.filter((item) => recusados.includes(item) || (item.kitId && recusados.some((r) => r.kitId)));
    this.recusados.set(observacaoPedido, new Set(saem.map(({ produtoId }) => `${produtoId} para ${clienteId}`)));
    return `aceita ${aceita} da cotação ${cotacao.id}`;
  }

  clientePaga(um: Sorteio): string | undefined {
    const abertos = this.links.filter(({ estado }) => estado === 'aberto');
    if (!abertos.length) return undefined;
    const link = um(abertos);
    link.estado = 'pago';
    return `${link.clienteId}: ${reais(link.valor)} (${link.nota})`;
  }

  erpDecide(um: Sorteio): string | undefined {
    if (!this.recebidos.length) return undefined;
    const recebido = um(this.recebidos);
    recebido.noErp = um([['FATURADO'], ['CORTADO'], ['DEVOLVIDO'], ['FATURADO', 'CORTADO']]);
    return `${recebido.resposta.id}: ${recebido.noErp.join(' e ')}`;
  }

  /**
   * It is set back to an earlier hour: what came last is gone, an order or what hangs on one, and the later offers.
   * Numbers are given again. Answers the notes of what was lost whole; undefined: there was nothing to lose.
   */
  perdeOUltimo(): string[] | undefined {
    const ultimo = this.recebidos.at(-1);
    if (!ultimo) return undefined;
    // With the last order at 905, offer 907 is lost and offer 903 stays.
    const perdidas = this.cotacoes.filter(({ id }) => id > ultimo.resposta.id);
    // What hangs on an order has a key that begins with the order's own, so it goes along with it.
    this.recebidos = this.recebidos.filter(({ chave }) => !chave.startsWith(ultimo.chave));
    this.cotacoes = this.cotacoes.filter((cotacao) => !perdidas.includes(cotacao));
    // If 903 is the highest id left, the next is 904; with both lists empty the count starts from
    // 900 again.
    this.ultimoId = Math.max(900, ...this.recebidos.map((r) => r.resposta.id), ...this.cotacoes.map(({ id }) => id));
    return [...(ultimo.corpo.tipoEnvio === 'PEDIDO' ? [ultimo.corpo.observacaoPedido] : []), ...perdidas.map(notaDe)];
  }
}

function respostaDo({ codigoUrl, estado, valor }: Link): RespostaDoPagamento {
  // A closed link is answered like an open one, as still waiting; the amount is given only once
  // paid.
  return estado === 'pago'
    ? { statusPagamento: 'APROVADO', valorPago: valor, codigoUrl }
    : { statusPagamento: 'AGUARDANDO', codigoUrl };
}

function recusa(status: number, mensagem: string, resto = {}): HttpErrorResponse {
  return new HttpErrorResponse({ status, error: { mensagem, ...resto } });
}

/** That of the order that was offered. */
export function notaDe({ json }: Pick<Cotacao, 'json'>): string {
  return (JSON.parse(json) as PedidoCotado).observacaoPedido;
}
