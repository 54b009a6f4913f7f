import { inject, Service } from '@angular/core';
import { VisitaDoPedido } from '../../md-agenda/util/visita-do-pedido';
import { Rede } from '../../public/aparelho/rede';
import { FalhaServidor } from '../../public/lib/zumel/api.service';
import { FalhaExplicada } from '../../public/lib/zumel/falha-explicada';
import { html } from '../../public/lib/zumel/html';
import { MessageErroSuporteUtil } from '../../public/lib/zumel/mensagem-erro-suporte.util';
import { MessageService } from '../../public/lib/zumel/message.service';
import { usaOsBancos } from '../../public/providers/bancos-em-uso';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { Relogio } from '../../public/relogio';
import { dataHoraBrasileira } from '../../public/util/dia';
import { Fila } from '../../public/util/fila';
import { FilaDeEnvio, textoDaMudanca } from '../../public/util/fila-de-envio';
import { mensagemDe } from '../../public/util/mensagem-de';
import { EnumCotacao, EnumStatusPedido, type PedidoTempModel } from '../model/pedido.model';
import { vencimentoPassado } from '../regras/parcelas';
import { permissao } from '../regras/permissoes-do-pedido';
import { GravaPedido } from '../repositories/grava-pedido';
import { PedidoInteiro, type RespostaDoEnvio } from '../repositories/pedido-inteiro';
import { PedidoTempMultiempresaRepository } from '../repositories/pedido-temp-multiempresa.repository';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import {
  type Falta,
  type Subpedido,
  type SubpedidoDevido,
  SubpedidosRepository,
} from '../repositories/subpedidos.repository';
import { PedidoUtil } from '../util/pedido.util';
import { TotaisDoPedido } from '../util/totais-do-pedido';
import { ApagaEnviados } from './apaga-enviados';
import { chaveDoPedido, chaveDoSubpedido, corpoDoPedido, corpoDoSubpedido, type PedidoLido } from './corpo-do-pedido';
import { type Aceite, EnviarPedidoTemp } from './enviar-pedido-temp';
import { LeitorDoPedido, PedidoNaoPronto } from './leitor-do-pedido';
import { SituacaoDoPedido } from './situacao-do-pedido';
import {
  naoAceitos,
  NOMES_DOS_SUBPEDIDOS,
  NOTA_DA_MUDANCA,
  NOTA_DO_OUTRO_APARELHO,
  NOTA_DO_RESTO,
  porEnviar,
  porMotivo,
  textoDaFalha,
  textoDoOutroAparelho,
} from './textos-do-envio';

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
  private readonly gravaPedido = inject(GravaPedido);
  private readonly totaisDoPedido = inject(TotaisDoPedido);
  private readonly subpedidosRepository = inject(SubpedidosRepository);
  private readonly apagaEnviados = inject(ApagaEnviados);
  private readonly visitaDoPedido = inject(VisitaDoPedido);
  private readonly messageService = inject(MessageService);
  private readonly erroSuporte = inject(MessageErroSuporteUtil);
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly rede = inject(Rede);
  private readonly relogio = inject(Relogio);
  private readonly fila = new Fila();
  private readonly emCurso = new Map<number, Promise<void>>();
  private readonly subpedidos = new FilaDeEnvio<SubpedidoDevido>(
    () => this.subpedidosRepository.porEnviar(),
    (subpedido) => this.enviaSubpedido(subpedido),
  );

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

  /** Sends what orders already sent still owe. Tells what did not go, of all or of one order. */
  async enviaSubpedidos(pedidoId?: number): Promise<void> {
    const naoEnviados = await this.subpedidos.corre();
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

  /** What the server lacks of an order that it has, once no send of it is under way. */
  async faltaDoEnviado(pedidoId: number): Promise<{ locais: Falta[]; subpedidos: Subpedido[] }> {
    await this.emCurso.get(pedidoId)?.catch(() => undefined);
    return {
      locais: await this.subpedidosRepository.locaisRecusados(pedidoId),
      subpedidos: await this.subpedidosRepository.porEnviar(pedidoId),
    };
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
    return this.subpedidos.semEnvio(() => this.umPorVez(passos));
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
      const desfecho = await this.umPorVez(async () => {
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
      const desfecho = await this.umPorVez(async () => {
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
    await this.subpedidos.corre();
    if (!(await this.situacaoDoPedido.confirma(pedidoId, 'enviar'))) {
      throw new FicouAqui(`O pedido #${pedidoId} não foi enviado e continua aqui.`);
    }
    await this.despede(pedidoId, await this.umPorVez(() => this.entrega(pedidoId, semLoader)));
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

  /** Each tab of a browser has a queue of its own, and all of them have the same orders. */
  private async umPorVez<R>(passos: () => Promise<R>): Promise<R> {
    return navigator.locks ? navigator.locks.request(`envio ${this.banco.nomeDataBase}`, passos) : passos();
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
    await this.enviaSubpedidos(id);
  }

  /** An order that cannot be noted stays until the seller deletes it. */
  private marcaParaApagar(id: number): void {
    try {
      this.apagaEnviados.salvandoDadosDeletarPedido(id, EnumStatusPedido.ENVIADO);
    } catch (erro) {
      console.error(`O pedido #${id} não sairá sozinho do aparelho`, erro);
    }
  }

  /** The rest of the order stays as it was sent. */
  private async retira({ pedidoTempId, tipoEnvio, chave }: Subpedido): Promise<void> {
    await this.subpedidosRepository.excluir(tipoEnvio, [pedidoTempId], chave);
    const pedido = await this.pedidoTempRepository.findOne(pedidoTempId);
    const partes = await this.parteRepository.findAllByPedido(pedidoTempId);
    if (pedido) await this.gravaPedido.totalDoEnviado(await this.totaisDoPedido.soma(pedido, partes));
  }

  private async enviaSubpedido(subpedido: Subpedido): Promise<void> {
    await this.umPorVez(async () => {
      const lido = await this.leitor.le(subpedido.pedidoTempId);
      const corpo = corpoDoSubpedido(lido, await this.leitor.leSubpedido(lido, subpedido));
      const { id } = await this.enviarPedidoTemp.envioPedido(corpo, chaveDoSubpedido(lido, subpedido), true);
      await this.subpedidosRepository.marcarEnviado(subpedido, id);
    });
    const nome = `${NOMES_DOS_SUBPEDIDOS[subpedido.tipoEnvio]} #${subpedido.pedidoTempId}`;
    await this.messageService.sucssesLoading(`Pedido ${nome} enviado com sucesso!`);
  }
}

function exigePronto(pedido: PedidoTempModel | undefined): void {
  const recusa = pedido && permissao(pedido, 'enviar').recusa;
  if (recusa) throw new PedidoNaoPronto(recusa);
}
