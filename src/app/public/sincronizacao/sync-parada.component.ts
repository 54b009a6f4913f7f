/*
 * Shows what a synchronising page has to say while nothing runs: the connection check, the lack of
 * a connection, or a run that stopped. The page chooses the state through an input, while the
 * error text and the sending of it come from the run service that both share. After a failure the
 * button stays as long as that service holds a message; once the message is empty, thanks take its
 * place.
 */
import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { ContaPipe } from '../util/conta.pipe';
import { CorridaDaSync } from './corrida-da-sync';

/** What a page that synchronises shows while it does not. */
@Component({
  selector: 'app-sync-parada',
  template: `
    <div class="vazio">
      @switch (estado()) {
        @case ('verificando') {
          <img src="assets/imgs/sync.svg" alt="" class="girando" />
          <h2>Verificando conexão com o servidor!</h2>
          <p>Aguarde alguns segundos!</p>
        }
        @case ('semConexao') {
          <img src="assets/imgs/semConexao.svg" alt="" />
          <h2>Sem conexão com o servidor</h2>
          <p>O que você fez continua guardado aqui. Quando a internet voltar, tente novamente.</p>
        }
        @case ('falha') {
          <img src="assets/imgs/error.svg" alt="" />
          <h2>A sincronização parou</h2>
          <p>
            Às vezes erros acontecem, tente sincronizar novamente!
            @if (tabelasRestantes(); as restantes) {
              <br />
              <b>{{ restantes === 1 ? 'Falta' : 'Faltam' }} {{ restantes | conta: 'tabela' : 'tabelas' }}.</b>
            }
          </p>
          @if (corrida.mensagemDeErro()) {
            <ion-button
              class="secundario"
              fill="outline"
              [disabled]="corrida.touchEnviarErroSuporte.ocupado()"
              (click)="corrida.touchEnviarErroSuporte()"
              >Enviar erro</ion-button
            >
          } @else {
            <h2>Obrigado por nos ajudar!</h2>
            <p>Vamos analisar o erro e corrigi-lo o quanto antes.</p>
          }
        }
      }
    </div>
  `,
  styles: `
    .girando {
      animation: gira 2.4s linear infinite;
    }

    @keyframes gira {
      to {
        transform: rotate(360deg);
      }
    }
  `,
  imports: [ContaPipe, IonButton],
})
export class SyncParadaComponent {
  /**
   * CorridaDaSync has no root scope, so the page must provide it. That shared instance is what
   * lets a message set by the page's run show up here.
   */
  protected readonly corrida = inject(CorridaDaSync);

  readonly estado = input.required<'verificando' | 'semConexao' | 'falha'>();
  /**
   * Zero, the default, leaves the sentence out, as the template tests the number for truth; 1
   * gives "Falta", 2 gives "Faltam".
   */
  readonly tabelasRestantes = input(0);
}
