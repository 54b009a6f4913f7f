/*
 * Lists the open quotations and lets the seller turn one into an order, send its link or delete
 * it. The list is loaded on entering the page, through getDataCotacao and cotacoesAbertas.
 * Ordering and deleting both look for an order that already carries the quotation's uuid and take
 * the client's answer into it through levaResposta. Without such an order, one is created from the
 * quoted JSON, checked, and either removed again or opened. The notice about changes comes last,
 * because it reads the order that PedidoUtil holds open.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, inject } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { chatboxEllipsesOutline, hourglassOutline, refreshOutline } from 'ionicons/icons';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { FalhaExplicada } from '../../../public/lib/zumel/falha-explicada';
import { html } from '../../../public/lib/zumel/html';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { type Estado, EstadoComponent } from '../../../public/lista/estado.component';
import { type AcaoDaLinha, LinhaComponent } from '../../../public/lista/linha.component';
import { Lista } from '../../../public/lista/lista';
import { ListaComponent } from '../../../public/lista/lista.component';
import { OpcoesComponent } from '../../../public/lista/opcoes.component';
import { conta } from '../../../public/util/conta';
import { DateUtil } from '../../../public/util/date.util';
import { CotacaoService, type PedidoCotado } from '../../envio/cotacao.service';
import { COTACOES_NAO_RESPONDERAM, CotacaoUtil } from '../../envio/cotacao.util';
import { PagamentoDoPedido } from '../../envio/pagamento-do-pedido';
import { PedidoDaCotacao } from '../../envio/pedido-da-cotacao';
import { MudancasDasLinhas } from '../../precos/mudancas-das-linhas';
import { perdaDoPago } from '../../regras/permissoes-do-pedido';
import { PedidoInteiro } from '../../repositories/pedido-inteiro';
import { PedidoUtil } from '../../util/pedido.util';
import { CloneParaClientes } from '../cliente/clone-para-clientes';
import { AbrePedido } from '../pedido/abre-pedido';
import { type CotacaoAberta, cotacoesAbertas } from './cotacao-aberta';
import { ItensDaCotacaoComponent } from './itens-da-cotacao.component';
import { ContaPipe } from '../../../public/util/conta.pipe';

addIcons({ refreshOutline });

/**
 * The keys are the two statuses that cotacoesAbertas lets through; a status added there needs an
 * entry here.
 */
const ESTADOS: Readonly<Record<string, Estado>> = {
  PENDENTE: { texto: 'Pendente', cor: 'var(--ion-color-medium)', icone: hourglassOutline },
  EM_ANALISE: { texto: 'Respondida pelo cliente', cor: 'var(--laranjaintenso)', icone: chatboxEllipsesOutline },
};

/** The quotations of the login's sellers that are not an order yet. They are kept on the server only. */
@Component({
  selector: 'app-cotacao',
  templateUrl: './cotacao.page.html',
  styleUrl: './cotacao.page.css',
  imports: [
    CabecalhoComponent,
    ContaPipe,
    CurrencyPipe,
    EstadoComponent,
    IonButton,
    IonContent,
    IonIcon,
    LinhaComponent,
    ListaComponent,
    OpcoesComponent,
  ],
})
export class CotacaoPage implements ViewWillEnter {
  private readonly abrePedido = inject(AbrePedido);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly cloneParaClientes = inject(CloneParaClientes);
  private readonly cotacaoService = inject(CotacaoService);
  private readonly cotacaoUtil = inject(CotacaoUtil);
  private readonly janelaService = inject(JanelaService);
  private readonly messageService = inject(MessageService);
  private readonly pedidoInteiro = inject(PedidoInteiro);
  private readonly pagamentoDoPedido = inject(PagamentoDoPedido);
  private readonly pedidoDaCotacao = inject(PedidoDaCotacao);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly mudancasDasLinhas = inject(MudancasDasLinhas);
  private readonly flags = inject(ValidaFlagsUtil);
  protected readonly dateUtil = inject(DateUtil);

  protected readonly ESTADOS = ESTADOS;
  protected readonly altura = 124;
  protected readonly cotacaoAbertas = new Lista(() => this.getDataCotacao());

  protected readonly touchNovoPedidoCotacao = toque('abrir o pedido da cotação!', async (cotacao: CotacaoAberta) => {
    const { jsonCotacao } = cotacao;
    // Comes before the test for jsonCotacao, so an order that already exists opens even when the
    // text of its quotation cannot be read. It also keeps a second order from being created for
    // the same uuid.
    const aberto = await this.levaResposta(cotacao);
    if (aberto) return this.abrePedido.abrirPedido(aberto);
    if (!jsonCotacao) return this.messageService.alertaComOk('atencao', 'Não há itens para essa cotação!');
    if (!(await this.abrePedido.podeComecar())) return;
    const pedidoId = await this.pedidoDaCotacao.cria(jsonCotacao, cotacao);
    // The check needs the id of a stored order, so it can only follow cria; podeFicar has already
    // removed the order when it says no.
    if (!(await this.podeFicar(pedidoId, jsonCotacao))) return;
    await this.abrePedido.abrirPedido(pedidoId);
    // Has to follow abrirPedido: before that, PedidoUtil does not hold this order and the notice
    // would be skipped.
    await this.dizOQueMudou(pedidoId);
  });

  protected readonly touchApagarCotacao = toque('excluir a cotação!', async (cotacao: CotacaoAberta) => {
    const { id, uuid } = cotacao;
    const comPedido = await this.pedidoDaCotacao.encontra(uuid);
    // Asked only when no order is on the device. If the lookup fails, the error ends the action
    // before the question is put, so a quotation with an unknown payment is not deleted.
    const pago = comPedido ? 0 : await this.pagamentoDoPedido.pagoSemPedido(uuid);
    const itens = comPedido ? '' : html`<br /><br />Os itens dela não estão em nenhum pedido.`;
    // A payment of 99.90 puts the warning about the money in front of the question; 0 leaves the
    // question alone. The sentence on the items follows when no order holds them.
    const texto = html`${pago ? html`${perdaDoPago(pago)}<br /><br />` : ''}Deseja excluir a cotação?${itens}`;
    if (!(await this.messageService.alertaComRetorno('atencao', texto, 'Excluir'))) return;
    // The answer is on the server only, so the refusals must reach the order before the quotation
    // is deleted. It waits for the confirmation, so cancelling leaves the order as it was.
    await this.levaResposta(cotacao);
    try {
      await this.cotacaoService.deleteCotacao(id);
    } catch (erro) {
      // A failure of this kind gets the message below and the row stays in the list; anything else
      // is thrown on to the toque wrapper.
      if (!(erro instanceof FalhaExplicada)) throw erro;
      return this.messageService.errorLoading(COTACOES_NAO_RESPONDERAM);
    }
    // Reached only after the server has deleted the quotation, so a failed deletion does not run
    // it.
    await this.pedidoDaCotacao.esquece(uuid);
    // Takes the row out of the loaded list, with no second request to the server.
    this.cotacaoAbertas.linhas.update((cotacoes) => cotacoes.filter((cotacao) => cotacao.id !== id));
    await this.messageService.alertaComOk('check', 'Cotação excluída com sucesso!');
  });

  protected readonly acoes: readonly AcaoDaLinha<CotacaoAberta>[] = [
    { texto: 'Fazer pedido', faz: this.touchNovoPedidoCotacao },
    {
      texto: 'Enviar link',
      // The JSON may be missing when it could not be read; the link is then asked for without a
      // seller id.
      faz: ({ uuid, jsonCotacao }) => this.cotacaoUtil.touchOpenLink(uuid, jsonCotacao?.vendedorId),
    },
    { texto: 'Excluir', perigo: true, faz: this.touchApagarCotacao },
  ];

  ionViewWillEnter(): void {
    void this.cotacaoAbertas.carrega();
  }

  protected async abrirModal(cotacao: CotacaoAberta): Promise<void> {
    // The count is 0 both for a quotation without items and for one whose text could not be read.
    if (!cotacao.qdtItens) return this.messageService.alertaComOk('atencao', 'Não há itens para essa cotação!');
    // A truthy result from the window means going on to the order; closing it without one changes
    // nothing.
    if (await this.janelaService.abreJanela(ItensDaCotacaoComponent, { cotacao })) {
      await this.touchNovoPedidoCotacao(cotacao);
    }
  }

  /** What keeps the client from a new order keeps him from this one, which goes again. */
  private async podeFicar(
    pedidoTempId: number,
    { clienteId, empresaId, tabelaPrecoId }: PedidoCotado,
  ): Promise<boolean> {
    // Starts as false so that a check that throws also counts as a no.
    let pode = false;
    try {
      pode = await this.cloneParaClientes.validaCotacao({ pedidoTempId, clienteId, empresaId, tabelaPrecoId });
    } finally {
      // Runs after a refusal and after an error alike, so an order that failed its check does not
      // stay on the device. The error still reaches the caller.
      if (!pode) await this.pedidoInteiro.excluir(pedidoTempId);
    }
    return pode;
  }

  /** The order keeps what was quoted, though the prices may have ended since. */
  private async dizOQueMudou(pedidoId: number): Promise<void> {
    const pedido = this.pedidoUtil.pedidoTemp();
    // Another order, or none, may be open by now, and its lines must not be compared in place of
    // this one's.
    if (pedido?.id !== pedidoId) return;
    const porLinha = await this.mudancasDasLinhas.le(pedido, this.pedidoUtil.produtosInseridosPedido());
    if (!porLinha.size) return;
    // A line may carry several changes joined by ' · '. Two lines with 'A · B' and 'A' give the
    // set A, B, so each change is named once while the message counts 2 items.
    const mudancas = new Set([...porLinha.values()].flatMap((aviso) => aviso.split(' · ')));
    // Only the first letter is lowered, since the changes stand in the middle of a sentence and
    // may hold names further on.
    const oQue = [...mudancas].map((mudanca) => mudanca[0].toLowerCase() + mudanca.slice(1)).join(', ');
    const texto = html`Desde a cotação, em ${conta(porLinha.size, 'item', 'itens')}: <b>${oQue}</b>.<br /><br />O pedido
      mantém os preços cotados.`;
    await this.messageService.alertaComOk('atencao', texto);
  }

  /** Into the order that stayed open beside the quotation, if there is one: its id. */
  private async levaResposta({ jsonCotacao, status, uuid }: CotacaoAberta): Promise<number | undefined> {
    const aberto = await this.pedidoDaCotacao.encontra(uuid);
    // A PENDENTE quotation has no answer to take over, and unreadable JSON has none to offer. The
    // id found, or undefined, is returned all the same.
    if (!aberto || !jsonCotacao || status === 'PENDENTE') return aberto;
    const sairam = await this.pedidoDaCotacao.levaResposta(aberto, jsonCotacao);
    // Names come back only for what left the order, so an answer that removes nothing goes without
    // an alert.
    if (sairam.length) {
      const nomes = sairam.map((nome) => html`<br /><b>${nome}</b>`);
      await this.messageService.alertaComOk('atencao', html`O cliente recusou, e saiu do pedido:<br />${nomes}`);
    }
    return aberto;
  }

  private async getDataCotacao(): Promise<CotacaoAberta[]> {
    // With a single seller his name would be the same on each row, so it is left out.
    const varios = this.cargaInicialUtil.dadosGerais.usuarioVendedores.length > 1;
    try {
      const cotacoes = await this.cotacaoService.doLogin();
      // vendedorNome is taken off each quotation and put back only if there are several sellers;
      // spreading false adds no field.
      return cotacoesAbertas(
        cotacoes.map(({ vendedorNome, ...cotacao }) => ({ ...cotacao, ...(varios && { vendedorNome }) })),
        this.flags,
      );
    } catch (erro) {
      void this.messageService.errorLoading(COTACOES_NAO_RESPONDERAM);
      // Thrown on after the message so that the Lista learns of the failure and does not take it
      // for an empty result.
      throw erro;
    }
  }
}
