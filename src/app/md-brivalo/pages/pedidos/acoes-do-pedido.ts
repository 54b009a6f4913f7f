/*
 * Decides which buttons an order in the list shows and carries out what they do. `oferece`
 * prepares three lists of actions and returns a function that picks one by the status of the order
 * and its number on the server. The actions call the `touch` members, which pass the work on to
 * the services for opening, sending, cloning, deleting and exporting. Invoice and payment slip
 * first go through `daParte`, because one order may have become several on the server.
 */
import { inject, Service } from '@angular/core';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import type { AcaoDaLinha } from '../../../public/lista/linha.component';
import { DetalhePedidoComponent } from '../../components/pedido-leitura/detalhe-pedido.component';
import { BoletoFileUtil } from '../../documentos/boleto-file.util';
import { ExportaPedido } from '../../documentos/exporta-pedido';
import { NotaFileUtil } from '../../documentos/nota-file.util';
import { EnvioDePedidos } from '../../envio/envio-de-pedidos';
import { ExcluiPedido } from '../../envio/exclui-pedido';
import { NOMES_DOS_SUBPEDIDOS } from '../../envio/textos-do-envio';
import { IntegracaoDaConta } from '../../contrato/integracao-da-conta';
import { EnumStatusPedido } from '../../model/pedido.model';
import type { PedidoDoCartao } from '../../repositories/pedido-temp.repository';
import { RetornosDosPedidos } from '../../repositories/retornos-dos-pedidos';
import { AbrePedido } from '../pedido/abre-pedido';
import { ClonaPedido } from './clona-pedido';

type Acao = AcaoDaLinha<PedidoDoCartao>;

/** What can be done with one order of the list. */
@Service()
export class AcoesDoPedido {
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly abrePedido = inject(AbrePedido);
  private readonly boletoFileUtil = inject(BoletoFileUtil);
  private readonly clonaPedido = inject(ClonaPedido);
  private readonly envioDePedidos = inject(EnvioDePedidos);
  private readonly excluiPedido = inject(ExcluiPedido);
  private readonly exportaPedido = inject(ExportaPedido);
  private readonly janelaService = inject(JanelaService);
  private readonly messageService = inject(MessageService);
  private readonly notaFileUtil = inject(NotaFileUtil);
  private readonly retornosDosPedidos = inject(RetornosDosPedidos);

  /** `daVisita`: the visit from whose screen it is opened. */
  readonly touchDetalharPedidoSelecionado = toque('abrir o pedido!', ({ id }: PedidoDoCartao, daVisita?: number) =>
    this.abrePedido.abrirPedido(id, daVisita),
  );

  /** An order that is still open is refused with a notice. */
  readonly touchEnviarPedidoSelecionado = toque('enviar o pedido!', ({ id }: PedidoDoCartao) =>
    this.envioDePedidos.enviarPedidoTempPronto(id),
  );

  readonly touchClonarPedidoSelecionado = toque('clonar o pedido!', (pedido: PedidoDoCartao) =>
    this.clonaPedido.clona(pedido),
  );

  readonly touchExcluirPedidoSelecionado = toque('excluir o pedido!', ({ id }: PedidoDoCartao) =>
    this.excluiPedido.exclui(id),
  );

  /**
   * The setting of the account is read at the tap, so it is the one then in force.
   */
  readonly touchExportarPedido = toque('exportar o pedido!', ({ id }: PedidoDoCartao) =>
    this.integracaoDaConta.atual.exportaSoPdf
      ? this.exportaPedido.exportarPdfPedidoIvra(id)
      : this.exportaPedido.exportarPdfOuPlanilhaDoPedido(id),
  );

  readonly touchDetalharItensRetornoPedido = toque('abrir os itens!', (pedidoSelecionado: PedidoDoCartao) =>
    this.janelaService.mostraJanela(DetalhePedidoComponent, { pedidoSelecionado }),
  );

  /** The actions that an order in its present state offers. `mudou` follows those that change orders. */
  oferece(mudou: () => Promise<void>): (pedido: PedidoDoCartao) => readonly Acao[] {
    // `mudou` runs after the action has ended well. If the action rejects, it is skipped and the
    // error goes on to the caller.
    const comMudanca = (toca: (pedido: PedidoDoCartao) => Promise<void>) => (pedido: PedidoDoCartao) =>
      toca(pedido).then(mudou);
    // Passes on the order alone, so `daVisita` stays undefined when an order is opened from the
    // list.
    const abrir: Acao = { texto: 'Abrir', antes: true, faz: (pedido) => this.touchDetalharPedidoSelecionado(pedido) };
    // Exporting changes no order, so it goes without `comMudanca`.
    const gerais: Acao[] = [
      { texto: 'Clonar', faz: comMudanca(this.touchClonarPedidoSelecionado) },
      { texto: 'Exportar', faz: this.touchExportarPedido },
      { texto: 'Excluir', perigo: true, faz: comMudanca(this.touchExcluirPedidoSelecionado) },
    ];
    const porEnviar: Acao[] = [
      abrir,
      { texto: 'Enviar', antes: true, faz: comMudanca(this.touchEnviarPedidoSelecionado) },
      ...gerais,
    ];
    // For an order that is sent but has no number yet: it cannot be sent again, and there is
    // nothing to ask papers for.
    const semNumero = [abrir, ...gerais];
    // The order of the entries is kept: 'Itens', if the account has it, comes right after 'Abrir'.
    const enviado: Acao[] = [
      abrir,
      ...this.retorno(),
      {
        texto: 'Boleto',
        antes: true,
        faz: (pedido) => this.daParte(pedido, (numero) => this.boletoFileUtil.touchGerarBoletoPedido(numero)),
      },
      {
        texto: 'Nota',
        antes: true,
        faz: (pedido) => this.daParte(pedido, (numero) => this.notaFileUtil.touchGerarNotaPedido(numero)),
      },
      ...gerais,
    ];
    // The lists are built once for each call of `oferece` and shared by its orders. A change of
    // `retornaItens` shows only after another call.
    return ({ statusPedido, retornoPedidoId }) => {
      // Whatever is not `ENVIADO` offers 'Enviar', also an order that is still open; sending then
      // turns that one down.
      if (statusPedido !== EnumStatusPedido.ENVIADO) return porEnviar;
      return retornoPedidoId ? enviado : semNumero;
    };
  }

  /** Each of the orders that it has become on the server has papers of its own. */
  private async daParte({ id, retornoPedidoId }: PedidoDoCartao, faz: (numero: number) => Promise<void>) {
    // The text is both the label of the button and the key by which the answer is found. The
    // number keeps parts of the same name apart, as in #900 and #901.
    const partes = (await this.retornosDosPedidos.noServidor(id)).map((parte) => {
      return {
        ...parte,
        text: `${parte.nomeLocal ?? NOMES_DOS_SUBPEDIDOS[parte.tipoEnvio]} #${parte.retornoPedidoId}`,
      };
    });
    // With fewer than two parts there is nothing to ask. A single part gives its own number; with
    // none, the number of the order serves, which is there because only the list `enviado` leads
    // here.
    if (partes.length < 2) return faz(partes.at(0)?.retornoPedidoId ?? retornoPedidoId!);
    const botoes = ['Voltar', ...partes.map(({ text }) => ({ text, cssClass: 'okButton' }))];
    const { botao } = await this.messageService.pergunta({
      imagem: 'atencao',
      texto: 'De qual parte do pedido?',
      botoes,
    });
    // 'Voltar' matches no part, so nothing is done.
    const escolhida = partes.find(({ text }) => text === botao);
    if (escolhida) await faz(escolhida.retornoPedidoId);
  }

  /**
   * An empty list, when the account returns no items, adds nothing to the spread in `oferece`.
   */
  private retorno(): Acao[] {
    const { retornaItens } = this.integracaoDaConta.atual;
    return retornaItens ? [{ texto: 'Itens', antes: true, faz: this.touchDetalharItensRetornoPedido }] : [];
  }
}
