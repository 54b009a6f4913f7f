/** The local databases as files. Each is known by its name and keeps at most one copy. */
export abstract class BancosEmArquivo {
  /** Whether this device can keep copies. */
  abstract readonly temCopias: boolean;
  abstract copia(banco: string): Promise<void>;
  /** Exchanges the database with its copy, so that a second time undoes the first. Fails with `FalhaArquivo`. */
  abstract troca(banco: string): Promise<void>;
  abstract excluiCopia(banco: string): Promise<void>;
  /** Copies and documents that earlier versions kept where other apps could read them. */
  async excluiArquivosAntigos(): Promise<void> {
    // Only on a phone.
  }
  abstract exclui(banco: string): Promise<void>;
  abstract le(banco: string): Promise<Blob>;
}
