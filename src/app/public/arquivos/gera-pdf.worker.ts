import type { Documento } from './documento';
import { pdfDoDocumento } from './gera-pdf';

addEventListener('message', ({ data }: MessageEvent<Documento<object>>) => {
  pdfDoDocumento(data).then(postMessage, (erro: unknown) => {
    // Out of the promise, so that the page hears of it.
    setTimeout(() => {
      throw erro;
    });
  });
});
