import { provideHttpClient } from '@angular/common/http';
import { type EnvironmentProviders, type Provider, Service } from '@angular/core';
import { provideIonicAngular } from '@ionic/angular/provide';
import { INTEGRACAO_DE } from '../app/md-brivalo/contrato/integracao-da-conta';
import { integracaoDe } from '../app/md-brivalo/integracoes/integracoes';
import { TrabalhoEmDocumento } from '../app/md-brivalo/documentos/trabalho-em-documento';
import { PedidoTempUtil } from '../app/md-brivalo/repositories/pedido-temp.util';
import { POR_ENVIAR } from '../app/public/conta/por-enviar';
import { TrabalhoAberto } from '../app/public/conta/trabalho-aberto';
import { DriverSqlite } from '../app/public/providers/banco/driver-sqlite';
import { APP_CONFIG_DEFAULT, type Perfil } from '../app/public/perfil';
import { Cofre, novaChave } from '../app/public/providers/cofre';
import { PLATAFORMA } from '../app/public/plataforma';
import { DriverMemoria } from './driver-memoria';

const PERFIL: Perfil = {
  endpoint: 'http://fabricante.test/',
  servidorPadrao: 'http://padrao.test/',
  applicationId: 'teste',
  applicationName: 'Teste',
  applicationDescription: 'Teste',
  portaVtxLocal: 8101,
  enderecos: {
    nuvem: 'http://nuvem.test/',
    push: 'http://push.test/',
    cep: 'http://cep.test/',
    mapa: 'http://mapa.test/',
  },
  chaveSecreta: 'segredo-de-22-letras-x',
  assinatura: { chave: 'chave', maxTolvexSec: 40, deslocamento: 17, modulo: 251 },
  push: { appId: '', restApiKey: '' },
  chaveMapa: '',
  senhaDesenvolvedor: 'teste',
};

// The first test of a file waits for its imports, which takes long on a busy machine.
vi.setConfig({ testTimeout: 30_000, hookTimeout: 30_000 });

// The test files of one worker share the page: a window that one leaves open would lie on top in the next.
afterAll(() => document.body.replaceChildren());

// The tests' document lays nothing out.
globalThis.ResizeObserver ??= class {
  observe = () => undefined;
  unobserve = () => undefined;
  disconnect = () => undefined;
};

const chave = novaChave();

/** Without the browser's store for keys. */
@Service()
class CofreDeTeste extends Cofre {
  protected override buscaChave = () => chave;
}

/** Every test starts with these; a test provides what it wants to see differently. */
const provedores: (Provider | EnvironmentProviders)[] = [
  provideHttpClient(),
  PLATAFORMA,
  provideIonicAngular(),
  { provide: APP_CONFIG_DEFAULT, useValue: PERFIL },
  { provide: DriverSqlite, useClass: DriverMemoria },
  { provide: Cofre, useClass: CofreDeTeste },
  { provide: TrabalhoAberto, useExisting: PedidoTempUtil },
  { provide: POR_ENVIAR, useValue: async () => TrabalhoEmDocumento },
  { provide: INTEGRACAO_DE, useValue: integracaoDe },
];
export default provedores;
