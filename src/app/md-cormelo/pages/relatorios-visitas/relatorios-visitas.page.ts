/*
 * Shows the visits of a period by user and by product, and exports them. The chosen filter is the
 * source of everything: the period derives from it, and the loader behind usuarios reads both when
 * it runs. The visits found, the totals by product and the export then derive from the loaded
 * rows. A change of filter therefore has to be followed by a new load, which mostra takes care of.
 */
import { Component, computed, inject, signal } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { arrowBackOutline, downloadOutline, filterOutline } from 'ionicons/icons';
import { ArquivosUtil } from '../../../public/arquivos/arquivos.util';
import { geraPlanilha } from '../../../public/arquivos/gera-planilha';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { toque } from '../../../public/lib/zumel/toque';
import { CargaComponent } from '../../../public/lista/carga.component';
import { EstadoComponent } from '../../../public/lista/estado.component';
import { FichaComponent } from '../../../public/lista/ficha.component';
import { Lista } from '../../../public/lista/lista';
import { Relogio } from '../../../public/relogio';
import { alterna } from '../../../public/util/alterna';
import { ContaPipe } from '../../../public/util/conta.pipe';
import { DateUtil } from '../../../public/util/date.util';
import { emParalelo } from '../../../public/util/em-paralelo';
import { esteMes, type Periodo } from '../../../public/util/periodo';
import {
  CalendarioVisitasComponent,
  type FiltroEscolhido,
} from '../../components/calendario-visitas/calendario-visitas.component';
import type { ProdutoVisitaModel } from '../../model/visitas.model';
import { ProdutosVisitaRepository } from '../../repositories/repositorios-de-visitas';
import { CormeloService } from '../../service/cormelo.service';
import { estadoDaVisita } from '../../util/estados-da-visita';
import { FormatDateTimePipe } from '../../util/formatos.pipe';
import { VisitasUtil } from '../../util/visitas.util';
import { comProdutos, documentoDoCsv, produtosDoRelatorio, type UsuarioDoRelatorio } from './relatorio';

// Registers the icons when the module loads, so that the template can refer to them by name.
addIcons({ arrowBackOutline, downloadOutline, filterOutline });

/** The visits of a period as the server knows them, by user and by product. */
@Component({
  selector: 'app-relatorios-visitas',
  templateUrl: './relatorios-visitas.page.html',
  styleUrl: './relatorios-visitas.page.css',
  imports: [
    CabecalhoComponent,
    ContaPipe,
    CargaComponent,
    EstadoComponent,
    FichaComponent,
    FormatDateTimePipe,
    IonButton,
    IonContent,
    IonIcon,
  ],
})
export class RelatoriosVisitasPage implements ViewWillEnter {
  private readonly arquivosUtil = inject(ArquivosUtil);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly cormeloService = inject(CormeloService);
  private readonly dateUtil = inject(DateUtil);
  private readonly janelaService = inject(JanelaService);
  private readonly produtosRepository = inject(ProdutosVisitaRepository);
  private readonly visitasUtil = inject(VisitasUtil);
  /**
   * Worked out once, when the page object is created; entering the page again does not renew it.
   */
  private readonly mesAtual = esteMes(inject(Relogio).agora());

  /**
   * Undefined means no filter: the current month, every status and all the users that this person
   * may see.
   */
  private readonly filtroEscolhido = signal<FiltroEscolhido | undefined>(undefined);
  protected readonly filtro = computed(() => this.filtroEscolhido()?.descricao);
  protected readonly dias = computed(() => this.filtroEscolhido()?.dias ?? this.mesAtual);
  protected readonly textoDosDias = computed(() => {
    const { inicio, fim } = this.dias();
    return `${this.dateUtil.padronizeDate(inicio)} até ${this.dateUtil.padronizeDate(fim)}`;
  });
  private readonly produtosDisponiveis = signal<readonly ProdutoVisitaModel[]>([]);
  /**
   * The period is read when the loader runs, not here, so a later load follows the filter of that
   * moment.
   */
  protected readonly usuarios = new Lista(() => this.getVisitas(this.dias()));
  protected readonly visitasEncontradas = computed(() => this.usuarios.linhas().flatMap(({ visitas }) => visitas));
  protected readonly produtos = computed(() =>
    produtosDoRelatorio(this.produtosDisponiveis(), this.visitasEncontradas()),
  );
  protected readonly relatorioSelecionado = signal<'' | 'USUARIOS' | 'PRODUTOS'>('');
  /**
   * Holds ids of users, not of visits: touchUsuario puts them in and takes them out.
   */
  protected readonly detailVisita = signal<ReadonlySet<number>>(new Set());
  protected readonly estadoDaVisita = estadoDaVisita;

  /**
   * Ionic calls this on each entry, also when the page object was kept, so the lists are loaded
   * anew. The products come first, and their present names are there when the visits arrive; if
   * reading them fails, the visits are not asked for.
   */
  async ionViewWillEnter(): Promise<void> {
    this.produtosDisponiveis.set(await this.produtosRepository.findAll());
    await this.usuarios.carrega();
  }

  /** Visits do not tell whose they are, so each user's are asked for. */
  private async getVisitas({ inicio, fim }: Periodo): Promise<UsuarioDoRelatorio[]> {
    // Without a filter both lists are empty, and an empty list restricts nothing.
    const { status = [], usuarios: escolhidos = [] } = this.filtroEscolhido() ?? {};
    const usuarios = escolhidos.length ? escolhidos : await this.todosOsUsuarios();
    // Keyed by user, because the answers may arrive in another order than the users were listed.
    const achadas = new Map<number, UsuarioDoRelatorio>();
    await emParalelo(4, usuarios, async (usuario) => {
      // The request covers the period and the user; the status is filtered here, on the answer.
      const visitas = (await this.cormeloService.getVisitas(inicio, fim, undefined, String(usuario.id)))
        .filter((visita) => !status.length || status.includes(visita.status))
        .map(comProdutos);
      achadas.set(usuario.id, { ...usuario, visitas });
    });
    // Goes by the order of usuarios, not by that of the answers. If users 7, 9 and 12 are answered
    // as 12, 7, 9 and 9 has no visits, the result is 7, 12.
    return usuarios.flatMap(({ id }) => achadas.get(id) ?? []).filter(({ visitas }) => visitas.length);
  }

  private async todosOsUsuarios() {
    // Whoever may not see everybody gets a list of one, themselves, and the server is not asked
    // for users.
    if (this.visitasUtil.veTodos) return this.cormeloService.getUsers();
    return [{ id: this.visitasUtil.usuarioId, nome: this.cargaInicialUtil.dadosGerais.usuarioNome }];
  }

  protected setDetailRelatorio(relatorio: '' | 'USUARIOS' | 'PRODUTOS'): void {
    this.relatorioSelecionado.set(relatorio);
  }

  protected touchUsuario({ id }: UsuarioDoRelatorio): void {
    this.detailVisita.update((abertos) => alterna(abertos, id));
  }

  protected readonly openCalender = toque('filtrar as visitas!', async () => {
    // The period is passed beside the filter because without a filter it is the current month. A
    // window closed without a choice leaves the list as it is.
    const filtro = await this.janelaService.abreJanela(
      CalendarioVisitasComponent,
      { filtro: this.filtroEscolhido(), dias: this.dias() },
      { estilo: 'modalInternoCentro' },
    );
    if (filtro) await this.mostra(filtro);
  });

  protected readonly clearn = toque('carregar as visitas!', () => this.mostra(undefined));

  /**
   * The filter is set first because the loader reads it. The rows are emptied before the load, or
   * the old visits would stand under the new period, and be exported under it, until the answers
   * arrive.
   */
  private async mostra(filtro: FiltroEscolhido | undefined): Promise<void> {
    this.filtroEscolhido.set(filtro);
    this.usuarios.linhas.set([]);
    await this.usuarios.carrega();
  }

  /**
   * Exports the rows already loaded, with the filter applied to them, and does not ask the server
   * again.
   */
  protected readonly exportarCsv = toque('exportar as visitas!', () =>
    this.arquivosUtil.ofereceArquivo(geraPlanilha(documentoDoCsv(this.usuarios.linhas(), this.textoDosDias()))),
  );
}
