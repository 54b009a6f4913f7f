import {
  computed,
  Directive,
  inject,
  input,
  linkedSignal,
  resource,
  type Signal,
  signal,
  type Type,
} from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { html, type TextoHtml } from '../../../../public/lib/zumel/html';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { agrupaPor } from '../../../../public/util/agrupa-por';
import { conta } from '../../../../public/util/conta';
import { contemTexto } from '../../../../public/util/contem-texto';
import { ultimoLido } from '../../../../public/util/ultimo-lido';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { CotacaoPopoverComponent } from '../../../components/cotacao-popover/cotacao-popover.component';
import { AbreNegociacao } from '../../../components/negociacao/abre-negociacao';
import type { ProdutoEmNegociacao } from '../../../precos/dados-da-negociacao';
import { MudancasDasLinhas } from '../../../precos/mudancas-das-linhas';
import { ImportaCotacao } from '../../../components/importacao/importa-cotacao';
import { paramIn } from '../../../../public/providers/banco/condicao';
import { linhasDoMesmoKit } from '../../../regras/kit';
import { metasPorFornecedor } from '../../../regras/metas';
import { recusaDaPromocaoFechada } from '../../../regras/promocao';
import { unidadesBonificadas } from '../../../regras/unidades';
import { FabricanteRepository } from '../../../repositories/fabricante.repository';
import { LinhasDoDestino, type Destino } from '../../../repositories/linhas-do-destino';
import type { ItemDaLista } from '../../../repositories/repositorio-itens';
import { KitKaldorUtil } from '../../../util/kit-kaldor.util';
import { ProdutoPage } from '../../produto/produto.page';
import { AbaDoPedido } from './aba-do-pedido';
import { ConfereOferta } from './confere-oferta';
import { CestaOl } from './itens-cesta';
import { AtualizaEstoque } from './itens-estoque';

/** What the tab can show: the order's lines, those of a sub-order, the basket, or what the ERP adds. */
export type Segmento = Destino | 'cestaOl' | 'proprio';

/** What an ERP shows beside the lines. The component finds the tab with `inject(ItensPedidoBase)`. */
export interface SegmentoProprio {
  nome: string;
  componente: Type<unknown>;
}

/** What their budget gives with the lines goes with them. */
function comOBonus(unidades: number): TextoHtml | '' {
  return unidades ? html`<br /><br />O bônus de <b>${unidades}</b> un. sai junto.` : '';
}

/** The lines of an order. The list follows what `PedidoUtil` holds. */
@Directive()
export abstract class ItensPedidoBase extends AbaDoPedido implements ViewWillEnter {
  private readonly janelaService = inject(JanelaService);
  private readonly abreNegociacao = inject(AbreNegociacao);
  private readonly atualizaEstoque = inject(AtualizaEstoque);
  private readonly confereOferta = inject(ConfereOferta);
  protected readonly flags = inject(ValidaFlagsUtil);
  private readonly importaCotacao = inject(ImportaCotacao);
  private readonly linhasDoDestino = inject(LinhasDoDestino);
  private readonly mudancasDasLinhas = inject(MudancasDasLinhas);
  private readonly kitKaldorUtil = inject(KitKaldorUtil);
  private readonly fabricanteRepository = inject(FabricanteRepository);

  readonly podeAtualizarEstoque: boolean = true;
  /** Buttons that the ERP adds to the bar. They find this tab with `inject(ItensPedidoBase)`. */
  readonly ferramentas: readonly Type<unknown>[] = [];
  readonly segmentoProprio: SegmentoProprio | undefined = undefined;
  /** From the address, as far as it names one. */
  readonly segmento = input<Segmento>();
  readonly segmentValue = linkedSignal<Segmento | undefined, Segmento>({
    source: this.segmento,
    computation: (doEndereco, antes) => doEndereco ?? antes?.value ?? 'venda',
  });
  readonly segmentos = computed((): readonly Segmento[] => {
    const { utilizaRegraSuperOferta, usaRotinaPedidosClienteEntrega: comEntrega, usaOl } = this.flags;
    const tem = { superOferta: utilizaRegraSuperOferta, troca: comEntrega, bonificacao: comEntrega };
    const subpedidos = this.v.segmentos.filter((destino) => tem[destino]);
    return [
      'venda',
      ...subpedidos,
      ...(usaOl ? ['cestaOl' as const] : []),
      ...(this.segmentoProprio ? ['proprio' as const] : []),
    ];
  });
  /** Whose lines the list shows, and where a product that is added goes. */
  readonly destino = computed(() => {
    const segmento = this.segmentValue();
    return segmento === 'cestaOl' || segmento === 'proprio' ? 'venda' : segmento;
  });
  readonly cesta = new CestaOl(this.pedidoTemp);
  readonly textoPesquisa = signal('');
  readonly itens = computed(() => this.pedidoUtil.linhas[this.destino()]());
  private readonly nomesDosKits = ultimoLido(
    resource({
      params: () => this.itens(),
      loader: ({ params: itens }) => this.kitKaldorUtil.nomesDosKits(itens),
    }),
  );
  readonly produtosInseridos = computed(() => {
    const itens = this.itens().map((item) => ({ ...item, marcas: this.marcasDaLinha(item) }));
    return itens.filter(({ nome, codigoBarra, principioAtivo, nomeFabricante, id, marcas }) =>
      contemTexto(this.textoPesquisa(), nome, codigoBarra, principioAtivo, nomeFabricante, id, ...marcas),
    );
  });
  /** In the order of selecting. Lines that are gone leave it. */
  readonly listForDelete = linkedSignal<readonly ItemDaLista[], readonly ItemDaLista[]>({
    source: this.itens,
    computation: (itens, antes) =>
      (antes?.value ?? []).flatMap(({ itemPedidoTempId }) => {
        return itens.find((item) => item.itemPedidoTempId === itemPedidoTempId) ?? [];
      }),
  });

  /** Percent, by line: how far the discount may go, where the ERP shows it. */
  readonly descontosMaximos: Signal<ReadonlyMap<number, number>> = signal(new Map());
  private readonly mudancas = resource({
    params: () => {
      const pedido = this.pedidoTemp();
      return pedido?.id && !this.enviado() ? { pedido, itens: this.itens(), destino: this.destino() } : undefined;
    },
    loader: async ({ params: { pedido, itens, destino } }) => {
      return { destino, porLinha: await this.mudancasDasLinhas.le(pedido, itens, destino) };
    },
  });
  private readonly ultimasMudancas = ultimoLido(this.mudancas);
  /** By line: what is no longer as it was when the seller made it. */
  readonly avisos = computed((): ReadonlyMap<number, string> => {
    const lidas = this.ultimasMudancas();
    return lidas?.destino === this.destino() ? lidas.porLinha : new Map();
  });

  /** Why the order takes no further products. */
  readonly fechado = computed(() => recusaDaPromocaoFechada(this.pedidoTemp(), this.v));

  readonly resumo = this.detalhesPedido.resumo;

  /** Products that the account wants sold of some suppliers. */
  readonly metas = resource({
    params: () => metasPorFornecedor(this.flags.metaPorQutFornecedor, this.pedidoTemp()?.empresaId ?? 0),
    loader: async ({ params: metas }) => {
      const ids = metas.map(({ fabricanteId }) => fabricanteId);
      const fabricantes = ids.length ? await this.fabricanteRepository.findAllBy({ id: paramIn(ids) }) : [];
      return metas.flatMap((meta) => {
        const fabricante = fabricantes.find(({ id }) => id === meta.fabricanteId);
        return fabricante ? { ...meta, nome: fabricante.nome } : [];
      });
    },
  });

  ionViewWillEnter(): Promise<void> {
    return this.carregaListas();
  }

  readonly touchImportarCotacao = toque('importar a cotação!', () => this.importarCotacao());

  protected async importarCotacao(): Promise<void> {
    if (await this.importaCotacao.importa()) await this.atualizaPedido();
  }

  /** Whether the segment takes products now. */
  readonly recebeProdutos = computed(() =>
    this.segmentValue() === 'cestaOl' ? this.cesta.recebeProdutos() : !this.enviado(),
  );

  readonly touchAbrirListaDeProdutos = toque('abrir os produtos!', () => this.abrirListaDeProdutos());

  protected async abrirListaDeProdutos(): Promise<void> {
    if (!this.recebeProdutos() && !(await this.podeAlterar())) return;
    await this.janelaService.abreJanela(ProdutoPage, {
      pedidoTemp: this.pedidoTemp(),
      itensPedidoTemp: [...this.itens(), ...this.cesta.produtosOlInseridosPedido()],
      exibePrecoListaProduto: this.flags.exibePrecoListaProduto,
      exibeListaMultiItensPedido: true,
      destino: this.destino(),
      cesta: this.segmentValue() === 'cestaOl' ? this.cesta : undefined,
    });
    // Whatever went in from there has brought the order in line.
    await this.carregaListas();
  }

  /** After whatever may have changed lines. */
  async atualizaPedido(): Promise<void> {
    await this.pedidoUtil.atualizarCabecalhoPedidoTemp();
    await this.carregaListas();
  }

  /** Those that do not follow the lines by themselves. Other tabs change the order too. */
  private async carregaListas(): Promise<void> {
    // It may have become a quotation while a window was open.
    if (!this.pedidoTemp()) return;
    if (this.resumo.agrupamento()) await this.resumo.lista.carrega();
    if (this.flags.usaOl) await this.cesta.carrega();
  }

  readonly touchAlterarProdutoSelecionado = toque('abrir o item!', (item: ProdutoEmNegociacao) =>
    this.alterarProduto(item),
  );

  protected async alterarProduto(item: ProdutoEmNegociacao): Promise<void> {
    if (!(await this.podeAlterar())) return;
    await this.abreNegociacao.abre({ produtoListagem: item, destino: this.destino() });
    // The window has brought the order in line.
    await this.carregaListas();
  }

  readonly touchDeletarProdutoSelecionado = toque('excluir o item!', (item: ItemDaLista) => this.deletarProduto(item));

  protected async deletarProduto(item: ItemDaLista): Promise<void> {
    if (await this.podeAlterar()) await this.perguntaEExclui([item]);
  }

  onPress(item: ItemDaLista): void {
    if (this.flags.naoUsaMultiplaSelecao) return;
    this.listForDelete.update((escolhidos) => {
      const outros = escolhidos.filter(({ itemPedidoTempId }) => itemPedidoTempId !== item.itemPedidoTempId);
      return outros.length < escolhidos.length ? outros : [...escolhidos, item];
    });
  }

  selecionado({ itemPedidoTempId }: ItemDaLista): boolean {
    return this.listForDelete().some((escolhido) => escolhido.itemPedidoTempId === itemPedidoTempId);
  }

  readonly touchDeleteListProducts = toque('excluir os itens!', () => this.deletarEscolhidos());

  protected async deletarEscolhidos(): Promise<void> {
    if (await this.podeAlterar()) await this.perguntaEExclui(this.listForDelete());
  }

  /**
   * What stands out about a line: another price table than that of its company's part, or than other lines of the super
   * offer have, and the kit that has brought it.
   */
  protected marcasDaLinha(item: ItemDaLista): readonly string[] {
    const destino = this.destino();
    const outras: readonly { tabelaPrecoId: number }[] =
      destino === 'venda'
        ? this.pedidoUtil.pedidosTempMultiempresa().filter(({ id }) => id === item.pedidoTempMultiempresaId)
        : destino === 'superOferta'
          ? this.itens()
          : [];
    const deOutraTabela = outras.some(({ tabelaPrecoId }) => tabelaPrecoId !== item.tabelaPrecoId);
    const kit = this.nomesDosKits()?.(item);
    return [...(deOutraTabela ? [item.descricaoTabelaPreco] : []), ...(kit ? [kit] : [])];
  }

  touchSegmentChanged(segmento: unknown): void {
    this.listForDelete.set([]);
    this.segmentValue.set(segmento as Segmento);
  }

  async touchAbrirPopoverCotacao(ancora: Event): Promise<void> {
    const entradas = {
      atualizaPedido: () => this.atualizaPedido(),
      touchAbrirItem: this.touchAlterarProdutoSelecionado,
      recusaDaOferta: () => this.confereOferta.recusa(),
    };
    await this.janelaService.mostraJanela(CotacaoPopoverComponent, entradas, { ancora });
  }

  readonly touchAtualizaEstoqueLote = toque('atualizar o estoque!', async () => {
    await this.atualizaEstoque.touchAtualizaEstoqueLote();
    this.mudancas.reload();
  });

  /** A kit leaves whole, also what a search hides of it. Every other line goes alone. */
  private async perguntaEExclui(escolhidas: readonly ItemDaLista[]): Promise<void> {
    const saem = [...new Set(escolhidas.flatMap((linha) => linhasDoMesmoKit(linha, this.itens())))];
    const texto = html`${await this.pergunta(escolhidas, saem)}${comOBonus(unidadesBonificadas(saem, this.flags))}`;
    const imagem = escolhidas.length > 1 ? 'atencao' : 'deleteItem';
    if (!(await this.messageService.alertaComRetorno(imagem, texto, 'Excluir'))) return;
    await this.excluirLinhas(saem);
    this.textoPesquisa.set('');
  }

  /** Names all that goes. */
  private async pergunta(escolhidas: readonly ItemDaLista[], saem: readonly ItemDaLista[]): Promise<TextoHtml> {
    const nomeDoKit = await this.kitKaldorUtil.nomesDosKits(saem);
    const [primeira] = escolhidas;
    if (escolhidas.length === 1 && primeira.kitId) {
      return html`Esse produto pertence ao KIT - <b>${nomeDoKit(primeira)}</b>!<br /><br />
        <text>Com ele, <b>TODOS</b> os produtos do kit serão excluídos.</text>
        <p><b>Deseja excluir o kit?</b></p>`;
    }
    if (saem.length === 1) {
      return html`<text>Deseja excluir o produto abaixo?</text> <br /><br />
        <b>${primeira.nome}</b>.`;
    }
    const grupos = agrupaPor(saem, (linha) => nomeDoKit(linha) ?? '').map((linhas) => {
      const kit = nomeDoKit(linhas[0]);
      return html`<br />${kit && html`<br /><b>${kit}</b>, o kit inteiro:`}${linhas.map(({ nome }) => html`<br />${nome}`)}`;
    });
    return html`Excluir <b>${conta(saem.length, 'item', 'itens')}</b> do pedido?${grupos}`;
  }

  protected async excluirLinhas(linhas: readonly ItemDaLista[]): Promise<void> {
    const ids = linhas.map(({ itemPedidoTempId }) => itemPedidoTempId);
    const pedidoId = this.pedidoTemp()!.id;
    await this.pedidoUtil.mudaLinhas(() => this.linhasDoDestino.excluir(this.destino(), pedidoId, ids));
    await this.atualizaPedido();
    // A closed promotion ends with its products.
    if (!this.fechado() || this.pedidoUtil.produtosInseridosPedido().length) return;
    const semPromocao = { promocaoId: 0, promocaoFechada: 0 };
    await this.pedidoUtil.salvarPedidoTemp(semPromocao, this.pedidoUtil.pedidosTempMultiempresa());
  }
}
