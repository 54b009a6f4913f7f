import { computed, Directive, inject, input, linkedSignal, resource, signal, untracked } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { html } from '../../../public/lib/zumel/html';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { conta } from '../../../public/util/conta';
import type { TipoDePromocao } from '../../contrato/integracao';
import { caixasASugerir, emEmbalagens, usaEmbalagem } from '../../regras/embalagem';
import { contaInsercoes, explicaMotivo, MotivoErro } from '../../regras/insercao';
import { divide, type Numero } from '../../regras/numero';
import { precoComDesconto } from '../../regras/preco-com-desconto';
import { ProdutoRepository } from '../../repositories/produto.repository';
import type { Destino, LinhaDoDestino } from '../../repositories/linhas-do-destino';
import type { ConteudoDaJanela } from './conteudo-da-janela';
import type { DadosDaNegociacao, PrecoOferecido } from '../../precos/dados-da-negociacao';
import type { ProdutoEmNegociacao, PromocaoOferecida } from '../../precos/dados-da-negociacao';
import type { InsercaoDeItens } from '../../precos/insercao-de-itens';
import type { ResultadoDaInsercao } from '../../precos/negocia-sem-janela';
import type { CampoDigitado, Negociacao } from '../../precos/passos-da-negociacao';

const PRECO = ['precoVenda', 'descontoInserido', 'descontoVerbaInserido'] as const;

/** Where an item went: into the order, or into a basket beside it. */
export type Desfecho = 'pedido' | 'cesta';

/** The negotiation window of every ERP. Closes without an answer when nothing came of it. */
@Directive()
export abstract class NegociacaoBase {
  readonly janela = inject<Janela<Desfecho>>(Janela);
  private readonly produtos = inject(ProdutoRepository);
  protected readonly messageService = inject(MessageService);
  protected readonly flags = inject(ValidaFlagsUtil);

  abstract readonly conteudo: ConteudoDaJanela;
  /** Holds the rules that the window works by. */
  readonly insercao = input.required<InsercaoDeItens>();
  readonly passos = computed(() => this.insercao().passos);
  readonly regras = computed(() => this.passos().regras);
  /** What the ERP does differently. */
  readonly v = computed(() => this.regras().integracao);
  /** Missing only when several products are inserted together. */
  readonly produtoListagem = input<ProdutoEmNegociacao>();
  readonly destino = input<Destino>('venda');
  /** One quantity for all of `multiProdutos`. */
  readonly validaMultiItensDetalhes = input(false);
  readonly multiProdutos = input<readonly ProdutoEmNegociacao[]>([]);
  readonly telaBonificacao = input(false);
  /** The quantity that the window starts with, chosen in the regulator stock. */
  readonly qutEstoqueRegulador = input(0);

  /** Another one takes its place when the seller finds it in the regulator stock. */
  readonly produto = linkedSignal(() => this.produtoListagem());
  /** To begin with. */
  private readonly quantidade = linkedSignal<Numero>(() => this.qutEstoqueRegulador() || null);
  readonly carga = resource({
    params: () => this.produto(),
    loader: ({ params }) => this.insercao().le(params, this.destino(), true),
  });
  readonly dados = computed(() => (this.carga.hasValue() ? this.carga.value() : undefined));
  /** Undefined while the rows are read and while no price is chosen: nothing of a former product can show. */
  readonly negociacao = linkedSignal<Negociacao | undefined>(() => {
    const dados = this.dados();
    return dados && untracked(() => this.abre(dados));
  });
  /** What the seller has left for another price or promotion, the last first. Back there, he finds it as it was. */
  private readonly deixadas = linkedSignal<DadosDaNegociacao | undefined, readonly Negociacao[]>({
    source: this.dados,
    computation: () => [],
  });
  /** Why the product is exchanged. */
  readonly codigoMotivoTroca = linkedSignal(() => {
    const salva: LinhaDoDestino | null | undefined = this.dados()?.itemPedidoTemp;
    return salva?.codigoMotivoTroca ?? '';
  });
  readonly podeNegociar = computed(() => {
    const negociacao = this.negociacao();
    return negociacao !== undefined && this.regras().podeNegociar(negociacao);
  });

  private digitacao?: { campo: CampoDigitado; antes: Negociacao; depois: Negociacao };
  /** The question is asked once for a product. */
  private caixaFechadaSugerida = false;

  /** Whether discount and price are locked. */
  readonly travado = computed(() => this.touchSalvarItemPedidoTemp.ocupado() || !this.podeNegociar());
  readonly semDescontos = computed(() => {
    const negociacao = this.negociacao();
    return negociacao && this.regras().semDescontos(negociacao);
  });
  readonly descontoTravado = computed(() => this.travado() || !!this.semDescontos());

  protected abre(dados: DadosDaNegociacao): Negociacao | undefined {
    return this.passos().abre(dados, this.quantidade());
  }

  // Typing

  /** The keys of a field all count from where it began, to which it returns when it is left empty. */
  touchDigitar(campo: CampoDigitado, valor: number | null): void {
    const atual = this.negociacao();
    if (!atual) return;
    const { digitacao } = this;
    const antes = digitacao?.campo === campo && digitacao.depois === atual ? digitacao.antes : atual;
    const depois = this.passos().digita(antes, campo, valor);
    this.digitacao = { campo, antes, depois };
    this.negociacao.set(depois);
  }

  /** A percentage off the factory price sets the sale price. */
  touchDigitarDescontoFabrica(desconto: number | null): void {
    const valorFabrica = this.negociacao()?.linha.valorFabrica;
    this.touchDigitar('precoVenda', precoComDesconto(valorFabrica, desconto, this.flags.casasDecimais));
  }

  touchDeixar(campo: CampoDigitado, digitou: boolean): void {
    const { digitacao } = this;
    this.digitacao = undefined;
    if (digitou || digitacao?.campo !== campo || digitacao.depois !== this.negociacao()) return;
    this.negociacao.set(digitacao.antes);
  }

  // Choosing

  /** The chosen price table, and those to choose from instead. */
  readonly tabelaEscolhida = computed(() => {
    const atual = this.negociacao();
    if (!atual) return undefined;
    const { dados, linha, item } = atual;
    return comPrecoDoItem(linha, this.passos().comeca(dados, linha, item.quantidadeInserida));
  });
  readonly tabelasPreco = computed(() =>
    (this.dados()?.tabelasPreco ?? []).map((tabela) => comPrecoDoItem(tabela, this.naTabela(tabela))),
  );

  touchSelecionadaTabelaPreco(escolhida: PrecoOferecido): void {
    const nela = this.naTabela(escolhida);
    if (nela) this.negociacao.set(nela);
  }

  /** As the seller has left the item there, else as it begins. */
  private naTabela(escolhida: PrecoOferecido): Negociacao | undefined {
    const [antes] = this.deixadas();
    if (!antes) return undefined;
    const { dados, item } = antes;
    const chave = ({ tabelaPrecoId, empresaId, atacadoVarejo }: PrecoOferecido) =>
      [tabelaPrecoId, empresaId, ...(this.v().atacadoSeparado ? [atacadoVarejo] : [])].join();
    const linha = dados.tabelasPreco.filter((oferecida) => chave(oferecida) === chave(escolhida)).at(-1);
    if (!linha) return undefined;
    const deixada = this.deixadas().find((outra) => outra.dados === dados && outra.linha === linha);
    const { quantidadeInserida = null } = item;
    return deixada
      ? this.passos().digita(deixada, 'quantidadeInserida', quantidadeInserida)
      : this.passos().comeca(dados, linha, quantidadeInserida);
  }

  touchMundandoTabelaPreco(): void {
    const atual = this.negociacao();
    if (atual) this.deixa(atual);
    this.negociacao.set(undefined);
  }

  touchPromocao(tipo: TipoDePromocao, promocao: PromocaoOferecida | undefined): void {
    const atual = this.negociacao();
    if (!atual) return;
    this.deixa(atual);
    const nova = this.passos().escolhePromocao(atual, tipo, promocao);
    const deixada = this.deixadas().find((outra) => mesmaEscolha(outra, nova));
    const { quantidadeInserida = null } = atual.item;
    const escolhida = deixada && { ...deixada, pelaLista: undefined, promocaoDaLista: undefined };
    this.negociacao.set(escolhida ? this.passos().digita(escolhida, 'quantidadeInserida', quantidadeInserida) : nova);
  }

  private deixa(negociacao: Negociacao): void {
    this.deixadas.update((antes) => [negociacao, ...antes.filter((outra) => !mesmaEscolha(outra, negociacao))]);
  }

  /** What the seller picked in the regulator stock is negotiated from the start. */
  trocaProduto(produto: ProdutoEmNegociacao, quantidade: Numero): void {
    this.quantidade.set(quantidade || 1);
    this.produto.set(produto);
    this.caixaFechadaSugerida = false;
  }

  // Saving

  readonly touchSalvarItemPedidoTemp = toque('inserir o item no pedido!', async () => {
    const produto = this.produto();
    if (!produto || !(await this.validarInsercao())) return;
    const antes = this.negociacao()?.item;
    if (!(await this.sugerirCaixaFechada())) return;
    await this.verificaSeUsaEmbalagem();
    const mudouQuantidade = this.negociacao()?.item.quantidadeInserida !== antes?.quantidadeInserida;
    if (mudouQuantidade && !(await this.validarInsercao())) return;
    const negociacao = this.negociacao();
    // A price that the seller has not seen yet waits for his next tap.
    if (!negociacao || PRECO.some((campo) => negociacao.item[campo] !== antes?.[campo])) return;
    const insercao = this.insercao();
    const codigoMotivoTroca = this.codigoMotivoTroca();
    const comuns = codigoMotivoTroca ? { codigoMotivoTroca } : {};
    await insercao.insere(negociacao, { ...comuns, ...this.colunasDaJanela() });
    await this.janela.fecha('pedido');
    await insercao.atualizaPedido();
  });

  readonly resultados = signal<readonly ResultadoDaInsercao[]>([]);
  readonly insercoes = computed(() => contaInsercoes(this.resultados().map(({ motivoErro }) => motivoErro)));

  readonly touchInserirVarios = toque('inserir os itens no pedido!', (quantidade: number) => {
    this.resultados.set([]);
    const itens = this.multiProdutos().map((produto) => ({ produto, quantidade }));
    return this.insercao().inserirItens(itens, this.destino(), (resultado) => {
      this.resultados.update((resultados) => [...resultados, resultado]);
      return true;
    });
  });

  async touchShowMotivoErro(resultado: ResultadoDaInsercao): Promise<void> {
    const texto = explicaMotivo(resultado);
    if (texto) await this.messageService.alertaComOk('atencao', texto);
  }

  /** From the other prices to the item as it was. */
  async touchVoltarModal(): Promise<void> {
    const [antes] = this.deixadas();
    if (antes && !this.negociacao()) this.negociacao.set(antes);
    else await this.janela.fecha();
  }

  /** What the window of one ERP asks besides, as the line stores it. */
  protected colunasDaJanela(): LinhaDoDestino {
    return {};
  }

  /** On the figures of the screen, with the product read once more. */
  protected async validarInsercao(): Promise<boolean> {
    const { id } = this.produto() ?? {};
    const produtoExiste = id !== undefined && (await this.produtos.findOne(id)) !== undefined;
    this.muda((negociacao) => {
      const contexto = { ...negociacao.contexto, produtoExiste };
      return this.passos().recalcula({ ...negociacao, contexto });
    });
    const semMotivo = this.destino() === 'troca' && !this.codigoMotivoTroca() && 'Escolha o motivo da troca!';
    const recusa = this.negociacao()?.item.recusa?.texto ?? semMotivo;
    if (recusa) await this.messageService.alertaComOk('atencao', recusa);
    return this.negociacao() !== undefined && !recusa;
  }

  /** False: the seller has closed the question without an answer, so that nothing is saved. */
  private async sugerirCaixaFechada(): Promise<boolean> {
    const negociacao = this.negociacao();
    if (!negociacao || this.caixaFechadaSugerida) return true;
    const { item, dados } = negociacao;
    const { quantidadeCaixa } = dados.produto;
    const caixas = caixasASugerir(item.quantidadeInserida, quantidadeCaixa, this.flags.percentualSugestaoCaixaFechada);
    if (!caixas) return true;
    const texto = html`Deseja completar <b>${conta(caixas, 'caixa fechada', 'caixas fechadas')}</b>, com
      <b>${conta(quantidadeCaixa * caixas, 'unidade', 'unidades')}</b>?`;
    const botoes = ['Não', { text: 'Sim', cssClass: 'okButton' }];
    const { botao } = await this.messageService.pergunta({ imagem: 'atencao', texto, botoes });
    this.caixaFechadaSugerida = botao !== '';
    if (botao === 'Sim') this.touchDigitar('quantidadeInserida', quantidadeCaixa * caixas);
    return this.caixaFechadaSugerida;
  }

  /** Some groups of products are sold only in whole packages. */
  private async verificaSeUsaEmbalagem(): Promise<void> {
    const negociacao = this.negociacao();
    if (!negociacao) return;
    const { produto } = negociacao.dados;
    const pedida = negociacao.item.quantidadeInserida;
    if (!usaEmbalagem(produto, this.flags.validaEmbalagemPorGrupoProduto)) return;
    const quantidadeComprada = emEmbalagens(pedida, produto.embalagemCompra);
    if (quantidadeComprada === pedida) return;
    this.touchDigitar('quantidadeInserida', quantidadeComprada);
    await this.touchShowMotivoErro({ ...produto, quantidadeComprada, motivoErro: MotivoErro.EMBALAGEM });
  }

  protected muda(passo: (negociacao: Negociacao) => Negociacao): void {
    this.negociacao.update((negociacao) => negociacao && passo(negociacao));
  }
}

/** A price table with what the item costs there. */
function comPrecoDoItem(linha: PrecoOferecido, negociacao: Negociacao | undefined): PrecoOferecido {
  if (!negociacao) return linha;
  const { item } = negociacao;
  const precoLiquido = item.precoVenda ?? 0;
  return {
    ...linha,
    precoLiquido,
    // Some lists leave it out.
    stUnitario: linha.stUnitario && item.stUnitario,
    valorRepasse: (linha.valorRepasse ?? 0) * divide(precoLiquido, linha.precoLiquido),
    percentualDesconto: (item.descontoInserido ?? 0) + (item.descontoVerbaInserido ?? 0),
    percentualDesconto1: 0,
    descontoAvista: undefined,
    descontoVerbaDisplay: undefined,
  };
}

/** Of two promotions the one chosen last decides. */
function mesmaEscolha(uma: Negociacao, outra: Negociacao): boolean {
  return (
    uma.dados === outra.dados &&
    uma.linha === outra.linha &&
    uma.promocoes.length === outra.promocoes.length &&
    uma.promocoes.every((promocao, i) => promocao === outra.promocoes[i])
  );
}
