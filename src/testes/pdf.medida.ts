/*
 * Times the drawing of a price list as a PDF at three lengths and writes time, size and peak
 * memory as JSON to the path in `MEDIDA_SAIDA`.
 */
import { writeFileSync } from 'node:fs';
import { desenhaDocumento } from '../app/public/arquivos/desenha-documento';
import type { Documento } from '../app/public/arquivos/documento';

/* `npm run bench -- pdf` runs this file and shows the figures. */

it('times the PDF of lists', { timeout: 300_000 }, async () => {
  const medidas = [];
  // From short to long, because `maxRSS` is the peak of the process so far and never falls: after
  // the longest list, a shorter one would show its figure.
  for (const linhas of [200, 9_000, 27_000]) {
    // Made before the clock starts, so that only the drawing is timed.
    const lista = precos(linhas);
    const inicio = performance.now();
    const { size } = await desenhaDocumento(lista);
    medidas.push({
      linhas,
      ms: performance.now() - inicio,
      bytes: size,
      picoDeMemoria: process.resourceUsage().maxRSS,
    });
  }
  writeFileSync(process.env['MEDIDA_SAIDA']!, JSON.stringify(medidas));
});

function precos(quantos: number): Documento<Record<string, string | number>> {
  return {
    titulo: 'Melhores preços',
    colunas: [
      { titulo: 'Cód.', campo: 'id', formato: 'codigo' },
      { titulo: 'Produto', campo: 'nome' },
      { titulo: 'Fornecedor', campo: 'fornecedor' },
      { titulo: 'Estoque', campo: 'estoque', formato: 'numero' },
      { titulo: 'Unidade', campo: 'unidade', formato: 'codigo' },
      { titulo: 'Preço', campo: 'preco', formato: 'reais' },
      { titulo: 'Tabela de preço', campo: 'tabela' },
    ],
    blocos: [
      {
        titulo: 'MATRIZ',
        linhas: Array.from({ length: quantos }, (_, id) => ({
          id,
          nome: `DIPIRONA MONOIDRATADA ${id}MG C/ 20 COMP GENÉRICO`,
          fornecedor: 'RIACHUVA INDÚSTRIA QUÍMICA',
          estoque: id % 900,
          unidade: 'UN',
          preco: 1 + id / 100,
          tabela: 'TABELA GERAL',
        })),
      },
    ],
  };
}
