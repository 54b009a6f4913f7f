import { inject, Injectable } from '@angular/core';
import type {
  LinhaDePreco,
  PrecoOferecido,
  ProdutoNaVenda,
  VendaDoPedido,
} from '../../components/negociacao/dados-da-negociacao';
import { RegrasDaNegociacao } from '../../components/negociacao/regras-da-negociacao';
import { calculaSt, type CalculaImpostos } from '../../regras/impostos';
import { precoComDesconto } from '../../regras/preco-com-desconto';
import { type CalculaVerba, calculaVerbaSankhya } from '../../regras/verba';
import type { PrecoDoProduto } from '../../repositories/repositorio-preco';
import { SbtSankhyaRepository } from '../../repositories/repositorios-simples';

@Injectable()
export class RegrasSankhya extends RegrasDaNegociacao {
  private readonly sbtSankhyaRepository = inject(SbtSankhyaRepository);

  /** A line that was granted another table's price can be changed at it. */
  override async precosDoProduto(produtoId: number, venda: VendaDoPedido): Promise<PrecoDoProduto[]> {
    const precos = await super.precosDoProduto(produtoId, venda);
    const linha = venda.linhasDoPedido.find((doPedido) => doPedido.produtoId === produtoId);
    const daLinha = (preco: PrecoDoProduto) =>
      preco.tabelaPrecoId === linha?.tabelaPrecoId && preco.empresaId === linha.empresaId;
    const parte = venda.partes.find(({ empresaId }) => empresaId === linha?.empresaId);
    if (!linha || !parte || precos.some(daLinha)) return precos;
    const partes = [{ ...parte, tabelaPrecoId: linha.tabelaPrecoId }];
    return [...precos, ...(await super.precosDoProduto(produtoId, { ...venda, partes })).filter(daLinha)];
  }

  /** On the table's price less the discount that it allows, whatever the item is sold for. */
  override async impostos(
    { empresaId, precoProduto }: LinhaDePreco,
    { produto, cliente }: ProdutoNaVenda,
  ): Promise<CalculaImpostos> {
    const { naoUsaCalculoSt, naoCalculaSt, casasDecimais } = this.flags;
    if (naoUsaCalculoSt || naoCalculaSt || !cliente) return () => ({ st: 0 });
    const classificacaoCliente = cliente.classificacaoFiscal;
    const daVenda = { produtoId: produto.id, empresaId, classificacaoCliente };
    const [taxa] = await this.sbtSankhyaRepository.findAllBySeExiste(daVenda);
    return ({ precoVenda, descontoMaximo }) => ({
      st: precoVenda ? calculaSt(precoComDesconto(precoProduto, descontoMaximo), taxa, casasDecimais) : 0,
    });
  }

  override verba(_linha: PrecoOferecido): CalculaVerba {
    return this.flags.usaVerbaSankhya ? calculaVerbaSankhya : () => 0;
  }
}

export default { provide: RegrasDaNegociacao, useClass: RegrasSankhya };
