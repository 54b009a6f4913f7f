import { Service } from '@angular/core';
import { sql, type Trecho, valor } from '../../public/providers/banco/trecho';
import { repositorioDe } from './generic.repository';

@Service()
export class PermissaoVendaClienteRepository extends repositorioDe('PERMISSAO_VENDA_CLIENTE') {
  /** The ids of the products that the seller may sell to the client. */
  async findAllPermissaoVendaProdutoVendedorCliente(
    clienteId: number,
    vendedorId: number,
  ): Promise<readonly number[] | undefined> {
    const permitidos = await this.permitidos(clienteId, vendedorId);
    if (!permitidos) return undefined;
    const linhas = await this.findGeneric<{ produtoId: number }>(permitidos);
    return linhas.map(({ produtoId }) => produtoId);
  }

  /** The same as a query. Undefined: an account that lists no permissions forbids nothing. */
  async permitidos(clienteId: number, vendedorId: number): Promise<Trecho | undefined> {
    if (!(await this.tableExists()) || !(await this.findFirst())) return undefined;
    // A permission holds for all where it names nobody.
    return sql`SELECT perm.produtoId
    FROM PERMISSAO_VENDA_CLIENTE perm JOIN CLIENTE cli ON cli.id = ${valor(clienteId)}
   WHERE (perm.vendedorId IS NULL OR perm.vendedorId = ${valor(vendedorId)})
     AND (perm.clienteId IS NULL OR perm.clienteId = cli.id)
     AND (perm.uf IS NULL OR perm.uf = cli.uf)
     AND (perm.segmentoId IS NULL OR perm.segmentoId = cli.segmentoId)
     AND (perm.cidadeId IS NULL OR perm.cidadeId = cli.cidadeId)`;
  }
}
