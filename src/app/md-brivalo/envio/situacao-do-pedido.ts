import { inject, Service } from '@angular/core';
import { FalhaServidor } from '../../public/lib/zumel/api.service';
import { FalhaExplicada } from '../../public/lib/zumel/falha-explicada';
import { html, type TextoHtml } from '../../public/lib/zumel/html';
import { MessageService } from '../../public/lib/zumel/message.service';
import type { PedidoTempModel } from '../model/pedido.model';
import { type Permissao, permissao } from '../regras/permissoes-do-pedido';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { PagamentoDoPedido, PagamentoNaoPassou } from './pagamento-do-pedido';
import { PedidoDaCotacao } from './pedido-da-cotacao';

/** The order does not allow it as it stands. */
class NaoPode extends FalhaExplicada {}

/** The button that goes on. */
const SEGUE = {
  mudar: 'Abrir',
  excluir: 'Excluir',
  enviar: 'Enviar',
  cotar: 'Criar cotação',
  cobrar: 'Cobrar',
} as const;

type Passo = keyof typeof SEGUE;

/**
 * Asked before every step with an order that its client may have acted on: he pays and answers behind links, and the
 * device doesn't hear of it by itself.
 */
@Service()
export class SituacaoDoPedido {
  private readonly messageService = inject(MessageService);
  private readonly pagamentoDoPedido = inject(PagamentoDoPedido);
  private readonly pedidoDaCotacao = inject(PedidoDaCotacao);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);

  /** What the order allows once the server has been asked. Fails when that cannot be found out. */
  async permissao(id: number, acao: Passo): Promise<Permissao> {
    const semPerguntar = permissao(await this.le(id), acao);
    if (semPerguntar.recusa) return semPerguntar;
    const pago = await this.pagamentoDoPedido.confere(id).catch(async (erro: unknown) => {
      // Without a connection he may open it all the same: what changes is compared with the payment when it is sent.
      if (acao === 'mudar' && erro instanceof FalhaServidor) return false;
      if (erro instanceof FalhaServidor) {
        throw new NaoPode(`O cliente pode ter pago o pedido #${id}. É preciso conferir antes: ${erro.message}`);
      }
      if (!(erro instanceof PagamentoNaoPassou) || acao === 'enviar') throw erro;
      await this.messageService.alertaComOk('atencao', erro.message);
      return false;
    });
    // It goes as it stands. Whoever has paid has agreed to that.
    const confereCotacao =
      !pago &&
      (acao === 'enviar' || acao === 'cobrar') &&
      !(await this.pagamentoDoPedido.pagoEmOutroAparelho(await this.le(id)));
    const recusados = confereCotacao ? await this.pedidoDaCotacao.confere(await this.le(id)) : [];
    if (recusados.length) {
      throw new NaoPode(
        `O cliente recusou na cotação: ${recusados.join(', ')}. Abra "Cotações" e toque em "Fazer pedido" para tirar do pedido #${id}.`,
      );
    }
    return permissao(await this.le(id), acao);
  }

  /** Whether the seller goes on after what he has to know. Fails where he can't, and says why. */
  async confirma(id: number, acao: Exclude<Passo, 'mudar'>): Promise<boolean> {
    const { recusa, perguntas } = await this.permissao(id, acao);
    if (recusa) throw new NaoPode(recusa);
    return this.pergunta(id, acao, perguntas);
  }

  /** The same before an order opens. One that may not change opens for reading. */
  async confirmaAbertura(id: number): Promise<boolean> {
    const { recusa, perguntas } = await this.permissao(id, 'mudar');
    return recusa !== undefined || this.pergunta(id, 'mudar', perguntas);
  }

  private async pergunta(id: number, acao: Passo, perguntas: readonly TextoHtml[]): Promise<boolean> {
    if (!perguntas.length) return true;
    const texto = html`<text>Pedido #${id}</text>${perguntas.map((pergunta) => html`<br /><br />${pergunta}`)}`;
    return this.messageService.alertaComRetorno('atencao', texto, SEGUE[acao]);
  }

  private async le(id: number): Promise<PedidoTempModel> {
    const pedido = await this.pedidoTempRepository.findOne(id);
    if (!pedido) throw new NaoPode(`O pedido #${id} não está mais neste aparelho.`);
    return pedido;
  }
}
