import { TitleCasePipe } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import {
  IonButton,
  IonButtons,
  IonContent,
  IonHeader,
  IonMenuButton,
  IonTitle,
  IonToolbar,
  type ViewWillEnter,
} from '@ionic/angular';
import { NoticialUtil } from '../../../md-brivalo/util/noticial.util';
import { SQLiteBrivaloProvider } from '../../providers/sqlite-brivalo.provider';
import { Relogio } from '../../relogio';
import { DateUtil } from '../../util/date.util';
import { AtualizaAppUtil } from '../../util/atualiza-app.util';
import { ExternoUtil } from '../../util/externo.util';
import { LoginUtil } from '../../util/login.util';
import { NoticiasComponent } from './noticias/noticias.component';

/** Where the seller's day begins. */
@Component({
  selector: 'app-home',
  templateUrl: './home.page.html',
  styleUrl: './home.page.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonMenuButton,
    IonTitle,
    IonToolbar,
    NoticiasComponent,
    RouterLink,
    TitleCasePipe,
  ],
})
export class HomePage implements ViewWillEnter {
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly dateUtil = inject(DateUtil);
  private readonly relogio = inject(Relogio);
  private readonly noticialUtil = inject(NoticialUtil);
  protected readonly atualizaAppUtil = inject(AtualizaAppUtil);
  protected readonly desenvolvedor = inject(ExternoUtil).isDeveloperTeam;

  private readonly usuario = inject(LoginUtil).usuarioLogado;
  protected readonly primeiroNome = computed(() => this.usuario()?.dadosGerais.usuarioNome.trim().split(/\s+/)[0]);
  /** Whom the user works as, when he has the choice. */
  protected readonly vendedor = computed(() => {
    const { usuarioVendedores = [], vendedorEscolhido } = this.usuario()?.dadosGerais ?? {};
    return usuarioVendedores.length > 1 ? vendedorEscolhido : undefined;
  });
  protected readonly saudacao = signal('');
  /** Undefined until the database has answered. */
  protected readonly temDados = signal<boolean | undefined>(undefined);
  protected readonly dataUltimaSync = signal('');
  protected readonly atualizadoHoje = computed(() => this.dataUltimaSync() === this.dateUtil.hoje());

  async ionViewWillEnter(): Promise<void> {
    const hora = this.relogio.agora().getHours();
    this.saudacao.set(hora < 12 ? 'Bom dia' : hora < 18 ? 'Boa tarde' : 'Boa noite');
    this.dataUltimaSync.set(this.dateUtil.verificaDataUltimaSyncBrivalo()?.dataUltimaSync ?? '');
    this.temDados.set(await this.banco.existeTabela('CLIENTE'));
    await this.noticialUtil.carregaNoticiaVendedor();
  }
}
