/*
 * Adapts the three pages of an order, data, items and totals, to this integration by overriding
 * hooks of their base classes. The components only hand themselves to the shared templates, which
 * read the overridden fields. The flag of the delivery routine runs through all three: it decides
 * what a chosen term changes, whether invoices get a segment of their own, and whether the term
 * belongs to the header alone. The default export ties the pages together as routes.
 */
import { Component, computed, inject, resource, signal } from '@angular/core';
import { html } from '../../../public/lib/zumel/html';
import { ultimoLido } from '../../../public/util/ultimo-lido';
import type { LinhaDe } from '../../model/linha';
import { DadosPedidoBase } from '../../pages/pedido/base/dados-pedido.base';
import { DadosPedidoComponent } from '../../pages/pedido/base/dados-pedido.component';
import { ItensPedidoBase } from '../../pages/pedido/base/itens-pedido.base';
import { ItensPedidoComponent } from '../../pages/pedido/base/itens-pedido.component';
import { TotaisPedidoBase } from '../../pages/pedido/base/totais-pedido.base';
import { TotaisPedidoComponent } from '../../pages/pedido/base/totais-pedido.component';
import { PromocaoDoPedidoComponent } from '../../pages/pedido/blocos/promocao-do-pedido.component';
import { rotasDoPedido } from '../../pages/pedido/rotas-do-pedido';
import type { LinhasNoPrazo } from '../../regras/checagens-do-pedido';
import { type CampoDaNota, type NotaGuardada, semUltimo } from '../../regras/notas';
import { ItemTrocaPedidoTempRepository } from '../../repositories/item-troca-pedido-temp.repository';
import type { ItemDaLista } from '../../repositories/repositorio-itens';
import { ClienteDeEntregaComponent } from './cliente-de-entrega.component';
import { ContagemBotaoComponent } from './contagem-botao.component';
import { DescontoProgressivoQuemboProtheusUtil } from './desconto-progressivo-quembo-protheus.util';
import { FreteEFaturamentoComponent } from './frete-e-faturamento.component';
import { NotasDoClienteComponent } from './notas-do-cliente.component';

@Component({
  selector: 'app-dados-quembo-protheus',
  imports: [DadosPedidoComponent],
  template: '<dados-pedido [p]="this" />',
})
export class DadosQuemboProtheusPage extends DadosPedidoBase {
  override readonly blocos = [ClienteDeEntregaComponent, PromocaoDoPedidoComponent];
  override readonly ferramentas = [ContagemBotaoComponent];
  /**
   * The order stores null for no promotion, and the page is given 0 instead.
   */
  override readonly promocaoEscolhida = computed(() => this.pedidoTemp()?.promocaoCmvId ?? 0);

  override escolherPromocao(promocao: LinhaDe<'promocao'> | undefined): Promise<void> {
    return this.salvarPedidoTemp({ promocaoCmvId: promocao?.id ?? null });
  }

  /**
   * In the delivery routine the base class matches the operation types to the term; otherwise the
   * ethical term is kept equal to the chosen one.
   */
  protected override escolherPrazo(codigoPrazo: number): Promise<void> {
    const comTipos = this.flags.usaRotinaPedidosClienteEntrega;
    return comTipos ? this.escolherPrazoComTipos(codigoPrazo) : this.atualizarPrazo(codigoPrazo);
  }

  /** Prescription medicines are paid at the same term. */
  private async atualizarPrazo(codigoPrazo: number): Promise<void> {
    // The question comes only if the ethical term would change and the order has items. With items
    // and an ethical term of 7, choosing 60 asks and choosing 7 doesn't. A refusal returns before
    // the save, so the ordinary term stays as it was too.
    const muda = codigoPrazo !== this.pedidoTemp()?.codigoPrazoEtico;
    if (muda && this.detalhesPedido.qutItens() && !(await this.alteraPrazoEticoGenericoNoPedido(codigoPrazo))) return;
    await this.salvarPedidoTemp({ codigoPrazo, codigoPrazoEtico: codigoPrazo });
  }

  private alteraPrazoEticoGenericoNoPedido(codigoPrazo: number): Promise<boolean> {
    // A code that is not among the current terms, such as 0, is described as the term of the price
    // table.
    const descricao = (codigo: number | undefined) =>
      this.prazosUnicos().find((prazo) => prazo.codigoPrazo === codigo)?.descricao ?? 'o da tabela de preço';
    const texto = html`Deseja alterar o prazo <b>ÉTICO</b> de
      <b>${descricao(this.pedidoTemp()?.codigoPrazoEtico)}</b> para <b>${descricao(codigoPrazo)}</b>?`;
    return this.messageService.alertaComRetorno('atencao', texto, 'Sim', 'Não');
  }
}

/**
 * One shared empty map keeps the reference stable, so a computed that returns it again doesn't
 * notify its readers.
 */
const SEM_DESCONTOS: ReadonlyMap<number, number> = new Map();

@Component({
  selector: 'app-itens-quembo-protheus',
  imports: [ItensPedidoComponent],
  template: '<itens-pedido [p]="this" />',
})
export class ItensQuemboProtheusPage extends ItensPedidoBase {
  private readonly trocaRepository = inject(ItemTrocaPedidoTempRepository);
  private readonly descontoProgressivo = inject(DescontoProgressivoQuemboProtheusUtil);

  /**
   * Evaluated once when the page is created; undefined means that there is no segment of its own.
   */
  override readonly segmentoProprio = this.flags.usaRotinaPedidosClienteEntrega
    ? { nome: 'NF-e', componente: NotasDoClienteComponent }
    : undefined;

  private readonly descontos = ultimoLido(
    resource({
      // The inserted products are the request itself, so a change to them starts the calculation
      // again.
      params: () => this.pedidoUtil.produtosInseridosPedido(),
      loader: ({ params: itens }) => this.descontoProgressivo.calcularDescontoMaximoProdutosPedidoTemp(itens),
    }),
  );
  /**
   * The maximums apply to sales only. For other destinations, and until a first result is there,
   * lines find no entry in the map.
   */
  override readonly descontosMaximos = computed(
    () => (this.destino() === 'venda' ? this.descontos() : undefined) ?? SEM_DESCONTOS,
  );

  private readonly motivos = ultimoLido(
    resource({
      // Read again after every change of the lines.
      params: () =>
        this.destino() === 'troca' ? { pedidoId: this.pedidoTemp()?.id ?? 0, itens: this.itens() } : undefined,
      // The query needs the order id alone; the lines are in the params only as a trigger. Outside
      // exchanges the params are undefined and nothing is queried.
      loader: ({ params: { pedidoId } }) => this.trocaRepository.findMotivos(pedidoId),
    }),
  );

  /** Why it is exchanged. */
  protected override marcasDaLinha(item: ItemDaLista): readonly string[] {
    // The reason is looked up by product, so two lines of the same product would show the same
    // one. It goes before the marks of the base class.
    const motivo = this.motivos()?.get(item.produtoId);
    return [...(motivo ? [motivo] : []), ...super.marcasDaLinha(item)];
  }
}

@Component({
  selector: 'app-totais-quembo-protheus',
  imports: [TotaisPedidoComponent],
  template: '<totais-pedido [p]="this" />',
})
export class TotaisQuemboProtheusPage extends TotaisPedidoBase {
  override readonly blocos = [FreteEFaturamentoComponent];
  /** The client's own order number has no field here. */
  override readonly modoCinquenta = signal(false);
  override readonly prazoSoNoCabecalho = this.flags.usaRotinaPedidosClienteEntrega;
  protected override readonly outrosPrazos = signal<readonly LinhasNoPrazo[]>([]);

  /**
   * The base class loads its own terms first, and then the further ones are asked for with the
   * order and its parts. Without an order, outrosPrazos keeps its former value.
   */
  protected override async carregarPrazos(): Promise<void> {
    await super.carregarPrazos();
    const pedido = this.pedidoTemp();
    if (pedido) this.outrosPrazos.set(await this.detalhesPedido.condicoes.outrosPrazos(pedido, this.partes()));
  }

  /**
   * With the flag on, the text is cut to its first 100 characters and the rules of the base class
   * are passed over for every field. Otherwise their result goes through semUltimo.
   */
  protected override guardaNota(digitado: string, campo: CampoDaNota): NotaGuardada {
    if (this.flags.enviaNumPedCliNoPedido) return { texto: digitado.slice(0, 100) };
    return semUltimo(super.guardaNota(digitado, campo));
  }
}

export default rotasDoPedido({
  dados: DadosQuemboProtheusPage,
  itens: ItensQuemboProtheusPage,
  totais: TotaisQuemboProtheusPage,
});
