/*
 * Ties a position reading to an order that has just been opened, and takes the order back when no
 * reading can be had. One method runs the whole sequence: a first attempt, a dialog, a second
 * attempt with looser demands, then deletion, a last dialog and the way back. The row is written
 * by a callback that the tracking service is given along with the measuring options. Both dialogs
 * take their explanation from the failure which that service holds after an attempt, so they have
 * to come after one.
 */
import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { ComoMedir } from '../../../../public/aparelho/posicao/posicao';
import {
  type PosicaoVendedorClienteModel,
  TrackServiceMap,
} from '../../../../public/aparelho/posicao/track-service-map';
import { CargaInicialUtil } from '../../../../public/conta/carga-inicial.util';
import { html } from '../../../../public/lib/zumel/html';
import { LoaderService } from '../../../../public/lib/zumel/loader.service';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { SQLiteBrivaloProvider } from '../../../../public/providers/sqlite-brivalo.provider';
import { DateUtil } from '../../../../public/util/date.util';
import { RastreamentoPedidoTempRepository } from '../../../repositories/repositorios-simples';
import { PedidoUtil } from '../../../util/pedido.util';

const BUSCANDO = 'Buscando a sua posição. Sem sinal de GPS, pode levar 30 segundos.';

/** Notes where the seller begins an order. */
@Service()
export class RastreamentoPedidoTempUtil {
  private readonly trackServiceMap = inject(TrackServiceMap);
  private readonly rastreamentoRepository = inject(RastreamentoPedidoTempRepository);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly dateUtil = inject(DateUtil);
  private readonly messageService = inject(MessageService);
  private readonly loader = inject(LoaderService);
  private readonly nav = inject(NavController);

  /**
   * The second try takes the place that the network knows: indoors there is no other. Without any the order goes, and the
   * seller is back at `volta`. In a browser, and of users without GPS, nobody asks for one.
   */
  async getPositionVendedor({ id }: { id: number }, volta: string): Promise<void> {
    if (!this.mede()) return;
    // Any true ends the sequence here, and only a false leads on to the dialog and the second
    // attempt.
    if (await this.savePositionVendedor(id)) return;
    await this.alertNotPositionVendedor();
    if (await this.savePositionVendedor(id, { exata: false })) return;
    await this.alertaDeletarPedidoSemGpsAtivo(id);
    await this.nav.navigateBack(volta);
  }

  /** Whoever is about to begin an order waits less for its position then: both share the reading. */
  comecaAMedir(): void {
    // Not awaited: the caller goes on while the device measures.
    if (this.mede()) void this.trackServiceMap.localizacaoAtualDispositivo();
  }

  private mede(): boolean {
    return this.banco.isDeviceMode && !this.cargaInicialUtil.dadosGerais.isDesabilitaGps;
  }

  /** False when there is no position. One that cannot be stored stands in nobody's way. */
  private async savePositionVendedor(pedidoTempId: number, medida?: ComoMedir): Promise<boolean> {
    const { vendedorId } = this.cargaInicialUtil.dadosGerais.vendedorEscolhido;
    // Runs with the position and its precision. A null coordinate is handed on as undefined.
    const guarda = async (posicao: PosicaoVendedorClienteModel, precisao: number) => {
      await this.rastreamentoRepository.insert({
        pedidoTempId,
        vendedorId,
        latitude: posicao.latitudeUsuario ?? undefined,
        longitude: posicao.longitudeUsuario ?? undefined,
        precisao,
        dataHora: this.dateUtil.getDataHoraFormatadaUSA(),
      });
    };
    try {
      const registra = () => this.trackServiceMap.registraPosicao({ medida, guarda });
      // Undefined is the one result that means no position; whatever else comes back lets the
      // order go on.
      return (await this.loader.durante(registra, BUSCANDO)) !== undefined;
    } catch (erro) {
      console.error('A posição do pedido não foi gravada', erro);
      // True although nothing may have been stored: a false would bring up the dialog and, on the
      // second attempt, cost the seller his order.
      return true;
    }
  }

  private async alertNotPositionVendedor(): Promise<void> {
    const { falha } = this.trackServiceMap;
    // A missing signal can change, so the text offers another attempt; other failures explain
    // themselves in their own message.
    const saida = falha?.motivo === 'gpsSemSinal' ? '"Buscar GPS" tenta de novo.' : falha?.message;
    await this.messageService.pergunta({
      imagem: 'atencao',
      animada: true,
      texto: html`<b>Ainda não sabemos onde você está.</b><br /><br />O pedido só abre com a sua posição. ${saida}`,
      botoes: ['Buscar GPS'],
    });
  }

  private async alertaDeletarPedidoSemGpsAtivo(pedidoTempId: number): Promise<void> {
    // The order goes before the dialog opens, so it is already gone however long the message stays
    // on the screen.
    await this.pedidoUtil.excluir(pedidoTempId);
    await this.messageService.pergunta({
      imagem: 'atencao',
      animada: true,
      texto: html`<b>O pedido não foi aberto: faltou a sua posição.</b
        ><br /><br />${this.trackServiceMap.falha?.message} Depois, comece o pedido de novo.`,
      botoes: ['Ok'],
    });
  }
}
