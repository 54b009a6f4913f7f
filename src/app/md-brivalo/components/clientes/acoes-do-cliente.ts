/*
 * Puts together the actions that a row of a client list can offer: to schedule a visit, to see
 * related clients, to navigate to him. The list passes in its own way of narrowing itself, so this
 * service needs to know no list.
 */
import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { OutrosApps } from '../../../public/aparelho/outros-apps';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { toque } from '../../../public/lib/zumel/toque';
import type { AcaoDaLinha } from '../../../public/lista/linha.component';
import type { ClienteDaLista } from '../../repositories/cliente.repository';
import type { RecorteDeClientes } from './clientes.component';

/** What every list of clients offers for one of them. */
@Service()
export class AcoesDoCliente {
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly outrosApps = inject(OutrosApps);
  private readonly nav = inject(NavController);

  /** `recorta` narrows the list to his relatives. */
  oferece(recorta: (recorte: RecorteDeClientes) => void): readonly AcaoDaLinha<ClienteDaLista>[] {
    const agendar: AcaoDaLinha<ClienteDaLista> = {
      texto: 'Novo Agendamento',
      atalho: 'Agendar',
      antes: true,
      faz: (cliente) => this.agenda(cliente),
    };
    // The right to schedule is read at each call, so a list that keeps the result also keeps the
    // answer of that moment.
    return [
      ...(this.cargaInicialUtil.dadosGerais.isCadastraAgenda ? [agendar] : []),
      { texto: 'Coligados', faz: (cliente) => recorta(coligadosDe(cliente)) },
      { texto: 'Navegar', faz: this.navega },
    ];
  }

  /**
   * Query parameters are text, so the client travels as JSON. It is an array even for one client,
   * and carries just the three fields picked here.
   */
  private agenda({ id, razaoSocial, fantasia }: ClienteDaLista): Promise<boolean> {
    const listaClienteAgendamento = JSON.stringify([{ id, razaoSocial, fantasia }]);
    return this.nav.navigateForward('/agenda/nova-agenda', { queryParams: { listaClienteAgendamento } });
  }

  /**
   * A field because `toque` returns the function to call; `oferece` can hand it over as it is.
   */
  private readonly navega = toque('abrir a navegação!', (cliente: ClienteDaLista) =>
    this.outrosApps.iniciarNavegacao(cliente),
  );
}

/**
 * Both keys go into the filter together. `ClientesComponent` lays them over its own filter, so the
 * list stays within what it already held.
 */
function coligadosDe({ codigoPagador, idMatriz, razaoSocial }: ClienteDaLista): RecorteDeClientes {
  return { titulo: `Coligados de ${razaoSocial}`, filtro: { codigoPagador, idMatriz } };
}
