import { inject, Service } from '@angular/core';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { FalhaServidor } from '../../public/lib/zumel/api.service';
import { html } from '../../public/lib/zumel/html';
import { MessageService } from '../../public/lib/zumel/message.service';
import { paramIn } from '../../public/providers/banco/condicao';
import { usaOsBancos } from '../../public/providers/bancos-em-uso';
import { Relogio } from '../../public/relogio';
import { carimboDoDia, dataBrasileira } from '../../public/util/dia';
import { emParalelo } from '../../public/util/em-paralelo';
import { EnumStatusPedido, type PedidoTempModel } from '../model/pedido.model';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { RetornosDosPedidos } from '../repositories/retornos-dos-pedidos';
import { type Subpedido, SubpedidosRepository } from '../repositories/subpedidos.repository';
import { ApagaEnviados } from './apaga-enviados';
import { RespostasPerdidas } from './respostas-perdidas';
import { NOMES_DOS_SUBPEDIDOS } from './textos-do-envio';

const DIAS = 7;
const PERGUNTAS_JUNTAS = 4;
/** A server that doesn't know the question will never answer it. */
const SEM_ESSA_PERGUNTA = [400, 404];

/** On the card of such an order. */
const perdeu = (oQue: string) => `O servidor não conhece mais ${oQue}! Confira com a distribuidora.`;

/**
 * A server that was set back to an earlier day has lost the orders that it got since, and gives their numbers again. Only
 * the keys of the orders tell. The office may have them on paper: nothing is sent again by itself.
 */
@Service()
export class PedidosPerdidos {
  private readonly apagaEnviados = inject(ApagaEnviados);
  private readonly respostasPerdidas = inject(RespostasPerdidas);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly retornosDosPedidos = inject(RetornosDosPedidos);
  private readonly subpedidosRepository = inject(SubpedidosRepository);
  private readonly messageService = inject(MessageService);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly relogio = inject(Relogio);

  /**
   * Never fails: what can't be found out now is asked after the next download, and an order leaves the device only once
   * it is known.
   */
  async procura(): Promise<void> {
    const perdidos = await usaOsBancos(this.confere()).catch((erro: unknown) => {
      console.warn('Os pedidos enviados não foram conferidos', erro);
      return [];
    });
    if (!perdidos.length) return;
    const texto = html`O servidor não conhece mais
      ${perdidos.length === 1 ? 'este pedido enviado' : 'estes pedidos enviados'}:
      <b>${perdidos.join(', ')}</b>.<br /><br />Confira com a distribuidora. Se for preciso enviar de novo, use
      "Clonar".`;
    await this.messageService.alertaComOk('atencao', texto);
  }

  private async confere(): Promise<string[]> {
    const { perdidos, duvidas } = await this.marca();
    await this.apagaEnviados
      .apagaVencidos(duvidas)
      .catch((erro: unknown) => console.error('Os pedidos enviados não saíram do aparelho', erro));
    return perdidos;
  }

  /** Answers their names, and the orders of which the server said nothing. */
  private async marca(): Promise<{ perdidos: string[]; duvidas: number[] }> {
    const desde = this.relogio.agora();
    desde.setDate(desde.getDate() - DIAS);
    // Of sellers whom the login no longer has the server tells nothing, though it has their orders.
    const enviados = await this.pedidoTempRepository.findAllBy({
      statusPedido: EnumStatusPedido.ENVIADO,
      vendedorId: paramIn(this.cargaInicialUtil.listaVendedoresIds),
    });
    const saem = await this.apagaEnviados.vencidos();
    const conferidos = enviados.filter(
      ({ id, dataEnvioPedido, retornoPedidoId }) =>
        (carimboDoDia(dataEnvioPedido) >= carimboDoDia(dataBrasileira(desde)) || saem.includes(id)) &&
        retornoPedidoId !== 0,
    );
    const ids: number[] = [];
    const subpedidos: Subpedido[] = [];
    const nomes: string[] = [];
    const duvidas: number[] = [];
    const pergunta = async (pedido: PedidoTempModel) => {
      if (!(await this.respostasPerdidas.pedidoTempAuditoria(pedido))) ids.push(pedido.id);
      else {
        const perdidos = await this.subpedidosPerdidos(pedido);
        subpedidos.push(...perdidos);
        // The lists know the order by the server's number.
        nomes.push(...perdidos.map(({ tipoEnvio }) => `${NOMES_DOS_SUBPEDIDOS[tipoEnvio]} #${pedido.retornoPedidoId}`));
      }
    };
    await emParalelo(PERGUNTAS_JUNTAS, conferidos, (pedido) =>
      pergunta(pedido).catch((erro: unknown) => {
        if (!(erro instanceof FalhaServidor) || erro.impedeTodos) throw erro;
        console.warn(`O servidor não respondeu pelo pedido #${pedido.id}`, erro);
        if (!SEM_ESSA_PERGUNTA.includes(erro.status)) duvidas.push(pedido.id);
      }),
    );
    if (ids.length) await this.retornosDosPedidos.perde(ids, perdeu('este pedido'));
    for (const subpedido of subpedidos) await this.perdeSubpedido(subpedido);
    return { perdidos: [...ids.sort((a, b) => a - b).map((id) => `#${id}`), ...nomes], duvidas };
  }

  /** What went with an order that the server still has. */
  private async subpedidosPerdidos(pedido: PedidoTempModel): Promise<Subpedido[]> {
    const perdidos: Subpedido[] = [];
    for (const subpedido of await this.subpedidosRepository.enviados(pedido.id)) {
      if (!(await this.respostasPerdidas.pedidoTempAuditoria(pedido, subpedido))) perdidos.push(subpedido);
    }
    return perdidos;
  }

  /** Its number may be another order's by now. */
  private async perdeSubpedido(subpedido: Subpedido): Promise<void> {
    await this.subpedidosRepository.marcarEnviado(subpedido, 0);
    const mensagemDeErro = perdeu(`o que foi com este pedido: ${NOMES_DOS_SUBPEDIDOS[subpedido.tipoEnvio]}`);
    await this.pedidoTempRepository.update({ id: subpedido.pedidoTempId, mensagemDeErro });
  }
}
