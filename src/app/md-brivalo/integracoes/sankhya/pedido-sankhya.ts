import { rotasDoPedido } from '../../pages/pedido/rotas-do-pedido';

export default rotasDoPedido();
