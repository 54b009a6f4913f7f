/** A figure of the dashboards. */
export interface Indicador {
  titulo: string;
  /** Written on the bar as it stands. */
  valor: string;
  /** Fills the bar; may be above 100. */
  perc: number;
}

/** A line as the tables of the ERP hold it: "12.500,00 / 85%". A decimal comma ends the percentage. */
export function indicadorDe({ status, descricao }: { status: string; descricao: string | null }): Indicador {
  const valor = descricao ?? '';
  return { titulo: status, valor, perc: parseFloat(valor.split('/')[1]?.replace('%', '')) || 0 };
}
