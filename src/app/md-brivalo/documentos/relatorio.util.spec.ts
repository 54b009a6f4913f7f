/*
 * Checks the reports by reading back the text of the PDFs that the test phone has saved, and
 * checks the sorting of rows on its own. The text comes out with no gap between neighbouring
 * cells, so the expected strings run together and also pin the order of the columns.
 * `celular.toques` holds the answers given to the app's questions.
 */
import { TestBed } from '@angular/core/testing';
import { CelularDeTeste } from '../../../testes/celular-de-teste';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { textoDoPdf } from '../../../testes/texto-do-pdf';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { FLAGS_PADRAO } from '../../public/conta/flags-da-conta';
import { Relogio } from '../../public/relogio';
import type { TituloModel } from '../model/cliente.model';
import {
  listaDeProdutos,
  listaDePromocoes,
  type ProdutoEmPromocao,
  type ProdutoNoPapel,
} from './documento-dos-produtos';
import { DocumentoDosTitulos } from './documento-dos-titulos';
import { type FormaDaLista, RelatorioUtil } from './relatorio.util';

let celular: CelularDeTeste;
let relatorioUtil: RelatorioUtil;

// The phone's providers have to be registered before `RelatorioUtil` is injected. A new phone for
// each test keeps saved files from leaking into the next one.
beforeEach(() => {
  celular = new CelularDeTeste();
  TestBed.configureTestingModule({ providers: celular.provedores });
  relatorioUtil = TestBed.inject(RelatorioUtil);
});

/**
 * The fields ending in 1 feed the overdue columns of `forma`, the plain ones those still to fall
 * due. The four values differ, so a swapped column would show.
 */
const totais = { quantidade: 1, saldo: 10, quantidade1: 2, saldo1: 30.5 };
const cliente = { id: 5, razaoSocial: 'Drogaria Conceição', ...totais };
const forma: FormaDaLista<typeof cliente> = {
  colunas: [
    { titulo: 'Cód.', campo: 'id', formato: 'codigo' },
    { titulo: 'Razão social', campo: 'razaoSocial' },
    { titulo: 'Vencidos', campo: 'quantidade1', formato: 'numero' },
    { titulo: 'Valor vencido', campo: 'saldo1', formato: 'reais' },
    { titulo: 'A vencer', campo: 'quantidade', formato: 'numero' },
    { titulo: 'Valor a vencer', campo: 'saldo', formato: 'reais' },
  ],
  filtros: 'BENTO',
};

it('exports a list with its period, its seller and both totals', async () => {
  celular.toques = ['Sim'];
  const ana = { id: 57, nome: 'Ana' };
  // The totals are passed with the overdue one first, as the last expectation shows.
  await relatorioUtil.montarRelatorioPdf([cliente], 'Faturas', [30.5, 10], '2027-01-01', '2027-01-31', ana, forma);

  const [pagina] = await textoDoPdf(celular.guardados[0]);
  expect(pagina).toContain('Período  01/01/2027 a 31/01/2027Vendedor  57 - AnaFiltros  BENTO');
  // Reads as code 5, the name, 2 overdue for R$ 30,50 and 1 to fall due for R$ 10,00.
  expect(pagina).toContain('5Drogaria Conceição2R$ 30,501R$ 10,00');
  expect(pagina).toContain('Vencido  R$ 30,50A vencer  R$ 10,00');
});

it('exports the bills of a client with his name, the overdue ones apart, both totals as the screen counts them', async () => {
  // Months count from 0, so today is 10 January 2027. The bill due that very day still counts as
  // to fall due, while the one of the 9th is overdue.
  TestBed.inject(Relogio).agora = () => new Date(2027, 0, 10);
  TestBed.inject(CargaInicialUtil).dadosGerais = { emTipoIntegracao: 'VORLAN' } as DadosGerais;
  await abreBancoDeTeste();
  // Two clients are stored, so the name has to be found by the `clienteId` of the bills.
  await insere('CLIENTE', { id: 4, razaoSocial: 'Farmácia Sol' }, { id: 5, razaoSocial: 'Drogaria Conceição' });
  // `saldo` is 20 on both bills, yet the totals expected are 30 and 50: they come from
  // `valorTitulo`.
  const titulo = { clienteId: 5, tipoTitulo: 'DM', valorTitulo: 50, saldo: 20 };
  const titulos = [
    { ...titulo, numeroTitulo: '1', dataVencimento: '2027-01-10' },
    { ...titulo, numeroTitulo: '2', dataVencimento: '2027-01-09', valorTitulo: 30 },
  ];
  const documento = TestBed.inject(DocumentoDosTitulos);
  await relatorioUtil.gerandoRelatorio(titulos as TituloModel[], 'Títulos', 0, '', '', undefined, documento);

  expect(celular.guardados[0].name).toBe('Títulos 5 - Drogaria Conceição.pdf');
  const [pagina] = await textoDoPdf(celular.guardados[0]);
  expect(pagina).toContain('Cliente  5 - Drogaria ConceiçãoData  10/01/2027');
  expect(pagina).toMatch(/Vencidos.*2DM09\/01\/2027.*A vencer.*1DM10\/01\/2027.*Vencido  R\$ 30,00A vencer  R\$ 50,00/);
});

// A table shared by all the products is named once above the list; differing ones get a column of
// their own.
it.each([
  { caso: 'one table', tabelas: ['VAREJO', 'VAREJO'], texto: 'Tabela de preço  VAREJOCód.' },
  {
    caso: 'several tables',
    tabelas: ['VAREJO', 'ATACADO'],
    texto: 'Cód.ProdutoFornecedorEstoqueUnidadePreçoTabela de preço1R$ 7,00VAREJO2R$ 7,00ATACADO',
  },
  { caso: 'the own prices of the products', tabelas: [undefined], texto: 'Tabela de preço  Preço de vendaCód.' },
])('says where the prices of a product list come from: $caso', async ({ tabelas, texto }) => {
  // The index makes the ids 1 and 2, and the price is the same 7 throughout, so only the table
  // tells the rows apart.
  const produtos = tabelas.map((tabelaPrecoNome, i) => ({ id: i + 1, preco: 7, tabelaPrecoNome })) as ProdutoNoPapel[];
  await relatorioUtil.gerandoRelatorio(
    produtos,
    'Relatório Produtos',
    0,
    '',
    '',
    undefined,
    listaDeProdutos(FLAGS_PADRAO, 'MATRIZ'),
  );
  const [arquivo] = celular.guardados;
  expect(arquivo.name).toBe('Relatório Produtos MATRIZ.pdf');
  expect((await textoDoPdf(arquivo))[0]).toContain(`Estabelecimento  MATRIZ${texto}`);
});

// The two texts differ only in the 4 of the stock, which `hideEstoque` takes out between "BENTO"
// and "CX".
it.each([
  { caso: 'with the stock', flags: {}, texto: 'GELBENTO4CXR$ 29,44SEMANA DA HIGIENER$ 25,0231/12/2026' },
  { caso: 'without it', flags: { hideEstoque: true }, texto: 'GELBENTOCXR$ 29,44SEMANA DA HIGIENER$ 25,0231/12/2026' },
])('offers a promotion at its price, until its last day: $caso', async ({ flags, texto }) => {
  // Both prices are expected in the row: 29.44 as the usual one and 25.02 as that of the
  // promotion.
  const oferta = { preco: 29.44, promocaoOferecida: 'SEMANA DA HIGIENE', precoPromocao: 25.02 };
  const produtos: ProdutoEmPromocao[] = [
    {
      id: 1,
      nome: 'GEL',
      nomeFabricante: 'BENTO',
      estoque: 4,
      unidade: 'CX',
      ...oferta,
      fimDaPromocao: '2026-12-31 00:00:00',
    },
  ];
  const forma = listaDePromocoes({ ...FLAGS_PADRAO, ...flags }, 'FILIAL');
  await relatorioUtil.gerandoRelatorio(produtos, 'Promoções', 0, '', '', undefined, forma);
  expect((await textoDoPdf(celular.guardados[0]))[0]).toContain(texto);
});

it('writes no file when the seller says no', async () => {
  celular.toques = ['Não'];
  await relatorioUtil.montarRelatorioPdf([cliente], 'Faturas', [30.5, 10], '', '', undefined, forma);
  // Nothing may be saved once the question is answered with "Não".
  expect(celular.guardados).toEqual([]);
});

// The first two orders go by `totalValor`, the next two by `dataUltimaFatura`. Row 3 has no date,
// and comes first when ascending and last when descending. An empty order leaves the rows as they
// came.
it.each([
  { ordem: 'Maior Valor', ids: [2, 3, 1] },
  { ordem: 'Menor Valor', ids: [1, 3, 2] },
  { ordem: 'Crescente', ids: [3, 1, 2] },
  { ordem: 'Decrescente', ids: [2, 1, 3] },
  { ordem: '', ids: [1, 2, 3] },
])('sorts a copy of the rows: "$ordem"', async ({ ordem, ids }) => {
  const linhas = [
    { id: 1, totalValor: 10, dataUltimaFatura: '2026-12-02' },
    { id: 2, totalValor: 30, dataUltimaFatura: '2027-01-01' },
    { id: 3, totalValor: 20, dataUltimaFatura: null },
  ];
  expect((await relatorioUtil.ordernarRelatorio(linhas, ordem)).map(({ id }) => id)).toEqual(ids);
  // The rows passed in must keep their order, whatever order was asked for.
  expect(linhas.map(({ id }) => id)).toEqual([1, 2, 3]);
});
