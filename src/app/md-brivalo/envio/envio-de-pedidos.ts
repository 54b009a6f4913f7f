import { inject, Service } from '@angular/core';
import { Rede } from '../../public/aparelho/rede';
import { FalhaServidor } from '../../public/lib/zumel/api.service';
import { FalhaExplicada } from '../../public/lib/zumel/falha-explicada';
import { html } from '../../public/lib/zumel/html';
import { MessageErroSuporteUtil } from '../../public/lib/zumel/mensagem-erro-suporte.util';
import { MessageService } from '../../public/lib/zumel/message.service';
import { usaOsBancos } from '../../public/providers/bancos-em-uso';
import { Relogio } from '../../public/relogio';
import { dataHoraBrasileira } from '../../public/util/dia';
import { mensagemDe } from '../../public/util/mensagem-de';
import type { PedidoTempModel } from '../model/pedido.model';
import { vencimentoPassado } from '../regras/parcelas';
import { permissao } from '../regras/permissoes-do-pedido';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { type Falta, type Subpedido, SubpedidosRepository } from '../repositories/subpedidos.repository';
import { PedidoUtil } from '../util/pedido.util';
import { ConclusaoDoEnvio, type Desfecho } from './conclusao-do-envio';
import { chaveDoPedido, corpoDoPedido, type PedidoLido } from './corpo-do-pedido';
import { type Aceite, EnviarPedidoTemp } from './enviar-pedido-temp';
import { EnvioDeSubpedidos } from './envio-de-subpedidos';
import { LeitorDoPedido, PedidoNaoPronto } from './leitor-do-pedido';
import { SituacaoDoPedido } from './situacao-do-pedido';
import { naoAceitos, porEnviar, textoDaFalha } from './textos-do-envio';
import { UmEnvioPorVez } from './um-envio-por-vez';

/** At the word of the seller. */
class FicouAqui extends FalhaExplicada {}

/**
 * The way of an order to the server. It may break off anywhere: until its last step the order counts as not sent and
 * goes again, and the server counts it once however often it comes.
 */
@Service()
export class EnvioDePedidos {
  private readonly enviarPedidoTemp = inject(EnviarPedidoTemp);
  private readonly conclusao = inject(ConclusaoDoEnvio);
  private readonly leitor = inject(LeitorDoPedido);
  private readonly situacaoDoPedido = inject(SituacaoDoPedido);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly subpedidosRepository = inject(SubpedidosRepository);
  private readonly messageService = inject(MessageService);
  private readonly erroSuporte = inject(MessageErroSuporteUtil);
  private readonly subpedidos = inject(EnvioDeSubpedidos);
  private readonly umEnvio = inject(UmEnvioPorVez);
  private readonly rede = inject(Rede);
  private readonly relogio = inject(Relogio);
  private readonly emCurso = new Map<number, Promise<void>>();

  /** The only way in which an order leaves the device. A second call for the same order waits for the first. */
  montarPedidoParaEnvio(pedidoId: number, opcoes: { semLoader?: boolean } = {}): Promise<void> {
    const emCurso = this.emCurso.get(pedidoId);
    if (emCurso) return emCurso;
    const envio = usaOsBancos(this.umEnvio.nestaAba.naVez(() => this.envia(pedidoId, opcoes.semLoader))).finally(() =>
      this.emCurso.delete(pedidoId),
    );
    this.emCurso.set(pedidoId, envio);
    return envio;
  }

  /** Sends an order and tells how it went. Without a connection there is nothing to try. */
  async enviarPedidoTempPronto(pedidoId: number): Promise<boolean> {
    try {
      exigePronto(await this.pedidoTempRepository.findOne(pedidoId));
      if (!(await this.rede.confere())) {
        const texto = html`Sem conexão. O <text>Pedido #${pedidoId}</text> está guardado neste aparelho.<br /><br />Envie
          quando a internet voltar.`;
        await this.messageService.alertaComOk('semConexao', texto);
        return false;
      }
      await this.montarPedidoParaEnvio(pedidoId);
    } catch (erro) {
      if (erro instanceof FicouAqui) return false;
      if (erro instanceof FalhaExplicada) {
        await this.messageService.alertaComOk('atencao', textoDaFalha(pedidoId, erro));
      } else {
        await this.erroSuporte.mensagemErroSuporte('enviar o pedido para o servidor!', erro);
      }
      return false;
    }
    const devidos = await this.subpedidosRepository.faltaEnviar(pedidoId);
    const falta = porEnviar(devidos) && html`<br /><br />Falta enviar: <b>${porEnviar(devidos)}</b>.`;
    const recusados =
      naoAceitos(devidos) &&
      html`<br /><br />Não aceito: <b>${naoAceitos(devidos)}</b>. Para pedir de novo, clone o pedido só com esses itens.`;
    // The lists know it by the server's number from here on.
    const numero = (await this.pedidoTempRepository.findOne(pedidoId))?.retornoPedidoId;
    const agora = numero && html`<br /><br />Agora ele é o <b>#${numero}</b>.`;
    const texto = html`O <text>Pedido #${pedidoId}</text> foi enviado com sucesso!${agora}${falta}${recusados}`;
    await this.messageService.alertaComOk('check', texto);
    return true;
  }

  /** What the server lacks of an order that it has, once no send of it is under way. */
  async faltaDoEnviado(pedidoId: number): Promise<{ locais: Falta[]; subpedidos: Subpedido[] }> {
    await this.emCurso.get(pedidoId)?.catch(() => undefined);
    return {
      locais: await this.subpedidosRepository.locaisRecusados(pedidoId),
      subpedidos: await this.subpedidosRepository.porEnviar(pedidoId),
    };
  }

  private async envia(pedidoId: number, semLoader?: boolean): Promise<void> {
    await this.subpedidos.adianta();
    if (!(await this.situacaoDoPedido.confirma(pedidoId, 'enviar'))) {
      throw new FicouAqui(`O pedido #${pedidoId} não foi enviado e continua aqui.`);
    }
    await this.conclusao.despede(pedidoId, await this.umEnvio.naVez(() => this.entrega(pedidoId, semLoader)));
  }

  private async entrega(pedidoId: number, semLoader?: boolean): Promise<Desfecho> {
    const dataEnvioPedido = dataHoraBrasileira(this.relogio.agora());
    const lido = await this.pedidoUtil.passoDoEnvio(pedidoId, () => this.prepara(pedidoId, dataEnvioPedido));
    const corpo = { ...corpoDoPedido(lido), dataEnvioPedido };
    let aceite: Aceite;
    try {
      aceite = await this.enviarPedidoTemp.envioPedido(corpo, chaveDoPedido(lido), semLoader);
    } catch (erro) {
      await this.pedidoUtil.passoDoEnvio(pedidoId, () => this.anotaFalha(lido.pedido, erro));
      throw erro;
    }
    return this.conclusao.conclui(lido.pedido, aceite);
  }

  /** Answers the order as it stood, and notes that it was sent before it is known what became of it. */
  private async prepara(pedidoId: number, dataEnvioPedido: string): Promise<PedidoLido> {
    const lido = await this.leitor.le(pedidoId);
    exigePronto(lido.pedido);
    const vencida = vencimentoPassado(lido.pedido, lido.parcelas, this.relogio.agora());
    if (vencida) {
      throw new PedidoNaoPronto(
        `Uma parcela do pedido #${pedidoId} venceu em ${vencida}. Abra o pedido, confira as parcelas e finalize de novo.`,
      );
    }
    await this.pedidoTempRepository.update({ id: pedidoId, dataEnvioPedido });
    return lido;
  }

  /**
   * The server judges only orders that it doesn't have yet: no attempt has arrived then. Any other refusal speaks of its
   * own attempt alone, and an earlier one, whose answer got lost, may still have arrived.
   */
  private async anotaFalha({ id, dataEnvioPedido: antes }: PedidoTempModel, erro: unknown): Promise<void> {
    const recusado = erro instanceof FalhaServidor && erro.recusado;
    const julgado = recusado && erro.explicado && [400, 422].includes(erro.status);
    const dataEnvioPedido = julgado ? '' : antes;
    const mensagemDeErro = mensagemDe(erro);
    await this.pedidoTempRepository.update({ id, mensagemDeErro, ...(recusado && { dataEnvioPedido }) });
  }
}

function exigePronto(pedido: PedidoTempModel | undefined): void {
  const recusa = pedido && permissao(pedido, 'enviar').recusa;
  if (recusa) throw new PedidoNaoPronto(recusa);
}
