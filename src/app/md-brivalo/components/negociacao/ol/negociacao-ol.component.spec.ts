/*
 * Runs the basket window against a test database and checks what it writes. The helper abre
 * prepares the device, the window and the database for a test; the insere that it returns renders
 * the component anew, fills its inputs, presses the footer button and waits for the outcome. Calls
 * within one test share the same baskets and lines, and the first test relies on that.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste } from '../../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../../testes/celular-de-teste';
import { espera } from '../../../../../testes/espera';
import { Janela } from '../../../../public/lib/zumel/janela.service';
import { ItemPedidoTempOlRepository } from '../../../repositories/item-pedido-temp-ol.repository';
import { PedidoTempOlRepository } from '../../../repositories/pedido-temp-ol.repository';
import { NegociacaoOlComponent } from './negociacao-ol.component';

const POLITICA = { id: 31, tabelaPrecoDescricao: 'OL NORTE', precoProduto: 10, percentualDesconto: 0, quantidade1: 3 };

async function abre() {
  const celular = new CelularDeTeste();
  let inseridos = 0;
  const janela = new Janela<boolean>(async () => void inseridos++);
  // A press ends with the window closed or with a warning, so the sum of both rises by one either
  // way.
  const respostas = () => inseridos + celular.avisos.length;
  TestBed.configureTestingModule({ providers: [celular.provedores, { provide: Janela, useValue: janela }] });
  await abreBancoDeTeste();
  const insere = async (produto: { id: number; fabricanteId: number }, quantidadeInserida?: number) => {
    const tela = TestBed.createComponent(NegociacaoOlComponent);
    const pedidoTemp = { id: 4, clienteId: 5, vendedorId: 58, empresaId: 1 };
    const entradas = { politicaOl: POLITICA, produto, pedidoTemp, quantidadeInserida, stUnitario: 1.5, estoque: 50 };
    for (const [nome, valor] of Object.entries(entradas)) tela.componentRef.setInput(nome, valor);
    await tela.whenStable();
    const botao = (tela.nativeElement as HTMLElement).querySelector<HTMLElement>('ion-footer ion-button');
    // Counted before the click, so that an outcome of an earlier call is not taken for this one.
    const antes = respostas();
    botao?.click();
    await espera(() => expect(respostas()).toBe(antes + 1));
    return botao?.textContent;
  };
  const cestas = TestBed.inject(PedidoTempOlRepository);
  return { celular, insere, cestas, itens: TestBed.inject(ItemPedidoTempOlRepository) };
}

it('keeps one basket for each supplier, and opens another once it was sent', async () => {
  const { insere, cestas, itens } = await abre();
  // (10 + 1.50) × 3 is 34.50; the pattern accepts either decimal sign.
  expect(await insere({ id: 1, fabricanteId: 9 }, 3)).toMatch(/34[.,]50/);
  // The second call for product 1 replaces its 3 by 5 and does not add them up. Product 2 comes
  // without a quantity and gets the policy's minimum of 3.
  await insere({ id: 1, fabricanteId: 9 }, 5);
  await insere({ id: 2, fabricanteId: 9 });
  expect(await itens.findAll()).toMatchObject([
    { pedidoTempOlId: 1, produtoId: 1, quantidadeComprada: 5, valorLiquidoItem: 10, valorSt: 1.5, tabelaPrecoId: 31 },
    { pedidoTempOlId: 1, produtoId: 2, quantidadeComprada: 3 },
  ]);
  // The status takes the basket out of the open ones, so the next product of supplier 9 starts a
  // second.
  await cestas.update({ id: 1, statusPedido: 1 });
  await insere({ id: 3, fabricanteId: 9 }, 3);
  expect(await cestas.findAll()).toMatchObject([
    { statusPedido: 1 },
    { statusPedido: 2, vendedorId: 58, clienteId: 5 },
  ]);
});

it('refuses less than the policy asks for', async () => {
  const { celular, insere, itens } = await abre();
  // One unit below the minimum of 3: the warning names it and no line is saved.
  await insere({ id: 1, fabricanteId: 9 }, 2);
  expect(celular.avisos).toEqual([expect.stringContaining('<b>3 un.</b>')]);
  expect(await itens.findAll()).toEqual([]);
});
