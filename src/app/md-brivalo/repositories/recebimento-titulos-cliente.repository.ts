import { Service } from '@angular/core';
import { fixo, sql, valor } from '../../public/providers/banco/trecho';
import { type Periodo, periodo } from '../../public/util/periodo';
import type { LinhaDe } from '../model/linha';
import { repositorioDe } from './generic.repository';

export type RecebimentoModel = LinhaDe<'recebimento_titulos_cliente'>;

export type RecebimentoDoRelatorio = RecebimentoModel & {
  razaoSocial: string | null;
  fantasia: string | null;
  /** The number as the bill has it, with its zeros; that of a bill that is gone is only known without. */
  numeroDoTitulo: string;
};

/** `enviado` of a receipt. A refused one stays to be read, and counts for nothing. */
export const EnumEnvioRecebimento = { GUARDADO: 0, ENVIADO: 1, RECUSADO: 2 } as const;

/**
 * Each with its open bill. One that the distributor has booked is none any more: the balance of the bill has changed
 * since.
 */
const DOS_TITULOS = `recebimento_titulos_cliente rec
         JOIN TITULO tit ON tit.clienteId = rec.clienteId AND tit.numeroTitulo = rec.numeroTitulo
                        AND COALESCE(tit.tituloParcela, '') = COALESCE(rec.tituloParcela, '')
                        AND tit.saldo = rec.saldo`;

/** Payments that the seller took for bills. */
@Service()
export class RecebimentoTitulosClienteRepository extends repositorioDe('recebimento_titulos_cliente') {
  /**
   * With the names of their clients, the newest first. Whatever its day, what waits to be sent is there, and what was
   * refused, until the bill has another receipt or is paid.
   */
  findAllComCliente({ inicio, fim }: Periodo): Promise<RecebimentoDoRelatorio[]> {
    return this.findGeneric(
      sql`SELECT rec.*, cli.razaoSocial, cli.fantasia,
              COALESCE((SELECT numeroTitulo FROM TITULO
                         WHERE clienteId = rec.clienteId AND numeroTitulo = rec.numeroTitulo LIMIT 1),
                       CAST(rec.numeroTitulo AS TEXT)) AS numeroDoTitulo
         FROM recebimento_titulos_cliente rec LEFT JOIN CLIENTE cli ON cli.id = rec.clienteId
        WHERE ${periodo('rec.dataRecebimento', inicio, fim)} OR rec.enviado = ${valor(EnumEnvioRecebimento.GUARDADO)}
           OR (rec.enviado = ${valor(EnumEnvioRecebimento.RECUSADO)}
               AND rec.id IN (SELECT MAX(rec.id) FROM ${fixo(DOS_TITULOS)} GROUP BY tit.id))
        ORDER BY rec.id DESC`,
    );
  }

  /** The last receipt of each open bill, by the id of the bill. */
  async findAllDosTitulos(clienteId: number): Promise<ReadonlyMap<number, RecebimentoModel>> {
    const recebimentos = await this.findGeneric<RecebimentoModel & { tituloId: number }>(
      `SELECT rec.*, tit.id AS tituloId FROM ${DOS_TITULOS} WHERE rec.clienteId = ? ORDER BY rec.id`,
      [clienteId],
    );
    return new Map(recebimentos.map((recebimento) => [recebimento.tituloId, recebimento]));
  }
}
