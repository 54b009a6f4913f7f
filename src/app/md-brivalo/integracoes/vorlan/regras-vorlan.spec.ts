/*
 * Checks the price rules of the VORLAN integration through an open negotiation: tax and budget
 * discount, margin bands, and client groups that may not negotiate. The tests fill the database
 * first and then call janela(), which gives the negotiation that they type into. The abre helper
 * adds the tax and margin rows; the band test builds an order with flags and prices of its own.
 */
import { TestBed } from '@angular/core/testing';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto } from '../../../../testes/abre-pedido-com-produto';
import { espera } from '../../../../testes/espera';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { JanelaNegociacaoComponent } from '../../components/negociacao/janela-negociacao.component';

/** A product at 100 less 10 %, taxed for the client's group, and 8.50 of margin. */
async function abre() {
  const aberto = await abrePedidoComProduto({ emTipoIntegracao: 'VORLAN' });
  await insere('cliente_classificacao_fiscal', { clienteId: 5, empresaId: 1, idNfCliente: 1 });
  await insere('PRODUTO_CLASSIFICACAO_FISCAL', { produtoId: 1, idNfProduto: 2 });
  const taxas = { baseIcmsRet: 40, aliquotaIcmsRet: 18, aliquotaIcms: 12 };
  await insere('SBT_VORLAN_TRIBUTACAO', { codFilial: 1, empresaId: 1, idNfCliente: 1, idNfProduto: 2, ...taxas });
  await insere('margem_venda', { id: 1, produtoId: 1, mpm: 8.5 });
  return aberto;
}

it('a discount that the budget pays lowers the ST too, in the list and in the order', async () => {
  const { janela, itens } = await abre();
  // Links the price table to a budget, which can then pay for the discount typed below.
  await insere('TABELA_PRECO_VERBA', { id: 1, tabelaPrecoId: 10, verbaId: 1 });
  const p = await janela();
  // (90 × 1.4 × 18 %) − (90 × 12 %)
  expect(p.negociacao()).toMatchObject({ linha: { stUnitario: 11.88, mpm: 8.5 }, item: { stUnitario: 11.88 } });
  p.touchDigitar('quantidadeInserida', 2);
  // Going from 90 down to 80 lowers the tax base too: (80 × 1.4 × 18 %) − (80 × 12 %) = 20.16 −
  // 9.6 = 10.56. Two units then cost 2 × (80 + 10.56) = 181.12.
  p.touchDigitar('precoVenda', 80);
  expect(p.negociacao()?.item).toMatchObject({ descontoInserido: 10, descontoVerbaInserido: 10, totalMaisSt: 181.12 });
  await p.touchSalvarItemPedidoTemp();
  // The saved line has to carry the lowered tax of 10.56, not the 11.88 that the list showed at
  // first.
  expect(await itens.findAll()).toMatchObject([{ valorLiquidoItem: 80, valorSt: 10.56 }]);
});

it('a fixed price has the margin of its band, and another band chosen there sets the price of that band', async () => {
  const { janela } = await abrePedidoComProduto({
    emTipoIntegracao: 'VORLAN',
    flags: { usaRentabilidade: true, versaoCalculoRentabilidade: 7 },
    preco: { percentualDesconto: 0, quantidade1: 24, precoFixo1: 95 },
  });
  await insere('margem_faixas', { produtoid: 1, f1: 20, f2: 12, f3: 6, f4: 2 });
  const p = await janela();
  // A function, since the negotiation has to be read afresh after each change.
  const naFaixa = () => [p.negociacao()?.item.precoVenda, p.negociacao()?.item.valorFaixaRentabilidade];
  // One unit below quantidade1, so the fixed price does not apply yet; at 24 the price drops from
  // 100 to 95 and the band changes with it.
  p.touchDigitar('quantidadeInserida', 23);
  expect(naFaixa()).toEqual([100, 'ÓTIMA']);
  p.touchDigitar('quantidadeInserida', 24);
  expect(naFaixa()).toEqual([95, 'BOA']);

  const tela = TestBed.createComponent(JanelaNegociacaoComponent);
  tela.componentRef.setInput('p', p);
  await tela.whenStable();
  // Takes the second band of the line, which the faked window will return as the user's choice.
  const [, media] = p.negociacao()!.linha.rentabilidade.faixasRentabilidade7;
  // The window service is patched in place, so the button gets its answer at once and no real
  // window opens. This has to happen before the click.
  Object.assign(TestBed.inject(JanelaService), { abreJanela: async () => media });
  (tela.nativeElement as HTMLElement).querySelector<HTMLElement>('app-faixas-botao ion-button')!.click();
  // The click does not wait for the asynchronous choice, so the check goes through espera. The
  // price of 88 is 100 less the 12 of f2, and it replaces the fixed 95.
  await espera(() => expect(naFaixa()).toEqual([88, 'MÉDIA']));
});

// Group 2 stays free although the digit 2 occurs in '12:40': the setting is read as a list of
// whole ids, not searched as text.
it.each([
  { grupoClienteId: 2, podeNegociar: true },
  { grupoClienteId: 12, podeNegociar: false },
])('the setting 12:40 locks group $grupoClienteId: $podeNegociar', async ({ grupoClienteId, podeNegociar }) => {
  const { janela } = await abre();
  await insere('CLIENTE_GRUPO_CLIENTE', { id: 1, clienteId: 5, grupoClienteId });
  await insere('parametros', { id: 1, chave: 'GRUPOS_SEM_RENTABI', valor: '12:40' });
  expect((await janela()).podeNegociar()).toBe(podeNegociar);
});
