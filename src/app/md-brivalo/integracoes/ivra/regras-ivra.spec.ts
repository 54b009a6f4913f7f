/*
 * Tests the rule that discounts open at 50 units of participating products, through the
 * negotiation window and the lines that it saves. `abre` prepares an order with one product that
 * counts and one that does not, and returns helpers to open a window, sell, and read the budget of
 * each line. The cases follow the order across the threshold in both directions, since saving or
 * deleting one line can change what the others cost.
 */
import { TestBed } from '@angular/core/testing';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto, DIPIRONA } from '../../../../testes/abre-pedido-com-produto';
import { TetosDasLinhas } from '../../precos/tetos-das-linhas';

const GAZE = { id: 2, nome: 'GAZE' };

/** DIPIRONA at 100 counts towards the discounts, GAZE at 50 does not. Both have 10 % off. */
async function abre(flags = {}) {
  const aberto = await abrePedidoComProduto({
    emTipoIntegracao: 'IVRA',
    flags: { usaPedidoTotvsRm: true, utilizaCalculoVerba: true, usaFaixa: true, ...flags },
    preco: { quantidade1: 1, percentualDesconto1: 10 },
    estoque: 80,
  });
  // This row alone makes DIPIRONA participate; GAZE gets none, so its units never bring the
  // discounts nearer.
  await insere('PRODUTO_DESCONTO', { produtoId: 1, tabelaPrecoId: 10, empresaId: 1 });
  await insere('PRODUTO', { ...GAZE, fabricanteId: 9 });
  await insere('estoque_lote', { id: 2, produtoId: 2, empresaId: 1, quantidade: 80 });
  await insere('TABELA_PRECO_PRODUTO', {
    ...{ id: 3, tabelaPrecoId: 10, produtoId: 2, empresaId: 1 },
    ...{ precoProduto: 50, percentualDesconto: 10, percentualDesconto1: 10, quantidade1: 1 },
  });
  const { janela, itens } = aberto;
  return {
    ...aberto,
    // The window gets a copy, so that nothing it may write on the product reaches the next window.
    abreJanela: (produto: typeof GAZE) => janela({ produtoListagem: { ...produto } }),
    async vende(produto: typeof GAZE, quantidade: number, precoVenda?: number) {
      const p = await janela({ produtoListagem: { ...produto } });
      p.touchDigitar('quantidadeInserida', quantidade);
      // Without a price, the one that the window offers is kept.
      if (precoVenda) p.touchDigitar('precoVenda', precoVenda);
      await p.touchSalvarItemPedidoTemp();
    },
    // Generated and consumed budget in one signed number per line; what a line costs the budget is
    // negative.
    verbas: async () =>
      (await itens.findAll()).map(
        ({ valorVerbaGerado, valorVerbaConsumido }) => valorVerbaGerado + valorVerbaConsumido,
      ),
  };
}

it('gives discounts from 50 units on, those being typed included, and works out again what each line costs', async () => {
  const { abreJanela, vende, verbas, itens, pedidoUtil } = await abre();
  const alerta = vi.spyOn(TestBed.inject(MessageService), 'alertaComOk').mockResolvedValue();
  await vende(DIPIRONA, 10);
  const gaze = await abreJanela(GAZE);
  // The 10 units of DIPIRONA leave 40 lacking, so GAZE starts at its full 50 instead of 45.
  expect(gaze.negociacao()?.item).toMatchObject({ descontoInserido: 0, descontoMaximo: 0, precoVenda: 50 });
  // Only the discount is locked; the line itself can still be sold, also at a lower price that the
  // budget pays.
  expect([gaze.descontoTravado(), gaze.travado()]).toEqual([true, false]);
  expect(gaze.semDescontos()).toContain('faltam 40. Este não participa');
  await vende(GAZE, 2, 45);
  // 2 units at 45 instead of 50 cost the budget 10.
  expect(await verbas()).toEqual([0, -10]);

  const dipirona = await abreJanela(DIPIRONA);
  const estado = (quantidade: number) => {
    dipirona.touchDigitar('quantidadeInserida', quantidade);
    return [dipirona.negociacao()?.item.precoVenda, dipirona.descontoTravado(), dipirona.semDescontos()];
  };
  const falta = (unidades: string) => `Descontos a partir de 50 un. dos produtos participantes: ${unidades}`;
  // The 10 units already saved are replaced by the typed ones and not added to them: 48 leave 2
  // lacking, not none.
  expect(estado(48)).toEqual([100, true, falta('faltam 2')]);
  expect(estado(50)).toEqual([90, false, undefined]);
  await dipirona.touchSalvarItemPedidoTemp();
  // GAZE at 45 is now within its 10 %, so saving DIPIRONA gives back the 10 that it had cost.
  expect(await verbas()).toEqual([0, 0]);
  expect((await abreJanela(GAZE)).descontoTravado()).toBe(false);
  expect(alerta).not.toHaveBeenCalled();

  const [linha] = await itens.findAll();
  // Without the 50 units of DIPIRONA the discounts close again, and the remaining line of GAZE
  // costs its 10 once more, which the seller is told.
  await pedidoUtil.mudaLinhas(() => itens.delete(linha.id));
  expect(await verbas()).toEqual([-10]);
  expect(String(alerta.mock.lastCall?.[1])).toContain('R$\u00a010,00');
});

it('opens the discounts for the next product also when several come together', async () => {
  const { janela, itens } = await abre();
  const varios = await janela({ multiProdutos: [DIPIRONA, GAZE], validaMultiItensDetalhes: true });
  // 50 of each: DIPIRONA opens the discounts by itself, and GAZE must get its 45 although nothing
  // was saved when the window opened.
  await varios.touchInserirVarios(50);
  expect(await itens.findAll()).toMatchObject([{ valorLiquidoItem: 90 }, { valorLiquidoItem: 45 }]);
});

it.each([
  { digitado: 90, precoVenda: 90, verbaInserida: -400 },
  { digitado: undefined, precoVenda: 100, verbaInserida: 0 },
])(
  'says what fewer units cost that close the discounts, at a typed price of $digitado',
  async ({ digitado, ...item }) => {
    const { abreJanela, vende } = await abre();
    await vende(DIPIRONA, 50, digitado);
    const janela = await abreJanela(DIPIRONA);
    janela.touchDigitar('quantidadeInserida', 40);
    expect(janela.negociacao()?.item).toMatchObject(item);
  },
);

it('a discount that the budget has paid is an ordinary one as soon as the order opens it', async () => {
  const { vende, itens } = await abre();
  await insere('TABELA_PRECO_VERBA', { id: 1, tabelaPrecoId: 10, verbaId: 1 });
  const aviso = vi.spyOn(TestBed.inject(MessageService), 'usaToast').mockResolvedValue();
  const gaze = async () => (await itens.findAll())[0];
  await vende(GAZE, 2, 45);
  // While the discounts are closed, the 5 off each unit is budget and not discount, hence 0
  // applied and 10 consumed.
  expect(await gaze()).toMatchObject({ percDescontoAplicado: 0, valorVerbaConsumido: -10 });
  await vende(DIPIRONA, 50);
  // The price stays at 45 and only its meaning changes, so there is nothing to tell the seller.
  expect(await gaze()).toMatchObject({ percDescontoAplicado: 10, valorLiquidoItem: 45, valorVerbaConsumido: 0 });
  expect(aviso).not.toHaveBeenCalled();
});

it('says which lines came in before the discounts', async () => {
  const { vende } = await abre();
  const aviso = vi.spyOn(TestBed.inject(MessageService), 'usaToast').mockResolvedValue();
  await vende(GAZE, 2);
  await vende(DIPIRONA, 50, 95);
  // GAZE was sold at its full price and keeps it when DIPIRONA opens the discounts; the notice
  // counts that one line.
  expect(aviso.mock.calls.map(([texto]) => texto)).toEqual([expect.stringContaining('1 item de antes sem desconto')]);
  await vende(GAZE, 3);
  // Selling GAZE again, now with the discounts open, must not bring the notice back.
  expect(aviso).toHaveBeenCalledOnce();
});

it('a line sold before the order opens its discounts has none at another payment term either', async () => {
  const { vende, itens, pedidoUtil } = await abre();
  // An `acrescimoPrazo` of -10 raises prices by 10 %: 50 becomes 55 and 100 becomes 110.
  await insere('prazo', { id: 1, codigoPrazo: 4, acrescimoPrazo: -10, tabelaPrecoId: 10, empresaId: 1 });
  await vende(GAZE, 2);
  await vende(DIPIRONA, 50);
  await pedidoUtil.salvarPedidoTemp({ codigoPrazo: 4 }, pedidoUtil.pedidosTempMultiempresa());
  // GAZE stays at the full 55. Working the line out again at the new term must not slip in the 10
  // % that opened after it was sold.
  expect(await itens.findAll()).toMatchObject([{ valor: 55, valorLiquidoItem: 55 }, { valor: 110 }]);
});

it('begins with the discount where the account has no such rule', async () => {
  const { abreJanela } = await abre({ usaPedidoTotvsRm: false });
  expect((await abreJanela(DIPIRONA)).negociacao()?.item).toMatchObject({ descontoInserido: 10, precoVenda: 90 });
});

it('shows how far a discount may go, but not where a promotion has set it', async () => {
  const { vende, itens } = await abre();
  await vende(DIPIRONA, 50);
  await vende(GAZE, 2);
  const [dipirona, gaze] = await itens.findAll();
  // GAZE was sold with the discounts open, so the promotion alone keeps it out of the result.
  await itens.save({ ...gaze, promocaoCmvId: 501 });
  const tetos = await TestBed.inject(TetosDasLinhas).le(await itens.findAllItemPedidoTemp(1));
  expect([...tetos]).toEqual([[dipirona.id, 10]]);
});
