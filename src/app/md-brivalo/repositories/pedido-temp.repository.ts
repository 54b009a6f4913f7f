import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/util/valida-flags.util';
import type { PedidoTempModel } from '../model/pedido.model';
import { type ItemExportado, RepositorioCabecalho } from './repositorio-cabecalho';

/** The header of an order with the names that its PDF and its spreadsheet show. */
export type DadosDoPedido = PedidoTempModel & {
  razaoSocial: string;
  fantasia: string;
  cpfCnpj: string;
  nomeVendedor: string;
  empresaDescricao: string | null;
  tabelaPrecoNome: string | null;
  prazoDescricao: string | null;
};

@Service()
export class PedidoTempRepository extends RepositorioCabecalho<'pedido_temp'> {
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);

  constructor() {
    super('pedido_temp', {
      pedidoId: 'id',
      itens: 'item_pedido_temp',
      comStatus: 'ped.retornoPedidoId IN (SELECT pedidoTempId FROM retorno_status_pedido WHERE status = ?)',
      separaVendedores: true,
    });
  }

  override findItensPedidosPDF(pedidoId: number): Promise<ItemExportado[]> {
    const comDespesas = this.cargaInicialUtil.dadosGerais.identificadorConta === 'tarvix';
    return this.itensParaExportar(
      pedidoId,
      this.validaFlagsUtil.usaDescricaoComercialPdfPedido ? 'prod.descricaoComercial' : 'prod.nome',
      comDespesas ? ', COALESCE(it.despAcessoriasItem, 0) AS despAcessoriasItem' : '',
    );
  }

  findDadosPedidosPDF(pedidoId: number): Promise<DadosDoPedido[]> {
    return this.dadosParaExportar(pedidoId, 'parte.prazoDescricaoStr');
  }

  findDadosPedidosPlanilha(pedidoId: number): Promise<DadosDoPedido[]> {
    return this.findDadosPedidosPDF(pedidoId);
  }

  /** These accounts keep the term in the header, as an id of their own terms. */
  findDadosPedidosPlanilhaWENDRO(pedidoId: number): Promise<DadosDoPedido[]> {
    return this.dadosParaExportar(pedidoId, '(SELECT descricao FROM PRAZO_PAGAMENTO WHERE id = ped.codigoPrazo)');
  }

  private dadosParaExportar(pedidoId: number, prazo: string): Promise<DadosDoPedido[]> {
    return this.findGeneric(
      `SELECT ped.*, COALESCE(cli.razaoSocial, '') AS razaoSocial, COALESCE(cli.fantasia, '') AS fantasia,
              COALESCE(cli.cpfCnpj, '') AS cpfCnpj, COALESCE(ven.nome, '') AS nomeVendedor,
              parte.empresaDescricaoStr AS empresaDescricao, parte.tabelaPrecoNomeStr AS tabelaPrecoNome,
              ${prazo} AS prazoDescricao
         FROM pedido_temp ped
         LEFT JOIN pedido_temp_multiempresa parte
                ON parte.id = (SELECT MIN(id) FROM pedido_temp_multiempresa WHERE pedidoTempId = ped.id)
         LEFT JOIN CLIENTE cli ON cli.id = ped.clienteId
         LEFT JOIN VENDEDOR ven ON ven.id = ped.vendedorId
        WHERE ped.id = ?`,
      [pedidoId],
    );
  }
}
