/*
 * Draws the dashboard of visits from a single list of rows. The figures are computed from that
 * list, and the charts and their text labels from the figures, so one load renews them all. On
 * entry the page first shows what the repository already holds. With a connection it then
 * synchronises the visits, loads the list again and prepares the offline data.
 */
import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { Rede } from '../../../public/aparelho/rede';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { GraficoComponent } from '../../../public/grafico/grafico.component';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { CargaComponent } from '../../../public/lista/carga.component';
import { Lista } from '../../../public/lista/lista';
import { VisitasRepository } from '../../repositories/visitas.repository';
import { CormeloOfflineUtil } from '../../util/cormelo-offline.util';
import { SincronizaVisitas } from '../../util/sincroniza-visitas';
import {
  getGraficoPizza,
  graficoDeBarras,
  graficoDeRosca,
  produtosDeixados,
  segmentosUsados,
  visitasPorStatus,
} from './painel';

/** The visits of the last weeks at a glance. */
@Component({
  selector: 'app-home-visitas',
  templateUrl: './home-visitas.page.html',
  styleUrl: './home-visitas.page.css',
  imports: [CabecalhoComponent, CargaComponent, GraficoComponent, IonButton, IonContent, RouterLink],
})
export class HomeVisitasPage implements ViewWillEnter {
  private readonly rede = inject(Rede);
  private readonly offlineUtil = inject(CormeloOfflineUtil);
  private readonly sincronizaVisitas = inject(SincronizaVisitas);
  private readonly visitasRepository = inject(VisitasRepository);
  private readonly dadosGerais = inject(CargaInicialUtil).dadosGerais;

  protected readonly usuarioNome = this.dadosGerais.usuarioNome;
  protected readonly vendedor = this.dadosGerais.vendedorEscolhido;
  protected readonly visitas = new Lista(() => this.visitasRepository.findAllDoPainel());
  protected readonly visitasDashboard = computed(() => visitasPorStatus(this.visitas.linhas()));
  protected readonly produtosDeixados = computed(() => produtosDeixados(this.visitas.linhas()));
  protected readonly segmentosUsados = computed(() => segmentosUsados(this.visitas.linhas()));
  protected readonly pieCanvas = computed(() => getGraficoPizza(this.visitasDashboard()));
  protected readonly barChart = computed(() => graficoDeBarras(this.produtosDeixados()));
  protected readonly donutCanvas = computed(() => graficoDeRosca(this.segmentosUsados()));
  /**
   * The pie's labels already hold share and name, so joining them gives a full text such as
   * "33,33% AGENDADO, 66,67% PENDENTE". The cast is needed because Chart.js types labels loosely,
   * while getGraficoPizza fills them with strings.
   */
  protected readonly rotuloDaPizza = computed(() => (this.pieCanvas().data.labels as string[]).join(', '));
  /**
   * The ring's own labels hold only names, so this text is built from the figures and adds the
   * counts, as in "Hotel: 2".
   */
  protected readonly rotuloDosSegmentos = computed(() =>
    this.segmentosUsados()
      .map(({ nome, quantidade }) => `${nome}: ${quantidade}`)
      .join(', '),
  );

  async ionViewWillEnter(): Promise<void> {
    await this.visitas.carrega();
    // Without a connection the rows of the first load stay, and the offline preparation is skipped
    // as well.
    if (!this.rede.conectada()) return;
    try {
      // The steps wait for each other. If envia fails, baixa does not run and the list is not
      // loaded again, so the rows from the first load remain on the page.
      await this.sincronizaVisitas.envia();
      await this.sincronizaVisitas.baixa();
      await this.visitas.carrega();
    } catch (erro) {
      console.warn('As visitas não foram atualizadas', erro);
    }
    // Stands after the try, so it also runs when the synchronisation failed, but not at the same
    // time as it.
    await this.offlineUtil.preparaOffline();
  }
}
