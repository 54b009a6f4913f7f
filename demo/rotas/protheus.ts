import { exige } from '../servidor/exige.ts';
import { Recusa } from '../../http/resposta.ts';
import type { Rotas } from '../servidor/rotas.ts';
import { bearer, donoDoToken } from '../servidor/sessao.ts';

interface Contagem {
  clienteId: number;
  vendedorId: number;
  dataContagem: string;
  itens: { produtoId: number; quantidade: number; valorGondola: number }[];
}

/** The customer's own server, which knows the app by the headers of the login data. */
export const PROTHEUS: Rotas = {
  'POST protheus/rest/UWSA003/incluiest': (chamada) => {
    const dono = donoDoToken(chamada.demo, bearer(chamada), 'protheus');
    if (!dono) throw new Recusa(401, 'Acesso negado.');
    dono.banco.guarda('contagem', exige<Contagem>(chamada.corpo, 'clienteId', 'vendedorId', 'dataContagem', 'itens'));
  },
};
