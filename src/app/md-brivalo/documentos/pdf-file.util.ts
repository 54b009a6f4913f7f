/*
 * Joins the makers of documents to the service that offers the PDF. Each method first gets a
 * finished document and then passes it to `oferecePdf`, so nothing is offered when the making
 * fails. Layout and content are decided elsewhere; only the file name of one kind of order is set
 * here.
 */
import { inject, Service } from '@angular/core';
import { ArquivosUtil } from '../../public/arquivos/arquivos.util';
import type { ProdutosMaisVendidosDTO } from '../model/produtos-mais-vendidos.dto';
import type { DadosDoPedido } from '../repositories/pedido-temp.repository';
import type { LinhaExportada } from './documento-do-pedido';
import { produtosMaisVendidos } from './documento-mais-vendidos';
import { PedidoEmDocumento } from './pedido-em-documento';
import { Remetente } from './remetente';

/** The documents that the app makes as PDF. Each is offered once it is ready. */
@Service()
export class PdfFileUtil {
  private readonly arquivosUtil = inject(ArquivosUtil);
  private readonly pedidoEmDocumento = inject(PedidoEmDocumento);
  private readonly remetente = inject(Remetente);

  async montandoPedidoParaPDF(pedidoId: number): Promise<void> {
    await this.arquivosUtil.oferecePdf(await this.pedidoEmDocumento.monta(pedidoId));
  }

  /** The reimbursement of these accounts is a column of every order that has one. */
  generatePdfPedidoIvra(pedidoId: number): Promise<void> {
    return this.montandoPedidoParaPDF(pedidoId);
  }

  /**
   * Takes the first order of the list and leaves the others aside. Both lists need at least one
   * entry, because the file name is made from the first item and the client.
   */
  async generatePdfPedidoCestaOL(
    [pedido]: readonly DadosDoPedido[],
    itens: readonly LinhaExportada[],
    prazoDescricao: string | undefined,
    pedidoId: number,
  ): Promise<boolean> {
    const documento = this.pedidoEmDocumento.cestaOl(pedidoId, pedido, itens, prazoDescricao);
    const arquivo = `pedido-cesta-ol-${itens[0].nome}-${pedido.razaoSocial}`;
    // The name is spread in last, so it replaces one that the document may bring. The caller gets
    // the answer of `oferecePdf`.
    return this.arquivosUtil.oferecePdf({ ...documento, arquivo });
  }

  async criarPdfProdutosMaisVendidos(produtos: readonly ProdutosMaisVendidosDTO[]): Promise<void> {
    // The sender's details stand as the header above the products.
    await this.arquivosUtil.oferecePdf(produtosMaisVendidos(produtos, this.remetente.dados()));
  }
}
