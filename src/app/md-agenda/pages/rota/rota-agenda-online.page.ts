/*
 * Puts today's visits on a map and in a numbered order. busca joins each visit with its client's
 * point and the distance from the device, rota sorts these stops, and marcadores draws its numbers
 * from the sorted result. While rotaInit is empty the distance decides; once a route is started,
 * its stored ids do. Starting freezes the order on display, and ending it loads the stops again.
 */
import { DecimalPipe } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { distancia, type Ponto } from '../../../public/aparelho/posicao/distancia';
import { TrackServiceMap } from '../../../public/aparelho/posicao/track-service-map';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { toque } from '../../../public/lib/zumel/toque';
import { CargaComponent } from '../../../public/lista/carga.component';
import { EstadoComponent } from '../../../public/lista/estado.component';
import { Lista } from '../../../public/lista/lista';
import { MapaComponent } from '../../../public/mapa/mapa.component';
import { Relogio } from '../../../public/relogio';
import { EsperaConexaoComponent } from '../../components/espera-conexao/espera-conexao.component';
import { AgendaDaConta } from '../../fonte/agenda-da-conta';
import { type AgendaDto, estadoMostrado, finalizada } from '../../model/agenda.model';
import { AbreVisita } from '../../util/abre-visita';
import { AgendaUtil } from '../../util/agenda.util';
import { EstadosDaAgenda } from '../../util/estados-da-agenda';
import { PERIODOS } from '../../util/periodos';
import { PontoDoCliente } from '../../util/ponto-do-cliente';
import { comecaRota, encerraRota, getRotaDate, type RotaDoDia } from '../../util/rota-do-dia';

/**
 * A visit with what is needed to place it. Without a known point for the client, metros is missing
 * as well.
 */
interface Parada {
  agenda: AgendaDto;
  ponto?: Ponto;
  /** From where the seller is now; unknown without a position. */
  metros?: number;
}

/** Today's visits on a map, the nearest first and those made last. Once started, the order stays. */
@Component({
  selector: 'app-rota-agenda-online',
  templateUrl: './rota-agenda-online.page.html',
  styleUrl: './rota-agenda-online.page.css',
  imports: [
    CabecalhoComponent,
    CargaComponent,
    DecimalPipe,
    EsperaConexaoComponent,
    EstadoComponent,
    IonButton,
    IonContent,
    IonFooter,
    MapaComponent,
  ],
})
export class RotaAgendaOnlinePage implements ViewWillEnter {
  private readonly abreVisita = inject(AbreVisita);
  private readonly agendaDaConta = inject(AgendaDaConta);
  private readonly agendaUtil = inject(AgendaUtil);
  private readonly estadosDaAgenda = inject(EstadosDaAgenda);
  private readonly pontoDoCliente = inject(PontoDoCliente);
  private readonly relogio = inject(Relogio);
  private readonly trackServiceMap = inject(TrackServiceMap);

  protected readonly rotaInit = signal<RotaDoDia | undefined>(undefined);
  protected readonly paradas = new Lista(() => this.busca());
  protected readonly rota = computed(() => {
    const ordem = this.rotaInit()?.agendas ?? [];
    // With ordem [7, 3], visit 7 gets place 0 and visit 3 gets 1. A visit that is not in the
    // route, 500 metres away, gets 2 + 500 = 502 and so stands behind the planned ones. Without a
    // started route ordem is empty and the distance alone counts; an unknown distance is Infinity
    // and goes last.
    const lugar = ({ agenda, metros = Infinity }: Parada) => {
      const i = ordem.indexOf(agenda.id);
      return i < 0 ? ordem.length + metros : i;
    };
    const feita = ({ agenda }: Parada) => Number(finalizada(agenda));
    // Sorting works in place, so the rows are copied first. Finished visits go last even in a
    // started route. Two stops of unknown distance give Infinity - Infinity, which is NaN and
    // falsy, so the id decides there as it does for equal places.
    return [...this.paradas.linhas()].sort(
      (a, b) => feita(a) - feita(b) || lugar(a) - lugar(b) || a.agenda.id - b.agenda.id,
    );
  });
  /**
   * The number is taken before stops without a point fall out, so a marker matches its place in
   * rota. If the second of three stops has no point, the markers read 1 and 3.
   */
  protected readonly marcadores = computed(() =>
    this.rota().flatMap(({ agenda, ponto }, i) =>
      ponto ? [{ ...ponto, titulo: `${i + 1}. ${agenda.clienteRazaoSocial}` }] : [],
    ),
  );

  ionViewWillEnter(): void {
    // Looked up with the present time on each entry, because the day may have changed while the
    // page was kept.
    this.rotaInit.set(getRotaDate(this.relogio.agora()));
    void this.paradas.carrega();
  }

  protected estadoDe(agenda: AgendaDto) {
    return this.estadosDaAgenda.de(estadoMostrado(agenda));
  }

  protected readonly touchAbrirVisita = toque('abrir a visita!', (agenda: AgendaDto) =>
    this.abreVisita.abrirVisita(agenda),
  );

  protected readonly touchRota = toque('mudar a rota do dia!', async () => {
    if (this.rotaInit()) {
      encerraRota();
      this.rotaInit.set(undefined);
      // With the route gone the distance decides again, so the stops are loaded anew to measure it
      // from where the seller is now.
      await this.paradas.carrega();
      return;
    }
    // The ids are taken in the order shown at this moment, finished visits included, and that
    // becomes the order of the route.
    const agendas = this.rota().map(({ agenda }) => agenda.id);
    this.rotaInit.set(comecaRota(this.relogio.agora(), agendas));
  });

  private async busca(): Promise<Parada[]> {
    const hoje = PERIODOS['Dia Atual'](this.relogio.agora());
    // Visits and position are fetched side by side, and a rejection of either fails the load. The
    // position is not taken from this result but read from the service afterwards, so the wait
    // must come before that read.
    const [agendas] = await Promise.all([
      this.agendaDaConta.fonte.doPeriodo(hoje, this.agendaUtil.usuarioDe()),
      this.trackServiceMap.localizacaoAtualDispositivo(),
    ]);
    const aqui = this.trackServiceMap.position?.coords;
    return Promise.all(
      agendas.map(async (agenda) => {
        // The point taken here is preferred, and the registered one is looked up only when there
        // is none.
        const { clienteId } = agenda;
        const ponto =
          (await this.pontoDoCliente.tomadoAqui(clienteId)) ?? (await this.pontoDoCliente.registrado(clienteId));
        // The distance needs both the device's position and the client's point. If either is
        // missing metros is undefined, and rota then treats it as Infinity.
        return { agenda, ponto, metros: aqui && ponto && distancia(aqui, ponto) };
      }),
    );
  }
}
