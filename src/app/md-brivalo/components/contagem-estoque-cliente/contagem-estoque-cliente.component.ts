/*
 * Lists the counted quantity of each product for one client, as a table of product name and
 * quantity. The client id comes in as an input, the list asks the repository for that client's
 * rows, and the columns tell the table which field of a row to show. Loading begins once, when the
 * component is initialised.
 */
import { Component, inject, input, type OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { Coluna } from '../../../public/arquivos/documento';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { CargaComponent } from '../../../public/lista/carga.component';
import { Lista } from '../../../public/lista/lista';
import { QuadroComponent } from '../../../public/lista/quadro.component';
import type { LinhaDe } from '../../model/linha';
import { ClienteContagemEstoqueRepository } from '../../repositories/cliente-contagem-estoque.repository';

type Contagem = LinhaDe<'CLIENTE_CONTAGEM_ESTOQUE'>;

/** What was counted on the client's shelves. */
@Component({
  selector: 'app-contagem-estoque-cliente',
  templateUrl: './contagem-estoque-cliente.component.html',
  imports: [CabecalhoComponent, CargaComponent, IonContent, QuadroComponent],
})
export class ContagemEstoqueClienteComponent implements OnInit {
  private readonly contagemRepository = inject(ClienteContagemEstoqueRepository);

  readonly clienteId = input.required<number>();

  /**
   * The query is handed over as a function, so clienteId is read when the list loads. A required
   * input has no value yet while fields are being initialised, and reading it here directly would
   * throw.
   */
  protected readonly contagens = new Lista(() => this.contagemRepository.findAllBy({ clienteId: this.clienteId() }));
  protected readonly colunas: readonly Coluna<Contagem>[] = [
    { titulo: 'Produto', campo: 'nomeProduto' },
    { titulo: 'Quantidade', campo: 'qnt', formato: 'numero' },
  ];

  ngOnInit(): void {
    void this.contagens.carrega();
  }
}
