import { Component, computed, inject, input, model, signal } from '@angular/core';
import type { VendedorModel } from '../../../md-brivalo/model/cliente.model';
import { VendedorRepository } from '../../../md-brivalo/repositories/vendedor.repository';
import { EscolhaComponent } from '../../../public/formulario/escolha/escolha.component';
import type { Opcao } from '../../../public/lista/secoes.component';
import { AgendaUtil } from '../../util/agenda.util';

/** Stands for everybody, since a field without a value is one where nothing was chosen. */
const TODOS = -1;

/** Whose visits a supervisor looks at. Nobody else sees the field. */
@Component({
  selector: 'app-vendedores-da-agenda',
  template: `
    @if (vendedores().length) {
      <app-escolha
        rotulo="Vendedores"
        [opcoes]="vendedores()"
        [valor]="vendedor()?.id ?? TODOS"
        (escolhe)="escolhe($event)"
      />
    }
  `,
  imports: [EscolhaComponent],
})
export class VendedoresComponent {
  private readonly vendedorRepository = inject(VendedorRepository);

  readonly vendedor = model<VendedorModel>();
  /** What stands for no choice. */
  readonly todos = input('Todos os vendedores');

  protected readonly TODOS = TODOS;
  private readonly listaDeVendedores = signal<readonly VendedorModel[]>([]);
  protected readonly vendedores = computed<readonly Opcao<number>[]>(() => {
    const vendedores = this.listaDeVendedores().map(({ id, nome }) => ({ valor: id, texto: `${id} - ${nome}` }));
    return vendedores.length ? [{ valor: TODOS, texto: this.todos() }, ...vendedores] : [];
  });

  constructor() {
    if (inject(AgendaUtil).supervisor) void this.getVendedores();
  }

  protected escolhe(id: number): void {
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
