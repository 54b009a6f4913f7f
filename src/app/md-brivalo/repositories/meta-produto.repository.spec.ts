import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { MetaProdutoRepository } from './meta-produto.repository';

it('gathers the goals of each product', async () => {
  await abreBancoDeTeste();
  await insere(
    'META_PRODUTO',
    { produto: 'Xarope', objetivo: 10 },
    { produto: 'Gel', objetivo: 20 },
    { produto: 'Xarope', objetivo: 30 },
  );
  expect(await TestBed.inject(MetaProdutoRepository).findAllMetaProduto()).toMatchObject([
    { produto: 'Gel', dados: [{ objetivo: 20 }] },
    { produto: 'Xarope', dados: [{ objetivo: 10 }, { objetivo: 30 }] },
  ]);
});
