import { DOCUMENT, inject, Service, signal } from '@angular/core';
import { Rede } from '../aparelho/rede';
import { APP_CONFIG_DEFAULT } from '../perfil';

/** The account as the cloud storage describes it, chosen at login. */
export interface ContaConfigurada {
  idConta: number;
  identificadorConta: string;
  nome: string;
}

/** Where the servers are, and a few switches of the login. */
@Service()
export class ExternoUtil {
  private readonly perfil = inject(APP_CONFIG_DEFAULT);
  private readonly rede = inject(Rede);
  private readonly pagina = inject(DOCUMENT).location;

  /** The maker's API. Ends with "/". */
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
  readonly statusConnection = this.rede.conectada;

  async checkStatusConnection(): Promise<void> {
    await this.rede.confere();
  }

  private enderecoDoBackEnd(): string {
    const { origin, protocol, hostname } = this.pagina;
    const { portaVtxLocal } = this.perfil;
    if (portaVtxLocal) return `${protocol}//${hostname}:${portaVtxLocal}`;
    return origin.includes('velkor-vtx') ? origin : `${origin}/velkor-vtx`;
  }
}
