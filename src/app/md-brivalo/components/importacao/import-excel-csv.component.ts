/*
 * Turns a customer's list, from a file, from pasted text or from the open order, into entries that
 * the seller can correct and then insert. Each of these ways passes through `confere`, which looks
 * the rows up with progress, and `mostra`, which fills the three signals for available,
 * unavailable and not found. Beside them `linhas` holds the raw rows, and it is these that are
 * saved with the order, so a change of product or quantity has to update both. `planilha` keeps
 * the cells that were read, so that another column or part can be chosen without the file. The
 * window closes with the available entries, or with nothing when the seller leaves.
 */
import { CurrencyPipe, DecimalPipe } from '@angular/common';
import { Component, computed, inject, input, type OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { addIcons } from 'ionicons';
import { addOutline, chevronForwardOutline } from 'ionicons/icons';
import { escolheArquivo, PLANILHAS } from '../../../public/arquivos/escolhe-arquivo';
import type { PlanilhaLida } from '../../../public/arquivos/le-planilha';
import { XlsXlsxCsvImportService } from '../../../public/arquivos/xls-xlsx-csv-import.service';
import { EscolhaComponent } from '../../../public/formulario/escolha/escolha.component';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../public/lib/zumel/html';
import { Janela, JanelaService } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { type AcaoDaLinha, LinhaComponent } from '../../../public/lista/linha.component';
import { ListaComponent } from '../../../public/lista/lista.component';
import type { Opcao } from '../../../public/lista/secoes.component';
import { conta } from '../../../public/util/conta';
import { soma } from '../../../public/util/soma';
import { IntegracaoDaConta } from '../../contrato/integracao-da-conta';
import type { PedidoTempModel } from '../../model/pedido.model';
import { rotuloDaQuantidade } from '../../regras/unidades';
import { PedidoUtil } from '../../util/pedido.util';
import { AlteraItemComponent } from './altera-item.component';
import { CaixasDaListaComponent, type Respostas } from './caixas-da-lista.component';
import type { Catalogo } from './catalogo';
import {
  aConferir,
  comLinhas,
  comUnidades,
  ConfereItens,
  type EntradaImportada,
  type LinhaNaoEncontrada,
  type ListasConferidas,
  saoPrecos,
  semProduto,
} from './confere-itens';
import { type EscolhaDaLista, filterFromXls, type LinhaDeBusca, linhasColadas } from './le-folha';
import { OpcoesImportacaoComponent } from './opcoes-importacao.component';
import { quantasDitas } from './quantidade-escrita';
import { TextoColadoComponent } from './texto-colado.component';

// Registers the two icons under their names, without which an `ion-icon` could not find them by
// name.
addIcons({ addOutline, chevronForwardOutline });

/**
 * Only cells and sheet names, so that pasted text can take the same path as a file.
 */
type Planilha = Pick<PlanilhaLida, 'dadosPlanilha' | 'nomeFolhas'>;
/**
 * The same words as `valor` in `contadores`; `mostra` casts from one to the other, so a new
 * segment has to be added in both places.
 */
type Segmento = 'disponivel' | 'indisponivel' | 'naoEncontrado';

/**
 * Shows what a customer's list of products comes to, before anything of it goes into the order. Closes with the rows
 * that the seller wants to insert.
 */
@Component({
  selector: 'app-import-excel-csv',
  templateUrl: './import-excel-csv.component.html',
  styleUrl: './import-excel-csv.component.css',
  imports: [
    CabecalhoComponent,
    CaixasDaListaComponent,
    CurrencyPipe,
    DecimalPipe,
    EscolhaComponent,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    IonProgressBar,
    IonSegment,
    IonSegmentButton,
    IonSelect,
    IonSelectOption,
    LinhaComponent,
    ListaComponent,
  ],
})
export class ImportExcelCsvComponent implements OnInit {
  readonly janela = inject<Janela<readonly EntradaImportada[]>>(Janela);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly janelaService = inject(JanelaService);
  private readonly messageService = inject(MessageService);
  private readonly importExcel = inject(XlsXlsxCsvImportService);
  private readonly confereItens = inject(ConfereItens);
  private readonly pedidoUtil = inject(PedidoUtil);

  /** The open order of `PedidoUtil`. */
  readonly pedidoTemp = input.required<PedidoTempModel>();

  protected readonly segmentValue = signal<Segmento>('disponivel');
  /**
   * The three lists are replaced and never changed in place, because a signal tells its readers
   * only of a new value.
   */
  readonly excelDataDisponivel = signal<readonly EntradaImportada[]>([]);
  readonly excelDataNaoDisponivel = signal<readonly EntradaImportada[]>([]);
  readonly excelDataNaoEncontrados = signal<readonly LinhaNaoEncontrada[]>([]);
  /** Rows that the customer has taken back or left without a quantity. */
  protected readonly naoPedidas = signal(0);
  /**
   * True when no row of the list had a quantity, so that each went in with 1.
   */
  protected readonly nenhumaQuantidade = signal(false);
  /** Products whose name or quantity the list writes in a way that may mean something else. */
  protected readonly aConferir = computed(() => this.excelDataDisponivel().filter(aConferir).length);
  /** The columns that may hold the quantities, while the list does not say which one does. */
  protected readonly colunas = signal<readonly Opcao<string>[]>([]);
  protected readonly colunaDaQuantidade = signal('');
  /** Shops or sheets that ask for the same products, and which of them the order is for. */
  protected readonly partes = signal<readonly string[]>([]);
  protected readonly partesEscolhidas = signal<readonly string[]>([]);
  /**
   * A list without parts leaves nothing to choose, so this is true only while parts are offered
   * and none of them is picked.
   */
  protected readonly faltaEscolher = computed(() => this.partes().length > 0 && !this.partesEscolhidas().length);
  /**
   * `importa` compares this by identity to tell a second reading of the same list from a new one.
   */
  private planilha: Planilha = { dadosPlanilha: [], nomeFolhas: [] };
  /** Shown is what is left of the list that the order was filled from. */
  protected readonly retomada = signal(false);
  /** Answers and choices of the seller, which leave with the window. */
  protected readonly corrigida = signal(false);
  /** The list, to be kept with the order. */
  private linhas: readonly LinhaDeBusca[] = [];
  /**
   * Holds the promise and not its result, so calls that come while the catalogue is still loading
   * share one load.
   */
  private catalogo?: Promise<Catalogo>;
  /** What was typed or pasted last, until products were found in it. */
  private textInput = '';

  /** How much of the list is looked up; undefined while none is. */
  protected readonly progresso = signal<{ feitas: number; total: number } | undefined>(undefined);
  protected readonly importou = computed(() => this.contadores().some(({ linhas }) => linhas > 0));
  /**
   * The order counts: `mostra` opens the first segment that has rows, so available products come
   * before the others.
   */
  protected readonly contadores = computed(() => [
    {
      valor: 'disponivel',
      linhas: this.excelDataDisponivel().length,
      texto: 'Itens disponíveis',
    },
    { valor: 'indisponivel', linhas: this.excelDataNaoDisponivel().length, texto: 'Itens indisponíveis' },
    { valor: 'naoEncontrado', linhas: this.excelDataNaoEncontrados().length, texto: 'Itens não encontrados' },
  ]);
  /** The order keeps the list, and this window shows them again. */
  protected readonly deFora = computed(
    () => this.excelDataNaoDisponivel().length + this.excelDataNaoEncontrados().length,
  );
  /** By product: how much of it the order already has. A kit keeps its own. */
  protected readonly noPedido = computed(() => {
    // Entries with a `kitId` are left out, so `retoma` still shows a product as missing when the
    // order has it only in a kit.
    const trocadas = this.pedidoUtil.produtosInseridosPedido().filter(({ kitId }) => !kitId);
    return new Map(trocadas.map(({ id, quantidadeComprada }) => [id, quantidadeComprada]));
  });

  /**
   * The arrow functions are needed: `touchAbrirAlterarItem` is a field that gets its value further
   * down, and is still undefined while this array is built.
   */
  protected readonly acoesDisponivel: readonly AcaoDaLinha<EntradaImportada>[] = [
    { texto: 'Trocar', faz: (entrada) => this.touchAbrirAlterarItem(entrada) },
    { texto: 'Tirar', faz: (entrada) => this.touchRemoverItem(entrada) },
  ];
  protected readonly acoesIndisponivel: readonly AcaoDaLinha<EntradaImportada>[] = [
    { texto: 'Trocar', faz: (entrada) => this.touchAbrirAlterarItem(entrada) },
    { texto: 'Tirar', faz: (entrada) => this.touchRemoverItemIndisponivel(entrada) },
  ];

  /**
   * Neither load is awaited; `retoma` comes to wait for the same catalogue promise inside
   * `confere`. It reads the required input `pedidoTemp`, which Angular has not set yet while the
   * constructor runs.
   */
  ngOnInit(): void {
    // Ready by the time the seller has picked his list; what fails here is tried again for that.
    this.carregaCatalogo().catch(() => undefined);
    void this.retoma();
  }

  protected touchSegmentChanged(segmento: unknown): void {
    this.segmentValue.set(segmento as Segmento);
  }

  /**
   * A menu closed without one of these two answers changes nothing.
   */
  protected async touchAbrirOpcoes(ancora: Event): Promise<void> {
    const opcao = await this.janelaService.abreJanela(OpcoesImportacaoComponent, {}, { ancora });
    if (opcao === 'planilha') await this.openFileDialog(PLANILHAS);
    if (opcao === 'texto') await this.touchColarTexto();
  }

  /**
   * Without a file nothing is read, and the list on show stays.
   */
  protected readonly openFileDialog = toque('ler a planilha!', async (fileType: string = PLANILHAS) => {
    const arquivo = await escolheArquivo(fileType);
    if (arquivo) await this.importa(await this.importExcel.importDataFromExcelCsv(arquivo));
  });

  protected readonly touchColarTexto = toque('ler o texto!', async () => {
    const digitado = await this.janelaService.abreJanela(
      TextoColadoComponent,
      { texto: this.textInput },
      { estilo: 'modalInternoCentro' },
    );
    // Kept also when the seller closes without importing, so that the next opening shows his text
    // again.
    if (digitado) this.textInput = digitado.texto;
    if (digitado?.importa) await this.processTextInput(digitado.texto);
  });

  /**
   * Blank text is ignored. The text is forgotten only after `importa` has returned true; when it
   * finds no products or throws, the seller gets his text back to correct it.
   */
  async processTextInput(textInput: string): Promise<void> {
    if (!textInput.trim()) return;
    this.textInput = textInput;
    // Pasted text counts as a file with a single sheet, which has no name.
    const dadosPlanilha = [await linhasColadas(textInput)];
    if (await this.importa({ dadosPlanilha, nomeFolhas: [] })) this.textInput = '';
  }

  /** False when there are no products in it. What was imported before stays until the new list is looked up. */
  async importa(planilha: Planilha, escolha: EscolhaDaLista = {}): Promise<boolean> {
    const { dadosPlanilha, nomeFolhas } = planilha;
    const catalogo = await this.carregaCatalogo();
    const lista = filterFromXls(dadosPlanilha, catalogo, escolha, nomeFolhas);
    const { naoPedidas, colunas, coluna, partes, escolhidas } = lista;
    // Where no row has a quantity, none of them is odd.
    const nenhumaQuantidade = lista.linhas.every(({ semQuantidade }) => semQuantidade);
    // `every` is also true for a list without rows, but the check below returns before the flag is
    // stored.
    const linhas = nenhumaQuantidade ? lista.linhas.map((linha) => comUnidades(linha, 1)) : lista.linhas;
    // Returns before any signal is set, so the earlier list stays on show. Rows that were read but
    // not wanted get their own message, as the file itself was understood.
    if (!linhas.length) {
      const texto = naoPedidas
        ? 'Essa lista não pede nenhum produto: estão todos cancelados ou sem quantidade.'
        : 'Não encontramos produtos nessa lista. Ela precisa de uma coluna com o código de barras ou o nome.';
      await this.messageService.alertaComOk('atencao', texto);
      return false;
    }
    // The signals of the old list are replaced only after this has succeeded; a failed lookup
    // leaves them as they were.
    const listas = await this.confere(linhas);
    // Undefined behind the last column, which ends the search for a better one.
    const seguinte = colunas[colunas.indexOf(coluna) + 1];
    // When the seller has named no column and the quantities found look like prices, the next
    // column is tried. With the columns "Quantidade" and "Pedido" and the first one taken, index 0
    // + 1 leads to "Pedido". The second call carries a column, so it cannot try a third. It also
    // gets the same `planilha`, which therefore still counts as new below.
    if (!escolha.coluna && coluna && seguinte && saoPrecos(listas.disponiveis)) {
      return this.importa(planilha, { ...escolha, coluna: seguinte });
    }
    this.mostra(listas);
    this.naoPedidas.set(naoPedidas);
    this.corrigida.set(false);
    this.nenhumaQuantidade.set(nenhumaQuantidade);
    // `leDeNovo` passes `this.planilha` itself, so the options survive a second reading. Building
    // them anew would lose the entry without a choice once a column is settled.
    if (planilha !== this.planilha) {
      // What the list was read as without a choice stays one.
      const texto = nenhumaQuantidade ? 'Nenhuma: entra 1 de cada' : 'Como está na lista';
      // Added only where columns are on offer and none was settled on: "Zona" and "Semanal" then
      // become three options.
      const semEscolha = colunas.length && !coluna ? [{ valor: '', texto }] : [];
      this.colunas.set([...semEscolha, ...colunas.map((titulo) => ({ valor: titulo, texto: titulo }))]);
    }
    this.colunaDaQuantidade.set(coluna);
    this.partes.set(partes);
    this.partesEscolhidas.set(escolhidas);
    // Stored after the comparison above, which still needs the previous object.
    this.planilha = planilha;
    this.linhas = linhas;
    return true;
  }

  /**
   * Passes the chosen parts along, since a new reading starts from the cells and would forget
   * them.
   */
  protected readonly touchColunaDaQuantidade = toque('ler as quantidades!', (coluna: string) =>
    this.leDeNovo({ coluna, partes: this.partesEscolhidas() }),
  );

  /**
   * Passes the chosen column along for the same reason.
   */
  protected readonly touchPartes = toque('ler essa parte da lista!', (partes: readonly string[]) =>
    this.leDeNovo({ coluna: this.colunaDaQuantidade(), partes }),
  );

  /**
   * Corrections live in the checked rows and not in `planilha`, so reading it again drops them;
   * the question is asked only once `corrigida` is set. After a refusal the copied array counts as
   * a new value for the signal, which compares by identity, although the parts in it are the same.
   */
  private async leDeNovo(escolha: EscolhaDaLista): Promise<void> {
    const texto = 'Ler a lista de novo? O que você corrigiu nela será perdido.';
    if (!this.corrigida() || (await this.messageService.alertaComRetorno('atencao', texto, 'Ler'))) {
      await this.importa(this.planilha, escolha);
    } else {
      // The field shows again what was read.
      this.partesEscolhidas.update((partes) => [...partes]);
    }
  }

  /** What the last list asked for and the order has not got. */
  private readonly retoma = toque('abrir a última lista!', async () => {
    // This is the text that `aplicarEscolhido` has stored. An order without one yields an empty
    // array, and the window opens without a list.
    const linhas = JSON.parse(this.pedidoTemp().itensPlanilha || '[]') as LinhaDeBusca[];
    if (!linhas.length) return;
    const listas = await this.confere(linhas);
    // All rows are kept, though only a part is shown. If three of five products are already in the
    // order, two appear, but applying them stores the rows of all five again.
    this.linhas = linhas;
    const faltam = listas.disponiveis.filter(({ produtoId }) => !this.noPedido().has(produtoId));
    this.mostra({ ...listas, disponiveis: faltam });
    // Has to follow `mostra`, which resets the flag; it stays false when nothing is left to show.
    this.retomada.set(this.importou());
  });

  /**
   * Progress is set to 0 before the catalogue is awaited, so that it shows from the start, and is
   * cleared even when the lookup throws.
   */
  private async confere(linhas: readonly LinhaDeBusca[]): Promise<ListasConferidas> {
    const anda = (feitas: number) => this.progresso.set({ feitas, total: linhas.length });
    anda(0);
    try {
      // The `await` is needed: with a bare `return` the `finally` block would clear the progress
      // while the lookup is still running.
      return await this.confereItens.modeloEanQuantidade(linhas, await this.carregaCatalogo(), this.pedidoTemp(), anda);
    } finally {
      this.progresso.set(undefined);
    }
  }

  private mostra({ disponiveis, indisponiveis, naoEncontrados }: ListasConferidas): void {
    this.retomada.set(false);
    this.excelDataDisponivel.set(disponiveis);
    this.excelDataNaoDisponivel.set(indisponiveis);
    this.excelDataNaoEncontrados.set(naoEncontrados);
    // Reads `contadores`, so it has to come after the three lists are set. With all of them empty
    // the available segment opens.
    this.segmentValue.set((this.contadores().find(({ linhas }) => linhas > 0)?.valor ?? 'disponivel') as Segmento);
  }

  touchRemoverItem({ item, search, linhas }: EntradaImportada): void {
    // A second tap on an entry that is already gone must not add another row to those not found.
    if (!this.excelDataDisponivel().some((entrada) => entrada.item.id === item.id)) return;
    this.excelDataDisponivel.update((entradas) => entradas.filter((entrada) => entrada.item.id !== item.id));
    this.naoInsere(search, linhas);
  }

  /**
   * Works like `touchRemoverItem` on the other list, but names the row by the product found and
   * not by the text that was searched.
   */
  touchRemoverItemIndisponivel({ item, linhas }: EntradaImportada): void {
    if (!this.excelDataNaoDisponivel().some((entrada) => entrada.item.id === item.id)) return;
    this.excelDataNaoDisponivel.update((entradas) => entradas.filter((entrada) => entrada.item.id !== item.id));
    this.naoInsere(item.nome, linhas);
  }

  /** The seller says which product a row means. */
  protected readonly touchAbrirAlterarItem = toque(
    'trocar o produto!',
    async (linha: EntradaImportada | LinhaNaoEncontrada) => {
      // Only a row with a product has `item`; one that was not found offers its own name as the
      // text to start from.
      const texto = 'item' in linha ? linha.item.nome : linha.nome;
      const entrada = await this.janelaService.abreJanela(AlteraItemComponent, {
        texto,
        catalogo: await this.carregaCatalogo(),
        pedidoTemp: this.pedidoTemp(),
      });
      // Closing without a product leaves the row, and `corrigida`, as they were.
      if (!entrada) return;
      await this.alteraItem(linha, entrada);
      this.corrigida.set(true);
    },
  );

  /** A product that the list already has takes the quantity on top. */
  private async alteraItem(linha: EntradaImportada | LinhaNaoEncontrada, nova: EntradaImportada): Promise<void> {
    const antes = this.excelDataDisponivel();
    // The row itself is excluded, so choosing the product that it already has does not count its
    // quantity twice.
    const igual = antes.find((entrada) => entrada !== linha && entrada.produtoId === nova.produtoId);
    // Maps each old row object to its copy with the chosen product. The same map serves the new
    // entry here and the rows to be saved at the end.
    const trocadas = new Map(linha.linhas.map((uma) => [uma, { ...uma, produtoId: nova.produtoId }]));
    // If the product is already listed with a row of 5 and the changed row asks for 3, the new
    // entry carries both rows.
    const pedida = comLinhas(nova, [...(igual?.linhas ?? []), ...trocadas.values()]);
    const [entrada] = await this.confereItens.comoEntram([pedida], await this.carregaCatalogo(), this.pedidoTemp());
    // Where the seller looks: in its row, or at the top.
    const todas = antes.some((outra) => outra === linha)
      ? antes.map((outra) => (outra === linha ? entrada : outra))
      : [entrada, ...antes];
    // The earlier entry of that product goes, as its rows are now part of the new one.
    this.excelDataDisponivel.set(todas.filter((outra) => outra !== igual));
    // `linha` may come from any of the lists; filtering by identity changes nothing where it is
    // absent.
    this.excelDataNaoDisponivel.update((entradas) => entradas.filter((outra) => outra !== linha));
    this.excelDataNaoEncontrados.update((linhas) => linhas.filter((outra) => outra !== linha));
    // The saved rows now name the chosen product, so the choice lasts beyond this window.
    this.linhas = this.linhas.map((uma) => trocadas.get(uma) ?? uma);
  }

  protected readonly touchQuantidade = toque('mudar a quantidade!', async (entrada: EntradaImportada) => {
    const { item, linhas, porCaixa, quantidadeEscrita } = entrada;
    // A quantity in the customer's words counts by the number read from it, and by the row's
    // `quantidade` where none can be read.
    const unidades = soma(linhas, (linha) => quantasDitas(linha.quantidadeEscrita) ?? linha.quantidade);
    // Rounds up to whole boxes: 30 units in boxes of 12 give 2.5, so 3 is suggested.
    const sugerida = Math.ceil(unidades / porCaixa);
    const pedida = quantidadeEscrita && html`O cliente pediu “${quantidadeEscrita}”.<br />`;
    const { botao, valores } = await this.messageService.pergunta({
      texto: html`<b>${item.nome}</b><br /><br />${pedida || ''}${rotuloDaQuantidade(porCaixa)}:`,
      campos: [{ name: 'quantidade', type: 'number', min: 1, placeholder: String(sugerida) }],
      botoes: ['Voltar', { text: 'Ok', cssClass: 'okButton' }],
    });
    if (botao !== 'Ok') return;
    // An empty field means the suggestion, which the seller has seen only as a placeholder.
    const digitada = Number(valores['quantidade'] || sugerida);
    // Turns away fractions and numbers below 1, and also NaN, which is no integer.
    if (!Number.isInteger(digitada) || digitada < 1) {
      await this.messageService.alertaComOk('atencao', 'Escolha uma quantidade a partir de 1.');
      return;
    }
    // Boxes go back to units here: 3 boxes of 12 become 36. One row based on the first replaces
    // all rows of the entry, so their quantities are not added again.
    await this.acerta(new Map([[entrada, [comUnidades(linhas[0], digitada * porCaixa)]]]));
  });

  /** What the seller has said of the list counts as if the customer had written it. */
  protected readonly acerta = toque('mudar as quantidades!', async (respostas: Respostas) => {
    const entradas = [...respostas].map(([entrada, linhas]) => comLinhas(entrada, linhas));
    const novas = await this.confereItens.comoEntram(entradas, await this.carregaCatalogo(), this.pedidoTemp());
    // Pairs old and new entries by position, so `comoEntram` has to answer in the order in which
    // it was asked.
    const nova = new Map([...respostas.keys()].map((entrada, i) => [entrada, novas[i]]));
    this.excelDataDisponivel.update((antes) => antes.map((entrada) => nova.get(entrada) ?? entrada));
    this.corrigida.set(true);
    const mudadas = new Set([...respostas.keys()].flatMap(({ linhas }) => linhas));
    // Rows are recognised by identity. The answered ones leave and their replacements go to the
    // end, so two rows that were merged into one are saved as one.
    this.linhas = [...this.linhas.filter((linha) => !mudadas.has(linha)), ...[...respostas.values()].flat()];
  });

  /**
   * Accounts without the choice of price go straight to saving. For the others the standard price
   * first drops what lies outside its limits, while the lowest price only marks the entries, and
   * the insertion passes that mark on.
   */
  readonly touchAplicarXls = toque('inserir os itens!', async () => {
    if (!this.integracaoDaConta.atual.importaComMenorPreco) return this.aplicarEscolhido(this.excelDataDisponivel());
    const { botao, valores } = await this.messageService.pergunta({
      imagem: 'checkRetornoPedido',
      texto: html`<b>IMPORTAR COM OPÇÃO DE:</b>`,
      campos: [
        { type: 'radio', label: 'PREÇO PADRÃO', value: 'precoPadrao' },
        { type: 'radio', label: 'MENOR PREÇO', value: 'menorPreco' },
      ],
      botoes: [{ text: 'Ok', cssClass: 'okButton' }],
    });
    // Dismissing the question inserts nothing and leaves the window open.
    if (!botao) return;
    if (valores['valor'] === 'precoPadrao') this.atualizaDescontoPadrao();
    else this.excelDataDisponivel.update((entradas) => entradas.map((entrada) => ({ ...entrada, menorPreco: true })));
    // Read again, because either branch above may have replaced the entries.
    await this.aplicarEscolhido(this.excelDataDisponivel());
  });

  /**
   * Saves before closing, so that a failed save leaves the window open with its list. The rows
   * saved include those without an available product, which `retoma` looks up again later.
   */
  private async aplicarEscolhido(entradas: readonly EntradaImportada[]): Promise<void> {
    const itensPlanilha = JSON.stringify(this.linhas);
    await this.pedidoUtil.salvarPedidoTemp({ itensPlanilha }, this.pedidoUtil.pedidosTempMultiempresa());
    await this.janela.fecha(entradas);
  }

  /** Leaves out what the price does not allow in that quantity, and says so once the window is gone. */
  private atualizaDescontoPadrao(): void {
    const entradas = this.excelDataDisponivel();
    // A limit of 0 means that there is none: with a minimum of 10 and a maximum of 0, 6 units are
    // left out and 500 pass.
    const abaixo = entradas.filter((e) => e.quantidadeMinima > 0 && e.quantidadeSolicitada < e.quantidadeMinima);
    const acima = entradas.filter((e) => e.quantidadeMaxima > 0 && e.quantidadeSolicitada > e.quantidadeMaxima);
    if (!abaixo.length && !acima.length) return;
    this.excelDataDisponivel.set(entradas.filter((entrada) => !abaixo.includes(entrada) && !acima.includes(entrada)));
    setTimeout(() => void this.alertStatusProduto(abaixo, acima), 1000);
  }

  private alertStatusProduto(
    abaixo: readonly EntradaImportada[],
    acima: readonly EntradaImportada[],
  ): Promise<unknown> {
    const linha = (produtoId: number, lado: string, limite: number) =>
      html`<b>Cód. ${produtoId}</b> - Quantidade <text>${lado}</text>: <b>${limite} un.</b><br /><br />`;
    return this.messageService.pergunta({
      subHeader: conta(abaixo.length + acima.length, 'ITEM NÃO INSERIDO', 'ITENS NÃO INSERIDOS'),
      texto: html`${abaixo.map((e) => linha(e.produtoId, 'ABAIXO do mínimo', e.quantidadeMinima))}${acima.map((e) =>
        linha(e.produtoId, 'ACIMA do máximo', e.quantidadeMaxima),
      )}`,
      botoes: ['Ok'],
    });
  }

  /**
   * Closes without a value, which `ImportaCotacao` takes as nothing to insert.
   */
  protected readonly touchVoltar = toque('sair da lista!', async () => {
    const texto = 'Sair sem inserir os itens? O que você corrigiu nesta lista será perdido.';
    if (await this.messageService.alertaComRetorno('atencao', texto, 'Sair')) await this.janela.fecha();
  });

  /**
   * Moves the entry to those not found, with the reason. `linhas` stays untouched, so the order
   * still keeps the removed rows.
   */
  private naoInsere(nome: string, removidas: readonly LinhaDeBusca[]): void {
    this.corrigida.set(true);
    this.excelDataNaoEncontrados.update((linhas) => [...linhas, semProduto(removidas, nome, 'Tirado da lista')]);
  }

  private carregaCatalogo(): Promise<Catalogo> {
    // A rejected promise is dropped, or every later call would fail with the same error. The
    // handler runs after the assignment, so its undefined is not overwritten, and the error still
    // reaches whoever is waiting.
    this.catalogo ??= this.confereItens.carregaCatalogo().catch((erro: unknown) => {
      this.catalogo = undefined;
      throw erro;
    });
    return this.catalogo;
  }
}
