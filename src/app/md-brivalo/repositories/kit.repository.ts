/*
 * Lists the kits of a company, or a single one, each beside the end of the promotion that shares
 * its id and company.
 */
import { Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import { condicaoDe, type Operador } from '../../public/providers/banco/condicao';
import { fixo, onde, sql } from '../../public/providers/banco/trecho';
import type { LinhaDe } from '../model/linha';
import { repositorioDe } from './generic.repository';

@Service()
export class KitRepository extends repositorioDe('KIT') {
  /** With the end of their promotions, since a kit has none of its own. */
  findAllComFim({ id, empresaId }: { id?: number; empresaId: number | Operador }) {
    // A kit without such a promotion stays in the list, with `dataHoraFim` null. Kits with equal
    // descriptions follow the order of their companies.
    return this.findGeneric<LinhaDe<'KIT'> & { dataHoraFim: string | null }>(
      sql`SELECT kit.*, pro.dataHoraFim
            FROM KIT kit LEFT JOIN promocao pro ON pro.id = kit.id AND pro.empresaId = kit.empresaId${onde([
              condicaoDe('kit.empresaId', empresaId),
              id !== undefined && condicaoDe('kit.id', id),
            ])}
           ORDER BY ${fixo(semAcento('kit.descricao'))}, kit.empresaId`,
    );
  }
}
