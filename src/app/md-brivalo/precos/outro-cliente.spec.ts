/*
 * Checks against a test database what happens to an order when its client changes, when it is
 * copied for another client, and when the same client orders again. `abre` builds one fixture with
 * a chain (`REDE`) and a shop (`LOJA`) that differ in most of what a price or tax can depend on,
 * and returns helpers that work on it. The main test compares three ways to the same order:
 * entered for the shop, handed over to it, and copied for it. The helpers share the open order in
 * `pedidoUtil`: `custa` opens the order it is asked about, and `daALoja` changes whichever one is
 * open. The later tests alter the rows after `abre`, so that a price, right, promotion or stock is
 * gone by the time the order moves.
 */
import { TestBed } from '@angular/core/testing';
import { insere } from '../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto } from '../../../testes/abre-pedido-com-produto';
import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import { IntegracaoDaConta } from '../contrato/integracao-da-conta';
import type { TipoIntegracao } from '../integracoes/integracoes';
import { reais } from '../../public/util/reais';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { ClienteRepository } from '../repositories/cliente.repository';
import { type Destino, LinhasDoDestino } from '../repositories/linhas-do-destino';
import { CondicoesDaConta } from '../pages/pedido/base/condicoes-da-conta';
import { InsercaoDaConta } from './insercao-da-conta';

/** The ERPs, each with the flags under which the client weighs most. */
const CONTAS = {
  DEMONSTRACAO: {},
  BONTEL_WEB: { usaFaixa: true },
  HADREL_MULTI_EMPRESAS: {},
  IVRA: {},
  KALDOR: { usaBonificacao: true },
  KALDOR_MULTI_EMPRESAS: {},
  NEXILO: {},
  PC_SISTEMAS: {},
  PIRETH: {},
  QUARVO: { utilizaRegraPadraoQuarvo: true },
  QUEMBO_PROTHEUS: {},
  RUVENA: { calculaStIpiPesoProduto: true, usaPedidoNEmpresas: true },
  SANKHYA: { usaRegraVolumeSankhya: true, usaVerbaSankhya: true },
  SAP: { utilizaRegraZonaFranca: true },
  TEMBRA: {},
  VORLAN: {},
  WENDRO: {},
} satisfies Record<TipoIntegracao | 'DEMONSTRACAO', Partial<FlagsDaConta>>;

const [REDE, LOJA] = [5, 6];
/**
 * Each product has one part in `novoPedido`: 1 is plain, 2 gets a typed price, 3 the promotion, 4
 * is a bonus, 5 an exchange, 6 a super offer and 7 the kit. The expected lines and counts further
 * down rest on this allocation.
 */
const PRODUTOS = [1, 2, 3, 4, 5, 6, 7];
const [OFERTA, KIT] = [501, 700];

/** A chain and a shop: another tax class, state, price type and group, and only one of them is reimbursed. */
async function abre(emTipoIntegracao: string, flags: Partial<FlagsDaConta>) {
  // This brings the first client and product 1, which is why the loop below inserts rows only for
  // the products above 1. `casasDecimais` stands before the spread, so an account could still set
  // its own.
  const { pedidoUtil, avisos } = await abrePedidoComProduto({
    emTipoIntegracao,
    flags: { casasDecimais: 2, ...flags },
    cliente: { classificacaoFiscal: '1', tipoPreco: 1 },
    produto: { grupoIcmsSaida: '10', ipi: 5, pesoBruto: 0.3, fatorConversao: 2 },
  });
  // Given to both clients alike, so that the payment term is not what makes their prices differ.
  const comum = { codigoPlanoPagamento: 28, prazoIdEtico: 28, prazoIdGenerico: 28, clienteSt: 1 };
  const clientes = TestBed.inject(ClienteRepository);
  await clientes.update({ id: REDE, ...comum });
  await insere('CLIENTE', {
    id: LOJA,
    razaoSocial: 'Drogaria',
    uf: 'SC',
    classificacaoFiscal: '2',
    tipoPreco: 2,
    ...comum,
  });
  await insere('CLIENTE_VENDA_RESSARCIMENTO', { clienteId: REDE, empresaId: 1 });
  await insere('CLIENTE_GRUPO_CLIENTE', { clienteId: REDE, grupoClienteId: 3 }, { clienteId: LOJA, grupoClienteId: 7 });
  // Group 7 is the shop's, so this parameter concerns the new client and not the chain. The last
  // test deletes it again.
  await insere('parametros', { chave: 'GRUPOS_SEM_RENTABI', valor: '7' });
  await insere('cliente_endereco', { clienteId: REDE, uf: 'PR' }, { clienteId: LOJA, uf: 'SC' });
  await insere(
    'cliente_classificacao_fiscal',
    { clienteId: REDE, empresaId: 1, idNfCliente: 1 },
    { clienteId: LOJA, empresaId: 1, idNfCliente: 2 },
  );
  const prazo = { codigoPrazo: 28, descricao: '28 dias', quantidadeDias: 28, tipoPrazo: 'V', empresaId: 1 };
  await insere('prazo', { ...prazo, id: 1, tabelaPrecoId: 10, acrescimoPrazo: -2 });
  await insere('PRAZO_PAGAMENTO', { id: 28, codigoPrazo: 28, descricao: '28 dias', coeficiente: 1.02 });

  // The two clients differ in `mva` alone: 40 for the chain and 60 for the shop. On a net price of
  // 90 the shop pays 90 × 1.6 × 18 % − 90 × 12 % = 15.12, the chain 90 × 1.4 × 18 % − 90 × 12 % =
  // 11.88.
  const taxas = (mva: number) => ({ mva, aliquotaNormal: 18, aliquotaRetencao: 12 });
  await insere(
    'ALIQUOTA_ICMS',
    { classificacaoCliente: '1', grupoProduto: '10', ...taxas(40) },
    { classificacaoCliente: '2', grupoProduto: '10', ...taxas(60) },
  );
  for (const produtoId of PRODUTOS) {
    if (produtoId > 1) {
      const produto = { fabricanteId: 9, controlado: 0, percRessarcimento: 12, grupoIcmsSaida: '10', ipi: 5 };
      await insere('PRODUTO', {
        id: produtoId,
        nome: `PRODUTO ${produtoId}`,
        pesoBruto: 0.3,
        fatorConversao: 2,
        ...produto,
      });
      const preco = { produtoId, tabelaPrecoId: 10, empresaId: 1, percentualDesconto: 10, precoCusto: 20, comissao: 3 };
      // A price that differs by product and mostly does not end on a cent, so rounding is put to
      // the test: product 3 costs 30 + 3/7, about 30.43, and 27.39 less 10 %. Product 7 costs an
      // even 31, which is 27.90 less 10 %.
      await insere('TABELA_PRECO_PRODUTO', { ...preco, precoProduto: 30 + produtoId / 7 });
      await insere('estoque_lote', { produtoId, empresaId: 1, quantidade: 900, lote: 'A1' });
    }
    await insere('PRODUTO_CLASSIFICACAO_FISCAL', { produtoId, idNfProduto: 2 });
    const doProduto = { produtoId, empresaId: 1 };
    // The same 40 and 60 are written to several tax tables, each with its own key for the client:
    // his tax class here, his state or his fiscal group in the others. One fixture can so serve
    // all accounts of `CONTAS`.
    await insere(
      'SBT_SANKHYA',
      { ...doProduto, classificacaoCliente: '1', ...taxas(40) },
      { ...doProduto, classificacaoCliente: '2', ...taxas(60) },
    );
    await insere('SBT_PC_SISTEMAS', { ...doProduto, uf: 'PR', ...taxas(40) }, { ...doProduto, uf: 'SC', ...taxas(60) });
  }
  // The position gives the figure: the chain's group 1 comes at `i` = 0 with 40, the shop's group
  // 2 at `i` = 1 with 60. The order of this list must therefore match the two clients' groups
  // above.
  for (const [i, idNfCliente] of [1, 2].entries()) {
    const grupos = { empresaId: 1, idNfCliente, idNfProduto: 2 };
    await insere('SBT_KALDOR', { ...grupos, ...taxas(40 + 20 * i) });
    const daRetencao = { codFilial: 1, baseIcmsRet: 40 + 20 * i, aliquotaIcmsRet: 18, aliquotaIcms: 12 };
    await insere('SBT_VORLAN_TRIBUTACAO', { ...grupos, ...daRetencao });
  }

  // Half a cent decides about the discount of the second price.
  const precos = { preco_venda1: 23.28, preco_venda2: 23.8, preco_venda3: 24, desconto_comercial: 7.5 };
  // 23.8 less 7.5 % is 22.015, which lies exactly between two cents.
  await insere('promocao', { id: OFERTA, empresaId: 1, descricao: 'OFERTA', tipoPromocao: 'A', ...precos });
  const daOferta = { promocaoId: OFERTA, empresaId: 1, produtoId: 3, brinde: 'N' };
  // With a price of 0 the promotion has none of its own, and its 15 % come off the table's price:
  // 30.43 becomes 25.87, against 27.39 without it. Tests that need a fixed promotion price update
  // row 70.
  await insere('promocao_produto', { ...daOferta, id: 70, precoProduto: 0, percentualDesconto: 15 });
  // Both clients get the promotion and the term, so in the main test nobody loses a right. A test
  // about lost rights deletes the shop's rows from `cliente_promocao` first.
  for (const clienteId of [REDE, LOJA]) {
    await insere('cliente_promocao', { clienteId, promocaoId: OFERTA, tabelaPrecoId: 10 });
    await insere('promocao_cliente', { clienteId, promocaoId: OFERTA });
    await insere('PRAZO_CLIENTE', { clienteId, codigoPrazo: 28 });
  }
  await insere('promocao', { id: KIT, empresaId: 1, descricao: 'KIT', tipoPromocao: 'F' });
  // 20 less 10 % is 18, the price that `novoPedido` hands over as typed when it inserts the kit.
  const doKit = { promocaoId: KIT, empresaId: 1, produtoId: 7, precoProduto: 20, percentualDesconto: 10 };
  await insere('promocao_produto', { ...doKit, brinde: 'N' });
  // A larger quantity fixes the price of its product, but not in the kit.
  const sql = TestBed.inject(SQLiteBrivaloProvider);
  // Has to follow the loop that creates the row. `entra` sells 10 units, which reach the quantity
  // of 5, so product 7 costs 25 on its own and 18 in the kit.
  await sql.executeSql('UPDATE TABELA_PRECO_PRODUTO SET quantidade1 = 5, precoFixo1 = 25 WHERE produtoId = 7');
  await insere('TABELA_PRECO_SO', { id: 90, empresaId: 1, dataHoraFim: '2999-01-01', restringeCliente: 0 });
  await insere('tabela_preco_produto_so', { produtoId: 6, tabelaPrecoId: 90, empresaId: 1, precoProduto: 17 });

  const insercaoDaConta = TestBed.inject(InsercaoDaConta);
  /** As a seller would: the quantity, then the promotion or a price where the window lets him. */
  async function entra(id: number, { destino = 'venda' as Destino, preco = 0, comOferta = false } = {}) {
    // The insertion is made anew for each line and for its destination, so it works on the order
    // that is open at that moment.
    const insercao = await insercaoDaConta.insercao(insercaoDaConta.doDestino(destino));
    const { passos } = insercao;
    // Table 90 is the one under which product 6 is listed as a super offer. `carregarProduto`
    // gives undefined for a product that is not on the device, so the assertion holds only for ids
    // from `PRODUTOS`.
    const dados = (await passos.carregarProduto({ id, nome: '', tabelaPrecoId: 90 }, destino))!;
    let item = passos.digita(passos.comeca(dados, passos.linhaInicial(dados)!), 'quantidadeInserida', 10);
    // Takes the first promotion that was read, so `comOferta` makes sense only for a product that
    // has one, here product 3. The choice comes before the price, because `escolhePromocao`
    // calculates the item anew and would drop what was typed.
    if (comOferta) item = passos.escolhePromocao(item, dados.promocoes[0].tipo, dados.promocoes[0]);
    // Whether a price may be typed depends on the account, the client and the promotion just
    // chosen. Where it is not allowed, the given price is passed over without an error and the
    // line goes in at its own; a `preco` of 0 means that none is typed.
    const livre = item.campos.descontoEPrecoHabilitados && !passos.regras.grupoBarrado(dados);
    await insercao.insere(preco && livre ? passos.digita(item, 'precoVenda', preco) : item);
  }

  // Read once for each `abre` and shared by `daALoja` and `clonaParaALoja`, so both ways to the
  // shop follow the same conditions.
  const condicoes = await TestBed.inject(CondicoesDaConta).atuais();
  return {
    banco: sql,
    avisos,
    pedidoUtil,
    entra,
    async novoPedido(clienteId: number): Promise<number> {
      pedidoUtil.novoPedido();
      // An account without a choice of term in the header starts with 0 there instead of 28, as
      // its own window would leave it.
      const { escolhePrazoNoCabecalho } = TestBed.inject(IntegracaoDaConta).atual;
      const prazos = { codigoPrazo: escolhePrazoNoCabecalho ? 28 : 0, codigoPrazoEtico: 28 };
      await pedidoUtil.salvarPedidoTemp({ clienteId, clienteIdStr: String(clienteId), ...prazos }, [
        { empresaId: 1, tabelaPrecoId: 10 },
      ]);
      await entra(1);
      // The table asks 30.29 and allows 10 %, which ends at about 27.26. So 27.97 is a discount of
      // some 7.7 % that the seller may give, until a test lowers the maximum.
      await entra(2, { preco: 27.97 });
      await entra(3, { comOferta: true });
      await entra(4, { destino: 'bonificacao' });
      await entra(5, { destino: 'troca' });
      await entra(6, { destino: 'superOferta' });
      const doKit = {
        produto: { id: 7, nome: '' },
        quantidade: 10,
        precoDoKit: 20,
        digitado: { descontoInserido: 10, precoVenda: 18 },
      };
      const kit = { id: KIT, empresaId: 1, itens: [doKit] };
      // An empty list means that nothing of the kit was refused. Without this check a missing kit
      // would show only later, as a wrong number of lines.
      expect(await (await insercaoDaConta.insercao()).inserirKit(kit)).toEqual([]);
      // Comes after all the lines, since the totals that `custa` compares are those of the header.
      await pedidoUtil.atualizarCabecalhoPedidoTemp();
      return pedidoUtil.pedidoTemp()!.id;
    },
    /** As the header does once he was chosen. */
    async daALoja(): Promise<void> {
      // Works on the open order. A test that has looked at a copy in between must open the
      // original again, or the copy would change hands.
      const [cliente, pedido] = [(await clientes.findOne(LOJA))!, pedidoUtil.pedidoTemp()];
      const anterior = { pedido, partes: pedidoUtil.pedidosTempMultiempresa(), comItens: true };
      // The conditions for the new client are worked out from the order as it was, and saved
      // together with him in the next step. `comItens` tells that there are lines already.
      const { mudancas, partes } = await condicoes.cabecalho(cliente, anterior);
      await pedidoUtil.selecionandoNovoCliente(cliente, mudancas, partes);
    },
    async clonaParaALoja(pedidoId: number) {
      const cliente = (await clientes.findOne(LOJA))!;
      return pedidoUtil.clonar(pedidoId, cliente, ({ pedido, partes }) =>
        condicoes.cabecalho(cliente, { pedido, partes, comItens: true }),
      );
    },
    /** All that is charged, whatever the rows are called. */
    async custa(pedidoId: number, ...destinos: Destino[]) {
      // Opening the order is a side effect that several tests rely on: they call `custa` for that
      // alone and drop its result.
      await pedidoUtil.abrePedidoSelecionado(pedidoId);
      const { clienteId, codigoPrazo, valorTotal, valorSt, verbaGerada, verbaConsumida } = pedidoUtil.pedidoTemp()!;
      const linhas = await TestBed.inject(LinhasDoDestino).doPedido(pedidoId);
      // The ids of the line, the order and its part are left out, since they differ between any
      // two orders. All other columns stay in, so `toEqual` also notices a difference that does
      // not touch the price. Without `destinos` every line counts.
      return {
        pedido: { clienteId, codigoPrazo, valorTotal, valorSt, verbaGerada, verbaConsumida },
        linhas: linhas
          .filter(({ destino }) => !destinos.length || destinos.includes(destino))
          .map(({ destino, linha: { id, pedidoTempId, pedidoTempMultiempresaId, ...linha } }) => ({
            destino,
            ...linha,
          })),
      };
    },
  };
}

describe('An order costs what it costs whoever buys it, in', () => {
  // `CONTAS` must have an entry for each `TipoIntegracao`, or it does not compile, so a new
  // integration cannot be left out of this test.
  it.each(Object.entries(CONTAS))('%s', async (emTipoIntegracao, flags) => {
    const { novoPedido, daALoja, clonaParaALoja, custa } = await abre(emTipoIntegracao, flags);
    const daRede = await novoPedido(REDE);
    const antes = await custa(daRede);
    const copia = await clonaParaALoja(daRede);
    // Makes the chain's order the open one again before `daALoja` changes it.
    await custa(daRede);
    await daALoja();
    const daLoja = await custa(await novoPedido(LOJA));
    // Products 1 to 6 and the one product of the kit. A line that an account refused would
    // otherwise be missing on both sides and go unnoticed.
    expect(daLoja.linhas).toHaveLength(7);
    // The taxes of one ERP do not ask for the client.
    if (emTipoIntegracao !== 'QUEMBO_PROTHEUS') expect(daLoja.pedido.valorTotal).not.toBe(antes.pedido.valorTotal);
    expect(await custa(daRede)).toEqual(daLoja);
    expect(copia.semDireito).toEqual([]);
    // The lines are compared for sales and bonuses alone, so this says nothing about exchanges and
    // super offers in a copy. The header is compared in full.
    expect(await custa(copia.id, 'venda', 'bonificacao')).toEqual({
      ...daLoja,
      linhas: daLoja.linhas.filter(({ destino }) => destino === 'venda' || destino === 'bonificacao'),
    });
  });
});

it('a client does not get what only the former one may buy, and the seller can tell him before', async () => {
  const { banco, pedidoUtil, entra, daALoja, clonaParaALoja } = await abre('DEMONSTRACAO', {});
  const fechada = { empresaId: 1, dataHoraFim: '2999-01-01', restringeCliente: 1, acessivelOutrasCondicoes: 1 };
  await insere('TABELA_PRECO', { id: 12, descricao: 'REDES', negociaDesconto: 1, ...fechada });
  await insere('CLIENTE_TABELA_PRECO', { clienteId: REDE, tabelaPrecoId: 12, empresaId: 1 });
  await insere('TABELA_PRECO_PRODUTO', { produtoId: 2, tabelaPrecoId: 12, empresaId: 1, precoProduto: 20 });
  // Without its row in table 10, product 2 can be sold from table 12 alone, which is restricted to
  // the chain. `linhaInicial` therefore opens it there, although the order is on table 10.
  await banco.executeSql('DELETE FROM TABELA_PRECO_PRODUTO WHERE produtoId = 2 AND tabelaPrecoId = 10');
  await banco.executeSql('DELETE FROM cliente_promocao WHERE clienteId = ?', [LOJA]);
  pedidoUtil.novoPedido();
  await pedidoUtil.salvarPedidoTemp({ clienteId: REDE, clienteIdStr: '5' }, [{ empresaId: 1, tabelaPrecoId: 10 }]);
  await entra(1);
  await entra(2);
  await entra(3, { comOferta: true });
  // A kit is bought whole or not at all.
  await insere('promocao', { id: OFERTA, empresaId: 2, descricao: 'A DA FILIAL', tipoPromocao: 'A' });
  for (const produtoId of [4, 5]) await entra(produtoId);
  // Turns two plain lines into a kit directly in the database. Product 4 then gets the chain's
  // table, so product 5, which the shop could buy by itself, has to go because its kit is broken.
  await banco.executeSql(`UPDATE item_pedido_temp SET promocaoId = ${KIT}, kitId = ${KIT} WHERE produtoId IN (4, 5)`);
  await banco.executeSql(
    `UPDATE item_pedido_temp SET tabelaPrecoId = 12, tabelaPrecoNomeStr = 'REDES' WHERE produtoId = 4`,
  );
  await entra(6);
  const permitidos = [1, 2, 3, 4, 5].map((produtoId) => ({ produtoId }));
  // Product 6 is permitted to the chain by name. The others get rows without a client, so that the
  // permission takes away product 6 and nothing else.
  await insere('PERMISSAO_VENDA_CLIENTE', { produtoId: 6, clienteId: REDE }, ...permitidos);
  await pedidoUtil.atualizarCabecalhoPedidoTemp();

  const semDireito = [
    { nome: 'PRODUTO 2', por: 'Tabela de preço REDES' },
    { nome: 'PRODUTO 3', por: 'Promoção OFERTA' },
    { nome: 'PRODUTO 4', por: 'Tabela de preço REDES' },
    { nome: 'PRODUTO 5', por: 'Produto do kit KIT' },
    { nome: 'PRODUTO 6', por: 'Sem permissão de venda' },
  ];
  const partes = pedidoUtil.pedidosTempMultiempresa();
  // Asks in advance and must change nothing: all six lines are still there afterwards. The copy
  // has to report the same list, in the same order.
  expect(await pedidoUtil.semDireito({ clienteId: LOJA }, partes)).toEqual(semDireito);
  const inseridos = () => pedidoUtil.produtosInseridosPedido().map(({ produtoId }) => produtoId);
  expect(inseridos()).toEqual([1, 2, 3, 4, 5, 6]);

  const copia = await clonaParaALoja(pedidoUtil.pedidoTemp()!.id);
  expect(copia.semDireito).toEqual(semDireito);
  await daALoja();
  expect(inseridos()).toEqual([1]);
  await pedidoUtil.abrePedidoSelecionado(copia.id);
  expect(inseridos()).toEqual([1]);
});

it('a client without the promotion that a list brought gets the line without it, and the former one has it back', async () => {
  const { banco, pedidoUtil, daALoja, clonaParaALoja, custa } = await abre('SAP', {});
  await banco.executeSql('DELETE FROM cliente_promocao WHERE clienteId = ?', [LOJA]);
  pedidoUtil.novoPedido();
  await pedidoUtil.salvarPedidoTemp({ clienteId: REDE, clienteIdStr: '5' }, [{ empresaId: 1, tabelaPrecoId: 10 }]);
  const daLista = { promocaoOfertadaId: OFERTA, empresaOfertadaId: 1, quantidadeOfertada: 1 };
  const insercao = await TestBed.inject(InsercaoDaConta).insercao();
  // The promotion comes with the listed product here and is not chosen by the seller. That decides
  // the outcome: a line whose promotion he chose is dropped with it, as in the test before, while
  // this one stays at the table's price.
  await insercao.inserirItens([{ produto: { id: 3, nome: '', ...daLista }, quantidade: 10 }]);
  const { id } = pedidoUtil.pedidoTemp()!;
  const linha = async (pedidoId: number) => (await custa(pedidoId)).linhas;
  const antes = await linha(id);
  expect(antes).toMatchObject([{ valorLiquidoItem: 25.87, promocaoCmvId: OFERTA }]);
  const copia = await clonaParaALoja(id);
  expect(copia.semDireito).toEqual([{ nome: `PRODUTO 3: entra a ${reais(27.39)}`, por: 'Promoção OFERTA' }]);
  const semPromocao = [{ valorLiquidoItem: 27.39, promocaoCmvId: 0 }];
  expect(await linha(copia.id)).toMatchObject(semPromocao);
  // Opens the original again, because reading the copy's lines has made the copy the open order.
  await linha(id);
  await daALoja();
  expect(await linha(id)).toMatchObject(semPromocao);
  // Back to the chain, the line must equal the first one in every compared column. That works only
  // if it still knows the promotion it was listed with while it is sold without it.
  await pedidoUtil.selecionandoNovoCliente((await TestBed.inject(ClienteRepository).findOne(REDE))!);
  expect(await linha(id)).toEqual(antes);
});

it('whoever orders the same again has it at the same prices, but for a promotion that he has lost', async () => {
  const { banco, pedidoUtil, novoPedido, custa } = await abre('SAP', {});
  const pedidoTempId = await novoPedido(REDE);
  const antes = await custa(pedidoTempId, 'venda');
  // Every table price rises by 5, so the equality at the end can hold only if the copy takes its
  // prices from the stored lines and not from today's rows.
  await banco.executeSql('UPDATE TABELA_PRECO_PRODUTO SET precoProduto = precoProduto + 5');
  await banco.executeSql('DELETE FROM cliente_promocao');
  const rede = pedidoUtil.cliente()!;
  // The same client keeps his header: no changes, and the parts as they were.
  const copia = await pedidoUtil.clonar(pedidoTempId, rede, async ({ partes }) => ({ mudancas: {}, partes }));
  expect(copia.semDireito).toEqual([{ nome: 'PRODUTO 3', por: 'Promoção OFERTA' }]);
  expect((await custa(copia.id, 'venda')).linhas).toEqual(antes.linhas.filter(({ produtoId }) => produtoId !== 3));
});

it('whoever gets a copy has it at the same prices, also those that no discount gives', async () => {
  const { banco, pedidoUtil, entra, clonaParaALoja, custa } = await abre('DEMONSTRACAO', {});
  await banco.executeSql('UPDATE promocao_produto SET precoProduto = 20 WHERE id = 70');
  pedidoUtil.novoPedido();
  await pedidoUtil.salvarPedidoTemp({ clienteId: REDE, clienteIdStr: '5' }, [{ empresaId: 1, tabelaPrecoId: 10 }]);
  await entra(3, { comOferta: true });
  await entra(7);
  const pedidoTempId = pedidoUtil.pedidoTemp()!.id;
  // Both fixed prices change after the order was made, the promotion's from 20 to 22 and the
  // quantity price from 25 to 27.5. The copy must show the old ones: 20 less 15 % is 17, and 25
  // stays 25.
  await banco.executeSql('UPDATE promocao_produto SET precoProduto = 22');
  await banco.executeSql('UPDATE TABELA_PRECO_PRODUTO SET precoFixo1 = 27.5 WHERE produtoId = 7');
  const copia = await clonaParaALoja(pedidoTempId);
  expect((await custa(copia.id)).linhas).toMatchObject([
    { produtoId: 3, valor: 20, valorLiquidoItem: 17 },
    { produtoId: 7, valor: 25, valorLiquidoItem: 25 },
  ]);
});

it('kits and baskets go with the order, but for a basket that was sent and what was asked for the former client', async () => {
  const { banco, pedidoUtil, novoPedido, daALoja } = await abre('VORLAN', {});
  const pedidoTempId = await novoPedido(REDE);
  const cesta = { pedidoTempId, clienteId: REDE, vendedorId: 57, empresaId: 1 };
  // Basket 1 is still open and goes to the shop; basket 2 stands for the one that was sent and
  // must keep its client, seller and taxes.
  await insere('pedido_temp_ol', { ...cesta, id: 1, statusPedido: 2 }, { ...cesta, id: 2, statusPedido: 1 });
  const doOperador = { valor: 50, percDescontoAplicado: 10, valorLiquidoItem: 45 };
  const naCesta = { pedidoTempId, produtoId: 1, quantidadeComprada: 10, ...doOperador, valorSt: 1 };
  await insere(
    'item_pedido_temp_ol',
    { ...naCesta, pedidoTempOlId: 1, exportado: 1 },
    { ...naCesta, pedidoTempOlId: 2, exportado: 1 },
  );
  await insere('pedido_negociacao_temp', { pedidoTempId, clienteId: REDE, statusPedido: 2 });
  await insere('assinatura_digital_pedido_temp', { pedidoTempId, imagem: 'da rede' });
  const kit = { pedidoTempId, empresaId: 1, tabelaPrecoId: 10, valorTotalBruto: 1 };
  // The shop has the term of 28 days but none of 90, so K1 goes along and K2 does not.
  await insere(
    'KIT_PEDIDO_TEMP',
    { ...kit, cod_cond: 'K1', codigoPrazo: 28 },
    { ...kit, cod_cond: 'K2', codigoPrazo: 90, prazoDescricaoStr: '90 dias' },
  );
  const noKit = { pedidoTempId, produtoId: 1, quantidadeComprada: 10, valor: 100, valorLiquidoItem: 90, valorSt: 1 };
  await insere('ITEM_KIT_PEDIDO_TEMP', { ...noKit, cod_cond: 'K1' }, { ...noKit, cod_cond: 'K2' });

  await daALoja();
  // The seller changes after the client, and the open basket has to follow him too, while the sent
  // one stays with 57.
  await pedidoUtil.salvarPedidoTemp({ vendedorId: 58 }, pedidoUtil.pedidosTempMultiempresa());
  // 90 × 1.6 × 18 % less 90 × 12 %.
  const st = 15.12;
  expect(await banco.findGeneric('SELECT clienteId, vendedorId FROM pedido_temp_ol')).toEqual([
    { clienteId: LOJA, vendedorId: 58 },
    { clienteId: REDE, vendedorId: 57 },
  ]);
  // The basket's net price is 45, half of 90, so its tax is half as well: 7.56. `exportado` is
  // emptied because the line has changed since it was exported.
  expect(await banco.findGeneric('SELECT valorSt, exportado FROM item_pedido_temp_ol')).toEqual([
    { valorSt: st / 2, exportado: null },
    { valorSt: 1, exportado: 1 },
  ]);
  expect(await banco.findGeneric('SELECT clienteId FROM pedido_negociacao_temp')).toEqual([{ clienteId: REDE }]);
  expect(await banco.findGeneric('SELECT id FROM assinatura_digital_pedido_temp')).toEqual([]);
  const kits = `SELECT kit.cod_cond, valorSt, valorTotalBruto
                  FROM KIT_PEDIDO_TEMP kit JOIN ITEM_KIT_PEDIDO_TEMP item ON item.cod_cond = kit.cod_cond`;
  // Ten units at 90 plus 15.12 of tax make 1051.20, so the kit's total is worked out again from
  // the new tax.
  expect(await banco.findGeneric(kits)).toEqual([{ cod_cond: 'K1', valorSt: st, valorTotalBruto: 1051.2 }]);
});

it('a client of the second company alone takes its lines, under a key of his own', async () => {
  const { banco, pedidoUtil, entra, daALoja } = await abre('DEMONSTRACAO', { utilizaClienteEmpresa: true });
  await insere('empresa', { id: 2, razaoSocial: 'Filial', fantasia: 'Filial' });
  const aberta = { dataHoraFim: '2999-01-01', restringeCliente: 0, acessivelOutrasCondicoes: 0 };
  await insere('TABELA_PRECO', { id: 20, empresaId: 2, ...aberta });
  await insere('TABELA_PRECO_PRODUTO', { produtoId: 2, tabelaPrecoId: 20, empresaId: 2, precoProduto: 10 });
  await insere('estoque_lote', { produtoId: 2, empresaId: 2, quantidade: 900 });
  // Leaves product 2 to the second company, so the order has one line in each: product 1 in
  // company 1 and product 2 in company 2.
  await banco.executeSql('DELETE FROM TABELA_PRECO_PRODUTO WHERE produtoId = 2 AND tabelaPrecoId = 10');
  await insere('cliente_empresa', { clienteId: LOJA, empresaId: 2 });
  pedidoUtil.novoPedido();
  await pedidoUtil.salvarPedidoTemp({ clienteId: REDE, clienteIdStr: '5' }, [
    { empresaId: 1, tabelaPrecoId: 10 },
    { empresaId: 2, tabelaPrecoId: 20 },
  ]);
  // The typed price leaves a row in `verba_retida` for company 1. It must go together with that
  // company's part, or budget would stay held for a line that no longer exists.
  await entra(1, { preco: 50 });
  await entra(2);
  await pedidoUtil.atualizarCabecalhoPedidoTemp();
  const [{ pedidoZeltUUID }] = pedidoUtil.pedidosTempMultiempresa();
  expect(await banco.findGeneric('SELECT empresaId FROM verba_retida')).toEqual([{ empresaId: 1 }]);

  await daALoja();
  expect(pedidoUtil.pedidosTempMultiempresa()).toMatchObject([{ empresaId: 2, tabelaPrecoId: 20 }]);
  expect(pedidoUtil.pedidosTempMultiempresa()[0].pedidoZeltUUID).not.toBe(pedidoZeltUUID);
  expect(pedidoUtil.produtosInseridosPedido()).toMatchObject([{ produtoId: 2, empresaId: 2 }]);
  // The header moves to the remaining company and its table, and counts what is left: 10 units at
  // 10 make 100.
  expect(pedidoUtil.pedidoTemp()).toMatchObject({ empresaId: 2, tabelaPrecoId: 20, valorTotal: 100 });
  expect(await banco.findGeneric('SELECT empresaId FROM verba_retida')).toEqual([]);
});

it('a copy has what the stock covers, and no discount that is too large by now', async () => {
  const { banco, pedidoUtil, novoPedido, custa } = await abre('NEXILO', { validaEstoque: true });
  const pedidoTempId = await novoPedido(REDE);
  const antes = await custa(pedidoTempId, 'venda');
  // Product 1 has 6 left of the 10 ordered and is cut, product 3 has nothing and is dropped, and
  // the others have enough.
  await banco.executeSql(
    'UPDATE estoque_lote SET quantidade = CASE produtoId WHEN 1 THEN 6 WHEN 3 THEN 0 ELSE 900 END',
  );
  // The maximum falls to 2 %, below the 7.7 % or so that the typed 27.97 stands for, so the line
  // is refused and not raised to a price nobody agreed on.
  await banco.executeSql(
    'UPDATE TABELA_PRECO_PRODUTO SET percentualDesconto = 2, precoProduto = 50 WHERE produtoId = 2',
  );
  const rede = pedidoUtil.cliente()!;
  const copia = await pedidoUtil.clonar(pedidoTempId, rede, async ({ partes }) => ({ mudancas: {}, partes }));
  expect(copia.semDireito).toEqual([
    { nome: 'DIPIRONA: 6 de 10', por: 'Quantidade cortada ao estoque' },
    { nome: 'PRODUTO 2', por: 'Desconto acima do máximo de hoje' },
    { nome: 'PRODUTO 3', por: 'Sem estoque' },
  ]);
  const daCopia = (await custa(copia.id, 'venda')).linhas;
  // The sales lines come in the order of entry: products 1, 2, 3 and 7. The two places left empty
  // are the lines that the copy must not have.
  const [dipirona, , , kit] = antes.linhas;
  expect(daCopia).toMatchObject([
    { produtoId: 1, quantidadeComprada: 6, valorLiquidoItem: dipirona.valorLiquidoItem },
    { produtoId: 7, quantidadeComprada: 10, valorLiquidoItem: kit.valorLiquidoItem },
  ]);
});

it('what the stock cuts below the quantity of a price costs in a copy what it costs a new order', async () => {
  const { banco, pedidoUtil, entra, custa } = await abre('DEMONSTRACAO', { validaEstoque: true });
  // Both prices now hold from 8 units on. The order of 10 reaches that, but the 4 that the stock
  // leaves do not, so the copy falls back to 27.39 and 27.90.
  await banco.executeSql('UPDATE promocao_produto SET precoProduto = 20, quantidadeCombo = 8 WHERE id = 70');
  await banco.executeSql('UPDATE TABELA_PRECO_PRODUTO SET quantidade1 = 8 WHERE produtoId = 7');
  const comeca = () => {
    pedidoUtil.novoPedido();
    return pedidoUtil.salvarPedidoTemp({ clienteId: REDE, clienteIdStr: '5' }, [{ empresaId: 1, tabelaPrecoId: 10 }]);
  };
  await comeca();
  await entra(3, { comOferta: true });
  await entra(7);
  const pedidoTempId = pedidoUtil.pedidoTemp()!.id;
  expect((await custa(pedidoTempId)).linhas).toMatchObject([{ promocaoCmvId: OFERTA, valor: 20 }, { valor: 25 }]);
  await banco.executeSql('UPDATE estoque_lote SET quantidade = 4');
  const rede = (await TestBed.inject(ClienteRepository).findOne(REDE))!;
  const copia = await pedidoUtil.clonar(pedidoTempId, rede, async ({ partes }) => ({ mudancas: {}, partes }));
  // Any white space becomes a plain blank, since formatted money may have a non-breaking one after
  // the currency sign.
  expect(copia.semDireito.map(({ nome }) => nome.replace(/\s/g, ' '))).toEqual([
    'PRODUTO 3: 4 de 10, a R$ 27,39',
    'PRODUTO 7: 4 de 10, a R$ 27,90',
  ]);
  const daCopia = await custa(copia.id);
  await comeca();
  const insercao = await TestBed.inject(InsercaoDaConta).insercao();
  await insercao.inserirItens([3, 7].map((id) => ({ produto: { id, nome: '' }, quantidade: 4 })));
  // The fresh order asks for 4 units without a promotion, and the copy must match it in all
  // compared columns, so nothing of the old promotion or quantity price may linger in a line.
  expect(daCopia.linhas).toEqual((await custa(pedidoUtil.pedidoTemp()!.id)).linhas);
});

it.each([
  { ha: 10, ficam: { venda: 10 } },
  { ha: 13, ficam: { venda: 10, bonificacao: 3 } },
  { ha: 7, ficam: { venda: 7 } },
])('of $ha units a copy sells what it can, and gives what is left', async ({ ha, ficam }) => {
  const { banco, pedidoUtil, entra, clonaParaALoja } = await abre('DEMONSTRACAO', { validaEstoque: true });
  pedidoUtil.novoPedido();
  await pedidoUtil.salvarPedidoTemp({ clienteId: REDE, clienteIdStr: '5' }, [{ empresaId: 1, tabelaPrecoId: 10 }]);
  await entra(4);
  await entra(4, { destino: 'bonificacao' });
  // Both lines draw on the same stock, and the sale is served first: of 13 units it takes 10 and
  // leaves 3 for the bonus. With 10 or 7 nothing is left, and the bonus line is missing instead of
  // standing there with 0.
  await banco.executeSql('UPDATE estoque_lote SET quantidade = ?', [ha]);
  const copia = await clonaParaALoja(pedidoUtil.pedidoTemp()!.id);
  const linhas = await TestBed.inject(LinhasDoDestino).doPedido(copia.id);
  expect(Object.fromEntries(linhas.map(({ destino, linha }) => [destino, linha.quantidadeComprada]))).toEqual(ficam);
});

it('tells the seller that a client who may not negotiate has not what he had typed for the former one', async () => {
  const { avisos, novoPedido, daALoja } = await abre('HADREL_MULTI_EMPRESAS', {});
  await novoPedido(REDE);
  await daALoja();
  expect(avisos.at(-1)).toContain('Os preços seguem o cliente, sem o que você negociou: de ');
});

it.each([{ concedido: false }, { concedido: true }])(
  'the next client has the price of a line, unless it was granted to the former one: $concedido',
  async ({ concedido }) => {
    const { banco, novoPedido, daALoja, custa } = await abre('SANKHYA', {});
    // Takes away the entry for the shop's group 7 as well, so that the two cases differ in the
    // negotiation alone.
    await banco.executeSql('DELETE FROM parametros');
    const pedidoTempId = await novoPedido(REDE);
    const negociacao = { id: 1, pedidoTempId, clienteId: REDE, statusPedido: concedido ? 1 : 2 };
    await insere('pedido_negociacao_temp', negociacao);
    await insere('item_pedido_negociacao_temp', {
      pedidoNegociacaoTempId: 1,
      pedidoTempId,
      produtoId: 2,
      valorLiquidoItem: 27.97,
    });
    await daALoja();
    const linha = (await custa(pedidoTempId, 'venda')).linhas.find(({ produtoId }) => produtoId === 2);
    // The typed 27.97 goes along to the shop when the request was not granted. Once it was, the
    // price belongs to the chain, and the shop's line must show another one.
    expect(linha?.valorLiquidoItem === 27.97).toBe(!concedido);
  },
);
