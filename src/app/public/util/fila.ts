/** Steps that run one after the other, in the order of their calls. A step must not wait for a later one. */
export class Fila {
  private ultima: Promise<unknown> = Promise.resolve();

  naVez<R>(passo: () => Promise<R>): Promise<R> {
    const vez = this.ultima.then(passo);
    this.ultima = vez.catch(() => undefined);
    return vez;
  }
}
