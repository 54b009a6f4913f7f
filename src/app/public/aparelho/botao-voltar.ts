import { inject, Service } from '@angular/core';
import { type CanDeactivateFn, Router } from '@angular/router';
import { App } from '@capacitor/app';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { AlertController } from '@ionic/angular/alert-controller';
import { LoadingController } from '@ionic/angular/loading-controller';
import { MenuController } from '@ionic/angular/menu-controller';
import { ModalController } from '@ionic/angular/modal-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { PopoverController } from '@ionic/angular/popover-controller';

/** Before Ionic's own step back, which does not see the windows that a tap outside leaves open. */
const PRIORIDADE = 1;

/** The phone's back button: closes the open window, else goes back, else leaves the app. */
@Service()
export class BotaoVoltar {
  private readonly plataforma = inject(Platform);
  private readonly nav = inject(NavController);
  private readonly menu = inject(MenuController);
  private readonly router = inject(Router);
  private readonly carregamento = inject(LoadingController);
  private readonly janelas = [
    inject(ActionSheetController),
    inject(AlertController),
    inject(PopoverController),
    inject(ModalController),
  ];

  instala(): void {
    // Ionic takes no further press while it waits for the last: not even for the question that leaving a screen asks.
    this.plataforma.backButton.subscribeWithPriority(PRIORIDADE, () => void this.volta());
  }

  async volta(): Promise<void> {
    if ((await this.ficaNaTela()) || this.router.currentNavigation()) return;
    const { url } = this.router;
    const naEntrada = url.startsWith('/login');
    // While data is being downloaded the menu is off, and so is the way back.
    if (!naEntrada && !(await this.menu.isEnabled())) return;
    const seta = setaDaTela();
    if (seta) return seta.click();
    if (!naEntrada && (await this.nav.pop())) return;
    if (naEntrada || url.startsWith('/home')) await App.minimizeApp();
    else await this.nav.navigateRoot('/home');
  }

  /** While the app works, or when there was a notice, the menu or a window to close instead. */
  async ficaNaTela(): Promise<boolean> {
    const espera = await this.carregamento.getTop();
    if (espera) {
      if (espera.backdropDismiss) await espera.dismiss();
      return true;
    }
    if (await this.menu.isOpen()) return this.menu.close();
    const abertas = (await Promise.all(this.janelas.map((j) => j.getTop()))).filter((j) => j !== undefined);
    const deCima = abertas.sort((a, b) => b.overlayIndex - a.overlayIndex)[0];
    await deCima?.dismiss();
    return deCima !== undefined;
  }
}

/**
 * It knows where it leads, also when Android had closed the app and no page lies below. A screen that goes on in steps
 * marks the button that leads to the step before with `data-volta`.
 */
function setaDaTela(): HTMLElement | undefined {
  const setas = [...document.querySelectorAll<HTMLElement>('ion-back-button, [data-volta]')];
  return setas.findLast((seta) => !seta.closest('.ion-page-hidden, .ion-page-invisible'));
}

/** The browser's back button does the same: a window must not stay open over another screen. */
export const voltaNoNavegador = async (): Promise<boolean> =>
  inject(Router).currentNavigation()?.trigger !== 'popstate' || !(await inject(BotaoVoltar).ficaNaTela());

/** For a screen with a say in being left. The router asks it first, and its question would lie over the open window. */
export const saidaDaTela: CanDeactivateFn<{ podeSair: () => boolean | Promise<boolean> }> = async (tela) =>
  (await voltaNoNavegador()) && tela.podeSair();
