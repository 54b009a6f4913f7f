/*
 * Shows one seller's commission by month, as a list or as a chart. A single `Lista` holds the
 * rows; the chart's labels and values are derived from it, so both views agree after one load.
 * Choosing a seller writes a signal and then loads again, because the load reads the seller from
 * that signal. A tap on a month opens `DetalheComissaoPage` for that month and the seller then in
 * force.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { CabecalhoComponent } from '../../../../public/lib/zumel/cabecalho.component';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { Lista } from '../../../../public/lista/lista';
import { ListaComponent } from '../../../../public/lista/lista.component';
import { GraficoComponentsComponent } from '../../../components/grafico/grafico-components.component';
import { vendedorInicial } from '../../../components/vendedores/ve-todos';
import { VendedoresComponent } from '../../../components/vendedores/vendedores.component';
import type { VendedorModel } from '../../../model/cliente.model';
import { type ComissaoDoMes, VendedorComissaoRepository } from '../../../repositories/vendedor-comissao.repository';
import { DetalheComissaoPage } from './detalhe-comissao.page';

/** What the sellers earned, month by month. */
@Component({
  selector: 'app-comissao-vendedor',
  templateUrl: './comissao-vendedor.page.html',
  styleUrl: './comissao-vendedor.page.css',
  imports: [
    CabecalhoComponent,
    CurrencyPipe,
    GraficoComponentsComponent,
    IonContent,
    IonLabel,
    IonSegment,
    IonSegmentButton,
    IonToolbar,
    ListaComponent,
    VendedoresComponent,
  ],
})
export class ComissaoVendedorPage {
  private readonly vendedorComissaoRepository = inject(VendedorComissaoRepository);
  private readonly janelaService = inject(JanelaService);

  protected readonly titulo = inject(ValidaFlagsUtil).textoTituloRelatorioComissaoVendedor || 'Comissão Vendedor';
  protected readonly segmentValue = signal<'descritivo' | 'grafico'>('descritivo');
  protected readonly vendedor = signal<VendedorModel | undefined>(undefined);
  private readonly vendedorInicial = vendedorInicial();
  /**
   * Nobody chosen falls back to the initial seller. With `??` an id of 0 still counts as a choice.
   */
  private readonly vendedorId = computed(() => this.vendedor()?.id ?? this.vendedorInicial);
  /**
   * The seller is looked up when the function runs, so one list serves whichever seller is chosen
   * later.
   */
  protected readonly dadosComissao = new Lista(() => this.vendedorComissaoRepository.findAllPorMes(this.vendedorId()));
  /** From left to right as time goes. */
  private readonly meses = computed(() => [...this.dadosComissao.linhas()].reverse());
  /**
   * Labels and values are both mapped from `meses`, so the same index means the same month in the
   * two arrays.
   */
  protected readonly labelGrafico = computed(() => this.meses().map(mesDe));
  protected readonly dataGrafico = computed(() => this.meses().map(({ valor_comissao }) => valor_comissao));

  protected readonly mesDe = mesDe;

  constructor() {
    void this.dadosComissao.carrega();
  }

  protected mudaVendedor(vendedor: VendedorModel | undefined): void {
    // Set before loading: the query takes its id from this signal and would otherwise ask for the
    // previous seller.
    this.vendedor.set(vendedor);
    void this.dadosComissao.carrega();
  }

  protected readonly setDetailComissao = toque('abrir a comissão do mês!', (comissao: ComissaoDoMes) =>
    this.janelaService.mostraJanela(DetalheComissaoPage, { mes: mesDe(comissao), vendedorId: this.vendedorId() }),
  );
}

/** mm/yyyy */
function mesDe({ mes_ano_int }: ComissaoDoMes): string {
  // 202403 becomes "03/2024". `DetalheComissaoPage` splits at the slash, so the two formats have
  // to change together.
  return String(mes_ano_int).replace(/(\d{4})(\d{2})/, '$2/$1');
}
