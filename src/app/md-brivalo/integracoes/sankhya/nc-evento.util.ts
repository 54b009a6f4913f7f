import { inject, Service } from '@angular/core';
import { usaOsBancos } from '../../../public/providers/bancos-em-uso';
import { DateUtil } from '../../../public/util/date.util';
import { Fila } from '../../../public/util/fila';
import { novoUuid } from '../../../public/util/novo-uuid';
import type { NcRecomendacaoModel } from './negociacao.model';
import { paramIn } from '../../../public/providers/banco/condicao';
import type { PedidoTempModel } from '../../model/pedido.model';
import { NcEventoService } from './nc-evento.service';
import { NcEventoRepository } from './repositories/repositorios-simples';

/** What a seller did with recommended products. It waits on the device until the server has it. */
@Service()
export class NcEventoUtil {
  private readonly ncEventoRepository = inject(NcEventoRepository);
  private readonly ncEventoService = inject(NcEventoService);
  private readonly dateUtil = inject(DateUtil);
  private readonly fila = new Fila();

  /** Sends what earlier visits have left. */
  initialize(): Promise<void> {
    return this.saveEvents();
  }

  /** `view-recs`: the recommendations of an argument were opened. `del-item`: a recommended item left the order. */
  async insertEvent(
    { id: pedidoTempId, clienteId, vendedorId }: Pick<PedidoTempModel, 'id' | 'clienteId' | 'vendedorId'>,
    { argumentoId }: Pick<NcRecomendacaoModel, 'argumentoId'>,
    type: 'view' | 'click',
    action: 'view-recs' | 'del-item',
    { id: produtoId }: { id: number },
    valorLiquidoItem?: number,
  ): Promise<void> {
    await this.ncEventoRepository.insert({
      pedidoTempId,
      clienteId,
      vendedorId,
      argumentoId,
      produtoId,
      type,
      action,
      valorLiquidoItem,
      dataHora: this.dateUtil.getDataHoraFormatadaUSA(),
      uuid: novoUuid(),
    });
  }

  /** Never fails: what does not arrive goes with the next events. */
  saveEvents(): Promise<void> {
    const envio = this.fila.naVez(async () => {
      try {
        const eventos = await this.ncEventoRepository.findAllOrderingBy(['id']);
        if (!eventos.length) return;
        await this.ncEventoService.sendEvents(eventos.map(({ id, ...evento }) => evento));
        await this.ncEventoRepository.deleteBy({ id: paramIn(eventos.map(({ id }) => id)) });
      } catch (erro) {
        console.warn('Os eventos das recomendações esperam pelo próximo envio', erro);
      }
    });
    return usaOsBancos(envio);
  }
}
