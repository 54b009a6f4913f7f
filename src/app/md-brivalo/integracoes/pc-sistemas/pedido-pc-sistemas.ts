/*
 * Builds the order routes from the two pages that this integration replaces, header and totals.
 */
import { rotasDoPedido } from '../../pages/pedido/rotas-do-pedido';
import { DadosPcSistemasPage } from './dados-pc-sistemas.page';
import { TotaisPcSistemasPage } from './totais-pc-sistemas.page';

export default rotasDoPedido({ dados: DadosPcSistemasPage, totais: TotaisPcSistemasPage });
