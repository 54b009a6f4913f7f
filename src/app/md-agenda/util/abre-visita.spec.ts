/*
 * Opens a visit in several states and checks what is stored afterwards and which page is shown.
 * The status in the list and the one in the database are set apart, since the list may be out of
 * date. The page opens in each case, whether or not the visit starts.
 */
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { abreAgenda } from '../../../testes/abre-agenda';
import { abreBancoDeTeste } from '../../../testes/abre-banco-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { FonteDoAparelho } from '../fonte/fonte-do-aparelho';
import { AbreVisita } from './abre-visita';

// naLista is the status that the screen still shows, agora the stored one, and depois the stored
// one after opening.
it.each([
  { caso: 'of one’s own begins', usuario_id: 157, naLista: 0, agora: 0, depois: 1 },
  {
    caso: 'of a later day is only looked at',
    dataAgenda: '2999-12-31',
    usuario_id: 157,
    naLista: 0,
    agora: 0,
    depois: 0,
  },
  { caso: 'of a colleague is only read', usuario_id: 158, naLista: 0, agora: 0, depois: 0 },
  { caso: 'that has ended since the list was read stays so', usuario_id: 157, naLista: 0, agora: 4, depois: 4 },
  { caso: 'that has ended is only read', usuario_id: 157, naLista: 4, agora: 4, depois: 4 },
])('a visit $caso', async ({ usuario_id, naLista, agora, depois, dataAgenda = '2026-03-10' }) => {
  const abertas: unknown[] = [];
  const navigateForward = async (rota: unknown) => void abertas.push(rota);
  TestBed.configureTestingModule({ providers: [{ provide: NavController, useValue: { navigateForward } }] });
  // The user is 157, so a visit of 158 belongs to a colleague.
  TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { usuarioId: 157 } } as DadosGerais;
  await abreBancoDeTeste();
  // The default date must not lie after the day of the clock, or the first case would not start.
  const banco = await abreAgenda({ id: 1, cliente_id: 1001, usuario_id, dataAgenda, emStatusAgendamento: agora });
  const lida = (await TestBed.inject(FonteDoAparelho).uma(1))!;
  // With 0 in the list and 4 stored, the visit looks ready to start, but the change looks at the
  // stored status again and leaves the 4.
  await TestBed.inject(AbreVisita).abrirVisita({ ...lida, emStatusAgendamento: naLista });
  expect(await banco.findGeneric('SELECT emStatusAgendamento FROM AGENDA')).toEqual([{ emStatusAgendamento: depois }]);
  expect(abertas).toEqual([['/agenda/visita', 1]]);
});
