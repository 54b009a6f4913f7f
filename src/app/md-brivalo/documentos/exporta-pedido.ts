/*
 * Asks the user for a file format and hands the order id to the service that makes that file. The
 * tapped button comes back as its label, and that label alone decides what is made. The export of
 * the open order skips the question and goes straight to a spreadsheet.
 */
import { inject, Service } from '@angular/core';
import { html } from '../../public/lib/zumel/html';
import { MessageService } from '../../public/lib/zumel/message.service';
import { PedidoTempUtil } from '../repositories/pedido-temp.util';
import { PdfFileUtil } from './pdf-file.util';
import { PlanilhaUtil } from './planilha.util';

/** Asks in which form an order shall leave the app as a file. */
@Service()
export class ExportaPedido {
  private readonly pdfFileUtil = inject(PdfFileUtil);
  private readonly planilhaUtil = inject(PlanilhaUtil);
  private readonly messageService = inject(MessageService);
  /**
   * Keeps the function, not the order, so each call reads the order that is open at that moment.
   */
  private readonly pedidoTemp = inject(PedidoTempUtil).pedidoTemp;

  async exportarPdfOuPlanilhaDoPedido(idPedido: number): Promise<void> {
    // The labels here must match the comparisons below letter by letter. 'Voltar' matches neither,
    // so nothing is made.
    const botao = await this.pergunta('Planilha', 'PDF');
    if (botao === 'Planilha') await this.planilhaUtil.montandoPedidoParaPlanilha(idPedido);
    if (botao === 'PDF') await this.pdfFileUtil.montandoPedidoParaPDF(idPedido);
  }

  async exportarPdfPedidoIvra(pedidoTempId: number): Promise<void> {
    if ((await this.pergunta('PDF')) === 'PDF') await this.pdfFileUtil.generatePdfPedidoIvra(pedidoTempId);
  }

  /** The order that is open. */
  async touchGerarPlanilhaExcel(): Promise<void> {
    const pedido = this.pedidoTemp();
    // Does nothing without an open order or before the order has an id.
    if (pedido?.id) await this.planilhaUtil.montandoPedidoParaPlanilha(pedido.id, 'xlsx');
  }

  private async pergunta(...formas: string[]): Promise<string> {
    const texto = html`<b><text>Escolha uma das opções de exportação!</text></b>`;
    // 'Voltar' is always offered first, ahead of the formats the caller names.
    const botoes = ['Voltar', ...formas.map((text) => ({ text, cssClass: 'okButton' }))];
    return (await this.messageService.pergunta({ imagem: 'atencao', texto, botoes })).botao;
  }
}
