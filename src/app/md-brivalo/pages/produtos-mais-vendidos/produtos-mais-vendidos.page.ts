/*
 * Keeps one form for each tab in `formularios`, and `segmentValue` tells which of them is open.
 * Edits replace the array through `muda`, which also saves the draft, so that opening the page
 * again brings the tabs back. Typing a name loads suggestions from the products. Both exports take
 * the same path: validate the tabs, ask the seller, gather the complete products, then write the
 * document.
 */
import { Component, computed, inject, type OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { CampoNumeroComponent } from '../../../public/formulario/campo-numero/campo-numero.component';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../public/lib/zumel/html';
import { MessageService, type Pergunta } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { Lista } from '../../../public/lista/lista';
import { mensagemDe } from '../../../public/util/mensagem-de';
import { PdfFileUtil } from '../../documentos/pdf-file.util';
import { PlanilhaUtil } from '../../documentos/planilha.util';
import type { ProdutosMaisVendidosDTO } from '../../model/produtos-mais-vendidos.dto';
import { ProdutoRepository } from '../../repositories/produto.repository';
import { RascunhoDeFormulario } from '../cadastro/rascunho-de-formulario';

/** What is typed of a product. */
interface Formulario {
  nome: string;
  quantidade: number | null;
  valor: number | null;
}

/**
 * Several tabs may hold this same object. That works because `preenche` picks the tab by its index
 * and replaces the form with a copy, so this one must not be changed in place.
 */
const VAZIO: Formulario = { nome: '', quantidade: null, valor: null };
const SUGESTOES = 4;

/** A list of best sellers that the seller puts together for a client, as a spreadsheet or as a PDF. */
@Component({
  selector: 'app-produtos-mais-vendidos',
  templateUrl: './produtos-mais-vendidos.page.html',
  styleUrl: './produtos-mais-vendidos.page.css',
  imports: [
    CabecalhoComponent,
    CampoNumeroComponent,
    IonButton,
    IonContent,
    IonFooter,
    IonInput,
    IonSegment,
    IonSegmentButton,
    IonToolbar,
  ],
})
export class ProdutosMaisVendidosPage implements OnInit {
  private readonly messageService = inject(MessageService);
  private readonly pdfFileUtil = inject(PdfFileUtil);
  private readonly planilhaUtil = inject(PlanilhaUtil);
  private readonly produtoRepository = inject(ProdutoRepository);

  /** One tab for each. */
  protected readonly formularios = signal<readonly Formulario[]>([VAZIO]);
  protected readonly segmentValue = signal('produto1');
  /**
   * Tabs are named from 1 and the array counts from 0: 'produto2' gives 1. The names have to keep
   * this form, or the open form is not found.
   */
  private readonly lugar = computed(() => Number(this.segmentValue().replace('produto', '')) - 1);
  protected readonly formulario = computed(() => this.formularios()[this.lugar()]);
  /**
   * Filled just before a document is written; the two export callbacks read it when they run.
   */
  private produtosMaisVendidos: ProdutosMaisVendidosDTO[] = [];

  /** Products whose name begins to be typed. */
  protected readonly sugestoes = new Lista(async () => {
    const texto = this.formulario().nome.trim();
    return texto
      ? this.produtoRepository.findAllMultiEmpresaComFiltro({ texto, comecaCom: true, limite: SUGESTOES }, '')
      : [];
  });

  /** The list waits while the seller looks a price up elsewhere. */
  protected readonly rascunho = new RascunhoDeFormulario<{ produtos: readonly Formulario[] }>();

  /**
   * A draft without products leaves the single blank tab as it is. The open tab remains the first
   * one.
   */
  async ngOnInit(): Promise<void> {
    this.produtosMaisVendidos = [];
    const { produtos } = await this.rascunho.abre('mais vendidos');
    if (produtos?.length) this.formularios.set(produtos);
  }

  /**
   * Takes the tab's name from code or the event of the segment. The suggestions belong to the name
   * typed in the tab that is left, so they go away with it.
   */
  touchSegmentChanged(escolha: string | { detail: { value?: unknown } }): void {
    this.segmentValue.set(typeof escolha === 'string' ? escolha : String(escolha.detail.value));
    this.sugestoes.linhas.set([]);
  }

  /**
   * Changes made by the seller go through here, so that the screen and the draft stay alike. The
   * saving is not waited for.
   */
  private muda(formularios: readonly Formulario[]): void {
    this.formularios.set(formularios);
    void this.rascunho.guarda({ produtos: formularios });
  }

  protected readonly comecou = computed(() => this.formularios().some(comecado));

  protected readonly touchNovaLista = toque('começar outra lista!', async () => {
    const texto = 'Começar outra lista? Os produtos desta saem da tela.';
    if (!(await this.messageService.alertaComRetorno('atencao', texto, 'Nova lista'))) return;
    // The draft goes first, and the signal is then set directly: `muda` would save a draft again
    // right after this one was deleted.
    await this.rascunho.apaga();
    this.formularios.set([VAZIO]);
    this.touchSegmentChanged('produto1');
  });

  /**
   * The form is added before its tab is opened, since the number of the new tab is the new length:
   * with two forms, the third opens as 'produto3'.
   */
  protected touchAdicionar(): void {
    this.muda([...this.formularios(), VAZIO]);
    this.touchSegmentChanged(`produto${this.formularios().length}`);
  }

  /**
   * Only the form of the open tab is copied with the change; the others stay the same objects.
   */
  protected preenche(mudanca: Partial<Formulario>): void {
    this.muda(
      this.formularios().map((formulario, i) => (i === this.lugar() ? { ...formulario, ...mudanca } : formulario)),
    );
  }

  /**
   * The name is stored first, because the suggestions read it from the open form and not from an
   * argument.
   */
  protected digitaNome(nome: string): void {
    this.preenche({ nome });
    void this.sugestoes.carrega();
  }

  /**
   * Stores the full name and empties the suggestions without a new search, which would offer the
   * chosen name again.
   */
  protected escolheProduto(nome: string): void {
    this.preenche({ nome });
    this.sugestoes.linhas.set([]);
  }

  protected readonly touchGerarPlanilha = toque('gerar a planilha!', () =>
    this.exporta('a PLANILHA', { imagem: 'panilha' }, () =>
      this.planilhaUtil.geraPlanilhaProdutosMaisVendidosCSV(this.produtosMaisVendidos),
    ),
  );

  protected readonly touchGerarPdf = toque('gerar o PDF!', () =>
    this.exporta('o PDF', { imagem: 'pdfCreate', animada: true }, () =>
      this.pdfFileUtil.criarPdfProdutosMaisVendidos(this.produtosMaisVendidos),
    ),
  );

  /**
   * Anything but 'Sim' ends it without a document. A failure while gathering or writing is logged
   * and told to the seller, and goes no further.
   */
  private async exporta(
    documento: string,
    figura: Pick<Pergunta, 'imagem' | 'animada'>,
    escreve: () => Promise<void>,
  ): Promise<void> {
    if (!(await this.validaFormulario())) return;
    const texto = html`<b>Você deseja gerar ${documento} para envio desses produtos?</b>`;
    const botoes = ['Não', { text: 'Sim', cssClass: 'okButton' }];
    if ((await this.messageService.pergunta({ ...figura, texto, botoes })).botao !== 'Sim') return;
    try {
      // Has to come before `escreve`, which takes the products from the field that this fills.
      this.montaArrayDeProdutos();
      await escreve();
    } catch (erro) {
      console.error(documento, erro);
      const falha = `Desculpe, não conseguimos gerar ${documento} dos produtos mais vendidos!`;
      await this.messageService.errorLoading(`${falha} ${mensagemDe(erro)}`);
    }
  }

  /** Opens the first tab where something is missing. One in which nothing was typed is no product. */
  private async validaFormulario(): Promise<boolean> {
    // With a complete tab, one that lacks a price and a blank one, `falta` is 1 and 'produto2'
    // opens. When all are blank it is -1: there is nothing to export, so the first tab opens with
    // the same notice.
    const formularios = this.formularios();
    const falta = formularios.findIndex((formulario) => comecado(formulario) && !completo(formulario));
    if (falta < 0 && formularios.some(comecado)) return true;
    this.touchSegmentChanged(`produto${Math.max(falta, 0) + 1}`);
    await this.messageService.alertaComOk('atencao', 'Preencha o produto, a quantidade e o preço!');
    return false;
  }

  /**
   * Drops the blank tabs; after the validation no other kind is incomplete.
   */
  private montaArrayDeProdutos(): void {
    this.produtosMaisVendidos = this.formularios().filter(completo);
  }
}

/**
 * A name of spaces, a quantity of 0 or a price of 0 counts as not typed.
 */
function comecado({ nome, quantidade, valor }: Formulario): boolean {
  return nome.trim() !== '' || Boolean(quantidade) || Boolean(valor);
}

/**
 * Zero is as incomplete as an empty field. The type predicate lets `filter` return products whose
 * numbers are no longer nullable.
 */
function completo(formulario: Formulario): formulario is ProdutosMaisVendidosDTO {
  const { nome, quantidade, valor } = formulario;
  return nome.trim() !== '' && Boolean(quantidade) && Boolean(valor);
}
