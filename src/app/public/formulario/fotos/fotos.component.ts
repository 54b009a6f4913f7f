/*
 * Keeps a list of pictures as Base64 texts and lets the user add to it, open it large or delete
 * from it. Adding goes either through a browser file or through the camera service, and both ways
 * answer with an empty text when there is no picture. The list is a model, so each change makes a
 * new array and reaches the parent too.
 */
import { Component, computed, inject, input, model } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { cameraOutline, closeCircle } from 'ionicons/icons';
import { base64De } from '../../aparelho/base64';
import { Base64ImgUtil } from '../../aparelho/base64-img.util';
import { escolheArquivo } from '../../arquivos/escolhe-arquivo';
import { html } from '../../lib/zumel/html';
import { JanelaService } from '../../lib/zumel/janela.service';
import { MessageService } from '../../lib/zumel/message.service';
import { toque } from '../../lib/zumel/toque';
import { ImagemProdutoComponent } from '../../aparelho/imagem-produto/imagem-produto.component';

addIcons({ cameraOutline, closeCircle });

/**
 * Used twice: joined with commas as the filter for the file dialog, and again to check the type of
 * what was chosen.
 */
const FORMATOS = ['image/png', 'image/jpeg'];
const TAMANHO_MAXIMO = 2_000_000;
/**
 * The keys are also the labels of the buttons in the question, and the values go to the camera
 * service. Renaming a key changes what the user reads.
 */
const ORIGENS = { GALERIA: 0, CÂMERA: 1 };

/** A strip of pictures: add, enlarge, delete. */
@Component({
  selector: 'app-fotos',
  templateUrl: './fotos.component.html',
  styleUrl: './fotos.component.css',
  imports: [IonButton, IonIcon],
})
export class FotosComponent {
  private readonly base64ImgUtil = inject(Base64ImgUtil);
  private readonly janelaService = inject(JanelaService);
  private readonly messageService = inject(MessageService);

  /** Base64 without a prefix, in the order taken. */
  readonly fotos = model<readonly string[]>([]);
  readonly rotulo = input('Adicionar foto');
  readonly limite = input(Infinity);
  /** A browser's file goes as it is; a photo is made smaller. */
  readonly origem = input<'camera' | 'camera ou galeria' | 'arquivo'>('camera ou galeria');
  /**
   * With a limit of 3 this turns true at the third picture; with the default of Infinity it never
   * does.
   */
  protected readonly cheia = computed(() => this.fotos().length >= this.limite());

  protected readonly touchCapturandoImgs = toque('adicionar a imagem!', async () => {
    const foto = this.origem() === 'arquivo' ? await this.deArquivo() : await this.daCamera();
    // An empty text means cancelled or refused, and must not become an entry in the list.
    if (foto) this.fotos.update((fotos) => [...fotos, foto]);
  });

  protected readonly touchAbrindoImagem = toque('abrir a imagem!', (primeira: number) =>
    this.janelaService.mostraJanela(ImagemProdutoComponent, { img: this.fotos(), primeira, comBase64: true }),
  );

  protected readonly touchRemoverImagemEscolhida = toque('apagar a imagem!', async (foto: string) => {
    const { botao } = await this.messageService.pergunta({
      texto: html`<img src="data:image/jpeg;base64,${foto}" /><br /><br />Deseja apagar essa imagem?`,
      botoes: ['Não', 'Sim'],
    });
    // Compares the picture itself and not its position, which may have shifted while the question
    // was open. Equal copies go together.
    if (botao === 'Sim') this.fotos.update((fotos) => fotos.filter((outra) => outra !== foto));
  });

  private async daCamera(): Promise<string> {
    // Stands as it is when only the camera is allowed, and then no question is asked.
    let origem = 'CÂMERA';
    if (this.origem() !== 'camera') {
      const { botao } = await this.messageService.pergunta({
        imagem: 'pushNotification',
        texto: html`<b>De onde quer pegar a imagem?</b>`,
        botoes: ['Voltar', ...Object.keys(ORIGENS)],
      });
      origem = botao;
    }
    // 'Voltar' is not a key of ORIGENS, so going back ends here without opening the camera.
    if (!(origem in ORIGENS)) return '';
    await this.base64ImgUtil.getImgCamera(ORIGENS[origem as keyof typeof ORIGENS]);
    // The service leaves the picture in its own field instead of returning it, so it may be read
    // only after the call above has finished.
    return this.base64ImgUtil.imgCapt;
  }

  private async deArquivo(): Promise<string> {
    const arquivo = await escolheArquivo(FORMATOS.join());
    if (!arquivo) return '';
    // The type is checked first: a large PDF is told that it is no picture, not that it is too
    // big. A file of exactly 2,000,000 bytes is accepted.
    const recusa = !FORMATOS.includes(arquivo.type)
      ? html`<b>O arquivo não é uma imagem!</b><br /><br />Ele deve ser em PNG ou JPG!`
      : arquivo.size > TAMANHO_MAXIMO
        ? html`<b>A imagem é muito grande!</b><br /><br />Tamanho máximo: 2 MB`
        : undefined;
    if (!recusa) return base64De(arquivo);
    // Waits until the message call is done before the empty answer ends the adding.
    await this.messageService.alertaComOkGif('atencao', recusa);
    return '';
  }
}
