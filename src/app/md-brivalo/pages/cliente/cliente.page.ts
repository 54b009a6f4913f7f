import { Component, computed, inject, input, type OnInit, resource, signal } from '@angular/core';
import { Router } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { filterOutline } from 'ionicons/icons';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../public/lib/zumel/html';
import { Janela, JanelaService } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import type { AcaoDaLinha } from '../../../public/lista/linha.component';
import { mensagemDe } from '../../../public/util/mensagem-de';
import { BuscaClienteComponent, type FiltroDaBusca } from '../../components/busca-cliente/busca-cliente.component';
import { AcoesDoCliente } from '../../components/clientes/acoes-do-cliente';
import { ClientesComponent, type RecorteDeClientes } from '../../components/clientes/clientes.component';
import { veTodos } from '../../components/vendedores/ve-todos';
import { VendedoresComponent } from '../../components/vendedores/vendedores.component';
import type { VendedorModel } from '../../model/cliente.model';
import type { ClienteDaLista } from '../../repositories/cliente.repository';
import type { AtributoDeCliente, FiltroClientes } from '../../repositories/filtro-clientes';
import { VendedorRepository } from '../../repositories/vendedor.repository';
import type { PedidoParaClone } from '../../util/checagens-do-cliente';
import { AbrePedido } from '../pedido/abre-pedido';
import { CloneParaClientes } from './clone-para-clientes';
import { type LugarDosClientes, LugarDosClientesComponent } from './lugar-dos-clientes.component';
import { ContaPipe } from '../../../public/util/conta.pipe';

addIcons({ filterOutline });

/** One client; those marked for new agenda entries; or the targets of a clone. */
export type ClientesEscolhidos =
  ClienteDaLista | { listaClienteAgendamento: readonly ClienteDaLista[] } | readonly ClienteDaLista[];

/** The seller's clients, as a screen and as a window in which one or several are chosen. `EscolheClientes` opens it. */
@Component({
  selector: 'app-cliente',
  templateUrl: './cliente.page.html',
  styles: `
    p {
      margin: 0;
    }

    p,
    app-vendedores:has(*) {
      display: block;
      padding: 0 var(--beira) 10px;
    }

    app-vendedores:has(*) {
      padding-top: 6px;
    }
  `,
  imports: [
    CabecalhoComponent,
    ClientesComponent,
    ContaPipe,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    LugarDosClientesComponent,
    VendedoresComponent,
  ],
})
export class ClientePage implements OnInit {
  private readonly abrePedido = inject(AbrePedido);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly cloneParaClientes = inject(CloneParaClientes);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly janelaService = inject(JanelaService);
  private readonly messageService = inject(MessageService);
  private readonly router = inject(Router);
  private readonly vendedorRepository = inject(VendedorRepository);
  readonly janela = inject<Janela<ClientesEscolhidos>>(Janela, { optional: true });

  readonly permiteSelecaoMultipla = input(false);
  readonly pedidoParaClone = input<PedidoParaClone>();
  /** Whose clients are shown, when it is not the seller at work. Without one, a supervisor sees those of all sellers. */
  readonly vendedorSelecionado = input<number>();

  protected readonly recorte = signal<RecorteDeClientes | undefined>(undefined);
  private readonly escolhidos = signal<readonly ClienteDaLista[]>([]);
  /** Who orders the same again, as most do. His tick gives way to the first one that the seller sets. */
  private sugerido: ClienteDaLista | undefined;
  protected readonly marcados = computed(() =>
    this.pedidoParaClone() || this.permiteSelecaoMultipla() ? this.escolhidos() : undefined,
  );
  private readonly veTodos = veTodos();
  protected readonly vendedor = signal<VendedorModel | undefined>(undefined);
  /** 0 for all of them. */
  protected readonly vendedorId = computed(() => {
    const { vendedorId } = this.cargaInicialUtil.dadosGerais.vendedorEscolhido;
    return this.vendedorSelecionado() ?? (this.veTodos ? (this.vendedor()?.id ?? 0) : vendedorId);
  });
  /** Named, since the list looks like that of the seller at work. */
  protected readonly outroVendedor = resource({
    params: () => {
      const id = this.vendedorSelecionado();
      return id === this.cargaInicialUtil.dadosGerais.vendedorEscolhido.vendedorId ? undefined : id;
    },
    loader: ({ params: id }) => this.vendedorRepository.findOne(id),
  });
  protected readonly lugar = signal<LugarDosClientes>({});
  protected readonly filtro = computed<FiltroClientes>(() => ({
    tabelaPreco: this.pedidoParaClone(),
    primeiro: this.pedidoParaClone()?.clienteId,
    ...this.lugar(),
  }));
  protected readonly comFiltros = computed(() => !this.pedidoParaClone() || this.flags.exibeFiltroClienteClonePedido);

  protected readonly acoes: readonly AcaoDaLinha<ClienteDaLista>[] = this.janela
    ? []
    : [
        { texto: 'Novo Pedido', antes: true, faz: (cliente) => this.touchAbrirNovoPedido(cliente) },
        ...inject(AcoesDoCliente).oferece((recorte) => this.recorte.set(recorte)),
      ];

  ngOnInit(): Promise<void> {
    return this.sugereCliente();
  }

  private readonly sugereCliente = toque('carregar o cliente do pedido!', async () => {
    const pedido = this.pedidoParaClone();
    this.sugerido = pedido && (await this.cloneParaClientes.clienteDoPedido(pedido));
    if (this.sugerido) this.escolhidos.set([this.sugerido]);
  });

  private readonly touchAbrirNovoPedido = toque('abrir um novo pedido!', (cliente: ClienteDaLista) =>
    this.abrePedido.novoPedido(cliente),
  );

  protected async touchDetalharCliente(cliente: ClienteDaLista): Promise<void> {
    if (this.marcados()) this.marca(cliente);
    else if (this.janela) await this.janela.fecha(cliente);
    else await this.router.navigate(['/cliente', cliente.id]);
  }

  protected readonly touchOpcoesFiltro = toque('filtrar os clientes!', async () => {
    const filtro = await this.janelaService.abreJanela(BuscaClienteComponent, { contexto: 'clientesFiltro' });
    if (filtro) this.recorte.set(filtro.descricao ? recorteDe(filtro) : undefined);
  });

  protected readonly touchVoltarModal = toque('fechar a lista!', async () => {
    if (this.pedidoParaClone()) {
      const resposta = await this.cloneParaClientes.perguntaSemCliente();
      if (resposta === 'Manter Cliente') await this.clonaParaOMesmo();
      if (resposta === 'Cancelar Clone') await this.janela?.fecha();
    } else if (this.permiteSelecaoMultipla()) {
      await this.janela?.fecha({ listaClienteAgendamento: this.escolhidos() });
    } else await this.janela?.fecha();
  });

  protected readonly touchValidaClonePedidoClientesSelecionados = toque('clonar o pedido!', async () => {
    if (await this.cloneParaClientes.confirma(this.escolhidos())) await this.clonaPara(this.escolhidos());
  });

  private async clonaParaOMesmo(): Promise<void> {
    const pedido = this.pedidoParaClone()!;
    const cliente = await this.cloneParaClientes.clienteDoPedido(pedido);
    if (cliente) await this.clonaPara([cliente]);
    else
      await this.messageService.alertaComOk(
        'atencao',
        'O cliente do pedido não está mais neste aparelho. Escolha outro para o clone.',
      );
  }

  private async clonaPara(clientes: readonly ClienteDaLista[]): Promise<void> {
    try {
      const aceitos = await this.cloneParaClientes.valida(this.pedidoParaClone()!, clientes);
      if (aceitos.length) await this.janela?.fecha(aceitos);
    } catch (erro) {
      const texto = html`<b>Ops! Houve um erro no clone do pedido!</b><br /><br />Erro: ${mensagemDe(erro)}`;
      await this.messageService.alertaComOk('atencao', texto);
    }
  }

  /** A second tap takes the mark away. Where only one target is allowed, the new one takes the place of the old. */
  private marca(cliente: ClienteDaLista): void {
    const { sugerido } = this;
    this.sugerido = undefined;
    if (sugerido && sugerido.id !== cliente.id) return this.escolhidos.set([cliente]);
    const soUm = this.pedidoParaClone() && !this.flags.permiteSelecaoMultiplaClienteClone;
    this.escolhidos.update((antes) => {
      const outros = antes.filter(({ id }) => id !== cliente.id);
      if (outros.length < antes.length) return outros;
      return soUm ? [cliente] : [...antes, cliente];
    });
  }
}

function recorteDe({ descricao, filtros, ordernar, escolhas }: FiltroDaBusca): RecorteDeClientes {
  const atributos = [escolhas['msgAtributoSelecionada'], escolhas['filtroAtributoCampanhaClienteSelecionado']];
  return {
    titulo: descricao,
    textos: filtros,
    ordem: ordernar,
    filtro: {
      codigoBandeira: escolhas['bandeiraSelecionada']?.[0],
      atributos: atributos.flatMap((escolhidos = []) =>
        escolhidos.map((atributo) => JSON.parse(atributo) as AtributoDeCliente),
      ),
    },
  };
}
