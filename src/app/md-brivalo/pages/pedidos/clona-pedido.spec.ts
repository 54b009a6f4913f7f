/*
 * Copies an order of client 5 to client 6 in a test database and checks the rows written and the
 * messages shown. The two clients differ in state and in permitted operation type, so that the
 * copy has something to change. Opening an order and choosing the clients are stubbed, which
 * leaves the copying itself to run.
 */
import { TestBed } from '@angular/core/testing';
import { abreAbaDoPedido, type Conta } from '../../../../testes/abre-aba-do-pedido';
import { insere } from '../../../../testes/abre-banco-de-teste';
import type { PedidoTempModel } from '../../model/pedido.model';
import type { PedidoDoCartao } from '../../repositories/pedido-temp.repository';
import { EscolheClientes } from '../cliente/escolhe-clientes';
import { AbrePedido } from '../pedido/abre-pedido';
import { DadosPage } from '../pedido/base/paginas';
import { ClonaPedido } from './clona-pedido';

/** An order of client 5, for client 6. */
async function clona(conta: Conta, pedido: Partial<PedidoTempModel> = {}) {
  const { aba, banco, celular, pedidoUtil } = await abreAbaDoPedido(DadosPage, conta);
  const cliente = { razaoSocial: 'Drogaria', codigoPlanoPagamento: 7 };
  await insere('CLIENTE', { id: 5, uf: 'PR', ...cliente }, { id: 6, uf: 'SC', ...cliente });
  await insere('empresa', { id: 1, fantasia: 'Matriz' });
  await insere('TABELA_PRECO', { id: 10, empresaId: 1, dataHoraFim: '2999-01-01' });
  await insere('prazo', { id: 1, codigoPrazo: 7, tabelaPrecoId: 10, empresaId: 1, descricao: '7 dias' });
  await insere(
    'tipo_operacao',
    { codigo: '1', descricao: 'Venda' },
    { codigo: '3', descricao: 'Bonificação' },
    { codigo: '4', descricao: 'Venda para outro estado' },
  );
  // Gives PR type 1 and SC type 4, which is what the second case below relies on.
  await insere('UFXES', { empresaId: 1, uf: 'PR', cod_opesai: '1' }, { empresaId: 1, uf: 'SC', cod_opesai: '4' });
  await insere(
    'tipo_operacao_cliente',
    { clienteId: 5, codigo: '1', descricao: 'Venda' },
    { clienteId: 6, codigo: '3', descricao: 'Bonificação' },
  );
  await aba.touchCarregarDadosCliente(5);
  await aba.salvarPedidoTemp(pedido);
  const abrePedido = TestBed.inject(AbrePedido);
  vi.spyOn(abrePedido, 'podeComecar').mockResolvedValue(true);
  vi.spyOn(abrePedido, 'abrirPedido').mockResolvedValue();
  // One client only, so the copy ends by opening the order, which is stubbed above.
  vi.spyOn(TestBed.inject(EscolheClientes), 'paraClonar').mockResolvedValue([{ id: 6 }] as never);
  // Setting up the order may have left messages; only those of the copy count.
  celular.avisos.length = 0;
  await TestBed.inject(ClonaPedido).clona(pedidoUtil.pedidoTemp() as unknown as PedidoDoCartao);
  return { banco, avisos: celular.avisos };
}

// In the first case client 6 has type 3 only, so the copy takes 3 and the message names 'Venda'.
// In the second, SC asks for type 4 and nothing is reported.
it.each([
  { emTipoIntegracao: 'QUEMBO_PROTHEUS', flags: {}, tipo: '3', fora: ['Venda'] },
  // Sold into another state, the same order has another type.
  { emTipoIntegracao: 'TEMBRA', flags: { usaRepasseKaldor: true }, tipo: '4', fora: [] },
])('names the operation type that the client of a copy lacks: $emTipoIntegracao', async ({ tipo, fora, ...conta }) => {
  const { banco, avisos } = await clona(conta);
  const tipos = await banco.findGeneric('SELECT tipoOperacaoIdStr AS tipo FROM pedido_temp_multiempresa ORDER BY id');
  expect(tipos).toEqual([{ tipo: '1' }, { tipo }]);
  expect(avisos).toEqual(fora.map((nome) => expect.stringContaining(nome) as string));
});

it('leaves the notes of the first client out of the copy, and says so', async () => {
  const { banco, avisos } = await clona({ emTipoIntegracao: 'TEMBRA' }, { observacaoPedido: 'Pela Rua São João' });
  // Ordered by id, so the source comes first and the copy second.
  const notas = await banco.findGeneric('SELECT observacaoPedido AS nota FROM pedido_temp ORDER BY id');
  expect(notas).toEqual([{ nota: 'Pela Rua São João' }, { nota: '' }]);
  expect(avisos).toEqual([expect.stringContaining('Observações')]);
});
