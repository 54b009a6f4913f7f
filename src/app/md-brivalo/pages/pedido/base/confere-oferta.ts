/*
 * Tells why the open order cannot be finished on its present terms, or gives undefined. It takes
 * the order and its company parts from PedidoUtil, reads the totals, works out which term applies
 * to each part, and hands everything to recusaDaOferta, which decides. Nothing is stored on the
 * way.
 */
import { inject, Service } from '@angular/core';
import type { TextoHtml } from '../../../../public/lib/zumel/html';
import { IntegracaoDaConta } from '../../../contrato/integracao-da-conta';
import { recusaDaOferta } from '../../../regras/checagens-do-pedido';
import { prazoDaParte } from '../../../regras/prazos';
import { ParcelasDoPedido } from '../../../util/parcelas-do-pedido';
import { PedidoUtil } from '../../../util/pedido.util';
import { CondicoesDaConta } from './condicoes-da-conta';
import { PrazosDoPedido } from './prazos-do-pedido';
import { LeitorDosTotais } from './totais-leitor';

/** Whoever offers the open order to its client should know whether it can be finished as it is offered. */
@Service()
export class ConfereOferta {
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly condicoesDaConta = inject(CondicoesDaConta);
  private readonly leitor = inject(LeitorDosTotais);
  private readonly prazosDoPedido = inject(PrazosDoPedido);
  private readonly parcelasDoPedido = inject(ParcelasDoPedido);

  /** Undefined: as far as its terms and minimum values go, it can. */
  async recusa(): Promise<TextoHtml | undefined> {
    const pedido = this.pedidoUtil.pedidoTemp();
    // Without a stored order there is nothing to refuse, so the answer is the same as for a good
    // one.
    if (!pedido?.id) return undefined;
    const integracao = this.integracaoDaConta.atual;
    // Has to be complete before the parts are handled, because the terms of each part are read
    // with these totals in hand.
    const lidos = await this.leitor.le(pedido, this.pedidoUtil.pedidosTempMultiempresa(), integracao);
    const venda = { pedido, cliente: this.pedidoUtil.cliente(), lidos };
    const comPrazo = await this.parcelasDoPedido.comPrazo(pedido, this.pedidoUtil.pedidosTempMultiempresa());
    // The parts are read side by side, yet Promise.all keeps them in the order of comPrazo.
    const partes = await Promise.all(
      comPrazo.map(async (parte) => {
        const oferecidos = await this.prazosDoPedido.le(parte, venda);
        // The header's term goes along as well, so that a part without a choice of its own can
        // still get one.
        const prazoSelecionado = prazoDaParte(oferecidos.prazos, parte, pedido.codigoPrazo);
        return { ...parte, ...oferecidos, prazoSelecionado, saidaSemPrazo: '' };
      }),
    );
    const outrosPrazos = await (await this.condicoesDaConta.atuais()).outrosPrazos(pedido, comPrazo);
    const { quantidadeItens, valorTotal } = pedido;
    return recusaDaOferta({ ...lidos, integracao, partes, outrosPrazos, quantidadeItens, valorTotal });
  }
}
