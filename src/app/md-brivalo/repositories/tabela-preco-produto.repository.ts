import { inject, Service } from '@angular/core';
import { emLista, sql, type Trecho, valor } from '../../public/providers/banco/trecho';
import { Relogio } from '../../public/relogio';
import type { PedidoTempMultiEmpresaModel } from '../model/pedido.model';
import { RepositorioPreco, type PrecoDoProduto } from './repositorio-preco';
import { abertaAoCliente } from './repositorio-tabela-preco';

type ParteDoPedido = Pick<PedidoTempMultiEmpresaModel, 'empresaId' | 'tabelaPrecoId'>;

@Service()
export class TabelaPrecoProdutoRepository extends RepositorioPreco<'TABELA_PRECO_PRODUTO'> {
  private readonly relogio = inject(Relogio);

  constructor() {
    super('TABELA_PRECO_PRODUTO', 'TABELA_PRECO');
  }

  /** The prices offered when a product is negotiated for a company part of an order, or those of several. */
  findAllParaNegociacao(
    produtoId: number | readonly number[],
    clienteId: number,
    parte: ParteDoPedido,
  ): Promise<PrecoDoProduto[]> {
    const dosProdutos = emLista('tpp.produtoId', [produtoId].flat());
    return this.findAllPrecos([dosProdutos, this.precosDaParte(clienteId, parte)]);
  }

  /**
   * Conditions on a price `tpp` and its table `t`: that of the part's own table and, when it gives access to others,
   * those of the tables that can be reached. A part without a table has every table open to the client.
   */
  precosDaParte(clienteId: number, { empresaId, tabelaPrecoId }: ParteDoPedido): Trecho {
    const aberta = abertaAoCliente(clienteId, this.relogio.agora());
    const daEmpresa = sql`tpp.empresaId = ${valor(empresaId)}`;
    if (!tabelaPrecoId) return sql`${daEmpresa} AND ${aberta}`;
    return sql`${daEmpresa} AND (t.id = ${valor(tabelaPrecoId)} OR t.acessivelOutrasCondicoes = 1 AND ${aberta} AND EXISTS (
              SELECT 1 FROM TABELA_PRECO propria
               WHERE propria.id = ${valor(tabelaPrecoId)} AND propria.empresaId = t.empresaId
                 AND propria.acessaOutrasCondicoes = 1))`;
  }

  /** Of these, that of the part's own table; the others only where it does not price the product. */
  precoProprioDaParte(clienteId: number, parte: ParteDoPedido): Trecho {
    const propria = valor(parte.tabelaPrecoId);
    return sql`${this.precosDaParte(clienteId, parte)} AND (tpp.tabelaPrecoId = ${propria} OR NOT EXISTS (
              SELECT 1 FROM TABELA_PRECO_PRODUTO proprio
               WHERE proprio.produtoId = tpp.produtoId AND proprio.tabelaPrecoId = ${propria}
                 AND proprio.empresaId = tpp.empresaId AND proprio.precoProduto > 0))`;
  }
}
