/*
 * Shows one visited company in segments and loads its visits only once their segment is opened.
 * The visits come from the server when there is a connection, and from the device when there is
 * none or the call fails. Both kinds pass through comListas and leave in the same shape, so what
 * displays them need not know the source. Which visits are unfolded is kept apart from the rows,
 * as a set of ids. WhatsApp, e-mail and navigation are left to injected helpers.
 */
import { Component, inject, input, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { logoWhatsapp, mailOutline, navigateOutline } from 'ionicons/icons';
import { OutrosApps } from '../../../public/aparelho/outros-apps';
import { Rede } from '../../../public/aparelho/rede';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { toque } from '../../../public/lib/zumel/toque';
import { CargaComponent } from '../../../public/lista/carga.component';
import { EstadoComponent } from '../../../public/lista/estado.component';
import { Lista } from '../../../public/lista/lista';
import { alterna } from '../../../public/util/alterna';
import { EmailUtil } from '../../../public/util/email.util';
import { ArquivosDaVisitaComponent } from '../../components/arquivos-da-visita/arquivos-da-visita.component';
import {
  type ArquivoDaVisita,
  type ClientesVisitaModel,
  listaDoTexto,
  type ProdutoDaVisita,
  type VisitasModel,
} from '../../model/visitas.model';
import { VisitasRepository } from '../../repositories/visitas.repository';
import { CormeloService } from '../../service/cormelo.service';
import { estadoDaVisita } from '../../util/estados-da-visita';
import { FormatDateTimePipe } from '../../util/formatos.pipe';
import { VisitasUtil } from '../../util/visitas.util';

addIcons({ logoWhatsapp, mailOutline, navigateOutline });

/**
 * A visit whose lists are ready to use. In the model the products are text; the files are text in
 * the rows of the device but already a list in those of the server.
 */
interface VisitaDoCliente extends Pick<VisitasModel, 'id' | 'status' | 'dataVisita' | 'segmento'> {
  produtos: ProdutoDaVisita[];
  arquivosVisita: ArquivoDaVisita[];
}

/** A visited company: who is met there, and all its visits. */
@Component({
  selector: 'app-detalhar-cliente-visita',
  templateUrl: './detalhar-cliente-visita.component.html',
  styleUrl: './detalhar-cliente-visita.component.css',
  imports: [
    ArquivosDaVisitaComponent,
    CabecalhoComponent,
    CargaComponent,
    EstadoComponent,
    FormatDateTimePipe,
    IonContent,
    IonIcon,
    IonLabel,
    IonSegment,
    IonSegmentButton,
    IonToolbar,
  ],
})
export class DetalharClienteVisitaComponent {
  private readonly cormeloService = inject(CormeloService);
  private readonly emailUtil = inject(EmailUtil);
  private readonly outrosApps = inject(OutrosApps);
  private readonly rede = inject(Rede);
  private readonly visitasRepository = inject(VisitasRepository);
  private readonly visitasUtil = inject(VisitasUtil);
  readonly janela = inject<Janela>(Janela);

  readonly cliente = input.required<ClientesVisitaModel>();

  protected readonly segmentValue = signal('DADOS');
  /**
   * The function runs when carrega is called, not here. That matters because it reads the required
   * input cliente, which has no value yet while the class is being constructed.
   */
  protected readonly visitas = new Lista(() => this.getVisitas());
  protected readonly detailVisita = signal<ReadonlySet<number>>(new Set());
  protected readonly estadoDaVisita = estadoDaVisita;

  protected touchSegmentChanged(valor: unknown): void {
    this.segmentValue.set(String(valor));
    // Rows that are already there are kept when the user comes back to the segment. An empty
    // result does not count as loaded, so a company without visits is asked about again at each
    // opening.
    if (valor === 'VISITAS' && !this.visitas.linhas().length) void this.visitas.carrega();
  }

  protected touchVisita({ id }: VisitaDoCliente): void {
    // A signal compares by identity, so alterna has to give back a new set. One changed in place
    // would not redraw the page.
    this.detailVisita.update((abertas) => alterna(abertas, id));
  }

  protected touchAbrirWhatsapp(telefone: string, nome: string): void {
    this.outrosApps.abrirWhatsappCliente(telefone, nome);
  }

  protected touchAbrirEmail(email: string, nome: string): void {
    this.emailUtil.enviarEmailClienteContato(email, nome);
  }

  protected readonly touchNavegar = toque('abrir a navegação!', () => this.visitasUtil.startNavegation(this.cliente()));

  /** All that the server has; without it those of the device. */
  private async getVisitas(): Promise<VisitaDoCliente[]> {
    const { id, cnpj } = this.cliente();
    // Undefined stands for two cases, no connection and a failed call, since the catch gives back
    // what console.warn returns. An empty list from the server is still an answer: it is truthy,
    // so the device is not asked in its place.
    const doServidor = this.rede.conectada()
      ? await this.cormeloService
          .getVisitas(undefined, undefined, id)
          .catch((erro: unknown) => console.warn('Visitas só do aparelho', erro))
      : undefined;
    if (!doServidor) {
      // The device is searched by CNPJ, while the server is asked by the id of the company. These
      // rows keep the order in which the repository gives them.
      const guardadas = await this.visitasRepository.findAllDoCnpj(cnpj);
      return guardadas.map((visita) => comListas(visita, listaDoTexto(visita.arquivos)));
    }
    // Newest first, by comparing the dates as text, which holds only for a form that begins with
    // the year. The sort works on the new array made by map, so the server's own list keeps its
    // order.
    return doServidor
      .map((visita) => comListas(visita, visita.arquivos ?? []))
      .sort((a, b) => b.dataVisita.localeCompare(a.dataVisita));
  }
}

/**
 * The files are left out of the first parameter and passed apart, because the two sources hold
 * them in different forms. This lets one function accept both kinds of row.
 */
function comListas(
  { id, status, dataVisita, segmento, produtos }: Omit<VisitasModel, 'arquivos' | 'doServidor'>,
  arquivosVisita: ArquivoDaVisita[],
): VisitaDoCliente {
  // The products are text in both sources, so they can be parsed here once for both.
  return { id, status, dataVisita, segmento, produtos: listaDoTexto(produtos), arquivosVisita };
}
