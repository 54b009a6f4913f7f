import { Service } from '@angular/core';
import { repositorioDaAgenda } from './generic-agenda.repository';

/* Tables that need no query of their own. A class with queries stands in a file of its own name. */

@Service()
export class JustificativaRepository extends repositorioDaAgenda('JUSTIFICATIVA') {}
@Service()
export class ObjetivoVisitaRepository extends repositorioDaAgenda('OBJETIVO_VISITA') {}
@Service()
export class AgendaClienteEnderecoRepository extends repositorioDaAgenda('AGENDA_CLIENTE_ENDERECO') {}
@Service()
export class VeiculoRepository extends repositorioDaAgenda('VEICULO') {}
@Service()
export class MarcacaoAvulsaRepository extends repositorioDaAgenda('MARCACAO_AVULSA') {}
