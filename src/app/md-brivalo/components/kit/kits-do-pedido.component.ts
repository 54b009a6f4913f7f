import { Component, computed, effect, inject, input, untracked } from '@angular/core';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { toque } from '../../../public/lib/zumel/toque';
import { type AcaoDaLinha, LinhaComponent } from '../../../public/lista/linha.component';
import { Lista } from '../../../public/lista/lista';
import { ListaComponent } from '../../../public/lista/lista.component';
import { TocavelDirective } from '../../../public/lista/tocavel.directive';
import { contemTexto } from '../../../public/util/contem-texto';
import type { EmpresaModel } from '../../model/cliente.model';
import type { PedidoTempModel } from '../../model/pedido.model';
import { type Kit, KitKaldorUtil } from '../../util/kit-kaldor.util';
import { DetalheKitKaldorComponent } from './detalhe-kit-kaldor.component';
import { KitKaldorComponent } from './kit-kaldor.component';

/** The kits that companies sell, for the product search. */
@Component({
  selector: 'app-kits-do-pedido',
  template: `
    <app-lista [lista]="lista" [visiveis]="kits()" [altura]="80" vazia="Nenhum kit encontrado!">
      <ng-template let-kit>
        <app-linha [linha]="kit" [acoes]="kit.estaInseridoPedido ? acoes : []">
          <kit-kaldor tocavel [kit]="kit" [empresa]="empresa(kit)" (click)="touchAbrirItensKitKaldor(kit)" />
        </app-linha>
      </ng-template>
    </app-lista>
  `,
  styles: `
    :host {
      display: contents;
    }

    kit-kaldor {
      flex: 1;
      min-width: 0;
      height: 100%;
    }
  `,
  imports: [KitKaldorComponent, LinhaComponent, ListaComponent, TocavelDirective],
})
export class KitsDoPedidoComponent {
  private readonly janelaService = inject(JanelaService);
  private readonly kitKaldorUtil = inject(KitKaldorUtil);

  readonly empresas = input.required<readonly EmpresaModel[]>();
  readonly pedidoTemp = input<PedidoTempModel>();
  /** Narrows the list. */
  readonly texto = input('');

  private readonly ids = computed(() => this.empresas().map(({ id }) => id), { equal: (a, b) => `${a}` === `${b}` });
  protected readonly lista = new Lista(() => this.kitKaldorUtil.kitsDasEmpresas(this.ids(), this.pedidoTemp()));
  readonly kits = computed(() =>
    this.lista
      .linhas()
      .filter(({ id, descricao, tipoPromocao }) => contemTexto(this.texto(), id, descricao, tipoPromocao)),
  );
  protected readonly acoes: readonly AcaoDaLinha<Kit>[] = [
    { texto: 'Excluir', faz: (kit) => this.touchDeletarKitPedido(kit) },
  ];

  constructor() {
    effect(() => {
      this.ids();
      untracked(() => void this.lista.carrega());
    });
  }

  /** Named only where there are several. */
  protected empresa({ empresaId }: Kit): string | undefined {
    return this.ids().length > 1 ? this.empresas().find(({ id }) => id === empresaId)?.fantasia : undefined;
  }

  protected readonly touchAbrirItensKitKaldor = toque('abrir o kit!', async (kitKaldor: Kit) => {
    if (this.kitKaldorUtil.deletandoKit()) return;
    if (await this.janelaService.abreJanela(DetalheKitKaldorComponent, { kitKaldor })) await this.lista.carrega();
  });

  private readonly touchDeletarKitPedido = toque('excluir o kit do pedido!', async (kit: Kit) => {
    if (await this.kitKaldorUtil.perguntaEExclui(kit)) await this.lista.carrega();
  });
}
