/*
 * Keeps the baskets of one order as signals and carries out what the seller does with them:
 * choosing terms, marking suppliers, deleting, sending and writing files. The private le is the
 * one place that reads the database into the signals, and every change ends with it, directly or
 * through carrega. Term choices and reloads take turns in one queue, so sending and exporting,
 * which begin with a turn of their own, see a choice that was made just before. Both then pass
 * podeSair, which shows the reason when a basket may not leave.
 */
import { computed, inject, type Signal, signal } from '@angular/core';
import { LoaderService } from '../../../../public/lib/zumel/loader.service';
import { html } from '../../../../public/lib/zumel/html';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { DateUtil } from '../../../../public/util/date.util';
import { Fila } from '../../../../public/util/fila';
import { reais } from '../../../../public/util/reais';
import { AbrePoliticaOl } from '../../../components/negociacao/ol/abre-politica-ol';
import { PdfFileUtil } from '../../../documentos/pdf-file.util';
import { PlanilhaUtil } from '../../../documentos/planilha.util';
import { diaDaCesta, EnvioDaCestaOl } from '../../../envio/envio-da-cesta-ol';
import { cestasIncertas } from '../../../envio/textos-do-envio';
import { IntegracaoDaConta } from '../../../contrato/integracao-da-conta';
import type { LinhaDe } from '../../../model/linha';
import { EnumStatusPedido, type PedidoTempModel } from '../../../model/pedido.model';
import { type PrazosForaDeAlcance, recusaDaCesta } from '../../../regras/checagens-da-cesta';
import type { ProdutoEmNegociacao } from '../../../precos/dados-da-negociacao';
import { CLIENTE_BLOQUEADO } from '../../../regras/checagens-do-pedido';
import { totalDasLinhas } from '../../../regras/total-das-linhas';
import { ItemPedidoTempOlRepository } from '../../../repositories/item-pedido-temp-ol.repository';
import { PedidoTempOlRepository } from '../../../repositories/pedido-temp-ol.repository';
import { PedidoTempRepository } from '../../../repositories/pedido-temp.repository';
import { ChecagensDoCliente } from '../../../util/checagens-do-cliente';
import { PedidoUtil } from '../../../util/pedido.util';
import { type FornecedorComPrazos, type PrazoOl, PrazosDaCesta } from './itens-cesta-prazos';

/**
 * One row of the repository's query, so the type follows when the query changes.
 */
export type ItemDaCesta = Awaited<ReturnType<ItemPedidoTempOlRepository['findAllPorPedidoTemp']>>[number];

export interface FornecedorDaCesta extends FornecedorComPrazos {
  /** Goes into the next file. */
  exportPedidoOl: boolean;
}

/**
 * Joins the question in deleteProductOl when the line has already been exported.
 */
const NO_ARQUIVO = html`<br /><br />Ele está em um arquivo que já foi gerado: <b>avise quem o recebeu</b>.`;

/**
 * What a logistics operator delivers beside the order: a basket for each supplier. They have one term together or one
 * each, and are sent or written to files, as the ERP has it.
 */
export class CestaOl {
  private readonly abrePoliticaOl = inject(AbrePoliticaOl);
  private readonly envioDaCestaOl = inject(EnvioDaCestaOl);
  private readonly cestaRepository = inject(PedidoTempOlRepository);
  private readonly itemRepository = inject(ItemPedidoTempOlRepository);
  private readonly prazosDaCesta = inject(PrazosDaCesta);
  private readonly pedidoRepository = inject(PedidoTempRepository);
  private readonly pdfFileUtil = inject(PdfFileUtil);
  private readonly planilhaUtil = inject(PlanilhaUtil);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly checagensDoCliente = inject(ChecagensDoCliente);
  private readonly messageService = inject(MessageService);
  private readonly loader = inject(LoaderService);
  private readonly dateUtil = inject(DateUtil);
  /** What leaves the device waits here for a choice that is still being written. */
  private readonly fila = new Fila();

  /**
   * Holds the lines of sent baskets too; porEnviar leaves those out.
   */
  readonly produtosOlInseridosPedido = signal<readonly ItemDaCesta[]>([]);
  readonly porEnviar = computed(() => this.produtosOlInseridosPedido().filter((item) => !this.enviado(item)));
  readonly totaisOl = signal<readonly FornecedorDaCesta[]>([]);
  /** Where one term serves all baskets. */
  readonly prazosOl = signal<readonly PrazoOl[]>([]);
  /** One for each supplier, as the ERP has it, or because the suppliers have none in common. */
  readonly prazoPorFornecedor = signal(false);
  /** Why there is none of them. */
  readonly prazosForaDeAlcance = signal<PrazosForaDeAlcance | undefined>(undefined);
  /**
   * This is the signal of PedidoUtil itself, not a copy: what le sets here is seen by everyone who
   * reads it there.
   */
  private readonly cestas = inject(PedidoUtil).cestas;
  private readonly abertas = computed(() =>
    this.cestas().filter(({ statusPedido }) => statusPedido !== EnumStatusPedido.ENVIADO),
  );
  /** None as long as a supplier lacks it: he may have come into the basket after the choice. */
  readonly prazoOlSelecionado = computed(() => {
    // A sent supplier doesn't count, nor does one who has no terms to choose from, as neither
    // could be given one.
    const falta = this.totaisOl().some(({ enviado, prazos, prazo }) => !enviado && prazos.length && !prazo);
    // The first open basket speaks for all of them. When everything is sent, the first basket
    // still shows what was chosen.
    return falta ? undefined : (this.abertas()[0] ?? this.cestas()[0])?.codigoPrazo;
  });
  /** Beside an order that was sent, only what is still here can grow: it may lack something of its minimum. */
  readonly recebeProdutos = computed(
    () => this.pedidoTemp()?.statusPedido !== EnumStatusPedido.ENVIADO || this.abertas().length > 0,
  );
  /**
   * An order without baskets has sent none, hence the check of the length.
   */
  readonly pedidosOlEnviados = computed(() => this.cestas().length > 0 && !this.abertas().length);

  get v() {
    return this.integracaoDaConta.atual;
  }

  /**
   * The fields call inject, so an instance has to be created in an injection context, as the tab
   * does in a field of its own. The order comes as a signal and is read anew at each use.
   */
  constructor(private readonly pedidoTemp: Signal<PedidoTempModel | undefined>) {}

  /** No supplier stays marked for a file. */
  carrega(): Promise<void> {
    // Takes a turn in the queue. Code that already runs in a turn calls le instead.
    return this.fila.naVez(() => this.le([]));
  }

  /**
   * The default reads the marks at the call, before the totals are replaced, and so carries them
   * over the reload.
   */
  private async le(marcados = this.marcados()): Promise<void> {
    const pedido = this.pedidoTemp();
    // Without a saved order the signals stay as they are.
    if (!pedido?.id) return;
    // Comes before the reads: a basket that has lost its last product would otherwise still count
    // as open, and pedidosOlEnviados would stay false.
    await this.cestaRepository.excluiVazios(pedido.id);
    const [itens, cestas, totais] = await Promise.all([
      this.itemRepository.findAllPorPedidoTemp(pedido.id),
      this.cestaRepository.findAllByOrderingBy(['id'], { pedidoTempId: pedido.id }),
      this.itemRepository.findTotaisPorFabricante(pedido.id),
    ]);
    this.produtosOlInseridosPedido.set(itens);
    // Has to be set before the terms are read, because abertas, passed in the next step, is
    // derived from it.
    this.cestas.set(cestas);
    const prazos = await this.prazosDaCesta.le({ pedido, itens, abertas: this.abertas(), totais });
    this.prazosOl.set(prazos.paraTodas.prazos);
    this.prazosForaDeAlcance.set(prazos.paraTodas.prazosForaDeAlcance);
    this.prazoPorFornecedor.set(prazos.porFornecedor);
    // Marks are put back by fabricanteId. A supplier who has left the basket loses his.
    this.totaisOl.set(
      prazos.fornecedores.map((total) => ({ ...total, exportPedidoOl: marcados.includes(total.fabricanteId) })),
    );
  }

  /**
   * Sent means not among the open baskets, so a line whose basket isn't loaded counts as sent too.
   */
  enviado({ pedidoTempOlId }: ItemDaCesta): boolean {
    return !this.abertas().some(({ id }) => id === pedidoTempOlId);
  }

  /** For all baskets that were not sent. */
  readonly touchAtualizarPrazo = toque('escolher o prazo da cesta!', async (codigoPrazo: number) => {
    const { empresaId = 0 } = this.pedidoTemp() ?? {};
    // Writing and reading again share one turn, so nothing else in the queue sees the new term
    // with old signals. The result is the baskets whose policy lacks the term.
    const semPrazo = await this.fila.naVez(async () => {
      const recusam = await this.prazosDaCesta.escolheParaTodas(codigoPrazo, empresaId, this.abertas());
      await this.le();
      return recusam;
    });
    // From here on the turn is over, and an open message doesn't hold up the queue.
    if (!semPrazo.length) return;
    const nomes = semPrazo.map(({ fabricanteNome }) => fabricanteNome).join(', ');
    // The old term stands only if every refusing basket had one. Beta with 28 that refuses 60
    // keeps 28; with a basket at 0 or empty among them, the seller is asked to choose another.
    const resta = semPrazo.every(({ codigoPrazo: anterior }) => anterior)
      ? 'O prazo anterior continua valendo.'
      : 'Escolha outro para essa parte da cesta.';
    const texto = html`Esse prazo não existe na política de <b>${nomes}</b>.<br /><br />${resta}`;
    await this.messageService.alertaComOk('atencao', texto);
  });

  readonly setPrazoPedidoOl = toque(
    'escolher o prazo do fornecedor!',
    ({ fabricanteId }: FornecedorDaCesta, prazo: PrazoOl) =>
      this.fila.naVez(async () => {
        const doFornecedor = { pedidoTempId: this.pedidoTemp()!.id, fabricanteId };
        // The order and the open baskets are read inside the turn, after earlier choices are done.
        // The reload keeps the marks for the file.
        await this.prazosDaCesta.escolheDoFornecedor(doFornecedor, prazo, this.abertas());
        await this.le();
      }),
  );

  /** Of a line, or of a product that the basket can have. */
  readonly touchAbrirPolitica = toque(
    'abrir a política OL!',
    async (produto: Pick<ProdutoEmNegociacao, 'id' | 'nome'>) => {
      // Reloads when the window reports a change, which also clears the marks.
      if (await this.abrePoliticaOl.doProduto(produto)) await this.carrega();
    },
  );

  /**
   * Switches the mark in a new array with a new object, since a signal doesn't notice a change
   * inside the old one.
   */
  setExportPedidoOL({ fabricanteId }: FornecedorDaCesta): void {
    this.totaisOl.update((totais) =>
      totais.map((total) =>
        total.fabricanteId === fabricanteId ? { ...total, exportPedidoOl: !total.exportPedidoOl } : total,
      ),
    );
  }

  readonly getPedidoOlPdf = toque('gerar o PDF da cesta OL!', () =>
    this.exporta((...dados) => this.pdfFileUtil.generatePdfPedidoCestaOL(...dados)),
  );

  /**
   * The spreadsheet takes the id before the term, the other way round from the PDF, so the
   * arguments are passed by name.
   */
  readonly getPedidoOlCsv = toque('gerar o CSV da cesta OL!', () =>
    this.exporta((pedido, itens, prazo, id) => this.planilhaUtil.geraPlanilhaCSVCestaOl(pedido, itens, id, prazo)),
  );

  /** What has left cannot be taken back. */
  readonly touchEnviarPedidoOlEmail = toque('enviar a cesta OL!', async () => {
    // Waits for a pending choice and reads the baskets again, so that the checks and the question
    // rest on what is stored.
    await this.fila.naVez(() => this.le());
    const pedidoId = this.pedidoTemp()?.id;
    const fornecedores = this.totaisOl().filter(({ enviado }) => !enviado);
    if (!pedidoId || !(await this.podeSair(fornecedores))) return;
    const itens = this.porEnviar();
    const texto = html`Enviar a cesta OL de <b>${reais(totalDasLinhas(itens))}</b>?<br /><br />
      ${fornecedores.map(({ nomeFabricante, prazo }) => {
        return html`${nomeFabricante}${prazo && html` · <b>${prazo.descricao}</b>`}<br />`;
      })}<br />
      Depois de enviada, ela não pode mais ser alterada.`;
    if (!(await this.messageService.alertaComRetorno('atencao', texto, 'Enviar'))) return;
    // Sends by the order's id; the lines read above serve the total in the question.
    const enviada = await this.loader.durante(() => this.envioDaCestaOl.enviarPedidoOlEmail(pedidoId));
    // Reloads whether or not the sending succeeded, so the screen shows which baskets are still
    // open.
    await this.carrega();
    if (enviada) await this.messageService.sucssesLoading('Pedido OL enviado!');
  });

  readonly deleteProductOl = toque('excluir o produto da cesta!', async (item: ItemDaCesta) => {
    const { produtoId, nome } = item;
    const daCesta = this.cestas().filter(({ id }) => id === item.pedidoTempOlId);
    const texto = html`<text>Deseja excluir o produto abaixo?</text> <br /><br />
      <b>${nome}</b>${cestasIncertas(daCesta)}${item.exportado ? NO_ARQUIVO : ''}`;
    if (!(await this.messageService.alertaComRetorno('deleteItem', texto, 'Excluir'))) return;
    // The product goes from every open basket, not just from that of the line pressed. With 10 and
    // 11 open and 12 sent, the line in 12 stays.
    await this.itemRepository.excluiProduto(
      produtoId,
      this.abertas().map(({ id }) => id),
    );
    await this.carrega();
  });

  /**
   * Gives the fabricanteId of each marked supplier; flatMap drops the empty arrays of the others.
   */
  private marcados(): number[] {
    return this.totaisOl().flatMap(({ exportPedidoOl, fabricanteId }) => (exportPedidoOl ? fabricanteId : []));
  }

  /** Says what the baskets of these suppliers still lack. Those that were sent lack nothing. */
  private async podeSair(fornecedores: readonly FornecedorDaCesta[]): Promise<boolean> {
    // exporta may pass suppliers that were sent. Their file can be written again without a check,
    // even for a blocked client.
    const porSair = fornecedores.filter(({ enviado }) => !enviado);
    if (!porSair.length) return true;
    const bloqueado = await this.checagensDoCliente.bloqueado(this.pedidoTemp()!.clienteId);
    // A block outranks what the baskets lack, so the seller isn't asked to complete one that can't
    // leave anyway.
    const recusa = bloqueado ? CLIENTE_BLOQUEADO : recusaDaCesta(porSair, this.prazosForaDeAlcance());
    if (recusa) await this.messageService.alertaComOk('atencao', recusa);
    return !recusa;
  }

  /** Writes the baskets of the suppliers that the seller has marked, or of the only one, when they are complete. */
  private async exporta(gera: PdfFileUtil['generatePdfPedidoCestaOL']): Promise<void> {
    await this.fila.naVez(() => this.le());
    const { id } = this.pedidoTemp()!;
    const todos = this.totaisOl();
    // With a single supplier there is nothing to choose between, so his mark isn't needed.
    const marcados = todos.length === 1 ? todos : todos.filter(({ exportPedidoOl }) => exportPedidoOl);
    if (!marcados.length) {
      return this.messageService.alertaComOk('atencao', 'Marque os fornecedores que vão para o arquivo!');
    }
    if (!(await this.podeSair(marcados))) return;
    // Awaited before the reads below, because the text of the terms is taken from the basket rows.
    await this.cestaRepository.atualizaPrazos(id);
    const fabricantes = marcados.map(({ fabricanteId }) => fabricanteId);
    const [[pedido], itens, cestas] = await Promise.all([
      this.pedidoRepository.findDadosPedidosPDF(id),
      this.itemRepository.getAllPedidoTempOlFornecedor(id, fabricantes),
      this.cestaRepository.findAllDaVez(id, fabricantes),
    ]);
    const dataPedido = diaDaCesta(cestas[0], this.dateUtil.hoje());
    // Counts the marked suppliers' lines alone: 150 and 40 give 190. In the next call it replaces
    // any total in the order's own row, as does the date.
    const valorTotal = totalDasLinhas(itens);
    // A falsy result means that the file didn't leave, for example because the seller gave up; the
    // lines then stay unmarked.
    const saiu = await gera([{ ...pedido, dataPedido, valorTotal }], itens, descricaoDosPrazos(cestas), id);
    // Where nothing is sent, the file is how a basket leaves.
    if (saiu && !this.v.saidaDaCesta.includes('envio'))
      await this.itemRepository.marcaExportados(cestas.map((cesta) => cesta.id));
  }
}

/** One for all, or each with the name of its supplier. */
function descricaoDosPrazos(cestas: readonly LinhaDe<'pedido_temp_ol'>[]): string | undefined {
  // Baskets without a term are left out; if none has one, the result is undefined. Two with "28
  // dias" give that text once, while different ones give "Alfa: 30/60 dias, Beta: 28 dias fora o
  // mês".
  const comPrazo = cestas.filter(({ descricaoPrazo }) => descricaoPrazo);
  const descricoes = new Set(comPrazo.map(({ descricaoPrazo }) => descricaoPrazo));
  if (descricoes.size <= 1) return comPrazo.at(0)?.descricaoPrazo;
  return comPrazo.map(({ fabricanteNome, descricaoPrazo }) => `${fabricanteNome}: ${descricaoPrazo}`).join(', ');
}
