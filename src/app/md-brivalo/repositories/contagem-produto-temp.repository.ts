import { Service } from '@angular/core';
import { onde, sql, type Trecho, valor } from '../../public/providers/banco/trecho';
import { agrupaPor } from '../../public/util/agrupa-por';
import type { ContagemProdutoTempModel } from '../model/produto.model';
import { repositorioDe } from './generic.repository';

export type ProdutoContado = Omit<ContagemProdutoTempModel, 'id' | 'finalizada' | 'naoSaiu'>;

const ESPERA = 1;
const ABRE_DE_NOVO = 2;

/** Shelf counts, a row for each product: the one that is open, and those that wait for the server. */
@Service()
export class ContagemProdutoTempRepository extends repositorioDe('CONTAGEM_PRODUTO_TEMP') {
  /** In the order in which they were counted. One that was refused or taken back opens again once there is no other. */
  async findAberta(): Promise<ContagemProdutoTempModel[]> {
    const aberta = await this.findAllByOrderingBy(['id'], { finalizada: null });
    if (aberta.length) return aberta;
    const anterior = await this.findOneBy({ finalizada: ABRE_DE_NOVO });
    if (!anterior) return [];
    await this.muda(anterior, sql`finalizada = NULL`);
    return this.findAllByOrderingBy(['id'], { finalizada: null });
  }

  /** Each with its rows. */
  async findFinalizadas(): Promise<ContagemProdutoTempModel[][]> {
    const linhas = await this.findAllByOrderingBy(['id'], { finalizada: ESPERA });
    return agrupaPor(linhas, ({ clienteId, dataContagem }) => `${clienteId} ${dataContagem}`);
  }

  /** Other products stay as they are. */
  guarda(linhas: readonly ProdutoContado[]): Promise<void> {
    return this.sqliteProvider.executeBatch(
      linhas.flatMap((linha) => [
        sql`DELETE FROM ${this.tabela} WHERE finalizada IS NULL AND produtoId = ${valor(linha.produtoId)}`,
        this.sqlInsert(linha),
      ]),
    );
  }

  /** These are all that is left of the open count. */
  substitui(linhas: readonly ProdutoContado[]): Promise<void> {
    return this.sqliteProvider.executeBatch([
      sql`DELETE FROM ${this.tabela} WHERE finalizada IS NULL`,
      ...linhas.map((linha) => this.sqlInsert(linha)),
    ]);
  }

  /** They wait for the server, once also where this comes again because its answer got lost. */
  finaliza(linhas: readonly ProdutoContado[]): Promise<void> {
    return this.sqliteProvider.executeBatch([
      sql`DELETE FROM ${this.tabela} WHERE finalizada IS NULL`,
      ...linhas.slice(0, 1).map((linha) => sql`DELETE FROM ${this.tabela} WHERE ${this.daContagem(linha)}`),
      ...linhas.map((linha) => this.sqlInsert({ ...linha, finalizada: ESPERA, naoSaiu: 1 })),
    ]);
  }

  recusa(contagem: ProdutoContado): Promise<void> {
    return this.muda(contagem, sql`finalizada = ${valor(ABRE_DE_NOVO)}`);
  }

  /** False: it has been on its way. */
  async reabre(contagem: ProdutoContado): Promise<boolean> {
    await this.muda(contagem, sql`finalizada = ${valor(ABRE_DE_NOVO)}`, sql`naoSaiu = 1`);
    return (await this.findLinhas(contagem, ABRE_DE_NOVO)).length > 0;
  }

  /** It is on its way from now on. False: it has been opened again. */
  async parte(contagem: ProdutoContado): Promise<boolean> {
    await this.muda(contagem, sql`naoSaiu = 0`, sql`finalizada = ${valor(ESPERA)}`);
    return (await this.findLinhas(contagem)).length > 0;
  }

  findLinhas({ clienteId, dataContagem }: ProdutoContado, finalizada = ESPERA): Promise<ContagemProdutoTempModel[]> {
    return this.findAllByOrderingBy(['id'], { clienteId, dataContagem, finalizada });
  }

  exclui(contagem: ProdutoContado): Promise<void> {
    return this.deleteWithWhere(this.daContagem(contagem));
  }

  private async muda(contagem: ProdutoContado, mudanca: Trecho, so?: Trecho): Promise<void> {
    const quais = onde([this.daContagem(contagem), so]);
    await this.sqliteProvider.executeSql(sql`UPDATE ${this.tabela} SET ${mudanca}${quais}`);
  }

  private daContagem({ clienteId, dataContagem }: ProdutoContado): Trecho {
    return sql`finalizada IS NOT NULL AND clienteId = ${valor(clienteId)} AND dataContagem = ${valor(dataContagem)}`;
  }
}
