/*
 * Runs the contact form, the registration and the lookup by number against one demonstration. The
 * tests do not build on each other.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreDemonstracao } from '../cliente-de-teste.ts';

const { cliente } = await abreDemonstracao();

test('the contact form replaces what it sent before of the same person, and no other contact', async () => {
  const contatos = async () =>
    (await cliente.baixa('cliente_contato'))
      .prepare('SELECT contato FROM cliente_contato WHERE clienteId = 1001 ORDER BY id')
      .all()
      .map(({ contato }) => contato);
  // What the client had before the form was first sent; these rows must outlast all three
  // sendings.
  const antes = await contatos();
  const envia = (dados: object) =>
    cliente.json('POST api/cadastro/contato', { corpo: { cod_cliente: 1001, ...dados } });
  await envia({ nome1: 'Ana', fixo1: '4133330000', emaila1: 'ana@cliente.example' });
  await envia({ nome1: 'Rui', fixo1: '4133332222', fixo2: '4133333333' });
  // Small letter and blank still mean Ana. Her old phone goes, and so does her e-mail, which this
  // form does not repeat. Rui is not named and keeps both numbers.
  await envia({ nome1: 'ana ', fixo1: '4133331111' });
  assert.deepEqual(await contatos(), [...antes, '4133332222', '4133333333', '4133331111']);
});

test('a registration arrives with its licences, once', async () => {
  const formulario = () => {
    const dados = new FormData();
    dados.append('cadastro', JSON.stringify({ cpfCnpj: '11222333000181', razaoSocial: 'Drogaria Ação' }));
    dados.append('licencaCRF', new Blob(['crf'], { type: 'image/jpeg' }), 'crf.jpg');
    return dados;
  };
  const envia = (chave: string) =>
    cliente.json<{ id: number }>('POST api/cadastro/cliente', { corpo: formulario(), chave });
  const { id } = await envia('cadastro-1');
  // The same key brings back the first answer; another key stores the same data again under a new
  // id.
  assert.equal((await envia('cadastro-1')).id, id);
  assert.notEqual((await envia('cadastro-2')).id, id);
});

test('a CNPJ finds the client, or a company that is none yet', async () => {
  const consulta = (cnpj: string) => cliente.json<{ clienteId: number | null }>(`GET api/cadastro/cliente/${cnpj}`);
  assert.equal((await consulta('20000000000107')).clienteId, 1001);
  assert.equal((await consulta('11222333000181')).clienteId, null);
  // A number with letters passes too, since the 14 characters count. The one below has 11, as a
  // person's has, and finds nothing.
  assert.equal((await consulta('12ABC34501DE35')).clienteId, null);
  assert.equal(await consulta('12345678909'), null);
});
