import { dataDoBanco } from '../../../public/util/dia';

/** Every day from the first to the last, yyyy-mm-dd. */
export function diasDoPeriodo(inicio: string, fim: string): string[] {
  const [ano, mes, dia] = inicio.split('-').map(Number);
  const dias: string[] = [];
  for (let i = 0; ; i++) {
    const data = dataDoBanco(new Date(ano, mes - 1, dia + i));
    if (!(data <= fim)) return dias;
    dias.push(data);
  }
}
