/*
 * Runs the totals reader against a test database, for an order of two companies whose only line
 * belongs to the second.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../../testes/abre-banco-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { integracaoDe } from '../../../integracoes/integracoes';
import { PedidoUtil } from '../../../util/pedido.util';
import { LeitorDosTotais } from './totais-leitor';

it('holds an order of the second company alone against what that company asks for', async () => {
  await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorId: 57 } } as DadosGerais;
  TestBed.inject(ValidaFlagsUtil).define({ usaRentabilidade: true, versaoCalculoRentabilidade: 8 });
  const [matriz, filial] = [1, 2].map((empresaId) => ({ empresaId, tabelaPrecoId: 10 }));
  // Both price tables have the id 10, so only the company tells them apart. A lookup by id alone
  // could answer with 150 and 100.
  await insere(
    'TABELA_PRECO',
    { id: 10, empresaId: 1, valorMinimoPedido: 150, valorMinimoParcela: 100 },
    { id: 10, empresaId: 2, valorMinimoPedido: 250, valorMinimoParcela: 80 },
  );
  const pedidoUtil = TestBed.inject(PedidoUtil);
  pedidoUtil.novoPedido();
  await pedidoUtil.salvarPedidoTemp({ clienteId: 5, ...matriz }, [matriz, filial]);
  // The line hangs on the second part of the first order, and the first part stays without items.
  await insere('item_pedido_temp', {
    ...filial,
    pedidoTempId: 1,
    pedidoTempMultiempresaId: 2,
    quantidadeComprada: 1,
    valorLiquidoItem: 100,
    vlrCusto: 80,
  });
  await pedidoUtil.atualizarCabecalhoPedidoTemp();
  const lidos = await TestBed.inject(LeitorDosTotais).le(
    pedidoUtil.pedidoTemp()!,
    pedidoUtil.pedidosTempMultiempresa(),
    integracaoDe('HADREL_MULTI_EMPRESAS', ''),
  );
  // The line earns 20 on a cost of 80, which makes 25 percent, for the order as for its second
  // part. The first part has nothing to earn on and shows 0.
  expect(lidos).toMatchObject({
    valorMinimoPedido: 250,
    valorMinimoParcela: 80,
    valorRentabilidadePedido: 25,
    rentabilidades: [{ valor: 0 }, { valor: 25 }],
  });
});
