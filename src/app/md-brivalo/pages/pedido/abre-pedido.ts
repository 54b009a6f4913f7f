import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { html } from '../../../public/lib/zumel/html';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { DetalhePedidoComponent } from '../../components/pedido-leitura/detalhe-pedido.component';
import { EnvioIncerto, RespostasPerdidas } from '../../envio/respostas-perdidas';
import type { PedidoTempModel } from '../../model/pedido.model';
import { travado } from '../../regras/permissoes-do-pedido';
import { ClienteRepository } from '../../repositories/cliente.repository';
import { PedidoTempRepository } from '../../repositories/pedido-temp.repository';
import { SituacaoDoPedido } from '../../envio/situacao-do-pedido';
import { IntegracaoDaConta } from '../../contrato/integracao-da-conta';
import { ChecagensDoCliente } from '../../util/checagens-do-cliente';
import { ClienteUtil } from '../../util/cliente.util';
import { PedidoUtil } from '../../util/pedido.util';
import { SincroniaDoDia } from './sincronia-do-dia';

/** Opens the order wizard of the account's integration. */
@Service()
export class AbrePedido {
  private readonly nav = inject(NavController);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly checagensDoCliente = inject(ChecagensDoCliente);
  private readonly clienteUtil = inject(ClienteUtil);
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly messageService = inject(MessageService);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly sincroniaDoDia = inject(SincroniaDoDia);
  private readonly respostasPerdidas = inject(RespostasPerdidas);
  private readonly janelaService = inject(JanelaService);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly situacaoDoPedido = inject(SituacaoDoPedido);

  /** The wizard leads back to the visit that it is opened from. `naCesta`: it begins with the basket of the order. */
  async abrirPedido(pedidoId: number, agendaId?: number, naCesta = false): Promise<void> {
    if (!(await this.podeMudar(pedidoId)) || !(await this.temCliente(pedidoId))) return;
    if (!(await this.situacaoDoPedido.confirmaAbertura(pedidoId))) return;
    await this.pedidoUtil.abrePedidoSelecionado(pedidoId);
    if (naCesta) await this.navega(pedidoId, { segmento: 'cestaOl' }, 'itens');
    else await this.navega(pedidoId, agendaId ? { agendaId } : undefined);
  }

  /** Whether it is known if the order has arrived: an answer may have got lost. Until then it is there to be read. */
  private async podeMudar(pedidoId: number): Promise<boolean> {
    try {
      await this.respostasPerdidas.chegouAoServidor(pedidoId);
      return true;
    } catch (erro) {
      if (!(erro instanceof EnvioIncerto)) throw erro;
      await this.messageService.alertaComOk('atencao', `${erro.message} Por enquanto ele só pode ser lido.`);
      await this.mostra({ id: pedidoId, retornoPedidoId: null });
      return false;
    }
  }

  /** Without one that the seller still serves an order waits for another, or is there to be read. */
  private async temCliente(pedidoId: number): Promise<boolean> {
    const pedido = await this.pedidoTempRepository.findOne(pedidoId);
    if (!pedido || (await this.clienteRepository.findOne(pedido.clienteId))) return true;
    const nome = pedido.clienteRazaoSocialStr || `O cliente ${pedido.clienteId}`;
    const texto = html`<b>${nome}</b> não está mais entre os seus clientes.<br /><br />Escolher outro para o pedido?`;
    const escolhe =
      !travado(pedido) && (await this.messageService.alertaComRetorno('atencao', texto, 'Escolher', 'Ver os itens'));
    if (!escolhe) await this.mostra(pedido);
    return escolhe;
  }

  private async mostra({ id, retornoPedidoId }: Pick<PedidoTempModel, 'id' | 'retornoPedidoId'>): Promise<void> {
    await this.janelaService.mostraJanela(DetalhePedidoComponent, { pedidoSelecionado: { id, retornoPedidoId } });
  }

  /** A blocked client gets none, nor does the seller stand in an order without its client then. */
  async novoPedido(cliente?: { id: number; razaoSocial: string }, agendaId?: number): Promise<void> {
    if (!(await this.podeComecar())) return;
    if (cliente && (await this.checagensDoCliente.bloqueado(cliente.id))) return this.clienteUtil.openInfoCliente(true);
    // A value that is not there would arrive as the text "undefined".
    await this.navega(0, {
      ...(cliente && { data: JSON.stringify({ id: cliente.id, razaoSocial: cliente.razaoSocial }) }),
      ...(agendaId && { agendaId }),
    });
  }

  /** Asks for today's data first where the account demands them, and keeps to the account's number of unsent orders. */
  async podeComecar(): Promise<boolean> {
    if ((await this.sincroniaDoDia.verificaDataUltimaSincronizacaoBrivalo()) !== 'atualizada') return false;
    return this.validaAberturaPedido();
  }

  /** False, after a word to the seller, when so many more orders would be too many. */
  async validaAberturaPedido(novos = 1): Promise<boolean> {
    const maximo = this.flags.qutMaximaPedidosNaoEnviados;
    if (!maximo || !(await this.pedidoTempRepository.tableExists())) return true;
    const { length: abertos } = await this.pedidoTempRepository.findNaoEnviados();
    if (abertos + novos <= maximo) return true;
    const texto = html`Você já tem <b>${abertos}</b> pedidos não enviados, e o máximo é
      <b>${maximo}</b>.<br /><br />Envie ou exclua um deles para abrir outro.`;
    await this.messageService.alertaComOk('atencao', texto);
    return false;
  }

  private async navega(pedidoId: number, queryParams?: Record<string, unknown>, aba = 'dados'): Promise<void> {
    const { sigla } = this.integracaoDaConta.atual.assistente;
    await this.nav.navigateForward(`/pedido-${sigla}/${pedidoId}/${aba}`, { queryParams });
  }
}
