/*
 * Checks when ProdutoNoPedido asks before a product goes in a second time. The window is faked to
 * choose the product with a stock of 5 and the negotiation to return nothing, so what is left to
 * count in celular.avisos is the question itself.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../testes/celular-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { AbreNegociacao } from '../../components/negociacao/abre-negociacao';
import type { ProdutoListagemDto } from '../../model/produto-listagem.dto';
import { PedidoUtil } from '../../util/pedido.util';
import { ProdutoNoPedido } from './produto-no-pedido';

// Both cases carry promocaoId 503 and differ in kitId. 503 is truthy and raises the question; 0 is
// falsy and raises none, though the promotion is that of a kit.
it.each([
  { caso: 'the kit that has brought it', kitId: 503, perguntas: 1 },
  { caso: 'itself, bought alone under the promotion of a kit', kitId: 0, perguntas: 0 },
])('asks before a product goes in beside $caso: $perguntas', async ({ kitId, perguntas }) => {
  const produto = { id: 1, nome: 'XAROPE' } as ProdutoListagemDto;
  const celular = new CelularDeTeste();
  TestBed.configureTestingModule({
    providers: [
      celular.provedores,
      { provide: JanelaService, useValue: { abreJanela: async () => ({ produto, qutEstoque: 5 }) } },
      { provide: AbreNegociacao, useValue: { abre: async () => undefined } },
    ],
  });
  await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorId: 57 } } as DadosGerais;
  const pedidoUtil = TestBed.inject(PedidoUtil);
  pedidoUtil.novoPedido();
  await pedidoUtil.salvarPedidoTemp({ clienteId: 5, empresaId: 1 }, [{ empresaId: 1 }, { empresaId: 2 }]);
  // The kit is looked up by the id and the company of the order line, so 503 and 2 have to be the
  // same in both rows.
  await insere('KIT', { id: 503, empresaId: 2, descricao: 'KIT GRIPE' });
  await insere('item_pedido_temp', { pedidoTempId: 1, empresaId: 2, produtoId: 1, promocaoId: 503, kitId });
  await pedidoUtil.atualizarCabecalhoPedidoTemp();
  await TestBed.inject(ProdutoNoPedido).peloEstoqueRegulador(produto, 'venda');
  expect(celular.avisos).toHaveLength(perguntas);
});
