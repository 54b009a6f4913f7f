import { escolheArquivos } from '../arquivos/escolhe-arquivo';
import { CameraService, type OrigemDaFoto } from './camera';
import { comoFoto } from './como-foto';

/** A phone's browser opens its camera for the first kind; on a desktop both choose a file. */
export class CameraNavegador extends CameraService {
  async foto(origem: OrigemDaFoto): Promise<string | undefined> {
    const [arquivo] = await escolheArquivos('image/*', origem === 'camera' ? { capture: 'environment' } : {});
    return arquivo && (await comoFoto(arquivo));
  }
}
