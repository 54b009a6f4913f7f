/*
 * Checks finished values, where text that doesn't fit gives undefined, and half-typed ones, where
 * the mask shows whatever is there so far.
 */
import { type Mascara, mascara, MascaraUtil } from './mascara.util';

const util = new MascaraUtil();

it.each([
  ['12345678909', '123.456.789-09'],
  ['123.456.789-09', '123.456.789-09'],
  ['11222333000181', '11.222.333/0001-81'],
  ['12abc34501de35', '12.ABC.345/01DE-35'],
  ['1234567890', undefined],
  ['', undefined],
])('CPF ou CNPJ %s', (texto, esperado) => expect(util.format(texto)).toBe(esperado));

// A leading 55 goes only when 10 or 11 digits follow it: "5511987654321" loses it, while
// "55987654321" has just nine after it and stays whole.
it.each([
  ['11987654321', '(11) 98765-4321'],
  ['(11) 3456-7890', '(11) 3456-7890'],
  ['+55 11 98765-4321', '(11) 98765-4321'],
  ['011 3456-7890', '(11) 3456-7890'],
  // Area code 55, not the country.
  ['55987654321', '(55) 98765-4321'],
  ['98765-4321', undefined],
])('telefone %s', (texto, esperado) => expect(util.formatTel(texto)).toBe(esperado));

it.each([
  ['1228', '12/2028'],
  ['03/2031', '03/2031'],
  ['1328', undefined],
  ['128', undefined],
])('validade do cartão %s', (texto, esperado) => expect(util.formatDataCartao(texto)).toBe(esperado));

// The mould is chosen anew from the characters so far: a twelfth digit or a letter turns a CPF
// into a CNPJ, and an eleventh phone digit moves the hyphen.
it.each<[Mascara, string, string]>([
  ['documento', '1234567890', '123.456.789-0'],
  ['documento', '123.456.789-091', '12.345.678/9091'],
  ['documento', '12.ABC', '12.ABC'],
  ['cnpj', '12abc34501de35', '12.ABC.345/01DE-35'],
  ['documento', '11.222.333/0001-812', '11.222.333/0001-81'],
  ['telefone', '4', '(4'],
  ['telefone', '(', ''],
  ['telefone', '(41) 3333-44445', '(41) 33334-4445'],
  ['telefone', '+55 41 3333-4444', '(41) 3333-4444'],
  ['cep', '80010a1234', '80010-123'],
  ['uf', 'p1rx', 'PR'],
])('%s enquanto se digita %s', (tipo, texto, esperado) => expect(mascara(tipo, texto)).toBe(esperado));
