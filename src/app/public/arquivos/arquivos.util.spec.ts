/*
 * Runs ArquivosUtil against a fake phone that is told which buttons are tapped and which
 * operations fail. The table walks through the question asked after a file is made and the offer
 * to save that follows a failure; the last test lets the saving fail as well.
 */
import { TestBed } from '@angular/core/testing';
import { CelularDeTeste } from '../../../testes/celular-de-teste';
import { ArquivosUtil } from './arquivos.util';

const pdf = new File(['%PDF'], 'pedido.pdf');

// `toques` holds the answers in the order of the questions. A failed operation is not expected in
// `feito`: where 'envia' fails and 'Sim' follows, only the copy is listed, and the result is true.
it.each([
  { caso: 'opens', toques: ['Abrir'], falhas: [], feito: ['abre pedido.pdf'], saiu: true },
  { caso: 'sends', toques: ['WhatsApp'], falhas: [], feito: ['envia pedido.pdf'], saiu: true },
  {
    caso: 'gives up sending',
    toques: ['WhatsApp'],
    falhas: [],
    desiste: true,
    feito: ['envia pedido.pdf'],
    saiu: false,
  },
  { caso: 'only keeps', toques: ['Voltar'], falhas: [], feito: [], saiu: false },
  {
    caso: 'saves what could not be sent',
    toques: ['WhatsApp', 'Sim'],
    falhas: ['envia'],
    feito: ['copia pedido.pdf'],
    saiu: true,
  },
  {
    caso: 'saves what could not be opened',
    toques: ['Abrir', 'Sim'],
    falhas: ['abre'],
    feito: ['copia pedido.pdf'],
    saiu: true,
  },
  { caso: 'leaves what could not be opened', toques: ['Abrir', 'Não'], falhas: ['abre'], feito: [], saiu: false },
])('the seller $caso a file', async ({ toques, falhas, desiste = false, feito, saiu }) => {
  const celular = Object.assign(new CelularDeTeste(), { toques, falhas, desiste });
  TestBed.configureTestingModule({ providers: celular.provedores });
  expect(await TestBed.inject(ArquivosUtil).ofereceArquivo(pdf)).toBe(saiu);
  // Holds in every row, even for 'Voltar', because the file is kept before the question is asked.
  expect(celular.guardados).toEqual([pdf]);
  expect(celular.feito).toEqual(feito);
});

it('says so when a file could not be saved either', async () => {
  const celular = Object.assign(new CelularDeTeste(), { toques: ['WhatsApp', 'Sim'], falhas: ['envia', 'copia'] });
  TestBed.configureTestingModule({ providers: celular.provedores });
  await TestBed.inject(ArquivosUtil).ofereceArquivo(pdf);
  // Only the last notice counts, and only part of its text, since markup surrounds these words.
  expect(celular.avisos.at(-1)).toContain('Erro ao salvar no aparelho!');
});
