import { Service } from '@angular/core';
import { sql, valor } from '../../public/providers/banco/trecho';
import type { ContagemProdutoTempModel } from '../model/produto.model';
import { repositorioDe } from './generic.repository';

export type ProdutoContado = Omit<ContagemProdutoTempModel, 'id'>;

/** The one open shelf count, a row for each product. */
@Service()
export class ContagemProdutoTempRepository extends repositorioDe('CONTAGEM_PRODUTO_TEMP') {
  /** Other products stay as they are. */
  guarda(linhas: readonly ProdutoContado[]): Promise<void> {
    return this.sqliteProvider.executeBatch(
      linhas.flatMap((linha) => [
        sql`DELETE FROM ${this.tabela} WHERE produtoId = ${valor(linha.produtoId)}`,
        this.sqlInsert(linha),
      ]),
    );
  }

  /** These are all that is left of the count. */
  substitui(linhas: readonly ProdutoContado[]): Promise<void> {
    return this.sqliteProvider.executeBatch([
      `DELETE FROM ${this.tableName}`,
      ...linhas.map((linha) => this.sqlInsert(linha)),
    ]);
  }
}
