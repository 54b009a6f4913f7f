import { Service } from '@angular/core';
import { repositorioDe } from './generic.repository';

interface ItemContado {
  produtoId: number;
  nomeProduto: string;
  qnt: number;
}

/** What was last counted on the clients' shelves, as the ERP has it. */
@Service()
export class ClienteContagemEstoqueRepository extends repositorioDe('CLIENTE_CONTAGEM_ESTOQUE') {
  /** As the next download will bring it: the seller orders by it before he leaves the shop. */
  async registra(clienteId: number, itens: readonly ItemContado[]): Promise<void> {
    if (!(await this.tableExists())) return;
    await this.sqliteProvider.executeBatch(
      itens.flatMap((item) => [
        {
          sql: `DELETE FROM ${this.tableName} WHERE clienteId = ? AND produtoId = ?`,
          valores: [clienteId, item.produtoId],
        },
        this.sqlInsert({ clienteId, ...item }),
      ]),
    );
  }
}
