import type { MudancaDeVendedores } from '../servidor/demonstracao.ts';
import { exige } from '../servidor/exige.ts';
import type { Falha } from '../servidor/falhas.ts';
import type { Rotas } from '../servidor/rotas.ts';

/** For tests and for showing how the app behaves when something goes wrong. */
export const CONTROLES: Rotas = {
  'POST demo/falhas': ({ demo, corpo }) => demo.falhas.marca(exige<Falha>(corpo, 'metodo', 'caminho', 'vezes')),
  'POST demo/vendedores': ({ demo, corpo }) =>
    demo.mudaVendedores(exige<MudancaDeVendedores>(corpo, 'identificadorConta', 'login', 'vendedores')),
  'POST demo/reinicio': ({ demo }) => demo.reinicia(),
};
