import { inject, Injector, type InputSignalWithTransform, Service, type Type } from '@angular/core';
import { ModalController, PopoverController } from '@ionic/angular';

/**
 * Held by the component that a window shows, to close it. A component that answers something names the type:
 * `readonly janela = inject(Janela<PrazoModel>)`, then `this.janela.fecha(prazo)`.
 */
export class Janela<R = void> {
  constructor(readonly fecha: (resultado?: R) => Promise<void>) {}
}

/** What the window closes with; nothing when the seller only closed it. */
type Resultado<C> = C extends { janela: Janela<infer R> } ? R | undefined : undefined;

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
    const fecha = async (resultado?: unknown) => void (await janela.dismiss(resultado));
    const opcoes = {
      component: componente,
      componentProps: entradas,
      injector: Injector.create({
        providers: [{ provide: Janela, useValue: new Janela(fecha) }],
        parent: this.injector,
      }),
    };
    const janela = await (ancora
      ? this.popovers.create({ ...opcoes, event: ancora, cssClass: 'cssPopover' })
      : this.modais.create({ ...opcoes, cssClass: estilo }));
    await janela.present();
    return janela;
  }
}
