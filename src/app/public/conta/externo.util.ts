import { DOCUMENT, inject, Service, signal } from '@angular/core';
import { type Endereco, OutrosApps } from '../aparelho/outros-apps';
import { Rede } from '../aparelho/rede';
import { APP_CONFIG_DEFAULT } from '../perfil';
import { BaseStorageProvider, EmStorage } from '../providers/base-storage.provider';

/** The account as the cloud storage describes it, chosen at login. */
export interface ContaConfigurada {
  idConta: number;
  identificadorConta: string;
  nome: string;
}

/** What the server panel of the login screen edits. */
type ServidorRemoto = Pick<ExternoUtil, 'endpointServidor' | 'endpointVtx' | 'instanceDbServerName'>;

/** Where the servers are, and a few switches of the login. */
@Service()
export class ExternoUtil {
  private readonly perfil = inject(APP_CONFIG_DEFAULT);
  private readonly rede = inject(Rede);
  private readonly storage = inject(BaseStorageProvider);
  private readonly outrosApps = inject(OutrosApps);
  private readonly janela = inject(DOCUMENT).defaultView!;

  /** Our API. Ends with "/". */
  readonly ipZeltTecnologia = this.perfil.endpoint ?? this.perfil.servidorPadrao;
  /** The back end of the browser mode, without a "/" at the end. */
  endpointServidor = this.enderecoDoBackEnd();
  /** The gateway, when it was typed at the login. */
  endpointVtx = '';
  /** Database engine behind the browser's back end. */
  instanceDbServerName: 'sqlite' | 'sqlServer' = 'sqlite';
  isMultiLogin = false;
  qutLogin = 1;
  /** The login screen asks for the password again, for this account. */
  exigeSenha = false;
  contaIdExigeSenha: number | null = null;
  appConfig?: ContaConfigurada;
  readonly isDeveloperTeam = signal(false);

  /** Those typed at a former login. */
  async carregaServidores(): Promise<void> {
    if (localStorage.getItem('backEndLocalAplication') === null) localStorage.setItem('backEndLocalAplication', 'true');
    Object.assign(this, await this.storage.getItem<ServidorRemoto>(EmStorage.DADOS_SERVIDOR_REMOTO));
  }

  async guardaServidores(servidores: ServidorRemoto, backEndLocal: boolean): Promise<void> {
    Object.assign(this, servidores);
    localStorage.setItem('backEndLocalAplication', JSON.stringify(backEndLocal));
    await this.storage.setItem(servidores, EmStorage.DADOS_SERVIDOR_REMOTO);
  }

  private enderecoDoBackEnd(): string {
    const { origin, protocol, hostname } = this.janela.location;
    const { portaVtxLocal } = this.perfil;
    if (portaVtxLocal) return `${protocol}//${hostname}:${portaVtxLocal}`;
    return origin.includes('velkor-vtx') ? origin : `${origin}/velkor-vtx`;
  }

  // For integrations: the app itself goes to `Rede` and `OutrosApps`

  readonly statusConnection = this.rede.conectada;

  async checkStatusConnection(): Promise<void> {
    await this.rede.confere();
  }

  iniciarNavegacao(endereco: Endereco): Promise<void> {
    return this.outrosApps.iniciarNavegacao(endereco);
  }

  abrirWhatsappCliente(telefone: string, nomeCliente?: string | null): void {
    this.outrosApps.abrirWhatsappCliente(telefone, nomeCliente);
  }
}
