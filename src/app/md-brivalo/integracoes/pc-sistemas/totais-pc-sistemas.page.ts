import { Component, inject } from '@angular/core';
import { html } from '../../../public/lib/zumel/html';
import type { PedidoTempModel, PedidoTempMultiEmpresaModel, PrazoModel } from '../../model/pedido.model';
import { TotaisPedidoBase } from '../../pages/pedido/base/totais-pedido.base';
import { TotaisPedidoComponent } from '../../pages/pedido/base/totais-pedido.component';
import { PlanosDeParcelasComponent } from '../../pages/pedido/blocos/planos-de-parcelas.component';
import type { Checagens } from '../../regras/checagens';
import { CHECAGENS_DO_PEDIDO, type PedidoAFinalizar } from '../../regras/checagens-do-pedido';
import { vencimentoRepetido } from '../../regras/opcoes-de-parcelamento';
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
      if (!this.parcelaPorPlano()) return undefined;
      const semData = this.parcelasDoPlano().find((parcela) => !parcela.vencimentoParcela);
      if (semData) return html`Escolha o vencimento da <b>${semData.parcela}ª parcela</b>!`;
      const repetida = vencimentoRepetido(this.parcelasDoPlano());
      return repetida && html`A <b>${repetida.parcela}ª parcela</b> vence no mesmo dia de outra!`;
    },
  };

  protected override tituloDaParte(parte: PedidoTempMultiEmpresaModel, i: number): string {
    const nome = super.tituloDaParte(parte, i);
    return this.flags.utilizaPrazoDistintoMultiempresa ? `EMPRESA ${i + 1} - ${nome}` : nome;
  }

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
