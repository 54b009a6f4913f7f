/*
 * Reads product suggestions from seven tables that share one shape: a row names a product and,
 * depending on the table, a client or a company. Each repository passes its table name to the base
 * class and turns its arguments into conditions, and `sugestoes` builds the one SELECT that they
 * share. Best-seller lookups add a condition that leaves out what the client has already bought.
 * The caller chooses the repository, and whether to sort by a column that an account may lack.
 */
import { Service } from '@angular/core';
import { fixo, onde, sql, type Trecho, valor } from '../../public/providers/banco/trecho';
import { GenericRepository } from './generic.repository';
import { condicaoDe } from '../../public/providers/banco/condicao';
import { COLUNAS_DA_LISTAGEM } from '../model/produto-listagem.dto';
import type { ProdutoModel } from '../model/produto.model';

/* What the suggestions tab of an order offers. An account has the newer or the older tables. */

type TabelaDeSugestoes =
  | 'CHECK_REPOSICAO_GARANTIDA_2'
  | 'CHECK_REPOSICAO_GARANTIDA'
  | 'REPOSICAO_GARANTIDA'
  | 'CHECK_VENDA_GARANTIDA'
  | 'VENDA_GARANTIDA'
  | 'CHECK_FOCO'
  | 'GANHE_MAIS';

/**
 * The fields follow `COLUNAS_DA_LISTAGEM`, the same list that builds the SELECT, so a column added
 * there reaches both the type and the query. `nomeFabricante` comes from the join and is null when
 * the product has no matching supplier.
 */
export type ProdutoSugerido = Pick<ProdutoModel, (typeof COLUNAS_DA_LISTAGEM)[number]> & {
  nomeFabricante: string | null;
};

/**
 * Each column gets the prefix of its table, `id` becoming `prod.id`, because the suggestion and
 * supplier tables in the same query have an `id` too.
 */
const COLUNAS = fixo(COLUNAS_DA_LISTAGEM.map((coluna) => `prod.${coluna}`).join(', '));

/**
 * Holds the query once for all the tables. It relies on each of them having `id` and `produtoId`;
 * the other columns are named by the subclass, through its conditions or its order.
 */
class RepositorioSugestoes<T extends TabelaDeSugestoes> extends GenericRepository<T> {
  /**
   * The order is a closed set of literals because it goes into the SQL as text, not as a bound
   * value. Without one, rows come by the suggestion's own id, a column that the query can count on
   * in each table.
   */
  protected sugestoes(
    condicoes: readonly Trecho[],
    ordem: 'id' | 'qtdOrdem' | 'quantidade DESC' = 'id',
  ): Promise<ProdutoSugerido[]> {
    // The inner join drops a suggestion whose product is not in PRODUTO, while the left join keeps
    // a product without a supplier. Nothing merges duplicates: a product with two matching
    // suggestion rows comes twice.
    return this.findGeneric(
      sql`SELECT ${COLUNAS}, fab.nome AS nomeFabricante
            FROM ${this.tabela} sug
            JOIN PRODUTO prod ON prod.id = sug.produtoId
            LEFT JOIN fabricante fab ON fab.id = prod.fabricanteId${onde(condicoes)}
           ORDER BY sug.${fixo(ordem)}`,
    );
  }
}

/**
 * Fits only into a query that calls PRODUTO `prod`, as `sugestoes` does. Purchases count whatever
 * company they were made from, and a client without orders is offered everything.
 */
function naoCompradoPor(clienteId: number): Trecho {
  // The null check is needed because of how NOT IN treats nulls: with 12 and NULL in the list, the
  // test for 11 gives NULL instead of true, and one order line without a product would empty the
  // whole result.
  return sql`prod.id NOT IN (SELECT it.produtoId FROM pedido ped JOIN item_pedido it ON it.pedidoId = ped.id
                              WHERE ped.clienteId = ${valor(clienteId)} AND it.produtoId IS NOT NULL)`;
}

@Service()
export class CheckReposicaoGarantida2Repository extends RepositorioSugestoes<'CHECK_REPOSICAO_GARANTIDA_2'> {
  constructor() {
    super('CHECK_REPOSICAO_GARANTIDA_2');
  }

  /** Only some accounts have the column `qtdOrdem` to sort by. */
  findAllWithWhereCheckReposicaoGarantida2(clienteId: number, porOrdem = false): Promise<ProdutoSugerido[]> {
    // With `porOrdem` false the column is not named at all; SQLite refuses a statement that sorts
    // by a column the table doesn't have.
    return this.sugestoes([condicaoDe('sug.clienteId', clienteId)], porOrdem ? 'qtdOrdem' : 'id');
  }
}

@Service()
export class CheckReposicaoGarantidaRepository extends RepositorioSugestoes<'CHECK_REPOSICAO_GARANTIDA'> {
  constructor() {
    super('CHECK_REPOSICAO_GARANTIDA');
  }

  findCheckReposicaoGarantida(clienteId: number): Promise<ProdutoSugerido[]> {
    return this.sugestoes([condicaoDe('sug.clienteId', clienteId)]);
  }
}

@Service()
export class ReposicaoGarantidaRepository extends RepositorioSugestoes<'REPOSICAO_GARANTIDA'> {
  constructor() {
    super('REPOSICAO_GARANTIDA');
  }

  findAllWithClienteId(clienteId: number): Promise<ProdutoSugerido[]> {
    return this.sugestoes([condicaoDe('sug.clienteId', clienteId)]);
  }
}

/** Best sellers, offered to clients who have not bought them. */
@Service()
export class CheckVendaGarantidaRepository extends RepositorioSugestoes<'CHECK_VENDA_GARANTIDA'> {
  constructor() {
    super('CHECK_VENDA_GARANTIDA');
  }

  /** Only some accounts have the column `quantidade`; with it the best seller comes first. */
  findAllCheckVendaGarantida(
    clienteId: number,
    empresaId: number,
    orderByQuantidade = false,
  ): Promise<ProdutoSugerido[]> {
    // Both conditions must hold: the suggestion is of this company, and the client has not bought
    // the product from any company.
    const condicoes = [condicaoDe('sug.empresaId', empresaId), naoCompradoPor(clienteId)];
    return this.sugestoes(condicoes, orderByQuantidade ? 'quantidade DESC' : 'id');
  }
}

/** The same from the older table. */
@Service()
export class VendaGarantidaRepository extends RepositorioSugestoes<'VENDA_GARANTIDA'> {
  constructor() {
    super('VENDA_GARANTIDA');
  }

  findAllVendaGarantida(clienteId: number, empresaId: number): Promise<ProdutoSugerido[]> {
    return this.sugestoes([condicaoDe('sug.empresaId', empresaId), naoCompradoPor(clienteId)]);
  }

  findAllNotInClientId(clienteId: number): Promise<ProdutoSugerido[]> {
    // No company is asked for, so a product that two companies list is offered once for each.
    return this.sugestoes([naoCompradoPor(clienteId)]);
  }
}

@Service()
export class CheckFocoRepository extends RepositorioSugestoes<'CHECK_FOCO'> {
  constructor() {
    super('CHECK_FOCO');
  }

  findAllCheckFoco(empresaId: number): Promise<ProdutoSugerido[]> {
    // There is no client here, so products already bought are offered too.
    return this.sugestoes([condicaoDe('sug.empresaId', empresaId)]);
  }
}

@Service()
export class GanheMaisRepository extends RepositorioSugestoes<'GANHE_MAIS'> {
  constructor() {
    super('GANHE_MAIS');
  }

  /** Of every company. */
  findAllMultiEmpresaSemFiltro(): Promise<ProdutoSugerido[]> {
    // Without conditions each row counts, as long as its product is in PRODUTO.
    return this.sugestoes([]);
  }
}
