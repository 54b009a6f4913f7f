import { esqueceRotaVencida } from '../../md-brivalo/pages/pedidos/rota-do-dia';
import { dataDoBanco } from '../../public/util/dia';

const CHAVE = 'rotaAgendaOnline';

/** Visits in the order in which the seller wants to make them today. */
export interface RotaDoDia {
  /** yyyy-mm-dd */
  data: string;
  agendas: readonly number[];
}

export function getRotaDate(agora: Date): RotaDoDia | undefined {
  esqueceRotaVencida(agora);
  try {
    return (JSON.parse(localStorage.getItem(CHAVE) ?? 'null') as RotaDoDia | null) ?? undefined;
  } catch {
    return undefined;
  }
}

export function comecaRota(agora: Date, agendas: readonly number[]): RotaDoDia {
  const rota = { data: dataDoBanco(agora), agendas };
  localStorage.setItem(CHAVE, JSON.stringify(rota));
  return rota;
}

export function encerraRota(): void {
  localStorage.removeItem(CHAVE);
}
