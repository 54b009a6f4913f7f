import { inject, Service } from '@angular/core';
import type { AGENDA_SERVIDOR } from '../../esquema/agenda';
import type { Linha } from '../../esquema/tabela';
import { Repositorio } from '../../md-brivalo/model/generic/repositorio';
import { SQLiteAgendaProvider } from '../../public/providers/sqlite-agenda.provider';

export type AgendaModel = Linha<(typeof AGENDA_SERVIDOR)['AGENDA']>;

@Service()
export class AgendaRepository extends Repositorio<AgendaModel> {
  constructor() {
    super(inject(SQLiteAgendaProvider), 'AGENDA');
  }
}
