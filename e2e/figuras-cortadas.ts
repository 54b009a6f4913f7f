import type { Page } from 'playwright-core';

/**
 * Texts of which an edge takes a figure away, or whose figure goes on in the next line: half a price is a wrong price,
 * while a name may end in "…".
 */
export function figurasCortadas(pagina: Page): Promise<string[]> {
  return pagina.evaluate(() => {
    const FIGURA = /\d[\d.,/:%]*/g;
    /** The blank that belongs to a letter. */
    const FOLGA = { aoLado: 1.5, acima: 5 };
    const cortados = new Set<string>();

    const acimaDe = (no: Text | Element): Element | null => {
      const pai = no.assignedSlot ?? no.parentNode;
      return pai instanceof ShadowRoot ? pai.host : pai instanceof Element ? pai : null;
    };
    /** What the seller sees of the place where the text stands; where he can scroll, he sees all. */
    const vistaDe = (texto: Text) => {
      const vista = { left: 0, right: innerWidth, top: -Infinity, bottom: Infinity };
      let [rolaAoLado, rolaAcima] = [false, false];
      for (let dono = acimaDe(texto); dono; dono = acimaDe(dono)) {
        const { overflowX, overflowY, display, contain, webkitLineClamp } = getComputedStyle(dono);
        if (display === 'contents' || display === 'inline') continue;
        // A row scrolls to its actions, not to the rest of its text. Of a long name, the third line is left out on purpose.
        const linha = dono.localName === 'app-linha';
        rolaAoLado ||= !linha && /auto|scroll/.test(overflowX) && dono.scrollWidth > dono.clientWidth + 1;
        rolaAcima ||= (!linha && /auto|scroll/.test(overflowY)) || webkitLineClamp !== 'none';
        const caixa = dono.getBoundingClientRect();
        const corta = contain.includes('strict');
        if (!rolaAoLado && (corta || overflowX !== 'visible')) {
          vista.left = Math.max(vista.left, caixa.left);
          vista.right = Math.min(vista.right, caixa.right);
        }
        if (!rolaAcima && (corta || overflowY !== 'visible')) {
          vista.top = Math.max(vista.top, caixa.top);
          vista.bottom = Math.min(vista.bottom, caixa.bottom);
        }
      }
      return rolaAoLado ? { ...vista, left: -Infinity, right: Infinity } : vista;
    };
    const confere = (texto: Text) => {
      const figuras = [...texto.data.matchAll(FIGURA)];
      if (!figuras.length || !acimaDe(texto)?.checkVisibility({ visibilityProperty: true, opacityProperty: true }))
        return;
      const vista = vistaDe(texto);
      for (const { index, 0: figura } of figuras) {
        const trecho = document.createRange();
        trecho.setStart(texto, index);
        trecho.setEnd(texto, index + figura.length);
        const partes = [...trecho.getClientRects()].filter(({ width }) => width > 0);
        const quebrada = partes.some(({ top }) => top > partes[0].bottom - FOLGA.acima);
        const cortada = partes.some(
          ({ left, right, top, bottom }) =>
            left < vista.left - FOLGA.aoLado ||
            right > vista.right + FOLGA.aoLado ||
            top < vista.top - FOLGA.acima ||
            bottom > vista.bottom + FOLGA.acima,
        );
        if (quebrada || cortada) cortados.add(texto.data.replace(/\s+/g, ' ').trim());
      }
    };
    const percorre = (raiz: Node) => {
      for (const no of raiz.childNodes) {
        if (no instanceof Text) confere(no);
        if (!(no instanceof Element) || ['STYLE', 'SCRIPT'].includes(no.tagName)) continue;
        if (no.shadowRoot) percorre(no.shadowRoot);
        percorre(no);
      }
    };
    percorre(document.body);
    return [...cortados];
  });
}
