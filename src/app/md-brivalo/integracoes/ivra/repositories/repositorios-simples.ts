/*
 * Makes the table TIPO_TRANSPORTE readable through an injectable repository.
 */
import { Service } from '@angular/core';
import { repositorioDe } from '../../../repositories/generic.repository';

@Service()
export class TipoTransporteRepository extends repositorioDe('TIPO_TRANSPORTE') {}
