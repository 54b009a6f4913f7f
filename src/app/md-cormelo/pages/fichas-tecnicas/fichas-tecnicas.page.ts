/*
 * Lists the technical sheets, marks those whose file is stored on the device, and opens or sends
 * them as PDFs. With a connection each entry first tries to update the sheets; the rows are then
 * read from the repository in either case. Opening, sending one and sending several all get their
 * PDF from pdfDe, which reads the storage and gives undefined for a sheet that is not there. The
 * choice for sending several is kept as ids, apart from the rows and from the search.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { addIcons } from 'ionicons';
import { checkbox, logoWhatsapp, squareOutline } from 'ionicons/icons';
import { semAcento } from '../../../esquema/tabela';
import { Rede } from '../../../public/aparelho/rede';
import { ArquivosDoApp } from '../../../public/arquivos/arquivos-do-app';
import { nomeDeArquivo } from '../../../public/arquivos/nome-de-arquivo';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { Lista } from '../../../public/lista/lista';
import { ListaComponent } from '../../../public/lista/lista.component';
import { ContaPipe } from '../../../public/util/conta.pipe';
import { contemTexto } from '../../../public/util/contem-texto';
import type { FichaTecnicaModel } from '../../model/visitas.model';
import { FichaTecnicaRepository } from '../../repositories/repositorios-de-visitas';
import { StorageCormeloService } from '../../service/storage-cormelo.service';
import { CormeloOfflineUtil } from '../../util/cormelo-offline.util';

addIcons({ checkbox, logoWhatsapp, squareOutline });

/**
 * The mark guardada is worked out while the list loads and tells what the storage held at that
 * moment.
 */
type Ficha = FichaTecnicaModel & { guardada: boolean };

/** The technical sheets, to read and to send on, also without a connection. */
@Component({
  selector: 'app-fichas-tecnicas',
  templateUrl: './fichas-tecnicas.page.html',
  styleUrl: './fichas-tecnicas.page.css',
  imports: [CabecalhoComponent, ContaPipe, IonButton, IonContent, IonFooter, IonIcon, IonSearchbar, ListaComponent],
})
export class FichasTecnicasPage implements ViewWillEnter {
  private readonly arquivos = inject(ArquivosDoApp);
  private readonly rede = inject(Rede);
  private readonly fichasRepository = inject(FichaTecnicaRepository);
  private readonly messageService = inject(MessageService);
  private readonly offlineUtil = inject(CormeloOfflineUtil);
  private readonly storage = inject(StorageCormeloService);

  /**
   * False in a browser, where shareFiles stops with a message before it reads a single PDF.
   */
  protected readonly noCelular = Capacitor.isNativePlatform();
  protected readonly textSearch = signal('');
  protected readonly fichasTecnicas = new Lista(() => this.getFichasTecnicas());
  protected readonly fichasTecnicasFiltered = computed(() =>
    this.fichasTecnicas.linhas().filter(({ nome }) => contemTexto(this.textSearch(), nome)),
  );
  /** Ids, in the order chosen. */
  protected readonly selectedFichasTecnicas = signal<readonly number[]>([]);

  ionViewWillEnter(): void {
    void this.fichasTecnicas.carrega();
  }

  private async getFichasTecnicas(): Promise<Ficha[]> {
    if (this.rede.conectada()) {
      // A failed update leaves only a warning, so the sheets already on the device are still
      // listed.
      await this.offlineUtil.atualizaFichas().catch((erro: unknown) => console.warn('Fichas não atualizadas', erro));
    }
    const fichas = await this.fichasRepository.findAllOrderingBy([semAcento('nome')]);
    // All the checks run at the same time, and Promise.all keeps the order of the query. One check
    // that rejects would make the whole load fail.
    return Promise.all(fichas.map(async (f) => ({ ...f, guardada: await this.storage.existe(f.nome) })));
  }

  protected touchEscolher({ id }: Ficha): void {
    // A second tap takes the sheet out again. With [3, 7] chosen, tapping 5 gives [3, 7, 5], and
    // tapping 3 after that gives [7, 5]. Each change makes a new array, which the signal needs in
    // order to notice it.
    this.selectedFichasTecnicas.update((ids) =>
      ids.includes(id) ? ids.filter((outro) => outro !== id) : [...ids, id],
    );
  }

  protected readonly touchDownloadFichaTecnica = toque('abrir a ficha técnica!', async (ficha: Ficha) => {
    const pdf = await this.pdfDe(ficha);
    if (!pdf) return this.messageService.usaToast('Conecte-se uma vez para baixar esta ficha.');
    // The file has to be saved before it is opened, because abre gets only its name and not its
    // content.
    await this.arquivos.guarda(pdf);
    await this.arquivos.abre(pdf.name);
  });

  protected readonly touchEnviarWhatsApp = toque('enviar a ficha técnica!', async (ficha: Ficha) => {
    const pdf = await this.pdfDe(ficha);
    if (pdf) await this.arquivos.compartilha([pdf], `Segue a ficha técnica: ${ficha.nome}`);
  });

  protected readonly shareFiles = toque('enviar as fichas técnicas!', async () => {
    if (!this.noCelular) return this.messageService.usaToast('As fichas só podem ser enviadas pelo celular.');
    // Walks through the ids and not the rows, so the PDFs go out in the order chosen. It looks in
    // all the lines, not the filtered ones: a sheet that was chosen and then hidden by the search
    // is still sent. An id that is no longer in the list adds nothing.
    const escolhidas = this.selectedFichasTecnicas().flatMap((id) =>
      this.fichasTecnicas.linhas().filter((ficha) => ficha.id === id),
    );
    // Sheets without a stored PDF drop out and do not hold back the others: of three chosen with
    // one missing, two are sent.
    const pdfs = (await Promise.all(escolhidas.map((ficha) => this.pdfDe(ficha)))).filter((pdf) => pdf !== undefined);
    if (pdfs.length) await this.arquivos.compartilha(pdfs, 'Segue a lista de PDFs');
    else await this.messageService.usaToast('Escolha ao menos uma ficha!');
  });

  private async pdfDe({ nome }: Ficha): Promise<File | undefined> {
    const guardada = await this.storage.getFile(nome);
    // A missing file passes through as undefined, which each caller has to check. For a stored
    // one, the file name is made from the sheet's name, and touchDownloadFichaTecnica later opens
    // the PDF by that same name.
    return guardada && new File([guardada.blob], nomeDeArquivo(nome, 'pdf'), { type: 'application/pdf' });
  }
}
