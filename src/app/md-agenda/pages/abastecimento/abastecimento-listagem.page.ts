/*
 * Lists the refuellings stored on the device, with the state of their sending, and offers the one
 * that was begun and not saved. On each entry the list is read at once and again after the pending
 * ones have been tried, so it does not wait for the network. The draft comes from the same table
 * that the form writes to, under the name `abastecimento`. Opening photos and deleting both rely
 * on `SyncAbastecimentoService`, which knows the photo names and whether a record has already
 * left.
 */
import { DecimalPipe } from '@angular/common';
import { Component, inject, signal } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { addIcons } from 'ionicons';
import { addOutline, checkmarkDoneOutline, cloudOfflineOutline, imageOutline, trashOutline } from 'ionicons/icons';
import { Base64ImgUtil } from '../../../public/aparelho/base64-img.util';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { type Estado, EstadoComponent } from '../../../public/lista/estado.component';
import { Lista } from '../../../public/lista/lista';
import { ListaComponent } from '../../../public/lista/lista.component';
import { DateUtil } from '../../../public/util/date.util';
import { type ParaEnviar, ParaEnviarComponent } from '../../../md-brivalo/components/para-enviar/para-enviar.component';
import { RascunhoFormularioRepository } from '../../../md-brivalo/repositories/rascunho-formulario.repository';
import { TIPOS_DE_COMBUSTIVEL } from '../../model/abastecimento.model';
import { AbastecimentoRepository } from '../../repositories/abastecimento.repository';
import { PASTA_DE_FOTOS, SyncAbastecimentoService } from '../../sync/sync-abastecimento.service';
import type { Abastecimento } from './abastecimento.page';

// Registered so that a template can use them by name. The two icons in `ESTADOS` travel as values
// instead.
addIcons({ addOutline, imageOutline, trashOutline });

/** By `enviado`. */
const ESTADOS: readonly Estado[] = [
  { texto: 'Aguarda envio', cor: 'var(--laranjaintenso)', icone: cloudOfflineOutline },
  { texto: 'Enviado', cor: 'var(--ion-color-success)', icone: checkmarkDoneOutline },
];

/** The refuellings recorded on this device. */
@Component({
  selector: 'app-abastecimento-listagem',
  templateUrl: './abastecimento-listagem.page.html',
  styleUrl: './abastecimento-listagem.page.css',
  imports: [
    CabecalhoComponent,
    DecimalPipe,
    EstadoComponent,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    ListaComponent,
    ParaEnviarComponent,
  ],
})
export class AbastecimentoListagemPage implements ViewWillEnter {
  private readonly abastecimentoRepository = inject(AbastecimentoRepository);
  private readonly base64ImgUtil = inject(Base64ImgUtil);
  private readonly messageService = inject(MessageService);
  private readonly nav = inject(NavController);
  private readonly rascunhoRepository = inject(RascunhoFormularioRepository);
  private readonly syncAbastecimentoService = inject(SyncAbastecimentoService);
  protected readonly dateUtil = inject(DateUtil);

  /**
   * Indexed by position: `enviado` 0 gives `Aguarda envio` and 1 gives `Enviado`, so the order of
   * the entries must stay. The same holds for `TIPOS`, where a `tipoCombustivel` of 1 is `ETANOL`.
   */
  protected readonly ESTADOS = ESTADOS;
  protected readonly TIPOS = TIPOS_DE_COMBUSTIVEL;
  /** Left before it was saved. */
  protected readonly comecado = signal<ParaEnviar | undefined>(undefined);
  protected readonly listaAbastecimentos = new Lista(() =>
    this.abastecimentoRepository.buscaListaAbastecimentoComVeiculo(),
  );

  /**
   * Ionic calls this on every entry, also when the page was kept and one comes back from the form.
   * Loading only once at creation would leave out the refuelling just saved.
   */
  ionViewWillEnter(): void {
    // A draft that cannot be read costs only its card: the list below is loaded all the same.
    void this.carregaComecado().catch((erro: unknown) => console.warn('O abastecimento começado não foi lido', erro));
    void this.listaAbastecimentos.carrega();
    // The one just saved is on its way.
    void this.syncAbastecimentoService.enviaPendentes().then(() => this.listaAbastecimentos.carrega());
  }

  private async carregaComecado(): Promise<void> {
    const rascunho = await this.rascunhoRepository.findOneBy({ formulario: 'abastecimento', parte: 'dados' });
    // The page may still show a draft that has been saved or thrown away since, so the signal is
    // cleared and not just left alone.
    if (!rascunho) return this.comecado.set(undefined);
    const { placa, kmAtual } = JSON.parse(rascunho.conteudo) as Abastecimento['dados'];
    // With 45200 the detail reads `45.200 km · falta terminar`. Without a reading only `falta
    // terminar` remains, for a draft may hold nothing but a plate, a fuel or photos.
    const km = kmAtual ? `${kmAtual.toLocaleString('pt-BR')} km · ` : '';
    this.comecado.set({ id: '', nome: placa || 'Sem veículo', detalhe: `${km}falta terminar`, pronto: false });
  }

  /**
   * The names are asked for at the tap, because a refuelling may have several photos and the
   * service knows what they are called.
   */
  protected readonly touchAbrirImgProduto = toque(
    'abrir a foto!',
    async (abastecimento: Parameters<SyncAbastecimentoService['nomeDasFotos']>[0]) =>
      this.base64ImgUtil.abrindoImgMaior(
        PASTA_DE_FOTOS,
        await this.syncAbastecimentoService.nomeDasFotos(abastecimento),
      ),
  );

  protected readonly touchExcluir = toque(
    'excluir o abastecimento!',
    async (abastecimento: Parameters<SyncAbastecimentoService['exclui']>[0]) => {
      const { placa, kmAtual } = abastecimento;
      const texto = html`Excluir o abastecimento de <b>${placa}</b>, ${kmAtual.toLocaleString('pt-BR')} km, com as
        fotos?`;
      // Nothing has been touched up to here, so declining leaves the record and its photos as they
      // were.
      if (!(await this.messageService.alertaComRetorno('deleteItem', texto, 'Excluir'))) return;
      // The record may leave for the server while the question is open. `exclui` tells by its
      // result whether it still could delete, and the list is read again in both cases before the
      // message, so that it shows the present state.
      const excluiu = await this.syncAbastecimentoService.exclui(abastecimento);
      await this.listaAbastecimentos.carrega();
      if (!excluiu) await this.messageService.alertaComOk('atencao', 'O abastecimento já saiu para o servidor.');
    },
  );

  protected touchNovo(): Promise<boolean> {
    return this.nav.navigateForward('/abastecimento/novo');
  }
}
