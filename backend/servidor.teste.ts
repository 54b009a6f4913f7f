/*
 * Runs the whole back end over HTTP in a temporary folder and checks what it serves and what it
 * refuses. The tests share one server, one session token and one folder of files, and they run in
 * the order written. One of them closes the server and puts another in `backend`, so helpers must
 * read that variable at each call instead of keeping a port.
 */
import assert from 'node:assert/strict';
import { existsSync, mkdirSync, mkdtempSync, rmSync, statSync, symlinkSync, writeFileSync } from 'node:fs';
import { request } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { after, before, test } from 'node:test';
import { iniciaBackend } from './principal.ts';

const ORIGEM = 'http://localhost:8100';
/**
 * The back end gets `dados` below this folder, so its parent can hold files that lie outside its
 * reach and still go away at the end.
 */
const pasta = mkdtempSync(join(tmpdir(), 'backend-'));
const opcoes = { porta: 0, pasta: join(pasta, 'dados'), origens: [ORIGEM], chaveSecreta: 'segredo' };
let backend: Awaited<ReturnType<typeof iniciaBackend>>;
let token = '';

interface Resposta {
  status: number;
  corpo: unknown;
  cabecalhos: Record<string, string | string[] | undefined>;
}

/** Unlike `fetch` this sends any `Host` and `Origin`. */
function chama(pedido: string, corpo?: object, headers: Record<string, string> = {}): Promise<Resposta> {
  // The first space parts method and path, so a path must hold no bare space.
  const [method, path] = pedido.split(' ');
  return new Promise((certo, errado) => {
    // `token` is read at each call: empty for the first `/authToken`, filled afterwards. The
    // headers of the caller are spread last, so a test can blank or replace a default.
    const json = { 'Content-Type': 'application/json', 'x-access-token': token };
    const chamada = request({ port: backend.porta, method, path, headers: { ...json, ...headers } }, (resposta) => {
      let texto = '';
      resposta.on('data', (parte) => (texto += parte));
      resposta.on('end', () => {
        const tipo = resposta.headers['content-type'] ?? '';
        const { statusCode: status = 0, headers: cabecalhos } = resposta;
        certo({ status, cabecalhos, corpo: tipo.includes('json') ? JSON.parse(texto) : texto });
      });
    });
    chamada.on('error', errado).end(corpo && JSON.stringify(corpo));
  });
}

const sql = (data: unknown, dbForUse = 'a.db') =>
  chama('POST /api/banco/executeSql', { operacao: 'execute', data, dbForUse });
/**
 * The name is joined to the folder as it stands, which lets a test climb out with `../`.
 */
const guarda = (nomeArquivo: string, conteudo = 'conteúdo') =>
  chama('POST /api/arquivos/arquivoGeral', {
    vendedorLogado: '57_12',
    pasta: 'relatorios',
    nomeArquivo,
    conteudo,
    codificacao: 'utf8',
  });

before(async () => {
  backend = await iniciaBackend(opcoes);
  const { corpo } = await chama('POST /authToken', { vendedorLogado: 57, chaveSecreta: 'segredo' });
  [{ token }] = corpo as [{ token: string }];
});
// `backend` may be the server of the restart by now. It closes first, so that no database is open
// when its folder is removed.
after(async () => {
  await backend.fecha();
  rmSync(pasta, { recursive: true });
});

// 403 comes from the checks of `Host` and `Origin`, which precede the session, and 401 from the
// session itself. One letter added to the token changes its signature part, which then no longer
// matches.
test('only the app, on this machine and with a session, is served', async () => {
  const consulta = { operacao: 'execute', data: 'SELECT 1 AS um', dbForUse: 'a.db' };
  const status = async (headers: Record<string, string>) =>
    (await chama('POST /api/banco/executeSql', consulta, headers)).status;
  assert.equal(await status({ Origin: ORIGEM }), 200);
  assert.equal(await status({ Origin: 'http://outra.example' }), 403);
  assert.equal(await status({ Host: 'outra.example' }), 403);
  assert.equal(await status({ 'x-access-token': '' }), 401);
  assert.equal(await status({ 'x-access-token': `${token}x` }), 401);
  assert.equal((await chama('POST /authToken', { chaveSecreta: 'errada' })).status, 401);
});

test('windows and pictures show the session by cookie, also after a restart', async () => {
  const { cabecalhos } = await chama('POST /authToken', { chaveSecreta: 'segredo' });
  // Like a browser, the test sends back just the name and value, without the attributes after the
  // first semicolon.
  const [cookie] = String(cabecalhos['set-cookie']).split(';');
  await backend.fecha();
  backend = await iniciaBackend(opcoes);
  // This still uses the header token made before the restart. It is accepted because the new
  // server signs with the same secret and keeps no list of sessions.
  await guarda('meta.pdf');
  const arquivo = 'GET /televenda/arquivos/getFile?path=arquivos_57_12/relatorios/meta.pdf';
  assert.equal((await chama(arquivo, undefined, { 'x-access-token': '' })).status, 401);
  // The blank header makes the server turn to the cookie, and the foreign cookie in front shows
  // that it is found by its name.
  const { status, corpo } = await chama(arquivo, undefined, { 'x-access-token': '', cookie: `outro=1; ${cookie}` });
  assert.deepEqual([status, corpo], [200, 'conteúdo']);
});

test('a database is a file of its own and reaches no other', async () => {
  for (const nome of ['../fora.db', 'a/b.db', 'sem-fim', '', null]) {
    assert.equal((await sql('SELECT 1', nome as string)).status, 400, String(nome));
  }
  const fora = join(pasta, 'fora.db');
  // The name of the database is valid here, so SQLite itself has to refuse: no attached file is
  // allowed, and extensions are not enabled. Its error is answered with 400.
  for (const comando of [`ATTACH '${fora}' AS fora`, `VACUUM INTO '${fora}'`, `SELECT load_extension('x')`]) {
    assert.equal((await sql(comando)).status, 400, comando);
  }
  assert.equal(existsSync(fora), false);
});

test('a number beyond the exact ones comes rounded', async () => {
  // Above 2^53 a double holds just even numbers in this range. 12345678901234567 lies halfway
  // between ...566 and ...568 and goes to ...568. The second request takes the same path with rows
  // as arrays.
  const data = 'SELECT 12345678901234567 AS nossoNumero';
  assert.deepEqual((await sql(data)).corpo, [{ nossoNumero: 12345678901234568 }]);
  const { corpo } = await chama('POST /api/banco/cada', { data: [data], dbForUse: 'a.db', emColunas: true });
  assert.deepEqual(corpo, [{ resposta: { colunas: ['nossoNumero'], linhas: [[12345678901234568]] } }]);
});

test('no path leads out of the folders of the sellers', async () => {
  const fora = join(pasta, 'fora');
  mkdirSync(fora);
  writeFileSync(join(fora, 'segredo.pdf'), 'segredo');
  // Storing a file creates `arquivos_57_12`, which must exist before the link can be placed in it.
  await guarda('x.pdf');
  symlinkSync(fora, join(opcoes.pasta, 'arquivos', 'arquivos_57_12', 'atalho'));
  // A missing path is a malformed request, hence 400, unlike the paths below, which are well
  // formed but lead outside.
  assert.equal((await chama('GET /api/arquivos/getFile')).status, 400);
  for (const [pedido, corpo] of [
    ['GET /api/arquivos/getFile?path=../../fora/segredo.pdf'],
    [`GET /api/arquivos/getFile?path=${join(fora, 'segredo.pdf')}`],
    ['GET /api/arquivos/getImg?img=arquivos_57_12/atalho/segredo.pdf'],
    ['POST /api/arquivos/getListDir', { nomePasta: '..' }],
    ['POST /api/arquivos/checkFile', { nomeArquivo: '57_12/../../../fora/segredo.pdf' }],
    ['POST /api/arquivos/gerenciarPastas', { pasta: '57_12/atalho/nova', acao: 'criarPasta' }],
    ['POST /api/arquivos/gerenciarPastas', { pasta: '57_12/..', acao: 'deletarPasta' }],
  ] as [string, object?][]) {
    // The cases cover climbing, an absolute path, a link inside a permitted folder and a new
    // folder behind that link. The last one, `57_12/..`, ends at the root itself, which may be
    // listed but not deleted.
    assert.equal((await chama(pedido, corpo)).status, 403, pedido + JSON.stringify(corpo));
  }
  assert.equal((await guarda('../../../../fora/segredo.pdf')).status, 403);
  assert.equal(existsSync(join(fora, 'segredo.pdf')), true);
});

test('files are listed, opened when harmless, and deleted with their folder', async () => {
  await guarda('pagina.html', '<script>');
  const { corpo } = await chama('POST /api/arquivos/getListDir', { nomePasta: 'arquivos_57_12/relatorios/' });
  // The slash at the end of the request is gone, because the answer is rebuilt from the resolved
  // path.
  assert.equal((corpo as { lastPath: string }).lastPath, 'arquivos_57_12/relatorios');
  assert.ok((corpo as { arquivos: object[] }).arquivos.some((a) => JSON.stringify(a).includes('pagina.html')));
  const { cabecalhos } = await chama('GET /api/arquivos/getFile?path=arquivos_57_12/relatorios/pagina.html');
  assert.equal(cabecalhos['content-disposition'], "attachment; filename*=UTF-8''pagina.html");
  // `checkFile` adds `arquivos_` by itself, while listing and reading take the full folder name.
  const existe = async () =>
    (await chama('POST /api/arquivos/checkFile', { nomeArquivo: '57_12/relatorios/pagina.html' })).corpo;
  assert.equal(await existe(), true);
  await chama('POST /api/arquivos/gerenciarPastas', { pasta: '57_12/relatorios', acao: 'deletarPasta' });
  assert.equal(await existe(), false);
});

test('a whole database goes to support with its last changes', async () => {
  await sql(['CREATE TABLE aviso (texto TEXT)', "INSERT INTO aviso VALUES ('gravado agora')"], 'suporte.db');
  const { corpo } = await chama('GET /api/banco/arquivo?nome=suporte.db');
  // SQLite keeps text readable in its file, so the words are found there only if the write-ahead
  // log was merged before the file was read.
  assert.match(String(corpo), /^SQLite format 3\0[^]*gravado agora/);
  assert.equal((await chama('GET /api/banco/arquivo?nome=../fora.db')).status, 400);
});

test(
  'no other user of the machine reads the databases, also those of an earlier version',
  { skip: process.platform === 'win32' },
  async () => {
    // Just `bancos` exists beforehand, with wider rights. `mkdir` leaves an existing folder as it
    // is, so this case depends on the later `chmod`, while `arquivos` covers a new folder.
    const antiga = join(pasta, 'antiga');
    mkdirSync(join(antiga, 'bancos'), { recursive: true, mode: 0o755 });
    await (await iniciaBackend({ ...opcoes, pasta: antiga })).fecha();
    for (const nome of ['bancos', 'arquivos']) assert.equal(statSync(join(antiga, nome)).mode & 0o777, 0o700);
  },
);
