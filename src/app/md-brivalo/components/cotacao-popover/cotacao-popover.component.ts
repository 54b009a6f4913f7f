/*
 * Runs the quotation menu of an order: importing a quotation, exporting to a spreadsheet, creating
 * a quotation, comparing with a file, and reopening products the client rejected. On start it
 * fetches the quotations, picks the one tied to the open order and turns its rejected items into
 * full product rows, which decide whether that entry has anything to show. The actions share the
 * order signal of PedidoUtil and reach the items tab through the two required callbacks. Most of
 * them also close the menu window, at a moment that depends on the action.
 */
import { Component, computed, inject, input, type OnInit, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { addIcons } from 'ionicons';
import {
  checkmarkDoneOutline,
  closeCircleOutline,
  documentAttachOutline,
  downloadOutline,
  linkOutline,
} from 'ionicons/icons';
import { escolheArquivo, PLANILHAS } from '../../../public/arquivos/escolhe-arquivo';
import { XlsXlsxCsvImportService } from '../../../public/arquivos/xls-xlsx-csv-import.service';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import type { TextoHtml } from '../../../public/lib/zumel/html';
import { Janela, JanelaService } from '../../../public/lib/zumel/janela.service';
import { LoaderService } from '../../../public/lib/zumel/loader.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { mensagemDe } from '../../../public/util/mensagem-de';
import { ExportaPedido } from '../../documentos/exporta-pedido';
import { CotacaoService, type PedidoCotado, recusados } from '../../envio/cotacao.service';
import { CotacaoUtil } from '../../envio/cotacao.util';
import { EnumStatusPedido, type PedidoTempModel } from '../../model/pedido.model';
import type { ProdutoListagemDto } from '../../model/produto-listagem.dto';
import { ProdutoRepository } from '../../repositories/produto.repository';
import { PedidoUtil } from '../../util/pedido.util';
import { PrecosDaLista } from '../../precos/precos-da-lista';
import { ConfereItens } from '../importacao/confere-itens';
import { ImportaCotacao } from '../importacao/importa-cotacao';
import { filterFromXls } from '../importacao/le-folha';
import { ConciliacaoComponent } from './conciliacao.component';
import { ItensRejeitadosComponent } from './itens-rejeitados.component';

addIcons({ checkmarkDoneOutline, closeCircleOutline, documentAttachOutline, downloadOutline, linkOutline });

/** The quotation menu of the items tabs. It works on the open order. */
@Component({
  selector: 'app-cotacao-popover',
  templateUrl: './cotacao-popover.component.html',
  imports: [IonIcon, IonItem, IonLabel, IonList],
})
export class CotacaoPopoverComponent implements OnInit {
  private readonly janela = inject<Janela>(Janela);
  private readonly janelaService = inject(JanelaService);
  private readonly messageService = inject(MessageService);
  private readonly loader = inject(LoaderService);
  private readonly cotacaoService = inject(CotacaoService);
  private readonly cotacaoUtil = inject(CotacaoUtil);
  private readonly exportaPedido = inject(ExportaPedido);
  private readonly importaCotacao = inject(ImportaCotacao);
  private readonly importExcel = inject(XlsXlsxCsvImportService);
  private readonly confereItens = inject(ConfereItens);
  private readonly precosDaLista = inject(PrecosDaLista);
  private readonly produtoRepository = inject(ProdutoRepository);
  private readonly pedidoUtil = inject(PedidoUtil);
  protected readonly flags = inject(ValidaFlagsUtil);

  /** The items tab reads the order again. */
  readonly atualizaPedido = input.required<() => Promise<void>>();
  /** The items tab opens a product of the order for editing. */
  readonly touchAbrirItem = input.required<(produto: ProdutoListagemDto, pedido: PedidoTempModel) => unknown>();

  /** Why the order could not be finished as it would be offered. */
  readonly recusaDaOferta = input<() => Promise<TextoHtml | undefined>>();

  private readonly pedidoTemp = this.pedidoUtil.pedidoTemp;
  protected readonly enviado = computed(() => this.pedidoTemp()?.statusPedido === EnumStatusPedido.ENVIADO);
  /**
   * Stays empty until ngOnInit has loaded the products, and also when the quotation module is off
   * or loading fails.
   */
  readonly itensRejeitados = signal<readonly ProdutoListagemDto[]>([]);
  /** The order holds an imported list that a spreadsheet can be compared with. */
  readonly isConsolidacao = computed(
    () => this.flags.usaImportacaoExcelCsvPedido && temItens(this.pedidoTemp()?.itensPlanilha),
  );

  async ngOnInit(): Promise<void> {
    // Without the quotation module no request is made.
    if (!this.flags.usaModuloCotacao) return;
    try {
      this.itensRejeitados.set(await this.carregaRejeitados());
    } catch (erro) {
      // Without a connection the menu has one entry less.
      console.warn(mensagemDe(erro));
    }
  }

  protected readonly touchAbrirIxportExcelCsv = toque('importar a cotação!', async () => {
    const atualizaPedido = this.atualizaPedido();
    await this.janela.fecha();
    // The items tab rereads the order only if importa reports success, so a cancelled import costs
    // no reload. The menu is closed by then, and the callback was taken beforehand.
    if (await this.importaCotacao.importa()) await atualizaPedido();
  });

  protected readonly touchGerarPlanilhaExcel = toque('exportar o pedido!', () =>
    this.exportaPedido.touchGerarPlanilhaExcel(),
  );

  protected readonly touchCriarCotacao = toque('criar a cotação!', async () => {
    // recusaDaOferta is optional: without it the reason is undefined. The reason is worked out at
    // the moment of the tap, so it reflects the order as it then is, and the menu closes only once
    // criarCotacao has finished without throwing.
    await this.cotacaoUtil.criarCotacao(await this.recusaDaOferta()?.());
    await this.janela.fecha();
  });

  /** Compares the order with a spreadsheet and changes nothing. */
  protected readonly openFileDialog = toque('conciliar o pedido!', async (fileType: string = PLANILHAS) => {
    const arquivo = await escolheArquivo(fileType);
    const pedidoTemp = this.pedidoTemp();
    // Without a chosen file or an open order it ends here, leaving the menu open.
    if (!arquivo || !pedidoTemp) return;
    // Reading the file, loading the catalogue and matching the lines all happen under the loader;
    // the result window opens after it. The steps build on each other: the catalogue is needed
    // both to read the sheet and to match its lines.
    const listas = await this.loader.durante(async () => {
      const { dadosPlanilha } = await this.importExcel.importDataFromExcelCsv(arquivo);
      const catalogo = await this.confereItens.carregaCatalogo();
      // Only the first element of dadosPlanilha is compared; further ones are ignored.
      const { linhas } = filterFromXls(dadosPlanilha.slice(0, 1), catalogo);
      return this.confereItens.modeloEanQuantidade(linhas, catalogo, pedidoTemp);
    });
    await this.janelaService.mostraJanela(ConciliacaoComponent, { listas });
    await this.janela.fecha();
  });

  protected readonly touchItensRejeitados = toque('abrir os itens rejeitados!', async () => {
    const itensRejeitados = this.itensRejeitados();
    // mostraJanela gives back an object whose fechou settles later with the chosen product.
    // Awaiting the two apart lets this menu close while the list of rejected products is still
    // open.
    const { fechou } = await this.janelaService.mostraJanela(ItensRejeitadosComponent, { itensRejeitados });
    await this.janela.fecha();
    const produto = await fechou;
    // The order is read after the wait, so the product opens on the order as it stands then.
    // Closing the list without choosing gives no product, and nothing is opened.
    const pedido = this.pedidoTemp();
    if (produto && pedido) await this.touchAbrirItem()(produto, pedido);
  });

  /** The products that the client has rejected in the quotation that the order was made from. */
  private async carregaRejeitados(): Promise<readonly ProdutoListagemDto[]> {
    // An order that has no id yet gives an empty list before any request is made.
    const pedido = this.pedidoTemp();
    if (!pedido?.id) return [];
    // The order may be split into one part per company, and a quotation belongs to it if its uuid
    // matches the key of one of the parts. If several match, the first in the service's answer is
    // taken.
    const chaves = this.pedidoUtil.pedidosTempMultiempresa().map(({ pedidoZeltUUID }) => pedidoZeltUUID);
    const cotacao = (await this.cotacaoService.doLogin()).find(({ uuid }) => chaves.includes(uuid));
    if (!cotacao) return [];
    // Text that isn't valid JSON throws here, and ngOnInit turns that into a warning and a menu
    // without the entry.
    const { itemPedidoDTOs } = JSON.parse(cotacao.json) as PedidoCotado;
    const ids = recusados(itemPedidoDTOs).map((item) => item.produtoId);
    // With nothing rejected, the product and price queries are skipped.
    if (!ids.length) return [];
    // Price and stock are those of the company that a new line would have.
    const precos = this.precosDaLista.quais(pedido);
    const produtos = await this.produtoRepository.findByIds(ids, pedido, precos, this.pedidoUtil.empresasIds());
    return this.precosDaLista.completa(produtos, pedido);
  }
}

/**
 * Says whether the stored text is a JSON array with at least one entry. '[{"search":"x"}]' gives
 * true; null, '[]' and an object such as '{}' give false. Text cut short makes JSON.parse throw,
 * which also counts as having no items, so the computed signal that calls this never fails over a
 * damaged list.
 */
function temItens(itensPlanilha: string | null | undefined): boolean {
  try {
    const itens = JSON.parse(itensPlanilha || '[]') as unknown;
    return Array.isArray(itens) && itens.length > 0;
  } catch {
    return false;
  }
}
