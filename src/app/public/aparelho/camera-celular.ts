import { Camera } from '@capacitor/camera';
import { base64De } from './base64';
import { CameraService, FOTO, type OrigemDaFoto } from './camera';
import { comoFoto } from './como-foto';
import { falhaDe } from './falha-aparelho';

const DESISTENCIAS = ['OS-PLUG-CAMR-0006', 'OS-PLUG-CAMR-0020'];
const CAUSAS = {
  'OS-PLUG-CAMR-0003': 'cameraNegada',
  'OS-PLUG-CAMR-0005': 'galeriaNegada',
  'OS-PLUG-CAMR-0007': 'semCamera',
} as const;
const OPCOES = {
  quality: FOTO.qualidade,
  targetHeight: FOTO.altura,
  // The plugin wants both and keeps the proportions: wide enough that the height decides.
  targetWidth: FOTO.altura * 2,
  correctOrientation: true,
};

export class CameraCelular extends CameraService {
  async foto(origem: OrigemDaFoto): Promise<string | undefined> {
    const imagem = await this.imagem(origem);
    // Android gives a picture of the gallery as it is, whatever its size.
    return imagem && (origem === 'camera' ? base64De(imagem) : comoFoto(imagem));
  }

  private async imagem(origem: OrigemDaFoto): Promise<Blob | undefined> {
    try {
      const foto =
        origem === 'camera' ? await Camera.takePhoto(OPCOES) : (await Camera.chooseFromGallery({})).results[0];
      return foto?.webPath ? await (await fetch(foto.webPath)).blob() : undefined;
    } catch (erro) {
      if (DESISTENCIAS.includes((erro as { code?: string }).code ?? '')) return undefined;
      throw falhaDe(erro, CAUSAS, 'cameraFalhou');
    }
  }
}
