import { inject } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import { fixo, onde, type Opcional, sql, type Trecho, valor } from '../../public/providers/banco/trecho';
import { GenericRepository } from './generic.repository';
import type { TabelaPrecoProdutoModel } from '../model/produto.model';
import { EstoqueDisponivel } from './estoque-disponivel';
import type { TabelaDePrecos, TabelaDePrecosDoProduto } from './repositorio-tabela-preco';

/** The price of a product in a table, with what the cards show of the table. */
export interface PrecoDoProduto extends TabelaPrecoProdutoModel {
  nomeCondicao: string;
  nomeEmpresa: string;
  percentualReducaoVendedor: number;
  valorMinimoPedido: number;
  /** End of validity of the table. */
  dataHoraFim: string | null;
  /** 1: discount and price may be typed. Null in super offers. */
  negociaDesconto: number | null;
  /** What can still be sold of the company's stock; null when it has no stock row. */
  estoque: number | null;
  /** No download brings it any more: only a line of the order still has it. */
  retirado?: boolean;
}

/** What a new line begins with. A list of offers reads it of thousands of products: every column counts. */
const COLUNAS_DE_NOVA_LINHA = [
  'id',
  'tabelaPrecoId',
  'produtoId',
  'empresaId',
  'precoProduto',
  'precoMinimo',
  'percentualDesconto',
  'percentualDescontoAVista',
  'percentualgordura',
  'quantidadeMaxima',
  'quantidade1',
  'quantidade2',
  'quantidade3',
  'quantidade4',
  'quantidade5',
  'percentualDesconto1',
  'percentualDesconto2',
  'percentualDesconto3',
  'percentualDesconto4',
  'percentualDesconto5',
  'precoFixo1',
  'precoFixo2',
  'precoFixo3',
  'precoFixo4',
  'precoFixo5',
  'comissao',
  'conta_corrente',
  'flexivel',
] as const satisfies readonly (keyof TabelaPrecoProdutoModel)[];

export type PrecoDeNovaLinha = Pick<
  PrecoDoProduto,
  (typeof COLUNAS_DE_NOVA_LINHA)[number] | 'nomeEmpresa' | 'negociaDesconto' | 'estoque' | 'retirado'
>;

/** What the prices of products and their super-offer twins have in common. */
export class RepositorioPreco<T extends TabelaDePrecosDoProduto> extends GenericRepository<T> {
  protected readonly estoqueDisponivel = inject(EstoqueDisponivel);

  constructor(
    tabela: T,
    private readonly tabelas: TabelaDePrecos,
  ) {
    super(tabela);
  }

  findAllProdutoSemPedido(produto: { id: number }): Promise<PrecoDoProduto[]> {
    return this.findAllPrecos([sql`tpp.produtoId = ${valor(produto.id)}`]);
  }

  /** The tables that price any product, by name. */
  findAllOrderByNome(): Promise<{ tabelaPrecoId: number; descricao: string }[]> {
    return this.findGeneric(
      `SELECT t.id AS tabelaPrecoId, t.descricao
         FROM ${this.tabelas} t
        WHERE EXISTS (SELECT 1 FROM ${this.tableName} tpp WHERE tpp.tabelaPrecoId = t.id AND tpp.empresaId = t.empresaId)
        GROUP BY t.id, t.descricao ORDER BY ${semAcento('t.descricao')}`,
    );
  }

  /** Conditions on a price `tpp` and its table `t`. */
  protected findAllPrecos(condicoes: readonly Opcional[], limite = -1): Promise<PrecoDoProduto[]> {
    const daTabela = sql`t.descricao AS nomeCondicao, t.valorMinimoPedido, t.dataHoraFim, t.percentualReducaoVendedor`;
    return this.findGeneric(this.precos(sql`tpp.*, ${daTabela}`, condicoes, limite));
  }

  /** The same for a list. */
  protected findAllDeNovasLinhas(condicoes: readonly Opcional[]): Promise<PrecoDeNovaLinha[]> {
    const colunas = COLUNAS_DE_NOVA_LINHA.map((coluna) => `tpp.${coluna}`);
    return this.findGeneric(this.precos(fixo(colunas.join(', ')), condicoes));
  }

  private precos(colunas: Trecho, condicoes: readonly Opcional[], limite = -1): Trecho {
    const estoque = this.estoqueDisponivel.daEmpresa('tpp.produtoId', sql`tpp.empresaId`);
    const negocia = this.tabelas === 'TABELA_PRECO' ? sql`t.negociaDesconto` : sql`NULL`;
    return sql`SELECT ${colunas}, emp.razaoSocial AS nomeEmpresa, ${negocia} AS negociaDesconto, ${estoque} AS estoque
                 FROM ${this.tabela} tpp
                 JOIN ${fixo(this.tabelas)} t ON t.id = tpp.tabelaPrecoId AND t.empresaId = tpp.empresaId
                 JOIN empresa emp ON emp.id = tpp.empresaId${onde(condicoes)}
                ORDER BY ${fixo(semAcento('t.descricao'))}, tpp.id
                LIMIT ${valor(limite)}`;
  }

  // For integrations: the app itself does not call this

  /** At most one price; without a table, of whichever comes first. */
  findOneProdutoSemPedido(produto: { id: number }, tabelaPrecoId?: number): Promise<PrecoDoProduto[]> {
    const daTabela = tabelaPrecoId && sql`tpp.tabelaPrecoId = ${valor(tabelaPrecoId)}`;
    return this.findAllPrecos([sql`tpp.produtoId = ${valor(produto.id)}`, daTabela], 1);
  }
}
