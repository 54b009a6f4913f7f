import { Component, computed, DestroyRef, effect, ElementRef, inject, output, signal, untracked } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { cloudOfflineOutline } from 'ionicons/icons';
import { Rede } from '../../../public/aparelho/rede';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { AgendaDaConta } from '../../fonte/agenda-da-conta';

addIcons({ cloudOfflineOutline });

const INTERVALO_MS = 10_000;

/** Stands around what needs the server's agenda, and in its place while there is no network. */
@Component({
  selector: 'app-espera-conexao',
  template: `
    @if (esperando()) {
      <div class="vazio">
        <ion-icon name="cloud-offline-outline" aria-hidden="true" />
        <p>Verificando sua conexão. Isso pode levar alguns segundos...</p>
        <ion-button class="secundario" fill="outline" (click)="rede.confere()">Verificar agora</ion-button>
      </div>
    } @else {
      <ng-content />
    }
  `,
  // A picture would have to be fetched.
  styles: `
    :host {
      display: contents;
    }

    ion-icon {
      color: var(--azulprofundo);
      font-size: 96px;
    }
  `,
  imports: [IonButton, IonIcon],
})
export class EsperaConexaoComponent {
  private readonly agendaDaConta = inject(AgendaDaConta);
  /** The network is back: what could not be read meanwhile can be. A page below another one reads when it is entered. */
  readonly voltou = output();

  private readonly elemento = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly messageService = inject(MessageService);
  protected readonly rede = inject(Rede);

  protected readonly esperando = computed(() => this.agendaDaConta.fonte.online && !this.rede.conectada());
  /** A page stays alive below the one that it opened, and must not speak up from there. */
  private readonly escondida = signal(false);

  /** Held from the start, since the notice shows it when it can no longer be fetched. */
  private readonly imagemDoAviso = new Image();

  constructor() {
    void this.rede.confere();
    this.imagemDoAviso.src = 'assets/gif/downloadApp.svg';
    effect((aoTerminar) => {
      if (!this.esperando() || this.escondida()) return;
      let avisando = false;
      const vigia = setInterval(async () => {
        if (avisando || (await this.rede.confere())) return;
        avisando = true;
        const texto = 'Sem conexão com o servidor. Vamos continuar tentando...';
        await this.messageService.alertaComOkGif('downloadApp', texto).finally(() => (avisando = false));
      }, INTERVALO_MS);
      aoTerminar(() => clearInterval(vigia));
    });
    let esperava = false;
    effect(() => {
      const espera = this.esperando();
      if (esperava && !espera && !untracked(this.escondida)) this.voltou.emit();
      esperava = espera;
    });
    this.acompanhaPagina();
  }

  private acompanhaPagina(): void {
    const destroyRef = inject(DestroyRef);
    queueMicrotask(() => {
      const pagina = this.elemento.nativeElement.closest('.ion-page');
      const fim = new AbortController();
      pagina?.addEventListener('ionViewWillEnter', () => this.escondida.set(false), { signal: fim.signal });
      pagina?.addEventListener('ionViewWillLeave', () => this.escondida.set(true), { signal: fim.signal });
      destroyRef.onDestroy(() => fim.abort());
    });
  }
}
