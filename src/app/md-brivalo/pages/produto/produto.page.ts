import { Component, computed, inject, input, linkedSignal, type OnInit, signal, viewChild } from '@angular/core';
import {
  IonButton,
  IonButtons,
  IonContent,
  IonFooter,
  IonIcon,
  IonLabel,
  IonSearchbar,
  IonSegment,
  IonSegmentButton,
  IonSelect,
  IonSelectOption,
  IonToolbar,
} from '@ionic/angular';
import { addIcons } from 'ionicons';
import {
  barcodeOutline,
  chevronDownOutline,
  cubeOutline,
  documentTextOutline,
  eyeOffOutline,
  eyeOutline,
  giftOutline,
  imagesOutline,
  optionsOutline,
  pricetagsOutline,
  star,
} from 'ionicons/icons';
import { BotaoVozComponent } from '../../../public/aparelho/botao-voz.component';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../public/lib/zumel/html';
import { Janela, JanelaService } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { FichaComponent } from '../../../public/lista/ficha.component';
import { type Ficha, FichasComponent } from '../../../public/lista/fichas.component';
import { type AcaoDaLinha, LinhaComponent } from '../../../public/lista/linha.component';
import { FiltroComponent } from '../../../public/lista/filtro.component';
import { ListaComponent } from '../../../public/lista/lista.component';
import { CargaInicialUtil } from '../../../public/util/carga-inicial.util';
import { ValidaFlagsUtil } from '../../../public/util/valida-flags.util';
import { LeitorCodigoBarras } from '../../../public/aparelho/leitor-codigo-barras';
import { BuscaProdutoComponent } from '../../components/busca-produto/busca-produto.component';
import { KitsDoPedidoComponent } from '../../components/kit/kits-do-pedido.component';
import { ProdutoListagemComponent } from '../../components/produto-listagem/produto-listagem.component';
import type { EmpresaModel } from '../../model/cliente.model';
import type { PedidoTempModel } from '../../model/pedido.model';
import type { ProdutoListagemDto } from '../../model/produto-listagem.dto';
import { eCodigoDeBarras } from '../../regras/opcoes-da-busca';
import { EmpresaRepository } from '../../repositories/empresa.repository';
import { type PromocaoComItens, PromocaoRepository } from '../../repositories/promocao.repository';
import { PedidoUtil } from '../../util/pedido.util';
import { ProdutoUtil } from '../../util/produto.util';
import { RelatorioUtil } from '../../util/relatorio.util';
import { type AlcanceDaBusca, BuscaDeProdutos } from './busca-de-produtos';
import { ImagensPromocionais } from './imagens-promocionais';
import { PrecosDoProdutoComponent } from './precos-do-produto.component';
import { ProdutoNoPedido } from './produto-no-pedido';
import { SelecaoDeProdutos } from './selecao-de-produtos';

addIcons({
  barcodeOutline,
  chevronDownOutline,
  cubeOutline,
  documentTextOutline,
  eyeOffOutline,
  eyeOutline,
  giftOutline,
  imagesOutline,
  optionsOutline,
  pricetagsOutline,
  star,
});

type Segmento = 'produtos' | 'promocoes' | 'kits';

const COM_ESTOQUE = 'Com estoque';
const COMECA_COM = 'Começa com';

/** More rows than a seller looks through: he narrows the search first. */
const MAXIMO_DA_SELECAO = 200;
const MAXIMO_DO_PDF = 2000;

/**
 * The product search: a window of the order wizards, through which products go into the order, or a page of the menu,
 * where prices and stock can be looked up.
 */
@Component({
  selector: 'app-produto',
  templateUrl: './produto.page.html',
  styleUrl: './produto.page.css',
  imports: [
    BotaoVozComponent,
    CabecalhoComponent,
    FichaComponent,
    FichasComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonIcon,
    IonLabel,
    IonSearchbar,
    IonSegment,
    IonSegmentButton,
    IonSelect,
    IonSelectOption,
    IonToolbar,
    KitsDoPedidoComponent,
    LinhaComponent,
    ListaComponent,
    ProdutoListagemComponent,
  ],
})
export class ProdutoPage implements OnInit {
  readonly janela = inject<Janela>(Janela, { optional: true });
  private readonly janelaService = inject(JanelaService);
  private readonly messageService = inject(MessageService);
  private readonly leitor = inject(LeitorCodigoBarras);
  private readonly produtoNoPedido = inject(ProdutoNoPedido);
  private readonly relatorioUtil = inject(RelatorioUtil);
  private readonly imagensPromocionais = inject(ImagensPromocionais);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly empresaRepository = inject(EmpresaRepository);
  private readonly promocaoRepository = inject(PromocaoRepository);
  private readonly pedidoUtil = inject(PedidoUtil);
  protected readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  protected readonly produtoUtil = inject(ProdutoUtil);

  /** The open order; a page of the menu has none. */
  readonly pedidoTemp = input<PedidoTempModel>();
  /** Products that the order holds, those of the logistics-operator basket included. */
  readonly itensPedidoTemp = input<readonly { id: number }[]>();
  readonly exibePrecoListaProduto = input<boolean>();
  readonly exibeListaMultiItensPedido = input<boolean>();
  readonly exibeApenasProdutosParaBonificacao = input<boolean>();

  protected readonly segmentValue = signal<Segmento>('produtos');
  protected readonly unidades = signal<readonly EmpresaModel[]>([]);
  protected readonly unidadeSelecionada = signal<EmpresaModel | undefined>(undefined);
  /** Where an order buys, or without one the unit that is looked at. */
  private readonly empresasIds = computed((): readonly number[] => {
    const unidade = this.unidadeSelecionada();
    const todas = this.pedidoTemp() && this.validaFlagsUtil.usaPedidoMultiempresa;
    return (todas ? this.unidades() : unidade ? [unidade] : []).map(({ id }) => id);
  });
  private readonly promocoes = signal<readonly PromocaoComItens[]>([]);
  /** One that several companies run comes once. */
  protected readonly promocoesDisponiveis = computed(() => {
    const daqui = this.promocoes().filter(({ empresaId }) => this.empresasIds().includes(empresaId));
    return [...new Map(daqui.map((promocao) => [promocao.id, promocao])).values()];
  });
  /** 0 for all of them. */
  protected readonly promocaoId = signal(0);
  protected readonly nomeDaPromocao = computed(() => {
    const escolhida = this.promocoesDisponiveis().find(({ id }) => id === this.promocaoId());
    return escolhida ? nomeDe(escolhida) : 'Todas';
  });

  /** Put in from this list. `PedidoUtil` doesn't know those in the logistics-operator basket. */
  private readonly inseridos = signal<readonly { id: number }[]>([]);
  /** What is sold can be given as a bonus besides. */
  private readonly noPedido = computed(() => {
    const itens = this.exibeApenasProdutosParaBonificacao()
      ? this.pedidoUtil.produtosBonificados()
      : [...(this.itensPedidoTemp() ?? []), ...this.pedidoUtil.produtosInseridosPedido(), ...this.inseridos()];
    return new Set(itens.map(({ id }) => id));
  });
  protected readonly selecao = new SelecaoDeProdutos(this.noPedido);
  /** Shows what is picked instead of the search, until another search begins or nothing is picked any more. */
  protected readonly produtoPreSelecionado = linkedSignal<string | undefined, boolean>({
    source: () =>
      this.selecao.multiProdutos().length ? `${this.segmentValue()} ${this.busca.textoDoFiltro()}` : undefined,
    computation: (busca, antes) => busca !== undefined && busca === antes?.source && antes.value,
  });
  private readonly lista = viewChild(ListaComponent);
  private readonly alcance = computed((): AlcanceDaBusca | undefined => {
    if (!this.empresasIds().length || this.segmentValue() === 'kits') return undefined;
    return {
      pedidoTemp: this.pedidoTemp(),
      exibeApenasProdutosParaBonificacao: !!this.exibeApenasProdutosParaBonificacao(),
      exibePrecoListaProduto: this.exibePrecoListaProduto() ?? this.validaFlagsUtil.exibePrecoListaProduto,
      listaIdsEmpresas: this.empresasIds().join(),
      promocaoId: this.segmentValue() === 'promocoes' ? this.promocaoId() : undefined,
    };
  });
  protected readonly busca = new BuscaDeProdutos(this.alcance, () => this.lista()?.aoTopo());
  protected readonly produtos = computed(() =>
    this.selecao.marca(this.produtoPreSelecionado() ? this.selecao.multiProdutos() : this.busca.lista.linhas()),
  );

  protected readonly opcoes = computed((): Ficha[] => [
    { val: COM_ESTOQUE, isChecked: this.busca.filtro().estoqueZero },
    { val: COMECA_COM, isChecked: this.busca.comecaCom() },
    ...this.produtoUtil.opcoesDeFiltro(),
  ]);

  /** VORLAN and TEMBRA have kits of their own. A bonus is no kit. */
  protected readonly temKits = computed(
    () =>
      !this.exibeApenasProdutosParaBonificacao() &&
      !['VORLAN', 'TEMBRA'].includes(this.cargaInicialUtil.dadosGerais.emTipoIntegracao),
  );
  private readonly listaDeKits = viewChild(KitsDoPedidoComponent);
  /** An order takes the kits of the companies that it buys from. */
  protected readonly empresasDosKits = computed(() => {
    const partes = this.pedidoTemp() ? this.pedidoUtil.pedidosTempMultiempresa() : [];
    const doPedido = this.unidades().filter(({ id }) => partes.some(({ empresaId }) => empresaId === id));
    return doPedido.length ? doPedido : [this.unidadeSelecionada()!];
  });
  /** Locked by an order. */
  protected readonly exibeUnidade = computed(() =>
    this.pedidoTemp()
      ? this.segmentValue() === 'kits' && this.empresasDosKits().length === 1
      : this.unidades().length > 1,
  );

  protected readonly titulo = computed(() => {
    if (this.segmentValue() === 'kits') return `Existem ${this.listaDeKits()?.kits().length ?? 0} kits`;
    if (this.segmentValue() === 'promocoes') return `Existem ${this.promocoesDisponiveis().length} promoções`;
    const { lista, estreitada } = this.busca;
    const todos = !estreitada() && !this.produtoPreSelecionado() ? this.produtoUtil.qutProdutos() : 0;
    const listados = `${this.produtos().length}${lista.temMais() && !this.produtoPreSelecionado() ? '+' : ''}`;
    if (listados === '1') return 'Existe 1 produto';
    return `Existem ${todos ? todos.toLocaleString('pt-BR') : listados} produtos`;
  });
  protected readonly alturaDaLinha = computed(() => {
    if (this.cargaInicialUtil.dadosGerais.identificadorConta === 'qzt') return 81;
    return this.validaFlagsUtil.ocultaEstoqueGeral ? 74 : 96;
  });
  protected readonly selecionaVarios = computed(
    () => !!this.pedidoTemp() && !!this.exibeListaMultiItensPedido() && !this.validaFlagsUtil.naoUsaMultiplaSelecao,
  );

  private readonly regulador = computed((): AcaoDaLinha<ProdutoListagemDto>[] =>
    this.pedidoTemp() ? [{ texto: 'Est. regulador', faz: (produto) => this.touchAbreEstoqueRegulador(produto) }] : [],
  );
  /** Of the rows with an active ingredient, and of the others. */
  protected readonly acoes = computed(() => ({
    comSimilares: [
      { texto: 'Similares', faz: (produto: ProdutoListagemDto) => this.busca.touchBuscaProdutosSimilares(produto) },
      ...this.regulador(),
    ],
    outras: this.regulador(),
  }));

  ngOnInit(): Promise<void> {
    this.produtoUtil.filtrosDisponiveis();
    return this.abre();
  }

  private readonly abre = toque('abrir a lista de produtos!', async () => {
    await this.carregarUnidades();
    this.promocoes.set(await this.promocaoRepository.findAllMultiEmpresa());
  });

  private async carregarUnidades(): Promise<void> {
    const todas = await this.empresaRepository.findAll();
    const [parte] = this.pedidoUtil.pedidosTempMultiempresa();
    const umaSo = this.pedidoTemp() && !this.validaFlagsUtil.usaPedidoMultiempresa;
    this.unidades.set(umaSo ? todas.filter(({ id }) => id === parte.empresaId) : todas);
    const doPedido = this.pedidoTemp() && todas.find(({ id }) => id === parte.empresaId);
    await this.mudaUnidade(doPedido ?? this.unidades()[0]);
  }

  protected async mudaUnidade(unidade: EmpresaModel): Promise<void> {
    this.unidadeSelecionada.set(unidade);
    await this.produtoUtil.countQutProdutosExistentes(
      this.pedidoTemp(),
      this.exibeApenasProdutosParaBonificacao(),
      this.pedidoTemp() ? undefined : unidade.id,
    );
  }

  protected touchVoltarModal(): Promise<void> | undefined {
    return this.janela?.fecha();
  }

  protected touchSegmentChanged(segmento: unknown): void {
    this.segmentValue.set(segmento as Segmento);
    this.busca.recomeca();
  }

  protected touchGetProdutosLancamentos(): void {
    this.busca.produtoLancamento.update((ligado) => !ligado);
  }

  protected touchOpcao(val: string): void {
    if (val === COM_ESTOQUE) this.busca.touchSelecionaFiltroComEstoque();
    else if (val === COMECA_COM) this.busca.comecaCom.update((comeca) => !comeca);
    else this.produtoUtil.checkIfFiltroSelecionado(val);
  }

  /** The list already answers each key; Enter only puts the keyboard away. */
  protected tirarFoco(evento: Event): void {
    (evento.target as HTMLElement).blur();
  }

  /** Codes that a scanner types go through the search field and are found the same way. */
  protected readonly touchAbrirLeitorCodigoBarras = async () => {
    try {
      const codigo = await this.leitor.buscandoCodigo();
      if (!codigo) return;
      if (eCodigoDeBarras(codigo.text)) this.busca.filtrarItens(codigo.text);
      else await this.messageService.usaToast('Código de barras incompleto ou padrão divergente!');
    } catch (erro) {
      await this.messageService.alertaComOk(
        'atencao',
        html`Erro codigoBarra! <br /><br />Erro: ${(erro as Error).message}`,
      );
    }
  };

  protected readonly touchImagensPromocionais = toque('abrir as imagens das promoções!', () =>
    this.imagensPromocionais.exibeImagemPromocional(),
  );

  protected readonly touchEscolherPromocao = toque('escolher a promoção!', async () => {
    const chave = 'promocao';
    const opcoes = this.promocoesDisponiveis().map((promocao) => ({
      valor: String(promocao.id),
      texto: nomeDe(promocao),
    }));
    const escolhas = await this.janelaService.abreJanela(FiltroComponent, {
      titulo: 'Promoção',
      secoes: [{ chave, opcoes: [{ valor: '0', texto: 'Todas' }, ...opcoes] }],
      escolhas: { [chave]: [String(this.promocaoId())] },
    });
    if (escolhas) this.promocaoId.set(Number(escolhas[chave][0]));
  });

  protected readonly filtroPopoverItens = toque('abrir o filtro!', async () => {
    const filtro = await this.janelaService.abreJanela(BuscaProdutoComponent, { comCliente: !!this.pedidoTemp() });
    if (filtro && 'filtros' in filtro) this.busca.filtro.set(filtro);
  });

  protected readonly touchGerarRelatorioDeProdutos = toque('gerar o PDF dos produtos!', async () => {
    const produtos = await this.busca.todos(MAXIMO_DO_PDF);
    if (!produtos) return this.pedeFiltro(MAXIMO_DO_PDF);
    if (produtos.length) await this.relatorioUtil.montarRelatorioPdf(produtos, 'Relatorio Produtos', 0);
    else await this.messageService.alertaComOk('atencao', html`<b>Não existe dados para gerar o PDF!</b>`);
  });

  protected readonly selecionarTodosProdutos = toque('selecionar os produtos!', async () => {
    const produtos = await this.busca.todos(MAXIMO_DA_SELECAO);
    if (produtos) this.selecao.alternaTodos(produtos);
    else await this.pedeFiltro(MAXIMO_DA_SELECAO);
  });

  private pedeFiltro(maximo: number): Promise<void> {
    const texto = html`São mais de ${maximo.toLocaleString('pt-BR')} produtos. Procure ou filtre antes.`;
    return this.messageService.alertaComOk('atencao', texto);
  }

  protected readonly touchDetalharProduto = toque('abrir o produto!', async (produto: ProdutoListagemDto) => {
    if (this.pedidoTemp()) {
      // The window marks its own copy, so that the list draws the row again.
      const listado = { ...produto };
      await this.produtoNoPedido.negocia(listado, !!this.exibeApenasProdutosParaBonificacao());
      if (listado.estaInseridoPedido) this.inseridos.update((produtos) => [...produtos, listado]);
      return;
    }
    const empresaId = this.unidadeSelecionada()?.id;
    await this.janelaService.mostraJanela(PrecosDoProdutoComponent, { produto, empresaId });
  });

  protected readonly touchAbreEstoqueRegulador = toque('abrir o estoque regulador!', (produto: ProdutoListagemDto) =>
    this.produtoNoPedido.peloEstoqueRegulador(produto, !!this.exibeApenasProdutosParaBonificacao()),
  );

  protected readonly touchDetalharMultiItensTelevendas = toque('inserir os produtos!', async () => {
    await this.produtoNoPedido.negociaVarios(this.selecao.multiProdutos(), !!this.exibeApenasProdutosParaBonificacao());
    this.selecao.tiraInseridos();
  });

  protected getProdutosPreSelecionados(): void {
    this.produtoPreSelecionado.update((exibe) => !exibe);
  }
}

function nomeDe({ id, descricao }: PromocaoComItens): string {
  return `${id} - ${descricao}`;
}
