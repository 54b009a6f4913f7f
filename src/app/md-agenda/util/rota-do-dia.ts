import { carimboDoDia, dataBrasileira, dataDoBanco } from '../../public/util/dia';

const CHAVE = 'rotaAgendaOnline';

/** Visits in the order in which the seller wants to make them today. */
export interface RotaDoDia {
  /** yyyy-mm-dd */
  data: string;
  agendas: readonly number[];
}

/** The online agenda keeps a route for one day; whichever screen comes first on a later day removes it. */
export function esqueceRotaVencida(agora: Date): void {
  try {
    const rota = JSON.parse(localStorage.getItem(CHAVE) ?? 'null') as { data?: string } | null;
    if (rota && carimboDoDia(rota.data) < carimboDoDia(dataBrasileira(agora))) localStorage.removeItem(CHAVE);
  } catch (erro) {
    console.warn('A rota do dia não foi lida', erro);
  }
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
