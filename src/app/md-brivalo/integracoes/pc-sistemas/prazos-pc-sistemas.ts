import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import type { ClienteModel } from '../../model/cliente.model';
import type { PrazoModel, TipoOperacaoModel } from '../../model/pedido.model';
import { type PoliticaDoPedido, PrazoRepository } from '../../repositories/prazo.repository';
import { ClienteEmpresaRepository } from '../../repositories/repositorios-simples';

/** The payment terms of an order, in its header and for each of its company parts. */
@Service()
export class PrazosPcSistemas {
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly prazoRepository = inject(PrazoRepository);
  private readonly clienteEmpresaRepository = inject(ClienteEmpresaRepository);

  /** Those of the client's price tables, or all that his plan allows, each as the part's price table has it. */
  async doCliente(
    { id: clienteId, codigoPlanoPagamento: prazoId }: ClienteModel,
    isPrazoBonificado: boolean,
    { empresaId = 0, tabelaPrecoId = 0 }: Partial<PoliticaDoPedido> = {},
  ): Promise<PrazoModel[]> {
    const politica = { empresaId, tabelaPrecoId };
    if (this.flags.utilizaPercentualDescontoPrazo) {
      return this.prazoRepository.findAllByClienteTabelaPreco({ ...politica, clienteId });
    }
    const daEmpresa = await this.primeiraEmpresa(clienteId);
    return this.prazoRepository.findAllUnicos({
      clienteId,
      prazoId,
      isPrazoBonificado,
      empresaId: daEmpresa,
      politica,
    });
  }

  /** Accounts of several companies tie operation types to terms. A term without any leaves all of them. */
  tiposDeOperacao(todos: readonly TipoOperacaoModel[], codigoPrazo: number | undefined): readonly TipoOperacaoModel[] {
    const doPrazo = this.flags.usaPedidoMultiempresa ? todos.filter(({ prazoId }) => prazoId === codigoPrazo) : [];
    return doPrazo.length ? doPrazo : todos;
  }

  private async primeiraEmpresa(clienteId: number): Promise<number | undefined> {
    if (!this.flags.usaPedidoMultiempresa) return undefined;
    return (await this.clienteEmpresaRepository.findAllByOrderingBy(['id'], { clienteId })).at(0)?.empresaId;
  }
}
