import { registerLocaleData } from '@angular/common';
import { provideHttpClient, withInterceptors } from '@angular/common/http';
import ptBr from '@angular/common/locales/pt';
import {
  type ApplicationConfig,
  DEFAULT_CURRENCY_CODE,
  inject,
  LOCALE_ID,
  provideAppInitializer,
  provideBrowserGlobalErrorListeners,
} from '@angular/core';
import {
  provideRouter,
  Router,
  RouteReuseStrategy,
  withComponentInputBinding,
  withNavigationErrorHandler,
  withRouterConfig,
} from '@angular/router';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { provideIonicAngular } from '@ionic/angular/provide';
import { PAGINAS_DO_MENU, ROTAS } from './app.routes';
import { INTEGRACAO_DE } from './md-brivalo/contrato/integracao-da-conta';
import { integracaoDe } from './md-brivalo/integracoes/integracoes';
import { PedidoTempUtil } from './md-brivalo/repositories/pedido-temp.util';
import { esqueceDirecao } from './public/aparelho/esquece-direcao';
import { iniciaApp } from './public/conta/inicia-app';
import { POR_ENVIAR } from './public/conta/por-enviar';
import { TrabalhoAberto } from './public/conta/trabalho-aberto';
import { liberaATela } from './public/lib/zumel/libera-a-tela';
import { carregaDeNovo, faltaParteDoApp } from './public/lib/zumel/partes-do-app';
import { mantemTextoDosSelects } from './public/lib/zumel/texto-dos-selects';
import { ignoraToqueRepetido } from './public/lib/zumel/toque-repetido';
import { interceptaPedidos } from './public/lib/zumel/zumel-jwt.interceptor';
import { MENU } from './public/menu';
import { APP_CONFIG_DEFAULT, type Perfil } from './public/perfil';
import { PLATAFORMA } from './public/plataforma';
import { RecebePush } from './public/push/recebe-push';

registerLocaleData(ptBr);

export function configuracao(perfil: Perfil): ApplicationConfig {
  return {
    providers: [
      { provide: APP_CONFIG_DEFAULT, useValue: perfil },
      { provide: LOCALE_ID, useValue: 'pt-BR' },
      { provide: DEFAULT_CURRENCY_CODE, useValue: 'BRL' },
      { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
      provideBrowserGlobalErrorListeners(),
      // The dialogs show HTML; what is put into their texts is escaped by html`...`.
      provideIonicAngular({ mode: 'md', innerHTMLTemplatesEnabled: true, useSetInputAPI: true }),
      provideAppInitializer(() => void mantemTextoDosSelects()),
      provideAppInitializer(liberaATela),
      provideAppInitializer(ignoraToqueRepetido),
      provideAppInitializer(esqueceDirecao),
      provideHttpClient(withInterceptors([interceptaPedidos])),
      // Messages that come while the app runs, and those that opened it.
      provideAppInitializer(() => void inject(RecebePush)),
      // No screen may read a database before it is open.
      provideAppInitializer(iniciaApp),
      // A step back that is refused leaves the browser's history as it was.
      provideRouter(
        ROTAS,
        withComponentInputBinding(),
        withRouterConfig({ canceledNavigationResolution: 'computed' }),
        // A page that was fetched a moment ago and still lacks a part would load for ever.
        withNavigationErrorHandler(({ error, url }) => {
          if (inject(Router).navigated && faltaParteDoApp(error)) void carregaDeNovo(url);
        }),
      ),
      PLATAFORMA,
      // What the shell is told of the areas.
      { provide: MENU, useValue: PAGINAS_DO_MENU },
      { provide: TrabalhoAberto, useExisting: PedidoTempUtil },
      {
        provide: POR_ENVIAR,
        useValue: () => import('./md-brivalo/documentos/trabalho-em-documento').then((m) => m.TrabalhoEmDocumento),
      },
      { provide: INTEGRACAO_DE, useValue: integracaoDe },
    ],
  };
}
