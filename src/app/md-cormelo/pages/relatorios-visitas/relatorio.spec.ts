/*
 * Checks the exported rows and the totals by product on visits that went through comProdutos, as
 * the page's own visits do. Both tests share three visits of status 3, and the export adds one of
 * status 2.
 */
import { visita } from '../../../../testes/abre-visitas';
import { geraPlanilha } from '../../../public/arquivos/gera-planilha';
import type { VisitaDoServidor } from '../../model/visitas.model';
import { comProdutos, documentoDoCsv, produtosDoRelatorio } from './relatorio';

const doServidor = (produtos: object[], status = 3) =>
  comProdutos({
    ...visita({ status, razaoSocial: 'ACME', produtos: JSON.stringify(produtos) }),
  } as unknown as VisitaDoServidor);
const gel = { id: 1, nome: 'Gel', quantidade: 2, aprovado: true, codigoProduto: 'SV-1', justificativa: '' };
const visitas = [doServidor([gel]), doServidor([{ ...gel, quantidade: 3, aprovado: false }]), doServidor([])];

it('exports a row for each product and for each visit without any', async () => {
  const todas = [...visitas, doServidor([gel], 2)];
  const csv = await geraPlanilha(documentoDoCsv([{ id: 157, nome: 'Marina', visitas: todas }], 'dezembro'));
  const linhas = (await csv.text()).split('\r\n').filter((linha) => linha.startsWith('Marina'));
  // The slice leaves out the user's name in front and the justificativa at the end. The last visit
  // has status 2, so its approval is blank although aprovado is true.
  expect(linhas.map((linha) => linha.split(';').slice(1, 10).join(';'))).toEqual([
    '10/12/2026;ACME;APROVADO;;;Gel;2;SIM;SV-1',
    '10/12/2026;ACME;APROVADO;;;Gel;3;NÃO;SV-1',
    '10/12/2026;ACME;APROVADO;;;;;;',
    '10/12/2026;ACME;PENDENTE;;;Gel;2;;SV-1',
  ]);
});

it('sums up what was left of a product under its present name', () => {
  // Two visits list the product: 2 + 3 = 5, and one false aprovado gives reprovado 1.
  const [produto] = produtosDoRelatorio([{ id: 1, nome: 'Gel novo' }], visitas);
  expect(produto).toEqual({ id: 1, nome: 'Gel novo', quantidade: 5, visitas: 2, reprovado: 1 });
});
