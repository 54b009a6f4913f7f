/*
 * Runs the measurements named on the command line in the order given, or the whole table of them
 * when none is named. A name is checked only when its turn comes, so those before an unknown one
 * have already run.
 */
import { preparaNavegador } from '../e2e/navegador.ts';
import { medeBusca } from './mede-busca.ts';
import { medeConsultas } from './mede-consultas.ts';
import { medeDownload } from './mede-download.ts';
import { medeNavegador } from './mede-navegador.ts';
import { medePdf } from './mede-pdf.ts';
import { medeTelas } from './mede-telas.ts';

/* `npm run bench` measures everything, `npm run bench -- consultas` one part. */

const PARTES: Record<string, () => void | Promise<void>> = {
  consultas: medeConsultas,
  navegador: medeNavegador,
  download: medeDownload,
  busca: medeBusca,
  pdf: medePdf,
  telas: medeTelas,
};

const pedidas = process.argv.slice(2);
await preparaNavegador();
for (const nome of pedidas.length ? pedidas : Object.keys(PARTES)) {
  if (!Object.hasOwn(PARTES, nome)) {
    console.error(`Não há medida "${nome}". Existem: ${Object.keys(PARTES).join(', ')}.`);
    process.exit(1);
  }
  console.log(`\n== ${nome}`);
  // Awaited, so that no two measurements compete for the machine.
  await PARTES[nome]();
}
