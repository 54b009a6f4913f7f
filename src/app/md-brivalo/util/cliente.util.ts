import { inject, Service, signal } from '@angular/core';
import { html } from '../../public/lib/zumel/html';
import { MessageService } from '../../public/lib/zumel/message.service';
import { PermissaoVendaClienteRepository } from '../repositories/permissao-venda-cliente.repository';
import { OPCOES_DE_BUSCA, type OpcaoDeBusca, soNumero } from '../regras/busca-clientes';

/** A place that the client search looks in, when it is ticked. */
export interface CampoDaBuscaDeClientes {
  val: OpcaoDeBusca;
  isChecked: boolean;
}

const SO_NOMES: readonly CampoDaBuscaDeClientes[] = OPCOES_DE_BUSCA.map((val) => ({
  val,
  isChecked: val === 'Razão / Fantasia',
}));

/** What the client lists, the client's detail and the order headers have in common. */
@Service()
export class ClienteUtil {
  private readonly messageService = inject(MessageService);
  private readonly permissaoVendaClienteRepository = inject(PermissaoVendaClienteRepository);

  /** Where the client search looks. A choice made on one list holds on the others. */
  readonly opcoesDeFiltro = signal(SO_NOMES);

  filtrosDisponiveis(): void {
    this.opcoesDeFiltro.set(SO_NOMES);
  }

  /** A search always looks somewhere. */
  checkIfFiltroSelecionado(): void {
    if (!this.opcoesDeFiltro().some(({ isChecked }) => isChecked)) this.filtrosDisponiveis();
  }

  /** The search looks among the codes as long as its text is a number. */
  checkIsNumber(texto: string): void {
    const eNumero = soNumero(texto);
    const codigo = this.opcoesDeFiltro().find(({ val }) => val === 'Código / CNPJ');
    if (!texto.trim() || codigo?.isChecked === eNumero) return;
    this.opcoesDeFiltro.update((opcoes) => opcoes.map((o) => (o === codigo ? { ...o, isChecked: eNumero } : o)));
    this.checkIfFiltroSelecionado();
  }

  /** Why a client gets no orders: he is blocked, or has overdue bills. */
  openInfoCliente(inativo: unknown, titulos?: unknown): void {
    const vencidos = titulos || !inativo;
    const razoes = [...(inativo ? ['Cliente bloqueado!'] : []), ...(vencidos ? ['Títulos Vencidos!'] : [])];
    const texto = razoes.reduce(
      (antes, razao) => html`${antes}<br /><br /><b>Razão:</b> ${razao}`,
      html`Cliente está bloqueado para fazer pedido!`,
    );
    const pagos = vencidos ? html`<br /><br />O que ele já pagou conta depois da próxima sincronização.` : '';
    void this.messageService.alertaComOk(inativo ? 'blockPerson' : 'personMoney', html`${texto}${pagos}`);
  }

  openAlvaraVencidoCliente(alvaras: readonly string[]): Promise<void> {
    const texto = alvaras.reduce(
      (antes, alvara) => html`${antes}<br />${alvara}`,
      html`<b>Documentos vencidos</b><br />`,
    );
    return this.messageService.alertaComOk('blockPerson', texto);
  }

  /** The products that the seller may sell to the client; undefined: all of them. */
  async buscaPermissaoVendaClienteSAP(clienteId: number, vendedorId: number): Promise<ReadonlySet<number> | undefined> {
    const repositorio = this.permissaoVendaClienteRepository;
    const permitidos = await repositorio.findAllPermissaoVendaProdutoVendedorCliente(clienteId, vendedorId);
    return permitidos && new Set(permitidos);
  }
}
