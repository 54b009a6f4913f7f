/** Of the month so far. */
export interface DiasDeTrabalho {
  diasTrabalhados: number;
  diasUteis: number;
}

/** The month's commission if it goes on like this. Today is not over, so it does not count. */
export function projetaComissao(comissao: number, { diasTrabalhados, diasUteis }: DiasDeTrabalho): number {
  const passados = diasTrabalhados - 1;
  return passados > 0 && diasUteis > 0 ? (comissao / passados) * diasUteis : comissao;
}
