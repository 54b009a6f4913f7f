import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../testes/celular-de-teste';
import { ServidorFalso } from '../../../../testes/servidor-falso';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { AtualizaRetornos } from './atualiza-retornos';

const MAKER = 'http://fabricante.test/api/';

it('asks for no state that would release budget while the new balance is missing', async () => {
  const servidor = new ServidorFalso({
    [`POST ${MAKER}tokentovtx/renovar`]: { tokenToVtx: 't' },
    [`GET ${MAKER}pedidoTemp/status`]: { pedidos: [], itens: [] },
  });
  TestBed.configureTestingModule({ providers: [new CelularDeTeste().provedores, servidor.provedores] });
  await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    enderecoIpCliente: 'http://gateway.test/',
    usuarioVendedores: [{ vendedorId: 57 }],
  } as DadosGerais;
  await insere('pedido_temp', { statusPedido: 1, retornoPedidoId: 900 });
  await expect(TestBed.inject(AtualizaRetornos).verifica()).rejects.toThrow();
  expect(servidor.pedidos.map(({ url }) => url)).toEqual([
    `${MAKER}tokentovtx/renovar`,
    'http://gateway.test/api/sync/tabela',
  ]);
});
