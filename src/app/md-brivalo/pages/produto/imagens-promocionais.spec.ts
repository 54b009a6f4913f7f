/*
 * Checks which pictures ImagensPromocionais opens in the window and what it does when there are
 * none. Rows of both sources are in the tables at once, so the flag alone decides what is shown.
 * JanelaService is a mock whose calls are read afterwards.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../testes/celular-de-teste';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { ImagensPromocionais } from './imagens-promocionais';

// With the flag on, the one campaign row and true are expected; with it off, the two rows of
// COND_IMG and false.
it.each([
  { caso: 'of the campaigns', exibeMenuCampanhas: true, imagens: ['data:image/png;base64,AA'], completas: true },
  { caso: 'of the conditions', exibeMenuCampanhas: false, imagens: ['BB', 'CC'], completas: false },
])('shows the pictures $caso', async ({ exibeMenuCampanhas, imagens, completas }) => {
  const celular = new CelularDeTeste();
  const mostraJanela = vi.fn();
  TestBed.configureTestingModule({
    providers: [celular.provedores, { provide: JanelaService, useValue: { mostraJanela } }],
  });
  await abreBancoDeTeste();
  TestBed.inject(ValidaFlagsUtil).define({ exibeMenuCampanhas });
  const promocionais = TestBed.inject(ImagensPromocionais);
  await promocionais.exibeImagemPromocional();
  // Nothing is inserted yet: one toast and no window.
  expect([mostraJanela.mock.calls.length, celular.avisos.length]).toEqual([0, 1]);

  await insere('CONFIGURACAO_IMAGEM_EMPRESA', { base64: 'data:image/png;base64,AA' });
  await insere('COND_IMG', { imagem: 'BB' }, { imagem: 'CC' });
  await promocionais.exibeImagemPromocional();
  expect(mostraJanela.mock.calls[0][1]).toMatchObject({ imagemCadastro: imagens, isPreenchidoBase64: completas });
});
