import { inject, Service } from '@angular/core';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { onde } from '../../public/providers/banco/trecho';
import type { ClienteModel } from '../model/cliente.model';
import { repositorioDe } from './generic.repository';

@Service()
export class PermissaoVendaClienteRepository extends repositorioDe('PERMISSAO_VENDA_CLIENTE') {
  private readonly cargaInicialUtil = inject(CargaInicialUtil);

  /** The products that the chosen seller may sell to the client. A permission holds for all where it names nothing. */
  findAllPermissaoVendaProdutoVendedorCliente(
    clienteId: number,
    uf: ClienteModel['uf'],
    segmentoId: ClienteModel['segmentoId'],
    cidadeId: ClienteModel['cidadeId'],
  ): Promise<{ produtoId: number }[]> {
    const { vendedorId } = this.cargaInicialUtil.dadosGerais.vendedorEscolhido;
    const { sql, valores } = onde(
      Object.entries({ vendedorId, clienteId, uf, segmentoId, cidadeId }).map(([coluna, valor]) => ({
        sql: `${coluna} IS NULL OR ${coluna} = ?`,
        valores: [valor],
      })),
    );
    return this.findGeneric(`SELECT DISTINCT produtoId FROM PERMISSAO_VENDA_CLIENTE${sql}`, valores);
  }
}
