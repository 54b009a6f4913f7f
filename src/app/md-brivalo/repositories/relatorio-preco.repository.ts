/*
 * Looks up in TABELA_PRECO the ids that RELATORIO_PRECO refers to; where rows share an id, MIN
 * keeps the description that sorts first.
 */
import { Service } from '@angular/core';
import { repositorioDe } from './generic.repository';

@Service()
export class RelatorioPrecoRepository extends repositorioDe('RELATORIO_PRECO') {
  /** The price tables in the report, each once. */
  findAllTabelas(): Promise<{ id: number; descricao: string }[]> {
    return this.findGeneric(
      `SELECT id, MIN(descricao) AS descricao FROM TABELA_PRECO
        WHERE id IN (SELECT tabelaPrecoId FROM RELATORIO_PRECO) GROUP BY id ORDER BY id`,
    );
  }
}
