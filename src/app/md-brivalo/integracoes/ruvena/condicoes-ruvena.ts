/*
 * Sets the terms and companies of an order that may be split by stock location, which the flag
 * usaPedidoNEmpresas turns on. With the flag, a part has no terms of its own: each location gets a
 * list of them, and outrosPrazos hands these over for the check of minimum orders. Without it, the
 * parts and terms are those of the base class and there are no locations.
 */
import { inject, Service } from '@angular/core';
import type { ClienteModel } from '../../model/cliente.model';
import type { LinhaDe } from '../../model/linha';
import type {
  PedidoTempModel,
  PedidoTempMultiEmpresaModel,
  PrazoModel,
  PrazoOferecido,
} from '../../model/pedido.model';
import { CondicoesDoCliente } from '../../pages/pedido/base/condicoes-do-cliente';
import type { OpcoesDoPedido } from '../../pages/pedido/base/dados-opcoes';
import type { ParteEscolhida } from '../../pages/pedido/base/detalhe-pedido.page';
import type { LinhasNoPrazo } from '../../regras/checagens-do-pedido';
import { totalDasLinhas } from '../../regras/total-das-linhas';
import { unidadesDaLinha } from '../../regras/unidades';
import { PedidoNEmpresaTempRepository } from '../../repositories/pedido-n-empresa-temp.repository';
import { PedidoUtil } from '../../util/pedido.util';
import { prazosDosLocais } from './locais';

/** A stock location that the order takes from. */
export interface LocalDoPedido extends LinhaDe<'pedido_n_empresa_temp'> {
  /** Those offered for it. */
  prazos: readonly PrazoModel[];
  /**
   * Counts the order's lines, not their units.
   */
  quantidadeItens: number;
  /** With ST. */
  valorTotal: number;
}

@Service()
export class CondicoesRuvena extends CondicoesDoCliente {
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly locaisRepository = inject(PedidoNEmpresaTempRepository);

  /** An order that is split by stock location begins with the first company. */
  override abrePartes(
    partes: readonly ParteEscolhida[],
    cliente: ClienteModel,
    opcoes: OpcoesDoPedido,
    codigoPrazo: number | undefined,
  ): Promise<ParteEscolhida[]> {
    const { unidades } = opcoes;
    // True also when the parts name a company that is not among those on offer.
    const semEmpresa = !partes.some(({ empresaId }) => unidades.some(({ id }) => id === empresaId));
    const comeca = semEmpresa && this.flags.usaPedidoNEmpresas;
    // Only the first part is kept, with its company replaced. With no part at all, spreading
    // undefined adds nothing and a new part begins.
    const abertas = comeca ? [{ ...partes.at(0), empresaId: unidades.at(0)?.id }] : partes;
    return super.abrePartes(abertas, cliente, opcoes, codigoPrazo);
  }

  /** An order that is split has a term for each location instead. */
  override async prazosDaParte(
    ...daParte: Parameters<CondicoesDoCliente['prazosDaParte']>
  ): Promise<readonly PrazoOferecido[]> {
    return this.flags.usaPedidoNEmpresas ? [] : super.prazosDaParte(...daParte);
  }

  /** The terms of the locations have minimum orders like those of companies. */
  override async outrosPrazos(...doPedido: Parameters<CondicoesRuvena['locais']>): Promise<readonly LinhasNoPrazo[]> {
    return prazosDosLocais(await this.locais(...doPedido));
  }

  /** Those of the open order, where it is split. */
  async locais(
    { id: pedidoTempId, clienteId }: PedidoTempModel,
    partes: readonly PedidoTempMultiEmpresaModel[],
  ): Promise<LocalDoPedido[]> {
    if (!this.flags.usaPedidoNEmpresas) return [];
    const locais = await this.locaisRepository.findAllByOrderingBy(['nomeLocal', 'id'], { pedidoTempId });
    // The terms of all locations are read at the same time, yet the result keeps the order of the
    // query, by name and then id.
    return Promise.all(
      locais.map(async (local) => {
        // Lines without a location count as having an empty code, so they fall to the location
        // whose codLocal is ''.
        const itens = this.pedidoUtil
          .produtosInseridosPedido()
          .filter(({ codLocal }) => (codLocal ?? '') === local.codLocal);
        // The location takes its terms from the part that its first line belongs to. A location
        // without lines, or whose part is not in the list, uses the first part.
        const parte = partes.find(({ id }) => id === itens.at(0)?.pedidoTempMultiempresaId) ?? partes[0];
        return {
          ...local,
          prazos: await this.prazoRepository.buscaListaPrazos({ ...parte, clienteId }),
          quantidadeItens: itens.length,
          valorTotal: totalDasLinhas(itens, (item) => unidadesDaLinha(item, this.flags)),
        };
      }),
    );
  }
}
export default CondicoesRuvena;
