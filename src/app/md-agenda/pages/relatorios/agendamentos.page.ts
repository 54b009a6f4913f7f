/*
 * Lists the entries of a report's period one by one, with a text search and a chosen order. The
 * base class loads the entries when the period or the seller changes; here they pass through two
 * derived steps, first the search and then the order. Typing a search text works on the rows
 * already loaded and starts no new read.
 */
import { Component, computed, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { addIcons } from 'ionicons';
import { filterOutline } from 'ionicons/icons';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { FichaComponent } from '../../../public/lista/ficha.component';
import { ListaComponent } from '../../../public/lista/lista.component';
import { contemTexto } from '../../../public/util/contem-texto';
import {
  AgendamentoListagemComponent,
  alturaDoAgendamento,
} from '../../components/agendamento-listagem/agendamento-listagem.component';
import { EsperaConexaoComponent } from '../../components/espera-conexao/espera-conexao.component';
import { OrdemDosAgendamentos } from '../agenda/ordem-dos-agendamentos';
import { FiltroDoRelatorioComponent } from './filtro-do-relatorio.component';
import { RelatorioDaAgenda } from './relatorio-da-agenda';

addIcons({ filterOutline });

/** The entries of a period, one by one. */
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
export class AgendamentosPage extends RelatorioDaAgenda {
  protected readonly textoPesquisa = signal('');
  /**
   * Gets a function instead of the rows, so it can read them as they stand when it needs them.
   * These are all loaded rows, not just the ones found by the search.
   */
  protected readonly ordem = new OrdemDosAgendamentos(() => this.agendamentos.linhas());
  protected readonly agendaListagem = computed(() => {
    // The search text is compared with the client's id, name and city. Both signals are read
    // inside the computed, so a new text or a new load recalculates the list.
    const achadas = this.agendamentos
      .linhas()
      .filter(({ clienteId, clienteRazaoSocial, cidade }) =>
        contemTexto(this.textoPesquisa(), clienteId, clienteRazaoSocial, cidade),
      );
    // Ordering comes after the search, so only the rows found are arranged. The filter has made a
    // new array, so the array held by agendamentos is not the one handed over.
    return this.ordem.ordena(achadas);
  });
  /**
   * Worked out once for the page from fixed arguments, not from the loaded entries.
   */
  protected readonly altura = alturaDoAgendamento({}, false);
}
