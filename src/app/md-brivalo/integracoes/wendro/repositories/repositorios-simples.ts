/*
 * Makes the rows of TIPO_PEDIDO available through an injectable repository.
 */
import { Service } from '@angular/core';
import { repositorioDe } from '../../../repositories/generic.repository';

@Service()
export class TipoPedidoRepository extends repositorioDe('TIPO_PEDIDO') {}
