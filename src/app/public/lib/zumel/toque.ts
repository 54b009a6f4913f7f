import { inject, Service, type Signal, signal } from '@angular/core';
import { EmCurso } from '../../util/em-curso';
import { SEM_CONEXAO } from './api.service';
import { FalhaExplicada } from './falha-explicada';
import { MessageErroSuporteUtil } from './mensagem-erro-suporte.util';
import { MessageService } from './message.service';
import { carregaDeNovo, faltaParteDoApp } from './partes-do-app';

/** What answers a tap. `ocupado` is true while it runs. */
export interface Toque<A extends unknown[]> {
  (...argumentos: A): Promise<void>;
  readonly ocupado: Signal<boolean>;
}

/** Taps whose work, or what it tells the seller, has not ended. News from the background waits for them. */
@Service()
export class ToquesEmCurso extends EmCurso {}

/**
 * The frame of every tap that waits for something: further taps do nothing meanwhile, a failure is told, and the button
 * is free again whatever happened. `acao` names the work in the words of the message, as in "enviar o pedido!".
 *
 * `protected readonly touchEnviar = toque('enviar o pedido!', () => this.pedidoUtil.envia(this.pedido()));`
 */
export function toque<A extends unknown[]>(acao: string, passos: (...argumentos: A) => Promise<unknown>): Toque<A> {
  const messageService = inject(MessageService);
  const erroSuporte = inject(MessageErroSuporteUtil);
  const toquesEmCurso = inject(ToquesEmCurso);
  const ocupado = signal(false);
  const responde = async (...argumentos: A): Promise<void> => {
    if (!ocupado()) await toquesEmCurso.segue(atende(argumentos));
  };
  const atualiza = async (): Promise<void> => {
    await messageService.alertaComOk('atencao', 'O aplicativo foi atualizado. Toque em Ok para abrir a versão nova.');
    if (!(await carregaDeNovo())) await messageService.alertaComOk('semConexao', SEM_CONEXAO);
  };
  const atende = async (argumentos: A): Promise<void> => {
    ocupado.set(true);
    try {
      await passos(...argumentos);
    } catch (erro) {
      console.error(acao, erro);
      if (erro instanceof FalhaExplicada) await messageService.alertaComOk('atencao', erro.message);
      else if (faltaParteDoApp(erro)) await atualiza();
      else await erroSuporte.mensagemErroSuporte(acao, erro);
    } finally {
      ocupado.set(false);
    }
  };
  return Object.assign(responde, { ocupado: ocupado.asReadonly() });
}
