import { Service } from '@angular/core';
import { Preferences } from '@capacitor/preferences';

/** Names of the entries that outlive the app. */
export const EmStorage = {
  USUARIO_LOGADO: 'USUARIO_LOGADO',
  LISTA_USUARIOS: 'LISTA_USUARIOS',
  LISTA_EMPRESAS_BRIVALO: 'LISTA_EMPRESAS_BRIVALO',
  DADOS_SERVIDOR_REMOTO: 'DADOS_SERVIDOR_REMOTO',
  LOG_TAREFAS_PUSH: 'LOG_TAREFAS_PUSH',
  LOG_PUSH_SUPERVISOR: 'LOG_PUSH_SUPERVISOR',
  LOG_SINCRONIZACAO_BRIVALO: 'LOG_SINCRONIZACAO_BRIVALO',
  CONFIGURACAO_ZELT: 'CONFIGURACAO_ZELT',
  DIAS_TRABALHO: 'DIAS_TRABALHO',
  POSICOES_PARA_ENVIO: 'POSICOES_PARA_ENVIO',
  LOG_TAREFAS_RECEBIDAS: 'LOG_TAREFAS_RECEBIDAS',
} as const;

export type EmStorage = keyof typeof EmStorage;

/** The key/value store of the device. */
@Service()
export class BaseStorageProvider {
  async getItem<V>(chave: EmStorage): Promise<V | null> {
    const { value } = await Preferences.get({ key: chave });
    return value === null ? null : (JSON.parse(value) as V);
  }

  /** The value comes first. */
  async setItem(valor: unknown, chave: EmStorage): Promise<void> {
    await Preferences.set({ key: chave, value: JSON.stringify(valor) });
  }

  async removeItem(chave: EmStorage): Promise<void> {
    await Preferences.remove({ key: chave });
  }
}
