/*
 * Lets the seller narrow and sort the product search or, with `exibeResumoProdutos`, choose how an
 * order's items are grouped. Changes gather in the `filtro` signal, which starts from the last
 * stored filter, while the search options live in `ProdutoUtil`. Applying joins the two, stores
 * the result and closes the window with it. Lists of names open in a second window, whose answer
 * is merged back into `filtro`.
 */
import { Component, computed, inject, input, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { addIcons } from 'ionicons';
import { barcodeOutline } from 'ionicons/icons';
import { LeitorCodigoBarras } from '../../../public/aparelho/leitor-codigo-barras';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../public/lib/zumel/html';
import { Janela, JanelaService } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { FichasComponent } from '../../../public/lista/fichas.component';
import { FiltroComponent } from '../../../public/lista/filtro.component';
import type { Agrupamento } from '../../repositories/resumo-de-itens';
import { ProdutoUtil } from '../../util/produto.util';
import { TextosDoFiltroComponent } from '../textos-do-filtro/textos-do-filtro.component';
import {
  type ConfigFiltro,
  esqueceFiltro,
  guardaFiltro,
  NOME_DA_ORDEM,
  SEM_FILTRO,
  TIPOS_DE_MEDICAMENTO,
  ultimoFiltro,
} from './config-filtro';
import { type ListaDeNomes, ListasDoFiltro } from './listas-do-filtro';

addIcons({ barcodeOutline });

/** How the items of an order are added up; empty when the seller leaves it open. */
export interface AgrupamentoEscolhido {
  resumoSelecionado: Agrupamento | '';
}

const RESUMOS = [
  { texto: 'Por Políticas', valor: 'tabPreco.descricao' },
  { texto: 'Por Fornecedores', valor: 'fab.nome' },
] as const;

/**
 * The entries keep the order in which the names are declared, so Nome, whose key is the empty
 * string, comes first.
 */
const ORDENS = Object.entries(NOME_DA_ORDEM).map(([valor, texto]) => ({ valor, texto }));

/**
 * Gives lists of a single choice a way back to no choice; its empty value is removed again in
 * `touchExibirLista`.
 */
const TODOS = { valor: '', texto: 'Todos' };

/** How the product search is narrowed and sorted, or how the items of an order are added up. */
@Component({
  selector: 'app-busca-produto',
  templateUrl: './busca-produto.component.html',
  imports: [
    CabecalhoComponent,
    FichasComponent,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonRadio,
    IonRadioGroup,
    IonToggle,
    TextosDoFiltroComponent,
  ],
})
export class BuscaProdutoComponent {
  readonly janela = inject<Janela<ConfigFiltro | AgrupamentoEscolhido>>(Janela);
  private readonly janelaService = inject(JanelaService);
  private readonly messageService = inject(MessageService);
  private readonly leitor = inject(LeitorCodigoBarras);
  protected readonly produtoUtil = inject(ProdutoUtil);
  private readonly listasDoFiltro = inject(ListasDoFiltro);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);

  readonly exibeFiltro = input(true);
  readonly exibeResumoProdutos = input(false);
  /** The city of the order's client is known. */
  readonly comCliente = input(false);

  protected readonly RESUMOS = RESUMOS;
  protected readonly ORDENS = ORDENS;
  /**
   * The empty entry in front stands for no restriction, the same value that `SEM_FILTRO` has.
   */
  protected readonly TIPOS_DE_MEDICAMENTO = ['', ...TIPOS_DE_MEDICAMENTO];
  /**
   * Follows the search options: when they change in `ProdutoUtil`, the lists on offer are computed
   * again.
   */
  protected readonly listas = computed(() => this.listasDoFiltro.da(this.produtoUtil.opcoesDeFiltro()));
  protected readonly comMedicamentos = computed(() => this.validaFlagsUtil.ramoAtuacao !== 'AUTOMOTIVO');
  /**
   * A working copy: closing the window without applying leaves the stored filter as it was.
   */
  protected readonly filtro = signal(ultimoFiltro());
  private readonly textosDoFiltro = viewChild(TextosDoFiltroComponent);
  protected readonly tipoResumoSelecionado = signal<AgrupamentoEscolhido['resumoSelecionado']>('');

  protected muda(mudanca: Partial<ConfigFiltro>): void {
    this.filtro.update((filtro) => ({ ...filtro, ...mudanca }));
  }

  protected readonly touchLerCodigo = toque('ler o código de barras!', async () => {
    const codigo = await this.leitor.buscandoCodigo();
    // The code read is added as if it had been typed; when the reader brings none, the texts stay
    // as they are.
    if (codigo) await this.textosDoFiltro()?.touchAddDescricaoFiltro(codigo.text);
  });

  protected async touchExibirLista(lista: ListaDeNomes): Promise<void> {
    const chave = 'nomes';
    let nomes: string[];
    try {
      // The names are read before the second window opens, so a failure ends in a message and
      // leaves the filter untouched.
      nomes = await lista.nomes();
    } catch (erro) {
      console.error(erro);
      const texto = html`<b>Erro ao buscar a lista de <text>${lista.noErro ?? lista.titulo}</text>!</b>`;
      return this.messageService.alertaComOk('error', texto);
    }
    const opcoes = nomes.map((nome) => ({ valor: nome, texto: nome }));
    const escolhas = await this.janelaService.abreJanela(FiltroComponent, {
      titulo: lista.titulo,
      aplicar: lista.aplicar,
      secoes: [{ chave, opcoes: lista.multipla ? opcoes : [TODOS, ...opcoes], multipla: lista.multipla }],
      escolhas: { [chave]: lista.escolhidos(this.filtro()) },
    });
    if (escolhas) this.filtro.set(lista.escolhe(this.filtro(), (escolhas[chave] ?? []).filter(Boolean)));
  }

  protected touchLimparFiltro(): void {
    // Clearing takes effect in storage at once, without waiting for Aplicar, and the window stays
    // open.
    esqueceFiltro();
    this.filtro.set(SEM_FILTRO);
    this.produtoUtil.limpaOpcoes();
  }

  protected async touchAplicarFiltro(): Promise<void> {
    // Must come before `filtro` is read, or a text still in the field would be missing from the
    // answer.
    await this.textosDoFiltro()?.terminaDeDigitar();
    // A grouping is answered in its own shape and returns here, so the stored product filter is
    // not overwritten.
    if (this.exibeResumoProdutos()) return this.janela.fecha({ resumoSelecionado: this.tipoResumoSelecionado() });
    // The later keys replace those of the spread: best sellers of the city count only with a known
    // client, and the search options are the current ones, not those restored with the filter.
    const filtro = {
      ...this.filtro(),
      maisVendidosCidade: this.comCliente() && this.filtro().maisVendidosCidade,
      opcoesDeFiltro: this.produtoUtil.opcoesDeFiltro(),
    };
    guardaFiltro(filtro);
    return this.janela.fecha(filtro);
  }
}
