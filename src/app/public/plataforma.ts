/*
 * Binds each device-dependent service to its phone or browser implementation. Other code injects
 * the base class as token, as `BancoSqlite` does with `DriverSqlite`, and needs no platform check
 * of its own. In a browser `PushDoAparelho` stands for itself, without a subclass.
 */
import type { Provider } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { CameraService } from './aparelho/camera';
import { CameraCelular } from './aparelho/camera-celular';
import { CameraNavegador } from './aparelho/camera-navegador';
import { ImagensGuardadas } from './aparelho/imagens-guardadas';
import { ImagensGuardadasCelular } from './aparelho/imagens-guardadas-celular';
import { ImagensGuardadasNavegador } from './aparelho/imagens-guardadas-navegador';
import { PedidoDireto } from './aparelho/pedido-direto';
import { PedidoDiretoCelular } from './aparelho/pedido-direto-celular';
import { PedidoDiretoNavegador } from './aparelho/pedido-direto-navegador';
import { PushDoAparelho } from './aparelho/push';
import { PushCelular } from './aparelho/push-celular';
import { VozService } from './aparelho/voz';
import { VozCelular } from './aparelho/voz-celular';
import { VozNavegador } from './aparelho/voz-navegador';
import { ArquivosCelular } from './arquivos/arquivos-celular';
import { ArquivosDoApp } from './arquivos/arquivos-do-app';
import { ArquivosNavegador } from './arquivos/arquivos-navegador';
import { BancosEmArquivo } from './arquivos/bancos-em-arquivo';
import { BancosEmArquivoCelular } from './arquivos/bancos-em-arquivo-celular';
import { BancosEmArquivoNavegador } from './arquivos/bancos-em-arquivo-navegador';
import { DriverCelular } from './providers/banco/driver-celular';
import { DriverNavegador } from './providers/banco/driver-navegador';
import { DriverSqlite } from './providers/banco/driver-sqlite';

/**
 * Read once when the module loads, because the list below picks its classes at that moment. Only
 * the factory of `DriverSqlite` waits until the injector first needs the driver.
 */
const noCelular = Capacitor.isNativePlatform();

/** What differs between the phone and a browser. */
export const PLATAFORMA: Provider[] = [
  { provide: ArquivosDoApp, useClass: noCelular ? ArquivosCelular : ArquivosNavegador },
  { provide: BancosEmArquivo, useClass: noCelular ? BancosEmArquivoCelular : BancosEmArquivoNavegador },
  { provide: CameraService, useClass: noCelular ? CameraCelular : CameraNavegador },
  { provide: ImagensGuardadas, useClass: noCelular ? ImagensGuardadasCelular : ImagensGuardadasNavegador },
  { provide: PedidoDireto, useClass: noCelular ? PedidoDiretoCelular : PedidoDiretoNavegador },
  { provide: PushDoAparelho, useClass: noCelular ? PushCelular : PushDoAparelho },
  { provide: VozService, useClass: noCelular ? VozCelular : VozNavegador },
  { provide: DriverSqlite, useFactory: () => (noCelular ? new DriverCelular(pluginSqlite()) : new DriverNavegador()) },
];

/** Loaded on the phone only. */
async function pluginSqlite() {
  // The dynamic import runs only when the factory builds a `DriverCelular`, so a browser never
  // asks for the plugin. Angular factories hand over their result synchronously, so the driver
  // receives the promise itself and awaits it before it opens a database. It keeps that one
  // promise: if the import fails, later openings fail with the same error until the app starts
  // anew.
  const { CapacitorSQLite, SQLiteConnection } = await import('@capacitor-community/sqlite');
  return new SQLiteConnection(CapacitorSQLite);
}
