import { computed, Directive, inject, linkedSignal, resource, type Signal, signal, type Type } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { html, type TextoHtml } from '../../../../public/lib/zumel/html';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { contemTexto } from '../../../../public/util/contem-texto';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { CotacaoPopoverComponent } from '../../../components/cotacao-popover/cotacao-popover.component';
import { AbreNegociacao } from '../../../components/negociacao/abre-negociacao';
import type { ProdutoEmNegociacao } from '../../../precos/dados-da-negociacao';
import { MudancasDasLinhas } from '../../../precos/mudancas-das-linhas';
import { ImportaCotacao } from '../../../components/importacao/importa-cotacao';
import { paramIn } from '../../../../public/providers/banco/condicao';
import { linhasDoMesmoKit } from '../../../regras/kit';
import { metasPorFornecedor } from '../../../regras/metas';
import { soma } from '../../../regras/numero';
import { recusaDaPromocaoFechada } from '../../../regras/promocao';
import { FabricanteRepository } from '../../../repositories/fabricante.repository';
import { LinhasDoDestino, type Destino } from '../../../repositories/linhas-do-destino';
import { PromocaoRepository } from '../../../repositories/promocao.repository';
import type { ItemDaLista } from '../../../repositories/repositorio-itens';
import { type Kit, KitKaldorUtil } from '../../../util/kit-kaldor.util';
import { ProdutoPage } from '../../produto/produto.page';
import { AbaDoPedido } from './aba-do-pedido';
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
function comOBonus(linhas: readonly ItemDaLista[]): TextoHtml | '' {
  const unidades = soma(linhas, ({ quantidadeBonificada }) => quantidadeBonificada ?? 0);
  return unidades ? html`<br /><br />O bônus de <b>${unidades}</b> un. sai junto.` : '';
}

/** The lines of an order. The list follows what `PedidoUtil` holds. */
@Directive()
export abstract class ItensPedidoBase extends AbaDoPedido implements ViewWillEnter {
  private readonly janelaService = inject(JanelaService);
  private readonly abreNegociacao = inject(AbreNegociacao);
  private readonly atualizaEstoque = inject(AtualizaEstoque);
  protected readonly flags = inject(ValidaFlagsUtil);
  private readonly importaCotacao = inject(ImportaCotacao);
  private readonly linhasDoDestino = inject(LinhasDoDestino);
  private readonly mudancasDasLinhas = inject(MudancasDasLinhas);
  private readonly kitKaldorUtil = inject(KitKaldorUtil);
  private readonly fabricanteRepository = inject(FabricanteRepository);
  private readonly promocaoRepository = inject(PromocaoRepository);

  protected override readonly aoExcluir = { imagem: 'deleteItem', volta: 'Voltar' };

  readonly podeAtualizarEstoque: boolean = true;
  /** Buttons that the ERP adds to the bar. They find this tab with `inject(ItensPedidoBase)`. */
  readonly ferramentas: readonly Type<unknown>[] = [];
  readonly segmentoProprio: SegmentoProprio | undefined = undefined;
  readonly segmentValue = signal<Segmento>('venda');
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
  readonly produtosInseridos = computed(() =>
    this.itens().filter((item) =>
      contemTexto(this.textoPesquisa(), item.nome, item.codigoBarra, item.principioAtivo, item.nomeFabricante, item.id),
    ),
  );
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
    loader: ({ params: { pedido, itens, destino } }) => this.mudancasDasLinhas.le(pedido, itens, destino),
  });
  /** By line: what is no longer as it was when the seller made it. */
  readonly avisos = computed(() => (this.mudancas.hasValue() ? this.mudancas.value() : new Map<number, string>()));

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
    });
    await this.atualizaPedido();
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
    this.textoPesquisa.set('');
    if (!(await this.podeAlterar())) return;
    const kit = await this.kitDaLinha(item);
    await (kit ? this.excluirItemDePromocao(kit, item) : this.excluirItemSemPromocao(item));
  }

  /** Products are told apart by their names. */
  onPress(item: ItemDaLista): void {
    if (this.flags.naoUsaMultiplaSelecao) return;
    this.listForDelete.update((escolhidos) => {
      const outro = escolhidos.find(({ nome }) => nome === item.nome);
      return outro ? escolhidos.filter((escolhido) => escolhido !== outro) : [...escolhidos, item];
    });
  }

  selecionado({ itemPedidoTempId }: ItemDaLista): boolean {
    return this.listForDelete().some((escolhido) => escolhido.itemPedidoTempId === itemPedidoTempId);
  }

  /** Plain lines go at once. The first one of a kit takes its kit along, after a question, and ends the deletion. */
  readonly touchDeleteListProducts = toque('excluir os itens!', () => this.deletarEscolhidos());

  protected async deletarEscolhidos(): Promise<void> {
    if (!(await this.podeAlterar())) return;
    const escolhidos = this.listForDelete();
    const texto = html`Excluir todos os itens que você selecionou?${comOBonus(escolhidos)}`;
    const confirmado = await this.messageService.alertaComRetorno('atencao', texto, 'Excluir');
    this.listForDelete.set([]);
    if (!confirmado) return this.atualizaPedido();
    const kits = this.v.selecaoSemKits ? [] : await Promise.all(escolhidos.map((item) => this.kitDaLinha(item)));
    const primeiroKit = kits.findIndex((kit) => kit);
    const avulsos = primeiroKit < 0 ? escolhidos : escolhidos.slice(0, primeiroKit);
    await this.excluirLinhas(avulsos);
    if (primeiroKit < 0) return;
    await this.excluirItemDePromocao(kits[primeiroKit]!, escolhidos[primeiroKit]);
    const restam = escolhidos.slice(primeiroKit + 1).filter(({ itemPedidoTempId }) => {
      return this.itens().some((item) => item.itemPedidoTempId === itemPedidoTempId);
    }).length;
    if (!restam) return;
    const aviso = html`Os itens escolhidos depois do kit não foram excluídos: <b>${restam}</b>.`;
    await this.messageService.alertaComOk('atencao', aviso);
  }

  /** What stands out about a line. */
  marcaDaLinha(_item: ItemDaLista): string | undefined {
    return undefined;
  }

  touchSegmentChanged(segmento: unknown): void {
    this.listForDelete.set([]);
    this.segmentValue.set(segmento as Segmento);
  }

  async touchAbrirPopoverCotacao(ancora: Event): Promise<void> {
    const entradas = {
      atualizaPedido: () => this.atualizaPedido(),
      touchAbrirItem: this.touchAlterarProdutoSelecionado,
    };
    await this.janelaService.mostraJanela(CotacaoPopoverComponent, entradas, { ancora });
  }

  readonly touchAtualizaEstoqueLote = toque('atualizar o estoque!', async () => {
    await this.atualizaEstoque.touchAtualizaEstoqueLote();
    this.mudancas.reload();
  });

  /** The kit that has brought a line, or the promotion that its products leave together. Nothing for one that stands alone. */
  protected async kitDaLinha({ kitId, promocaoId: id, empresaId }: ItemDaLista): Promise<Kit | undefined> {
    if (this.destino() !== 'venda') return undefined;
    if (kitId) return this.kitKaldorUtil.kit(kitId, empresaId);
    if (!id || this.v.promocoesAvulsas) return undefined;
    const kits = await this.promocaoRepository.findAllKits();
    // Bought alone under the promotion of a kit.
    if (kits.some((kit) => kit.id === id && kit.empresaId === empresaId)) return undefined;
    return this.promocaoRepository.findOneBy({ id, empresaId });
  }

  private async excluirItemSemPromocao(item: ItemDaLista): Promise<void> {
    const texto = html`<text>Deseja excluir o produto abaixo?</text> <br /><br />
      <b>${item.nome}</b>.${comOBonus([item])}`;
    if (!(await this.messageService.alertaComRetorno('deleteItem', texto, 'Excluir'))) return;
    await this.excluirLinhas([item]);
  }

  private async excluirItemDePromocao(kit: Kit, item: ItemDaLista): Promise<void> {
    const texto = html`Esse produto pertence ao KIT - <b>${kit.descricao}</b>!<br /><br />
      <text>Com ele, <b>TODOS</b> os produtos do kit serão excluídos.</text>
      <p><b>Deseja excluir o kit?</b></p>`;
    if (!(await this.messageService.alertaComRetorno('deleteItem', texto, 'Excluir'))) return;
    await this.excluirLinhas(await this.linhasDoKit(kit, item));
  }

  /** What came with the line; under a promotion, every line of its products but those of a kit. */
  protected async linhasDoKit(kit: Kit, item: ItemDaLista): Promise<readonly ItemDaLista[]> {
    if (item.kitId) return linhasDoMesmoKit(item, this.itens());
    const produtos = await this.kitKaldorUtil.produtosDoKit(kit);
    const doKit = new Set([item.id, ...produtos.map(({ produtoId }) => produtoId)]);
    return this.itens().filter(({ id, kitId, empresaId }) => !kitId && doKit.has(id) && empresaId === item.empresaId);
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
