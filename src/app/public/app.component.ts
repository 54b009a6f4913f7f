/*
 * Forms the frame in which the router shows its screens, and prepares the device at start. What
 * the template shows hangs on signals: the logged-in user decides the menu and whether another
 * seller can be chosen, and the network signal tells whether there is a connection. The taps for
 * changing seller, changing account and leaving are fields made with `toque`, each with its own
 * caption and the work to do.
 */
import { Component, computed, inject, type OnInit } from '@angular/core';
import { RouterLink, RouterLinkActive } from '@angular/router';
import { Capacitor, SystemBars, SystemBarsStyle, SystemBarType } from '@capacitor/core';
import { SplashScreen } from '@capacitor/splash-screen';
import { IonApp } from '@ionic/angular/ion-app';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonMenu } from '@ionic/angular/ion-menu';
import { IonMenuToggle } from '@ionic/angular/ion-menu-toggle';
import { IonRouterLink } from '@ionic/angular/ion-router-link';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { addIcons } from 'ionicons';
import { logOutOutline, peopleOutline, swapHorizontalOutline } from 'ionicons/icons';
import { BotaoVoltar } from './aparelho/botao-voltar';
import { Rede } from './aparelho/rede';
import { EscolheVendedor } from './conta/escolhe-vendedor';
import { ExternoUtil } from './conta/externo.util';
import { LoginUtil } from './conta/login.util';
import { TrabalhoAberto } from './conta/trabalho-aberto';
import { ValidaFlagsUtil } from './conta/valida-flags.util';
import { html } from './lib/zumel/html';
import { MessageService } from './lib/zumel/message.service';
import { toque } from './lib/zumel/toque';
import { MENU, menuDe } from './menu';
import { DatabaseUtil } from './suporte/database.util';

// Ionicons draws an icon by name only after it has been registered here; `logOutOutline` is then
// found as 'log-out-outline'.
addIcons({ logOutOutline, peopleOutline, swapHorizontalOutline });

/** The shell around all screens: start, side menu, state of the network. */
@Component({
  selector: 'app-root',
  templateUrl: './app.component.html',
  styleUrl: './app.component.css',
  host: { '(ionStyle)': 'nomeiaBusca($event)' },
  imports: [
    IonApp,
    IonContent,
    IonFooter,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonMenu,
    IonMenuToggle,
    IonRouterLink,
    IonRouterOutlet,
    RouterLink,
    RouterLinkActive,
  ],
})
export class AppComponent implements OnInit {
  private readonly loginUtil = inject(LoginUtil);
  private readonly externoUtil = inject(ExternoUtil);
  private readonly rede = inject(Rede);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly escolheVendedor = inject(EscolheVendedor);
  private readonly messageService = inject(MessageService);
  private readonly databaseUtil = inject(DatabaseUtil);
  private readonly botaoVoltar = inject(BotaoVoltar);
  private readonly paginas = inject(MENU);

  protected readonly usuario = this.loginUtil.usuarioLogado;
  /** Its screens are left by their own arrow, which stores what was typed. */
  protected readonly trabalhoAberto = inject(TrabalhoAberto).aberto;
  protected readonly comConexao = this.rede.conectada;
  /**
   * Changing makes sense only with a choice: no user or one seller gives false, two sellers give
   * true.
   */
  protected readonly podeTrocarVendedor = computed(
    () => (this.usuario()?.dadosGerais.usuarioVendedores.length ?? 0) > 1,
  );
  /**
   * Worked out again when the user changes, so a login or a change of account brings its own menu.
   * Without a user it is empty.
   */
  protected readonly menu = computed(() => {
    const dadosGerais = this.usuario()?.dadosGerais;
    return dadosGerais
      ? menuDe(this.paginas, { dadosGerais, flags: this.flags, desenvolvedor: this.externoUtil.isDeveloperTeam() })
      : [];
  });

  /** The menu ignores a tap while it is still opening; it closes once it is open. */
  protected escolheuNoMenu = false;

  /** Ionic calls each search field "search text", and the button in it "reset". Without a name it has its placeholder. */
  protected async nomeiaBusca({ target }: Event): Promise<void> {
    // The event bubbles up from other Ionic elements too. Outside a search field `closest` gives
    // null, and the optional calls below then do nothing.
    const busca = (target as Element).closest('ion-searchbar');
    // The inner input exists only once the field has been drawn, so this waits for it. The clear
    // button is looked up afterwards for the same reason.
    (await busca?.getInputElement())?.removeAttribute('aria-label');
    busca?.querySelector('.searchbar-clear-button')?.setAttribute('aria-label', 'Limpar');
  }

  /**
   * Angular does not wait for this promise, so the first screen can appear before the start has
   * finished.
   */
  ngOnInit(): Promise<void> {
    return this.initializeApp();
  }

  private async initializeApp(): Promise<void> {
    // A browser has no splash screen or system bars to set, so there only the network check at the
    // end runs.
    if (Capacitor.isNativePlatform()) {
      this.botaoVoltar.instala();
      await SplashScreen.hide();
      // The app is dark at the top and light at the bottom, whatever the phone's theme.
      await SystemBars.setStyle({ bar: SystemBarType.StatusBar, style: SystemBarsStyle.Dark });
      // The style names the background, not the icons: Light puts dark icons on a light bar, Dark
      // puts light icons on a dark one.
      await SystemBars.setStyle({ bar: SystemBarType.NavigationBar, style: SystemBarsStyle.Light });
    }
    // The network signal begins as true and its listener hears only of changes. Without this
    // question, an app started offline would look connected until the network changed.
    await this.rede.confere();
  }

  protected readonly touchTrocarVendedor = toque('trocar de vendedor!', async () => {
    // Read at the moment of the tap, since the user may have changed after this field was made.
    const usuario = this.usuario();
    if (usuario) await this.escolheVendedor.pergunta(usuario);
  });

  protected readonly touchTrocarConta = toque('trocar de login!', () => this.loginUtil.trocaDeConta());

  protected readonly touchSair = toque('sair!', async () => {
    const porEnviar = await this.databaseUtil.porEnviar().catch(() => ['dados que não abriram']);
    // The bold sentence appears only when something is waiting: with 'pedidos' and 'clientes' it
    // ends in "pedidos, clientes."
    const texto = html`Deseja sair?<br /><br />Seus dados e pedidos ficam neste aparelho. Para voltar, você vai precisar
      da senha e de
      internet.${porEnviar.length ? html`<br /><br /><b>Ainda não foram enviados:</b> ${porEnviar.join(', ')}.` : ''}`;
    if (await this.messageService.alertaComRetorno('atencao', texto, 'Sair')) await this.loginUtil.logoutTelevendas();
  });
}
