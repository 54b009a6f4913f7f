import { inject, type Signal, signal } from '@angular/core';
import { FalhaExplicada } from './falha-explicada';
import { MessageErroSuporteUtil } from './mensagem-erro-suporte.util';
import { MessageService } from './message.service';

/** What answers a tap. `ocupado` is true while it runs. */
export interface Toque<A extends unknown[]> {
  (...argumentos: A): Promise<void>;
  readonly ocupado: Signal<boolean>;
}

/**
 * The frame of every tap that waits for something: further taps do nothing meanwhile, a failure is told, and the button
 * is free again whatever happened. `acao` names the work in the words of the message, as in "enviar o pedido!".
 *
 * `protected readonly touchEnviar = toque('enviar o pedido!', () => this.pedidoUtil.envia(this.pedido()));`
 */
export function toque<A extends unknown[]>(acao: string, passos: (...argumentos: A) => Promise<unknown>): Toque<A> {
  const messageService = inject(MessageService);
  const erroSuporte = inject(MessageErroSuporteUtil);
  const ocupado = signal(false);
  const responde = async (...argumentos: A): Promise<void> => {
    if (ocupado()) return;
    ocupado.set(true);
    try {
      await passos(...argumentos);
    } catch (erro) {
      console.error(acao, erro);
      if (erro instanceof FalhaExplicada) await messageService.alertaComOk('atencao', `Ops! ${erro.message}`);
      else await erroSuporte.mensagemErroSuporte(acao, erro);
    } finally {
      ocupado.set(false);
    }
  };
  return Object.assign(responde, { ocupado: ocupado.asReadonly() });
}
