import { inject, Service } from '@angular/core';
import type { PrazoModel } from '../../model/pedido.model';
import { PrazoClienteRepository } from './repositories/prazo-cliente.repository';
import { type PoliticaDoPedido, PrazoRepository } from '../../repositories/prazo.repository';
import { ClienteEmpresaRepository } from '../../repositories/repositorios-simples';

/** The payment terms agreed with each client, in the order's header and for its company parts. */
@Service()
export class PrazosQuarvo {
  private readonly prazoClienteRepository = inject(PrazoClienteRepository);
  private readonly prazoRepository = inject(PrazoRepository);
  private readonly clienteEmpresaRepository = inject(ClienteEmpresaRepository);

  /** His own where the account lists them, else those of his price tables, each as this one has it. */
  async buscarCondicoesVenda(clienteId: number, parte: Partial<PoliticaDoPedido> = {}): Promise<PrazoModel[]> {
    const { empresaId = 0, tabelaPrecoId = 0 } = parte;
    const politica = { empresaId, tabelaPrecoId };
    if (await this.prazoClienteRepository.tableExists()) {
      return this.prazoClienteRepository.findAllPrazoCliente(clienteId, politica);
    }
    const soDaEmpresa = await this.clienteEmpresaRepository.columnExists('formaPagamento');
    return this.prazoRepository.findAllByClienteTabelaPreco({ ...politica, clienteId, soDaEmpresa });
  }
}
