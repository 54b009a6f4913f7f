import type { Rotas } from '../servidor/rotas.ts';
import { comGateway, comSessao } from '../servidor/sessao.ts';
import { ABASTECIMENTOS } from './abastecimentos.ts';
import { AGENDA } from './agenda.ts';
import { APARELHO } from './aparelho.ts';
import { CEP } from './cep.ts';
import { CLIENTES } from './clientes.ts';
import { CONTROLES } from './controles.ts';
import { COTACAO_DO_CLIENTE, COTACOES } from './cotacoes.ts';
import { IMAGENS } from './imagens.ts';
import { ENTRADA, LOGIN } from './login.ts';
import { MAPA } from './mapa.ts';
import { NOTICIAS } from './noticias.ts';
import { NUVEM } from './nuvem.ts';
import { PAGAMENTO_DO_CLIENTE, PAGAMENTOS } from './pagamentos.ts';
import { PEDIDOS } from './pedidos.ts';
import { PROMOTOR } from './promotor.ts';
import { PROTHEUS } from './protheus.ts';
import { PUSH } from './push.ts';
import { TABELAS } from './tabelas.ts';
import { TITULOS } from './titulos.ts';
import { FOTO_DO_PRODUTO, VISITAS } from './visitas.ts';

/** Everything that the server answers. A new subject is a file beside this one and its name here. */
export const ROTAS: Rotas = {
  ...CONTROLES,
  ...ENTRADA,
  ...COTACAO_DO_CLIENTE,
  ...PAGAMENTO_DO_CLIENTE,
  ...FOTO_DO_PRODUTO,
  ...NUVEM,
  ...PUSH,
  ...CEP,
  ...MAPA,
  ...PROTHEUS,
  ...comSessao({
    ...LOGIN,
    ...APARELHO,
    ...PEDIDOS,
    ...COTACOES,
    ...PAGAMENTOS,
    ...TITULOS,
    ...CLIENTES,
    ...NOTICIAS,
    ...PROMOTOR,
    ...AGENDA,
    ...VISITAS,
  }),
  ...comGateway({ ...TABELAS, ...IMAGENS, ...ABASTECIMENTOS }),
};
