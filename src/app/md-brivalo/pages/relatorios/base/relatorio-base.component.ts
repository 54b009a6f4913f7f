/*
 * Runs any report from the `Relatorio` object it is given: loads the rows, narrows them, adds them
 * up and prints them. Period, seller, tab and window choices meet in `filtro`, which `busca` reads
 * at each load; changing them does not load by itself, so a call to `muda` or `carrega` has to
 * follow. The typed text works in two ways: a report by pages sends it to its own search, while
 * the others filter the loaded rows in `visiveis`. Totals and PDF are built on the outcome.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  computed,
  contentChild,
  inject,
  input,
  linkedSignal,
  type OnInit,
  signal,
  TemplateRef,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { documentTextOutline, filterOutline, informationCircleOutline, syncOutline } from 'ionicons/icons';
import { textoDe, type Total } from '../../../../public/arquivos/documento';
import { CargaInicialUtil } from '../../../../public/conta/carga-inicial.util';
import { SQLiteBrivaloProvider } from '../../../../public/providers/sqlite-brivalo.provider';
import { CabecalhoComponent } from '../../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../../public/lib/zumel/html';
import { LoaderService } from '../../../../public/lib/zumel/loader.service';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { FichaComponent } from '../../../../public/lista/ficha.component';
import { IconeComponent } from '../../../../public/lista/icone.component';
import { LinhaComponent } from '../../../../public/lista/linha.component';
import { Lista, type Pagina } from '../../../../public/lista/lista';
import { ListaComponent } from '../../../../public/lista/lista.component';
import { PeriodoComponent } from '../../../../public/lista/periodo/periodo.component';
import { semCaixaNemAcento } from '../../../../public/util/contem-texto';
import { naPausa } from '../../../../public/util/na-pausa';
import type { Periodo } from '../../../../public/util/periodo';
import { MediasComponent } from '../../../components/medias/medias.component';
import { vendedorInicial } from '../../../components/vendedores/ve-todos';
import { VendedoresComponent } from '../../../components/vendedores/vendedores.component';
import { RelatorioUtil } from '../../../documentos/relatorio.util';
import type { VendedorModel } from '../../../model/cliente.model';
import { FiltroEscolhido } from './filtro-escolhido';
import type { FiltroDoRelatorio, Relatorio } from './relatorio';

addIcons({ documentTextOutline, filterOutline, informationCircleOutline, syncOutline });

/** Among the rows of a whole table a search takes longer than a key. */
const ENTRE_TECLAS_MS = 250;

/** The screen of every report: `<app-relatorio [relatorio]="relatorio" />`, with a template `#linha` for rows of another form. */
@Component({
  selector: 'app-relatorio',
  templateUrl: './relatorio-base.component.html',
  styleUrl: './relatorio-base.component.css',
  imports: [
    CabecalhoComponent,
    FichaComponent,
    IconeComponent,
    IonButton,
    IonContent,
    IonIcon,
    IonLabel,
    IonSearchbar,
    IonSegment,
    IonSegmentButton,
    IonToolbar,
    LinhaComponent,
    ListaComponent,
    MediasComponent,
    NgTemplateOutlet,
    PeriodoComponent,
    VendedoresComponent,
  ],
})
export class RelatorioBaseComponent<L extends object> implements OnInit {
  private readonly loaderService = inject(LoaderService);
  private readonly messageService = inject(MessageService);
  private readonly relatorioUtil = inject(RelatorioUtil);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly vendas = inject(SQLiteBrivaloProvider);
  private readonly vendedorInicial = vendedorInicial();

  readonly relatorio = input.required<Relatorio<L>>();

  protected readonly outraLinha = contentChild<unknown, TemplateRef<{ $implicit: L }>>('linha', { read: TemplateRef });
  /**
   * 'livre' means that no period is set at first; `filtro` then carries empty strings as start and
   * end.
   */
  protected readonly periodoInicial = computed(() => {
    const { periodo } = this.relatorio();
    return periodo === 'livre' ? undefined : periodo;
  });
  /**
   * The seller may change it, and another report puts its own initial period back.
   */
  protected readonly periodo = linkedSignal<Periodo | undefined>(() => this.periodoInicial());
  protected readonly vendedor = signal<VendedorModel | undefined>(undefined);
  /**
   * The first tab is open at the start; a report without tabs has an empty string here.
   */
  readonly aba = linkedSignal(() => this.relatorio().abas?.[0].valor ?? '');
  protected readonly escolhido = new FiltroEscolhido(() => this.relatorio().filtro);
  protected readonly texto = signal('');
  protected readonly noInicio = signal(false);

  /**
   * A seller picked on the screen wins. Without one, the initial seller counts only when the
   * report is `porVendedor`; otherwise the id is undefined.
   */
  protected readonly filtro = computed<FiltroDoRelatorio>(() => {
    const { escolhas, ordernar } = this.escolhido.atual();
    const { inicio = '', fim = '' } = this.periodo() ?? {};
    const vendedorId = this.vendedor()?.id ?? (this.relatorio().porVendedor ? this.vendedorInicial : undefined);
    return { inicio, fim, vendedorId, aba: this.aba(), escolhas, ordernar };
  });
  /** Made when the report is known. */
  protected lista!: Lista<L>;
  /**
   * The arrow function matters: `lista` does not exist yet when this field is set, and is looked
   * up only when the pause ends.
   */
  private readonly procuraNoBanco = naPausa(() => this.lista.carrega(), ENTRE_TECLAS_MS);
  /** What is searched of each row, made ready with the first search. */
  private readonly indice = computed(() => {
    // The empty first entry puts a line break before every field, the first included. Fields 12
    // and 345 give "\n12\n345", so a search at the beginning finds "\n34" but not "\n45". Entry i
    // belongs to row i of `lista.linhas()`, which `visiveis` relies on.
    const { campos } = this.relatorio();
    return this.lista.linhas().map((linha) => ['', ...(campos?.(linha) ?? [])].map(textoDoCampo).join('\n'));
  });
  protected readonly visiveis = computed(() => {
    const linhas = this.lista.linhas();
    // The search of the report has already applied the text to these rows.
    if (this.relatorio().porPagina) return linhas;
    const procurado = textoDoCampo(this.texto());
    const { filtros, escolhas } = this.escolhido.atual();
    // The window lists the suppliers among its texts too.
    const textos = filtros.filter((texto) => !escolhas['fornecedoresSelecionados']?.includes(texto)).map(textoDoCampo);
    // Returning here also spares the index, which is computed only when it is first read.
    if (!procurado && !textos.length) return linhas;
    const indice = this.indice();
    // As in the list of clients, "bem te vi" finds "BEM-TE-VI".
    const contem = (i: number, texto: string) => texto.split(' ').every((palavra) => indice[i].includes(palavra));
    // At the beginning, the whole text has to open one field. Otherwise each word may stand in any
    // field and in any order; an empty text matches every row, so the window's texts can work
    // alone.
    const acha = (i: number) => (this.noInicio() ? indice[i].includes(`\n${procurado}`) : contem(i, procurado));
    // The typed text and at least one of the window's texts must match; several window texts widen
    // the result.
    return linhas.filter((_, i) => acha(i) && (!textos.length || textos.some((texto) => contem(i, texto))));
  });
  /**
   * Set by `busca`: the report named a table that this database lacks, which is told differently
   * from a search without results.
   */
  private readonly semTabela = signal(false);
  /**
   * The open tab's own text comes before that of the report.
   */
  protected readonly vazio = computed(() => {
    if (this.semTabela()) return 'A distribuidora não informa estes dados.';
    const { abas, vazio } = this.relatorio();
    const daAba = abas?.find(({ valor }) => valor === this.aba())?.vazio;
    return daAba ?? (typeof vazio === 'function' ? vazio() : vazio);
  });
  /**
   * Worth telling only when the login covers more than one seller.
   */
  private readonly deTodos = computed(
    () => this.relatorio().deTodosOsVendedores && this.cargaInicialUtil.listaVendedoresIds.length > 1,
  );
  /**
   * Added up from the visible rows, so a search among loaded rows changes the totals too. Without
   * the table there are none, not even zeros.
   */
  protected readonly totais = computed((): readonly Total[] =>
    this.semTabela()
      ? []
      : [
          ...(this.relatorio().totais?.(this.visiveis()) ?? []),
          ...(this.deTodos() ? [['Vendedores', 'Todos'] as const] : []),
        ],
  );

  /**
   * A required input can't be read before this hook, so the list is made here and not in a field.
   * The rows don't wait for the description of the kept choices.
   */
  ngOnInit(): void {
    this.lista = new Lista((pagina) => this.busca(pagina), this.relatorio().porPagina);
    void this.lista.carrega();
    void this.escolhido.descreve();
  }

  /**
   * The tab is set before loading, because `busca` takes it from `filtro`.
   */
  protected mudaAba(aba: string): Promise<void> {
    this.aba.set(aba);
    // Rows of another kind never stand under the new title.
    this.lista.linhas.set([]);
    return this.lista.carrega();
  }

  /**
   * For loaded rows setting the signal is enough, as `visiveis` follows it. By pages, the database
   * is asked once the typing pauses.
   */
  protected procura(texto: string): void {
    this.texto.set(texto);
    if (this.relatorio().porPagina) this.procuraNoBanco();
  }

  /** Asks for the rows again, also where the page has a filter of its own. */
  async muda(): Promise<void> {
    await this.loaderService.durante(() => this.lista.carrega());
  }

  protected readonly touchAbrir = toque('abrir os detalhes!', (abre: () => Promise<unknown>) => abre());

  /**
   * Closing the window without applying anything does not load the rows again.
   */
  protected readonly touchOpcoesFiltro = toque('filtrar o relatório!', async () => {
    if (await this.escolhido.abre()) await this.muda();
  });

  protected async touchLimparFiltros(): Promise<void> {
    this.escolhido.limpa();
    await this.muda();
  }

  /**
   * What the report has to refresh comes first, so that the new load can read it.
   */
  protected readonly touchAtualizar = toque('atualizar o relatório!', async () => {
    await this.relatorio().atualiza?.();
    await this.muda();
  });

  protected readonly touchGerarRelatorio = toque('gerar o PDF!', async () => {
    // By pages the screen holds only what was loaded so far, so the search runs again with no page
    // given. Other reports print just what is visible.
    const linhas = this.relatorio().porPagina ? await this.busca() : this.visiveis();
    if (!linhas.length) {
      return this.messageService.alertaComOk('atencao', html`<b>Não existem dados para gerar o PDF!</b>`);
    }
    // Needs a report that defines `pdf`. A period returned by it takes the place of the one chosen
    // on the screen.
    const { nome, colunas, total, periodo = this.filtro(), filtro } = this.relatorio().pdf!(linhas, this.filtro());
    const { inicio, fim } = periodo;
    const deTodos = this.deTodos() && 'todos os vendedores';
    const filtros = [deTodos, filtro, this.escolhido.atual().descricao, this.texto().trim()].filter(Boolean).join(', ');
    const forma = { colunas, filtros };
    await this.relatorioUtil.montarRelatorioPdf(linhas, nome, total, inicio, fim, this.deQuem(), forma);
  });

  /** A login may work as several sellers, and on paper nothing else tells whose figures these are. */
  private deQuem(): Pick<VendedorModel, 'id' | 'nome'> | undefined {
    // The seller of the login is named only if the rows were asked for that id. For a report not
    // limited to one seller the answer is undefined, as one name would be wrong there.
    const { vendedorId: id, vendedorNome: nome } = this.cargaInicialUtil.dadosGerais.vendedorEscolhido;
    return this.vendedor() ?? (this.filtro().vendedorId === id ? { id, nome } : undefined);
  }

  /**
   * A bare number is taken as money; a count has to arrive as text to be shown without a currency
   * format.
   */
  protected textoDoTotal(valor: string | number): string {
    return textoDe(valor, typeof valor === 'number' ? 'reais' : 'texto');
  }

  /**
   * The filter and the text are read at the moment of the call, so they must be set before it.
   */
  private async busca(pagina: Pagina = {}): Promise<readonly L[]> {
    const { busca, tabela } = this.relatorio();
    const linhas = await busca(this.filtro(), { ...pagina, texto: this.texto() });
    // The table is looked up only when no rows came and the report names one, so a search with
    // results costs no second query. The flag is written each time, and rows that arrive later
    // clear it.
    this.semTabela.set(!linhas.length && !!tabela && !(await this.vendas.existeTabela(tabela)));
    return linhas;
  }
}

/**
 * A missing value becomes empty text instead of the word "null", which a search could find; a 0
 * stays "0".
 */
function textoDoCampo(campo: string | number | null | undefined): string {
  return semCaixaNemAcento(String(campo ?? ''));
}
