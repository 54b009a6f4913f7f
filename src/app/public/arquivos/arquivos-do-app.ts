/** The files that the app makes for the seller, each known by its name. */
export abstract class ArquivosDoApp {
  /** Caption of the button that hands a file to another app; none where this cannot be done. */
  abstract readonly envio?: string;
  /** Whether there is a folder where the seller finds files without the app. */
  abstract readonly temDownloads: boolean;
  /** Replaces an older file of the same name. */
  abstract guarda(arquivo: File): Promise<void>;
  /** Shows it in the program made for it. Fails with `FalhaArquivo` where there is none. */
  abstract abre(nome: string): Promise<void>;
  /** A seller who gives up is no failure: false. */
  abstract envia(nome: string): Promise<boolean>;
  /** Hands files to another app, with a message, and leaves none behind. False: the seller gave up. */
  abstract compartilha(arquivos: readonly File[], mensagem: string, assunto?: string): Promise<boolean>;
  abstract copiaParaDownloads(nome: string): Promise<void>;
}
