import type { Page } from 'playwright-core';

/** Texts of which an edge takes a figure away: half a price is a wrong price, while a name may end in "…". */
export function figurasCortadas(pagina: Page): Promise<string[]> {
  return pagina.evaluate(() => {
    /** Less than this is the blank beside a letter. */
    const FOLGA = 1.5;
    const FIGURA = /\d[\d.,/:%]*/g;
    const cortados = new Set<string>();
    const acima = (no: Node): Element | null => {
      const slot = no instanceof Element || no instanceof Text ? no.assignedSlot : null;
      const pai = slot ?? no.parentNode;
      return pai instanceof ShadowRoot ? pai.host : (pai as Element | null);
    };
    /** What the seller sees of the element, from left to right; a row of chips or tabs scrolls there. */
    const vista = (texto: Text): [inicio: number, fim: number] => {
      let [inicio, fim] = [0, innerWidth];
      for (let dono = acima(texto); dono instanceof Element; dono = acima(dono)) {
        const { overflowX, display } = getComputedStyle(dono);
        if (overflowX === 'visible' || display === 'contents' || display === 'inline') continue;
        if (/auto|scroll/.test(overflowX) && dono.localName !== 'app-linha' && dono.scrollWidth > dono.clientWidth + 1)
          return [-Infinity, Infinity];
        const { left, right } = dono.getBoundingClientRect();
        [inicio, fim] = [Math.max(inicio, left), Math.min(fim, right)];
      }
      return [inicio, fim];
    };
    const confere = (texto: Text): void => {
      const figuras = [...texto.data.matchAll(FIGURA)];
      if (!figuras.length || !acima(texto)?.checkVisibility({ visibilityProperty: true, opacityProperty: true })) return;
      const [inicio, fim] = vista(texto);
      for (const { index, 0: figura } of figuras) {
        const trecho = document.createRange();
        trecho.setStart(texto, index);
        trecho.setEnd(texto, index + figura.length);
        const cortado = [...trecho.getClientRects()].some(
          ({ width, left, right }) => width && (left < inicio - FOLGA || right > fim + FOLGA),
        );
        if (cortado) cortados.add(texto.data.replace(/\s+/g, ' ').trim());
      }
    };
    const percorre = (raiz: Node): void => {
      for (const no of raiz.childNodes) {
        if (no instanceof Text) confere(no);
        else if (no instanceof Element && !['STYLE', 'SCRIPT'].includes(no.tagName)) {
          if (no.shadowRoot) percorre(no.shadowRoot);
          percorre(no);
        }
      }
    };
    percorre(document.body);
    return [...cortados];
  });
}
