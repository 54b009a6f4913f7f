import { InjectionToken } from '@angular/core';

export { version as VERSAO } from '../../../package.json';

/**
 * What a build says about itself and its servers. Stands in `perfil.json` beside the page and is read once at start.
 * Whoever has the app can read it, keys included.
 */
export interface Perfil {
  /** Our API; ends with "/". */
  endpoint?: string;
  /** Used when the profile names no `endpoint`. */
  servidorPadrao: string;
  /** Of the app in its store, where an update is fetched. */
  applicationId: string;
  /** What the page “Sobre” says of the app. */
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
  /** The account at the push service. */
  push: {
    appId: string;
    /** Lets the app send messages too. */
    restApiKey: string;
    /** Only with `google-services.json` in the Android project: without it a phone that registers ends the app. */
    registraCelular?: boolean;
  };
  /** For the service that finds the position of an address. */
  chaveMapa: string;
  /** Opens the screens of support in the app. */
  senhaDesenvolvedor: string;
}

export const APP_CONFIG_DEFAULT = new InjectionToken<Perfil>('APP_CONFIG_DEFAULT');
