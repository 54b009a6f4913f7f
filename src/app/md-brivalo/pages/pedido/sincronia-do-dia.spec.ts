/*
 * Checks when an order may begin, given the age of the data on the device. Each case writes the
 * last synchronisation in two places, the database and `DateUtil`, since the gate asks both. The
 * first table looks at the answer and at the screens opened, the second at the wording of the
 * notice.
 */
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { abreBancoDeTeste } from '../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../testes/celular-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { DatabaseUtil } from '../../../public/suporte/database.util';
import { DateUtil } from '../../../public/util/date.util';
import { SincroniaDoDia } from './sincronia-do-dia';

/**
 * In the form dd/mm/yyyy, like the fixed dates in the tables.
 */
const HOJE = new Date().toLocaleDateString('pt-BR');

// `obriga` is the flag that asks for a daily connection. The third row shows that an old date
// passes without it, the last that a missing first download does not.
it.each([
  { dados: 'of today', obriga: true, ultima: HOJE, vende: true, abre: [] },
  { dados: 'of an earlier day', obriga: true, ultima: '19/12/2025', vende: false, abre: [] },
  { dados: 'of an earlier day, which will do', obriga: false, ultima: '19/12/2025', vende: true, abre: [] },
  // Taxes and blocks may be among the tables that did not come.
  { dados: 'of half a first download', obriga: false, ultima: undefined, vende: false, abre: ['/conexao'] },
])('an order can begin with the data $dados: $vende', async ({ obriga, ultima, vende, abre }) => {
  const abertas: string[] = [];
  // `void` drops the number that `push` returns, so that the stub resolves to nothing.
  const nav = { navigateForward: async (rota: string) => void abertas.push(rota) };
  TestBed.configureTestingModule({
    providers: [new CelularDeTeste().provedores, { provide: NavController, useValue: nav }],
  });
  // The seller must be the 57 under whom the date is saved below.
  TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorId: 57 } } as DadosGerais;
  TestBed.inject(ValidaFlagsUtil).define({ obrigaConexaoDiariaPedido: obriga });
  await (await abreBancoDeTeste()).guardaUltimaSync(ultima);
  TestBed.inject(DateUtil).salvaDataUltimaSyncBrivalo(57, ultima);
  const resposta = await TestBed.inject(SincroniaDoDia).verificaDataUltimaSincronizacaoBrivalo();
  // Compared as one pair, so a refusal that opens the wrong screen fails too. In the second row no
  // tap is prepared for the question, and the list stays empty.
  expect([resposta === 'atualizada', abertas]).toEqual([vende, abre]);
});

it.each([
  { dados: 'an earlier day', ultima: '19/12/2025', deOutroLogin: false, diz: 'foi no dia 19/12/2025!' },
  { dados: 'another login', ultima: undefined, deOutroLogin: true, diz: 'são de outro login!' },
])('says that the data are of $dados', async ({ ultima, deOutroLogin, diz }) => {
  const celular = new CelularDeTeste();
  TestBed.configureTestingModule({ providers: [celular.provedores] });
  TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorId: 57 } } as DadosGerais;
  TestBed.inject(ValidaFlagsUtil).define({ obrigaConexaoDiariaPedido: true });
  // The database has a date in both rows. Without it the gate would stop at the first download and
  // never get to the notice.
  await (await abreBancoDeTeste()).guardaUltimaSync('19/12/2025');
  // Undefined in the second row: only when this date is missing does the text turn to whose data
  // they are.
  TestBed.inject(DateUtil).salvaDataUltimaSyncBrivalo(57, ultima);
  TestBed.inject(DatabaseUtil).dadosDeOutroLogin.set(deOutroLogin);
  await TestBed.inject(SincroniaDoDia).verificaDataUltimaSincronizacaoBrivalo();
  // Exactly one notice, with the given words somewhere in it.
  expect(celular.avisos).toEqual([expect.stringContaining(diz)]);
});
