/*
 * Runs atualiza against a test database while a stub plays the server and answers with a CREATE
 * statement for the table asked for. The stored rows must survive two runs in a row, a dropped
 * table must come back empty, and the copies must be completed even when the order's own table is
 * absent.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { criaTabela } from '../../esquema/tabela';
import { VENDAS_MANTIDAS } from '../../esquema/vendas-aparelho';
import { BaixaTabelas } from '../../public/sincronizacao/baixa-tabelas';
import { TabelasMantidas } from './tabelas-mantidas';

it('gives the tables of unsent orders what the server has added, however it writes that, and keeps their rows', async () => {
  // The key is rewritten as a quoted "ID" with a PRIMARY KEY clause at the end, so a comparison
  // that minds quotes or case, or takes that clause for a column, would fail here.
  const doServidor = async (_: string, tabela: string) => [
    criaTabela(`"${tabela}"`, {
      ...VENDAS_MANTIDAS[tabela as 'pedido_temp'],
      '"colunaNova"': 'DECIMAL(10, 2) NOT NULL DEFAULT 0',
    })
      .replace('id INTEGER PRIMARY KEY AUTOINCREMENT', '"ID" INTEGER')
      .replace(/\)$/, ', PRIMARY KEY ("ID"))'),
  ];
  TestBed.configureTestingModule({ providers: [{ provide: BaixaTabelas, useValue: { createTable: doServidor } }] });
  const banco = await abreBancoDeTeste();
  await insere('pedido_temp', { id: 7, clienteId: 5 });
  await insere('ITEM_PEDIDO_BONIFICACAO_TEMP', { pedidoTempId: 7 });
  await banco.executeSql('DROP TABLE pedido_temp_multiempresa');

  const mantidas = TestBed.inject(TabelasMantidas);
  await mantidas.atualiza();
  // The second run must find nothing to add, since SQLite refuses a column that exists.
  await mantidas.atualiza();
  const le = (tabela: string) => banco.findGeneric(`SELECT * FROM ${tabela}`);
  // The old row reads null although the server declares NOT NULL DEFAULT 0: only the type comes
  // along.
  expect(await le('pedido_temp')).toMatchObject([{ id: 7, clienteId: 5, colunaNova: null }]);
  // Sub-orders copy the rows of the order, new columns included.
  expect(await le('ITEM_PEDIDO_BONIFICACAO_TEMP')).toMatchObject([{ pedidoTempId: 7, colunaNova: null }]);
  expect(await le('pedido_temp_multiempresa')).toEqual([]);

  // On a new phone they are there before the order's own table.
  await banco.executeSql('ALTER TABLE pedido_super_oferta_temp DROP COLUMN colunaNova');
  await banco.dropTable('pedido_temp');
  await mantidas.atualiza();
  expect(await banco.colunasDe('pedido_super_oferta_temp')).toContain('colunaNova');
});
