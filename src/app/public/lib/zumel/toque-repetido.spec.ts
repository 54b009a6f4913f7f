/*
 * Sends pairs of taps through the real listener and counts the clicks that reach the row. The
 * listener sits on the document and keeps its state from case to case, so the cases differ by the
 * times, places and window events that they feed it.
 */
import { ignoraToqueRepetido } from './toque-repetido';

/**
 * Times are milliseconds after the first tap.
 */
interface Segundo {
  caso: string;
  quando: number;
  /**
   * 100 when left out, where the first tap was: 110 is within the 30 px, 200 is not.
   */
  x?: number;
  tipo?: string;
  /** When a window has closed. */
  fechou?: number;
  /** When a sheet of options has come up. */
  folha?: number;
  /** What was tapped first is still there. */
  fica?: boolean;
  /** When another tap came before this one. */
  entre?: number;
}

describe('the second tap, on what the first one has uncovered', () => {
  const inserir = document.createElement('button');
  const linha = document.createElement('button');
  let respostas = 0;
  // Grows by 10 000 a case, well past the deadline that the case before has left.
  let vez = 0;
  let embaixo: Element;

  beforeAll(() => {
    ignoraToqueRepetido();
    // Stands in for the layout: tells the listener what lies under the finger now.
    document.elementFromPoint = () => embaixo;
    document.body.append(inserir, linha);
    linha.addEventListener('click', () => respostas++);
  });

  function toca(alvo: Element, quando: number, x: number, pointerType = 'touch'): void {
    const toque = new PointerEvent('click', { bubbles: true, cancelable: true, clientX: x, clientY: 500, pointerType });
    // An event's own time can't be set through its constructor, and the listener judges by it.
    Object.defineProperty(toque, 'timeStamp', { value: quando });
    alvo.dispatchEvent(toque);
  }

  it.each<Segundo & { responde: boolean }>([
    { caso: 'at once', quando: 200, responde: false },
    { caso: 'beside it', quando: 200, x: 110, responde: false },
    { caso: 'elsewhere', quando: 200, x: 200, responde: true },
    { caso: 'later', quando: 500, responde: true },
    { caso: 'as the window closes late', quando: 1200, fechou: 1000, responde: false },
    { caso: 'half a second after the window', quando: 1500, fechou: 1000, responde: true },
    { caso: 'elsewhere, as the window closes', quando: 1050, fechou: 1000, x: 200, responde: true },
    { caso: 'on an option that came up there', quando: 500, folha: 300, responde: true },
    { caso: 'where nothing has changed', quando: 200, fica: true, responde: true },
    { caso: 'after one that was in vain', entre: 300, quando: 500, responde: true },
    { caso: 'by a key or a screen reader', quando: 200, tipo: '', responde: true },
  ])('$caso: answered $responde', ({ quando, x = 100, tipo, fechou, folha, fica, entre, responde }) => {
    // Each case has a time of its own.
    const inicio = (vez += 10_000);
    respostas = 0;
    toca(inserir, inicio, 100);
    embaixo = fica ? inserir : linha;
    const janela = fechou ?? folha;
    if (janela) {
      // For windows the listener reads the clock, not the event: closed at 1000, it holds taps
      // back until 1400, so 1200 is dropped and 1500 answers.
      vi.spyOn(performance, 'now').mockReturnValue(inicio + janela);
      document.dispatchEvent(new Event(fechou ? 'ionModalDidDismiss' : 'ionActionSheetDidPresent'));
      vi.restoreAllMocks();
    }
    // Dropped at 300 without moving the deadline of 400, so the tap at 500 counts, and alone.
    if (entre) toca(linha, inicio + entre, x);
    toca(linha, inicio + quando, x, tipo);
    expect(respostas).toBe(responde ? 1 : 0);
  });
});
