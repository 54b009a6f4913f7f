/*
 * Checks how the requirements of promotions are compared with what one company part of an order
 * holds. Setup builds one order with two parts, and the tests then add a requirement and read the
 * `status` that comes back: 0 for met, 1 for not met, no row where the requirement does not apply.
 * The last test uses an order of its own to check the rounding of sums.
 */
import { integracaoDe } from '../integracoes/integracoes';
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { PromocaoRequisitosRepository } from './promocao-requisitos.repository';

describe('PromocaoRequisitosRepository', () => {
  beforeEach(async () => {
    await abreBancoDeTeste();
    TestBed.inject(CargaInicialUtil).dadosGerais = { emTipoIntegracao: 'SAP' } as DadosGerais;
    await insere('PRODUTO', { id: 1, fabricanteId: 1 }, { id: 2, fabricanteId: 2 });
    // Both parts belong to order 1. The 99 units in part 9 would meet the unit and value minimums
    // for supplier 2 and for the whole order if the query summed the order instead of the part.
    await insere('pedido_temp_multiempresa', { id: 8, pedidoTempId: 1 }, { id: 9, pedidoTempId: 1 });
    const item = { pedidoTempId: 1, pedidoTempMultiempresaId: 8, empresaId: 1, promocaoId: null };
    // Part 8 holds 3 units of supplier 1 and 2 of supplier 2, for 50.00 in all.
    await insere(
      'item_pedido_temp',
      { ...item, produtoId: 1, promocaoId: 10, quantidadeComprada: 3, valorLiquidoItem: 10 },
      { ...item, produtoId: 2, quantidadeComprada: 2, valorLiquidoItem: 10 },
      { ...item, produtoId: 2, quantidadeComprada: 99, valorLiquidoItem: 99, pedidoTempMultiempresaId: 9 },
    );
  });

  // Without a supplier the part counts 5 units and 3 * 10 + 2 * 10 = 50.00. Supplier 1 alone has 3
  // units and 30.00, supplier 2 has 2 units, and supplier 3 sums to 0. One shortfall is enough for
  // status 1: 5 units pass, but 50.00 is below 50.01.
  it.each([
    { caso: 'enough units', regra: { quantidadeMinima: 5, valorMinimo: 0 }, status: [0] },
    { caso: 'too few units', regra: { quantidadeMinima: 6, valorMinimo: 0 }, status: [1] },
    { caso: 'enough value', regra: { quantidadeMinima: 0, valorMinimo: 50 }, status: [0] },
    { caso: 'too little value', regra: { quantidadeMinima: 5, valorMinimo: 50.01 }, status: [1] },
    { caso: 'a supplier met', regra: { quantidadeMinima: 3, valorMinimo: 30, fabricanteId: 1 }, status: [0] },
    { caso: 'a supplier not met', regra: { quantidadeMinima: 3, valorMinimo: 0, fabricanteId: 2 }, status: [1] },
    { caso: 'a supplier not bought', regra: { quantidadeMinima: 1, valorMinimo: 0, fabricanteId: 3 }, status: [1] },
    { caso: 'a promotion not used', regra: { quantidadeMinima: 9, valorMinimo: 9, promocaoId: 11 }, status: [] },
    { caso: 'another company', regra: { quantidadeMinima: 9, valorMinimo: 9, empresaId: 2 }, status: [] },
  ])('compares a requirement with the lines of the company part: $caso', async ({ regra, status }) => {
    // `regra` is spread last so that a case can replace the promotion or the company.
    await insere('promocao_requisitos', { promocaoId: 10, empresaId: 1, nome: 'Verão', ...regra });
    const linhas = await TestBed.inject(PromocaoRequisitosRepository).findAllPromocaoRequisitosByPedidoTempId(
      8,
      integracaoDe('SAP', ''),
    );
    expect(linhas.map((linha) => linha.status)).toEqual(status);
  });

  // Added as binary floats, 0.7 + 0.1 gives 0.7999999999999999, which is below 0.8 unless the sum
  // is rounded first.
  it('adds up to the cent: 0.7 and 0.1 are enough for 0.8', async () => {
    const item = { pedidoTempId: 2, pedidoTempMultiempresaId: 7, empresaId: 1, promocaoId: 10, quantidadeComprada: 1 };
    await insere('pedido_temp_multiempresa', { id: 7, pedidoTempId: 2 });
    await insere('item_pedido_temp', { ...item, valorLiquidoItem: 0.7 }, { ...item, valorLiquidoItem: 0.1 });
    await insere('promocao_requisitos', { promocaoId: 10, empresaId: 1, quantidadeMinima: 0, valorMinimo: 0.8 });
    const [{ status }] = await TestBed.inject(PromocaoRequisitosRepository).findAllPromocaoRequisitosByPedidoTempId(
      7,
      integracaoDe('SAP', ''),
    );
    expect(status).toBe(0);
  });
});
