/*
 * Counts the entries of a period by state, in one group for settled visits and one for the rest.
 * The base class loads the rows, and totais runs soma once for each group over the same rows, so
 * both groups follow every new load together.
 */
import { Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { CargaComponent } from '../../../public/lista/carga.component';
import { EstadoComponent } from '../../../public/lista/estado.component';
import { EsperaConexaoComponent } from '../../components/espera-conexao/espera-conexao.component';
import { EnumStatusAgendamento } from '../../model/agenda.model';
import { EstadosDaAgenda } from '../../util/estados-da-agenda';
import { FiltroDoRelatorioComponent } from './filtro-do-relatorio.component';
import { RelatorioDaAgenda } from './relatorio-da-agenda';

const { CADASTRADO, EM_ANDAMENTO, PEDIDO_EFETUADO, NAO_VISITA, NAO_VENDA, PEDIDO_NAO_ENVIADO } = EnumStatusAgendamento;
/**
 * The two lists have no member in common, so an entry counts in one group at most. A state that
 * stands in neither list is left out of both totals.
 */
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
export class ConsolidadosPage extends RelatorioDaAgenda {
  private readonly estadosDaAgenda = inject(EstadosDaAgenda);
  protected readonly totais = computed(() => [
    { titulo: 'Consolidados', ...this.soma(CONSOLIDADOS) },
    { titulo: 'Não consolidados', ...this.soma(NAO_CONSOLIDADOS) },
  ]);

  private soma(dosEstados: readonly number[]) {
    // Each state of the group yields a line, even when its count is 0. With two rows in
    // PEDIDO_EFETUADO, one in NAO_VENDA and one in CADASTRADO, the first group counts 2, 0 and 1
    // with a total of 3, and the second counts 1, 0 and 0 with a total of 1.
    const linhas = this.agendamentos.linhas();
    const estados = dosEstados.map((estado) => ({
      estado: this.estadosDaAgenda.de(estado),
      total: linhas.filter(({ emStatusAgendamento }) => emStatusAgendamento === estado).length,
    }));
    return { estados, total: linhas.filter((linha) => dosEstados.includes(linha.emStatusAgendamento)).length };
  }
}
