/*
 * Checks which term number a company part ends up with after the server's terms have changed. Each
 * case stores the same part, fills the prazo table differently, runs the matching and compares the
 * number that is left.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import type { PrazoModel } from '../model/pedido.model';
import { PedidoTempMultiempresaRepository } from './pedido-temp-multiempresa.repository';

const MATRIZ = { empresaId: 1, tabelaPrecoId: 10 };
const OUTRA_TABELA = { empresaId: 1, tabelaPrecoId: 11 };
/**
 * Table 0 stands for every price table of the company, so a term stored there also counts as the
 * part's own.
 */
const TODAS_AS_TABELAS = { empresaId: 1, tabelaPrecoId: 0 };
const FILIAL = { empresaId: 2, tabelaPrecoId: 10 };
/**
 * The name follows from the days unless given: dias(7, 28) is term 7, '28 DIAS', in the part's own
 * company and price table.
 */
const dias = (id: number, quantidadeDias: number, onde = MATRIZ, descricao = `${quantidadeDias} DIAS`) => ({
  ...{ id, quantidadeDias, descricao },
  ...onde,
});

// The part starts with term 4, '28 DIAS', so a result of 4 means that it was left alone. In the
// case where the price table has lost the term, 4 now has both another name and other days, which
// ranks it behind term 3 of another table but the same company; term 2 of the other company comes
// last.
it.each<{ caso: string; prazos: Partial<PrazoModel>[]; fica: number }>([
  { caso: 'its number is free now', prazos: [dias(5, 28, FILIAL), dias(6, 28, OUTRA_TABELA), dias(7, 28)], fica: 7 },
  { caso: 'its number has gone to another term', prazos: [dias(4, 7), dias(7, 28)], fica: 7 },
  {
    caso: 'its number has gone to the same term of another company',
    prazos: [dias(4, 28, FILIAL), dias(7, 28)],
    fica: 7,
  },
  { caso: 'or of another price table', prazos: [dias(4, 28, OUTRA_TABELA), dias(7, 28)], fica: 7 },
  {
    caso: 'only its own price table calls it otherwise',
    prazos: [dias(2, 28, FILIAL), dias(3, 28, OUTRA_TABELA), dias(4, 28, MATRIZ, '28 DD')],
    fica: 4,
  },
  { caso: 'its company has changed its days too', prazos: [dias(2, 28, FILIAL), dias(4, 30)], fica: 4 },
  {
    caso: 'its price table has lost it, and its number has gone to another term',
    prazos: [dias(2, 28, FILIAL), dias(3, 28, OUTRA_TABELA), dias(4, 7)],
    fica: 3,
  },
  {
    caso: 'its price table has another one of that name',
    prazos: [dias(3, 28), dias(4, 28, TODAS_AS_TABELAS)],
    fica: 4,
  },
  { caso: 'only other companies have it', prazos: [dias(3, 28, FILIAL), dias(4, 28, FILIAL)], fica: 4 },
])('a company part keeps its term where $caso', async ({ prazos, fica }) => {
  await abreBancoDeTeste();
  const partes = TestBed.inject(PedidoTempMultiempresaRepository);
  const prazo = { codigoPrazo: 4, prazoDescricaoStr: '28 DIAS', prazoQuantidadeDiasStr: '28' };
  await insere('pedido_temp_multiempresa', { pedidoTempId: 1, ...MATRIZ, ...prazo });
  await insere('prazo', ...prazos);
  await partes.seguePrazosDoServidor();
  // Name and days must stay as they were stored, even where the term itself now reads '28 DD' or
  // has 30 days.
  expect(await partes.findAllByPedido(1)).toMatchObject([{ ...prazo, codigoPrazo: fica }]);
});
