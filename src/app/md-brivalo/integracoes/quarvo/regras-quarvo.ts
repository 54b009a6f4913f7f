/*
 * Adapts the common negotiation rules to the accounts of this integration: which promotions are
 * offered, what discount an item begins with, its tax and its minimum price. The weighted discount
 * takes two steps: `condicoesDosPrecos` reads it from the order's term and puts it on each price,
 * and `descontoInicial` later takes it from there without reading. Promotions likewise pass
 * `promocoes`, which looks at terms, and `promocoesLivres`, which looks at the lines already in
 * the order. What is not overridden stays as in `RegrasDaNegociacao`.
 */
import { inject, Injectable } from '@angular/core';
import { AliquotaIcmsUtil } from '../../precos/aliquota-icms.util';
import type { LinhaDePreco, PrecoNoPrazo, ProdutoNaVenda, VendaDasOfertas } from '../../precos/dados-da-negociacao';
import type { PromocaoLida } from '../../precos/le-promocoes';
import { type EscolhaDePromocao, RegrasDaNegociacao } from '../../precos/regras-da-negociacao';
import type { Checagens } from '../../regras/checagens';
import { abaixoDoMinimo, CHECAGENS_DO_ITEM, type ItemAInserir } from '../../regras/checagens-do-item';
import type { InicioDoDesconto } from '../../regras/desconto';
import { type CalculaImpostos, calculaSt } from '../../regras/impostos';
import type { Numero } from '../../regras/numero';
import type { CamposDaEscolha } from '../../regras/promocao';
import { LeUmaVez } from '../../repositories/le-uma-vez';
import { PrazoRepository } from '../../repositories/prazo.repository';
import { PromocaoRepository, type UmOuTodos } from '../../repositories/promocao.repository';

/** `prazo.tipo` of the terms with a weighted discount. */
const PONDERADO = 'MG';

@Injectable()
class RegrasQuarvo extends RegrasDaNegociacao {
  private readonly leUmaVez = inject(LeUmaVez);
  private readonly promocaoRepository = inject(PromocaoRepository);
  private readonly prazoRepository = inject(PrazoRepository);
  private readonly aliquotaIcmsUtil = inject(AliquotaIcmsUtil);

  /** Some only at their own term. The line that was sold under one keeps it, whatever becomes of the term. */
  override async promocoes(produtoId: UmOuTodos, venda: VendaDasOfertas): Promise<PromocaoLida[]> {
    const { pedido, linhasDoPedido } = venda;
    const { clienteId, codigoPrazo } = pedido;
    // An order without a term restricts nothing, even with the flag on.
    const comPrazo = this.flags.consideraPrazoPromocaoProduto && !!codigoPrazo;
    const [doCliente, padrao] = await Promise.all([
      this.lePromocoes.le(produtoId, venda, ['cmv']),
      this.promocaoRepository.findAllByPromocoesPadraoDisponiveisQuarvo(produtoId, [], clienteId),
    ]);
    // With 501 sold to product 1 at term 3 and the order now at term 4, 501 stays for product 1
    // and is left out for the others. Both ids must match for that.
    const disponiveis = padrao.filter(
      (promocao) =>
        !comPrazo ||
        promocao.prazoId === codigoPrazo ||
        linhasDoPedido.some(
          (linha) => linha.produtoId === promocao.produtoId && linha.promocaoId === promocao.promocaoId,
        ),
    );
    // Standard promotions are marked `padrao`, which `promocoesLivres` needs to tell them from the
    // `cmv` ones, and have no bands.
    return [...doCliente, ...disponiveis.map((lida) => ({ ...lida, tipo: 'padrao' as const, faixas: [] }))];
  }

  /** An order has each standard promotion for one product. */
  override promocoesLivres<P extends PromocaoLida>(
    promocoes: readonly P[],
    { linhasDoPedido }: Pick<VendaDasOfertas, 'linhasDoPedido'>,
  ): readonly P[] {
    // A promotion used by product 1 stays free for product 1, so that its line can be opened
    // again, and is taken for product 2. Those of type `cmv` are not limited.
    return promocoes.filter((promocao) => {
      const usadas = linhasDoPedido.filter(({ promocaoId }) => promocaoId === promocao.promocaoId);
      const doProduto = usadas.some(({ produtoId }) => produtoId === promocao.produtoId);
      return promocao.tipo === 'cmv' || !usadas.length || doProduto;
    });
  }

  /** The minimum price in force holds always. */
  override readonly checagens: Checagens<ItemAInserir> = {
    ...CHECAGENS_DO_ITEM,
    // Replaces one check and keeps the others. The minimum compared is the promotion's when
    // `camposDaPromocao` has put it there.
    precoMinimo: ({ precoVenda, precoMinimoTabProduto }) => abaixoDoMinimo(precoVenda, precoMinimoTabProduto),
  };

  /**
   * The discount depends on the order and not on the product, so one reading serves all prices.
   */
  override async condicoesDosPrecos<P extends PrecoNoPrazo>(
    precos: readonly P[],
    { pedido }: VendaDasOfertas,
  ): Promise<readonly P[]> {
    const descontoPonderado = await this.descontoPonderado(pedido);
    return precos.map((preco) => ({ ...preco, descontoPonderado }));
  }

  /**
   * Reads the rates once and returns a function that needs no further reading, so the tax can be
   * worked out again at each change of price. A missing price counts as 0.
   */
  override async impostos(_linha: LinhaDePreco, venda: ProdutoNaVenda): Promise<CalculaImpostos> {
    const taxa = await this.aliquotaIcmsUtil.aliquotas(venda);
    return ({ precoVenda }) => ({ st: calculaSt(precoVenda ?? 0, taxa, this.flags.casasDecimais) });
  }

  /**
   * The cases are tried in order: an opening at zero discount, the flag against proposals, the
   * weighted discount, and last the common rule.
   */
  override descontoInicial(inicio: InicioDoDesconto, linha: PrecoNoPrazo): Numero {
    const { usaDescontoMaxTabelaPreco, usaFaixa, naoUsaDecontoDeTabelaNaInicializacao } = this.flags;
    if (inicio.abreComDescontoZero) {
      // Needs both flags and at least one band. Only then does the maximum, say 10, take the place
      // of the common beginning.
      const daFaixa = usaDescontoMaxTabelaPreco && usaFaixa && this.faixasDeDesconto(linha).length;
      return daFaixa ? (inicio.descontoMaximo ?? 0) : super.descontoInicial(inicio, linha);
    }
    if (naoUsaDecontoDeTabelaNaInicializacao) return 0;
    // Only a missing weighted discount passes on to the table's; one of 0 is kept as 0.
    return linha.descontoPonderado ?? super.descontoInicial(inicio, linha);
  }

  /** The minimum price of a promotion takes the place of the table's. */
  override camposDaPromocao(escolha: EscolhaDePromocao): CamposDaEscolha {
    const { promocao, linha } = escolha;
    const campos = super.camposDaPromocao(escolha);
    // A promotion whose minimum is 0 or empty falls back to the table's. With 55 against 80, a
    // price of 60 passes.
    return promocao ? { ...campos, precoMinimoTabProduto: promocao.precoMinimoPromocao || linha.precoMinimo } : campos;
  }

  /** Undefined: the term of the order has none. */
  private async descontoPonderado({ codigoPrazo, empresaId, tabelaPrecoId }: VendaDasOfertas['pedido']) {
    if (!this.flags.utilizaRegraPadraoQuarvo || !codigoPrazo) return undefined;
    const politica = { empresaId, tabelaPrecoId };
    // The key names all that the query depends on. Without the table in it, an order of another
    // table would get this one's answer.
    const prazo = await this.leUmaVez.le(`ponderado ${[codigoPrazo, empresaId, tabelaPrecoId].join()}`, () =>
      this.prazoRepository.findOneByCodigoPrazo(codigoPrazo, politica),
    );
    // A weighted term with no value gives 0 and not undefined, so the table's discount does not
    // come in its place.
    return prazo?.tipo === PONDERADO ? (prazo.descontoPonderado ?? 0) : undefined;
  }
}
export default RegrasQuarvo;
