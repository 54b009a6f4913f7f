/*
 * Checks each document function against a fixed number, covering punctuation for CNPJ and CPF and
 * the 789 prefix for barcodes.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { chaveNfe, cnpj, cpf, ean13 } from './documentos.ts';

test('check digits', () => {
  assert.equal(cnpj(11_222_333), '11.222.333/0001-81');
  assert.equal(cpf(111_444_777), '111.444.777-35');
  assert.equal(ean13(100_031_550), '7891000315507');
  assert.equal(chaveNfe('5206043300991100250655012000000780026730161'), '52060433009911002506550120000007800267301615');
});
