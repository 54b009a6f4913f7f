/*
 * Gives access to the margem_venda table through the generic repository.
 */
import { Service } from '@angular/core';
import { repositorioDe } from '../../../repositories/generic.repository';

@Service()
export class MargemVendaRepository extends repositorioDe('margem_venda') {}
