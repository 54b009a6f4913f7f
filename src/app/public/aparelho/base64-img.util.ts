import { inject, Service } from '@angular/core';
import { JanelaService } from '../lib/zumel/janela.service';
import { MessageService } from '../lib/zumel/message.service';
import { blobDe } from './base64';
import { CameraService } from './camera';
import { FalhaAparelho } from './falha-aparelho';
import { ImagensGuardadas } from './imagens-guardadas';

/** The camera, and the pictures of the chosen seller. Names come without the ending ".png". */
@Service()
export class Base64ImgUtil {
  private readonly camera = inject(CameraService);
  private readonly imagensGuardadas = inject(ImagensGuardadas);
  private readonly janelaService = inject(JanelaService);
  private readonly messageService = inject(MessageService);

  /** While the viewer opens. */
  exibirImagem = false;
  /** The last picture taken, as Base64 JPEG without a prefix; empty when there is none. */
  imgCapt = '';

  /** 0 takes a picture from the gallery, 1 from the camera. Never fails: `imgCapt` stays empty then. */
  async getImgCamera(origem: number): Promise<void> {
    this.imgCapt = '';
    try {
      this.imgCapt = (await this.camera.foto(origem === 1 ? 'camera' : 'galeria')) ?? '';
    } catch (erro) {
      console.error('A imagem não veio', erro);
      const { message } = erro instanceof FalhaAparelho ? erro : new FalhaAparelho('cameraFalhou');
      await this.messageService.alertaComOk('atencao', `Ops! ${message}`);
    }
  }

  /** For integrations: the app itself does not call this. */
  async b64toBlob(base64: string, tipo = ''): Promise<Blob> {
    return blobDe(base64, tipo);
  }

  /** False also when it could not be found out. */
  checkFileImg(pasta: string, nome: string): Promise<boolean> {
    return this.imagensGuardadas.existe(pasta, nome).catch(() => false);
  }

  /** Completes once the viewer is shown. `noServidor` is the address of a picture that may not be stored yet. */
  async abrindoImgMaior(nomePasta: string, nomeArquivo: string, noServidor?: string | null): Promise<void> {
    const { ImagemProdutoComponent } = await import('./imagem-produto/imagem-produto.component');
    this.exibirImagem = true;
    await this.janelaService.mostraJanela(ImagemProdutoComponent, { nomePasta, nomeArquivo, noServidor });
    this.exibirImagem = false;
  }

  /** The picture that the order headers show first, when the account has one. */
  async imagemFixa(): Promise<string | undefined> {
    const nomes = await this.imagensGuardadas.nomes('imgFixa').catch(() => []);
    return nomes.length ? this.imagensGuardadas.endereco('imgFixa', nomes.sort()[0]) : undefined;
  }

  // For integrations: the app itself calls none of these

  async criaPastaInterna(pasta: string): Promise<void> {
    await this.imagensGuardadas.criaPasta(pasta).catch((erro: unknown) => console.warn(`Sem a pasta ${pasta}`, erro));
  }

  async pegaArquivoPasta(pasta: string, nome: string): Promise<Blob | false> {
    try {
      const resposta = await fetch(await this.imagensGuardadas.endereco(pasta, nome), { credentials: 'include' });
      return resposta.ok && new Blob([await resposta.arrayBuffer()], { type: 'image/png' });
    } catch {
      return false;
    }
  }

  /** Past a copy that the web view keeps. */
  randomUrl(url: string): string {
    return `${url}?num=${Math.random()}`;
  }
}
