/*
 * Follows a technical visit from its appointment, made and filled in without connection, through
 * sending and the supervisor's analysis to the result the technician reads. Two devices take part:
 * the technician's is tied to a Celular object, the supervisor's is a plain one. Opening the list
 * of appointments is what starts the sending, so the test opens it repeatedly and reads the
 * progress from the state of a row: AGENDADO, INICIADO, ENVIAR, PENDENTE, APROVADO. The functions
 * at the end fill in the forms for the main test.
 */
import assert from 'node:assert/strict';
import { after, test } from 'node:test';
import type { Page } from 'playwright-core';
import { abreApp, entra, escolhe, fotografa, fotografaNosDois, lePdf } from './app.ts';
import { Celular } from './celular.ts';

const app = await abreApp();
const celular = new Celular();
// Runs when the tests are through, whether they passed or failed.
after(() => celular.desliga());

/**
 * Three pictures; the checks with nth(2) and count() below rest on this number.
 */
const FOTOS = ['novo-deposito', 'premiacao', 'higiene-beleza'].map((nome) => `demo/dados/noticia-${nome}.jpg`);

const botao = (pagina: Page, nome: string | RegExp) => pagina.getByRole('button', { name: nome });
/**
 * Goes by address and so loads the page anew, which means that whatever is still there afterwards
 * was really stored.
 */
const abre = (pagina: Page, tela: string) => pagina.goto(new URL(`/visitas/${tela}`, pagina.url()).href);

/** A row of the list of appointments with its state. */
const linha = (pagina: Page, empresa: string, estado: string) =>
  pagina.locator('app-linha', { hasText: empresa }).filter({ hasText: estado });

test('a visit made without connection arrives whole, is analysed, and its technician reads the result', async () => {
  const tecnica = await app.aparelho(undefined, (contexto) => celular.liga(contexto));
  await entra(tecnica, 'demo', 'demo');
  await escolhe(tecnica, 'MARINA');
  await tecnica.waitForURL('**/home');
  await abre(tecnica, 'painel');
  await tecnica.getByText('Segmentos mais Usados').waitFor();
  await fotografaNosDois(tecnica, 'visitas-painel');
  // Products, clients and sheets follow in the background.
  await tecnica.waitForFunction(() => localStorage.getItem('visitasOffline_57_1'), undefined, { timeout: 60_000 });

  // Out of reach, and closed by Android in between.
  celular.conectado = false;
  // Only calls to the API are cut off; the pages of the app itself can still be loaded.
  await tecnica.context().route('**/api/**', (pedido) => pedido.abort());
  await abre(tecnica, 'agendamentos');
  await agenda(tecnica, 'PADARIA DO VALE LTDA');
  await linha(tecnica, 'PADARIA DO VALE', 'AGENDADO').getByRole('button').first().click();
  await preenche(tecnica);
  // The wait is set up together with the click, as the event could otherwise have passed before
  // anyone listened.
  const [escolha] = await Promise.all([tecnica.waitForEvent('filechooser'), botao(tecnica, 'Galeria').click()]);
  await escolha.setFiles(FOTOS);
  // Index 2 is the third picture, so all of FOTOS are on the screen.
  await tecnica.locator('app-arquivos-da-visita img').nth(2).waitFor();
  await fotografa(tecnica, 'visitas-arquivos');
  // Leaves the visit halfway by a full load. It must stand as begun in the list, and open again
  // with its files so that it can be finished.
  await abre(tecnica, 'agendamentos');
  await linha(tecnica, 'PADARIA DO VALE', 'INICIADO').getByRole('button').first().click();
  await tecnica.getByText('Conclusão').waitFor();
  await botao(tecnica, 'Finalizar visita').click();
  // Finished, but only on the device: the state says that it still has to be sent.
  await linha(tecnica, 'PADARIA DO VALE', 'ENVIAR').waitFor();
  await fotografa(tecnica, 'visitas-agendamentos');

  // The next one can begin.
  await abre(tecnica, 'agendamentos');
  await linha(tecnica, 'BUTIÁ', 'AGENDADO').getByRole('button').first().click();
  await tecnica.getByText('Iniciada em').waitFor();
  await botao(tecnica, 'Voltar').click();
  // Or was that the wrong row?
  await linha(tecnica, 'BUTIÁ', 'INICIADO')
    .getByRole('button', { name: /^Opções/ })
    .click();
  await tecnica.locator('ion-action-sheet').getByText('Desfazer início').click();
  await tecnica.getByRole('button', { name: 'Desfazer', exact: true }).click();
  // Begins the visit a second time after the undo. It has to stay begun, as it is opened again
  // below after the other one was sent.
  await linha(tecnica, 'BUTIÁ', 'AGENDADO').getByRole('button').first().click();
  await tecnica.getByText('Iniciada em').waitFor();
  await botao(tecnica, 'Voltar').click();

  // Who has no sales data reads there too what waits.
  await tecnica.goto(new URL('/home', tecnica.url()).href);
  const guardado = tecnica.locator('app-trabalho-guardado');
  await guardado.getByText('1 visita técnica').first().waitFor();
  await fotografa(tecnica, 'inicio-de-tecnica');

  // The answer to the first photo gets lost, and the next time the visit itself is refused.
  celular.conectado = true;
  // Lifts the block on the API; setting conectado alone would leave the requests aborted.
  await tecnica.context().unroute('**/api/**');
  await app.falha({ metodo: 'POST', caminho: '/api/visitas-arquivos', vezes: 1, perdeResposta: true });
  // The first opening sends the photo; the server gets it but its answer is lost, so the device
  // can't know that it arrived.
  await Promise.all([
    tecnica.waitForEvent('requestfailed', (pedido) => pedido.url().endsWith('/api/visitas-arquivos')),
    abre(tecnica, 'agendamentos'),
  ]);
  // On the second opening the visit itself is answered with 500. It must keep waiting as ENVIAR,
  // and only the third opening brings it to PENDENTE.
  await app.falha({ metodo: 'POST', caminho: '/api/visitas', vezes: 1, status: 500 });
  await Promise.all([tecnica.waitForResponse((resposta) => resposta.status() === 500), abre(tecnica, 'agendamentos')]);
  await linha(tecnica, 'PADARIA DO VALE', 'ENVIAR').waitFor();
  await abre(tecnica, 'agendamentos');
  await linha(tecnica, 'PADARIA DO VALE', 'PENDENTE').waitFor();
  // What was begun goes on, whatever waits for its analysis.
  await linha(tecnica, 'BUTIÁ', 'INICIADO').getByRole('button').first().click();
  await tecnica.getByLabel('Cargo').waitFor();

  const supervisora = await app.aparelho();
  await entra(supervisora, 'supervisor', 'supervisor');
  await escolhe(supervisora, 'ROSANA');
  await supervisora.waitForURL('**/home');
  await abre(supervisora, 'agendamentos');
  await linha(supervisora, 'PADARIA DO VALE', 'PENDENTE').getByRole('button').first().click();
  await supervisora.getByLabel('Código do produto').first().fill('sv-9');
  await supervisora.getByRole('radio', { name: 'Reprovado' }).last().click();
  // The steps of the form are buttons whose names begin with their number, so this goes to the
  // fifth.
  await botao(supervisora, /^5,/).click();
  await supervisora.locator('app-arquivos-da-visita img').nth(2).waitFor();
  // Exactly three: the photo whose answer was lost had to be sent again and must not show up
  // twice.
  assert.equal(await supervisora.locator('app-arquivos-da-visita img').count(), 3);
  await botao(supervisora, 'Próximo').click();
  // A product was rejected without a reason, so this first attempt has to be stopped by a message;
  // the second, after the reason is filled in, goes through.
  await botao(supervisora, 'Concluir análise').click();
  await supervisora.getByText('para reprovação!').waitFor();
  await botao(supervisora, 'Ok').click();
  await supervisora.getByLabel('Justificativa').last().fill('Cliente já usa produto equivalente');
  await fotografa(supervisora, 'visitas-analise');
  await botao(supervisora, /^6,/).click();
  await botao(supervisora, 'Concluir análise').click();
  // The search brings the analysed visit into view; it counts as APROVADO although one of its
  // products was rejected.
  await supervisora.locator('ion-searchbar input').fill('padaria');
  await linha(supervisora, 'PADARIA DO VALE', 'APROVADO').waitFor();

  const relatorio = (await lePdf(supervisora, () => exporta(supervisora, 'PADARIA DO VALE'))).join(' ');
  assert.match(relatorio, /PADARIA DO VALE.*Cliente já usa produto equivalente/i);

  await abre(tecnica, 'agendamentos');
  await tecnica.locator('ion-searchbar input').fill('padaria');
  await linha(tecnica, 'PADARIA DO VALE', 'APROVADO').getByRole('button').first().click();
  await tecnica.getByText('Dados da Visita').waitFor();
  // The fourth step holds the products, and there the technician finds the reason the supervisor
  // wrote.
  await botao(tecnica, /^4,/).click();
  await tecnica.getByText('Cliente já usa produto equivalente').waitFor();
  await fotografa(tecnica, 'visitas-resultado');
});

async function agenda(pagina: Page, empresa: string): Promise<void> {
  await botao(pagina, 'AGENDAMENTO').click();
  await pagina.getByLabel('CNPJ').fill('45.987.001/0001-40');
  await pagina.getByLabel('Razão social').fill(empresa);
  await pagina.getByLabel('Endereço').fill('Rua das Laranjeiras, 40');
  // The city is not typed but chosen: the first button opens the choice, the second picks the
  // entry.
  await botao(pagina, /^Cidade/).click();
  await botao(pagina, 'CURITIBA (PR)').click();
  await botao(pagina, 'Próximo').click();
  await botao(pagina, 'Agendar').click();
}

/** Up to the files of the visit. */
async function preenche(pagina: Page): Promise<void> {
  // The locator is looked up again on each click, so one constant serves all steps of the form.
  const proximo = botao(pagina, 'Próximo');
  await pagina.getByText('Iniciada em').waitFor();
  await proximo.click();
  // The keys are the labels of the fields, which lets the loop below fill them in turn.
  const contato = { Nome: 'Beatriz Souza', Telefone: '41999887766', 'E-mail': 'bia@vale.example', Cargo: 'Gerente' };
  for (const [campo, texto] of Object.entries(contato)) await pagina.getByLabel(campo).fill(texto);
  await pagina.getByLabel('Departamento').fill('Compras');
  await proximo.click();
  await pagina.locator('ion-select', { hasText: 'Segmento' }).click();
  await pagina.locator('ion-action-sheet').getByText('Restaurante').click();
  // The sheet would still cover the fields that follow.
  await pagina.locator('ion-action-sheet').waitFor({ state: 'detached' });
  await pagina.getByLabel('Distribuidor').fill('Norte Sul');
  await pagina.getByLabel('Funcionários').fill('12');
  await pagina.getByLabel('Usuários').fill('4');
  await proximo.click();
  await botao(pagina, 'Escolher produtos').click();
  await botao(pagina, /^Pôr mais um de ACETIBEL/).click();
  // Leaves the choice by 'Voltar' after the first product and opens it again. The first one must
  // be kept, as the last button has to speak of two products.
  await pagina.locator('app-produtos-visita').getByRole('button', { name: 'Voltar' }).click();
  await botao(pagina, 'Escolher produtos').click();
  await botao(pagina, /^Pôr mais um de ACETIRAX/).click();
  await botao(pagina, 'Confirmar 2 produtos').click();
  await proximo.click();
}

async function exporta(pagina: Page, empresa: string): Promise<void> {
  // The company name becomes part of a regular expression, so it must not contain characters with
  // a special meaning there. Only the beginning is given, since the name of the button may go on.
  await botao(pagina, new RegExp(`^Opções de ${empresa}`)).click();
  await pagina.locator('ion-action-sheet').getByText('Exportar').click();
}
