import { arredonda } from '../../../public/util/arredonda';
import type { LinhaDe } from '../../model/linha';

/** A signature holds for the total that was shown with it, to the cent. */
export function valeAssinatura(
  { valorAssinado }: Pick<LinhaDe<'assinatura_digital_pedido_temp'>, 'valorAssinado'>,
  aPagar: number,
): boolean {
  return valorAssinado === null || arredonda(valorAssinado, 2) === arredonda(aPagar, 2);
}
