import {
  Component,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  model,
  output,
  signal,
  untracked,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { BotaoVozComponent } from '../../../public/aparelho/botao-voz.component';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { FichaComponent } from '../../../public/lista/ficha.component';
import { FichasComponent } from '../../../public/lista/fichas.component';
import { type AcaoDaLinha, LinhaComponent } from '../../../public/lista/linha.component';
import { Lista } from '../../../public/lista/lista';
import { ListaComponent } from '../../../public/lista/lista.component';
import { OPCOES_DE_BUSCA, type OpcaoDeBusca, preparaBusca } from '../../regras/busca-clientes';
import { type ClienteDaLista, ClienteRepository } from '../../repositories/cliente.repository';
import type { FiltroClientes } from '../../repositories/filtro-clientes';
import { ChecagensDoCliente } from '../../util/checagens-do-cliente';
import { ClienteUtil, type CampoDaBuscaDeClientes } from '../../util/cliente.util';
import { SinaisDoClienteComponent } from './sinais-do-cliente.component';

/** A view of the list that the next search leaves. */
export interface RecorteDeClientes {
  titulo: string;
  filtro?: FiltroClientes;
  /** A key of `ORDEM_DE_CLIENTES`. */
  ordem?: string;
  /** The clients that hold any of them, wherever a search can look. */
  textos?: readonly string[];
}

const NO_CAMPO: Record<OpcaoDeBusca, string> = {
  'Código / CNPJ': 'no código',
  'Razão / Fantasia': 'no nome',
  Endereço: 'no endereço',
  Bairro: 'no bairro',
  'Cidade / UF': 'na cidade',
};

/** The clients of a seller with their search: to look at, to choose one, or to mark several. */
@Component({
  selector: 'app-clientes',
  templateUrl: './clientes.component.html',
  styleUrl: './clientes.component.css',
  host: { class: 'pagina' },
  imports: [
    BotaoVozComponent,
    FichaComponent,
    FichasComponent,
    IonButton,
    IonSearchbar,
    LinhaComponent,
    ListaComponent,
    SinaisDoClienteComponent,
  ],
})
export class ClientesComponent {
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly checagensDoCliente = inject(ChecagensDoCliente);
  private readonly messageService = inject(MessageService);
  private readonly flags = inject(ValidaFlagsUtil);
  protected readonly clienteUtil = inject(ClienteUtil);

  readonly vendedorId = input.required<number>();
  /** Holds for every view of the list. */
  readonly filtro = input<FiltroClientes>({});
  /** Said when the seller has none at all. */
  readonly semClientes = input('Nenhum cliente encontrado para a sua pesquisa.');
  /** Where the search looks can be chosen; else it looks everywhere. */
  readonly comOpcoes = input(true);
  readonly recorte = model<RecorteDeClientes>();
  /** The first is in sight without a swipe. */
  readonly acoes = input<readonly AcaoDaLinha<ClienteDaLista>[]>([]);
  /** Those that carry a tick; without a list nothing can be marked. */
  readonly marcados = input<readonly ClienteDaLista[]>();
  readonly tocado = output<ClienteDaLista>();

  protected readonly texto = linkedSignal<RecorteDeClientes | undefined, string>({
    source: this.recorte,
    computation: (recorte, antes) => (recorte ? '' : (antes?.value ?? '')),
  });
  protected readonly comAlvaraVencido = signal<ReadonlySet<number>>(new Set());
  protected readonly lista = new Lista(() => {
    const { filtro, ordem } = this.recorte() ?? {};
    return this.clienteRepository.findAllWithEnderecoTitulo(this.vendedorId(), { ...this.filtro(), ...filtro }, ordem);
  });
  private readonly busca = computed(() => {
    const marcadas = this.clienteUtil.opcoesDeFiltro().flatMap(({ val, isChecked }) => (isChecked ? val : []));
    // A choice made on another list holds only where it can be seen.
    const escolhe = this.comOpcoes() && !this.recorte()?.textos?.length;
    return preparaBusca(this.lista.linhas(), escolhe ? marcadas : OPCOES_DE_BUSCA);
  });
  protected readonly visiveis = computed(() => this.busca()(this.texto(), ...(this.recorte()?.textos ?? [])));
  /** Where a search that has found nothing can still look. */
  protected readonly outrosCampos = computed(() =>
    this.comOpcoes() && this.texto().trim() ? this.clienteUtil.opcoesDeFiltro().filter((o) => !o.isChecked) : [],
  );
  protected readonly vazia = computed(() =>
    this.lista.linhas().length || this.recorte()
      ? 'Nenhum cliente encontrado para a sua pesquisa.'
      : this.semClientes(),
  );
  protected readonly NO_CAMPO = NO_CAMPO;
  private readonly idsMarcados = computed(() => new Set(this.marcados()?.map(({ id }) => id)));

  constructor() {
    effect(() => {
      this.vendedorId();
      this.filtro();
      this.recorte();
      untracked(() => {
        // The rows of the former view answer no search.
        this.lista.linhas.set([]);
        void this.lista.carrega();
      });
    });
    void this.marcaAlvarasVencidos();
  }

  /** Every search begins with all clients. */
  protected filtrarItens(texto: string): void {
    this.recorte.set(undefined);
    this.texto.set(texto);
    this.clienteUtil.checkIsNumber(texto);
    if (!texto) void this.messageService.usaToast('O campo está vazio', undefined, 'bottom');
  }

  protected touchFichas(fichas: readonly CampoDaBuscaDeClientes[]): void {
    this.clienteUtil.opcoesDeFiltro.set(fichas);
    this.clienteUtil.checkIfFiltroSelecionado();
  }

  /** Looks there, and nowhere else. */
  protected touchProcurarEm(campo: CampoDaBuscaDeClientes): void {
    this.clienteUtil.opcoesDeFiltro.update((fichas) =>
      fichas.map((ficha) => ({ ...ficha, isChecked: ficha.val === campo.val })),
    );
  }

  protected fatos({ id, cpfCnpj, cidade, uf, transportadora }: ClienteDaLista): string[] {
    const linhas = [[cpfCnpj], [id, cidade && `${cidade} / ${uf}`, transportadora]];
    return linhas.map((partes) => partes.filter(Boolean).join(' · '));
  }

  protected marcado({ id }: ClienteDaLista): boolean {
    return this.idsMarcados().has(id);
  }

  /** The list shows without these marks when they cannot be read. */
  private async marcaAlvarasVencidos(): Promise<void> {
    if (!this.flags.sinalizaDocumentacaoVencidaListaCliente) return;
    try {
      this.comAlvaraVencido.set(await this.checagensDoCliente.clientesComAlvaraVencido());
    } catch (erro) {
      console.error('Os documentos vencidos não foram lidos', erro);
    }
  }
}
