import { Component, computed, inject, signal } from '@angular/core';
import { linhaVazia } from '../../../esquema/tabela';
import { VENDAS_SERVIDOR } from '../../../esquema/vendas-servidor';
import { html, type TextoHtml } from '../../../public/lib/zumel/html';
import type { ClienteModel } from '../../model/cliente.model';
import type { LinhaDe } from '../../model/linha';
import type { PedidoTempModel, PrazoModel, TipoOperacaoModel } from '../../model/pedido.model';
import { DadosPedidoBase } from '../../pages/pedido/base/dados-pedido.base';
import { DadosPedidoComponent } from '../../pages/pedido/base/dados-pedido.component';
import { TotaisPedidoBase } from '../../pages/pedido/base/totais-pedido.base';
import { TotaisPedidoComponent } from '../../pages/pedido/base/totais-pedido.component';
import { PrazoEticoComponent } from '../../pages/pedido/blocos/prazo-etico.component';
import { rotasDoPedido } from '../../pages/pedido/rotas-do-pedido';
import { PrazoPagamentoRepository } from '../../repositories/prazo-pagamento.repository';
import { agrupaPor } from '../../../public/util/agrupa-por';
import { TipoDoPedidoComponent } from './tipo-do-pedido.component';

type Condicao = LinhaDe<'PRAZO_PAGAMENTO'>;

/** The order names its condition by the id; clients, restrictions and instalments name it by `codigoPrazo`. */
const comoPrazo = ({ id, descricao }: Condicao): PrazoModel => {
  return { ...linhaVazia(VENDAS_SERVIDOR.prazo), id, codigoPrazo: id, descricao };
};

@Component({ selector: 'app-dados-wendro', imports: [DadosPedidoComponent], template: '<dados-pedido [p]="this" />' })
export class DadosWendroPage extends DadosPedidoBase {
  private readonly condicoes = inject(PrazoPagamentoRepository);

  override readonly blocos = [PrazoEticoComponent, TipoDoPedidoComponent];
  /** Those that the client is not forbidden. */
  private readonly permitidas = signal<readonly Condicao[]>([]);
  override readonly prazosEticos = this.permitidas.asReadonly();

  protected override async prazosDoCabecalho({ id }: ClienteModel): Promise<readonly PrazoModel[]> {
    this.permitidas.set(await this.condicoes.findAllPermitidos(id));
    return (await this.condicoes.findAll()).map(comoPrazo);
  }

  /** Who buys medicines on payment plans needs one for each kind. */
  protected override recusaDosPrazos(cliente: ClienteModel): TextoHtml | undefined {
    const { utilizaPlanoPagamentoMedicamento, prazoIdEtico, prazoIdGenerico } = cliente;
    const falta = !prazoIdEtico ? 'ético' : prazoIdGenerico == null ? 'genérico' : undefined;
    if (!falta || utilizaPlanoPagamentoMedicamento === 'N') return super.recusaDosPrazos(cliente);
    return html`<b>Cliente sem prazo ${falta} cadastrado.</b><br /><br />Confira o cadastro do cliente!`;
  }

  /** The client's own, unless there are lines that were priced under another one. */
  protected override async prazosIniciais(cliente: ClienteModel): Promise<Partial<PedidoTempModel>> {
    const { codigoPlanoPagamento, prazoIdEtico, prazoIdGenerico } = cliente;
    const combinada = this.detalhesPedido.qutItens() ? this.prazo()?.codigoPrazo : undefined;
    return {
      codigoPrazo: combinada ?? this.permitida(prazoIdGenerico ?? codigoPlanoPagamento)?.id ?? 0,
      codigoPrazoEtico: this.permitida(prazoIdEtico || codigoPlanoPagamento)?.codigoPrazo ?? 0,
    };
  }

  /** A type stands once for each term that it is linked to. */
  protected override tiposDeOperacao(todos: readonly TipoOperacaoModel[]): readonly TipoOperacaoModel[] {
    return agrupaPor(todos, ({ codigo }) => codigo).map(([tipo]) => tipo);
  }

  private permitida(codigo: number): Condicao | undefined {
    const permitidas = this.permitidas();
    return permitidas.find(({ codigoPrazo }) => codigoPrazo === codigo) ?? permitidas.at(0);
  }
}

@Component({
  selector: 'app-totais-wendro',
  imports: [TotaisPedidoComponent],
  template: '<totais-pedido [p]="this" />',
})
export class TotaisWendroPage extends TotaisPedidoBase {
  private readonly condicoes = inject(PrazoPagamentoRepository);
  private readonly condicao = signal<Condicao | undefined>(undefined);

  /** The header's: nothing is left to choose here. */
  override readonly prazoSelecionado = computed(() => {
    const condicao = this.condicao();
    return condicao && { ...comoPrazo(condicao), codigoPrazo: condicao.codigoPrazo };
  });

  protected override prazosDaParte(): Promise<PrazoModel[]> {
    return Promise.resolve([]);
  }

  protected override async carregarPrazos(): Promise<void> {
    this.condicao.set(await this.condicoes.findOneBy({ id: this.pedidoTemp()?.codigoPrazo }));
    await super.carregarPrazos();
  }
}

export default rotasDoPedido({ dados: DadosWendroPage, totais: TotaisWendroPage });
