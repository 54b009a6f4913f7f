import { inject, Injectable } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { soma } from '../../public/util/soma';
import { EnumStatusPedido, type ItemPedidoTempModel } from '../model/pedido.model';
import { comissaoDaLinha, comissaoDoPedido } from '../regras/comissao';
import { limitaAoEstoque } from '../regras/estoque';
import { descontoDaFaixa, quantidadesDosPassos } from '../regras/faixas';
import type { Numero } from '../regras/numero';
import { type BaseDoPreco, comoVendida } from '../regras/preco';
import type { CamposDaEscolha } from '../regras/promocao';
import type { ContextoDoItem } from '../regras/recalcula';
import { ehBonificacao } from '../regras/tipo-de-venda';
import { type CalculaVerba, contaTemSaldoDeVerba } from '../regras/verba';
import type { LinhaDoPedido } from '../repositories/item-pedido-temp.repository';
import type { Destino, LinhaNoEstoque } from '../repositories/linhas-do-destino';
import { VerbaUtil } from '../util/verba.util';
import type { DadosDaNegociacao, PrecoNoPrazo, PrecoOferecido, PromocaoOferecida } from './dados-da-negociacao';
import { foiListada } from './le-promocoes';
import { RegrasDaNegociacao } from './regras-da-negociacao';

/** What the price of an item follows from, apart from what is entered. */
export interface EscolhaDoPreco {
  dados: Pick<DadosDaNegociacao, 'destino' | 'ofertada' | 'gruposSemRentabi' | 'grupoClienteId'>;
  linha: PrecoNoPrazo;
  /** The one chosen last stands last. */
  promocoes: readonly PromocaoOferecida[];
  campos: CamposDaEscolha;
}

/** A price with its promotions, before anything is entered. */
export interface Escolhas extends EscolhaDoPreco {
  dados: DadosDaNegociacao;
  linha: PrecoOferecido;
  /** The price is the one that the stored line brings along, of a kit perhaps: no row of today gives it. */
  guardada?: boolean;
  /** The stored line is opened again: what a download has changed since its last saving is not held against it. */
  reaberta?: boolean;
}

type PrecoDaEscolha = Omit<BaseDoPreco, 'ofereceDescontoVerba'>;

/** What decides about an item while its price and promotions stay chosen, whatever is typed. */
@Injectable()
export class MontaContexto {
  private readonly regras = inject(RegrasDaNegociacao);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly verbaUtil = inject(VerbaUtil);

  /** Limits and starting values under a price and its promotions, of which the last one decides. */
  campos(
    { destino }: Pick<DadosDaNegociacao, 'destino'>,
    linha: PrecoNoPrazo,
    promocoes: readonly PromocaoOferecida[] = [],
    salvo: ItemPedidoTempModel | null = null,
  ): CamposDaEscolha {
    const escolha = { linha, salvo, destino };
    const semPromocao = this.regras.integracao.promocoes.map((tipo) =>
      this.regras.camposDaPromocao({ ...escolha, tipo }),
    );
    const daLinha = {
      comissao: linha.comissao,
      descontoEPrecoHabilitados: this.regras.usaDescontoNegociado(linha),
    };
    const daPromocao = promocoes.map((promocao) =>
      this.regras.camposDaPromocao({ ...escolha, tipo: promocao.tipo, promocao }),
    );
    // What a bonus costs the budget is not for the seller to say.
    const travado = destino === 'bonificacao' && contaTemSaldoDeVerba(this.regras.integracao, this.flags);
    const doBonus = travado && { descontoEPrecoHabilitados: false };
    return Object.assign({}, ...semPromocao, daLinha, ...daPromocao, doBonus) as CamposDaEscolha;
  }

  /** What the price follows from while the seller types. A list of prices asks for no more than this. */
  preco(escolha: EscolhaDoPreco): PrecoDaEscolha {
    return escolha.promocoes.length ? this.precoEmPromocao(escolha) : this.precoDaTabela(escolha);
  }

  /** Below the first step of a promotion the table's discount is in force. */
  private precoEmPromocao({ dados, linha, promocoes, campos }: EscolhaDoPreco): PrecoDaEscolha {
    const [promocao] = promocoes.slice(-1);
    const { precoProduto, faixas } = promocao;
    const comPassos = faixas.length > 0;
    // Until a quantity is typed, the price is that of the listed one, or of the smallest.
    const [primeira] = quantidadesDosPassos(faixas);
    const semQuantidade = foiListada(promocao, dados.ofertada) ? dados.ofertada.quantidade : primeira;
    const doPasso = (quantidade: Numero) =>
      descontoDaFaixa(faixas, quantidade ?? semQuantidade, linha.percentualDesconto);
    return {
      precoBase: linha.precoBase,
      precoPromocao: precoProduto,
      tetoDoDesconto: comPassos ? doPasso : () => promocao.percentualDesconto,
      descontoInicial: this.abreCheio(dados) ? () => 0 : (maximo) => campos.descontoDaLinha ?? maximo,
      faixasDePrecoFixo: this.regras.faixasDePrecoFixo(linha, promocoes),
      faixasDeDesconto: faixas,
      casasDecimais: this.flags.casasDecimais,
      casasDoDesconto: this.regras.casasDoDesconto(true),
    };
  }

  private precoDaTabela({ dados, linha, campos }: EscolhaDoPreco): PrecoDaEscolha {
    const tetoDoDesconto = (quantidade: Numero) => this.regras.tetoDoDesconto(linha, quantidade);
    const abre = (maximo: Numero) => this.descontoInicial(linha, maximo);
    // Where nothing may be negotiated, a larger quantity brings no discount either.
    const comoAbre = this.regras.podeNegociar({ dados, campos }) ? abre : () => abre(tetoDoDesconto(1));
    return {
      precoBase: linha.precoBase,
      tetoDoDesconto,
      descontoDeDisplay: linha.descontoVerbaDisplay,
      descontoInicial: this.abreCheio(dados) ? () => 0 : comoAbre,
      faixasDePrecoFixo: this.regras.faixasDePrecoFixo(linha, []),
      faixasDeDesconto: this.regras.faixasDeDesconto(linha),
      casasDecimais: this.flags.casasDecimais,
      casasDoDesconto: this.regras.casasDoDesconto(),
    };
  }

  private abreCheio({ destino }: EscolhaDoPreco['dados']): boolean {
    return destino === 'bonificacao' && this.regras.bonusNoPrecoCheio();
  }

  /** `doVendedor`: what he gave the line that is being changed. */
  descontoInicial(linha: PrecoNoPrazo, descontoMaximo: Numero, doVendedor?: number): Numero {
    const inicio = {
      descontoMaximo,
      descontoInserido: doVendedor,
      abreComDescontoZero: doVendedor !== undefined,
      produtoComDescontoVBD: linha.descontoVerbaDisplay !== undefined,
      descontoProdDisplay: linha.descontoVerbaDisplay,
    };
    return this.regras.descontoInicial(inicio, linha);
  }

  monta(escolhas: Escolhas): ContextoDoItem {
    const { guardada, reaberta, dados } = escolhas;
    const deHoje = this.contextoDeHoje(escolhas);
    const salva = dados.itemPedidoTemp;
    if (!salva) return deHoje;
    const casasDoDesconto = this.regras.casasDoDesconto(estaEmPromocao(salva));
    const contexto = guardada ? { ...deHoje, casasDoDesconto, ...comoGuardado(salva, deHoje) } : deHoje;
    return reaberta ? comoVendida(salva, contexto) : contexto;
  }

  /** What an order gives away earns none. */
  private verba({ linha, dados, promocoes, guardada }: Escolhas): CalculaVerba {
    const emPromocao = promocoes.length > 0 || (!!guardada && estaEmPromocao(dados.itemPedidoTemp));
    const verba = this.regras.verba(linha, dados, emPromocao);
    return ehBonificacao(dados.pedido) ? (venda, casas) => Math.min(verba(venda, casas), 0) : verba;
  }

  private contextoDeHoje(escolhas: Escolhas): ContextoDoItem {
    const { dados, linha, promocoes, campos } = escolhas;
    const { integracao } = this.regras;
    const { produto, itemPedidoTemp, linhasDoPedido, verbas, pedido } = dados;
    const produtoId = produto.id;
    const cmv = promocoes.find(({ tipo }) => tipo === 'cmv');
    const mesmo = (l: LinhaNoEstoque | LinhaDoPedido) => l.produtoId === produtoId && l.empresaId === linha.empresaId;
    const outrasLinhas = [
      ...linhasDoPedido.filter(mesmo).map((doPedido) => ({ ...doPedido, destino: 'venda' })),
      ...dados.linhasDosSubpedidos.filter(mesmo),
    ].filter((l) => !(l.destino === dados.destino && l.id === itemPedidoTemp?.id));
    const mesmaVerba = this.flags.usaVerbaUnicaMultiempresa || itemPedidoTemp?.empresaId === linha.empresaId;
    return {
      integracao,
      flags: this.flags,
      checagens: this.regras.checagens,
      fatorDoVolume: this.flags.usaRegraVolumeSankhya ? produto.fatorConversao || 1 : 1,
      statusPedido: pedido.statusPedido ?? EnumStatusPedido.ABERTO,
      produtoId,
      produtoParaBonificacao: dados.destino === 'bonificacao',
      nomeDoProduto: produto.nome,
      produtoExiste: true,
      produtoPermitido: dados.produtosPermitidos?.has(produtoId) ?? true,
      ...this.preco(escolhas),
      ofereceDescontoVerba:
        linha.existeVerbaBonificada &&
        !this.verbaUtil.desabilitaInputDescontoVerba &&
        contaTemSaldoDeVerba(integracao, this.flags),
      percentualDescontoFinanceiro: campos.percentualDescontoFinanceiro,
      quantidadeMinima: campos.quantidadeMinima,
      quantidadeMaxima: campos.quantidadeMaxima,
      precoMinimoTabProduto: campos.precoMinimoTabProduto,
      tabelaPrecoSelecionada: linha,
      temPromocaoCmv: cmv !== undefined,
      usaPrecoPromocaoKit: !!itemPedidoTemp?.kitId,
      temKitPercentual: linha.temKitPercentual,
      // What the line has taken or earned at another company is no part of this one's budget.
      itemPedidoTemp: mesmaVerba ? itemPedidoTemp : null,
      estoqueDisponivel: limitaAoEstoque(linha.empresaId, this.flags)
        ? this.regras.estoqueDisponivel(linha, dados)
        : undefined,
      quantidadeNasOutrasLinhas: soma(outrasLinhas, ({ quantidadeComprada }) => quantidadeComprada),
      verbaDisponivel: this.verbaUtil.verbaDisponivel(verbas, linha.empresaId),
      comissaoProduto: pagaComissao(dados.destino) ? this.regras.comissao(campos.comissao, linha, dados) : 0,
      comissaoDasOutrasLinhas: pagaComissao(dados.destino) ? comissaoDoPedido(linhasDoPedido, produtoId) : 0,
      precoCusto: linha.precoCusto,
      cmvMinimo: cmv?.cmvMinimo,
      cmvDoPedidoSemQuantidade: integracao.cmvDoPedidoSemQuantidade,
      linhasDoPedido,
      percRessarcimento: produto.percRessarcimento,
      impostos: linha.impostos,
      verba: this.verba(escolhas),
      temVendaRessarcimento: dados.temVendaRessarcimento,
      rentabilidade: linha.rentabilidade,
    };
  }
}

/** Nothing is sold with what is given away or exchanged. */
function pagaComissao(destino: Destino): boolean {
  return destino !== 'bonificacao' && destino !== 'troca';
}

/** Also once the promotion is gone. */
export function estaEmPromocao(linha: ItemPedidoTempModel | null): boolean {
  return !!linha?.promocaoId && !linha.kitId;
}

/** What stands for the price of a line when no row of today gives it. */
function comoGuardado(linha: ItemPedidoTempModel, deHoje: ContextoDoItem): Partial<ContextoDoItem> {
  const { valor, descontoPermitido, kitId, quantidadeComprada } = linha;
  const teto = descontoPermitido ?? deHoje.tetoDoDesconto(null);
  // The prices of a kit are in cents, as its window shows them. A promotion pays a commission of its own.
  const propria = kitId
    ? { casasDecimais: 2, casasDoDesconto: undefined }
    : { comissaoProduto: comissaoDaLinha(linha, quantidadeComprada * deHoje.fatorDoVolume) };
  return {
    precoPromocao: valor,
    tetoDoDesconto: () => teto,
    descontoDeDisplay: undefined,
    descontoInicial: () => teto,
    faixasDePrecoFixo: [],
    faixasDeDesconto: [],
    ...propria,
  };
}
