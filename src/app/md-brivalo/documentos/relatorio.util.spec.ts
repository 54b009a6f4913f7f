import { TestBed } from '@angular/core/testing';
import { CelularDeTeste } from '../../../testes/celular-de-teste';
import { textoDoPdf } from '../../../testes/texto-do-pdf';
import { RelatorioUtil } from './relatorio.util';

let celular: CelularDeTeste;
let relatorioUtil: RelatorioUtil;

beforeEach(() => {
  celular = new CelularDeTeste();
  TestBed.configureTestingModule({ providers: celular.provedores });
  relatorioUtil = TestBed.inject(RelatorioUtil);
});

const cliente = { id: 5, razaoSocial: 'Drogaria Conceição', quantidade: 1, saldo: 10, quantidade1: 2, saldo1: 30.5 };

it('exports a list with its period, its seller and both totals', async () => {
  celular.toques = ['Sim'];
  const ana = { id: 57, nome: 'Ana' };
  await relatorioUtil.montarRelatorioPdf([cliente], 'Faturas', [30.5, 10], '2027-01-01', '2027-01-31', ana);

  const [pagina] = await textoDoPdf(celular.guardados[0]);
  expect(pagina).toContain('Período  01/01/2027 a 31/01/2027Vendedor  57 - Ana');
  expect(pagina).toContain('5Drogaria Conceição2R$ 30,501R$ 10,00');
  expect(pagina).toContain('Vencido  R$ 30,50A vencer  R$ 10,00');
});

it('writes no file when the seller says no', async () => {
  celular.toques = ['Não'];
  await relatorioUtil.montarRelatorioPdf([cliente], 'Faturas', [30.5, 10]);
  expect(celular.guardados).toEqual([]);
});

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
  expect(linhas.map(({ id }) => id)).toEqual([1, 2, 3]);
});
