/*
 * Journeys through the forms for clients and their contacts, from the keys typed to the request
 * that leaves the browser. Each test has a device and login of its own, while the servers are
 * shared. Failures are ordered from the demonstration server just before the tap they should hit,
 * and each holds for one request. The tests then check that what was typed stays on the device and
 * can be sent later. A request whose content matters is awaited from before the tap, since it
 * could otherwise be gone before anyone listens.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { abreApp, avisou, entra, escolhe, espera, fotografa, responde } from './app.ts';

const app = await abreApp();

/** Typed key by key, as the masks see it. */
async function digita(pagina: Page, campos: Record<string, string>): Promise<void> {
  for (const [rotulo, texto] of Object.entries(campos)) {
    await pagina.getByLabel(rotulo, { exact: true }).click();
    // Typing goes on behind what the field holds: after 1122233300018, a later call with 1
    // completes the number to 11222333000181. To start afresh, a test empties the field first.
    await pagina.keyboard.press('End');
    await pagina.keyboard.type(texto);
  }
  // Pressed once, in the field typed last; the others are left by the click into the next one. The
  // fields are filled in the order in which the record names them.
  await pagina.keyboard.press('Enter');
}

/**
 * The exact name keeps "Enviar" apart from longer ones such as "Enviar sem elas".
 */
const toca = (pagina: Page, botao: string) => pagina.getByRole('button', { name: botao, exact: true }).click();
const etapa = (pagina: Page, nome: string) => pagina.locator('ion-segment-button', { hasText: nome }).click();

async function abreCadastro(pagina: Page): Promise<void> {
  await pagina.goto(new URL('/cadastro-atualiazacao', pagina.url()).href);
  await pagina.getByText('Cadastro / Atualização Cliente').click();
}

test('a new client is registered, whatever goes wrong on the way', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, 'demo', 'demo');
  // This login has to choose a seller before it gets to the first screen, where `comDados` begins.
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);
  await abreCadastro(pagina);

  // A client of this device: the form asks only for his buyer.
  await digita(pagina, { 'CPF / CNPJ *': '20000000000360' });
  await pagina.getByText('Atualização do cliente').waitFor();
  // Without the number the form turns back from an update into a registration, and the name filled
  // in for the known client must go with it.
  await pagina.getByLabel('CPF / CNPJ *').fill('');
  await pagina.keyboard.press('Enter');
  await pagina.getByText('Cadastro de cliente').waitFor();
  await espera(() => pagina.getByLabel('Razão Social *').inputValue(), '');

  // The last number has 13 of its 14 digits, so the form must refuse to send it.
  await digita(pagina, {
    'Telefone *': '4133334444',
    'E-mail *': 'ana@drogaria.example',
    'CPF / CNPJ *': '1122233300018',
  });
  await toca(pagina, 'Enviar');
  await pagina.getByText('CPF ou CNPJ incompleto.').waitFor();
  await fotografa(pagina, 'cadastro-incompleto');

  await digita(pagina, { 'CPF / CNPJ *': '1' });
  // What the server knows of the number fills the empty fields.
  await espera(() => pagina.getByLabel('CEP *').inputValue(), '01112-223');
  await digita(pagina, { 'CEP *': '99999999' });
  await avisou(pagina, 'CEP não encontrado!');
  await digita(pagina, { 'CEP *': '80010123' });

  // A refusal is an answer: its message is shown and the form keeps its content for another try.
  // Further down the answer gets lost instead, and the registration is stored on the device.
  await app.falha({ metodo: 'POST', caminho: 'api/cadastro/cliente', vezes: 1, status: 422, mensagem: 'CNPJ inapto.' });
  const envio = pagina.waitForRequest('**/api/cadastro/cliente');
  await toca(pagina, 'Enviar');
  await responde(pagina, 'Enviar sem elas');
  await pagina.getByText('CNPJ inapto.').waitFor();
  await responde(pagina);
  // The body is searched as text, so the numbers must be in it as the masks write them. CURITIBA
  // was never typed: the form has to fill in the city by itself.
  const corpo = (await envio).postData() ?? '';
  for (const texto of ['11.222.333/0001-81', '(41) 3333-4444', '80010-123', 'CURITIBA'])
    assert.ok(corpo.includes(texto), `${texto} is sent`);

  const escolha = pagina.waitForEvent('filechooser');
  await pagina.getByRole('button', { name: 'Certificado de Regularidade' }).click();
  // The content is no real picture. The journey only needs the form to take the file and offer to
  // delete it.
  await (await escolha).setFiles({ name: 'crf.png', mimeType: 'image/png', buffer: Buffer.from('crf') });
  await pagina.getByLabel('Apagar a imagem').waitFor();

  // The server has it, but the answer gets lost.
  await app.falha({ metodo: 'POST', caminho: 'api/cadastro/cliente', vezes: 1, perdeResposta: true });
  // Kept until the registration is sent again from the first screen, to compare the keys of both
  // requests.
  const perdido = pagina.waitForRequest('**/api/cadastro/cliente');
  await toca(pagina, 'Enviar');
  await responde(pagina, 'Enviar sem elas');
  await pagina.getByText('Guardado neste aparelho!').waitFor();
  await fotografa(pagina, 'cadastro-guardado');
  await responde(pagina);

  // The next client has the form for himself, and waits unfinished.
  await espera(() => pagina.getByLabel('CPF / CNPJ *').inputValue(), '');
  // A number may contain letters too; the mask makes 12.ABC.345/01DE-35 of this one.
  await digita(pagina, { 'CPF / CNPJ *': '12ABC34501DE35' });
  await espera(() => pagina.getByLabel('Razão Social *').inputValue(), 'DROGARIA ABC LTDA');
  await toca(pagina, 'Voltar');
  await responde(pagina, 'Guardar e sair');
  await pagina.getByText('DROGARIA ABC LTDA').waitFor();
  await fotografa(pagina, 'cadastros-por-enviar');

  await pagina.goto(new URL('/home', pagina.url()).href);
  const guardados = pagina.locator('app-cadastros-guardados');
  await guardados.getByText('Cadastro · 12.ABC.345/01DE-35 · falta terminar').waitFor();
  await fotografa(pagina, 'inicio-com-cadastros');
  const repetido = pagina.waitForRequest('**/api/cadastro/cliente');
  // A click fails when several buttons match, so this also shows that the unfinished registration
  // offers no sending.
  await guardados.getByRole('button', { name: 'Enviar' }).click();
  await avisou(pagina, 'Cadastro enviado!');
  // Playwright gives header names in lower case. The server already has the first request, and the
  // same key marks the second as its repetition.
  const chaves = await Promise.all(
    [perdido, repetido].map(async (pedido) => (await pedido).headers()['idempotency-key']),
  );
  assert.equal(chaves[1], chaves[0], 'it is the same registration');
  await guardados.getByText('11.222.333/0001-81').waitFor({ state: 'detached' });

  await guardados.getByText('DROGARIA ABC LTDA').click();
  await espera(() => pagina.getByLabel('CPF / CNPJ *').inputValue(), '12.ABC.345/01DE-35');
  await toca(pagina, 'Voltar');
  await responde(pagina, 'Apagar e sair');
  await guardados.getByText('DROGARIA ABC LTDA').waitFor({ state: 'detached' });
});

test('the draft of a registration outlives the app', async () => {
  const pagina = await app.aparelho();
  // This account has another form, with labels and an address for sending of its own.
  await entra(pagina, 'heitor', 'heitor', 'quembo-protheus');
  await app.comDados(pagina);
  await abreCadastro(pagina);
  await digita(pagina, { 'Telefone principal *': '4133334444', 'CPF / CNPJ *': '11222333000181' });
  await etapa(pagina, 'Endereço');
  // A city that does not exist, so that the search for its code fails. The postcode typed
  // afterwards puts it right, and the code is checked in the request at the end.
  await digita(pagina, { 'Cidade *': 'x' });
  await etapa(pagina, 'Pagamento');
  await pagina.getByText('Nenhum código de município encontrado').waitFor();
  await responde(pagina);
  await digita(pagina, { 'CEP *': '80010123' });
  await toca(pagina, 'Continuar');
  await pagina.getByRole('checkbox', { name: 'VENDA', exact: true }).click();
  await pagina.getByRole('checkbox', { name: '28 DIAS' }).click();
  const rascunho = app.vendas('quembo-protheus', 58).prepare('SELECT prazoid FROM CADASTRO_CLIENTE_TEMP');
  // The reload must not overtake the saving, so the test waits until the draft is in the database.
  // The statement runs anew at each try; 3 is the id of the 28 days just ticked.
  await espera(() => rascunho.get()?.prazoid, '[{"id":3}]');

  await pagina.reload();
  // The reload forgets which step was open, but not what was ticked there.
  await etapa(pagina, 'Pagamento');
  await fotografa(pagina, 'cadastro-rascunho');
  await app.falha({ metodo: 'POST', caminho: 'api/cadastro/clienteProtheus', vezes: 1, perdeResposta: true });
  await toca(pagina, 'Enviar');
  await pagina.getByText('Guardado neste aparelho!').waitFor();
  await responde(pagina);

  // The next one begins, and is put aside for a third.
  await digita(pagina, { 'CPF / CNPJ *': '44555666000181', 'Telefone principal *': '4133335555' });
  await espera(() => pagina.getByLabel('Razão social *').inputValue(), 'DROGARIA 555 LTDA');
  // Emptied first, because `digita` would add the new number to the old one.
  await pagina.getByLabel('CPF / CNPJ *').fill('');
  await digita(pagina, { 'CPF / CNPJ *': '12ABC34501DE35' });
  // Another number in a form already begun raises a question; this answer puts the former client
  // aside and starts with empty fields.
  await responde(pagina, 'Novo cadastro');
  await espera(() => pagina.getByLabel('Telefone principal *').inputValue(), '');
  await pagina.goto(new URL('/cadastro-atualiazacao', pagina.url()).href);
  const guardados = pagina.locator('app-cadastros-guardados');
  await guardados.getByText('Cadastro · 44.555.666/0001-81 · falta terminar').waitFor();
  await fotografa(pagina, 'cadastros-guardados-protheus');
  const envio = pagina.waitForRequest('**/api/cadastro/clienteProtheus');
  await guardados.getByRole('button', { name: 'Enviar' }).click();
  await avisou(pagina, 'Cadastro enviado!');
  const { dadosCliente } = (await envio).postDataJSON() as { dadosCliente: Record<string, unknown> };
  assert.equal(dadosCliente.codmun, '4106902');
  // The comparison is strict about types: the id of the form of payment is a text, that of the
  // term a number.
  assert.deepEqual([dadosCliente.formapagamentoid, dadosCliente.prazoid], [[{ id: '1' }], [{ id: 3 }]]);
});

test('the contacts of a client are sent, and stand at the client at once', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, 'heitor', 'heitor');
  await app.comDados(pagina);
  await pagina.goto(new URL('/cliente', pagina.url()).href);
  await pagina.locator('app-lista .linha').first().click();
  // Used three times: to fill the form, to find it again after the login and to see the contact
  // that was sent.
  const abreContatos = async () => {
    await toca(pagina, 'Atualizar o cliente');
    await toca(pagina, 'Contatos');
  };
  await abreContatos();
  await digita(pagina, { 'Nome do responsável *': 'Ana', 'Setor *': 'Compras', 'Telefone fixo *': '4133334444' });
  // The mobile number is still missing, so nothing may be sent yet.
  await toca(pagina, 'Enviar');
  await pagina.getByText('Preencha o celular.').first().waitFor();
  await responde(pagina);
  await digita(pagina, { 'Celular *': '41999998888', 'E-mail primário *': 'ana@cliente.example' });

  // The session has ended meanwhile; after a new login everything is still there.
  await app.falha({ metodo: 'POST', caminho: 'api/cadastro/contato', vezes: 1, status: 401 });
  // The new login ends on the first screen, so the way back to this client has to be remembered.
  const cliente = pagina.url();
  await toca(pagina, 'Enviar');
  await pagina.waitForURL('**/login**');
  await pagina.goto(cliente);
  await pagina.locator('button.entra').first().click();
  // Only the password is typed, as the form still knows account and login.
  await pagina.getByLabel('Senha', { exact: true }).fill('heitor');
  await toca(pagina, 'Entrar');
  await pagina.waitForURL('**/home');
  await pagina.goto(cliente);
  await abreContatos();
  // The contacts have outlived the refused request, the new login and several page loads.
  await espera(() => pagina.getByLabel('E-mail primário *').inputValue(), 'ana@cliente.example');
  await fotografa(pagina, 'contatos-do-cliente');
  await toca(pagina, 'Enviar');
  await avisou(pagina, 'Contatos enviados!');
  // The form closes after sending. Until it has gone, the buttons behind it cannot be used to open
  // it again.
  await pagina.locator('ion-modal').waitFor({ state: 'detached' });
  await abreContatos();
  await pagina.getByText('Ana · ana@cliente.example').waitFor();
});
