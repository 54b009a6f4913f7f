/*
 * Closes an order that may be split over several stock places, each with its own term, payer and
 * note. The places are loaded together with the terms into one signal, which feeds the minimum
 * orders, the checks and the fields on the screen. Choices are stored at once and reopen the
 * order, while notes stay in memory until they are saved. Before finishing, a signature given for
 * another total has to be dropped or renewed.
 */
import { Component, computed, inject, resource, signal } from '@angular/core';
import { html } from '../../../public/lib/zumel/html';
import { toque } from '../../../public/lib/zumel/toque';
import { reais } from '../../../public/util/reais';
import type { LinhaDe } from '../../model/linha';
import { EnumStatusPedido, type PrazoModel, type TipoPedidoModel } from '../../model/pedido.model';
import { TotaisPedidoBase } from '../../pages/pedido/base/totais-pedido.base';
import { TotaisPedidoComponent } from '../../pages/pedido/base/totais-pedido.component';
import type { Checagens } from '../../regras/checagens';
import { CHECAGENS_DO_PEDIDO, type PedidoAFinalizar } from '../../regras/checagens-do-pedido';
import { CondicoesRuvena, type LocalDoPedido } from './condicoes-ruvena';
import { prazosDosLocais, recusaDosLocais } from './locais';
import { type CampoDaNota, guardaNota, LIMITE_DA_NOTA, type NotaGuardada, semUltimo } from '../../regras/notas';
import { PedidoNEmpresaTempRepository } from '../../repositories/pedido-n-empresa-temp.repository';
import { AssinaturaDoPedidoComponent } from './assinatura-do-pedido.component';
import { LocaisDoPedidoComponent } from './locais-do-pedido.component';
import { valeAssinatura } from './vale-assinatura';
import { AssinaturaDigitalPedidoTempRepository } from './repositories/assinatura-digital-pedido-temp.repository';
import { ExpedicaoRepository } from './repositories/repositorios-simples';

@Component({
  selector: 'app-totais-ruvena',
  imports: [TotaisPedidoComponent],
  template: '<totais-pedido [p]="this" />',
})
export class TotaisRuvenaPage extends TotaisPedidoBase {
  private readonly condicoes = inject(CondicoesRuvena);
  private readonly pedidoNEmpresaTempRepository = inject(PedidoNEmpresaTempRepository);
  private readonly assinaturaRepository = inject(AssinaturaDigitalPedidoTempRepository);
  private readonly expedicaoRepository = inject(ExpedicaoRepository);

  /**
   * With the flag on, terms are chosen for the places instead of for the company parts.
   */
  override readonly prazoPorParte = !this.flags.usaPedidoNEmpresas;
  override readonly blocos = [
    ...(this.flags.usaPedidoNEmpresas ? [LocaisDoPedidoComponent] : []),
    ...(this.flags.utilizaAssinaturaDigitalPedido ? [AssinaturaDoPedidoComponent] : []),
  ];
  /**
   * Filled by carregarPrazos and changed through mudaLocal. It is empty until then, and stays so
   * for lack of an order.
   */
  readonly pedidosNEmpresasTemp = signal<readonly LocalDoPedido[]>([]);
  /** The terms of the locations have minimum orders like those of companies. */
  protected override readonly outrosPrazos = computed(() => prazosDosLocais(this.pedidosNEmpresasTemp()));
  protected override readonly checagens: Checagens<PedidoAFinalizar> = {
    ...CHECAGENS_DO_PEDIDO,
    // A function, so the check sees the places as they are when it runs, not as they were when the
    // page was built.
    locais: () => recusaDosLocais(this.pedidosNEmpresasTemp()),
  };

  private readonly expedicoes = resource({ loader: () => this.expedicaoRepository.findAllBySeExiste({}) });
  /**
   * Empty while the rows load or if loading fails. The id is renamed to cod, as TipoPedidoModel
   * expects.
   */
  override readonly listaTipoPedidos = computed((): TipoPedidoModel[] =>
    (this.expedicoes.hasValue() ? this.expedicoes.value() : []).map(({ nome, expedicaoId: cod }) => ({ nome, cod })),
  );

  readonly setPrazoPedidoNEmpresa = toque(
    'escolher o prazo do local!',
    ({ id }: LocalDoPedido, { codigoPrazo, descricao }: PrazoModel) =>
      this.gravaLocal(id, { codigoPrazo, prazoDescricaoStr: descricao }),
  );

  readonly setPortadorPedidoNEmpresa = toque(
    'escolher a forma de pagamento do local!',
    ({ id }: LocalDoPedido, { portadorId, nome }: LinhaDe<'PORTADOR'>) =>
      this.gravaLocal(id, { condicaoPagamentoIdStr: String(portadorId), condicaoPagamentoDescricaoStr: nome }),
  );

  /** What stays in the field. */
  menssageMaxTextPedidoNEmpresa({ id }: LocalDoPedido, digitado: string): string {
    const { texto, aviso } = semUltimo(guardaNota(digitado, 'observacao', LIMITE_DA_NOTA));
    // Changes the signal alone; saveObservacaoPedidoNEmpresa writes the note to the database.
    this.mudaLocal(id, { observacaoPedido: texto });
    if (aviso) void this.messageService.usaToast(aviso);
    return texto;
  }

  /** Goes on until nothing typed is left to store. */
  readonly saveObservacaoPedidoNEmpresa = toque('gravar a observação do local!', async () => {
    let gravados;
    do {
      // mudaLocal makes a new array at each change, so comparing references shows whether
      // something was typed during the writes. A letter typed while the second place is being
      // stored leads to another round.
      gravados = this.pedidosNEmpresasTemp();
      for (const { id, observacaoPedido } of gravados) {
        await this.pedidoNEmpresaTempRepository.update({ id, observacaoPedido });
      }
    } while (gravados !== this.pedidosNEmpresasTemp());
  });

  protected override async finalizarPedido(): Promise<void> {
    // An order that the checks refuse isn't asked about its signature; it goes straight on to the
    // base.
    if (!this.recusa() && !(await this.confereAssinatura())) return;
    await super.finalizarPedido();
  }

  /** One for another total doesn't go with the order. False: the seller goes back to have it signed. */
  private async confereAssinatura(): Promise<boolean> {
    const pedidoTempId = this.pedidoTemp()!.id;
    const valor = this.pedidoUtil.aPagar();
    const assinatura = await this.assinaturaRepository.doPedido(pedidoTempId);
    // Nothing to ask without a signature, with one that still holds, or once saiu() is true. One
    // for 100.00 holds for a total of 100.004, but 100.01 brings up the question.
    if (!assinatura || valeAssinatura(assinatura, valor) || this.saiu()) return true;
    const texto = html`O cliente assinou <b>${reais(assinatura.valorAssinado!)}</b>, e o pedido soma
      <b>${reais(valor)}</b>.<br /><br />
      Finalizar sem a assinatura?`;
    if (!(await this.messageService.alertaComRetorno('atencao', texto, 'Finalizar'))) return false;
    // The empty picture makes troca delete the signature without storing a new one, so the total
    // passed here isn't used.
    await this.assinaturaRepository.troca(pedidoTempId, '', valor);
    return true;
  }

  protected override guardaNota(digitado: string, campo: CampoDaNota): NotaGuardada {
    return semUltimo(super.guardaNota(digitado, campo));
  }

  protected override async carregarPrazos(): Promise<void> {
    // The base goes first, and the places are then built from the parts as they stand after it.
    await super.carregarPrazos();
    const pedido = this.pedidoTemp();
    if (pedido) this.pedidosNEmpresasTemp.set(await this.condicoes.locais(pedido, this.partes()));
  }

  /** A finished order has to pass the checks again. */
  private async gravaLocal(id: number, mudanca: Partial<LocalDoPedido>): Promise<void> {
    // The order is reopened before the place changes: if the second write fails, no finished order
    // is left with unchecked terms. The signal comes last, so the screen shows what has been
    // stored.
    await this.grava({ statusPedido: EnumStatusPedido.ABERTO });
    // The id stands after the spread, so a change can't redirect the write to another row.
    await this.pedidoNEmpresaTempRepository.update({ ...mudanca, id });
    this.mudaLocal(id, mudanca);
  }

  private mudaLocal(id: number, mudanca: Partial<LocalDoPedido>): void {
    // Copies the changed place and the array; the saving of notes relies on the new array to
    // notice a change.
    this.pedidosNEmpresasTemp.update((locais) =>
      locais.map((local) => (local.id === id ? { ...local, ...mudanca } : local)),
    );
  }
}
