import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { emLista, fixo, onde, sql, type Trecho, valor } from '../../public/providers/banco/trecho';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import type {
  ParcelaPedidoTempDto,
  PedidoTempModel,
  PedidoTempMultiEmpresaModel as Parte,
} from '../model/pedido.model';
import { PedidoNEmpresaTempRepository } from './pedido-n-empresa-temp.repository';
import { PedidoTempMultiempresaRepository } from './pedido-temp-multiempresa.repository';
import { PedidoTempRepository } from './pedido-temp.repository';
import { ParcelaPedidoTempRepository } from './repositorios-simples';

/** Their lines belong to a company part. */
const COM_LINHAS = [
  'item_pedido_temp',
  'ITEM_PEDIDO_BONIFICACAO_TEMP',
  'item_troca_pedido_temp',
  'item_pedido_super_oferta_temp',
];

/** An order whose totals are those of its lines. */
export interface PedidoSomado {
  pedido: PedidoTempModel;
  partes: readonly Parte[];
  /** The budget that each part holds back; undefined: it neither generates nor consumes any. */
  verbas: readonly (number | undefined)[];
}

/** What is written of an order while it is open. Each change is one transaction. */
@Service()
export class GravaPedido {
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly parteRepository = inject(PedidoTempMultiempresaRepository);
  private readonly parcelaRepository = inject(ParcelaPedidoTempRepository);
  private readonly pedidoNEmpresaTempRepository = inject(PedidoNEmpresaTempRepository);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);

  /** Answers the id of the order. */
  async cria(pedido: PedidoTempModel, partes: readonly Parte[]): Promise<number> {
    const uuids = partes.map(({ pedidoZeltUUID }) => pedidoZeltUUID);
    await this.banco.executeBatch([
      this.pedidoTempRepository.sqlInsert(pedido),
      ...partes.map((parte) => this.parteRepository.sqlInsert(parte)),
      sql`UPDATE pedido_temp_multiempresa SET pedidoTempId = (SELECT MAX(id) FROM pedido_temp)
           WHERE ${emLista('pedidoZeltUUID', uuids)}`,
    ]);
    const gravada = await this.parteRepository.findOneBy({ pedidoZeltUUID: uuids[0] });
    return (gravada as Parte).pedidoTempId;
  }

  /** Parts that were taken out go unless lines belong to them. `dependentes`: what else of the order changes with it. */
  async altera(
    pedido: PedidoTempModel,
    partes: readonly Parte[],
    retiradas: readonly Parte[],
    dependentes: readonly Trecho[],
  ): Promise<void> {
    const semLinhas = COM_LINHAS.map(
      (tabela) =>
        sql`id NOT IN (SELECT pedidoTempMultiempresaId FROM ${fixo(tabela)} WHERE pedidoTempId = ${valor(pedido.id)})`,
    );
    await this.banco.executeBatch([
      ...dependentes,
      this.pedidoTempRepository.sqlUpdate(pedido),
      ...partes.map((parte) =>
        parte.id
          ? this.parteRepository.sqlUpdate(parte)
          : this.parteRepository.sqlInsert({ ...parte, pedidoTempId: pedido.id }),
      ),
      ...retiradas.flatMap(({ id }) => [
        sql`DELETE FROM pedido_temp_multiempresa${onde([sql`id = ${valor(id)}`, ...semLinhas])}`,
        sql`DELETE FROM verba_retida
             WHERE pedidoTempMultiempresaId = ${valor(id)}
               AND pedidoTempMultiempresaId NOT IN (SELECT id FROM pedido_temp_multiempresa)`,
      ]),
    ]);
  }

  async linhas(gravacoes: readonly Trecho[]): Promise<void> {
    await this.banco.executeBatch(gravacoes);
  }

  async totais({ pedido, partes, verbas }: PedidoSomado): Promise<void> {
    const { usaPedidoNEmpresas } = this.validaFlagsUtil;
    const locais = usaPedidoNEmpresas ? await this.pedidoNEmpresaTempRepository.sqlSegueItens(pedido.id) : [];
    await this.banco.executeBatch([
      this.pedidoTempRepository.sqlUpdate(pedido),
      ...partes.map((parte) => this.parteRepository.sqlUpdate(parte)),
      ...partes.flatMap((parte, i) => retencao(pedido, parte, verbas[i])),
      ...locais,
    ]);
  }

  /** What a sent order comes to, and holds of the budget, once part of it was given up. */
  async totalDoEnviado({ pedido, partes, verbas }: PedidoSomado): Promise<void> {
    await this.banco.executeBatch([
      this.pedidoTempRepository.sqlUpdate({ id: pedido.id, valorTotal: pedido.valorTotal }),
      ...partes.map(
        ({ id }, i) =>
          sql`UPDATE verba_retida SET valorVerba = ${valor(verbas[i] ?? 0)} WHERE pedidoTempMultiempresaId = ${valor(id)}`,
      ),
    ]);
  }

  /** The header with the instalments that take the place of the former ones. */
  async parcelas(
    pedido: PedidoTempModel,
    parcelas: readonly Partial<ParcelaPedidoTempDto>[],
    partes: readonly Parte[] = [],
  ): Promise<void> {
    const pedidoTempId = pedido.id;
    await this.banco.executeBatch([
      sql`DELETE FROM parcela_pedido_temp WHERE pedidoTempId = ${valor(pedidoTempId)}`,
      ...parcelas.map((parcela) => this.parcelaRepository.sqlInsert({ ...parcela, pedidoTempId })),
      ...partes.map((parte) => this.parteRepository.sqlUpdate(parte)),
      this.pedidoTempRepository.sqlUpdate(pedido),
    ]);
  }
}

/** A part with budget has exactly one row of it, any other part none. */
function retencao(pedido: PedidoTempModel, parte: Parte, verba: number | undefined): Trecho[] {
  const apaga = sql`DELETE FROM verba_retida WHERE pedidoTempMultiempresaId = ${valor(parte.id)}`;
  if (verba === undefined) return [apaga];
  const { vendedorId, statusPedido, retornoPedidoId } = pedido;
  return [
    apaga,
    sql`INSERT INTO verba_retida
               (pedidoTempMultiempresaId, empresaId, vendedorId, statusPedido, retornoPedidoId, valorVerba)
        VALUES (${valor(parte.id, parte.empresaId, vendedorId, statusPedido, retornoPedidoId, verba)})`,
  ];
}
