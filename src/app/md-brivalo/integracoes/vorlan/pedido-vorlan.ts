/*
 * Builds the order's routes from this integration's own data and items pages and the shared bonus
 * and totals pages with verbas.
 */
import { BonificacoesComVerbasPage, TotaisComVerbasPage } from '../../pages/pedido/blocos/paginas-com-verbas';
import { rotasDoPedido } from '../../pages/pedido/rotas-do-pedido';
import { DadosVorlanPage } from './dados-vorlan.page';
import { ItensVorlanPage } from './itens-vorlan.page';

export default rotasDoPedido({
  dados: DadosVorlanPage,
  itens: ItensVorlanPage,
  bonificacoes: BonificacoesComVerbasPage,
  totais: TotaisComVerbasPage,
});
