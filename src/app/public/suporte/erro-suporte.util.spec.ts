/*
 * Checks what support receives after a failed synchronisation, with a fake phone, a fake server
 * and a fixed clock. The real services run in between, so the tests cover the upload's address,
 * header and content. They also pin down which failure is swallowed, that of the notice, and which
 * reaches the caller, that of the upload.
 */
import { TestBed } from '@angular/core/testing';
import { BancosEmArquivo } from '../arquivos/bancos-em-arquivo';
import { CelularDeTeste } from '../../../testes/celular-de-teste';
import { ServidorFalso } from '../../../testes/servidor-falso';
import { SQLiteBrivaloProvider } from '../providers/sqlite-brivalo.provider';
import { Relogio } from '../relogio';
import { CargaInicialUtil, type DadosGerais } from '../conta/carga-inicial.util';
import { ErroSuporteUtil } from './erro-suporte.util';

/**
 * Account 12, seller 57 and the clock below, 5 January 2027 at 09:07:00, reduced to its digits;
 * months count from 0 in Date, hence the 0 there.
 */
const ENDERECO = 'PUT http://nuvem.test/suporte/erro/12_57_20270105090700_brivalo.db';
const banco = new Blob(['SQLite format 3']);

function liga(respostas: Record<string, unknown>) {
  const celular = new CelularDeTeste();
  const servidor = new ServidorFalso(respostas);
  TestBed.configureTestingModule({
    providers: [
      celular.provedores,
      servidor.provedores,
      { provide: Relogio, useValue: { agora: () => new Date(2027, 0, 5, 9, 7) } },
      {
        provide: BancosEmArquivo,
        useValue: { le: async (nome: string) => (nome === 'vendas.db' ? banco : undefined) },
      },
    ],
  });
  // The fake file store returns the blob for this name alone, so a wrong database name would show
  // in the body.
  TestBed.inject(SQLiteBrivaloProvider).nomeDataBase = 'vendas.db';
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    contaId: 12,
    identificadorConta: 'acme',
    vendedorEscolhido: { vendedorId: 57, vendedorNome: 'Ana' },
    tokenNuvem: 'segredo',
  } as DadosGerais;
  return { celular, servidor, envia: () => TestBed.inject(ErroSuporteUtil).enviaErroSuporte('brivalo', 'Parou', 'x') };
}

it('sends the database to support, also when the notice could not be made', async () => {
  const { celular, servidor, envia } = liga({ [ENDERECO]: {} });
  // Replaced before the sending starts, so that the notice fails while the upload must still go
  // out.
  celular.guarda = () => Promise.reject(new Error('sem espaço'));
  await envia();
  const [{ body, headers }] = servidor.pedidos;
  expect(body).toBe(banco);
  expect(headers.get('Authorization')).toBe('Bearer segredo');
});

it('fails when the database did not arrive, so that nobody is thanked for it', async () => {
  const { celular, envia } = liga({ [ENDERECO]: 503 });
  await expect(envia()).rejects.toMatchObject({ status: 503 });
  // The notice is made before the upload, so the seller has it even when the server answers 503.
  expect(celular.guardados.map(({ name }) => name)).toEqual(['Parou.pdf']);
});
