/*
 * Exercises `LeJuntos` with a search that fails the first time and then answers, counting how
 * often it is called.
 */
import { TestBed } from '@angular/core/testing';
import { LeJuntos } from './le-juntos';

it('asks once for all keys of the moment, be they texts or numbers, and again after a failure', async () => {
  const juntos = TestBed.inject(LeJuntos);
  const pedidas: (readonly number[])[] = [];
  const busca = async (chaves: readonly number[]) => {
    pedidas.push(chaves);
    if (pedidas.length === 1) throw new Error('sem banco');
    return [{ chave: '7' }, { chave: 8 }] as { chave: number }[];
  };
  const le = () => {
    // 7 is asked as a number and answered as text, 8 the other way round, and 9 has no row, so its
    // list is empty.
    const chaves = [7, '8', 9] as number[];
    return Promise.allSettled(chaves.map((chave) => juntos.le('linhas', chave, busca, (linha) => linha.chave)));
  };
  expect((await le()).map(({ status }) => status)).toEqual(['rejected', 'rejected', 'rejected']);
  expect(await le()).toMatchObject([{ value: [{ chave: '7' }] }, { value: [{ chave: 8 }] }, { value: [] }]);
  expect(pedidas).toHaveLength(2);
});
