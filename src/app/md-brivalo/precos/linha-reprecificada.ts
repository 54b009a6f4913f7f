import type { ItemPedidoTempModel } from '../model/pedido.model';
import { divide } from '../regras/numero';
import { type Casas, mudaDePrazo, seguePrecoBase } from '../regras/reprecifica';
import type { DadosDaNegociacao, PrecoOferecido, PromocaoOferecida } from './dados-da-negociacao';
import { guardaPreco } from './linha-do-pedido';
import { estaEmPromocao } from './monta-contexto';
import { comoFoiListada, type Negociacao, type PassosDaNegociacao, promocoesSalvas } from './passos-da-negociacao';

export type Colunas = Partial<ItemPedidoTempModel>;

interface LinhaLida {
  linha: ItemPedidoTempModel;
  dados: DadosDaNegociacao;
  /** Of its price table, in its company. */
  precos: readonly PrecoOferecido[];
  /** At which its kit sells the product. */
  doKit: readonly { precoProduto: number }[];
  /** Its price was granted to the former client alone. */
  perdePreco: boolean;
  /** The promotion that a list brought is not for its client. */
  perdePromocao: boolean;
}

/** What has changed in the header. */
export interface OQueMudou {
  /** Percentage of the former payment term. Undefined: a download has taken it away. */
  prazoAntigo: number | undefined;
  mudouPrazo: boolean;
  mudouAvista: boolean;
  outroCliente: boolean;
  /** A company part has another price table. Its lines keep theirs. */
  mudouTabela: boolean;
}

/** A line of an order whose header has changed: what the window would save for it now. */
export class LinhaReprecificada {
  private readonly linha: ItemPedidoTempModel;
  /** The line under the present term. */
  private readonly noPrazo: ItemPedidoTempModel;
  /** The row of its price table, at the price under that term. */
  private readonly oferecido: PrecoOferecido;
  /** The same without what a promotion has made of the price. */
  private readonly daTabela: PrecoOferecido;
  private readonly casas: Casas;

  constructor(
    private readonly lida: LinhaLida,
    private readonly mudanca: OQueMudou,
    private readonly passos: PassosDaNegociacao,
    casasDecimais: number,
  ) {
    const { linha, dados, precos, doKit } = lida;
    const casas = { casasDecimais, casasDoDesconto: passos.regras.casasDoDesconto(estaEmPromocao(linha)) };
    // A super offer has terms of its own, which change no price.
    const prazoAntigo = dados.destino === 'superOferta' ? 0 : mudanca.prazoAntigo;
    const { preco, ...noPrazo } = mudaDePrazo(linha, precos, { ...dados, doKit, prazoAntigo, ...casas });
    const mudouAvista = mudanca.mudouAvista && !linha.promocaoId && !linha.promocaoCmvId;
    const avista = mudouAvista && { percentualDescontoFinanceiro: preco.percentualDescontoAVista ?? 0 };
    const valorComissao = divide(linha.valorComissao * noPrazo.valorLiquidoItem, linha.valorLiquidoItem);
    this.linha = linha;
    this.noPrazo = { ...linha, ...avista, ...noPrazo, valorComissao };
    this.oferecido = { ...preco, precoBase: noPrazo.valor };
    this.daTabela = { ...preco, precoBase: preco.retirado ? preco.precoBase : dados.noPrazo(preco.precoProduto) };
    this.casas = casas;
  }

  /** No change of the header is a choice of the seller. */
  colunas(): Colunas {
    const { promocaoDaLista } = this.linha;
    const nova = this.pelaLista();
    return { ...(nova ? this.passos.linhaDoPedido(this.noMinimo(nova)) : this.naMesmaForma()), promocaoDaLista };
  }

  /** Under the promotion of its list, or without it, where the line is not yet so and gets no dearer. */
  private pelaLista(): Negociacao | undefined {
    const { linha } = this;
    const { dados, perdePromocao } = this.lida;
    if (!linha.promocaoDaLista || !(perdePromocao || (this.intocada && this.mudouPreco))) return undefined;
    // At another company the line would have another table than its own.
    if (!perdePromocao && this.mudanca.mudouTabela && dados.partes.length > 1) return undefined;
    const nova = this.comoListada(linha.promocaoDaLista);
    if (perdePromocao) return nova;
    const [emVigor] = promocoesSalvas(linha, { dados, linha: this.oferecido });
    if (!nova || nova.item.recusa || nova.promocoes[0] === emVigor) return undefined;
    return (nova.item.precoVenda ?? 0) <= (this.naMesmaForma().valorLiquidoItem ?? 0) ? nova : undefined;
  }

  /** As the window would open with it now. The other companies of the order may sell it too. */
  private comoListada(promocaoId: number): Negociacao | undefined {
    const { id, quantidadeComprada, empresaId } = this.linha;
    const { dados } = this.lida;
    return this.passos.abre(
      {
        ...dados,
        itemPedidoTemp: null,
        ofertada: comoFoiListada(dados, promocaoId),
        tabelasPreco: [this.daTabela, ...dados.tabelasPreco.filter((preco) => preco.empresaId !== empresaId)],
        // The line itself takes nothing from the stock.
        linhasDoPedido: dados.linhasDoPedido.filter((outra) => outra.id !== id),
      },
      quantidadeComprada,
    );
  }

  /** Its promotion neither comes nor goes. */
  private naMesmaForma(): Colunas {
    const { linha, passos, mudanca } = this;
    const { regras } = passos;
    const { integracao } = regras;
    if (guardaPreco(this.lida.dados, integracao)) {
      const guardada = this.comoFoiSalva(integracao.usaPrazoPagamento ? this.noPrazo : linha);
      return this.comoEstava(this.semNegociar() ? this.semDigitados(guardada) : guardada);
    }
    const salva = this.comoFoiSalva(this.noPrazo);
    const fixo = temPrecoFixo(salva);
    const mudouPreco = fixo && salva.item.precoBase !== linha.valor;
    const doCliente = mudanca.outroCliente && regras.promocaoTemPrecoDoCliente;
    // What a download has changed since holds for the next order.
    if (mudouPreco && !doCliente && !integracao.usaPrazoPagamento) {
      return this.comoEstava(this.comoFoiSalva(linha, true));
    }
    const nova = this.nova(salva.promocoes);
    const abreDeNovo = !fixo && !salva.promocoes.length && this.abreDeNovo(nova);
    if (this.semNegociar() || abreDeNovo) return passos.linhaDoPedido(this.noMinimo(nova));
    return this.comoEstava(this.noMinimo(fixo ? this.noPrecoFixo(salva) : salva));
  }

  /** Whoever may not negotiate buys at what the window opens with. */
  private semNegociar(): boolean {
    const { dados, perdePreco } = this.lida;
    return perdePreco || (this.mudanca.outroCliente && this.passos.regras.grupoBarrado(dados));
  }

  /** What the seller has left as it opened opens anew, unless a download has changed what the price allows. */
  private abreDeNovo({ item }: Negociacao): boolean {
    const { descontoPermitido } = this.linha;
    // Such a group begins with the discount of the first unit, which nobody knows of a price that is gone.
    if (this.oferecido.retirado && this.passos.regras.grupoBarrado(this.lida.dados)) return false;
    const igual = this.intocada && descontoPermitido === (item.descontoMaximo ?? 0);
    return igual && this.mudouPreco;
  }

  private comoFoiSalva(itemPedidoTemp: ItemPedidoTempModel, guardada?: boolean): Negociacao {
    return this.passos.comoFoiSalva(this.comLinha(itemPedidoTemp), this.oferecido, guardada)!;
  }

  /** The header may have changed what it costs. */
  private get mudouPreco(): boolean {
    const { mudouAvista, mudouPrazo, outroCliente } = this.mudanca;
    return outroCliente || mudouPrazo || mudouAvista;
  }

  /** The seller has typed nothing for it. */
  private get intocada(): boolean {
    return this.linha.comoAbriu === 1;
  }

  private nova(promocoes: readonly PromocaoOferecida[]): Negociacao {
    const semPromocao = this.passos.comeca(this.comLinha(null), this.oferecido, this.linha.quantidadeComprada);
    const aberta = promocoes.reduce(
      (item, promocao) => this.passos.escolhePromocao(item, promocao.tipo, promocao),
      semPromocao,
    );
    // The seller may have typed his own, which leaves the price as it opens.
    return this.passos.comDescontoFinanceiro(aberta, this.noPrazo.percentualDescontoFinanceiro);
  }

  private noPrecoFixo({ item: { precoBase: valor } }: Negociacao): Negociacao {
    const valorLiquidoItem = seguePrecoBase(this.linha, valor, this.casas);
    return this.comoFoiSalva({ ...this.noPrazo, valor, valorLiquidoItem });
  }

  private semDigitados(negociacao: Negociacao): Negociacao {
    return this.passos.recalcula(negociacao, { ...negociacao.item, digitados: [] });
  }

  private noMinimo(negociacao: Negociacao): Negociacao {
    return this.passos.paraNoMinimo(negociacao, this.linha.valorLiquidoItem);
  }

  /** A price that only follows the header is none that the seller has typed. */
  private comoEstava(negociacao: Negociacao): Colunas {
    return { ...this.passos.linhaDoPedido(negociacao), comoAbriu: this.linha.comoAbriu };
  }

  private comLinha(itemPedidoTemp: ItemPedidoTempModel | null): DadosDaNegociacao {
    return { ...this.lida.dados, tabelasPreco: [this.oferecido], itemPedidoTemp };
  }
}

/** Of a quantity or of a promotion: no payment term changes it. */
function temPrecoFixo({ item: { faixa }, promocoes }: Negociacao): boolean {
  return (faixa && 'precoFixo' in faixa) || promocoes.some(({ precoProduto }) => precoProduto > 0);
}
