import { inject, Injectable } from '@angular/core';
import { linhaVazia } from '../../esquema/tabela';
import { VENDAS_MANTIDAS } from '../../esquema/vendas-aparelho';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { agrupaPor } from '../../public/util/agrupa-por';
import type { TextoHtml } from '../../public/lib/zumel/html';
import { emEmbalagens, usaEmbalagem } from '../regras/embalagem';
import { MotivoErro } from '../regras/insercao';
import { quantidadesDosPassos } from '../regras/faixas';
import type { Numero } from '../regras/numero';
import type { DadosDaNegociacao, PrecoOferecido } from './dados-da-negociacao';
import type { ProdutoEmNegociacao, PromocaoOferecida } from './dados-da-negociacao';
import { chaveDaPromocao } from './le-promocoes';
import { formaDaOferta, type Negociacao, PassosDaNegociacao, promocoesDaLinha } from './passos-da-negociacao';

export interface ItemEscolhido {
  produto: ProdutoEmNegociacao;
  quantidade: number;
  /** Takes the promotion that gives the lowest price, if one does. */
  menorPreco?: boolean;
}

/** A product as a kit sells it. */
export interface ItemDoKit extends Omit<ItemEscolhido, 'menorPreco'> {
  /** Missing: as the order has it, else as the kit sells it. */
  digitado?: { precoVenda: number; descontoInserido: number };
  /** Price and largest discount that the kit sets; missing ones are those of the price table. */
  precoDoKit?: Numero;
  descontoDoKit?: Numero;
}

/** What became of one of several products. */
export interface ResultadoDaInsercao {
  id: number;
  nome: string;
  embalagemCompra?: number;
  quantidadeComprada?: number;
  /** What the order had of it before. */
  noPedido?: number;
  motivoErro: string | TextoHtml;
}

/** Where a kit's product goes. */
interface LinhaDoKit {
  kitId: number;
  empresaId: number;
  /** Of the kit's products before it. */
  verbaDosOutros: number;
}

export interface ItemResolvido {
  resultado: ResultadoDaInsercao;
  /** Undefined: refused. */
  negociacao?: Negociacao;
}

/** An item at a price of one company. */
interface ItemDaEmpresa extends ItemResolvido {
  /** The company has all that is asked for. */
  inteiro: boolean;
  /** What a unit of all that costs there without a promotion. */
  precoSemPromocao: Numero;
}

/** Negotiates what an import, a kit or a list asks for, where nobody can be asked. */
@Injectable()
export class NegociaSemJanela {
  private readonly passos = inject(PassosDaNegociacao);
  private readonly flags = inject(ValidaFlagsUtil);

  /** What the first company of the order cannot deliver whole goes to the next one that can. */
  negocia(item: ItemEscolhido, dados: DadosDaNegociacao | undefined): ItemResolvido {
    // Below the listed quantity it is an ordinary line.
    const ofertada = item.quantidade >= (dados?.ofertada?.quantidade ?? 1) ? dados?.ofertada : undefined;
    const linha = dados && this.passos.linhaInicial({ ...dados, ofertada });
    const noPedido = dados?.itemPedidoTemp?.quantidadeComprada;
    if (!linha) return { resultado: { ...item.produto, noPedido, motivoErro: MotivoErro.SEM_TABELA } };
    const primeira = this.naEmpresa(item, dados, linha);
    if (primeira.inteiro) return primeira;
    for (const { empresaId } of dados.partes) {
      const tabelasPreco = dados.tabelasPreco.filter((tabela) => tabela.empresaId === empresaId);
      const outra = empresaId === linha.empresaId ? undefined : this.passos.linhaInicial({ ...dados, tabelasPreco });
      const resolvido = outra && this.naEmpresa(item, dados, outra);
      if (!resolvido?.inteiro || !resolvido.negociacao) continue;
      const { resultado, negociacao, precoSemPromocao } = resolvido;
      const mudou = !negociacao.promocoes.length && precoSemPromocao !== primeira.precoSemPromocao;
      if (!mudou || resultado.motivoErro !== MotivoErro.APROVADO) return resolvido;
      return { negociacao, resultado: { ...resultado, motivoErro: MotivoErro.OUTRA_EMPRESA } };
    }
    return primeira;
  }

  private naEmpresa(
    { quantidade: pedida, menorPreco }: ItemEscolhido,
    dados: DadosDaNegociacao,
    linha: PrecoOferecido,
  ): ItemDaEmpresa {
    const emPacotes = usaEmbalagem(dados.produto, this.flags.validaEmbalagemPorGrupoProduto);
    const quantidade = emPacotes ? emEmbalagens(pedida, dados.produto.embalagemCompra) : pedida;
    const inteira = this.passos.digita(this.passos.comeca(dados, linha), 'quantidadeInserida', quantidade);
    const inteiro = quantidade <= this.passos.estoqueLivre(inteira);
    const daEmpresa = { inteiro, precoSemPromocao: inteira.item.precoVenda };
    const semPromocao = this.passos.cortaAoEstoque(inteira);
    const corta = semPromocao !== inteira;
    const negociacao = menorPreco
      ? this.comMenorPreco(semPromocao, promocoesPelaQuantidade(semPromocao))
      : this.comoListada(semPromocao);
    const quantidadeComprada = semPromocao.item.quantidadeInserida ?? 0;
    const noPedido = dados.itemPedidoTemp?.quantidadeComprada;
    const resultado = { ...dados.produto, quantidadeComprada, noPedido };
    if (negociacao.item.recusa) {
      return { ...daEmpresa, resultado: { ...resultado, motivoErro: negociacao.item.recusa.texto } };
    }
    // The seller has told his client the price that the list shows, or that the line had.
    const { promocaoId, promocaoCmvId } = dados.itemPedidoTemp ?? {};
    const tinhaPromocao = dados.ofertada ?? (promocaoId || promocaoCmvId);
    if (tinhaPromocao && !negociacao.promocoes.length && !negociacao.guardada) {
      return { ...daEmpresa, negociacao, resultado: { ...resultado, motivoErro: MotivoErro.SEM_PROMOCAO } };
    }
    const aceito = emPacotes ? MotivoErro.EMBALAGEM : MotivoErro.APROVADO;
    return {
      ...daEmpresa,
      negociacao,
      resultado: { ...resultado, motivoErro: corta ? MotivoErro.QUANTIDADE : aceito },
    };
  }

  doKit(
    { quantidade, digitado, precoDoKit, descontoDoKit }: ItemDoKit,
    lidos: DadosDaNegociacao,
    { kitId, empresaId, verbaDosOutros }: LinhaDoKit,
  ): Negociacao | undefined {
    const tabelasPreco = lidos.tabelasPreco.filter((tabela) => tabela.empresaId === empresaId);
    const doPedido = { ...lidos, tabelasPreco };
    const salva = lidos.itemPedidoTemp;
    const linha = this.passos.linhaInicial(doPedido);
    if (!linha) return undefined;
    const itemPedidoTemp = salva ?? {
      ...linhaVazia(VENDAS_MANTIDAS.item_pedido_temp),
      kitId,
      empresaId,
      promocaoId: kitId,
      tabelaPrecoId: linha.tabelaPrecoId,
      valor: precoDoKit || linha.precoBase,
      descontoPermitido: descontoDoKit ?? this.passos.regras.tetoDoDesconto(linha, quantidade) ?? 0,
    };
    const inicio = this.passos.comoFoiSalva({ ...doPedido, itemPedidoTemp }, linha);
    // The price table of its line is gone.
    if (!inicio) return undefined;
    const verbaDisponivel = inicio.contexto.verbaDisponivel + Math.min(verbaDosOutros, 0);
    const comoVem = salva ? inicio.item.digitados : [{ campo: 'descontoInserido', valor: descontoDoKit ?? 0 } as const];
    const digitados = digitado
      ? ([
          { campo: 'descontoInserido', valor: digitado.descontoInserido },
          { campo: 'precoVenda', valor: digitado.precoVenda },
        ] as const)
      : comoVem;
    const contexto = { ...inicio.contexto, verbaDisponivel };
    return this.passos.recalcula({ ...inicio, contexto }, { quantidadeInserida: quantidade, digitados });
  }

  /** Another company of the order doesn't run the listed promotion. */
  private comoListada(semPromocao: Negociacao): Negociacao {
    const { dados, linha } = semPromocao;
    if (dados.ofertada?.empresaId !== linha.empresaId) return semPromocao;
    const listada = this.passos.comoListada(semPromocao);
    return listada.item.recusa ? semPromocao : listada;
  }

  /** Under the promotion that gives the lowest price, of those that allow the item. */
  private comMenorPreco(semPromocao: Negociacao, promocoes: readonly PromocaoOferecida[]): Negociacao {
    const comPromocao = promocoes.map((promocao) => this.passos.escolhePromocao(semPromocao, promocao.tipo, promocao));
    const [menor] = [semPromocao, ...comPromocao]
      .filter(({ item }) => !item.recusa)
      .sort((a, b) => (a.item.precoVenda ?? 0) - (b.item.precoVenda ?? 0));
    return menor ?? semPromocao;
  }
}

/** All that the quantity is enough for, each as it is offered. */
function promocoesPelaQuantidade(semPromocao: Negociacao): PromocaoOferecida[] {
  return agrupaPor(promocoesDaLinha(semPromocao), chaveDaPromocao).flatMap((formas) => {
    const promocao = formaDaOferta(formas);
    const [primeira] = quantidadesDosPassos(promocao?.faixas ?? []);
    return promocao && (semPromocao.item.quantidadeInserida ?? 0) >= primeira ? promocao : [];
  });
}
