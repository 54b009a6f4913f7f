/*
 * Builds the routes of an order from three pages of this folder, for items, totals and check, and
 * the shared bonus page with budgets.
 */
import { BonificacoesComVerbasPage } from '../../pages/pedido/blocos/paginas-com-verbas';
import { rotasDoPedido } from '../../pages/pedido/rotas-do-pedido';
import { CheckSankhyaPage } from './check-sankhya.page';
import { ItensSankhyaPage } from './itens-sankhya.page';
import { TotaisSankhyaPage } from './totais-sankhya.page';

export default rotasDoPedido({
  itens: ItensSankhyaPage,
  bonificacoes: BonificacoesComVerbasPage,
  totais: TotaisSankhyaPage,
  check: CheckSankhyaPage,
});
