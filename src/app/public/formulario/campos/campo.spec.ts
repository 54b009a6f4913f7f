/*
 * Checks the plain functions behind the forms without drawing a form: what counts as unfinished,
 * how a look-up merges into typed values, and where the cursor lands after masking. Each test
 * passes small objects in and compares the whole result, so a key too many fails as well as a
 * missing one.
 */
import { type Campo, completa, falhasDe, mascaraAoDigitar, semMistura } from './campo';

interface Dados {
  nome?: string;
  cpfCnpj?: string;
  email?: string;
}

it.each<{ caso: string; campo: Partial<Campo<Dados>>; dados: Dados; falhas: Dados }>([
  { caso: 'empty and required', campo: { falta: 'Digite.' }, dados: { nome: ' ' }, falhas: { nome: 'Digite.' } },
  { caso: 'empty and not required', campo: { tipo: 'telefone' }, dados: {}, falhas: {} },
  {
    caso: 'CNPJ without its last digit',
    campo: { tipo: 'documento' },
    dados: { nome: '11.222.333/0001-8' },
    falhas: { nome: 'CPF ou CNPJ incompleto.' },
  },
  {
    caso: 'CPF whose check digits are wrong',
    campo: { tipo: 'documento' },
    dados: { nome: '123.456.789-00' },
    falhas: {},
  },
  { caso: 'number taken as it is', campo: { tipo: 'telefone', livre: true }, dados: { nome: '190' }, falhas: {} },
  {
    caso: 'e-mail without its end',
    campo: { tipo: 'email' },
    dados: { nome: 'ana@x' },
    falhas: { nome: 'E-mail incompleto.' },
  },
])('$caso', ({ campo, dados, falhas }) => {
  // The row's `campo` is spread last, so it adds its kind or message to one field that is always
  // called `nome`.
  expect(falhasDe([{ nome: 'nome', rotulo: 'Nome', ...campo }], dados)).toEqual(falhas);
});

it('a look-up fills what is empty and takes back only what the last one had put in', () => {
  const primeira = { nome: 'DROGARIA A', email: 'a@x.example' };
  // `nome` is there but empty, so it counts as free and is filled; `cpfCnpj` is in neither look-up
  // and stays.
  const preenchido = completa<Dados>({ cpfCnpj: '1', nome: '' }, primeira);
  expect(preenchido).toEqual({ cpfCnpj: '1', ...primeira });
  const corrigido = { ...preenchido, email: 'typed@x.example' };
  // An empty result still clears: `nome` equals the earlier look-up and becomes '', while the
  // retyped `email` differs from it and stays.
  expect(completa<Dados>(corrigido, {}, primeira)).toEqual({ cpfCnpj: '1', nome: '', email: 'typed@x.example' });
});

it.each([
  { caso: 'nothing typed', dados: { cidade: 'SAO PAULO', uf: 'SP' }, cabe: true },
  { caso: 'the same typed', dados: { cidade: 'RECIFE' }, cabe: true },
  { caso: 'another city typed', dados: { cidade: 'CURITIBA', uf: 'SP' }, cabe: false },
])('an address is looked up whole or not at all: $caso', ({ dados, cabe }) => {
  const anterior = { cidade: 'SAO PAULO', uf: 'SP' };
  const achado = { nome: 'DROGARIA A', cidade: 'RECIFE', uf: 'PE' };
  // CURITIBA is neither the earlier SAO PAULO nor the found RECIFE, so it counts as typed and both
  // address fields drop out; `nome` is outside the group and still comes through.
  const lido = semMistura<Partial<typeof achado>>(dados, achado, anterior, ['cidade', 'uf']);
  expect(lido).toEqual(cabe ? achado : { nome: 'DROGARIA A' });
});

it('a correction in the middle of a number leaves the cursor there', () => {
  const campo = document.createElement('input');
  campo.value = '11.9222.333/0001-8';
  // The cursor stands after '11.9', which is three characters without the signs; in the masked
  // text the third one also ends at position 4.
  campo.setSelectionRange(4, 4);
  expect(mascaraAoDigitar('documento', campo)).toBe('11.922.233/3000-18');
  expect(campo.selectionStart).toBe(4);
});
