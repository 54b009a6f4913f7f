import { inject, Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { emLista, fixo, onde, sql, type Trecho, valor } from '../../public/providers/banco/trecho';
import { Relogio } from '../../public/relogio';
import { agrupaPor } from '../../public/util/agrupa-por';
import { dataDoBanco } from '../../public/util/dia';
import type { ClienteModel } from '../model/cliente.model';
import type { LinhaDe } from '../model/linha';
import { repositorioDe } from './generic.repository';
import type { PrazoModel, PrazoOferecido } from '../model/pedido.model';

/** Where an order, or one company's part of it, is priced. */
export interface PoliticaDoPedido {
  empresaId: number;
  tabelaPrecoId: number;
}

export type PrazoDaForma = Pick<PrazoModel, 'codigoPrazo' | 'descricao'>;

export type TipoComPrazo = Pick<PrazoModel, 'empresaId' | 'tabelaPrecoId' | 'tipoOperacao'>;

type ComCliente = PoliticaDoPedido & { clienteId: number };

/** How far a client may pay later, and what kind of terms he is offered. */
interface PlanoDoCliente {
  clienteId: number;
  /** The longest term allowed, as `codigoPrazo`. */
  prazoId: number;
  isPrazoBonificado: boolean;
  /** Only terms that this company has. */
  empresaId?: number;
  /** Whose terms count where it has them: their days may be others elsewhere. */
  politica?: PoliticaDoPedido;
}

const POR_DESCRICAO = fixo(semAcento('prazo.descricao'));

type LinkDoPrazo = Pick<LinhaDe<'prazo_cliente_tabela_preco'>, 'prazoId' | 'clienteId' | 'tabelaPrecoId'> &
  Pick<PrazoModel, 'id' | 'descricao' | 'empresaId'>;

const COM_TABELA = sql`FROM prazo
  JOIN TABELA_PRECO tab ON tab.id = prazo.tabelaPrecoId AND tab.empresaId = prazo.empresaId`;

@Service()
export class PrazoRepository extends repositorioDe('prazo') {
  private readonly relogio = inject(Relogio);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);

  /** `buscaListaPrazos`. Some price tables offer a client nothing longer than his group may take. */
  buscaListaPrazos({ empresaId, tabelaPrecoId, clienteId }: ComCliente): Promise<PrazoModel[]> {
    return this.findAllWithWhere(
      sql`empresaId = ${valor(empresaId)} AND tabelaPrecoId = ${valor(tabelaPrecoId)}
          AND (NOT EXISTS (SELECT 1 FROM TABELA_PRECO
                            WHERE id = prazo.tabelaPrecoId AND empresaId = prazo.empresaId
                              AND consideraPrazoCadastroCliente = 1)
               OR quantidadeDias <= (SELECT quantidadePrazoMaximo FROM CLIENTE_GRUPO_CLIENTE
                                      WHERE clienteId = ${valor(clienteId)} ORDER BY id LIMIT 1))
          ORDER BY ${POR_DESCRICAO}`,
    );
  }

  /** The client's terms for an order of this value. A supervisor sees one of each description. */
  async findAllWithEmpresaClienteValor(pedido: ComCliente & { valorTotalPedido: number }): Promise<PrazoOferecido[]> {
    const oferecidos = onde([
      daPolitica(pedido),
      abertoAoCliente(pedido),
      sql`tab.valorMinimoPedido < ${valor(pedido.valorTotalPedido)}`,
      alcancaParcela('tab.valorMinimoParcela', pedido.valorTotalPedido),
    ]);
    const prazos = await this.findGeneric<PrazoOferecido>(
      sql`SELECT prazo.*, ${menorPedido('tab.valorMinimoParcela')} ${COM_TABELA}${oferecidos} ORDER BY ${POR_DESCRICAO}`,
    );
    const supervisor = this.flags.usaModuloSupervisor && this.cargaInicialUtil.dadosGerais.isUsuarioSupervisor;
    return supervisor ? agrupaPor(prazos, (p) => p.descricao).map(([p]) => p) : prazos;
  }

  /** The terms that payment forms, which are operation types, lead to: each once. */
  findAllDasFormas(codigos: readonly string[]): Promise<PrazoDaForma[]> {
    return this.findGeneric(
      sql`SELECT descricao, codigoPrazo FROM prazo
           WHERE codigoPrazo IN (SELECT codigoPrazo FROM tipo_operacao WHERE ${emLista('codigo', codigos)})
           GROUP BY descricao, codigoPrazo ORDER BY ${POR_DESCRICAO}`,
    );
  }

  /** Instalment terms, whose smallest instalment is their own and not the price table's. */
  getPrazosPedidoGeneric(
    pedido: PoliticaDoPedido & { valorTotalPedido: number; codigoTipoOperacao?: string },
  ): Promise<(PrazoOferecido & { descricaoTabelaPreco: string })[]> {
    const { valorTotalPedido, codigoTipoOperacao } = pedido;
    const oferecidos = onde([
      daPolitica(pedido),
      sql`prazo.quantidadeParcela > 0 AND tab.valorMinimoPedido < ${valor(valorTotalPedido)}`,
      alcancaParcela('prazo.valorMinimoParcela', valorTotalPedido),
      codigoTipoOperacao && sql`tip.codigo = ${valor(codigoTipoOperacao)}`,
    ]);
    return this.findGeneric(
      sql`SELECT prazo.*, tab.descricao AS descricaoTabelaPreco, ${menorPedido('prazo.valorMinimoParcela')} ${COM_TABELA}
            JOIN tipo_operacao tip ON tip.id = prazo.tipoOperacao${oferecidos}`,
    );
  }

  /** The operation types that these terms are for. */
  findTiposComPrazo(): Promise<TipoComPrazo[]> {
    return this.findGeneric(
      'SELECT DISTINCT empresaId, tabelaPrecoId, tipoOperacao FROM prazo WHERE quantidadeParcela > 0',
    );
  }

  /** Their names, for one price table. */
  async findTiposDaPolitica(politica: PoliticaDoPedido): Promise<string[]> {
    const tipos = await this.findGeneric<{ descricao: string }>(
      sql`SELECT DISTINCT tip.descricao FROM prazo JOIN tipo_operacao tip ON tip.id = prazo.tipoOperacao
           WHERE ${daPolitica(politica)} AND prazo.quantidadeParcela > 0 ORDER BY tip.descricao`,
    );
    return tipos.map(({ descricao }) => descricao);
  }

  /** Terms of kits and super offers, whose price table may be one of TABELA_PRECO_SO. */
  findAllWithPrazoKitVorlan(pedido: ComCliente): Promise<PrazoModel[]> {
    const oferecidos = onde([daPolitica(pedido), abertoAoCliente(pedido)]);
    return this.findGeneric(sql`SELECT * FROM prazo${oferecidos} ORDER BY quantidadeDias, ${POR_DESCRICAO}`);
  }

  /** Terms of a logistics-operator policy, but for those reserved to other clients. */
  findPrazosPorPoliticaClienteEEmpresa(pedido: {
    condOlId: number;
    clienteId: number;
    empresaId: number;
  }): Promise<LinhaDe<'PRAZO_OL'>[]> {
    const doCliente = reservado('ol.codigoPrazo', sql`AND restricaoId = ${valor(pedido.clienteId)}`);
    return this.findGeneric(
      sql`SELECT * FROM PRAZO_OL ol
           WHERE tabelaPrecoId = ${valor(pedido.condOlId)} AND empresaId = ${valor(pedido.empresaId)}
             AND (NOT ${reservado('ol.codigoPrazo')} OR ${doCliente})
           ORDER BY quantidadeParcela, descricao`,
    );
  }

  /**
   * Terms no longer than the given one: those free to everyone, and the client's own. Only the latter may be a bonus
   * term. A term that stands in several price tables comes once, with the days and minimums of the order's.
   */
  findAllUnicos(plano: PlanoDoCliente): Promise<PrazoModel[]> {
    return this.doPlano(plano, sql`codigoPrazo <> 99 AND`);
  }

  /** `livres`: which of the terms that are free to everyone. */
  private async doPlano({ politica, ...plano }: PlanoDoCliente, livres?: Trecho): Promise<PrazoModel[]> {
    const permitidos = onde([
      sql`(${livres} COALESCE(tipoPrazo, '') <> 'B' AND NOT ${reservado('prazo.codigoPrazo')})
          OR (COALESCE(tipoPrazo, '') ${fixo(plano.isPrazoBonificado ? '=' : '<>')} 'B' AND codigoPrazo =
              (SELECT planoPagamentoId FROM restricao_plano_pagamento
                WHERE tipoRestricao = 'CL' AND restricaoId = ${valor(plano.clienteId)} ORDER BY id LIMIT 1))`,
      plano.empresaId !== undefined && sql`empresaId = ${valor(plano.empresaId)}`,
    ]);
    const [prazos, maisLongo] = await Promise.all([
      this.umPorCodigo(sql`SELECT codigoPrazo FROM prazo${permitidos}`, politica),
      this.umPorCodigo(valor(plano.prazoId), politica),
    ]);
    const maximo = maisLongo.at(0)?.quantidadeDias ?? -1;
    return prazos
      .filter(({ quantidadeDias }) => quantidadeDias <= maximo)
      .sort((a, b) => a.quantidadeDias - b.quantidadeDias || a.id - b.id);
  }

  /** Terms of the BONTEL_WEB integration, which leaves a column empty where a term is open to all. */
  findBontelWeb(
    cliente: Pick<ClienteModel, 'id' | 'classe' | 'codigoAgenteCobrador' | 'prazoMedioMaximo'>,
    estabelecimentoId: number,
    isAVista: boolean,
  ): Promise<PrazoModel[]> {
    const { codigoAgenteCobrador, prazoMedioMaximo } = cliente;
    const oferecidos = onde([
      emLista('codCliente', ['', String(cliente.id)]),
      emLista('classe', ['', cliente.classe]),
      emLista('codEstabelecimento', ['', String(estabelecimentoId)]),
      sql`intervaloParcela ${fixo(isAVista ? '<=' : '>')} toleranciaDiasVista`,
      sql`substr(dataInicioVigencia, 1, 10) <= ${valor(dataDoBanco(this.relogio.agora()))}`,
      codigoAgenteCobrador && sql`carteira = ${valor(codigoAgenteCobrador)}`,
      prazoMedioMaximo > 0 && sql`prazoMedio <= ${valor(prazoMedioMaximo)}`,
    ]);
    return this.findGeneric(sql`SELECT * FROM prazo${oferecidos}`);
  }

  /** The term of that code in the order's price table and company, else the first one that has the code. */
  async findOneByCodigoPrazo(codigoPrazo: number, pedido: PoliticaDoPedido): Promise<PrazoModel | undefined> {
    return (await this.findAllByCodigos(valor(codigoPrazo), pedido))[0];
  }

  /** The terms named by the client's links to price tables; with `soDaEmpresa`, to those of the order's company. */
  findAllByClienteTabelaPreco(pedido: ComCliente & { soDaEmpresa?: boolean }): Promise<PrazoModel[]> {
    const doCliente = onde([
      sql`clienteId = ${valor(pedido.clienteId)}`,
      pedido.soDaEmpresa && sql`empresaId = ${valor(pedido.empresaId)}`,
    ]);
    return this.findAllByCodigos(sql`SELECT prazoId FROM CLIENTE_TABELA_PRECO${doCliente}`, pedido);
  }

  /** One term for each of the codes, by description: a code stands once in every price table of every company. */
  async findAllByCodigos(codigos: Trecho, pedido?: PoliticaDoPedido): Promise<PrazoModel[]> {
    return (await this.umPorCodigo(codigos, pedido)).sort((a, b) => a.descricao.localeCompare(b.descricao));
  }

  private async umPorCodigo(codigos: Trecho, pedido?: PoliticaDoPedido): Promise<PrazoModel[]> {
    const primeiro = pedido && sql`CASE WHEN ${daPolitica(pedido)} THEN 0 ELSE 1 END,`;
    const prazos = await this.findGeneric<PrazoModel>(
      sql`SELECT * FROM prazo WHERE codigoPrazo IN (${codigos}) ORDER BY ${primeiro} id`,
    );
    return agrupaPor(prazos, (p) => p.codigoPrazo).map(([preferido]) => preferido);
  }

  // For integrations: the app itself calls none of these

  /** `findAllUnicos` with the term 99. */
  findAllEticoGenerico(plano: PlanoDoCliente): Promise<PrazoModel[]> {
    return this.doPlano(plano);
  }

  /** The client's links to terms of the price table, each once for every row that the company has of its term. */
  findAllWithWhereZonaFranca({ clienteId, empresaId, tabelaPrecoId }: ComCliente): Promise<LinkDoPrazo[]> {
    return this.findGeneric(
      sql`SELECT DISTINCT prazo.id, link.prazoId, prazo.descricao, link.clienteId, link.tabelaPrecoId, prazo.empresaId
            FROM prazo_cliente_tabela_preco link JOIN prazo ON prazo.codigoPrazo = link.prazoId
           WHERE link.clienteId = ${valor(clienteId)} AND link.tabelaPrecoId = ${valor(tabelaPrecoId)}
             AND prazo.empresaId = ${valor(empresaId)}`,
    );
  }

  /** The terms of the price table that the client is linked to under any. */
  getPrazosPedidoClienteEntrega(pedido: ComCliente): Promise<(PrazoModel & { descricaoTabelaPreco: string })[]> {
    const doCliente = sql`SELECT prazoId FROM prazo_cliente_tabela_preco WHERE clienteId = ${valor(pedido.clienteId)}`;
    const ligados = onde([daPolitica(pedido), sql`prazo.codigoPrazo IN (${doCliente})`]);
    return this.findGeneric(sql`SELECT prazo.*, tab.descricao AS descricaoTabelaPreco ${COM_TABELA}${ligados}`);
  }
}

function daPolitica({ tabelaPrecoId, empresaId }: PoliticaDoPedido): Trecho {
  return sql`prazo.tabelaPrecoId = ${valor(tabelaPrecoId)} AND prazo.empresaId = ${valor(empresaId)}`;
}

/** A client without links to terms of the price table may use all of them. */
function abertoAoCliente({ clienteId, tabelaPrecoId }: ComCliente): Trecho {
  const doCliente = sql`
    FROM prazo_cliente_tabela_preco WHERE clienteId = ${valor(clienteId)} AND tabelaPrecoId = ${valor(tabelaPrecoId)}`;
  return sql`prazo.codigoPrazo IN (SELECT prazoId ${doCliente}) OR NOT EXISTS (SELECT 1 ${doCliente})`;
}

/** The order has to come to more than the minimum of its price table, and each instalment to the smallest one. */
function menorPedido(minimoDaParcela: string): Trecho {
  const parcelas = fixo(`ROUND(${minimoDaParcela} * prazo.quantidadeParcela, 2)`);
  const daTabela = sql`tab.valorMinimoPedido`;
  return sql`CASE WHEN ${parcelas} > ${daTabela} THEN ${parcelas} ELSE ${daTabela} + 0.01 END AS menorPedido`;
}

/** Cash terms have 0 instalments and pass. Rounded, since 3 × 10.05 comes out above 30.15. */
function alcancaParcela(minimo: string, total: number): Trecho {
  return sql`ROUND(COALESCE(${fixo(minimo)}, 0) * prazo.quantidadeParcela, 2) <= ROUND(${valor(total)}, 2)`;
}

/** Whether the term is kept for certain clients. */
function reservado(codigoPrazo: string, condicao?: Trecho): Trecho {
  return sql`EXISTS (SELECT 1 FROM restricao_plano_pagamento
                   WHERE planoPagamentoId = ${fixo(codigoPrazo)} AND tipoRestricao = 'CL' ${condicao})`;
}
