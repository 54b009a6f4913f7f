import { BonificacoesComVerbasPage, TotaisComVerbasPage } from '../../pages/pedido/blocos/paginas-com-verbas';
import { rotasDoPedido } from '../../pages/pedido/rotas-do-pedido';

export default rotasDoPedido({ bonificacoes: BonificacoesComVerbasPage, totais: TotaisComVerbasPage });
