/*
 * Builds the order's routes from two own pages, one for dados and one for totais.
 */
import { rotasDoPedido } from '../../pages/pedido/rotas-do-pedido';
import { DadosRuvenaPage } from './dados-ruvena.page';
import { TotaisRuvenaPage } from './totais-ruvena.page';

export default rotasDoPedido({ dados: DadosRuvenaPage, totais: TotaisRuvenaPage });
