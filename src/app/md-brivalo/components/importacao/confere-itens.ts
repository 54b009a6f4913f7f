import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { soma } from '../../../public/util/soma';
import type { PedidoTempModel } from '../../model/pedido.model';
import type { ProdutoListagemDto } from '../../model/produto-listagem.dto';
import { InsercaoDaConta } from '../../precos/insercao-da-conta';
import type { PrecoDaQuantidade } from '../../precos/ofertas-do-pedido';
import { ProdutoRepository } from '../../repositories/produto.repository';
import { limitaAoEstoque } from '../../regras/estoque';
import { unidadesDaLinha } from '../../regras/unidades';
import { PedidoUtil } from '../../util/pedido.util';
import { PrecosDaLista } from '../../precos/precos-da-lista';
import { Catalogo, emFatias, type ProdutoDoCatalogo } from './catalogo';
import { codigoArredondado } from './coluna';
import type { LinhaDeBusca } from './le-folha';

/** A row of the imported list and the product that it names. */
export interface EntradaImportada {
  /** Those rows of the list: several may ask for the same product. */
  linhas: readonly LinhaDeBusca[];
  search: string;
  /** What each row adds, where there are several. */
  parcelas: string;
  /** As the order counts, which may be in boxes. */
  quantidade: number;
  /** Units that the customer wants. */
  quantidadeSolicitada: number;
  /** What he wrote, where the seller has to see whether it comes to this quantity. */
  quantidadeEscrita?: string;
  /** The list writes the product's name in a way of its own, so that the seller has to see whether it is this one. */
  nomeDuvidoso?: boolean;
  /** The list says how many of others, not of this one. */
  semQuantidade?: boolean;
  /** Whoever asks for it does so twice: more of it, or by mistake. */
  repetido?: boolean;
  /** What the order can take; 0 for no limit. */
  quantidadeMinima: number;
  quantidadeMaxima: number;
  /** Units that the price is for in each of the quantity. */
  porCaixa: number;
  produtoId: number;
  item: ProdutoDoCatalogo & Partial<ProdutoListagemDto>;
  /** Where the quantity makes it another one. */
  precoDaQuantidade?: PrecoDaQuantidade;
  /** Why the order cannot take the product; empty when it can. */
  motivo: string;
  /** Goes in under the promotion that makes it cheapest. */
  menorPreco?: boolean;
}

export interface LinhaNaoEncontrada {
  linhas: readonly LinhaDeBusca[];
  nome: string;
  quantidadeSolicitada: number;
  quantidadeEscrita?: string;
  motivo: string;
}

export interface ListasConferidas {
  disponiveis: EntradaImportada[];
  indisponiveis: EntradaImportada[];
  naoEncontrados: LinhaNaoEncontrada[];
}

/** Looks up the products that a list asks for, and whether the open order can take them. */
@Service()
export class ConfereItens {
  private readonly produtoRepository = inject(ProdutoRepository);
  private readonly precosDaLista = inject(PrecosDaLista);
  private readonly insercaoDaConta = inject(InsercaoDaConta);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);

  async carregaCatalogo(): Promise<Catalogo> {
    return Catalogo.de(await this.produtoRepository.findCatalogo());
  }

  /** `anda` gets the number of rows looked up so far. */
  async modeloEanQuantidade(
    linhas: readonly LinhaDeBusca[],
    catalogo: Catalogo,
    pedido: PedidoTempModel,
    anda?: (feitas: number) => void,
  ): Promise<ListasConferidas> {
    const duvidosas = new Set<LinhaDeBusca>();
    const procura = (linha: LinhaDeBusca) => {
      if (linha.produtoId !== undefined && catalogo.tem(linha.produtoId)) return [linha.produtoId];
      const ids = catalogo.procura(linha.search, linha.fabricante);
      const semErros = ids.length ? undefined : catalogo.semErros(linha.search);
      if (semErros === undefined) return ids;
      duvidosas.add(linha);
      return catalogo.procura(semErros, linha.fabricante);
    };
    const achados = await emFatias(linhas, procura, anda);
    const produtos = new Map<number, EntradaImportada>();
    for (const entrada of await this.entradas([...new Set(achados.flat())], catalogo, pedido)) {
      produtos.set(entrada.produtoId, entrada);
    }
    const pedidos = new Map<number, EntradaImportada>();
    const naoEncontrados: LinhaNaoEncontrada[] = [];
    for (const [i, linha] of linhas.entries()) {
      const iguais = achados[i].map((id) => produtos.get(id)!);
      // Of a product that the account keeps under several ids, the order takes the one that it can.
      const produto = iguais.find(({ motivo }) => !motivo) ?? iguais.at(0);
      if (!produto) {
        naoEncontrados.push(semProduto([linha], linha.nome || linha.search, motivoDe(linha.search, linha.nome)));
        continue;
      }
      // A product asked for twice goes in once, with both quantities.
      const antes = pedidos.get(produto.produtoId)?.linhas ?? [];
      pedidos.set(produto.produtoId, comLinhas(produto, [...antes, linha]));
    }
    // First those of which the seller has to see what was meant.
    const todas = (await this.comoEntram([...pedidos.values()], catalogo, pedido))
      .map((entrada) =>
        entrada.linhas.some((linha) => duvidosas.has(linha)) ? { ...entrada, nomeDuvidoso: true } : entrada,
      )
      .sort((a, b) => Number(aConferir(b)) - Number(aConferir(a)));
    return {
      disponiveis: todas.filter(({ motivo }) => !motivo),
      indisponiveis: todas.filter(({ motivo }) => motivo),
      naoEncontrados,
    };
  }

  /** From the company and at the price that their quantities bring. */
  async comoEntram(
    entradas: readonly EntradaImportada[],
    catalogo: Catalogo,
    pedido: PedidoTempModel,
  ): Promise<readonly EntradaImportada[]> {
    const deQuemTem = await this.deQuemTem(entradas, catalogo, pedido);
    const pedidas = deQuemTem
      .filter(({ motivo }) => !motivo)
      .map(({ produtoId, quantidade, item }) => ({ produtoId, quantidade, empresaId: item.empresaDoPreco ?? 0 }));
    const { ofertas } = await this.insercaoDaConta.insercao();
    const precos = await ofertas.pelaQuantidade(pedidas);
    return deQuemTem.map((entrada) => ({ ...entrada, precoDaQuantidade: precos.get(entrada.produtoId) }));
  }

  /**
   * What the first company of the order has not enough of comes whole from the next one that does, if any, at its price:
   * so it is inserted.
   */
  private async deQuemTem(
    entradas: readonly EntradaImportada[],
    catalogo: Catalogo,
    pedido: PedidoTempModel,
  ): Promise<readonly EntradaImportada[]> {
    const tem = ({ item, quantidade, porCaixa }: EntradaImportada) =>
      !limitaAoEstoque(item.empresaDoPreco ?? 0, this.validaFlagsUtil) || (item.estoque ?? 0) >= quantidade * porCaixa;
    const partes = this.pedidoUtil.pedidosTempMultiempresa();
    const deOutra = new Map<number, EntradaImportada>();
    for (const { empresaId } of partes.length > 1 ? partes : []) {
      const faltam = entradas.filter((entrada) => !entrada.motivo && !tem(entrada) && !deOutra.has(entrada.produtoId));
      if (!faltam.length) break;
      const ids = faltam.map(({ produtoId }) => produtoId);
      for (const [i, entrada] of (await this.entradas(ids, catalogo, pedido, empresaId)).entries()) {
        const pedida = comLinhas(entrada, faltam[i].linhas);
        if (!pedida.motivo && tem(pedida)) deOutra.set(pedida.produtoId, pedida);
      }
    }
    return entradas.map((entrada) => deOutra.get(entrada.produtoId) ?? entrada);
  }

  /** The products as the order sees them, or one of its companies, in the order of the ids. */
  async entradas(
    ids: readonly number[],
    catalogo: Catalogo,
    pedido: PedidoTempModel,
    parteDa?: number,
  ): Promise<EntradaImportada[]> {
    const precos = this.precosDaLista.quais(pedido, { parteDa });
    const empresasIds = parteDa ? String(parteDa) : this.pedidoUtil.empresasIds();
    const lidos = await this.produtoRepository.findByIdsNoPedido(ids, empresasIds, pedido, precos);
    const produtos = await this.precosDaLista.completa(lidos, pedido);
    const doPedido = new Map(produtos.map((produto) => [produto.id, produto]));
    return ids.map((id) => {
      const produto = doPedido.get(id);
      return {
        linhas: [],
        search: '',
        parcelas: '',
        quantidade: 1,
        quantidadeSolicitada: 1,
        quantidadeMinima: (this.validaFlagsUtil.usaFaixa && produto?.quantidade1) || 0,
        quantidadeMaxima: produto?.quantidadeMaxima ?? 0,
        porCaixa: unidadesDaLinha(
          { quantidadeComprada: 1, fatorConversao: produto?.fatorConversao ?? 1 },
          this.validaFlagsUtil,
        ),
        produtoId: id,
        item: produto ?? catalogo.produto(id),
        motivo: this.motivo(produto),
      };
    });
  }

  private motivo(produto: ProdutoListagemDto | undefined): string {
    if (!produto) return 'Fora da lista de produtos deste pedido';
    if (!produto.preco) return 'Sem preço na tabela deste pedido';
    const limitadas = this.pedidoUtil
      .pedidosTempMultiempresa()
      .every(({ empresaId }) => limitaAoEstoque(empresaId, this.validaFlagsUtil));
    return limitadas && (produto.estoque ?? 0) <= 0 ? 'Sem estoque' : '';
  }
}

export function aConferir({ quantidadeEscrita, nomeDuvidoso, semQuantidade, repetido }: EntradaImportada): boolean {
  return quantidadeEscrita !== undefined || nomeDuvidoso === true || semQuantidade === true || repetido === true;
}

/** The seller has said how many the row means. */
export function comUnidades(linha: LinhaDeBusca, quantidade: number): LinhaDeBusca {
  return { ...linha, quantidade, quantidadeEscrita: undefined, semQuantidade: undefined };
}

/**
 * Whether the list's numbers are the prices of its products, as far as the customer knows them: then its quantities stand
 * in another column.
 */
export function saoPrecos(entradas: readonly EntradaImportada[]): boolean {
  const iguais = entradas.filter(({ quantidadeSolicitada: numero, item: { preco } }) => {
    return preco && Math.abs(numero - preco) <= Math.max(1, preco * 0.15);
  });
  return entradas.length > 2 && iguais.length >= entradas.length * 0.7;
}

/** The product as these rows of the list ask for it. What the customer counts are units. */
export function comLinhas(entrada: EntradaImportada, linhas: readonly LinhaDeBusca[]): EntradaImportada {
  const unidades = soma(linhas, ({ quantidade }) => quantidade);
  const escrita = juntos(linhas.map(({ quantidadeEscrita }) => quantidadeEscrita));
  return {
    ...entrada,
    linhas,
    search: juntos([...new Set(linhas.map(({ search, nome }) => search || nome))]),
    parcelas: linhas.length > 1 ? `${linhas.map(({ quantidade }) => quantidade).join(' + ')} un.` : '',
    quantidade: Math.ceil(unidades / entrada.porCaixa),
    quantidadeSolicitada: unidades,
    quantidadeEscrita: escrita || (unidades % entrada.porCaixa ? `${unidades} un.` : undefined),
    semQuantidade: linhas.some(({ semQuantidade }) => semQuantidade === true),
    repetido: new Set(linhas.map(({ parte }) => parte)).size < linhas.length,
  };
}

export function semProduto(linhas: readonly LinhaDeBusca[], nome: string, motivo: string): LinhaNaoEncontrada {
  return {
    linhas,
    nome,
    quantidadeSolicitada: soma(linhas, ({ quantidade }) => quantidade),
    quantidadeEscrita: juntos(linhas.map(({ quantidadeEscrita }) => quantidadeEscrita)) || undefined,
    motivo,
  };
}

function juntos(textos: readonly (string | undefined)[]): string {
  return textos.filter(Boolean).join(' + ');
}

function motivoDe(search: string, nome = ''): string {
  if (codigoArredondado(search)) return 'Código arredondado pela planilha';
  return search && nome ? `Código ${search}` : '';
}
