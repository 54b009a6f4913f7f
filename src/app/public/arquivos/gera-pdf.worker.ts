import { desenhaDocumento } from './desenha-documento';
import type { Bloco, Documento } from './documento';

/** Its blocks tell how many of the rows are theirs. */
export type DocumentoSemLinhas<L> = Omit<Documento<L>, 'blocos'> & {
  blocos: readonly (Omit<Bloco<L>, 'linhas'> & { linhas: number })[];
};

const linhas: object[] = [];

/* Takes the rows of a document, some at a time, then the document. Answers with its PDF, and before it with how much is done. */
addEventListener('message', ({ data }: MessageEvent<object[] | DocumentoSemLinhas<object>>) => {
  if (Array.isArray(data)) {
    linhas.push(...data);
    return;
  }
  let i = 0;
  const blocos = data.blocos.map((bloco) => ({ ...bloco, linhas: linhas.slice(i, (i += bloco.linhas)) }));
  desenhaDocumento({ ...data, blocos }, postMessage).then(postMessage, (erro: unknown) => {
    // Out of the promise, so that the page hears of it.
    setTimeout(() => {
      throw erro;
    });
  });
});
