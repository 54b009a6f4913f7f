/*
 * Takes split orders through the real pages and a test database, from the choice of client to the
 * finished order and the body that is sent. Most tests start from abreTotais, which stores one
 * order with a line in each of two places and opens its totals. They then act as the seller would
 * and look at the page's signals, the stored rows or the warnings shown. The rows have to be
 * stored before the order is opened, since the places are built from them.
 */
import { TestBed } from '@angular/core/testing';
import { abreAbaDoPedido } from '../../../../testes/abre-aba-do-pedido';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { espera } from '../../../../testes/espera';
import { LeitorDoPedido } from '../../envio/leitor-do-pedido';
import { corpoDoPedido } from '../../envio/corpo-do-pedido';
import { ConfereOferta } from '../../pages/pedido/base/confere-oferta';
import { PedidoNEmpresaTempRepository } from '../../repositories/pedido-n-empresa-temp.repository';
import { AssinaturaDigitalPedidoTempRepository } from './repositories/assinatura-digital-pedido-temp.repository';
import { DadosRuvenaPage } from './dados-ruvena.page';
import { TotaisRuvenaPage } from './totais-ruvena.page';

/**
 * The first flag splits the order by place, which the tests of the totals depend on.
 */
const CONTA = {
  emTipoIntegracao: 'RUVENA',
  flags: { usaPedidoNEmpresas: true, utilizaPortadorPedido: true },
};

/**
 * The only price table belongs to company 1, so an order that begins with that company also gets
 * table 10.
 */
async function insereCliente() {
  await insere('CLIENTE', { id: 5, razaoSocial: 'Farmácia São João' }, { id: 6, razaoSocial: 'Drogaria Sul' });
  await insere('empresa', { id: 1, fantasia: 'Matriz' }, { id: 2, fantasia: 'Filial' });
  await insere('TABELA_PRECO', {
    ...{ id: 10, descricao: 'Geral', empresaId: 1 },
    ...{ dataHoraFim: '2999-01-01', restringeCliente: 0, acessaOutrasCondicoes: 1 },
  });
}

it('begins with the first company, and keeps the client of a visit', async () => {
  const { aba, pedidoUtil, celular } = await abreAbaDoPedido(DadosRuvenaPage, CONTA);
  await insereCliente();
  await aba.touchCarregarDadosCliente(5);
  expect(pedidoUtil.pedidoTemp()).toMatchObject({ clienteId: 5, empresaId: 1, tabelaPrecoId: 10 });
  // This order has no visit yet, so the list may be opened, and opening it alone leaves the client
  // as he was.
  await aba.touchAbrirListaCliente();
  expect(aba.cliente()?.id).toBe(5);

  await aba.touchCarregarDadosCliente(6);
  // An agendaId ties the order to a visit. From here on the list is refused with a warning.
  await pedidoUtil.salvarPedidoTemp({ agendaId: 77 }, pedidoUtil.pedidosTempMultiempresa());
  await aba.touchAbrirListaCliente();
  expect(aba.cliente()?.id).toBe(6);
  expect(celular.avisos.at(-1)).toContain('Você não pode alterar o cliente de um agendamento!');
});

/** 60.00 come from the north, 5.00 from the south. */
async function abreTotais(condicaoPagamentoIdStr = '') {
  const aberta = await abreAbaDoPedido(TotaisRuvenaPage, CONTA);
  const { aba, pedidoUtil } = aberta;
  await insereCliente();
  const daTabela = { tabelaPrecoId: 10, empresaId: 1 };
  // The minimums lie on either side of the order's total of 65.00: the term of 60 can be met and
  // the one of 70 cannot.
  await insere(
    'prazo',
    { ...daTabela, id: 31, codigoPrazo: 3, descricao: '30 dias', valorMinimoPrazo: 60 },
    { ...daTabela, id: 39, codigoPrazo: 9, descricao: '90 dias', valorMinimoPrazo: 70 },
  );
  await insere('PORTADOR', { id: 1, portadorId: 20, nome: 'Carteira' }, { id: 2, portadorId: 30, nome: 'Banco' });
  await insere('EXPEDICAO', { id: 1, expedicaoId: 7, nome: 'Entrega' }, { id: 2, expedicaoId: 8, nome: 'Balcão' });
  await pedidoUtil.salvarPedidoTemp({ clienteId: 5, clienteIdStr: '5', ...daTabela }, [
    { ...daTabela, condicaoPagamentoIdStr },
  ]);
  await insere('PRODUTO', { id: 1, nome: 'Soro' }, { id: 2, nome: 'Gel' });
  // The codes A and B link these batches to the order's lines below, and give the places their
  // names.
  await insere(
    'estoque_lote',
    { id: 1, produtoId: 1, empresaId: 1, codLocal: 'A', nomeLocal: 'NORTE' },
    { id: 2, produtoId: 2, empresaId: 1, codLocal: 'B', nomeLocal: 'SUL' },
  );
  // With no ST, the totals are plain price times quantity: 3 × 20 = 60 and 1 × 5 = 5.
  const linha = { pedidoTempId: 1, pedidoTempMultiempresaId: 1, valorSt: 0, ...daTabela };
  await insere(
    'item_pedido_temp',
    { ...linha, id: 1, produtoId: 1, quantidadeComprada: 3, valor: 20, valorLiquidoItem: 20, codLocal: 'A' },
    { ...linha, id: 2, produtoId: 2, quantidadeComprada: 1, valor: 5, valorLiquidoItem: 5, codLocal: 'B' },
  );
  // Opening comes after all the inserts, and carregar after the opening, because each reads what
  // was stored before it.
  await pedidoUtil.abrePedidoSelecionado(1);
  await aba.carregar();
  return aberta;
}

it('gives each place its term, its form of payment and its note, and sends them', async () => {
  const { aba } = await abreTotais();
  // The place is looked up afresh by name on each call, so that it is the present one and not a
  // copy from before the last change.
  const escolhe = async (nomeLocal: string, codigoPrazo: number) => {
    const local = aba.pedidosNEmpresasTemp().find((aberto) => aberto.nomeLocal === nomeLocal)!;
    const prazo = local.prazos.find((oferecido) => oferecido.codigoPrazo === codigoPrazo)!;
    await aba.setPrazoPedidoNEmpresa(local, prazo);
    await aba.setPortadorPedidoNEmpresa(local, { id: 1, portadorId: 20, nome: 'Carteira' });
  };
  // Neither place has a term yet, and the first one is named. Once NORTE is settled, the same
  // check moves on to SUL.
  expect(aba.recusa()?.texto.texto).toContain('Escolha um prazo para o local <br><br><b>NORTE');
  await escolhe('NORTE', 3);
  expect(aba.recusa()?.texto.texto).toContain('SUL');
  await escolhe('SUL', 9);
  // Nothing is left to choose, so the refusal is now about the minimum: 90 dias asks for 70.00 and
  // the order has 65.00.
  expect(aba.recusa()?.checagem).toBe('valorMinimo');
  const oferta = TestBed.inject(ConfereOferta);
  expect((await oferta.recusa())?.texto).toContain('90 dias pede');
  await escolhe('SUL', 3);
  // SUL has just 5.00 of its own, yet the term with a minimum of 60.00 is accepted, since the
  // whole order reaches it.
  expect([aba.recusa(), await oferta.recusa()]).toEqual([undefined, undefined]);

  const [norte] = aba.pedidosNEmpresasTemp();
  // A note is cut at 99 characters.
  expect(aba.menssageMaxTextPedidoNEmpresa(norte, 'x'.repeat(120))).toHaveLength(99);
  // The emoji is dropped while accents and the blank before it stay. This second note replaces the
  // long one, and is the one expected in the body below.
  expect(aba.menssageMaxTextPedidoNEmpresa(norte, 'Só de manhã 🚚')).toBe('Só de manhã ');
  await aba.saveObservacaoPedidoNEmpresa();
  const assinaturas = TestBed.inject(AssinaturaDigitalPedidoTempRepository);
  // Storing twice must leave one signature, the later: the body holds 'data:dois'. The amount is
  // the order's total, 60 + 5.
  for (const imagem of ['data:um', 'data:dois']) await assinaturas.troca(1, imagem, 65);

  await aba.carregar();
  expect(aba.pedidosNEmpresasTemp()).toMatchObject([
    { quantidadeItens: 1, valorTotal: 60 },
    { quantidadeItens: 1, valorTotal: 5 },
  ]);
  // The form of payment was chosen with the number 20 and is sent as text.
  const settled = { codigoPrazo: 3, condicaoPagamentoIdStr: '20' };
  expect(corpoDoPedido(await TestBed.inject(LeitorDoPedido).le(1))).toMatchObject({
    assinatura: 'data:dois',
    itemPedidoDTOs: [{ codLocal: 'A' }, { codLocal: 'B' }],
    pedidosNEmpresas: [
      { ...settled, codLocal: 'A', observacaoPedido: 'Só de manhã ' },
      { ...settled, codLocal: 'B', observacaoPedido: '' },
    ],
  });
});

// The cases differ in the total stored with the signature, against an order of 65.00. One cent
// less is enough for the seller to be asked, while a null total is accepted without a question.
it.each([
  { caso: 'the total that was signed', valorAssinado: 65, avisos: 0, sai: ['assinado'] },
  { caso: 'another total, once the seller has said so', valorAssinado: 64.99, avisos: 1, sai: [] },
  { caso: 'any, from before its total was kept', valorAssinado: null, avisos: 0, sai: ['assinado'] },
])('finishes with the signature for $caso', async ({ valorAssinado, avisos, sai }) => {
  const { aba, banco, celular } = await abreTotais('20');
  // Payment '20' comes from the header, so a term for each place is all that is missing before the
  // order can be finished.
  for (const local of aba.pedidosNEmpresasTemp()) await aba.setPrazoPedidoNEmpresa(local, local.prazos[0]);
  await insere('assinatura_digital_pedido_temp', { id: 1, pedidoTempId: 1, imagem: 'assinado', valorAssinado });
  const gravados = async (tabela: string, coluna: string) =>
    (await banco.findGeneric<Record<string, unknown>>(`SELECT ${coluna} FROM ${tabela}`)).map((l) => l[coluna]);
  // Other warnings may appear as well, so only the question about the signature is counted.
  const perguntas = () => celular.avisos.filter((aviso) => aviso.includes('Finalizar sem a assinatura?'));
  await aba.touchFinalizarPedido();
  expect(perguntas()).toHaveLength(avisos);
  // Where the question was asked and not confirmed, the order stays at status 2; otherwise it has
  // already been finished with status 0.
  expect(await gravados('pedido_temp', 'statusPedido')).toEqual([avisos ? 2 : 0]);
  // The answer to the question, which lets the second try go through. For the other cases the
  // order is finished already and its status stays 0.
  celular.toques = ['Finalizar'];
  await aba.touchFinalizarPedido();
  expect(await gravados('pedido_temp', 'statusPedido')).toEqual([0]);
  // A signature for another total does not stay with the finished order: its row is gone.
  expect(await gravados('assinatura_digital_pedido_temp', 'imagem')).toEqual(sai);
});

it('names the term of a place as its present price table does', async () => {
  const { aba, banco, pedidoUtil } = await abreTotais('20');
  await aba.setPrazoPedidoNEmpresa(aba.pedidosNEmpresasTemp()[0], aba.pedidosNEmpresasTemp()[0].prazos[0]);
  // The same codigoPrazo under another price table, with another description.
  await insere('prazo', { id: 41, codigoPrazo: 3, descricao: '30/45 dias', tabelaPrecoId: 11, empresaId: 1 });
  // Moving the part to table 11 changes no name by itself in this test; the update of the header
  // that follows is what the places are checked after.
  await pedidoUtil.salvarPedidoTemp({}, [{ tabelaPrecoId: 11 }]);
  await pedidoUtil.atualizarCabecalhoPedidoTemp();
  const locais = await banco.findGeneric('SELECT prazoDescricaoStr FROM pedido_n_empresa_temp ORDER BY id');
  // The first place takes the new description for its term 3. The second never had a term, so its
  // description stays empty.
  expect(locais.map(({ prazoDescricaoStr }) => prazoDescricaoStr)).toEqual(['30/45 dias', '']);
});

it('begins each place with the form of payment in the header, which a place may leave', async () => {
  const { aba } = await abreTotais('20');
  const formas = () => aba.pedidosNEmpresasTemp().map((local) => local.condicaoPagamentoDescricaoStr);
  expect(formas()).toEqual(['Carteira', 'Carteira']);
  await aba.setPortadorPedidoNEmpresa(aba.pedidosNEmpresasTemp()[1], { id: 2, portadorId: 30, nome: 'Banco' });
  // Changes the places that still have '20', the old form of payment. The second place was moved
  // to 30 by hand, so it keeps Banco.
  await TestBed.inject(PedidoNEmpresaTempRepository).mudaPortador(1, '20', { portadorId: 40, nome: 'Cheque' });
  await aba.carregar();
  expect(formas()).toEqual(['Cheque', 'Banco']);
});

it('offers the ways of dispatch as types of order', async () => {
  const { aba, pedidoUtil } = await abreTotais();
  // The list is read in the background, hence the wait. Nothing was chosen yet, and the first way
  // of dispatch stands as selected, with its expedicaoId 7 as cod.
  await espera(() => expect(aba.tipoPedidoSelecionado()).toEqual({ nome: 'Entrega', cod: 7 }));
  // The choice is written to the order's part as tipoPedido, and the page's selection follows it.
  await aba.atualizaTipoPedido({ nome: 'Balcão', cod: 8 });
  expect([pedidoUtil.pedidosTempMultiempresa()[0].tipoPedido, aba.tipoPedidoSelecionado()?.nome]).toEqual([
    8,
    'Balcão',
  ]);
});
