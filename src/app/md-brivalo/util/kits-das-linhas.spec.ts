/*
 * Checks on a test database how `KitsDasLinhas` tells kit lines from others, by promotion, company
 * and integration, and whether `linhasDoMesmoKit` then groups the result rightly.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { linhasDoMesmoKit } from '../regras/kit';
import { KitsDasLinhas } from './kits-das-linhas';

it('knows by the promotion of its own company which lines came with a kit, and which with each other', async () => {
  await abreBancoDeTeste();
  // The number 7 is there twice: a kit at company 1 by its type, none at company 2.
  await insere(
    'promocao',
    { id: 7, empresaId: 1, tipoPromocao: 'F' },
    { id: 7, empresaId: 2, tipoPromocao: 'A' },
    { id: 8, empresaId: 2, tipoPromocao: 'A' },
    { id: 9, empresaId: 1, tipoPromocao: 'S' },
  );
  // Makes 8 a kit of company 1, though the promotion 8 belongs to company 2.
  await insere('KIT', { id: 8, empresaId: 1 });
  const linha = { produtoId: 11, empresaId: 1, percDescontoAplicado: 4 };
  const linhas = [
    { ...linha, promocaoId: 7 },
    { ...linha, promocaoId: 7, produtoId: 12 },
    { ...linha, promocaoId: 8 },
    { ...linha, promocaoId: 7, empresaId: 2 },
    // The order is made under this one.
    { ...linha, promocaoId: 9 },
    { ...linha, promocaoId: null },
    // Chosen for this product alone.
    { ...linha, promocaoId: 7, kitId: 0 },
  ];
  // The same lines under another integration; only the fifth, with the order's own promotion, may
  // come out differently.
  const reconhece = (emTipoIntegracao: string) => {
    TestBed.inject(CargaInicialUtil).dadosGerais = { emTipoIntegracao } as DadosGerais;
    return TestBed.inject(KitsDasLinhas).reconhece(linhas, { promocaoId: 9, promocaoFechada: 1 });
  };
  const reconhecidas = await reconhece('PIRETH');
  expect(reconhecidas.map(({ kitId }) => kitId)).toEqual([7, 7, 8, 0, 9, 0, 0]);
  // Elsewhere the products of a closed promotion are sold one by one.
  expect((await reconhece('SAP')).map(({ kitId }) => kitId)).toEqual([7, 7, 8, 0, 0, 0, 0]);
  // The sixth line, which has no promotion.
  const [primeira, segunda, , , , avulsa] = reconhecidas;
  expect(linhasDoMesmoKit(primeira, reconhecidas)).toEqual([primeira, segunda]);
  // Several lines have `kitId` 0, yet that doesn't make them a kit: each stands alone.
  expect(linhasDoMesmoKit(avulsa, reconhecidas)).toEqual([avulsa]);
});
