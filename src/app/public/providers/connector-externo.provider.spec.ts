/*
 * Runs the connector against a fake HTTP back end and checks which address, body and headers it
 * sends and how it reads the answers. A test starts a call without awaiting it, catches the
 * request by its address, flushes an answer and only then awaits the result; awaiting sooner would
 * hang. The `backEndLocalAplication` entry in localStorage picks the `api` or the `televenda`
 * area, so tests that depend on it set it themselves.
 */
import { provideHttpClientTesting, HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ConnectorExternoProvider } from './connector-externo.provider';

const BACK_END = `http://${location.hostname}:8101`;

describe('ConnectorExternoProvider', () => {
  let connector: ConnectorExternoProvider;
  let http: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttpClientTesting()] });
    connector = TestBed.inject(ConnectorExternoProvider);
    http = TestBed.inject(HttpTestingController);
  });
  afterEach(() => http.verify());

  // The words are looked for anywhere and in either case: `createdAt` contains "create", so even a
  // SELECT goes as `insert`, and one match is enough for a whole batch.
  it.each([
    ['SELECT createdAt FROM t', 'insert'],
    ['UPDATE t SET a = 1', 'execute'],
    [['DELETE FROM t', 'Alter table t add b'], 'insert'],
  ])('forwards %j as %s', async (data, operacao) => {
    localStorage.setItem('backEndLocalAplication', 'true');
    const resposta = connector.executePost(data, 'a.db');
    const pedido = http.expectOne(`${BACK_END}/api/banco/executeSql`);
    expect(pedido.request.body).toEqual({ params: { isHeader: 'no' }, operacao, data, dbForUse: 'a.db' });
    pedido.flush([{ a: 1 }]);
    expect(await resposta).toEqual([{ a: 1 }]);
  });

  // `verify` after the test would fail if a request had left.
  it('sends nothing for an empty batch', async () => {
    expect(await connector.executePost([], 'a.db')).toBeUndefined();
  });

  it('gives rows their columns, whether the back end names them once or in each', async () => {
    const respostas = connector.executaCada(['SELECT 1', 'SELECT 2', 'DELETE FROM t'], 'a.db');
    http.expectOne(`${BACK_END}/api/banco/cada`).flush([
      {
        resposta: {
          colunas: ['a', 'b'],
          linhas: [
            [1, null],
            [2, 'x'],
          ],
        },
      },
      { resposta: [{ a: 1 }] },
      { resposta: { rowsAffected: 2 } },
    ]);
    // Row `[1, null]` under columns a and b becomes `{ a: 1, b: null }`; answers without `colunas`
    // pass unchanged.
    expect(await respostas).toEqual([
      {
        resposta: [
          { a: 1, b: null },
          { a: 2, b: 'x' },
        ],
      },
      { resposta: [{ a: 1 }] },
      { resposta: { rowsAffected: 2 } },
    ]);
  });

  it('shows the token to the local back end only', async () => {
    const cabecalho = (area: string) => {
      void connector.checkFile('57_12/imgAws/prod-1-1.png');
      const pedido = http.expectOne(`${BACK_END}/${area}/arquivos/checkFile`);
      pedido.flush(true);
      return pedido.request.headers.get('x-access-token');
    };
    localStorage.setItem('backEndLocalAplication', 'true');
    expect(cabecalho('api')).toBe('');
    const entrada = connector.authToken(57);
    http.expectOne(`${BACK_END}/authToken`).flush([{ token: 'abc' }]);
    // The token is kept only once the answer has been read, so the next header must wait for this.
    await entrada;
    expect(cabecalho('api')).toBe('abc');
    localStorage.setItem('backEndLocalAplication', 'false');
    // Null means the header is absent, unlike the empty one sent before login.
    expect(cabecalho('televenda')).toBeNull();
  });

  it('knows a back end other than ours, which takes no pages', async () => {
    const resposta = connector.recebePaginas();
    http.expectOne(`${BACK_END}/api/banco/pagina?isHeader=no`).flush('Cannot POST', { status: 404, statusText: '' });
    expect(await resposta).toBe(false);
  });

  it('addresses the files of a seller', () => {
    localStorage.setItem('backEndLocalAplication', 'false');
    const endereco = `${BACK_END}/televenda/arquivos/getFile?path=arquivos_57_12/relatorios/`;
    expect(connector.getUrlArquivoGeral('relatorios/x.pdf', '57_12')).toBe(`${endereco}x.pdf`);
    // A bare `&` would end the `path` parameter, while slashes are put back after encoding.
    expect(connector.getUrlArquivoGeral('relatorios/a&b+c.pdf', '57_12')).toBe(`${endereco}a%26b%2Bc.pdf`);
  });
});
