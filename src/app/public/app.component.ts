import { Component, computed, inject, type OnInit } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { SplashScreen } from '@capacitor/splash-screen';
import { StatusBar, Style } from '@capacitor/status-bar';
import {
  IonApp,
  IonContent,
  IonFooter,
  IonIcon,
  IonItem,
  IonLabel,
  IonList,
  IonMenu,
  IonMenuToggle,
  IonRouterOutlet,
} from '@ionic/angular';
import { addIcons } from 'ionicons';
import { cloudOfflineOutline, homeOutline, logOutOutline, peopleOutline, syncOutline } from 'ionicons/icons';
import { toque } from './lib/zumel/toque';
import { EscolheVendedor } from './util/escolhe-vendedor';
import { ExternoUtil } from './util/externo.util';
import { LoginUtil } from './util/login.util';

addIcons({ cloudOfflineOutline, homeOutline, logOutOutline, peopleOutline, syncOutline });

/** The shell around all screens: start, side menu, state of the network. */
@Component({
  selector: 'app-root',
  templateUrl: './app.component.html',
  styleUrl: './app.component.css',
  imports: [
    IonApp,
    IonContent,
    IonFooter,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonMenu,
    IonMenuToggle,
    IonRouterOutlet,
    RouterLink,
  ],
})
export class AppComponent implements OnInit {
  private readonly loginUtil = inject(LoginUtil);
  private readonly externoUtil = inject(ExternoUtil);
  private readonly escolheVendedor = inject(EscolheVendedor);

  protected readonly usuario = this.loginUtil.usuarioLogado;
  protected readonly comConexao = this.externoUtil.statusConnection;
  protected readonly podeTrocarVendedor = computed(
    () => (this.usuario()?.dadosGerais.usuarioVendedores.length ?? 0) > 1,
  );
  protected readonly paginas = [
    { titulo: 'Início', url: '/home', icone: 'home-outline' },
    { titulo: 'Conexão', url: '/conexao', icone: 'sync-outline' },
  ];

  ngOnInit(): Promise<void> {
    return this.initializeApp();
  }

  private async initializeApp(): Promise<void> {
    await this.externoUtil.checkStatusConnection();
    if (!Capacitor.isNativePlatform()) return;
    await StatusBar.setStyle({ style: Style.Dark });
    await SplashScreen.hide();
  }

  protected readonly touchTrocarVendedor = toque('trocar de vendedor!', async () => {
    const usuario = this.usuario();
    if (usuario) await this.escolheVendedor.pergunta(usuario);
  });

  protected readonly touchSair = toque('sair!', () => this.loginUtil.logoutTelevendas());
}
