import { Component, computed, inject, input, type OnInit, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../public/lib/zumel/html';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { LoaderService } from '../../../public/lib/zumel/loader.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { type Escolhas, type SecaoDeFiltro, SecoesComponent } from '../../../public/lista/secoes.component';
import { TextosDoFiltroComponent } from '../textos-do-filtro/textos-do-filtro.component';
import { CHAVE_DA_ORDEM, type ContextoDaBusca, CONTEXTOS } from './contextos';
import { ListasDaBusca } from './listas-da-busca';

/** What the window answers, and keeps for the next time. */
export interface FiltroDaBusca {
  ordernar: string;
  filtros: readonly string[];
  escolhas: Escolhas;
  /** All that is chosen, in words. */
  descricao: string;
}

/** How a list of clients is sorted and narrowed, in the client list and in the client reports. */
@Component({
  selector: 'app-busca-cliente',
  templateUrl: './busca-cliente.component.html',
  imports: [
    CabecalhoComponent,
    IonButton,
    IonContent,
    IonFooter,
    IonItem,
    IonLabel,
    SecoesComponent,
    TextosDoFiltroComponent,
  ],
})
export class BuscaClienteComponent implements OnInit {
  readonly janela = inject<Janela<FiltroDaBusca>>(Janela);
  private readonly listasDaBusca = inject(ListasDaBusca);
  private readonly loaderService = inject(LoaderService);
  private readonly messageService = inject(MessageService);
  private readonly flags = inject(ValidaFlagsUtil);

  readonly contexto = input.required<keyof typeof CONTEXTOS>();
  /** The sales channels that the report met. */
  readonly tipoCanalVenda = input<readonly string[]>([]);
  /** What narrows the list now; the window begins with it. */
  readonly atual = input<FiltroDaBusca>();

  protected readonly escolhas = signal<Escolhas>({});
  protected readonly filtroDefinido = signal<readonly string[]>([]);
  private readonly listas = signal<readonly SecaoDeFiltro[]>([]);
  private readonly textosDoFiltro = viewChild(TextosDoFiltroComponent);
  /** Shown in the place of everything else while the seller chooses suppliers. */
  protected readonly listaFornecedores = signal<SecaoDeFiltro | undefined>(undefined);

  protected readonly config = computed<ContextoDaBusca>(() => CONTEXTOS[this.contexto()]);
  protected readonly secoes = computed(() => {
    const canais = this.tipoCanalVenda().map((canal) => ({ valor: canal, texto: canal || 'Sem canal' }));
    return [
      { chave: 'tipoOrdemSelecionada', titulo: 'Ordenar por', opcoes: this.ordens() },
      ...(this.config().secoes ?? []),
      { chave: 'tipoCanalVendaSelecionado', titulo: 'Canal de venda', opcoes: canais },
      ...this.listas(),
    ].filter(({ opcoes }) => opcoes.length);
  });
  protected readonly msgButtonFornecedor = computed(() =>
    this.escolhas()['fornecedoresSelecionados']?.length ? 'Aplicar fornecedor' : 'Voltar',
  );

  async ngOnInit(): Promise<void> {
    const { chave, restaura } = this.config();
    const guardado = restaura && localStorage.getItem(chave);
    const antes = this.atual() ?? (guardado ? (JSON.parse(guardado) as FiltroDaBusca) : undefined);
    if (antes) {
      const { ordernar, filtros, escolhas } = antes;
      this.escolhas.set({ ...escolhas, tipoOrdemSelecionada: [ordernar] });
      this.filtroDefinido.set(filtros);
    }
    if (this.contexto() === 'clientesFiltro') this.listas.set(await this.listasDaBusca.doCliente());
  }

  /** Everything goes: a supplier without his text would narrow a report that says nothing of it. */
  protected touchLimparFiltro(): void {
    localStorage.removeItem(this.config().chave);
    this.escolhas.set({});
    this.filtroDefinido.set([]);
  }

  protected async touchExibirListaFornecedores(): Promise<void> {
    try {
      this.listaFornecedores.set(await this.loaderService.durante(() => this.listasDaBusca.fornecedores()));
    } catch (erro) {
      console.error(erro);
      const texto = html`<b>Erro ao buscar a lista de <text>Fornecedores</text>!</b>`;
      await this.messageService.alertaComOk('error', texto);
    }
  }

  protected touchVoltarParaFiltro(): void {
    const nomes = new Set(this.listaFornecedores()?.opcoes.map(({ valor }) => valor.toUpperCase()));
    this.listaFornecedores.set(undefined);
    // The text of one who is no longer chosen would search the clients for his name.
    const outros = this.filtroDefinido().filter((texto) => !nomes.has(texto.toUpperCase()));
    this.filtroDefinido.set([...outros, ...(this.escolhas()['fornecedoresSelecionados'] ?? [])]);
  }

  /** A supplier whose text goes is no longer chosen. */
  protected mudaTextos(textos: readonly string[]): void {
    this.filtroDefinido.set(textos);
    this.escolhas.update(({ fornecedoresSelecionados = [], ...outras }) => ({
      ...outras,
      fornecedoresSelecionados: fornecedoresSelecionados.filter((fornecedor) => textos.includes(fornecedor)),
    }));
  }

  protected async touchAplicar(): Promise<void> {
    await this.textosDoFiltro()?.terminaDeDigitar();
    const filtros = this.filtroDefinido();
    // Of the choices kept from another account, only those on offer here count.
    const escolhidas = this.secoes().map(({ chave, opcoes }) => ({
      chave,
      opcoes: opcoes.filter(({ valor }) => this.escolhas()[chave]?.includes(valor)),
    }));
    // What leaves clients out comes first: a small screen shows no more than the beginning.
    const ordena = (chave: string) => Number(['tipoOrdemSelecionada', CHAVE_DA_ORDEM].includes(chave));
    const textos = escolhidas
      .toSorted((a, b) => ordena(a.chave) - ordena(b.chave))
      .flatMap(({ chave, opcoes }) =>
        opcoes.map(({ texto }) => (chave === 'tipoOrdemSelecionada' ? `por ${texto}` : texto)),
      );
    const escolhas: Escolhas = {
      fornecedoresSelecionados: this.escolhas()['fornecedoresSelecionados'] ?? [],
      ...Object.fromEntries(escolhidas.map(({ chave, opcoes }) => [chave, opcoes.map(({ valor }) => valor)])),
    };
    const filtro = {
      ordernar: escolhas['tipoOrdemSelecionada']?.[0] ?? '',
      filtros,
      escolhas,
      descricao: [...filtros, ...textos].join(', '),
    };
    localStorage.setItem(this.config().chave, JSON.stringify(filtro));
    await this.janela.fecha(filtro);
  }

  private ordens() {
    const ordens = Object.entries(this.config().ordens ?? {}).map(([texto, valor]) => ({ valor, texto }));
    return ordens.filter(({ valor }) => valor !== 'clienteFoco' || this.flags.usaRegraPadraoZendara);
  }
}
