/*
 * Adds ready instalment plans, operation types and immediate sending to the common totals page.
 * Only the due dates are kept as state: the number of instalments is the length of that list, and
 * their values are computed from the current total. A choice changes the list and then stores the
 * instalments; loading an order fills the list again from what was stored. Before the order is
 * closed, the check added here refuses plans that no longer fit the total or the calendar.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { Rede } from '../../../public/aparelho/rede';
import { html, type TextoHtml } from '../../../public/lib/zumel/html';
import { conta } from '../../../public/util/conta';
import { reais } from '../../../public/util/reais';
import type {
  ParcelaPedidoTempDto,
  PedidoTempModel,
  PedidoTempMultiEmpresaModel,
  PrazoModel,
} from '../../model/pedido.model';
import { TotaisPedidoBase } from '../../pages/pedido/base/totais-pedido.base';
import { TotaisPedidoComponent } from '../../pages/pedido/base/totais-pedido.component';
import type { Checagens } from '../../regras/checagens';
import { CHECAGENS_DO_PEDIDO, type PedidoAFinalizar } from '../../regras/checagens-do-pedido';
import { opcoesDeParcelamento, parcelasDoPlano } from '../../regras/planos-de-parcelas';
import { totalDasLinhas } from '../../regras/total-das-linhas';
import { unidadesDaLinha } from '../../regras/unidades';
import { IndicadoresComponent } from './indicadores.component';
import { PlanosDeParcelasComponent } from './planos-de-parcelas.component';
import { TiposDeOperacaoComponent } from './tipos-de-operacao.component';
import { venceCedoDemais, vencimentoRepetido, venceTardeDemais } from './vencimentos-das-parcelas';

@Component({
  selector: 'app-totais-pc-sistemas',
  imports: [TotaisPedidoComponent],
  template: '<totais-pedido [p]="this" />',
})
export class TotaisPcSistemasPage extends TotaisPedidoBase {
  private readonly rede = inject(Rede);

  override readonly modoCinquenta = signal(true);

  /** The chosen term comes with ready plans, worked out from what the order comes to. */
  readonly parcelaPorPlano = computed(() => this.forma() === 'plano');
  /**
   * Both the plans offered and the instalments of the chosen plan start from this total, so they
   * cannot drift apart.
   */
  private readonly totalLiquidoComSt = computed(() =>
    totalDasLinhas(this.parceladas(), (linha) => unidadesDaLinha(linha, this.flags)),
  );
  readonly planosOferecidos = computed(() => opcoesDeParcelamento(this.totalLiquidoComSt(), this.flags));
  /** Of the plan chosen: a due date for each instalment, null until the seller sets it. */
  private readonly vencimentos = signal<readonly (string | null)[]>([]);
  /**
   * Values are worked out anew when the total changes, while the dates stay. With a fee of 3, two
   * instalments of an order of 500 are 253 each, and become 303 when it grows to 600.
   */
  readonly parcelasDoPlano = computed(() =>
    parcelasDoPlano(this.vencimentos(), this.totalLiquidoComSt(), this.flags, this.pedidoId()),
  );
  /**
   * Undefined, not an empty list, tells a term without ready plans from one whose plan is not
   * chosen yet.
   */
  protected override readonly parcelasProprias = computed(() =>
    this.parcelaPorPlano() ? this.parcelasDoPlano() : undefined,
  );
  override readonly blocos = [PlanosDeParcelasComponent, IndicadoresComponent, TiposDeOperacaoComponent];
  protected override readonly checagens: Checagens<PedidoAFinalizar> = {
    ...CHECAGENS_DO_PEDIDO,
    // Comes after the spread, so it joins the common checks. Undefined means no objection.
    vencimentos: () => (this.parcelaPorPlano() ? this.recusaDosVencimentos() : undefined),
  };

  /** The order has shrunk since its plan was chosen: its instalments are smaller than the account allows. */
  readonly parcelasDemais = computed(() => {
    // With a minimum of 200, an order of 500 offers 3 plans. Once it falls to 300 it offers 2, and
    // a plan of 3 is refused; at 100 it offers none. An order without instalments passes, since 0
    // is never more than what is offered.
    const planos = this.planosOferecidos().length;
    if (this.parcelasDoPlano().length <= planos) return undefined;
    return planos
      ? `O pedido diminuiu: agora são até ${conta(planos, 'parcela', 'parcelas')}.`
      : `O pedido diminuiu: ele precisa passar de ${reais(this.flags.valorMinimoParcelaPedido)} para ter parcelas.`;
  });

  private recusaDosVencimentos(): TextoHtml | undefined {
    // The first objection wins, and the order matters: dates are not asked for while the plan
    // itself is too long, and the later checks can count on every date being set.
    const parcelas = this.parcelasDoPlano();
    const demais = this.parcelasDemais();
    if (demais) return html`${demais}`;
    const semData = parcelas.find((parcela) => !parcela.vencimentoParcela);
    if (semData) return html`Escolha o vencimento da <b>${semData.parcela}ª parcela</b>!`;
    // The order may have been left open since the dates were picked.
    const hoje = this.relogio.agora();
    // Exactly seven days is enough: an instalment due on the 10th passes on the 3rd and is refused
    // on the 4th.
    const cedo = parcelas.find(({ vencimentoParcela }) => venceCedoDemais(vencimentoParcela ?? '', hoje));
    if (cedo) {
      return html`A <b>${cedo.parcela}ª parcela</b> vence em ${cedo.vencimentoParcela}. O prazo mínimo é de 7 dias!`;
    }
    const { prazoMaximo } = this.flags;
    const tarde = parcelas.find(({ vencimentoParcela }) =>
      venceTardeDemais(vencimentoParcela ?? '', hoje, prazoMaximo),
    );
    if (tarde) {
      return html`A <b>${tarde.parcela}ª parcela</b> vence em ${tarde.vencimentoParcela}. O prazo máximo é de
        ${prazoMaximo} dias!`;
    }
    // Names the later of two instalments that share a day. Without such a pair the result is
    // undefined, and the order may go on.
    const repetida = vencimentoRepetido(parcelas);
    return repetida && html`A <b>${repetida.parcela}ª parcela</b> vence no mesmo dia de outra!`;
  }

  /** So many instalments, or none. Another plan begins without due dates. */
  escolherPlano(parcelas: number): Promise<void> {
    // The list is replaced before saving, so the stored rows are those of the new plan; with 0 it
    // is empty and the old rows go.
    this.vencimentos.set(Array.from({ length: parcelas }, () => null));
    return this.gravarParcelas();
  }

  definirVencimento(posicao: number, vencimento: string): Promise<void> {
    // The position counts from 0, while the number stored with an instalment counts from 1. The
    // new array is what makes the signal notify the values that depend on it.
    this.vencimentos.update((datas) => datas.map((data, i) => (i === posicao ? vencimento : data)));
    return this.gravarParcelas();
  }

  protected override mostraParcelas(gravadas: readonly ParcelaPedidoTempDto[]): void {
    super.mostraParcelas(gravadas);
    // An empty date becomes null, the one mark for a date not yet set.
    this.vencimentos.set(gravadas.map(({ vencimentoParcela }) => vencimentoParcela || null));
  }

  protected override seguePrazo(): void {
    super.seguePrazo();
    // Instalments of a plan must not outlive a change to a term that has none, or the block of
    // plans would still show them.
    if (!this.parcelaPorPlano()) this.vencimentos.set([]);
  }

  protected override tituloDaParte(parte: PedidoTempMultiEmpresaModel, i: number): string {
    const nome = super.tituloDaParte(parte, i);
    return this.flags.utilizaPrazoDistintoMultiempresa ? `EMPRESA ${i + 1} - ${nome}` : nome;
  }

  /** The term of the first company sets the prices of the order. */
  protected override mudancasDoCabecalho(num: number, { codigoPrazo }: PrazoModel): Partial<PedidoTempModel> {
    // With the flag, term 60 chosen for part 1 also becomes the header's term; a choice for
    // another part leaves the header alone.
    return num === 1 && this.flags.utilizaPercentualDescontoPrazo ? { codigoPrazo } : {};
  }

  protected override async aposEscolherPrazo(): Promise<void> {
    // The new term changes prices here, so the whole page is loaded again in place of the base
    // class's step: 5 units at 100 become 550 in total when the term adds 10 %.
    if (this.flags.utilizaPercentualDescontoPrazo) return this.carregar();
    await super.aposEscolherPrazo();
  }

  /** The order leaves at once while there is a connection. */
  protected override async aposFinalizar(): Promise<void> {
    // Without a connection the base class finishes as usual. If the sending fails, the order is
    // recovered under its own id and the page loaded again, in that order, so that the page shows
    // the recovered state.
    if (!(await this.rede.confere())) return super.aposFinalizar();
    if (await this.envia()) return;
    await this.pedidoUtil.limpaRecuperaPedido(this.pedidoId());
    await this.carregar();
  }
}
