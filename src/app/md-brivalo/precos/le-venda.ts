/*
 * Collects what holds for a whole order, whichever product is negotiated: client, payment term,
 * lines, minimums and budgets. `doPedidoAberto` takes the open order from `PedidoUtil`, and `le`
 * reads its parts side by side and merges them into one object. Reuse has two levels. The last
 * full result is shared until the order or the data changes, and the client and term parts are
 * kept longer, under the header values they follow from.
 */
import { inject, Service } from '@angular/core';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import type { PedidoTempModel, PedidoTempMultiEmpresaModel } from '../model/pedido.model';
import { ClienteGrupoClienteRepository } from '../repositories/cliente-grupo-cliente.repository';
import { ClienteRepository } from '../repositories/cliente.repository';
import { ItemPedidoTempRepository } from '../repositories/item-pedido-temp.repository';
import { LeUmaVez } from '../repositories/le-uma-vez';
import { ClienteVendaRessarcimentoRepository } from '../repositories/repositorios-simples';
import { LinhasDoDestino } from '../repositories/linhas-do-destino';
import { ConfiguracaoZeltUtil } from '../util/configuracao-zelt.util';
import { ClienteUtil } from '../util/cliente.util';
import { PedidoUtil } from '../util/pedido.util';
import { PrecosNoPrazo } from '../util/precos-no-prazo';
import { VerbaUtil } from '../util/verba.util';
import type { VendaDoPedido } from './dados-da-negociacao';

/** Reads what an order means for each of its products. */
@Service()
export class LeVenda {
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly leUmaVez = inject(LeUmaVez);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly clienteUtil = inject(ClienteUtil);
  private readonly verbaUtil = inject(VerbaUtil);
  private readonly precosNoPrazo = inject(PrecosNoPrazo);
  private readonly configuracaoZeltUtil = inject(ConfiguracaoZeltUtil);
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly grupoRepository = inject(ClienteGrupoClienteRepository);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly linhasDoDestino = inject(LinhasDoDestino);
  private readonly ressarcimentoRepository = inject(ClienteVendaRessarcimentoRepository);
  /**
   * Holds the promise and not its result, so calls that arrive while a read is under way share it.
   * There is room for one entry: a new key replaces the old.
   */
  private lida?: { chave: string; venda: Promise<VendaDoPedido> };

  /** Of the open order, once the header writes under way are done. Read again when something was written since. */
  doPedidoAberto(): Promise<VendaDoPedido> {
    // Order and key are taken inside the callback, after the pending writes. Taken earlier, they
    // could describe a header that is about to change.
    return this.pedidoUtil.aposGravar(() => {
      const pedido = this.pedidoUtil.pedidoTemp();
      // An id of 0 counts as not stored, just like a missing one.
      if (!pedido?.id) throw new Error('O pedido ainda não foi gravado.');
      // For order 7 at version 3 and generation 12 the key is `7,3,12`. A change in any of the
      // three makes the next call read again.
      const chave = [pedido.id, this.pedidoUtil.versao, this.banco.geracao].join();
      if (this.lida?.chave !== chave) {
        const venda = this.le(pedido, this.pedidoUtil.pedidosTempMultiempresa());
        this.lida = { chave, venda };
        // A failed read is forgotten, so that the next call tries again instead of getting the
        // same failure. The present caller still sees the error, as it holds the same promise.
        venda.catch(() => (this.lida = undefined));
      }
      // Certainly set here: the handler that clears it cannot run before this synchronous stretch
      // ends.
      return this.lida!.venda;
    });
  }

  /**
   * Reads for whatever order it is given and does not touch `lida`.
   */
  async le(pedido: PedidoTempModel, partes: readonly PedidoTempMultiEmpresaModel[]): Promise<VendaDoPedido> {
    const { clienteId, empresaId, tabelaPrecoId, codigoPrazo, vendedorId } = pedido;
    // What is kept under a key may follow from nothing else.
    const doCabecalho = { clienteId, vendedorId, empresaId };
    // The same object is argument and key, so a field added here reaches both. Term 30, table 5
    // and company 1 give `prazo 30,5,1`.
    const prazo = { codigoPrazo, tabelaPrecoId, empresaId };
    // Lines, minimums and budgets change as items go in, so they are read each time and not kept
    // under a key. What is kept for the term includes `noPrazo`, a function that brings a price to
    // that term.
    const [doCliente, doPrazo, linhasDoPedido, linhasDosSubpedidos, minimos, verbas] = await Promise.all([
      this.leUmaVez.le(`venda ${Object.values(doCabecalho).join()}`, () => this.doCliente(doCabecalho)),
      this.leUmaVez.le(`prazo ${Object.values(prazo).join()}`, async () => ({
        acrescimoPrazo: (await this.precosNoPrazo.acrescimo(prazo)) ?? 0,
        noPrazo: await this.precosNoPrazo.noPrazo(prazo),
      })),
      this.itemPedidoTempRepository.findAllComCusto(pedido.id),
      this.linhasDoDestino.noEstoque(pedido.id),
      this.itemPedidoTempRepository.getValorMinimoCondicao(pedido.id),
      this.verbaUtil.leVerbas(vendedorId),
    ]);
    return { pedido, partes, ...doCliente, ...doPrazo, linhasDoPedido, linhasDosSubpedidos, minimos, verbas };
  }

  /**
   * Takes just the three values that make up its key. Anything else of the order used here would
   * be served stale to another order with the same three.
   */
  private async doCliente({
    clienteId,
    vendedorId,
    empresaId,
  }: Pick<PedidoTempModel, 'clienteId' | 'vendedorId' | 'empresaId'>) {
    const [cliente, gruposSemRentabi, grupo, ressarcimentos, produtosPermitidos] = await Promise.all([
      this.clienteRepository.findOne(clienteId),
      this.configuracaoZeltUtil.buscar('GRUPOS_SEM_RENTABI'),
      this.grupoRepository.findOneByClienteId(clienteId),
      this.ressarcimentoRepository.findAllBySeExiste({ clienteId, empresaId }),
      this.clienteUtil.buscaPermissaoVendaClienteSAP(clienteId, vendedorId),
    ]);
    // A client without a group gets an undefined `grupoClienteId`. Of the reimbursement rows only
    // their existence matters.
    return {
      cliente,
      gruposSemRentabi,
      grupoClienteId: grupo?.grupoClienteId,
      temVendaRessarcimento: ressarcimentos.length > 0,
      produtosPermitidos,
    };
  }
}
