import { Component, computed, inject, type OnInit, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { addIcons } from 'ionicons';
import { arrowUpOutline, documentOutline, folderOutline } from 'ionicons/icons';
import { ExternoUtil } from '../../../conta/externo.util';
import { toque } from '../../../lib/zumel/toque';
import { ConnectorExternoProvider, type PastaListada } from '../../../providers/connector-externo.provider';

addIcons({ arrowUpOutline, documentOutline, folderOutline });

/** The folders of the back end that keeps the files of the browser mode. */
@Component({
  selector: 'app-arquivos-do-servidor',
  templateUrl: './arquivos-do-servidor.component.html',
  imports: [IonIcon, IonItem, IonLabel, IonList],
})
export class ArquivosDoServidorComponent implements OnInit {
  private readonly connector = inject(ConnectorExternoProvider);
  private readonly url = inject(ExternoUtil).endpointServidor;

  protected readonly pasta = signal<PastaListada | undefined>(undefined);
  protected readonly acima = computed(() => this.pasta()?.lastPath.split('/').slice(0, -1).join('/') ?? '');

  ngOnInit(): Promise<void> {
    return this.touchAbrir('');
  }

  /** Shows a folder; a file opens in a window of its own. */
  protected readonly touchAbrir = toque('abrir os arquivos do servidor!', async (caminho: string) => {
    await this.connector.getListArquivos(this.url, 'getListDir', caminho);
    const resultado = this.connector.resultado as PastaListada | { downloadFile: string };
    if ('downloadFile' in resultado) {
      window.open(this.connector.getUrlArquivoGeralPath(this.url, resultado.downloadFile), '_blank');
    } else this.pasta.set(resultado);
  });
}
