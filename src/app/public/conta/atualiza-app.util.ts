import { inject, Service, signal } from '@angular/core';
import { Device } from '@capacitor/device';
import { APP_CONFIG_DEFAULT, VERSAO } from '../perfil';
import { SQLiteBrivaloProvider } from '../providers/sqlite-brivalo.provider';
import { CargaInicialUtil } from './carga-inicial.util';
import { ZeltViewUpdateAppService } from './zelt-view-update-app.service';

/** The version of the app, and what an upgrade brings to the tables. */
@Service()
export class AtualizaAppUtil {
  private readonly updateAppService = inject(ZeltViewUpdateAppService);
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly applicationId = inject(APP_CONFIG_DEFAULT).applicationId;

  /** Set when the server knows a newer version than this one. */
  readonly versaoNova = signal('');

  /** For integrations: when a database opens, its tables get the columns that they lack. */
  adicionaColunaInexistente(tabela: string, coluna: string, tipo: string): Promise<boolean> {
    return this.banco.adicionaColunaInexistente(tabela, coluna, tipo);
  }

  /** Tells the server which version this device runs. */
  async enviaVersao(): Promise<void> {
    const [{ identifier }, { platform, osVersion, model }] = await Promise.all([Device.getId(), Device.getInfo()]);
    const { versaoAtual } = await this.updateAppService.salvarUpdateApp(
      identifier,
      VERSAO,
      this.cargaInicialUtil.dadosGerais.vendedorEscolhido.vendedorId,
      platform.toUpperCase(),
      osVersion,
      model,
    );
    this.versaoNova.set(versaoAtual && eMaisNova(versaoAtual, VERSAO) ? versaoAtual : '');
  }

  /** The app's page in the store; a browser gets the new version by loading the page again. */
  async atualiza(): Promise<void> {
    const { platform } = await Device.getInfo();
    if (platform === 'android') window.open(`market://details?id=${this.applicationId}`, '_system');
    else window.location.reload();
  }
}

/** Part by part as numbers: 8.15.9 comes before 8.15.184. */
function eMaisNova(versao: string, atual: string): boolean {
  return versao.localeCompare(atual, 'en', { numeric: true }) > 0;
}
