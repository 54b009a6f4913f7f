import { Service } from '@angular/core';
import { type LinhaDaAgenda, repositorioDaAgenda } from './generic-agenda.repository';

export type AgendaModel = LinhaDaAgenda<'AGENDA'>;

@Service()
export class AgendaRepository extends repositorioDaAgenda('AGENDA') {}
