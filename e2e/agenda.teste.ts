/*
 * Drives the app in a browser through the life of a visit: started, sold, taken back, closed
 * without a sale, cancelled, planned, corrected, deleted and watched by a supervisor. What the
 * screen says is checked against the list, and at times against the server's own tables. The tests
 * run in order on one shared page, signed in once, so the visits that one test uses up and the
 * position it sets are still there in the next. The last test instead opens two devices of its
 * own.
 */
import assert from 'node:assert/strict';
import { before, test } from 'node:test';
import type { Locator, Page } from 'playwright-core';
import { abreApp, entra, escolhe, fotografa, marca, responde } from './app.ts';

const app = await abreApp();
/**
 * Stands for a seller who is not at the shop; the tests that use it expect the app to notice the
 * distance.
 */
const LONGE = { latitude: -23.55, longitude: -46.63 };
/**
 * Set in the before hook. The helpers name it as a default parameter, which is evaluated at each
 * call, so they may be defined before it has a value.
 */
let pagina: Page;

/**
 * Serves both as the setup of a new device and, later, to give the permission back after a test
 * has taken it away.
 */
const comGps = (contexto: ReturnType<Page['context']>) => contexto.grantPermissions(['geolocation']);
/**
 * A full page load, not a click inside the app, so whatever the list shows afterwards has outlived
 * a reload. The path is resolved against the page's present address, so the page must already be
 * in the app.
 */
const abreAgenda = (de = pagina) => de.goto(new URL('/agenda', de.url()).href);
const linhas = (de = pagina) => de.locator('app-agenda app-lista .linha');

/**
 * parseInt stops at the first character that is no digit: "123 - LOJA" gives 123. The row must
 * therefore begin with the client's number.
 */
const clienteDe = async (visita: Locator) => Number.parseInt(await visita.locator('.agendamento').innerText());

/** Opens the first visit that is still to be made, and answers its client. */
async function comeca(de = pagina): Promise<number> {
  const visita = linhas(de).filter({ hasText: 'Cadastrado' }).first();
  // Read before the click, because the locator looks the row up afresh at each use and the click
  // leaves the list.
  const cliente = await clienteDe(visita);
  await visita.locator('.agendamento').click();
  await de.waitForURL('**/agenda/visita/*');
  return cliente;
}

/** Finished visits stand at the end of the list, which draws only what is in sight. */
async function confere(cliente: number, estado: string): Promise<void> {
  const busca = pagina.locator('app-agenda').getByRole('searchbox');
  await busca.fill(String(cliente));
  await linhas().getByText(estado).waitFor();
  // Emptied again, so that the next step finds the whole list and not just this client.
  await busca.fill('');
}

/**
 * Answers one list of states for each client, in the order asked, with the appointments of today
 * and later by id. A record that was stored twice shows up as an additional entry.
 */
async function estadosNoServidor(clientes: readonly number[]): Promise<unknown[]> {
  const agenda = await app.noServidor('AGENDA');
  return clientes.map((cliente) =>
    agenda
      .prepare(
        "SELECT emStatusAgendamento FROM AGENDA WHERE cliente_id = ? AND dataAgenda >= date('now', 'localtime') ORDER BY id",
      )
      .all(cliente)
      .map((linha) => linha.emStatusAgendamento),
  );
}

before(async () => {
  pagina = await app.aparelho(undefined, comGps);
  await entra(pagina, 'demo', 'demo');
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);
  // What there is to say about a client depends on whose visit comes first.
  for (const [texto, botao] of [
    ['Deseja continuar?', 'Sim'],
    ['Documentação do cliente!', 'Ok'],
  ]) {
    // Playwright runs such a handler when the text is in the way of an action, so these alerts
    // need no fixed place in the tests. It belongs to this page alone; the devices of the last
    // test do not have it.
    await pagina.addLocatorHandler(pagina.getByText(texto), () =>
      pagina.locator('ion-alert').getByRole('button', { name: botao }).click(),
    );
  }
});

test('a visit at the shop brings an order, which its visit knows', async () => {
  await abreAgenda();
  // The fourth row is awaited so that the picture shows a filled list.
  await linhas().nth(3).waitFor();
  await fotografa(pagina, 'agenda');
  // comeca opens the first visit that is still "Cadastrado". This takes the first row of all, so
  // both must be the same visit, or the position set below would belong to another client.
  const cliente = await clienteDe(linhas().first());
  const enderecos = await app.noServidor('AGENDA_CLIENTE_ENDERECO');
  const ponto = enderecos.prepare('SELECT latitude, longitude FROM AGENDA_CLIENTE_ENDERECO WHERE cliente_id = ?');
  const { latitude, longitude } = ponto.get(cliente) as typeof LONGE;
  // The device is put exactly on the client's stored point before the visit opens, which makes the
  // distance zero and well inside the 500 metres.
  await pagina.context().setGeolocation({ latitude, longitude, accuracy: 10 });
  await comeca();
  await pagina.getByText('Objetivo: VENDA').waitFor();
  await pagina.getByText('Você está no raio aceitável de 500 metros do cliente!').waitFor();

  await pagina.getByRole('button', { name: 'Novo pedido' }).click();
  await pagina.getByText(`${cliente} - `).last().waitFor();
  await marca(pagina, 'Estabelecimento', 'SOLVÉRIA MATRIZ');
  await marca(pagina, 'Tabela de preço', 'TABELA GERAL');
  await marca(pagina, 'Tipo de operação', 'VENDA');
  await pagina.getByText('Ir para os itens').click();
  await pagina.getByText('Adicionar produtos').click();
  await pagina.locator('app-produto produto-listagem').nth(2).click();
  const negociacao = pagina.locator('app-detalhe-produto');
  await negociacao.getByLabel('Quantidade').fill('12');
  // The pattern wants an amount that begins with 1 to 9. A button that still says "R$ 0,00" does
  // not match, so the click waits until the price for the 12 pieces is worked out.
  await negociacao.getByRole('button', { name: /^Inserir · R\$ [1-9]/ }).click();
  // Going back while the detail is still open could act on it instead of on the product list.
  await negociacao.waitFor({ state: 'detached' });
  await pagina.goBack();
  await pagina.locator('ion-tab-button[tab=totais]').click();
  await pagina.getByText('Clique aqui para selecionar um prazo!').click();
  await pagina.locator('ion-modal').getByText('28 DIAS', { exact: true }).click();
  await pagina.locator('ion-modal').waitFor({ state: 'detached' });
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await pagina.waitForURL('**/pedido');

  await abreAgenda();
  // The order is finished but still on the device, and the visit has to say so.
  await confere(cliente, 'Pedido não enviado');
  // Without its order the visit would reach the server half done.
  await pagina.getByRole('button', { name: 'Sincronizar a agenda' }).click();
  // Without exact the name would also match "Sincronizar a agenda", and Playwright refuses to
  // click when two elements match.
  await pagina.getByRole('button', { name: 'Sincronizar', exact: true }).click();
  await pagina.getByText('Há 1 pedido não enviado').waitFor();
  await pagina.locator('ion-alert').getByRole('button', { name: 'Pedidos' }).click();
  await pagina.waitForURL('**/pedido');
  // The visit itself sends it too.
  await abreAgenda();
  // confere would empty the search again; here it stays filled, because the row found is clicked
  // next.
  await pagina.locator('app-agenda').getByRole('searchbox').fill(String(cliente));
  await linhas().getByText('Pedido não enviado').click();
  await pagina.locator('app-pedido-listagem').getByText('Enviar', { exact: true }).click();
  await pagina.getByText('enviado com sucesso').waitFor();

  // A finished visit is there to be read, and stays what it is.
  await abreAgenda();
  await pagina.locator('app-agenda').getByRole('searchbox').fill(String(cliente));
  await linhas().getByText('Pedido efetuado').click();
  await pagina.getByText('Pedidos da visita').waitFor();
  await fotografa(pagina, 'agenda-visita-feita');
  // count does not wait. Only after the text above has appeared does a 0 mean that the button is
  // absent and not merely late.
  assert.equal(await pagina.getByRole('button', { name: 'Sem pedido' }).count(), 0);
  await pagina.locator('app-pedido-listagem .abre').click();
  await pagina.locator('aba-do-pedido ion-back-button').first().click();
  await pagina.waitForURL('**/agenda/visita/*');
  await abreAgenda();
  await confere(cliente, 'Pedido efetuado');
});

test('a visit that was started by mistake can be taken back, also when it was found only by the synchronisation', async () => {
  await abreAgenda();
  await linhas().first().waitFor();
  const cliente = await comeca();
  // The device still stands where the test before put it, at another client's shop.
  await pagina.getByText('Sua posição não está de acordo com a do cliente!').waitFor();
  // An order that got no line says nothing about the visit.
  await pagina.getByRole('button', { name: 'Novo pedido' }).click();
  await marca(pagina, 'Estabelecimento', 'SOLVÉRIA MATRIZ');
  await marca(pagina, 'Tabela de preço', 'TABELA GERAL');
  await pagina.locator('aba-do-pedido ion-back-button').first().click();
  await pagina.getByText('Pedido sem itens').waitFor();
  // The button is still offered, so the empty order has not settled how the visit ends.
  await pagina.getByRole('button', { name: 'Sem pedido' }).waitFor();

  await pagina.goto(new URL('/sincronizacao', pagina.url()).href);
  await pagina.getByRole('button', { name: 'Sincronizar', exact: true }).click();
  // The synchronisation stops at the visit in progress and names its client, and the alert leads
  // straight to it.
  await pagina.locator('ion-alert').getByText(`${cliente} - `).waitFor();
  await fotografa(pagina, 'agenda-em-andamento');
  await pagina.locator('ion-alert').getByRole('button', { name: 'Abrir visita' }).click();
  await pagina.getByRole('button', { name: 'Desfazer início' }).click();
  await pagina.waitForURL('**/agenda');
  // Back at "Cadastrado", the visit can be started again as if nothing had happened.
  await confere(cliente, 'Cadastrado');
});

test('what was done offline reaches the server once, whatever breaks on the way', async () => {
  await pagina.context().setGeolocation({ ...LONGE, accuracy: 10 });
  await abreAgenda();
  await linhas().first().waitFor();
  const semVenda = await comeca();
  await pagina.getByText('Sua posição não está de acordo com a do cliente!').waitFor();
  await fotografa(pagina, 'agenda-visita');
  await pagina.getByRole('button', { name: 'Sem pedido' }).click();
  await pagina.getByRole('radio', { name: 'ESTOQUE ALTO' }).click();
  await pagina.getByLabel('Observação').fill('Volta na segunda');
  await pagina.locator('app-agenda-iniciar-motivo-visita ion-back-button').click();
  // Leaving with a reason chosen and a note typed brings up a question. "Voltar" answers it, and
  // the visit can then still be finished from the same form.
  await responde(pagina, 'Voltar');
  await fotografa(pagina, 'agenda-motivo');
  await pagina.getByRole('button', { name: 'Finalizar a visita' }).click();
  await pagina.waitForURL('**/agenda');
  await confere(semVenda, 'Não venda');

  const cancelada = linhas().filter({ hasText: 'Cadastrado' }).first();
  // The number is noted now: the locator means the first "Cadastrado" row, and after the
  // cancellation that is another visit.
  const semVisita = await clienteDe(cancelada);
  await cancelada.getByRole('button', { name: /^Opções de/ }).click();
  const opcoes = pagina.locator('ion-action-sheet');
  await opcoes.getByText('Cancelar visita', { exact: true }).click();
  await opcoes.waitFor({ state: 'detached' });
  await pagina.getByRole('radio', { name: 'LOJA FECHADA' }).click();
  // Without the permission the cancellation must fail with a message. Once it is granted again,
  // the GPS button reads the position anew, and being far away is reported but does not prevent
  // the cancellation.
  await pagina.context().clearPermissions();
  await pagina.getByRole('button', { name: 'Cancelar a visita' }).click();
  await pagina.getByText('A visita não foi cancelada').waitFor();
  await responde(pagina);
  await comGps(pagina.context());
  await pagina.getByRole('button', { name: 'GPS' }).click();
  await pagina.getByText('Sua posição não está de acordo com a do cliente!').waitFor();
  await pagina.getByRole('button', { name: 'Cancelar a visita' }).click();
  await pagina.locator('ion-modal').waitFor({ state: 'detached' });
  await confere(semVisita, 'Não visita');

  // The Swedish locale writes the local day as year-month-day, the form that a date input takes.
  // toISOString would give the day in UTC, which late in the evening can be another one.
  const amanha = new Date(Date.now() + 24 * 60 * 60_000).toLocaleDateString('sv-SE');
  await pagina.getByRole('button', { name: 'NOVO AGENDAMENTO' }).click();
  await pagina.getByLabel('Data final').fill(amanha);
  await pagina.getByLabel('Data inicial').fill(amanha);
  await pagina.getByRole('button', { name: 'Adicionar clientes' }).click();
  const clientes = pagina.locator('ion-modal app-clientes');
  // By town and neighbourhood.
  const enderecos = await app.noServidor('AGENDA_CLIENTE_ENDERECO');
  const lugar = enderecos.prepare('SELECT cidade, bairro FROM AGENDA_CLIENTE_ENDERECO WHERE cliente_id = ?');
  // Town and neighbourhood are those of the client just cancelled, so both filters are sure to
  // leave it in the list.
  const { cidade, bairro } = lugar.get(semVisita) as { cidade: string; bairro: string };
  await clientes.getByRole('button', { name: 'Cidade', exact: true }).click();
  await pagina.getByRole('radio', { name: cidade, exact: true }).click();
  await clientes.getByRole('button', { name: 'Bairros', exact: true }).click();
  await pagina.getByRole('checkbox', { name: bairro, exact: true }).click();
  await pagina.getByRole('button', { name: 'Aplicar' }).click();
  await clientes.getByRole('searchbox').fill(String(semVisita));
  await clientes.getByRole('checkbox', { name: String(semVisita) }).click();
  await pagina.getByRole('button', { name: 'Adicionar 1 cliente' }).click();
  await fotografa(pagina, 'agenda-nova');
  await pagina.getByRole('button', { name: 'Agendar visita' }).click();
  await pagina.waitForURL('**/agenda');

  // The server stores the first send of the agenda, but its answer never arrives. The app has to
  // take that for a failure and send again, which is the case where a record could be stored
  // twice.
  await app.falha({ metodo: 'POST', caminho: 'api/agenda/sync/AGENDA', vezes: 1, perdeResposta: true });
  await pagina.getByRole('button', { name: 'Sincronizar a agenda' }).click();
  await pagina.getByRole('button', { name: 'Sincronizar', exact: true }).click();
  await pagina.getByText('A sincronização parou.').waitFor();
  await pagina.locator('ion-alert').getByRole('button', { name: 'Ok' }).click();
  await pagina.getByRole('button', { name: 'Tentar novamente' }).click();
  await pagina.getByText('Agenda atualizada!').waitFor();
  await pagina.waitForURL('**/agenda');
  // The first client has one entry, closed without a sale (4). The second has the cancelled visit
  // (3) and the new appointment for tomorrow (0). A second copy from the repeated send would make
  // a list longer.
  assert.deepEqual(await estadosNoServidor([semVenda, semVisita]), [[4], [3, 0]]);
  await confere(semVenda, 'Não venda');
  await pagina.getByRole('checkbox', { name: 'Semana Atual' }).click();
  await linhas().nth(5).waitFor();

  await pagina.goto(new URL('/relatorios-agenda/consolidados', pagina.url()).href);
  // Takes the first number in the paragraph. Without one the result is NaN, which fails the
  // comparison instead of passing for 0.
  const total = async (estado: string) =>
    Number((await pagina.locator('app-consolidados p', { hasText: estado }).innerText()).match(/\d+/)?.[0]);
  await pagina.getByText('Não consolidados').waitFor();
  // The visit that an earlier test started and took back must not count as in progress, hence the
  // 0.
  assert.deepEqual([await total('Não venda'), await total('Não visita'), await total('Em andamento')], [1, 1, 0]);
});

test('a visit of a later day begins only when it is told to, and its reason can be corrected', async () => {
  // Read from the server, so this needs an appointment after today for that user; otherwise visita
  // is undefined and abre throws.
  const [visita] = (await app.noServidor('AGENDA'))
    .prepare("SELECT id FROM AGENDA WHERE usuario_id = 157 AND dataAgenda > date('now', 'localtime')")
    .all();
  const abre = () => pagina.goto(new URL(`/agenda/visita/${visita.id as number}`, pagina.url()).href);
  // Finishing leads back to the agenda, so the visit is opened again to see what was really kept.
  const termina = async () => {
    await pagina.getByRole('button', { name: 'Finalizar a visita' }).click();
    await pagina.waitForURL('**/agenda');
    await abre();
  };
  await abre();
  // Opening it has not started it: the state is unchanged until "Iniciar a visita" is clicked.
  await pagina.getByText('Cadastrado').waitFor();
  await fotografa(pagina, 'agenda-visita-futura');
  await pagina.getByRole('button', { name: 'Iniciar a visita' }).click();
  await pagina.getByRole('button', { name: 'Sem pedido' }).click();
  await pagina.getByRole('radio', { name: 'A visita não aconteceu' }).click();
  await pagina.getByRole('radio', { name: 'LOJA FECHADA' }).click();
  await pagina.getByLabel('Observação').fill('Volta na segunda');
  await termina();
  await pagina.getByText('Motivo: LOJA FECHADA').waitFor();
  await fotografa(pagina, 'agenda-visita-com-motivo');
  await pagina.getByRole('button', { name: 'Sem pedido' }).click();
  await pagina.getByRole('radio', { name: 'ESTOQUE ALTO' }).click();
  await fotografa(pagina, 'agenda-motivo-corrigido');
  await termina();
  // The note was typed only the first time, so finding it here shows that correcting the reason
  // keeps it. The state stays "Não visita" as well.
  for (const texto of ['Não visita', 'Motivo: ESTOQUE ALTO', 'Volta na segunda']) {
    await pagina.getByText(texto).waitFor();
  }
});

test('visits that are marked stay so while the seller searches for the next', async () => {
  await abreAgenda();
  await pagina.getByRole('checkbox', { name: 'Dia Atual' }).click();
  const busca = pagina.locator('app-agenda').getByRole('searchbox');
  const quantas = async () => Number.parseInt(await pagina.locator('app-agenda .resumo span').first().innerText());
  const porFazer = linhas().filter({ hasText: 'Cadastrado' });
  await porFazer.first().waitFor();
  // Read after a row has appeared, since the number is the base of the last check.
  const antes = await quantas();
  // Both numbers are read before any search. A search changes the rows, and nth(1) would then mean
  // another visit or none.
  const clientes = [await clienteDe(porFazer.nth(0)), await clienteDe(porFazer.nth(1))];
  await pagina.getByRole('button', { name: 'Marcar agendamentos' }).click();
  for (const cliente of clientes) {
    await busca.fill(String(cliente));
    // In marking mode a click on the row marks it instead of opening it. The state is part of the
    // filter because a client can also have a visit that is already closed.
    await linhas().filter({ hasText: 'Cadastrado' }).first().locator('.agendamento').click();
  }
  await fotografa(pagina, 'agenda-marcados');
  // Each search hid the other client's row, so the 2 on the button shows that the first mark
  // survived.
  await pagina.getByRole('button', { name: 'Excluir 2 agendamentos' }).click();
  await responde(pagina, 'Excluir');
  // The summary is compared with the one taken without a search, so the field is emptied first.
  // From 14 visits it must come to "12 visitas".
  await busca.fill('');
  await pagina.getByText(`${antes - 2} visitas`).waitFor();
});

test('with the agenda on the server, the supervisor sees at once what a seller does', async () => {
  // This device gets the GPS permission, which starting a visit uses. The supervisor's device
  // below is opened without it, as it only reads a report.
  const marina = await app.aparelho(undefined, comGps);
  await marina.context().setGeolocation({ ...LONGE, accuracy: 10 });
  await entra(marina, 'agenda-online', 'agenda-online', 'agenda-online');
  await escolhe(marina, 'MARINA');
  await app.comDados(marina);
  await abreAgenda(marina);
  await linhas(marina).first().waitFor();
  const cliente = await comeca(marina);
  await marina.getByText('km de distância!').waitFor();
  await marina.getByText('Objetivo: VENDA').waitFor();

  const rosana = await app.aparelho();
  await entra(rosana, 'supervisor', 'supervisor', 'agenda-online');
  await escolhe(rosana, 'ROSANA');
  await app.comDados(rosana);
  await rosana.goto(new URL('/relatorios-agenda/agendamentos', rosana.url()).href);
  await rosana.getByRole('searchbox').fill(String(cliente));
  // The first device never synchronised after starting the visit, so the state can only have come
  // through the server at once.
  await rosana.locator('app-lista .linha').getByText('Em andamento').waitFor();
  await fotografa(rosana, 'agenda-relatorio');
});
