/*
 * Adds and removes the files of a visit, split into evidence and other attachments by a flag on
 * each file. Photos and chosen files take the same path: the content is saved on the device under
 * a generated name, then the extended list is handed to the parent's grava. The parent owns the
 * list, which comes back through the input. Removal asks first and then undoes the two steps in
 * reverse.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { attachOutline, cameraOutline, imagesOutline } from 'ionicons/icons';
import { blobDe } from '../../../public/aparelho/base64';
import { Base64ImgUtil } from '../../../public/aparelho/base64-img.util';
import { escolheArquivos } from '../../../public/arquivos/escolhe-arquivo';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { Relogio } from '../../../public/relogio';
import type { ArquivoDaVisita } from '../../model/visitas.model';
import { StorageCormeloService } from '../../service/storage-cormelo.service';
import { ArquivosDaVisitaComponent } from '../arquivos-da-visita/arquivos-da-visita.component';
import { nomeDoArquivo } from './visita-aberta';

addIcons({ attachOutline, cameraOutline, imagesOutline });

/** In bytes. Phones hand files over as text, for which more would leave no room. */
const MAIOR_ARQUIVO = 50_000_000;

/** The evidence of a visit and its other files. */
@Component({
  selector: 'app-passo-arquivos',
  templateUrl: './passo-arquivos.component.html',
  styleUrl: './passo-arquivos.component.css',
  imports: [ArquivosDaVisitaComponent, IonButton, IonIcon],
})
export class PassoArquivosComponent {
  private readonly base64ImgUtil = inject(Base64ImgUtil);
  private readonly messageService = inject(MessageService);
  private readonly relogio = inject(Relogio);
  private readonly storage = inject(StorageCormeloService);

  /** Of the appointment. */
  readonly uuid = input.required<string>();
  readonly arquivos = input.required<readonly ArquivoDaVisita[]>();
  readonly editavel = input(false);
  /** Stores the visit, with a new list where one is given. */
  readonly grava = input.required<(dados?: { arquivos: readonly ArquivoDaVisita[] }) => Promise<void>>();

  protected readonly evidencias = computed(() => this.arquivos().filter((a) => a.isEvidencia));
  protected readonly anexos = computed(() => this.arquivos().filter((a) => !a.isEvidencia));

  /**
   * grava is an input that holds a function: the first pair of parentheses reads it, the second
   * calls it. The visit is stored before the camera opens, and without a picture nothing is
   * attached.
   */
  protected readonly touchTirarFoto = toque('guardar a foto!', async () => {
    // Android may end the app while the camera is open.
    await this.grava()();
    await this.base64ImgUtil.getImgCamera(1);
    const foto = this.base64ImgUtil.imgCapt;
    if (foto) await this.anexa([blobDe(foto, 'image/jpeg')], true);
  });

  protected readonly touchEscolherArquivos = toque('guardar os arquivos!', async (isEvidencia: boolean) => {
    await this.grava()();
    const tipos = isEvidencia ? 'image/*,video/*' : '*/*';
    await this.anexa(await escolheArquivos(tipos, { multiple: true }), isEvidencia);
  });

  /** Each file is safe before the next one is read. */
  private async anexa(novos: readonly Blob[], isEvidencia: boolean): Promise<void> {
    // The list grows in a local variable, because the input receives the parent's new list only
    // with a later change detection. Reading the input again in the loop could drop the file just
    // added.
    let arquivos = this.arquivos();
    for (const novo of novos.filter(({ size }) => size <= MAIOR_ARQUIVO)) {
      const nome = nomeDoArquivo(this.uuid(), this.relogio.agora(), arquivos);
      // A blob's type is empty where the platform does not know it.
      const tipo = novo.type || 'application/octet-stream';
      // Content first, list second: if the app ends in between, a file is left without an entry,
      // not an entry without its file.
      await this.storage.save(nome, tipo, novo);
      arquivos = [...arquivos, { nome, tipo, isEvidencia }];
      await this.grava()({ arquivos });
    }
    // Larger files are left out, the others are still attached, and one alert covers them all. A
    // file of exactly 50,000,000 bytes passes.
    if (novos.some(({ size }) => size > MAIOR_ARQUIVO)) {
      await this.messageService.alertaComOk('atencao', 'Arquivos com mais de 50 MB não podem ser anexados.');
    }
  }

  protected readonly removeFile = toque('apagar o arquivo!', async ({ nome }: ArquivoDaVisita) => {
    const apaga = await this.messageService.alertaComRetorno('deleteItem', 'Deseja apagar este arquivo?', 'Apagar');
    if (!apaga) return;
    // The list lets go of the file before its content is deleted, so a stored visit does not point
    // to a file that is gone.
    await this.grava()({ arquivos: this.arquivos().filter((arquivo) => arquivo.nome !== nome) });
    await this.storage.delete(nome);
  });
}
