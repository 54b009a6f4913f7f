import type { Provider } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { CameraService } from './aparelho/camera';
import { CameraCelular } from './aparelho/camera-celular';
import { CameraNavegador } from './aparelho/camera-navegador';
import { ImagensGuardadas } from './aparelho/imagens-guardadas';
import { ImagensGuardadasCelular } from './aparelho/imagens-guardadas-celular';
import { ImagensGuardadasNavegador } from './aparelho/imagens-guardadas-navegador';
import { VozService } from './aparelho/voz';
import { VozCelular } from './aparelho/voz-celular';
import { VozNavegador } from './aparelho/voz-navegador';

const noCelular = Capacitor.isNativePlatform();

/** What differs between the phone and a browser. */
export const PLATAFORMA: Provider[] = [
  { provide: CameraService, useClass: noCelular ? CameraCelular : CameraNavegador },
  { provide: ImagensGuardadas, useClass: noCelular ? ImagensGuardadasCelular : ImagensGuardadasNavegador },
  { provide: VozService, useClass: noCelular ? VozCelular : VozNavegador },
];
