import { inject, Service } from '@angular/core';
import { ArquivosUtil } from '../../public/arquivos/arquivos.util';
import { geraPdf } from '../../public/arquivos/gera-pdf';
import { IntegracaoDaConta } from '../integracoes/integracao-da-conta';
import type { ProdutosMaisVendidosDTO } from '../model/produtos-mais-vendidos.dto';
import { type DadosDoPedido, PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { documentoDoPedido, type LinhaExportada } from './documento-do-pedido';
import { produtosMaisVendidos } from './documento-mais-vendidos';

/** The documents that the app makes as PDF. Each is offered once it is ready. */
@Service()
export class PdfFileUtil {
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly arquivosUtil = inject(ArquivosUtil);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);

  async montandoPedidoParaPDF(pedidoId: number): Promise<void> {
    const [[pedido], itens] = await Promise.all([
      this.pedidoTempRepository.findDadosPedidosPDF(pedidoId),
      this.pedidoTempRepository.findItensPedidosPDF(pedidoId, this.integracaoDaConta.atual),
    ]);
    await this.arquivosUtil.ofereceArquivo(geraPdf(documentoDoPedido(pedido, itens)));
  }

  /** The reimbursement of these accounts is a column of every order that has one. */
  generatePdfPedidoIvra(pedidoId: number): Promise<void> {
    return this.montandoPedidoParaPDF(pedidoId);
  }

  async generatePdfPedidoCestaOL(
    [pedido]: readonly DadosDoPedido[],
    itens: readonly LinhaExportada[],
    prazoDescricao: string | undefined,
    pedidoId: number,
  ): Promise<void> {
    const titulo = `Pedido ${pedidoId} - Cesta OL`;
    const arquivo = `pedido-cesta-ol-${itens[0].nome}-${pedido.razaoSocial}`;
    const documento = documentoDoPedido({ ...pedido, prazoDescricao: prazoDescricao ?? null }, itens, {
      titulo,
      arquivo,
    });
    await this.arquivosUtil.ofereceArquivo(geraPdf(documento));
  }

  async criarPdfProdutosMaisVendidos(produtos: readonly ProdutosMaisVendidosDTO[]): Promise<void> {
    await this.arquivosUtil.ofereceArquivo(geraPdf(produtosMaisVendidos(produtos)));
  }
}
