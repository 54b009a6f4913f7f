import { Service } from '@angular/core';
import { sql, valor } from '../../public/providers/banco/trecho';
import { repositorioDe } from './generic.repository';

/** What was last counted on the clients' shelves, as the ERP has it. */
@Service()
export class ClienteContagemEstoqueRepository extends repositorioDe('CLIENTE_CONTAGEM_ESTOQUE') {
  /** As the next download will bring it: the seller orders by it before he leaves the shop. */
  async registra(clienteId: number, itens: readonly { produtoId: number; quantidade: number }[]): Promise<void> {
    if (!(await this.tableExists())) return;
    await this.sqliteProvider.executeBatch(
      itens.flatMap(({ produtoId, quantidade }) => [
        sql`DELETE FROM ${this.tabela} WHERE clienteId = ${valor(clienteId)} AND produtoId = ${valor(produtoId)}`,
        sql`INSERT INTO ${this.tabela} (clienteId, produtoId, nomeProduto, qnt)
            SELECT ${valor(clienteId)}, id, nome, ${valor(quantidade)} FROM PRODUTO WHERE id = ${valor(produtoId)}`,
      ]),
    );
  }
}
