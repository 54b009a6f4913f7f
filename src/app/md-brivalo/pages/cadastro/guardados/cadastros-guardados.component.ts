/*
 * Lists what waits to be sent from one or two stores: the common forms, and the account's own
 * store where its integration brings one. Each entry carries its store along, so a tap on it goes
 * back to the right one. The list is read anew when the screen is entered and after an entry was
 * opened or sent, since both can change what is kept.
 */
import { Component, computed, effect, inject, Injector, input, signal, type Type, untracked } from '@angular/core';
import { RouterLink } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { LoaderService } from '../../../../public/lib/zumel/loader.service';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { usaOsBancos } from '../../../../public/providers/bancos-em-uso';
import { ParaEnviarComponent } from '../../../components/para-enviar/para-enviar.component';
import { IntegracaoDaConta } from '../../../contrato/integracao-da-conta';
import { FormulariosGuardados } from './formularios-guardados';
import type { CadastroGuardado, GuardaDeCadastros } from './guarda-de-cadastros';

/**
 * The id alone does not tell which store an entry came from, so the store travels with it.
 */
type Guardado = CadastroGuardado & { guarda: GuardaDeCadastros };

/** Registrations and contacts that were not sent. Shows nothing when there are none. */
@Component({
  selector: 'app-cadastros-guardados',
  template: `
    @if (cadastros().length) {
      <app-para-enviar
        titulo="Cadastros por enviar"
        [itens]="mostrados()"
        [ocupado]="touchEnviar.ocupado()"
        (abre)="touchAbrir($event)"
        (envia)="touchEnviar($event)"
      >
        @if (mostrados().length < cadastros().length) {
          <ion-button fill="clear" routerLink="/cadastro-atualiazacao"
            >Ver todos os {{ cadastros().length }}</ion-button
          >
        }
      </app-para-enviar>
    }
  `,
  imports: [IonButton, ParaEnviarComponent, RouterLink],
})
export class CadastrosGuardadosComponent {
  private readonly formulariosGuardados = inject(FormulariosGuardados);
  private readonly injector = inject(Injector);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly loaderService = inject(LoaderService);
  private readonly messageService = inject(MessageService);

  /** How often the screen was entered. */
  readonly entradas = input.required<number>();
  /**
   * Infinity shows the whole list, since slice then stops at its end.
   */
  readonly limite = input(Infinity);

  /** What a tap sends comes first. */
  protected readonly cadastros = signal<readonly Guardado[]>([]);
  /**
   * Cut after sorting, so a short list leaves out unfinished entries before finished ones.
   */
  protected readonly mostrados = computed(() => this.cadastros().slice(0, this.limite()));

  constructor() {
    // Runs again whenever entradas changes; at 0 nothing is read yet. Without untracked, a signal
    // read at the start of carrega would also set off a reload.
    effect(() => {
      if (this.entradas()) untracked(() => void this.carrega().catch((erro: unknown) => console.error(erro)));
    });
  }

  protected readonly touchAbrir = toque('abrir o cadastro!', async ({ guarda, id }: Guardado) => {
    await guarda.abre(id);
    await this.carrega();
  });

  /**
   * The list is read again whether sending worked or not, but only a success reaches the message:
   * finally passes a failure on.
   */
  protected readonly touchEnviar = toque('enviar o cadastro!', async ({ guarda, id }: Guardado) => {
    await usaOsBancos(this.loaderService.durante(() => guarda.envia(id))).finally(() => this.carrega());
    await this.messageService.sucssesLoading('Cadastro enviado!');
  });

  private async carrega(): Promise<void> {
    const listas = (await this.guardas()).map(async (guarda) =>
      (await guarda.lista()).map((cadastro) => ({ ...cadastro, guarda })),
    );
    const todos = (await Promise.all(listas)).flat();
    // Finished entries come first: for b finished and a not, 1 - 0 is positive and b moves ahead.
    // The sort is stable, so within each group the account's own store stays ahead of the common
    // forms.
    this.cadastros.set(todos.sort((a, b) => Number(b.pronto) - Number(a.pronto)));
  }

  private async guardas(): Promise<GuardaDeCadastros[]> {
    const { cadastrosGuardados } = this.integracaoDaConta.atual;
    if (!cadastrosGuardados) return [this.formulariosGuardados];
    // Loaded only for accounts that have such a store. It comes from the injector because inject()
    // no longer works after an await.
    const propria = (await cadastrosGuardados()).default as Type<GuardaDeCadastros>;
    return [this.injector.get(propria), this.formulariosGuardados];
  }
}
