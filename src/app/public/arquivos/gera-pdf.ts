import type { Documento } from './documento';
import { nomeDeArquivo } from './nome-de-arquivo';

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
  const { colunas, blocos } = documento;
  const soAsColunas = (linha: L) => Object.fromEntries(colunas.map(({ campo }) => [campo, linha[campo]]));
  const enxutos = blocos.map((bloco) => ({ ...bloco, linhas: bloco.linhas.map(soAsColunas) }));
  const linhaDeTrabalho = new Worker(new URL('./gera-pdf.worker', import.meta.url), { type: 'module' });
  return new Promise<Blob>((pronto, falhou) => {
    parada?.addEventListener('abort', () => falhou(parada.reason));
    linhaDeTrabalho.onmessage = ({ data }: MessageEvent<number | Blob>) =>
      typeof data === 'number' ? avisa?.(data) : pronto(data);
    linhaDeTrabalho.onerror = ({ message }) => falhou(new Error(message));
    linhaDeTrabalho.postMessage({ ...documento, blocos: enxutos });
  }).finally(() => linhaDeTrabalho.terminate());
}
