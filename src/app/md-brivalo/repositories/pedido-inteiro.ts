import { inject, Service } from '@angular/core';
import {
  atribui,
  emLista,
  fixo,
  juntaTrechos,
  sql,
  type Trecho,
  valor,
  type ValorSql,
} from '../../public/providers/banco/trecho';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { DateUtil } from '../../public/util/date.util';
import { novoUuid } from '../../public/util/novo-uuid';
import type { LinhaDe, TabelaDeVendas } from '../model/linha';
import { EnumStatusPedido, type PedidoTempModel } from '../model/pedido.model';
import { NA_COPIA, NA_COPIA_PARA_OUTRO } from './colunas-do-pedido';
import { TABELAS_DO_PEDIDO, type TabelaDoPedido } from './tabelas-do-pedido';

/** What the server answers to an order. */
export interface RespostaDoEnvio {
  id: number;
  /** The state in the ERP. */
  statusPedido: number;
  /** The numbers of an order that was split by stock location. */
  pedidosNEmpresas?: readonly { id: number; retornoPedidoId: number }[];
}

/** An order on the device together with all that hangs on it. Each change is one transaction. */
@Service()
export class PedidoInteiro {
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly dateUtil = inject(DateUtil);

  /** The budget of an order already sent stays retained until the ERP has settled it. */
  async excluir(...pedidosIds: number[]): Promise<void> {
    if (!pedidosIds.every((id) => id > 0)) {
      throw new Error(`Não é o número de um pedido: ${pedidosIds.join(', ')}`);
    }
    const dependentes = emLista('pedidoTempId', pedidosIds);
    await this.banco.executeBatch([
      sql`DELETE FROM verba_retida WHERE pedidoTempMultiempresaId IN (
            SELECT id FROM pedido_temp_multiempresa
             WHERE ${dependentes} AND pedidoTempId NOT IN (
                   SELECT id FROM pedido_temp WHERE statusPedido = ${valor(EnumStatusPedido.ENVIADO)}))`,
      ...(await this.excluiDependentes(dependentes)),
      sql`DELETE FROM pedido_temp WHERE ${emLista('id', pedidosIds)}`,
    ]);
  }

  /** Deletes what orders that no longer exist have left behind, but for their budget. */
  async excluirOrfaos(): Promise<void> {
    const semPedido = sql`pedidoTempId NOT IN (SELECT id FROM pedido_temp)`;
    await this.banco.executeBatch(await this.excluiDependentes(semPedido));
  }

  /**
   * Copies an order, as an open order of today that no visit led to, with `mudancas` in its header. Answers its id.
   * `paraOutro`: for another client.
   */
  async clonar(pedidoId: number, mudancas: Partial<PedidoTempModel> = {}, paraOutro = false): Promise<number> {
    const partes = await this.banco.findGeneric<{ id: number }>(
      'SELECT id FROM pedido_temp_multiempresa WHERE pedidoTempId = ? ORDER BY id',
      [pedidoId],
    );
    if (!partes.length) throw new Error(`O pedido ${pedidoId} não existe ou está incompleto.`);
    const uuids = partes.map(() => novoUuid());
    const porParte = (coluna: string, daParte: (uuid: Trecho) => Trecho) => {
      const casos = partes.map(({ id }, i) => sql`WHEN ${valor(id)} THEN ${daParte(valor(uuids[i]))}`);
      return sql`CASE ${fixo(coluna)} ${juntaTrechos(casos, ' ')} END`;
    };

    const naCopia = { ...NA_COPIA, ...(paraOutro && NA_COPIA_PARA_OUTRO) };
    const doCabecalho = valoresDe({ ...naCopia, dataPedido: this.dateUtil.hoje(), ...mudancas });
    const cabecalho = this.copia('pedido_temp', sql`id = ${valor(pedidoId)}`, doCabecalho);
    const dependentes = TABELAS_DO_PEDIDO.filter((t) => t.clone).map(({ tabela, clone, cloneParaOutro }) =>
      this.copia(tabela, sql`pedidoTempId = ${valor(pedidoId)}`, {
        pedidoTempId: sql`(SELECT MAX(id) FROM pedido_temp)`,
        pedidoZeltUUID: porParte('id', (uuid) => uuid),
        pedidoTempMultiempresaId: porParte(
          'pedidoTempMultiempresaId',
          (uuid) => sql`(SELECT id FROM pedido_temp_multiempresa WHERE pedidoZeltUUID = ${uuid})`,
        ),
        ...valoresDe({ ...clone, ...(paraOutro && cloneParaOutro) }),
      }),
    );
    await this.banco.executeBatch(await Promise.all([cabecalho, ...dependentes]));
    const [{ pedidoTempId }] = await this.banco.findGeneric<{ pedidoTempId: number }>(
      'SELECT pedidoTempId FROM pedido_temp_multiempresa WHERE pedidoZeltUUID = ?',
      [uuids[0]],
    );
    return pedidoTempId;
  }

  /** What the order has and `clonar` leaves behind. */
  async foraDaCopia(pedidoId: number, paraOutro: boolean): Promise<string[]> {
    const tabelas = (await this.dependentes()).flatMap(({ tabela, foraDaCopia: nome }) =>
      nome ? { tabela, nome } : [],
    );
    const linhas = await Promise.all(tabelas.map(({ tabela }) => this.linhasDe(tabela, pedidoId)));
    const nomes = tabelas.flatMap(({ nome }, i) => (linhas[i].length ? nome : []));
    return paraOutro && (await this.temObservacao(pedidoId)) ? [...nomes, 'Observações'] : nomes;
  }

  private async temObservacao(pedidoId: number): Promise<boolean> {
    const [pedido] = await this.banco.findGeneric<PedidoTempModel>('SELECT * FROM pedido_temp WHERE id = ?', [
      pedidoId,
    ]);
    const locais = await this.linhasDe('pedido_n_empresa_temp', pedidoId);
    return [pedido.observacaoPedido, pedido.obs2, ...locais.map((local) => local.observacaoPedido)].some(Boolean);
  }

  /** `nota` stands on its card from now on. */
  async marcarEnviado(pedidoId: number, resposta: RespostaDoEnvio, nota = ''): Promise<void> {
    const { ENVIADO } = EnumStatusPedido;
    await this.banco.executeBatch([
      sql`UPDATE pedido_temp
             SET statusPedido = ${valor(ENVIADO)}, retornoPedidoId = ${valor(resposta.id)}, mensagemDeErro = ${valor(nota)}
           WHERE id = ${valor(pedidoId)}`,
      sql`UPDATE verba_retida
             SET statusPedido = ${valor(resposta.statusPedido)}, retornoPedidoId = ${valor(resposta.id)}
           WHERE pedidoTempMultiempresaId IN (
                 SELECT id FROM pedido_temp_multiempresa WHERE pedidoTempId = ${valor(pedidoId)})`,
      ...(resposta.pedidosNEmpresas ?? []).map(
        ({ id, retornoPedidoId }) =>
          sql`UPDATE pedido_n_empresa_temp
                 SET statusPedido = ${valor(ENVIADO)}, retornoPedidoId = ${valor(retornoPedidoId)}
               WHERE id = ${valor(id)} AND pedidoTempId = ${valor(pedidoId)}`,
      ),
    ]);
  }

  /** Brings the ERP's number of each order, and the state in which its budget is held, from the returned orders. */
  async atualizaRetornos(): Promise<void> {
    const retorno = (coluna: string, tabela: string) =>
      `(SELECT ${coluna} FROM retorno_status_pedido
         WHERE id = (SELECT MAX(id) FROM retorno_status_pedido WHERE pedidoTempId = ${tabela}.retornoPedidoId))`;
    const devolvidos = 'retornoPedidoId IN (SELECT pedidoTempId FROM retorno_status_pedido)';
    await this.banco.executeBatch([
      `UPDATE pedido_temp SET numeroPedidoErp = ${retorno('pedidoIdRetorno', 'pedido_temp')} WHERE ${devolvidos}`,
      `UPDATE verba_retida SET statusPedido = ${retorno('status', 'verba_retida')} WHERE ${devolvidos}`,
    ]);
  }

  /** What hangs on an order whose client or seller changes. A basket that was sent stays with the one who gets it. */
  async sqlSegueCabecalho(pedido: PedidoTempModel, outroCliente: boolean): Promise<Trecho[]> {
    const doPedido = sql`pedidoTempId = ${valor(pedido.id)}`;
    return (await this.dependentes()).flatMap(({ tabela, segue, doCliente, paraOutro }) => {
      if (doCliente && outroCliente) return sql`DELETE FROM ${fixo(tabela)} WHERE ${doPedido}`;
      if (paraOutro && outroCliente) {
        return sql`UPDATE ${fixo(tabela)} SET ${atribui(Object.entries(paraOutro))} WHERE ${doPedido}`;
      }
      if (!segue) return [];
      const doCabecalho = atribui(segue.map((coluna) => [coluna, pedido[coluna]]));
      return sql`UPDATE ${fixo(tabela)} SET ${doCabecalho}
                  WHERE ${doPedido} AND statusPedido <> ${valor(EnumStatusPedido.ENVIADO)}`;
    });
  }

  /** Its rows in one of the tables, oldest first; none in accounts that lack the table. */
  async linhasDe<T extends TabelaDeVendas>(tabela: T, pedidoTempId: number): Promise<LinhaDe<T>[]> {
    if (!(await this.banco.existeTabela(tabela))) return [];
    return this.banco.findGeneric(`SELECT * FROM ${tabela} WHERE pedidoTempId = ? ORDER BY id`, [pedidoTempId]);
  }

  private async excluiDependentes(linhas: Trecho): Promise<Trecho[]> {
    return (await this.dependentes()).map(({ tabela }) => sql`DELETE FROM ${fixo(tabela)} WHERE ${linhas}`);
  }

  /** Some accounts lack some of the tables. */
  private async dependentes(): Promise<TabelaDoPedido[]> {
    const existem = await Promise.all(TABELAS_DO_PEDIDO.map(({ tabela }) => this.banco.existeTabela(tabela)));
    return TABELAS_DO_PEDIDO.filter((_, i) => existem[i]);
  }

  /** Inserts rows of the table once more, with other values in some columns. */
  private async copia(tabela: TabelaDeVendas, linhas: Trecho, trocas: Record<string, Trecho>): Promise<Trecho> {
    const colunas = (await this.banco.colunasDe(tabela)).filter((coluna) => coluna !== 'id');
    const copiadas = juntaTrechos(
      colunas.map((coluna) => trocas[coluna] ?? fixo(coluna)),
      ', ',
    );
    return sql`INSERT INTO ${fixo(tabela)} (${fixo(colunas.join(', '))})
               SELECT ${copiadas} FROM ${fixo(tabela)} WHERE ${linhas} ORDER BY id`;
  }
}

function valoresDe(colunas: Readonly<Record<string, ValorSql>>): Record<string, Trecho> {
  return Object.fromEntries(Object.entries(colunas).map(([coluna, novo]) => [coluna, valor(novo)]));
}
