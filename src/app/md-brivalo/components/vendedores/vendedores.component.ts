/*
 * Offers a list of sellers and publishes the chosen row through a two-way model, where undefined
 * stands for all of them. The list is loaded asynchronously and turned into options headed by an
 * entry with the value -1. That number exists only between this class and the choice field: the
 * template maps undefined to it, and `escolhe` maps it back.
 */
import { Component, computed, inject, model, resource } from '@angular/core';
import { EscolhaComponent } from '../../../public/formulario/escolha/escolha.component';
import type { VendedorModel } from '../../model/cliente.model';
import { VendedorRepository } from '../../repositories/vendedor.repository';
import { veTodos } from './ve-todos';

const TODOS = 'Todos os vendedores';

/** Lets a supervisor look at the figures of one seller. Others see nothing here. */
@Component({
  selector: 'app-vendedores',
  template: `
    @if (visivel) {
      <app-escolha
        rotulo="Vendedor"
        [opcoes]="opcoes()"
        [valor]="vendedor()?.id ?? -1"
        [vazia]="todos"
        (escolhe)="escolhe($event)"
      />
    }
  `,
  imports: [EscolhaComponent],
})
export class VendedoresComponent {
  private readonly vendedorRepository = inject(VendedorRepository);

  /** Nobody for all sellers. */
  readonly vendedor = model<VendedorModel>();

  protected readonly todos = TODOS;
  /**
   * Settled once, at construction: `veTodos` calls `inject`, which works only in an injection
   * context such as a field initialiser.
   */
  protected readonly visivel = veTodos();
  /** Without the names all sellers stay chosen. */
  private readonly vendedores = resource({
    loader: () =>
      this.vendedorRepository.findAllOrderByNome().catch((erro: unknown) => {
        console.error('Erro ao buscar vendedores', erro);
        // An empty list lets the resource resolve instead of fail, so `opcoes` can still read its
        // value and offers the first entry alone.
        return [];
      }),
  });
  /**
   * While the names load the value is undefined, and only the entry for all sellers stands here.
   */
  protected readonly opcoes = computed(() => [
    { valor: -1, texto: TODOS },
    ...(this.vendedores.value() ?? []).map(({ id, nome }) => ({ valor: id, texto: `${id} - ${nome}` })),
  ]);

  protected escolhe(id: number): void {
    // No row is expected to have the id -1, so choosing the first entry finds nothing and sets
    // undefined.
    this.vendedor.set(this.vendedores.value()?.find((vendedor) => vendedor.id === id));
  }
}
