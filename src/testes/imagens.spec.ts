/*
 * Collects the `assets/` paths named in the app's sources and checks that each exists under
 * `public`.
 */
import { existsSync, globSync, readFileSync } from 'node:fs';

it('every picture that a screen names is there', () => {
  const nomeadas = globSync('src/app/**/*.{ts,html,css}').flatMap(
    (arquivo) => readFileSync(arquivo, 'utf8').match(/assets\/[\w/-]+\.\w+/g) ?? [],
  );
  // One known name proves that the search finds something; an empty list would pass the next
  // check.
  expect(nomeadas).toContain('assets/imgs/semImagem.svg');
  expect(nomeadas.filter((imagem) => !existsSync(`public/${imagem}`))).toEqual([]);
});
