import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { integracaoDe } from './integracoes';
import { PedidoUtil } from '../../util/pedido.util';
import { SincroniaDoDia } from './sincronia-do-dia';

/** Opens the order wizard of the account's integration. */
@Service()
export class AbrePedido {
  private readonly nav = inject(NavController);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  private readonly sincroniaDoDia = inject(SincroniaDoDia);
  private readonly pedidoUtil = inject(PedidoUtil);

  async abrirPedido(pedidoId: number): Promise<void> {
    await this.pedidoUtil.abrePedidoSelecionado(pedidoId);
    await this.navega(pedidoId);
  }

  async novoPedido(cliente?: { id: number; razaoSocial: string }, agendaId?: number): Promise<void> {
    if (!(await this.podeComecar())) return;
    // A value that is not there would arrive as the text "undefined".
    await this.navega(0, {
      ...(cliente && { data: JSON.stringify({ id: cliente.id, razaoSocial: cliente.razaoSocial }) }),
      ...(agendaId && { agendaId }),
    });
  }

  /** Asks for today's data first where the account demands them, and keeps to the account's number of unsent orders. */
  async podeComecar(): Promise<boolean> {
    if ((await this.sincroniaDoDia.verificaDataUltimaSincronizacaoBrivalo()) !== 'atualizada') return false;
    return this.validaFlagsUtil.validaAberturaPedido();
  }

  private async navega(pedidoId: number, queryParams?: Record<string, unknown>): Promise<void> {
    const { sigla } = integracaoDe(this.cargaInicialUtil.dadosGerais.emTipoIntegracao);
    await this.nav.navigateForward(`/pedido-${sigla}/${pedidoId}/dados`, { queryParams });
  }
}
