/*
 * Builds the PDF of a stored visit and reads its text back, for visits in three states. The visit
 * goes into the test database, the util makes the file, and the fake phone keeps what was saved
 * and which notices were shown.
 */
import { TestBed } from '@angular/core/testing';
import { CelularDeTeste } from '../../../testes/celular-de-teste';
import { abreVisitas, agendamento, visita } from '../../../testes/abre-visitas';
import { textoDoPdf } from '../../../testes/texto-do-pdf';
import { PdfCormeloUtil } from './pdf-cormelo.util';

// Each longer part is a table row with its cells run together: SV-1, GEL, 3, the mark, the reason.
// In state 2 the mark is "-" although aprovado is true.
it.each([
  { status: 2, partes: ['PENDENTE', 'SV-1GEL3-N/A'] },
  { status: 4, partes: ['REPROVADO', 'SV-1GEL3√N/A', '-GEL3xJÁ USA OUTRO'] },
  { status: 7, partes: ['VENDA', 'SV-1GEL3√N/A'] },
])('reports a visit in state $status with what is known of each product', async ({ status, partes }) => {
  const celular = new CelularDeTeste();
  TestBed.configureTestingModule({ providers: [celular.provedores] });
  const { agendamentos, visitas } = await abreVisitas();
  await agendamentos.insertBatch([agendamento({ id: 1 }), agendamento({ id: 2 })]);
  const gel = { id: 1, nome: 'Gel', codigoBarra: '', quantidade: 3 };
  const produtos = [
    { ...gel, aprovado: true, justificativa: '', codigoProduto: 'sv-1' },
    { ...gel, aprovado: false, justificativa: 'já usa outro', codigoProduto: '' },
  ];
  await visitas.insertBatch([
    visita({
      id: 31,
      status,
      razaoSocial: 'ACME LTDA',
      dataVisita: '2025-03-07',
      produtos: JSON.stringify(produtos),
    }),
  ]);
  const pdf = TestBed.inject(PdfCormeloUtil);

  await pdf.gerarRelatorioPorId(1);
  const [texto] = await textoDoPdf(celular.guardados[0]);
  for (const parte of ['ACME LTDA', '07/03/2025', ...partes]) expect(texto).toContain(parte);

  // Appointment 2 has no visit, so the count of files stays at 1.
  await pdf.gerarRelatorioPorId(2);
  expect([celular.guardados.length, celular.avisos]).toEqual([1, ['Este agendamento ainda não tem visita.']]);
});
