import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { OutrosApps } from '../../public/aparelho/outros-apps';
import { Rede } from '../../public/aparelho/rede';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { ExternoUtil } from '../../public/conta/externo.util';
import { FalhaServidor } from '../../public/lib/zumel/api.service';
import { html, type TextoHtml } from '../../public/lib/zumel/html';
import { MessageService } from '../../public/lib/zumel/message.service';
import { toque } from '../../public/lib/zumel/toque';
import { mensagemDe } from '../../public/util/mensagem-de';
import { EnumCotacao, type PedidoTempModel } from '../model/pedido.model';
import { PedidoInteiro } from '../repositories/pedido-inteiro';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { SubpedidosRepository } from '../repositories/subpedidos.repository';
import { ParcelasDoPedido } from '../util/parcelas-do-pedido';
import { PedidoUtil } from '../util/pedido.util';
import { corpoDoPedido } from './corpo-do-pedido';
import { type Cotacao, CotacaoService, type NovaCotacao, type PedidoCotado } from './cotacao.service';
import { LeitorDoPedido, PedidoNaoPronto } from './leitor-do-pedido';
import { RespostasPerdidas } from './respostas-perdidas';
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

export const COTACOES_NAO_RESPONDERAM = 'As cotações não responderam. Tente mais tarde.';

/** Turns the open order into a quotation that the client sees behind a link. */
@Service()
export class CotacaoUtil {
  private readonly cotacaoService = inject(CotacaoService);
  private readonly respostasPerdidas = inject(RespostasPerdidas);
  private readonly leitor = inject(LeitorDoPedido);
  private readonly pedidoInteiro = inject(PedidoInteiro);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly situacaoDoPedido = inject(SituacaoDoPedido);
  private readonly subpedidosRepository = inject(SubpedidosRepository);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly parcelasDoPedido = inject(ParcelasDoPedido);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly externoUtil = inject(ExternoUtil);
  private readonly outrosApps = inject(OutrosApps);
  private readonly messageService = inject(MessageService);
  private readonly nav = inject(NavController);
  private readonly rede = inject(Rede);

  /** `recusa`: why the order could not be finished as it is. The seller may still offer it. */
  async criarCotacao(recusa?: TextoHtml): Promise<void> {
    const id = this.pedidoUtil.pedidoTemp()?.id;
    if (!id) return;
    if (!(await this.rede.confere())) {
      return this.messageService.alertaComOk('semConexao', 'Sem conexão. Crie a cotação quando a internet voltar.');
    }
    if (await this.respostasPerdidas.chegouAoServidor(id)) {
      const texto = html`O <text>pedido #${id}</text> já tinha chegado ao servidor e não virou cotação.`;
      return this.messageService.alertaComOk('atencao', texto);
    }
    if (!(await this.situacaoDoPedido.confirma(id, 'cotar'))) return;
    const fora = await this.foraDaCotacao(id);
    if (!(await this.querCriar(fora, recusa))) return;
    const lido = await this.leitor.le(id);
    if (!lido.itens.length) {
      const motivo = fora.length ? ` O que ele tem não vai na cotação: ${fora.join(', ')}.` : '';
      throw new PedidoNaoPronto(`O pedido #${id} não tem itens para uma cotação.${motivo}`);
    }
    const partes = await this.parcelasDoPedido.comPrazo(lido.pedido, lido.partes);
    const parcelas = this.parcelasDoPedido.emDia(lido.parcelas, lido.itens, partes);
    // Whatever the client has signed was no answer to this offer.
    const { itemPedidoDTOs, ...corpo } = corpoDoPedido({ ...lido, parcelas, assinaturas: [] });
    const itens = itemPedidoDTOs.map((item, i) => ({ ...item, kitId: lido.itens[i].kitId }));
    // The order that comes of it finds its terms by their names: by then the server may have numbered them anew.
    const pedidosTempMultiempresa = corpo.pedidosTempMultiempresa.map((parte, i) => {
      return { ...parte, prazoDescricaoStr: lido.partes[i].prazoDescricaoStr };
    });
    const { itensPlanilha } = lido.pedido;
    this.postDataCotacao({ ...corpo, pedidosTempMultiempresa, itemPedidoDTOs: itens, itensPlanilha });
  }

  private querCriar(fora: readonly string[], recusa: TextoHtml | undefined): Promise<boolean> {
    const aviso = fora.length
      ? avisoDoQueFica(fora)
      : html`<b class="falha">O pedido será excluído!</b><br />Ele volta por Cotações, em "Fazer pedido".`;
    const depois = recusa && html`<br /><br />Assim o pedido não poderá ser finalizado depois:<br />${recusa}`;
    const texto = html`<b>Criar link de cotação?</b><br /><br />${aviso}${depois ?? ''}`;
    return this.messageService.alertaComRetorno('resumoPedido', texto, 'CRIAR', 'CANCELAR');
  }

  /** Goes on by itself once the request is out, so that the menu that asked for it can close. */
  postDataCotacao(pedidoTemp: PedidoCotado): void {
    const { clienteId, vendedorId } = pedidoTemp;
    const cotacao = { json: JSON.stringify(pedidoTemp), clienteId, vendedorId, status: 'PENDENTE' } as const;
    this.cria(pedidoTemp, cotacao).then(
      (criada) => this.conclui(pedidoTemp, criada),
      async (erro: unknown) => {
        console.error(erro);
        const explicado = erro instanceof FalhaServidor && erro.explicado;
        await this.messageService.errorLoading(explicado ? erro.message : COTACOES_NAO_RESPONDERAM);
      },
    );
  }

  async touchOpenLink(uuid: string, vendedorId: number | undefined): Promise<void> {
    const { contaId, usuarioVendedores, vendedorEscolhido } = this.cargaInicialUtil.dadosGerais;
    const link = `${this.externoUtil.ipZeltTecnologia}open/cotacao/${contaId}/${uuid}`;
    // The page behind the link names the same one.
    const { vendedorNome } = usuarioVendedores.find((dele) => dele.vendedorId === vendedorId) ?? vendedorEscolhido;
    try {
      await this.outrosApps.compartilharLink(`Cotação de ${vendedorNome}:`, link);
    } catch (erro) {
      await this.messageService.alertaComOkGif('error', html`O link não foi enviado. ${mensagemDe(erro)}`);
    }
  }

  /** The order says so before the request is out: its answer may get lost, and the client's come all the same. */
  private async cria(
    { id, pedidosTempMultiempresa: [{ pedidoZeltUUID }] }: PedidoCotado,
    cotacao: NovaCotacao,
  ): Promise<Pick<Cotacao, 'id' | 'uuid'>> {
    const antes = (await this.pedidoTempRepository.findOne(id))?.cotacao ?? null;
    await this.anota(id, { cotacao: EnumCotacao.FORA });
    try {
      return await this.cotacaoService.createCotacao(cotacao, pedidoZeltUUID);
    } catch (erro) {
      // An earlier one is still out.
      if (erro instanceof FalhaServidor && erro.recusado) await this.anota(id, { cotacao: antes });
      throw erro;
    }
  }

  private async anota(id: number, mudancas: Partial<PedidoTempModel>): Promise<void> {
    await this.pedidoUtil.passoDoEnvio(id, () => this.pedidoTempRepository.update({ id, ...mudancas }));
  }

  /** The order leaves the device once the seller has read the number of its quotation, unless more would go with it. */
  private async conclui({ id, vendedorId }: PedidoCotado, criada: Pick<Cotacao, 'id' | 'uuid'>): Promise<void> {
    await this.pedidoUtil.reabre(id);
    await this.touchOpenLink(criada.uuid, vendedorId);
    // The wizard of the order closes: nothing must be added to an order that goes.
    await this.nav.navigateRoot('/cotacao');
    if (!criada.id) return;
    const fora = await this.foraDaCotacao(id);
    const texto = html`<b> Cotação Nº <text>${criada.id}</text> </b> <br /><br /><b>Criada com sucesso!</b
      >${fora.length ? html`<br /><br />${avisoDoQueFica(fora)}` : ''}`;
    await this.messageService.alertaComOk('check', texto);
    if (!fora.length) await this.exclui(id);
  }

  /** With any of it the order stays open beside its quotation. */
  private async foraDaCotacao(id: number): Promise<string[]> {
    const faltam = await this.subpedidosRepository.faltaEnviar(id);
    const pedeProdutos = (await this.pedidoInteiro.linhasDe('item_pedido_negociacao_temp', id)).length > 0;
    const nomes = faltam.flatMap(({ tipoEnvio }) => (tipoEnvio === 'PEDIDO' ? [] : FORA_DA_COTACAO[tipoEnvio]));
    return [...new Set([...nomes, ...(pedeProdutos ? [FORA_DA_COTACAO.NEGOCIACAO] : [])])];
  }

  private readonly exclui = toque('excluir o pedido da cotação!', (pedidoId: number) =>
    this.pedidoUtil.excluir(pedidoId),
  );
}

function avisoDoQueFica(fora: readonly string[]): TextoHtml {
  return html`O pedido continua aberto. Fora da cotação: <b>${fora.join(', ')}</b>.`;
}
