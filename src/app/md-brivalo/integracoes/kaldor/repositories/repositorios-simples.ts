/*
 * Gives each of four tables an injectable repository; the classes are empty because repositorioDe
 * makes their base from the table name.
 */
import { Service } from '@angular/core';
import { repositorioDe } from '../../../repositories/generic.repository';

@Service()
export class AgenteCobradorRepository extends repositorioDe('AGENTE_COBRADOR') {}
@Service()
export class SbtKaldorRepository extends repositorioDe('SBT_KALDOR') {}
@Service()
export class SbtPmcRepository extends repositorioDe('SBT_PMC') {}
@Service()
export class TpmpfKaldorRepository extends repositorioDe('TPMPF') {}
