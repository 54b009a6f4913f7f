import { desenhaDocumento } from './desenha-documento';
import type { Documento } from './documento';

/* Answers a document with its PDF, and before it with how much is done. */
addEventListener('message', ({ data }: MessageEvent<Documento<object>>) => {
  desenhaDocumento(data, postMessage).then(postMessage, (erro: unknown) => {
    // Out of the promise, so that the page hears of it.
    setTimeout(() => {
      throw erro;
    });
  });
});
