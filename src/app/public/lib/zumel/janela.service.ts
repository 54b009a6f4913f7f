import { inject, Injector, type InputSignalWithTransform, Service, type Type } from '@angular/core';
import { Router } from '@angular/router';
import { ModalController } from '@ionic/angular/modal-controller';
import { PopoverController } from '@ionic/angular/popover-controller';
import { enderecoAtual } from './endereco';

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
  private readonly router = inject(Router);

  /** Waits until the window is closed. */
  async abreJanela<C>(
    componente: Type<C>,
    entradas: Entradas<C> = {},
    opcoes: OpcoesDaJanela = {},
  ): Promise<Resultado<C>> {
    return (await this.mostraJanela(componente, entradas, opcoes)).fechou;
  }

  /**
   * Waits only until the window is shown; `fechou` answers once it is closed. Whoever leaves the screen before doesn't
   * find it over the next one.
   */
  async mostraJanela<C>(
    componente: Type<C>,
    entradas: Entradas<C> = {},
    { estilo = 'modalInterno', ancora }: OpcoesDaJanela = {},
  ): Promise<{ fechou: Promise<Resultado<C>> }> {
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
    const tela = enderecoAtual(this.router);
    const elemento = await (ancora
      ? this.popovers.create({ ...opcoes, event: ancora })
      : this.modais.create({ ...opcoes, canDismiss, cssClass: estilo }));
    // Ionic tells it once: asked later, it would never answer.
    const fechou = elemento.onDidDismiss().then(({ data }) => data as Resultado<C>);
    await elemento.present();
    if (enderecoAtual(this.router) !== tela) await elemento.dismiss(undefined, PELA_TELA);
    // For screen readers.
    const titulo = elemento.querySelector('ion-title, h2')?.textContent.trim();
    if (titulo) elemento.shadowRoot?.querySelector('[role=dialog]')?.setAttribute('aria-label', titulo);
    return { fechou };
  }
}
