/*
 * Offers a supervisor the sellers to choose from and hands the chosen one to the parent through
 * `vendedor`. The list is read once, on creation; until it is there, or if it cannot be read, no
 * field shows. Between the field and the model stands a made-up option for "no choice", which is
 * -1 in the field and undefined outside.
 */
import { Component, computed, inject, input, model, signal } from '@angular/core';
import type { VendedorModel } from '../../../md-brivalo/model/cliente.model';
import { VendedorRepository } from '../../../md-brivalo/repositories/vendedor.repository';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { EscolhaComponent } from '../../../public/formulario/escolha/escolha.component';
import type { Opcao } from '../../../public/lista/secoes.component';
import { AgendaUtil } from '../../util/agenda.util';

/** A field without a value would look as if nothing could be chosen. */
const SEM_ESCOLHA = -1;

/** Whose visits a supervisor looks at. Nobody else sees the field. */
@Component({
  selector: 'app-vendedores-da-agenda',
  template: `
    @if (vendedores().length) {
      <app-escolha rotulo="Vendedores" [opcoes]="vendedores()" [valor]="escolhido()" (escolhe)="escolhe($event)" />
    }
  `,
  imports: [EscolhaComponent],
})
export class VendedoresComponent {
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly vendedorRepository = inject(VendedorRepository);

  readonly vendedor = model<VendedorModel>();
  /** Without a choice it is oneself, and not everybody. */
  readonly umSo = input(false);

  private readonly listaDeVendedores = signal<readonly VendedorModel[]>([]);
  protected readonly vendedores = computed<readonly Opcao<number>[]>(() => {
    const { vendedorId, vendedorNome } = this.cargaInicialUtil.dadosGerais.vendedorEscolhido;
    const lista = this.listaDeVendedores();
    if (!lista.length) return [];
    // For seller 57 and a list of 57 and 58, `umSo` gives his own name as -1, then 58; he would
    // otherwise appear twice. Without it come all sellers as -1, then 57 and 58.
    const outros = this.umSo() ? lista.filter(({ id }) => id !== vendedorId) : lista;
    const semEscolha = { valor: SEM_ESCOLHA, texto: this.umSo() ? vendedorNome : 'Todos os vendedores' };
    return [semEscolha, ...outros.map(({ id, nome }) => ({ valor: id, texto: `${id} - ${nome}` }))];
  });
  /**
   * A seller who is not among the options also falls back to -1, such as oneself under `umSo`.
   */
  protected readonly escolhido = computed(
    () => this.vendedores().find(({ valor }) => valor === this.vendedor()?.id)?.valor ?? SEM_ESCOLHA,
  );

  constructor() {
    if (inject(AgendaUtil).supervisor) void this.getVendedores();
  }

  protected escolhe(id: number): void {
    // No seller in the list has the id -1, so that option finds none and sets undefined.
    this.vendedor.set(this.listaDeVendedores().find((vendedor) => vendedor.id === id));
  }

  private async getVendedores(): Promise<void> {
    try {
      this.listaDeVendedores.set(await this.vendedorRepository.findAllOrderByNome());
    } catch (erro) {
      console.warn('Os vendedores não foram lidos', erro);
    }
  }
}
