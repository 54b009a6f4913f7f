import { computed, inject, signal } from '@angular/core';
import type { TextoHtml } from '../../../public/lib/zumel/html';
import { toque } from '../../../public/lib/zumel/toque';
import { emEmbalagens, usaEmbalagem } from '../../regras/embalagem';
import { contaInsercoes, MotivoErro } from '../../regras/insercao';
import { PedidoUtil } from '../../util/pedido.util';
import type { ProdutoEmNegociacao } from './dados-da-negociacao';
import { linhaDoPedido } from './linha-do-pedido';
import { PassosDaNegociacao, type Negociacao } from './passos-da-negociacao';

export interface ItemEscolhido {
  produto: ProdutoEmNegociacao;
  quantidade: number;
  /** Takes the promotion that gives the lowest price, if one does. */
  menorPreco?: boolean;
}

/** What became of one of several products. */
export interface ResultadoDaInsercao {
  id: number;
  nome: string;
  embalagemCompra?: number;
  quantidadeComprada?: number;
  motivoErro: string | TextoHtml;
}

/** Puts what was negotiated into the order. */
export abstract class InsercaoDeItens<T extends object = object> extends PassosDaNegociacao<T> {
  private readonly pedidoUtil = inject(PedidoUtil);

  readonly resultados = signal<readonly ResultadoDaInsercao[]>([]);
  readonly insercoes = computed(() => contaInsercoes(this.resultados().map(({ motivoErro }) => motivoErro)));

  /**
   * One after the other, since each changes what the order has left for the next. `continua` gets each result and ends
   * the insertion with false.
   */
  async inserirItens(
    itens: readonly ItemEscolhido[],
    paraBonificacao = false,
    continua: (resultado: ResultadoDaInsercao) => boolean = () => true,
  ): Promise<readonly ResultadoDaInsercao[]> {
    this.resultados.set([]);
    for (const item of itens) {
      const { produto } = item;
      const resultado = await this.insereSemPerguntas(item, paraBonificacao).catch((erro: Error) => {
        console.error(produto.nome, erro);
        return { ...produto, motivoErro: erro.message };
      });
      produto.motivoErro = resultado.motivoErro;
      this.resultados.update((resultados) => [...resultados, resultado]);
      if (!continua(resultado)) break;
    }
    await this.atualizaPedido();
    return this.resultados();
  }

  protected readonly atualizaPedido = toque('atualizar os totais do pedido!', () =>
    this.pedidoUtil.atualizarCabecalhoPedidoTemp(true),
  );

  protected async insere(produto: ProdutoEmNegociacao, negociacao: Negociacao): Promise<void> {
    const colunas = { ...linhaDoPedido(negociacao), ...this.colunasProprias(negociacao) };
    const { dados } = negociacao;
    const id = await this.gravarItem(colunas, dados);
    await this.antesDeFechar();
    produto.estaInseridoPedido = true;
    if (!dados.paraBonificacao) produto.itemPedidoTempId = id;
  }

  /** One of several products. */
  private async insereSemPerguntas(
    { produto, quantidade: pedida, menorPreco }: ItemEscolhido,
    paraBonificacao: boolean,
  ): Promise<ResultadoDaInsercao> {
    const dados = await this.carregarProduto(produto, paraBonificacao, false);
    const linha = dados && this.linhaInicial(dados);
    if (!linha) return { ...produto, motivoErro: MotivoErro.SEM_TABELA };
    const emPacotes = usaEmbalagem(dados.produto, this.flags.validaEmbalagemPorGrupoProduto);
    const cabe = (quantidade: number) =>
      emPacotes ? emEmbalagens(quantidade, dados.produto.embalagemCompra) : quantidade;
    const inicio = this.comeca(dados, linha);
    const { estoqueDisponivel = Infinity, quantidadeNasOutrasLinhas } = inicio.contexto;
    const livre = Math.floor(estoqueDisponivel - quantidadeNasOutrasLinhas);
    const quantidade = cabe(pedida);
    const corta = quantidade > livre && livre >= 1;
    const quantidadeComprada = corta ? cabe(livre) : quantidade;
    const semPromocao = this.digita(inicio, 'quantidadeInserida', quantidadeComprada);
    const negociacao = menorPreco ? this.comMenorPreco(semPromocao) : semPromocao;
    const resultado = { ...dados.produto, quantidadeComprada };
    if (negociacao.item.recusa) return { ...resultado, motivoErro: negociacao.item.recusa.texto };
    await this.insere(produto, negociacao);
    // The next item finds less budget.
    if (negociacao.item.verbaInserida) await this.atualizaPedido();
    if (corta) return { ...resultado, motivoErro: MotivoErro.QUANTIDADE };
    return { ...resultado, motivoErro: emPacotes ? MotivoErro.EMBALAGEM : MotivoErro.APROVADO };
  }

  /** Under the promotion that gives the lowest price, of those that allow the item. */
  private comMenorPreco(semPromocao: Negociacao): Negociacao {
    const comPromocao = semPromocao.dados.promocoes.map((promocao) =>
      this.escolhePromocao(semPromocao, promocao.tipo, promocao),
    );
    const [menor] = [semPromocao, ...comPromocao]
      .filter(({ item }) => !item.recusa)
      .sort((a, b) => (a.item.precoVenda ?? 0) - (b.item.precoVenda ?? 0));
    return menor ?? semPromocao;
  }
}
