import { casas, rodaMedida } from './roda-medida.ts';

interface Medida {
  linhas: number;
  ms: number;
  bytes: number;
  /** Of the whole process so far, in KB. */
  picoDeMemoria: number;
}

/** Lists of growing length, drawn as PDF. */
export function medePdf(): void {
  const medidas = rodaMedida<Medida>('pdf');
  console.table(
    medidas.map(({ linhas, ms, bytes, picoDeMemoria }) => {
      return { linhas, ms: casas(ms), KB: casas(bytes / 1024), 'pico de memória, MB': casas(picoDeMemoria / 1024) };
    }),
  );
}
