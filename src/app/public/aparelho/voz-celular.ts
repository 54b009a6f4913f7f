/*
 * Listens through the phone's own speech window and gives back the first match as text. It checks
 * that recognition exists, then asks for the microphone, and only then starts. Each obstacle has
 * its own FalhaAparelho, while silence ends in an empty text.
 */
import { SpeechRecognition } from '@capacitor-community/speech-recognition';
import { mensagemDe } from '../util/mensagem-de';
import { FalhaAparelho } from './falha-aparelho';
import { VozService } from './voz';

/** Android's numbers for a window that was closed, and for words that were not understood. */
const NADA_DITO = ['0', '1'];

export class VozCelular extends VozService {
  readonly disponivel = true;

  async ouve(): Promise<string> {
    if (!(await SpeechRecognition.available()).available) throw new FalhaAparelho('semVoz');
    if ((await SpeechRecognition.requestPermissions()).speechRecognition !== 'granted') {
      throw new FalhaAparelho('microfoneNegado');
    }
    try {
      const { matches } = await SpeechRecognition.start({
        language: 'pt-BR',
        maxResults: 1,
        prompt: 'Diga o que procura',
        popup: true,
      });
      return matches?.[0] ?? '';
    } catch (erro) {
      // The whole message is compared: '1' ends quietly, '11' counts as a failure.
      if (NADA_DITO.includes(mensagemDe(erro))) return '';
      throw new FalhaAparelho('vozFalhou');
    }
  }
}
