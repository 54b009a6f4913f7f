/*
 * Gives the tables EXPEDICAO and PORTADOR injectable repositories with nothing beyond the generic
 * methods.
 */
import { Service } from '@angular/core';
import { repositorioDe } from '../../../repositories/generic.repository';

@Service()
export class ExpedicaoRepository extends repositorioDe('EXPEDICAO') {}
@Service()
export class PortadorRepository extends repositorioDe('PORTADOR') {}
