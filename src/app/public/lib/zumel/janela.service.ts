import { inject, Injector, type InputSignalWithTransform, Service, type Type } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { PopoverController } from '@ionic/angular/popover-controller';

/**
 * Held by the component that a window shows, to close it. A component that answers something names the type:
 * `readonly janela = inject(Janela<PrazoModel>)`, then `this.janela.fecha(prazo)`.
 */
export class Janela<R = void> {
  /** Answers a tap beside the window and the phone's back button, where closing at once would lose something. */
  voltar?: () => void;

  constructor(readonly fecha: (resultado?: R) => Promise<void>) {}
}

/** What the window closes with; nothing when the seller only closed it. */
type Resultado<C> = C extends { janela: Janela<infer R> | null } ? R | undefined : undefined;

type ComoEntrada<V> = V extends InputSignalWithTransform<unknown, infer E> ? E : never;
type Entradas<C> = {
  [N in keyof C as C[N] extends InputSignalWithTransform<unknown, unknown> ? N : never]?: ComoEntrada<C[N]>;
};

export interface OpcoesDaJanela {
  /** `modalInterno` is a sheet of full height, `modalInternoCentro` a small one in the middle. */
  estilo?: 'modalInterno' | 'modalInternoCentro';
  /** The tap on the element that the window hangs on, as a popover. */
  ancora?: Event;
}

/** Who closes the window: the screen in it, and not a tap beside it or the back button. */
const PELA_TELA = 'tela';

/** Opens components as windows over the screen. */
@Service()
export class JanelaService {
  private readonly modais = inject(ModalController);
  private readonly popovers = inject(PopoverController);
  private readonly injector = inject(Injector);

  /** Waits until the window is closed. */
  async abreJanela<C>(
    componente: Type<C>,
    entradas: Entradas<C> = {},
    opcoes: OpcoesDaJanela = {},
  ): Promise<Resultado<C>> {
    const janela = await this.mostraJanela(componente, entradas, opcoes);
    return (await janela.onDidDismiss()).data as Resultado<C>;
  }

  /** Waits only until the window is shown. */
  async mostraJanela<C>(
    componente: Type<C>,
    entradas: Entradas<C> = {},
    { estilo = 'modalInterno', ancora }: OpcoesDaJanela = {},
  ): Promise<HTMLIonModalElement | HTMLIonPopoverElement> {
    const janela = new Janela<unknown>(async (resultado) => void (await elemento.dismiss(resultado, PELA_TELA)));
    // An input that is handed nothing keeps its default.
    const dadas = Object.entries(entradas).filter(([, valor]) => valor !== undefined);
    const opcoes = {
      component: componente,
      componentProps: Object.fromEntries(dadas),
      injector: Injector.create({ providers: [{ provide: Janela, useValue: janela }], parent: this.injector }),
    };
    const canDismiss = async (_resultado: unknown, quem?: string) => {
      if (quem === PELA_TELA || !janela.voltar) return true;
      janela.voltar();
      return false;
    };
    const elemento = await (ancora
      ? this.popovers.create({ ...opcoes, event: ancora })
      : this.modais.create({ ...opcoes, canDismiss, cssClass: estilo }));
    await elemento.present();
    // For screen readers.
    const titulo = elemento.querySelector('ion-title, h2')?.textContent.trim();
    if (titulo) elemento.shadowRoot?.querySelector('[role=dialog]')?.setAttribute('aria-label', titulo);
    return elemento;
  }
}
