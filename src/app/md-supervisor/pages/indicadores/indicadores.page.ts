/*
 * Shows the indicators of one seller or of all from one of three sources, chosen in busca by the
 * account's flag and the tables present. Entering the page, changing the seller and changing the
 * month each lead to a new load, and the signals are set first because the search reads them. In
 * the monthly case the search also fills listaMeses, from which mesSelecionado takes the newest
 * month until the user picks one.
 */
import { Component, computed, inject, signal } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { DadosDeOutroMesComponent } from '../../../md-brivalo/components/indicadores/dados-de-outro-mes.component';
import { IndicadoresComponent } from '../../../md-brivalo/components/indicadores/indicadores.component';
import { VendedoresComponent } from '../../../md-brivalo/components/vendedores/vendedores.component';
import type { VendedorModel } from '../../../md-brivalo/model/cliente.model';
import type { LinhaDe } from '../../../md-brivalo/model/linha';
import { type Indicador, indicadorDe } from '../../../md-brivalo/regras/indicador';
import { KpiIndicadoresRepository } from '../../../md-brivalo/repositories/kpi-indicadores.repository';
import { IndicadoresDoMes } from '../../../md-brivalo/util/indicadores-do-mes';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { EscolhaComponent } from '../../../public/formulario/escolha/escolha.component';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { CargaComponent } from '../../../public/lista/carga.component';
import { Lista } from '../../../public/lista/lista';
import type { Opcao } from '../../../public/lista/secoes.component';
import { DateUtil } from '../../../public/util/date.util';
import { TODOS } from '../../todos';

/** The month in figures: as the ERP sends it, in some accounts for several months, or worked out on the device. */
@Component({
  selector: 'app-indicadores-supervisor',
  templateUrl: './indicadores.page.html',
  imports: [
    CabecalhoComponent,
    CargaComponent,
    DadosDeOutroMesComponent,
    EscolhaComponent,
    IndicadoresComponent,
    IonContent,
    VendedoresComponent,
  ],
})
export class IndicadoresPage implements ViewWillEnter {
  private readonly kpiIndicadoresRepository = inject(KpiIndicadoresRepository);
  private readonly indicadoresDoMes = inject(IndicadoresDoMes);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly dateUtil = inject(DateUtil);

  protected readonly vendedor = signal<VendedorModel | undefined>(undefined);
  /** Newest first; none where the account has only the current month. */
  protected readonly listaMeses = signal<readonly Opcao<number>[]>([]);
  /**
   * Stays undefined until the user picks a month, and is not reset when the seller changes, so the
   * same month is shown for the next seller.
   */
  private readonly mesEscolhido = signal<number | undefined>(undefined);
  /** yyyymm */
  protected readonly mesSelecionado = computed(() => this.mesEscolhido() ?? this.listaMeses().at(0)?.valor);
  protected readonly dataUltimaSync = signal('');
  protected readonly indicadores = new Lista(() => this.busca(this.vendedor()?.id ?? TODOS));

  ionViewWillEnter(): void {
    // An empty text stands for no known sync.
    this.dataUltimaSync.set(this.dateUtil.verificaDataUltimaSyncBrivalo()?.dataUltimaSync ?? '');
    void this.indicadores.carrega();
  }

  protected mudaVendedor(vendedor: VendedorModel | undefined): void {
    this.vendedor.set(vendedor);
    void this.indicadores.carrega();
  }

  protected mudaMes(mes: number): void {
    this.mesEscolhido.set(mes);
    void this.indicadores.carrega();
  }

  private async busca(vendedorId: number): Promise<Indicador[]> {
    const kpis = this.kpiIndicadoresRepository;
    const porMes = this.flags.usaKpiIndicadoresPeriodo;
    // With the flag off the plain table is enough; with it on both tables must exist. Otherwise
    // the figures are worked out on the device.
    const recebidos =
      (await kpis.tableExists()) && (!porMes || (await kpis.existsOthersTables('kpi_indicadores_periodo')));
    if (!recebidos) return this.indicadoresDoMes.calcula(vendedorId);
    if (!porMes) return (await kpis.findAllBy({ vendedorId })).map(indicadorDe);
    // Reads the rows of all sellers, so the months offered don't depend on the seller chosen.
    const linhas = await kpis.findAllPeriodo();
    // Must come before the filter below: on the first load mesSelecionado gets its value from this
    // list, and without it no row would match.
    this.listaMeses.set(mesesDe(linhas));
    return linhas
      .filter((linha) => linha.ano_mes === this.mesSelecionado() && linha.vendedorId === vendedorId)
      .map(({ status, descricao }) => ({ titulo: status, valor: descricao, perc: 0 }));
  }
}

/**
 * Keyed by the label, so the rows of several sellers for one month give one option. Sorting by the
 * number puts 202602 before 202512, whereas the labels as text would put 12/2025 after 02/2026
 * only by reading the month first.
 */
function mesesDe(linhas: readonly LinhaDe<'kpi_indicadores_periodo'>[]): Opcao<number>[] {
  const porNome = new Map(linhas.map(({ ano_mes, ano_mes_string }) => [ano_mes_string, ano_mes]));
  return [...porNome].map(([texto, valor]) => ({ texto, valor })).sort((a, b) => b.valor - a.valor);
}
