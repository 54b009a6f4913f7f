/*
 * Saves refuellings through the real page and repository, with a fake server and a fake phone. It
 * covers the two rules of `touchSalvar` that protect the stored rows: a repeated attempt
 * overwrites its own row, and a lower odometer reading needs a confirmation.
 */
import { TestBed } from '@angular/core/testing';
import { abreAgenda } from '../../../../testes/abre-agenda';
import { abreBancoDeTeste } from '../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../testes/celular-de-teste';
import { ServidorFalso } from '../../../../testes/servidor-falso';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { LoaderService } from '../../../public/lib/zumel/loader.service';
import { AbastecimentoRepository } from '../../repositories/abastecimento.repository';
import { AbastecimentoPage } from './abastecimento.page';

it('a refuelling saved again, because the first answer got lost, is stored once as it was corrected', async () => {
  const servidor = new ServidorFalso();
  // Out of reach, so nothing is sent and the rows stay open to correction.
  servidor.aoAlcance = false;
  const celular = new CelularDeTeste();
  const loader = { durante: (passos: () => Promise<unknown>) => passos() };
  TestBed.configureTestingModule({
    providers: [servidor.provedores, celular.provedores, { provide: LoaderService, useValue: loader }],
  });
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    isDesabilitaGps: true,
    vendedorEscolhido: { vendedorId: 57 },
  } as DadosGerais;
  await abreBancoDeTeste();
  await abreAgenda();
  const pagina = TestBed.runInInjectionContext(() => new AbastecimentoPage());
  const repositorio = TestBed.inject(AbastecimentoRepository);
  const save = repositorio.save.bind(repositorio);
  // Only the first call writes the row and then fails, as if the answer had got lost. Later calls
  // reach the real `save`.
  vi.spyOn(repositorio, 'save').mockImplementationOnce(async (registro) => {
    await save(registro);
    throw new Error('Sem resposta');
  });
  const salva = async (km: number) => {
    pagina['placa'].set('ABC1D23');
    pagina['kmAtual'].set(km);
    pagina['combustivel'].set({ tipo: ['1'] });
    await pagina['touchSalvar']();
  };
  // The attempt with 100 is stored but fails, so the page keeps its uuid and 101 replaces that
  // row. That success brings a new uuid, and 500 becomes a second row.
  await salva(100);
  await salva(101);
  await salva(500);
  const guardados = async () => (await repositorio.findAll()).map(({ kmAtual }) => kmAtual);
  expect(await guardados()).toEqual([101, 500]);

  // 60 is below the 500 of the last row, so the page asks, and without a `Salvar` nothing is
  // stored.
  await salva(60);
  expect(celular.avisos.at(-1)).toContain('já tinha 500 km. Salvar com 60 km?');
  expect(await guardados()).toEqual([101, 500]);
  celular.toques = ['Salvar'];
  await salva(60);
  expect(await guardados()).toEqual([101, 500, 60]);
});
