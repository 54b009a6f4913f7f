import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { ExternoUtil } from '../../public/conta/externo.util';
import { html } from '../../public/lib/zumel/html';
import { MessageService } from '../../public/lib/zumel/message.service';
import { toque } from '../../public/lib/zumel/toque';
import { mensagemDe } from '../../public/util/mensagem-de';
import { SubpedidosRepository } from '../repositories/subpedidos.repository';
import { ParcelasDoPedido } from '../util/parcelas-do-pedido';
import { PedidoUtil } from '../util/pedido.util';
import { type CorpoDoPedido, corpoDoPedido } from './corpo-do-pedido';
import { type Cotacao, CotacaoService } from './cotacao.service';
import { EnvioDePedidos } from './envio-de-pedidos';
import { LeitorDoPedido, PedidoNaoPronto } from './leitor-do-pedido';
import { INCERTO, PAGO } from './textos-do-envio';

/** Turns the open order into a quotation that the client sees behind a link. */
@Service()
export class CotacaoUtil {
  private readonly cotacaoService = inject(CotacaoService);
  private readonly envioDePedidos = inject(EnvioDePedidos);
  private readonly leitor = inject(LeitorDoPedido);
  private readonly subpedidosRepository = inject(SubpedidosRepository);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly parcelasDoPedido = inject(ParcelasDoPedido);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly externoUtil = inject(ExternoUtil);
  private readonly messageService = inject(MessageService);
  private readonly nav = inject(NavController);

  async criarCotacao(): Promise<void> {
    const pedido = this.pedidoUtil.pedidoTemp();
    if (!pedido?.id) return;
    if (await this.envioDePedidos.chegouAoServidor(pedido.id)) {
      const texto = html`O <text>pedido #${pedido.id}</text> já tinha chegado ao servidor e não virou cotação.`;
      return this.messageService.alertaComOk('atencao', texto);
    }
    const { mensagemDeErro } = pedido;
    if ([PAGO, INCERTO].some((nota) => mensagemDeErro?.startsWith(nota))) {
      throw new PedidoNaoPronto(`O pedido #${pedido.id} não pode virar cotação. ${mensagemDeErro}`);
    }
    const lido = await this.leitor.le(pedido.id);
    const parcelas = this.parcelasDoPedido.emDia(lido.parcelas, lido.itens);
    await this.postDataCotacao(corpoDoPedido({ ...lido, parcelas }));
  }

  /** Goes on by itself once the request is out, so that the menu that asked for it can close. */
  postDataCotacao(pedidoTemp: CorpoDoPedido): void {
    const { clienteId, vendedorId, pedidosTempMultiempresa } = pedidoTemp;
    const cotacao = { json: JSON.stringify(pedidoTemp), clienteId, vendedorId, status: 'PENDENTE' } as const;
    this.cotacaoService.createCotacao(cotacao, pedidosTempMultiempresa[0].pedidoZeltUUID).then(
      (criada) => this.conclui(pedidoTemp.id, criada),
      async (erro: unknown) => {
        console.error(erro);
        await this.messageService.errorLoading('Erro ao acessar a API da cotacao, tente mas tarde!');
      },
    );
  }

  async touchOpenLink(uuid: string): Promise<void> {
    const { contaId } = this.cargaInicialUtil.dadosGerais;
    const link = `${this.externoUtil.ipZeltTecnologia}open/cotacao/${contaId}/${uuid}`;
    try {
      await this.externoUtil.compartilharLink('Link da Cotação: ', link);
    } catch (erro) {
      await this.messageService.alertaComOkGif('error', html`Houve um erro abrir a URL!${mensagemDe(erro)}`);
    }
  }

  /** The order leaves the device once the seller has read the number of its quotation, unless more would go with it. */
  private async conclui(pedidoId: number, criada: Pick<Cotacao, 'id' | 'uuid'>): Promise<void> {
    await this.touchOpenLink(criada.uuid);
    // The wizard of the order closes: nothing must be added to an order that goes.
    await this.nav.navigateRoot('/cotacao');
    if (!criada.id) return;
    const fica = (await this.subpedidosRepository.faltaEnviar(pedidoId)).length > 0;
    const aviso = html`<br /><br />O pedido continua aberto: bonificações, kits e cesta OL não vão na cotação.`;
    const texto = html`<b> Cotação Nº #<text>${criada.id}</text> </b> <br /><br /><b>Criado com Sucesso!</b
      >${fica ? aviso : ''}`;
    await this.messageService.alertaComOk('check', texto);
    if (!fica) await this.exclui(pedidoId);
  }

  private readonly exclui = toque('excluir o pedido da cotação!', (pedidoId: number) =>
    this.pedidoUtil.excluir(pedidoId),
  );
}
