import { inject, Service } from '@angular/core';
import { VisitaDoPedido } from '../../md-agenda/util/visita-do-pedido';
import { Rede } from '../../public/aparelho/rede';
import { FalhaServidor } from '../../public/lib/zumel/api.service';
import { FalhaExplicada } from '../../public/lib/zumel/falha-explicada';
import { html } from '../../public/lib/zumel/html';
import { MessageErroSuporteUtil } from '../../public/lib/zumel/mensagem-erro-suporte.util';
import { MessageService } from '../../public/lib/zumel/message.service';
import { usaOsBancos } from '../../public/providers/bancos-em-uso';
import { Relogio } from '../../public/relogio';
import { dataHoraBrasileira } from '../../public/util/dia';
import { Fila } from '../../public/util/fila';
import { textoDaMudanca } from '../../public/util/fila-de-envio';
import { mensagemDe } from '../../public/util/mensagem-de';
import { EnumCotacao, EnumStatusPedido, type PedidoTempModel } from '../model/pedido.model';
import { vencimentoPassado } from '../regras/parcelas';
import { permissao } from '../regras/permissoes-do-pedido';
import { PedidoInteiro, type RespostaDoEnvio } from '../repositories/pedido-inteiro';
import { PedidoTempMultiempresaRepository } from '../repositories/pedido-temp-multiempresa.repository';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { type Falta, type Subpedido, SubpedidosRepository } from '../repositories/subpedidos.repository';
import { PedidoUtil } from '../util/pedido.util';
import { ApagaEnviados } from './apaga-enviados';
import { chaveDoPedido, chaveDoSubpedido, corpoDoPedido, type PedidoLido } from './corpo-do-pedido';
import { type Aceite, EnviarPedidoTemp } from './enviar-pedido-temp';
import { EnvioDeSubpedidos } from './envio-de-subpedidos';
import { LeitorDoPedido, PedidoNaoPronto } from './leitor-do-pedido';
import { SituacaoDoPedido } from './situacao-do-pedido';
import {
  naoAceitos,
  NOTA_DA_MUDANCA,
  NOTA_DO_OUTRO_APARELHO,
  NOTA_DO_RESTO,
  porEnviar,
  textoDaFalha,
  textoDoOutroAparelho,
} from './textos-do-envio';
import { UmEnvioPorVez } from './um-envio-por-vez';

/** The seller waits for the answer to go on with something else. */
const PERGUNTA_MS = 5000;

/** An order was sent whose answer got lost, and nobody knows yet whether it arrived. */
export class EnvioIncerto extends FalhaExplicada {}
/** At the word of the seller. */
class FicouAqui extends FalhaExplicada {}

interface Desfecho {
  /** The server has the order as it was before, or as another device has sent it. */
  mudou: boolean;
  deOutroAparelho: boolean;
}

/**
 * The way of an order to the server. It may break off anywhere: until its last step the order counts as not sent and
 * goes again, and the server counts it once however often it comes.
 */
@Service()
export class EnvioDePedidos {
  private readonly enviarPedidoTemp = inject(EnviarPedidoTemp);
  private readonly leitor = inject(LeitorDoPedido);
  private readonly situacaoDoPedido = inject(SituacaoDoPedido);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly pedidoInteiro = inject(PedidoInteiro);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly parteRepository = inject(PedidoTempMultiempresaRepository);
  private readonly subpedidosRepository = inject(SubpedidosRepository);
  private readonly apagaEnviados = inject(ApagaEnviados);
  private readonly visitaDoPedido = inject(VisitaDoPedido);
  private readonly messageService = inject(MessageService);
  private readonly erroSuporte = inject(MessageErroSuporteUtil);
  private readonly subpedidos = inject(EnvioDeSubpedidos);
  private readonly umEnvio = inject(UmEnvioPorVez);
  private readonly rede = inject(Rede);
  private readonly relogio = inject(Relogio);
  private readonly fila = new Fila();
  private readonly emCurso = new Map<number, Promise<void>>();

  /** The only way in which an order leaves the device. A second call for the same order waits for the first. */
  montarPedidoParaEnvio(pedidoId: number, opcoes: { semLoader?: boolean } = {}): Promise<void> {
    const emCurso = this.emCurso.get(pedidoId);
    if (emCurso) return emCurso;
    const envio = usaOsBancos(this.fila.naVez(() => this.envia(pedidoId, opcoes.semLoader))).finally(() =>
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

  /** Finds out about the orders that were sent and got no answer. Without a connection or a session it gives up. */
  atualizarStatusPedidos(): Promise<void> {
    return usaOsBancos(this.buscaRespostasPerdidas());
  }

  private async buscaRespostasPerdidas(): Promise<void> {
    const { FINALIZADO } = EnumStatusPedido;
    const pedidos = await this.pedidoTempRepository.findAllPedidos();
    for (const pedido of pedidos) {
      if (pedido.retornoPedidoId) continue;
      const semResposta = pedido.statusPedido !== FINALIZADO && pedido.dataEnvioPedido;
      // Another device may have sent what it made of the same quotation.
      if (semResposta || pedido.cotacao !== null) await this.atualizandoPedidoSemRetorno(pedido);
    }
  }

  private async atualizandoPedidoSemRetorno(pedido: PedidoTempModel): Promise<void> {
    try {
      const desfecho = await this.umEnvio.naVez(async () => {
        const aceite = await this.aceiteAnterior(pedido);
        if (!aceite || (await this.deixaOResto(pedido))) return undefined;
        return this.conclui(pedido, aceite);
      });
      if (desfecho) await this.despede(pedido.id, desfecho);
    } catch (erro) {
      if (!(erro instanceof FalhaServidor) || erro.impedeTodos) throw erro;
      console.warn(`O servidor não respondeu pelo pedido #${pedido.id}`, erro);
      if (!erro.ilegivel) return;
      const texto = html`Um erro no servidor foi encontrado! <br /><br /><b> Notifique o suporte! </b>`;
      await this.messageService.alertaComOk('atencao', texto);
    }
  }

  /** What hangs on an order that only another device has sent would go along, and the seller has not said so yet. */
  private async deixaOResto({ id, dataEnvioPedido }: PedidoTempModel): Promise<boolean> {
    if (dataEnvioPedido || !(await this.subpedidosRepository.porEnviar(id)).length) return false;
    const doResto = { cotacao: EnumCotacao.RESPONDIDA, mensagemDeErro: NOTA_DO_RESTO };
    await this.pedidoUtil.passoDoEnvio(id, () => this.pedidoTempRepository.update({ id, ...doResto }));
    return true;
  }

  /**
   * Asked before an order is given up. One that arrived although its answer got lost counts as sent from now on. Fails
   * when that cannot be found out.
   */
  chegouAoServidor(pedidoId: number): Promise<boolean> {
    const confere = this.fila.naVez(async () => {
      const desfecho = await this.umEnvio.naVez(async () => {
        const pedido = await this.pedidoTempRepository.findOne(pedidoId);
        if (pedido?.statusPedido === EnumStatusPedido.ENVIADO) return 'enviado';
        if (!pedido?.dataEnvioPedido) return undefined;
        const aceite = await this.aceiteAnterior(pedido).catch((erro: unknown) => {
          throw new EnvioIncerto(
            `O pedido #${pedidoId} já saiu uma vez e pode ter chegado ao servidor. É preciso conferir antes: ${mensagemDe(erro)}`,
          );
        });
        return aceite && this.conclui(pedido, aceite);
      });
      if (desfecho && desfecho !== 'enviado') await this.despede(pedidoId, desfecho);
      return desfecho !== undefined;
    });
    return usaOsBancos(confere);
  }

  /** What it made of the same quotation. Without a quick answer nothing is known of that. */
  async outroAparelhoEnviou(pedido: PedidoTempModel): Promise<boolean> {
    if (pedido.cotacao === null) return false;
    const resposta = this.pedidoTempAuditoria(pedido, undefined, { espera: PERGUNTA_MS });
    return (await resposta.catch(() => undefined)) !== undefined;
  }

  /** Of a quotation another device may have made an order with other lines. */
  private async aceiteAnterior(pedido: PedidoTempModel): Promise<Aceite | undefined> {
    const resposta = await this.pedidoTempAuditoria(pedido);
    const mudou = pedido.cotacao !== null && pedido.statusPedido !== EnumStatusPedido.ENVIADO;
    return resposta && { ...resposta, mudou };
  }

  /** What the server answered to the order, or to one that hangs on it, if it ever arrived. */
  async pedidoTempAuditoria(
    { id }: Pick<PedidoTempModel, 'id'>,
    subpedido?: Subpedido,
    opcoes?: { espera: number },
  ): Promise<RespostaDoEnvio | undefined> {
    const partes = await this.parteRepository.findAllByPedido(id);
    if (!partes.length) return undefined;
    const chave = subpedido ? chaveDoSubpedido({ partes }, subpedido) : chaveDoPedido({ partes });
    const resposta = await this.enviarPedidoTemp.auditoria(chave, opcoes);
    return resposta.id ? (resposta as RespostaDoEnvio) : undefined;
  }

  private async envia(pedidoId: number, semLoader?: boolean): Promise<void> {
    await this.subpedidos.adianta();
    if (!(await this.situacaoDoPedido.confirma(pedidoId, 'enviar'))) {
      throw new FicouAqui(`O pedido #${pedidoId} não foi enviado e continua aqui.`);
    }
    await this.despede(pedidoId, await this.umEnvio.naVez(() => this.entrega(pedidoId, semLoader)));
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
    return this.conclui(lido.pedido, aceite);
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

  /** The order itself is marked last: whatever breaks off before is done again with the next send. */
  private async conclui({ id, agendaId, dataEnvioPedido: antes }: PedidoTempModel, aceite: Aceite): Promise<Desfecho> {
    await this.visitaDoPedido.enviado(agendaId, aceite.id);
    this.marcaParaApagar(id);
    return this.pedidoUtil.passoDoEnvio(id, async () => {
      const pedido = await this.pedidoTempRepository.findOne(id);
      // One that was opened again has changed since.
      const mudou = aceite.mudou === true || pedido?.statusPedido === EnumStatusPedido.ABERTO;
      // When another device has sent it nobody knows here.
      const dataEnvioPedido = pedido?.dataEnvioPedido || pedido?.dataPedido;
      await this.pedidoTempRepository.update({ id, dataEnvioPedido });
      const deOutroAparelho = aceite.mudou === true && !antes;
      const nota = deOutroAparelho ? NOTA_DO_OUTRO_APARELHO : NOTA_DA_MUDANCA;
      await this.pedidoInteiro.marcarEnviado(id, aceite, mudou ? nota : '');
      return { mudou, deOutroAparelho };
    });
  }

  /** What follows once the order itself is at the server. */
  private async despede(id: number, { mudou, deOutroAparelho }: Desfecho): Promise<void> {
    const texto = deOutroAparelho ? textoDoOutroAparelho(id) : textoDaMudanca(`Pedido #${id}`);
    if (mudou) await this.messageService.alertaComOk('atencao', texto);
    await this.subpedidos.envia(id);
  }

  /** An order that cannot be noted stays until the seller deletes it. */
  private marcaParaApagar(id: number): void {
    try {
      this.apagaEnviados.salvandoDadosDeletarPedido(id, EnumStatusPedido.ENVIADO);
    } catch (erro) {
      console.error(`O pedido #${id} não sairá sozinho do aparelho`, erro);
    }
  }
}

function exigePronto(pedido: PedidoTempModel | undefined): void {
  const recusa = pedido && permissao(pedido, 'enviar').recusa;
  if (recusa) throw new PedidoNaoPronto(recusa);
}
