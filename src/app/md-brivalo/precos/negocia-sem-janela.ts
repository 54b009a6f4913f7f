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
import { encarece } from '../regras/promocao';
import type { DadosDaNegociacao, PrecoOferecido } from './dados-da-negociacao';
import type { ProdutoEmNegociacao, PromocaoOferecida } from './dados-da-negociacao';
import { chaveDaPromocao } from './le-promocoes';
import { formaDaOferta, impedeAOferta, type Negociacao } from './passos-da-negociacao';
import { PassosDaNegociacao, promocoesDaLinha } from './passos-da-negociacao';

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

/** As much of an item as was asked for at a price, and what the stock covers of that. */
interface ItemAVenda {
  emPacotes: boolean;
  inteira: Negociacao;
  cortada: Negociacao;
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

  /** Under the promotion that the item was listed with, while it makes it no dearer than the order sells it without. */
  negocia(item: ItemEscolhido, dados: DadosDaNegociacao | undefined): ItemResolvido {
    const semOferta = this.semOferta(item, dados && { ...dados, ofertada: undefined });
    if (!dados?.ofertada) return semOferta;
    const { resultado } = semOferta;
    const promocaoDaLista = impedeAOferta(dados) ? semOferta.negociacao?.promocaoDaLista : dados.ofertada.promocaoId;
    const negociacao = semOferta.negociacao && { ...semOferta.negociacao, promocaoDaLista };
    const naOferta = this.naOferta(item, dados);
    const aMais = (naOferta?.resultado.quantidadeComprada ?? 0) - (resultado.quantidadeComprada ?? 0);
    const encareceu = naOferta && negociacao && encarece(naOferta.negociacao.item, negociacao.item);
    if (naOferta && (!negociacao || aMais > 0 || (aMais === 0 && !encareceu))) return naOferta;
    // The seller has told his client the price that the list shows.
    if (!negociacao || negociacao.promocoes.length || negociacao.guardada) return semOferta;
    if (!encareceu) return { negociacao, resultado: { ...resultado, motivoErro: MotivoErro.SEM_PROMOCAO } };
    const aprovado = resultado.motivoErro === MotivoErro.APROVADO;
    return { negociacao, resultado: aprovado ? { ...resultado, motivoErro: MotivoErro.POR_MENOS } : resultado };
  }

  /** Undefined: the order can't have it in the listed promotion, or not in this quantity. */
  private naOferta(item: ItemEscolhido, dados: DadosDaNegociacao): Required<ItemResolvido> | undefined {
    const linha = this.passos.linhaInicial(dados);
    const aVenda = linha && this.aVenda(item, dados, linha);
    if (!aVenda || (aVenda.cortada.item.quantidadeInserida ?? 0) < (dados.ofertada?.quantidade ?? 1)) return undefined;
    const negociacao = this.passos.naPromocaoListada(aVenda.cortada);
    return negociacao && !negociacao.item.recusa
      ? { negociacao, resultado: this.resultado(aVenda, negociacao) }
      : undefined;
  }

  /** What the first company of the order cannot deliver whole goes to the next one that can. */
  private semOferta(item: ItemEscolhido, dados: DadosDaNegociacao | undefined): ItemResolvido {
    const linha = dados && this.passos.linhaInicial(dados);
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

  private naEmpresa(item: ItemEscolhido, dados: DadosDaNegociacao, linha: PrecoOferecido): ItemDaEmpresa {
    const aVenda = this.aVenda(item, dados, linha);
    const { inteira, cortada } = aVenda;
    const negociacao = item.menorPreco ? this.comMenorPreco(cortada, promocoesPelaQuantidade(cortada)) : cortada;
    return {
      inteiro: (inteira.item.quantidadeInserida ?? 0) <= this.passos.estoqueLivre(inteira),
      precoSemPromocao: inteira.item.precoVenda,
      resultado: this.resultado(aVenda, negociacao),
      negociacao: negociacao.item.recusa ? undefined : negociacao,
    };
  }

  private aVenda({ quantidade }: ItemEscolhido, dados: DadosDaNegociacao, linha: PrecoOferecido): ItemAVenda {
    const emPacotes = usaEmbalagem(dados.produto, this.flags.validaEmbalagemPorGrupoProduto);
    const pedida = emPacotes ? emEmbalagens(quantidade, dados.produto.embalagemCompra) : quantidade;
    const inteira = this.passos.digita(this.passos.comeca(dados, linha), 'quantidadeInserida', pedida);
    return { emPacotes, inteira, cortada: this.passos.cortaAoEstoque(inteira) };
  }

  private resultado(
    { emPacotes, inteira, cortada }: ItemAVenda,
    { dados, item, promocoes, guardada }: Negociacao,
  ): ResultadoDaInsercao {
    const { quantidadeComprada: noPedido, promocaoId, promocaoCmvId } = dados.itemPedidoTemp ?? {};
    const resultado = { ...dados.produto, quantidadeComprada: cortada.item.quantidadeInserida ?? 0, noPedido };
    if (item.recusa) return { ...resultado, motivoErro: item.recusa.texto };
    // The seller has told his client the price that the line had.
    const perdeu = (promocaoId || promocaoCmvId) && !promocoes.length && !guardada;
    if (perdeu) return { ...resultado, motivoErro: MotivoErro.SEM_PROMOCAO };
    const aceito = emPacotes ? MotivoErro.EMBALAGEM : MotivoErro.APROVADO;
    return { ...resultado, motivoErro: cortada === inteira ? aceito : MotivoErro.QUANTIDADE };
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
