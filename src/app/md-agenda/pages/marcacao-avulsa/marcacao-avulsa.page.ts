/*
 * Reads the device's position, shows it on a map and saves it with an optional remark. With a
 * visit given, the position goes to pontoDoCliente under the visit's client; without one it is
 * inserted as a separate mark. The same component works as a routed page or inside a window, and
 * the injected janela decides when the first reading starts and how a save ends. A failed save
 * leaves the position and the remark in place for another try.
 */
import { DecimalPipe } from '@angular/common';
import { Component, computed, inject, input, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { addIcons } from 'ionicons';
import { locateOutline } from 'ionicons/icons';
import type { Posicao } from '../../../public/aparelho/posicao/posicao';
import { TrackServiceMap } from '../../../public/aparelho/posicao/track-service-map';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../public/lib/zumel/html';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { LoaderService } from '../../../public/lib/zumel/loader.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { MapaComponent, type Marcador } from '../../../public/mapa/mapa.component';
import { DateUtil } from '../../../public/util/date.util';
import { mensagemDe } from '../../../public/util/mensagem-de';
import { novoUuid } from '../../../public/util/novo-uuid';
import type { AgendaDto } from '../../model/agenda.model';
import { MarcacaoAvulsaRepository } from '../../repositories/repositorios-da-agenda';
import { EnvioDaAgenda } from '../../sync/envio-da-agenda';
import { PontoDoCliente } from '../../util/ponto-do-cliente';

addIcons({ locateOutline });

/** Keeps where the seller is: as a mark of its own, or, over a visit, as the point of its client. */
@Component({
  selector: 'app-marcacao-avulsa',
  templateUrl: './marcacao-avulsa.page.html',
  imports: [
    CabecalhoComponent,
    DecimalPipe,
    FormsModule,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    IonTextarea,
    MapaComponent,
  ],
})
export class MarcacaoAvulsaPage implements ViewWillEnter {
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly dateUtil = inject(DateUtil);
  private readonly envioDaAgenda = inject(EnvioDaAgenda);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly loaderService = inject(LoaderService);
  private readonly marcacaoAvulsaRepository = inject(MarcacaoAvulsaRepository);
  private readonly messageService = inject(MessageService);
  private readonly pontoDoCliente = inject(PontoDoCliente);
  private readonly trackServiceMap = inject(TrackServiceMap);
  /**
   * Null when the component is opened as a page. The constructor, ionViewWillEnter and the end of
   * a save all choose by it.
   */
  readonly janela = inject(Janela, { optional: true });

  /** The visit whose client's point is taken. */
  readonly agendaSelecionada = input<AgendaDto>();

  protected readonly position = signal<Posicao | undefined>(undefined);
  protected readonly observacao = signal('');
  protected readonly marcadores = computed<Marcador[]>(() => {
    // Compared with undefined and not tested for truth, because 0 is a valid latitude or
    // longitude. Before the first reading there are no coords and so no marker.
    const { latitude, longitude, accuracy: raio } = this.position()?.coords ?? {};
    if (latitude === undefined || longitude === undefined) return [];
    const { vendedorNome } = this.cargaInicialUtil.dadosGerais.vendedorEscolhido;
    return [
      { latitude, longitude, raio, titulo: `Olá ${vendedorNome}! Seu local encontrado pelo GPS!`, cor: '#c22032' },
    ];
  });

  constructor() {
    // A window does not enter as a page does.
    if (this.janela) void this.touchCarregaCoordenadaAtual();
  }

  podeSair(): boolean | Promise<boolean> {
    // A remark of blanks alone counts as empty, and a position without a remark is given up
    // without asking.
    return (
      !this.observacao().trim() ||
      this.messageService.alertaComRetorno('atencao', 'Sair sem salvar a marcação? A observação será perdida.', 'Sair')
    );
  }

  ionViewWillEnter(): void {
    // In a window the constructor has already started the reading; without this test it could run
    // twice.
    if (!this.janela) void this.touchCarregaCoordenadaAtual();
  }

  protected readonly touchCarregaCoordenadaAtual = toque('buscar a sua posição!', async () => {
    // The outcome is read from the service afterwards, not from this call. If the service has no
    // position, the one already on the page is kept and a toast tells the seller.
    await this.loaderService.durante(() => this.trackServiceMap.localizacaoAtualDispositivo({ nova: true }));
    const { position } = this.trackServiceMap;
    if (position) this.position.set(position);
    else await this.messageService.usaToast('Não conseguimos pegar a sua localização!');
  });

  protected readonly touchSalvarMarcacaoLocal = toque('salvar a marcação!', async () => {
    const coords = this.position()?.coords;
    if (!coords) return;
    const cliente_id = this.agendaSelecionada()?.clienteId;
    // Accuracy is checked just for a client's point. A separate mark is saved with any accuracy,
    // which is kept in precisao. What imprecisa returns is also the explanation shown in the
    // alert.
    const imprecisa = cliente_id && this.trackServiceMap.imprecisa(coords.accuracy);
    if (imprecisa) {
      const texto = html`<b>O ponto do cliente não foi salvo.</b><br /><br />${imprecisa}`;
      return this.messageService.alertaComOk('atencao', texto);
    }
    // Taken once, so that dataHora and version hold the same moment. The uuid, in contrast, is new
    // at each attempt to save.
    const agora = this.dateUtil.getDataHoraFormatadaUSA();
    const marcacao = {
      latitude: String(coords.latitude),
      longitude: String(coords.longitude),
      precisao: coords.accuracy,
      dataHora: agora,
      version: agora,
      observacao: this.observacao(),
      uuid: novoUuid(),
    };
    try {
      if (cliente_id) await this.pontoDoCliente.guarda({ ...marcacao, cliente_id });
      else await this.marcacaoAvulsaRepository.insert(marcacao);
    } catch (erro) {
      const texto = html`<b>A marcação não foi salva!</b> <br /><br />
        Erro: ${mensagemDe(erro)}`;
      // Returning here skips the clearing and closing below, so the seller's remark is not lost.
      return this.messageService.alertaComOk('atencao', texto);
    }
    // Cleared after the save has succeeded and before closing; from here on podeSair has nothing
    // to ask about.
    this.observacao.set('');
    // Without a synchronisation of its own, an online agenda sends its marks at once.
    if (this.flags.usaAgendaOnline) void this.envioDaAgenda.envia().catch((erro: unknown) => console.warn(erro));
    // A window closes without a message. A page stays open, so it confirms the save and is ready
    // for the next mark.
    if (this.janela) return this.janela.fecha();
    await this.messageService.sucssesLoading('Posição salva!');
  });
}
