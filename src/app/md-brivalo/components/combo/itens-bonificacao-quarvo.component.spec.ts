/*
 * Exercises the choice of combo gifts against a test database, from the sale that earns them to
 * the saved quantities. Each test opens an order through `abre`, sells some of the product with
 * `vende` and opens the window of one combo with `janelaDo`. Results are compared as code,
 * quantity taken and quantity earned. The order of the steps matters, since a combo can be opened
 * only after a sale has earned it.
 */
import { TestBed } from '@angular/core/testing';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto } from '../../../../testes/abre-pedido-com-produto';
import { ClienteRepository } from '../../repositories/cliente.repository';
import { ItensBonificacaoQuarvoComponent } from './itens-bonificacao-quarvo.component';

/** Ten units of the product earn two of GEL or SORO, and five of it a further combo, which sells SORO too. */
async function abre() {
  const aberto = await abrePedidoComProduto({ emTipoIntegracao: 'QUARVO', flags: { usaBonificacao: true } });
  const { pedidoUtil } = aberto;
  // The combos below are sold to clients of type F, so the client of the order has to be one.
  await TestBed.inject(ClienteRepository).update({ id: 5, codCliTipo: 'F' });
  await insere('PRODUTO', { id: 2, nome: 'GEL' }, { id: 3, nome: 'SORO' });
  // Three of each gift in stock: fewer than the four that a sale of 20 earns, so stock and combo
  // can each refuse on their own.
  for (const produtoId of [2, 3])
    await insere('estoque_lote', { id: produtoId, produtoId, empresaId: 1, quantidade: 3 });
  await insere(
    'COMBOCAB',
    { id: 1, codCombo: 'C1', tipoCombo: 'A', descricao: 'GANHE', quantidadeVenda: 10, quantidadeBonus: 2 },
    { id: 2, codCombo: 'C2', tipoCombo: 'A', descricao: 'OUTRO', quantidadeVenda: 5, quantidadeBonus: 1 },
  );
  const [c1, c2] = ['C1', 'C2'].map((codCombo) => ({ codCombo, tipoCombo: 'A' }));
  const doCliente = { codCliTipo: 'F' };
  // The last row sells GEL under C1 to type P only, which does not concern this client.
  await insere(
    'COMBODETVDA',
    { ...c1, produtoId: 1, ...doCliente },
    { ...c2, produtoId: 1, ...doCliente },
    { ...c2, produtoId: 3, ...doCliente },
    { ...c1, produtoId: 2, codCliTipo: 'P' },
  );
  await insere('COMBODETBON', { ...c1, produtoId: 2 }, { ...c1, produtoId: 3 }, { ...c2, produtoId: 2 });
  const combos = () =>
    pedidoUtil.combos()?.combos.map((c) => [c.codigoCombo, c.quantidadeUtilizada, c.quantidadeDisponivel]);
  return {
    ...aberto,
    combos,
    // Sets the quantity of the product rather than adding to it: 10 after 20 leaves 10 on the
    // order.
    async vende(quantidade: number) {
      const p = await aberto.janela();
      p.touchDigitar('quantidadeInserida', quantidade);
      await p.touchSalvarItemPedidoTemp();
      return combos();
    },
    // The code must be among the combos earned at this moment. Waiting until the component is
    // stable lets its products load before anyone reads them.
    async janelaDo(codigo: string) {
      const tela = TestBed.createComponent(ItensBonificacaoQuarvoComponent);
      const combo = pedidoUtil.combos()!.combos.find(({ codigoCombo }) => codigoCombo === codigo);
      tela.componentRef.setInput('comboEscolhido', combo);
      tela.componentRef.setInput('empresaId', 1);
      await tela.whenStable();
      const p = tela.componentInstance;
      return {
        produtos: () => p.produtos().map(({ nome, quantidadeComprada }) => [nome, quantidadeComprada]),
        da(nome: string, quantidade: number) {
          p.daQuantidade(
            p.produtos().find((produto) => produto.nome === nome)!,
            quantidade,
          );
        },
        grava: async () => {
          await p.touchBonificar();
          return combos();
        },
      };
    },
  };
}

// A sale of 20 earns 20 / 10 × 2 = 4 of C1 and 20 / 5 × 1 = 4 of C2. Giving 4 GEL breaks the stock
// of 3; 3 GEL with 2 SORO keep to the stock but make 5 against the 4 earned; 3 and 1 fit both.
it('gives each product in its own quantity, within what the combo and the stock hold', async () => {
  const { vende, janelaDo, avisos, pedidoUtil } = await abre();
  expect(await vende(20)).toEqual([
    ['C1', 0, 4],
    ['C2', 0, 4],
  ]);
  expect(pedidoUtil.combos()?.alternativas).toEqual([{ um: 'C1', outro: 'C2' }]);
  const p = await janelaDo('C1');
  p.da('GEL', 4);
  await p.grava();
  expect(avisos.at(-1)).toContain('>3 un/cx<');
  p.da('GEL', 3);
  p.da('SORO', 2);
  await p.grava();
  expect(avisos.at(-1)).toContain('4 un/cx');
  p.da('SORO', 1);
  // SORO is sold by the other exclusive combo.
  expect(await p.grava()).toEqual([['C1', 4, 4]]);
  // A window opened anew shows what was saved, not what was typed into the former one.
  expect((await janelaDo('C1')).produtos()).toEqual([
    ['GEL', 3],
    ['SORO', 1],
  ]);
});

// At 10 sold C1 earns 2, yet the 3 already given stay and show as too many. At 9 it earns nothing
// and is lost with its gifts, which frees C2 to appear with one whole group of 5.
it('shows what is no longer earned, and says what goes with a combo that is lost', async () => {
  const { vende, janelaDo, avisos, combos, pedidoUtil, itens } = await abre();
  await vende(20);
  const p = await janelaDo('C1');
  p.da('SORO', 3);
  await p.grava();
  expect(await vende(10)).toEqual([['C1', 3, 2]]);
  // Only the messages that come after this point are searched for the loss.
  const antes = avisos.length;
  expect(await vende(9)).toEqual([['C2', 0, 1]]);
  expect(avisos.slice(antes).join()).toContain('<b>GANHE</b>: 3 un/cx');
  // Without the sold product nothing is earned; the recount that follows is what empties the
  // combos.
  await pedidoUtil.mudaLinhas(() => itens.deleteBy({ produtoId: 1 }));
  await pedidoUtil.atualizarCabecalhoPedidoTemp();
  expect(combos()).toEqual([]);
  expect(pedidoUtil.combos()?.produtos).toEqual([]);
});

// Sale type 2 earns no combo with the same 20 units, and going back to type 1 brings both back.
it('earns nothing with what is given away', async () => {
  const { vende, combos, pedidoUtil } = await abre();
  await vende(20);
  const tipo = async (tipoVendaId: number) => {
    await pedidoUtil.salvarPedidoTemp({ tipoVendaId }, pedidoUtil.pedidosTempMultiempresa());
    await pedidoUtil.atualizarCabecalhoPedidoTemp();
    return combos();
  };
  expect(await tipo(2)).toEqual([]);
  expect(await tipo(1)).toHaveLength(2);
});
