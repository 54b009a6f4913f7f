import { casas, rodaMedida } from './roda-medida.ts';

/** Lists and a table download through the back end of the browser mode, beside the same statements without the app. */
export function medeNavegador(): void {
  const medidas = rodaMedida<{ nome: string; ms: number; semApp: number }>('navegador');
  console.table(
    medidas.map(({ nome, ms, semApp }) => ({
      nome,
      ms: casas(ms),
      'ms sem o app': casas(semApp),
      razão: casas(ms / semApp),
    })),
  );
}
