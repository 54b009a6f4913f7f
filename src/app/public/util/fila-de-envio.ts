import { FalhaServidor } from '../lib/zumel/api.service';
import { html, type TextoHtml } from '../lib/zumel/html';
import { usaOsBancos } from '../providers/bancos-em-uso';
import { Fila } from './fila';

/** A record that stays on the device for now. */
export interface NaoEnviado<R> {
  registro: R;
  erro: unknown;
}

/** With these the server has decided on the record itself. After any other it goes again. */
const RECUSAS = [400, 404, 409, 422];

export function recusouRegistro(erro: unknown): erro is FalhaServidor {
  return erro instanceof FalhaServidor && erro.explicado && RECUSAS.includes(erro.status);
}

/** For a record that the server has had since a send whose answer got lost. */
export function textoDaMudanca(registro: string): TextoHtml {
  return html`O <text>${registro}</text> já tinha chegado ao servidor em um envio anterior.<br /><br /><b
      >Se você mudou algo depois, isso não foi enviado!</b
    >`;
}

/**
 * Records that were made on the device and wait for the server. They go out in order, each under a key of its own, and
 * wait on when something fails. A refused one stands in nobody's way; without a connection or a session the rest is not
 * even tried: a new login waits until the run is over.
 */
export class FilaDeEnvio<R> {
  private readonly fila = new Fila();
  private proxima?: Promise<NaoEnviado<R>[]>;

  constructor(
    private readonly pendentes: () => Promise<readonly R[]>,
    /** Sends a record and marks it once the server has it. */
    private readonly envia: (registro: R) => Promise<unknown>,
  ) {}

  /** Answers what did not go. Who calls during a run waits for the next, since his record may not be in this one. */
  corre(): Promise<NaoEnviado<R>[]> {
    this.proxima ??= usaOsBancos(
      this.fila.naVez(() => {
        this.proxima = undefined;
        return this.enviaTodos();
      }),
    );
    return this.proxima;
  }

  /** A step during which nothing is on its way. */
  semEnvio<T>(passo: () => Promise<T>): Promise<T> {
    return usaOsBancos(this.fila.naVez(passo));
  }

  private async enviaTodos(): Promise<NaoEnviado<R>[]> {
    const falhas: NaoEnviado<R>[] = [];
    let impedimento: FalhaServidor | undefined;
    for (const registro of await this.pendentes()) {
      try {
        if (impedimento) throw impedimento;
        await this.envia(registro);
      } catch (erro) {
        falhas.push({ registro, erro });
        if (erro instanceof FalhaServidor && erro.impedeTodos) impedimento = erro;
      }
    }
    return falhas;
  }
}
