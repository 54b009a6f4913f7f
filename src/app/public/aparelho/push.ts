/** A message that was pushed to this device. */
export interface Recado {
  titulo: string;
  texto: string;
  /** Support task that the message announces. */
  tarefaId?: number;
}

export interface OuvinteDePush {
  /** `token` is the address under which the push service finds this device. */
  registrado(token: string): void;
  recebido(recado: Recado): void;
}

/** A browser gets no messages. */
export class PushDoAparelho {
  async ouve(ouvinte: OuvinteDePush): Promise<void> {
    void ouvinte;
  }
}
