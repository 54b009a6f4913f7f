/*
 * Recomputes the lines of an order after its payment term or its `avista` flag changes, and hands
 * back partial rows that carry the line's `id`. `reprecifica` decides whether prices are affected
 * at all; `recalcula` then loads the sale, the old term and the lines together, and `naVenda` runs
 * each line through the negotiation steps again.
 */
import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { IntegracaoDaConta } from '../../integracoes/integracao-da-conta';
import type { ItemPedidoTempModel, PedidoTempModel, PedidoTempMultiEmpresaModel } from '../../model/pedido.model';
import { mudaDePrazo, seguePrecoBase } from '../../regras/reprecifica';
import { ItemPedidoTempRepository } from '../../repositories/item-pedido-temp.repository';
import type { LinhasNoPrazo } from '../../util/linhas-no-prazo';
import { PrecosNoPrazo } from '../../util/precos-no-prazo';
import { AbreNegociacao } from './abre-negociacao';
import type { VendaDoPedido } from './dados-da-negociacao';
import { LeVenda } from './le-venda';
import type { PassosDaNegociacao } from './passos-da-negociacao';

@Service()
export class ReprecificaLinhas implements LinhasNoPrazo {
  private readonly abreNegociacao = inject(AbreNegociacao);
  private readonly leVenda = inject(LeVenda);
  private readonly precosNoPrazo = inject(PrecosNoPrazo);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly flags = inject(ValidaFlagsUtil);

  async reprecifica(
    antes: PedidoTempModel,
    depois: PedidoTempModel,
    partes: readonly PedidoTempMultiEmpresaModel[],
  ): Promise<(Partial<ItemPedidoTempModel> & { id: number })[]> {
    const mudouAvista = antes.avista !== depois.avista && this.integracaoDaConta.atual.avistaMudaPrecos;
    // A flip of `avista` counts only where the integration has `avistaMudaPrecos`; otherwise an
    // unchanged `codigoPrazo` ends it here, before `recalcula` loads anything.
    if (antes.codigoPrazo === depois.codigoPrazo && !mudouAvista) return [];
    return this.recalcula(antes, depois, partes, mudouAvista);
  }

  async recalcularVerbas(pedido: PedidoTempModel, partes: readonly PedidoTempMultiEmpresaModel[]) {
    // The same order stands for before and after, so no term changes. Only the two budget values
    // are passed on; a price that came out different is dropped.
    const linhas = await this.recalcula(pedido, pedido, partes, false);
    return linhas.map(({ id, valorVerbaGerado, valorVerbaConsumido }) => {
      return { id, valorVerbaGerado, valorVerbaConsumido };
    });
  }

  private async recalcula(
    antes: PedidoTempModel,
    depois: PedidoTempModel,
    partes: readonly PedidoTempMultiEmpresaModel[],
    mudouAvista: boolean,
  ): Promise<(Partial<ItemPedidoTempModel> & { id: number })[]> {
    const [{ passos }, venda, prazoAntigo, linhas] = await Promise.all([
      this.abreNegociacao.insercao(),
      this.leVenda.le(depois, partes),
      this.precosNoPrazo.acrescimo(antes),
      this.itemPedidoTempRepository.findAllBy({ pedidoTempId: depois.id }),
    ]);
    const mudadas = await Promise.all(
      linhas.map((linha) => this.naVenda(linha, passos, venda, prazoAntigo, mudouAvista)),
    );
    // Leaves out the lines without a new price: [a, undefined, c] becomes [a, c]. Results
    // therefore have to be matched by `id`, not by position.
    return mudadas.flatMap((linha) => linha ?? []);
  }

  /** Undefined: a band, a kit or a promotion fixes the price whatever the term, or the product is no longer sold. */
  private async naVenda(
    linha: ItemPedidoTempModel,
    passos: PassosDaNegociacao,
    vendaDoPedido: VendaDoPedido,
    prazoAntigo: number,
    mudouAvista: boolean,
  ): Promise<(Partial<ItemPedidoTempModel> & { id: number }) | undefined> {
    const { id, produtoId, produtoNomeStr: nome, pedidoTempId } = linha;
    const listado = { id: produtoId, nome, pedidoTempId, itemPedidoTempId: id };
    const dados = await passos.carregarProduto(listado, 'venda', { comInformacoes: false, vendaDoPedido });
    const { regras } = passos;
    const casas = { casasDecimais: this.flags.casasDecimais, casasDoDesconto: regras.casasDoDesconto() };
    // The product may be priced in several tables and companies; only the line's own pair counts.
    const daTabela = dados?.tabelasPreco.filter(
      (preco) => preco.tabelaPrecoId === linha.tabelaPrecoId && preco.empresaId === linha.empresaId,
    );
    if (!dados || !daTabela?.length) return undefined;
    const { preco, valor, valorLiquidoItem } = mudaDePrazo(linha, daTabela, {
      prazoAntigo,
      noPrazo: vendaDoPedido.noPrazo,
      ...casas,
    });
    // The price at the new term becomes the base, so the steps start from it and not from the
    // table's former base.
    const noPrazo = { ...preco, precoBase: valor };
    const comeca = (salvo: Pick<ItemPedidoTempModel, 'valor' | 'valorLiquidoItem'>) =>
      passos.comeca({ ...dados, itemPedidoTemp: { ...linha, ...salvo }, tabelasPreco: [noPrazo] }, noPrazo);
    const negociacao = comeca({ valor, valorLiquidoItem });
    if (passos.temPrecoFixo(negociacao)) {
      // A fixed price is known only after the first `comeca`. Where the header's term matters, the
      // line is started a second time with that price as its `valor`; elsewhere it is left out.
      if (!regras.integracao.prazoDoCabecalho) return undefined;
      const { precoBase } = negociacao.item;
      const fixo = { valor: precoBase, valorLiquidoItem: seguePrecoBase(linha, precoBase, casas) };
      return { ...passos.linhaDoPedido(comeca(fixo)), id };
    }
    if (!mudouAvista || negociacao.promocoes.length) return { ...passos.linhaDoPedido(negociacao), id };
    // A null `itemPedidoTemp` starts the item as if newly added, so only the quantity carries over
    // from the old line. The `id` goes last to keep pointing at the line being replaced.
    const desdeOInicio = { ...dados, itemPedidoTemp: null, tabelasPreco: [noPrazo] };
    return { ...passos.linhaDoPedido(passos.comeca(desdeOInicio, noPrazo, linha.quantidadeComprada)), id };
  }
}
