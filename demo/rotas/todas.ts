import type { Rotas } from '../servidor/rotas.ts';
import { comGateway, comSessao } from '../servidor/sessao.ts';
import { APARELHO } from './aparelho.ts';
import { COTACAO_DO_CLIENTE, COTACOES } from './cotacoes.ts';
import { ENTRADA, LOGIN } from './login.ts';
import { NUVEM } from './nuvem.ts';
import { PAGAMENTO_DO_CLIENTE, PAGAMENTOS } from './pagamentos.ts';
import { PEDIDOS } from './pedidos.ts';
import { TABELAS } from './tabelas.ts';

/** Everything that the server answers. A new subject is a file beside this one and its name here. */
export const ROTAS: Rotas = {
  ...ENTRADA,
  ...NUVEM,
  ...COTACAO_DO_CLIENTE,
  ...PAGAMENTO_DO_CLIENTE,
  ...comSessao({ ...LOGIN, ...APARELHO, ...PEDIDOS, ...COTACOES, ...PAGAMENTOS }),
  ...comGateway({ ...TABELAS }),
};
