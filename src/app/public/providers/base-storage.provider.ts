import { inject, Service } from '@angular/core';
import { Preferences } from '@capacitor/preferences';
import { Cofre } from './cofre';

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
  TRABALHO_DEIXADO: 'TRABALHO_DEIXADO',
} as const;

export type EmStorage = keyof typeof EmStorage;

/** They hold session tokens. */
const SECRETOS: readonly EmStorage[] = ['USUARIO_LOGADO', 'LISTA_USUARIOS'];

/** The key/value store of the device. */
@Service()
export class BaseStorageProvider {
  private readonly cofre = inject(Cofre);
  /** Secrets of a device that cannot close them: they last as long as the page. */
  private readonly soNaMemoria = new Map<EmStorage, string>();

  async getItem<V>(chave: EmStorage): Promise<V | null> {
    const texto = this.soNaMemoria.get(chave) ?? (await Preferences.get({ key: chave })).value;
    const aberto = texto !== null && this.fechado(chave) ? await this.cofre.abre(texto) : texto;
    return aberto === null ? null : (JSON.parse(aberto) as V);
  }

  /** The value comes first. */
  async setItem(valor: unknown, chave: EmStorage): Promise<void> {
    const texto = JSON.stringify(valor);
    if (SECRETOS.includes(chave) && !this.cofre.disponivel) this.soNaMemoria.set(chave, texto);
    else await Preferences.set({ key: chave, value: this.fechado(chave) ? await this.cofre.fecha(texto) : texto });
  }

  async removeItem(chave: EmStorage): Promise<void> {
    this.soNaMemoria.delete(chave);
    await Preferences.remove({ key: chave });
  }

  /** Another tab of the browser has written the entry. Answers how to stop listening. */
  aoMudarEmOutraAba(chave: EmStorage, mudou: () => void): () => void {
    const ouve = ({ key }: StorageEvent) => {
      if (key === `CapacitorStorage.${chave}`) mudou();
    };
    window.addEventListener('storage', ouve);
    return () => window.removeEventListener('storage', ouve);
  }

  private fechado(chave: EmStorage): boolean {
    return SECRETOS.includes(chave) && this.cofre.disponivel;
  }
}
