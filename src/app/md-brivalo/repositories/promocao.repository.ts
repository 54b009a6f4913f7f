import { inject, Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import { emLista, fixo, onde, type Opcional, sql, type Trecho, valor } from '../../public/providers/banco/trecho';
import { Relogio } from '../../public/relogio';
import { dataDoBanco } from '../../public/util/dia';
import type { LinhaDe } from '../model/linha';
import { repositorioDe } from './generic.repository';
import { condicaoDe } from '../../public/providers/banco/condicao';
import { COLUNAS_DA_PROMOCAO, COLUNAS_DO_PRODUTO, type PromocaoDoProduto } from '../model/promocao-do-produto';

/** Null in both: the promotion has no product of its own company. */
export type PromocaoComItens = LinhaDe<'promocao'> & { quantidadeItens: number | null; promocaoId: number | null };

/** For a list, what is read of one product or client is read of all. */
export type UmOuTodos = number | 'todos';

/** `tabelaPrecoId`: only what is granted under that price table counts as granted. */
export interface PromocoesPedidas {
  produtoId: UmOuTodos | readonly number[];
  clienteId: UmOuTodos;
  tabelaPrecoId?: number;
  /** Undefined: of all companies. */
  empresasIds?: readonly number[];
  soConcedidas: boolean;
}

type PromocaoDosPassos = Pick<PromocaoDoProduto, 'promocaoId' | 'empresaId' | (typeof COLUNAS_DA_PROMOCAO)[number]> & {
  cmvDaPromocao: number | null;
  concedida: number;
};

const COLUNAS_DO_PASSO = [
  'id',
  'produtoId',
  'promocaoId',
  'empresaId',
  'precoProduto',
  'percentualDesconto',
  'quantidadeCombo',
  'quantidadeMinima',
  'quantidadeMaxima',
] as const satisfies readonly (keyof LinhaDe<'promocao_produto'>)[];

const DA_EMPRESA = 'pp.promocaoId, pp.empresaId';
const DO_PRODUTO = `pp.produtoId, ${DA_EMPRESA}`;

const PRODUTOS = sql`promocao_produto pp JOIN promocao pro ON pro.id = pp.promocaoId AND pro.empresaId = pp.empresaId`;
const CONCESSOES = sql`JOIN cliente_promocao conc ON conc.promocaoId = pro.id`;
const FECHADA = condicaoDe('pro.tipoPromocao', 'F');

@Service()
export class PromocaoRepository extends repositorioDe('promocao') {
  private readonly relogio = inject(Relogio);

  // Running promotions

  findAllPromocaoFechadaWithEmpresa(empresaId: number | readonly number[]) {
    return this.emAndamento([FECHADA, emLista('pro.empresaId', [empresaId].flat())]);
  }

  /** What is sold whole, whoever buys it: the closed promotions, and the kits where the account has a table of them. */
  async findAllKits(): Promise<{ id: number; empresaId: number }[]> {
    const daTabela = (await this.existsOthersTables('KIT')) && sql`UNION SELECT id, empresaId FROM KIT`;
    return this.findGeneric(sql`SELECT pro.id, pro.empresaId FROM promocao pro WHERE ${FECHADA} ${daTabela}`);
  }

  // Promotions to choose from, without their products

  /** One that several companies run under the same name comes once. */
  findAllOrderByNome() {
    return this.findGeneric<Pick<LinhaDe<'promocao'>, 'id' | 'descricao'>>(
      `SELECT id, descricao FROM promocao GROUP BY id, descricao ORDER BY ${semAcento('descricao')}`,
    );
  }

  /** SAP, where the closed promotions are the kits. */
  findAllByClienteAndNotInKit(clienteId: number, empresaId?: number) {
    const semKits = condicaoDe('pro.tipoPromocao', { operator: 'IN', values: ['F'], not: true });
    return this.promocoesDoCliente([concedida('cliente_promocao', clienteId), semKits], empresaId);
  }

  /** PIRETH. */
  findAllByPromocoesDisponiveisPedidoPireth(clienteId: number, restringePromocao: boolean, empresaId?: number) {
    return this.promocoesDoCliente(concedidaPireth(clienteId, restringePromocao), empresaId);
  }

  // Promotions of a product, or of all

  /**
   * The products of promotions with their steps, one for each discount, by rising discount. The columns of a promotion come
   * apart, since it has thousands of products.
   */
  findAllPassos({ produtoId, empresasIds, soConcedidas, ...concessao }: PromocoesPedidas) {
    const colunas = COLUNAS_DO_PRODUTO.join(', ');
    const passos = primeiras(
      fixo(COLUNAS_DO_PRODUTO.map((coluna) => `pp.${coluna}`).join(', ')),
      onde([
        igual('pp.produtoId', produtoId),
        empresasIds && emLista('pp.empresaId', empresasIds),
        soConcedidas && concedida('cliente_promocao', concessao.clienteId, concessao.tabelaPrecoId),
      ]),
      `${DO_PRODUTO}, pp.percentualDesconto`,
    );
    return this.findGeneric<Pick<PromocaoDoProduto, (typeof COLUNAS_DO_PRODUTO)[number]>>(
      sql`SELECT ${fixo(colunas)} FROM (${passos}) passos WHERE posicao = 1 ORDER BY percentualDesconto, promocaoId`,
    );
  }

  /** What the products of `findAllPassos` take over from their promotions, and whether the client was granted them. */
  findAllDosPassos({ produtoId, clienteId, tabelaPrecoId }: PromocoesPedidas) {
    const doProduto = igual('produtoId', produtoId);
    const dosProdutos = doProduto && sql`pro.id IN (SELECT promocaoId FROM promocao_produto WHERE ${doProduto})`;
    return this.findGeneric<PromocaoDosPassos>(
      sql`SELECT pro.id AS promocaoId, pro.empresaId, ${fixo(COLUNAS_DA_PROMOCAO.map((c) => `pro.${c}`).join(', '))},
                 pro.cmvMinimo AS cmvDaPromocao,
                 CASE WHEN ${concedida('cliente_promocao', clienteId, tabelaPrecoId)} THEN 1 ELSE 0 END AS concedida
            FROM promocao pro${onde([dosProdutos])}`,
    );
  }

  /** `promocoes` are left out. */
  findAllByPromocoesPadraoDisponiveisQuarvo(
    produtoId: UmOuTodos,
    promocoes: readonly number[],
    clienteId: UmOuTodos,
    prazoId?: number,
  ) {
    return this.promocoesDoProduto([
      igual('pp.produtoId', produtoId),
      condicaoDe('pp.promocaoId', { operator: 'IN', values: promocoes, not: true }),
      concedida('promocao_cliente', clienteId),
      prazoId !== undefined && condicaoDe('pro.prazoId', prazoId),
    ]);
  }

  findAllByPromocoesDisponiveisProdutoPireth(produtoId: UmOuTodos, clienteId: UmOuTodos, restringePromocao: boolean) {
    return this.promocoesPireth([igual('pp.produtoId', produtoId), ...concedidaPireth(clienteId, restringePromocao)]);
  }

  private emAndamento(filtro: readonly Trecho[], juncao?: Trecho) {
    const naoAcabou = sql`pro.dataHoraFim >= ${valor(dataDoBanco(this.relogio.agora()))}`;
    return this.findGeneric<PromocaoComItens>(
      sql`SELECT pro.*, itens.quantidadeItens, itens.promocaoId
            FROM promocao pro ${juncao}
            LEFT JOIN (SELECT promocaoId, empresaId, COUNT(*) AS quantidadeItens
                         FROM promocao_produto GROUP BY promocaoId, empresaId) itens
              ON itens.promocaoId = pro.id AND itens.empresaId = pro.empresaId${onde([naoAcabou, ...filtro])}
           ORDER BY ${fixo(semAcento('pro.descricao'))}, pro.empresaId`,
    );
  }

  /** A promotion that several companies run comes once, as the given one runs it. */
  private promocoesDoCliente(filtro: readonly Trecho[], empresaId = 0) {
    return this.findGeneric<LinhaDe<'promocao'>>(
      sql`SELECT * FROM (SELECT pro.*, ROW_NUMBER() OVER (
                                  PARTITION BY pro.id
                                      ORDER BY CASE WHEN pro.empresaId = ${valor(empresaId)} THEN 0 ELSE 1 END,
                                               pro.empresaId) AS posicao
                           FROM promocao pro${onde(filtro)}) promocoes
           WHERE posicao = 1 ORDER BY id`,
    );
  }

  /** Without the gifts. The commission is that of the promotion, as are prices and discounts. */
  private async promocoesPireth(filtro: readonly Opcional[], umaPor?: string): Promise<PromocaoDoProduto[]> {
    const vendido = condicaoDe('pp.brinde', 'N');
    const linhas = await this.promocoesDoProduto([vendido, ...filtro], umaPor, 'promocaoId');
    return linhas.map((linha) => ({ ...linha, comissao: linha.comissaoPromocao }));
  }

  private promocoesDoProduto(
    filtro: readonly Opcional[],
    umaPor = DO_PRODUTO,
    ordem = 'percentualDesconto, promocaoId',
  ) {
    const daLinha = [...COLUNAS_DO_PRODUTO.map((c) => `pp.${c}`), ...COLUNAS_DA_PROMOCAO.map((c) => `pro.${c}`)];
    const colunas = fixo(`${daLinha.join(', ')}, pro.comissao AS comissaoPromocao, pro.cmvMinimo AS cmvDaPromocao`);
    return this.findGeneric<PromocaoDoProduto & { comissaoPromocao: number; cmvDaPromocao: number | null }>(
      sql`SELECT * FROM (${primeiras(colunas, onde(filtro), umaPor)}) linhas
           WHERE posicao = 1 ORDER BY ${fixo(ordem)}`,
    );
  }

  // For integrations: the app itself calls none of these

  findAllByPromocoesPadraoDisponiveis(produtoId: UmOuTodos) {
    return this.promocoesDoProduto([igual('pp.produtoId', produtoId)]);
  }

  /** With a price table: only what the client was granted under it. */
  findAllByPromocoesDisponiveis(produtoId: UmOuTodos, clienteId: UmOuTodos, tabelaPrecoId?: number) {
    return this.promocoesDoProduto([
      igual('pp.produtoId', produtoId),
      condicaoDe('pro.tipoPromocao', 'A'),
      concedida('cliente_promocao', clienteId, tabelaPrecoId),
    ]);
  }

  /** The steps of promotions, by rising discount; with a company only those that it runs. */
  findAllByPromocoesDescontoEscalonado(
    produtoId: UmOuTodos,
    clienteId: UmOuTodos,
    promocaoId: UmOuTodos,
    tabelaPrecoId?: number,
    empresaId: UmOuTodos = 'todos',
  ) {
    const filtro = onde([
      igual('pp.produtoId', produtoId),
      igual('pp.promocaoId', promocaoId),
      igual('pp.empresaId', empresaId),
      concedida('cliente_promocao', clienteId, tabelaPrecoId),
    ]);
    const colunas = fixo(COLUNAS_DO_PASSO.map((coluna) => `pp.${coluna}`).join(', '));
    const passos = primeiras(colunas, filtro, `${DO_PRODUTO}, pp.percentualDesconto`);
    return this.findGeneric<Pick<PromocaoDoProduto, (typeof COLUNAS_DO_PASSO)[number]>>(
      sql`SELECT * FROM (${passos}) passos WHERE posicao = 1 ORDER BY percentualDesconto, promocaoId`,
    );
  }

  findAllMultiEmpresa() {
    return this.emAndamento([]);
  }

  findAllWithEmpresa(empresaIds: readonly number[]) {
    return this.emAndamento([emLista('pro.empresaId', empresaIds)]);
  }

  findAllPromocaoFechadaWithCliente(clienteId: number) {
    return this.emAndamento([FECHADA, condicaoDe('conc.clienteId', clienteId)], CONCESSOES);
  }

  /** PIRETH, also those that are tied to no price table. */
  findAllByPromocaoCliente(clienteId: number) {
    return this.findAllByPromocoesDisponiveisPedidoPireth(clienteId, false);
  }

  findAllByProduto(produtoId: number, clienteId: number) {
    return this.findGeneric<LinhaDe<'promocao_produto'> & { descricao: string }>(
      sql`SELECT pp.*, pro.descricao FROM ${PRODUTOS} ${CONCESSOES}
           WHERE pp.produtoId = ${valor(produtoId)} AND conc.clienteId = ${valor(clienteId)}`,
    );
  }

  findAllByPromocoesDisponiveisPireth(clienteId: number, restringePromocao: boolean) {
    return this.promocoesPireth(concedidaPireth(clienteId, restringePromocao), DA_EMPRESA);
  }

  /** Empty when the client of a copied order may not have the company's promotion. */
  getPromocaoClienteClonePedidoSap(clienteId: number, produtoId: number, promocaoId: number, empresaId: number) {
    return this.promocoesDoProduto([
      this.getWhere({ ...daLinha(produtoId, promocaoId, empresaId), 'pro.tipoPromocao': 'A' }),
      concedida('cliente_promocao', clienteId),
    ]);
  }

  getPromocaoClienteClonePedidoPireth(clienteId: number, produtoId: number, promocaoId: number, empresaId: number) {
    const doProduto = this.getWhere(daLinha(produtoId, promocaoId, empresaId));
    return this.promocoesPireth([doProduto, ...concedidaPireth(clienteId, false)]);
  }
}

/** The products of promotions. Of each `umaPor` the one at `posicao` 1 counts, with the lowest discount, which GROUP BY would leave open. */
function primeiras(colunas: Trecho, filtro: Trecho, umaPor: string): Trecho {
  return sql`SELECT ${colunas},
                    ROW_NUMBER() OVER (PARTITION BY ${fixo(umaPor)} ORDER BY pp.percentualDesconto, pp.id) AS posicao
               FROM ${PRODUTOS}${filtro}`;
}

function igual(coluna: string, id: UmOuTodos | readonly number[]): Opcional {
  return id !== 'todos' && emLista(coluna, [id].flat());
}

function daLinha(produtoId: number, promocaoId: number, empresaId: number) {
  return { 'pp.produtoId': produtoId, 'pp.promocaoId': promocaoId, 'pp.empresaId': empresaId };
}

function concedida(
  tabela: 'cliente_promocao' | 'promocao_cliente',
  clienteId: UmOuTodos,
  tabelaPrecoId?: number,
): Trecho {
  const concessao = onde([igual('clienteId', clienteId), tabelaPrecoId && condicaoDe('tabelaPrecoId', tabelaPrecoId)]);
  return sql`pro.id IN (SELECT promocaoId FROM ${fixo(tabela)}${concessao})`;
}

/** Restricted: only promotions that are tied to some price table. */
function concedidaPireth(clienteId: UmOuTodos, restringePromocao: boolean): Trecho[] {
  const comTabela = sql`pro.id IN (SELECT idPromocao FROM TABELA_PRECO_PROMOCAO)`;
  return [concedida('promocao_cliente', clienteId), ...(restringePromocao ? [comTabela] : [])];
}
