/*
 * Lists the kits of the given companies and lets the seller open one or take it out of the order.
 * One setting, `porCondicao`, picks the service, the row component and the window together, so the
 * three fit the same kind of kit. The list loads again when the companies or the number of kits in
 * the order change, and after a window or a removal reports a change. Text, lock and sorting act
 * only on the loaded rows, without a new read.
 */
import { Component, computed, effect, inject, input, untracked } from '@angular/core';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { toque } from '../../../public/lib/zumel/toque';
import { type AcaoDaLinha, LinhaComponent } from '../../../public/lista/linha.component';
import { Lista } from '../../../public/lista/lista';
import { ListaComponent } from '../../../public/lista/lista.component';
import { TocavelDirective } from '../../../public/lista/tocavel.directive';
import { contemTexto } from '../../../public/util/contem-texto';
import { IntegracaoDaConta } from '../../contrato/integracao-da-conta';
import type { EmpresaModel } from '../../model/cliente.model';
import type { PedidoTempModel } from '../../model/pedido.model';
import { type Kit, KitKaldorUtil } from '../../util/kit-kaldor.util';
import { type KitVorlan, KitVorlanUtil } from '../../util/kit-vorlan.util';
import { PedidoUtil } from '../../util/pedido.util';
import { DetalheKitKaldorComponent } from './detalhe-kit-kaldor.component';
import { DetalheKitVorlanComponent } from './detalhe-kit-vorlan.component';
import { KitKaldorComponent } from './kit-kaldor.component';
import { KitVorlanComponent } from './kit-vorlan.component';

/** The kits that companies sell, those that the order holds first. */
@Component({
  selector: 'app-kits-do-pedido',
  template: `
    <app-lista [lista]="lista" [visiveis]="kits()" [altura]="80" vazia="Nenhum kit encontrado!">
      <ng-template let-kit>
        <app-linha [linha]="kit" [acoes]="kit.estaInseridoPedido && !travado() ? acoes : []">
          @if (porCondicao) {
            <kit-vorlan tocavel [kit]="kit" [empresa]="empresa(kit)" (click)="touchAbrirItensKit(kit)" />
          } @else {
            <kit-kaldor tocavel [kit]="kit" [empresa]="empresa(kit)" (click)="touchAbrirItensKit(kit)" />
          }
        </app-linha>
      </ng-template>
    </app-lista>
  `,
  styles: `
    :host {
      display: contents;
    }

    :is(kit-kaldor, kit-vorlan) {
      flex: 1;
      min-width: 0;
      height: 100%;
    }
  `,
  imports: [KitKaldorComponent, KitVorlanComponent, LinhaComponent, ListaComponent, TocavelDirective],
})
export class KitsDoPedidoComponent {
  private readonly janelaService = inject(JanelaService);
  private readonly noPedido = inject(PedidoUtil).kits;
  /**
   * Read once, on creation, and placed before `util`, whose initializer needs it.
   */
  protected readonly porCondicao = inject(IntegracaoDaConta).atual.kitsPorCondicao;
  /**
   * Only what both services have in common, so the rest of the class need not ask which one it
   * has.
   */
  private readonly util: {
    kitsDasEmpresas(empresasIds: readonly number[], pedidoTemp?: PedidoTempModel): Promise<Kit[]>;
    perguntaEExclui(kit: Kit): Promise<boolean>;
    deletandoKit(): boolean;
  } = this.porCondicao ? inject(KitVorlanUtil) : inject(KitKaldorUtil);

  readonly empresas = input.required<readonly Pick<EmpresaModel, 'id' | 'fantasia'>[]>();
  readonly pedidoTemp = input<PedidoTempModel>();
  /** Narrows the list. */
  readonly texto = input('');
  /** An order that was sent shows only its own. */
  readonly travado = input(false);

  /**
   * Arrays are compared as text, `1,2` with `1,2`, so a new array with the same ids does not load
   * the list again. Another order of the ids does.
   */
  private readonly ids = computed(() => this.empresas().map(({ id }) => id), { equal: (a, b) => `${a}` === `${b}` });
  private readonly quantosNoPedido = computed(() => this.noPedido().length);
  /**
   * The ids and the order are read at each load, so a reload uses their current values.
   */
  protected readonly lista = new Lista(() => this.util.kitsDasEmpresas(this.ids(), this.pedidoTemp()));
  /**
   * The filters make a new array, so `sort` leaves the loaded rows as they are. It is stable:
   * within the kits in the order, and within the others, the loaded order remains.
   */
  readonly kits = computed(() =>
    this.lista
      .linhas()
      .filter(({ estaInseridoPedido }) => estaInseridoPedido || !this.travado())
      .filter(({ id, descricao, tipoPromocao, cod_cond }: Kit & Partial<KitVorlan>) =>
        contemTexto(this.texto(), id, descricao, tipoPromocao, cod_cond),
      )
      .sort((a, b) => Number(b.estaInseridoPedido ?? false) - Number(a.estaInseridoPedido ?? false)),
  );
  /**
   * The template offers it only for a kit in the order, and not while the order is locked.
   */
  protected readonly acoes: readonly AcaoDaLinha<Kit>[] = [
    { texto: 'Excluir', perigo: true, faz: (kit) => this.touchDeletarKitPedido(kit) },
  ];

  constructor() {
    // Reading the two signals is what subscribes the effect, and its first run does the first
    // load. `untracked` keeps signals read during the load, such as `pedidoTemp`, from starting it
    // again.
    effect(() => {
      this.ids();
      this.quantosNoPedido();
      untracked(() => void this.lista.carrega());
    });
  }

  /** Named only where there are several. */
  protected empresa({ empresaId }: Kit): string | undefined {
    return this.ids().length > 1 ? this.empresas().find(({ id }) => id === empresaId)?.fantasia : undefined;
  }

  /**
   * Taps are ignored while a kit is being deleted, so that its window does not open halfway
   * through.
   */
  protected readonly touchAbrirItensKit = toque('abrir o kit!', async (kit: Kit) => {
    if (this.util.deletandoKit() || this.travado()) return;
    // The cast holds because the same setting chose the service that loaded the rows.
    const mudou = this.porCondicao
      ? await this.janelaService.abreJanela(DetalheKitVorlanComponent, { kitVorlan: kit as KitVorlan })
      : await this.janelaService.abreJanela(DetalheKitKaldorComponent, { kitKaldor: kit });
    // Changing a kit already in the order leaves their number as it was, so the effect would not
    // notice.
    if (mudou) await this.lista.carrega();
  });

  private readonly touchDeletarKitPedido = toque('excluir o kit do pedido!', async (kit: Kit) => {
    // When the answer is false, the rows stay as they are.
    if (await this.util.perguntaEExclui(kit)) await this.lista.carrega();
  });
}
