import { escolheArquivos } from '../arquivos/escolhe-arquivo';
import { CameraService, FOTO, type OrigemDaFoto } from './camera';
import { FalhaAparelho } from './falha-aparelho';

/** A phone's browser opens its camera for the first kind; on a desktop both choose a file. */
export class CameraNavegador extends CameraService {
  async foto(origem: OrigemDaFoto): Promise<string | undefined> {
    const [arquivo] = await escolheArquivos('image/*', origem === 'camera' ? { capture: 'environment' } : {});
    return arquivo && (await comoFoto(arquivo));
  }
}

async function comoFoto(arquivo: Blob): Promise<string> {
  const imagem = await createImageBitmap(arquivo).catch(() => {
    throw new FalhaAparelho('imagemIlegivel');
  });
  const escala = Math.min(1, FOTO.altura / imagem.height);
  const tela = document.createElement('canvas');
  tela.width = Math.round(imagem.width * escala);
  tela.height = Math.round(imagem.height * escala);
  const pincel = tela.getContext('2d') as CanvasRenderingContext2D;
  // JPEG would turn what is transparent black.
  pincel.fillStyle = 'white';
  pincel.fillRect(0, 0, tela.width, tela.height);
  pincel.drawImage(imagem, 0, 0, tela.width, tela.height);
  return tela.toDataURL('image/jpeg', FOTO.qualidade / 100).replace(/^.*?,/, '');
}
