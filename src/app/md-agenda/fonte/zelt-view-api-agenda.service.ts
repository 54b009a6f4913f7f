/*
 * Turns the calls of `FonteOnline` into requests to the server's agenda address. Entries are read
 * with `findAll` and `findOne`, while changed and new ones both go to `salvar`, where only the
 * body and the options differ.
 */
import { inject, Service } from '@angular/core';
import type { Ponto } from '../../public/aparelho/posicao/distancia';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { ExternoUtil } from '../../public/conta/externo.util';
import { GenericService } from '../../public/lib/zumel/generic.service';
import { novoUuid } from '../../public/util/novo-uuid';
import type { AgendaDto, AgendaModel } from '../model/agenda.model';
import { linhaDaAgenda } from '../repositories/agenda.repository';
import type { NovaVisita, UsuarioDaAgenda } from './fonte-agenda';

/** The agenda that is kept on the server. */
@Service()
export class ZeltViewApiAgendaService extends GenericService {
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  protected override readonly apiUrl = `${inject(ExternoUtil).ipZeltTecnologia}api/agenda/online/`;

  /** The server wants everybody named whose visits it shall list. */
  getAgendas(dataInicial: string, dataFinal: string, usuario: UsuarioDaAgenda): Promise<AgendaDto[]> {
    const doLogin = this.cargaInicialUtil.dadosGerais.usuarioVendedores.map((vendedor) => vendedor.usuarioId);
    // Without a chosen user, all those of the login are sent in one parameter: sellers 157 and 158
    // give `157,158`.
    const usuarioId = usuario ?? doLogin.join(',');
    return this.genericGet('findAll', { params: { dataInicial, dataFinal, usuarioId }, exige: 'length' });
  }

  getOneAgenda(agendaId: number): Promise<AgendaDto> {
    return this.genericGet('findOne', { params: { agendaId }, exige: 'id' });
  }

  getJustificativas(): Promise<{ id: number; descricao: string }[]> {
    return this.genericGet('justificativa/findAll', { exige: 'length' });
  }

  getCoordenadasCliente(clienteId: number): Promise<Ponto | null> {
    // The one reading here without `exige`: a client may have no point, and the caller deals with
    // the null.
    return this.genericGet('enderecoCliente', { params: { clienteId } });
  }

  updateAgenda(agenda: AgendaModel): Promise<AgendaDto> {
    // `linhaDaAgenda` gets the entry first, since callers pass one that also carries client data.
    return this.genericPost('salvar', linhaDaAgenda(agenda));
  }

  criaAgenda(nova: NovaVisita): Promise<AgendaDto> {
    // The key is made anew on each call, so calling twice for one visit sends two different keys.
    return this.genericPostOptions('salvar', nova, { chave: novoUuid() });
  }
}
