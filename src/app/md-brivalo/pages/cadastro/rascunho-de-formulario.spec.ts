/*
 * Checks that a form's draft survives a restart, against a test database instead of a mocked
 * repository. A new RascunhoDeFormulario stands for the restarted app, so what it reads must have
 * been written. Single repository calls are made to fail, to show that a failed read, deletion or
 * write neither loses nor mixes up what was kept.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste } from '../../../../testes/abre-banco-de-teste';
import { RascunhoFormularioRepository } from '../../repositories/rascunho-formulario.repository';
import { RascunhoDeFormulario } from './rascunho-de-formulario';

/**
 * Two parts, so that the tests can change one and see that the other stays.
 */
interface Formulario {
  dados: { nome: string };
  fotos: string[];
}

/** As if the app had been closed in between. */
const novo = () => TestBed.runInInjectionContext(() => new RascunhoDeFormulario<Formulario>());

it('a form outlives the app as it stood last, until it is sent', async () => {
  await abreBancoDeTeste();
  const rascunho = novo();
  expect(await rascunho.abre('cadastro')).toEqual({});
  await rascunho.guarda({ fotos: ['crf'] });
  // Three writes at once, none waiting for the one before: the last name has to win, and the photo
  // written earlier must remain.
  await Promise.all(['A', 'An', 'Ana'].map((nome) => rascunho.guarda({ dados: { nome } })));

  const depois = novo();
  expect(await depois.abre('cadastro')).toEqual({ dados: { nome: 'Ana' }, fotos: ['crf'] });
  expect(await novo().abre('contatos 7')).toEqual({});
  await depois.apaga();
  expect(await novo().abre('cadastro')).toEqual({});
});

it('what could not be read is not written over', async () => {
  await abreBancoDeTeste();
  const antes = novo();
  await antes.abre('cadastro');
  await antes.guarda({ fotos: ['crf'] });

  const repositorio = TestBed.inject(RascunhoFormularioRepository);
  // Makes the reading inside abre fail, so this draft never learns which form it belongs to.
  const semBanco = vi.spyOn(repositorio, 'findAllBy').mockRejectedValue(new Error('database is locked'));
  const cego = novo();
  await expect(cego.abre('cadastro')).rejects.toThrow('locked');
  // The seller can go on without it.
  expect(cego.lido()).toBe(true);
  semBanco.mockRestore();
  // Neither this nor the deletion may reach the database, or the photo kept before would be gone.
  await cego.guarda({ fotos: [] });
  await cego.apaga();
  expect(await novo().abre('cadastro')).toEqual({ fotos: ['crf'] });
});

it('photos of a form that was sent never end up in the next one', async () => {
  await abreBancoDeTeste();
  const rascunho = novo();
  await rascunho.abre('cadastro');
  await rascunho.guarda({ dados: { nome: 'Ana' }, fotos: ['crf'] });
  const repositorio = TestBed.inject(RascunhoFormularioRepository);
  // Only the first deletion fails. apaga still resolves, and the next write has to delete the old
  // parts before it adds its own.
  vi.spyOn(repositorio, 'deleteBy').mockRejectedValueOnce(new Error('disk is full'));
  await rascunho.apaga();
  await rascunho.guarda({ dados: { nome: 'Rui' } });
  expect(await novo().abre('cadastro')).toEqual({ dados: { nome: 'Rui' } });
});

it('a photo that found the disk full is kept with the next letter', async () => {
  await abreBancoDeTeste();
  const rascunho = novo();
  await rascunho.abre('cadastro');
  const repositorio = TestBed.inject(RascunhoFormularioRepository);
  // The photo fails to be written once, goes back among the parts still to be kept, and is written
  // together with the name.
  vi.spyOn(repositorio, 'troca').mockRejectedValueOnce(new Error('disk is full'));
  await rascunho.guarda({ fotos: ['crf'] });
  await rascunho.guarda({ dados: { nome: 'Ana' } });
  expect(await novo().abre('cadastro')).toEqual({ dados: { nome: 'Ana' }, fotos: ['crf'] });
});
