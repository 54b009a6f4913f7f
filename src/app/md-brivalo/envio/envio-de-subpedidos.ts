import { inject, Service } from '@angular/core';
import { html } from '../../public/lib/zumel/html';
import { MessageService } from '../../public/lib/zumel/message.service';
import { FilaDeEnvio } from '../../public/util/fila-de-envio';
import { GravaPedido } from '../repositories/grava-pedido';
import { PedidoTempMultiempresaRepository } from '../repositories/pedido-temp-multiempresa.repository';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { type Subpedido, type SubpedidoDevido, SubpedidosRepository } from '../repositories/subpedidos.repository';
import { PedidoUtil } from '../util/pedido.util';
import { TotaisDoPedido } from '../util/totais-do-pedido';
import { chaveDoSubpedido, corpoDoSubpedido } from './corpo-do-pedido';
import { EnviarPedidoTemp } from './enviar-pedido-temp';
import { LeitorDoPedido } from './leitor-do-pedido';
import { NOMES_DOS_SUBPEDIDOS, porMotivo } from './textos-do-envio';
import { UmEnvioPorVez } from './um-envio-por-vez';

/** The way of what hangs on an order, and follows it to the server as an order of its own. */
@Service()
export class EnvioDeSubpedidos {
  private readonly enviarPedidoTemp = inject(EnviarPedidoTemp);
  private readonly leitor = inject(LeitorDoPedido);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly parteRepository = inject(PedidoTempMultiempresaRepository);
  private readonly gravaPedido = inject(GravaPedido);
  private readonly totaisDoPedido = inject(TotaisDoPedido);
  private readonly subpedidosRepository = inject(SubpedidosRepository);
  private readonly messageService = inject(MessageService);
  private readonly umEnvio = inject(UmEnvioPorVez);
  private readonly fila = new FilaDeEnvio<SubpedidoDevido>(
    () => this.subpedidosRepository.porEnviar(),
    (subpedido) => this.enviaUm(subpedido),
  );

  /** What orders already sent still owe. Tells what did not go, of all or of one order. */
  async envia(pedidoId?: number): Promise<void> {
    const naoEnviados = await this.fila.corre();
    const falhas = naoEnviados.filter(({ registro }) => !pedidoId || registro.pedidoTempId === pedidoId);
    if (!falhas.length) return;
    const linhas = porMotivo(falhas, ({ tipoEnvio, numero }) => {
      // Of one that has only just gone he does not know the other number yet.
      return html`Erro ao enviar o Pedido ${NOMES_DOS_SUBPEDIDOS[tipoEnvio]} #${pedidoId ?? numero}`;
    });
    await this.messageService.alertaComOk(
      'atencao',
      html`${linhas}O próximo envio tenta de novo. Para desistir, abra o pedido.`,
    );
  }

  /** The same without a word, before another order goes. */
  async adianta(): Promise<void> {
    await this.fila.corre();
  }

  /**
   * Deletes what the server may refuse for good, though it has the order. False: it has this as well. Fails when that
   * cannot be found out.
   */
  desiste(subpedido: Subpedido): Promise<boolean> {
    const passos = async () => {
      const { pedidoTempId, tipoEnvio, chave } = subpedido;
      const devidos = await this.subpedidosRepository.porEnviar(pedidoTempId);
      if (!devidos.some((devido) => devido.tipoEnvio === tipoEnvio && devido.chave === chave)) return false;
      const naChave = chaveDoSubpedido(await this.leitor.le(pedidoTempId), subpedido);
      const { id } = await this.enviarPedidoTemp.auditoria(naChave);
      if (id) await this.subpedidosRepository.marcarEnviado(subpedido, id);
      else await this.pedidoUtil.passoDoEnvio(pedidoTempId, () => this.retira(subpedido));
      return !id;
    };
    // Another tab may be sending just this.
    return this.fila.semEnvio(() => this.umEnvio.naVez(passos));
  }

  /** The rest of the order stays as it was sent. */
  private async retira({ pedidoTempId, tipoEnvio, chave }: Subpedido): Promise<void> {
    await this.subpedidosRepository.excluir(tipoEnvio, [pedidoTempId], chave);
    const pedido = await this.pedidoTempRepository.findOne(pedidoTempId);
    const partes = await this.parteRepository.findAllByPedido(pedidoTempId);
    if (pedido) await this.gravaPedido.totalDoEnviado(await this.totaisDoPedido.soma(pedido, partes));
  }

  private async enviaUm(subpedido: Subpedido): Promise<void> {
    await this.umEnvio.naVez(async () => {
      const lido = await this.leitor.le(subpedido.pedidoTempId);
      const corpo = corpoDoSubpedido(lido, await this.leitor.leSubpedido(lido, subpedido));
      const { id } = await this.enviarPedidoTemp.envioPedido(corpo, chaveDoSubpedido(lido, subpedido), true);
      await this.subpedidosRepository.marcarEnviado(subpedido, id);
    });
    const nome = `${NOMES_DOS_SUBPEDIDOS[subpedido.tipoEnvio]} #${subpedido.pedidoTempId}`;
    await this.messageService.sucssesLoading(`Pedido ${nome} enviado com sucesso!`);
  }
}
