/*
 * Wraps the browser's event-driven speech recogniser in one promise per call. The first event to
 * arrive settles it: a result with the transcript, an error with an empty text or a FalhaAparelho.
 */
import { FalhaAparelho } from './falha-aparelho';
import { VozService } from './voz';

/** What the app uses of the browsers' recogniser, which TypeScript does not know. */
interface Reconhecedor {
  lang: string;
  onresult: (evento: { results: { transcript: string }[][] }) => void;
  onerror: (evento: { error: string }) => void;
  onend: () => void;
  start(): void;
}

type ComReconhecedor = typeof globalThis & { webkitSpeechRecognition?: new () => Reconhecedor };

export class VozNavegador extends VozService {
  /**
   * Must stay above `disponivel`, which is worked out from it when the object is made.
   */
  private readonly Reconhecedor = (globalThis as ComReconhecedor).webkitSpeechRecognition;
  readonly disponivel = this.Reconhecedor !== undefined;

  ouve(): Promise<string> {
    if (!this.Reconhecedor) return Promise.reject(new FalhaAparelho('semVoz'));
    const reconhecedor = new this.Reconhecedor();
    reconhecedor.lang = 'pt-BR';
    return new Promise((ouviu, falhou) => {
      reconhecedor.onresult = ({ results }) => ouviu(results[0][0].transcript);
      reconhecedor.onerror = ({ error }) => {
        if (error === 'no-speech' || error === 'aborted') ouviu('');
        else falhou(new FalhaAparelho(error === 'not-allowed' ? 'microfoneNegado' : 'vozFalhou'));
      };
      // Also fires after a result or an error, but a settled promise ignores it. It counts when
      // listening ends with neither, which would otherwise leave the caller waiting forever.
      reconhecedor.onend = () => ouviu('');
      reconhecedor.start();
    });
  }
}
