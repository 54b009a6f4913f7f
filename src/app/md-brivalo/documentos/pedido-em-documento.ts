import { inject, Service } from '@angular/core';
import type { Documento } from '../../public/arquivos/documento';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { IntegracaoDaConta } from '../integracoes/integracao-da-conta';
import { type DadosDoPedido, PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { documentoDoPedido, type LinhaDoDocumento, type LinhaExportada } from './documento-do-pedido';

/** Reads an order of the device with all that the client gets by it. */
@Service()
export class PedidoEmDocumento {
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);

  async monta(pedidoId: number): Promise<Documento<LinhaDoDocumento>> {
    const integracao = this.integracaoDaConta.atual;
    const [partes, itens, bonificacoes, itensDeKit] = await Promise.all([
      integracao.usaPrazoPagamento
        ? this.pedidoTempRepository.findDadosPedidosPlanilhaWENDRO(pedidoId)
        : this.pedidoTempRepository.findDadosPedidosPlanilha(pedidoId),
      this.pedidoTempRepository.findItensPedidosPDF(pedidoId, integracao),
      this.pedidoTempRepository.findBonificacoesPDF(pedidoId),
      this.pedidoTempRepository.findItensDeKitPDF(pedidoId),
    ]);
    if (!partes.length) throw new Error(`O pedido ${pedidoId} não existe mais.`);
    return documentoDoPedido({ partes, itens, bonificacoes, itensDeKit }, this.validaFlagsUtil.casasDecimais);
  }

  /** The lines of a logistics operator, which sells by conditions of his own. `valorTotal` of the header is theirs. */
  cestaOl(
    pedidoId: number,
    pedido: DadosDoPedido,
    itens: readonly LinhaExportada[],
    prazoDescricao: string | null = null,
  ): Documento<LinhaDoDocumento> {
    const partes = [{ ...pedido, tabelaPrecoNome: null, prazoDescricao }];
    const documento = documentoDoPedido({ partes, itens }, this.validaFlagsUtil.casasDecimais);
    return { ...documento, titulo: `Pedido ${pedidoId} - Cesta OL` };
  }
}
