/*
 * Holds the paper of an order against the bodies that go to the server for the same order.
 * `fazPedido` stores an order through the app's own utilities and the tables, `corposDe` builds
 * what would be sent, and `PedidoEmDocumento` builds the paper. The two must agree on quantities
 * and on the total, while the texts that only the paper has are listed in each case. The later
 * tests look at single header entries in the same way.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../testes/celular-de-teste';
import { ServidorFalso } from '../../../testes/servidor-falso';
import { comValor } from '../../public/arquivos/documento';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { Relogio } from '../../public/relogio';
import { soma } from '../../public/util/soma';
import { corpoDoPedido, corpoDoSubpedido } from '../envio/corpo-do-pedido';
import { LeitorDoPedido } from '../envio/leitor-do-pedido';
import type { LinhaDe, TabelaDeVendas } from '../model/linha';
import type { PedidoTempModel, PedidoTempMultiEmpresaModel } from '../model/pedido.model';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { SubpedidosRepository } from '../repositories/subpedidos.repository';
import { PedidoUtil } from '../util/pedido.util';
import { PedidoEmDocumento } from './pedido-em-documento';

/**
 * Rows by sales table, with only the fields that a case cares about.
 */
type Linhas = { [T in TabelaDeVendas]?: Partial<LinhaDe<T>>[] };

/**
 * Both companies share the price table 10, so a case that wants another one has to say so.
 */
const MATRIZ = { empresaId: 1, tabelaPrecoId: 10, empresaDescricaoStr: 'MATRIZ', tabelaPrecoNomeStr: 'GERAL' };
const FILIAL = { ...MATRIZ, empresaId: 2, empresaDescricaoStr: 'FILIAL' };
/**
 * A line worth 2 × (9 + 0.5) = 19 with its ST, or 18 without. It stores no discount, although its
 * net price is 10 % below its price, so the paper has to show one that fits.
 */
const LINHA = {
  ...{ empresaId: 1, tabelaPrecoId: 10, tabelaPrecoNomeStr: 'GERAL', valor: 10, valorLiquidoItem: 9, valorSt: 0.5 },
  ...{ valorVerbaGerado: 0, valorVerbaConsumido: 0, quantidadeComprada: 2 },
};

/**
 * Stores an order the way the app does and returns its id. The header and the companies go through
 * `PedidoUtil`, the rows straight into their tables.
 */
async function fazPedido(
  partes: Partial<PedidoTempMultiEmpresaModel>[],
  pedido: Partial<PedidoTempModel>,
  linhas: Linhas,
): Promise<number> {
  const pedidoUtil = TestBed.inject(PedidoUtil);
  // Starts from a new order each time. The id exists only after the save below, and the rows need
  // it.
  pedidoUtil.novoPedido();
  await pedidoUtil.salvarPedidoTemp({ clienteId: 5, clienteIdStr: '5', ...pedido }, partes);
  const { id } = pedidoUtil.pedidoTemp()!;
  // The parts get their ids when the order is saved, so the rows can name them only through the
  // company.
  const daEmpresa = new Map(pedidoUtil.pedidosTempMultiempresa().map((parte) => [parte.empresaId, parte.id]));
  for (const [tabela, doPedido] of Object.entries(linhas)) {
    // A row is tied to a company's part only when it carries both a company and the name of a
    // price table. A kit has the company alone, and the header of a super offer has no company, so
    // both go in without a part.
    const comParte = (linha: object) =>
      'tabelaPrecoNomeStr' in linha && 'empresaId' in linha
        ? { pedidoTempMultiempresaId: daEmpresa.get(linha.empresaId as number) }
        : {};
    // The ids are spread after the row's own fields and therefore win over them.
    await insere(
      tabela as TabelaDeVendas,
      ...doPedido.map((linha) => ({ ...linha, ...comParte(linha), pedidoTempId: id })),
    );
  }
  // Comes last, as the rows above were inserted without `PedidoUtil` knowing; run earlier, it
  // would work on an order without lines.
  await pedidoUtil.atualizarCabecalhoPedidoTemp();
  return id;
}

/** All that the server gets of the order. */
async function corposDe(id: number) {
  const leitor = TestBed.inject(LeitorDoPedido);
  // The order is read once, and all its suborders are read against that same reading.
  const lido = await leitor.le(id);
  const subpedidos = await TestBed.inject(SubpedidosRepository).porEnviar(id);
  const lidos = await Promise.all(subpedidos.map((subpedido) => leitor.leSubpedido(lido, subpedido)));
  // The order itself comes first, then one body for each suborder still to be sent.
  return [corpoDoPedido(lido), ...lidos.map((subpedido) => corpoDoSubpedido(lido, subpedido))];
}

/**
 * Makes two lists comparable whatever their order: drops lines with a quantity of zero or none,
 * then sorts by product and by quantity. [102, 3], [101, 2], [101, 0] becomes [101, 2], [102, 3].
 * Repeated lines stay, so a line printed twice is still noticed.
 */
const quantias = (linhas: readonly (readonly [id: number, quantidade: number | null | undefined])[]) =>
  linhas.filter(([, quantidade]) => quantidade).sort(([a, x], [b, y]) => a - b || x! - y!);

describe('the paper of an order holds what the server gets', () => {
  beforeEach(async () => {
    // Keeps what one test stored from reaching the next.
    localStorage.clear();
    TestBed.configureTestingModule({ providers: [new CelularDeTeste().provedores, new ServidorFalso({}).provedores] });
    // Months count from 0, so today is 19 December 2026. Due dates rest on it: 20 days later is
    // 08/01/2027, and 35 days later is 23/01/2027.
    TestBed.inject(Relogio).agora = () => new Date(2026, 11, 19);
    await abreBancoDeTeste();
    await insere('CLIENTE', { id: 5, razaoSocial: 'Farmácia São João' }, { id: 6, razaoSocial: 'Farmácia Sol' });
    // Only product 101 has a conversion factor here. A case that wants one for product 102 puts it
    // on the line.
    await insere('PRODUTO', { id: 101, nome: 'Água', fatorConversao: 12 }, { id: 102, nome: 'Soro' });
    // The id differs from the code on purpose: orders name this term by the code 7.
    await insere('prazo', { id: 70, codigoPrazo: 7, descricao: '30/60/90 DIAS' });
    await insere('TIPO_TRANSPORTE', { id: 2, descricao: 'CLIENTE RETIRA' });
    await insere('TIPO_FRETE', { id: 2, nome: 'FOB' });
    await insere('MOTIVO_TROCA', { id: 2, codigo: '02', descricao: 'EMBALAGEM AVARIADA' });
    await insere('TIPO_FATURAMENTO', { id: 3, nome: 'CONSIGNAÇÃO' });
    // The number 7 is the id of one row and the code of the other, and also the code in `prazo`.
    // One case sets both of its terms to 7 and expects '28/56' and '14 DIAS', so a lookup by the
    // wrong table or field gives the wrong text.
    await insere(
      'PRAZO_PAGAMENTO',
      { id: 7, codigoPrazo: 3, descricao: '28/56' },
      { id: 8, codigoPrazo: 7, descricao: '14 DIAS' },
    );
  });

  // Each case is one kind of order with what its paper must say. The amounts can be worked out
  // from the lines: with a fee of 2 for each slip, 19 + 2 × 2 = 23 gives two instalments of 11.50,
  // whatever was stored before. With IPI, two lines of 19 and 2 × 0.3 + 2 × 0.2 make 39. Paid by
  // volume, 20 units at a factor of 12 are 240, and 5 bonus units at 7 are 35.
  it.each<{
    caso: string;
    /**
     * Goes into the account as `emTipoIntegracao`, before the order is made.
     */
    erp: string;
    /**
     * Laid over two decimals for prices. A case may change that as well, as the one with three
     * decimals does.
     */
    flags?: Partial<FlagsDaConta>;
    /**
     * MATRIZ alone when left out. That part names no term, so a case can give one through
     * `codigoPrazo` on the order.
     */
    partes?: Partial<PedidoTempMultiEmpresaModel>[];
    /**
     * Laid over client 5, so a case gives only what it adds to the header.
     */
    pedido?: Partial<PedidoTempModel>;
    linhas: Linhas;
    /** On the paper, beside the lines. */
    diz: string[];
  }>([
    {
      caso: 'kit, gift, bonus and super offer of two companies, a line of another price table',
      erp: 'VORLAN',
      partes: [
        { ...MATRIZ, prazoDescricaoStr: '28 DIAS' },
        { ...FILIAL, prazoDescricaoStr: '14 DIAS' },
      ],
      linhas: {
        item_pedido_temp: [
          { ...LINHA, produtoId: 101 },
          { ...LINHA, produtoId: 102, empresaId: 2, tabelaPrecoNomeStr: 'ATACADO', quantidadeComprada: 3 },
        ],
        ITEM_PEDIDO_BONIFICACAO_TEMP: [{ ...LINHA, produtoId: 102, quantidadeComprada: 4 }],
        KIT_PEDIDO_TEMP: [{ cod_cond: 'K1', empresaId: 2, prazoDescricaoStr: '5 DIAS', valorTotalBruto: 47.5 }],
        ITEM_KIT_PEDIDO_TEMP: [
          { cod_cond: 'K1', produtoId: 101, quantidadeComprada: 5, valor: 10, valorLiquidoItem: 9, valorSt: 0.5 },
        ],
        brinde_item_kit_pedido_temp: [{ cod_cond: 'K1', produtoId: 102, quantidadeBrinde: 1 }],
        pedido_super_oferta_temp: [{ prazoDescricaoStr: '7 DIAS', tabelaPrecoNomeStr: 'OFERTAS' }],
        item_pedido_super_oferta_temp: [{ ...LINHA, produtoId: 101, quantidadeComprada: 30 }],
      },
      diz: [
        ...['Prazo 28 DIAS', 'Prazo 14 DIAS', 'Prazo 5 DIAS', 'Prazo 7 DIAS', 'Kit K1', 'Super Oferta', 'ATACADO'],
        'Bonificação - FILIAL',
      ],
    },
    {
      caso: 'super offer alone',
      erp: 'TEMBRA',
      linhas: {
        pedido_super_oferta_temp: [{ prazoDescricaoStr: '7 DIAS' }],
        item_pedido_super_oferta_temp: [{ ...LINHA, produtoId: 101 }],
      },
      diz: ['Prazo 7 DIAS'],
    },
    {
      caso: 'exchange and combo, delivered to another client, at the term of the header',
      erp: 'QUEMBO_PROTHEUS',
      pedido: { codigoPrazo: 7, clienteEntregaId: 6, tipoFrete: 2, tipoFaturamento: 3 },
      linhas: {
        item_pedido_temp: [{ ...LINHA, produtoId: 101 }],
        item_troca_pedido_temp: [{ ...LINHA, produtoId: 102, quantidadeComprada: 3, codigoMotivoTroca: '02' }],
        COMBO_PEDIDO_TEMP: [{ codigoCombo: 'C1' }],
        ITENS_COMBO_PEDIDO_TEMP: [{ codigoCombo: 'C1', produtoId: 102, quantidadeComprada: 1 }],
      },
      diz: [
        ...['Prazo 30/60/90 DIAS', 'Entrega para 6 - Farmácia Sol', 'Troca - MATRIZ', 'EMBALAGEM AVARIADA'],
        ...['Frete FOB', 'Faturamento CONSIGNAÇÃO'],
      ],
    },
    {
      caso: 'lines paid by volume, one of bonus units alone',
      erp: 'SANKHYA',
      flags: { usaRegraVolumeSankhya: true },
      linhas: {
        item_pedido_temp: [
          { ...LINHA, produtoId: 101, fatorConversao: 12, quantidadeComprada: 20 },
          { ...LINHA, produtoId: 102, fatorConversao: 7, quantidadeComprada: 0, quantidadeBonificada: 5 },
        ],
      },
      diz: ['240', '35'],
    },
    {
      caso: 'IPI and stock locations with terms of their own',
      erp: 'RUVENA',
      flags: { calculaStIpiPesoProduto: true },
      linhas: {
        item_pedido_temp: [
          { ...LINHA, produtoId: 101, codLocal: 'A', valorRepasse: 0.3, despAcessoriasItem: 8 },
          { ...LINHA, produtoId: 102, codLocal: 'B', valorRepasse: 0.2, despAcessoriasItem: 9 },
        ],
        pedido_n_empresa_temp: [
          { codLocal: 'A', nomeLocal: 'GALPÃO', prazoDescricaoStr: '28 DIAS' },
          { codLocal: 'B', nomeLocal: 'LOJA', prazoDescricaoStr: 'À VISTA' },
        ],
      },
      diz: ['GALPÃO', 'Prazo 28 DIAS', 'LOJA', 'Prazo À VISTA', 'Total com IPI 39'],
    },
    {
      caso: 'accessory expenses, and due dates typed for a term without days',
      erp: 'SAP',
      flags: { utilizaRegraZonaFranca: true },
      partes: [{ ...MATRIZ, prazoDescricaoStr: 'FLEXIVEL' }],
      linhas: {
        item_pedido_temp: [{ ...LINHA, produtoId: 101, valorSt: 0, despAcessoriasItem: 3.6 }],
        parcela_pedido_temp: [{ parcela: '1', dias: 20, vencimentoParcela: '08/01/2027', valorParcela: 18 }],
      },
      diz: ['Desp. acess.', 'Parcelas sem despesas acessórias 08/01/2027 R$ 18,00'],
    },
    {
      caso: 'a ready plan with the fee for its slips, worked out anew for the lines added since',
      erp: 'PC_SISTEMAS',
      flags: { usaParcelamentoPedidoIntuitivo: true, valorBoletoParcelaPedido: 2 },
      partes: [{ ...MATRIZ, prazoDescricaoStr: '7 DIAS' }],
      linhas: {
        item_pedido_temp: [{ ...LINHA, produtoId: 101 }],
        parcela_pedido_temp: ['08/01/2027', '08/02/2027'].map((vencimentoParcela, i) => ({
          ...{ parcela: String(i + 1), dias: i + 1, vencimentoParcela, valorParcela: 7 },
        })),
      },
      diz: ['Parcelas com taxa de boleto de R$ 2,00 08/01/2027 R$ 11,50 · 08/02/2027 R$ 11,50'],
    },
    {
      caso: 'ticked days beside a term',
      erp: 'KALDOR',
      partes: [{ ...MATRIZ, prazoDescricaoStr: '42 DIAS' }],
      linhas: {
        item_pedido_temp: [{ ...LINHA, produtoId: 101 }],
        parcela_pedido_temp: [14, 28, 42].map((dias, i) => ({ parcela: String(i + 1), dias, isChecked: i && 1 })),
      },
      diz: ['Prazo 42 DIAS', 'Parcelas 28/42 dias'],
    },
    {
      caso: 'typed terms',
      erp: 'PIRETH',
      linhas: {
        item_pedido_temp: [{ ...LINHA, produtoId: 101 }],
        parcela_pedido_temp: ['20', '35'].map((parcela) => ({ parcela, dias: 1, isChecked: 0 })),
      },
      diz: ['Parcelas 20/35 dias'],
    },
    {
      caso: "prices that were typed, one above the table, at one of the ERP's own terms",
      erp: 'WENDRO',
      pedido: { codigoPrazo: 7, codigoPrazoEtico: 7, xPed: 'OC-8' },
      linhas: {
        item_pedido_temp: [
          { ...LINHA, produtoId: 101, valorLiquidoItem: 8, percDescontoAplicado: 10 },
          { ...LINHA, produtoId: 102, valorLiquidoItem: 10.41, percDescontoAplicado: 0 },
        ],
      },
      diz: ['Prazo 28/56', 'Prazo ético 14 DIAS', 'Nº do pedido do cliente OC-8', '20'],
    },
    {
      caso: 'two companies with bonuses, a client who is reimbursed, ticked days',
      erp: 'DEMO',
      partes: [MATRIZ, { ...FILIAL, prazoDescricaoStr: '14 DIAS' }],
      pedido: { codigoPrazo: 7, xPed: 'OC-8', observacaoPedido: 'Ligar antes', obs2: 'Portão B', valorPago: 12 },
      linhas: {
        item_pedido_temp: [
          { ...LINHA, produtoId: 101, valorProdutoRessarcimento: 0.7 },
          { ...LINHA, produtoId: 102, empresaId: 2, quantidadeComprada: 3, valorLiquidoItem: 8.4, valorSt: 0.3 },
        ],
        ITEM_PEDIDO_BONIFICACAO_TEMP: [
          { ...LINHA, produtoId: 102, quantidadeComprada: 4 },
          { ...LINHA, produtoId: 101, empresaId: 2, quantidadeComprada: 6 },
        ],
        parcela_pedido_temp: [14, 28, 42].map((dias, i) => ({ parcela: String(i + 1), dias, isChecked: i && 1 })),
      },
      diz: [
        ...['Prazo 30/60/90 DIAS', 'Prazo 14 DIAS', 'Parcelas 28/42 dias', 'Ressarc.', 'Bonificação - FILIAL'],
        ...['Nº do pedido do cliente OC-8', 'Observação Ligar antes', 'Segunda observação Portão B', 'Já pago 12'],
      ],
    },
    {
      caso: 'a cash term, prices and ST with more decimals than money has',
      erp: 'BONTEL_WEB',
      flags: { casasDecimais: 3, casasDecimaisTributacao: 4 },
      partes: [{ ...MATRIZ, prazoDescricaoStr: 'À VISTA' }],
      pedido: { avista: 1 },
      linhas: {
        item_pedido_temp: [
          { ...LINHA, produtoId: 101, quantidadeComprada: 3, valorLiquidoItem: 9.115, valorSt: 0.0333 },
          { ...LINHA, produtoId: 102, quantidadeComprada: 7, valorLiquidoItem: 8.405, valorSt: 0.5249 },
          { ...LINHA, produtoId: 102, quantidadeComprada: 1, valorLiquidoItem: 8.331, valorSt: 0.5235 },
        ],
      },
      diz: ['Prazo À VISTA', 'Forma de venda À vista'],
    },
    {
      caso: 'due dates typed for goods with ST, and a bonus',
      erp: 'NEXILO',
      flags: { usaRegraEspecificaDentroDaPcSistemas: true },
      partes: [{ ...MATRIZ, prazoDescricaoStr: 'FLEXIVEL' }],
      linhas: {
        item_pedido_temp: [
          { ...LINHA, produtoId: 101 },
          { ...LINHA, produtoId: 102, valorLiquidoItem: 6, valorSt: 0.2 },
        ],
        ITEM_PEDIDO_BONIFICACAO_TEMP: [{ ...LINHA, produtoId: 102, quantidadeComprada: 4 }],
        parcela_pedido_temp: [20, 35].map((dias, i) => ({
          parcela: String(i + 1),
          dias,
          vencimentoParcela: '01/12/2026',
        })),
      },
      diz: ['Parcelas sem ST 08/01/2027 R$ 15,00 · 23/01/2027 R$ 15,00'],
    },
    {
      caso: 'due dates typed for the first company, whose second one has a term',
      erp: 'PC_SISTEMAS',
      partes: [
        { ...MATRIZ, prazoDescricaoStr: 'FLEXIVEL' },
        { ...FILIAL, prazoDescricaoStr: '14 DIAS' },
      ],
      linhas: {
        item_pedido_temp: [
          { ...LINHA, produtoId: 101 },
          { ...LINHA, produtoId: 102, empresaId: 2, valorLiquidoItem: 6 },
        ],
        parcela_pedido_temp: [{ parcela: '1', dias: 20, vencimentoParcela: '01/12/2026' }],
      },
      diz: ['Prazo 14 DIAS', 'Parcelas sem ST e FILIAL 08/01/2027 R$ 18,00'],
    },
    {
      caso: 'due dates typed for two companies, the first of which follows the header to the same term',
      erp: 'PC_SISTEMAS',
      pedido: { codigoPrazo: 7 },
      partes: [MATRIZ, { ...FILIAL, prazoDescricaoStr: '30/60/90 DIAS' }],
      linhas: {
        item_pedido_temp: [
          { ...LINHA, produtoId: 101 },
          { ...LINHA, produtoId: 102, empresaId: 2, valorLiquidoItem: 6 },
        ],
        parcela_pedido_temp: [{ parcela: '1', dias: 20, vencimentoParcela: '01/12/2026' }],
      },
      diz: ['Prazo 30/60/90 DIAS', 'Parcelas sem ST 08/01/2027 R$ 30,00'],
    },
    {
      caso: 'two companies, each with its price table and its term',
      erp: 'HADREL_MULTI_EMPRESAS',
      partes: [
        { ...MATRIZ, prazoDescricaoStr: '28 DIAS' },
        { ...FILIAL, tabelaPrecoNomeStr: 'ATACADO', prazoDescricaoStr: '14 DIAS' },
      ],
      linhas: {
        item_pedido_temp: [
          { ...LINHA, produtoId: 101 },
          { ...LINHA, produtoId: 101, empresaId: 2, tabelaPrecoNomeStr: 'ATACADO', valorLiquidoItem: 7, valorSt: 0 },
        ],
        ITEM_PEDIDO_BONIFICACAO_TEMP: [{ ...LINHA, produtoId: 102, empresaId: 2, quantidadeComprada: 4 }],
      },
      diz: ['Prazo 28 DIAS', 'Prazo 14 DIAS', 'Tabela de preço ATACADO', 'Bonificação - FILIAL'],
    },
    {
      caso: 'combos, and units that the budget gives',
      erp: 'QUARVO',
      pedido: { codigoPrazo: 7 },
      linhas: {
        item_pedido_temp: [
          { ...LINHA, produtoId: 101, quantidadeBonificada: 1 },
          { ...LINHA, produtoId: 102, quantidadeComprada: 3, valorLiquidoItem: 6, valorSt: 0 },
        ],
        ITEM_PEDIDO_BONIFICACAO_TEMP: [{ ...LINHA, produtoId: 101, quantidadeComprada: 4 }],
        COMBO_PEDIDO_TEMP: [{ codigoCombo: 'C1' }, { codigoCombo: 'C2' }],
        ITENS_COMBO_PEDIDO_TEMP: [
          { codigoCombo: 'C1', produtoId: 102, quantidadeComprada: 5 },
          { codigoCombo: 'C2', produtoId: 102, quantidadeComprada: 6 },
        ],
      },
      diz: ['Prazo 30/60/90 DIAS', 'Bonificação - MATRIZ'],
    },
    {
      caso: 'reimbursement, and how the goods travel',
      erp: 'IVRA',
      flags: { usaPedidoTotvsRm: true },
      partes: [{ ...MATRIZ, prazoDescricaoStr: '28 DIAS' }],
      pedido: { tipoTransporte: 2 },
      linhas: {
        item_pedido_temp: [
          { ...LINHA, produtoId: 101, valorProdutoRessarcimento: 0.7 },
          { ...LINHA, produtoId: 102, valorLiquidoItem: 6, valorSt: 0, promocaoId: 4 },
        ],
      },
      diz: ['Prazo 28 DIAS', 'Ressarc.', 'Transporte CLIENTE RETIRA'],
    },
  ])('$erp: $caso', async ({ erp, flags = {}, partes = [MATRIZ], pedido = {}, linhas, diz }) => {
    // The account and its flags are set before the order, because both the saving and the reading
    // of it run under them.
    TestBed.inject(CargaInicialUtil).dadosGerais = {
      identificadorConta: 'acme',
      emTipoIntegracao: erp,
      vendedorEscolhido: { vendedorId: 57 },
      usuarioVendedores: [{ vendedorId: 57 }],
    } as DadosGerais;
    TestBed.inject(ValidaFlagsUtil).define({ casasDecimais: 2, ...flags });
    const id = await fazPedido(partes, pedido, linhas);
    // Paper and bodies are made from the same stored order, with no change between the two.
    const corpos = await corposDe(id);
    const { dados, colunas, blocos, totais } = await TestBed.inject(PedidoEmDocumento).monta(id);

    const noPapel = blocos.flatMap((bloco) => bloco.linhas);
    // The server gets paid and bonus units as two fields of one item, while the paper gives the
    // bonus a line of its own. A line with 2 bought and 1 given therefore has to appear as 101
    // with 2 and 101 with 1. Gifts, combos and exchanges are compared as well, since every body
    // counts here.
    expect(quantias(noPapel.map((linha) => [linha.id!, linha.quantidadeComprada]))).toEqual(
      quantias(
        corpos
          .flatMap((corpo) => corpo.itemPedidoDTOs)
          .flatMap((item) => [
            [item.produtoId, item.quantidadeComprada],
            [item.produtoId, item.quantidadeBonificada],
          ]),
      ),
    );
    // Only these kinds are paid for. Bonuses, exchanges and the like are sent too but must stay
    // out of the total. In the first case that leaves 19 + 28.5 for the lines, 47.5 for the kit
    // and 285 for the super offer, 380 in all.
    const pagos = corpos.filter(({ tipoEnvio }) => ['PEDIDO', 'KIT', 'SUPER_OFERTA'].includes(tipoEnvio));
    const total = soma(pagos, ({ valorTotal }) => valorTotal, 2);
    // Without this, an order that came out empty would pass, as 0 equals 0 in the comparisons
    // below.
    expect(total).toBeGreaterThan(0);
    expect(Object.fromEntries(totais!)['Total do pedido']).toBe(total);
    // The printed lines must add up to the printed total, which rounding can easily break. In the
    // case with extra decimals the lines are worth 27.4449, 62.5093 and 8.8545: 98.81 when the sum
    // is rounded, but 98.80 when each line is rounded first.
    expect(soma(noPapel, (linha) => linha.total ?? 0, 2)).toBe(total);
    // The printed discount must lead from the price to the net price, within half a cent. A net
    // price of 8 on 10 needs 20 %, although the row stores 10, and 10.41 on 10 needs a negative
    // discount. Lines without a net price, such as gifts, are passed over.
    for (const { valor, percDescontoAplicado: desconto, valorLiquidoItem } of noPapel) {
      if (valorLiquidoItem) expect(valor! * (1 - desconto! / 100)).toBeCloseTo(valorLiquidoItem, 2);
    }

    // Collects the entries from the top of the paper, from each block and from the totals, so a
    // case need not say where its text stands.
    const entradas = [dados, ...blocos.map((bloco) => bloco.dados), totais].flatMap((entradas) => comValor(entradas));
    // Amounts are written with a no-break space after the currency sign, which would not match the
    // plain space in the cases. Column titles, block titles and the raw values of the lines are
    // added, so '240' can be found as a quantity.
    const textos = [
      ...entradas.map((entrada) => entrada.join(' ').replaceAll('\u00a0', ' ')),
      ...colunas.map(({ titulo }) => titulo),
      ...blocos.map(({ titulo }) => titulo),
      ...noPapel.flatMap((linha) => Object.values(linha).map(String)),
    ];
    // Each text must equal a whole entry, not a part of one. Their order does not matter, and the
    // paper may say more.
    expect(textos).toEqual(expect.arrayContaining(diz));
  });

  // Code 7 stands for 30/60/90 DIAS as the term of prescription medicines. It is named as soon as
  // one company has a different term, as in the second row, where the first company has the same
  // one. When the only term is equal, the entry is left out.
  it.each([
    { erp: 'PC_SISTEMAS', prazos: ['14 DIAS'], etico: '30/60/90 DIAS' },
    { erp: 'PC_SISTEMAS', prazos: ['30/60/90 DIAS', '14 DIAS'], etico: '30/60/90 DIAS' },
    { erp: 'PC_SISTEMAS', prazos: ['30/60/90 DIAS'], etico: undefined },
    // Its header asks for one term, and the server gets it as both.
    { erp: 'QUEMBO_PROTHEUS', prazos: ['14 DIAS'], etico: undefined },
  ])('names the term of prescription medicines beside another one: $erp, $prazos', async ({ erp, prazos, etico }) => {
    TestBed.inject(CargaInicialUtil).dadosGerais = {
      emTipoIntegracao: erp,
      vendedorEscolhido: { vendedorId: 57 },
    } as DadosGerais;
    // Gives the first term to MATRIZ and the second to FILIAL, so a row can have two at most.
    const partes = prazos.map((prazoDescricaoStr, i) => ({ ...[MATRIZ, FILIAL][i], prazoDescricaoStr }));
    // Each company gets a line of its own.
    const itens = partes.map(({ empresaId }) => ({ ...LINHA, produtoId: 101, empresaId }));
    const id = await fazPedido(partes, { codigoPrazo: 7, codigoPrazoEtico: 7 }, { item_pedido_temp: itens });
    const { dados } = await TestBed.inject(PedidoEmDocumento).monta(id);
    // `get` returns undefined only where the paper has no such entry; an entry with an empty value
    // would give null and fail.
    expect(new Map(dados as [string, string][]).get('Prazo ético')).toBe(etico);
  });

  // Only the first state is expected on the paper. For the other the entry exists with null, which
  // is not the same as no entry: `toBe` would tell null from undefined.
  it.each([
    { status: 9, descricaoStatus: 'CANCELADO', situacao: 'CANCELADO' },
    { status: 17, descricaoStatus: 'ANÁLISE DE CRÉDITO', situacao: null },
  ])('names the state of an order that the ERP has dropped: $descricaoStatus', async ({ situacao, ...retorno }) => {
    TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorId: 57 } } as DadosGerais;
    const id = await fazPedido([MATRIZ], {}, { item_pedido_temp: [{ ...LINHA, produtoId: 101 }] });
    // Marks the order as sent and gives it the number 900. The state below is stored under that
    // number and not under the app's own id, so the paper has to follow `retornoPedidoId` to find
    // it.
    await TestBed.inject(PedidoTempRepository).update({ id, statusPedido: 1, retornoPedidoId: 900 });
    await insere('retorno_status_pedido', { pedidoTempId: 900, ...retorno });
    const { dados } = await TestBed.inject(PedidoEmDocumento).monta(id);
    expect(new Map(dados as [string, string][]).get('Situação')).toBe(situacao);
  });
});
