import { Service } from '@angular/core';
import type { ClienteModel } from '../../model/cliente.model';
import type { PrazoOferecido } from '../../model/pedido.model';
import { CondicoesDoCliente } from '../../pages/pedido/base/condicoes-do-cliente';
import type { OpcoesDoPedido } from '../../pages/pedido/base/dados-opcoes';
import type { ParteEscolhida } from '../../pages/pedido/base/detalhe-pedido.page';

@Service()
export class CondicoesRuvena extends CondicoesDoCliente {
  /** An order that is split by stock location begins with the first company. */
  override abrePartes(
    partes: readonly ParteEscolhida[],
    cliente: ClienteModel,
    opcoes: OpcoesDoPedido,
    codigoPrazo: number | undefined,
  ): Promise<ParteEscolhida[]> {
    const { unidades } = opcoes;
    const semEmpresa = !partes.some(({ empresaId }) => unidades.some(({ id }) => id === empresaId));
    const comeca = semEmpresa && this.flags.usaPedidoNEmpresas;
    const abertas = comeca ? [{ ...partes.at(0), empresaId: unidades.at(0)?.id }] : partes;
    return super.abrePartes(abertas, cliente, opcoes, codigoPrazo);
  }

  /** An order that is split has a term for each location instead. */
  override async prazosDaParte(
    ...daParte: Parameters<CondicoesDoCliente['prazosDaParte']>
  ): Promise<readonly PrazoOferecido[]> {
    return this.flags.usaPedidoNEmpresas ? [] : super.prazosDaParte(...daParte);
  }
}
export default CondicoesRuvena;
