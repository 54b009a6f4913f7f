/*
 * Each class here becomes an injectable repository by extending what repositorioDe returns for one
 * table name, and adds no member of its own.
 */
import { Service } from '@angular/core';
import { repositorioDe } from '../../../repositories/generic.repository';

@Service()
export class NcArgumentosRepository extends repositorioDe('NC_ARGUMENTOS') {}
@Service()
export class NcEventoRepository extends repositorioDe('NC_EVENTO') {}
@Service()
export class NcRecomendacaoRepository extends repositorioDe('NC_RECOMENDACAO') {}
@Service()
export class SbtSankhyaRepository extends repositorioDe('SBT_SANKHYA') {}
@Service()
export class TabelaPrecoNegociacaoRepository extends repositorioDe('TABELA_PRECO_NEGOCIACAO') {}
