import { Component, inject } from '@angular/core';
import type { ClienteModel } from '../../model/cliente.model';
import type { PedidoTempModel, PrazoModel, TipoOperacaoModel } from '../../model/pedido.model';
import { DadosPedidoBase } from '../../pages/pedido/base/dados-pedido.base';
import { DadosPedidoComponent } from '../../pages/pedido/base/dados-pedido.component';
import { SEM_PRAZO } from '../../pages/pedido/base/dados-opcoes';
import type { ParteEscolhida } from '../../pages/pedido/base/detalhe-pedido.base';
import { InformacaoDeCreditoComponent } from '../../pages/pedido/blocos/informacao-de-credito.component';
import { PrazoEticoComponent } from '../../pages/pedido/blocos/prazo-etico.component';
import type { Numero } from '../../regras/numero';
import { PrazoRepository } from '../../repositories/prazo.repository';
import { PrazosPcSistemas } from './prazos-pc-sistemas';

@Component({
  selector: 'app-dados-pc-sistemas',
  imports: [DadosPedidoComponent],
  template: '<dados-pedido [p]="this" />',
})
export class DadosPcSistemasPage extends DadosPedidoBase {
  private readonly prazosPcSistemas = inject(PrazosPcSistemas);
  private readonly prazoRepository = inject(PrazoRepository);

  override readonly blocos = [PrazoEticoComponent, InformacaoDeCreditoComponent];

  /** Price tables that are open to everybody name no term. */
  protected override recusaSemPrazo(): boolean {
    return !this.flags.utilizaPercentualDescontoPrazo;
  }

  protected override prazosDoCabecalho(cliente: ClienteModel, bonificado: boolean): Promise<readonly PrazoModel[]> {
    return this.prazosPcSistemas.doCliente(cliente, bonificado, this.partes()[0]);
  }

  /** The client's own, unless there are lines that were priced at another one that he has a right to. */
  protected override async prazosIniciais(cliente: ClienteModel): Promise<Partial<PedidoTempModel>> {
    const combinado = this.detalhesPedido.qutItens() ? this.prazo()?.codigoPrazo : undefined;
    return {
      codigoPrazo: combinado ?? (await this.prazoPadrao(cliente, cliente.prazoIdGenerico)),
      codigoPrazoEtico: cliente.prazoIdEtico ? await this.prazoPadrao(cliente, cliente.prazoIdEtico) : 0,
    };
  }

  protected override tiposDeOperacao(todos: readonly TipoOperacaoModel[]): readonly TipoOperacaoModel[] {
    return this.prazosPcSistemas.tiposDeOperacao(todos, this.prazo()?.codigoPrazo);
  }

  override async touchCarregarDadosCliente(clienteId: number): Promise<void> {
    await super.touchCarregarDadosCliente(clienteId);
    if (this.cliente()) await this.seguePrazo();
  }

  /** Where the term sets the prices, that of the first company is the header's. */
  protected override async escolherPrazo(codigoPrazo: number): Promise<void> {
    await super.escolherPrazo(codigoPrazo);
    await this.seguePrazo(this.flags.utilizaPercentualDescontoPrazo ? SEM_PRAZO : {});
  }

  /** The operation types may be others now. */
  private async seguePrazo(daPrimeira: ParteEscolhida = {}): Promise<void> {
    const [primeira, ...outras] = await this.abrePartes(this.partes());
    await this.salvarPartes([{ ...primeira, ...daPrimeira }, ...outras]);
  }

  /** The first one offered where the client's own is missing or forbidden to him. */
  private async prazoPadrao({ id }: ClienteModel, codigo: Numero): Promise<number> {
    const prazos = this.prazosUnicos();
    const proprio = prazos.find(({ codigoPrazo }) => codigoPrazo === codigo);
    const restrito = proprio && (await this.prazoRepository.eRestrito(proprio.codigoPrazo, id));
    return (restrito ? undefined : proprio)?.codigoPrazo ?? prazos.at(0)?.codigoPrazo ?? 0;
  }
}
