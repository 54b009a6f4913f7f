/*
 * Turns documents into spreadsheet files and offers them to the user. The public methods differ in
 * where their document comes from: an order read by id, lines handed in by the caller, or a list
 * of products. They all end in `oferece`, which generates the file and passes it on with the
 * success message.
 */
import { inject, Service } from '@angular/core';
import { ArquivosUtil } from '../../public/arquivos/arquivos.util';
import type { Documento } from '../../public/arquivos/documento';
import { geraPlanilha } from '../../public/arquivos/gera-planilha';
import { MessageErroSuporteUtil } from '../../public/lib/zumel/mensagem-erro-suporte.util';
import type { ProdutosMaisVendidosDTO } from '../model/produtos-mais-vendidos.dto';
import type { DadosDoPedido } from '../repositories/pedido-temp.repository';
import type { LinhaExportada } from './documento-do-pedido';
import { produtosMaisVendidos } from './documento-mais-vendidos';
import { PedidoEmDocumento } from './pedido-em-documento';
import { Remetente } from './remetente';

/** The documents that the app makes as CSV. Each is offered once it is ready. */
@Service()
export class PlanilhaUtil {
  private readonly arquivosUtil = inject(ArquivosUtil);
  private readonly pedidoEmDocumento = inject(PedidoEmDocumento);
  private readonly remetente = inject(Remetente);
  private readonly erroSuporte = inject(MessageErroSuporteUtil);

  /** Tells its own failures. */
  async montandoPedidoParaPlanilha(pedidoId: number, tipo?: 'xlsx'): Promise<void> {
    try {
      // The `await` keeps a failure to offer the file inside this `try`; a bare promise would slip
      // past the `catch`.
      await this.oferece(await this.pedidoEmDocumento.monta(pedidoId), tipo);
    } catch (erro) {
      await this.erroSuporte.mensagemErroSuporte('gerar a planilha do pedido!', erro);
    }
  }

  async geraPlanilhaCSVCestaOl(
    [pedido]: readonly DadosDoPedido[],
    itens: readonly LinhaExportada[],
    pedidoId: number,
    prazoDescricao?: string,
  ): Promise<boolean> {
    // Only the first header is used, and an omitted term becomes null in `cestaOl`. Errors reach
    // the caller here, as does the answer of `ofereceArquivo`.
    return this.oferece(this.pedidoEmDocumento.cestaOl(pedidoId, pedido, itens, prazoDescricao));
  }

  async geraPlanilhaProdutosMaisVendidosCSV(produtos: readonly ProdutosMaisVendidosDTO[]): Promise<void> {
    await this.oferece(produtosMaisVendidos(produtos, this.remetente.dados()));
  }

  private oferece<L extends object>(documento: Documento<L>, tipo?: 'xlsx'): Promise<boolean> {
    return this.arquivosUtil.ofereceArquivo(geraPlanilha(documento, tipo), 'Planilha gerada com sucesso!');
  }
}
