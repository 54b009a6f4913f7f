import { arredonda } from '../../public/util/arredonda';
import type { Numero } from './numero';

/** Where the reimbursement is charged as ST, or with the expenses, it is in the total already. */
export function ressarcimentoNoTotal({
  ressarcimento,
  st,
  despesas,
}: Record<'ressarcimento' | 'st' | 'despesas', Numero>): boolean {
  return [st, despesas].some((valor) => arredonda((valor ?? 0) - (ressarcimento ?? 0), 2) === 0);
}
