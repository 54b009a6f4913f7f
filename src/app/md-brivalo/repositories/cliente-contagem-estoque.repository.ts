import { Service } from '@angular/core';
import { sql, valor } from '../../public/providers/banco/trecho';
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
        sql`DELETE FROM ${this.tabela} WHERE clienteId = ${valor(clienteId)} AND produtoId = ${valor(item.produtoId)}`,
        this.sqlInsert({ clienteId, ...item }),
      ]),
    );
  }
}
