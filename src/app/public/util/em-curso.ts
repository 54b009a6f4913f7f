/** Steps under way, for those who have to wait until all of them have ended, well or badly. */
export class EmCurso {
  private readonly passos = new Set<Promise<unknown>>();

  async segue<R>(passo: Promise<R>): Promise<R> {
    this.passos.add(passo);
    try {
      return await passo;
    } finally {
      this.passos.delete(passo);
    }
  }

  async terminam(): Promise<void> {
    while (this.passos.size) await Promise.allSettled(this.passos);
  }
}
