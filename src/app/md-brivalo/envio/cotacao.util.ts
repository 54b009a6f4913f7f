import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { ExternoUtil } from '../../public/conta/externo.util';
import { FalhaServidor } from '../../public/lib/zumel/api.service';
import { html, type TextoHtml } from '../../public/lib/zumel/html';
import { MessageService } from '../../public/lib/zumel/message.service';
import { toque } from '../../public/lib/zumel/toque';
import { mensagemDe } from '../../public/util/mensagem-de';
import { novoUuid } from '../../public/util/novo-uuid';
import { EnumCotacao, EnumStatusPedido } from '../model/pedido.model';
import { PedidoInteiro } from '../repositories/pedido-inteiro';
import { PedidoTempMultiempresaRepository } from '../repositories/pedido-temp-multiempresa.repository';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { SubpedidosRepository } from '../repositories/subpedidos.repository';
import { ParcelasDoPedido } from '../util/parcelas-do-pedido';
import { PedidoUtil } from '../util/pedido.util';
import { corpoDoPedido } from './corpo-do-pedido';
import { type Cotacao, CotacaoService, type NovaCotacao, type PedidoCotado } from './cotacao.service';
import { EnvioDePedidos } from './envio-de-pedidos';
import { LeitorDoPedido, PedidoNaoPronto } from './leitor-do-pedido';
import { SituacaoDoPedido } from './situacao-do-pedido';

/** What of an order the client does not see in its quotation. */
const FORA_DA_COTACAO = {
  BONIFICACAO: 'bonificações',
  TROCA: 'trocas',
  COMBO: 'combos',
  KIT: 'kits',
  SUPER_OFERTA: 'super oferta',
  CESTA_OL: 'cesta OL',
  NEGOCIACAO: 'pedidos de preço',
};

/** Turns the open order into a quotation that the client sees behind a link. */
@Service()
export class CotacaoUtil {
  private readonly cotacaoService = inject(CotacaoService);
  private readonly envioDePedidos = inject(EnvioDePedidos);
  private readonly leitor = inject(LeitorDoPedido);
  private readonly parteRepository = inject(PedidoTempMultiempresaRepository);
  private readonly pedidoInteiro = inject(PedidoInteiro);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly situacaoDoPedido = inject(SituacaoDoPedido);
  private readonly subpedidosRepository = inject(SubpedidosRepository);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly parcelasDoPedido = inject(ParcelasDoPedido);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly externoUtil = inject(ExternoUtil);
  private readonly messageService = inject(MessageService);
  private readonly nav = inject(NavController);

  async criarCotacao(): Promise<void> {
    const id = this.pedidoUtil.pedidoTemp()?.id;
    if (!id) return;
    if (await this.envioDePedidos.chegouAoServidor(id)) {
      const texto = html`O <text>pedido #${id}</text> já tinha chegado ao servidor e não virou cotação.`;
      return this.messageService.alertaComOk('atencao', texto);
    }
    if (!(await this.situacaoDoPedido.confirma(id, 'cotar'))) return;
    const lido = await this.leitor.le(id);
    if (!lido.itens.length) {
      const fora = await this.foraDaCotacao(id);
      const motivo = fora.length ? ` O que ele tem não vai na cotação: ${fora.join(', ')}.` : '';
      throw new PedidoNaoPronto(`O pedido #${id} não tem itens para uma cotação.${motivo}`);
    }
    const parcelas = this.parcelasDoPedido.emDia(lido.parcelas, lido.itens);
    const { itemPedidoDTOs, ...corpo } = corpoDoPedido({ ...lido, parcelas });
    const itens = itemPedidoDTOs.map((item, i) => ({ ...item, kitId: lido.itens[i].kitId }));
    await this.postDataCotacao({ ...corpo, itemPedidoDTOs: itens, valorCobrado: lido.pedido.valorCobrado });
  }

  /** Goes on by itself once the request is out, so that the menu that asked for it can close. */
  postDataCotacao(pedidoTemp: PedidoCotado): void {
    const { clienteId, vendedorId } = pedidoTemp;
    const cotacao = { json: JSON.stringify(pedidoTemp), clienteId, vendedorId, status: 'PENDENTE' } as const;
    this.cria(pedidoTemp, cotacao).then(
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

  /** A quotation that the client has answered stands. Another offer is a quotation of its own, which takes its place. */
  private async cria(
    { id, pedidosTempMultiempresa: [{ pedidoZeltUUID: chave }] }: PedidoCotado,
    cotacao: NovaCotacao,
  ): Promise<Pick<Cotacao, 'id' | 'uuid'>> {
    try {
      return await this.cotacaoService.createCotacao(cotacao, chave);
    } catch (erro) {
      const respondida = erro instanceof FalhaServidor && erro.status === 409 && (erro.corpo as { id?: number }).id;
      if (!respondida) throw erro;
      const pedidoZeltUUID = novoUuid();
      const [parte] = await this.parteRepository.findAllByPedido(id);
      await this.parteRepository.update({ id: parte.id, pedidoZeltUUID });
      const nova = await this.cotacaoService.createCotacao(cotacao, pedidoZeltUUID);
      await this.cotacaoService.deleteCotacao(respondida).catch((falha: unknown) => console.warn(falha));
      return nova;
    }
  }

  /** The order leaves the device once the seller has read the number of its quotation, unless more would go with it. */
  private async conclui(id: number, criada: Pick<Cotacao, 'id' | 'uuid'>): Promise<void> {
    // It waits for the client's answer.
    await this.pedidoUtil.passoDoEnvio(id, () =>
      this.pedidoTempRepository.update({ id, statusPedido: EnumStatusPedido.ABERTO, cotacao: EnumCotacao.FORA }),
    );
    await this.touchOpenLink(criada.uuid);
    // The wizard of the order closes: nothing must be added to an order that goes.
    await this.nav.navigateRoot('/cotacao');
    if (!criada.id) return;
    const fora = await this.foraDaCotacao(id);
    const texto = html`<b> Cotação Nº #<text>${criada.id}</text> </b> <br /><br /><b>Criado com Sucesso!</b
      >${fora.length ? html`<br /><br />${avisoDoQueFica(fora)}` : ''}`;
    await this.messageService.alertaComOk('check', texto);
    if (!fora.length) await this.exclui(id);
  }

  /** With any of it the order stays open beside its quotation. */
  async foraDaCotacao(id: number): Promise<string[]> {
    const faltam = await this.subpedidosRepository.faltaEnviar(id);
    const pedeProdutos = (await this.pedidoInteiro.linhasDe('item_pedido_negociacao_temp', id)).length > 0;
    const nomes = faltam.flatMap(({ tipoEnvio }) => (tipoEnvio === 'PEDIDO' ? [] : FORA_DA_COTACAO[tipoEnvio]));
    return [...new Set([...nomes, ...(pedeProdutos ? [FORA_DA_COTACAO.NEGOCIACAO] : [])])];
  }

  private readonly exclui = toque('excluir o pedido da cotação!', (pedidoId: number) =>
    this.pedidoUtil.excluir(pedidoId),
  );
}

export function avisoDoQueFica(fora: readonly string[]): TextoHtml {
  return html`O pedido continua aberto. Fora da cotação: <b>${fora.join(', ')}</b>.`;
}
