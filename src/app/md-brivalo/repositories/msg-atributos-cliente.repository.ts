import { Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import type { LinhaDe } from '../model/linha';
import { repositorioDe } from './generic.repository';

@Service()
export class MsgAtributosClienteRepository extends repositorioDe('MSG_ATRIBUTOS_CLIENTE') {
  /** The campaign attributes that the client filter offers: the first text of each type. */
  findAllAtributosCampanha(): Promise<LinhaDe<'msg_atributos_campanha'>[]> {
    return this.findGeneric(
      `SELECT * FROM msg_atributos_campanha
        WHERE id IN (SELECT MIN(id) FROM msg_atributos_campanha GROUP BY cod_tipo_atributo)
        ORDER BY ${semAcento('descricao')}`,
    );
  }
}
