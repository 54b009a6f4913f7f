/*
 * Gives each of these tables an injectable repository of its own. The class bodies are empty, so
 * what they can do comes entirely from the class that repositorioDe builds for the table name.
 */
import { Service } from '@angular/core';
import { repositorioDe } from '../../../repositories/generic.repository';

@Service()
export class CadastroClienteTempRepository extends repositorioDe('CADASTRO_CLIENTE_TEMP') {}
@Service()
export class ClienteNfeRepository extends repositorioDe('CLIENTE_NFE') {}
@Service()
export class DescontoProgressivoRepository extends repositorioDe('DESCONTO_PROGRESSIVO') {}
@Service()
export class DiaVisitaNovoClienteRepository extends repositorioDe('DIA_VISITA_NOVO_CLIENTE') {}
@Service()
export class TipoOperacaoClienteRepository extends repositorioDe('tipo_operacao_cliente') {}
@Service()
export class UnDescontoRepository extends repositorioDe('UN_DESCONTO') {}
