import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste } from '../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../testes/celular-de-teste';
import { ServidorFalso } from '../../../testes/servidor-falso';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { SQLiteAgendaProvider } from '../../public/providers/sqlite-agenda.provider';
import { DateUtil } from '../../public/util/date.util';
import { EnumStatusAuditoria } from '../../public/conta/auditoria-sync.dto';
import { BaixaTabelas, FalhaNaTabela, type TabelaDaSync } from './baixa-tabelas';
import { SincronizacaoDiaria } from './sincronizacao-diaria';
import { TabelasMantidas } from './tabelas-mantidas';

const TABELAS = ['CLIENTE', 'PRODUTO'].map((descricao, i) => ({ id: i + 1, descricao }));

/** `falha`: the name of a table that does not arrive. */
async function abre(falha?: string) {
  localStorage.clear();
  const baixadas: string[] = [];
  const baixar = async (_: string, tabelas: TabelaDaSync[]) => {
    for (const tabela of tabelas) {
      if (tabela.descricao === falha) throw new FalhaNaTabela(tabela, EnumStatusAuditoria.FALHA_INSERT, 'não veio');
      baixadas.push(tabela.descricao);
    }
  };
  const servidor = new ServidorFalso({
    'GET http://vtx.test/api/sync/tabelas': () => [...TABELAS],
    'POST http://fabricante.test/api/clienteInfo/auditoriaSync': { id: 1 },
    'GET http://nuvem.test/appConfig/acme.json': { idConta: 12, identificadorConta: 'acme', nome: 'Acme', flags: {} },
  });
  TestBed.configureTestingModule({
    providers: [
      servidor.provedores,
      new CelularDeTeste().provedores,
      { provide: BaixaTabelas, useValue: { baixar } },
      { provide: TabelasMantidas, useValue: { atualiza: async () => undefined } },
    ],
  });
  await abreBancoDeTeste();
  const agenda = TestBed.inject(SQLiteAgendaProvider);
  agenda.nomeDataBase = 'agenda.db';
  await agenda.initDatabase();
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    enderecoIpCliente: 'http://vtx.test/',
    identificadorConta: 'acme',
    vendedorEscolhido: { vendedorId: 57 },
    usuarioVendedores: [{ vendedorId: 57 }],
  } as DadosGerais;
  const ultima = () => TestBed.inject(DateUtil).verificaDataUltimaSyncBrivalo();
  return { agenda, baixadas, sincronizacao: TestBed.inject(SincronizacaoDiaria), ultima };
}

it('fetches the visits too, unless changes of some still wait to be sent', async () => {
  const { agenda, baixadas, sincronizacao, ultima } = await abre();
  await sincronizacao.executa({});
  expect(baixadas).toEqual(expect.arrayContaining(['CLIENTE', 'PRODUTO', 'AGENDA']));
  expect([ultima()?.vendedorId, sincronizacao.tabelasRestantes]).toEqual([57, []]);

  baixadas.length = 0;
  await agenda.executeSql('INSERT INTO AGENDA_ENVIO (agendaId) VALUES (1)');
  await sincronizacao.executa({});
  expect(baixadas).toEqual(['CLIENTE', 'PRODUTO']);
});

it('does not count as the sync of today when a table is missing, and knows where to go on', async () => {
  const { sincronizacao, ultima } = await abre('PRODUTO');
  await expect(sincronizacao.executa({})).rejects.toThrow('não veio');
  expect(ultima()).toBeNull();
  expect(sincronizacao.tabelasRestantes.slice(0, 2).map((t) => t.descricao)).toEqual(['PRODUTO', 'AGENDA']);
});
