import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import type { VendedorModel } from '../../../md-brivalo/model/cliente.model';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { CargaComponent } from '../../../public/lista/carga.component';
import { EstadoComponent } from '../../../public/lista/estado.component';
import { Lista } from '../../../public/lista/lista';
import { Relogio } from '../../../public/relogio';
import { EsperaConexaoComponent } from '../../components/espera-conexao/espera-conexao.component';
import { AgendaDaConta } from '../../fonte/agenda-da-conta';
import { EnumStatusAgendamento, ESTADOS_DA_AGENDA } from '../../model/agenda.model';
import { AgendaUtil } from '../../util/agenda.util';
import { PERIODOS } from '../../util/periodos';
import { FiltroDoRelatorioComponent } from './filtro-do-relatorio.component';

const { CADASTRADO, EM_ANDAMENTO, PEDIDO_EFETUADO, NAO_VISITA, NAO_VENDA, PEDIDO_NAO_ENVIADO } = EnumStatusAgendamento;
const CONSOLIDADOS: readonly number[] = [PEDIDO_EFETUADO, NAO_VISITA, NAO_VENDA];
const NAO_CONSOLIDADOS: readonly number[] = [CADASTRADO, EM_ANDAMENTO, PEDIDO_NAO_ENVIADO];

/** How many visits of a period are settled, and how they ended. */
@Component({
  selector: 'app-consolidados',
  templateUrl: './consolidados.page.html',
  styleUrl: './consolidados.page.css',
  imports: [
    CabecalhoComponent,
    CargaComponent,
    EsperaConexaoComponent,
    EstadoComponent,
    FiltroDoRelatorioComponent,
    IonContent,
  ],
})
export class ConsolidadosPage implements ViewWillEnter {
  private readonly agendaDaConta = inject(AgendaDaConta);
  private readonly agendaUtil = inject(AgendaUtil);

  protected readonly periodo = signal(PERIODOS['Dia Atual'](inject(Relogio).agora()));
  protected readonly vendedor = signal<VendedorModel | undefined>(undefined);
  protected readonly agendamentos = new Lista(() =>
    this.agendaDaConta.fonte.doRelatorio(this.periodo(), this.agendaUtil.usuarioDe(this.vendedor())),
  );
  protected readonly totais = computed(() => [
    { titulo: 'Consolidados', ...this.soma(CONSOLIDADOS) },
    { titulo: 'Não consolidados', ...this.soma(NAO_CONSOLIDADOS) },
  ]);

  constructor() {
    effect(() => {
      this.periodo();
      this.vendedor();
      untracked(() => void this.agendamentos.carrega());
    });
  }

  ionViewWillEnter(): void {
    void this.agendamentos.carrega();
  }

  private soma(dosEstados: readonly number[]) {
    const linhas = this.agendamentos.linhas();
    const estados = dosEstados.map((estado) => ({
      estado: ESTADOS_DA_AGENDA[estado],
      total: linhas.filter(({ emStatusAgendamento }) => emStatusAgendamento === estado).length,
    }));
    return { estados, total: linhas.filter((linha) => dosEstados.includes(linha.emStatusAgendamento)).length };
  }
}
