import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { juntaTrechos, sql, valor } from '../../public/providers/banco/trecho';
import { IntegracaoDaConta } from '../contrato/integracao-da-conta';
import type { PedidoTempModel } from '../model/pedido.model';
import type { ProdutoListagemDto } from '../model/produto-listagem.dto';
import { descontoMaximoDaLinha, usaDescontosDaPcSistemas } from '../regras/desconto';
import { melhorPrecoDoCliente } from '../regras/tabela-preco';
import { ItemPedidoTempRepository } from '../repositories/item-pedido-temp.repository';
import type { PrecosListados } from '../repositories/lista-produtos';
import { TabelaPrecoProdutoRepository } from '../repositories/tabela-preco-produto.repository';
import { PedidoUtil } from '../util/pedido.util';
import { PrecosNoPrazo } from '../util/precos-no-prazo';

type NoPrazo = (preco: number) => number;

export interface EscolhaDePreco {
  /** Looks through all price tables that the order can reach, also where its own has a price. */
  exibeMelhorPreco?: boolean;
  /** Without an order: name of the price table that counts, instead of the company's first one. */
  tabelaPreco?: string;
  /** Without an order: who sells. */
  empresaId?: number;
  /** Of an order: the only one of its companies whose price counts. */
  parteDa?: number;
}

/** What the product search shows beside a product: its price, and the discount that the seller may still give. */
@Service()
export class PrecosDaLista {
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly precoRepository = inject(TabelaPrecoProdutoRepository);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly precosNoPrazo = inject(PrecosNoPrazo);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  private lido?: { pedido: PedidoTempModel; noPrazo: Promise<NoPrazo> };

  /** Which price rows the list asks for. `pedidoTemp` is the open order of `PedidoUtil`, or none. */
  quais(
    pedidoTemp: PedidoTempModel | undefined,
    { exibeMelhorPreco, tabelaPreco, empresaId = 0, parteDa }: EscolhaDePreco = {},
  ): PrecosListados | undefined {
    const { precoRepository } = this;
    if (!pedidoTemp) {
      const daTabela = sql`t.descricao = ${valor(tabelaPreco ?? null)} AND tpp.empresaId = ${valor(empresaId)}`;
      if (tabelaPreco) return { quais: daTabela };
      if (exibeMelhorPreco) return { quais: precoRepository.precosDaParte(0, { empresaId, tabelaPrecoId: 0 }) };
      return empresaId ? precoRepository.precosDaEmpresa(empresaId) : undefined;
    }
    const todas = this.pedidoUtil.pedidosTempMultiempresa();
    const partes = parteDa ? todas.filter((parte) => parte.empresaId === parteDa) : todas;
    if (!exibeMelhorPreco) return precoRepository.precosDeNovasLinhas(pedidoTemp.clienteId, partes);
    const alcancados = partes.map((parte) => precoRepository.precosDaParte(pedidoTemp.clienteId, parte));
    return { quais: juntaTrechos(alcancados, ' OR ') };
  }

  /**
   * Of products that were read with `quais`: the price at the order's term, as the negotiation window will offer it. The
   * best price may also be the one that the product has for clients of this one's type.
   */
  async completa(
    produtos: readonly ProdutoListagemDto[],
    pedidoTemp: PedidoTempModel | undefined,
    exibeMelhorPreco = false,
  ): Promise<ProdutoListagemDto[]> {
    const tipoPreco = pedidoTemp && exibeMelhorPreco ? this.pedidoUtil.cliente()?.tipoPreco : undefined;
    const noPrazo = pedidoTemp ? await this.noPrazo(pedidoTemp) : (preco: number) => preco;
    const comDesconto = !pedidoTemp || (await this.itemPedidoTempRepository.descontoTotvsRmHabilitado(pedidoTemp));
    const partes = pedidoTemp ? this.pedidoUtil.pedidosTempMultiempresa() : [];
    const daPcSistemas = usaDescontosDaPcSistemas(this.integracaoDaConta.atual, this.validaFlagsUtil);
    return produtos.map((produto) => {
      const { precoProduto, descontoDaTabela: percentualDesconto, percentualDesconto1, percentualgordura } = produto;
      if (precoProduto === undefined) return { ...produto, preco: produto.precoVenda };
      if (precoProduto === null) return produto;
      const doCliente = melhorPrecoDoCliente(precoProduto, produto, tipoPreco);
      if (doCliente < precoProduto) return { ...produto, preco: noPrazo(doCliente), precoDoCliente: true };
      const linha = { percentualDesconto, percentualDesconto1, percentualgordura };
      const descontoMaximo = comDesconto ? descontoMaximoDaLinha(linha, daPcSistemas) : 0;
      const parte = partes.find(({ empresaId }) => empresaId === produto.empresaDoPreco);
      // A new line is that of the first company that has the product.
      const daPrimeira = parte === partes.at(0) && (produto.estoque ?? 0) > 0;
      const origens = [
        parte && parte.tabelaPrecoId !== produto.tabelaDoPrecoId && produto.tabelaPrecoNome,
        exibeMelhorPreco && partes.length > 1 && !daPrimeira && parte?.empresaDescricaoStr,
      ];
      const origemDoPreco = origens.filter(Boolean).join(' · ') || undefined;
      return { ...produto, preco: noPrazo(precoProduto), descontoMaximo, origemDoPreco };
    });
  }

  /** Read once for all pages of a list. */
  private noPrazo(pedido: PedidoTempModel): Promise<NoPrazo> {
    if (this.lido?.pedido !== pedido) this.lido = { pedido, noPrazo: this.precosNoPrazo.noPrazo(pedido) };
    return this.lido.noPrazo;
  }
}
