import { Component, inject, signal } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { DadosDeOutroMesComponent } from '../../../md-brivalo/components/indicadores/dados-de-outro-mes.component';
import { IndicadoresComponent } from '../../../md-brivalo/components/indicadores/indicadores.component';
import { VendedoresComponent } from '../../../md-brivalo/components/vendedores/vendedores.component';
import type { VendedorModel } from '../../../md-brivalo/model/cliente.model';
import type { LinhaDe } from '../../../md-brivalo/model/linha';
import {
  KpiAnaliticoInadRepository,
  KpiAnaliticoPositivacaoRepository,
  KpiAnaliticoVendaRepository,
} from '../../../md-brivalo/repositories/repositorios-simples';
import type { Coluna } from '../../../public/arquivos/documento';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { CargaComponent } from '../../../public/lista/carga.component';
import { Lista } from '../../../public/lista/lista';
import { QuadroComponent } from '../../../public/lista/quadro.component';
import { DateUtil } from '../../../public/util/date.util';
import { TODOS } from '../../todos';

/** What the sellers sold this month, to how many clients, and what is overdue. */
@Component({
  selector: 'app-kpi',
  templateUrl: './kpi.page.html',
  imports: [
    CabecalhoComponent,
    CargaComponent,
    DadosDeOutroMesComponent,
    IndicadoresComponent,
    IonContent,
    QuadroComponent,
    VendedoresComponent,
  ],
})
export class KpiPage implements ViewWillEnter {
  private readonly dateUtil = inject(DateUtil);
  private readonly kpiVenda = inject(KpiAnaliticoVendaRepository);
  private readonly kpiPositivacao = inject(KpiAnaliticoPositivacaoRepository);
  private readonly kpiInad = inject(KpiAnaliticoInadRepository);

  protected readonly vendedor = signal<VendedorModel | undefined>(undefined);
  /** Only the parts that have rows. */
  protected readonly partes = new Lista(() => this.busca(this.vendedor()?.id ?? TODOS));
  /**
   * True only if none of the three tables exists; one of them, even without rows, makes it false.
   */
  protected readonly semTabelas = signal(false);
  protected readonly dataUltimaSync = signal('');
  /**
   * Columns for the overdue part, whose rows have a share and an amount.
   */
  protected readonly colunas: readonly Coluna<LinhaDe<'KPI_ANALITICO_INAD'>>[] = [
    { titulo: 'Atraso', campo: 'descritivo' },
    { titulo: 'Parte', campo: 'perInad', formato: 'porcento' },
    { titulo: 'Valor', campo: 'inad', formato: 'reais' },
  ];

  ionViewWillEnter(): void {
    // Read again on each entry, so a sync made in the meantime is taken into account.
    this.dataUltimaSync.set(this.dateUtil.verificaDataUltimaSyncBrivalo()?.dataUltimaSync ?? '');
    void this.partes.carrega();
  }

  protected mudaVendedor(vendedor: VendedorModel | undefined): void {
    // Set before loading, because the search takes the seller from this signal.
    this.vendedor.set(vendedor);
    void this.partes.carrega();
  }

  private async busca(vendedorId: number) {
    // The three checks start here together and are awaited in the next line.
    const tabelas = [this.kpiVenda, this.kpiPositivacao, this.kpiInad].map((tabela) => tabela.tableExists());
    this.semTabelas.set(!(await Promise.all(tabelas)).includes(true));
    // The reads run side by side and the parts appear together; if one of them fails, the whole
    // search fails.
    const [vendas, positivacao, vencidos] = await Promise.all([
      this.kpiVenda.findAllBySeExiste({ vendedorId }),
      this.kpiPositivacao.findAllBySeExiste({ vendedorId }),
      this.kpiInad.findAllBySeExiste({ vendedorId }),
    ]);
    // Each part has both lists, one of them always empty, so that all parts share one shape. Parts
    // without rows are then dropped: a seller with sales lines and nothing else gets just Vendas,
    // and one with nothing gets an empty list.
    return [
      { titulo: 'Vendas', indicadores: vendas, vencidos: [] },
      { titulo: 'Positivação', indicadores: positivacao, vencidos: [] },
      { titulo: 'Inadimplência', indicadores: [], vencidos },
    ].filter(({ indicadores, vencidos }) => indicadores.length || vencidos.length);
  }
}
