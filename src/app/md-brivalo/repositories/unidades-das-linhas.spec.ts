/*
 * Checks that sums over order lines count the units inside each package, not the packages, when
 * the volume rule is on. Before each case one order with two lines is written, together with the
 * prices, terms, promotion and budget that the queries join to it. Each case then reads one sum
 * through its own repository and compares it with a figure worked out from those same two lines.
 * The amounts are chosen so that leaving out the conversion factor gives a different result.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { integracaoDe } from '../integracoes/integracoes';
import type { PedidoTempModel, PedidoTempMultiEmpresaModel } from '../model/pedido.model';
import { BonificacaoVerbaPedidoRepository } from './bonificacao-verba-pedido.repository';
import { ItemPedidoSuperOfertaTempRepository } from './item-pedido-super-oferta-temp.repository';
import { ItemPedidoTempRepository } from './item-pedido-temp.repository';
import { LinhasDoDestino } from './linhas-do-destino';
import { PedidoSuperOfertaTempRepository } from './pedido-super-oferta-temp.repository';
import { PedidoTempMultiempresaRepository } from './pedido-temp-multiempresa.repository';
import { PromocaoRequisitosRepository } from './promocao-requisitos.repository';

const SANKHYA = integracaoDe('SANKHYA', '');
const DO_PEDIDO = { pedidoTempId: 1, empresaId: 1, tabelaPrecoId: 5 };
/**
 * Units are packages times factor: 3 × 12 = 36 and 2 × 1 = 2. The net value is 36 × 10 + 2 × 5 =
 * 370, and the ST is 36 × 1 = 36, which makes 406 with ST. Changing a number here changes the
 * expected values of the cases below.
 */
const LINHAS = [
  { ...DO_PEDIDO, produtoId: 11, quantidadeComprada: 3, fatorConversao: 12, valorLiquidoItem: 10, valorSt: 1 },
  { ...DO_PEDIDO, produtoId: 12, quantidadeComprada: 2, fatorConversao: 1, valorLiquidoItem: 5, valorSt: 0 },
];

/** Three dozens at 10.00 and two at 5.00: 38 units for 370.00, not 5 for 40.00. */
beforeEach(async () => {
  await abreBancoDeTeste();
  // The integration type and the flag are both set before a case asks for its repository.
  TestBed.inject(CargaInicialUtil).dadosGerais = { emTipoIntegracao: 'SANKHYA' } as DadosGerais;
  TestBed.inject(ValidaFlagsUtil).define({ usaRegraVolumeSankhya: true });
  await insere('fabricante', { id: 1, nome: 'Alfa' });
  await insere('PRODUTO', { id: 11, fabricanteId: 1 }, { id: 12, fabricanteId: 1 });
  await insere('pedido_temp', { id: 1, clienteId: 5, vendedorId: 57, empresaId: 1 });
  // The part has id 10 and its order id 1, so a query given the wrong one of the two finds
  // nothing.
  await insere('pedido_temp_multiempresa', { id: 10, pedidoTempId: 1, empresaId: 1, tabelaPrecoId: 5 });
  await insere('TABELA_PRECO', { id: 5, empresaId: 1, descricao: 'GERAL', valorMinimoPedido: 300 });
  await insere('cliente_financeiro', { id: 1, clienteId: 5, prazoMedio: 28 });
  const preco = { empresaId: 1, tabelaPrecoId: 5, linhaId: 1 };
  await insere(
    'TABELA_PRECO_PRODUTO',
    { id: 1, produtoId: 11, ...preco, quantidadePrazoMaximo: 21 },
    { id: 2, produtoId: 12, ...preco, quantidadePrazoMaximo: 14 },
  );
  await insere('PRAZO_LINHA_TABELA_PRECO', { id: 1, tabelaPrecoId: 5, linhaId: 1, prazoId: 3, diasPrazo: 28 });
  // The minimums equal the order's totals exactly, so counting packages (5 for 40.00) would fall
  // short of both.
  await insere('promocao_requisitos', { id: 1, promocaoId: 501, empresaId: 1, quantidadeMinima: 38, valorMinimo: 370 });
  await insere('VERBA', { id: 7, vendedorId: 57, empresaId: 1, descricao: 'VERBA' });
  // Product 11 both earns and spends: 36 units sold × 2 = 72 earned, and 1 bonus package × 12 × 4
  // = 48 spent. Product 12 has no row and adds nothing.
  await insere(
    'PRODUTO_VERBA',
    { id: 1, verbaId: 7, produtoId: 11, geraConsome: 0, valor: 2 },
    { id: 2, verbaId: 7, produtoId: 11, geraConsome: 1, valor: 4 },
  );
  // The links to the part and the promotion and the bonus package are added only here; the super
  // offer case writes `LINHAS` without them.
  await insere(
    'item_pedido_temp',
    ...LINHAS.map((linha) => ({ ...linha, pedidoTempMultiempresaId: 10, promocaoId: 501, quantidadeBonificada: 1 })),
  );
});

// Each `le` is a function because the table is built before `beforeEach` runs; reading at once
// would find neither the database nor the flag.
it.each<{ soma: string; le: () => Promise<unknown>; esperado: unknown }>([
  {
    soma: 'the minimum value of a price table',
    le: async () => (await TestBed.inject(ItemPedidoTempRepository).getValorMinimoCondicao(1))[0],
    esperado: expect.objectContaining({ valorLiquido: 370, valorST: 36 }),
  },
  {
    soma: 'the summary',
    le: async () =>
      (await TestBed.inject(ItemPedidoTempRepository).findAllResumoItensPoliticasFornecedor(1, 'fab.nome', 1))[0],
    esperado: expect.objectContaining({ qutPedidos: 38, valorTotalItens: 370 }),
  },
  {
    soma: 'the average term, weighted by value',
    // The weighted sum is 7560 + 140 = 7700, and 7700 / 370 is about 20.8, of which the whole
    // days, 20, are expected.
    le: async () => (await TestBed.inject(ItemPedidoTempRepository).findPrazoMedioPedidoSAP(1, SANKHYA))[0].prazoMedio,
    // (360 × 21 + 10 × 14) / 370 days, and not (30 × 21 + 10 × 14) / 40.
    esperado: 20,
  },
  {
    soma: 'the average term allowed',
    // The result is the sum of value times days, 10360, not yet divided by the value.
    le: () => {
      const parte = { pedidoTempId: 1, empresaId: 1, tabelaPrecoId: 5 } as PedidoTempMultiEmpresaModel;
      return TestBed.inject(PedidoTempMultiempresaRepository).findMediaPedidoItens(parte, 3);
    },
    esperado: 370 * 28,
  },
  {
    soma: 'what a promotion asks for',
    // Takes the id of the part, 10, where the other cases pass the order's id, 1.
    le: async () => {
      const requisitos = TestBed.inject(PromocaoRequisitosRepository);
      return (await requisitos.findAllPromocaoRequisitosByPedidoTempId(10, SANKHYA)).map(({ status }) => status);
    },
    esperado: [0],
  },
  {
    soma: 'a budget that units earn and bonus units spend',
    le: async () => {
      const pedido = { id: 1, vendedorId: 57 };
      return (await TestBed.inject(BonificacaoVerbaPedidoRepository).findAllDasLinhas(pedido))[0];
    },
    esperado: expect.objectContaining({ valorVerbaGerado: 72, valorVerbaConsumido: 48 }),
  },
  {
    soma: 'the header and the suppliers of a super offer',
    // The lines must be written by `grava` before the two reads. Header and supplier total are
    // summed separately and must agree, both with ST: 370 + 36 = 406.
    le: async () => {
      await insere('TABELA_PRECO_SO', { id: 5, empresaId: 1, descricao: 'OFERTA' });
      const pedido = { id: 1, clienteId: 5, empresaId: 1 } as PedidoTempModel;
      await TestBed.inject(LinhasDoDestino).grava('superOferta', LINHAS, pedido);
      const [cabecalho] = await TestBed.inject(PedidoSuperOfertaTempRepository).findAll();
      const [total] = await TestBed.inject(ItemPedidoSuperOfertaTempRepository).findAllTotalProdutosSuperOferta(1);
      return [cabecalho.valorTotal, total.total];
    },
    esperado: [406, 406],
  },
])('where the volume counts, $soma counts it too', async ({ le, esperado }) => {
  expect(await le()).toEqual(esperado);
});
