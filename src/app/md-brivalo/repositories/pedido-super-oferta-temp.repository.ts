/*
 * Reads super offers, which are stored as sub-orders pointing to their order through pedidoTempId.
 * The base class gets the table and column names that differ for them, and two lookups are added:
 * one by the order, one by the sub-order's own id.
 */
import { Service } from '@angular/core';
import type { PedidoSuperOfertaTempModel } from '../model/pedido.model';
import { RepositorioCabecalho } from './repositorio-cabecalho';

/** What the PDF shows of a super offer. */
export type DadosDaSuperOferta = Pick<
  PedidoSuperOfertaTempModel,
  'retornoPedidoId' | 'dataPedido' | 'valorTotal' | 'clienteId'
> & {
  pedidoId: number;
  /**
   * Text for display, not the stored number: 0 and 1 have their own wording, and anything else,
   * null included, reads 'EM ABERTO'.
   */
  statusPedido: string;
  cpfCnpj: string | null;
  razaoSocial: string | null;
  /** Null: no e-mail is recorded for the client. */
  emailCliente: string | null;
};

@Service()
export class PedidoSuperOfertaTempRepository extends RepositorioCabecalho<'pedido_super_oferta_temp'> {
  constructor() {
    super('pedido_super_oferta_temp', {
      pedidoId: 'pedidoTempId',
      itens: 'item_pedido_super_oferta_temp',
      comStatus: 'ped.statusPedido = ?',
      separaVendedores: false,
    });
  }

  findOnePorPedidoTemp(pedidoTempId: number): Promise<PedidoSuperOfertaTempModel | undefined> {
    // The sort order rides along in the condition, so that the lowest id wins where an order has
    // several.
    return this.findOneWithWhere('pedidoTempId = ? ORDER BY id', [pedidoTempId]);
  }

  // For integrations: the app itself does not call this

  /** By the id of the sub-order itself. */
  findDadosPedidosPDFSAP(pedidoId: number): Promise<DadosDaSuperOferta[]> {
    // The left join keeps the offer when its client is gone, with null names. An e-mail contact
    // stored as an empty string yields 'CLIENTE SEM E-MAIL', while no such contact yields null.
    return this.findGeneric(
      `SELECT ped.id AS pedidoId, ped.retornoPedidoId, ped.dataPedido, ped.valorTotal,
              CASE ped.statusPedido WHEN 0 THEN 'NÃO ENVIADO' WHEN 1 THEN 'ENVIADO' ELSE 'EM ABERTO' END AS statusPedido,
              ped.clienteId, cli.cpfCnpj, cli.razaoSocial,
              (SELECT CASE contato WHEN '' THEN 'CLIENTE SEM E-MAIL' ELSE contato END FROM cliente_contato
                WHERE clienteId = ped.clienteId AND descricaoTipoContato = 'E-mail' ORDER BY id LIMIT 1) AS emailCliente
         FROM pedido_super_oferta_temp ped LEFT JOIN CLIENTE cli ON cli.id = ped.clienteId
        WHERE ped.id = ?`,
      [pedidoId],
    );
  }
}
