/*
 * Runs the whole daily sync on a test database, with a false server, clock and table download.
 * `abre` prepares all of it and returns what the tests look at: the tables fetched, the visits
 * sent and the dates of the last sync. The download writes no rows itself, so whatever changes in
 * the database comes from the sync or from the `durante` callback. That callback lets a test
 * change the data between the start of the run and its end.
 */
import type { HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { abreAgenda } from '../../../testes/abre-agenda';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../testes/celular-de-teste';
import { ServidorFalso } from '../../../testes/servidor-falso';
import { AgendaRepository } from '../../md-agenda/repositories/agenda.repository';
import { BancosEmArquivo } from '../../public/arquivos/bancos-em-arquivo';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { Relogio } from '../../public/relogio';
import { DateUtil } from '../../public/util/date.util';
import { EnumStatusAuditoria } from '../../public/conta/auditoria-sync.dto';
import { BaixaTabelas, FalhaNaTabela, type TabelaDaSync } from '../../public/sincronizacao/baixa-tabelas';
import { VerbaRetidaRepository } from '../repositories/verba-retida.repository';
import { SincronizacaoDiaria } from './sincronizacao-diaria';
import { TabelasMantidas } from './tabelas-mantidas';

/**
 * In the order in which the server lists them. `PRODUTO` is last, so a run that fails there has
 * already fetched the others.
 */
const NOMES = ['CLIENTE', 'empresa', 'estoque_lote', 'TABELA_PRECO', 'TABELA_PRECO_PRODUTO', 'prazo', 'PRODUTO'];

/** A download that begins in the last minutes of a day. */
let agora: Date;

/** `falha`: the name of a table that does not arrive. `cheio`: a copy of the database leaves no room for the download. */
async function abre({
  falha,
  cheio = false,
  lista = NOMES,
  durante,
}: { falha?: string; cheio?: boolean; lista?: string[]; durante?: () => Promise<unknown> } = {}) {
  localStorage.clear();
  // Months count from 0, so this is 23 December, five minutes before midnight.
  agora = new Date(2026, 11, 23, 23, 55);
  const baixadas: string[] = [];
  const copias = new Set<string>();
  const baixar = async (_: string, tabelas: TabelaDaSync[]) => {
    // From here on the clock shows the next day, which tells a date taken at the start of the run
    // from one taken at its end.
    agora = new Date(2026, 11, 24, 0, 5);
    // Runs before any table is fetched, and so also in a run that fails later.
    await durante?.();
    for (const tabela of tabelas) {
      const { FALHA_INSERT } = EnumStatusAuditoria;
      // Thrown before the name is noted: `baixadas` holds only tables that arrived.
      if (tabela.descricao === falha) throw new FalhaNaTabela(tabela, FALHA_INSERT, 'não veio');
      // Fails for as long as a copy exists, and works again once `excluiCopia` has removed it.
      if (cheio && copias.size) throw new FalhaNaTabela(tabela, FALHA_INSERT, new Error('database or disk is full'));
      baixadas.push(tabela.descricao);
    }
  };
  const enviadas: unknown[] = [];
  const servidor = new ServidorFalso({
    'POST http://fabricante.test/api/agenda/sync/AGENDA': ({
      body,
    }: HttpRequest<{ registrosASeremAtualizados: [] }>) => {
      // What was sent comes back as the server's rows, so a visit that was reported is also among
      // those received.
      enviadas.push(...(body?.registrosASeremAtualizados ?? []));
      return { idsASeremExcluidos: [], registros: enviadas };
    },
    // A server that names a table of unsent work must not empty it.
    'GET http://vtx.test/api/sync/tabelas': () =>
      [...lista, 'PEDIDO_TEMP'].map((descricao, i) => ({ id: i + 1, descricao })),
    'POST http://fabricante.test/api/clienteInfo/auditoriaSync': { id: 1 },
    'GET http://nuvem.test/appConfig/acme.json': { idConta: 12, identificadorConta: 'acme', nome: 'Acme', flags: {} },
  });
  TestBed.configureTestingModule({
    providers: [
      servidor.provedores,
      new CelularDeTeste().provedores,
      { provide: BaixaTabelas, useValue: { baixar } },
      { provide: Relogio, useValue: { agora: () => agora } },
      {
        provide: BancosEmArquivo,
        useValue: {
          temCopias: true,
          copia: async (banco: string) => void copias.add(banco),
          excluiCopia: async (banco: string) => void copias.delete(banco),
        },
      },
      { provide: TabelasMantidas, useValue: { atualiza: async () => undefined } },
    ],
  });
  await abreBancoDeTeste();
  await abreAgenda({ id: 1 });
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    enderecoIpCliente: 'http://vtx.test/',
    identificadorConta: 'acme',
    vendedorEscolhido: { vendedorId: 57, usuarioId: 157 },
    usuarioVendedores: [{ vendedorId: 57 }],
  } as DadosGerais;
  // Functions rather than values, because the dates change with each run.
  const ultima = () => TestBed.inject(DateUtil).verificaDataUltimaSyncBrivalo();
  const ultimaDaAgenda = () => TestBed.inject(DateUtil).verificaDataUltimaSyncAgenda();
  const [agendas, sincronizacao] = [TestBed.inject(AgendaRepository), TestBed.inject(SincronizacaoDiaria)];
  return { agendas, baixadas, enviadas, sincronizacao, ultima, ultimaDaAgenda };
}

it('reports what was done at visits and fetches them too, but not while one is under way', async () => {
  const { agendas, baixadas, enviadas, sincronizacao, ultima, ultimaDaAgenda } = await abre();
  // A visit with status 1 holds the agenda back: nothing is sent and `AGENDA` is not fetched,
  // while the other tables are.
  await agendas.muda(1, { emStatusAgendamento: 1 });
  await sincronizacao.executa({});
  expect(baixadas).toEqual(NOMES);
  // The day on which the run began counts, not the 24th on which it ended.
  expect([ultima(), ultimaDaAgenda(), enviadas]).toEqual([{ vendedorId: 57, dataUltimaSync: '23/12/2026' }, null, []]);

  // Emptied in place, since `baixar` keeps adding to this same array.
  baixadas.length = 0;
  await agendas.muda(1, { emStatusAgendamento: 4 });
  await sincronizacao.executa({});
  // With status 4 the same visit is sent, and the agenda gets a sync date of its own.
  expect(enviadas).toMatchObject([{ id: 1, emStatusAgendamento: 4 }]);
  expect(baixadas).toEqual(expect.arrayContaining(['CLIENTE', 'PRODUTO', 'AGENDA']));
  expect([ultimaDaAgenda()?.vendedorId, sincronizacao.tabelasRestantes]).toEqual([57, []]);
});

it('takes away what the server no longer sends, but nothing that the seller has made', async () => {
  const { sincronizacao } = await abre();
  const banco = TestBed.inject(SQLiteBrivaloProvider);
  await insere('ALIQUOTA_ICMS', { id: 1 });
  await insere('pedido_temp', { clienteId: 5 });
  await insere('CHECKOUT_TEMP', { clienteId: 5 });
  await sincronizacao.executa({});
  const linhas = async (tabela: string) => (await banco.findGeneric(`SELECT * FROM ${tabela}`)).length;
  // `ALIQUOTA_ICMS` is not on the server's list and loses its row. `pedido_temp` is on it, in
  // capitals, and `CHECKOUT_TEMP` is not, yet both keep theirs.
  expect([await linhas('ALIQUOTA_ICMS'), await linhas('pedido_temp'), await linhas('CHECKOUT_TEMP')]).toEqual([
    0, 1, 1,
  ]);
});

it('fetches what nobody sells without first, though the list leaves it out', async () => {
  const { baixadas, sincronizacao } = await abre({ lista: NOMES.filter((nome) => nome !== 'PRODUTO') });
  const banco = TestBed.inject(SQLiteBrivaloProvider);
  await insere('PRODUTO', { id: 101 });
  await sincronizacao.executa({});
  // Row 101 is still there because a table missing from the list is fetched here instead of
  // emptied.
  expect([baixadas[0], await banco.findGeneric('SELECT id FROM PRODUTO')]).toEqual(['PRODUTO', [{ id: 101 }]]);

  // An account that never had it does without.
  baixadas.length = 0;
  // Without the table on the device, the sync has no reason to ask for one that the server does
  // not list.
  await banco.dropTable('PRODUTO');
  await sincronizacao.executa({});
  expect(baixadas).not.toContain('PRODUTO');
});

it('does not count as the sync of today when a table is missing, and knows where to go on', async () => {
  const { sincronizacao, ultima } = await abre({ falha: 'PRODUTO' });
  await expect(sincronizacao.executa({})).rejects.toThrow('não veio');
  // Neither the stored date nor the one in the database moves, so the next start still sees a sync
  // as due.
  expect([ultima(), await TestBed.inject(SQLiteBrivaloProvider).ultimaSync()]).toEqual([null, '19/12/2026']);
  // The failed table itself comes first among those left, followed by the agenda, which had not
  // been reached.
  expect(sincronizacao.tabelasRestantes.slice(0, 2).map((t) => t.descricao)).toEqual(['PRODUTO', 'AGENDA']);
});

it('gives the room that the copy takes to the download, when it lacks just that', async () => {
  const { baixadas, sincronizacao } = await abre({ cheio: true });
  // The copy is made before the download, so the first run meets a full disk.
  await expect(sincronizacao.executa({})).rejects.toThrow('disk is full');
  // Succeeds only if no copy is left by the time the tables are fetched.
  await sincronizacao.executa({});
  expect(baixadas).toEqual(expect.arrayContaining(['CLIENTE', 'PRODUTO']));
});

it('frees the budget of orders that the ERP has dropped, but not of one sent meanwhile', async () => {
  const retem = (retornoPedidoId: number) => insere('verba_retida', { retornoPedidoId, valorVerba: -500 });
  // 904 is in neither of the ERP's tables, just like 901. It must stay because it was sent during
  // the download, so only orders known before the run may be released.
  const { sincronizacao } = await abre({ durante: () => retem(904) });
  for (const pedido of [901, 902, 903]) await retem(pedido);
  // 902 is known as an order and 903 by its state; either is enough to keep the budget. 901 has
  // neither and is freed.
  await insere('pedido', { id: 902 });
  await insere('retorno_status_pedido', { pedidoTempId: 903, status: 17 });
  await sincronizacao.executa({});
  const retidas = await TestBed.inject(VerbaRetidaRepository).findAll();
  expect(retidas.map(({ retornoPedidoId }) => retornoPedidoId)).toEqual([902, 903, 904]);
});

it('keeps the terms of orders where the server numbers them anew, also of sent ones and in a run that breaks off', async () => {
  // The same four terms under numbers that begin at `primeiro`. Three share a description, so
  // company and price table are needed to tell them apart.
  const prazos = (primeiro: number) => [
    { id: primeiro, descricao: '7 DIAS', empresaId: 1, tabelaPrecoId: 10, quantidadeDias: 7 },
    { id: primeiro + 1, descricao: '28 DIAS', empresaId: 2, tabelaPrecoId: 10, quantidadeDias: 28 },
    { id: primeiro + 2, descricao: '28 DIAS', empresaId: 1, tabelaPrecoId: 0, quantidadeDias: 28 },
    { id: primeiro + 3, descricao: '28 DIAS', empresaId: 1, tabelaPrecoId: 10, quantidadeDias: 28 },
  ];
  const banco = () => TestBed.inject(SQLiteBrivaloProvider);
  // Moves the terms from 1-4 to 4-7. Number 4 exists before and after but means 28 days first and
  // 7 days later, so an old number that still exists proves nothing.
  const renumera = async () => {
    await banco().executeSql('DELETE FROM prazo');
    await insere('prazo', ...prazos(4));
  };
  const { sincronizacao } = await abre({ falha: 'PRODUTO', durante: renumera });
  await insere('prazo', ...prazos(1));
  // Points at the old term 4, which becomes 7.
  const parte = { empresaId: 1, tabelaPrecoId: 10, codigoPrazo: 4, prazoDescricaoStr: '28 DIAS' };
  // The second and third parts differ from their term in price table or company, so the term must
  // be found through its old row, not through the part's own columns. The fourth has a description
  // that its old term does not bear, and the fifth has no term.
  const partes = [
    { pedidoTempId: 1, ...parte },
    { pedidoTempId: 1, ...parte, tabelaPrecoId: 11, codigoPrazo: 3 },
    { pedidoTempId: 1, ...parte, empresaId: 3, codigoPrazo: 2 },
    { pedidoTempId: 1, ...parte, prazoDescricaoStr: 'RENOMEADO' },
    { pedidoTempId: 1, ...parte, codigoPrazo: 0, prazoDescricaoStr: '' },
    { pedidoTempId: 2, ...parte },
  ];
  // The second order has another status, yet its part must follow the new numbers as well.
  await insere('pedido_temp', { id: 1, statusPedido: 0 }, { id: 2, statusPedido: 1 });
  await insere('pedido_temp_multiempresa', ...partes);
  // The run fails at `PRODUTO`, after the terms were numbered anew; the orders must be adapted all
  // the same.
  await expect(sincronizacao.executa({})).rejects.toThrow('não veio');
  const depois = await banco().findGeneric('SELECT codigoPrazo FROM pedido_temp_multiempresa ORDER BY id');
  // Old 4, 3 and 2 become 7, 6 and 5. The renamed part keeps its 4 and the part without a term its
  // 0.
  expect(depois.map(({ codigoPrazo }) => codigoPrazo)).toEqual([7, 6, 5, 4, 0, 7]);
});
