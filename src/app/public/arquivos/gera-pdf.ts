import type { Documento } from './documento';
import { proximaTarefa } from '../util/proxima-tarefa';
import type { DocumentoSemLinhas } from './gera-pdf.worker';
import { nomeDeArquivo } from './nome-de-arquivo';

const LINHAS_POR_VEZ = 4000;

/**
 * The document as a PDF, drawn in a thread of its own. `avisa` hears how much of it is done, from 0 to 1; `parada` ends
 * the work.
 */
export async function geraPdf<L extends object>(
  documento: Documento<L>,
  avisa?: (feito: number) => void,
  parada?: AbortSignal,
): Promise<File> {
  const pdf = await desenha(documento, avisa, parada);
  return new File([pdf], nomeDeArquivo(documento.arquivo ?? documento.titulo, 'pdf'), { type: 'application/pdf' });
}

async function desenha<L extends object>(
  documento: Documento<L>,
  avisa?: (feito: number) => void,
  parada?: AbortSignal,
): Promise<Blob> {
  if (typeof Worker === 'undefined') return (await import('./desenha-documento')).desenhaDocumento(documento, avisa);
  const linhaDeTrabalho = new Worker(new URL('./gera-pdf.worker', import.meta.url), { type: 'module' });
  return new Promise<Blob>((pronto, falhou) => {
    parada?.addEventListener('abort', () => falhou(parada.reason));
    linhaDeTrabalho.onmessage = ({ data }: MessageEvent<number | Blob>) =>
      typeof data === 'number' ? avisa?.(data) : pronto(data);
    linhaDeTrabalho.onerror = ({ message }) => falhou(new Error(message));
    entrega(documento, linhaDeTrabalho, parada).catch(falhou);
  }).finally(() => linhaDeTrabalho.terminate());
}

/** All rows, then the document that they belong to. In between the screen moves on: copying a long list takes a while. */
async function entrega<L extends object>(
  documento: Documento<L>,
  linhaDeTrabalho: Worker,
  parada?: AbortSignal,
): Promise<void> {
  const { colunas, blocos } = documento;
  const soAsColunas = (linha: L) => Object.fromEntries(colunas.map(({ campo }) => [campo, linha[campo]]));
  const linhas = blocos.flatMap((bloco) => bloco.linhas);
  for (let i = 0; i < linhas.length && !parada?.aborted; i += LINHAS_POR_VEZ) {
    linhaDeTrabalho.postMessage(linhas.slice(i, i + LINHAS_POR_VEZ).map(soAsColunas));
    await proximaTarefa();
  }
  const semLinhas = blocos.map((bloco) => ({ ...bloco, linhas: bloco.linhas.length }));
  linhaDeTrabalho.postMessage({ ...documento, blocos: semLinhas } satisfies DocumentoSemLinhas<L>);
}
