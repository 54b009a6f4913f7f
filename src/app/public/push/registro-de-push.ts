import { inject, Service } from '@angular/core';
import type { LogPushModel } from './log-push.model';
import { BaseStorageProvider, type EmStorage } from '../providers/base-storage.provider';
import { Relogio } from '../relogio';
import { dataHoraBrasileira } from '../util/dia';

const GUARDADAS = 100;

/** The logs of what was pushed, the last entry first. */
@Service()
export class RegistroDePush {
  private readonly storage = inject(BaseStorageProvider);
  private readonly relogio = inject(Relogio);

  async le(registro: EmStorage): Promise<LogPushModel[]> {
    return ((await this.storage.getItem<LogPushModel[]>(registro)) ?? []).reverse();
  }

  async acrescenta(registro: EmStorage, entrada: Omit<LogPushModel, 'dataEnvio'>): Promise<void> {
    const dataEnvio = dataHoraBrasileira(this.relogio.agora());
    const entradas = (await this.storage.getItem<LogPushModel[]>(registro)) ?? [];
    await this.storage.setItem([...entradas, { ...entrada, dataEnvio }].slice(-GUARDADAS), registro);
  }
}
