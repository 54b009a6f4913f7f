/*
 * Drives both ways of bringing in order results against a fake server that lists tables but
 * answers 500 to a table download. The tests then read the requests it received, in order, to see
 * how far a run got. The seller and one sent order are in place before the service is injected.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../testes/celular-de-teste';
import { ServidorFalso } from '../../../../testes/servidor-falso';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { AtualizaRetornos } from './atualiza-retornos';

const SERVIDOR = 'http://fabricante.test/api/';

const GATEWAY = 'http://gateway.test/api/sync/';

/** A server that names these tables and sends none of them. */
async function abre(...tabelas: string[]) {
  const servidor = new ServidorFalso({
    [`POST ${SERVIDOR}tokentovtx/renovar`]: { tokenToVtx: 't' },
    [`GET ${SERVIDOR}pedidoTemp/status`]: { pedidos: [], itens: [] },
    [`GET ${GATEWAY}tabelas`]: tabelas.map((descricao, i) => ({ id: i + 1, descricao })),
    [`POST ${GATEWAY}tabela`]: 500,
  });
  const celular = new CelularDeTeste();
  TestBed.configureTestingModule({ providers: [celular.provedores, servidor.provedores] });
  await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    enderecoIpCliente: 'http://gateway.test/',
    vendedorEscolhido: { vendedorId: 57 },
    usuarioVendedores: [{ vendedorId: 57 }],
  } as DadosGerais;
  await insere('pedido_temp', { statusPedido: 1, vendedorId: 57, retornoPedidoId: 900 });
  return { celular, servidor, retornos: TestBed.inject(AtualizaRetornos) };
}

it('asks for no state that would release budget while the new balance is missing', async () => {
  const { retornos, servidor } = await abre('VERBA_VENDEDOR');
  await expect(retornos.verifica()).rejects.toThrow();
  // The list ends at the failed download: `pedidoTemp/status` must not follow it.
  expect(servidor.pedidos.map(({ url }) => url)).toEqual([
    `${SERVIDOR}tokentovtx/renovar`,
    `${GATEWAY}tabelas`,
    `${GATEWAY}tabela`,
  ]);
});

it('asks only for the tables that the account has', async () => {
  const { celular, retornos, servidor } = await abre('retorno_status_pedido', 'CLIENTE', 'PEDIDO');
  await retornos.verifica();
  // The account lacks VERBA_VENDEDOR, so no table is fetched and the run goes straight on to the
  // status.
  expect(servidor.pedidos.at(-1)?.url).toBe(`${SERVIDOR}pedidoTemp/status`);
  await retornos.baixa();
  expect(servidor.pedidos.find(({ url }) => url === `${GATEWAY}tabela`)?.body).toMatchObject({ tabela: 'PEDIDO' });
  // The first of two tables failed, so none was done and both are listed. CLIENTE, which the
  // service does not ask for, is not among them.
  expect(celular.avisos.join()).toContain('<br />PEDIDO<br />Situação dos pedidos<br />');
});
