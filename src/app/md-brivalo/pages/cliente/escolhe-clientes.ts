import { inject, Service } from '@angular/core';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import type { ClienteDaLista } from '../../repositories/cliente.repository';
import type { PedidoParaClone } from '../../util/checagens-do-cliente';
import { ClientePage } from './cliente.page';

/** The client list as a window. Each way to choose gives its own answer, and nothing when the seller gives up. */
@Service()
export class EscolheClientes {
  private readonly janelaService = inject(JanelaService);

  /** Of the seller at work, unless another one is named. */
  async um(vendedorSelecionado?: number): Promise<ClienteDaLista | undefined> {
    const escolha = await this.janelaService.abreJanela(ClientePage, { vendedorSelecionado });
    return escolha as ClienteDaLista | undefined;
  }

  async paraAgendar(vendedorSelecionado?: number): Promise<readonly ClienteDaLista[]> {
    const entradas = { permiteSelecaoMultipla: true, vendedorSelecionado };
    const escolha = await this.janelaService.abreJanela(ClientePage, entradas);
    return (escolha as { listaClienteAgendamento: ClienteDaLista[] } | undefined)?.listaClienteAgendamento ?? [];
  }

  /** Of the seller of the order. */
  async paraClonar(pedidoParaClone: PedidoParaClone, vendedorSelecionado: number): Promise<readonly ClienteDaLista[]> {
    const escolha = await this.janelaService.abreJanela(ClientePage, { pedidoParaClone, vendedorSelecionado });
    return (escolha as ClienteDaLista[] | undefined) ?? [];
  }
}
