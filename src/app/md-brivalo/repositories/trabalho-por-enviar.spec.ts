/*
 * Fills the three test databases with work in different states and checks how it is counted. A
 * single test runs from the inserts through `lista`, which names the orders, to `outros`, which
 * splits each kind into ready and unfinished. Rows that must not count are mixed in, so a lost
 * condition changes the expected texts.
 */
import { TestBed } from '@angular/core/testing';
import { abreAgenda } from '../../../testes/abre-agenda';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { abreVisitas, visita } from '../../../testes/abre-visitas';
import { TrabalhoPorEnviar } from './trabalho-por-enviar';

it('tells what only has to be sent from what was not finished, each piece of work once', async () => {
  await abreBancoDeTeste();
  const agenda = await abreAgenda();
  const { visitas } = await abreVisitas();
  const doCliente = { clienteId: 1001, dataContagem: '2026-03-10 09:00:00', finalizada: 1 };
  const recusada = { ...doCliente, clienteId: 1002, finalizada: 2 };
  // Two products of one count share client, date and state, so DISTINCT makes them one; the
  // refused count, with 2, is unfinished.
  await insere('CONTAGEM_PRODUTO_TEMP', { ...doCliente, produtoId: 1 }, { ...doCliente, produtoId: 2 }, recusada);
  await insere('CHECKOUT_TEMP', { uuid: 'a', finalizado: 1 }, { uuid: 'b', finalizado: 1 }, { uuid: 'c' });
  await insere('RASCUNHO_FORMULARIO', { formulario: 'cadastro novo', parte: 'dados', conteudo: '{}' });
  // Two changes to the same visit are one visit to send.
  await agenda.executeSql('INSERT INTO AGENDA_ENVIO (agendaId) VALUES (1), (1)');
  await agenda.executeSql('INSERT INTO ABASTECIMENTO (enviado) VALUES (1)');
  await visitas.insert(visita({ id: 1, codigoAgendamento: 1, status: 6 }));
  await insere('RASCUNHO_FORMULARIO', { formulario: 'mais vendidos', parte: 'produtos', conteudo: '[]' });
  // One without a line has sold nothing, unless it asks for a better price for its client.
  const pedido = { statusPedido: 2, clienteIdStr: '5' };
  await insere('pedido_temp', { ...pedido, id: 3 }, { ...pedido, id: 4 }, { ...pedido, id: 5, clienteId: 5 });
  await insere('item_pedido_temp', { pedidoTempId: 4 });
  const negociacao = { quantidadeItens: 1, statusPedido: 2, clienteId: 5 };
  // Orders 3 and 5 both have a negotiation and no line, but only order 5 carries a `clienteId`
  // itself, so 3 stays out.
  await insere('pedido_negociacao_temp', { ...negociacao, pedidoTempId: 3 }, { ...negociacao, pedidoTempId: 5 });
  const lista = await TestBed.inject(TrabalhoPorEnviar).lista('brivalo');
  // The draft of best sellers must not show up here as a begun form.
  expect(lista.filter((linha) => /pedido|formulário/.test(linha))).toEqual(['2 pedidos (#4, #5)']);
  const trabalhos = await TestBed.inject(TrabalhoPorEnviar).outros();
  expect(trabalhos.map(({ quantos, pronto }) => [quantos, pronto])).toEqual([
    ['1 contagem de produtos', true],
    ['2 checkouts', true],
    ['1 visita', true],
    ['1 visita técnica', true],
    ['1 contagem de produtos', false],
    ['1 checkout', false],
  ]);
});
