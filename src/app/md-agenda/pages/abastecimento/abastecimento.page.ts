import { Component, computed, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonInput } from '@ionic/angular/ion-input';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { NavController } from '@ionic/angular/nav-controller';
import { blobDe } from '../../../public/aparelho/base64';
import { ImagensGuardadas } from '../../../public/aparelho/imagens-guardadas';
import { TrackServiceMap } from '../../../public/aparelho/posicao/track-service-map';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { CampoNumeroComponent } from '../../../public/formulario/campo-numero/campo-numero.component';
import { EscolhaComponent } from '../../../public/formulario/escolha/escolha.component';
import { FotosComponent } from '../../../public/formulario/fotos/fotos.component';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { LoaderService } from '../../../public/lib/zumel/loader.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { type Escolhas, type Opcao, SecoesComponent } from '../../../public/lista/secoes.component';
import { DateUtil } from '../../../public/util/date.util';
import { novoUuid } from '../../../public/util/novo-uuid';
import { TIPOS_DE_COMBUSTIVEL } from '../../model/abastecimento.model';
import { AbastecimentoRepository } from '../../repositories/abastecimento.repository';
import { VeiculoRepository } from '../../repositories/repositorios-da-agenda';
import { fotoDoAbastecimento, PASTA_DE_FOTOS, SyncAbastecimentoService } from '../../sync/sync-abastecimento.service';

const COMBUSTIVEIS = {
  chave: 'tipo',
  titulo: 'Combustível',
  opcoes: TIPOS_DE_COMBUSTIVEL.map((texto, i) => ({ valor: String(i), texto })),
};

/** Records a refuelling: vehicle, odometer, fuel, photos, and where it was. */
@Component({
  selector: 'app-abastecimento',
  templateUrl: './abastecimento.page.html',
  imports: [
    CabecalhoComponent,
    CampoNumeroComponent,
    EscolhaComponent,
    FormsModule,
    FotosComponent,
    IonButton,
    IonContent,
    IonFooter,
    IonInput,
    IonToggle,
    SecoesComponent,
  ],
})
export class AbastecimentoPage implements ViewWillEnter {
  private readonly abastecimentoRepository = inject(AbastecimentoRepository);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly dateUtil = inject(DateUtil);
  private readonly imagensGuardadas = inject(ImagensGuardadas);
  private readonly loaderService = inject(LoaderService);
  private readonly messageService = inject(MessageService);
  private readonly nav = inject(NavController);
  private readonly syncAbastecimentoService = inject(SyncAbastecimentoService);
  private readonly trackServiceMap = inject(TrackServiceMap);
  private readonly veiculoRepository = inject(VeiculoRepository);

  protected readonly combustiveis = [COMBUSTIVEIS];
  protected readonly listaVeiculos = signal<readonly Opcao[]>([]);
  protected readonly isParticular = signal(false);
  protected readonly placa = signal('');
  protected readonly kmAtual = signal<number | null>(null);
  protected readonly combustivel = signal<Escolhas>({});
  protected readonly imagensCapturadas = signal<readonly string[]>([]);
  protected readonly completo = computed(
    () => this.placa().trim() && this.kmAtual() && this.combustivel()['tipo']?.length,
  );

  ionViewWillEnter(): void {
    void this.getDadosVeiculo().catch((erro: unknown) =>
      console.warn('Erro ao buscar dados para abastecimento!', erro),
    );
  }

  protected mudaParticular(isParticular: boolean): void {
    this.isParticular.set(isParticular);
    this.placa.set('');
  }

  protected readonly touchSalvar = toque('salvar o abastecimento!', async () => {
    const registro = {
      placa: this.placa().trim().toUpperCase(),
      kmAtual: this.kmAtual() ?? 0,
      isParticular: Number(this.isParticular()),
      tipoCombustivel: Number(this.combustivel()['tipo'][0]),
      dataHora: this.dateUtil.getDataHoraFormatadaUSA(),
      uuid: novoUuid(),
      enviado: 0,
      ...(await this.loaderService.durante(() => this.carregaCoordenadaAtual())),
    };
    await this.guardaFotos(fotoDoAbastecimento(registro));
    await this.abastecimentoRepository.insert(registro);
    void this.syncAbastecimentoService.enviaPendentes();
    await this.messageService.sucssesLoading('Abastecimento salvo!');
    await this.nav.navigateBack('/abastecimento');
  });

  /** The refuelling counts without a position too. */
  private async carregaCoordenadaAtual(): Promise<{ latitude: string; longitude: string }> {
    const semGps = this.cargaInicialUtil.dadosGerais.isDesabilitaGps;
    if (!semGps) await this.trackServiceMap.localizacaoAtualDispositivo();
    const coords = semGps ? undefined : this.trackServiceMap.position?.coords;
    if (!coords && !semGps) await this.messageService.usaToast('Não conseguimos pegar a Localização!');
    return { latitude: String(coords?.latitude ?? 0), longitude: String(coords?.longitude ?? 0) };
  }

  private async guardaFotos(nome: string): Promise<void> {
    if (!this.imagensCapturadas().length) return;
    await this.imagensGuardadas.criaPasta(PASTA_DE_FOTOS);
    for (const [i, foto] of this.imagensCapturadas().entries()) {
      await this.imagensGuardadas.guarda(PASTA_DE_FOTOS, i ? `${nome}-${i}` : nome, blobDe(foto, 'image/jpeg'));
    }
  }

  private async getDadosVeiculo(): Promise<void> {
    if (!(await this.veiculoRepository.tableExists())) return;
    const veiculos = await this.veiculoRepository.findAll();
    this.listaVeiculos.set(veiculos.map(({ placa, modelo }) => ({ valor: placa, texto: `${placa} - ${modelo}` })));
  }
}
