import { InjectionToken } from '@angular/core';

export { version as VERSAO } from '../../../package.json';

/** What a build says about itself and its servers. Stands in `perfil.json` beside the page and is read once at start. */
export interface Perfil {
  /** Our API; ends with "/". */
  endpoint?: string;
  /** Used when the profile names no `endpoint`. */
  servidorPadrao: string;
  applicationId: string;
  applicationName: string;
  applicationDescription: string;
  /** Port of a back end on the machine that shows the page. */
  portaVtxLocal?: number;
  /** Addresses outside our API; each ends with "/". */
  enderecos: { nuvem: string; push: string; cep: string; mapa: string };
  /** Shared with the local back end. */
  chaveSecreta: string;
  /** Shared with the server: how a request proves that it knows the session token. */
  assinatura: { chave: string; maxTolvexSec: number; deslocamento: number; modulo: number };
  push: {
    appId: string;
    restApiKey: string;
    /** Only with `google-services.json` in the Android project: without it a phone that registers ends the app. */
    registraCelular?: boolean;
  };
  chaveMapa: string;
  senhaDesenvolvedor: string;
}

export const APP_CONFIG_DEFAULT = new InjectionToken<Perfil>('APP_CONFIG_DEFAULT');
