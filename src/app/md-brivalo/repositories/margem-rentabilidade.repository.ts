/*
 * Reads the margin bands of a product through leJuntos. The query takes a list of ids, and the
 * last argument tells which product a row belongs to, so one read can serve several products.
 */
import { Service } from '@angular/core';
import { emLista, sql } from '../../public/providers/banco/trecho';
import { repositorioDe } from './generic.repository';
import type { MargemFaixasDto } from '../model/produto.model';

/** What the profitability of a product is judged by. */
@Service()
export class MargemRentabilidadeRepository extends repositorioDe('MARGEM_RENTABILIDADE') {
  findAllMargemFaixas(produtoId: number): Promise<MargemFaixasDto[]> {
    const busca = (ids: readonly number[]) =>
      this.findGeneric<MargemFaixasDto>(sql`SELECT * FROM margem_faixas WHERE ${emLista('produtoid', ids)}`);
    return this.leJuntos.le('faixas da margem', produtoId, busca, ({ produtoid }) => produtoid);
  }
}
