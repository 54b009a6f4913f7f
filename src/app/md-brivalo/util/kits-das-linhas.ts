/*
 * Fills in, for order lines that don't say so, which kit brought them and what discount it allows.
 * `reconhece` does this in memory for lines from anywhere, reading the kits and the promotions'
 * products at most once per call. `guarda` applies it to the stored lines of an order and writes
 * the result back.
 */
import { inject, Service } from '@angular/core';
import { paramIn } from '../../public/providers/banco/condicao';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { IntegracaoDaConta } from '../contrato/integracao-da-conta';
import type { ItemPedidoTempModel, PedidoTempModel } from '../model/pedido.model';
import { ItemPedidoTempRepository } from '../repositories/item-pedido-temp.repository';
import { PromocaoProdutoRepository } from '../repositories/promocao-produto.repository';
import { PromocaoRepository } from '../repositories/promocao.repository';

/**
 * A `kitId` that is missing or null is still open; 0 is an answer, namely no kit.
 */
type Linha = Pick<ItemPedidoTempModel, 'produtoId' | 'empresaId' | 'promocaoId' | 'percDescontoAplicado'> &
  Partial<Pick<ItemPedidoTempModel, 'kitId' | 'descontoPermitido'>>;

/**
 * A line says which kit has brought it. Those that come from the server, or from an earlier version of the app, name
 * only its promotion.
 */
@Service()
export class KitsDasLinhas {
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly promocaoRepository = inject(PromocaoRepository);
  private readonly promocaoProdutoRepository = inject(PromocaoProdutoRepository);

  /** The lines of an order, each with its `kitId`. `linhasDoMesmoKit` tells then which belong together. */
  async reconhece<L extends Linha>(
    linhas: readonly L[],
    pedido: Pick<PedidoTempModel, 'promocaoId' | 'promocaoFechada'>,
  ): Promise<(L & Pick<ItemPedidoTempModel, 'kitId' | 'descontoPermitido'>)[]> {
    const { promocaoFechadaTrava } = this.integracaoDaConta.atual;
    const semKit = linhas.filter(({ kitId }) => kitId == null);
    // Null and 0 drop out and repeated promotions count once. If none is left, nothing is read.
    const ids = [...new Set(semKit.flatMap(({ promocaoId }) => promocaoId || []))];
    const [kits, doKit] = ids.length
      ? await Promise.all([
          this.promocaoRepository.findAllKits(),
          this.promocaoProdutoRepository.findAllByOrderingBy(['quantidadeCombo', 'id'], {
            promocaoId: paramIn(ids),
          }),
        ])
      : [[], []];
    return linhas.map((linha) => {
      const { kitId = null, descontoPermitido = null, promocaoId: id, empresaId, produtoId } = linha;
      // Settled lines pass unchanged, 0 included: a product chosen alone must not join a kit
      // because it shares its promotion.
      if (kitId !== null) return { ...linha, kitId, descontoPermitido };
      // Where the integration locks closed promotions, the order's own one counts as a kit even if
      // it isn't among those read.
      const noPacote = promocaoFechadaTrava && pedido.promocaoFechada === 1 && id === pedido.promocaoId;
      const noKit = noPacote || kits.some((kit) => kit.id === id && kit.empresaId === empresaId);
      // Also stops a line without a promotion in an order without one, where the comparison above
      // finds null equal to null.
      if (!id || !noKit) return { ...linha, kitId: 0, descontoPermitido };
      // A product may have several steps; the first by `quantidadeCombo` counts.
      const vendido = doKit.find(
        (outro) => outro.promocaoId === id && outro.empresaId === empresaId && outro.produtoId === produtoId,
      );
      // If the promotion names no discount, the line's own is the limit: one sold at 4% keeps 4,
      // so that it neither exceeds its limit nor has room for more.
      return { ...linha, kitId: id, descontoPermitido: vendido?.percentualDesconto ?? linha.percDescontoAplicado };
    });
  }

  /** The same for the lines that are stored. */
  async guarda(pedido: PedidoTempModel): Promise<void> {
    // Only lines still open are read. As each gets a number, 0 or the kit, a second run finds none
    // of them again.
    const linhas = await this.itemPedidoTempRepository.findAllBy({ pedidoTempId: pedido.id, kitId: null });
    const reconhecidas = await this.reconhece(linhas, pedido);
    await this.banco.executeBatch(
      reconhecidas.map(({ id, kitId, descontoPermitido }) =>
        this.itemPedidoTempRepository.sqlUpdate({ id, kitId, descontoPermitido }),
      ),
    );
  }
}
