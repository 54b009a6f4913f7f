import { carimboDoDia, dataBrasileira } from '../../../public/util/dia';

const CHAVE = 'rotaAgendaOnline';

/** The online agenda keeps a route for one day; whichever screen comes first on a later day removes it. */
export function esqueceRotaVencida(agora: Date): void {
  try {
    const rota = JSON.parse(localStorage.getItem(CHAVE) ?? 'null') as { data?: string } | null;
    if (rota && carimboDoDia(rota.data) < carimboDoDia(dataBrasileira(agora))) localStorage.removeItem(CHAVE);
  } catch (erro) {
    console.warn('A rota do dia não foi lida', erro);
  }
}
