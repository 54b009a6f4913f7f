import { inject, Service } from '@angular/core';
import type { LinhaSql } from '../../public/providers/banco/driver-sqlite';
import { atribui, emLista, fixo, juntaTrechos, onde, sql, type Trecho } from '../../public/providers/banco/trecho';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { condicaoDe } from '../../public/providers/banco/condicao';
import { EnumStatusPedido } from '../model/pedido.model';
import { LINHA_NA_CESTA } from './por-enviar';
import { TABELAS_DO_PEDIDO, type TipoSubpedido } from './tabelas-do-pedido';

/** A sub-order by its kind and key: company, combo, kit, or the id of its header. */
export interface Subpedido {
  tipoEnvio: TipoSubpedido;
  pedidoTempId: number;
  chave: number | string;
}

/** One that the server still has to get. */
export interface SubpedidoDevido extends Subpedido {
  /** By which the lists know the order that it hangs on. */
  numero: number;
}

/** Something of an order that the server does not have yet. */
export interface Falta {
  tipoEnvio: TipoSubpedido | 'CESTA_OL' | 'PEDIDO';
  pedidoTempId: number;
  /** Stock location whose part of the order was not accepted. */
  nomeLocal?: string | null;
}

const ESPECIES = TABELAS_DO_PEDIDO.flatMap(({ tabela, subpedido }) => {
  if (!subpedido) return [];
  const linhas = TABELAS_DO_PEDIDO.filter(({ linhasDe }) => linhasDe === subpedido.tipoEnvio).map((t) => t.tabela);
  return { ...subpedido, tabela, linhas: linhas.length ? linhas : [tabela] };
});

/** What hangs on an order and goes to the server as an order of its own. */
@Service()
export class SubpedidosRepository {
  private readonly banco = inject(SQLiteBrivaloProvider);

  /**
   * What orders already sent still owe the server, or one order in whatever state. A combo or a kit that nothing was
   * chosen of owes nothing, nor does an order that the server has lost.
   */
  porEnviar(pedidoTempId?: number): Promise<SubpedidoDevido[]> {
    const pedido =
      pedidoTempId === undefined
        ? condicaoDe('ped.statusPedido', EnumStatusPedido.ENVIADO)
        : condicaoDe('ped.id', pedidoTempId);
    const consultas = ESPECIES.map(({ tipoEnvio, tabela, chave, linhas }) => {
      const mesmaChave =
        chave === 'id' ? '' : ` AND (linha.${chave} = sub.${chave} OR linha.${chave} IS NULL AND sub.${chave} IS NULL)`;
      const comLinhas = linhas.map(
        (nome) => `EXISTS (SELECT 1 FROM ${nome} linha WHERE linha.pedidoTempId = sub.pedidoTempId${mesmaChave})`,
      );
      return sql`SELECT '${fixo(tipoEnvio)}' AS tipoEnvio, sub.pedidoTempId, CAST(sub.${fixo(chave)} AS TEXT) AS chave,
                        COALESCE(ped.retornoPedidoId, ped.id) AS numero
                   FROM ${fixo(tabela)} sub JOIN pedido_temp ped ON ped.id = sub.pedidoTempId
                  WHERE ${pedido} AND sub.retornoPedidoId IS NULL AND COALESCE(ped.retornoPedidoId, 1) <> 0
                    AND (${fixo(comLinhas.join(' OR '))})`;
    });
    return this.banco.findGeneric(sql`${juntaTrechos(consultas, ' UNION ')} ORDER BY pedidoTempId, tipoEnvio, chave`);
  }

  /** Those that the server has a number for. */
  enviados(pedidoTempId: number): Promise<Subpedido[]> {
    const consultas = ESPECIES.map(
      ({ tipoEnvio, tabela, chave }) =>
        sql`SELECT '${fixo(tipoEnvio)}' AS tipoEnvio, pedidoTempId, CAST(${fixo(chave)} AS TEXT) AS chave
              FROM ${fixo(tabela)} WHERE ${condicaoDe('pedidoTempId', pedidoTempId)} AND retornoPedidoId > 0`,
    );
    return this.banco.findGeneric(juntaTrechos(consultas, ' UNION '));
  }

  /** The locations that an answer has left out, though it has numbers for others of the order. */
  locaisRecusados(pedidoTempId?: number): Promise<Falta[]> {
    const recusados = onde([
      sql`COALESCE(local.retornoPedidoId, 0) = 0`,
      condicaoDe('ped.statusPedido', EnumStatusPedido.ENVIADO),
      sql`EXISTS (SELECT 1 FROM pedido_n_empresa_temp WHERE pedidoTempId = ped.id AND retornoPedidoId > 0)`,
      pedidoTempId !== undefined && condicaoDe('ped.id', pedidoTempId),
    ]);
    return this.banco.findGeneric(
      sql`SELECT 'PEDIDO' AS tipoEnvio, local.pedidoTempId, local.nomeLocal
            FROM pedido_n_empresa_temp local JOIN pedido_temp ped ON ped.id = local.pedidoTempId${recusados}
           ORDER BY local.id`,
    );
  }

  /** The same, and the baskets, which leave only at a tap of their own, or in a file: what would be lost with these orders. */
  async faltaEnviar(pedidoTempId?: number): Promise<Falta[]> {
    const porEnviar = onde([
      fixo(LINHA_NA_CESTA),
      pedidoTempId !== undefined && condicaoDe('cesta.pedidoTempId', pedidoTempId),
    ]);
    const cestas = await this.banco.findGeneric<Falta>(
      sql`SELECT DISTINCT 'CESTA_OL' AS tipoEnvio, cesta.pedidoTempId
            FROM pedido_temp_ol cesta JOIN item_pedido_temp_ol item ON item.pedidoTempOlId = cesta.id${porEnviar}`,
    );
    return [...(await this.locaisRecusados(pedidoTempId)), ...(await this.porEnviar(pedidoTempId)), ...cestas];
  }

  /** The header is the first line where there is no table of headers. */
  async le({ tipoEnvio, pedidoTempId, chave }: Subpedido): Promise<{ cabecalho: LinhaSql; linhas: LinhaSql[] }> {
    const { tabela, linhas } = especieDe(tipoEnvio);
    const [[cabecalho], ...itens] = await Promise.all(
      [tabela, ...linhas].map((nome) =>
        this.banco.findGeneric(
          sql`SELECT * FROM ${fixo(nome)} WHERE ${linhasDe(nome, tipoEnvio, [pedidoTempId], chave)} ORDER BY id`,
        ),
      ),
    );
    return { cabecalho, linhas: await this.comFatores(itens.flat()) };
  }

  /** Lines of kits and combos don't keep what a unit of theirs holds. */
  private async comFatores(linhas: readonly LinhaSql[]): Promise<LinhaSql[]> {
    const ids = new Set(linhas.map((linha) => linha['produtoId'] as number));
    const produtos = await this.banco.findGeneric<{ id: number; fatorConversao: number | null }>(
      sql`SELECT id, fatorConversao FROM PRODUTO WHERE ${emLista('id', [...ids])}`,
    );
    const fatores = new Map(produtos.map(({ id, fatorConversao }) => [id, fatorConversao ?? 0]));
    return linhas.map((linha) => ({ fatorConversao: fatores.get(linha['produtoId'] as number) ?? 0, ...linha }));
  }

  async marcarEnviado({ tipoEnvio, pedidoTempId, chave }: Subpedido, retornoPedidoId: number): Promise<void> {
    const { tabela, enviado } = especieDe(tipoEnvio);
    const marcas = atribui(Object.entries({ retornoPedidoId, ...enviado }));
    const daquela = linhasDe(tabela, tipoEnvio, [pedidoTempId], chave);
    await this.banco.executeSql(sql`UPDATE ${fixo(tabela)} SET ${marcas} WHERE ${daquela}`);
  }

  /** Without a key all those of the kind that hang on these orders. */
  async excluir(tipoEnvio: TipoSubpedido, pedidosIds: readonly number[], chave?: Subpedido['chave']): Promise<void> {
    await this.banco.executeBatch(this.sqlExcluir(tipoEnvio, pedidosIds, chave));
  }

  sqlExcluir(tipoEnvio: TipoSubpedido, pedidosIds: readonly number[], chave?: Subpedido['chave']): Trecho[] {
    const { tabela, linhas } = especieDe(tipoEnvio);
    const nomes = [...new Set([...linhas, tabela])];
    return nomes.map((nome) => sql`DELETE FROM ${fixo(nome)} WHERE ${linhasDe(nome, tipoEnvio, pedidosIds, chave)}`);
  }
}

function especieDe(tipoEnvio: TipoSubpedido) {
  return ESPECIES.find((especie) => especie.tipoEnvio === tipoEnvio)!;
}

/** A header known by its `id` has all lines of its kind in the order. */
function linhasDe(nome: string, tipoEnvio: TipoSubpedido, pedidosIds: readonly number[], chave?: Subpedido['chave']) {
  const especie = especieDe(tipoEnvio);
  const comChave = chave !== undefined && (especie.chave !== 'id' || nome === especie.tabela);
  return juntaTrechos([emLista('pedidoTempId', pedidosIds), comChave && condicaoDe(especie.chave, chave)], ' AND ');
}
