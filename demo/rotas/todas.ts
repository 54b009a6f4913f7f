import type { Rotas } from '../servidor/rotas.ts';
import { comGateway, comSessao } from '../servidor/sessao.ts';
import { ENTRADA, LOGIN } from './login.ts';
import { NUVEM } from './nuvem.ts';
import { TABELAS } from './tabelas.ts';

export const ROTAS: Rotas = {
  ...ENTRADA,
  ...NUVEM,
  ...comSessao({ ...LOGIN }),
  ...comGateway({ ...TABELAS }),
};
