/*
 * Runs the removal of a bonus item twice against a test database, once on an order that may still
 * change and once on one already sent. Each run saves an order, gives it a bonus item that uses
 * budget, finishes it and only then opens the tab. The table of cases holds what must be left
 * afterwards.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { abreBancoDeTeste, insere } from '../../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../../testes/celular-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../../../public/conta/carga-inicial.util';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { INTEGRACAO_PADRAO } from '../../../integracoes/padrao';
import { PedidoUtil } from '../../../util/pedido.util';
import { BonificacoesBase } from './bonificacoes.base';
import { DetalhePedidoPage } from './detalhe-pedido.page';

/**
 * Adds nothing, so the behaviour tested is that of the base class.
 */
class Bonificacoes extends BonificacoesBase {}

it.each([
  { caso: 'opens a finished order and frees the budget', enviado: false, statusPedido: 2, bonus: 0, verbas: 0 },
  { caso: 'is refused once the order was sent', enviado: true, statusPedido: 0, bonus: 1, verbas: 1 },
])('removing a bonus item $caso', async ({ enviado, statusPedido, bonus, verbas }) => {
  const celular = new CelularDeTeste();
  celular.toques = ['Excluir'];
  // Of the page, just `v` and `enviado` are supplied; whatever else the tab reads from it in this
  // flow would be undefined.
  const detalhes = { v: INTEGRACAO_PADRAO, enviado: signal(enviado) };
  TestBed.configureTestingModule({
    providers: [
      celular.provedores,
      { provide: NavController, useValue: {} },
      { provide: JanelaService, useValue: { abreJanela: async () => undefined } },
      { provide: DetalhePedidoPage, useValue: detalhes },
    ],
  });
  const banco = await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorId: 57 } } as DadosGerais;
  const pedidoUtil = TestBed.inject(PedidoUtil);
  pedidoUtil.novoPedido();
  await pedidoUtil.salvarPedidoTemp({ clienteId: 5 }, [{ empresaId: 1 }]);
  // The item needs the ids that saving has given to the order and its company part, so they are
  // read back first.
  const [{ id, pedidoTempId }] = pedidoUtil.pedidosTempMultiempresa();
  const item = { pedidoTempId, pedidoTempMultiempresaId: id, produtoId: 1, quantidadeComprada: 2 };
  await insere('ITEM_PEDIDO_BONIFICACAO_TEMP', { ...item, valorVerbaGerado: 0, valorVerbaConsumido: -8 });
  await pedidoUtil.finalizarPedido([]);

  // `inject()` works only inside an injection context, which a plain `new` does not have.
  const aba = TestBed.runInInjectionContext(() => new Bonificacoes());
  await aba.carregar();
  await aba.touchAlterarProdutoBonificadoSelecionado(aba.produtosBonificados()[0]);
  await aba.touchAbrirListaDeProdutos();
  // Changing the item and opening the product list must leave the status at 0, so a 2 further down
  // comes from the removal.
  expect(await banco.findGeneric('SELECT statusPedido FROM pedido_temp')).toEqual([{ statusPedido: 0 }]);
  // Only the order in memory is marked as sent; the stored row keeps its 0, which is what the
  // second case expects.
  if (enviado) pedidoUtil.pedidoTemp.update((pedido) => ({ ...pedido!, statusPedido: 1 }));
  await aba.touchExcluirProdutoBonificadoSelecionado(aba.produtosBonificados()[0]);
  expect(aba.produtosBonificados()).toHaveLength(bonus);
  expect(await banco.findGeneric('SELECT statusPedido FROM pedido_temp')).toEqual([{ statusPedido }]);
  expect(await banco.findGeneric('SELECT id FROM verba_retida')).toHaveLength(verbas);
});
