/*
 * Sends the open baskets of one order to the server, one request for each basket, and reports
 * those that failed in a single message. Each attempt reads the lines anew, settles the key and
 * the day, writes both into the basket's row and only then makes the request. That row is what
 * ties attempts together: a basket whose answer got lost goes again under the same key. The final
 * answer comes from the stored statuses, not from the list of failures.
 */
import { inject, Service } from '@angular/core';
import { VisitaDoPedido } from '../../md-agenda/util/visita-do-pedido';
import { Rede } from '../../public/aparelho/rede';
import { FalhaServidor } from '../../public/lib/zumel/api.service';
import { html } from '../../public/lib/zumel/html';
import { MessageService } from '../../public/lib/zumel/message.service';
import { DateUtil } from '../../public/util/date.util';
import { FilaDeEnvio, textoDaMudanca } from '../../public/util/fila-de-envio';
import { EnumStatusPedido, type PedidoTempOlModel } from '../model/pedido.model';
import { totalDasLinhas } from '../regras/total-das-linhas';
import { ItemPedidoTempOlRepository } from '../repositories/item-pedido-temp-ol.repository';
import { PedidoTempMultiempresaRepository } from '../repositories/pedido-temp-multiempresa.repository';
import { PedidoTempOlRepository } from '../repositories/pedido-temp-ol.repository';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { chaveDoPedido } from './corpo-do-pedido';
import { EnviarPedidoTemp } from './enviar-pedido-temp';
import { porMotivo } from './textos-do-envio';

/**
 * The header alone: enviaPedidoOLEmail reads the lines itself when the basket leaves.
 */
type Cesta = Omit<PedidoTempOlModel, 'itensPedidoTempOl'>;

/** Nobody finishes a basket: its day is that on which it leaves first. */
export function diaDaCesta({ chave, dataPedido }: Pick<Cesta, 'chave' | 'dataPedido'>, hoje: string): string {
  // A key means an earlier attempt. A basket first tried on Monday and repeated on Tuesday still
  // carries Monday.
  return chave ? dataPedido : hoje;
}

/** The baskets of an order that a logistics operator delivers, one for each supplier. */
@Service()
export class EnvioDaCestaOl {
  private readonly enviarPedidoTemp = inject(EnviarPedidoTemp);
  private readonly cestaRepository = inject(PedidoTempOlRepository);
  private readonly itemRepository = inject(ItemPedidoTempOlRepository);
  private readonly parteRepository = inject(PedidoTempMultiempresaRepository);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly visitaDoPedido = inject(VisitaDoPedido);
  private readonly messageService = inject(MessageService);
  private readonly dateUtil = inject(DateUtil);
  private readonly rede = inject(Rede);

  /** Sends what was not sent yet, and tells what did not go. True when everything is sent. */
  async enviarPedidoOlEmail(pedidoTempId: number): Promise<boolean> {
    // Stops before anything is written, so no basket gets a key or a day for an attempt that was
    // not made.
    if (!(await this.rede.confere())) {
      const texto = 'Sem conexão. A cesta OL está guardada neste aparelho. Envie quando a internet voltar.';
      await this.messageService.alertaComOk('semConexao', texto);
      return false;
    }
    // Must come before the read: the rows fetched next go into the request bodies as they are.
    await this.cestaRepository.atualizaPrazos(pedidoTempId);
    const abertas = await this.cestaRepository.findAllByOrderingBy(['id'], {
      pedidoTempId,
      statusPedido: EnumStatusPedido.ABERTO,
    });
    const falhas = await new FilaDeEnvio(
      async () => abertas,
      (cesta) => this.enviaPedidoOLEmail(cesta),
    ).corre();
    if (falhas.length) {
      const cestas = porMotivo(falhas, ({ fabricanteNome }) => {
        return html`<text>Erro ao enviar a cesta OL do pedido #${pedidoTempId}!</text> ${fabricanteNome}`;
      });
      const suporte = 'Caso o erro persista entre em contato com o suporte!';
      await this.messageService.alertaComOk('atencao', html`${cestas}<b>Tente novamente!</b><br /><br />${suporte}`);
    }
    // Having no failures is not enough, since an order without baskets has none either.
    return this.verificarSePedidosOlForamEnviados(pedidoTempId);
  }

  async enviaPedidoOLEmail(cesta: Cesta): Promise<void> {
    // The key travels beside the body, not in it.
    const { chave: anterior, ...daCesta } = cesta;
    const { id, pedidoTempId } = cesta;
    const itensPedidoTempOl = await this.itemRepository.findAllDaCesta(id);
    const valorTotal = totalDasLinhas(itensPedidoTempOl);
    // Under the key and the day of an earlier attempt, which may have arrived.
    const chave = anterior ?? (await this.novaChave(cesta));
    // Looks at the basket as it was read. After the update below it would have a key, even on its
    // first attempt.
    const dataPedido = diaDaCesta(cesta, this.dateUtil.hoje());
    // Stored before the request, so that an attempt cut short leaves its key behind for the next
    // one.
    await this.cestaRepository.update({ id, chave, dataPedido });
    const corpo = { ...daCesta, dataPedido, valorTotal, itensPedidoTempOl };
    const { mudou } = await this.enviarPedidoTemp.envioPedidoOlEmail(corpo, chave).catch(async (erro: unknown) => {
      const recusada = erro instanceof FalhaServidor && erro.recusado;
      // Only a refusal brings the earlier key back here. After any other failure the request may
      // have arrived, and the new key has to stay.
      if (recusada) await this.cestaRepository.update({ id, chave: anterior });
      throw erro;
    });
    const pedido = await this.pedidoTempRepository.findOne(pedidoTempId);
    // Comes before the status: if this fails, the basket is still open and goes again under its
    // stored key.
    await this.visitaDoPedido.cestaEnviada(pedido?.agendaId ?? 0);
    await this.cestaRepository.update({ id, statusPedido: EnumStatusPedido.ENVIADO });
    const nome = `Pedido OL #${pedidoTempId} de ${cesta.fabricanteNome}`;
    if (mudou) await this.messageService.alertaComOk('atencao', textoDaMudanca(nome));
  }

  /** What is added after a send goes in another basket for the same supplier. */
  private async novaChave(cesta: Cesta): Promise<string> {
    const partes = await this.parteRepository.findAllByPedido(cesta.pedidoTempId);
    const anteriores = await this.cestaRepository.countAnteriores(cesta);
    // For supplier 7 the ending is "-OL-7" with no earlier basket and "-OL-7-2" with one.
    return `${chaveDoPedido({ partes })}-OL-${cesta.fabricanteId}${anteriores ? `-${anteriores + 1}` : ''}`;
  }

  /** False for an order without a basket. */
  async verificarSePedidosOlForamEnviados(
    pedidoTempId: number,
    pedidosTempOl: readonly Cesta[] = [],
  ): Promise<boolean> {
    const cestas = pedidosTempOl.length ? pedidosTempOl : await this.cestaRepository.findAllBy({ pedidoTempId });
    // The length is checked because every() is true for an empty list.
    return cestas.length > 0 && cestas.every(({ statusPedido }) => statusPedido === EnumStatusPedido.ENVIADO);
  }
}
