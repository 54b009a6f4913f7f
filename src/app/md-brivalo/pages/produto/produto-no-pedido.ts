/*
 * Takes products into the negotiation window in three ways: one product, several at once, or one
 * chosen in the regulator stock window. The last way first checks whether a kit in the order
 * already brings the product, then goes on through negocia with the stock that was chosen. The
 * other two ask nothing here.
 */
import { inject, Service } from '@angular/core';
import { html } from '../../../public/lib/zumel/html';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { EstoqueReguladorComponent } from '../../components/estoque-regulador/estoque-regulador.component';
import { AbreNegociacao } from '../../components/negociacao/abre-negociacao';
import type { Desfecho } from '../../components/negociacao/negociacao-base';
import type { ProdutoEmNegociacao } from '../../precos/dados-da-negociacao';
import type { Destino } from '../../repositories/linhas-do-destino';
import { KitKaldorUtil } from '../../util/kit-kaldor.util';
import { PedidoUtil } from '../../util/pedido.util';

/** The ways from a listed product into the open order. */
@Service()
export class ProdutoNoPedido {
  private readonly abreNegociacao = inject(AbreNegociacao);
  private readonly janelaService = inject(JanelaService);
  private readonly kitKaldorUtil = inject(KitKaldorUtil);
  private readonly messageService = inject(MessageService);
  private readonly pedidoUtil = inject(PedidoUtil);

  /**
   * Hands on the outcome of the window; ProdutoPage takes undefined to mean that nothing went in.
   */
  negocia(
    produtoListagem: ProdutoEmNegociacao,
    destino: Destino,
    qutEstoqueRegulador = 0,
  ): Promise<Desfecho | undefined> {
    return this.abreNegociacao.abre({ produtoListagem, destino, qutEstoqueRegulador });
  }

  /**
   * The outcome is dropped, so a caller has to look at the order to learn what went in.
   */
  async negociaVarios(multiProdutos: readonly ProdutoEmNegociacao[], destino: Destino): Promise<void> {
    await this.abreNegociacao.abre({ validaMultiItensDetalhes: true, multiProdutos, destino });
  }

  async peloEstoqueRegulador(produto: ProdutoEmNegociacao, destino: Destino): Promise<void> {
    const escolha = await this.janelaService.abreJanela(EstoqueReguladorComponent, { produto, destino });
    // A window closed without a choice ends here, before the question. From here on the product of
    // the choice counts, not the one passed in.
    if (!escolha || !(await this.verificaSeProdutoJaEstaInseridoEmKit(escolha.produto))) return;
    await this.negocia(escolha.produto, destino, escolha.qutEstoque);
  }

  /** False when the seller leaves it at what the order takes of the product in a kit. */
  private async verificaSeProdutoJaEstaInseridoEmKit({ id, nome }: ProdutoEmNegociacao): Promise<boolean> {
    // A kitId of 0 or none means bought outside a kit and does not match. If several kits bring
    // the product, the question names the first one found.
    const doKit = this.pedidoUtil.produtosInseridosPedido().find((linha) => linha.id === id && linha.kitId);
    if (!doKit) return true;
    // The find above has already required a kitId, hence the assertion.
    const kit = await this.kitKaldorUtil.kit(doKit.kitId!, doKit.empresaId);
    const texto = html`<b>${nome}</b> já está no pedido pelo kit <text>${kit.descricao}</text>.<br /><br />Deseja
      inserir também fora do kit?`;
    return this.messageService.alertaComRetorno('atencao', texto, 'Inserir');
  }
}
