/*
 * Drives the suggestions tab: one segment is read whole, filtered in memory and completed with
 * stock and price one page at a time. The touch methods set signals and then call
 * `lista.carrega()`, which comes back through `busca`; the signals must be set first because
 * `busca` reads them. `sugestoes` holds the segment already read, so searching and paging do not
 * read it again, while changing the segment or entering the tab clears it.
 */
import { computed, Directive, inject, input, linkedSignal, signal } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { FiltroComponent } from '../../../../public/lista/filtro.component';
import { Lista, type Pagina } from '../../../../public/lista/lista';
import { comecaComTexto, contemTexto } from '../../../../public/util/contem-texto';
import { AbreNegociacao } from '../../../components/negociacao/abre-negociacao';
import type { ProdutoListagemDto } from '../../../model/produto-listagem.dto';
import { ProdutoRepository } from '../../../repositories/produto.repository';
import { PrecosDaLista } from '../../../precos/precos-da-lista';
import { AbaDoPedido } from './aba-do-pedido';
import type { SegmentoProprio } from './itens-pedido.base';
import { FontesDoCheck, type Segmento, SEGMENTOS, type Sugestoes } from './check-fontes';

const POR_PAGINA = 50;
const TODOS = { valor: '', texto: 'Todos os grupos' };

/** Products to suggest to the client: what he buys, what sells well elsewhere, what the distributor features. */
@Directive()
export abstract class CheckPedidoBase extends AbaDoPedido implements ViewWillEnter {
  private readonly fontesDoCheck = inject(FontesDoCheck);
  private readonly produtoRepository = inject(ProdutoRepository);
  private readonly precosDaLista = inject(PrecosDaLista);
  private readonly abreNegociacao = inject(AbreNegociacao);
  private readonly janelaService = inject(JanelaService);
  private readonly flags = inject(ValidaFlagsUtil);

  /** The segment that the address asks for. */
  readonly segmentValue = input<string>();
  /** What the ERP suggests besides, and first. The component finds this tab with `inject(CheckPedidoBase)`. */
  readonly segmentoProprio: SegmentoProprio | undefined = undefined;
  /**
   * Can be set by a touch, yet follows the address when that changes. An unknown or missing
   * address value keeps the segment open before, so 'ganhe-mais' stays; 'proprio' is not in
   * `SEGMENTOS` and cannot be asked for this way.
   */
  readonly segmento = linkedSignal<string | undefined, Segmento | 'proprio'>({
    source: this.segmentValue,
    computation: (pedido, antes) =>
      SEGMENTOS.find((segmento) => segmento === pedido) ?? antes?.value ?? 'reposicao-garantida',
  });
  readonly textoDoFiltro = signal('');
  /** Name of a group of products; empty for all. */
  readonly filtroCategoria = signal('');
  readonly filtroComecaCom = signal(false);
  /** Of the open segment, once they are read. */
  private readonly sugestoes = signal<Sugestoes | undefined>(undefined);
  readonly checkMostraCampo = computed(() => this.sugestoes()?.checkMostraCampo ?? '');
  /**
   * Searches the whole segment, not just the pages loaded. The group must match exactly, while the
   * text may be found in any of the fields passed, the id included.
   */
  readonly encontradas = computed(() => {
    const acha = this.filtroComecaCom() ? comecaComTexto : contemTexto;
    const categoria = this.filtroCategoria();
    const produtos = this.sugestoes()?.produtos ?? [];
    return produtos.filter(
      ({ id, nome, codigoBarra, principioAtivo, nomeFabricante, nomeGrupoProduto }) =>
        (!categoria || nomeGrupoProduto === categoria) &&
        acha(this.textoDoFiltro(), nome, codigoBarra, principioAtivo, nomeFabricante, id),
    );
  });
  /** Those found, page by page with their stock and price. */
  readonly lista = new Lista((pagina) => this.busca(pagina), POR_PAGINA);
  /** How far the purchases of the client go back. */
  readonly dias = computed(() =>
    this.flags.usaRegraEspecificaDentroDaPcSistemas || this.flags.usaCheckSenteOitentaDias ? 180 : 90,
  );

  /** A client who has bought nothing lately has nothing to restock: he is offered what sells well. */
  async ionViewWillEnter(): Promise<void> {
    // A segment of the ERP's own goes before the address and before the one last open.
    await this.touchSegmentChanged(this.segmentoProprio ? 'proprio' : this.segmento());
    // Suggestions that are undefined, as in the own segment, do not count as empty; only a
    // finished read without products does.
    const semReposicao = this.segmento() === 'reposicao-garantida' && this.sugestoes()?.produtos.length === 0;
    if (semReposicao && !this.segmentValue()) await this.touchSegmentChanged('venda-garantida');
  }

  /**
   * The old suggestions and rows go before the load, so that `busca` reads afresh and no rows of
   * the previous segment stand under the new one. Text and group filters stay.
   */
  touchSegmentChanged(segmento: unknown): Promise<void> {
    this.segmento.set(segmento as Segmento | 'proprio');
    this.sugestoes.set(undefined);
    this.lista.linhas.set([]);
    return this.lista.carrega();
  }

  filtrarItens(texto: string): Promise<void> {
    this.textoDoFiltro.set(texto);
    return this.lista.carrega();
  }

  touchComecaCom(): Promise<void> {
    this.filtroComecaCom.update((comeca) => !comeca);
    return this.lista.carrega();
  }

  /** Offers the groups of what is suggested, so that none of them is empty. */
  readonly touchOpcoesFiltro = toque('abrir o filtro!', async () => {
    // Taken from all suggestions rather than from those found, so a chosen group does not hide the
    // others. Products without a group are left out, since an empty name already stands for all.
    const grupos = new Set(this.sugestoes()?.produtos.map(({ nomeGrupoProduto }) => nomeGrupoProduto));
    const nomes = [...grupos].filter(Boolean).sort((a, b) => a.localeCompare(b));
    const escolhas = await this.janelaService.abreJanela(FiltroComponent, {
      titulo: 'Grupo de produtos',
      secoes: [{ chave: 'grupo', opcoes: [TODOS, ...nomes.map((nome) => ({ valor: nome, texto: nome }))] }],
      escolhas: { grupo: [this.filtroCategoria()] },
    });
    // Without a result from the window the filter stays as it was.
    if (escolhas) await this.escolheCategoria(escolhas['grupo'][0]);
  });

  /**
   * Also clears the search text: after 'sabao', choosing a group shows the whole group.
   */
  escolheCategoria(categoria: string): Promise<void> {
    this.filtroCategoria.set(categoria);
    return this.filtrarItens('');
  }

  readonly touchInserirItemPedido = toque('abrir o produto!', (produtoListagem: ProdutoListagemDto) =>
    this.inserirItem(produtoListagem),
  );

  protected async inserirItem(produtoListagem: ProdutoListagemDto): Promise<void> {
    if (!(await this.podeIncluir())) return;
    // Any other outcome leaves `checkPreenchido` untouched.
    if ((await this.abreNegociacao.abre({ produtoListagem })) === 'pedido') {
      this.detalhesPedido.checkPreenchido.set(this.v.marcaTotaisECheck);
    }
  }

  private async busca({ limite, offset = 0 }: Pagina): Promise<ProdutoListagemDto[]> {
    const segmento = this.segmento();
    if (segmento === 'proprio') return [];
    // Later pages and new searches find the suggestions here. The first read needs an open order.
    const sugestoes = this.sugestoes() ?? (await this.fontesDoCheck.le(segmento, this.pedidoTemp()!));
    // The segment may have changed during the read; a late answer must not be stored as the
    // suggestions of another one.
    if (segmento === this.segmento()) this.sugestoes.set(sugestoes);
    const ids = this.encontradas().map(({ id }) => id);
    // Offset 50 with limit 50 takes positions 50 to 99; without a limit the slice runs to the end.
    return this.preencherProduto(ids.slice(offset, limite && offset + limite));
  }

  private async preencherProduto(ids: readonly number[]): Promise<ProdutoListagemDto[]> {
    const pedido = this.pedidoTemp();
    const precos = this.precosDaLista.quais(pedido);
    const lidos = await this.produtoRepository.findByIds(ids, pedido, precos, this.pedidoUtil.empresasIds());
    const produtos = await this.precosDaLista.completa(lidos, pedido);
    const porId = new Map(produtos.map((produto) => [produto.id, produto]));
    // Puts the products back in the order of `ids`, whatever order the read gave: ids 3, 2, 1 with
    // only 1 and 3 found give 3, 1. A page can thus be shorter than its limit.
    return ids.flatMap((id) => porId.get(id) ?? []);
  }
}
