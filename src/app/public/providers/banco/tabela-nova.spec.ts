import { strToU8, zipSync } from 'fflate';
import { abreBancoDeTeste } from '../../../../testes/abre-banco-de-teste';
import { TabelaDeUmaVez, TabelaPorPaginas } from './tabela-nova';

const PAGINAS = [
  [
    "INSERT INTO cliente_documento VALUES(-1,7,'CRF  ',NULL,NULL)",
    "INSERT INTO cliente_documento VALUES(2,7,'a','','')",
  ],
  ["INSERT INTO cliente_documento VALUES(2,7,' AFE ','0 1',' 2026-12-24')"],
];
const ENDERECOS = [['INSERT INTO cliente_endereco ("id", clienteId, uf) VALUES(1, 7, \'pr \')']];

describe.each([{ como: TabelaPorPaginas }, { como: TabelaDeUmaVez }])('rows of an ERP, $como.name', ({ como }) => {
  async function baixa(tabela: string, colunas: string, paginas: string[][]) {
    const banco = await abreBancoDeTeste();
    const nova = new como(banco, tabela, [`CREATE TABLE "${tabela}" ("id" INTEGER PRIMARY KEY, ${colunas})`], 'nova');
    for (const [i, pagina] of paginas.entries()) {
      await nova.insere(i, zipSync({ 'a.json': strToU8(JSON.stringify(pagina)) }).buffer as ArrayBuffer);
    }
    await nova.assume();
    return banco.findGeneric(`SELECT * FROM ${tabela}`);
  }

  it('of those with the same key the last one counts, texts are clean, days stay as they came', async () => {
    const colunas = 'clienteId INT, descricaoTipoDocumento VARCHAR(40), numero VARCHAR(9), dataVencimento VARCHAR(20)';
    expect(await baixa('cliente_documento', colunas, PAGINAS)).toEqual([
      { id: -1, clienteId: 7, descricaoTipoDocumento: 'CRF', numero: '', dataVencimento: null },
      { id: 2, clienteId: 7, descricaoTipoDocumento: 'AFE', numero: '0 1', dataVencimento: ' 2026-12-24' },
    ]);
  });

  it('a state stands in capitals', async () =>
    expect(await baixa('cliente_endereco', 'clienteId INT, uf CHAR(4)', ENDERECOS)).toMatchObject([{ uf: 'PR' }]));
});
