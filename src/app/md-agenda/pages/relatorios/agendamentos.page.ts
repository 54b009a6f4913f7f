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
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { toque } from '../../../public/lib/zumel/toque';
import { FichaComponent } from '../../../public/lista/ficha.component';
import { FiltroComponent } from '../../../public/lista/filtro.component';
import { Lista } from '../../../public/lista/lista';
import { ListaComponent } from '../../../public/lista/lista.component';
import type { Escolhas } from '../../../public/lista/secoes.component';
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
import { descricaoDaOrdem, ordenarAgendamentos, secoesDaOrdem } from '../agenda/ordena-agendamentos';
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
  private readonly janelaService = inject(JanelaService);

  protected readonly periodo = signal(PERIODOS['Dia Atual'](inject(Relogio).agora()));
  protected readonly vendedor = signal<VendedorModel | undefined>(undefined);
  protected readonly textoPesquisa = signal('');
  protected readonly ordem = signal<Escolhas>({});
  protected readonly descricaoFiltro = computed(() => descricaoDaOrdem(this.ordem()));
  protected readonly listaAgendas = new Lista(() =>
    this.agendaDaConta.fonte.doRelatorio(this.periodo(), this.agendaUtil.usuarioDe(this.vendedor())),
  );
  protected readonly agendaListagem = computed(() => {
    const achadas = this.listaAgendas
      .linhas()
      .filter(({ clienteId, clienteRazaoSocial, cidade }) =>
        contemTexto(this.textoPesquisa(), clienteId, clienteRazaoSocial, cidade),
      );
    return ordenarAgendamentos(achadas, this.ordem());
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

  protected readonly touchOpcoesFiltro = toque('ordenar os agendamentos!', async () => {
    const secoes = secoesDaOrdem(this.listaAgendas.linhas());
    const entradas = { titulo: 'Ordenar', secoes, escolhas: this.ordem() };
    const escolhas = await this.janelaService.abreJanela(FiltroComponent, entradas);
    if (escolhas) this.ordem.set(escolhas);
  });
}
