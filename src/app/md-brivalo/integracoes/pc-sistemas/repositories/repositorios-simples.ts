/*
 * Gives each of four tables an injectable repository, with the reading methods that repositorioDe
 * builds for the table named in the call.
 */
import { Service } from '@angular/core';
import { repositorioDe } from '../../../repositories/generic.repository';

@Service()
export class SbtPcSistemasRepository extends repositorioDe('SBT_PC_SISTEMAS') {}
@Service()
export class SbtTribWinthorRepository extends repositorioDe('SBT_TRIB_WINTHOR') {}
@Service()
export class SbtWinthorRepository extends repositorioDe('SBT_WINTHOR') {}
@Service()
export class RestricaoPlanoPagamentoRepository extends repositorioDe('restricao_plano_pagamento') {}
