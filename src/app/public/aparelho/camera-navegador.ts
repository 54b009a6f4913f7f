import { CameraService, FOTO, type OrigemDaFoto } from './camera';
import { FalhaAparelho } from './falha-aparelho';

/** A phone's browser opens its camera for the first kind; on a desktop both choose a file. */
export class CameraNavegador extends CameraService {
  async foto(origem: OrigemDaFoto): Promise<string | undefined> {
    const arquivo = await escolheImagem(origem);
    return arquivo && (await comoFoto(arquivo));
  }
}

async function escolheImagem(origem: OrigemDaFoto): Promise<File | undefined> {
  const campo = document.createElement('input');
  campo.type = 'file';
  campo.accept = 'image/*';
  campo.hidden = true;
  if (origem === 'camera') campo.capture = 'environment';
  // Outside the page it could be cleared away before the seller has chosen.
  document.body.append(campo);
  try {
    return await new Promise((pronto) => {
      campo.onchange = () => pronto(campo.files?.[0]);
      campo.oncancel = () => pronto(undefined);
      campo.click();
    });
  } finally {
    campo.remove();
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
  tela.getContext('2d')?.drawImage(imagem, 0, 0, tela.width, tela.height);
  return tela.toDataURL('image/jpeg', FOTO.qualidade / 100).replace(/^.*?,/, '');
}
