/*
 * Gives access to the table TABELA_PRECO_PROMOCAO through the generic repository.
 */
import { Service } from '@angular/core';
import { repositorioDe } from '../../../repositories/generic.repository';

@Service()
export class TabelaPrecoPromocaoRepository extends repositorioDe('TABELA_PRECO_PROMOCAO') {}
