/*
 * For each kept table, the server's CREATE statement is fetched, run if the table is missing, and
 * then compared with the columns on the device. What is lacking is added by ALTER TABLE, to the
 * table itself and to its entries in COPIAS, so stored rows stay in place.
 */
import { inject, Service } from '@angular/core';
import type { BancoSqlite } from '../../public/providers/banco/banco-sqlite';
import { colunasDoCreate } from '../../public/providers/banco/le-create';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { VENDAS_MANTIDAS } from '../../esquema/vendas-aparelho';
import { BaixaTabelas } from '../../public/sincronizacao/baixa-tabelas';

/** The sub-orders copy whole rows of the order, so they get its new columns too. */
const COPIAS: Record<string, readonly string[]> = {
  pedido_temp: ['pedido_super_oferta_temp', 'pedido_negociacao_temp'],
  item_pedido_temp: [
    'item_pedido_super_oferta_temp',
    'item_pedido_negociacao_temp',
    'ITEM_PEDIDO_BONIFICACAO_TEMP',
    'item_troca_pedido_temp',
  ],
};

/** The tables of the server's making that hold unsent orders: created when missing, completed, never dropped. */
@Service()
export class TabelasMantidas {
  private readonly baixaTabelas = inject(BaixaTabelas);
  private readonly banco: BancoSqlite = inject(SQLiteBrivaloProvider);

  async atualiza(): Promise<void> {
    await Promise.all(Object.keys(VENDAS_MANTIDAS).map((tabela) => this.atualizaTabela(tabela)));
  }

  private async atualizaTabela(tabela: string): Promise<void> {
    const comandos = await this.baixaTabelas.createTable('brivalo', tabela);
    if (!(await this.banco.existeTabela(tabela))) await this.banco.executaComoVieram(comandos);
    // Columns are read after the creation above, so a table just made gets no ALTER. Each target
    // is compared on its own, as a copy may lack a column that its source already has.
    for (const destino of [tabela, ...(COPIAS[tabela] ?? [])]) {
      // SQLite ignores case in column names: "ID" from the server must count as the id that
      // exists.
      const existentes = (await this.banco.colunasDe(destino)).map((nome) => nome.toLowerCase());
      const novas = colunasDoCreate(comandos[0]).filter(([nome]) => !existentes.includes(nome.toLowerCase()));
      await this.banco.executeBatch(novas.map(([nome, tipo]) => `ALTER TABLE ${destino} ADD COLUMN ${nome} ${tipo}`));
    }
  }
}
