/*
 * Plays the order endpoints of the server for tests and can spoil chosen requests. Each of the
 * three routes first passes `comPercalco`, which may drop the request, refuse it or lose its
 * answer. What gets through reaches `guarda` or, for the audit, a lookup by `uuid`. Both use
 * `guardados`, so an order whose answer was lost can still be found by its key.
 */
import { HttpErrorResponse, type HttpRequest } from '@angular/common/http';
import type { CorpoDoPedido } from '../app/md-brivalo/envio/corpo-do-pedido';
import { ServidorFalso } from './servidor-falso';

/** `cai`: the request does not arrive. `perde`: it is carried out, but its answer gets lost. */
type Percalco = 'cai' | 'perde' | { status: number; mensagem: string };

interface Guardado {
  conteudo: string;
  resposta: { id: number; statusPedido: number };
  corpo: CorpoDoPedido;
}

const PEDIDOS = 'http://fabricante.test/api/pedidoTemp/';

/** Takes orders as the server does: what comes twice under one key counts once. */
export class ServidorDePedidos extends ServidorFalso {
  /** By their keys. */
  readonly guardados = new Map<string, Guardado>();
  /** By the number of the request, from 0. */
  percalcos: Record<number, Percalco> = {};
  /**
   * Shared by the three routes: an audit request also moves on the number that `percalcos` goes
   * by.
   */
  private chamadas = 0;

  constructor() {
    super({
      [`POST ${PEDIDOS}salvar`]: (pedido: HttpRequest<CorpoDoPedido>) => this.comPercalco(() => this.guarda(pedido)),
      [`POST ${PEDIDOS}pedidoOl/salvar`]: (pedido: HttpRequest<CorpoDoPedido>) =>
        this.comPercalco(() => this.guarda(pedido)),
      [`GET ${PEDIDOS}auditoria`]: ({ params }: HttpRequest<unknown>) =>
        this.comPercalco(() => this.guardados.get(params.get('uuid') ?? '')?.resposta ?? {}),
    });
  }

  private comPercalco(responde: () => object): unknown {
    const percalco = this.percalcos[this.chamadas++];
    if (percalco === 'cai') return 0;
    if (typeof percalco === 'object') return new HttpErrorResponse({ status: percalco.status, error: percalco });
    // Runs before `perde` is looked at, so the order is stored although the caller sees no
    // connection.
    const resposta = responde();
    return percalco === 'perde' ? 0 : resposta;
  }

  private guarda({ body, headers }: HttpRequest<CorpoDoPedido>): object {
    const chave = headers.get('Idempotency-Key') ?? '';
    const corpo = body!;
    // JSON drops undefined fields, so a repeat that differs in its sending date alone is the same
    // order; another difference gives 409.
    const conteudo = JSON.stringify({ ...corpo, dataEnvioPedido: undefined });
    const antes = this.guardados.get(chave);
    if (antes && antes.conteudo !== conteudo) {
      return new HttpErrorResponse({ status: 409, error: { mensagem: 'Já chegou.', id: antes.resposta.id } });
    }
    // The first key gets 900, the next 901. A repeat keeps its answer and adds no entry.
    const resposta = antes?.resposta ?? { id: 900 + this.guardados.size, statusPedido: 17 };
    this.guardados.set(chave, { conteudo, resposta, corpo });
    return resposta;
  }
}
