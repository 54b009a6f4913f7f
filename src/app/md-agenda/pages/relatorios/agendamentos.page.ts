import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { addIcons } from 'ionicons';
import { filterOutline } from 'ionicons/icons';
import type { VendedorModel } from '../../../md-brivalo/model/cliente.model';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { FichaComponent } from '../../../public/lista/ficha.component';
import { Lista } from '../../../public/lista/lista';
import { ListaComponent } from '../../../public/lista/lista.component';
import { Relogio } from '../../../public/relogio';
import { contemTexto } from '../../../public/util/contem-texto';
import {
  AgendamentoListagemComponent,
  alturaDoAgendamento,
} from '../../components/agendamento-listagem/agendamento-listagem.component';
import { EsperaConexaoComponent } from '../../components/espera-conexao/espera-conexao.component';
import { AgendaDaConta } from '../../fonte/agenda-da-conta';
import { AgendaUtil } from '../../util/agenda.util';
import { PERIODOS } from '../../util/periodos';
import { OrdemDosAgendamentos } from '../agenda/ordem-dos-agendamentos';
import { FiltroDoRelatorioComponent } from './filtro-do-relatorio.component';

addIcons({ filterOutline });

/** The entries of a period in whatever state, removed ones too. */
@Component({
  selector: 'app-agendamentos-agenda',
  templateUrl: './agendamentos.page.html',
  imports: [
    AgendamentoListagemComponent,
    CabecalhoComponent,
    EsperaConexaoComponent,
    FichaComponent,
    FiltroDoRelatorioComponent,
    IonButton,
    IonContent,
    IonIcon,
    IonSearchbar,
    ListaComponent,
  ],
})
export class AgendamentosPage implements ViewWillEnter {
  private readonly agendaDaConta = inject(AgendaDaConta);
  private readonly agendaUtil = inject(AgendaUtil);

  protected readonly periodo = signal(PERIODOS['Dia Atual'](inject(Relogio).agora()));
  protected readonly vendedor = signal<VendedorModel | undefined>(undefined);
  protected readonly textoPesquisa = signal('');
  protected readonly ordem = new OrdemDosAgendamentos(() => this.listaAgendas.linhas());
  protected readonly listaAgendas = new Lista(() =>
    this.agendaDaConta.fonte.doRelatorio(this.periodo(), this.agendaUtil.usuarioDe(this.vendedor())),
  );
  protected readonly agendaListagem = computed(() => {
    const achadas = this.listaAgendas
      .linhas()
      .filter(({ clienteId, clienteRazaoSocial, cidade }) =>
        contemTexto(this.textoPesquisa(), clienteId, clienteRazaoSocial, cidade),
      );
    return this.ordem.ordena(achadas);
  });
  protected readonly altura = alturaDoAgendamento({}, false);

  constructor() {
    effect(() => {
      this.periodo();
      this.vendedor();
      untracked(() => void this.listaAgendas.carrega());
    });
  }

  ionViewWillEnter(): void {
    void this.listaAgendas.carrega();
  }
}
