import { drawingSVG, interleaved2of5 } from 'bwip-js/generic';

/** The bars of a boleto as SVG. In the width that the banks prescribe, 103 mm, they are 13 mm high. */
export function barrasDoBoleto(codigo: string): string {
  return interleaved2of5({ bcid: 'interleaved2of5', text: codigo, height: 18 }, drawingSVG());
}
