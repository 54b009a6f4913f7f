import { inject, Service } from '@angular/core';
import { AgendaRepository } from '../../md-agenda/repositories/agenda.repository';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { emLista } from '../../public/providers/banco/trecho';
import { Relogio } from '../../public/relogio';
import { dataHoraBrasileira } from '../../public/util/dia';
import { PedidoInteiro } from '../repositories/pedido-inteiro';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { RetornosDosPedidos } from '../repositories/retornos-dos-pedidos';
import { STATUS_RETENCAO, VerbaRetidaRepository } from '../repositories/verba-retida.repository';
import { EnviarPedidoTemp } from './enviar-pedido-temp';
import { RespostasPerdidas } from './respostas-perdidas';

/** Orders that are asked for together. Their numbers stand in the address, and some servers take no more than 2 KB. */
const NUMEROS_JUNTOS = 200;

/** What becomes of orders once the server has them. */
@Service()
export class PedidosEnviados {
  private readonly enviarPedidoTemp = inject(EnviarPedidoTemp);
  private readonly respostasPerdidas = inject(RespostasPerdidas);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly verbaRetidaRepository = inject(VerbaRetidaRepository);
  private readonly pedidoInteiro = inject(PedidoInteiro);
  private readonly agendaRepository = inject(AgendaRepository);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly relogio = inject(Relogio);
  private readonly retornosDosPedidos = inject(RetornosDosPedidos);

  /** What new data say about the orders of this device. A step that fails waits for the next download. */
  async acertaComDadosNovos(): Promise<void> {
    for (const passo of [
      () => this.atualizaPedidoTempRetornoAgendaId(),
      () => this.respostasPerdidas.atualizarStatusPedidos(),
      () => this.excluiVerbaRetidaDePedidosEnviados(),
    ]) {
      await passo().catch((erro: unknown) => console.error(erro));
    }
  }

  /**
   * The data are an older copy again. Whatever was unsent then may have arrived since: the server is asked before one of
   * these orders changes.
   */
  async voltouNoTempo(): Promise<void> {
    await this.pedidoTempRepository.duvidaDosNaoEnviados(dataHoraBrasileira(this.relogio.agora()));
  }

  /** Asks the server how far the ERP is with the orders of this device. */
  async verificaStatusPedidoJaEnviado(): Promise<void> {
    const ids = await this.retornosDosPedidos.numeros(this.cargaInicialUtil.listaVendedoresIds);
    if (!ids.length) return;
    for (let i = 0; i < ids.length; i += NUMEROS_JUNTOS) {
      const parte = ids.slice(i, i + NUMEROS_JUNTOS);
      await this.retornosDosPedidos.troca(parte, await this.enviarPedidoTemp.status(parte));
    }
    await this.pedidoInteiro.atualizaRetornos();
  }

  /** Releases the budget that the ERP has settled, and what orders deleted unsent have left behind. */
  async excluiVerbaRetidaDePedidosEnviados(): Promise<void> {
    await this.pedidoInteiro.atualizaRetornos();
    const [partes, semPedido] = await Promise.all([
      this.pedidoTempRepository.findAllVerbaPedidosParaExclusao(STATUS_RETENCAO),
      this.verbaRetidaRepository.findAllVerbaPedidoTempParaExclusao(),
    ]);
    const liberadas = [
      ...partes.map(({ id }) => id),
      ...semPedido.map(({ pedidoTempMultiempresaId }) => pedidoTempMultiempresaId),
    ];
    if (!liberadas.length) return;
    await this.verbaRetidaRepository.deleteWithWhere(emLista('pedidoTempMultiempresaId', liberadas));
  }

  /** A visit made on the device gets another id from the server; its order follows. */
  async atualizaPedidoTempRetornoAgendaId(): Promise<void> {
    if (!(await this.agendaRepository.tableExists())) return;
    const visitas = await this.agendaRepository.findAll();
    await this.retornosDosPedidos.mudaVisitas(
      visitas.flatMap(({ pedidoTemp_id: pedidoId, retornoAgenda_id: agendaId }) =>
        pedidoId && agendaId ? { pedidoId, agendaId } : [],
      ),
    );
  }
}
