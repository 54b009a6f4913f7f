/*
 * Lets the seller divide what a combo has earned among the products it can give, and saves the
 * division to the open order. The products are loaded for the chosen combo with the quantities
 * saved earlier, then edited in a copy that the screen reads and writes. Nothing reaches the order
 * until `touchBonificar`, which checks the whole division first. Leaving by the other way asks
 * before the changes are dropped.
 */
import { DecimalPipe } from '@angular/common';
import { Component, computed, inject, input, linkedSignal, resource } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { CampoNumeroComponent } from '../../../public/formulario/campo-numero/campo-numero.component';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { EsqueletoComponent } from '../../../public/lista/esqueleto.component';
import { FalhaComponent } from '../../../public/lista/falha.component';
import { soma } from '../../../public/util/soma';
import { type BonusDoCombo, recusaDoCombo } from '../../regras/combos';
import { limitaAoEstoque } from '../../regras/estoque';
import { ComboDeTbonRepository } from '../../repositories/combo-de-tbon.repository';
import { ItensComboPedidoTempRepository } from '../../repositories/itens-combo-pedido-temp.repository';
import { LinhasDoDestino } from '../../repositories/linhas-do-destino';
import { ProdutoRepository } from '../../repositories/produto.repository';
import type { ComboDoPedido } from '../../util/combo-pedido-bonificacao.util';
import { PedidoUtil } from '../../util/pedido.util';
import { sairSemLevar } from '../sair-sem-levar';

interface Produto extends BonusDoCombo {
  id: number;
  quantidadeComprada: number | null;
}

/** The products that a combo of the open order can give, each ticked one with a quantity of its own. */
@Component({
  selector: 'app-itens-bonificacao-quarvo',
  templateUrl: './itens-bonificacao-quarvo.component.html',
  styleUrl: './itens-bonificacao-quarvo.component.css',
  imports: [
    CabecalhoComponent,
    CampoNumeroComponent,
    DecimalPipe,
    EsqueletoComponent,
    FalhaComponent,
    IonButton,
    IonCheckbox,
    IonContent,
    IonFooter,
  ],
})
export class ItensBonificacaoQuarvoComponent {
  private readonly janela = inject(Janela);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly messageService = inject(MessageService);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly comboDeTbonRepository = inject(ComboDeTbonRepository);
  private readonly itensRepository = inject(ItensComboPedidoTempRepository);
  private readonly produtoRepository = inject(ProdutoRepository);
  private readonly linhasDoDestino = inject(LinhasDoDestino);

  readonly comboEscolhido = input.required<ComboDoPedido>();
  /**
   * Read when a load begins, but not followed by it: a new value alone does not load the products
   * again.
   */
  readonly empresaId = input.required<number>();

  protected readonly carga = resource({ params: this.comboEscolhido, loader: ({ params }) => this.le(params) });
  /**
   * The copy being edited. Each new load replaces it, edits included. While loading or after a
   * failure it is empty; `hasValue` is asked first because reading the value of a failed resource
   * throws.
   */
  readonly produtos = linkedSignal(() => (this.carga.hasValue() ? this.carga.value() : []));
  protected readonly escolhidas = computed(() =>
    soma(this.produtos(), ({ quantidadeComprada }) => quantidadeComprada ?? 0),
  );

  /**
   * Compares with the loaded products place by place, which holds because `daQuantidade` changes a
   * product without moving it. Typing a number and then restoring the former one counts as no
   * change.
   */
  protected readonly mudou = computed(
    () =>
      this.carga.hasValue() &&
      this.produtos().some((produto, i) => produto.quantidadeComprada !== this.carga.value()?.[i].quantidadeComprada),
  );

  readonly touchVoltar = toque('sair do combo!', async () => {
    if (await sairSemLevar(this.messageService)) await this.janela.fecha();
  });

  /** Null: it is not ticked. */
  daQuantidade({ id }: Produto, quantidadeComprada: number | null): void {
    this.produtos.update((produtos) =>
      produtos.map((produto) => (produto.id === id ? { ...produto, quantidadeComprada } : produto)),
    );
  }

  /**
   * A refusal is shown and leaves both the order and the window as they were. Otherwise the rows
   * are replaced first and the order is recounted from them; closing comes last, so a failure in
   * either step leaves the window open with the choice in it.
   */
  readonly touchBonificar = toque('bonificar os produtos!', async () => {
    const combo = this.comboEscolhido();
    const recusa = recusaDoCombo(this.produtos(), combo.quantidadeDisponivel);
    if (recusa) return this.messageService.alertaComOk('atencao', recusa);
    // All the products go along, those without a quantity too, in place of what the combo had
    // before.
    await this.pedidoUtil.mudaLinhas(() => this.itensRepository.substitui(combo, this.produtos()));
    await this.pedidoUtil.atualizarCabecalhoPedidoTemp();
    await this.janela.fecha();
  });

  /**
   * Joins three readings: the products of the combo with their saved quantities, their stock at
   * the company, and what the order already holds of them. The first decides which products
   * appear, so one without stock is still listed.
   */
  private async le({ codigoCombo, tipoCombo, pedidoTempId }: ComboDoPedido): Promise<Produto[]> {
    const empresaId = this.empresaId();
    const doCombo = await this.comboDeTbonRepository.findAllWithWhereProdutosCombo(
      codigoCombo,
      tipoCombo,
      pedidoTempId,
    );
    const emEstoque = await this.produtoRepository.findByIds(
      doCombo.map(({ id }) => id),
      this.pedidoUtil.pedidoTemp(),
      undefined,
      String(empresaId),
    );
    const noPedido = await this.linhasDoDestino.noPedido(pedidoTempId, empresaId);
    return doCombo.map(({ id, nome, quantidadeComprada }) => {
      // A product that the stock reading does not return counts as having none.
      const estoque = emEstoque.find((produto) => produto.id === id)?.estoque ?? 0;
      // What the order holds is taken off the stock, and what this combo had saved is put back
      // because it is being chosen anew. With 3 in stock and 3 on the order, all given by this
      // combo, 3 - 3 + 3 leaves 3 to choose from, not 0.
      const livre = estoque - noPedido(id) + (quantidadeComprada ?? 0);
      // Undefined stands for no limit, which is not the same as 0.
      return { id, nome, quantidadeComprada, estoque: limitaAoEstoque(empresaId, this.flags) ? livre : undefined };
    });
  }
}
