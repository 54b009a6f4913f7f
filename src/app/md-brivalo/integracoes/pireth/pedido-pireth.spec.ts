import { TestBed } from '@angular/core/testing';
import { abreAbaDoPedido } from '../../../../testes/abre-aba-do-pedido';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { ImportaCotacao } from '../../components/importacao/importa-cotacao';
import type { ProdutoListagemDto } from '../../model/produto-listagem.dto';
import { ClienteRepository } from '../../repositories/cliente.repository';
import { CheckPage, ItensPage } from '../../pages/pedido/base/paginas';
import { DadosPirethPage, TotaisPirethPage } from './pedido-pireth';

/** Price table 11 has a promotion of its own. */
async function abre() {
  const aberta = await abreAbaDoPedido(DadosPirethPage, { emTipoIntegracao: 'PIRETH' });
  await insere('empresa', { id: 1, fantasia: 'Matriz' });
  // The end date lies far ahead, so the tables stay valid whenever the tests run.
  const valida = { dataHoraFim: '2999-01-01', restringeCliente: 0, acessaOutrasCondicoes: 1, empresaId: 1 };
  await insere('TABELA_PRECO', { ...valida, id: 10, descricao: 'Geral' }, { ...valida, id: 11, descricao: 'Atacado' });
  await insere('prazo', { id: 1, codigoPrazo: 28, descricao: '28 dias', quantidadeDias: 28, tipoPrazo: 'V' });
  // The payment plan 28 matches the codigoPrazo of the term above, not its id, which is 1.
  const cliente = { razaoSocial: 'Farmácia São João', codigoPlanoPagamento: 28, statusAtivo: 0 };
  await insere('CLIENTE', { id: 5, ...cliente }, { id: 6, ...cliente });
  // Id 1 exists in two companies with different types, so a lookup that left out empresaId could
  // meet the wrong row.
  await insere(
    'promocao',
    { id: 1, empresaId: 1, descricao: 'Pacote de inverno', tipoPromocao: 'S' },
    { id: 1, empresaId: 2, tipoPromocao: 'A' },
    { id: 2, empresaId: 1, tipoPromocao: 'A' },
  );
  for (const clienteId of [5, 6]) {
    await insere('promocao_cliente', { clienteId, promocaoId: 1 }, { clienteId, promocaoId: 2 });
  }
  const daPromocao = { promocaoId: 1, empresaId: 1 };
  await insere('promocao_produto', { ...daPromocao, produtoId: 7 }, { ...daPromocao, produtoId: 8 });
  // Ties promotion 2 to table 11. That makes table 11 the one at which promotion 1 is no longer
  // offered.
  await insere('TABELA_PRECO_PROMOCAO', { idPromocao: 2, idCondicao: 11 });
  const { aba, pedidoUtil } = aberta;
  // Client and price table have to be set first: while detalhesPedido.falta() still names
  // something, choosing a closed promotion ends in a notice.
  await aba.touchCarregarDadosCliente(5);
  await aba.completarDadosUnidTabPrecoSelecionada(0, 10);
  const linha = {
    pedidoTempId: 1,
    pedidoTempMultiempresaId: 1,
    empresaId: 1,
    tabelaPrecoId: 10,
    quantidadeComprada: 1,
    valorLiquidoItem: 9,
  };
  const entra = async (...linhas: { produtoId: number; promocaoId?: number; kitId?: number }[]) => {
    // The rows go straight into the table, past the page, so the header is brought up to date
    // afterwards for the order to show them.
    await insere('item_pedido_temp', ...linhas.map((item) => ({ ...linha, ...item })));
    await pedidoUtil.atualizarCabecalhoPedidoTemp();
  };
  // The window of the kit, in which the seller takes it.
  const abreKit = vi.spyOn(TestBed.inject(JanelaService), 'abreJanela').mockImplementation(async () => {
    const doKit = { promocaoId: 1, kitId: 1 };
    await entra({ produtoId: 7, ...doKit }, { produtoId: 8, ...doKit });
    return undefined;
  });
  const promocoes = (tabelaPrecoId: number) => aba.promocoesDoPedido(5, { empresaId: 1, tabelaPrecoId });
  // Taken from the page's own query, so the tests choose a row just as the seller would get it; of
  // the two offered at table 10, type S is the closed one.
  const [fechada] = (await promocoes(10)).filter(({ tipoPromocao }) => tipoPromocao === 'S');
  return {
    ...aberta,
    entra,
    abreKit,
    promocoes,
    fechada,
    produtos: () => pedidoUtil.produtosInseridosPedido().map(({ id }) => id),
  };
}

const FECHADA = { promocaoId: 1, promocaoFechada: 1 };
/**
 * An order without a promotion holds 0 in both fields, the same values that salvarPartes writes
 * when a promotion ends.
 */
const NENHUMA = { promocaoId: 0, promocaoFechada: 0 };

it('a closed promotion brings its products, asks for those of others, and takes its own along', async () => {
  const { aba, celular, entra, fechada, pedidoUtil, produtos } = await abre();
  await entra({ produtoId: 3 });
  await aba.escolherPromocao(fechada);
  // No button is set, so the question about product 3 is not agreed to: the kit window is never
  // reached and the order keeps its line.
  expect([produtos(), pedidoUtil.pedidoTemp()]).toEqual([[3], expect.objectContaining(NENHUMA)]);
  celular.toques = ['Continuar'];
  await aba.escolherPromocao(fechada);
  // Product 3 went after 7 and 8 came in, and the promotion was saved last.
  expect([produtos(), pedidoUtil.pedidoTemp()]).toEqual([[7, 8], expect.objectContaining(FECHADA)]);
  await aba.escolherPromocao(undefined);
  // Again no button is set: giving up the promotion needs a yes of its own, and without it both
  // products and header stay.
  expect([produtos(), pedidoUtil.pedidoTemp()]).toEqual([[7, 8], expect.objectContaining(FECHADA)]);
  celular.toques = ['Excluir'];
  await aba.escolherPromocao(undefined);
  expect([produtos(), pedidoUtil.pedidoTemp()]).toEqual([[], expect.objectContaining(NENHUMA)]);
});

it('a closed promotion is not chosen when its kit is left without being taken', async () => {
  const { aba, abreKit, fechada, pedidoUtil } = await abre();
  // Nothing is added this time, which is how a window left without taking the kit looks to
  // PacoteFechado. The order is empty, so no question comes before it.
  abreKit.mockImplementation(async () => undefined);
  await aba.escolherPromocao(fechada);
  expect(pedidoUtil.pedidoTemp()).toMatchObject(NENHUMA);
});

it('another price table ends a closed promotion, if the seller agrees', async () => {
  const { aba, celular, fechada, pedidoUtil, produtos, promocoes } = await abre();
  await aba.escolherPromocao(fechada);
  await aba.completarDadosUnidTabPrecoSelecionada(0, 11);
  // The refusal stops the whole save: not just the promotion but table 10 stays too.
  expect(pedidoUtil.pedidoTemp()).toMatchObject({ ...FECHADA, tabelaPrecoId: 10 });
  celular.toques = ['Excluir'];
  await aba.completarDadosUnidTabPrecoSelecionada(0, 11);
  // Once agreed, the products, the promotion and the old table go in one step.
  expect([produtos(), pedidoUtil.pedidoTemp()]).toEqual([[], expect.objectContaining(NENHUMA)]);
  expect(pedidoUtil.pedidoTemp()).toMatchObject({ tabelaPrecoId: 11 });
  // Shows why the promotion had to end: table 11 offers promotion 2 and nothing else.
  expect(await promocoes(11)).toMatchObject([{ id: 2 }]);
});

it.each([
  { caso: 'has it too', tem: true, ficam: [7, 8], promocao: FECHADA },
  { caso: 'does not have it', tem: false, ficam: [], promocao: NENHUMA },
])('a closed promotion goes to the next client when he $caso', async ({ tem, ficam, promocao }) => {
  const { aba, banco, celular, fechada, pedidoUtil, produtos } = await abre();
  await insere('PRODUTO', { id: 7, nome: 'GORRO' }, { id: 8, nome: 'LUVA' });
  const estoque = { empresaId: 1, quantidade: 9 };
  await insere('estoque_lote', { ...estoque, produtoId: 7 }, { ...estoque, produtoId: 8 });
  const preco = { tabelaPrecoId: 10, empresaId: 1, precoProduto: 9 };
  await insere('TABELA_PRECO_PRODUTO', { ...preco, produtoId: 7 }, { ...preco, produtoId: 8 });
  await aba.escolherPromocao(fechada);
  // Done after the choice, and for client 6 alone, so the promotion is valid until the client
  // changes.
  if (!tem) await banco.executeSql('DELETE FROM promocao_cliente WHERE clienteId = 6 AND promocaoId = 1');
  celular.toques = ['Excluir os itens'];
  await aba.touchCarregarDadosCliente(6);
  expect([produtos(), pedidoUtil.pedidoTemp()]).toEqual([ficam, expect.objectContaining(promocao)]);
  // The notice of PacoteFechado.sai names the promotion. It has to appear when the promotion is
  // lost and must not when the next client has it too.
  expect(celular.avisos.some((aviso) => aviso.includes('Pacote de inverno'))).toBe(!tem);
});

it.each([
  { caso: 'the same client holds it', clienteId: 5, copiados: [7, 8], promocao: FECHADA },
  { caso: 'another client is an order of his own', clienteId: 6, copiados: [], promocao: NENHUMA },
])('the copy of a closed promotion for $caso', async ({ clienteId, copiados, promocao }) => {
  const { aba, fechada, pedidoUtil, produtos } = await abre();
  await aba.escolherPromocao(fechada);
  // Client 6 has promotion 1 as well, so his empty copy comes from the change of client and not
  // from a promotion he lacks.
  const cliente = (await TestBed.inject(ClienteRepository).findOne(clienteId))!;
  const { id } = await pedidoUtil.clonar(1, cliente, async ({ partes }) => ({ mudancas: {}, partes }));
  // The products and the header are read from the open order, so the copy must be opened before
  // they are compared.
  await pedidoUtil.abrePedidoSelecionado(id);
  expect([produtos(), pedidoUtil.pedidoTemp()]).toEqual([copiados, expect.objectContaining(promocao)]);
});

it('a closed promotion ends with its last product, and goes whole', async () => {
  const { aba, pedidoUtil, celular } = await abreAbaDoPedido(ItensPage, {
    emTipoIntegracao: 'PIRETH',
    toques: ['Excluir'],
  });
  // The order is saved as closed directly, without the kit window, since this test is about the
  // way out.
  await pedidoUtil.salvarPedidoTemp({ clienteId: 5, empresaId: 1, ...FECHADA }, [{ empresaId: 1 }]);
  await insere('promocao', { id: 1, empresaId: 1, descricao: 'Pacote', tipoPromocao: 'S' });
  const linha = { pedidoTempId: 1, pedidoTempMultiempresaId: 1, empresaId: 1, promocaoId: 1, kitId: 1 };
  await insere('item_pedido_temp', { ...linha, produtoId: 7 }, { ...linha, produtoId: 8 });
  // Product 8 alone is listed in the promotion, while both lines carry kitId 1. The kit is
  // expected to go whole all the same.
  await insere('promocao_produto', { promocaoId: 1, empresaId: 1, produtoId: 8 });
  await pedidoUtil.atualizarCabecalhoPedidoTemp();
  // One line is deleted, one question about the kit is asked, and both lines go together with the
  // promotion.
  await aba.touchDeletarProdutoSelecionado(pedidoUtil.produtosInseridosPedido()[0]);
  expect(celular.avisos).toEqual([expect.stringContaining('KIT')]);
  expect(pedidoUtil.produtosInseridosPedido()).toEqual([]);
  expect(pedidoUtil.pedidoTemp()).toMatchObject(NENHUMA);
});

it.each([
  { emTipoIntegracao: 'PIRETH', recusas: 3 },
  { emTipoIntegracao: 'SAP', recusas: 0 },
])(
  '$emTipoIntegracao: a closed promotion keeps products out on $recusas ways',
  async ({ emTipoIntegracao, recusas }) => {
    const { aba, celular, pedidoUtil } = await abreAbaDoPedido(CheckPage, {
      emTipoIntegracao,
    });
    // The order is marked as closed but gets no products, so a refusal cannot come from a line
    // that is already there.
    await pedidoUtil.salvarPedidoTemp({ clienteId: 5, empresaId: 1, ...FECHADA }, [{ empresaId: 1 }]);
    await aba.touchInserirItemPedido({ id: 3, nome: 'Soro' } as ProdutoListagemDto);
    await TestBed.inject(ImportaCotacao).importa();
    // The page is built by hand here, and inject() works in a constructor only within an injection
    // context.
    const itens = TestBed.runInInjectionContext(() => new ItensPage());
    const recusa = itens.fechado();
    // Two ways answer with a notice and the third with the text that fechado() returns, so they
    // are counted together: three for PIRETH, an empty list for SAP.
    expect([...celular.avisos, ...(recusa ? [recusa] : [])]).toEqual(
      Array(recusas).fill(expect.stringContaining('fechada')),
    );
  },
);

it('asks for the days of the instalments, but not at a cash term', async () => {
  const { aba, banco, celular, pedidoUtil } = await abreAbaDoPedido(TotaisPirethPage, { emTipoIntegracao: 'PIRETH' });
  const daTabela = { empresaId: 1, tabelaPrecoId: 10 };
  await insere('CLIENTE', { id: 5, razaoSocial: 'Farmácia São João' });
  await insere('PRODUTO', { id: 7, nome: 'Soro' });
  await insere('TABELA_PRECO', { id: 10, empresaId: 1 });
  await insere(
    'prazo',
    { ...daTabela, id: 31, codigoPrazo: 3, descricao: '30 dias', quantidadeDias: 30, quantidadeParcela: 1 },
    { ...daTabela, id: 32, codigoPrazo: 4, descricao: 'À vista', quantidadeDias: 0, quantidadeParcela: 1 },
  );
  // The codigoPrazo of a part holds the id of the term's row, 31 here and 32 below, not the term's
  // own codigoPrazo of 3 or 4.
  await pedidoUtil.salvarPedidoTemp({ clienteId: 5, ...daTabela }, [{ ...daTabela, codigoPrazo: 31 }]);
  await insere('item_pedido_temp', {
    ...{ ...daTabela, id: 1, pedidoTempId: 1, pedidoTempMultiempresaId: 1, produtoId: 7 },
    ...{ quantidadeComprada: 1, valor: 9, valorLiquidoItem: 9, valorSt: 0 },
  });
  await pedidoUtil.abrePedidoSelecionado(1);
  await aba.carregar();
  await aba.touchFinalizarPedido();
  // The 30-day term has no days typed in yet, so finishing stops at this notice.
  expect(celular.avisos).toEqual([expect.stringContaining('informar o parcelamento')]);
  aba.digitaTermo(0, '15');
  aba.calcularMediaPrazoDigitadoPireth();
  // The term changes after 15 days were typed, which leaves an instalment on the page that the
  // cash term has no use for.
  await pedidoUtil.salvarPedidoTemp({}, [{ codigoPrazo: 32 }]);
  await aba.touchFinalizarPedido();
  expect(pedidoUtil.pedidoTemp()).toMatchObject({ statusPedido: 0 });
  // The 15 days typed under the earlier term must not be stored as an instalment.
  expect(await banco.findGeneric('SELECT * FROM parcela_pedido_temp')).toEqual([]);
});

it('takes one character less than it says, in both notes', async () => {
  const { aba } = await abreAbaDoPedido(TotaisPirethPage, { emTipoIntegracao: 'PIRETH' });
  const ficam = (['observacao', 'observacao2'] as const).map(
    (campo) => aba.msgTamanhoMaximoTexto('x'.repeat(130), campo).length,
  );
  // From 130 characters 99 stay, one fewer than a cut at 100 would leave.
  expect(ficam).toEqual([99, 99]);
});
