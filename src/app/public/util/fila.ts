/** Steps that run one after the other, or a few at a time, in the order of their calls. None must wait for a later one. */
export class Fila {
  private readonly espera: (() => void)[] = [];

  constructor(private livres = 1) {}

  async naVez<R>(passo: () => Promise<R>): Promise<R> {
    const vez = this.livres ? this.livres-- : new Promise<void>((chegou) => this.espera.push(chegou));
    // Even the first step begins after the call.
    await vez;
    try {
      return await passo();
    } finally {
      const proximo = this.espera.shift();
      if (proximo) proximo();
      else this.livres++;
    }
  }
}
