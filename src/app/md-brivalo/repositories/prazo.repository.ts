import { inject, Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { emLista, onde, type Trecho } from '../../public/providers/banco/trecho';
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

type ComCliente = PoliticaDoPedido & { clienteId: number };

const POR_DESCRICAO = semAcento('prazo.descricao');

const COM_TABELA = `FROM prazo
  JOIN TABELA_PRECO tab ON tab.id = prazo.tabelaPrecoId AND tab.empresaId = prazo.empresaId`;

@Service()
export class PrazoRepository extends repositorioDe('prazo') {
  private readonly relogio = inject(Relogio);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);

  /** `buscaListaPrazos`. Some price tables offer a client nothing longer than his group may take. */
  buscaListaPrazos({ empresaId, tabelaPrecoId, clienteId }: ComCliente): Promise<PrazoModel[]> {
    return this.findAllWithWhere(
      `empresaId = ? AND tabelaPrecoId = ?
       AND (NOT EXISTS (SELECT 1 FROM TABELA_PRECO
                         WHERE id = prazo.tabelaPrecoId AND empresaId = prazo.empresaId
                           AND consideraPrazoCadastroCliente = 1)
            OR quantidadeDias <= (SELECT quantidadePrazoMaximo FROM CLIENTE_GRUPO_CLIENTE
                                   WHERE clienteId = ? ORDER BY id LIMIT 1))
       ORDER BY ${POR_DESCRICAO}`,
      [empresaId, tabelaPrecoId, clienteId],
    );
  }

  /** The client's terms for an order of this value. A supervisor sees one of each description. */
  async findAllWithEmpresaClienteValor(pedido: ComCliente & { valorTotalPedido: number }): Promise<PrazoOferecido[]> {
    const { sql, valores } = onde([
      daPolitica(pedido),
      abertoAoCliente(pedido),
      { sql: 'tab.valorMinimoPedido < ?', valores: [pedido.valorTotalPedido] },
      alcancaParcela('tab.valorMinimoParcela', pedido.valorTotalPedido),
    ]);
    const prazos = await this.findGeneric<PrazoOferecido>(
      `SELECT prazo.*, ${menorPedido('tab.valorMinimoParcela')} ${COM_TABELA}${sql} ORDER BY ${POR_DESCRICAO}`,
      valores,
    );
    const supervisor = this.flags.usaModuloSupervisor && this.cargaInicialUtil.dadosGerais.isUsuarioSupervisor;
    return supervisor ? agrupaPor(prazos, (p) => p.descricao).map(([p]) => p) : prazos;
  }

  /** The terms that payment forms, which are operation types, lead to: each once. */
  findAllDasFormas(codigos: readonly string[]): Promise<PrazoDaForma[]> {
    const { sql, valores } = emLista('codigo', codigos);
    return this.findGeneric(
      `SELECT descricao, codigoPrazo FROM prazo
        WHERE codigoPrazo IN (SELECT codigoPrazo FROM tipo_operacao WHERE ${sql})
        GROUP BY descricao, codigoPrazo ORDER BY ${POR_DESCRICAO}`,
      valores,
    );
  }

  /** Instalment terms, whose smallest instalment is their own and not the price table's. */
  getPrazosPedidoGeneric(
    pedido: PoliticaDoPedido & { valorTotalPedido: number; codigoTipoOperacao?: string },
  ): Promise<(PrazoOferecido & { descricaoTabelaPreco: string })[]> {
    const condicoes = [
      daPolitica(pedido),
      { sql: 'prazo.quantidadeParcela > 0 AND tab.valorMinimoPedido < ?', valores: [pedido.valorTotalPedido] },
      alcancaParcela('prazo.valorMinimoParcela', pedido.valorTotalPedido),
    ];
    if (pedido.codigoTipoOperacao) condicoes.push({ sql: 'tip.codigo = ?', valores: [pedido.codigoTipoOperacao] });
    const { sql, valores } = onde(condicoes);
    return this.findGeneric(
      `SELECT prazo.*, tab.descricao AS descricaoTabelaPreco, ${menorPedido('prazo.valorMinimoParcela')} ${COM_TABELA}
         JOIN tipo_operacao tip ON tip.id = prazo.tipoOperacao${sql}`,
      valores,
    );
  }

  /** Terms of kits and super offers, whose price table may be one of TABELA_PRECO_SO. */
  findAllWithPrazoKitVorlan(pedido: ComCliente): Promise<PrazoModel[]> {
    const { sql, valores } = onde([daPolitica(pedido), abertoAoCliente(pedido)]);
    return this.findGeneric(`SELECT * FROM prazo${sql} ORDER BY quantidadeDias, ${POR_DESCRICAO}`, valores);
  }

  /** Terms of a logistics-operator policy, but for those reserved to other clients. */
  findPrazosPorPoliticaClienteEEmpresa(pedido: {
    condOlId: number;
    clienteId: number;
    empresaId: number;
  }): Promise<LinhaDe<'PRAZO_OL'>[]> {
    return this.findGeneric(
      `SELECT * FROM PRAZO_OL ol
        WHERE tabelaPrecoId = ? AND empresaId = ?
          AND (NOT ${reservado('ol.codigoPrazo')} OR ${reservado('ol.codigoPrazo', 'AND restricaoId = ?')})
        ORDER BY quantidadeParcela, descricao`,
      [pedido.condOlId, pedido.empresaId, pedido.clienteId],
    );
  }

  /**
   * Terms no longer than the given one: those free to everyone, and the client's own. Only the latter may be a bonus
   * term. A term that stands in several price tables comes once.
   */
  async findAllUnicos(plano: {
    clienteId: number;
    /** The longest term allowed, as `codigoPrazo`. */
    prazoId: number;
    isPrazoBonificado: boolean;
    empresaId?: number;
  }): Promise<PrazoModel[]> {
    const condicoes: Trecho[] = [
      {
        sql: 'quantidadeDias <= (SELECT quantidadeDias FROM prazo WHERE codigoPrazo = ? ORDER BY id LIMIT 1)',
        valores: [plano.prazoId],
      },
      {
        sql: `(codigoPrazo <> 99 AND COALESCE(tipoPrazo, '') <> 'B' AND NOT ${reservado('prazo.codigoPrazo')})
           OR (COALESCE(tipoPrazo, '') ${plano.isPrazoBonificado ? '=' : '<>'} 'B' AND codigoPrazo =
               (SELECT planoPagamentoId FROM restricao_plano_pagamento
                 WHERE tipoRestricao = 'CL' AND restricaoId = ? ORDER BY id LIMIT 1))`,
        valores: [plano.clienteId],
      },
    ];
    if (plano.empresaId !== undefined) condicoes.push({ sql: 'empresaId = ?', valores: [plano.empresaId] });
    const { sql, valores } = onde(condicoes);
    const prazos = await this.findGeneric<PrazoModel>(`SELECT * FROM prazo${sql} ORDER BY quantidadeDias, id`, valores);
    return agrupaPor(prazos, (p) => p.codigoPrazo).map(([p]) => p);
  }

  /** Terms of the BONTEL_WEB integration, which leaves a column empty where a term is open to all. */
  findBontelWeb(
    cliente: Pick<ClienteModel, 'id' | 'classe' | 'codigoAgenteCobrador' | 'prazoMedioMaximo'>,
    estabelecimentoId: number,
    isAVista: boolean,
  ): Promise<PrazoModel[]> {
    const condicoes: Trecho[] = [
      emLista('codCliente', ['', String(cliente.id)]),
      emLista('classe', ['', cliente.classe]),
      emLista('codEstabelecimento', ['', String(estabelecimentoId)]),
      { sql: `intervaloParcela ${isAVista ? '<=' : '>'} toleranciaDiasVista`, valores: [] },
      { sql: 'substr(dataInicioVigencia, 1, 10) <= ?', valores: [dataDoBanco(this.relogio.agora())] },
    ];
    if (cliente.codigoAgenteCobrador) condicoes.push({ sql: 'carteira = ?', valores: [cliente.codigoAgenteCobrador] });
    if (cliente.prazoMedioMaximo > 0) condicoes.push({ sql: 'prazoMedio <= ?', valores: [cliente.prazoMedioMaximo] });
    const { sql, valores } = onde(condicoes);
    return this.findGeneric(`SELECT * FROM prazo${sql}`, valores);
  }

  /** The term of that code in the order's price table and company, else the first one that has the code. */
  async findOneByCodigoPrazo(codigoPrazo: number, pedido: PoliticaDoPedido): Promise<PrazoModel | undefined> {
    return (await this.findAllByCodigos({ sql: '?', valores: [codigoPrazo] }, pedido))[0];
  }

  /** The terms named by the client's links to price tables; with `soDaEmpresa`, to those of the order's company. */
  findAllByClienteTabelaPreco(pedido: ComCliente & { soDaEmpresa?: boolean }): Promise<PrazoModel[]> {
    const condicoes = [{ sql: 'clienteId = ?', valores: [pedido.clienteId] }];
    if (pedido.soDaEmpresa) condicoes.push({ sql: 'empresaId = ?', valores: [pedido.empresaId] });
    const { sql, valores } = onde(condicoes);
    return this.findAllByCodigos({ sql: `SELECT prazoId FROM CLIENTE_TABELA_PRECO${sql}`, valores }, pedido);
  }

  /** One term for each of the codes, by description: a code stands once in every price table of every company. */
  async findAllByCodigos(codigos: Trecho, pedido?: PoliticaDoPedido): Promise<PrazoModel[]> {
    const prazos = await this.findGeneric<PrazoModel>(
      `SELECT * FROM prazo WHERE codigoPrazo IN (${codigos.sql})
        ORDER BY CASE WHEN tabelaPrecoId = ? AND empresaId = ? THEN 0 ELSE 1 END, id`,
      [...codigos.valores, pedido?.tabelaPrecoId ?? null, pedido?.empresaId ?? null],
    );
    return agrupaPor(prazos, (p) => p.codigoPrazo)
      .map(([preferido]) => preferido)
      .sort((a, b) => a.descricao.localeCompare(b.descricao));
  }

  /** The same terms as a price table has them: their days and minimums may be others there. */
  async comoNaPolitica(
    prazos: readonly PrazoModel[],
    { empresaId = 0, tabelaPrecoId = 0 }: Partial<PoliticaDoPedido>,
  ): Promise<PrazoModel[]> {
    if (!prazos.length) return [];
    const codigos = { sql: prazos.map(() => '?').join(), valores: prazos.map(({ codigoPrazo }) => codigoPrazo) };
    const daPolitica = await this.findAllByCodigos(codigos, { empresaId, tabelaPrecoId });
    return prazos.map((prazo) => daPolitica.find(({ codigoPrazo }) => codigoPrazo === prazo.codigoPrazo) ?? prazo);
  }
}

function daPolitica({ tabelaPrecoId, empresaId }: PoliticaDoPedido): Trecho {
  return { sql: 'prazo.tabelaPrecoId = ? AND prazo.empresaId = ?', valores: [tabelaPrecoId, empresaId] };
}

/** A client without links to terms of the price table may use all of them. */
function abertoAoCliente({ clienteId, tabelaPrecoId }: ComCliente): Trecho {
  const doCliente = 'FROM prazo_cliente_tabela_preco WHERE clienteId = ? AND tabelaPrecoId = ?';
  return {
    sql: `prazo.codigoPrazo IN (SELECT prazoId ${doCliente}) OR NOT EXISTS (SELECT 1 ${doCliente})`,
    valores: [clienteId, tabelaPrecoId, clienteId, tabelaPrecoId],
  };
}

/** The order has to come to more than the minimum of its price table, and each instalment to the smallest one. */
function menorPedido(minimoDaParcela: string): string {
  const parcelas = `ROUND(${minimoDaParcela} * prazo.quantidadeParcela, 2)`;
  const daTabela = 'tab.valorMinimoPedido';
  return `CASE WHEN ${parcelas} > ${daTabela} THEN ${parcelas} ELSE ${daTabela} + 0.01 END AS menorPedido`;
}

/** Cash terms have 0 instalments and pass. Rounded, since 3 × 10.05 comes out above 30.15. */
function alcancaParcela(minimo: string, valor: number): Trecho {
  return { sql: `ROUND(COALESCE(${minimo}, 0) * prazo.quantidadeParcela, 2) <= ROUND(?, 2)`, valores: [valor] };
}

/** Whether the term is kept for certain clients. */
function reservado(codigoPrazo: string, condicao = ''): string {
  return `EXISTS (SELECT 1 FROM restricao_plano_pagamento
                   WHERE planoPagamentoId = ${codigoPrazo} AND tipoRestricao = 'CL' ${condicao})`;
}
