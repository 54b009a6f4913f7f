import { arredonda } from '../../public/util/arredonda';
import type { Numero } from './numero';

interface Linha {
  /** Before any discount. */
  valor?: Numero;
  valorLiquidoItem?: Numero;
  percDescontoAplicado?: Numero;
}

/** Percent that the client gets: a price that was typed, granted or paid from the budget has another than the line keeps. */
export function descontoReal({ valor, valorLiquidoItem, percDescontoAplicado }: Linha, casasDecimais: number) {
  if (!valor || valorLiquidoItem == null) return percDescontoAplicado ?? undefined;
  const comOGuardado = valor * (1 - (percDescontoAplicado ?? 0) / 100);
  if (Math.abs(comOGuardado - valorLiquidoItem) <= 10 ** -casasDecimais) return percDescontoAplicado ?? undefined;
  return Math.max(0, arredonda((1 - valorLiquidoItem / valor) * 100, 2));
}
