import { inject, Service } from '@angular/core';
import { ArquivosUtil } from '../../public/arquivos/arquivos.util';
import type { Documento } from '../../public/arquivos/documento';
import { geraPlanilha } from '../../public/arquivos/gera-planilha';
import { MessageErroSuporteUtil } from '../../public/lib/zumel/mensagem-erro-suporte.util';
import { IntegracaoDaConta } from '../integracoes/integracao-da-conta';
import type { ProdutosMaisVendidosDTO } from '../model/produtos-mais-vendidos.dto';
import { type DadosDoPedido, PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { documentoDoPedido, type LinhaExportada } from './documento-do-pedido';
import { produtosMaisVendidos } from './documento-mais-vendidos';

/** The documents that the app makes as CSV. Each is offered once it is ready. */
@Service()
export class PlanilhaUtil {
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly arquivosUtil = inject(ArquivosUtil);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly erroSuporte = inject(MessageErroSuporteUtil);

  /** Tells its own failures. */
  async montandoPedidoParaPlanilha(pedidoId: number, tipo?: 'xlsx'): Promise<void> {
    const integracao = this.integracaoDaConta.atual;
    try {
      const [pedido] = await (integracao.prazoDoCabecalho
        ? this.pedidoTempRepository.findDadosPedidosPlanilhaWENDRO(pedidoId)
        : this.pedidoTempRepository.findDadosPedidosPlanilha(pedidoId));
      const itens = await this.pedidoTempRepository.findItensPedidosPDF(pedidoId, integracao);
      await this.oferece(documentoDoPedido(pedido, itens), tipo);
    } catch (erro) {
      await this.erroSuporte.mensagemErroSuporte('gerar a planilha do pedido!', erro);
    }
  }

  async geraPlanilhaCSVCestaOl(
    [pedido]: readonly DadosDoPedido[],
    itens: readonly LinhaExportada[],
    pedidoId: number,
  ): Promise<void> {
    await this.oferece(documentoDoPedido(pedido, itens, { titulo: `Pedido ${pedidoId} - Cesta OL` }));
  }

  async geraPlanilhaProdutosMaisVendidosCSV(produtos: readonly ProdutosMaisVendidosDTO[]): Promise<void> {
    await this.oferece(produtosMaisVendidos(produtos));
  }

  private oferece<L extends object>(documento: Documento<L>, tipo?: 'xlsx'): Promise<void> {
    return this.arquivosUtil.ofereceArquivo(geraPlanilha(documento, tipo), 'Planilha Gerada com sucesso!');
  }
}
