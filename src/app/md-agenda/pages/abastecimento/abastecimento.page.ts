/*
 * Takes down a refuelling, keeps it as a draft while it is being filled in, and stores it on the
 * device before any sending. The fields are signals: two effects copy them to the draft, and
 * `ngOnInit` brings them back from it. `touchSalvar` then confirms the odometer, takes the
 * position, stores photos and row, and only after that drops the draft and empties the form. The
 * uuid ties repeated attempts to one row, so it may change only once the row is known to be
 * stored.
 */
import { Component, computed, effect, inject, type OnInit, signal } from '@angular/core';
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
import { html } from '../../../public/lib/zumel/html';
import { LoaderService } from '../../../public/lib/zumel/loader.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { type Escolhas, type Opcao, SecoesComponent } from '../../../public/lista/secoes.component';
import { DateUtil } from '../../../public/util/date.util';
import { novoUuid } from '../../../public/util/novo-uuid';
import { TIPOS_DE_COMBUSTIVEL } from '../../model/abastecimento.model';
import { RascunhoDeFormulario } from '../../../md-brivalo/pages/cadastro/rascunho-de-formulario';
import { AbastecimentoRepository } from '../../repositories/abastecimento.repository';
import { VeiculoRepository } from '../../repositories/repositorios-da-agenda';
import { fotoDoAbastecimento, PASTA_DE_FOTOS, SyncAbastecimentoService } from '../../sync/sync-abastecimento.service';

/**
 * The value is the position in the list, as text: `ETANOL` is `1`, which `touchSalvar` turns back
 * into the number 1 for `tipoCombustivel`.
 */
const COMBUSTIVEIS = {
  chave: 'tipo',
  titulo: 'Combustível',
  opcoes: TIPOS_DE_COMBUSTIVEL.map((texto, i) => ({ valor: String(i), texto })),
};

/**
 * The two parts of the draft are stored apart, so that typing a digit does not write all the
 * photos again.
 */
export interface Abastecimento {
  dados: { isParticular: boolean; placa: string; kmAtual: number | null; combustivel: Escolhas };
  fotos: readonly string[];
}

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
export class AbastecimentoPage implements OnInit, ViewWillEnter {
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
  /** The same until it is known to be stored: an answer may get lost. */
  private uuid = novoUuid();
  /** The camera may cost the app its life. */
  protected readonly rascunho = new RascunhoDeFormulario<Abastecimento>();
  /**
   * `isParticular` does not count: a form where only the toggle was moved is not worth a draft or
   * a question on leaving.
   */
  private readonly comecado = computed(
    () =>
      Boolean(this.placa() || this.kmAtual() || this.combustivel()['tipo']?.length) ||
      this.imagensCapturadas().length > 0,
  );
  /**
   * A plate of blanks or a reading of 0 is not enough. `touchSalvar` takes the first chosen fuel
   * without checking, so it needs this to hold.
   */
  protected readonly completo = computed(
    () => this.placa().trim() && this.kmAtual() && this.combustivel()['tipo']?.length,
  );

  constructor() {
    effect(() => {
      // All fields are read before the condition, so the effect follows each of them even while
      // nothing has been begun.
      const dados = {
        isParticular: this.isParticular(),
        placa: this.placa(),
        kmAtual: this.kmAtual(),
        combustivel: this.combustivel(),
      };
      if (this.comecado()) void this.rascunho.guarda({ dados });
    });
    effect(() => {
      const fotos = this.imagensCapturadas();
      if (this.comecado()) void this.rascunho.guarda({ fotos });
    });
  }

  async ngOnInit(): Promise<void> {
    try {
      const { dados, fotos = [] } = await this.rascunho.abre('abastecimento');
      // Set before the check on `dados`, so that photos come back even when they are all the draft
      // holds.
      this.imagensCapturadas.set(fotos);
      if (!dados) return;
      this.isParticular.set(dados.isParticular);
      this.placa.set(dados.placa);
      this.kmAtual.set(dados.kmAtual);
      this.combustivel.set(dados.combustivel);
    } catch (erro) {
      console.error('O abastecimento começado não foi lido', erro);
    }
  }

  /** Asked by the router. */
  async podeSair(): Promise<boolean> {
    // With something filled in, the draft decides whether one may leave.
    if (this.comecado()) return this.rascunho.podeSair();
    // What was typed and taken out again.
    await this.rascunho.apaga();
    return true;
  }

  ionViewWillEnter(): void {
    void this.getDadosVeiculo().catch((erro: unknown) =>
      console.warn('Erro ao buscar dados para abastecimento!', erro),
    );
  }

  /**
   * The plate belongs to the choice it was entered under, so it goes when the toggle moves.
   * `ngOnInit` sets the signals directly instead, or the restored plate would be lost.
   */
  protected mudaParticular(isParticular: boolean): void {
    this.isParticular.set(isParticular);
    this.placa.set('');
  }

  protected readonly touchSalvar = toque('salvar o abastecimento!', async () => {
    // ` abc1d23 ` becomes `ABC1D23`. `confirmaKm` looks for earlier refuellings by the exact
    // plate, so they must all be stored in this one form.
    const veiculo = { placa: this.placa().trim().toUpperCase(), kmAtual: this.kmAtual() ?? 0 };
    // Before the position, which takes its time.
    if (!(await this.confirmaKm(veiculo))) return;
    const registro = {
      ...veiculo,
      isParticular: Number(this.isParticular()),
      tipoCombustivel: Number(this.combustivel()['tipo'][0]),
      dataHora: this.dateUtil.getDataHoraFormatadaUSA(),
      uuid: this.uuid,
      enviado: 0,
      naoSaiu: 1,
      ...(await this.loaderService.durante(() => this.carregaCoordenadaAtual())),
    };
    // Photos go before the row, so no row is stored whose photos failed. An error here leaves the
    // form, the draft and the uuid in place for another attempt.
    await this.guardaFotos(fotoDoAbastecimento(registro));
    // Finds the row of an earlier attempt whose answer got lost, and its id makes `save` overwrite
    // it. Without one the id is undefined and a new row is made. A row whose `naoSaiu` is no
    // longer 1 is not picked up.
    const guardado = await this.abastecimentoRepository.findOneBy({ uuid: this.uuid, naoSaiu: 1 });
    await this.abastecimentoRepository.save({ ...registro, id: guardado?.id });
    // Only now is the row known to be stored. The form must be empty before the navigation:
    // `comecado` is then false, so the effects write no new draft and `podeSair` does not ask.
    await this.rascunho.apaga();
    this.limpa();
    // Not awaited, since the refuelling is already stored and the network may be slow or absent.
    void this.syncAbastecimentoService.enviaPendentes();
    await this.messageService.sucssesLoading('Abastecimento salvo!');
    await this.nav.navigateBack('/abastecimento');
  });

  /**
   * `isParticular` stays as it was for the next refuelling.
   */
  private limpa(): void {
    this.uuid = novoUuid();
    this.placa.set('');
    this.kmAtual.set(null);
    this.combustivel.set({});
    this.imagensCapturadas.set([]);
  }

  /** A vehicle never runs backwards, but a digit is soon left out. */
  private async confirmaKm({ placa, kmAtual }: { placa: string; kmAtual: number }): Promise<boolean> {
    const doVeiculo = await this.abastecimentoRepository.findAllByOrderingBy(['id'], { placa });
    // The row of this same refuelling, left by an earlier attempt, must not be compared with its
    // own correction. Of the others the last one stored counts, not the highest: after 500 and a
    // confirmed 60, the next reading is held against 60.
    const anterior = doVeiculo.findLast(({ uuid }) => uuid !== this.uuid);
    // A first refuelling or an equal reading passes without a question.
    if (!anterior || anterior.kmAtual <= kmAtual) return true;
    const [antes, agora] = [anterior.kmAtual, kmAtual].map((km) => km.toLocaleString('pt-BR'));
    const texto = html`No último abastecimento, <b>${placa}</b> já tinha ${antes} km. Salvar com ${agora} km?`;
    return this.messageService.alertaComRetorno('atencao', texto, 'Salvar');
  }

  /** The refuelling counts without a position too. */
  private async carregaCoordenadaAtual(): Promise<{ latitude: string; longitude: string }> {
    // With GPS switched off no position is asked for and no message appears. When it is on but
    // gives nothing, the user is told. Both cases store `0` for latitude and longitude.
    const semGps = this.cargaInicialUtil.dadosGerais.isDesabilitaGps;
    if (!semGps) await this.trackServiceMap.localizacaoAtualDispositivo();
    const coords = semGps ? undefined : this.trackServiceMap.position?.coords;
    if (!coords && !semGps) await this.messageService.usaToast('Não conseguimos pegar a sua localização!');
    return { latitude: String(coords?.latitude ?? 0), longitude: String(coords?.longitude ?? 0) };
  }

  private async guardaFotos(nome: string): Promise<void> {
    // Without photos not even the folder is made.
    if (!this.imagensCapturadas().length) return;
    await this.imagensGuardadas.criaPasta(PASTA_DE_FOTOS);
    for (const [i, foto] of this.imagensCapturadas().entries()) {
      // The first photo bears the plain name and the others a number from 1: three photos of `x`
      // are `x`, `x-1` and `x-2`. Whoever looks for them must follow the same pattern.
      await this.imagensGuardadas.guarda(PASTA_DE_FOTOS, i ? `${nome}-${i}` : nome, blobDe(foto, 'image/jpeg'));
    }
  }

  private async getDadosVeiculo(): Promise<void> {
    // Before the vehicles have arrived on the device the list just stays empty.
    if (!(await this.veiculoRepository.tableExists())) return;
    const veiculos = await this.veiculoRepository.findAll();
    // The plate itself is the value, so a choice from the list and a typed plate end up alike in
    // `placa`.
    this.listaVeiculos.set(veiculos.map(({ placa, modelo }) => ({ valor: placa, texto: `${placa} - ${modelo}` })));
  }
}
