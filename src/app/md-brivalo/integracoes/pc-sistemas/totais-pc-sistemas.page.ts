import { Component, inject } from '@angular/core';
import { html } from '../../../public/lib/zumel/html';
import type { PedidoTempModel, PedidoTempMultiEmpresaModel, PrazoModel } from '../../model/pedido.model';
import { TotaisPedidoBase } from '../../pages/pedido/base/totais-pedido.base';
import { TotaisPedidoComponent } from '../../pages/pedido/base/totais-pedido.component';
import { PlanosDeParcelasComponent } from '../../pages/pedido/blocos/planos-de-parcelas.component';
import type { Checagens } from '../../regras/checagens';
import { CHECAGENS_DO_PEDIDO, type PedidoAFinalizar } from '../../regras/checagens-do-pedido';
import { IndicadoresComponent } from './indicadores.component';
import { PrazosPcSistemas } from './prazos-pc-sistemas';
import { TiposDeOperacaoComponent } from './tipos-de-operacao.component';

@Component({
  selector: 'app-totais-pc-sistemas',
  imports: [TotaisPedidoComponent],
  template: '<totais-pedido [p]="this" />',
})
export class TotaisPcSistemasPage extends TotaisPedidoBase {
  private readonly prazosPcSistemas = inject(PrazosPcSistemas);

  override readonly blocos = [PlanosDeParcelasComponent, IndicadoresComponent, TiposDeOperacaoComponent];
  protected override readonly checagens: Checagens<PedidoAFinalizar> = {
    ...CHECAGENS_DO_PEDIDO,
    vencimentos: () => {
      const semData = this.parcelaPorPlano() && this.parcelasDoPlano().find((parcela) => !parcela.vencimentoParcela);
      return semData ? html`Escolha o vencimento da <b>${semData.parcela}ª parcela</b>!` : undefined;
    },
  };

  /** Those of the header. */
  protected override async prazosDaParte(parte: PedidoTempMultiEmpresaModel): Promise<PrazoModel[]> {
    const cliente = this.pedidoUtil.cliente();
    const bonificado = (this.pedidoTemp()?.tipoVendaId ?? 1) !== 1;
    return cliente ? this.prazosPcSistemas.doCliente(cliente, bonificado, parte) : [];
  }

  /** The term of the first company sets the prices of the order. */
  protected override prazoNoCabecalho(num: number, { codigoPrazo }: PrazoModel): Partial<PedidoTempModel> {
    return num === 1 && this.flags.utilizaPercentualDescontoPrazo ? { codigoPrazo } : {};
  }

  protected override async aposEscolherPrazo(): Promise<void> {
    if (this.flags.utilizaPercentualDescontoPrazo) await this.carregar();
    await super.aposEscolherPrazo();
  }
}
