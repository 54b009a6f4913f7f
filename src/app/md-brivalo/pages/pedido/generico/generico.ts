/*
 * Puts together the generic order wizard: a host page and five tabs, each a thin class over its
 * base. A template hands the page itself to the matching component as `p`, so the component draws
 * while the base holds the behaviour. The host adds the options in `v`, and the data tab its own
 * choice of operation type. The routes built from the six classes are the default export, which
 * `integracoes.ts` loads when an integration has no entry of its own.
 */
import { Component, inject } from '@angular/core';
import type { TipoOperacaoModel } from '../../../model/pedido.model';
import { UfxesKaldorRepository } from '../../../repositories/ufxes-kaldor.repository';
import { AssistenteDoPedidoComponent } from '../base/assistente-do-pedido.component';
import { BonificacoesBase } from '../base/bonificacoes.base';
import { BonificacoesComponent } from '../base/bonificacoes.component';
import { CheckPedidoBase } from '../base/check-pedido.base';
import { CheckPedidoComponent } from '../base/check-pedido.component';
import { DadosPedidoBase } from '../base/dados-pedido.base';
import { DadosPedidoComponent } from '../base/dados-pedido.component';
import { DetalhePedidoBase, type ParteEscolhida } from '../base/detalhe-pedido.base';
import { ItensPedidoBase } from '../base/itens-pedido.base';
import { ItensPedidoComponent } from '../base/itens-pedido.component';
import { rotasDoPedido } from '../base/rotas-do-pedido';
import { TotaisPedidoBase } from '../base/totais-pedido.base';
import { TotaisPedidoComponent } from '../base/totais-pedido.component';
import { PEDIDO_PADRAO } from '../base/variante-pedido';

@Component({
  selector: 'app-detalhe-pedido',
  imports: [AssistenteDoPedidoComponent],
  template: '<assistente-do-pedido [p]="this" />',
})
export class DetalhePedidoPage extends DetalhePedidoBase {
  /**
   * The spread makes a new object, so switching `documentos` on here leaves `PEDIDO_PADRAO` as it
   * is for the variants that also start from it.
   */
  readonly v = { ...PEDIDO_PADRAO, documentos: true };
}

@Component({ selector: 'app-dados', imports: [DadosPedidoComponent], template: '<dados-pedido [p]="this" />' })
export class DadosPage extends DadosPedidoBase {
  private readonly ufxesKaldorRepository = inject(UfxesKaldorRepository);

  /** Some accounts sell into each state with one type. Elsewhere the seller chooses, unless there is only one. */
  protected override async tipoDaParte(parte: ParteEscolhida): Promise<TipoOperacaoModel | undefined> {
    const { tiposOperacao } = this.opcoes();
    const uf = this.ficha()?.clienteEndereco?.uf;
    // The table is read only with the flag on and both the client's state and the part's company
    // known. Otherwise the part keeps its own type.
    const doEstado =
      this.flags.usaRepasseKaldor && uf && parte.empresaId
        ? await this.ufxesKaldorRepository.findUfxesByEmpresaUf(parte.empresaId, uf)
        : undefined;
    // The type found for the state wins over the one that the part carries.
    const codigo = doEstado?.cod_opesai ?? parte.tipoOperacaoIdStr;
    // A code that is not on offer counts as no choice. With types 10 and 20, code 30 gives
    // undefined; with 10 alone, it gives 10.
    return (
      tiposOperacao.find((tipo) => tipo.codigo === codigo) ??
      (tiposOperacao.length === 1 ? tiposOperacao[0] : undefined)
    );
  }
}

@Component({ selector: 'app-itens', imports: [ItensPedidoComponent], template: '<itens-pedido [p]="this" />' })
export class ItensPage extends ItensPedidoBase {}

@Component({
  selector: 'app-bonificacoes',
  imports: [BonificacoesComponent],
  template: '<bonificacoes-pedido [p]="this" />',
})
export class BonificacoesPage extends BonificacoesBase {}

@Component({
  selector: 'app-totais',
  imports: [TotaisPedidoComponent],
  template: '<totais-pedido [p]="this" />',
})
export class TotaisPage extends TotaisPedidoBase {}

@Component({ selector: 'app-check', imports: [CheckPedidoComponent], template: '<check-pedido [p]="this" />' })
export class CheckPage extends CheckPedidoBase {}

export default rotasDoPedido({
  host: DetalhePedidoPage,
  dados: DadosPage,
  itens: ItensPage,
  bonificacoes: BonificacoesPage,
  totais: TotaisPage,
  check: CheckPage,
});
