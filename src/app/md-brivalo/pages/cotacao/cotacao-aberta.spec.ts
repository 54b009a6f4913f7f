/*
 * Checks how cotacoesAbertas counts and values the items of a quotation under different account
 * flags and after a refusal.
 */
import { FLAGS_PADRAO } from '../../../public/conta/flags-da-conta';
import type { Cotacao } from '../../envio/cotacao.service';
import { cotacoesAbertas } from './cotacao-aberta';

/**
 * One line is worth 2 × (10 + 1) = 22, so two give 44. IPI adds 2 × 3 to each line, making 56;
 * expenses add 5 per line, not per unit, making 54.
 */
const item = { quantidadeComprada: 2, valorLiquidoItem: 10, valorSt: 1, valorRepasse: 3, despAcessoriasItem: 5 };

it.each([
  { caso: 'with its ST', flags: {}, valor: 44 },
  { caso: 'with its IPI', flags: { calculaStIpiPesoProduto: true }, valor: 56 },
  { caso: 'with accessory expenses', flags: { utilizaRegraZonaFranca: true }, valor: 54 },
  { caso: 'of what the client has accepted', flags: {}, recusado: 'RE', aceitos: 1, valor: 22 },
])('shows the value $caso', ({ flags, recusado, aceitos = 2, valor }) => {
  const itemPedidoDTOs = [item, { ...item, itemPedidoTempHelperCodNeg: recusado }];
  const cotacao = { status: 'EM_ANALISE', json: JSON.stringify({ itemPedidoDTOs }) } as Cotacao;
  expect(cotacoesAbertas([cotacao], { ...FLAGS_PADRAO, ...flags })).toMatchObject([{ qdtItens: 2, aceitos, valor }]);
});
