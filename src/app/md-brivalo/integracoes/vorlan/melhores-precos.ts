/*
 * Builds a price list for the open order's client and offers it as a PDF. The order's parts each
 * name a company; porEmpresa turns each of them into a titled block, and daEmpresa fills the block
 * with products and their final prices. getProdutosMelhorPrecoPdf drops the empty blocks, adds the
 * heading data and hands everything to ArquivosUtil. The order and the client must be open in
 * PedidoUtil before either public method is called.
 */
import { inject, Service } from '@angular/core';
import { ArquivosUtil } from '../../../public/arquivos/arquivos.util';
import type { Bloco } from '../../../public/arquivos/documento';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { FalhaExplicada } from '../../../public/lib/zumel/falha-explicada';
import { LoaderService } from '../../../public/lib/zumel/loader.service';
import { colunasComPreco, type ProdutoNoPapel, TABELA_DE_PRECO } from '../../documentos/documento-dos-produtos';
import { Remetente } from '../../documentos/remetente';
import type { PedidoTempModel, PedidoTempMultiEmpresaModel } from '../../model/pedido.model';
import { descontoDaLinha } from '../../regras/desconto';
import { precoComDesconto } from '../../regras/preco-com-desconto';
import { ProdutoRepository } from '../../repositories/produto.repository';
import { TabelaPrecoProdutoRepository } from '../../repositories/tabela-preco-produto.repository';
import { VendedorRepository } from '../../repositories/vendedor.repository';
import { PedidoUtil } from '../../util/pedido.util';

/**
 * Thrown when no company is left with a line, so that the user reads this reason and gets no empty
 * document.
 */
class SemPrecos extends FalhaExplicada {
  constructor() {
    super('Nenhum produto em estoque tem preço para esse cliente.');
  }
}

/** A price list for the client of the open order: what its companies have in stock, each at its best price for him. */
@Service()
export class MelhoresPrecos {
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly produtoRepository = inject(ProdutoRepository);
  private readonly precoRepository = inject(TabelaPrecoProdutoRepository);
  private readonly arquivosUtil = inject(ArquivosUtil);
  private readonly loaderService = inject(LoaderService);
  private readonly vendedorRepository = inject(VendedorRepository);
  private readonly remetente = inject(Remetente);
  private readonly flags = inject(ValidaFlagsUtil);

  async getProdutosMelhorPrecoPdf(): Promise<void> {
    // Only the queries run inside durante, and the PDF is offered after it has ended. A company
    // without lines is dropped here, so it leaves no bare title in the document.
    const blocos = (await this.loaderService.durante(() => this.porEmpresa())).filter(({ linhas }) => linhas.length);
    if (!blocos.length) throw new SemPrecos();
    // The assertions here and on pedidoTemp rest on the caller: the button is shown only while
    // there are both a client and a saved order.
    const { id, razaoSocial } = this.pedidoUtil.cliente()!;
    // The seller may not be found; the name is then undefined and the document is still made.
    const vendedor = await this.vendedorRepository.findOne(this.pedidoUtil.pedidoTemp()!.vendedorId);
    await this.arquivosUtil.oferecePdf({
      titulo: 'Melhores preços',
      arquivo: `melhores-precos-${razaoSocial}`,
      dados: [
        ['Cliente', `${id} - ${razaoSocial}`],
        ...this.remetente.dados(vendedor?.nome),
        ['Preços', 'sem ST, válidos nesta data'],
      ],
      colunas: [...colunasComPreco(this.flags), TABELA_DE_PRECO],
      blocos,
    });
  }

  porEmpresa(): Promise<Bloco<ProdutoNoPapel>[]> {
    const pedido = this.pedidoUtil.pedidoTemp()!;
    // The companies are queried side by side, but the blocks keep the order of the parts. One
    // failing query rejects the whole list, and an order without parts gives an empty one.
    return Promise.all(
      this.pedidoUtil.pedidosTempMultiempresa().map(async (parte) => {
        return { titulo: parte.empresaDescricaoStr, linhas: await this.daEmpresa(parte, pedido) };
      }),
    );
  }

  /** In any price table that is open to the client: the seller can still choose another one. */
  private async daEmpresa(
    { empresaId }: PedidoTempMultiEmpresaModel,
    pedido: PedidoTempModel,
  ): Promise<ProdutoNoPapel[]> {
    // The order's own table is not passed on: the 0 takes the place of a table id, which leaves
    // the search open to the others.
    const precos = this.precoRepository.precosDaParte(pedido.clienteId, { empresaId, tabelaPrecoId: 0 });
    const produtos = await this.produtoRepository.findAllComPreco(empresaId, pedido, precos);
    // The raw price and its discounts are taken out of the row, so that what goes to the paper
    // carries the final preco alone. descontoDaTabela is renamed because descontoDaLinha expects
    // it as percentualDesconto.
    return produtos.map(({ precoProduto, descontoDaTabela: percentualDesconto, percentualDesconto1, ...produto }) => {
      const desconto = descontoDaLinha({ percentualDesconto, percentualDesconto1 });
      // A price of 20 with a table discount of 10 % becomes 18, rounded to the decimals set in the
      // flags.
      return { ...produto, preco: precoComDesconto(precoProduto, desconto, this.flags.casasDecimais) };
    });
  }
}
