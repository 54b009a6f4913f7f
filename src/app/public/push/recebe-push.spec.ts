import { TestBed } from '@angular/core/testing';
import { CargaInicialUtil, type DadosGerais } from '../conta/carga-inicial.util';
import { LoginUtil } from '../conta/login.util';
import type { UsuarioLogado } from '../conta/logins-salvos';
import { ApiService, FalhaServidor } from '../lib/zumel/api.service';
import { MessageService } from '../lib/zumel/message.service';
import { EmStorage } from '../providers/base-storage.provider';
import { SQLiteBrivaloProvider } from '../providers/sqlite-brivalo.provider';
import { RecebePush } from './recebe-push';
import { RegistroDePush } from './registro-de-push';

const SQL = "UPDATE PARAMETROS_TESTE SET valor = 'novo'";
const tarefa = {
  tipo: 'Executar SQL',
  banco: 'brivalo',
  sql: SQL,
  autorId: 9,
  autorIdentificadorConta: 'zumel',
};

describe('RecebePush', () => {
  const get = vi.fn<ApiService['get']>();
  const post = vi.fn<ApiService['post']>();
  const alertaComOk = vi.fn();
  let banco: SQLiteBrivaloProvider;
  let recebePush: RecebePush;
  const valor = async () => (await banco.findGeneric('SELECT valor FROM PARAMETROS_TESTE'))[0]['valor'];
  const registradas = () => TestBed.inject(RegistroDePush).le(EmStorage.LOG_TAREFAS_RECEBIDAS);

  beforeEach(async () => {
    localStorage.clear();
    get.mockReset();
    post.mockReset().mockResolvedValue({});
    alertaComOk.mockReset().mockResolvedValue(undefined);
    TestBed.configureTestingModule({
      providers: [
        { provide: ApiService, useValue: { get, post } },
        { provide: MessageService, useValue: { alertaComOk } },
      ],
    });
    banco = TestBed.inject(SQLiteBrivaloProvider);
    banco.nomeDataBase = 'push.db';
    await banco.openDb();
    await banco.executeBatch([
      'DROP TABLE IF EXISTS PARAMETROS_TESTE',
      'CREATE TABLE PARAMETROS_TESTE (valor TEXT)',
      "INSERT INTO PARAMETROS_TESTE VALUES ('antigo')",
    ]);
    TestBed.inject(CargaInicialUtil).dadosGerais = {
      contaId: 12,
      identificadorConta: 'demo',
      vendedorEscolhido: { vendedorId: 57, vendedorNome: 'Ana <Sul>' },
    } as DadosGerais;
    TestBed.inject(LoginUtil).usuarioLogado.set({} as UsuarioLogado);
    recebePush = TestBed.inject(RecebePush);
  });

  it('carries a task out only after the server has confirmed it, and tells its author', async () => {
    get.mockResolvedValue(tarefa);
    await recebePush.recebe({ titulo: '', texto: '', tarefaId: 31 });
    expect(get.mock.calls[0][0]).toBe('http://fabricante.test/api/suporte/tarefa/31');
    expect(await valor()).toBe('novo');
    expect((await registradas()).map(({ status }) => status)).toEqual(['Concluída', 'Em execução']);
    expect(post.mock.calls[0][1]).toMatchObject({
      filters: [{ key: 'loginId', value: '9' }, { operator: 'AND' }, { key: 'identificadorConta', value: 'zumel' }],
      contents: { en: expect.stringContaining('Vendedor: 57 - Ana &lt;Sul&gt;') as string },
    });
  });

  it.each([
    { caso: 'is not for this login', resposta: () => Promise.reject(new FalhaServidor(404, 'Tarefa não encontrada.')) },
    { caso: 'cannot be asked about', resposta: () => Promise.reject(new FalhaServidor(0, 'Sem conexão')) },
    { caso: 'is of an unknown kind', resposta: () => Promise.resolve({ ...tarefa, tipo: 'constructor' }) },
  ])('does nothing when a task $caso', async ({ resposta }) => {
    get.mockImplementation(resposta as ApiService['get']);
    await recebePush.recebe({ titulo: 'Suporte', texto: SQL, tarefaId: 31 });
    expect(await valor()).toBe('antigo');
    expect(await registradas()).toEqual([]);
    expect(post).not.toHaveBeenCalled();
    expect(alertaComOk).not.toHaveBeenCalled();
  });

  it('records a task that fails and gives the reason', async () => {
    get.mockResolvedValue({ ...tarefa, sql: 'UPDATE NAO_EXISTE SET a = 1' });
    await recebePush.recebe({ titulo: '', texto: '', tarefaId: 31 });
    expect((await registradas())[0].status).toContain('no such table: NAO_EXISTE');
    expect(post.mock.calls[0][1]).toMatchObject({
      contents: { en: expect.stringMatching(/Motivo: <b>.*NAO_EXISTE<\/b>$/) as string },
    });
  });

  it('shows no empty window for a message that was read and tapped outside the app', async () => {
    await recebePush.recebe({ titulo: '', texto: '' });
    expect(alertaComOk).not.toHaveBeenCalled();
  });

  it('shows a message with its bold words, but runs nothing that it brings', async () => {
    await recebePush.recebe({ titulo: 'Meta', texto: '<b>Falta</b> pouco<br><img src=x onerror=alert(1)>' });
    expect(String(alertaComOk.mock.calls[0][1])).toBe(
      '<b>Meta</b><br /><br /><b>Falta</b> pouco<br>&lt;img src=x onerror=alert(1)&gt;',
    );
  });
});
