import { rotasDoPedido } from '../../pages/pedido/rotas-do-pedido';
import { DadosVorlanPage } from '../vorlan/dados-vorlan.page';

export default rotasDoPedido({ dados: DadosVorlanPage });
