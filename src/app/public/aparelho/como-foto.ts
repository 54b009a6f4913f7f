import { FOTO } from './camera';
import { FalhaAparelho } from './falha-aparelho';

/** Any picture as a small JPEG in Base64, the right way up. Fails with `FalhaAparelho`. */
export async function comoFoto(arquivo: Blob): Promise<string> {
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
