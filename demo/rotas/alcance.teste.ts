/*
 * Sends ids of one seller through the session of another and checks that nothing is told or
 * changed. Two logins share one demonstration: marina, with seller 57 and user 157, and heitor,
 * with seller 58 and user 158. A client of each is read from their own downloads first and then
 * serves as the own or the foreign one. In several places the owner sends the same request with
 * success, which shows that the refusal came from the login. The last test runs the reset on the
 * shared demonstration, so it belongs at the end.
 */
import assert from 'node:assert/strict';
import { DatabaseSync } from 'node:sqlite';
import { test } from 'node:test';
import { abreDemonstracao } from '../cliente-de-teste.ts';

const APP = 'http://localhost:8100';
const { cliente: marina, entra } = await abreDemonstracao([APP]);
const heitor = await entra('heitor');

const clientesDe = async (c: typeof marina, vendedorId: number) =>
  (await c.baixa('CLIENTE_VENDEDOR'))
    .prepare('SELECT clienteId FROM CLIENTE_VENDEDOR WHERE vendedorId = ? ORDER BY clienteId')
    .all(vendedorId)
    .map(({ clienteId }) => Number(clienteId));
const [daMarina] = await clientesDe(marina, 57);
const [doHeitor] = await clientesDe(heitor, 58);

const item = { produtoId: 101, quantidadeComprada: 1 };
const pedido = { vendedorId: 58, clienteId: doHeitor, dataPedido: '01/03/2027', valorTotal: 5, itemPedidoDTOs: [item] };

test('no table tells of sellers and clients of somebody else', async () => {
  const clientes = new Set(await clientesDe(heitor, 58));
  // Tells by column name whether an id in it may reach heitor. Another kind of owner column is
  // checked once it has an entry here.
  const donos: Record<string, (id: number) => boolean> = {
    ...{ vendedorId: (id) => id === 58, cod_vendedor: (id) => id === 58, usuario_id: (id) => id === 158 },
    ...{ clienteId: (id) => clientes.has(id), cliente_id: (id) => clientes.has(id) },
  };
  // The downloads go into one database, so that a single query can find the owner columns of all
  // its tables.
  const banco = new DatabaseSync(':memory:');
  for (const { descricao } of await heitor.tabelas()) await heitor.baixa(descricao, banco);
  for (const tabela of ['AGENDA', 'relatorio_agenda', 'AGENDA_CLIENTE_ENDERECO']) await heitor.baixa(tabela, banco);
  const colunas = banco
    .prepare(
      `SELECT t.name AS tabela, c.name AS coluna FROM sqlite_master t JOIN pragma_table_info(t.name) c
        WHERE t.type = 'table' AND c.name IN (SELECT value FROM json_each(?))`,
    )
    .all(JSON.stringify(Object.keys(donos)));
  // Without this, a search that finds no columns would let the loop below pass with nothing
  // checked.
  assert.ok(colunas.length > 40);
  for (const { tabela, coluna } of colunas) {
    // Zero and null name no owner and are left out. Names of tables and columns cannot be bound as
    // parameters, so they go into the text.
    const ids = banco.prepare(`SELECT DISTINCT ${coluna} AS id FROM ${tabela} WHERE ${coluna} > 0`).all();
    const alheios = ids.filter(({ id }) => !donos[String(coluna)](Number(id)));
    assert.deepEqual(alheios, [], `${tabela}.${coluna}`);
  }
});

test('ids in a request never widen what a login sees or changes', async () => {
  const envia = async (rota: string, corpo: object, chave?: string) =>
    (await heitor.chama(rota, { corpo, chave })).status;
  // What belongs to nobody would be everybody's.
  assert.equal(await envia('POST api/pedidoTemp/salvar', { ...pedido, vendedorId: 0 }, 'a'), 403);
  assert.equal(await envia('POST api/cadastro/contato', { cod_cliente: 0, fixo1: '41 3333-0000' }), 403);

  const { id } = await marina.json<{ id: number }>('POST api/abastecimento/salvar/', {
    corpo: { placa: 'ABC1D23', kmAtual: 10 },
    chave: 'tanque',
  });
  const comprovante = { id, imagens: ['foto'] };
  assert.equal(await envia('POST api/abastecimento/sync/comprovante/', comprovante), 404);
  await marina.json('POST api/abastecimento/sync/comprovante/', { corpo: comprovante });

  const assinado = { ...pedido, vendedorId: 57, clienteId: daMarina, assinatura: 'data:,rubrica' };
  const daqui = await marina.json<{ id: number }>('POST api/pedidoTemp/salvar', { corpo: assinado, chave: 'assinado' });
  assert.equal((await marina.chama(`GET demo/assinatura/${daqui.id}`)).status, 200);
  // The answer is 404 and not 403, so it does not tell that the signature exists.
  assert.equal((await heitor.chama(`GET demo/assinatura/${daqui.id}`)).status, 404);

  const auditoria = { status: 1, mensagem: 'da Marina' };
  const aberta = await marina.json<{ id: number }>('POST api/clienteInfo/auditoriaSync', { corpo: auditoria });
  // Both logins send Marina's id. Under heitor's it matches no audit and a new one is stored;
  // under hers it finds the open one and gives the same id back.
  const outra = { ...auditoria, id: aberta.id };
  // This name hides the client id of the file throughout the test, so here that id is reached
  // through pedido.
  const doHeitor = await heitor.json<{ id: number }>('POST api/clienteInfo/auditoriaSync', { corpo: outra });
  assert.notEqual(doHeitor.id, aberta.id);
  assert.deepEqual(await marina.json('POST api/clienteInfo/auditoriaSync', { corpo: outra }), aberta);
});

test('a made-up visit or a number tells nothing of the client of a colleague', async () => {
  // The user is heitor's own and the client is foreign. The server makes no entry, finds no row
  // for id 0 and tells the device to drop its id 7.
  const visita = { id: 7, uuid: 'inventada', cliente_id: daMarina, dataAgenda: '2031-01-02', usuario_id: 158 };
  const sincroniza = (...registrosASeremAtualizados: object[]) =>
    heitor.json<{ idsASeremExcluidos: number[]; registros: { id: number }[] }>('POST api/agenda/sync/AGENDA', {
      corpo: { registrosASeremAtualizados },
    });
  assert.deepEqual(await sincroniza(visita), { idsASeremExcluidos: [7], registros: [] });
  // Nor can a visit of his own be moved to that client.
  const propria = { ...visita, id: 8, uuid: 'propria', cliente_id: doHeitor };
  const [{ id }] = (await sincroniza(propria)).registros;
  // JSON leaves out an undefined uuid, so this arrives as a change of the stored entry. Its later
  // version lets it be written, but with the client of the stored row.
  await sincroniza({ ...visita, id, uuid: undefined, version: '2031-01-02 10:00:00' });
  const visitas = await heitor.json<{ cliente_id: number }[]>(
    'GET api/agenda/online/findAll?dataInicial=2031-01-02&dataFinal=2031-01-02&usuarioId=158',
  );
  assert.deepEqual(
    visitas.map(({ cliente_id }) => cliente_id),
    [doHeitor],
  );

  const { cpfCnpj } = (await marina.baixa('CLIENTE'))
    .prepare('SELECT cpfCnpj FROM CLIENTE WHERE id = ?')
    .get(daMarina)!;
  const consulta = `GET api/cadastro/cliente/${String(cpfCnpj).replace(/\D/g, '')}`;
  assert.equal((await marina.json<{ clienteId: number }>(consulta)).clienteId, daMarina);
  const doRegistro = await heitor.json<Record<string, unknown>>(consulta);
  // For a colleague's client with a 14-character number the id is null and the contact data are
  // blank. For a shorter number the whole answer would be null.
  assert.deepEqual([doRegistro.clienteId, doRegistro.email, doRegistro.telefone], [null, '', '']);
});

test('an appointment is not taken over by its uuid', async () => {
  const corpo = { uuid: 'da-marina', usuarioId: 157, dataAgendamento: '2031-01-02T10:00:00', status: 0 };
  await marina.json('POST api/visitas-agendamentos', { corpo });
  // The body names heitor's own user, so the refusal rests on whose appointment the uuid already
  // is.
  const tomada = { ...corpo, usuarioId: 158 };
  assert.equal((await heitor.chama('POST api/visitas-agendamentos', { corpo: tomada })).status, 403);
});

test('pages from elsewhere change nothing, not even with the controls that need no login', async () => {
  for (const rota of ['POST demo/reinicio', 'POST demo/falhas']) {
    const corpo = { metodo: 'GET', caminho: 'api/nenhum', vezes: 1 };
    const daqui = async (Origin: string) => (await marina.chama(rota, { corpo, cabecalhos: { Origin } })).status;
    assert.equal(await daqui('https://evil.example'), 403);
    // Browsers send the text null as the origin of a sandboxed frame, among others.
    assert.equal(await daqui('null'), 403);
    assert.equal(await daqui(APP), 200);
  }
});
